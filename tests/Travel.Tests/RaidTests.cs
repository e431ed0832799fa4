using GameHall;
using TravelFunGame;
using Vorna.Engine;
using Vorna.LocalServer;
using Vorna.LocalServer.Travel;
using VornaTravel;

namespace Vorna.Tests;

/// <summary>Bombs and thieves as the player meets them.</summary>
public sealed class RaidTests : OnTheRoad
{
    static bool IsIdle => Road.Controller.slotStateMachine.GetCurrentState() is SlotIdleState;

    void Spin(SlotMachineItemType wanted)
    {
        TestApp.Until(static () => IsIdle);
        Road.WantedItems.Clear();
        Road.WantedItems.Add(wanted);
        Hand.Tap(UIDataMgr.UITravel, "btn_spin");
    }

    [Fact]
    public void A_bomb_can_be_for_a_friend_of_the_list()
    {
        SetOut(stop: 20, car: 8);
        var friend = client.Server.Play((GuestTravellers road) => ComputerPlayers.Everybody.First(road.IsOnTheRoad));
        client.Server.Play((Friendships friendships) => friendships.Join(PlayerData.Inst.id, friend));
        Spin(SlotMachineItemType.Bomb);
        Hand.Tap(UIDataMgr.UITravel, "btn_friend");
        Hand.Tap(UIDataMgr.UITravel, "btnAttack");
        TestApp.Until(() => Road.Controller.GetTargetPlayer()?.simpleAccountInfo.Id == friend);
        TestApp.Until(static () => !Hand.Shows(UIDataMgr.UITravel, "Curtain"));
        Hand.Tap(UIDataMgr.UITravel, "btnAttackCrosshair");
        Hand.Tap(UIDataMgr.UIAttackRewardResult, "btnOk");
        TestApp.Until(static () => IsIdle);
        client.AssertNothingFailed();
    }

    [Fact]
    public void A_raid_that_the_accounts_other_window_breaks_off_gives_its_energy_back()
    {
        SetOut(stop: 20, car: 8);
        var energy = Data.TravelEnergy.current;
        Spin(SlotMachineItemType.Bomb);
        Hand.See(UIDataMgr.UITravel, "btnAttackCrosshair");
        Assert.Equal(energy - 1, Data.TravelEnergy.current);
        client.Server.Play((OnlinePlayers online) =>
        {
            var hall = online.Find(PlayerData.Inst.id)!;
            hall.Send(new OutGameResponse { Reason = OutReason.LoginOther, Idx = PlayerData.Inst.id });
            hall.Close("the same player logged in elsewhere");
        });
        Hand.Tap(UIDataMgr.UIMsgBoxTopest, "btn_ok");
        TestApp.Until(static () => !VornaTravelLogic.Inst.IsInTravel && !UIManager.Inst.ExistUI(UIDataMgr.UITravel));
        TestApp.Run(10);
        Assert.False(UIManager.Inst.ExistUI(UIDataMgr.UIGatewayReconnect));

        SetOut();
        Assert.Equal((energy, TravelPvpState.None), (Data.TravelEnergy.current, Road.Controller.pvpState));
        TestApp.Until(static () => Hand.Part(UIDataMgr.UITravel, "btn_spin") is { } spin && Pointer.Reaches(spin));
        client.AssertNothingFailed();
    }
}
