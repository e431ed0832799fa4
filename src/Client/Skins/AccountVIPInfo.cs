namespace Vorna;

public sealed class AccountVIPInfo
{
    /// <summary>Server seconds; 0 without a subscription.</summary>
    public long expireTimeSpan;

    public bool isReceived;

    public long GetSubscribeLeftTime() => expireTimeSpan - TimeHelper.ServerSeconds;
}
