using Game.Proto;
using GameHall;
using Vorna;
using VornaSwagger;

namespace Game.Hall;

/// <summary>The rankings and their notes in the hall.</summary>
public sealed class GameRankMgr
{
    const int EntryFreshness = 60, PageFreshness = 30, SeasonFreshness = 600, BubbleTime = 10;

    readonly Dictionary<RankBoard, RankUIMode> dict = new RankUIMode[]
    {
        new(RankBoard.Global, UIDataMgr.UIRankGlobalJoy, "global", "earning", "Textures/Look/coin", H5RuleType.GlobalRule, GameProto.GET_UI_DATA_GLOBAL),
        new(RankBoard.JoyMaker, UIDataMgr.UIRankGlobalJoy, "zuziraze", "joy_rank_points", "Textures/Emoji/rose", H5RuleType.InteractiveRank, GameProto.GET_UI_DATA_ZUZIRAZE),
        new(RankBoard.LeagueStar, UIDataMgr.UIRankLegendStar, "legend_star", "rank_stars", "Textures/Emoji/star", H5RuleType.LeagueStarRule, GameProto.GET_UI_DATA_LEAGUESTAR),
        new(RankBoard.Friend, UIDataMgr.UIRankFriend, "rank_friends", "earning", "Textures/Look/coin", H5RuleType.FriendRule, GameProto.GET_UI_DATA_FRIEND),
        new(RankBoard.SuperStar, UIDataMgr.UIRankSupernova, "super_star1", "rank_experience", "Textures/Emoji/bolt", H5RuleType.SuperStar, GameProto.GET_UI_DATA_SUPERSTAR),
        new(RankBoard.Activity, UIDataMgr.UIRankActivity, "rank_challenge", "rank_points", "Textures/Emoji/target", H5RuleType.RankActiveRankRule, GameProto.GET_UI_DATA_ACTIVITY)
            { ruleParams = new() { ["type"] = "1,2" } },
    }.ToDictionary(static mode => mode.rankType);

    readonly CacheRankData cacheRankData = new();
    bool _isInit;

    /// <summary>The ranking of the running event.</summary>
    public ActivitySeasonInfoModel? ActivityRankShowData { get; private set; }

    /// <summary>Which bubble is shown in the hall: 1 for the super stars, 2 for the event.</summary>
    public int IsTip { get; private set; }

    // In the server's seconds.
    public long SupernovaSettleTime { get; private set; }
    public long SupernovaShowTime { get; private set; }
    public long ActivitySettleTime => ActivityRankShowData?.endTimeSpan ?? 0;
    public long ActivityShowTime => ActivityRankShowData?.showEndTimeSpan ?? 0;

    static string SuperStarKey => $"{PPDefine.Show_Super_Star_Bubble}{PlayerData.Inst.id}";

    string KeyOfSeason(string what) => $"{what}{ActivityRankShowData!.seasonId}_{PlayerData.Inst.id}";

    bool IsActivityShown => TimeHelper.ServerSeconds < ActivityShowTime;

    public void Init()
    {
        if (_isInit)
            return;
        _isInit = true;
        cacheRankData.Init();
        EventManager.Inst.OnUserGuideSupernovaRank += OpenByGuide;
        EventManager.AddEvent<ActivitySeasonRewardResultModel?>(VornaSwaggerProtocal.ActivitySeasonRewardReceived, this, ShowPrize);
    }

    public void Uninit()
    {
        if (!_isInit)
            return;
        _isInit = false;
        cacheRankData.UnInit();
        StopBubble();
        EventManager.Inst.OnUserGuideSupernovaRank -= OpenByGuide;
        EventManager.RemoveEventObserver(this);
    }

    // What the hall shows

    public void SetSupernovaState(SupernovaRankShowResponse data)
    {
        (SupernovaSettleTime, SupernovaShowTime) = (data.supernovaRankSettleTime / 1000, data.supernovaRankShowEndTime / 1000);
        ShowTip();
    }

    /// <summary>A bubble tells once of a ranking that has begun, that of the super stars first; a dot stays until the player has looked, also at the result.</summary>
    public void ShowTip()
    {
        StopBubble();
        if (TimeHelper.ServerSeconds < SupernovaSettleTime && !PlayerPrefs.HasKey(SuperStarKey))
            ShowBubble(1, "super_star5");
        AskForSeason(() =>
        {
            if (IsTip == 0 && TimeHelper.ServerSeconds < ActivitySettleTime && !PlayerPrefs.HasKey(KeyOfSeason(PPDefine.SHOW_ACTIVITY_RANK_OPEN_BUBBLE)))
                ShowBubble(2, "activity_start");
            EventManager.Inst.ShowRankRedPoint.Invoke(IsActivityShown && !PlayerPrefs.HasKey(KeyOfSeason(PPDefine.SHOW_ACTIVITY_RANK_OPEN_REDPOINT)));
        });
        ActivityRankReward(SeasonFreshness);
    }

    void AskForSeason(Action? then = null) => GetData(GameProto.GET_UI_DATA_ACTIVITY_INFO, SeasonFreshness, answer =>
    {
        ActivityRankShowData = answer as ActivitySeasonInfoModel;
        then?.Invoke();
    });

    static bool IsHallSeen => UIManager.Inst.ExistUI(UIDataMgr.UIMain) && GameHallData.currentMainType == MainType.BATTLE;

