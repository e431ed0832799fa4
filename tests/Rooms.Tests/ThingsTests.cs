using ChatRoom;
using Vorna.Engine;
using Vorna.LocalServer;
using Xclient;
using Pck = Enums.Pck;
using Visitor = Vorna.LocalServer.Tests.RoomClient;

namespace Vorna.Tests;

/// <summary>What somebody keeps in his backpack and wears in rooms, and what the others see of it.</summary>
public sealed class ThingsTests : IDisposable
{
    const long House = 100_001;
    const int Rose = 80_001, Coffee = 80_002, PlumCar = 84_002, LagoonCar = 84_001, Petals = 85_003, PetalPieces = 88_002, CarPieces = 88_003, TaxiCard = 89_001, Taxi = 84_006, ClubCard = 97_001;

    readonly TestClient client = new();
    readonly Visitor ben;

    public ThingsTests() => ben = Wait(() => Visitor.Open(client.Server, "device of Ben"));

    public void Dispose()
    {
        ben.Dispose();
        client.Dispose();
    }

    static T Wait<T>(Func<Task<T>> ask) => Task.Run(ask).GetAwaiter().GetResult();

    static RoomData Room => RoomLogic.Inst.LogicData;
    static int Me => PlayerData.Inst.id;

    long Count(GoodsKind kind, int id) => client.Server.Play((Purse purse) => purse.CountOf(Me, kind, id));

    void Own(int player, GoodsKind kind, int id, int count = 1, TimeSpan? span = null) =>
        client.Server.Play((Purse purse) => purse.Give(player, $"a present {kind} {id}", Reason.Welcome, new Amount(kind, id, count, span)));

    void Enter(long room = House)
    {
        UIHelper.EnterChatRoom(room);
        TestApp.Until(() => Room.roomLogined.Value && UIManager.Inst.ExistUI(UIDataMgr.UIChatRoom));
        Wait(() => ben.Ask<LogInRes>(Pck.RoomLogin, new LogInReq { roomId = room }));
        TestApp.Until(() => Room.GetOnlineUserModelByUid(ben.Id) != null);
    }

    static void Choose(long id)
    {
        TestApp.Until(() => BagLogic.Inst.LogicData.ToValueList().Exists(item => item.GoodsId == id));
        TestApp.Run(0.8);
        UIManager.Inst.GetUI(UIDataMgr.UIBag)!.Node.GetComponentsInChildren<BagObjectShow>().First(cell => cell.Item?.GoodsId == id).Click();
    }

    [Fact]
    public void From_his_backpack_he_gives_uses_and_puts_together()
    {
        TestClient.LogIn();
        client.LinkPhone();
        Enter();
        RoomGiftLogic.Inst.LogicData.SetReceiveUser(Room.GetOnlineUserModelByUid(ben.Id)!);
        UIManager.Inst.ShowUIForms(UIDataMgr.UIBag, null);
        Choose(Rose);
        Hand.See(UIDataMgr.UIBag, "comboWidget");
        Hand.Tap(UIDataMgr.UIBag, "comboWidget");
        Assert.Equal((Rose, 1), Wait(() => ben.Next<NotifySendGift>(Pck.RoomNoticeCoinGift)) is { Gift: var gift } ? ((int)gift.Id, gift.Num) : default);
        TestApp.Until(() => BagLogic.Inst.GetGoodsItem(Rose, Rose)!.Num == 11);
        Assert.Equal(11, Count(GoodsKind.RoomGifts, Rose));

        Choose(TaxiCard);
        Hand.See(UIDataMgr.UIBag, "btn_Use");
        Hand.Tap(UIDataMgr.UIBag, "btn_Use");
        TestApp.Until(() => Count(GoodsKind.RoomCars, Taxi) == 1 && BagLogic.Inst.GetGoodsItem(TaxiCard, TaxiCard) is not null);
        Assert.Equal(0, Count(GoodsKind.RoomCards, TaxiCard));

        Choose(PetalPieces);
        Hand.See(UIDataMgr.UIBag, "btn_Compound");
        Hand.Tap(UIDataMgr.UIBag, "btn_Compound");
        UIManager.Inst.GetUI(UIDataMgr.UIBag)!.GoBack();
        Hand.See(UIDataMgr.UIGetObject, "btn_close");
        Assert.Equal((2, 1), (Count(GoodsKind.RoomPieces, PetalPieces), Count(GoodsKind.MicRipples, Petals)));
        Hand.Tap(UIDataMgr.UIGetObject, "btn_close");
        Hand.See(UIDataMgr.UICRDecorateCenter, "MicRipple/btn_use");
        Hand.Tap(UIDataMgr.UICRDecorateCenter, "MicRipple/btn_use");
        Assert.Equal((Me, Petals), Wait(() => ben.Next<NotifyMicWave>(Pck.RoomNotifyMicWave)) is { } wave ? ((int)wave.UserId, wave.MicWave) : default);
        client.AssertNothingFailed();
    }

    [Fact]
    public void What_he_chooses_in_his_backpack_before_a_slow_list_has_come_stays_chosen()
    {
        TestClient.LogIn();
        Enter();
        UIManager.Inst.ShowUIForms(UIDataMgr.UIBag, null);
        Choose(TaxiCard);
        var first = BagLogic.Inst.LogicData.GetByIndex(0)!.GoodsId;
        Assert.NotEqual(TaxiCard, first);
        UIManager.Inst.CloseUIForms(UIDataMgr.UIBag);
        TestApp.Run(1);
        client.Server.Play(static (LateAnswers late) => late.Hold(RoomApiProtocal.RequestBackpack));
        UIManager.Inst.ShowUIForms(UIDataMgr.UIBag, null);
        LetPass(0.8);
        UIManager.Inst.GetUI(UIDataMgr.UIBag)!.Node.GetComponentsInChildren<BagObjectShow>().First(static cell => cell.Item?.GoodsId == TaxiCard).Click();
        client.Server.Play(static (LateAnswers late) => late.Release(RoomApiProtocal.RequestBackpack));
        TestClient.Settle();
        Assert.Equal(TaxiCard, BagLogic.Inst.LogicData.currentSelectItem?.GoodsId);
    }

