using ChessGame;
using Vorna.Engine;
using Vorna.LocalServer;
using Vorna.LocalServer.Ludo;
using VornaSwagger;

namespace Vorna.Tests;

/// <summary>What meets somebody who comes back.</summary>
public sealed class GreetingTests : OnTheRoad
{
    static readonly string[] pages = [nameof(UIMain), nameof(UINavBar), nameof(UITravel)];

    /// <summary>He closes whatever opens by itself.</summary>
    static string[] SeeWhatOpens()
    {
        var seen = new List<string>();
        for (var quiet = 0; quiet < 25; quiet++)
        {
            TestApp.Run(0.2);
            if (UIManager.Inst.OpenNames.Except(pages).ToArray() is not [_, ..] open)
                continue;
            seen.AddRange(open);
            quiet = 0;
            Array.ForEach(open, static window => UIManager.Inst.GetUI(window)!.CloseUIForm());
        }
        return [.. seen];
    }

    void PlayGame()
    {
        var me = PlayerData.Inst.id;
        client.Server.Play((Happenings happenings) => happenings.Tell(new GameEnded(me, new TableRequest(RoomType.Normal, TableMode.Public, 100, [new(me, "", "", 1, false)]), 1, true, 180)));
        GuidedGame.Finish();
        PlayerPrefsUtil.SetBoolWithID(PPDefine.PLAY_GAME_FLAG, true, "_");
    }

    void Enter()
    {
        client.Open("first", before: () => ServerTime.Follow(client));
        // As the start screen does.
        (GameData.Inst.IsLoginSignPop, GameData.Inst.ForceRequestPopInfo) = (true, true);
        TestClient.LogIn();
    }

    [Fact]
    public void He_reads_what_he_has_won_and_is_invited_to_one_thing_at_a_time_in_the_hall_and_on_the_road()
    {
        Enter();
        PlayGame();
        Place(5, 3);
        client.StayAway(TimeSpan.FromDays(8));
        Enter();
        Assert.Equal([nameof(UIGet), nameof(UIDailyBonus_14)], SeeWhatOpens());
        UIManager.Inst.ShowUIForms(UIDataMgr.UITravel, false);
        Hand.Tap(UIDataMgr.UITravel, "BtnCheckIn");
        Hand.Tap(UIDataMgr.UIGetObject, "btn_close");
        Assert.Empty(SeeWhatOpens());

        TestApp.Until(static () => !OffersOfTheDay.LeavesInPeace, TestApp.GameSpeed);
        UIManager.Inst.ShowUIForms(UIDataMgr.UITravelRank);
        TestApp.Run(1);
        UIManager.Inst.CloseUIForms(UIDataMgr.UITravelRank);
        Assert.Single(SeeWhatOpens());
        Hand.Tap(UIDataMgr.UITravel, "btn_close");
        Assert.Empty(SeeWhatOpens());
        client.AssertNothingFailed();
    }

    [Fact]
    public void The_gift_of_the_day_greets_a_guest_before_he_is_asked_for_his_number_however_late_it_comes()
    {
        Enter();
        PlayGame();
        client.StayAway(TimeSpan.FromDays(8));
        client.Server.Play(static (LateAnswers late) => late.Hold(VornaSwaggerProtocal.IsShowSignInModuleV2));
        HallManager.Inst.IsAuto = true;
        Enter();
        TestApp.Until(static () => UIManager.Inst.ExistUI(UIDataMgr.UIGet));
        UIManager.Inst.CloseUIForms(UIDataMgr.UIGet);
        var end = Clock.RealTime + 5;
        TestApp.Until(() => Clock.RealTime > end);
        Assert.Empty(UIManager.Inst.OpenNames.Except(pages));
        client.Server.Play(static (LateAnswers late) => late.Release(VornaSwaggerProtocal.IsShowSignInModuleV2));
        Assert.Equal([nameof(UIDailyBonus_14)], SeeWhatOpens());
        client.AssertNothingFailed();
    }

    TableRace? Race => client.Server.Play(static (LudoTables tables) => tables.RaceOf(new TableRequest(RoomType.Quick, TableMode.Team, 100, [])));

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void He_reads_how_a_race_has_ended_if_his_boat_had_moved_and_is_promised_none_that_is_not_on(bool hadMoved)
    {
        while (Race == null)
            client.Server.Advance(TimeSpan.FromDays(Weeks.Days));
        Enter();
        PlayGame();
        LdActivityLogic.Inst.RequestActivityInfo(true, autoJoin: true);
        TestApp.Until(static () => LdActivityLogic.Inst.ActivityData.Value is { teamId: > 0 });
        var race = Race!;
        if (hadMoved)
            client.Server.Play((LudoTables _) => race.Score(PlayerData.Inst.id, RaceDeed.Capture));
        client.StayAway(TimeSpan.FromDays(8));
        Enter();
        var seen = SeeWhatOpens();
        Assert.Equal(hadMoved, seen.Contains(nameof(UILDActivitySettle)));
        Assert.DoesNotContain(nameof(UIDataMgr.UITripleMsgBox), seen);
    }
}
