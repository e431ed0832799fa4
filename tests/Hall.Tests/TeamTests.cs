using GameHall;
using Vorna.Engine;
using Vorna.LocalServer;

namespace Vorna.Tests;

/// <summary>Two against two, from the hall to the result, against the real server.</summary>
public sealed class TeamTests : IDisposable
{
    const int Stake = 100;

    readonly TestClient client = new();

    public void Dispose() => client.Dispose();

    static LDGameManager Game => LDGameManager.Inst;

    static void Choose(string button, UIData next)
    {
        Open();
        Tap(UIDataMgr.UISelectLudoPublic, button);
        TestApp.Until(() => UIManager.Inst.ExistUI(next));
    }

    static void Open()
    {
        TestClient.LogIn();
        UIManager.Inst.ShowUIForms(UIDataMgr.UISelectLudoPublic, new SelectLudoData
        {
            gameMode = GameMode.PELMARI_TEAM,
            selectType = SelectLudoType.TEAMUP,
            gameType = GameType.Quick,
        });
        // What is different in teams is explained once.
        TestApp.Until(() => UIManager.Inst.ExistUI(UIDataMgr.UIH5RulePopUp));
        UIManager.Inst.CloseUIForms(UIDataMgr.UIH5RulePopUp);
    }

    static void Tap(UIData window, string button)
    {
        TestApp.Run(0.6);
        Pointer.Tap(UIManager.Inst.GetUI(window)!.Node.Find(button)!);
    }

    static TeamPlayerShowInfo Somebody(int id, bool isLeader = false) => new() { Idx = id, nikeName = id == PlayerData.Inst.id ? "me" : $"player {id}", teamCreator = isLeader };

    [Fact]
    public void A_wrong_number_of_a_team_stays_to_be_put_right()
    {
        Open();
        Hand.Tap(UIDataMgr.UISelectLudoPublic, "Join/Btn");
        Hand.Type(UIDataMgr.UIAddFriend, "InputField", "1234");
        Hand.Tap(UIDataMgr.UIAddFriend, "Panel/Button");
        TestApp.Until(static () => Scene.FindComponent<Toast>()?.GetComponentInChildren<Text>()?.Content == "There is no team with this number");
        Assert.True(Hand.Part(UIDataMgr.UIAddFriend, "Panel/Button")!.GetComponent<Button>()!.Interactable);
        Assert.Equal("1234", Hand.Part(UIDataMgr.UIAddFriend, "InputField")!.GetComponent<InputField>()!.Content);
    }

    [Fact]
    public void Whoever_makes_a_team_waits_for_his_partner_and_can_give_it_up()
    {
        Choose("Panel/node_button/Create", UIDataMgr.UITeamReady);
        Assert.Equal(6, GameData.Inst.m_teamCode.Length);
        var play = UIManager.Inst.GetUI(UIDataMgr.UITeamReady)!.Node.FindBelow("Play")!.GetComponent<Button>()!;
        Assert.False(play.Interactable);
        var team = new TeamResponse { gamePay = Stake, teamType = 1, gameType = GameType.Quick };
        team.Players.AddRange([Somebody(PlayerData.Inst.id, isLeader: true), Somebody(7)]);
        UIDataMgr.UITeamReady.Tell(TeamReadyOP.UPDATE_TEAM_MEMBERS, team);
        TestApp.Run(2.5);
        Assert.Equal(("Quick · Stake", $"{Stake}"), (Hand.Text(UIDataMgr.UITeamReady, "terms/way"), Hand.Text(UIDataMgr.UITeamReady, "terms/stake")));
        Assert.Equal((true, "3"), (play.Interactable, Scene.Find("Sec")!.GetComponent<Text>()!.Content));
        // With a partner the back key asks.
        Keys.Press("Escape");
        TestApp.Run(0.4);
        Assert.Equal((true, true), (UIManager.Inst.ExistUI(UIDataMgr.UISelect), UIManager.Inst.ExistUI(UIDataMgr.UITeamReady)));
        Keys.Press("Escape");
        TestApp.Run(0.4);
        Assert.Equal((false, true), (UIManager.Inst.ExistUI(UIDataMgr.UISelect), UIManager.Inst.ExistUI(UIDataMgr.UITeamReady)));
        team.Players.RemoveAt(1);
        UIDataMgr.UITeamReady.Tell(TeamMatchOP.LEAVETEAM, team);
        Assert.False(play.Interactable);

        Tap(UIDataMgr.UITeamReady, "Panel/Close");
        TestApp.Until(() => !UIManager.Inst.ExistUI(UIDataMgr.UITeamReady));
        Assert.True(UIManager.Inst.ExistUI(UIDataMgr.UISelectLudoPublic));
    }

