using System.Globalization;
using System.Numerics;
using GameHall;
using GameHallV2;
using PelmarStore;
using Vorna.Engine;

namespace Vorna;

/// <summary>The choice before a board game: rules, players and stake, and then a public table, a private room or a team.</summary>
public sealed partial class UISelectLudoPublic : FixedUIBase, IOpensWith<SelectLudoData?>
{
    const float TipTime = 3, TeamWait = 5, ArriveTime = 0.28f, SlideTime = 0.2f;

    const int PrivatePlayers = 4;

    [Bind("Gold")] readonly RollingMoney gold = null!;
    [Bind("Diamond")] readonly RollingMoney diamond = null!;
    [Bind("Gold/btn_add")] readonly Button addGold = null!;
    [Bind("Diamond/btn_add")] readonly Button addDiamond = null!;

    [Bind("node_select_type/public")] readonly Node m_public = null!;
    [Bind("node_select_type/private")] readonly Node m_private = null!;
    [Bind("node_select_type/team")] readonly Node m_team = null!;
    [Bind("node_select_type/newTeam")] readonly Node m_newTeam = null!;
    [Bind("node_select_type/players")] readonly Node players = null!;
    [Bind("players/plate")] readonly Node plate = null!;
    [Bind("players/player2")] readonly Toggle m_player2 = null!;
    [Bind("players/player4")] readonly Toggle m_player4 = null!;

    [Bind("Join")] readonly Node m_join = null!;
    [Bind("Join/key")] readonly Node joinRoom = null!;
    [Bind("Join/friends")] readonly Node joinTeam = null!;
    [Bind("Join/Text")] readonly Text m_joinTip = null!;
    [Bind("Join/Btn")] readonly Button m_btnJoin = null!;

    [Bind("SelectMode")] readonly Node selectMode = null!;
    [Bind("SelectMode/Question")] readonly Button m_btnModeRule = null!;
    [Bind("SelectMode/RuleTips")] readonly Node goRuleTip = null!;
    [Bind("SelectMode/about")] readonly Text about = null!;
    [Bind] readonly Toggle toggleSpanish = null!;
    [Bind] readonly Toggle toggleClassic = null!;
    [Bind] readonly Toggle toggleMagic = null!;
    [Bind] readonly Toggle toggleQuick = null!;
    [Bind] readonly Toggle toggleGank = null!;

    [Bind("NoBetTip")] readonly Node m_noTip = null!;
    [Bind("node_button")] readonly Node buttons = null!;
    [Bind("node_button/Start")] readonly Button btnPublicStart = null!;
    [Bind("node_button/Private")] readonly Button btnPrivateStart = null!;
    [Bind("node_button/Quick")] readonly Button m_btnQuick = null!;
    [Bind("node_button/Create")] readonly Button m_btnCreateTeam = null!;

    readonly Dictionary<GameType, Toggle> toggleHash = [];
    int playerNum;
    GameType gameType;
    SelectLudoType playType;
    bool m_createDown;
    bool m_teaming;

    /// <summary>The friend whom he had chosen when another page covered this one.</summary>
    long invited;

    static SelectLudoData? matchData
    {
        get => MatchLogic.Inst.matchData;
        set => MatchLogic.Inst.matchData = value;
    }

    bool IsTeam => playType is SelectLudoType.TEAMUP or SelectLudoType.NewTEAMUP;

