using ChatRoom;
using Vorna.Engine;
using Vorna.LocalServer;
using Vorna.LocalServer.Travel;
using Xclient;

namespace Vorna.Tests;

/// <summary>What a stop brings besides its prizes.</summary>
public sealed class StopTests : OnTheRoad
{
    [Fact]
    public void From_some_stops_on_other_games_bring_more_energy_a_day()
    {
        SetOut(stop: 30, car: 7);
        client.Server.Play((Travellers travellers) => travellers.Keep(travellers.Find(PlayerData.Inst.id)! with { Distance = int.MaxValue }));
        VornaTravelLogic.Inst.RequestTravelInfo();
        Hand.Tap(UIDataMgr.UITravel, "BtnCheckIn");
        TestApp.Until(static () => UIManager.Inst.ExistUI(UIDataMgr.PowerMaxChangePanel));
        TestApp.Run(1);
        Hand.Draw("more energy a day");
        var shown = UIManager.Inst.GetUI(UIDataMgr.PowerMaxChangePanel)!.Node.All().Where(static node => node.Name == "txtMax");
        Assert.Equal(["60", "72"], shown.Select(static node => node.GetComponent<Text>()!.Content));
        Hand.Tap(UIDataMgr.UIGetObject, "btn_close");
        TestApp.Until(static () => UITravel.Current!.Controller.travelState == TravelState.Traveling);
        TestApp.Run(0.5);
        Assert.False(UIManager.Inst.ExistUI(UIDataMgr.PowerMaxChangePanel));
        client.AssertNothingFailed();
    }

    [Fact]
    public void Its_star_flies_to_the_others()
    {
        SetOut(stop: 6, car: 3);
        var stars = Data.GetProp(TravelFunGame.SlotMachineItemType.Star);
        client.Server.Play((Travellers travellers) => travellers.Keep(travellers.Find(PlayerData.Inst.id)! with { Distance = int.MaxValue }));
        VornaTravelLogic.Inst.RequestTravelInfo();
        Hand.Tap(UIDataMgr.UITravel, "BtnCheckIn");
        TestApp.Until(static () => Hand.Part(UIDataMgr.UITravel, "Arrived(Clone)/star") is { Scale.X: > 1 });
        Hand.Draw("star");
        var way = Hand.Part(UIDataMgr.UITravel, "Arrived(Clone)/star")!;
        TestApp.Until(() => System.Numerics.Vector2.Distance(way.Position, Road.Stars.Place) < 200);
        Hand.Draw("star flies");
        TestApp.Until(() => Hand.Text(UIDataMgr.UITravel, "node_travel/text") == $"{stars + 1}");
        client.AssertNothingFailed();
    }

    [Fact]
    public void Its_photo_goes_into_the_album_with_Escape_too()
    {
        SetOut(stop: 5, car: 3);
        client.Server.Play((Travellers travellers) => travellers.Keep(travellers.Find(PlayerData.Inst.id)! with { Distance = int.MaxValue }));
        VornaTravelLogic.Inst.RequestTravelInfo();
        Hand.Tap(UIDataMgr.UITravel, "BtnCheckIn");
        TestApp.Until(static () => UIManager.Inst.ExistUI(UIDataMgr.UITravelAutoCloseDetailPhoto));
        TestApp.Run(1);
        Keys.Press("Escape");
        TestApp.Run(2);
        Assert.False(UIManager.Inst.ExistUI(UIDataMgr.UITravelAutoCloseDetailPhoto));
        client.AssertNothingFailed();
    }

    [Fact]
    public void Whoever_has_arrived_can_still_tap_what_is_light_above()
    {
        SetOut(stop: 5, car: 3);
        client.Server.Play((Travellers travellers) => travellers.Keep(travellers.Find(PlayerData.Inst.id)! with { Distance = int.MaxValue }));
        VornaTravelLogic.Inst.RequestTravelInfo();
        Hand.See(UIDataMgr.UITravel, "BtnCheckIn");
        TestApp.Run(1);
        Assert.All(["crystals/btn_add", "Top/btn_close"], static button => Assert.True(Pointer.Reaches(Hand.Part(UIDataMgr.UITravel, button)!)));
        Hand.Tap(UIDataMgr.UITravel, "Top/btn_close");
        TestApp.Until(static () => !UIManager.Inst.ExistUI(UIDataMgr.UITravel));
    }

