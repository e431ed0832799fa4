using MiniGame;
using Vorna;
using static SyntheticFruits.SynthetisFruitsDefine;

namespace SyntheticFruits;

/// <summary>What counts in a game of fruits: points, helpers, which fruit comes next, and the jar itself.</summary>
public sealed class SyntheticFruitsData : MiniGameData
{
    const int EarlyDrops = 10, FullProgress = 50;

    readonly float[] weights = [.. EarlyWeights];
    readonly List<MiniGameItem> listPropSkill = [];
    readonly List<ItemDiamondDate> listPropSkillItemUsedData = [];
    readonly List<FruitTotal> listRoundFruitData = [];

    /// <summary>What somebody who tunes the game has set instead of its own numbers, by level.</summary>
    Dictionary<int, float> dicFruitTypeCustomWeight = [];

    Dictionary<int, int> dicFruitTypeCustomDropScore = [], dicFruitTypeCustomSyntheticScore = [];

    FruitMergeGameConfig? config;

    /// <summary>The day for which the server has told the free helpers.</summary>
    GameDay countedOn;

    public override int GameType => MiniGameType;

    public FruitJar Jar { get; } = new();

    /// <summary>The helper for which the player chooses a fruit.</summary>
    public FruitsSkillMarkedSuspend WaitingHelper { get; set; }

    /// <summary>The fruit over the jar, and the one after it.</summary>
    public int CurrentFruitIndex { get; private set; }

    public int NextFruitIndex { get; private set; }

    /// <summary>Fruits dropped in this game.</summary>
    public int RoundOperateNum { get; private set; }

    public override int MoveCount => RoundOperateNum;

    /// <summary>Merges in this game. The more there were, the larger the fruits that come.</summary>
    public int HappenSynthticNum { get; private set; }

    public float ProgressFactor => Math.Min((float)HappenSynthticNum / FullProgress, 1);

    /// <summary>Points since the last praise.</summary>
    public int PeriodEvaluateScore { get; set; }

    // Prices

    public override bool HasConfig => config != null;

    public override int MaxShareCount => config?.shareMaxCount ?? 0;

    public override long ReviveDiamondCost => config?.goldReviveCost ?? 0;

    public void SetConfigData(FruitMergeGameConfig? data) => config = data;

    // Helpers

    /// <summary>How many of a helper are free today.</summary>
    public int GetPropSkillData(ItemType type)
    {
        CountAnew();
        return listPropSkill.Find(item => item.itemType == type)?.itemCount ?? 0;
    }

    /// <summary>A day has begun while he plays: one of each is free again at least.</summary>
    void CountAnew()
    {
        if (countedOn == TimeHelper.Today)
            return;
        countedOn = TimeHelper.Today;
        foreach (var helper in listPropSkill)
            helper.itemCount = Math.Max(1, helper.itemCount);
    }

    /// <summary>How many of a helper were bought in this game.</summary>
    public int GetPropSkillDiamondData(ItemType type) => listPropSkillItemUsedData.Find(item => item.itemType == type)?.useCount ?? 0;

    /// <summary>The price of each further one; null when none is sold.</summary>
    public int[]? GetItemDiamondConfigByType(ItemType type) => config?.itemDiamondConfigs.Find(item => item.itemType == type)?.diamondCosts;

    public void RefreshPropSkill(ItemType type, int left, int bought)
    {
        CountAnew();
        listPropSkill.Find(item => item.itemType == type)?.itemCount = left;
        if (listPropSkillItemUsedData.Find(item => item.itemType == type) is { } used)
            used.useCount = bought;
        else
            listPropSkillItemUsedData.Add(new() { itemType = type, useCount = bought });
        EventManager.Invoke(EventEnum.SyntheticFruitPropSkillUse);
    }

    // Points

    public IReadOnlyList<FruitTotal> RoundFruitTotals => listRoundFruitData;

