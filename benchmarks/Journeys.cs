/*
 * Measures the journey in three ways: at full show, at rest, and over an hour of spins. All start
 * with Enter, which opens the travel screen, waits for an idle slot machine and a known speed,
 * gives energy and closes the contest window. Drive then pushes the reels from EachFrame, while
 * DriveForAnHour steps the scene in its own loop and does there what a player would do.
 */
using TravelFunGame;
using Vorna.Engine;
using Vorna.LocalServer;

namespace Vorna.Benchmarks;

/// <summary>The journey round the world as it is drawn.</summary>
static class Journeys
{
    static UITravel Enter(Stage stage)
    {
        stage.EnterGame("home").Node.Destroy();
        UIManager.Inst.ShowUIForms(UIDataMgr.UITravel, false);
        stage.Until(static () => IsIdle && VornaTravelLogic.Inst.LogicData.TravelInfo.CurrentSpeed > 0);
        stage.Play((Purse purse) => purse.Give(PlayerData.Inst.id, "an hour", Reason.Welcome, new Amount(GoodsKind.TravelEnergy, Count: 100_000)));
        var screen = UITravel.Current!;
        screen.WantedItems.Add(SlotMachineItemType.Crystal);
        // The contest of these days tells of itself, over the road.
        stage.Wait(2);
        UIManager.Inst.CloseUIForms(UIDataMgr.UITravelActivity);
        // Idle is asked for again, since the machine may have moved on during the two seconds.
        stage.Until(static () => IsIdle);
        return screen;
    }

    static bool IsIdle => UITravel.Current?.Controller.slotStateMachine.GetCurrentState() is SlotIdleState;

    /// <summary>The car drives, all reels are at full speed, crystals rain on them, and what the contest collects flies to its door.</summary>
    [Moving("the road with turning reels, raining crystals and medals", HasNews = true)]
    static void Drive(Stage stage)
    {
        var screen = Enter(stage);
        stage.Wait(1);
        var frame = 0;
        stage.EachFrame = () =>
        {
            // Set again in each frame before the update, so that the reels keep their full speed.
            foreach (var reel in screen.Reels.nodeLines)
                reel.speed = -5000;
            screen.Reels.SlotUpdateBySpeed();
            screen.Reels.UpdateSlot(true);
            // Crystals fall in calls 1, 61 and 121. The counter has already moved on for the
            // medals, which come in calls 30, 90 and 150, so the two don't start in the same
            // frame.
            if (frame++ % 60 == 0)
                screen.Crystals.ShowCrystalDrop(3, static () => { });
            if (frame % 60 == 30)
                screen.ActivityGroup.ShowMedalGrow();
        };
    }

    [LeftOpen("the road while nobody spins", 15)]
    static void Rest(Stage stage) => Enter(stage);

    /// <summary>One spin after the other begins by itself; he checks in wherever he comes by.</summary>
    [Measured("an hour of spinning along the road", IsLong = true)]
    static IEnumerable<Figure> DriveForAnHour()
    {
        const int minute = 60, hour = 60 * minute;
        using var stage = new Stage();
        var controller = Enter(stage).Controller;
        var spins = 0;
        // Five minutes of spins come first, so that what is loaded once is already in the
        // baseline; spins counts them too.
        Spin(5 * minute);
        var (before, nodes) = (GC.GetTotalMemory(true), Stage.Root.All().Count());
        Spin(hour);
        Console.WriteLine($"{spins} spins, {VornaTravelLogic.Inst.LogicData.TravelInfo.CurrentSpotId} stops, {nodes} nodes before, {Stage.Root.All().Count()} after");
        yield return new Figure("more memory than after five minutes", Math.Round((GC.GetTotalMemory(true) - before) / 1048576.0, 1), 4, "MB");

        void Spin(int seconds)
        {
            var wasIdle = true;
            for (var end = Clock.Time + seconds; Clock.Time < end;)
            {
                Scene.Current.Step(1.0 / 20);
                // Only the change from idle to busy counts, so a spin that lasts many steps is
                // one.
                if (wasIdle && !IsIdle)
                    spins++;
                wasIdle = IsIdle;
                // Steps follow each other without pause, but the answer to a request takes real
                // time; the sleep leaves room for it.
                if (controller.slotStateMachine.GetCurrentState() is SlotRequestState)
                    Thread.Sleep(1);
                // A waiting check-in goes first; automatic spinning is started only from an idle
                // machine whose automatic mode is closed.
                if (controller.travelState == TravelState.WaitingClock && Button("BtnCheckIn") is { Interactable: true } checkIn)
                    checkIn.onClick.Invoke();
                else if (IsIdle && controller.slotAutoStateMachine.GetCurrentState() is SlotAutoClosedState closed)
                    closed.GoAuto();
                foreach (var window in (UIData[])[UIDataMgr.UIGetObject, UIDataMgr.UITravelPowerLackJump])
                    if (UIManager.Inst.ExistUI(window))
                        UIManager.Inst.CloseUIForms(window);
            }
        }

        static Button? Button(string name) => Stage.Root.All().FirstOrDefault(node => node.Name == name && node.ActiveInHierarchy)?.GetComponent<Button>();
    }
}