    /// <summary>Some cards are used over the web, and those that the room sees over its line.</summary>
    [Theory]
    [InlineData(TaxiCard, RoomApiProtocal.BagUseItem)]
    [InlineData(ClubCard, nameof(SocketKind.Room))]
    public void On_a_slow_line_a_second_tap_uses_no_second_card(int card, string line)
    {
        TestClient.LogIn();
        Own(Me, GoodsKind.RoomCards, card, 3);
        Enter(Door.Furnish());
        UIManager.Inst.ShowUIForms(UIDataMgr.UIBag, null);
        Choose(card);
        Hand.See(UIDataMgr.UIBag, "btn_Use");
        var before = Count(GoodsKind.RoomCards, card);
        client.Server.Play((LateAnswers late) => late.Hold(line));
        for (var tap = 0; tap < 3; tap++)
        {
            Pointer.Tap(UseButton.Node);
            LetPass(0.5);
        }
        client.Server.Play((LateAnswers late) => late.Release(line));
        TestClient.Settle();
        Assert.Equal(before - 1, Count(GoodsKind.RoomCards, card));
    }

    [Theory]
    [InlineData("was refused")]
    [InlineData("got lost with the line")]
    public void A_card_can_be_used_again_that(string what)
    {
        TestClient.LogIn();
        Own(Me, GoodsKind.RoomCards, ClubCard, 3);
        // It isn't his club.
        Enter(House);
        UIManager.Inst.ShowUIForms(UIDataMgr.UIBag, null);
        Choose(ClubCard);
        Hand.See(UIDataMgr.UIBag, "btn_Use");
        client.Server.Play(static (LateAnswers late) => late.Hold(nameof(SocketKind.Room)));
        Pointer.Tap(UseButton.Node);
        LetPass(0.5);
        Assert.False(UseButton.CanUse);
        Hand.Draw("card-on-its-way");
        if (what == "got lost with the line")
            RoomNet.Inst.Disconnet();
        client.Server.Play(static (LateAnswers late) => late.Release(nameof(SocketKind.Room)));
        if (what == "got lost with the line")
        {
            TestApp.Until(static () => !Room.roomLogined.Value);
            RoomNet.Inst.StartConnect();
        }
        TestApp.Until(static () => UseButton.CanUse);
    }

    static Button UseButton => Hand.Part(UIDataMgr.UIBag, "btn_Use")!.GetComponent<Button>()!;

    /// <summary>Time passes, and no answer comes.</summary>
    static void LetPass(double seconds)
    {
        var end = Clock.RealTime + seconds;
        TestApp.Until(() => Clock.RealTime >= end);
    }

    /// <summary>Nobody can bring a room forward by more than 200 points a day, however many cards he has.</summary>
    [Fact]
    public void Cards_bring_points_to_his_club_and_to_the_level_of_a_room()
    {
        const int RoomCard = 97_003, ClubType = 2001, RoomType = 2006;
        TestClient.LogIn();
        client.LinkPhone();
        Own(Me, GoodsKind.RoomCards, ClubCard);
        Own(Me, GoodsKind.RoomCards, RoomCard, 5);
        Own(ben.Id, GoodsKind.RoomCards, ClubCard);
        var own = Door.Furnish();
        Enter(own);
        var room = client.Server.Play((LocalServer.Rooms rooms) => rooms.Find(own)!);
        long[] Points() => [client.Server.Play((ClubBook club) => club.PointsOf(Me, room)), client.Server.Play((RoomProgress progress) => progress.ScoreOf(room, Me))];
        var before = Points();

        // It isn't Ben's club.
        var refusal = Wait(() => ben.Ask<BackpackGoodsUseRes>(Pck.RoomBackpackGoodsUse, new BackpackGoodsUseReq { goodsId = ClubCard, goodsType = ClubType, Num = 1 }));
        Assert.Equal((Enums.Code.PROPUseDisabled, 1), ((Enums.Code)refusal.Code, client.Server.Play((Purse purse) => purse.CountOf(ben.Id, GoodsKind.RoomCards, ClubCard))));

        UIManager.Inst.ShowUIForms(UIDataMgr.UIBag, null);
        Choose(ClubCard);
        Hand.Draw("club-card");
        Hand.Tap(UIDataMgr.UIBag, "btn_Use");
        Assert.Equal((Me, ClubType, 50), Wait(() => ben.Next<NoticeRoomPropUse>(Pck.RoomNoticeContribPropUse)) is { } club ? ((int)club.UserId, club.GoodsType, (int)club.Params[0]) : default);
        TestApp.Until(static () => !UIManager.Inst.ExistUI(UIDataMgr.UIBag));
        TestApp.Run(0.5);
        Hand.Draw("club-line");

        RoomMessageLogic.UseBagItem(RoomCard, 5, RoomType);
        TestClient.Settle();
        Assert.Equal(5, Count(GoodsKind.RoomCards, RoomCard));
        RoomMessageLogic.UseBagItem(RoomCard, 4, RoomType);
        Assert.Equal(200, Wait(() => ben.Next<NoticeRoomPropUse>(Pck.RoomNoticeContribPropUse)).Params[0]);
        Assert.Equal((0, 1), (Count(GoodsKind.RoomCards, ClubCard), Count(GoodsKind.RoomCards, RoomCard)));
        Assert.Equal([before[0] + 50, before[1] + 200], Points());
        TestApp.Until(static () => Room.webRoomInfo.Value!.GetLevel() == 3);
        // Somebody gives more than another, and the places beside the names are told anew.
        Room.roomModel.ForceUpdate();
        Assert.EndsWith("3", Hand.Text(UIDataMgr.UIChatRoom, "roomLevel"));

        // Above the highest level there is none, and nobody loses a card for it.
        client.Server.Play((RoomDeeds deeds) => deeds.Add(room, Me, RoomDeed.RoomCards, 80_000));
        Assert.Equal((9, 80_000, 80_000), client.Server.Play((RoomProgress progress) => progress.StandOf(room)));
        Own(ben.Id, GoodsKind.RoomCards, RoomCard);
        refusal = Wait(() => ben.Ask<BackpackGoodsUseRes>(Pck.RoomBackpackGoodsUse, new BackpackGoodsUseReq { goodsId = RoomCard, goodsType = RoomType, Num = 1 }));
        Assert.Equal((Enums.Code.PROPUseDisabled, 1), ((Enums.Code)refusal.Code, client.Server.Play((Purse purse) => purse.CountOf(ben.Id, GoodsKind.RoomCards, RoomCard))));
    }

