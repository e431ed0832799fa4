namespace Vorna;

/// <summary>What the hall offers at its end side: films for coins, and campaigns for inviting others.</summary>
public sealed class RightCollectEntranceLogic : SingletonLogic<RightCollectEntranceLogic, CollectEntranceData>
{
    public void RequestInvite()
    {
    }

    public void RequestPullNew()
    {
    }

    public void RequestAd(bool force)
    {
    }
}

public sealed class CollectEntranceData
{
    public object? InviteData;
}