    public int AddScore(SynthetisScoreType kind, int level)
    {
        var value = (kind == SynthetisScoreType.DropScore ? dicFruitTypeCustomDropScore : dicFruitTypeCustomSyntheticScore).GetValueOrDefault(level, ScoreOf(level));
        Score += value;
        PeriodEvaluateScore += value;
        var total = listRoundFruitData.Find(total => (int)total.Type == level);
        if (total == null)
            listRoundFruitData.Add(total = new() { Type = (FruitType)level });
        if (kind == SynthetisScoreType.DropScore)
            total.Count++;
        else
            total.Combo++;
        return value;
    }

    public void CountMerge() => HappenSynthticNum++;

    // The next fruit

    /// <summary>A new jar with its first fruit over it. Whoever plays for the first time gets two cherries.</summary>
    public void InitEnvironment(bool isFirst)
    {
        EarlyWeights.CopyTo(weights, 0);
        CurrentFruitIndex = isFirst ? 0 : SelectRandomFruit();
        NextFruitIndex = isFirst ? 0 : SelectRandomFruit();
        Jar.Hold(CurrentFruitIndex, 0);
    }

    /// <summary>The fruit over the jar has fallen.</summary>
    public int TakeDrop()
    {
        var dropped = CurrentFruitIndex;
        RoundOperateNum++;
        RefreshFruitsWeight();
        CurrentFruitIndex = NextFruitIndex;
        NextFruitIndex = SelectRandomFruit();
        return dropped;
    }

    int SelectRandomFruit()
    {
        var place = Luck.NextSingle() * weights.Sum();
        for (var level = 0; level < weights.Length; level++)
        {
            place -= weights[level];
            if (weights[level] > 0 && place <= 0)
                return level;
        }
        return 0;
    }

    /// <summary>What comes next suits the jar: larger fruits the longer it goes, others than those that lie about, and small ones when it is nearly full.</summary>
    void RefreshFruitsWeight()
    {
        (RoundOperateNum <= EarlyDrops ? EarlyWeights : CommonWeights).CopyTo(weights, 0);
        foreach (var (level, weight) in dicFruitTypeCustomWeight)
            weights[level] = weight > 0 ? weight : 0;
        var small = Jar.Fruits.Count(static fruit => fruit.Level <= LastSmall);
        var middle = Jar.Fruits.Count(static fruit => fruit.Level is > LastSmall and <= LastMiddle);
        if (small >= 8)
            (weights[0], weights[1], weights[2]) = (weights[0] * 0.6f, weights[1] * 0.7f, weights[2] * 0.8f);
        for (var level = 0; level <= LastMiddle; level++)
            weights[level] *= level <= LastSmall ? 1 - 0.6f * ProgressFactor : (middle <= 3 ? 1.3f : 1) * (1 + 0.5f * ProgressFactor);
        if (CurrentFruitIndex == NextFruitIndex)
            weights[CurrentFruitIndex] *= 0.3f;
        if (Jar.StackTop <= FruitJar.Line * RescueLine)
            return;
        for (var level = 0; level < weights.Length; level++)
            weights[level] *= level <= 3 ? 1.5f : 0.7f;
    }

    // Tuning

    /// <summary>Makes this the next fruit.</summary>
    public void SyncFruitSelector(int level) => NextFruitIndex = level;

    public void SyncFruitCustomWeight(Dictionary<int, float> custom) => dicFruitTypeCustomWeight = custom;

    public void SyncFruitCustomScore(Dictionary<int, int> drops, Dictionary<int, int> merges) => (dicFruitTypeCustomDropScore, dicFruitTypeCustomSyntheticScore) = (drops, merges);

    // A game begins, ends and is saved

    public override void ClearData()
    {
        base.ClearData();
        (PeriodEvaluateScore, HappenSynthticNum, RoundOperateNum, WaitingHelper) = (0, 0, 0, FruitsSkillMarkedSuspend.None);
        listPropSkill.Clear();
        listPropSkillItemUsedData.Clear();
        listRoundFruitData.Clear();
        Jar.Clear();
    }