    [Fact]
    public void Gifts_out_of_the_backpack_heat_up_the_bar_too()
    {
        const int Balloon = 80_003;
        TestClient.LogIn();
        client.LinkPhone();
        Own(Me, GoodsKind.RoomGifts, Balloon, 40);
        Enter();
        RoomGiftLogic.Inst.LogicData.SetReceiveUser(Room.GetOnlineUserModelByUid(ben.Id)!);
        UIManager.Inst.ShowUIForms(UIDataMgr.UIBag, null);
        Choose(Balloon);
        Hand.See(UIDataMgr.UIBag, "comboWidget");
        for (var time = 0; time < 3; time++)
            Hand.Tap(UIDataMgr.UIBag, "comboWidget");
        Hand.See(UIDataMgr.UIGiftHeat, "Panel");
        TestApp.Until(static () => GiftHeatLogic.Inst.LogicData.hotValue > 0);
        Hand.Draw("heat-over-the-backpack");
        client.AssertNothingFailed();
    }

    [Fact]
    public void A_badge_that_has_ended_no_longer_stands_beside_his_words()
    {
        const int Badge = 7;
        TestClient.LogIn();
        Enter();
        TestClient.Settle();
        Room.badgeConfig = [new Web.RoomBadge { BadgeId = Badge, ImgUrl = "" }];
        Room.badgeList = [new Web.RoomBadge { BadgeId = Badge, ExpireAt = TimeHelper.ServerSeconds + 600 }];
        Room.UpdateCurrentBadge(Badge);
        Assert.True(IsBesideWords("before"));
        Room.badgeList[0].ExpireAt = TimeHelper.ServerSeconds - 1;
        Assert.False(IsBesideWords("after"));

        static bool IsBesideWords(string words)
        {
            RoomMessageLogic.Inst.LogicData.OnChatText(new SayTextRes { Text = words });
            TestApp.Run(0.5);
            return UIManager.Inst.GetUI(UIDataMgr.UIChatRoom)!.Node.GetComponentsInChildren<RoomMessageItem>()
                .Single(line => line.Node.FindBelow("words")!.GetComponent<Text>()!.Content.Contains(words)).Node.FindBelow("badge")!.ActiveSelf;
        }
    }

    /// <summary>The two unicorns beside the last rocket would fly after it.</summary>
    [Fact]
    public void When_the_last_one_is_given_further_taps_give_nothing()
    {
        TestClient.LogIn();
        client.LinkPhone();
        Own(Me, GoodsKind.RoomGifts, Coffee);
        Enter();
        RoomGiftLogic.Inst.LogicData.SetReceiveUser(Room.GetOnlineUserModelByUid(ben.Id)!);
        UIManager.Inst.ShowUIForms(UIDataMgr.UIBag, null);
        Choose(Coffee);
        Hand.See(UIDataMgr.UIBag, "comboWidget");
        var others = client.Server.Play((Purse purse) => purse.ListOf(Me, GoodsKind.RoomGifts).Where(static gift => gift.Id != Coffee).Sum(static gift => gift.Count));
        Hand.Tap(UIDataMgr.UIBag, "comboWidget");
        TestApp.Until(static () => !BagLogic.Inst.LogicData.ToValueList().Exists(static item => item.GoodsId == Coffee));
        Assert.Null(BagLogic.Inst.LogicData.currentSelectItem);
        TestApp.Until(static () => !Hand.Shows(UIDataMgr.UIBag, "comboWidget"));
        Assert.Equal(others, client.Server.Play((Purse purse) => purse.ListOf(Me, GoodsKind.RoomGifts).Sum(static gift => gift.Count)));
    }

    [Fact]
    public void What_ends_while_he_looks_leaves_the_open_backpack()
    {
        TestClient.LogIn();
        Enter();
        Own(Me, GoodsKind.RoomGifts, Coffee, span: TimeSpan.FromHours(2));
        UIManager.Inst.ShowUIForms(UIDataMgr.UIBag, null);
        Choose(Coffee);
        client.Server.Advance(TimeSpan.FromHours(3));
        HallNet.Inst.SendTimeSync();
        TestApp.Run(61);
        Assert.DoesNotContain(BagLogic.Inst.LogicData.ToValueList(), static item => item.GoodsId == Coffee);
        TestApp.Until(static () => !Hand.Shows(UIDataMgr.UIBag, "comboWidget"));
    }

    [Fact]
    public void A_car_made_of_parts_stands_on_the_stage_when_he_looks_at_it()
    {
        TestClient.LogIn();
        Enter();
        Own(Me, GoodsKind.RoomPieces, CarPieces, 60);
        UIManager.Inst.ShowUIForms(UIDataMgr.UIBag, null);
        Choose(CarPieces);
        Hand.See(UIDataMgr.UIBag, "btn_Compound");
        Hand.Tap(UIDataMgr.UIBag, "btn_Compound");
        UIManager.Inst.GetUI(UIDataMgr.UIBag)!.GoBack();
        Hand.See(UIDataMgr.UIGetObject, "btn_close");
        Hand.Tap(UIDataMgr.UIGetObject, "btn_close");
        Hand.See(UIDataMgr.UICRDecorateCenter, "Vehicle/btn_use");
        Hand.Tap(UIDataMgr.UICRDecorateCenter, "Vehicle/btn_use");
        TestApp.Until(() => Room.roomTransportations.Value!.CurrentCarId == PlumCar);
    }

