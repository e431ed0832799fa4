using System.Text.Json;
using GameHallV2;
using TravelFunGame;
using Vorna.Engine;
using Vorna.LocalServer;
using Vorna.LocalServer.Travel;
using VornaSwagger;

namespace Vorna.Tests;

/// <summary>A contest from its first picture to the next one, as a traveller sees it.</summary>
public sealed class ContestTests : OnTheRoad
{
    RoadContest Contest => client.Server.Play((Contests contests) => contests.Current!);

    void Find(int pictures) => client.Server.Play((Contests contests) => { contests.Count(client.Server.Play((Travellers travellers) => travellers.Find(PlayerData.Inst.id)!), pictures); });

    void GoTo(DateTimeOffset time) => client.Server.Advance(time - client.Server.Play((ServerClock clock) => clock.Now));

    static void Open()
    {
        Hand.Tap(UIDataMgr.UITravel, "btnEnter");
        Hand.See(UIDataMgr.UITravelActivity, "activityProgress");
    }

    static TravelActivityTreasure Chest(int place) => UIManager.Inst.GetUI(UIDataMgr.UITravelActivity)!.Node.GetComponentsInChildren<TravelActivityTreasure>().ElementAt(place);

    [Fact]
    public void The_sign_in_the_hall_counts_what_is_left_of_the_contest()
    {
        SetOut();
        HallSuspensionInfoResponse? told = null;
        EventManager.AddEvent<HallSuspensionInfoResponse>(EventEnum.TopEntranceShow, this, answer => told = answer);
        NewModuelLogic.Inst.RequestHallSuspensionInfo();
        TestApp.Until(() => told != null);
        Assert.Equal(Contest.End.ToUnixTimeMilliseconds(), told!.endTime);
        told = null;
        GoTo(Contest.End + TimeSpan.FromSeconds(3));
        NewModuelLogic.Inst.RequestHallSuspensionInfo();
        TestApp.Until(() => told != null);
        Assert.Equal(Contest.Gone.ToUnixTimeMilliseconds(), told!.endTime);
    }

    [Fact]
    public void The_rankings_stand_in_the_order_that_the_server_tells()
    {
        SetOut(stop: 20, car: 8);
        UIManager.Inst.ShowUIForms(UIDataMgr.UITravelRank);
        TestClient.Settle();
        var charts = Data.rank3Model.Value!;
        foreach (var chart in charts)
            chart.rankOrderIndex = charts.Count + 1 - chart.rankId;
        Data.rank3Model.ForceValue = charts;
        Assert.Equal([TravelRankType.Group, TravelRankType.Friend, TravelRankType.Global],
            UIManager.Inst.GetUI(UIDataMgr.UITravelRank)!.Node.GetComponentsInChildren<TravelRankBoard>().Select(static board => board.rank));
    }

    [Fact]
    public void A_face_that_moves_moves_in_the_rankings_too()
    {
        SetOut(stop: 20, car: 8);
        UIManager.Inst.ShowUIForms(UIDataMgr.UITravelRank);
        TestClient.Settle();
        var charts = Data.rank3Model.Value!;
        var first = charts[0].rankModels![0];
        charts[0].rankModels![0] = new RankChartAccountModel
        {
            accountId = first.accountId,
            headerUrl = first.headerUrl,
            dynamicHeader = JsonSerializer.Serialize(new DynamicImageModel { ImageUrl = first.headerUrl, ImageFrames = 4, ImageFrameRate = 10, IsShow = true }),
        };
        Data.rank3Model.ForceValue = charts;
        var face = UIManager.Inst.GetUI(UIDataMgr.UITravelRank)!.Node.GetComponentsInChildren<HeadInfo>().First(head => head.PlayerId == first.accountId).Face;
        var before = face.UvRect;
        TestApp.Until(() => face.UvRect != before);
    }

