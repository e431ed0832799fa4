using TravelFunGame;

namespace Vorna;

/// <summary>What the client knows of the journey. The travel server's messages fill it; the screen and its windows read it.</summary>
public sealed partial class VornaTravelData
{
    const int LeastShields = 3, LastVersion = 127;

    public int TravelVersion = 1;
    public readonly VornaSlotMachine SlotMachine = new();
    public readonly Dictionary<SlotMachineItemType, long> TravelProps = [];
    public readonly TravelEnergy TravelEnergy = new();
    public readonly TravelInfo TravelInfo = new();

    /// <summary>Where the journey of the open screen stands.</summary>
    public TravelState TravelState;

    public readonly OpenedActivityIdCache OpenedActivityIdCache = new();
    public readonly ActivityShowNumCache ActivityShowNumCache = new();
    public readonly MaxShieldCache MaxShieldCache = new();
    public readonly PhotoUncheckListCache PhotoUncheckListCache = new();
    public readonly TravelVersionCache TravelVersionCache = new();
    public readonly DailyInviteTimesCache DailyInviteTimesCache = new();
    public readonly TurnSlotTimeCache TurnSlotTimeCache = new();

    public RevengeListResponse? RevengeListResponse;
    public TravelFunFriendListResponse? TravelFunFriendListResponse;

    /// <summary>In the order of the road.</summary>
    public List<SpotConfig> SpotConfigs = [];

    /// <summary>When he was at the stops whose photos he has seen, and in which car.</summary>
    public readonly Dictionary<int, SpotSignedInTime> Visits = [];

    /// <summary>So often a day the server lets friends be invited by a window that opens by itself.</summary>
    public int DailyInvitePopTimes;

    public int addPower;

    /// <summary>Won at the board game and at bingo since the last visit.</summary>
    public int OtherGameAddPower;

    /// <summary>The board game and bingo have brought all the energy that they bring on a day.</summary>
    public static bool AreGamesSpent
    {
        get => PlayerPrefsUtil.GetIntWithID(PPDefine.TRAVEL_GAMES_SPENT, 0, "_") == TimeHelper.Today.DayNumber;
        set => PlayerPrefsUtil.SetIntWithID(PPDefine.TRAVEL_GAMES_SPENT, value ? TimeHelper.Today.DayNumber : 0, "_");
    }

    public PlayerInfoResponse? playerInfo;

    /// <summary>How often the server has told since the login what the player has.</summary>
    public int PlayerPropertyReceiveCount;

    /// <summary>Crystals of the repair that is shown.</summary>
    public long repairCost;

    // For tests of the reels
    public bool IsSlotTestOpenWant;
    public List<SlotMachineItemType> SlotTestWantItems = [SlotMachineItemType.Crystal, SlotMachineItemType.Crystal, SlotMachineItemType.Crystal];
    public List<SlotMachineItemType> SlotTestDefaultItems = [SlotMachineItemType.Crystal, SlotMachineItemType.Crystal, SlotMachineItemType.Crystal];

    int _shieldMax;

    /// <summary>Until the first lessons are over, half of the screen stays hidden.</summary>
    public bool IsCompleteBeginner => playerInfo?.isCompleteBeginner == true;

    public int shieldMax
    {
        get => Math.Max(LeastShields, _shieldMax);
        set
        {
            var isMore = value > _shieldMax;
            _shieldMax = value;
            if (isMore)
                EventManager.Invoke(EventEnum.UnlockShieldMaxNum, value);
        }
    }

    public long GetProp(SlotMachineItemType kind) => TravelProps.GetValueOrDefault(kind);

    public void UpdateProp(ItemInfo? item)
    {
        if (item != null)
            TravelProps[item.slotMachineItemType] = item.newNum;
    }

    public SpotConfig? SpotAt(int id) => SpotConfigs.ElementAtOrDefault(id - 1);

    // Each login

    public void Clear()
    {
        currentFunActivityStageConfig.Value = null;
        currentActivityStageItemNum = 0;
        _shieldMax = LeastShields;
        myRankModel.Value = null;
        PlayerPropertyReceiveCount = OtherGameAddPower = 0;
        travelFunActivity.Value = null;
        _currentCarConfig = null;
        Visits.Clear();
    }

    /// <summary>The server gives another number when what is remembered no longer holds.</summary>
    public void SetAndCheckTravelVersion(int id)
    {
        if (id is < 1 or > LastVersion)
            Vorna.Engine.Log.Warning("travel version is less than 1 or greater than 127, limited!");
        TravelVersion = Math.Clamp(id, 1, LastVersion);
        if (TravelVersionCache.Value == TravelVersion)
            return;
        TravelVersionCache.Value = TravelVersion;
        ResetCache();
    }

    void ResetCache()
    {
        SlotRateIndex.Value = TurnSlotTimeCache.Value = 0;
        DailyTopSlotRateRemind.Value = DailySlotRateCache.Value = 0;
        PhotoUncheckListCache.Value = [];
        ServerTopSlotRate.Value = 1;
        OpenedActivityIdCache.Value = ActivityShowNumCache.Value = 0;
        MaxShieldCache.Value = LeastShields;
        DailyInviteTimesCache.Value = new DailyInviteTimesData();
        PlayerPrefsUtil.DeleteKeyWithID(AttactMessageCache.Key, "_");
    }
}
