using SlotMachine;
using Vorna.Engine;
using Vorna.LocalServer;

namespace Vorna.Benchmarks;

/// <summary>The slot machine as it is drawn.</summary>
static class SlotReels
{
    /// <summary>All reels at full speed, with all lines lit over them.</summary>
    [Moving("five spinning reels with all lines lit", HasNews = true)]
    static void Spin(Stage stage)
    {
        stage.EnterGame("hall").Node.Destroy();
        UIManager.Inst.ShowUIForms(UIDataMgr.UISlotMachine, TimeHelper.ServerSeconds + 100_000);
        var machine = (UISlotMachine)UIManager.Inst.GetUI(UIDataMgr.UISlotMachine)!;
        stage.Until(() => machine.Controller.State == SlotMachineState.Idle);
        stage.Wait(1);
        for (var line = 0; line < SlotLines.Count; line++)
            machine.Effects.ShowLine(line);
        machine.Effects.LineBlink(true);
        machine.Win.ShowRewardLight(true);
        stage.EachFrame = () =>
        {
            foreach (var reel in machine.Reels.NodeLines)
                reel.Speed = -3000;
            machine.Reels.SlotUpdateBySpeed();
            machine.Reels.UpdateSlot();
        };
    }

    /// <summary>One spin after the other begins by itself.</summary>
    [Measured("an hour of automatic spinning", IsLong = true)]
    static IEnumerable<Figure> SpinForAnHour()
    {
        const int minute = 60, hour = 60 * minute;
        using var stage = new Stage();
        stage.EnterGame("hall").Node.Destroy();
        stage.Play((Purse purse) => purse.Give(PlayerData.Inst.id, "an hour", Reason.Welcome, Amount.Coins(10_000_000)));
        UIManager.Inst.ShowUIForms(UIDataMgr.UISlotMachine, TimeHelper.ServerSeconds + 1_000_000);
        var machine = (UISlotMachine)UIManager.Inst.GetUI(UIDataMgr.UISlotMachine)!;
        stage.Until(() => machine.Controller.State == SlotMachineState.Idle && PlayerData.Inst.gold > 10_000_000);
        ((SlotMachineAutoClosedState)machine.Controller.slotAutoStateMachine.GetCurrentState()!).GoAuto();
        Spin(5 * minute);
        var (before, nodes) = (GC.GetTotalMemory(true), Stage.Root.All().Count());
        Spin(hour);
        Console.WriteLine($"{SlotMachineLogic.Inst.LogicData.SlotSpinCount} spins, {nodes} nodes before, {Stage.Root.All().Count()} after");
        yield return new Figure("more memory than after five minutes", Math.Round((GC.GetTotalMemory(true) - before) / 1048576.0, 1), 4, "MB");

        void Spin(int seconds)
        {
            for (var end = Clock.Time + seconds; Clock.Time < end;)
            {
                Scene.Current.Step(1.0 / 20);
                if (machine.Controller.State == SlotMachineState.Request && SlotMachineLogic.Inst.LogicData.CurrentSlotRes == null)
                    Thread.Sleep(1);
            }
        }
    }
}
