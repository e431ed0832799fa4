using GameHall;
using Vorna.LocalServer;
using Vorna.LocalServer.Ludo;

namespace Vorna.Tests;

public sealed class RaceWindowTests : IDisposable
{
    readonly TestClient client = new();

    public void Dispose() => client.Dispose();

    [Fact]
    public void The_hall_shows_the_way_into_the_race_and_its_stake_is_paid_at_the_table()
    {
        TestClient.LogIn();
        SceneLoader.Inst.LoadPlaza(null, false, MainType.BATTLE);
        Hand.Tap(UIDataMgr.UIMain, "m_btnGankEnter");
        Hand.Tap(UIDataMgr.UIH5RulePopUp, "Close");
        Hand.Tap(UIDataMgr.UISelectGank, "Start");
        TestApp.Until(() => LDGameManager.Inst.GameState == GameState.Playing);
        Assert.Equal(ChessGame.RoomType.Gank, LDGameManager.Inst.RoomInfo.roomType);
    }

    [Fact]
    public void Whoever_gives_up_the_search_for_another_race_is_back_in_the_hall()
    {
        TestClient.LogIn();
        SceneLoader.Inst.LoadPlaza(null, false, MainType.BATTLE);
        Hand.Tap(UIDataMgr.UIMain, "m_btnGankEnter");
        Hand.Tap(UIDataMgr.UIH5RulePopUp, "Close");
        Hand.Tap(UIDataMgr.UISelectGank, "Start");
        Hand.Tap(UIDataMgr.UIMatching, "Close");
        TestApp.Until(static () => !UIManager.Inst.ExistUI(UIDataMgr.UIMatching));

        // As from the result of a race.
        LDGameManager.Inst.RevertInfos(ChessGame.RoomType.Gank, 100, 2);
        Hand.Tap(UIDataMgr.UIMatching, "Close");
        Hand.Tap(UIDataMgr.UISelectGank, "Close");
        TestApp.Until(static () => !UIManager.Inst.ExistUI(UIDataMgr.UISelectGank));
        Hand.See(UIDataMgr.UIMain, "m_btnGankEnter");
    }

    [Fact]
    public void Without_the_hall_no_race_is_searched_for()
    {
        TestClient.LogIn();
        UIManager.Inst.ShowUIForms(UIDataMgr.UISelectGank, new SelectLudoData());
        Hand.Tap(UIDataMgr.UIH5RulePopUp, "Close");
        client.StopServer();
        TestApp.Until(static () => !HallNet.Inst.IsOpen());
        Hand.Tap(UIDataMgr.UISelectGank, "Start");
        Assert.False(UIManager.Inst.ExistUI(UIDataMgr.UIMatching));
    }

    [Fact]
    public void Whoever_arrives_in_the_last_spurt_is_promised_no_further_race()
    {
        TestClient.LogIn();
        GoToRace(isForTeams: false);
        GoTo(beforeSpurt: 1);
        UIManager.Inst.ShowUIForms(UIDataMgr.UILDActivity);
        TestApp.Until(static () => LdActivityLogic.Inst.ActivityData.Value is { teamId: > 0 });
        UIManager.Inst.DestoryUIForms(UIDataMgr.UIH5RulePopUp);
        GoTo(beforeSpurt: -1);

        var race = client.Server.Play((LudoTables tables) => tables.RaceOf(new TableRequest(ChessGame.RoomType.Quick, TableMode.Public, 100, [])))!;
        for (var capture = 0; capture < 20; capture++)
            client.Server.Play((LudoTables _) => race.Score(PlayerData.Inst.id, RaceDeed.Capture));
        Hand.Tap(UIDataMgr.UIGetObject, "btn_close");
        Hand.Draw("arrived");
        Assert.False(Hand.Shows(UIDataMgr.UILDActivitySettle, "about"));
        Hand.Tap(UIDataMgr.UILDActivitySettle, "btn_go");
        Hand.See(UIDataMgr.UISelectLudoPublic, "Bets");
        Assert.False(UIManager.Inst.ExistUI(UIDataMgr.UILDActivity));
    }

    [Fact]
    public void A_race_for_teams_leads_into_a_team_and_counts_only_its_games()
    {
        TestClient.LogIn();
        GoToRace(isForTeams: true);
        UIManager.Inst.ShowUIForms(UIDataMgr.UILDActivity);
        TestApp.Until(static () => LdActivityLogic.Inst.ActivityData.Value is { teamId: > 0 });
        Hand.Tap(UIDataMgr.UIH5RulePopUp, "Close");
        Hand.Tap(UIDataMgr.UILDActivity, "btn_go");
        Hand.Tap(UIDataMgr.UIH5RulePopUp, "Close");
        Assert.False(Hand.Shows(UIDataMgr.UISelectLudoPublic, "toggleGank"));
        Assert.Null(client.Server.Play((LudoTables tables) => tables.RaceOf(new TableRequest(ChessGame.RoomType.Quick, TableMode.Public, 100, []))));

        Hand.Tap(UIDataMgr.UISelectLudoPublic, "Create");
        TestApp.Until(static () => UIManager.Inst.ExistUI(UIDataMgr.UITeamReady));
        var friend = client.Server.Play((ComputerPlayers computers) => computers.All()[0].Id);
        MatchLogic.Inst.InviteFriendsToTeam(PlayerData.Inst.id, friend, GameData.Inst.m_teamCode, 100, GameType.Normal, 2);
        TestApp.Until(static () => UIManager.Inst.ExistUI(UIDataMgr.UITeamMatch), TestApp.GameSpeed);
        TestApp.Until(static () => LDGameManager.Inst.GameState == GameState.Playing, TestApp.GameSpeed);
        Assert.Equal(friend, LDGameManager.Inst.GetTeammateIdx(PlayerData.Inst.id));
        TestApp.Until(static () => LDGameManager.Inst.GameRankData is { gameRankMaxNum: 100 }, TestApp.GameSpeed);
    }

    void GoToRace(bool isForTeams)
    {
        do
        {
            TestClient.Settle();
            client.Server.Advance(TimeSpan.FromDays(Weeks.Days));
            LdActivityLogic.Inst.RequestActivityConfig(forceUpdate: true);
            TestClient.Settle();
        }
        while (LdActivityLogic.Inst.ActivityConfig.Value!.gameRankConfig?.isOpenNewTeam != isForTeams);
    }

    /// <param name="beforeSpurt">Hours.</param>
    void GoTo(int beforeSpurt)
    {
        var race = LdActivityLogic.Inst.ActivityConfig.Value!;
        var time = DateTimeOffset.FromUnixTimeMilliseconds(race.gameRankConfig!.endTime - race.sprintTime).AddHours(-beforeSpurt);
        client.Server.Advance(time - client.Server.Play((ServerClock clock) => clock.Now));
        HallNet.Inst.SendTimeSync();
        TestClient.Settle();
    }

    [Fact]
    public void A_hint_that_was_seen_does_not_come_again_after_the_next_login()
    {
        const AccountAnimationType Hint = AccountAnimationType.Undo2TimesAnimation;
        TestClient.LogIn();
        TestApp.Until(() => NewModuelLogic.Inst.IsModuleRemind(Hint));
        NewModuelLogic.Inst.RequestRemindNewModuel(Hint);
        TestApp.Run(0.5);
        NewModuelLogic.Inst.LogicData.Remindeds.Value = [];
        HallNet.Inst.DisConnect(1);
        TestClient.LogIn();
        TestApp.Until(() => NewModuelLogic.Inst.LogicData.Remindeds.Contains(Hint));
    }
}
