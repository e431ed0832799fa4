using TravelFunGame;
using Vorna.Engine;
using Vorna.LocalServer;
using Vorna.LocalServer.Travel;

namespace Vorna.Tests;

/// <summary>The reels turn by themselves through arrivals, raids and prizes, until the energy is gone.</summary>
public sealed class AutoSpinTests : OnTheRoad
{
    /// <summary>What a person taps when it comes up, in this order.</summary>
    static readonly string[] wanted = ["btnOk", "BtnCheckIn", "btnAttackCrosshair", "btnStealCrosshair1", "btnStealCrosshair2", "btnStealCrosshair3"];

    /// <summary>The longest sequence, seconds.</summary>
    const double Longest = 30;

    readonly List<string> diary = [];
    double changed;

    static bool HasEnded => Road.Controller.slotAutoStateMachine.GetCurrentState() is SlotAutoClosedState && Road.Controller.slotStateMachine.GetCurrentState() is SlotIdleState;

    static string Situation => $"{Road.Controller.slotAutoStateMachine.GetCurrentState()?.SelfState} {Road.Controller.slotStateMachine.GetCurrentState()?.SelfState} {Road.Controller.travelState} {Road.Controller.pvpState}, energy {Data.TravelEnergy.current}, {string.Join(", ", UIManager.Inst.OpenNames)}";

    static Node? Reachable(string name) =>
        Scene.Current.Root.All().FirstOrDefault(node => node.Name == name && node.ActiveInHierarchy && node.GetComponent<Selectable>() is not { CanUse: false } && Pointer.Reaches(node));

    [Fact]
    public void Nothing_sticks_while_the_reels_turn_until_the_energy_is_gone()
    {
        SetOut(stop: 1, car: 3);
        client.Server.Play((Purse purse) => purse.Give(PlayerData.Inst.id, "test", Reason.Welcome, Travellers.Crystals(100_000)));
        client.Server.Play((Purse purse) => purse.Take(PlayerData.Inst.id, Reason.Journey, Travellers.Energy(20)));
        client.Server.Play((Travellers travellers) => travellers.Keep(travellers.Find(PlayerData.Inst.id)! with { Distance = 1_000 }));
        TestClient.Settle();
        while (Data.TravelEnergy.current > 0 || !HasEnded || UIManager.Inst.HasOpenedPopup || Reachable("btn_spin") == null)
        {
            PlayOn();
            Note();
        }
        client.AssertNothingFailed();
    }

    [Fact]
    public void They_wait_as_long_as_he_looks_at_what_he_got()
    {
        SetOut(stop: 5, car: 3);
        var energy = Data.TravelEnergy.current;
        // By lot they could bring energy and then a raid, which waits for him.
        Road.WantedItems.Add(SlotMachineItemType.Crystal);
        UIManager.Inst.ShowUIForms(UIDataMgr.UIGetObject, new UIGetObjectData { content = "ok" });
        GoAuto();
        TestApp.Run(4);
        Assert.Equal(energy, Data.TravelEnergy.current);
        Hand.Tap(UIDataMgr.UIGetObject, "btn_close");
        // An offer that comes late opens by itself, and ends them.
        TestApp.Until(() => Data.TravelEnergy.current < energy, meanwhile: GoAuto);
    }

    [Fact]
    public void Nobody_can_change_the_rate_between_two_spins_that_begin_by_themselves()
    {
        SetOut(stop: 5, car: 3);
        Road.WantedItems.Add(SlotMachineItemType.Crystal);
        var energy = Data.TravelEnergy.current;
        GoAuto();
        TestApp.Run(0.1);
        TestApp.Until(() => Data.TravelEnergy.current < energy - 1,
            meanwhile: static () => Assert.False(Road.Rate.Button.Interactable && Road.Controller.slotAutoStateMachine.GetCurrentState() is SlotAutoState));
    }