    /// <summary>Its days are counted from now on.</summary>
    [Theory]
    [InlineData(GoodsKind.RoomCars, TaxiCard, Taxi, PlumCar)]
    [InlineData(GoodsKind.MicRipples, 89_002, 85_002, Petals)]
    [InlineData(GoodsKind.RoomFrames, 89_003, 87_002, 87_001)]
    public void What_a_card_brings_is_seen_at_once_unless_he_wears_something_else(GoodsKind kind, int card, int brought, int other)
    {
        TestClient.LogIn();
        Enter();
        Own(Me, GoodsKind.RoomCards, card, 2);
        Use();
        Assert.Equal(brought, Worn());

        Own(Me, kind, other);
        client.Server.Play((Wardrobe wardrobe) => wardrobe.Wear(Me, kind, other));
        Use();
        Assert.Equal(other, Worn());

        void Use()
        {
            UIManager.Inst.ShowUIForms(UIDataMgr.UIBag, null);
            Choose(card);
            Hand.Tap(UIDataMgr.UIBag, "btn_Use");
            TestClient.Settle();
            UIManager.Inst.CloseUIForms(UIDataMgr.UIBag);
        }

        int? Worn() => client.Server.Play((Wardrobe wardrobe) => wardrobe.WornBy(Me, kind));
    }

    [Fact]
    public void A_room_frame_made_of_parts_stands_on_the_stage_and_not_the_one_in_use()
    {
        const int night = 87_004, garden = 87_002, nightPieces = 88_004;
        TestClient.LogIn();
        Enter();
        Own(Me, GoodsKind.RoomFrames, garden);
        Own(Me, GoodsKind.RoomPieces, nightPieces, 20);
        client.Server.Play((Wardrobe wardrobe) => wardrobe.Wear(Me, GoodsKind.RoomFrames, garden));
        UIManager.Inst.ShowUIForms(UIDataMgr.UIBag, null);
        Choose(nightPieces);
        Hand.See(UIDataMgr.UIBag, "btn_Compound");
        Hand.Tap(UIDataMgr.UIBag, "btn_Compound");
        UIManager.Inst.GetUI(UIDataMgr.UIBag)!.GoBack();
        Hand.See(UIDataMgr.UIGetObject, "btn_close");
        Hand.Tap(UIDataMgr.UIGetObject, "btn_close");
        Hand.See(UIDataMgr.UICRRoomDecorateCenter, "RoomFrame/btn_use");
        Hand.Tap(UIDataMgr.UICRRoomDecorateCenter, "RoomFrame/btn_use");
        TestClient.Settle();
        Assert.Equal(night, client.Server.Play((Wardrobe wardrobe) => wardrobe.WornBy(Me, GoodsKind.RoomFrames)));
    }

    [Fact]
    public void Back_at_a_page_of_his_things_he_finds_the_stage_as_he_left_it()
    {
        TestClient.LogIn();
        Own(Me, GoodsKind.RoomCars, PlumCar);
        UIManager.Inst.ShowUIForms(UIDataMgr.UICRDecorateCenter, null);
        Hand.See(UIDataMgr.UICRDecorateCenter, "Vehicle/btn_use");
        var name = Hand.Text(UIDataMgr.UICRDecorateCenter, "Vehicle/itemName");
        var tabs = UIManager.Inst.GetUI(UIDataMgr.UICRDecorateCenter)!.Node.GetComponentInChildren<TabGroup>()!;
        tabs.index = 1;
        TestClient.Settle();
        tabs.index = 0;
        Assert.True(Hand.Shows(UIDataMgr.UICRDecorateCenter, "Vehicle/btn_use"));
        Assert.Equal(name, Hand.Text(UIDataMgr.UICRDecorateCenter, "Vehicle/itemName"));
    }

    /// <summary>The second tap would put on another one.</summary>
    [Fact]
    public void What_he_takes_off_stays_on_the_stage_and_next_time_the_one_in_use_stands_there()
    {
        TestClient.LogIn();
        Own(Me, GoodsKind.RoomCars, PlumCar);
        client.Server.Play((Wardrobe wardrobe) => wardrobe.Wear(Me, GoodsKind.RoomCars, PlumCar));
        UIManager.Inst.ShowUIForms(UIDataMgr.UICRDecorateCenter, null);
        TestApp.Until(static () => Used == PlumCar);
        Hand.Tap(UIDataMgr.UICRDecorateCenter, "Vehicle/btn_use");
        TestApp.Until(static () => Used == 0);
        // Another tap that is on its way was meant to take it off.
        TestApp.Until(static () => Surprise.IsAt(Hand.Part(UIDataMgr.UICRDecorateCenter, "Vehicle/btn_use")));
        Hand.Tap(UIDataMgr.UICRDecorateCenter, "Vehicle/btn_use");
        TestApp.Until(static () => Used != 0);
        Assert.Equal(PlumCar, Used);

        var name = OnStage();
        Hand.Tap(static () => UIManager.Inst.GetUI(UIDataMgr.UICRDecorateCenter)!.Node.GetComponentsInChildren<UseShowItem>().First(static cell => cell.ThingId == LagoonCar).Node);
        TestApp.Until(() => OnStage() != name);
        UIManager.Inst.CloseUIForms(UIDataMgr.UICRDecorateCenter);
        TestApp.Run(1);
        UIManager.Inst.ShowUIForms(UIDataMgr.UICRDecorateCenter, null);
        Hand.See(UIDataMgr.UICRDecorateCenter, "Vehicle/btn_use");
        Assert.Equal(name, OnStage());

        static string OnStage() => Hand.Text(UIDataMgr.UICRDecorateCenter, "Vehicle/itemName");
    }

    [Theory]
    [InlineData(-400)]
    [InlineData(400)]
    public void A_swipe_over_his_vehicles_leads_to_no_empty_page(float way)
    {
        TestClient.LogIn();
        UIManager.Inst.ShowUIForms(UIDataMgr.UICRDecorateCenter, null);
        Hand.See(UIDataMgr.UICRDecorateCenter, "Vehicle/view");
        var list = Hand.Part(UIDataMgr.UICRDecorateCenter, "Vehicle/view")!.GetComponent<List>()!;
        Hand.Drag(list.Node.LocalToWorld(list.Node.Rect.Centre), new(way, 0));
        TestApp.Run(0.5);
        Assert.Equal(0, list.View.Offset.X, 50f);
    }

