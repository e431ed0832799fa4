using TravelFunGame;
using Vorna.Engine;

namespace Vorna.Tests;

/// <summary>The road and its reels, on the real server. What they bring is wished for, as developers can.</summary>
public sealed class TravelScreenTests : IDisposable
{
    readonly TestClient client = new();

    public void Dispose() => client.Dispose();

    static VornaTravelData Data => VornaTravelLogic.Inst.LogicData;

    static TravelController Controller => UITravel.Current!.Controller;

    static bool IsIdle => UITravel.Current?.Controller.slotStateMachine.GetCurrentState() is SlotIdleState;

    static long Crystals => Data.GetProp(SlotMachineItemType.Crystal);

    static void SetOut()
    {
        TestClient.LogIn();
        UIManager.Inst.ShowUIForms(UIDataMgr.UITravel, false);
        TestApp.Until(static () => IsIdle && Data.TravelInfo.CurrentSpeed > 0);
        // The bar of the hall lies over the reels for a moment.
        TestApp.Until(static () => !UIManager.Inst.ExistUI(UIDataMgr.UINavBar));
        // The contest of these days tells of itself once, whenever nothing else goes on.
        TestClient.Settle();
        if (Data.ChampionShipEnterModelData.Value is { } contest)
            Data.OpenedActivityIdCache.Value = contest.groupId;
        UIManager.Inst.CloseUIForms(UIDataMgr.UITravelActivity);
    }

    static void Spin(SlotMachineItemType wanted)
    {
        var wishes = UITravel.Current!.WantedItems;
        wishes.Clear();
        wishes.Add(wanted);
        Hand.Tap(UIDataMgr.UITravel, "SlotMachine/btn_spin");
        TestApp.Until(static () => !IsIdle);
    }

    [Fact]
    public void A_spin_costs_energy_and_its_crystals_are_counted()
    {
        SetOut();
        var (energy, crystals) = (Data.TravelEnergy.current, Crystals);
        Spin(SlotMachineItemType.Crystal);
        TestApp.Until(static () => IsIdle && !Controller.IsDropping);
        Assert.Equal(energy - 1, Data.TravelEnergy.current);
        Assert.True(Crystals > crystals);
        TestApp.Run(2);
        Assert.Equal(Crystals.ToString("N0"), Hand.Text(UIDataMgr.UITravel, "Top/crystals/text"));
        client.AssertNothingFailed(LogType.Exception, LogType.Error);
    }

    [Theory]
    [InlineData(0.05, false)]
    [InlineData(0.15, false)]
    [InlineData(0.05, true)]
    public void Whoever_goes_from_the_road_to_the_rooms_of_the_hall_finds_its_bar_there(double held, bool isBarLeaving)
    {
        TestClient.LogIn();
        UIManager.Inst.ShowUIForms(UIDataMgr.UITravel, false);
        TestApp.Until(static () => IsIdle && Data.TravelInfo.CurrentSpeed > 0);
        TestApp.Run(0.5);
        UIManager.Inst.DestroyPopups();
        if (isBarLeaving)
        {
            EventManager.Invoke(EventEnum.HideNav);
            TestApp.Run(0.05);
        }
        var tab = Hand.Part(UIDataMgr.UINavBar, "chat")!.LocalToWorld(default);
        Pointer.Down(tab);
        TestApp.Run(held);
        Pointer.Up(tab);
        TestApp.Run(1);
        Assert.Equal(MainType.CHAT, GameHallData.currentMainType);
        Assert.True(UIManager.Inst.ExistUI(UIDataMgr.UINavBar));
    }

    /// <summary>The server answers only so many spins at once.</summary>
    [Fact]
    public void The_reels_stop_when_no_answer_comes_and_turn_again()
    {
        SetOut();
        for (var spin = 0; spin < 24; spin++)
            VornaTravelLogic.Inst.RequestTurnSlotTest(true, [SlotMachineItemType.Crystal], []);
        Spin(SlotMachineItemType.Crystal);
        TestApp.Until(static () => IsIdle);
        client.Server.Advance(TimeSpan.FromMinutes(1));
        TestClient.Settle();
        var crystals = Crystals;
        Spin(SlotMachineItemType.Crystal);
        TestApp.Until(static () => IsIdle && !Controller.IsDropping);
        Assert.True(Crystals > crystals);
    }

    [Fact]
    public void At_a_stop_he_checks_in_and_drives_on()
    {
        SetOut();
        client.Server.Advance(TimeSpan.FromMinutes(4));
        TestApp.Until(static () => Controller.travelState == TravelState.WaitingClock);
        TestApp.Run(1);
        Hand.Tap(UIDataMgr.UITravel, "BtnCheckIn");
        TestApp.Until(static () => Controller.travelState == TravelState.Traveling);
        Assert.Equal((1, "1", "2"), (Data.TravelInfo.CurrentSpotId, Hand.Text(UIDataMgr.UITravel, "node_start/Text"), Hand.Text(UIDataMgr.UITravel, "node_end/Text")));
        Assert.True(Data.GetProp(SlotMachineItemType.Star) > 0);
        client.AssertNothingFailed(LogType.Exception, LogType.Error);
    }
}
