using System.Globalization;
using Vorna.Engine;
using VornaSwagger;

namespace Vorna;

/// <summary>The entry of an event that needs no more than its window, and of those that are pages.</summary>
public sealed class UIEventItem : EventEntry
{
    /// <summary>The windows of the events that the game draws itself, and how their taps are counted.</summary>
    static readonly Dictionary<ActType, (UIData Window, string Id, string Name)> local = new()
    {
        [ActType.EVENT_TYPE_SIGN_IN_7] = (UIDataMgr.UIDailyBonus_7, "100014", "daily reward7"),
        [ActType.EVENT_TYPE_SIGN_IN_30] = (UIDataMgr.UIDailyBonus_30, "100014", "daily reward30"),
        [ActType.EVENT_TYPE_SIGN_IN_14] = (UIDataMgr.UIDailyBonus_14, "100014", "daily reward14"),
        [ActType.EVENT_TYPE_DAILY_TASK] = (UIDataMgr.UIDailyTask, "100013", "daily tasks"),
        [ActType.EVENT_TYPE_COIN_CHEST] = (UIDataMgr.UIChest, "100012", "gold chest"),
        [ActType.EVENT_TYPE_LEVEL_REWARD] = (UIDataMgr.UILevelReward, "100015", "level reward"),
        [ActType.EVENT_TYPE_GOLDPASS_NOTICE] = (UIDataMgr.UIGoldPassNotice, "", ""),
        [ActType.EVENT_TYPE_CONSUME_DRAW] = (UIDataMgr.UIPrizeQuiz, "", ""),
        [ActType.EVENT_TYPE_INVIITE_NEWPLAYER] = (UIDataMgr.UIPullNewUsers, "", ""),
        [ActType.EVENT_TYPE_LUCKY_DRAW] = (UIDataMgr.UILuckyDraw, "", ""),
    };

    [Bind] readonly Node? m_h5Collect = null;
    [Bind] readonly WebView? page = null;
    [Bind] readonly RawImage? picturePage = null;

    Action? show;

    public override bool IsThere => Model is not { isLocal: true } || local.ContainsKey((ActType)m_actType);

    protected override void OnEnabled()
    {
        var events = EventManager.Inst;
        Hear(events.onAccountSignInTimeInfo, Show);
        Hear(events.onAccountCumulationSignInTimeInfo, Show);
        Hear(events.dailyTaskEvent, _ => Show());
        Hear(events.LevelTask, Show);
        Hear(events.getLevelRewards, Show);
        Hear(events.magicInfoChanged, _ => Show());
        Hear<List<H5ActivityRedDotModel>?>(VornaSwaggerProtocal.H5ActivityRedPoint, _ => Show());
    }

    public override void SetInfo(ActivityDetailInfoModel record)
    {
        show = record.isLocal ? StateOf((ActType)record.type) : ShowNews;
        base.SetInfo(record);
        if (!record.isLocal)
            ShowPage(MulEventUrlInfo.Of(record.newEnterImageUrl)?.ImageUrl ?? "");
    }

    protected override void Show() => show?.Invoke();

    Action? StateOf(ActType type) => type switch
    {
        ActType.EVENT_TYPE_SIGN_IN_7 or ActType.EVENT_TYPE_SIGN_IN_14 or ActType.EVENT_TYPE_SIGN_IN_30 => ChangeSignState,
        ActType.EVENT_TYPE_DAILY_TASK => ShowTasks,
        ActType.EVENT_TYPE_COIN_CHEST => MagicTimeChange,
        ActType.EVENT_TYPE_LEVEL_REWARD => ShowLevels,
        _ => () => ShowState(false, TimeLeft),
    };

    void ChangeSignState()
    {
        var own = SignLogic.Inst.LogicData.PlayerInfos;
        ShowState(own is { IsSignAvaliable: true } or { HasCumulation: true });
        if (own is { CurSignDay: > 0, rewardInfos: { } days })
            Say(own.IsSignAvaliable ? "event_gift_waits" : "event_gift_taken", own.CurSignDay, days.Count);
    }

    void ShowTasks()
    {
        const int done = 1, received = 2;
        var tasks = HallData.Inst.dailyTaskList;
        ShowState(tasks.Exists(static task => task.State == done));
        if (tasks.Count > 0)
            Say(tasks.TrueForAll(static task => task.State == received) ? "event_tasks_all" : "event_tasks_done", tasks.Count(static task => task.State != 0), tasks.Count);
    }

    void ShowLevels()
    {
        var (levels, own) = (HallData.Inst.levelTaskList, PlayerData.Inst.level);
        ShowState(levels.Exists(task => !task.isReceived && task.level <= own));
        if (levels.Where(task => task.level > own).MinBy(static task => task.level) is { } next)
            Say("event_level_next", next.level);
    }

    /// <summary>The coin chest counts down until it is full again.</summary>
    void MagicTimeChange()
    {
        var left = PlazaHttpRequest.Inst.CoinChest.Remaining;
        ShowState(left == 0, TimeHelper.ConvertToTimeSpan(left, "0", true) ?? "");
    }

    // Pages

    void ShowNews()
    {
        m_h5Collect.SetActiveUI(ActivityLogic.Inst.GetH5State(m_actId));
        ShowState(false, TimeLeft);
    }

    void ShowPage(string address)
    {
        var isPage = WebView.IsOwn(address) && address.EndsWith(".html", StringComparison.Ordinal);
        page.SetActiveUI(isPage);
        picturePage.SetActiveUI(!isPage && address.Length > 0);
        if (isPage)
            page?.Load(string.Create(CultureInfo.InvariantCulture, $"{address}?lang={LanguageManager.Inst.LangID}"));
        else if (picturePage != null)
            picturePage.LoadInPlace(address, ResEnum.Pic);
    }

    // The tap

    protected override void OnClickEvent()
    {
        if (Model == null || CheckIsExpire())
            return;
        if (Model.isLocal)
            OpenOwn();
        else if (string.IsNullOrEmpty(Model.activeUrl))
            UIManager.Inst.MakeToast("url is null");
        else
        {
            ActivityLogic.Inst.OpenPage(Model.activeUrl, Model.id, ClientEventStatisticType.EVENT_BANNER);
            TrackEventManager.Tag("1000026", "res_click", "events", 1, "res_id", $"{m_actId}", "res_jump_url", Model.activeUrl);
        }
    }

    void OpenOwn()
    {
        if (!local.TryGetValue((ActType)m_actType, out var own))
            return;
        UIManager.Inst.ShowUIForms(own.Window);
        if (own.Id.Length > 0)
            TrackEventManager.Tag("1000026", "res_click", "events", 1, "res_id", own.Id, "res_name", own.Name);
    }

    /// <summary>What is over says so, and the list is asked for anew.</summary>
    bool CheckIsExpire()
    {
        var end = string.IsNullOrEmpty(Model!.activeUrl) ? Model.endTimeSpan : Model.showEndTimeSpan;
        if (TimeHelper.ServerSeconds is var now && Model.startTimeSpan <= now && now <= end)
            return false;
        ActivityLogic.Inst.RequestEventActivitys(true);
        UIManager.Inst.ToastByID("activityFinished", ToastDelayType.ShortDelay);
        return true;
    }
}
