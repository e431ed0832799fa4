using System.Numerics;
using TravelFunGame;
using Vorna.Engine;
using Vorna.LocalServer;
using Vorna.LocalServer.Travel;

namespace Vorna.Tests;

/// <summary>The journey with the real server: what the client knows of it, and the windows round its screen.</summary>
public sealed class JourneyTests : OnTheRoad
{
    [Fact]
    public void The_login_brings_all_that_the_road_needs()
    {
        SetOut(stop: 12, car: 3);
        Assert.Equal((180, 12, 3), (Data.SpotConfigs.Count, Data.TravelInfo.CurrentSpotId, Data.TravelCarLv));
        Assert.True(Data.TravelEnergy.current > 0);
        Assert.NotEmpty(Data.ShowTravelCarList);
        Assert.True(Data.TravelInfo.SpeedInfo.Length > 0);
        Hand.Tap(UIDataMgr.UITravel, "btn_close");
        TestApp.Until(static () => !VornaTravelLogic.Inst.IsInTravel);
        client.AssertNothingFailed();
    }

    [Fact]
    public void Whoever_drives_is_not_seen_on_foot_before_his_car_has_come()
    {
        TestClient.LogIn();
        Place(stop: 20, car: 6);
        UIManager.Inst.ShowUIForms(UIDataMgr.UITravel, false);
        TestApp.Until(static () => Stands("carSkeleton"), meanwhile: static () => Assert.False(Stands("vornaSkeleton") && !Stands("carSkeleton")));

        static bool Stands(string figure) => UITravel.Current?.Me.Node.Find(figure)!.ActiveSelf == true;
    }

    [Fact]
    public void The_next_car_brings_energy_that_is_seen_at_once()
    {
        SetOut(stop: 3, car: 1);
        client.Server.Play((Purse purse) => purse.Give(PlayerData.Inst.id, "test", Reason.Welcome, Travellers.Crystals(10_000)));
        var before = Data.TravelEnergy.current;
        Hand.Tap(UIDataMgr.UITravel, "btnUpgrade");
        TestApp.Until(() => Data.TravelEnergy.current > before && Hand.Text(UIDataMgr.UITravel, "energy/text") == $"{Data.TravelEnergy.current} / {Data.TravelEnergy.limit}");
        client.AssertNothingFailed();
    }

    [Fact]
    public void The_sign_of_a_better_car_goes_with_what_was_paid_on_it()
    {
        SetOut(stop: 3, car: 1);
        client.Server.Play((Purse purse) => purse.Give(PlayerData.Inst.id, "test", Reason.Welcome, Travellers.Crystals(100_000)));
        Hand.See(UIDataMgr.UITravel, "btnUpgrade");
        var price = Price();
        Hand.Tap(UIDataMgr.UITravel, "btnUpgrade");
        TestApp.Until(static () => !Hand.Shows(UIDataMgr.UITravel, "btnUpgrade"), meanwhile: () => Assert.Equal(price, Price()));
        TestApp.Until(() => Hand.Shows(UIDataMgr.UITravel, "btnUpgrade") && Price() != price);

        static string Price() => Hand.Text(UIDataMgr.UITravel, "btnUpgrade/price/Text");
    }

    [Fact]
    public void What_he_wins_while_he_looks_at_the_cars_buys_the_next_one_there()
    {
        SetOut(stop: 3, car: 1);
        Hand.Tap(UIDataMgr.UITravel, "btn_driving");
        Hand.See(UIDataMgr.UITravel, "node_car");
        Assert.False(Hand.Shows(UIDataMgr.UITravel, "node_car/AniLvUp"));
        client.Server.Play((Purse purse) => purse.Give(PlayerData.Inst.id, "test", Reason.Welcome, Travellers.Crystals(10_000)));
        Hand.Tap(UIDataMgr.UITravel, "AniLvUp");
        TestApp.Until(static () => Data.TravelCarLv == 2);
        client.AssertNothingFailed();
    }