    static long? Used => Room.roomTransportations.Value?.CurrentCarId;

    [Fact]
    public void A_vehicle_that_has_become_his_for_ever_is_not_told_to_have_ended()
    {
        TestClient.LogIn();
        Own(Me, GoodsKind.RoomCars, PlumCar, span: TimeSpan.FromHours(2));
        RoomLogic.Inst.RequestRoomCars();
        TestApp.Until(static () => RoomData.KnownCars.Exists(static car => car.Id == PlumCar));
        client.Server.Play((Purse purse) => purse.Give(Me, "for ever", Reason.Welcome, new Amount(GoodsKind.RoomCars, PlumCar)));
        RoomLogic.Inst.RequestRoomCars();
        TestApp.Until(static () => Room.roomTransportations.Value!.Lists.Exists(static car => car is { CarId: PlumCar, ExpireAt: 0 }));
        client.Server.Advance(TimeSpan.FromHours(3));
        HallNet.Inst.SendTimeSync();
        UIManager.Inst.ShowUIForms(UIDataMgr.UICRDecorateCenter, null);
        Hand.See(UIDataMgr.UICRDecorateCenter, "Vehicle/btn_use");
        TestApp.Run(3);
        Assert.False(UIManager.Inst.ExistUI(UIDataMgr.UIYesAndNoTips2));
    }

    [Fact]
    public void What_comes_into_his_backpack_is_new_once_and_what_he_has_for_ever_is_not_made_again()
    {
        TestClient.LogIn();
        Enter();
        for (var visit = 0; visit < 2; visit++)
        {
            BagLogic.Inst.Clear();
            BagLogic.Inst.RequestBag();
            TestApp.Until(() => BagLogic.Inst.LogicData.count > 0);
        }
        BagLogic.Inst.ClearNew();
        Own(Me, GoodsKind.RoomPieces, CarPieces, 30);
        TestApp.Until(() => BagLogic.Inst.GetGoodsItem(CarPieces, CarPieces) != null);
        Assert.Equal(30, BagLogic.Inst.LogicData.uncheckCount);

        Own(Me, GoodsKind.RoomCars, PlumCar);
        var made = 0;
        BagLogic.Inst.Compound(CarPieces, 1, BagItems.CarPieces, thing => made = thing == null ? -1 : 1);
        TestApp.Until(() => made != 0);
        Assert.Equal((-1, 30), (made, Count(GoodsKind.RoomPieces, CarPieces)));
        client.AssertNothingFailed();
    }

    /// <summary>On his first visit nothing that lies there already is new, and the list can come before the news.</summary>
    [Fact]
    public void What_he_gets_on_his_first_visit_is_new_whichever_line_is_faster()
    {
        TestClient.LogIn();
        Enter();
        TestClient.Settle();
        var before = BagLogic.Inst.LogicData.uncheckCount;
        client.Server.Play(static (LateAnswers late) => late.Hold(nameof(SocketKind.Room)));
        Own(Me, GoodsKind.RoomGifts, Coffee, 5);
        BagLogic.Inst.RequestBag();
        TestApp.Until(static () => BagLogic.Inst.GetGoodsItem(Coffee, Coffee) != null);
        Release(nameof(SocketKind.Room));
        TestClient.Settle();
        Assert.Equal(before + 5, BagLogic.Inst.LogicData.uncheckCount);
    }

    [Fact]
    public void What_he_has_just_chosen_stays_when_an_older_list_comes()
    {
        TestClient.LogIn();
        RoomLogic.Inst.RequestRoomCars();
        TestApp.Until(() => Room.roomTransportations.Value != null);
        TestClient.Settle();
        HoldUp(RoomApiProtocal.RequestRoomCars, RoomLogic.Inst.RequestRoomCars);
        var isChosen = false;
        RoomLogic.Inst.RequestRoomCarUse(LagoonCar, done => isChosen = done);
        TestApp.Until(() => isChosen);
        Release(RoomApiProtocal.RequestRoomCars);
        TestClient.Settle();
        Assert.Equal(LagoonCar, Room.roomTransportations.Value!.CurrentCarId);
    }

    /// <summary>The server tells it once, in a list that is outdated when it comes.</summary>
    [Fact]
    public void That_his_waves_have_ended_he_learns_also_while_he_chooses_others()
    {
        TestClient.LogIn();
        Own(Me, GoodsKind.MicRipples, Petals, 1, TimeSpan.FromHours(1));
        client.Server.Play((Wardrobe wardrobe) => wardrobe.Wear(Me, GoodsKind.MicRipples, Petals));
        client.Server.Advance(TimeSpan.FromHours(2));
        TestClient.Settle();
        HoldUp(RoomApiProtocal.micwave_list, static () => RoomLogic.RequestMicReppleList());
        var isChosen = false;
        RoomLogic.UseingMicRepple(0, (_, done) => isChosen = done);
        TestApp.Until(() => isChosen);
        Release(RoomApiProtocal.micwave_list);
        TestApp.Until(static () => MicRippleLogic.Inst.LogicData.expiredMicRipple.Value?.BadgeId == Petals);
    }

