namespace Vorna;

public sealed class RightCollectEntranceLogic : SingletonLogic<RightCollectEntranceLogic, CollectEntranceData>;

public sealed class CollectEntranceData
{
    public object? InviteData;
}