    public static TheoryData<string, string> Menu => new() { { "btn_map", "UITravelMap" }, { "btn_friends", "UITravelFriend" }, { "btn_messages", "UITravelMessage" } };

    [Theory]
    [MemberData(nameof(Menu))]
    public void The_menu_leads_to_the_other_windows_as_often_as_one_likes(string button, string window)
    {
        SetOut(stop: 12, car: 3);
        var data = (UIData)typeof(UIDataMgr).GetField(window)!.GetValue(null)!;
        for (var time = 0; time < 2; time++)
        {
            Hand.Tap(UIDataMgr.UITravel, "btn_menu");
            Hand.Tap(UIDataMgr.UITravel, button);
            TestApp.Until(() => UIManager.Inst.ExistUI(data));
            TestClient.Settle();
            TestApp.Run(1);
            Keys.Press("Escape");
            TestApp.Until(() => !UIManager.Inst.ExistUI(data));
            TestApp.Run(0.5);
            Assert.NotNull(UITravel.Current);
        }
        client.AssertNothingFailed();
    }

    [Fact]
    public void The_map_shows_the_players_page_and_his_photos()
    {
        SetOut(stop: 17, car: 3);
        Hand.Tap(UIDataMgr.UITravel, "btn_menu");
        Hand.Tap(UIDataMgr.UITravel, "btn_map");
        TestApp.Until(static () => UIManager.Inst.ExistUI(UIDataMgr.UITravelMap));
        TestApp.Run(1);
        var map = UIManager.Inst.GetUI(UIDataMgr.UITravelMap)!.Node;
        var here = map.GetComponentsInChildren<MapLocationContainer>().Single(static place => place.Node.ActiveInHierarchy);
        Assert.Equal("17", here.Node.Parent!.FindBelow("txtIndex")!.GetComponent<Text>()!.Content);

        // Every fifth stop gives a photo, the first one too.
        Pointer.Tap(map.GetComponentsInChildren<TravelSceneSpot>().Single(static spot => spot.Node.FindBelow("txtIndex")!.GetComponent<Text>()!.Content == "16").Node.FindBelow("disc")!);
        TestApp.Until(static () => UIManager.Inst.ExistUI(UIDataMgr.UITravelDetailPhoto));
        TestApp.Run(1);
        Keys.Press("Escape");
        TestApp.Until(static () => !UIManager.Inst.ExistUI(UIDataMgr.UITravelDetailPhoto));
        Hand.Tap(UIDataMgr.UITravelMap, "btnPhotos");
        TestApp.Until(static () => UIManager.Inst.ExistUI(UIDataMgr.UITravelPhotos));
        // The next page has the longest names of countries.
        Hand.Tap(UIDataMgr.UITravelPhotos, "btnNext");
        TestApp.Run(1);
        Assert.All(UIManager.Inst.GetUI(UIDataMgr.UITravelPhotos)!.Node.GetComponentsInChildren<NationPhotoInfoItem>(), static country => Assert.InRange(country.Node.FindBelow("txtName")!.Size.X, 1, country.Node.Size.X));
        client.AssertNothingFailed();
    }

    [Fact]
    public void What_waits_at_a_stop_is_told_right_above_it_with_its_name_and_nothing_lies_over_it()
    {
        SetOut(stop: 14, car: 3);
        UIManager.Inst.ShowUIForms(UIDataMgr.UITravelMap);
        TestApp.Run(1);
        var stop = UIManager.Inst.GetUI(UIDataMgr.UITravelMap)!.Node.GetComponentsInChildren<TravelSceneSpot>().Single(static spot => spot.Node.FindBelow("txtIndex")!.GetComponent<Text>()!.Content == "16").Node;
        Pointer.Tap(stop.FindBelow("disc")!);
        TestApp.Run(0.6);
        Hand.Draw("stop");
        Assert.Equal(stop.Position.X, Hand.Part(UIDataMgr.UIUnpackInfo, "arrow")!.Position.X, 1f);
        Assert.Equal("Rome · Italy", Hand.Text(UIDataMgr.UIUnpackInfo, "title/text"));
        Assert.DoesNotContain(Scene.Current.Root.GetComponentsInChildren<Toast>(), static toast => toast.Node.ActiveInHierarchy);
        client.AssertNothingFailed();
    }

