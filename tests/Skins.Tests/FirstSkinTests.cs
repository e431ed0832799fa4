using GameHall;
using Vorna.Engine;
using Vorna.LocalServer;
using Vorna.LocalServer.Bingo;
using Vorna.LocalServer.Ludo;
using VornaSwagger;

namespace Vorna.Tests;

/// <summary>A hand leads from the first game to the first skin, and holds nobody fast.</summary>
public sealed class FirstSkinTests : IDisposable
{
    static readonly (UIData Window, string Control)[] way =
    [
        (UIDataMgr.UIDominoEndWin, "btn_chest"), (UIDataMgr.UISkinBoxNew, "places/place1"), (UIDataMgr.UISkinBoxNew, "front/ways/open"), (UIDataMgr.UISkinBoxNew, "opening/collect"),
        (UIDataMgr.UICanUnlockTheme, "GoBtn"), (UIDataMgr.UIChooseTheme, "act"), (UIDataMgr.UIChooseTheme, "act"), (UIDataMgr.UISkinGuideMatch, "btnGoGame"),
    ];

    readonly TestClient client = new();

    /// <summary>The first chest takes seconds: where the client's clock is ahead, the server refuses it once.</summary>
    public FirstSkinTests()
    {
        TestClient.LogIn();
        ServerTime.Follow(client);
    }

    public void Dispose() => client.Dispose();

    static SkinBoxLogic Boxes => SkinBoxLogic.Inst;

    static bool IsLed => GuideManager.Inst.guide != null;

    static bool IsWorn => SkinLogic.Inst.IsSkinWeared(SkinType.Dice, NewAccountSkinChestModel.Skin);

    void EndFirstGame(UIData<GameResults> window)
    {
        var ended = new GameEnded(PlayerData.Inst.id, new TableRequest(ChessGame.RoomType.Quick, TableMode.Public, 100, []), 1, window == UIDataMgr.UIDominoEndWin, 0);
        client.Server.Play((Happenings happenings) => happenings.Tell(ended));
        UIManager.Inst.ShowUIForms(window, new GameResults { gameID = GameID.LUDO, isWin = ended.HasWon, skinBoxInChessGame = ended.Chest });
    }

    /// <summary>He does what he is shown, so many times.</summary>
    void Follow(UIData<GameResults> end, int steps)
    {
        EndFirstGame(end);
        foreach (var (place, (window, control)) in way.Take(steps).Index())
            Do(place == 0 ? end : window, control);
    }

    static void Do(UIData window, string control)
    {
        TestApp.Until(() => IsShown(window, control));
        Pointer.Tap(Hand.Part(window, control)!);
        // What follows at once would be half of a double tap.
        TestApp.Run(0.4);
    }

    /// <summary>The hand points there, and a tap would reach it.</summary>
    static bool IsShown(UIData window, string control) =>
        Hand.Shows(UIDataMgr.UIGuide, "m_finger") && Hand.Part(window, control) is { } node && node.GetComponentInChildren<GuideWidget>() != null && Pointer.Reaches(node);

    [Theory]
    [InlineData(nameof(UIDataMgr.UIDominoEndWin))]
    [InlineData(nameof(UIDataMgr.UIDominoEndLoss))]
    public void Whoever_follows_it_wears_his_first_skin_in_the_next_game(string end)
    {
        Follow(end == nameof(UIDataMgr.UIDominoEndWin) ? UIDataMgr.UIDominoEndWin : UIDataMgr.UIDominoEndLoss, way.Length);
        TestApp.Until(() => UIManager.Inst.ExistUI(UIDataMgr.UIMatching));
        Assert.True(IsWorn && !IsLed && GuideManager.Inst.IsLocalGuideFinish(GuideType.SKIN_GUIDE));
        client.AssertNothingFailed();
    }

    [Theory]
    [InlineData(0)]
    [InlineData(2)]
    [InlineData(4)]
    [InlineData(5)]
    [InlineData(7)]
    public void The_back_key_leads_home_from_everywhere(int steps)
    {
        Follow(UIDataMgr.UIDominoEndWin, steps);
        TestApp.Until(() => UIManager.Inst.ExistUI(UIDataMgr.UIGuide));
        GoHome();
        Assert.False(IsLed);
        client.AssertNothingFailed();
    }

    [Theory]
    [InlineData(1)]
    [InlineData(5)]
    [InlineData(7)]
    public void Whoever_closes_the_window_to_which_the_hand_points_is_led_no_further(int steps)
    {
        Follow(UIDataMgr.UIDominoEndWin, steps);
        var (window, control) = way[steps];
        TestApp.Until(() => IsShown(window, control));
        Pointer.Tap(Hand.Part(window, "Close")!);
        TestApp.Run(1);
        Assert.False(IsLed || UIManager.Inst.ExistUI(window));
        client.AssertNothingFailed();
    }

