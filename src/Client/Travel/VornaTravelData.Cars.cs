using TravelFunGame;

namespace Vorna;

// The cars, from the shoes with which everybody begins, and what is broken at the own one.
public sealed partial class VornaTravelData
{
    /// <summary>The figure of whoever has no car yet.</summary>
    public const int CarResourceBase = 2001000;

    /// <summary>In the order of their numbers, which begin with 0 and have no gaps.</summary>
    public List<TravelFunCarConfig>? TravelCarList;

    /// <summary>Those of the list of cars: all but the first.</summary>
    public List<TravelFunCarConfig> ShowTravelCarList = [];

    public List<CarFaulConfig> CarFaultConfigs = [];
    public int RewardedCarId;

    TravelFunCarConfig? _currentCarConfig;
    int _travelCarLv = -1, _carFaultLevel;

    /// <summary>The number of the own car, −1 while it is not known.</summary>
    public int TravelCarLv
    {
        get => _travelCarLv;
        set
        {
            if (value == _travelCarLv)
                return;
            _travelCarLv = value;
            _currentCarConfig = FindCar(value);
            EventManager.Invoke(EventEnum.TravelMeCarIdChange);
        }
    }

    public TravelFunCarConfig? CurrentCarConfig => _currentCarConfig ??= FindCar(_travelCarLv);

    public TravelFunCarConfig? NextCarConfig =>
        TravelCarLv != -1 && TravelCarList?.FindIndex(car => car.carConfigId == TravelCarLv) is >= 0 and var own ? TravelCarList.ElementAtOrDefault(own + 1) : null;

    public int TravelCarResId => CurrentCarConfig?.carResourceId ?? CarResourceBase;

    public int CarLevel => TravelCarList == null ? -1 : Math.Max(-1, TravelCarLv);

    /// <summary>0 for a sound car.</summary>
    public int carFaultLevel
    {
        get => _carFaultLevel;
        set
        {
            if (value == _carFaultLevel)
                return;
            _carFaultLevel = value;
            EventManager.Invoke(EventEnum.TravelCarStateChanged);
        }
    }

    public bool IsNeedRepair => carFaultLevel > 0;

    CarFaulConfig? Fault => carFaultLevel <= 0 || CarFaultConfigs.Count == 0 ? null : CarFaultConfigs[Math.Min(carFaultLevel, CarFaultConfigs.Count) - 1];

    public float CurrentCarSpeedPercent => Fault is { } fault ? (float)fault.speedPre * 0.01f : 1;

    public long GetRepairCrystalNum() => Fault is { } fault ? (long)(fault.costPre * (CurrentCarConfig?.needCrystalNum ?? 0) * 0.01) : 0;

    public bool GetCanRepair() => carFaultLevel >= 0 && GetProp(SlotMachineItemType.Crystal) >= GetRepairCrystalNum();

    /// <param name="error">Why not, in the player's language.</param>
    public bool GetCanUpgrade(out string? error)
    {
        error = NextCarConfig is not { } next ? "already max lv"
            : GetProp(SlotMachineItemType.Crystal) < next.needCrystalNum ? LocalizationManager.GetLocalizationData("travel_gold_cash_not_enough")
            : carFaultLevel != 0 ? "state error" : null;
        return error == null;
    }

    public int GetTargetCarResId(int carLv) => TravelCarList?.ElementAtOrDefault(carLv)?.carResourceId ?? CarResourceBase;

    TravelFunCarConfig? FindCar(int id) => TravelCarList?.Find(car => car.carConfigId == id);

    public void TakeCars(TravelFunCarConfigResponse news)
    {
        news.travelFunCarConfigs.Sort(static (one, other) => one.carConfigId.CompareTo(other.carConfigId));
        TravelCarList = news.travelFunCarConfigs;
        _currentCarConfig = null;
        TravelCarLv = news.currentCarConfigId;
        CarFaultConfigs = news.carFaulConfigs;
        carFaultLevel = news.carFaultLevel;
        ShowTravelCarList = [.. TravelCarList.Where(static car => car.carConfigId != 0)];
    }
}