    public void SetServerData(StartMiniGameResp reply)
    {
        SetServerData(reply, reply.fruitMergeGameData?.maxScore ?? 0, reply.fruitMergeGameData?.shareCount ?? 0);
        listPropSkill.Clear();
        listPropSkill.AddRange(reply.miniGameItems);
        countedOn = TimeHelper.Today;
        listPropSkillItemUsedData.Clear();
        listPropSkillItemUsedData.AddRange(reply.fruitMergeGameData?.itemDiamondDates ?? []);
    }

    public SyntheticFruitsSaveData SaveData()
    {
        var save = new SyntheticFruitsSaveData
        {
            currentFriutIndex = CurrentFruitIndex,
            NextFuitIndex = NextFruitIndex,
            roundOperateNum = RoundOperateNum,
            score = Score,
            ProgressFactor = ProgressFactor,
            HappenSynthticNum = HappenSynthticNum,
            RevivedCount = RevivedCount,
            waitingHelper = WaitingHelper,
            listRecrodItemUsedData = listPropSkillItemUsedData.ConvertAll(static item => new UsedHelper { itemType = item.itemType, useCount = item.useCount }),
            freeHelpers = listPropSkill.ConvertAll(static item => new UsedHelper { itemType = item.itemType, useCount = item.itemCount }),
            listRecrodGenerateData = listRoundFruitData.ConvertAll(static total => new CountedFruit { Type = (int)total.Type, Count = total.Count, Combo = total.Combo }),
        };
        Jar.Save(save);
        return save;
    }

    /// <summary>Nothing is taken over before all of it is known to make sense.</summary>
    public void LoadData(SyntheticFruitsSaveData save)
    {
        if (save.listRecrodPoolFruit.Exists(static fruit => fruit.fruitType is < 0 or >= FruitTypeCount) || save.currentFriutIndex is < 0 or >= FruitTypeCount || save.NextFuitIndex is < 0 or >= FruitTypeCount
            || save.listRecrodGenerateData.Exists(static total => total.Type is < 0 or >= FruitTypeCount))
            throw new FormatException("no such fruit");
        TakeWhatHeMissed(save);
        (Score, RoundOperateNum, HappenSynthticNum) = (save.score, save.roundOperateNum, save.HappenSynthticNum);
        (CurrentFruitIndex, NextFruitIndex) = (save.currentFriutIndex, save.NextFuitIndex);
        listRoundFruitData.AddRange(save.listRecrodGenerateData.Select(static total => new FruitTotal { Type = (FruitType)total.Type, Count = total.Count, Combo = total.Combo }));
        WaitingHelper = save.waitingHelper;
        Jar.Restore(save);
    }

    /// <summary>He had left before the answer came, and the server has counted what he asked for.</summary>
    void TakeWhatHeMissed(SyntheticFruitsSaveData save)
    {
        if (RevivedCount > save.RevivedCount)
            save.listRecrodPoolFruit.RemoveAll(FruitJar.IsInTheWay);
        if (HasMissed(ItemType.FruitWipe))
            save.listRecrodPoolFruit.RemoveAll(static fruit => fruit.fruitType <= LastWiped);
        else if (HasMissed(ItemType.FruitBomb))
            save.waitingHelper = FruitsSkillMarkedSuspend.WaitingMarkedBomb;
        else if (HasMissed(ItemType.FruitLevelUp))
            save.waitingHelper = FruitsSkillMarkedSuspend.WaitingMarkedUpgrade;

        bool HasMissed(ItemType helper) => GetPropSkillData(helper) < CountOf(save.freeHelpers, helper) || GetPropSkillDiamondData(helper) > CountOf(save.listRecrodItemUsedData, helper);

        static int CountOf(List<UsedHelper> helpers, ItemType helper) => helpers.Find(item => item.itemType == helper)?.useCount ?? 0;
    }
}