    protected override void InitComponent()
    {
        (toggleHash[GameType.Master], toggleHash[GameType.Normal], toggleHash[GameType.Prop]) = (toggleSpanish, toggleClassic, toggleMagic);
        (toggleHash[GameType.Quick], toggleHash[GameType.Gank]) = (toggleQuick, toggleGank);
        foreach (var (type, toggle) in toggleHash)
            Bind(toggle, isOn => OnModeChosen(isOn, type, true));
        Bind(m_player2, isOn => OnPlayerNumChose(isOn, 2));
        Bind(m_player4, isOn => OnPlayerNumChose(isOn, 4));
        Bind(addGold, () => UIManager.Inst.ShowUIForms(UIDataMgr.UIStoreNew, new StoreParam(MoneyType.GOLD)));
        Bind(addDiamond, () => UIManager.Inst.ShowUIForms(UIDataMgr.UIStoreNew, new StoreParam(MoneyType.DIAMOND)));
        Bind(btnPublicStart, StartPublic);
        Bind(btnPrivateStart, StartPrivate);
        Bind(m_btnQuick, OnQuickDown);
        Bind(m_btnCreateTeam, OnCreateTeamDown);
        Bind(m_btnJoin, OnJoinDown);
        Bind(m_btnModeRule, OnClickGameModeRule);
        InitStakes();
        Game.GameHallMgr.Inst?.MiniModeMgr?.UpdateLevelLudoData();
    }

    protected override void RegisterEvents()
    {
        Hear<TeamResponse>(Command.Team, OnTeamMatchRes);
        Hear<MatchGameResponse>(Command.MatchGame, OnPrivateRefusal);
        Hear<JoinGameResponse>(Command.JoinGame, static reply => UIMain.OnRefused(reply.Code));
        Hear<GameRankConfigResponse>(MessageTypeV2.GameRankConfigCmd, OnLdActivityRes);
        Hear<NewTeamModeConfigResponse>(MessageTypeV2.NewTeamModeConfigCmd, OnNewTeamRuleRes);
        Hear<ActivityPropConfigResponse>(MessageTypeV2.ActivityPropConfigCmd, _ => OnLdActivityRes(LdActivityLogic.Inst.ActivityConfig.Value));
        Hear(EventManager.Inst.MatchGameResponse, OnAnswer);
        Hear(EventManager.Inst.moneyChanged, OnMoneyChanged);
        Hear<LoginResponse>(EventEnum.HallLoginSuccess, UIMain.OnLoginRes);
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        // Whoever looked for players comes back from silence.
        MusicManager.Inst.PlayMusic(SoundDefine.HallBg);
        m_teaming = false;
        m_btnQuick.Interactable = true;
        ChatRoom.RoomBreak.Inst.Begin();
        HallNet.Inst.AskV2(MessageTypeV2.ActivityPropConfigCmd, new ActivityPropConfigRequest());
    }

    protected override void RemoveEvents()
    {
        // Without a table nobody is invited, nor to the next one.
        invited = m_createDown ? 0 : ChatMsgManager.Inst.m_inviteId;
        if (!m_createDown)
            ChatMsgManager.Inst.SetInviteId(0);
        m_createDown = false;
    }

    /// <summary>Whoever was only in the shop still wants to play with his friend.</summary>
    protected override void RedisplayOnce()
    {
        ChatMsgManager.Inst.SetInviteId(invited);
        ShowKind();
    }

    // Opening

    /// <param name="arg">What to choose from; without it the last choice comes back.</param>
    public void Display(SelectLudoData? arg)
    {
        InitPanel(arg ?? matchData);
        if (IsTeam)
            MatchLogic.Inst.RequestNewTeamRuleInfo();
        HideRuleTips();
    }

    protected override void DisPlayTween()
    {
        var delay = 0f;
        foreach (var part in (Node[])[selectMode, m_bets, m_noTip, buttons])
        {
            part.Scale = new Vector2(0.94f);
            part.ScaleTo(1, ArriveTime).With(Eases.OutBack).After(delay);
            delay += 0.05f;
        }
        OnDisPlayFinish();
    }