    [Fact]
    public void A_team_that_ends_with_a_broken_line_takes_the_list_of_whom_to_invite_along()
    {
        Choose("Panel/node_button/Create", UIDataMgr.UITeamReady);
        Hand.Tap(UIDataMgr.UITeamReady, "1/btnInvite");
        TestApp.Until(() => UIManager.Inst.ExistUI(UIDataMgr.UIFriendList));
        EventManager.Inst.lostNet.Invoke();
        TestApp.Until(() => !UIManager.Inst.ExistUI(UIDataMgr.UITeamReady));
        Assert.False(UIManager.Inst.ExistUI(UIDataMgr.UIFriendList));
    }

    [Theory]
    [InlineData(TeamOp.SendOut)]
    [InlineData(TeamOp.Search)]
    public void Whoever_leads_a_team_keeps_it_when_his_partner_goes_just_as_he_taps(TeamOp tap)
    {
        Choose("Panel/node_button/Create", UIDataMgr.UITeamReady);
        var (own, code) = (PlayerData.Inst.id, GameData.Inst.m_teamCode);
        if (tap == TeamOp.SendOut)
            MatchLogic.Inst.KickOutTeam(own, 7, code, GameType.Quick);
        else
            MatchLogic.Inst.StartTeamMatch(own, code, GameType.Quick, 1);
        TestClient.Settle();
        TestApp.Run(0.5);
        Assert.True(UIManager.Inst.ExistUI(UIDataMgr.UITeamReady));
        Assert.True(client.Server.Play((Teams teams) => teams.Awaits(7, code)));
    }

    [Theory]
    [InlineData(null, nameof(UITeamReady))]
    [InlineData(TeamOp.Search, nameof(UITeamMatch))]
    [InlineData(TeamOp.Dissolve, nameof(UIMain))]
    [InlineData(TeamOp.SendOut, nameof(UIMain))]
    [InlineData(TeamOp.Leave, nameof(UIMain))]
    public void What_happens_in_the_team_while_he_reads_another_page_is_not_lost(TeamOp? news, string leadsTo)
    {
        TestClient.LogIn();
        TestApp.Until(() => UIManager.Inst.ExistUI(UIDataMgr.UIMain));
        Tell(TeamOp.Join);
        TestApp.Until(() => UIManager.Inst.ExistUI(UIDataMgr.UITeamReady));
        UIManager.Inst.ShowUIForms(UIDataMgr.UIMedalRank);
        TestApp.Run(0.5);
        if (news is { } operation)
            Tell(operation);
        TestApp.Run(0.5);
        var words = LocalizationManager.GetLocalizationToastData("ids_toast_roomcanceled");
        Assert.Equal(news == TeamOp.Dissolve, Scene.Current.Root.All().Any(node => node.ActiveInHierarchy && node.GetComponent<Text>()?.Content == words));
        UIManager.Inst.CloseUIForms(UIDataMgr.UIMedalRank);
        TestApp.Run(1);
        Assert.Equal(leadsTo, UIManager.Inst.CurrentUI);
        Assert.False(UIManager.Inst.ExistUI(UIDataMgr.UIMsgBox));
        if (leadsTo == nameof(UITeamReady))
            Assert.True(UIManager.Inst.GetUI(UIDataMgr.UITeamReady)!.Node.FindBelow("Play")!.GetComponent<Button>()!.Interactable);
    }

    [Fact]
    public void A_team_that_has_ended_waits_behind_no_page_from_which_he_was_fetched_to_it()
    {
        TestClient.LogIn();
        TestApp.Until(() => UIManager.Inst.ExistUI(UIDataMgr.UIMain));
        Tell(TeamOp.Join);
        UIManager.Inst.ShowUIForms(UIDataMgr.UIMedalRank);
        Tell(TeamOp.Join);
        TestApp.Until(() => UIManager.Inst.ExistUI(UIDataMgr.UITeamReady));
        Tell(TeamOp.Dissolve);
        TestApp.Until(() => UIManager.Inst.ExistUI(UIDataMgr.UIMedalRank));
        UIManager.Inst.CloseUIForms(UIDataMgr.UIMedalRank);
        Assert.Equal(nameof(UIMain), UIManager.Inst.CurrentUI);
    }

