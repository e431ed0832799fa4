using TravelFunGame;

namespace Vorna;

// A spin can cost, and bring, several times as much. How often is chosen among the rates that the server has opened and that the energy allows.
public sealed partial class VornaTravelData
{
    public readonly TopSlotRate ServerTopSlotRate = new();
    public readonly DailySlotRateCache DailySlotRateCache = new();
    public readonly SlotRateIndex SlotRateIndex = new();
    public readonly DailyTopSlotRateRemind DailyTopSlotRateRemind = new();

    /// <summary>The highest rate that can be used now.</summary>
    public int LocalTopRate = 1;

    /// <summary>How much energy each rate needs.</summary>
    public Dictionary<int, int> RateUnlockConditions = new() { [1] = 0, [3] = 10, [5] = 100, [10] = 200, [20] = 200, [50] = 1000, [100] = 2000 };

    public List<int>? slotRates;

    /// <summary>What a spin costs at rate 1.</summary>
    public int basePower = 1;

    public int ServerTopRate => ServerTopSlotRate.Value;

    public int CurrentRate
    {
        get => IsCompleteBeginner && slotRates is { } rates && SlotRateIndex.Value is var index && index >= 0 && index < rates.Count ? rates[index] : 1;
        set
        {
            if (slotRates is { Count: > 0 } rates)
                SlotRateIndex.Value = rates.IndexOf(value);
        }
    }

    public bool EnoughToTurnSlot => TravelEnergy.current >= (long)CurrentRate * basePower;

    public int GetCurrentLocalTopRate()
    {
        if (!IsCompleteBeginner || slotRates is not { Count: > 0 } rates)
            return 1;
        var best = rates.FindLastIndex(rate => RateUnlockConditions.TryGetValue(rate, out var needed) && needed <= TravelEnergy.current);
        return rates[Math.Max(0, best)];
    }

    /// <summary>True when a higher rate has become possible, which everybody hears of.</summary>
    public bool CheckUpLocalTopRate()
    {
        var top = GetCurrentLocalTopRate();
        if (top <= LocalTopRate)
            return false;
        LocalTopRate = top;
        EventManager.Invoke(EventEnum.NewSlotRateUnlock, top);
        return true;
    }

    /// <summary>True when the chosen rate had to go down, as the energy no longer pays for it.</summary>
    public bool CheckDownLocalTopRate(bool isForceChangeRate)
    {
        var spins = basePower == 0 ? 0 : TravelEnergy.current / basePower;
        if (!isForceChangeRate || spins >= CurrentRate)
            return false;
        SyncToLocalTopRate();
        return true;
    }

    public void SyncToLocalTopRate()
    {
        LocalTopRate = GetCurrentLocalTopRate();
        CurrentRate = Math.Min(CurrentRate, LocalTopRate);
    }

    /// <summary>One rate up, and after the highest possible one back to the first.</summary>
    public (int Rate, bool IsTop) SlotRateIncrease()
    {
        if (slotRates is { Count: > 0 } rates)
        {
            var next = Math.Max(0, rates.IndexOf(CurrentRate)) + 1;
            SlotRateIndex.Value = rates.IndexOf(LocalTopRate) < next ? 0 : next;
        }
        return (CurrentRate, CurrentRate == LocalTopRate);
    }

    public void TakeRates(CurrentCompletedConditionRateResponse news)
    {
        RateUnlockConditions = [];
        foreach (var config in news.rateConfigs)
            RateUnlockConditions.TryAdd(config.Rate, config.needPower);
        (basePower, addPower) = (news.basePower, news.addPower);
        slotRates = news.Rates == null ? null : [.. news.Rates];
        ServerTopSlotRate.Value = slotRates is { Count: > 0 } rates ? rates[^1] : 1;
    }
}