    [Fact]
    public void A_name_that_shines_shines_among_travellers_too()
    {
        SetOut(stop: 20, car: 8);
        var me = PlayerData.Inst.id;
        Assert.True(client.Server.Play((Purse purse) => purse.Give(me, "test", Reason.Welcome, new Amount(GoodsKind.Vip, 3, For: TimeSpan.FromDays(5)))));
        client.Server.Play((Looks looks) => looks.LetNameShine(me, isOn: true));
        UIManager.Inst.ShowUIForms(UIDataMgr.UITravelRank);
        TestClient.Settle();
        var friends = UIManager.Inst.GetUI(UIDataMgr.UITravelRank)!.Node.GetComponentsInChildren<TravelRankBoard>().First(static board => board.rank == TravelRankType.Friend);
        Assert.True(Shines(friends.Node));
        Pointer.Tap(friends.Node);
        TestClient.Settle();
        Assert.True(Shines(UIManager.Inst.GetUI(UIDataMgr.UITravelRankDetail)!.Node.FindBelow("podium")!));

        static bool Shines(Node place) => place.GetComponentsInChildren<PlayerName>().First(static name => name.Label.Content == PlayerData.Inst.name).Label.Gradient.Length > 0;
    }

    [Fact]
    public void It_opens_chests_and_a_ranking_ends_before_his_eyes_and_the_next_one_begins()
    {
        // A long way lies before him.
        SetOut(stop: 120, car: 12);
        ServerTime.Follow(client);
        Find(29);
        Open();
        TestApp.Until(static () => Hand.Text(UIDataMgr.UITravelActivity, "unlock/text") == "29/30");
        Keys.Press("Escape");
        TestApp.Until(static () => !UIManager.Inst.ExistUI(UIDataMgr.UITravelActivity));

        Find(1000);
        Open();
        Hand.See(UIDataMgr.UITravelActivity, "meRankItem");
        // The box of the first place tells that its frame is only lent.
        Pointer.Tap(UIManager.Inst.GetUI(UIDataMgr.UITravelActivity)!.Node.FindBelow("meRankItem")!.GetComponentsInChildren<TravelRewardItem>().First().Node);
        TestApp.Until(static () => UIManager.Inst.ExistUI(UIDataMgr.UIUnpackInfo));
        var bubble = UIManager.Inst.GetUI(UIDataMgr.UIUnpackInfo)!.Node;
        Assert.Contains("4\u00A0days", bubble.GetComponentsInChildren<Text>().Select(static text => text.Content));
        TestApp.Until(() => !bubble.ActiveInHierarchy);
        Pointer.Tap(Chest(1).Node);
        Pointer.Tap(Chest(1).Node);
        Hand.See(UIDataMgr.UIGetObject, "btn_close");
        Hand.Tap(UIDataMgr.UIGetObject, "btn_close");
        TestApp.Until(static () => Chest(1).Node.FindBelow("imgChecked")!.ActiveInHierarchy);

        // He looks on while it ends.
        var number = Contest.Number;
        GoTo(Contest.End - TimeSpan.FromSeconds(3));
        Hand.See(UIDataMgr.UIGetObject, "btn_close");
        Assert.Contains(" 1 ", Hand.Text(UIDataMgr.UIGetObject, "content"));
        Assert.True(Hand.Shows(UIDataMgr.UITravelActivity, "txtDisplay"));
        Hand.Tap(UIDataMgr.UIGetObject, "btn_close");
        TestApp.Run(1.5);

        // A chest of a contest that is gone closes its window, as long as the next one hasn't come.
        GoTo(Contest.Gone + TimeSpan.FromSeconds(3));
        Pointer.Tap(Chest(2).Node);
        TestApp.Until(static () => !UIManager.Inst.ExistUI(UIDataMgr.UITravelActivity));
        TestApp.Until(() => Data.ChampionShipEnterModelData.Value?.groupId == number + 1);
        TestClient.Settle();
        // He has arrived meanwhile, which lies over its door.
        UIManager.Inst.ShowUIForms(UIDataMgr.UITravelActivity, null);
        TestApp.Until(static () => Hand.Text(UIDataMgr.UITravelActivity, "unlock/text") == "0/30");

        // Whoever closes the news that he has won nothing goes on as well.
        var hasGoneOn = false;
        VornaTravelLogic.Inst.OnCheckChampionShipReward(new() { hasReward = true, rankNo = 30 }, () => hasGoneOn = true);
        Hand.Tap(UIDataMgr.UIYesAndNoTips2, "btn_close");
        TestApp.Until(() => hasGoneOn);
        client.AssertNothingFailed();
    }

