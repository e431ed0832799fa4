using Vorna;
using VornaSwagger;

namespace Game.Hall;

/// <summary>Which chests a game can bring, in percent, and what the places of a bingo game pay. Both tables come from the server.</summary>
public sealed class MatchReward
{
    const int NormalRooms = 1, VipRooms = 2;

    readonly Dictionary<int, List<SkinChestWeightModel>> ludoDict = [];
    readonly BingoRooms normal = new(), vip = new();
    bool updateLudoData, updateBingoData;
    int level;

    public void Init()
    {
        UnInit();
        EventManager.Inst.SkinChestWeightConfig += SkinChestWeightConfig;
        EventManager.Inst.BingoGameRewardConfig += BingoGameRewardConfig;
        AskForChests();
        VornaSwaggerApi.GetBingoGameRewardConfig().Then(static table =>
        {
            if (table is { Count: > 0 })
                EventManager.Inst.BingoGameRewardConfig.Invoke(table);
        });
        updateLudoData = updateBingoData = false;
    }

    /// <summary>A table that the server has not sent again meanwhile is forgotten.</summary>
    public void UnInit()
    {
        EventManager.Inst.SkinChestWeightConfig -= SkinChestWeightConfig;
        EventManager.Inst.BingoGameRewardConfig -= BingoGameRewardConfig;
        if (!updateLudoData)
            ludoDict.Clear();
        if (!updateBingoData)
            ClearBingo();
    }

    static void AskForChests() => VornaSwaggerApi.GetSkinChestWeightConfig(new SkinChestWeightParamModel { version = GameConfigs.InsideVersion }).Then(static table =>
    {
        if (table is { Count: > 0 })
            EventManager.Inst.SkinChestWeightConfig.Invoke(table);
    });

    /// <summary>The chances depend on the player's level.</summary>
    public void UpdateLevelLudoData()
    {
        if (PlayerData.Inst.level != level)
            AskForChests();
    }

    public List<SkinChestWeightModel>? GetSkinChest(int degree) => ludoDict.GetValueOrDefault(degree) ?? ludoDict.GetValueOrDefault(0);

    public List<SkinChestWeightModel>? GetBingoNormalChest(int degree) => normal.Chests.GetValueOrDefault(degree);

    public List<SkinChestWeightModel>? GetBingoVipChest(int degree) => vip.Chests.GetValueOrDefault(degree);

    /// <summary>Percents of the stake, the largest first.</summary>
    public List<long>? GetBingoNormalCoins(int degree) => normal.Coins.GetValueOrDefault(degree);

    public List<long>? GetBingoVipCoins(int degree) => vip.Coins.GetValueOrDefault(degree);

    // The tables

    void SkinChestWeightConfig(List<SkinChestGoldCoinModel>? stakes)
    {
        if (stakes is not { Count: > 0 })
            return;
        level = PlayerData.Inst.level;
        updateLudoData = true;
        ludoDict.Clear();
        foreach (var stake in stakes)
            ludoDict[stake.goldCoin] = Percents(stake.weightModels);
    }

    void BingoGameRewardConfig(List<BingoGameRewardModel>? modes)
    {
        if (modes is not { Count: > 0 })
            return;
        updateBingoData = true;
        ClearBingo();
        foreach (var mode in modes)
        {
            if (mode.gameMode is not (NormalRooms or VipRooms))
                continue;
            var rooms = mode.gameMode == VipRooms ? vip : normal;
            foreach (var room in mode.degreeModels ?? [])
            {
                rooms.Coins[room.degree] = [.. (room.goldModels ?? []).Select(static place => (long)place.oddsNum).Where(static odds => odds >= 1).OrderDescending()];
                rooms.Chests[room.degree] = Percents(room.chestModels);
            }
        }
    }

    void ClearBingo()
    {
        foreach (var rooms in (BingoRooms[])[normal, vip])
        {
            rooms.Chests.Clear();
            rooms.Coins.Clear();
        }
    }

    /// <summary>What is less likely than one percent is shown as one, which the likeliest gives up. Without any weight there are no chances.</summary>
    static List<SkinChestWeightModel> Percents(List<SkinChestWeightModel>? weights)
    {
        var sum = weights?.Sum(static chest => chest.weight) ?? 0;
        if (sum <= 0)
            return [];
        var least = sum * 0.01f;
        var percents = weights!.ConvertAll(chest => new SkinChestWeightModel
        {
            type = chest.type,
            weight = chest.weight < least ? 1 : (int)MathF.Round(chest.weight * 100f / sum, MidpointRounding.AwayFromZero),
        });
        percents.MaxBy(static chest => chest.weight)!.weight -= weights.Count(chest => chest.weight < least);
        return percents;
    }

    sealed class BingoRooms
    {
        public readonly Dictionary<int, List<SkinChestWeightModel>> Chests = [];
        public readonly Dictionary<int, List<long>> Coins = [];
    }
}