    static void GoHome() => TestApp.Until(static () => UIManager.Inst.OpenNames.All(static name => name is nameof(UIMain) or "UINavBar"), meanwhile: static () =>
    {
        EventManager.Invoke(EventEnum.INPUT_ESC);
        TestApp.Run(1.5);
    });

    [Fact]
    public void Whoever_comes_back_later_opens_his_chest_alone()
    {
        Follow(UIDataMgr.UIDominoEndWin, 2);
        TestApp.Until(() => Boxes.GetTopChest() != null);
        client.Open("first");
        TestClient.LogIn();
        ServerTime.Follow(client);
        UIManager.Inst.ShowUIForms(UIDataMgr.UISkinBoxNew);
        TestApp.Until(() => Boxes.GetTopChest() != null && Hand.Shows(UIDataMgr.UISkinBoxNew, "front/ways/open/ready"));
        Assert.False(UIManager.Inst.ExistUI(UIDataMgr.UIGuide));
        Hand.Tap(UIDataMgr.UISkinBoxNew, "front/ways/open");
        Hand.Tap(UIDataMgr.UISkinBoxNew, "opening/collect");
        Hand.See(UIDataMgr.UICanUnlockTheme, "GoBtn");
        GoHome();
        client.AssertNothingFailed();
    }

    [Fact]
    public void Whoever_has_won_at_bingo_before_gets_the_chest_too_and_finds_it_beside_the_other()
    {
        client.Server.Play((Happenings happenings) => happenings.Tell(new BingoEnded(PlayerData.Inst.id, 1, 100, 1, [1], 0, 0, 0)));
        PlazaHttpRequest.Inst.RequestGetNewAccountSkinChestInfo();
        TestClient.Settle();
        Assert.True(PlayerData.Inst.newAccountSkinChestModel!.isNewAccountSkinChest);
        EndFirstGame(UIDataMgr.UIDominoEndLoss);
        Hand.See(UIDataMgr.UIDominoEndLoss, "btn_chest");
        TestApp.Run(2);
        Hand.Tap(UIDataMgr.UIDominoEndLoss, "btn_chest");
        TestApp.Until(static () => UIManager.Inst.ExistUI(UIDataMgr.UISkinBoxNew) && Boxes.LogicData.Chests is [{ type: 1 }, { type: NewAccountSkinChestModel.Chest }]);
        Assert.False(IsLed);
        PlazaHttpRequest.Inst.RequestGetNewAccountSkinChestInfo();
        TestClient.Settle();
        Assert.False(PlayerData.Inst.newAccountSkinChestModel!.isNewAccountSkinChest);
        client.AssertNothingFailed();
    }

    [Fact]
    public void Nobody_is_shown_an_empty_place_while_the_server_is_away()
    {
        Follow(UIDataMgr.UIDominoEndWin, 0);
        TestApp.Until(() => IsShown(way[0].Window, way[0].Control));
        client.StopServer();
        // During the game nobody asked for his chests.
        Boxes.LogicData.Chests = [];
        Hand.Tap(way[0].Window, way[0].Control);
        TestApp.Until(() => UIManager.Inst.ExistUI(UIDataMgr.UISkinBoxNew));
        TestApp.Run(2);
        Assert.False(Hand.Shows(UIDataMgr.UIGuide, "m_finger"));
        client.StartServer();
        TestApp.Until(() => IsShown(way[1].Window, way[1].Control));
    }

    [Fact]
    public void Whoever_wants_to_play_with_his_first_skin_while_the_line_is_broken_can_tap_again_when_it_is_back()
    {
        Follow(UIDataMgr.UIDominoEndWin, way.Length - 1);
        var (window, control) = way[^1];
        TestApp.Until(() => IsShown(window, control));
        Intel.Refresh(NetworkReachability.None);
        TestApp.Until(static () => !HallNet.Inst.IsOpen());
        Pointer.Tap(Hand.Part(window, control)!);
        TestApp.Run(1);
        Assert.False(UIManager.Inst.ExistUI(UIDataMgr.UIMatching));
        Intel.Refresh(NetworkReachability.LocalArea);
        TestApp.Until(static () => HallNet.Inst.IsOpen());
        TestClient.Settle();
        Do(window, control);
        TestApp.Until(static () => UIManager.Inst.ExistUI(UIDataMgr.UIMatching));
    }

    [Theory]
    [InlineData(1)]
    [InlineData(5)]
    public void A_server_that_goes_down_in_between_keeps_nobody(int steps)
    {
        Follow(UIDataMgr.UIDominoEndWin, steps);
        TestApp.Until(() => UIManager.Inst.ExistUI(UIDataMgr.UIGuide));
        client.StopServer();
        Pointer.Tap(Hand.Part(way[steps].Window, way[steps].Control) ?? Scene.Current.Root);
        TestApp.Run(3);
        client.StartServer();
        GoHome();
        Assert.False(IsLed);
    }
}