    /// <summary>It comes once, so it waits until somebody can see it.</summary>
    void ShowBubble(int tip, string text)
    {
        if (!IsHallSeen)
            return;
        IsTip = tip;
        EventManager.Inst.ShowHNewRankBubble.Invoke(text, true);
        Vorna.Timer.AddTimer(BubbleTime, PPDefine.Show_Super_Star_Bubble, loop: true, ignorTimescale: true).OnCompleted(() =>
        {
            // Under a box nobody has read it, and whoever has gone elsewhere finds it when he is back.
            if (!IsHallSeen)
                StopBubble();
            else if (!UIManager.Inst.HasOpenedPopup)
                CloseTip();
        });
    }

    void StopBubble()
    {
        IsTip = 0;
        Vorna.Timer.DelTimer(PPDefine.Show_Super_Star_Bubble);
    }

    /// <summary>It doesn't come again.</summary>
    public void CloseTip()
    {
        if (IsTip < 1)
            return;
        if (IsTip == 1)
            PlayerPrefs.SetInt(SuperStarKey, 1);
        else if (IsActivityShown)
            PlayerPrefs.SetInt(KeyOfSeason(PPDefine.SHOW_ACTIVITY_RANK_OPEN_BUBBLE), 1);
        StopBubble();
        EventManager.Inst.ShowHNewRankBubble.Invoke("", false);
    }

    // Windows

    /// <summary>Opens the way to the rankings.</summary>
    public void EnterRankPanel()
    {
        if (IsActivityShown && !PlayerPrefs.HasKey(KeyOfSeason(PPDefine.SHOW_ACTIVITY_RANK_OPEN_REDPOINT)))
        {
            PlayerPrefs.SetInt(KeyOfSeason(PPDefine.SHOW_ACTIVITY_RANK_OPEN_REDPOINT), 1);
            EventManager.Inst.ShowRankRedPoint.Invoke(false);
        }
        if (!UIManager.Inst.ExistUI(UIDataMgr.UIRankEnterNew))
            UIManager.Inst.ShowUIForms(UIDataMgr.UIRankEnterNew, null);
        UpdateRankPanel(EntryFreshness);
    }

    public void UpdateRankPanel(int freshness)
    {
        AskForSeason();
        GetData(GameProto.GET_UI_DATA_RANKENTER, freshness, static answer => Fill(UIDataMgr.UIRankEnterNew, answer as List<RankChartResultModel> ?? []));
    }

    public void EnterSubRankPanel(int showType)
    {
        if (!dict.TryGetValue((RankBoard)showType, out var mode))
        {
            UIManager.Inst.MakeSpecifyToast("ids_toast_comingsoon");
            return;
        }
        Game.GameHallMgr.Inst?.MiniModeMgr?.OpenByEffect = false;
        UIManager.Inst.ShowUIForms(mode.window, new RankPage(mode, null, IsWaiting: true));
        Fill(mode, PageFreshness);
    }

    /// <summary>Brings the list to the ranking's window, as long as that is open.</summary>
    public void Fill(RankUIMode mode, int freshness) => GetData(mode.command, freshness, answer => Fill(mode.window, new RankPage(mode, answer, IsWaiting: false)));

    /// <summary>Opened anew, a page would close the boxes that lie over it.</summary>
    static void Fill<T>(UIData<T> window, T content)
    {
        if (UIManager.Inst.GetUI(window) is { } page)
            window.Display(page, content);
    }

    public void GetData(GameProto.Entry entry, int time, Action<object?> callBack) => cacheRankData.GetData(entry, time, callBack);

    public void UpdateData(GameProto.Entry entry, object? msg) => cacheRankData.UpdateData(entry, msg);

    public void ActivityRankReward(int time) => cacheRankData.GetData(GameProto.GET_UI_DATA_ACTIVITY_REWARD_INFO, time, static _ => { });

    /// <summary>A prize of the event's ranking is told once, so it pops up also when nobody waits for the answer any more.</summary>
    static void ShowPrize(ActivitySeasonRewardResultModel? reward)
    {
        if (reward is not { hasReward: true })
            return;
        UIManager.Inst.AddLoginPopList(UIDataMgr.UIGetObject.With(new UIGetObjectData
        {
            items = UIGetObjectData.ItemsOf(reward.rewardModels ?? []),
            titleType = GetObjectTitle.Congratulations,
            content = "get_activity_rewards",
            contentFormatArgs = [reward.rankNo],
        }), PopIndex.ActivityRankReward);
    }

    // Leading newcomers

    /// <summary>Explains the super stars to whoever sees them for the first time.</summary>
    public static void CheckGuide()
    {
        if (Game.GameHallMgr.Inst?.MiniModeMgr?.IsShowSupernovaGuide() == true && GuideManager.Inst.CurrentStep == null)
            GuideManager.Inst.StartLocalGuide(GuideType.SUPER_STAR_GUIDE, 1);
    }

    void OpenByGuide()
    {
        var mode = dict[RankBoard.SuperStar];
        GetData(mode.command, PageFreshness, answer =>
        {
            if (!IsHallSeen)
                return;
            Game.GameHallMgr.Inst?.MiniModeMgr?.OpenByEffect = true;
            UIManager.Inst.AddLoginPopList(mode.window.With(new RankPage(mode, answer, IsWaiting: false)), PopIndex.PopLastEvent);
        });
    }
}
