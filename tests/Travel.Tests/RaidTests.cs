using System.Numerics;
using GameHall;
using TravelFunGame;
using Vorna.Engine;
using Vorna.LocalServer;
using Vorna.LocalServer.Travel;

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
        Hand.See(UIDataMgr.UITravel, "btnAttackCrosshair");
        var mark = Hand.Part(UIDataMgr.UITravel, "btnAttackCrosshair")!.Position;
        Hand.Tap(UIDataMgr.UITravel, "btn_friend");
        Hand.Tap(UIDataMgr.UITravel, "btnAttack");
        // Who can't wait throws before the curtain has closed.
        Pointer.Tap(mark);
        TestApp.Until(() => Road.Controller.GetTargetPlayer()?.simpleAccountInfo.Id == friend);
        TestApp.Until(static () => !Hand.Shows(UIDataMgr.UITravel, "Curtain"));
        var marks = new List<string>();
        EventManager.AddEvent<string>(EventEnum.TravelAnimationFrame, this, marks.Add);
        Hand.Tap(UIDataMgr.UITravel, "btnAttackCrosshair");
        TestApp.Until(() => marks.Count > 0);
        TestApp.Run(0.3);
        Hand.Draw("counted");
        Hand.Tap(UIDataMgr.UIAttackRewardResult, "btnOk");
        // With its sounds.
        Assert.Equal([Road.Controller.IsPerfectBomb ? "CaidaiStart" : "vfx_toast_kuang"], marks);
        TestApp.Until(static () => IsIdle);
        client.AssertNothingFailed();
    }

    [Fact]
    public void Who_was_drawn_by_lot_leads_the_list_once_he_aims_at_somebody_else_and_can_be_chosen_again()
    {
        SetOut(stop: 20, car: 8);
        Spin(SlotMachineItemType.Bomb);
        Hand.See(UIDataMgr.UITravel, "btnAttackCrosshair");
        var drawn = Road.Controller.GetTargetPlayer()!.simpleAccountInfo.Id;
        var friend = client.Server.Play((GuestTravellers road) => ComputerPlayers.Everybody.First(guest => guest != drawn && road.IsOnTheRoad(guest)));
        client.Server.Play((Friendships friendships) => friendships.Join(PlayerData.Inst.id, friend));
        AimAtTheOnlyOne(friend, isDrawn: false);
        TestApp.Until(static () => !Hand.Shows(UIDataMgr.UITravel, "Curtain"));
        AimAtTheOnlyOne(drawn, isDrawn: true);
        client.AssertNothingFailed();

        static void AimAtTheOnlyOne(int player, bool isDrawn)
        {
            Hand.Tap(UIDataMgr.UITravel, "btn_friend");
            Hand.See(UIDataMgr.UITravel, "btnAttack");
            var row = Assert.Single(Road.AttackList.Node.GetComponentsInChildren<AttackItem>(), static row => row.Node.ActiveInHierarchy);
            Assert.Equal(isDrawn, row.Node.FindBelow("drawn")!.ActiveSelf);
            Hand.Tap(UIDataMgr.UITravel, "btnAttack");
            TestApp.Until(() => Road.Controller.GetTargetPlayer()?.simpleAccountInfo.Id == player);
        }
    }

    [Theory]
    [InlineData(true, "Collect", true)]
    [InlineData(false, "Drive on", false)]
    public void A_bomb_that_a_shield_has_stopped_brings_nothing_to_collect(bool isHit, string button, bool hasSum)
    {
        SetOut(stop: 20, car: 8);
        UIManager.Inst.ShowUIForms(UIDataMgr.UIAttackRewardResult, new AttackRewardResultData(AttackRewardEnum.BombReward, isHit, isHit ? 100 : 0, -1, null));
        TestApp.Run(1);
        Hand.Draw($"hit {isHit}");
        TestApp.Until(() => Hand.Text(UIDataMgr.UIAttackRewardResult, "btnOk/txtOk") == button);
        Assert.Equal((hasSum, !hasSum), (Hand.Shows(UIDataMgr.UIAttackRewardResult, "txtNum"), Hand.Shows(UIDataMgr.UIAttackRewardResult, "shield")));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Whoever_mends_his_car_just_when_it_is_hit_again_pays_no_more_than_he_has_read(bool inList)
    {
        SetOut(stop: 20, car: 8);
        client.Server.Play((Purse purse) => purse.Give(PlayerData.Inst.id, "test", Reason.Welcome, Travellers.Crystals(10_000_000)));
        Damage(1);
        var cars = UITravel.Current!.Cars;
        if (inList)
            cars.OpenCarList(true);
        TestApp.Run(1);
        var sign = inList ? cars.Node.All().First(static part => part is { Name: "Use", ActiveInHierarchy: true }).Parent! : Hand.Part(UIDataMgr.UITravel, "btnRepair")!;
        Damage(2);
        Tap();
        Assert.Equal(2, Data.carFaultLevel);
        TestApp.Run(1);
        Tap();
        TestApp.Until(static () => Data.carFaultLevel == 0);

        void Tap()
        {
            Pointer.Tap(sign.LocalToWorld(sign.Rect.Centre));
            TestClient.Settle();
        }

        void Damage(int fault)
        {
            client.Server.Play((Travellers travellers) => travellers.Keep(travellers.Find(PlayerData.Inst.id)! with { Fault = fault }));
            // He has pressed nothing for it.
            Surprise.Follow(0, VornaTravelLogic.Inst.RequestTravelInfo);
            TestApp.Until(() => Data.carFaultLevel == fault && Hand.Shows(UIDataMgr.UITravel, "btnRepair"));
        }
    }

    /// <summary>The sign for the next car comes to the place of the one that mends this one.</summary>
    [Fact]
    public void Whoever_taps_on_while_his_car_is_mended_doesnt_pay_for_the_next_one()
    {
        SetOut(stop: 20, car: 8);
        client.Server.Play((Purse purse) => purse.Give(PlayerData.Inst.id, "test", Reason.Welcome, Travellers.Crystals(10_000_000)));
        client.Server.Play((Travellers travellers) => travellers.Keep(travellers.Find(PlayerData.Inst.id)! with { Fault = 1 }));
        VornaTravelLogic.Inst.RequestTravelInfo();
        Hand.Tap(UIDataMgr.UITravel, "btnRepair");
        TestApp.Until(static () => Hand.Shows(UIDataMgr.UITravel, "btnUpgrade"));
        TestApp.Run(0.3);
        var sign = Hand.Part(UIDataMgr.UITravel, "btnUpgrade")!;
        Pointer.Tap(sign.LocalToWorld(sign.Rect.Centre));
        TestClient.Settle();
        Assert.Equal(8, Data.TravelCarLv);
        Hand.Tap(UIDataMgr.UITravel, "btnUpgrade");
        TestApp.Until(static () => Data.TravelCarLv == 9);
    }

    [Fact]
    public void Whoever_is_hit_while_he_raids_somebody_finds_his_car_damaged_when_he_comes_home()
    {
        SetOut(stop: 20, car: 8);
        var me = PlayerData.Inst.id;
        Spin(SlotMachineItemType.Bomb);
        Hand.See(UIDataMgr.UITravel, "btnAttackCrosshair");
        client.Server.Play((Travellers travellers) => travellers.Keep(travellers.Find(me)! with { Fault = 2 }));
        client.Server.Play((GatewayPlayers players) => players.Send(me, new BombAndMascotInfoResponse
        {
            Idx = me,
            attackType = AttackType.AttackTypeBomb,
            accountInfo = new() { Idx = ComputerPlayers.FirstId, Name = "Omar" },
            Perfect = true,
            itemInfoes = { new ItemInfo { Add = 100 } },
        }));
        TestApp.Until(static () => Scene.FindComponent<TravelAttackMessage>() is { Node.ActiveInHierarchy: true } && Data.carFaultLevel == 2);
        Hand.Tap(UIDataMgr.UITravel, "btnAttackCrosshair");
        Hand.Tap(UIDataMgr.UIAttackRewardResult, "btnOk");
        client.Server.Play((Purse purse) => purse.Give(me, "test", Reason.Welcome, Travellers.Crystals(100_000)));
        Hand.Tap(UIDataMgr.UITravel, "btnRepair");
        TestApp.Until(static () => Data.carFaultLevel == 0);
        client.AssertNothingFailed();
    }

    [Theory]
    [InlineData(GameLanguageId.English)]
    [InlineData(GameLanguageId.Arabic)]
    public void A_shield_too_many_breaks_where_the_last_one_stands(GameLanguageId language)
    {
        LanguageManager.Inst.UpdateLanguage(language);
        SetOut(stop: 20, car: 4);
        var last = Road.Shields.Node.Children.Where(static node => node.Name == "placeBlueprint(Clone)").MaxBy(static place => place.AnchoredPosition.X)!;
        Assert.InRange(Vector2.Distance(Road.Shields.GetRightShieldPos, last.Position), 0, 20);
    }

    [Fact]
    public void The_shield_that_stops_a_bomb_is_there_until_the_bomb_is_down()
    {
        SetOut(stop: 20, car: 8);
        TestApp.Until(static () => Shields() == 1);
        client.Server.Play((Raids raids) => raids.Hit(PlayerData.Inst.id, ComputerPlayers.FirstId, 0, client.Server.Play((ServerClock clock) => clock.Milliseconds)));
        TestApp.Until(static () => Data.GetProp(SlotMachineItemType.Shield) == 0);
        Assert.Equal(1, Shields());
        TestApp.Until(static () => Shields() == 0);
        client.AssertNothingFailed();
    }

    static int Shields() => Road.Shields.Node.Children.Count(static node => node.Name == "shieldBlueprint(Clone)" && node.ActiveSelf);

    [Fact]
    public void The_shield_of_the_next_spin_flies_too()
    {
        SetOut(stop: 20, car: 8);
        TestApp.Until(static () => Shields() == 1);
        Win(2);
        TestApp.Run(0.5);
        // While the first one flies, the server has told of the next one already.
        Data.UpdateProp(new ItemInfo { slotMachineItemType = SlotMachineItemType.Shield, newNum = 3 });
        TestApp.Run(2.5);
        Assert.Equal(2, Shields());
        Win(3);
        TestApp.Run(3);
        Assert.Equal(3, Shields());

        static void Win(int number)
        {
            Data.UpdateProp(new ItemInfo { slotMachineItemType = SlotMachineItemType.Shield, newNum = number });
            Road.Shields.ShowShieldEffect(number - 1, number, null);
        }
    }

    [Theory]
    [InlineData(SlotMachineItemType.Bomb, "btnAttackCrosshair")]
    [InlineData(SlotMachineItemType.Mascot, "btnStealCrosshair2")]
    public void Escape_leads_from_a_raid_back_to_the_own_road_and_its_energy_comes_back(SlotMachineItemType raid, string mark)
    {
        SetOut(stop: 20, car: 8);
        var energy = Data.TravelEnergy.current;
        Spin(raid);
        Hand.See(UIDataMgr.UITravel, mark);
        TestApp.Run(1);
        Keys.Press("Escape");
        TestApp.Until(() => IsIdle && Road.Controller.pvpState == TravelPvpState.None && Data.TravelEnergy.current == energy);
        Spin(SlotMachineItemType.Crystal);
        TestApp.Until(() => IsIdle && Data.TravelEnergy.current == energy - 1);
        client.AssertNothingFailed();
    }

    [Theory]
    [InlineData(SlotMachineItemType.Bomb, "btnAttackCrosshair")]
    [InlineData(SlotMachineItemType.Mascot, "btnStealCrosshair1", "btnStealCrosshair2", "btnStealCrosshair3")]
    public void Whoever_wants_to_leave_a_raid_on_a_slow_line_still_reads_what_it_has_brought(SlotMachineItemType raid, string mark, params string[] others)
    {
        SetOut(stop: 20, car: 8);
        Spin(raid);
        Hand.See(UIDataMgr.UITravel, mark);
        client.Server.Play(static (LateAnswers late) => late.Hold(nameof(SocketKind.Gateway)));
        Pointer.Tap(Hand.Part(UIDataMgr.UITravel, mark)!);
        Pass(6);
        Keys.Press("Escape");
        Pass(3);
        client.Server.Play(static (LateAnswers late) => late.Release(nameof(SocketKind.Gateway)));
        foreach (var other in others)
            Hand.Tap(UIDataMgr.UITravel, other);
        Hand.Tap(UIDataMgr.UIAttackRewardResult, "btnOk");
        TestApp.Until(static () => IsIdle && Road.Controller.pvpState == TravelPvpState.None);
        client.AssertNothingFailed();
    }

    [Fact]
    public void While_the_thief_gropes_at_one_mark_on_a_slow_line_the_others_are_grey()
    {
        SetOut(stop: 20, car: 8);
        Spin(SlotMachineItemType.Mascot);
        Hand.See(UIDataMgr.UITravel, "btnStealCrosshair1");
        Assert.All([2, 3], static place => Assert.Equal("target", Look(place)));
        client.Server.Play(static (LateAnswers late) => late.Hold(nameof(SocketKind.Gateway)));
        Pointer.Tap(Hand.Part(UIDataMgr.UITravel, "btnStealCrosshair1")!);
        TestApp.Until(static () => Look(2) == "target-off" && Look(3) == "target-off");
        Hand.Draw("he gropes");
        client.Server.Play(static (LateAnswers late) => late.Release(nameof(SocketKind.Gateway)));
        TestApp.Until(static () => Look(2) == "target" && Look(3) == "target");
        Hand.Tap(UIDataMgr.UITravel, "btnStealCrosshair2");
        Hand.Tap(UIDataMgr.UITravel, "btnStealCrosshair3");
        Hand.Tap(UIDataMgr.UIAttackRewardResult, "btnOk");
        client.AssertNothingFailed();

        static string Look(int place) => Path.GetFileNameWithoutExtension(Hand.Part(UIDataMgr.UITravel, $"btnStealCrosshair{place}")!.GetComponent<Image>()!.Sprite!.Name);
    }

    [Theory]
    [InlineData(SlotMachineItemType.Bomb, "btnAttackCrosshair")]
    [InlineData(SlotMachineItemType.Mascot, "btnStealCrosshair1", "btnStealCrosshair2", "btnStealCrosshair3")]
    public void What_a_raid_has_brought_can_be_put_away_as_soon_as_he_sees_it(SlotMachineItemType raid, params string[] marks)
    {
        SetOut(stop: 20, car: 8);
        Spin(raid);
        foreach (var mark in marks)
            Hand.Tap(UIDataMgr.UITravel, mark);
        TestApp.Until(static () => UIManager.Inst.ExistUI(UIDataMgr.UIAttackRewardResult));
        Assert.False(Surprise.IsAt(UIManager.Inst.GetUI(UIDataMgr.UIAttackRewardResult)!.Node));
    }

    [Fact]
    public void Whoever_drives_on_while_the_car_of_his_next_victim_still_comes_is_on_his_own_road_again()
    {
        SetOut(stop: 20, car: 8);
        var friend = client.Server.Play((GuestTravellers road) => ComputerPlayers.Everybody.First(guest => road.IsOnTheRoad(guest) && road.Find(guest).Car > 15));
        client.Server.Play((Friendships friendships) => friendships.Join(PlayerData.Inst.id, friend));
        var car = new Uri(ThemeManager.Inst.GetSkinHttpUrl($"{Data.GetTargetCarResId(client.Server.Play((GuestTravellers road) => road.Find(friend).Car))}")).AbsolutePath;
        client.Server.Play((LateAnswers late) => late.Hold(car));
        Spin(SlotMachineItemType.Bomb);
        Hand.See(UIDataMgr.UITravel, "btnAttackCrosshair");
        Hand.Tap(UIDataMgr.UITravel, "btn_friend");
        Hand.See(UIDataMgr.UITravel, "btnAttack");
        Pointer.Tap(Hand.Part(UIDataMgr.UITravel, "btnAttack")!);
        var soon = Clock.RealTime + 0.5;
        TestApp.Until(() => Clock.RealTime > soon);
        Keys.Press("Escape");
        TestApp.Until(static () => IsIdle && Road.Controller.pvpState == TravelPvpState.None);
        client.Server.Play((LateAnswers late) => late.Release(car));
        TestApp.Run(8);
        Hand.Draw("own road");
        Assert.Equal((false, true), (Hand.Shows(UIDataMgr.UITravel, "node_other"), Hand.Shows(UIDataMgr.UITravel, "btn_close")));
        client.AssertNothingFailed();
    }

    [Fact]
    public void Whoever_is_raided_before_his_car_has_come_stands_there_on_foot()
    {
        SetOut(stop: 20, car: 8);
        string[] cars = [.. Data.TravelCarList!.Select(static car => new Uri(ThemeManager.Inst.GetSkinHttpUrl($"{car.carResourceId}")).AbsolutePath)];
        client.Server.Play((LateAnswers late) => Array.ForEach(cars, late.Hold));
        Spin(SlotMachineItemType.Bomb);
        TestApp.Until(static () => Hand.Shows(UIDataMgr.UITravel, "btnAttackCrosshair"));
        Assert.True(Hand.Shows(UIDataMgr.UITravel, "OtherPlayerLayer/player/vornaSkeleton"));
        client.Server.Play((LateAnswers late) => Array.ForEach(cars, late.Release));
        Hand.Tap(UIDataMgr.UITravel, "btnAttackCrosshair");
        Hand.Tap(UIDataMgr.UIAttackRewardResult, "btnOk");
        client.AssertNothingFailed();
    }

    [Fact]
    public void What_a_bomb_has_brought_is_not_told_over_the_page_to_which_he_has_gone_meanwhile()
    {
        SetOut(stop: 20, car: 8);
        Spin(SlotMachineItemType.Bomb);
        Hand.Tap(UIDataMgr.UITravel, "btnAttackCrosshair");
        Hand.See(UIDataMgr.UITravel, "ToastReward");
        UIManager.Inst.ShowUIForms(UIDataMgr.UIMedalRank);
        TestApp.Run(8);
        Assert.False(UIManager.Inst.ExistUI(UIDataMgr.UIAttackRewardResult));
        client.AssertNothingFailed();
    }

    [Fact]
    public void A_count_that_the_next_miss_has_cut_short_is_no_longer_heard()
    {
        SetOut();
        Road.RaidToast.ToastReward(1, 2, 0, 100, 1, isPerfect: false, null);
        TestApp.Until(static () => Counts);
        Road.RaidToast.ToastReward(2, 1, 100, 0, 1, isPerfect: false, null);
        Assert.False(Counts);
    }

    static bool Counts => Road.RaidToast.GetComponent<SoundSource>() is { IsPlaying: true };

    [Fact]
    public void The_next_raid_begins_without_the_ribbons_and_the_rate_of_the_last_one()
    {
        SetOut(stop: 20, car: 8);
        Road.RaidToast.ToastReward(1, 0, 0, 100, 5, isPerfect: true, null);
        TestApp.Until(static () => Hand.Shows(UIDataMgr.UITravel, "ToastReward/beilv_di") && Hand.Shows(UIDataMgr.UITravel, "ToastReward/ribbons"));
        Road.RaidToast.Clear();
        Road.RaidToast.ToastReward(1, 0, 0, 100, 1, isPerfect: false, null);
        TestApp.Run(1);
        Hand.Draw("second raid");
        Assert.Equal((false, false), (Hand.Shows(UIDataMgr.UITravel, "ToastReward/beilv_di"), Hand.Shows(UIDataMgr.UITravel, "ToastReward/ribbons")));
    }

    [Fact]
    public void Whoever_gropes_quickly_in_two_empty_places_reads_it_once()
    {
        SetOut(stop: 20, car: 8);
        Spin(SlotMachineItemType.Mascot);
        Hand.See(UIDataMgr.UITravel, "btnStealCrosshair1");
        for (var place = 1; place < 3; place++)
        {
            Road.Theft.CrosshairTarget = Hand.Part(UIDataMgr.UITravel, $"btnStealCrosshair{place}")!.Position;
            Road.Theft.PlayMascotRes(place, 3 - place, 0, 0, 1);
            TestApp.Run(0.3);
        }
        var words = LocalizationManager.GetLocalizationData("travel_miss");
        Assert.Single(Road.Node.GetComponentsInChildren<Text>(), text => text.Content == words && text.Node.ActiveInHierarchy);
    }

    /// <summary>What the thief has brought is counted above him at the same time.</summary>
    [Fact]
    public void Whoever_reads_who_was_at_his_car_finds_who_comes_just_now()
    {
        SetOut();
        UIManager.Inst.ShowUIForms(UIDataMgr.UITravelMessage);
        Hand.See(UIDataMgr.UITravelMessage, "NoMessage");
        var now = client.Server.Play(static (ServerClock clock) => clock.Milliseconds);
        client.Server.Play((Raids raids) => raids.Hit(PlayerData.Inst.id, ComputerPlayers.FirstId, 0, now));
        Hand.See(UIDataMgr.UITravelMessage, "who");
    }

    [Fact]
    public void Who_was_robbed_cries_where_it_can_be_seen()
    {
        SetOut(stop: 20, car: 8);
        Spin(SlotMachineItemType.Mascot);
        for (var place = 1; place <= 3; place++)
            Hand.Tap(UIDataMgr.UITravel, $"btnStealCrosshair{place}");
        Hand.See(UIDataMgr.UITravel, "goEmoji");
        var (tears, plate) = (Hand.Part(UIDataMgr.UITravel, "goEmoji")!, Hand.Part(UIDataMgr.UITravel, "ToastReward/Canvas")![0]);
        Assert.True(tears.LocalToWorld(tears.Rect.Max).Y < plate.LocalToWorld(plate.Rect.Min).Y);
    }

    [Fact]
    public void A_raid_that_a_page_has_covered_leaves_no_clock_for_the_next_one()
    {
        SetOut(stop: 20, car: 8);
        Spin(SlotMachineItemType.Bomb);
        Hand.See(UIDataMgr.UITravel, "node_other/time");
        UIManager.Inst.ShowUIForms(UIDataMgr.UIMedalRank);
        TestApp.Run(1);
        UIManager.Inst.CloseUIForms(UIDataMgr.UIMedalRank);
        Spin(SlotMachineItemType.Bomb);
        TestApp.Until(static () => Hand.Shows(UIDataMgr.UITravel, "node_other"));
        Assert.False(Hand.Shows(UIDataMgr.UITravel, "node_other/time"));
        Hand.See(UIDataMgr.UITravel, "node_other/time");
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