    [Fact]
    public void The_ranking_begins_with_the_first_each_time_he_opens_it()
    {
        SetOut(stop: 120, car: 12);
        Find(1000);
        Open();
        Hand.See(UIDataMgr.UITravelActivity, "meRankItem");
        var list = Hand.Part(UIDataMgr.UITravelActivity, "rankView")!.GetComponent<List>()!;
        list.MoveTo(list.Count - 1);
        TestApp.Run(0.2);
        Assert.DoesNotContain(list.Shown, static row => row.Index == 0);
        Keys.Press("Escape");
        TestApp.Until(static () => !UIManager.Inst.ExistUI(UIDataMgr.UITravelActivity));
        Open();
        TestApp.Until(() => list.Shown.Any(static row => row.Index == 0));
    }

    [Fact]
    public void Whoever_has_left_before_he_hears_how_it_ended_reads_of_his_prize_in_the_hall()
    {
        SetOut(stop: 120, car: 12);
        ServerTime.Follow(client);
        Find(1000);
        Open();
        client.Server.Play(static (LateAnswers late) => late.Hold(VornaSwaggerProtocal.CheckChampionShipReward));
        GoTo(Contest.End - TimeSpan.FromSeconds(1));
        TestApp.Until(() => client.Server.Play(static (LateAnswers late) => late.Waiting) == 1);
        UIManager.Inst.CloseUIForms(UIDataMgr.UITravelActivity);
        UIManager.Inst.CloseUIForms(UIDataMgr.UITravel);
        TestApp.Until(static () => !VornaTravelLogic.Inst.IsInTravel);
        client.Server.Play(static (LateAnswers late) => late.Release(VornaSwaggerProtocal.CheckChampionShipReward));
        Hand.See(UIDataMgr.UIGetObject, "btn_close");
        Assert.Contains(" 1 ", Hand.Text(UIDataMgr.UIGetObject, "content"));
        client.AssertNothingFailed();
    }

    [Fact]
    public void Whoever_has_left_while_a_bar_filled_reads_of_its_prize_in_the_hall_and_of_the_next_when_its_bar_is_full()
    {
        SetOut(stop: 5, car: 3);
        SpinForTheLastPicture();
        GuidedGame.Finish();
        TestApp.Until(static () => Data.currentActivityStageItemNum >= Data.currentFunActivityStageConfig.Value!.propNum);
        UIManager.Inst.CloseUIForms(UIDataMgr.UITravel);
        // This one is told in the hall.
        Hand.See(UIDataMgr.UIGetObject, "btn_close");
        Assert.False(VornaTravelLogic.Inst.IsInTravel);
        Hand.Draw("in the hall");
        Hand.Tap(UIDataMgr.UIGetObject, "btn_close");
        SetOut();
        SpinForTheLastPicture();
        TestApp.Until(static () => UIManager.Inst.ExistUI(UIDataMgr.UIGetObject));
        var bar = Hand.Text(UIDataMgr.UITravel, "text_stepAwardProgress");
        AskForStage();
        TestApp.Run(1);
        Assert.Equal(Hand.Text(UIDataMgr.UITravel, "text_stepAwardProgress"), bar);
        client.AssertNothingFailed();
    }

    [Fact]
    public void Whoever_looks_for_a_friend_meanwhile_reads_of_a_prize_when_he_has_done()
    {
        SetOut(stop: 5, car: 3);
        SpinForTheLastPicture();
        UIManager.Inst.ShowUIForms(UIDataMgr.UIAddFriend, new AddFriendData(UseType.Friend, null));
        TestApp.Until(static () => Data.currentActivityStageItemNum >= Data.currentFunActivityStageConfig.Value!.propNum);
        TestApp.Run(8);
        Assert.False(UIManager.Inst.ExistUI(UIDataMgr.UIGetObject));
        UIManager.Inst.CloseUIForms(UIDataMgr.UIAddFriend);
        Hand.See(UIDataMgr.UIGetObject, "btn_close");
        client.AssertNothingFailed();
    }

    [Fact]
    public void The_prize_of_a_spin_whose_reels_a_broken_line_has_stopped_is_told_as_soon_as_it_is_back()
    {
        SetOut(stop: 5, car: 3);
        SpinForTheLastPicture();
        Assert.True(Road.Controller.HasSlotResult);
        var hall = client.Server.Play((OnlinePlayers online) => online.Find(PlayerData.Inst.id)!);
        client.Server.Play((GatewayPlayers players) => players.End(hall));
        TestApp.Until(static () => Road.Controller.slotStateMachine.GetCurrentState() is SlotIdleState, TestApp.Standstill);
        TestApp.Run(5);
        Assert.True(UIManager.Inst.ExistUI(UIDataMgr.UIGetObject));
        client.AssertNothingFailed();
    }