    /// <summary>Between two spins the first tap has ended them, and the button that begins one lies there again.</summary>
    [Fact]
    public void Whoever_taps_twice_to_end_them_pays_for_no_other()
    {
        SetOut(stop: 5, car: 3);
        Road.WantedItems.Add(SlotMachineItemType.Crystal);
        var (energy, button) = (Data.TravelEnergy.current, Road.Machine.GetSlotButtonPos);
        GoAuto();
        TestApp.Until(() => Data.TravelEnergy.current < energy && Road.Controller.slotStateMachine.GetCurrentState() is SlotIdleState);
        Pointer.Tap(button);
        Assert.True(HasEnded);
        TestApp.Run(0.2);
        Pointer.Tap(button);
        Assert.True(HasEnded);
    }

    [Fact]
    public void Whoever_has_ended_them_has_the_button_back_as_soon_as_the_reels_stand()
    {
        SetOut(stop: 5, car: 3);
        Road.WantedItems.Add(SlotMachineItemType.Crystal);
        GoAuto();
        TestApp.Run(0.3);
        Pointer.Tap(Road.Machine.GetSlotButtonPos);
        TestApp.Until(static () => Road.Controller.slotStateMachine.GetCurrentState() is SlotIdleState);
        TestApp.Run(0.1);
        Assert.True(HasEnded, Situation);
    }

    [Fact]
    public void Escape_ends_them_and_leaves_him_on_the_road()
    {
        SetOut(stop: 5, car: 3);
        Road.WantedItems.Add(SlotMachineItemType.Crystal);
        GoAuto();
        TestApp.Run(0.3);
        Keys.Press("Escape");
        TestApp.Until(static () => HasEnded);
        Assert.True(UIManager.Inst.ExistUI(UIDataMgr.UITravel));
        Keys.Press("Escape");
        TestApp.Until(static () => UIManager.Inst.ExistUI(UIDataMgr.UIMain));
    }

    [Fact]
    public void Escape_puts_away_what_the_shields_are_for_and_leaves_him_on_the_road()
    {
        SetOut(stop: 5, car: 3);
        Hand.Tap(UIDataMgr.UITravel, "top_entry/shields");
        Hand.See(UIDataMgr.UITravel, "shields/goTip");
        Keys.Press("Escape");
        TestApp.Until(static () => !Hand.Shows(UIDataMgr.UITravel, "shields/goTip"));
        Assert.True(UIManager.Inst.ExistUI(UIDataMgr.UITravel));
    }

    [Fact]
    public void Energy_that_still_flies_is_not_there_yet_when_the_next_spin_is_paid()
    {
        SetOut(stop: 5, car: 3);
        client.Server.Play((Purse purse) => purse.Take(PlayerData.Inst.id, Reason.Journey, Travellers.Energy(30)));
        TestClient.Settle();
        Road.WantedItems.Add(SlotMachineItemType.Strength);
        var shown = new List<int>();
        GoAuto();
        TestApp.Until(() => shown.Count > 12, meanwhile: () =>
        {
            var energy = int.Parse(Hand.Text(UIDataMgr.UITravel, "energy/text").Split('/')[0]);
            if (shown.Count == 0 || shown[^1] != energy)
                shown.Add(energy);
        });
        // What it falls by is what a spin costs.
        Assert.All(shown.Skip(2).Zip(shown.Skip(3)), static step => Assert.True(step.Second >= step.First - 1, $"{step}"));
    }

    static void GoAuto()
    {
        if (Road.Controller.slotAutoStateMachine.GetCurrentState() is SlotAutoClosedState closed)
            closed.GoAuto();
    }

    void PlayOn()
    {
        TestApp.Run(0.5);
        if (wanted.Select(Reachable).FirstOrDefault(static node => node != null) is { } next)
            Pointer.Tap(next);
        else if (UIManager.Inst.HasOpenedPopup)
            Keys.Press("Escape");
        else if (Data.TravelEnergy.current > 0 && Road.Controller is { travelState: TravelState.Traveling, pvpState: TravelPvpState.None })
            GoAuto();
    }

    void Note()
    {
        if (diary.Count == 0 || diary[^1] != Situation)
        {
            diary.Add(Situation);
            changed = Clock.RealTime;
        }
        Assert.True(Clock.RealTime - changed < Longest, string.Join('\n', diary.TakeLast(12)));
    }
}
