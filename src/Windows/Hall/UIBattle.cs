using System.Globalization;
using Vorna.Engine;
using VornaSwagger;

namespace Vorna;

/// <summary>The frame of the games' tab: chests and passes at one side, rankings at the other. What is still to come stands there for everybody.</summary>
public sealed partial class UIBattle : Component
{
    /// <summary>Below it there is no league.</summary>
    const int LeagueLevel = 4;

    const int LastCup = 6;

    [Bind("Right/league")] readonly Button m_btnleague = null!;
    [Bind("Right/league/plate/picture")] readonly Image imgLeague = null!;
    [Bind("Right/league/label/text")] readonly Text txtLeagueRank = null!;
    [Bind("Right/global")] readonly Button m_global = null!;
    [Bind("Right/global/bubble")] readonly Node m_newRankBubble = null!;
    [Bind("Right/global/dot")] readonly Node m_reddot = null!;
    [Bind("Left/FollowUs")] readonly Button followUsButton = null!;
    [Bind("Left/Travel")] readonly Button travel = null!;
    [Bind("Right/Collect")] readonly Button collect = null!;
    [Bind("Banner")] readonly Button banner = null!;

    static Game.Hall.GameRankMgr? Ranks => Game.GameHallMgr.Inst?.GameRankMgr;

    protected override void OnCreated()
    {
        m_btnChest.onClick.Add(OnOpenChest);
        m_btnEventPass.onClick.Add(OnShowUIEventPass);
        m_btnleague.onClick.Add(OnOpenLeague);
        m_global.onClick.Add(OnOpenGlobal);
        followUsButton.onClick.Add(OnFollowUsDown);
        foreach (var coming in (Button[])[travel, collect, banner])
            coming.onClick.Add(UIManager.Inst.NotOpenYet);
    }

    protected override void OnEnabled()
    {
        var events = EventManager.Inst;
        events.onFlushChanged += ShowLeagueState;
        events.languageChanged += OnLanguageChange;
        events.OnFrozenStatus += UpdateChestReddot;
        events.ChestDataChange += UpdateChestByData;
        events.GoldPassLevelState += OnPassChange;
        events.ShowRankRedPoint += m_reddot.SetActive;
        events.ShowHNewRankBubble += ShowNewRankBubble;
        EventManager.AddEvent<FacebookEnterConfigModel>("/VornaGame/Activity/FacebookEnterConfig", this, UpdateFollowUs);

        ShowLeagueState();
        UpdateChestByData();
        UpdateFollowUs(GameData.Inst.FacebookConfig);
        ShowPass();
        After(PassDelay, ShowPass);

        var hall = Game.GameHallMgr.Inst;
        Ranks?.ShowTip();
        hall?.MiniModeMgr?.OpenTaskGuide();
        hall?.MiniModeMgr?.OpenSupernovaGuide();
        hall?.MiniModeMgr?.CheckVersionUpdateTip();
    }

    protected override void OnDisabled()
    {
        var events = EventManager.Inst;
        events.onFlushChanged -= ShowLeagueState;
        events.languageChanged -= OnLanguageChange;
        events.OnFrozenStatus -= UpdateChestReddot;
        events.ChestDataChange -= UpdateChestByData;
        events.GoldPassLevelState -= OnPassChange;
        events.ShowRankRedPoint -= m_reddot.SetActive;
        events.ShowHNewRankBubble -= ShowNewRankBubble;
        EventManager.RemoveEventObserver(this);

        CancelScheduled(nameof(ShowPass));
        currentState = ChestState.NONE;
        StopPulses();
        ShowNewRankBubble("", false);
    }

    void OnLanguageChange(GameLanguageId language)
    {
        ShowLeagueState();
        currentState = ChestState.NONE;
        UpdateChestByData();
    }

    static void Tag(string id, string? name) => TrackEventManager.Tag("1000026", "res_click", "battle", 1, "res_id", id, "res_name", name ?? "");

    // League and rankings

    void ShowLeagueState()
    {
        var player = PlayerData.Inst;
        var isOpen = UIManager.HasTemplate(UIDataMgr.UILeague);
        m_btnleague.Node.SetActive(player.level >= LeagueLevel || !isOpen);
        imgLeague.Sprite = Pictures.Load($"Textures/Look/cup-{Math.Clamp(player.seId, 1, LastCup)}");
        if (!isOpen)
            txtLeagueRank.Key = "hall_league";
        else if (player.m_segSeasonState == 0)
            txtLeagueRank.Key = "off-season";
        else
            txtLeagueRank.Content = TextFormat.Fill(LocalizationManager.GetLocalizationData("hall_league_place"),
                player.leagueRank < 1 ? "--" : player.leagueRank.ToString(CultureInfo.InvariantCulture));
    }

    void OnOpenLeague()
    {
        if (PlayerData.Inst.level < LeagueLevel && UIManager.HasTemplate(UIDataMgr.UILeague))
        {
            UIManager.Inst.MakeSpecifyToast("ids_toast_OpenByLevel");
            return;
        }
        Tag("100018", "League");
        UIManager.Inst.OpenOrTell(UIDataMgr.UILeague);
    }

    void OnOpenGlobal()
    {
        Tag("100019", "Global");
        Ranks?.CloseTip();
        ShowNewRankBubble("", false);
        UIManager.Inst.OpenOrTell(UIDataMgr.UIRankEnterNew);
    }

    void ShowNewRankBubble(string title, bool active)
    {
        if (title.Length > 0 && Ranks?.IsTip > 0)
            m_newRankBubble.GetComponentInChildren<Text>(true)!.Key = title;
        m_newRankBubble.SetActive(active);
    }

    // Our page elsewhere

    /// <summary>It is offered some days after the player could have seen it first.</summary>
    void UpdateFollowUs(FacebookEnterConfigModel? config)
    {
        var isShown = config is not { isShow: false };
        if (config is { isShow: true, days: > 0 })
        {
            const string Key = "followusdays";
            if (!PlayerPrefsUtil.HasKeyWithID(Key, ""))
                PlayerPrefsUtil.SetFloatWithID(Key, TimeHelper.ServerSeconds, "");
            isShown = (TimeHelper.ServerSeconds - PlayerPrefsUtil.GetFloatWithID(Key, 0, "")) / TimeSpan.SecondsPerDay >= config.days;
        }
        followUsButton.Node.SetActive(isShown);
    }

    static void OnFollowUsDown()
    {
        if (GameData.Inst.FacebookConfig?.enterUrl is { Length: > 0 } url)
            OSUtils.OpenURL(url);
        else
            UIManager.Inst.NotOpenYet();
    }
}
