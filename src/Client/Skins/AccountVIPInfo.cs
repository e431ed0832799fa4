namespace Vorna;

public sealed class AccountVIPInfo
{
    /// <summary>Server seconds; 0 without a subscription.</summary>
    public long expireTimeSpan;

    public int vipId;

    public bool isReceived;

    public VIPLevel Level => IsInSubscibe() ? (VIPLevel)vipId : VIPLevel.None;

    public bool IsInSubscibe() => expireTimeSpan > 0 && expireTimeSpan > TimeHelper.ServerSeconds;

    public long GetSubscribeLeftTime() => expireTimeSpan - TimeHelper.ServerSeconds;
}
