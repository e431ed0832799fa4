using MiniGame.BlockElimination;
using SyntheticFruits;
using Vorna.Engine;

namespace Vorna.Tests;

/// <summary>Somebody opens a puzzle game for the first time, and its three pictures lie over it.</summary>
public sealed class FirstPuzzleTests : IDisposable
{
    readonly TestClient client = new(isNew: true);

    public FirstPuzzleTests() => TestClient.LogInAfterFirstGame();

    public void Dispose() => client.Dispose();

    [Fact]
    public void The_back_key_puts_the_pictures_of_blocks_away()
    {
        UIManager.Inst.ShowUIForms(UIDataMgr.UIBlockElimination);
        Hand.See(UIDataMgr.UIBlockElimination, "rtGuide");
        TestApp.Run(1);
        Keys.Press("Escape");
        TestApp.Run(0.5);
        Assert.Equal((false, false), (Hand.Shows(UIDataMgr.UIBlockElimination, "rtGuide"), UIManager.Inst.ExistUI(UIDataMgr.UIBlockEliminationSetting)));
        Assert.True(BlockEliminationLogic.Inst.IsInGame);
    }

    [Fact]
    public void Whoever_loses_the_line_while_he_reads_finds_one_fruit_over_the_jar()
    {
        UIManager.Inst.ShowUIForms(UIDataMgr.UISyntheticFruits);
        Hand.See(UIDataMgr.UISyntheticFruitsGuide, "btnClose");
        TestApp.Until(static () => SyntheticFruitsLogic.Inst.LogicData.RoomId != 0);
        HallNet.Inst.DisConnect(0);
        HallNet.Inst.Reconnect();
        TestApp.Until(static () => HallNet.Inst.IsOpen());
        TestClient.Settle();
        Hand.Tap(UIDataMgr.UISyntheticFruitsGuide, "btnClose");
        TestApp.Run(0.5);
        Assert.Single(Hand.Part(UIDataMgr.UISyntheticFruits, "field")!.Children, static fruit => fruit.ActiveSelf);
    }
}