    void Tell(TeamOp what)
    {
        var team = new TeamResponse { Op = (int)what, gamePay = Stake, teamType = 1, teamCode = what is TeamOp.Dissolve or TeamOp.SendOut or TeamOp.Leave ? "" : "123456" };
        // Whose team it is ends it.
        team.Players.AddRange([Somebody(PlayerData.Inst.id, isLeader: what != TeamOp.Dissolve), Somebody(7, isLeader: what == TeamOp.Dissolve)]);
        client.Server.Play((OnlinePlayers online) => online.Send(PlayerData.Inst.id, team));
        TestClient.Settle();
    }

    [Fact]
    public void Whoever_waits_for_a_leader_who_has_fallen_silent_reads_that_he_waits()
    {
        Choose("Panel/node_button/Create", UIDataMgr.UITeamReady);
        var team = new TeamResponse { gamePay = Stake, teamType = 1, gameType = GameType.Quick };
        team.Players.AddRange([Somebody(7, isLeader: true), Somebody(PlayerData.Inst.id)]);
        UIDataMgr.UITeamReady.Tell(TeamReadyOP.UPDATE_TEAM_MEMBERS, team);
        TestApp.Until(static () => !Hand.Shows(UIDataMgr.UITeamReady, "Ready/wait"));
        TestApp.Run(10);
        Assert.True(Hand.Shows(UIDataMgr.UITeamReady, "Ready/wait"));
        Assert.False(Hand.Shows(UIDataMgr.UITeamReady, "Ready/count"));
    }

    [Fact]
    public void A_team_that_may_not_search_is_counted_down_no_longer_and_its_leader_can_try_again()
    {
        Choose("Panel/node_button/Create", UIDataMgr.UITeamReady);
        var team = new TeamResponse { gamePay = Stake, teamType = 1, gameType = GameType.Quick };
        team.Players.AddRange([Somebody(PlayerData.Inst.id, isLeader: true), Somebody(7)]);
        UIDataMgr.UITeamReady.Tell(TeamReadyOP.UPDATE_TEAM_MEMBERS, team);
        Assert.True(Hand.Shows(UIDataMgr.UITeamReady, "Ready/count"));
        // The server knows of no partner.
        TestApp.Run(6);
        TestApp.Until(static () => !Hand.Shows(UIDataMgr.UITeamReady, "Ready/count"));
        Assert.True(Hand.Part(UIDataMgr.UITeamReady, "Play")!.GetComponent<Button>()!.Interactable);
    }

    [Fact]
    public void The_player_sees_himself_first_and_his_partner_beside_him()
    {
        Choose("Panel/node_button/Quick", UIDataMgr.UITeamMatch);
        var found = new TeamResponse { gamePay = Stake, teamType = 1 };
        found.Players.AddRange([Somebody(7), Somebody(8), Somebody(9), Somebody(PlayerData.Inst.id)]);
        UIDataMgr.UITeamMatch.Tell(TeamMatchOP.SETINFO, new TeamMatchData(found, TeamMatchType.QUICK));
        var names = Scene.Find("Heads")!.All().Where(node => node.Name == "proName").Select(node => node.GetComponent<PlayerName>()!.Label.Content);
        Assert.Equal(["me", "player 9", "player 7", "player 8"], names);
        Tap(UIDataMgr.UITeamMatch, "Panel/Table/Close");
        TestApp.Until(() => !UIManager.Inst.ExistUI(UIDataMgr.UITeamMatch));

        Tap(UIDataMgr.UISelectLudoPublic, "Panel/node_button/Quick");
        TestApp.Until(() => UIManager.Inst.ExistUI(UIDataMgr.UITeamMatch));
    }

    [Fact]
    public void Whoever_hears_nothing_of_his_quick_team_can_ask_again()
    {
        Open();
        TestApp.Run(0.6);
        client.Server.Play(static (LateAnswers late) => late.Hold($"{SocketKind.Hall}"));
        var quick = UIManager.Inst.GetUI(UIDataMgr.UISelectLudoPublic)!.Node.Find("Panel/node_button/Quick")!;
        Pointer.Tap(quick);
        Assert.False(quick.GetComponent<Button>()!.Interactable);
        var later = Clock.RealTime + 6;
        TestApp.Until(() => Clock.RealTime > later);
        Assert.True(quick.GetComponent<Button>()!.Interactable);
    }

