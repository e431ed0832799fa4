namespace Vorna;

public sealed partial class StoreLogic : SingletonTemplate<StoreLogic>
{
    public void RequestGoodsList()
    {
    }

    public void RequestNewplayerPack(bool loginRequest, bool forceUpdate)
    {
    }

    public void RequestStoreActivity(bool forceUpdate)
    {
    }

    /// <summary>Asks whether the player has to be told of a new royal level.</summary>
    public void RequestRoyalLevelNotice(bool forceUpdate, bool popSequence)
    {
    }

    /// <param name="isCheckPop">Whether the card may be offered in a window of its own.</param>
    public void RequestUndoCardInfo(bool isCheckPop)
    {
    }

    public void ClearCache()
    {
    }

    public HallLinkPacks? LinkPacks => null;
}
