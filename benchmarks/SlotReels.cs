using SlotMachine;
using Vorna.Engine;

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
            machine.ShowLine(line);
        machine.LineBlink(true);
        machine.ShowRewardLight(true);
        stage.EachFrame = () =>
        {
            foreach (var reel in machine.NodeLines)
                reel.Speed = -3000;
            machine.SlotUpdateBySpeed();
            machine.UpdateSlot();
        };
    }
}
