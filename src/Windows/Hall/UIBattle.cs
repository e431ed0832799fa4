using Vorna.Engine;
using VornaSwagger;

namespace Vorna;

/// <summary>The frame of the games' tab: chests and passes at one side, rankings at the other. What is still to come stands there for everybody.</summary>
public sealed partial class UIBattle : BaseBehaviour
{
    const string Widgets = "Blueprints/UI/Plaza/Hall/";

    [Bind] readonly Node Left = null!;
    [Bind("Left/FollowUs")] readonly Button followUsButton = null!;
    [Bind("Right/Collect")] readonly Node collect = null!;

    Node? m_newInvitationBubble;

    static Game.Hall.GameRankMgr? Ranks => Game.GameHallMgr.Inst?.GameRankMgr;

    protected override void OnCreated()
    {
        m_btnChest.onClick.Add(OnOpenChest);
        m_btnEventPass.onClick.Add(OnShowUIEventPass);
        m_btnleague.onClick.Add(OnOpenLeague);
        m_global.onClick.Add(OnOpenGlobal);
        closeBubble.onClick.Add(CloseBubble);
        followUsButton.onClick.Add(OnFollowUsDown);
    }

    protected override void OnEnabled()
    {
        var events = EventManager.Inst;
        Hear(events.onFlushChanged, OnFlushChanged);
        Hear<GameHall.SegRankResponse>(GameHall.Command.SegRank, _ => ShowLeagueState(false));
        Hear(events.DayBegan, static () => AskForSides(true));
        Hear(events.languageChanged, OnLanguageChange);
        Hear(events.OnFrozenStatus, UpdateChestReddot);
        Hear(events.Invited, OnInvited);
        Hear(events.ClearInvited, OnClearInvited);
        Hear(events.ChestDataChange, UpdateChestByData);
        Hear(events.GoldPassLevelState, OnIsHasRewardChangeCallBack);
        Hear(events.ludoWinsChanged, _ => SetMainGoldPassButton());
        Hear(events.ShowEventPassNotice, OnGoldPassNoticeChangeCallBack);
        Hear(events.ShowRankRedPoint, m_reddot.SetActive);
        Hear(events.ShowHNewRankBubble, ShowNewRankBubble);
        Hear(events.ShowNewInvitationBubble, ShowNewInvitationBubble);
        Hear<ActivitySeasonInfoModel>(VornaSwaggerProtocal.GetActivitySeasonInfo, UpdateActivityRankTip);
        Hear<FacebookEnterConfigModel>(VornaSwaggerProtocal.FacebookEnterConfig, OnFacebookEntryRes);

        ShowLeagueState(TutorialController.Inst.HaveInit);
        UpdateChestByData();
        OnFacebookEntryRes(GameData.Inst.FacebookConfig);
        SetMainGoldPassButton();
        SwapGoldPassState(GoldPassMode.Instance.State);
        UpdateActivityRankTip(Ranks?.ActivityRankShowData);
        AfterIfSeen(PassDelay, OnIsHasRewardChangeCallBack);
        AfterIfSeen(AskDelay, static () => AskForSides(false));
    }

    protected override void OnDisabled()
    {
        var events = EventManager.Inst;

        StopPulses();
        StopUnlocking();
        currentState = ChestState.NONE;
        ShowNewRankBubble("", false);
    }

    /// <summary>The sides are seen before their news are asked for.</summary>
    static void AskForSides(bool isNewDay)
    {
        var hall = Game.GameHallMgr.Inst;
        hall?.MiniModeMgr?.OpenTaskGuide();
        hall?.MiniModeMgr?.OpenSupernovaGuide();
        hall?.MiniModeMgr?.CheckVersionUpdateTip();
        var entrances = RightCollectEntranceLogic.Inst;
        entrances.RequestInvite();
        entrances.RequestPullNew();
        entrances.RequestAd(isNewDay);
    }

    void OnLanguageChange(GameLanguageId language)
    {
        ShowLeagueState(true);
        currentState = ChestState.NONE;
        UpdateChestByData();
    }

    static void Tag(string id, string? name) => TrackEventManager.Tag("1000026", "res_click", "battle", 1, "res_id", id, "res_name", name ?? "");

    // Invitations

    void ShowNewInvitationBubble(bool shown)
    {
        if (shown && m_newInvitationBubble.Alive() == null)
        {
            m_newInvitationBubble = Templates.Create(Widgets + "InvitationTip", collect)!;
            m_newInvitationBubble.GetComponentInChildren<Button>(true)!.onClick.Add(() => ShowNewInvitationBubble(false));
        }
        m_newInvitationBubble.Alive()?.SetActive(shown);
    }

    // Our page elsewhere

    /// <summary>It is offered some days after the player could have seen it first.</summary>
    void OnFacebookEntryRes(FacebookEnterConfigModel? config)
    {
        var isShown = config is { isShow: true };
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
