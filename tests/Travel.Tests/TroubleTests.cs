using TravelFunGame;
using Vorna.Engine;
using Vorna.LocalServer;
using Vorna.LocalServer.Travel;

namespace Vorna.Tests;

/// <summary>Something comes between in the worst moment: the journey goes on, and what it shows is what the server knows.</summary>
public sealed class TroubleTests : OnTheRoad
{
    /// <summary>What leads on, wherever he is.</summary>
    static readonly (UIData Window, string Button)[] ways =
    [
        (UIDataMgr.UITravelAutoCloseDetailPhoto, "btnOk"), (UIDataMgr.UIGetObject, "btn_close"), (UIDataMgr.UIAttackRewardResult, "btnOk"), (UIDataMgr.UITravel, "BtnCheckIn"),
        (UIDataMgr.UITravel, "btnAttackCrosshair"), (UIDataMgr.UITravel, "btnStealCrosshair1"), (UIDataMgr.UITravel, "btnStealCrosshair2"), (UIDataMgr.UITravel, "btnStealCrosshair3"),
    ];

    static bool IsFree => UITravel.Current?.Controller is { pvpState: TravelPvpState.None, travelState: TravelState.Traveling } rules && rules.slotStateMachine.GetCurrentState() is SlotIdleState
        && !UIManager.Inst.HasOpenedPopup && Hand.Part(UIDataMgr.UITravel, "btn_spin") is { } spin && Pointer.Reaches(spin);

    static void Spin(SlotMachineItemType wanted)
    {
        Road.WantedItems.Clear();
        Road.WantedItems.Add(wanted);
        Hand.Tap(UIDataMgr.UITravel, "btn_spin");
    }

    void CheckIn()
    {
        client.Server.Play((Travellers travellers) => travellers.Keep(travellers.Find(PlayerData.Inst.id)! with { Distance = int.MaxValue }));
        VornaTravelLogic.Inst.RequestTravelInfo();
        Hand.Tap(UIDataMgr.UITravel, "BtnCheckIn");
        TestApp.Run(0.6);
    }

    void RestartServer()
    {
        client.KillServer();
        TestApp.Run(0.5);
        client.StartServer();
        TestApp.Until(static () => GatewayNet.Inst.IsConnected);
    }

    [Fact]
    public void Whoever_looks_at_the_ranking_while_the_line_breaks_still_finds_himself_there()
    {
        SetOut(stop: 20, car: 8);
        UIManager.Inst.ShowUIForms(UIDataMgr.UITravelRankDetail, TravelRankType.Global);
        Hand.See(UIDataMgr.UITravelRankDetail, "m_myrankItem");
        RestartServer();
        TestApp.Run(2);
        Assert.True(Hand.Shows(UIDataMgr.UITravelRankDetail, "m_myrankItem"));
    }

    static void VisitShop(Action? meanwhile = null)
    {
        UIManager.Inst.ShowUIForms(UIDataMgr.UIGameStore, GameStoreType.DIAMOND);
        TestApp.Run(3);
        meanwhile?.Invoke();
        UIManager.Inst.CloseUIForms(UIDataMgr.UIGameStore);
    }

    static void GoOn() => TestApp.Until(static () =>
    {
        if (ways.FirstOrDefault(static way => Hand.Part(way.Window, way.Button) is { } button && Pointer.Reaches(button)) is { Window: { } window, Button: var name })
            Pointer.Tap(Hand.Part(window, name)!);
        else if (!IsFree && UIManager.Inst.HasOpenedPopup && !UIManager.Inst.ExistUI(UIDataMgr.UIGatewayReconnect))
            Keys.Press("Escape");
        TestApp.Run(0.3);
        return IsFree;
    });

    [Theory]
    [InlineData("thief", "the server dies")]
    [InlineData("raid", "a line that breaks behind the shop")]
    [InlineData("stop", "the server dies")]
    [InlineData("stop", "the shop")]
    [InlineData("stop", "the next day")]
    public void The_journey_goes_on(string where, string trouble)
    {
        SetOut(stop: 20, car: 8);
        if (where == "stop")
            CheckIn();
        else if (where == "raid")
        {
            Spin(SlotMachineItemType.Bomb);
            Hand.See(UIDataMgr.UITravel, "btnAttackCrosshair");
        }
        else
        {
            Spin(SlotMachineItemType.Mascot);
            Hand.Tap(UIDataMgr.UITravel, "btnStealCrosshair2");
        }
        switch (trouble)
        {
            case "the server dies": RestartServer(); break;
            case "the shop": VisitShop(); break;
            case "a line that breaks behind the shop": VisitShop(RestartServer); break;
            case "the next day": client.Server.Advance(TimeSpan.FromDays(1)); HallNet.Inst.SendTimeSync(); break;
        }
        GoOn();
        Spin(SlotMachineItemType.Crystal);
        GoOn();
        TestApp.Until(AllIsTrue);
        client.AssertNothingFailed();
    }