    /// <summary>One has gone round the world, one has not set out, one is no friend any more, and nobody fits beside the other three hundred.</summary>
    [Fact]
    public void However_many_friends_there_are_and_wherever_they_stand_the_map_shows_one_face_and_a_number()
    {
        SetOut(stop: 17, car: 3);
        UIManager.Inst.ShowUIForms(UIDataMgr.UITravelMap);
        TestApp.Run(1);
        var reply = new TravelFunFriendListResponse();
        reply.friendInfoes.AddRange(Enumerable.Range(1, 300).Select(static friend => new FriendInfo { Idx = 70_000 + friend, spotId = 17 }));
        reply.friendInfoes.AddRange(((int[])[999, 0, -1, 18]).Select(static stop => new FriendInfo { Idx = 80_000, spotId = stop }));
        EventManager.Invoke($"{MessageTypeV2.TravelFunFriendlistCmd}", reply);
        TestApp.Run(0.1);
        var places = UIManager.Inst.GetUI(UIDataMgr.UITravelMap)!.Node.GetComponentsInChildren<MapLocationContainer>().Where(static place => place.Node.ActiveInHierarchy)
            .ToDictionary(static place => place.Node.Parent!.FindBelow("txtIndex")!.GetComponent<Text>()!.Content, static place => place.Node.FindBelow("goMoreLocation")!);
        Assert.Equal(["17", "18"], places.Keys.Order());
        Assert.Equal("301", places["17"].FindBelow("text")!.GetComponent<Text>()!.Content);
        Assert.False(places["18"].ActiveSelf);
        client.AssertNothingFailed();
    }

    [Fact]
    public void The_lesson_for_holding_the_button_goes_with_a_tap_once_it_has_been_seen()
    {
        SetOut(stop: 12, car: 3);
        UIManager.Inst.ShowUIForms(UIDataMgr.UITravelLongPressTutorial);
        TestApp.Run(2);
        Pointer.Tap(Hand.Part(UIDataMgr.UITravelLongPressTutorial, "mask")!);
        TestApp.Run(1);
        Assert.True(UIManager.Inst.ExistUI(UIDataMgr.UITravelLongPressTutorial));
        TestApp.Run(1);
        Pointer.Tap(Hand.Part(UIDataMgr.UITravelLongPressTutorial, "mask")!);
        TestApp.Until(static () => !UIManager.Inst.ExistUI(UIDataMgr.UITravelLongPressTutorial));
        Hand.Tap(UIDataMgr.UITravel, "SlotMachine/btn_spin");
        TestApp.Until(static () => UITravel.Current!.Controller.slotStateMachine.GetCurrentState() is not SlotIdleState);
        client.AssertNothingFailed();
    }

    [Fact]
    public void The_hand_stays_at_its_button_when_the_window_is_pulled_higher()
    {
        SetOut();
        UIManager.Inst.ShowUIForms(UIDataMgr.UITravelLongPressTutorial);
        TestApp.Run(1);
        var beside = Beside();
        Scene.Current.Root.SizeDelta += new Vector2(0, 400);
        TestApp.Run(0.1);
        Assert.True(Vector2.Distance(beside, Beside()) < 1);

        static Vector2 Beside() => Hand.Part(UIDataMgr.UITravelLongPressTutorial, "finger")!.Position - Road.Machine.SlotButton.Position;
    }