    [Fact]
    public void Whoever_has_tapped_twice_on_a_slow_line_does_not_read_that_he_is_not_there_yet()
    {
        SetOut(stop: 5, car: 3);
        client.Server.Play((Travellers travellers) => travellers.Keep(travellers.Find(PlayerData.Inst.id)! with { Distance = int.MaxValue }));
        VornaTravelLogic.Inst.RequestTravelInfo();
        Hand.See(UIDataMgr.UITravel, "BtnCheckIn");
        client.Server.Play(static (LateAnswers late) => late.Hold(nameof(SocketKind.Gateway)));
        var button = Hand.Part(UIDataMgr.UITravel, "BtnCheckIn")!;
        Pointer.Tap(button);
        Pass(9);
        Pointer.Tap(button);
        client.Server.Play(static (LateAnswers late) => late.Release(nameof(SocketKind.Gateway)));
        Hand.See(UIDataMgr.UITravelAutoCloseDetailPhoto, "btnOk");
        Assert.NotEqual(LocalizationManager.GetSocketError("30100", out _), Scene.Current.Root.GetComponentInChildren<Toast>(true)?.GetComponentInChildren<Text>(true)?.Content);
        client.AssertNothingFailed();
    }

    /// <summary>The next stop lies three hours away.</summary>
    void TakePrizeBefore(Action meanwhile)
    {
        SetOut(stop: 19, car: 8);
        client.Server.Play((Travellers travellers) => travellers.Keep(travellers.Find(PlayerData.Inst.id)! with { Distance = int.MaxValue }));
        VornaTravelLogic.Inst.RequestTravelInfo();
        Hand.Tap(UIDataMgr.UITravel, "BtnCheckIn");
        Hand.See(UIDataMgr.UIGetObject, "btn_close");
        meanwhile();
        Hand.Tap(UIDataMgr.UIGetObject, "btn_close");
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Whoever_closes_his_computer_over_a_prize_finds_his_car_at_the_next_stop_in_the_morning(bool isLineGone)
    {
        TakePrizeBefore(() =>
        {
            client.Server.Advance(TimeSpan.FromHours(9));
            HallNet.Inst.SendTimeSync();
            TestClient.Settle();
            if (!isLineGone)
                return;
            var hall = client.Server.Play((OnlinePlayers online) => online.Find(PlayerData.Inst.id)!);
            client.Server.Play((GatewayPlayers players) => players.End(hall));
            TestApp.Until(static () => Data.TravelInfo.IsServeArriving, TestApp.Standstill);
        });
        TestApp.Run(20);
        Assert.True(Hand.Shows(UIDataMgr.UITravel, "BtnCheckIn"));
        client.AssertNothingFailed();
    }

    [Fact]
    public void He_drives_on_also_when_a_friend_has_given_him_a_frame_while_he_looked_at_the_prize()
    {
        TakePrizeBefore(static () =>
        {
            RoomMessageLogic.Inst.LogicData.OnNoticeGainHeadStyle(new NotifyGainHeadStyle { propId = 100_002 });
            TestApp.Run(1);
        });
        CloseOffers();
        Assert.Equal(TravelState.Traveling, Data.TravelState);
        client.AssertNothingFailed();
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Whoever_leaves_while_his_stamp_is_still_seen_reads_what_he_has_won(bool isCovered)
    {
        SetOut(stop: 19, car: 8);
        client.Server.Play((Travellers travellers) => travellers.Keep(travellers.Find(PlayerData.Inst.id)! with { Distance = int.MaxValue }));
        VornaTravelLogic.Inst.RequestTravelInfo();
        Hand.Tap(UIDataMgr.UITravel, "BtnCheckIn");
        TestApp.Run(0.5);
        if (isCovered)
            UIManager.Inst.ShowUIForms(UIDataMgr.UIMedalRank);
        Keys.Press("Escape");
        Hand.Tap(UIDataMgr.UIGetObject, "btn_close");
        Assert.Equal(isCovered, VornaTravelLogic.Inst.IsInTravel);
        client.AssertNothingFailed();
    }

    [Fact]
    public void Whoever_leaves_while_his_stamp_is_still_seen_finds_his_photo_marked_as_new()
    {
        SetOut(stop: 5, car: 3);
        client.Server.Play((Travellers travellers) => travellers.Keep(travellers.Find(PlayerData.Inst.id)! with { Distance = int.MaxValue }));
        VornaTravelLogic.Inst.RequestTravelInfo();
        Hand.Tap(UIDataMgr.UITravel, "BtnCheckIn");
        TestApp.Run(0.5);
        Keys.Press("Escape");
        Hand.Tap(UIDataMgr.UIGetObject, "btn_close");
        Assert.Equal([6], Data.PhotoUncheckListCache.Value);
        client.AssertNothingFailed();
    }

    [Fact]
    public void After_the_last_stop_his_car_stands_beside_its_sight()
    {
        SetOut(stop: 179, car: 8);
        client.Server.Play((Travellers travellers) => travellers.Keep(travellers.Find(PlayerData.Inst.id)! with { Distance = int.MaxValue }));
        VornaTravelLogic.Inst.RequestTravelInfo();
        Hand.Tap(UIDataMgr.UITravel, "BtnCheckIn");
        Hand.Tap(UIDataMgr.UIGetObject, "btn_close");
        const string TheEnd = "That was the last stop. You have driven all round the world!";
        TestApp.Until(static () => LastSaid == TheEnd);
        TestApp.Run(1);
        CloseOffers();
        AssertStands();

        Hand.Tap(UIDataMgr.UITravel, "btn_close");
        TestApp.Until(static () => !VornaTravelLogic.Inst.IsInTravel);

        // He knows it on all days that follow.
        SetOut();
        for (var look = 0; look < 40; look++)
        {
            TestApp.Run(0.1);
            Assert.NotEqual(TheEnd, LastSaid);
        }
        CloseOffers();
        AssertStands();
        client.AssertNothingFailed();
    }

    static string? LastSaid => Scene.FindComponent<Toast>()?.GetComponentInChildren<Text>()?.Content;

    static void AssertStands()
    {
        var towns = Hand.Part(UIDataMgr.UITravel, "layer/Environment")!;
        var place = towns.AnchoredPosition;
        TestApp.Run(3);
        Hand.Draw("the end of the road");
        Assert.Equal((0, place), (Road.Controller.moveSpeed, towns.AnchoredPosition));
        Assert.Contains(towns.Children, static tile => tile.Find("sight") is { ActiveInHierarchy: true });
    }

    [Fact]
    public void Whoever_turns_the_pages_of_his_album_quickly_gets_as_far_as_he_has_tapped()
    {
        SetOut(stop: 180);
        UIManager.Inst.ShowUIForms(UIDataMgr.UITravelPhotos);
        Hand.See(UIDataMgr.UITravelPhotos, "btnPrevious");
        var last = int.Parse(Hand.Text(UIDataMgr.UITravelPhotos, "txtPage"), System.Globalization.CultureInfo.InvariantCulture);
        var arrow = Hand.Part(UIDataMgr.UITravelPhotos, "btnPrevious")!.Position;
        for (var page = last; page > 1; page--)
        {
            Pointer.Tap(arrow);
            TestApp.Run(0.15);
        }
        TestApp.Run(0.5);
        Assert.True(last > 2);
        Assert.Equal("1", Hand.Text(UIDataMgr.UITravelPhotos, "txtPage"));
    }
}