    [Fact]
    public void A_choice_without_an_answer_holds_up_no_other_and_none_is_left_to_the_next_player()
    {
        TestClient.LogIn();
        RoomLogic.Inst.RequestRoomCars();
        TestApp.Until(static () => Room.roomTransportations.Value != null);
        TestClient.Settle();
        var ends = new List<bool>();
        var patience = HttpTransport.Timeout;
        HttpTransport.Timeout = TimeSpan.FromSeconds(3);
        HoldUp(RoomApiProtocal.RequestRoomCarUse, () => RoomLogic.Inst.RequestRoomCarUse(0, ends.Add));
        HttpTransport.Timeout = patience;
        RoomLogic.Inst.RequestRoomCarUse(LagoonCar, ends.Add);
        TestApp.Until(() => ends.Count == 1);
        Release(RoomApiProtocal.RequestRoomCarUse);
        TestApp.Until(() => ends.Count == 2);
        Assert.Equal([false, true], ends);
        Assert.Equal(LagoonCar, Worn());

        HoldUp(RoomApiProtocal.RequestRoomCarUse, () => RoomLogic.Inst.RequestRoomCarUse(0, ends.Add));
        RoomLogic.Inst.RequestRoomCarUse(LagoonCar, ends.Add);
        LoginHttpRequest.Inst.LoginOut();
        TestApp.Until(static () => PlayerData.Inst.id == 0);
        GameData.Inst.m_deviceId = "another device";
        TestClient.LogIn();
        Own(Me, GoodsKind.RoomCars, LagoonCar);
        Release(RoomApiProtocal.RequestRoomCarUse);
        TestApp.Until(() => ends.Count == 3);
        TestClient.Settle();
        Assert.Null(Worn());

        int? Worn() => client.Server.Play((Wardrobe wardrobe) => wardrobe.WornBy(Me, GoodsKind.RoomCars));
    }

    /// <summary>The answer to what he asks is written, and doesn't come.</summary>
    void HoldUp(string path, Action ask)
    {
        client.Server.Play((LateAnswers late) => late.Hold(path));
        var before = client.Server.Play((LateAnswers late) => late.Waiting);
        ask();
        TestApp.Until(() => client.Server.Play((LateAnswers late) => late.Waiting) > before);
    }

    void Release(string path) => client.Server.Play((LateAnswers late) => late.Release(path));

    [Theory]
    [InlineData(GameLanguageId.English)]
    [InlineData(GameLanguageId.Arabic)]
    public void Everybody_sees_the_vehicle_in_which_he_comes_and_he_sees_theirs(GameLanguageId language)
    {
        LanguageManager.Inst.UpdateLanguage(language);
        TestClient.LogIn();
        Wait(() => ben.Ask<LogInRes>(Pck.RoomLogin, new LogInReq { roomId = House }));
        UIManager.Inst.ShowUIForms(UIDataMgr.UICRDecorateCenter, null);
        Hand.Tap(UIDataMgr.UICRDecorateCenter, "Vehicle/btn_use");
        TestApp.Until(() => Room.roomTransportations.Value!.CurrentCarId == LagoonCar);
        Hand.See(UIDataMgr.UICRDecorateCenter, "Vehicle/btn_use");
        UIManager.Inst.CloseUIForms(UIDataMgr.UICRDecorateCenter);
        UIHelper.EnterChatRoom(House);
        TestApp.Until(() => Room.roomLogined.Value && UIManager.Inst.ExistUI(UIDataMgr.UIChatRoom));
        NoticeUserLog notice;
        do
            notice = Wait(() => ben.Next<NoticeUserLog>(Pck.RoomNoticeLogin));
        while (notice.User.Userid != Me);
        Assert.Equal(LagoonCar, notice.User.Car);

        Own(ben.Id, GoodsKind.RoomCars, PlumCar);
        client.Server.Play((Wardrobe wardrobe) => wardrobe.Wear(ben.Id, GoodsKind.RoomCars, PlumCar));
        Wait(() => ben.Ask<LogOutRes>(Pck.RoomLogout, new LogOutReq()));
        Wait(() => ben.Ask<LogInRes>(Pck.RoomLogin, new LogInReq { roomId = House }));
        TestApp.Until(() => Hand.Shows(UIDataMgr.UIChatRoom, "effects/car"));
        // Its picture looks to the right, and it drives forward.
        Assert.True(Hand.Part(UIDataMgr.UIChatRoom, "effects/car/picture")!.Position.X < 0);
        Hand.See(UIDataMgr.UIChatRoom, "effects/car/driver");

        // The film comes once in a while, the banner each time.
        Wait(() => ben.Ask<LogOutRes>(Pck.RoomLogout, new LogOutReq()));
        TestApp.Until(() => !Hand.Shows(UIDataMgr.UIChatRoom, "news"));
        Wait(() => ben.Ask<LogInRes>(Pck.RoomLogin, new LogInReq { roomId = House }));
        TestApp.Until(() => Hand.Shows(UIDataMgr.UIChatRoom, "news"));
        client.AssertNothingFailed();
    }

    [Fact]
    public void Too_few_pieces_stay_what_they_are_and_what_has_ended_is_told_and_taken_off()
    {
        TestClient.LogIn();
        Enter();
        Own(Me, GoodsKind.RoomPieces, CarPieces, 29);
        int? answer = null;
        RoomApi.BagUseItem(new Web.ReqBackpackGoodsUse { GoodsId = CarPieces, GoodsType = BagItems.CarPieces, Num = 1 }).Then(reply => answer = reply.Succ);
        TestApp.Until(() => answer != null);
        Assert.NotEqual(1, answer);
        Assert.Equal((29, 0), (Count(GoodsKind.RoomPieces, CarPieces), Count(GoodsKind.RoomCars, PlumCar)));

        Own(Me, GoodsKind.MicRipples, Petals, 1, TimeSpan.FromHours(1));
        client.Server.Play((Wardrobe wardrobe) => wardrobe.Wear(Me, GoodsKind.MicRipples, Petals));
        client.Server.Advance(TimeSpan.FromHours(2));
        RoomLogic.RequestMicReppleList();
        TestApp.Until(() => MicRippleLogic.Inst.LogicData.expiredMicRipple.Value?.BadgeId == Petals);
        Assert.DoesNotContain(MicRippleLogic.Inst.LogicData.rippleList.Value!, ripple => ripple.BadgeId == Petals);
    }