    /// <summary>The line is away for some seconds, and then it goes on where it was.</summary>
    void TapOnSlowLine(string button, Action? meanwhile = null)
    {
        Hand.See(UIDataMgr.UITravel, button);
        client.Server.Play(static (LateAnswers late) => late.Hold(nameof(SocketKind.Gateway)));
        Pointer.Tap(Hand.Part(UIDataMgr.UITravel, button)!);
        Pass(9);
        meanwhile?.Invoke();
        client.Server.Play(static (LateAnswers late) => late.Release(nameof(SocketKind.Gateway)));
    }

    [Fact]
    public void What_a_spin_has_brought_is_seen_also_when_its_answer_comes_late()
    {
        SetOut(stop: 20, car: 8);
        Road.WantedItems.Add(SlotMachineItemType.Crystal);
        TapOnSlowLine("btn_spin");
        GoOn();
        TestApp.Run(3);
        Assert.True(AllIsTrue());
        client.AssertNothingFailed();
    }

    [Theory]
    [InlineData("btnUpgrade", 9, 20)]
    [InlineData("btnRepair", 8, 20)]
    [InlineData("BtnCheckIn", 8, 21)]
    public void What_he_has_asked_for_on_a_slow_line_is_not_offered_again_while_its_answer_can_come(string button, int car, int stop)
    {
        SetOut(stop: 20, car: 8);
        var me = PlayerData.Inst.id;
        client.Server.Play((Purse purse) => purse.Give(me, "test", Reason.Welcome, Travellers.Crystals(10_000_000)));
        client.Server.Play((Travellers travellers) => travellers.Keep(travellers.Find(me)! with { Fault = button == "btnRepair" ? 2 : 0, Distance = button == "BtnCheckIn" ? int.MaxValue : 0 }));
        VornaTravelLogic.Inst.RequestTravelInfo();
        TapOnSlowLine(button, () => Assert.False(Hand.Shows(UIDataMgr.UITravel, button) && Hand.Part(UIDataMgr.UITravel, button)!.GetComponent<Button>()!.CanUse));
        TestApp.Until(() => (Data.TravelCarLv, Data.carFaultLevel, Data.TravelInfo.CurrentSpotId) == (car, 0, stop));
        client.AssertNothingFailed();
    }

    /// <summary>Each time he would find the road as if he had just come, and what he has begun since would be over.</summary>
    [Fact]
    public void Whoever_comes_back_on_a_slow_line_is_let_onto_the_road_once()
    {
        SetOut(stop: 20, car: 8);
        var (isBack, times) = (false, 0);
        EventManager.Inst.GatewayConnected += () => isBack = true;
        EventManager.AddEvent<LoginResponse>(nameof(MessageTypeV2.LoginTravelFun), this, _ => times++);
        client.Server.Play(static (LateAnswers late) => late.Hold(nameof(SocketKind.Gateway)));
        EventManager.Inst.lostNet.Invoke();
        TestApp.Until(() => isBack, TestApp.Standstill);
        Pass(7);
        client.Server.Play(static (LateAnswers late) => late.Release(nameof(SocketKind.Gateway)));
        GoOn();
        Spin(SlotMachineItemType.Crystal);
        GoOn();
        Assert.Equal(1, times);
        client.AssertNothingFailed();
    }

    bool AllIsTrue()
    {
        var me = PlayerData.Inst.id;
        var (crystals, stars, stop) = client.Server.Play((Travellers road) => (road.CountOf(me, SlotMachineItemType.Crystal), road.CountOf(me, SlotMachineItemType.Star), road.Find(me)!.Stop));
        return stars == stop - 20 && FormattableString.Invariant($"{crystals:#,0} {stars} {stop}")
            == $"{Hand.Text(UIDataMgr.UITravel, "crystals/text")} {Hand.Text(UIDataMgr.UITravel, "node_travel/text")} {Hand.Text(UIDataMgr.UITravel, "node_start/Text")}";
    }
}