    void InitPanel(SelectLudoData? data)
    {
        matchData = data;
        if (data == null)
        {
            CloseUIForm();
            return;
        }
        (playType, gameType) = (data.selectType, data.gameType);
        ShowKind();
        ShowMoney(PlayerData.Inst.gold, PlayerData.Inst.diamond);
        ChoosePlayers(data);

        if (data.isRevert)
            stakes.Remember(playType, gameType, data.bets);
        else
            gameType = (GameType)PlayerPrefsUtil.GetIntWithID(ModeKey, (int)GameType.Master, "_");
        if (!toggleHash.TryGetValue(gameType, out var chosen) || !chosen.Node.ActiveSelf || !IsOpen(gameType))
            (gameType, chosen) = (GameType.Master, toggleSpanish);
        chosen.SetWithoutEvent(true);

        OnLdActivityRes(LdActivityLogic.Inst.ActivityConfig.Value);
        OnModeChosen(true, gameType, false);
    }

    string ModeKey => string.Format(CultureInfo.InvariantCulture, PPDefine.PelmarMode, (int)playType);

    void ShowKind()
    {
        var (isPublic, isPrivate) = (playType == SelectLudoType.PUBLIC, playType == SelectLudoType.PRIVATE);
        foreach (var (node, isShown) in ((Node, bool)[])
        [
            (players, isPublic), (m_public, isPublic), (m_private, isPrivate),
            (m_team, playType == SelectLudoType.TEAMUP), (m_newTeam, playType == SelectLudoType.NewTEAMUP),
            (m_bets, !isPrivate), (m_noTip, isPrivate),
            (m_join, !isPublic), (joinRoom, isPrivate), (joinTeam, IsTeam),
            (btnPublicStart.Node, isPublic), (btnPrivateStart.Node, isPrivate), (m_btnCreateTeam.Node, IsTeam),
            // A quick team is one with a stranger.
            (m_btnQuick.Node, IsTeam && ChatMsgManager.Inst.m_inviteId < 1),
        ])
        {
            node.SetActive(isShown);
        }
        rewards.IsForTeam = IsTeam;
        UpdateGankMode();
    }

    void UpdateGankMode() => toggleGank.Node.SetActive(playType != SelectLudoType.TEAMUP);

    void ChoosePlayers(SelectLudoData data)
    {
        switch (data.gameMode)
        {
            case GameMode.PELMARI_1v1:
                ShowPlayers(2);
                StartWeakGuide();
                break;
            case GameMode.PELMARI_4P:
                ShowPlayers(4);
                break;
            case GameMode.PELMARI_PRIVATE:
                playerNum = PrivatePlayers;
                m_joinTip.Key = "joinroom";
                break;
            case GameMode.PELMARI_TEAM:
                playerNum = 2;
                m_joinTip.Key = "team_code";
                break;
        }
    }

    void ShowPlayers(int count)
    {
        playerNum = count;
        var chosen = count == 2 ? m_player2 : m_player4;
        chosen.SetWithoutEvent(true);
        plate.KillTweens();
        plate.AnchoredPosition = chosen.Node.AnchoredPosition;
    }

    void StartWeakGuide()
    {
        if (playType != SelectLudoType.PUBLIC)
            return;
        if (GuideManager.Inst.IsLocalGuideFinish(GuideType.SKIN_GUIDE))
            GuideManager.Inst.WeakGuideFinish(GuideType.WEAK_GUIDE_1V1);
        else
            EventManager.Inst.onWeakGuide.Invoke(GuideType.WEAK_GUIDE_1V1);
    }

    void ShowMoney(long coins, long diamonds)
    {
        gold.Show(coins);
        diamond.Show(diamonds);
    }

    void OnMoneyChanged(long coins, long diamonds)
    {
        ShowMoney(coins, diamonds);
        OnStep(stakes.Afford(coins));
    }

    // Players and rules

    void OnPlayerNumChose(bool isOn, int count)
    {
        if (!isOn || count == playerNum || matchData is not { } data)
            return;
        playerNum = data.playerNum = count;
        PlayerPrefsUtil.SetIntWithID(PPDefine.int_pPublicModeNumber, count, "");
        data.gameMode = count == 4 ? GameMode.PELMARI_4P : GameMode.PELMARI_1v1;
        plate.MoveTo((count == 2 ? m_player2 : m_player4).Node.AnchoredPosition, SlideTime).With(Eases.OutQuad);
        TellDegree(false);
    }