    [Fact]
    public void A_gift_brings_the_wish_to_be_friends_also_while_the_giver_has_no_line_to_the_hall()
    {
        TestClient.LogIn();
        client.LinkPhone();
        client.Server.Play((Purse purse) => purse.Give(Me, "a present", Reason.Welcome, new Amount(GoodsKind.Diamonds, 0, 5000)));
        Enter();
        TestApp.Until(static () => GiftsMakeFriendLogic.Inst.LogicData.propList != null);
        UIManager.Inst.ShowUIForms(UIDataMgr.UIGiftsMakeFriendRequest, Room.GetOnlineUserModelByUid(ben.Id)!);
        Hand.See(UIDataMgr.UIGiftsMakeFriendRequest, "btn_confirm");
        HallNet.Inst.WebSocket.DisConnect();
        Hand.Tap(UIDataMgr.UIGiftsMakeFriendRequest, "btn_confirm");
        Wait(() => ben.Next<NotifyAddFriendWithGift>(Pck.ROOMGiftNotifyAddFriend));
        Assert.True(client.Server.Play((Friendships friendships) => friendships.HasAsked(Me, ben.Id)));
    }

    [Fact]
    public void A_gift_arrives_also_when_the_other_one_has_asked_before()
    {
        TestClient.LogIn();
        client.LinkPhone();
        client.Server.Play((Purse purse) => purse.Give(Me, "a present", Reason.Welcome, Amount.Diamonds(5000)));
        Enter();
        client.Server.Play((Friendships friendships) => friendships.Ask(ben.Id, Me));
        TestApp.Until(static () => GiftsMakeFriendLogic.Inst.LogicData.propList != null);
        UIManager.Inst.ShowUIForms(UIDataMgr.UIGiftsMakeFriendRequest, Room.GetOnlineUserModelByUid(ben.Id)!);
        Hand.Tap(UIDataMgr.UIGiftsMakeFriendRequest, "btn_confirm");
        TestApp.Until(() => GameData.Inst.IsFriend(ben.Id, false) && !UIManager.Inst.ExistUI(UIDataMgr.UIGiftsMakeFriendRequest));
        Assert.True(Wait(() => ben.Ask<PullAddFriendWithGiftRes>(Pck.ROOMGiftPullAddFriend, new PullAddFriendWithGiftReq())).Datas.Single().isFriend);
    }

    [Theory]
    [InlineData(true, "Your friend list is full")]
    [InlineData(false, "Too many requests are waiting already")]
    public void Nobody_pays_for_the_wish_to_be_friends_when_a_list_has_no_place(bool isHis, string told)
    {
        TestClient.LogIn();
        client.LinkPhone();
        client.Server.Play((Purse purse) => purse.Give(Me, "a present", Reason.Welcome, Amount.Diamonds(5000), Amount.Coins(5000)));
        Enter();
        client.Server.Play((Database database) =>
        {
            for (var other = 100_001; other <= 100_200; other++)
                database.Execute(isHis ? $"INSERT INTO friends VALUES ({Me}, {other}, 0)" : (FormattableString)$"INSERT INTO friend_requests VALUES ({ben.Id}, {other}, 0)");
        });
        TestApp.Until(static () => GiftsMakeFriendLogic.Inst.LogicData.propList != null);
        var before = client.Server.Play((Purse purse) => purse.BalanceOf(Me));
        UIManager.Inst.ShowUIForms(UIDataMgr.UIGiftsMakeFriendRequest, Room.GetOnlineUserModelByUid(ben.Id)!);
        Hand.Tap(UIDataMgr.UIGiftsMakeFriendRequest, "btn_confirm");
        TestApp.Until(() => Scene.FindComponent<Toast>()?.GetComponentInChildren<Text>()?.Content == told);
        TestClient.Settle();
        Assert.Equal(before, client.Server.Play((Purse purse) => purse.BalanceOf(Me)));
        Assert.Empty(Wait(() => ben.Ask<PullAddFriendWithGiftRes>(Pck.ROOMGiftPullAddFriend, new PullAddFriendWithGiftReq())).Datas);
    }

    [Fact]
    public void The_first_gift_that_is_proposed_with_the_wish_to_be_friends_is_one_that_he_can_pay()
    {
        TestClient.LogIn();
        var diamonds = client.Server.Play((Purse purse) => purse.BalanceOf(Me).Diamonds);
        Assert.InRange(diamonds, 52, 298);
        Enter();
        TestApp.Until(static () => GiftsMakeFriendLogic.Inst.LogicData.propList != null);
        Assert.InRange(GiftsMakeFriendLogic.Inst.RefreshGift()!.Price, 1, diamonds);
    }

    [Fact]
    public void Whoever_says_yes_to_a_wish_that_is_over_does_not_read_that_they_are_friends()
    {
        TestClient.LogIn();
        Enter();
        var host = (int)RoomMicLogic.Inst.LogicData.GetUserModelByMic(0)!.GetUserId();
        client.Server.Play((FriendGifts gifts) => gifts.Give(host, Me));
        TestApp.Until(static () => GiftsMakeFriendLogic.Inst.LogicData.total == 1);
        client.Server.Play((Friendships friendships) => friendships.ForgetRequest(host, Me));
        Hand.Tap(UIDataMgr.UIChatRoom, "requests");
        Hand.Tap(UIDataMgr.UIGiftsMakeFriendReceive, "btn_yes");
        TestClient.Settle();
        Assert.Equal("This is over", Scene.FindComponent<Toast>()?.GetComponentInChildren<Text>()?.Content);
        Assert.False(Hand.Shows(UIDataMgr.UIGiftsMakeFriendReceive, "btn_message"));
        Assert.NotEqual(LocalizationManager.GetLocalizationData("let_chat"), Hand.Text(UIDataMgr.UIGiftsMakeFriendReceive, "Panel/plate/Title"));
    }

    [Fact]
    public void Whoever_has_said_yes_among_his_friends_is_not_asked_again_when_he_opens_the_gift()
    {
        TestClient.LogIn();
        Enter();
        var host = (int)RoomMicLogic.Inst.LogicData.GetUserModelByMic(0)!.GetUserId();
        client.Server.Play((FriendGifts gifts) => gifts.Give(host, Me));
        TestApp.Until(static () => GiftsMakeFriendLogic.Inst.LogicData.total == 1);
        HallNet.Inst.AgreeAddFriend(host, new GameHall.PlayerShowInfo { Idx = host });
        TestApp.Until(() => GameData.Inst.IsFriend(host, false));
        Hand.Tap(UIDataMgr.UIChatRoom, "requests");
        Hand.See(UIDataMgr.UIGiftsMakeFriendReceive, "btn_message");
        Assert.False(Hand.Shows(UIDataMgr.UIGiftsMakeFriendReceive, "btn_yes"));
    }