    [Fact]
    public void Messages_that_are_closed_before_the_answer_has_come_stay_closed()
    {
        SetOut(stop: 12, car: 3);
        Hand.Tap(UIDataMgr.UITravel, "btn_menu");
        using var isBusy = new ManualResetEventSlim();
        using var isFree = new ManualResetEventSlim();
        _ = Task.Run(() => client.Server.Play((ServerClock _) =>
        {
            isBusy.Set();
            isFree.Wait(TimeSpan.FromSeconds(30));
        }), TestContext.Current.CancellationToken);
        isBusy.Wait(TestContext.Current.CancellationToken);
        Pointer.Tap(Hand.Part(UIDataMgr.UITravel, "btn_messages")!);
        TestApp.Until(static () => Hand.Shows(UIDataMgr.UITravelMessage, "loading"));
        Keys.Press("Escape");
        TestApp.Until(static () => !UIManager.Inst.ExistUI(UIDataMgr.UITravelMessage));
        isFree.Set();
        TestClient.Settle();
        Assert.False(UIManager.Inst.ExistUI(UIDataMgr.UITravelMessage));
        client.AssertNothingFailed();
    }

    [Fact]
    public void Whoever_could_spin_for_more_is_told_so_with_the_first_spin_of_the_day()
    {
        SetOut(stop: 3, car: 2);
        // A bomb would have to be thrown first.
        Road.WantedItems.Add(SlotMachineItemType.Crystal);
        Hand.Tap(UIDataMgr.UITravel, "SlotMachine/btn_spin");
        TestApp.Until(IsTold);

        // A day begins while he is on the road.
        TestApp.Until(static () => !IsTold());
        client.Server.Advance(TimeSpan.FromDays(1));
        HallNet.Inst.SendTimeSync();
        TestApp.Until(IsTold, meanwhile: static () =>
        {
            if (UIManager.Inst.HasOpenedPopup)
                Keys.Press("Escape");
            else
                Pointer.Tap(Hand.Part(UIDataMgr.UITravel, "SlotMachine/btn_spin")!);
        });

        static bool IsTold() => Hand.Shows(UIDataMgr.UITravel, "SlotMachine/rate_bubble");
    }

    /// <summary>The game stays open over night, and he says everything that he has kept.</summary>
    [Fact]
    public void The_rider_says_good_night_only_at_night()
    {
        SetOut(stop: 180, car: 3);
        TravelWords.Inst.tips.Clear();
        TravelWords.Inst.riddles.Clear();
        foreach (var subject in TravelWords.Inst.remarks.Keys.Except(["night", "road"]).ToArray())
            TravelWords.Inst.remarks.Remove(subject);
        SetClock(hours: 10);
        var words = Road.Me.Node.FindBelow("txtContent")!.GetComponent<Text>()!;
        var before = words.Content;
        TestApp.Until(() => words.Content != before);
        SetClock(hours: 12);
        before = words.Content;
        var said = new HashSet<string>();
        for (var line = 0; line < 30; line++)
        {
            TestApp.Run(40, frame: 0.25);
            said.Add(words.Content);
        }
        Assert.True(said.Count > 10);
        Assert.Empty(said.Except([before]).Intersect(TravelWords.Inst.remarks["night"].Select(TravelWords.Say)));

        void SetClock(int hours)
        {
            client.Server.Advance(TimeSpan.FromHours(hours));
            HallNet.Inst.SendTimeSync();
            TestClient.Settle();
        }
    }

    [Fact]
    public void A_riddle_that_was_cut_off_is_asked_again_before_it_is_answered()
    {
        SetOut(stop: 20, car: 3);
        TravelWords.Inst.tips.Clear();
        TravelWords.Inst.remarks.Clear();
        TestApp.Until(static () => Said() is { } words && TravelWords.Inst.riddles.Exists(riddle => TravelWords.Say(riddle.asks) == words));
        var question = Said();
        Hand.Tap(UIDataMgr.UITravel, "btn_close");
        TestApp.Run(1);
        UIManager.Inst.ShowUIForms(UIDataMgr.UITravel, false);
        TestApp.Until(static () => Said() != null);
        Assert.Equal(question, Said());

        static string? Said() => Hand.Part(UIDataMgr.UITravel, "travelTalk/txtContent")?.GetComponent<Text>()?.Content;
    }

