using System.Globalization;
using VornaSwagger;

namespace Vorna;

/// <summary>The round of the dice as the server has told it, and what the player is about to stake.</summary>
public sealed class PrizeQuizData
{
    public AccountPrizeQuizModel? PrizeQuizModel { get; private set; }

    /// <summary>The stakes of this round, by field.</summary>
    public Dictionary<int, WagerDetailParamModel> WagerParams { get; private set; } = [];

    /// <summary>Those that can be laid once more.</summary>
    public Dictionary<int, WagerDetailParamModel> LastWagerParams { get; private set; } = [];

    /// <summary>What a chip can cost.</summary>
    public List<int> Spends { get; } = [];

    /// <summary>Which of them the player has chosen.</summary>
    public int BetRatio { get; private set; }

    public int GetRatioSpend => Spends.ElementAtOrDefault(BetRatio);

    public int ModifyBetRadio(bool add)
    {
        var next = Math.Clamp(BetRatio + (add ? 1 : -1), 0, Math.Max(0, Spends.Count - 1));
        if (next == BetRatio)
            return next;
        BetRatio = next;
        EventManager.Inst.OnPrizeRatioChange.Invoke();
        return next;
    }

    public void AddWagerParams(int id)
    {
        if (!WagerParams.TryGetValue(id, out var stake))
            WagerParams[id] = stake = new WagerDetailParamModel { wagerId = id };
        stake.wagerNum++;
        LastWagerParams = Copy(WagerParams);
    }

    public int GetWagerNum(int id) => WagerParams.GetValueOrDefault(id)?.wagerNum ?? 0;

    public long GetWagerMoney(int id) => PrizeQuizModel?.accountWagerModels?.Find(wager => wager.id == id) is { } laid
        ? (long)laid.wagerNum * laid.spends : (long)GetWagerNum(id) * GetRatioSpend;

    public long GetWagersMoney => WagerParams.Keys.Sum(GetWagerMoney);

    public int GetWagerType => WagerParams.Count;

    public void ClearWager()
    {
        WagerParams.Clear();
        LastWagerParams.Clear();
    }

    public bool AutoWagerParamsState => LastWagerParams.Count > 0;

    public void AutoWagerParams()
    {
        if (AutoWagerParamsState)
            WagerParams = Copy(LastWagerParams);
    }

    static Dictionary<int, WagerDetailParamModel> Copy(Dictionary<int, WagerDetailParamModel> stakes) =>
        stakes.ToDictionary(static stake => stake.Key, static stake => new WagerDetailParamModel { wagerId = stake.Value.wagerId, wagerNum = stake.Value.wagerNum });

    static long SecondsTo(long? time) => time is { } end ? end - TimeHelper.ServerSeconds : 0;

    public long GetActivityEndTime => SecondsTo(PrizeQuizModel?.endTimeSpan);

    public long GetActivitySettleTime => SecondsTo(PrizeQuizModel?.roundBeginTimeSpan);

    public long GetActivityStakeTime => SecondsTo(PrizeQuizModel?.roundEndTimeSpan);

    public void UpdateModel(AccountPrizeQuizModel? model)
    {
        PrizeQuizModel = model;
        if (model?.accountWagerModels is { } laid)
        {
            WagerParams.Clear();
            foreach (var wager in laid)
                WagerParams[wager.id] = new WagerDetailParamModel { wagerId = wager.id, wagerNum = wager.wagerNum };
            LastWagerParams = Copy(WagerParams);
        }
        Spends.Clear();
        foreach (var step in (model?.spends ?? "").Split(','))
            if (int.TryParse(step, CultureInfo.InvariantCulture, out var price))
                Spends.Add(price);
        // He may have staked before the program was started.
        if (model?.accountWagerModels?.Find(static wager => wager.spends > 0) is { } paid)
            BetRatio = Math.Max(0, Spends.IndexOf(paid.spends));
    }
}