    [Fact]
    public void A_picture_of_it_that_comes_late_takes_the_place_of_no_other_sign_on_the_reels()
    {
        SetOut(stop: 5, car: 3);
        var picture = new Uri(Data.travelFunActivity.Value!.imageUrl2).AbsolutePath;
        client.Server.Play((LateAnswers late) => late.Hold(picture));
        var sign = Road.Reels.nodeLines[0].slots[0];
        sign.UpdateIcon(SlotMachineItemType.ActivityProps, blur: true, useOld: false);
        sign.UpdateIcon(SlotMachineItemType.Bomb, blur: true, useOld: false);
        TestApp.Until(() => client.Server.Play(static (LateAnswers late) => late.Waiting) == 1);
        client.Server.Play((LateAnswers late) => late.Release(picture));
        TestClient.Settle();
        Assert.Equal((true, false), (sign.Node.Find<Image>("icon")!.Enabled, sign.Node.Find("activityIcon")!.ActiveSelf));
    }

    /// <summary>What the reels bring fills the bar of the contest with stages.</summary>
    void SpinForTheLastPicture()
    {
        if (Road.WantedItems.Count == 0)
            Road.WantedItems.Add(SlotMachineItemType.ActivityProps);
        AskForStage();
        Find(Data.currentFunActivityStageConfig.Value!.propNum - 1 - (int)Data.currentActivityStageItemNum);
        AskForStage();
        Hand.Tap(UIDataMgr.UITravel, "btn_spin");
    }

    static void AskForStage()
    {
        VornaTravelLogic.Inst.RequestTravelFunActivity();
        TestClient.Settle();
    }

    /// <summary>He can't win his way to the ranking any more.</summary>
    [Fact]
    public void One_that_is_over_shows_everybody_its_places_and_only_what_is_lent_has_a_clock()
    {
        SetOut(stop: 120, car: 12);
        ServerTime.Follow(client);
        GoTo(Contest.End + TimeSpan.FromSeconds(3));
        UIManager.Inst.ShowUIForms(UIDataMgr.UITravelActivity, null);
        Hand.See(UIDataMgr.UITravelActivity, "rankView");
        TestClient.Settle();
        TestApp.Run(0.5);
        var prizes = Hand.Part(UIDataMgr.UITravelActivity, "rankView")!.GetComponentsInChildren<TravelRewardItem>().Where(static prize => prize.Node.ActiveInHierarchy)
            .ToLookup(static prize => prize.Node.FindBelow("imgCorner")!.ActiveSelf, static prize => prize.Node.FindBelow("txtNum")!.GetComponent<Text>()!.Content);
        Assert.All(prizes[true], static prize => Assert.Contains("days", prize));
        Assert.Contains("20K", prizes[false]);

        // A prize that holds nothing else belongs to the row, which leads to whoever stands there.
        Hand.Tap(static () => Hand.Part(UIDataMgr.UITravelActivity, "rankView")!.GetComponentsInChildren<TravelRewardItem>().FirstOrDefault(static prize => prize is { Node.ActiveInHierarchy: true } && prize.GetComponent<Button>() is { Enabled: false })?.Node);
        TestApp.Until(static () => UIManager.Inst.ExistUI(UIDataMgr.UIPlayerInfoPagePopUp));
        client.AssertNothingFailed();
    }

    [Fact]
    public void Whoever_looks_at_places_until_they_are_no_longer_shown_sees_the_next_one_begin()
    {
        SetOut(stop: 120, car: 12);
        ServerTime.Follow(client);
        GoTo(Contest.End + TimeSpan.FromSeconds(3));
        UIManager.Inst.ShowUIForms(UIDataMgr.UITravelActivity, null);
        Hand.See(UIDataMgr.UITravelActivity, "rankView");
        GoTo(Contest.Gone + TimeSpan.FromSeconds(3));
        TestApp.Until(static () => Hand.Shows(UIDataMgr.UITravelActivity, "unlock/text") && Hand.Text(UIDataMgr.UITravelActivity, "unlock/text") == "0/30");
        client.AssertNothingFailed();
    }