    [Fact]
    public void The_rate_that_he_has_chosen_stays_when_his_energy_has_come_back_while_he_was_away()
    {
        SetOut(stop: 20, car: 8);
        for (var taps = 0; taps < 2; taps++)
            Hand.Tap(UIDataMgr.UITravel, "btn_rate");
        TestApp.Until(static () => Hand.Text(UIDataMgr.UITravel, "txt_rate") == "X5");
        var energy = (int)Data.TravelEnergy.current - 5;
        client.Server.Play((Purse purse) => purse.Take(PlayerData.Inst.id, Reason.Journey, Travellers.Energy(energy)));
        VornaTravelLogic.Inst.RequestRestoreStrength();
        TestApp.Until(static () => Data.TravelEnergy.current == 5);
        Hand.Tap(UIDataMgr.UITravel, "btn_close");
        TestApp.Until(static () => !VornaTravelLogic.Inst.IsInTravel);
        client.Server.Play((Purse purse) => purse.Give(PlayerData.Inst.id, "test", Reason.Journey, Travellers.Energy(energy)));
        SetOut();
        Assert.Equal("X5", Hand.Text(UIDataMgr.UITravel, "txt_rate"));
        // What he was told of it as he left is no longer there.
        Assert.False(Hand.Shows(UIDataMgr.UITravel, "node_deree_toast/style_2"));
        client.AssertNothingFailed();
    }

    [Fact]
    public void The_latest_raid_is_read_first()
    {
        SetOut(stop: 12, car: 3);
        var now = client.Server.Play((ServerClock clock) => clock.Milliseconds);
        for (var hour = 5; hour > 0; hour--)
            client.Server.Play((RaidBook book) => book.Write(PlayerData.Inst.id, ComputerPlayers.FirstId + hour, AttackType.AttackTypeMascot, hour * 1000, now - hour * 3_600_000L));
        for (var time = 0; time < 2; time++)
        {
            UIManager.Inst.ShowUIForms(UIDataMgr.UITravelMessage);
            TestApp.Until(static () => UIManager.Inst.GetUI(UIDataMgr.UITravelMessage)!.Node.GetComponentsInChildren<TravelMessageRow>().Any());
            TestClient.Settle();
            Assert.Equal(["1,000", "2,000", "3,000", "4,000", "5,000"], UIManager.Inst.GetUI(UIDataMgr.UITravelMessage)!.Node.GetComponentsInChildren<TravelMessageRow>()
                .OrderByDescending(static row => row.Node.Position.Y).Select(static row => row.Node.FindBelow("txt_number")!.GetComponent<Text>()!.Content));
            UIManager.Inst.DestoryUIForms(UIDataMgr.UITravelMessage);
        }
    }

    [Fact]
    public void Whoever_taps_a_robber_in_the_list_of_raids_reads_all_of_him()
    {
        const int Robber = ComputerPlayers.FirstId + 1;
        SetOut(stop: 12, car: 3);
        client.Server.Play((RaidBook book) => book.Write(PlayerData.Inst.id, Robber, AttackType.AttackTypeMascot, 1000, client.Server.Play(static (ServerClock clock) => clock.Milliseconds)));
        UIManager.Inst.ShowUIForms(UIDataMgr.UITravelMessage);
        Hand.Tap(static () => UIManager.Inst.GetUI(UIDataMgr.UITravelMessage)!.Node.GetComponentInChildren<TravelMessageRow>()?.Node.GetComponentInChildren<HeadInfo>()?.Node);
        var words = client.Server.Play(static (PlayerCards cards) => cards.Of(Robber)!.Signature);
        TestApp.Until(() => Hand.Text(UIDataMgr.UIPlayerInfoPagePopUp, "txtSignature") == words);
    }

    [Fact]
    public void What_belongs_to_the_first_purchase_is_promised_no_more_when_its_answer_got_lost()
    {
        SetOut(stop: 5, car: 3);
        client.LinkPhone();
        TravelPayLogic.Inst.RequestGoodsList(true);
        TestApp.Until(static () => TravelPayLogic.Inst.GetGoodsList(TravelStoreType.Energy) is [{ isFirst: true }, ..]);
        var goods = TravelPayLogic.Inst.GetGoodsList(TravelStoreType.Energy)![0];
        client.Server.Play((Claims claims) => claims.Add(PlayerData.Inst.id, $"road goods {goods.productID}"));
        IapLogic.Inst.PayValidateRes(StoreLogic.Inst.GetStoreItem(goods.productID)!.goods, $$"""{"resultCode":{{ErrorCodeDefine.IapDuplicate}}}""", null, null, reorder: true);
        TestApp.Until(static () => TravelPayLogic.Inst.GetGoodsList(TravelStoreType.Energy) is [{ isFirst: false }, ..]);
        Assert.True(PlayerData.Inst.IapRecharged);
    }

