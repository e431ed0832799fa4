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

    public void ClearCache()
    {
    }

    public HallLinkPacks? LinkPacks => null;
}
