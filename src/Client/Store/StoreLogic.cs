using VornaSwagger;

namespace Vorna;

public sealed class StoreLogic : SingletonTemplate<StoreLogic>
{
    /// <summary>The player's royal level; nothing before it arrived.</summary>
    public AccountNobleModel? RoyalInfo { get; set; }

    public void RequestGoodsList()
    {
    }

    public void RequestNewplayerPack(bool loginRequest, bool forceUpdate)
    {
    }

    public void RequestStoreActivity(bool forceUpdate)
    {
    }

    public void RequestRoyalInfo(bool forceUpdate)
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
