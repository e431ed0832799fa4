using Vorna.Engine;

namespace Vorna.Tests;

/// <summary>Whoever opens bingo for the first time is asked whether he wants to practise it.</summary>
public sealed class PracticeRoundTests : IDisposable
{
    readonly TestClient client = new(isNew: true);

    public void Dispose() => client.Dispose();

    static void OpenBingo()
    {
        TestClient.LogInAfterFirstGame();
        TestClient.Settle();
        UIManager.Inst.ShowUIForms(UIDataMgr.UIBingoMatching);
        TestApp.Run(1);
    }

    [Fact]
    public void Whoever_knows_it_gets_his_first_helpers_and_is_asked_on_no_computer_again()
    {
        OpenBingo();
        Hand.Tap(UIDataMgr.UIGuideTip1, "Close");
        Hand.See(UIDataMgr.UIGet, "CloseButton");
        Assert.True(BingoMatchData.KnowsBingo);

        var me = PlayerData.Inst.id;
        client.Open("first", before: () => PlayerPrefs.DeleteKey($"tutorial_{me}"));
        OpenBingo();
        Assert.False(UIManager.Inst.ExistUIs(UIDataMgr.UIGuideTip1, UIDataMgr.UIGet));
        client.AssertNothingFailed();
    }

    [Fact]
    public void Before_it_is_explained_nothing_can_be_marked_and_afterwards_only_what_is_called()
    {
        OpenBingo();
        Hand.Tap(UIDataMgr.UIGuideTip1, "no");
        var guide = UIManager.Inst.GetUI<UILudoGuide>()!;
        Pointer.Tap(guide.Thing);
        TestApp.Run(0.5);
        Pointer.Tap(Scene.Find("first")!);
        TestApp.Run(0.5);
        Assert.Single(Marked);

        TestApp.Until(() => guide.IsWaiting);
        Pointer.Tap(guide.Thing);
        TestApp.Run(0.5);
        foreach (var cell in BingoPlayer.Cards.Single().Node.GetComponentsInChildren<BingoGridWidget>().Where(static cell => !cell.Info.Click))
            Pointer.Tap(cell.Node);
        TestApp.Run(0.2);
        Assert.Equal(2, Marked.Count());
    }

    [Fact]
    public void Whoever_marks_another_number_after_the_last_one_is_still_shown_how_bingo_is_called_and_nobody_calls_him_away()
    {
        OpenBingo();
        Hand.Tap(UIDataMgr.UIGuideTip1, "no");
        var guide = UIManager.Inst.GetUI<UILudoGuide>()!;
        GoOn();
        GoOn();
        Mark(17);
        Mark(66);
        GoOn();
        Mark(55);
        Mark(29);
        TestApp.Run(1.5);
        Assert.True(guide.IsWaiting);
        Assert.False(HallNet.Inst.CanShowInvite());
        GoOn();
        Hand.See(UIDataMgr.UILudoGuide, "NewEnd");

        void GoOn()
        {
            TestApp.Until(() => guide.IsWaiting);
            Pointer.Tap(guide.Thing);
            TestApp.Run(0.2);
        }

        static void Mark(int number)
        {
            TestApp.Until(() => BingoPlayer.Cards.Single().IsCalled(number), 60);
            Pointer.Tap(BingoPlayer.Cards.Single().Node.GetComponentsInChildren<BingoGridWidget>().First(cell => cell.Info.Num == number).Node);
            TestApp.Run(0.1);
        }
    }

    static IEnumerable<BingoGame.Grid> Marked => BingoPlayer.Cards.Single().GameMap.Grids.Where(static cell => cell.Click);
}
