using VornaSwagger;

namespace Vorna;

/// <summary>The chests that matches can bring.</summary>
public sealed class ChestBoxInfo : TimelyData<List<GoldCoinSkinChestModel>>
{
    public GoldCoinSkinChestModel? For(GameHall.GameType type, int stake) => Value?.Find(chest => chest.gameMode == (int)type && chest.goldCoins == stake);
}

public sealed class ChestBoxLogic : SingletonTemplate<ChestBoxLogic>
{
    public ChestBoxInfo ChestBoxInfo { get; } = new();

    public ChestBoxInfo VipChestBoxInfo { get; } = new();

    public ChestBoxInfo GetChestBoxInfo(bool vip) => vip ? VipChestBoxInfo : ChestBoxInfo;

    /// <summary>Asks again when the list is old. Who shows it hears of its arrival by the name of the request.</summary>
    public void RequestChestBoxList(bool vip, bool forceUpdate = false)
    {
        var info = GetChestBoxInfo(vip);
        if (forceUpdate || info.NeedUpdate)
            (vip ? VornaSwaggerApi.VipGoldCoinSkinChestModels() : VornaSwaggerApi.GoldCoinSkinChestModels()).Then(list => info.Value = list);
    }
}
