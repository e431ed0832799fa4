using MiniGame;
using MiniGame.BlockElimination;
using SyntheticFruits;
using Vorna.Engine;

namespace Vorna.Benchmarks;

/// <summary>Blocks and fruits while somebody plays them.</summary>
static class Puzzles
{
    const int Fruits = 80, Drop = 40;

    static void Open(Stage stage, UIData game, Func<MiniGameController?> controller)
    {
        stage.EnterGame("hall").Node.Destroy();
        stage.Until(static () => TutorialController.Inst.HaveInit);
        UIManager.Inst.ShowUIForms(game);
        stage.Until(() => controller()?.CurState == MiniGameState.Playing);
        stage.Wait(1);
    }

    /// <summary>The finger never stops, and the board is nearly full.</summary>
    [Moving("dragging over a full board of blocks")]
    static void Drag(Stage stage)
    {
        var (logic, chance, frame) = (BlockEliminationLogic.Inst, new Random(1), 0);
        // The same shapes each time: with others the game can be over before the board is as full as it should be.
        logic.LogicData.Luck = new Random(1);
        Open(stage, UIDataMgr.UIBlockElimination, () => logic.Controller);
        var player = new BlocksPlayer(logic.LogicData, chance, 0.9);
        for (var move = 0; move < 12; move++)
        {
            var (index, anchor) = player.Choose();
            var (from, to) = BlocksPlayer.Drag(index, anchor);
            Pointer.Down(from);
            Pointer.Move(to);
            Pointer.Up(to);
            stage.Wait(1.5f);
        }
        var (start, end) = BlocksPlayer.Drag(Array.FindIndex(logic.LogicData.CurrentShapes, static shape => shape != null), (3, 3));
        Pointer.Down(start);
        stage.EachFrame = () =>
        {
            var turn = frame++ / 20f;
            Pointer.Move(end + new System.Numerics.Vector2(MathF.Sin(turn), MathF.Cos(turn * 0.7f)) * 200);
        };
    }

    /// <summary>Eighty fruits with faces, and more fall onto them.</summary>
    [Moving("a jar of eighty fruits", HasNews = true)]
    static void Jar(Stage stage)
    {
        var (logic, chance, frame) = (SyntheticFruitsLogic.Inst, new Random(1), 0);
        Open(stage, UIDataMgr.UISyntheticFruits, () => logic.Controller);
        var jar = logic.LogicData.Jar;
        jar.Full = null;
        // None beside one like it, so that they stay.
        for (var fruit = 0; fruit < Fruits; fruit++)
        {
            jar.Hold(fruit % 5, fruit % 9 - 4);
            jar.Release(chance);
            stage.Wait(0.15f);
        }
        stage.EachFrame = () =>
        {
            if (frame++ % Drop != 0)
                return;
            if (jar.Held == null)
                jar.Hold(chance.Next(5), 0);
            jar.Aim(chance.NextSingle() * 8 - 4);
            jar.Release(chance);
        };
    }
}