    /// <summary>Whether the server has tables with these rules.</summary>
    static bool IsOpen(GameType type) => StakeSelection.ModelOf(type) != null;

    void OnModeChosen(bool isOn, GameType type, bool isClick)
    {
        if (!isOn || matchData is not { } data)
            return;
        if (!IsOpen(type) && type != gameType)
        {
            UIManager.Inst.NotOpenYet();
            toggleHash[gameType].SetWithoutEvent(true);
            return;
        }
        gameType = type;
        about.Key = AboutOf(type);
        ChooseStakes();
        (data.gameType, data.bets) = (type, stakes.bet);
        PlayerPrefsUtil.SetIntWithID(ModeKey, (int)type, "_");
        TellDegree(false);
        if (isClick)
            Hop(toggleHash[type]);

        if (playType == SelectLudoType.TEAMUP)
            CheckNewTeamRulePop();
        else if (type != GameType.Master && isClick && !PlayerPrefsUtil.GetBoolWithID(PPDefine.LUDO_MODE_POP_RULE_TIPS, false, "_"))
            ShowRuleTips();
    }

    static void Hop(Toggle chosen)
    {
        var picture = chosen.Node.Find("picture")!;
        picture.KillTweens(true);
        picture.ScaleTo(1.16f, 0.12f).Repeat(2, backAndForth: true);
    }

    void TellDegree(bool animate) => EventManager.Inst.SwitchDegree.Invoke(gameType, stakes.bet, playerNum, animate);

    // How the rules work

    /// <summary>The key of what a kind of game is in short.</summary>
    string AboutOf(GameType type) => type switch
    {
        GameType.Master when IsTeam => "match_team_spanish_about",
        GameType.Prop when IsTeam => "match_team_magic_about",
        GameType.Quick when IsTeam => "match_team_quick_about",
        _ when IsTeam => "match_team_about",
        GameType.Master => "match_spanish_about",
        GameType.Prop => "match_magic_about",
        GameType.Quick => "match_quick_about",
        GameType.Gank => "match_gank_about",
        _ => "match_classic_about",
    };

    void ShowRuleTips()
    {
        PlayerPrefsUtil.SetBoolWithID(PPDefine.LUDO_MODE_POP_RULE_TIPS, true, "_");
        goRuleTip.SetActive(true);
        After(TipTime, HideRuleTips);
    }

    void HideRuleTips()
    {
        CancelScheduled(nameof(HideRuleTips));
        goRuleTip.SetActive(false);
    }

    void OnClickGameModeRule()
    {
        HideRuleTips();
        UIManager.Inst.ShowUIForms(UIDataMgr.UIH5RulePopUp, playType == SelectLudoType.NewTEAMUP
            ? new H5RuleInfo(H5RuleType.NewTeamUpRule) { ParamsDict = { ["isTeam"] = "1" } }
            : new H5RuleInfo(H5RuleType.PelmarRule)
            {
                ParamsDict =
                {
                    ["mode"] = ((int)gameType).ToString(CultureInfo.InvariantCulture),
                    ["noShow"] = toggleGank.Node.ActiveSelf ? "0" : "6",
                    ["unblock"] = "0",
                    ["isTeam"] = playType == SelectLudoType.TEAMUP ? "1" : "0",
                    ["newRule"] = MatchLogic.Inst.NewTeamConfig.ToJson(),
                },
            });
    }

    void CheckNewTeamRulePop()
    {
        if (playType != SelectLudoType.TEAMUP || !MatchLogic.Inst.NeedShowNewTeamRule(gameType))
            return;
        PlayerPrefsUtil.SetBoolWithID(PPDefine.NEW_TEAM_RULE_POPPED, true, "_");
        OnClickGameModeRule();
    }
}
