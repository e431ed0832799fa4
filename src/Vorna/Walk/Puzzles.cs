using System.Numerics;
using MiniGame;
using MiniGame.BlockElimination;
using SyntheticFruits;
using Vorna.Engine;
using Task = System.Threading.Tasks.Task;

namespace Vorna;

static class Puzzles
{
    const int Seed = 4;

    static async Task Open(Walker me, string entry, UIData game)
    {
        await me.Go("hall");
        EventManager.Invoke(EventEnum.HallScrollToBingo);
        await me.See("mini games");
        await me.Tap(entry);
        await me.See(game);
    }

    /// <summary>Somebody plays blocks until nothing fits, goes on because he tells a friend, plays to the end, and looks who is better.</summary>
    [Way]
    public static async Task Blocks(Walker me)
    {
        var (logic, luck) = (BlockEliminationLogic.Inst, new Random(Seed));
        logic.LogicData.Luck = new Random(Seed);
        await Open(me, "m_blockEliminate", UIDataMgr.UIBlockElimination);
        var player = new BlocksPlayer(logic.LogicData, luck, 0.6);
        await Play(me, player, "the board");
        await me.See(UIDataMgr.UIBlockEliminationRevive);
        await me.Tap("btnShare");
        await me.Until("other shapes", () => logic.Controller!.CurState == MiniGameState.Playing);
        await Play(me, new BlocksPlayer(logic.LogicData, luck, 0.2), "the board again");
        await me.See(UIDataMgr.UIBlockEliminationRevive);
        await me.Tap("Close");
        await me.See(UIDataMgr.UIBlockEliminationResult, "his result", () => logic.Controller!.CurState == MiniGameState.GameOver);
        await me.Pause(1);
        me.Keep("his result");
        await me.Tap("btnRestart");
        await me.Tap("btnRank");
        await me.See(UIDataMgr.UIBlockEliminationRank, "his place", () => logic.GetGlobalRankInfo().MyRank > 0);
    }

    static async Task Play(Walker me, BlocksPlayer player, string name)
    {
        var logic = BlockEliminationLogic.Inst;
        await me.Until("the board", () => logic.Controller!.CurState == MiniGameState.Playing);
        // As fast as the server, which compares the score with the time.
        Clock.Scale = me.Speed;
        for (var move = 0; logic.Controller!.CurState == MiniGameState.Playing; move++)
        {
            var (index, anchor) = player.Choose();
            var (start, end) = BlocksPlayer.Drag(index, anchor);
            Pointer.Down(start);
            await me.Pause(0.1f);
            Pointer.Move(end);
            await me.Pause(0.05f);
            if (move % 12 == 6)
                me.Keep($"{name} {move / 12}");
            Pointer.Up(end);
            await me.Pause(0.2f);
        }
        Clock.Scale = 1;
    }

    /// <summary>Somebody drops fruits, blows one up, and leaves in the middle; his jar waits for him.</summary>
    [Way]
    public static async Task Fruits(Walker me)
    {
        var (logic, luck) = (SyntheticFruitsLogic.Inst, new Random(Seed));
        logic.LogicData.Luck = new Random(Seed);
        await Open(me, "m_synthesisFruits", UIDataMgr.UISyntheticFruits);
        await me.Until("the jar", () => logic.Controller!.CurState == MiniGameState.Playing);
        for (var drop = 0; drop < 16; drop++)
            await Drop(me, luck.NextSingle() * 8 - 4);
        await me.See("the jar");
        await me.Tap("the bomb", static () => Scene.FindComponent<UISyntheticFruits>()!.Node.FindBelow("propSkilContainer")!.Children[1]);
        await me.See("which one");
        Pointer.Tap(PlaceOf(logic.LogicData.Jar.Fruits[0].Place));
        await me.Pause(0.6f);
        me.Keep("the bomb");
        await me.Tap("btnSetting");
        await me.See(UIDataMgr.UISynthetisFruitsSetting);
        await me.Tap("Exit");
        await me.See(UIDataMgr.UIYesAndNoTips2);
        await me.Tap("btn_yes");
        await me.Until("the hall", static () => !UIManager.Inst.ExistUI(UIDataMgr.UISyntheticFruits));
        await me.Tap("m_synthesisFruits");
        await me.See(UIDataMgr.UISyntheticFruits, "his jar", () => logic.LogicData.Jar.Fruits.Count > 0);
        await me.Until("his jar", () => logic.Controller!.CurState == MiniGameState.Playing);
        Clock.Scale = me.Speed;
        while (logic.Controller!.CurState == MiniGameState.Playing)
            await Drop(me, luck.NextSingle() - 0.5f);
        Clock.Scale = 1;
        await me.See(UIDataMgr.UISyntheticFruitsRevive);
        await me.Tap("Close");
        await me.See(UIDataMgr.UISyntheticFruitsResult, "his result", () => logic.Controller!.CurState == MiniGameState.GameOver);
        await me.Pause(1);
        me.Keep("his jar is full");
    }

    static Vector2 PlaceOf(Vector2 place) => Scene.FindComponent<SyntheticFruitsEnvironmentView>()!.Node.LocalToWorld(place * FruitWidget.Scale);

    static async Task Drop(Walker me, float x)
    {
        var logic = SyntheticFruitsLogic.Inst;
        await me.Until("the next fruit", () => logic.LogicData.Jar.Held != null || logic.Controller!.CurState != MiniGameState.Playing);
        Pointer.Down(PlaceOf(new(0, 9)));
        Pointer.Move(PlaceOf(new(x, 9)));
        await me.Pause(0.1f);
        Pointer.Up(PlaceOf(new(x, 9)));
    }
}
