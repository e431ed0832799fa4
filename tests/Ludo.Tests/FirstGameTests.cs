using System.Numerics;
using Vorna.Engine;

namespace Vorna.Tests;

/// <summary>A newcomer is asked whether he wants to learn the game, until he has answered.</summary>
public sealed class FirstGameTests : IDisposable
{
    static readonly UIData question = UIDataMgr.UIHallGameGuideTip, guide = UIDataMgr.UILudoGuide;

    readonly TestClient client = new(isNew: true);

    public void Dispose() => client.Dispose();

    static void Begin()
    {
        TestClient.LogIn();
        Hand.Tap(question, "Pelmar");
        TestApp.Until(() => UIManager.Inst.ExistUI(guide));
    }

    static void GoOn()
    {
        var window = UIManager.Inst.GetUI<UILudoGuide>()!;
        TestApp.Until(() => window.IsWaiting);
        Pointer.Tap(window.Thing);
        TestApp.Run(0.1);
    }

    [Fact]
    public void Who_breaks_off_is_asked_again_and_who_leaves_is_not_on_any_computer()
    {
        Begin();
        GoOn();
        client.Open("first");
        Begin();
        Assert.False(GameData.Inst.SkipGuideLudo);

        EventManager.Invoke(EventEnum.INPUT_ESC);
        Hand.Tap(UIDataMgr.UISelect, "Confrim");
        TestApp.Until(static () => UIManager.Inst.ExistUI(UIDataMgr.UIMain) && GameData.Inst.SkipGuideLudo);
        Assert.False(LDGameManager.Inst.isGuide || UIManager.Inst.ExistUIs(UIDataMgr.UIMatching, guide));

        var me = PlayerData.Inst.id;
        TestApp.Run(1);
        client.Open("first", before: () => Forget(me));
        TestClient.LogIn();
        TestApp.Until(static () => GameData.Inst.SkipGuideLudo);
        TestApp.Run(2);
        Assert.False(UIManager.Inst.ExistUI(question));
        client.AssertNothingFailed();
    }

    /// <summary>Another computer knows only what the server tells it.</summary>
    static void Forget(int player)
    {
        PlayerPrefs.DeleteKey(PPDefine.int_finishLudoGuidePre + player);
        PlayerPrefs.DeleteKey($"tutorial_{player}");
    }

    [Fact]
    public void The_back_key_leads_from_its_end_to_the_hall_and_pays_no_stake()
    {
        Begin();
        for (var step = 0; step < 9; step++)
            GoOn();
        Hand.See(guide, "NewEnd/Panel/confirm");
        TestApp.Run(1);
        Keys.Press("Escape");
        TestApp.Until(static () => UIManager.Inst.ExistUI(UIDataMgr.UIMain));
        TestApp.Run(0.5);
        Assert.False(UIManager.Inst.ExistUIs(UIDataMgr.UIMatching, guide));
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void At_its_end_players_for_a_real_game_are_looked_for_unless_the_line_is_broken(bool isOnline)
    {
        Begin();
        for (var step = 0; step < 9; step++)
            GoOn();
        Hand.See(guide, "NewEnd/Panel/confirm");
        if (!isOnline)
        {
            Intel.Refresh(NetworkReachability.None);
            TestApp.Until(static () => !HallNet.Inst.IsOpen());
        }
        Hand.Tap(guide, "NewEnd/Panel/confirm");
        TestApp.Until(static () => !UIManager.Inst.ExistUI(guide));
        TestApp.Run(0.5);
        Assert.Equal(isOnline, UIManager.Inst.ExistUI(UIDataMgr.UIMatching));
    }

    [Fact]
    public void Whoever_taps_once_more_reads_the_first_words_all_the_same()
    {
        TestClient.LogIn();
        Hand.See(question, "Pelmar");
        Pointer.Tap(Hand.Part(question, "Pelmar")!);
        TestApp.Until(static () => UIManager.Inst.GetUI<UILudoGuide>()?.IsWaiting == true);
        var words = Hand.Text(guide, "txtContent");
        Pointer.Tap(default(Vector2));
        TestApp.Run(1);
        Assert.Equal(words, Hand.Text(guide, "txtContent"));
    }

    [Fact]
    public void Nothing_on_the_board_takes_a_tap_that_is_not_meant_for_it()
    {
        Begin();
        GoOn();
        TestApp.Until(static () => UIManager.Inst.GetUI<UILudoGuide>()!.IsWaiting);
        var dice = UIManager.Inst.GetUI<UILudoGuide>()!.Thing;
        Pointer.Tap(Hand.Part(UIDataMgr.UILudo, "chessBoard")!);
        TestApp.Run(1);
        Assert.Same(dice, UIManager.Inst.GetUI<UILudoGuide>()!.Thing);
        Assert.True(UIManager.Inst.GetUI<UILudoGuide>()!.IsWaiting);
    }

    [Fact]
    public void The_screen_does_not_flash_between_the_first_words_and_the_dice()
    {
        Begin();
        GoOn();
        var mask = UIManager.Inst.GetUI(guide)!.Node.GetComponentInChildren<UIGuideMask>()!;
        TestApp.Until(() => !mask.IsDark || UIManager.Inst.GetUI<UILudoGuide>()!.IsWaiting);
        Assert.True(mask.IsDark);
    }

    [Fact]
    public void The_hand_leaves_the_piece_in_sight_that_is_captured()
    {
        Begin();
        for (var step = 0; step < 4; step++)
            GoOn();
        TestApp.Until(static () => UIManager.Inst.GetUI<UILudoGuide>()!.IsWaiting);
        Hand.See(guide, "Finger");
        Hand.Draw("capture");
        var (hand, goal) = (Hand.Part(guide, "Finger")!, PieceManager.Inst!.GetChessById(5)!.Picture);
        Assert.False(hand.Rect.Contains(hand.WorldToLocal(goal.LocalToWorld(goal.Rect.Centre))));
    }

    [Fact]
    public void A_piece_that_never_arrives_does_not_end_the_lesson()
    {
        Begin();
        GoOn();
        GoOn();
        var piece = PieceManager.Inst!.GetChessById(3)!;
        TestApp.Until(() => piece.Moves.IsMoving);
        piece.Node.KillTweens();
        TestApp.Until(static () => UIManager.Inst.GetUI<UILudoGuide>()!.IsWaiting);
        Assert.True(piece.Moves.IsMoving);
        GoOn();
        TestApp.Until(static () => UIManager.Inst.GetUI<UILudoGuide>()!.IsWaiting);
    }

    [Fact]
    public void What_pops_up_by_itself_waits_for_the_answer()
    {
        TestClient.LogIn();
        UIManager.Inst.WaitShowUpdate(2);
        Hand.See(question, "Close");
        TestApp.Run(1);
        Assert.False(UIManager.Inst.ExistUI(UIDataMgr.UIUpdate));
        Hand.Tap(question, "Close");
        TestApp.Until(static () => UIManager.Inst.ExistUI(UIDataMgr.UIUpdate));
    }
}