    [Fact]
    public void A_gift_for_whoever_looks_from_room_to_room_waits_until_he_goes_in()
    {
        TestClient.LogIn();
        UIManager.Inst.ShowUIForms(UIDataMgr.UIChatRoomWaterfall);
        TestApp.Until(static () => Room is { roomLogined.Value: true, CurrentPhase: RoomPhaseEnum.Pre });
        client.Server.Play((FriendGifts gifts) => gifts.Give(ComputerPlayers.FirstId, Me));
        TestClient.Settle();
        Assert.Null(Scene.FindComponent<Toast>()?.GetComponentInChildren<Text>()?.Content);
        Hand.Tap(UIDataMgr.UIChatRoomWaterfall, "btnEnter");
        TestApp.Until(static () => GiftsMakeFriendLogic.Inst.LogicData.total == 1);
    }

    [Fact]
    public void A_stranger_is_asked_for_friendship_with_a_gift_and_answers_in_the_room()
    {
        TestClient.LogIn();
        client.LinkPhone();
        client.Server.Play((Purse purse) => purse.Give(Me, "a present", Reason.Welcome, new Amount(GoodsKind.Diamonds, 0, 5000)));
        Enter();
        MicOperateHelper.PlayerCard(Room.GetOnlineUserModelByUid(ben.Id)!, PermissionHelper.KickPermission.None);
        Hand.Tap(UIDataMgr.UIRoomPlayerCard, "m_addFriendsBtn");
        Hand.See(UIDataMgr.UIGiftsMakeFriendRequest, "btn_confirm");
        Hand.Tap(UIDataMgr.UIGiftsMakeFriendRequest, "btn_confirm");
        Wait(() => ben.Next<NotifyAddFriendWithGift>(Pck.ROOMGiftNotifyAddFriend));
        var waiting = Wait(() => ben.Ask<PullAddFriendWithGiftRes>(Pck.ROOMGiftPullAddFriend, new PullAddFriendWithGiftReq()));
        Assert.Equal((1, Me), (waiting.Total, (int)waiting.Datas.Single().userId));
        Assert.Equal(0, Wait(() => ben.Ask<CommitAddFriendWithGiftRes>(Pck.ROOMGiftCommitAddFriend, new CommitAddFriendWithGiftReq { msgId = waiting.Datas[0].msgId })).Total);

        const int Balloon = 80_003;
        var host = RoomMicLogic.Inst.LogicData.GetUserModelByMic(0)!.GetUserId();
        RoomMessageLogic.Inst.RequestSendDiamondGift(false, host, Balloon, 1, 1, GiftTag.TagNormal, null);
        TestApp.Until(() => GiftsMakeFriendLogic.Inst.LogicData.total == 1);
        // The gift waits at the edge of the room, and not behind the sheet's way to his friends.
        TestClient.Settle();
        FriendRequestMarks.SetAllRead();
        UIManager.Inst.ShowUIForms(UIDataMgr.UIRoomMiscEntra);
        Hand.See(UIDataMgr.UIRoomMiscEntra, "btnSocial");
        Assert.False(Hand.Shows(UIDataMgr.UIRoomMiscEntra, "btnSocial/badge"));
        UIManager.Inst.CloseUIForms(UIDataMgr.UIRoomMiscEntra);
        Hand.Tap(UIDataMgr.UIChatRoom, "requests");
        Hand.See(UIDataMgr.UIGiftsMakeFriendReceive, "btn_yes");
        Hand.Tap(UIDataMgr.UIGiftsMakeFriendReceive, "btn_yes");
        TestApp.Until(() => GameData.Inst.IsFriend(host, false) && GiftsMakeFriendLogic.Inst.LogicData.total == 0);
        UIManager.Inst.CloseUIForms(UIDataMgr.UIGiftsMakeFriendReceive);
        Hand.Tap(UIDataMgr.UIChatRoom, "requests");
        Hand.See(UIDataMgr.UICRMsgBox, "messages");
        Hand.Tap(UIDataMgr.UICRMsgBox, "tabs/Tab");
        Hand.See(UIDataMgr.UICRMsgBox, "friends");
        TestApp.Until(() => FriendHelpManager.Inst.Get(host) != null);

        UIManager.Inst.CloseUIForms(UIDataMgr.UICRMsgBox);
        UIManager.Inst.ShowUIForms(UIDataMgr.UICRGiftWall, Room.GetOnlineUserModelByUid(ben.Id)!);
        Hand.Tap(UIDataMgr.UICRGiftWall, "txtNum");
        Hand.See(UIDataMgr.UICRGiftTitleSponsorship, "txtAceName");
        Assert.Equal("×1", Hand.Text(UIDataMgr.UICRGiftTitleSponsorship, "txtAceSendGiftNum"));
        client.AssertNothingFailed();
    }

    [Fact]
    public void Presents_lead_somebody_into_a_room_once_a_day()
    {
        TestClient.LogIn();
        Web.RespRoomGuide? guide = null;
        CRPlazaLogic.RequestRoomGuide(reply => guide = reply);
        TestApp.Until(() => guide != null);
        UIManager.Inst.ShowUIForms(UIDataMgr.UISeduceEnterRoom, guide!);
        Hand.See(UIDataMgr.UISeduceEnterRoom, "btn_confirm");
        Hand.Tap(UIDataMgr.UISeduceEnterRoom, "btn_confirm");
        Hand.See(UIDataMgr.UIBag, "btn_Use");
        Assert.Equal(15, Count(GoodsKind.RoomGifts, Rose));
        guide = null;
        CRPlazaLogic.RequestRoomGuide(reply => guide = reply);
        TestApp.Until(() => guide != null);
        Assert.Equal(Web.RoomGuideType.GuideTypeNone, guide!.Type);
        client.AssertNothingFailed();
    }
}
