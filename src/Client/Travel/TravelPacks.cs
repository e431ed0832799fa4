using TravelFunGame;
using VornaSwagger;

namespace Vorna;

public enum TravelStoreType
{
    Energy = 1,
    Crystal = 2,
}

/// <summary>Why a pack opens by itself.</summary>
public enum TravelPopSeason
{
    None = 0,
    Login = 1,
    Unlock = 2,
    OutOfEnergy = 3,
}

/// <summary>How a pack is paid.</summary>
public enum TravelPayType
{
    Free = 0,
    Cash = 1,
    Diamond = 2,
}

/// <summary>A pack, and why its window is opened.</summary>
public sealed record PackPopInfo(GiftInfo Pack, TravelPopSeason PopSeason)
{
    public Action? CloseAction { get; set; }

    public long PackId => Pack.giftKpId;

    public UIData<PackPopInfo> Window => UIDataMgr.PackUIMap[Pack.giftPackType];

    /// <summary>What costs nothing is a present.</summary>
    public bool IsOffer => Pack.payType != (int)TravelPayType.Free;
}

/// <summary>The goods of the travel store.</summary>
public sealed class TravelShopList : IUserData<Dictionary<TravelStoreType, List<TravelFunShopModel>>>;

/// <summary>Offered when the energy has run out.</summary>
public sealed class TravelEnergyPacks : IUserData<List<TravelFunGiftPackModel>>;

/// <summary>The packs at the head of the store.</summary>
public sealed class TravelBannerPacks : IUserData<List<GiftInfo>>
{
    const int MaxLenght = 5;

    static VornaTravelData Travel => VornaTravelLogic.Inst.LogicData;

    public List<GiftInfo>? AvailableList => CanDisplay ? Value?.Where(static pack => pack.Active).Take(MaxLenght).ToList() : null;

    /// <summary>Newcomers, and whoever has hardly begun, are left alone.</summary>
    public static bool CanDisplay
    {
        get
        {
            if (TravelPayLogic.Inst.DisplayConfig is not { } rules || Travel.playerInfo is not { registerTime: > 0 } player)
                return false;
            var (joined, now) = (TimeHelper.ToLocalDateTime(player.registerTime, second: false), TimeHelper.DateNow);
            return (joined.Year != now.Year || now.DayOfYear - joined.DayOfYear >= rules.RegDays)
                && Travel.CarLevel >= rules.CarLevel && Travel.TravelInfo.CurrentSpotId >= rules.MapProcess;
        }
    }
}

/// <summary>All other packs.</summary>
public sealed class TravelGiftPacks : IUserData<List<GiftInfo>>
{
    public List<GiftInfo>? AvailableList => Value?.FindAll(static pack => pack is { Active: true, NeedResetTime: false });

    public void UpdatePack(GiftInfo fresh)
    {
        var packs = New();
        packs.RemoveAll(pack => pack.giftKpId == fresh.giftKpId);
        packs.Add(fresh);
        packs.Sort();
    }
}

/// <summary>How often each pack has opened by itself.</summary>
public sealed class TravelPackPopCache() : CacheWithID<Dictionary<long, PackPopHistory>>(PPDefine.TravelPackPopHistory, "{}")
{
    public void Pop(long packId)
    {
        var all = Value ??= [];
        if (!all.TryGetValue(packId, out var history))
            all[packId] = history = new PackPopHistory();
        history.Pop();
        Save();
    }

    public int PopDays(long packId) => Value?.GetValueOrDefault(packId)?.PopDays ?? 0;

    public int TodayPopCount(long packId) => Value?.GetValueOrDefault(packId)?.TodayPopCount ?? 0;
}

public sealed class PackPopHistory
{
    /// <summary>By the day of the game.</summary>
    public Dictionary<string, int> popHistory = [];

    static string Today => $"{TimeHelper.Today}";

    public void Pop() => popHistory[Today] = TodayPopCount + 1;

    internal int PopDays => popHistory.Count;

    internal int TodayPopCount => popHistory.GetValueOrDefault(Today);
}