    [Fact]
    public void Whoever_spins_before_it_is_his_turn_to_read_how_one_has_ended_reads_it_the_next_time()
    {
        SetOut(stop: 120, car: 12);
        Find(1000);
        UIManager.Inst.CloseUIForms(UIDataMgr.UITravel);
        GoTo(Contest.End + TimeSpan.FromSeconds(3));
        var now = client.Server.Play((ServerClock clock) => clock.Milliseconds);
        client.Server.Play((Travellers travellers) => travellers.Keep(travellers.Find(PlayerData.Inst.id)! with { Distance = 0, Since = now }));
        client.Server.Play(static (LateAnswers late) => late.Hold(VornaSwaggerProtocal.ChampionShipEnterInfo));
        UIManager.Inst.ShowUIForms(UIDataMgr.UITravel, false);
        Road.WantedItems.Add(SlotMachineItemType.Crystal);
        TestApp.Until(static () => Road.Controller.slotStateMachine.GetCurrentState() is SlotRequestState, meanwhile: static () =>
        {
            if (Hand.Part(UIDataMgr.UITravel, "btn_spin") is { } spin && Pointer.Reaches(spin))
                Pointer.Tap(spin);
            else
                ClosePack();
        });
        client.Server.Play(static (LateAnswers late) => late.Release(VornaSwaggerProtocal.ChampionShipEnterInfo));
        TestClient.Settle();

        client.Open("first");
        TestClient.LogIn();
        UIManager.Inst.ShowUIForms(UIDataMgr.UITravel, false);
        TestApp.Until(static () => UIManager.Inst.ExistUI(UIDataMgr.UIGetObject), meanwhile: ClosePack);
        Hand.See(UIDataMgr.UIGetObject, "btn_close");
        Assert.Contains(" 1 ", Hand.Text(UIDataMgr.UIGetObject, "content"));
        client.AssertNothingFailed();
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Whoever_has_looked_at_one_and_left_reads_how_it_has_ended_when_he_comes_back(bool isCovered)
    {
        SetOut(stop: 120, car: 12);
        ServerTime.Follow(client);
        Find(1000);
        Open();
        if (isCovered)
            UIManager.Inst.ShowUIForms(UIDataMgr.UIPlayerInfoPage, null);
        else
        {
            Keys.Press("Escape");
            TestApp.Until(static () => !UIManager.Inst.ExistUI(UIDataMgr.UITravelActivity));
            UIManager.Inst.CloseUIForms(UIDataMgr.UITravel);
        }
        GoTo(Contest.End + TimeSpan.FromSeconds(3));
        TestApp.Run(2);
        if (isCovered)
            UIManager.Inst.CloseUIForms(UIDataMgr.UIPlayerInfoPage);
        else
            UIManager.Inst.ShowUIForms(UIDataMgr.UITravel, false);
        TestApp.Until(static () => UIManager.Inst.ExistUI(UIDataMgr.UIGetObject), meanwhile: ClosePack);
        Assert.Contains(" 1 ", Hand.Text(UIDataMgr.UIGetObject, "content"));
        client.AssertNothingFailed();
    }

    /// <summary>Some open by themselves.</summary>
    static void ClosePack()
    {
        if (UIManager.Inst.HasOpenedPopup && !UIManager.Inst.ExistUIs(UIDataMgr.UIGetObject, UIDataMgr.UIGatewayReconnect))
            Keys.Press("Escape");
    }

    [Fact]
    public void One_that_ends_while_the_server_is_down_tells_its_result_as_soon_as_it_is_back()
    {
        SetOut(stop: 120, car: 12);
        ServerTime.Follow(client);
        Find(1000);
        GoTo(Contest.End - TimeSpan.FromSeconds(10));
        Open();
        Hand.See(UIDataMgr.UITravelActivity, "meRankItem");
        var end = Contest.End;
        client.StopServer();
        TimeHelper.SyncServerTime(end.AddSeconds(5).ToUnixTimeMilliseconds());
        TestApp.Until(static () => Hand.Shows(UIDataMgr.UITravelActivity, "txtDisplay"));
        TestApp.Run(3);
        client.StartServer();
        GoTo(end.AddSeconds(20));
        ServerTime.Follow(client);
        Hand.See(UIDataMgr.UIGetObject, "btn_close");
        Assert.Contains(" 1 ", Hand.Text(UIDataMgr.UIGetObject, "content"));
        Hand.Draw("result");
    }
}
