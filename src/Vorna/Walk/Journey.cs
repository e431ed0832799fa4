using TravelFunGame;
using Vorna.Engine;
using Vorna.LocalServer;

namespace Vorna;

/// <summary>The journey round the world.</summary>
static class Journey
{
    static bool IsIdle => UITravel.Current?.Controller.slotStateMachine.GetCurrentState() is SlotIdleState;

    /// <summary>Somebody sets out, spins, drives to his first stop, buys what he goes on, and looks round.</summary>
    [Way]
    public static async Task Road(Walker me)
    {
        await me.Go("home");
        await me.Tap("Travel");
        await me.See(UIDataMgr.UITravel, "the road", static () => IsIdle);
        me.Server?.Play((Purse purse) => purse.Give(PlayerData.Inst.id, "walk", Reason.Welcome, new Amount(GoodsKind.TravelCrystals, Count: 5000)));
        for (var spin = 0; spin < 4; spin++)
        {
            await me.Tap("btn_spin");
            await me.Pause(0.5f);
            me.Keep("the reels turn");
            await me.Until("the end of the spin", static () => IsIdle);
            me.Keep("a spin");
        }
        await me.Tap("btn_driving");
        await me.See("cars");
        Keys.Press("Escape");
        await me.Tap("btnUpgrade");
        await me.Pause(1.4f);
        me.Keep("a step up");
        await me.Until("the next offer", static () => VornaTravelLogic.Inst.LogicData.TravelCarLv == 1);

        me.Server?.Advance(TimeSpan.FromMinutes(5));
        await me.Until("the stop", static () => UITravel.Current?.Controller.travelState == TravelState.Arriving);
        await me.Pause(2);
        me.Keep("nearly there");
        await me.Until("the end of the way", static () => UITravel.Current?.Controller.travelState == TravelState.WaitingClock);
        await me.See("a stop");
        await me.Tap("BtnCheckIn");
        await me.Pause(1.4f);
        me.Keep("checked in");
        await me.Until("the next stretch", static () => UITravel.Current?.Controller.travelState == TravelState.Traveling);
        await me.See("on the road again");
        await me.Tap("btn_menu");
        await me.See("menu");
    }

    /// <summary>Somebody throws a bomb at another car and sends a thief to a third one.</summary>
    [Way]
    public static async Task Raids(Walker me)
    {
        await me.Go("home");
        await me.Tap("Travel");
        await me.See(UIDataMgr.UITravel, "the road", static () => IsIdle);
        await Spin(me, SlotMachineItemType.Bomb);
        await me.Until("a bomb", static () => UITravel.Current!.Controller.pvpState == TravelPvpState.WaitingBoom);
        await me.Pause(1);
        me.Keep("a bomb");
        await me.Until("somebody to throw it at", static () => Scene.Current.Root.All().Any(static node => node is { Name: "btnAttackCrosshair", ActiveInHierarchy: true }));
        await me.See("a bomb for somebody");
        await me.Tap("btnAttackCrosshair");
        await me.Pause(1.1f);
        me.Keep("it hits");
        await me.See(UIDataMgr.UIAttackRewardResult);
        await me.Tap("btnOk");
        await me.Until("the own road", static () => IsIdle);

        await Spin(me, SlotMachineItemType.Mascot);
        await me.Until("a thief", static () => UITravel.Current!.Controller.pvpState == TravelPvpState.WaitingSteal);
        await me.Pause(1);
        me.Keep("a thief");
        for (var place = 1; place <= 3; place++)
        {
            await me.Tap($"btnStealCrosshair{place}");
            await me.Pause(0.7f);
            me.Keep($"he gropes {place}");
        }
        await me.See(UIDataMgr.UIAttackRewardResult);
        await me.Tap("btnOk");
        await me.Until("the own road", static () => IsIdle);
        await me.See("home again");
    }

    static async Task Spin(Walker me, SlotMachineItemType wanted)
    {
        var wishes = UITravel.Current!.WantedItems;
        wishes.Clear();
        wishes.Add(wanted);
        await me.Tap("btn_spin");
    }
}