    [Fact]
    public void Whoever_looks_for_players_before_his_quick_team_has_come_sees_that_search_only()
    {
        Open();
        TestApp.Run(0.6);
        client.Server.Play(static (LateAnswers late) => late.Hold($"{SocketKind.Hall}"));
        Pointer.Tap(UIManager.Inst.GetUI(UIDataMgr.UISelectLudoPublic)!.Node.Find("Panel/node_button/Quick")!);
        LDGameManager.Inst.RevertInfos(ChessGame.RoomType.Quick, Stake, 2);
        client.Server.Play(static (LateAnswers late) => late.Release($"{SocketKind.Hall}"));
        TestClient.Settle();
        TestApp.Run(1);
        Assert.Equal((true, false), (UIManager.Inst.ExistUI(UIDataMgr.UIMatching), UIManager.Inst.ExistUI(UIDataMgr.UITeamMatch)));
        TestApp.Until(static () => GameNet.Inst.IsOpen());
    }

    [Fact]
    public void The_rules_of_teams_never_lie_over_his_own_throw()
    {
        Choose("Panel/node_button/Quick", UIDataMgr.UITeamMatch);
        // As for whoever was called into his first team.
        PlayerPrefsUtil.SetBoolWithID(PPDefine.NEW_TEAM_RULE_POPPED, false, "_");
        TestApp.Until(static () => UIManager.Inst.ExistUI(UIDataMgr.UIH5RulePopUp), TestApp.GameSpeed, Person.TapWhatIsOffered);
        Assert.NotEqual(LDConfig.MyselfSitId, Game.FocusSitId);
        TestApp.Until(static () => Game.FocusSitId == LDConfig.MyselfSitId, TestApp.GameSpeed);
        Assert.False(UIManager.Inst.ExistUI(UIDataMgr.UIH5RulePopUp));
        // He has not put them away himself, and still isn't stopped again after each of his turns.
        Assert.False(PlayerPrefsUtil.GetBoolWithID(PPDefine.NEW_TEAM_RULE_POPPED, false, "_"));
        var hasCome = false;
        for (var turn = 0; turn < 2; turn++)
        {
            TestApp.Until(() => (hasCome |= UIManager.Inst.ExistUI(UIDataMgr.UIH5RulePopUp)) || Game.FocusSitId != LDConfig.MyselfSitId, TestApp.GameSpeed, Person.TapWhatIsOffered);
            TestApp.Until(() => (hasCome |= UIManager.Inst.ExistUI(UIDataMgr.UIH5RulePopUp)) || Game.FocusSitId == LDConfig.MyselfSitId, TestApp.GameSpeed, Person.TapWhatIsOffered);
        }
        Assert.False(hasCome);
    }

    [Fact]
    public void A_quick_team_plays_to_its_result()
    {
        Choose("Panel/node_button/Quick", UIDataMgr.UITeamMatch);
        TestApp.Until(() => Game.GameState == GameState.Playing, TestApp.GameSpeed);
        Assert.True(Game.RoomInfo.IsTeam);
        var own = PlayerData.Inst.id;
        var partner = Game.GetTeammateIdx(own);
        Assert.Equal(2, Game.GetPlayerSitId(partner));
        var (coins, stake) = (PlayerData.Inst.gold, Game.RoomInfo.cost);

        GameResults? results = null;
        EventManager.AddEvent<GameResults>("pelmar_game_result", this, found => results = found);
        TestApp.Until(() => results != null, TestApp.GameSpeed, Person.TapWhatIsOffered);
        // First comes a moment of victory or defeat on the board.
        TestApp.Until(() => UIManager.Inst.ExistUI(results!.isWin ? UIDataMgr.UIDominoEndWin : UIDataMgr.UIDominoEndLoss));
        TestApp.Run(1.5);

        var places = results!.infos.Select(info => info.info!.fPlayerInfo.Idx).ToList();
        Assert.Equal(places.IndexOf(own) / 2, places.IndexOf(partner) / 2);
        Assert.Equal(results.isWin, places.IndexOf(own) < 2);
        Assert.Equal(coins + (results.isWin ? stake * 9 / 5 : 0), PlayerData.Inst.gold);
        Assert.Equal(2, UIManager.Inst.GetUI(results.isWin ? UIDataMgr.UIDominoEndWin : UIDataMgr.UIDominoEndLoss)!.Node.GetComponentsInChildren<EndTeamItem>().Count());
        client.AssertNothingFailed(LogType.Exception, LogType.Error);
    }
}
