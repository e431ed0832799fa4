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
        await me.Tap("btn_driving");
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
}
