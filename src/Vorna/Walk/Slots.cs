using SlotMachine;
using Vorna.Engine;
using Vorna.LocalServer;
using Xclient;
using static Xclient.SlotSymbol;
using Task = System.Threading.Tasks.Task;

namespace Vorna;

static class Slots
{
    /// <summary>How much faster than in life the extra spins go.</summary>
    const float Hurry = 8;

    static readonly SlotSymbol[] planes = [SymK, SymA, Sym10, SymQ, SymScatter, SymPlane, SymWild, SymPlane, SymJ, SymDice, Sym10, SymDice, SymQ, SymPlane, SymPlane],
        wilds = [SymK, SymQ, SymJ, SymA, Sym10, SymWild, SymWild, SymWild, SymWild, SymWild, SymA, SymK, Sym10, SymQ, SymJ],
        balloons = [SymScatter, SymQ, SymJ, SymScatter, Sym10, SymK, SymScatter, SymQ, SymK, SymDice, SymA, SymK, Sym10, SymQ, SymScatter],
        frozen = [SymScatter2, SymQ, SymJ, SymScatter2, Sym10, SymK, SymScatter2, SymQ, SymK, SymDice, SymA, SymK, Sym10, SymQ, SymScatter2];

    static SlotMachineData Data => SlotMachineLogic.Inst.LogicData;

    static UISlotMachine Machine => (UISlotMachine)UIManager.Inst.GetUI(UIDataMgr.UISlotMachine)!;

    static bool IsIdle => UIManager.Inst.ExistUI(UIDataMgr.UISlotMachine) && Machine.Controller.State == SlotMachineState.Idle;

    /// <summary>Somebody comes to the slot machine for the first time, wins on a line, gets free spins, frozen signs and the jackpot, and looks round.</summary>
    [Way]
    public static async Task SkyFair(Walker me)
    {
        await me.Go("hall");
        EventManager.Invoke(EventEnum.HallScrollToBingo);
        await me.See("mini games");
        await me.Tap("m_slotMachine");
        await me.See(UIDataMgr.UISlotMachine, "the machine", static () => IsIdle);
        UIManager.Inst.ShowUIForms(UIDataMgr.UISlotMachineGuide);
        await me.See(UIDataMgr.UISlotMachineGuide);
        await me.Tap("btnClose");

        await Spin(me, planes);
        await me.Pause(0.25f);
        me.Keep("running");
        await me.Until("a line", static () => IsIdle);
        await me.Pause(4.4f);
        me.Keep("a line");

        await Spin(me, balloons);
        await me.See(UIDataMgr.UISlotMachineFreeSlotStart);
        await me.Pause(1);
        me.Keep("the balloon");
        await me.Pause(1.4f);
        me.Keep("free spins");
        await me.Tap("btnOk");
        await me.Pause(0.75f);
        me.Keep("low signs break");
        await me.Pause(4);
        me.Keep("a free spin");
        Clock.Scale = Hurry;
        await me.Until("all free spins", static () => UIManager.Inst.ExistUI(UIDataMgr.UISlotMachineOtherReward));
        Clock.Scale = 1;
        await me.Pause(1.5f);
        me.Keep("what they brought");
        await me.Until("the end of them", static () => IsIdle);

        await Spin(me, wilds);
        await me.See(UIDataMgr.UISlotMachineBaseReward);
        await me.Pause(0.6f);
        me.Keep("coins fly");
        await me.Pause(1.6f);
        me.Keep("mega win");
        await me.Tap("btnOk");
        await me.See(UIDataMgr.UISlotMachineOtherReward);
        await me.Pause(3.6f);
        me.Keep("jackpot");
        await me.Tap("btnOk");
        await me.Until("the end of it", static () => IsIdle);

        me.Server?.Play((Purse purse) => purse.Give(PlayerData.Inst.id, "walk", Reason.Welcome, Amount.Coins(100_000)));
        await me.Until("his coins", static () => PlayerData.Inst.gold > 100_000);
        while (Data.CurrentBet <= 10000)
        {
            await me.Tap("btnBetAdd");
            await me.Pause(0.4f);
        }
        await Spin(me, frozen);
        await me.See(UIDataMgr.UISlotMachineFreeSlotStart);
        await me.Tap("btnOk");
        await me.Pause(4);
        me.Keep("they add up");
        Clock.Scale = Hurry;
        await me.Until("their sum", static () => UIManager.Inst.ExistUI(UIDataMgr.UISlotMachineOtherReward));
        Clock.Scale = 1;
        await me.Until("the end of that", static () => IsIdle);

        await me.Tap("btnRank");
        await me.Pause(1.2f);
        me.Keep("winners of the day");
        await me.Tap("btnClose");
        await me.Pause(0.6f);
        await me.Tap("btnRule");
        await me.Pause(1.5f);
        me.Keep("rules");
        UIManager.Inst.DestoryUIForms(UIDataMgr.UIH5RulePopUp);
        await me.Pause(0.5f);
        await me.Tap("btnSetting");
        await me.Pause(0.8f);
        me.Keep("settings");
        await me.Tap("Exit");
        await me.Pause(1);
        me.Keep("back in the hall");
    }

    static async Task Spin(Walker me, SlotSymbol[] wanted)
    {
        (Data.IsSlotTestOpenWant, Data.SlotTestWantItems) = (true, [.. wanted]);
        await me.Tap("btnStart");
    }
}