    [Fact]
    public void The_store_sells_energy_and_adds_what_belongs_to_the_first_purchase()
    {
        SetOut(stop: 5, car: 3);
        client.LinkPhone();
        TestApp.Until(static () => IAPTools.Inst.IsInitialized);
        var before = Data.TravelEnergy.current;
        Hand.Tap(UIDataMgr.UITravel, "left_entry/store");
        Hand.See(UIDataMgr.UITravelStore, "btnPurchase");
        var goods = TravelPayLogic.Inst.GetGoodsList(TravelStoreType.Energy)![0];
        Pointer.Tap(UIManager.Inst.GetUI(UIDataMgr.UITravelStore)!.Node.GetComponentInChildren<TravelStoreItem>()!.Node.FindBelow("btnPurchase")!);
        TestApp.Until(static () => Hand.Text(UIDataMgr.UICashier, "left").Contains('$'));
        Hand.Tap(UIDataMgr.UICashier, "buy");
        Hand.See(UIDataMgr.UIGetObject, "btn_close");
        TestApp.Until(() => TravelPayLogic.Inst.GetGoodsList(TravelStoreType.Energy)!.Find(item => item.id == goods.id) is { isFirst: false });
        Hand.Tap(UIDataMgr.UIGetObject, "btn_close");
        TestApp.Until(() => Data.TravelEnergy.current == before + goods.count + goods.firstCount);
        TestApp.Run(1);
        // The gift for the very first purchase is told once.
        Hand.Tap(UIDataMgr.UIGetObject, "btn_close");
        TestApp.Run(1);
        Assert.False(UIManager.Inst.ExistUI(UIDataMgr.UIGetObject));
        client.AssertNothingFailed();
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Whoever_asks_a_friend_along_who_has_just_set_out_sees_how_far_he_has_come(bool isAskedTo)
    {
        client.Open("ben");
        TestClient.LogIn();
        var ben = PlayerData.Inst.id;
        client.Open("first");
        SetOut();
        var ana = PlayerData.Inst.id;
        client.Server.Play((Friendships friendships) => friendships.Join(ana, ben));
        TestApp.Until(() => GameData.Inst.GetGameFriendById(ben) != null);
        TestClient.Settle();
        var window = isAskedTo ? (UIData)UIDataMgr.UITravelInvite : UIDataMgr.UITravelFriend;
        if (isAskedTo)
            UIManager.Inst.ShowUIForms(UIDataMgr.UITravelInvite, new UITravelInviteData([GameData.Inst.GetGameFriendById(ben)!], [], null));
        else
            UIManager.Inst.ShowUIForms(UIDataMgr.UITravelFriend);
        Hand.See(window, "btn_invite");
        TestClient.Settle();
        client.Server.Play((Travellers travellers) => travellers.Keep(travellers.Welcome(ben)));
        Hand.Tap(window, "btn_invite");
        TestClient.Settle();
        Hand.See(window, "star");
        Assert.False(Hand.Shows(window, "btn_invited"));
        client.AssertNothingFailed();
    }

    [Fact]
    public void Whoever_has_seen_on_the_journey_who_would_like_to_be_his_friend_is_not_told_again_at_the_next_start()
    {
        SetOut();
        var (me, stranger) = (PlayerData.Inst.id, ComputerPlayers.Everybody.First());
        client.Server.Play((Friendships friendships) => friendships.Ask(stranger, me));
        HallNet.Inst.SendFriendAdds();
        TestApp.Until(() => GameData.Inst.IsFriendRequest(stranger));
        UIManager.Inst.ShowUIForms(UIDataMgr.UITravelFriend);
        // The page that is seen first chooses its own tab.
        TestApp.Run(1);
        Hand.Tap(static () => Hand.Part(UIDataMgr.UITravelFriend, "tabs")?.Children[2]);
        Hand.See(UIDataMgr.UITravelFriend, "m_yes");
        TestApp.Run(1);
        client.Open("first");
        TestClient.LogIn();
        TestApp.Until(() => GameData.Inst.IsFriendRequest(stranger));
        TestApp.Run(1);
        Assert.Equal(0, GameData.Inst.GetNewFriendRequest);
    }

    [Fact]
    public void Whoever_looks_through_his_friends_stays_where_he_is_when_one_of_them_comes()
    {
        SetOut();
        client.Server.Play((Friendships friendships) =>
        {
            foreach (var friend in ComputerPlayers.Everybody.Take(30))
                friendships.Join(PlayerData.Inst.id, friend);
        });
        TestApp.Until(static () => GameData.Inst.friendList.Value?.Count == 30);
        UIManager.Inst.ShowUIForms(UIDataMgr.UITravelFriend);
        TestClient.Settle();
        var list = Hand.Part(UIDataMgr.UITravelFriend, "FriendListView")!.GetComponent<List>()!;
        list.MoveTo(12);
        var seen = Seen();
        GameData.Inst.UpdateFriend(GameData.Inst.friendList.Value![0]);
        Assert.Equal(seen, Seen());
        TestClient.Settle();
        Assert.Equal(seen, Seen());

        string[] Seen() => [.. Enumerable.Range(12, 4).Select(place => list.ShownItem(place)?.GetComponentInChildren<PlayerName>()?.Label.Content ?? "")];
    }

    [Fact]
    public void A_friend_is_asked_along_once_and_sets_out_from_their_conversation()
    {
        client.Open("ben");
        TestClient.LogIn();
        var ben = PlayerData.Inst.id;
        client.Open("first");
        SetOut();
        var ana = PlayerData.Inst.id;
        client.Server.Play((Friendships friendships) => friendships.Join(ana, ben));
        TestClient.Settle();
        Hand.Tap(UIDataMgr.UITravel, "btn_menu");
        Hand.Tap(UIDataMgr.UITravel, "btn_friends");
        var energy = Data.TravelEnergy.current;
        Hand.Tap(UIDataMgr.UITravelFriend, "btn_invite");
        TestClient.Settle();
        Hand.See(UIDataMgr.UITravelFriend, "btn_invited");
        Assert.Equal(energy + 10, Data.TravelEnergy.current);
        client.AssertNothingFailed();

        for (var visit = 0; visit < 2; visit++)
        {
            client.Open("ben");
            TestClient.LogIn();
            TestApp.Until(() => GameData.Inst.GetGameFriendById(ana) != null);
            UIManager.Inst.ShowUIForms(UIDataMgr.UIPrivateChatSession, PrivateChatData.With(GameData.Inst.GetGameFriendById(ana)!));
            if (visit == 0)
            {
                Hand.Tap(UIDataMgr.UIPrivateChatSession, "btnEnter");
                TestApp.Until(static () => UITravel.Current?.Controller.slotStateMachine.GetCurrentState() is SlotIdleState);
                TestClient.Settle();
            }
            else
                Hand.See(UIDataMgr.UIPrivateChatSession, "joined");
            client.AssertNothingFailed();
        }
    }

    [Fact]
    public void A_full_bar_goes_on_with_the_next_stage_and_then_the_prize_may_be_told()
    {
        SetOut(stop: 5, car: 3);
        TestApp.Until(static () => Data.currentFunActivityStageConfig.Value != null);
        TestClient.Settle();
        var stage = Data.currentFunActivityStageConfig.Value!;
        var isTold = false;
        EventMarkAndExecute.AddExecute(EventMarkAndExecute.StepAwardFinished, () => isTold = true);
        var prize = Hand.Text(UIDataMgr.UITravel, "awardImage/text_num");
        Data.UpdateItemNum(stage.propNum + 3);
        TestApp.Until(() => Hand.Text(UIDataMgr.UITravel, "text_stepAwardProgress") == $"{stage.propNum} / {stage.propNum}");
        TestApp.Run(0.3);
        Assert.Equal(prize, Hand.Text(UIDataMgr.UITravel, "awardImage/text_num"));
        TestApp.Until(() => isTold);
        Assert.NotEqual(prize, Hand.Text(UIDataMgr.UITravel, "awardImage/text_num"));
        Assert.Equal(3, Data.currentActivityStageItemNum);
        TestApp.Until(() => Hand.Text(UIDataMgr.UITravel, "text_stepAwardProgress") == $"3 / {Data.getNextFunActivityStageConfig(stage)!.propNum}");
        Hand.Tap(UIDataMgr.UITravel, "stepAward/activeObject/btn_open");
        Hand.See(UIDataMgr.UITravelStepAward, "progress");
        Keys.Press("Escape");
        TestApp.Until(static () => !UIManager.Inst.ExistUI(UIDataMgr.UITravelStepAward));
        client.AssertNothingFailed();
    }

    [Fact]
    public void A_prize_whose_bar_was_cut_short_by_another_page_is_told_when_he_is_back()
    {
        SetOut(stop: 5, car: 3);
        EventMarkAndExecute.AddExecute(EventMarkAndExecute.StepAwardFinished, static () => UIManager.Inst.ShowUIForms(UIDataMgr.UIGetObject, new UIGetObjectData()));
        UIManager.Inst.ShowUIForms(UIDataMgr.UIMedalRank);
        Assert.False(VornaTravelLogic.Inst.IsInTravel);
        UIManager.Inst.CloseUIForms(UIDataMgr.UIMedalRank);
        Hand.Tap(UIDataMgr.UIGetObject, "btn_close");
        Hand.See(UIDataMgr.UITravel, "btn_spin");
        Assert.True(VornaTravelLogic.Inst.IsInTravel);
    }

    [Fact]
    public void Raids_are_kept_once_and_the_latest_stands_first()
    {
        TestClient.LogIn();
        var cache = new AttactMessageCache();
        cache.Update([Raid("a", 1), Raid("b", 2)]);
        cache.Update([Raid("b", 2), Raid("c", 3), new BombAndMascotInfo { msgId = "d", timeStamp = 4 }]);
        Assert.Equal(["d", "c", "b", "a"], cache.Value!.Select(static message => message.msgId));
        cache.Update([.. Enumerable.Range(0, 300).Select(static number => Raid($"{number}", 10 + number))]);
        Assert.Equal((100, "299"), (cache.Value!.Count, cache.Value[0].msgId));

        static BombAndMascotInfo Raid(string id, long time) => new() { msgId = id, timeStamp = time, attackInfo = new() { Idx = 7, Name = "Sara" }, itemInfoes = { new ItemInfo { Add = 20 } } };
    }

    [Fact]
    public void What_waits_for_an_event_runs_once_whichever_comes_first()
    {
        var runs = 0;
        EventMarkAndExecute.MarkEvent("x");
        EventMarkAndExecute.MarkEvent("x");
        EventMarkAndExecute.AddExecute("x", () => runs++);
        Assert.Equal(1, runs);
        EventMarkAndExecute.AddExecute("x", () => runs++);
        EventMarkAndExecute.MarkEvent("x");
        EventMarkAndExecute.MarkEvent("x");
        EventMarkAndExecute.GiveUp("x");
        EventMarkAndExecute.AddExecute("x", () => runs++);
        Assert.Equal(2, runs);

        // The next prize can be due before the bar of the last one is full.
        EventMarkAndExecute.AddExecute("x", () => runs += 10);
        Assert.Equal(2, runs);
        EventMarkAndExecute.MarkEvent("x");
        Assert.Equal(3, runs);
        EventMarkAndExecute.MarkEvent("x");
        Assert.Equal(13, runs);
    }
}
