using ChatRoom;
using Vorna.Engine;
using Vorna.LocalServer;
using Xclient;
using Pck = Enums.Pck;
using Visitor = Vorna.LocalServer.Tests.RoomClient;

namespace Vorna.Tests;

/// <summary>Gifts, stickers and cards in a room with two people who look at each other.</summary>
public sealed class GiftTests : IDisposable
{
    const long House = 100_001;
    const int Balloon = 80_003, Castle = 80_008, Noble = 100_002;

    /// <summary>Twenty balloons in a row heat the bar up to its end.</summary>
    const int HeatPrize = 400;

    readonly TestClient client = new();
    readonly Visitor ben;

    public GiftTests() => ben = Wait(() => Visitor.Open(client.Server, "device of Ben"));

    public void Dispose()
    {
        ben.Dispose();
        client.Dispose();
    }

    static T Wait<T>(Func<Task<T>> ask) => Task.Run(ask).GetAwaiter().GetResult();

    static RoomData Room => RoomLogic.Inst.LogicData;
    static RoomGiftData Gifts => RoomGiftLogic.Inst.LogicData;
    static RoomMicData Seats => RoomMicLogic.Inst.LogicData;
    static int Me => PlayerData.Inst.id;

    ClientUserModel Ben => Room.GetOnlineUserModelByUid(ben.Id)!;

    void Meet(long room = House)
    {
        if (!PlayerData.Inst.IsLogined)
            TestClient.LogIn();
        UIHelper.EnterChatRoom(room);
        TestApp.Until(() => Room.roomLogined.Value && UIManager.Inst.ExistUI(UIDataMgr.UIChatRoom));
        Wait(() => ben.Ask<LogInRes>(Pck.RoomLogin, new LogInReq { roomId = room }));
        TestApp.Until(() => Room.GetOnlineUserModelByUid(ben.Id) != null);
    }

    void LetBenRunTheRoom() => client.Server.Play((LocalServer.Rooms rooms) => rooms.GuestOf(ben.Id)!.Role = RoomRole.Owner);

    void MeetInOwnRoom()
    {
        TestClient.LogIn();
        Meet(Door.Furnish());
    }

    [Fact]
    public void The_picture_of_a_gift_that_comes_late_is_not_seen_on_the_next_one()
    {
        using var pictures = new PictureServer();
        Meet();
        var (cell, other) = (MakeCell(), MakeCell());
        other.SetInfo(new Web.Prop { Id = Balloon }, GiftTabType.Common, null);
        TestApp.Until(() => PictureOf(other) != null);
        cell.SetInfo(new Web.Prop { Id = 80_999, Icon = pictures.AddPicture("/late.png", 40, 40) }, GiftTabType.Common, null);
        TestApp.Until(() => pictures.Asked.Count > 0);
        cell.SetInfo(new Web.Prop { Id = Balloon }, GiftTabType.Common, null);
        TestClient.Settle();
        Assert.Same(PictureOf(other), PictureOf(cell));

        static CRGfitItem MakeCell() => Templates.Create("Blueprints/UI/Room/Gifts/Gift", Scene.Current.Root)!.GetComponent<CRGfitItem>()!;

        static Texture? PictureOf(CRGfitItem cell) => cell.Node.Find("m_imgGift")!.GetComponent<RawImage>()!.Texture;
    }

    /// <summary>His bag knows no clubs, so that only the room can tell him.</summary>
    [Theory]
    [InlineData(80_041, "This needs a higher club level")]
    [InlineData(80_051, "This needs a higher royal level")]
    public void Whoever_may_not_give_what_he_has_in_his_bag_reads_what_it_takes(int gift, string reason)
    {
        Meet();
        client.LinkPhone();
        RoomMessageLogic.Inst.RequestSendDiamondGift(false, ben.Id, gift, 1, 0, default, null, GiftSrc.GiftBackpack);
        TestApp.Until(() => Scene.FindComponent<Toast>()?.GetComponentInChildren<Text>()?.Content == reason);
    }

    [Fact]
    public void The_gifts_are_there_again_after_the_shop_and_members_find_their_club_beside_its_gifts()
    {
        Meet();
        Room.userModel.Value!.memberLevel = 3;
        UIManager.Inst.ShowUIForms(UIDataMgr.UICRGifts, null);
        Hand.Tap(UIDataMgr.UICRGifts, "btn_charge");
        Hand.Tap(UIDataMgr.UIStoreNew, "Panel/Close");
        Hand.Tap(UIDataMgr.UICRGifts, "tab_club");
        Hand.See(UIDataMgr.UICRGifts, "clubMemberNode");
        TestApp.Run(0.5);
        Hand.Draw("member");
        Hand.Tap(UIDataMgr.UICRGifts, "clubMemberNode");
        TestApp.Until(static () => UIManager.Inst.ExistUI(UIDataMgr.UIMemberTeam));
    }

    [Fact]
    public void Money_that_comes_in_flies_to_the_balance_beside_the_gifts()
    {
        Meet();
        UIManager.Inst.ShowUIForms(UIDataMgr.UICRGifts, null);
        TestApp.Until(static () => Gifts.GetCurTabSelProp() != null);
        // An answer that is still on its way could bring the new balance before it is told, or choose another gift; so could what the hall tells a second after each change.
        TestApp.Run(1.5);
        var isCoins = Gifts.GetCurTabSelProp()!.GiftType == 1;
        var before = Hand.Text(UIDataMgr.UICRGifts, "m_txtMoney");
        client.Server.Play((Purse purse) => purse.Give(Me, "found", Reason.RoomSalary, isCoins ? Amount.Coins(500) : Amount.Diamonds(500)));
        TestApp.Until(static () => Hand.Shows(UIDataMgr.UICRGifts, "added"));
        Assert.Equal(("+500", before), (Hand.Text(UIDataMgr.UICRGifts, "added"), Hand.Text(UIDataMgr.UICRGifts, "m_txtMoney")));
        Hand.Draw("money");
        TestApp.Until(static () => !Hand.Shows(UIDataMgr.UICRGifts, "added"));
        Assert.NotEqual(before, Hand.Text(UIDataMgr.UICRGifts, "m_txtMoney"));
    }

    [Fact]
    public void The_balance_is_that_of_the_chosen_gift_also_while_money_of_the_other_kind_comes_in()
    {
        Meet();
        UIManager.Inst.ShowUIForms(UIDataMgr.UICRGifts, null);
        TestApp.Until(static () => Gifts.GetCurTabSelProp() != null);
        Choose(forCoins: 1);
        PlayerData.Inst.wallet.OnMoneyAdd.Invoke(SampleCurrencyBalanceType.Coin, 500);
        Choose(forCoins: 0);
        Assert.Equal($"{PlayerData.Inst.diamond:N0}", Hand.Text(UIDataMgr.UICRGifts, "m_txtMoney"));
        Assert.False(Hand.Shows(UIDataMgr.UICRGifts, "added"));

        static void Choose(int forCoins) => Gifts.SetCurrentSelectProp(Gifts.roomGifts.Value!.GetGifts(GiftTabType.All)!.First(gift => gift.GiftType == forCoins));
    }

    /// <summary>The room is asked for them when he comes in, and once more by the window.</summary>
    [Fact]
    public void Whoever_has_chosen_a_gift_keeps_it_when_their_list_comes_once_more()
    {
        Meet();
        TestClient.Settle();
        var known = Gifts.roomGifts.Value!;
        Gifts.ResetSelProp();
        Gifts.roomGifts.SilentValue = null;
        client.Server.Play(static (LateAnswers late) => late.Hold(RoomApiProtocal.RoomProp));
        UIManager.Inst.ShowUIForms(UIDataMgr.UICRGifts, null);
        FrameContext.Post(() => Gifts.Renew(known));
        TestApp.Until(static () => Gifts.GetCurTabSelProp() != null, TestApp.Standstill);
        // He may just be tapping there, and has not chosen the first one.
        Assert.True(Surprise.IsAt(Hand.Part(UIDataMgr.UICRGifts, "btn_send")));

        var chosen = known.GetGifts(GiftTabType.All)![3];
        Gifts.SetCurrentSelectProp(chosen);
        client.Server.Play(static (LateAnswers late) => late.Release(RoomApiProtocal.RoomProp));
        TestApp.Until(() => Gifts.roomGifts.Value != known, TestApp.Standstill);
        TestClient.Settle();
        Assert.Equal(chosen.Id, Gifts.GetCurTabSelProp()?.Id);
    }

    [Fact]
    public void A_tap_on_a_gift_chooses_none_that_has_just_come_to_its_place()
    {
        Meet();
        UIManager.Inst.ShowUIForms(UIDataMgr.UICRGifts, null);
        TestApp.Until(static () => Gifts.GetCurTabSelProp() != null);
        TestClient.Settle();
        TestApp.Run(1);
        var first = Scene.FindComponent<CRGfitItem>()!.Node;
        FrameContext.Post(static () =>
        {
            Gifts.roomGifts.Value!.GetGifts(GiftTabType.All)!.RemoveAt(0);
            Gifts.roomGifts.ForceUpdate();
        });
        TestApp.Run(0.1);
        Assert.True(Surprise.IsAt(first));
    }

    [Fact]
    public void What_was_given_last_stands_first_with_its_own_name()
    {
        Meet();
        UIManager.Inst.ShowUIForms(UIDataMgr.UICRGifts, null);
        TestApp.Until(static () => Gifts.roomGifts.Value is { HasData: true });
        foreach (var gift in Gifts.roomGifts.Value!.GetGifts(GiftTabType.All)!.Take(2).ToArray())
        {
            UIManager.Inst.CloseUIForms(UIDataMgr.UICRGifts);
            TestApp.Run(0.5);
            Gifts.CommonRecord(gift.Id);
            UIManager.Inst.ShowUIForms(UIDataMgr.UICRGifts, null);
            TestApp.Run(0.5);
            Assert.Equal(gift.Name, Hand.Text(UIDataMgr.UICRGifts, "focusScroller/txtPropName"));
        }
    }

    [Fact]
    public void The_gift_that_is_too_dear_waits_for_whoever_buys_diamonds_first()
    {
        Meet();
        client.LinkPhone();
        OpenGifts();
        Gifts.SetCurrentSelectProp(Gifts.GetPropById(Balloon)!);
        Gifts.SetReceiveUser(Ben);
        Hand.Tap(UIDataMgr.UICRGifts, "btn_send");
        Hand.Tap(UIDataMgr.UITripleMsgBox, "btn_ok");
        Hand.Tap(UIDataMgr.UIStoreNew, "Panel/Close");
        Hand.See(UIDataMgr.UICRGifts, "btn_send");
        Assert.Equal(Balloon, Gifts.GetCurTabSelProp()?.Id);
        client.AssertNothingFailed();
    }

    [Fact]
    public void A_gift_for_somebody_who_leaves_while_its_giver_is_in_the_shop_is_for_nobody_then()
    {
        Meet();
        OpenGifts();
        Gifts.SetReceiveUser(Ben);
        Hand.Tap(UIDataMgr.UICRGifts, "btn_charge");
        Hand.See(UIDataMgr.UIStoreNew, "Panel/Close");
        Wait(() => ben.Ask<LogOutRes>(Pck.RoomLogout, new LogOutReq()));
        TestApp.Until(() => !Room.CheckUserOnline(ben.Id));
        Hand.Tap(UIDataMgr.UIStoreNew, "Panel/Close");
        Hand.See(UIDataMgr.UICRGifts, "btn_send");
        TestClient.Settle();
        Assert.Null(Gifts.m_sendToUser);
        client.AssertNothingFailed();
    }

    [Fact]
    public void Whoever_is_sent_out_of_the_room_while_he_is_in_the_shop_finds_no_gifts_behind_it()
    {
        Meet();
        UIManager.Inst.ShowUIForms(UIDataMgr.UICRGifts, null);
        Hand.Tap(UIDataMgr.UICRGifts, "btn_charge");
        Hand.See(UIDataMgr.UIStoreNew, "Panel/Close");
        LetBenRunTheRoom();
        Wait(() => ben.AskForCode(Pck.RoomKick, new RoomUserKickReq { userId = Me }));
        Hand.Tap(UIDataMgr.UIMsgBox, "btn_ok");
        Hand.Tap(UIDataMgr.UIStoreNew, "Panel/Close");
        TestApp.Run(0.5);
        Assert.False(UIManager.Inst.ExistUI(UIDataMgr.UICRGifts));
        client.AssertNothingFailed();
    }

    [Fact]
    public void A_guest_who_is_invited_to_the_club_belongs_to_it_once_he_has_linked_his_phone()
    {
        Meet();
        LetBenRunTheRoom();
        Wait(() => ben.AskForCode(Pck.RoomMemberInvite, new RoomMemberInviteReq { userId = Me }));
        Hand.Tap(UIDataMgr.UIMsgBox, "btn_ok");
        Hand.See(UIDataMgr.UIFaceBookLogin, "Tip");
        client.LinkPhone();
        EventManager.Inst.OnAccountBind.Invoke();
        TestApp.Until(static () => Room.userModel.Value!.GetUserRole() == RoomEnum.UserRoleEnum.Member);
        client.AssertNothingFailed();
    }

    [Fact]
    public void The_card_of_somebody_without_a_seat_shows_where_he_is_from()
    {
        Meet();
        var country = PlayerData.Inst.countryDatas.First(static country => country.id > 1);
        client.Server.Play((Accounts accounts) => accounts.SetCountry(ben.Id, country.id));
        MicOperateHelper.PlayerCard(Ben, PermissionHelper.KickPermission.None);
        Hand.See(UIDataMgr.UIRoomPlayerCard, "flag");
        var wanted = new Node("flag").AddComponent<Image>();
        AssetLoader.GetCountryPic(country.flagUrl, wanted);
        TestApp.Until(() => Hand.Part(UIDataMgr.UIRoomPlayerCard, "flag")!.GetComponent<Image>()!.Sprite == wanted.Sprite);
    }

    [Fact]
    public void Whoever_comes_again_begins_without_hearts()
    {
        MeetInOwnRoom();
        client.LinkPhone();
        client.Server.Play((Purse purse) => purse.Give(Me, "a present", Reason.Welcome, new Amount(GoodsKind.Diamonds, 0, 1000)));
        ben.SitDown();
        RoomMessageLogic.Inst.RequestSendDiamondGift(false, ben.Id, Balloon, 1, 1, GiftTag.TagNormal, null);
        TestClient.Settle();
        Assert.True(Ben.GiftScore > 0);
        Wait(() => ben.Ask<LogOutRes>(Pck.RoomLogout, new LogOutReq()));
        TestApp.Until(() => RoomMicLogic.Inst.LogicData.GetUserModelByUid(ben.Id) == null);
        Meet(Room.roomId);
        ben.SitDown();
        Assert.Equal(0, Ben.GiftScore);
    }

    [Fact]
    public void Whoever_was_away_for_long_sees_on_his_seat_the_hearts_that_the_others_see()
    {
        Meet();
        client.LinkPhone();
        Seating.SitDown();
        client.Server.Play((LocalServer.Rooms rooms) =>
        {
            var guest = rooms.GuestOf(Me)!;
            guest.GiftScore = 50;
            guest.Hear(new NotifyUpdateGiftScore { userId = Me, Score = 50 });
            return guest;
        });
        TestApp.Until(static () => Seats.GetMyUserModel()?.GiftScore == 50);
        RoomNet.Inst.Disconnet();
        TestApp.Until(() => !Room.roomLogined.Value && client.Server.Play(static (LocalServer.Rooms rooms) => rooms.GuestOf(Me)!.Connection) == null);
        client.Server.Advance(TimeSpan.FromMinutes(2));
        RoomNet.Inst.StartConnect();
        TestApp.Until(static () => Room.roomLogined.Value, TestApp.Standstill);
        Assert.Null(Seats.GetMyUserModel());
        Seating.SitDown();
        Assert.Equal((0, 0), (Seats.GetMyUserModel()!.GiftScore, client.Server.Play((LocalServer.Rooms rooms) => rooms.GuestOf(Me)!.GiftScore)));
    }

    static void OpenGifts()
    {
        Hand.Tap(UIDataMgr.UIChatRoom, "gifts");
        TestApp.Until(() => Gifts.roomGifts.Value is { HasData: true });
        Hand.See(UIDataMgr.UICRGifts, "btn_send");
    }

    [Fact]
    public void The_gift_of_the_week_names_who_has_given_most_of_it_since_Monday()
    {
        const int rocket = 80_006;
        TestClient.LogIn();
        var gift = client.Server.Play((GoodsCatalogue goods) => goods.Find(GoodsKind.RoomGifts, rocket))!;
        client.Server.Play((GiftWalls walls) => walls.Add((int)ben.Id, Me, gift, 5));
        client.Server.Advance(TimeSpan.FromDays(7));
        Meet();
        client.Server.Play((GiftWalls walls) => walls.Add(Me, (int)ben.Id, gift, 3));
        RoomGiftLogic.Inst.GetPropList();
        TestApp.Until(() => Gifts.GetPropById(rocket)?.IsWeekstarPopup == true);
        OpenGifts();
        Gifts.SetCurrentSelectProp(Gifts.GetPropById(rocket)!);
        TestApp.Until(() => Names().Any(static names => names.Find("star")!.AnchoredPosition.Y == 0));
        Hand.See(UIDataMgr.UICRGifts, "focusScroller");
        Assert.Equal(Ben.GetName(), Names().Single().FindBelow("txtUserName")!.GetComponent<Text>()!.Content);
        client.AssertNothingFailed();

        static IEnumerable<Node> Names() => UIManager.Inst.GetUI(UIDataMgr.UICRGifts)!.Node.GetComponentsInChildren<AutoScrollNameInfo>().Select(static names => names.Node);
    }

    [Fact]
    public void Everybody_on_the_seats_can_get_the_same_and_what_one_gets_moves_on_his_seat()
    {
        const int rose = 80_001;
        Meet();
        client.LinkPhone();
        ben.SitDown();
        TestApp.Until(() => RoomMicLogic.Inst.LogicData.GetUserModelByUid(ben.Id) != null && RoomData.OthersSeated > 1);
        OpenGifts();
        Gifts.SetCurrentSelectProp(rose);
        Hand.Tap(UIDataMgr.UICRGifts, "receiveUserNode");
        Hand.Tap(UIDataMgr.UICRGifts, "m_all");
        Hand.See(UIDataMgr.UICRGifts, "send_all");
        var (before, seated) = (PlayerData.Inst.gold, RoomData.OthersSeated);
        Hand.Tap(UIDataMgr.UICRGifts, "btn_send");
        Assert.Equal((Me, rose), Wait(() => ben.Next<NotifyBatchSendCoinGift>(Pck.RoomNoticeBatchCoinGift)) is var notice ? ((int)notice.User.Userid, (int)notice.Gift.Id) : default);
        TestApp.Until(() => PlayerData.Inst.gold == before - 10 * seated);

        Gifts.SetReceiveUser(Ben);
        Hand.Tap(UIDataMgr.UICRGifts, "btn_send");
        Hand.See(UIDataMgr.UIChatRoom, "gift/figure");
        client.AssertNothingFailed();
    }

    [Fact]
    public void What_everybody_on_the_seats_costs_stands_beside_the_number_and_follows_the_seats()
    {
        const int unicorn = 80_007, price = 2000;
        Meet();
        client.LinkPhone();
        ben.SitDown();
        TestApp.Until(() => Seats.GetUserModelByUid(ben.Id) != null && RoomData.OthersSeated > 1);
        OpenGifts();
        Gifts.SetCurrentSelectProp(unicorn);
        Gifts.SetReceiveUser(Ben);
        Hand.See(UIDataMgr.UICRGifts, "btn_send");
        Assert.False(Hand.Shows(UIDataMgr.UICRGifts, "text_total"));
        Hand.Tap(UIDataMgr.UICRGifts, "receiveUserNode");
        Hand.Tap(UIDataMgr.UICRGifts, "m_all");
        Assert.Equal(Total(1), Shown());
        Hand.Draw("for-everybody");
        Hand.Tap(UIDataMgr.UICRGifts, "btn_select_num");
        Hand.Tap(UIDataMgr.UICRGifts, "10");
        Assert.Equal(Total(10), Shown());
        Hand.Draw("ten-for-everybody");
        var seated = RoomData.OthersSeated;
        Seats.OnNoticeMicDown(ben.Id);
        Assert.Equal((seated - 1, Total(10)), (RoomData.OthersSeated, Shown()));

        // One of them he could pay, but not all.
        Assert.InRange(PlayerData.Inst.gold, price, 10 * price * RoomData.OthersSeated - 1);
        Hand.Tap(UIDataMgr.UICRGifts, "btn_send");
        Hand.See(UIDataMgr.UIQuickBuy, "Panel");

        static string Total(int count) => $"{count * price * RoomData.OthersSeated:N0}";
        static string Shown() => Hand.Text(UIDataMgr.UICRGifts, "text_total");
    }

    /// <param name="isSeen">Before he taps. Else the news comes while his gift is on its way.</param>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Whoever_gives_everybody_something_just_when_one_more_sits_down_pays_nothing_that_he_hasnt_read(bool isSeen)
    {
        const int rose = 80_001;
        using var cleo = Wait(() => Visitor.Open(client.Server, "device of Cleo"));
        Meet();
        client.LinkPhone();
        Wait(() => cleo.Ask<LogInRes>(Pck.RoomLogin, new LogInReq { roomId = House }));
        ben.SitDown();
        TestApp.Until(static () => RoomData.OthersSeated > 1);
        OpenGifts();
        Gifts.SetCurrentSelectProp(rose);
        Hand.Tap(UIDataMgr.UICRGifts, "receiveUserNode");
        Hand.Tap(UIDataMgr.UICRGifts, "m_all");
        TestApp.Run(1);
        var (coins, free, read) = (Coins(), Seating.Free, Gifts.CostOf(Gifts.GetCurTabSelProp()!));
        var sitsDown = Task.Run(() => cleo.Ask<MicUpRes>(Pck.RoomMicUp, new MicUpReq { micOrder = free }));
        if (isSeen)
            TestApp.Until(() => Seats.GetUserModelByUid(cleo.Id) != null);
        else
            SpinWait.SpinUntil(() => sitsDown.IsCompleted);
        Pointer.Tap(Send!.Node.LocalToWorld(Send.Node.Rect.Centre));
        TestClient.Settle();
        Assert.Equal(isSeen ? coins : coins - read, Coins());
        if (!isSeen)
            return;
        Hand.Tap(UIDataMgr.UICRGifts, "btn_send");
        TestApp.Until(() => Coins() < coins);

        long Coins() => client.Server.Play((Purse purse) => purse.BalanceOf(Me).Coins);
    }

    [Fact]
    public void Whoever_has_chosen_many_for_one_begins_with_a_single_one_for_somebody_else()
    {
        using var cleo = Wait(() => Visitor.Open(client.Server, "device of Cleo"));
        Meet();
        Wait(() => cleo.Ask<LogInRes>(Pck.RoomLogin, new LogInReq { roomId = House }));
        TestApp.Until(() => Room.GetOnlineUserModelByUid(cleo.Id) != null);
        Open(Ben);
        Gifts.SetSendCount(99);
        Open(Ben);
        Assert.Equal("×99", Hand.Text(UIDataMgr.UICRGifts, "text_select_num"));
        Open(Room.GetOnlineUserModelByUid(cleo.Id)!);
        Assert.Equal(("×1", 1), (Hand.Text(UIDataMgr.UICRGifts, "text_select_num"), Gifts.sendCount));

        static void Open(ClientUserModel to)
        {
            UIManager.Inst.CloseUIForms(UIDataMgr.UICRGifts);
            TestApp.Run(1);
            UIManager.Inst.ShowUIForms(UIDataMgr.UICRGifts, new CRGiftsData(1, to, Balloon));
            TestApp.Until(static () => Gifts.GetCurTabSelProp()?.Id == Balloon);
        }
    }

    [Theory]
    [InlineData(5)]
    [InlineData(9999)]
    public void What_a_lucky_gift_has_won_hides_neither_how_many_there_are_nor_goes_beyond_the_edge(int count)
    {
        Meet();
        TestApp.Until(static () => Gifts.roomGifts.Value is { HasData: true });
        var (giver, getter) = (new UserTinyModel { Userid = ben.Id, Name = "Ben" }, new UserTinyModel { Userid = Me, Name = "Me" });
        RoomMessageLogic.Inst.LogicData.OnNoticeSendGift(new NotifySendGift { Gift = new GiftView { Id = Balloon, Num = count }, Room = new RoomView { Roomid = House }, User = giver, toUser = getter, lotteryAmounts = [200_000], Combo = 1, gameSeat = -1 });
        // Guests give something too.
        RoomMessageGiftBroadcastItem? Banner() => UIManager.Inst.GetUI(UIDataMgr.UIChatRoom)!.Node.GetComponentsInChildren<RoomMessageGiftBroadcastItem>()
            .FirstOrDefault(banner => banner.Node.FindBelow("win")!.ActiveSelf && banner.Node.FindBelow("number")!.GetComponent<Text>()!.Content == $"×{count}");
        TestApp.Until(() => Banner() != null);
        var (number, win) = (Banner()!.Node.FindBelow("number")!, Banner()!.Node.FindBelow("win")!);
        TestApp.Run(0.3);
        Hand.Draw($"won-{count}");
        Assert.True(win.AnchoredPosition.X > number.AnchoredPosition.X + number.GetComponent<Text>()!.PreferredWidth);
        Assert.All(win.WorldCorners(), static corner => Assert.InRange(corner.X, -540, 540));
        // Only what the player himself has won bursts out of the banner.
        Assert.False(Banner()!.GetComponentInChildren<Particles>()!.IsPlaying);
    }

    [Theory]
    [InlineData("Curious Rabbit", true)]
    [InlineData("WWWWWWWWWWWWWWWWWWWW", false)]
    public void Who_gets_a_gift_is_named_in_full_on_its_banner_where_there_is_room_for_it(string name, bool isWhole)
    {
        Meet();
        TestApp.Until(static () => Gifts.roomGifts.Value is { HasData: true });
        var (giver, getter) = (new UserTinyModel { Userid = ben.Id, Name = "Ben" }, new UserTinyModel { Userid = Me, Name = name });
        RoomMessageLogic.Inst.LogicData.OnNoticeSendGift(new NotifySendGift { Gift = new GiftView { Id = Balloon, Num = 1 }, Room = new RoomView { Roomid = House }, User = giver, toUser = getter, gameSeat = -1 });
        Text? Receiver() => UIManager.Inst.GetUI(UIDataMgr.UIChatRoom)!.Node.GetComponentsInChildren<RoomMessageGiftBroadcastItem>()
            .Select(static banner => banner.Node.FindBelow("receiver")!.GetComponent<Text>()!).FirstOrDefault(text => text.Content.Contains(name[..4]));
        TestApp.Until(() => Receiver() != null);
        Assert.Equal(isWhole, Receiver()!.Content.Contains(name));
        Assert.True(Receiver()!.Node.AnchoredPosition.X + Receiver()!.PreferredWidth <= Receiver()!.Node.Parent!.FindBelow("picture")!.AnchoredPosition.X);
    }

    static VideoSurface? Film => UIManager.Inst.GetUI(UIDataMgr.UICRGifts)!.Node.GetComponentsInChildren<GiftVideoPlayer>().FirstOrDefault()?.GetComponentInChildren<VideoSurface>();

    [Fact]
    public void The_panel_shows_the_gift_that_it_is_opened_on_also_the_second_time()
    {
        Meet();
        TestApp.Until(static () => Gifts.roomGifts.Value is { HasData: true });
        foreach (var gift in (long[])[Gifts.roomGifts.Value!.GetGifts(GiftTabType.All)![^1].Id, Balloon])
        {
            UIManager.Inst.ShowUIForms(UIDataMgr.UICRGifts, new CRGiftsData(1, Ben, gift));
            Hand.See(UIDataMgr.UICRGifts, "btn_send");
            Assert.Contains(UIManager.Inst.GetUI(UIDataMgr.UICRGifts)!.Node.GetComponentsInChildren<CRGfitItem>(), cell => cell.m_prop?.Id == gift && Pointer.Reaches(cell.Node));
            UIManager.Inst.CloseUIForms(UIDataMgr.UICRGifts);
            TestApp.Run(0.5);
        }
    }

    [Fact]
    public void Whoever_opens_the_gifts_again_sees_which_one_is_chosen()
    {
        Meet();
        TestApp.Until(static () => Gifts.roomGifts.Value is { HasData: true });
        UIManager.Inst.ShowUIForms(UIDataMgr.UICRGifts, null);
        Hand.See(UIDataMgr.UICRGifts, "btn_send");
        var chosen = Gifts.GetCurTabSelProp();
        Assert.True(IsSeen());
        var list = Cells().First().Node.GetComponentInParent<List>()!.Node;
        Pointer.Wheel(list.LocalToWorld(list.Rect.Centre), new(0, -20));
        TestApp.Run(1);
        Assert.False(IsSeen());
        UIManager.Inst.CloseUIForms(UIDataMgr.UICRGifts);
        TestApp.Run(0.5);
        UIManager.Inst.ShowUIForms(UIDataMgr.UICRGifts, null);
        Hand.See(UIDataMgr.UICRGifts, "btn_send");
        Assert.Equal((chosen, true), (Gifts.GetCurTabSelProp(), IsSeen()));

        bool IsSeen() => Cells().Any(cell => cell.m_prop?.Id == chosen!.Id && Pointer.Reaches(cell.Node));
        static IEnumerable<CRGfitItem> Cells() => UIManager.Inst.GetUI(UIDataMgr.UICRGifts)!.Node.GetComponentsInChildren<CRGfitItem>();
    }

    [Fact]
    public void A_new_gift_says_so_where_it_is_given()
    {
        const int teddy = 80_028;
        Meet();
        TestApp.Until(static () => Gifts.roomGifts.Value is { HasData: true });
        UIManager.Inst.ShowUIForms(UIDataMgr.UICRGifts, new CRGiftsData(1, Ben, teddy));
        Hand.See(UIDataMgr.UICRGifts, "btn_send");
        var labels = UIManager.Inst.GetUI(UIDataMgr.UICRGifts)!.Node.GetComponentsInChildren<CRGfitItem>().Select(static cell => (cell.m_prop?.Id, Label: cell.Node.Find("m_label")!)).ToArray();
        Assert.Equal(teddy, Assert.Single(labels, static cell => cell.Label.ActiveInHierarchy && cell.Label.FindBelow("text")!.GetComponent<Text>()!.Content == "New").Id);
        Hand.Draw("new-gift");
    }

    [Fact]
    public void What_is_said_about_a_gift_goes_when_the_wheel_brings_another_one_there()
    {
        const int castle = 80_008;
        Meet();
        OpenGifts();
        Hand.Tap(static () => UIManager.Inst.GetUI(UIDataMgr.UICRGifts)!.Node.GetComponentsInChildren<CRGfitItem>().FirstOrDefault(static cell => cell.m_prop?.Id == castle)?.Node);
        TestApp.Run(0.5);
        Hand.Draw("said-about-gift");
        Assert.True(Hand.Shows(UIDataMgr.UICRGifts, "bubble"));
        var gifts = Hand.Part(UIDataMgr.UICRGifts, "page_all/all")!;
        Pointer.Wheel(gifts.LocalToWorld(gifts.Rect.Centre), new(0, -1));
        TestApp.Run(0.5);
        Assert.False(Hand.Shows(UIDataMgr.UICRGifts, "bubble"));
    }

    [Fact]
    public void Gifts_that_a_hand_has_moved_are_back_when_he_taps_beside_them()
    {
        Meet();
        OpenGifts();
        var list = Hand.Part(UIDataMgr.UICRGifts, "page_all/all")!.GetComponent<ScrollView>()!.Content!;
        // First the sheet stands.
        Assert.False(Hand.Shows(UIDataMgr.UICRGifts, "newGiftGuide/hand"));
        TestApp.Until(() => Hand.Shows(UIDataMgr.UICRGifts, "newGiftGuide/hand") && list.AnchoredPosition.Y > 50);
        Pointer.Tap(Hand.Part(UIDataMgr.UICRGifts, "receiveUserNode")!);
        TestApp.Run(0.5);
        Assert.Equal(0, list.AnchoredPosition.Y);
    }

    [Fact]
    public void The_film_of_the_chosen_gift_runs_again_when_the_panel_is_opened_again()
    {
        Meet();
        OpenGifts();
        Gifts.SetCurrentSelectProp(Balloon);
        TestApp.Until(static () => Film is { IsPlaying: true, Color.Alpha: > 0 });
        UIManager.Inst.CloseUIForms(UIDataMgr.UICRGifts);
        TestApp.Run(1);
        OpenGifts();
        TestApp.Until(static () => Film is { IsPlaying: true, Color.Alpha: > 0 });
    }

    [Fact]
    public void The_film_of_a_gift_that_was_given_last_runs_among_all_gifts_too()
    {
        Meet();
        OpenGifts();
        Gifts.SetCurrentSelectProp(Balloon);
        Gifts.CommonRecord(Balloon);
        UIManager.Inst.CloseUIForms(UIDataMgr.UICRGifts);
        TestApp.Run(1);
        OpenGifts();
        foreach (var gift in (int[])[80_001, Balloon])
        {
            Gifts.SetCurrentSelectProp(gift);
            TestApp.Run(0.5);
        }
        TestApp.Until(static () => Runs("page_recent/recentFilm"));
        Hand.Tap(UIDataMgr.UICRGifts, "tab_all");
        TestApp.Until(static () => Runs("page_all/allFilm"));

        static bool Runs(string film) => Hand.Part(UIDataMgr.UICRGifts, $"{film}/mediaPlayer")?.GetComponent<VideoSurface>() is { IsPlaying: true, Color.Alpha: > 0 };
    }

    [Fact]
    public void A_gift_that_many_give_together_shows_what_it_becomes()
    {
        const int CastleForAll = 80033;
        Meet();
        OpenGifts();
        Hand.Part(UIDataMgr.UICRGifts, "page_all/all")!.GetComponent<List>()!.MoveToEnd();
        Gifts.SetCurrentSelectProp(CastleForAll);
        TestApp.Until(static () => Film is { IsPlaying: true, Color.Alpha: > 0 });
        TestApp.Run(1);
        Hand.Draw("together");
        client.AssertNothingFailed(LogType.Exception, LogType.Warning);
    }

    [Fact]
    public void The_sheet_goes_aside_while_the_giver_sees_his_great_gift()
    {
        Meet();
        client.LinkPhone();
        client.Server.Play((Purse purse) => purse.Give(Me, "a present", Reason.Welcome, new Amount(GoodsKind.Diamonds, 0, 1000)));
        OpenGifts();
        Gifts.SetCurrentSelectProp(Balloon);
        Gifts.SetReceiveUser(Ben);
        // Over its picture its film goes round.
        TestApp.Until(static () => Film is { IsPlaying: true, Color.Alpha: > 0 });
        TestApp.Run(10);
        Assert.True(Film is { IsPlaying: true, Color.Alpha: > 0 });
        var sheet = Hand.Part(UIDataMgr.UICRGifts, "Panel")!;
        var place = sheet.AnchoredPosition.Y;
        Hand.Tap(UIDataMgr.UICRGifts, "btn_send");
        TestApp.Until(() => sheet.AnchoredPosition.Y <= -sheet.Size.Y);
        TestApp.Run(0.3);
        Hand.Draw("great-gift");
        // The bar that grows hot with his gifts stands over the sheet.
        var heat = Hand.Part(UIDataMgr.UIGiftHeat, "Panel")!;
        Assert.InRange(heat.AnchoredPosition.Y, float.MinValue, -heat.Size.Y);
        TestApp.Until(() => sheet.AnchoredPosition.Y == place);
        client.AssertNothingFailed();
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_sheet_that_is_closed_just_when_the_giver_sees_his_gift_or_has_seen_it_goes(bool begins)
    {
        Meet();
        OpenGifts();
        var (window, sheet) = (UIManager.Inst.GetUI(UIDataMgr.UICRGifts)!.Node, Hand.Part(UIDataMgr.UICRGifts, "Panel")!);
        var place = sheet.AnchoredPosition.Y;
        EventManager.Inst.OwnGiftFilm.Invoke(!begins);
        TestApp.Run(0.5);
        UIManager.Inst.CloseUIForms(UIDataMgr.UICRGifts);
        TestApp.Run(0.05);
        EventManager.Inst.OwnGiftFilm.Invoke(begins);
        TestApp.Run(0.5);
        Assert.False(window.ActiveSelf);

        // It stands where it belongs, also when he opens it at such a moment.
        UIManager.Inst.ShowUIForms(UIDataMgr.UICRGifts, null);
        TestApp.Run(0.05);
        EventManager.Inst.OwnGiftFilm.Invoke(true);
        TestApp.Run(0.5);
        EventManager.Inst.OwnGiftFilm.Invoke(false);
        TestApp.Run(0.5);
        Assert.Equal(place, sheet.AnchoredPosition.Y);
        client.AssertNothingFailed();
    }

    [Fact]
    public void The_pages_of_the_gifts_glide_on_when_the_finger_lets_go()
    {
        const float page = 1080;
        Meet();
        UIManager.Inst.ShowUIForms(UIDataMgr.UICRGifts, null);
        Hand.See(UIDataMgr.UICRGifts, "horizontalPageScroller");
        var view = Hand.Part(UIDataMgr.UICRGifts, "horizontalPageScroller")!.GetComponent<ScrollView>()!;
        Assert.Equal(page, view.Offset.X, 1f);
        Hand.Drag(view.Node.LocalToWorld(view.Node.Rect.Centre), new(600, 0));
        TestApp.Run(0.04);
        Assert.InRange(view.Offset.X, 50, page - 500);
        TestApp.Run(0.6);
        Assert.Equal(0, view.Offset.X, 5f);
    }

    [Theory]
    [InlineData(GameLanguageId.English)]
    [InlineData(GameLanguageId.Arabic)]
    public void The_diamonds_of_a_hot_bar_are_seen_on_their_whole_way(GameLanguageId language)
    {
        Meet();
        LanguageManager.Inst.UpdateLanguage(language);
        UIManager.Inst.ShowUIForms(UIDataMgr.UICRGifts, null);
        UIManager.Inst.ShowUIForms(UIDataMgr.UIGiftHeat);
        Hand.See(UIDataMgr.UIGiftHeat, "m_Image");
        var won = UIManager.Inst.GetUI(UIDataMgr.UIGiftHeat)!.Node.FindBelow("m_WinEffect")!;
        EventManager.Inst.OnGiftHeatWin.Invoke();
        var farthest = 0f;
        for (var moment = 0; moment < 20; moment++)
        {
            TestApp.Run(0.05);
            farthest = Math.Max(farthest, Math.Abs(won.Position.X) + won.Size.X / 2);
        }
        Assert.InRange(farthest, 1, 540);
    }

    [Fact]
    public void What_was_given_in_the_last_room_is_not_seen_in_the_next()
    {
        Meet();
        TestApp.Until(static () => Gifts.roomGifts.Value != null);
        var (giver, balloon) = (client.Server.Play((LocalServer.Rooms rooms) => rooms.GuestOf(ben.Id)!), client.Server.Play((GoodsCatalogue goods) => goods.Find(GoodsKind.RoomGifts, Balloon)!));
        client.Server.Play((RoomGifts gifts) => gifts.Give(giver, giver.Room.Find(Me)!, balloon, 5));
        var film = UIManager.Inst.GetUI(UIDataMgr.UIChatRoom)!.Node.GetComponentInChildren<GiftsEffectMananger>(true)!.GetComponentInChildren<VideoSurface>(true)!;
        TestApp.Until(() => film.IsPlaying);
        UIHelper.JumpChatRoom(House + 1, false);
        TestApp.Until(static () => Room.roomId == House + 1 && Room.roomLogined.Value);
        TestApp.Run(1);
        Assert.False(film.IsPlaying);
        client.AssertNothingFailed();
    }

    [Theory]
    [InlineData("sees the film")]
    [InlineData("hides films")]
    [InlineData("makes the room small")]
    [InlineData("leaves")]
    [InlineData("looks into the shop during the film")]
    public void With_a_castle_comes_a_frame_for_a_week(string receiver)
    {
        Meet();
        ClientRoomLocalSetting.instance.hideGiftEffects = receiver == "hides films";
        var castle = GiveCastle();
        // Before the film begins.
        TestClient.Settle();
        if (receiver == "makes the room small")
            UIHelper.MinifyChatRoom();
        else if (receiver == "leaves")
            UIHelper.ExitChatRoom(false, true, true, true, LeaveRoomReason.LeaveRoom);
        else if (receiver == "looks into the shop during the film")
        {
            TestApp.Until(static () => Scene.FindComponent<SimpleVideoPlayer>() is { videoPath.Length: > 0 });
            UIManager.Inst.ShowUIForms(UIDataMgr.UIStoreNew, new PelmarStore.StoreParam(MoneyType.GOLD));
        }
        TestApp.Until(static () => UIManager.Inst.ExistUI(UIDataMgr.UIGetObject));
        Hand.See(UIDataMgr.UIGetObject, "headFrame");
        Hand.Draw("frame");
        TestApp.Until(static () => GameData.Inst.IsFrameActive(Noble, false));
        Assert.Equal(7, (DateTimeOffset.FromUnixTimeMilliseconds(GameData.Inst.FrameExpiredTime(Noble)) - client.Server.Play((ServerClock clock) => clock.Now)).TotalDays, 0.1);

        // A friend's gift comes while nobody looks at it.
        client.Server.Play((Happenings happenings) => happenings.Tell(new GavePrivately(ben.Id, Me, castle, 1)));
        Assert.True(client.Server.Play((Mailbox mail) => mail.TimeOf(Me, "frame of a gift#1")) > 0);
        client.AssertNothingFailed();
    }

    /// <summary>With it comes a frame.</summary>
    Good GiveCastle()
    {
        TestApp.Until(static () => Gifts.roomGifts.Value != null && GameData.Inst.GetFrame(Noble) != null && !GameData.Inst.IsFrameActive(Noble, false));
        var (giver, castle) = (client.Server.Play((LocalServer.Rooms rooms) => rooms.GuestOf(ben.Id)!), client.Server.Play((GoodsCatalogue goods) => goods.Find(GoodsKind.RoomGifts, Castle)!));
        client.Server.Play((RoomGifts gifts) => gifts.Give(giver, giver.Room.Find(Me)!, castle, 1));
        return castle;
    }

    [Fact]
    public void A_frame_that_came_with_a_gift_waits_until_a_form_is_filled_in()
    {
        Meet();
        UIHelper.MinifyChatRoom();
        UIManager.Inst.ShowUIForms(UIDataMgr.UILogin, null);
        Hand.See(UIDataMgr.UILogin, "Input/Number");
        GiveCastle();
        TestApp.Until(static () => GameData.Inst.IsFrameActive(Noble, false));
        TestApp.Run(5);
        Assert.False(UIManager.Inst.ExistUI(UIDataMgr.UIGetObject));
        UIManager.Inst.CloseUIForms(UIDataMgr.UILogin);
        SeeFrame();
        Assert.Contains(Ben.GetName()!, Hand.Text(UIDataMgr.UIGetObject, "content"));
    }

    [Fact]
    public void A_frame_that_came_with_a_gift_waits_until_he_has_closed_what_he_reads()
    {
        Meet();
        UIHelper.MinifyChatRoom();
        UIManager.Inst.ShowUIForms(UIDataMgr.UIH5RulePopUp, new H5RuleInfo(H5RuleType.Bag));
        GiveCastle();
        TestApp.Until(static () => GameData.Inst.IsFrameActive(Noble, false));
        TestApp.Run(5);
        Assert.False(UIManager.Inst.ExistUI(UIDataMgr.UIGetObject));
        UIManager.Inst.CloseUIForms(UIDataMgr.UIH5RulePopUp);
        SeeFrame();
    }

    /// <summary>The presents of the day can come before it.</summary>
    static void SeeFrame()
    {
        TestApp.Until(static () => UIManager.Inst.ExistUI(UIDataMgr.UIGetObject), meanwhile: static () =>
        {
            if (UIManager.Inst.ExistUI(UIDataMgr.UIDailyBonus_14))
                UIManager.Inst.CloseUIForms(UIDataMgr.UIDailyBonus_14);
        });
        Hand.See(UIDataMgr.UIGetObject, "headFrame");
    }

    [Fact]
    public void Both_see_a_gift_and_it_costs_exactly_its_price_also_when_he_taps_on()
    {
        Meet();
        client.LinkPhone();
        client.Server.Play((Purse purse) => purse.Give(Me, "a present", Reason.Welcome, new Amount(GoodsKind.Diamonds, 0, 20_000)));
        OpenGifts();
        var gift = Gifts.GetPropById(Balloon)!;
        Gifts.SetCurrentSelectProp(gift);
        Gifts.SetReceiveUser(Ben);
        Hand.Tap(UIDataMgr.UICRGifts, "btn_select_num");
        Hand.Tap(UIDataMgr.UICRGifts, "10");
        Hand.See(UIDataMgr.UICRGifts, "btn_send");
        var before = Balance(gift);
        Hand.Tap(UIDataMgr.UICRGifts, "btn_send");
        var notice = Wait(() => ben.Next<NotifySendDiamondGift>(Pck.RoomNoticeDiamondGift));
        Assert.Equal((Me, ben.Id, 10, Balloon), ((int)notice.User.Userid, (int)notice.toUser.Userid, notice.Gift.Num, (int)notice.Gift.Id));
        Hand.See(UIDataMgr.UIChatRoom, "banners");
        Assert.Equal(before - 10 * gift.Price, Balance(gift));
        // The button for more of them goes after some seconds, which don't pass while answers are on their way.
        TestApp.Until(static () => PlayerPrefsUtil.GetBoolWithID("first_cr_gift_log", false, "_"), TestApp.Standstill);
        Hand.See(UIDataMgr.UIGiftHeat, "Panel");
        for (var i = 0; i < 3; i++)
            Hand.Tap(UIDataMgr.UICRGifts, "btn_combo");
        Assert.True(UIManager.Inst.ExistUI(UIDataMgr.UIGiftHeat));
        TestApp.Until(() => Balance(gift) == before - 40 * gift.Price + 2 * HeatPrize);
        TestApp.Until(static () => Room.roomModel.Value!.GetMyRank() == 1);
        Hand.See(UIDataMgr.UIChatRoom, "banners");
        TestApp.Run(2);
        Hand.See(UIDataMgr.UIChatRoom, "effects");
        TestApp.Until(() => PlayerData.Inst.diamond == Balance(gift));
        UIManager.Inst.CloseUIForms(UIDataMgr.UICRGifts);
        UIManager.Inst.ShowUIForms(UIDataMgr.UICRGiftWall, Ben);
        Hand.See(UIDataMgr.UICRGiftWall, "txtNum");
        Assert.Equal("×40", Hand.Text(UIDataMgr.UICRGiftWall, "txtNum"));
        client.AssertNothingFailed();

        long Balance(Web.Prop of) => client.Server.Play((Purse purse) => of.GiftType == 0 ? purse.BalanceOf(Me).Diamonds : purse.BalanceOf(Me).Coins);
    }

    [Theory]
    [InlineData("first", "first", "first", "first")]
    [InlineData("first", "first", "first", "second")]
    public void Whoever_gives_on_before_he_has_heard_that_the_bar_was_full_fills_it_a_second_time(params string[] rounds)
    {
        const int price = 299, rich = 20_000;
        Meet();
        client.LinkPhone(ben.Id);
        client.Server.Play((Purse purse) => purse.Give(ben.Id, "a present", Reason.Welcome, Amount.Diamonds(rich)));
        var before = Diamonds();
        foreach (var round in rounds)
            Wait(() => ben.Ask<SendDiamondGiftRes>(Pck.RoomDiamondGift, new SendDiamondGiftReq { giftId = Balloon, toId = Me, Number = 10, hotPlayRoundId = round }));
        Assert.Equal(before - 40 * price + 2 * HeatPrize, Diamonds());

        long Diamonds() => client.Server.Play((Purse purse) => purse.BalanceOf(ben.Id).Diamonds);
    }

    [Fact]
    public void Whoever_is_asked_whether_he_leaves_and_stays_goes_on_heating_the_bar()
    {
        Meet();
        TestApp.Until(static () => Gifts.GetPropById(Balloon) != null);
        var round = GiftHeatLogic.Inst.Check(Balloon);
        Assert.NotEqual("", round);
        UIHelper.JumpChatRoom(House + 1, true);
        Hand.Tap(UIDataMgr.UIMsgBox, "btn_cancel");
        Assert.Equal(round, GiftHeatLogic.Inst.Check(Balloon));
    }

    [Fact]
    public void On_the_wall_of_gifts_the_heads_of_the_givers_are_seen_whole_and_lead_to_the_title_and_to_whoever_has_it()
    {
        Meet();
        var gifts = client.Server.Play(static (GoodsCatalogue goods) => goods.Of(GoodsKind.RoomGifts).ToArray());
        client.Server.Play((GiftWalls walls) => Array.ForEach(gifts, gift => walls.Add(ben.Id, Me, gift, 1)));
        UIManager.Inst.ShowUIForms(UIDataMgr.UICRGiftWall, Ben);
        Hand.See(UIDataMgr.UICRGiftWall, "giver");
        var list = Hand.Part(UIDataMgr.UICRGiftWall, "loopList")!;
        var (left, right) = EdgesOf(list.GetComponent<List>()!.View.Viewport);
        Assert.All(list.GetComponentsInChildren<GiftWallItem>().Select(static gift => EdgesOf(gift.Node.Find("giver")!)), head => Assert.True(head.Left >= left && head.Right <= right));
        Hand.Tap(UIDataMgr.UICRGiftWall, "giver");
        Hand.Tap(UIDataMgr.UICRGiftTitleSponsorship, "txtAceName");
        TestApp.Until(static () => UIManager.Inst.ExistUIs(UIDataMgr.UIPlayerInfoPagePopUp, UIDataMgr.UIBasicInfo, UIDataMgr.UIRoomPlayerCard));

        static (float Left, float Right) EdgesOf(Node node) => (node.WorldCorners().Min(static corner => corner.X), node.WorldCorners().Max(static corner => corner.X));
    }

    [Fact]
    public void Whoever_has_looked_who_gave_a_gift_finds_the_wall_where_he_was()
    {
        Meet();
        var gifts = client.Server.Play(static (GoodsCatalogue goods) => goods.Of(GoodsKind.RoomGifts).ToArray());
        client.Server.Play((GiftWalls walls) => Array.ForEach(gifts, gift => walls.Add(ben.Id, Me, gift, 1)));
        UIManager.Inst.ShowUIForms(UIDataMgr.UICRGiftWall, Ben);
        Hand.See(UIDataMgr.UICRGiftWall, "giver");
        var list = Hand.Part(UIDataMgr.UICRGiftWall, "loopList")!.GetComponent<List>()!;
        list.MoveTo(2);
        var place = PlaceOf(3);
        Hand.Tap(() => list.ShownItem(3)!.Node.GetComponentsInChildren<GiftWallItem>().First().Node);
        Hand.Tap(UIDataMgr.UICRGiftTitleSponsorship, "Close");
        Hand.See(UIDataMgr.UICRGiftWall, "giver");
        TestClient.Settle();
        Assert.Equal(place, PlaceOf(3));

        UIManager.Inst.CloseUIForms(UIDataMgr.UICRGiftWall);
        UIManager.Inst.ShowUIForms(UIDataMgr.UICRGiftWall, Ben);
        Hand.See(UIDataMgr.UICRGiftWall, "giver");
        Assert.NotNull(list.ShownItem(0));

        float PlaceOf(int row) => MathF.Round(list.Node.WorldToLocal(list.ShownItem(row)!.Node.Position).Y);
    }

    /// <summary>The room refuses a gift for somebody who has left; a stranger would keep it.</summary>
    [Fact]
    public void From_the_wall_of_somebody_who_has_just_left_gifts_go_to_nobody_else()
    {
        Meet();
        UIManager.Inst.ShowUIForms(UIDataMgr.UICRGiftTitleSponsorship, new CRGiftTitleSponsorshipTransData(Balloon, ben.Id, 0, Ben));
        Hand.See(UIDataMgr.UICRGiftTitleSponsorship, "btnBottomGoSend");
        Wait(() => ben.Ask<LogOutRes>(Pck.RoomLogout, new LogOutReq()));
        TestApp.Until(() => Room.GetOnlineUserModelByUid(ben.Id) == null);
        Hand.Tap(UIDataMgr.UICRGiftTitleSponsorship, "btnBottomGoSend");
        Hand.See(UIDataMgr.UICRGifts, "btn_send");
        Assert.Equal(ben.Id, Gifts.m_sendToUser?.GetUserId());
    }

    [Fact]
    public void The_wall_of_gifts_goes_down_again_when_somebody_taps_beside_it()
    {
        Meet();
        UIManager.Inst.ShowUIForms(UIDataMgr.UICRGiftWall, Ben);
        Hand.See(UIDataMgr.UICRGiftWall, "note");
        var sheet = Hand.Part(UIDataMgr.UICRGiftWall, "Panel")!;
        Pointer.Tap(sheet.LocalToWorld(new(sheet.Rect.Centre.X, sheet.Rect.Max.Y + 100)));
        TestApp.Until(static () => !UIManager.Inst.ExistUI(UIDataMgr.UICRGiftWall));
    }

    [Fact]
    public void The_wall_of_gifts_closes_with_the_room()
    {
        Meet();
        UIManager.Inst.ShowUIForms(UIDataMgr.UICRGiftWall, Ben);
        Hand.See(UIDataMgr.UICRGiftWall, "note");
        UIHelper.ExitChatRoom(false, true, true, true, LeaveRoomReason.LeaveRoom);
        Assert.False(UIManager.Inst.ExistUI(UIDataMgr.UICRGiftWall));
    }

    [Fact]
    public void Each_tap_on_the_button_for_more_gives_one_more_however_quickly_they_follow()
    {
        const int rose = 80_001, price = 10, taps = 5;
        Meet();
        client.LinkPhone();
        OpenGifts();
        Gifts.SetCurrentSelectProp(rose);
        Gifts.SetReceiveUser(Ben);
        Hand.Tap(UIDataMgr.UICRGifts, "btn_send");
        Hand.See(UIDataMgr.UICRGifts, "btn_combo");
        var before = Coins();
        for (var tap = 0; tap < taps; tap++)
        {
            Pointer.Tap(Hand.Part(UIDataMgr.UICRGifts, "btn_combo")!);
            TestApp.Run(0.1);
        }
        TestClient.Settle();
        Assert.Equal(before - taps * price, Coins());

        long Coins() => client.Server.Play((Purse purse) => purse.BalanceOf(Me).Coins);
    }

    /// <summary>The button for more comes where he has tapped, as soon as the first one is given.</summary>
    [Fact]
    public void Whoever_taps_on_in_the_same_place_gives_one_more_with_his_second_tap()
    {
        const int rose = 80_001, price = 10;
        Meet();
        client.LinkPhone();
        OpenGifts();
        Gifts.SetCurrentSelectProp(rose);
        Gifts.SetReceiveUser(Ben);
        var (before, place) = (Coins(), Send!.Node.LocalToWorld(Send.Node.Rect.Centre));
        Pointer.Tap(place);
        TestApp.Until(static () => Hand.Shows(UIDataMgr.UICRGifts, "btn_combo"), TestApp.Standstill);
        TestApp.Run(0.35);
        Pointer.Tap(place);
        TestClient.Settle();
        Assert.Equal(before - 2 * price, Coins());

        long Coins() => client.Server.Play((Purse purse) => purse.BalanceOf(Me).Coins);
    }

    static string RoomLine => $"{SocketKind.Room}";

    void HoldRoomLine() => client.Server.Play(static (LateAnswers late) => late.Hold(RoomLine));

    void ReleaseRoomLine() => client.Server.Play(static (LateAnswers late) => late.Release(RoomLine));

    /// <summary>Time passes, and no answer comes.</summary>
    static void Wait(double seconds)
    {
        var end = Clock.RealTime + seconds;
        TestApp.Until(() => Clock.RealTime >= end);
    }

    static Button? Send => Hand.Part(UIDataMgr.UICRGifts, "btn_send")?.GetComponent<Button>();

    /// <summary>He has seen nothing happen. The button that gives the same once more lies where he taps.</summary>
    [Fact]
    public void On_a_slow_line_a_second_tap_that_is_on_its_way_when_the_answer_comes_gives_no_second_one()
    {
        const int rose = 80_001, price = 10;
        Meet();
        client.LinkPhone();
        ben.SitDown();
        OpenGifts();
        Gifts.SetCurrentSelectProp(rose);
        Gifts.SetReceiveUser(Ben);
        var (before, place) = (Coins(), Send!.Node.LocalToWorld(Send.Node.Rect.Centre));
        HoldRoomLine();
        Pointer.Tap(place);
        Wait(1);
        ReleaseRoomLine();
        TestApp.Until(static () => Hand.Shows(UIDataMgr.UICRGifts, "btn_combo"), TestApp.Standstill);
        TestApp.Run(0.1);
        Pointer.Tap(place);
        TestClient.Settle();
        Assert.Equal(before - price, Coins());
        TestApp.Run(0.4);
        Pointer.Tap(place);
        TestClient.Settle();
        Assert.Equal(before - 2 * price, Coins());

        long Coins() => client.Server.Play((Purse purse) => purse.BalanceOf(Me).Coins);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void On_a_slow_line_a_second_tap_gives_no_second_one_and_after_the_answer_each_tap_does(bool isForAll)
    {
        const int rose = 80_001, price = 10;
        Meet();
        client.LinkPhone();
        ben.SitDown();
        OpenGifts();
        Gifts.SetCurrentSelectProp(rose);
        Gifts.SetReceiveUser(Ben);
        if (isForAll)
        {
            Hand.Tap(UIDataMgr.UICRGifts, "receiveUserNode");
            Hand.Tap(UIDataMgr.UICRGifts, "m_all");
            Hand.See(UIDataMgr.UICRGifts, "send_all");
        }
        var (before, cost) = (Coins(), isForAll ? price * RoomData.OthersSeated : price);
        HoldRoomLine();
        for (var tap = 0; tap < 3; tap++)
        {
            Pointer.Tap(Send!.Node);
            Wait(1);
        }
        Hand.Draw("gift-on-its-way");
        ReleaseRoomLine();
        Hand.See(UIDataMgr.UICRGifts, "btn_combo");
        Assert.Equal(before - cost, Coins());
        for (var tap = 0; tap < 2; tap++)
        {
            Pointer.Tap(Hand.Part(UIDataMgr.UICRGifts, "btn_combo")!);
            TestApp.Run(0.1);
        }
        Assert.Equal(before - 3 * cost, Coins());

        long Coins() => client.Server.Play((Purse purse) => purse.BalanceOf(Me).Coins);
    }

    [Fact]
    public void On_a_slow_line_one_of_two_free_ones_stays()
    {
        const int sunflower = 80_005;
        Meet();
        client.Server.Play((Purse purse) => purse.Give(Me, "grown", Reason.RoomGrowth, new Amount(GoodsKind.RoomGifts, sunflower, 2)));
        RoomGiftLogic.Inst.GetPropList();
        TestApp.Until(static () => Gifts.GetPropById(sunflower)?.Num == 2);
        OpenGifts();
        Gifts.SetCurrentSelectProp(sunflower);
        Gifts.SetReceiveUser(Ben);
        HoldRoomLine();
        for (var tap = 0; tap < 2; tap++)
        {
            Pointer.Tap(Send!.Node);
            Wait(1);
        }
        ReleaseRoomLine();
        TestApp.Until(static () => !UIManager.Inst.ExistUI(UIDataMgr.UICRGifts));
        Assert.Equal(1, client.Server.Play((Purse purse) => purse.CountOf(Me, GoodsKind.RoomGifts, sunflower)));
    }

    [Fact]
    public void Whoever_opens_the_gifts_reads_at_once_when_the_next_free_one_comes()
    {
        Meet();
        TestApp.Run(20);
        Hand.Tap(UIDataMgr.UIChatRoom, "gifts");
        TestApp.Until(() => Free() != null);
        Assert.InRange(int.Parse(Free()!.Node.FindBelow("time")!.GetComponent<Text>()!.Content[..^2]), 15, 30);

        static CRGfitItem? Free() => Hand.Part(UIDataMgr.UICRGifts, "Panel")?.GetComponentsInChildren<CRGfitItem>().FirstOrDefault(static gift => gift.m_prop?.GiftType == 2);
    }

    [Theory]
    [InlineData("is refused")]
    [InlineData("is lost with the line")]
    [InlineData("is no longer chosen")]
    [InlineData("is forgotten with the sheet")]
    public void The_next_gift_can_go_when_the_last_one(string how)
    {
        const int rose = 80_001, coffee = 80_002;
        Meet();
        client.LinkPhone();
        OpenGifts();
        Gifts.SetCurrentSelectProp(rose);
        Gifts.SetReceiveUser(Ben);
        if (how == "is refused")
            Wait(() => ben.Hall.Post(VornaSwagger.VornaSwaggerProtocal.BlockPlayer, new() { ["playerId"] = Me, ["isBlocked"] = true }));
        HoldRoomLine();
        Pointer.Tap(Send!.Node);
        Wait(1);
        Assert.False(Send!.CanUse);
        switch (how)
        {
            case "is refused":
                ReleaseRoomLine();
                break;
            case "is lost with the line":
                RoomNet.Inst.Disconnet();
                ReleaseRoomLine();
                TestApp.Until(static () => !Room.roomLogined.Value);
                RoomNet.Inst.StartConnect();
                TestApp.Until(static () => Room.roomLogined.Value);
                break;
            case "is no longer chosen":
                Gifts.SetCurrentSelectProp(coffee);
                break;
            default:
                UIManager.Inst.CloseUIForms(UIDataMgr.UICRGifts);
                Wait(1);
                UIManager.Inst.ShowUIForms(UIDataMgr.UICRGifts, null);
                break;
        }
        TestApp.Until(static () => Send is { CanUse: true });
        ReleaseRoomLine();
    }

    [Fact]
    public void Another_gift_begins_with_one_piece_and_the_same_one_keeps_its_number()
    {
        const int rose = 80_001;
        Meet();
        client.LinkPhone();
        OpenGifts();
        Choose(rose, "10");
        UIManager.Inst.ShowUIForms(UIDataMgr.UICRGifts, new CRGiftsData(10, Ben, Balloon));
        TestApp.Run(0.5);
        Assert.Equal((Balloon, 1, "×1"), Chosen());

        Choose(Balloon, "10");
        Gifts.CommonRecord(rose);
        Hand.Tap(UIDataMgr.UICRGifts, "btn_charge");
        Hand.Tap(UIDataMgr.UIStoreNew, "Panel/Close");
        Hand.See(UIDataMgr.UICRGifts, "btn_send");
        Assert.Equal((Balloon, 10, "×10"), Chosen());

        Hand.Tap(UIDataMgr.UICRGifts, "tab_recent");
        Assert.Equal((rose, 1, "×1"), Chosen());

        static void Choose(int gift, string count)
        {
            Gifts.SetCurrentSelectProp(gift);
            Hand.Tap(UIDataMgr.UICRGifts, "btn_select_num");
            Hand.Tap(UIDataMgr.UICRGifts, count);
        }

        static (int, int, string) Chosen() => ((int)Gifts.GetCurTabSelProp()!.Id, Gifts.sendCount, Hand.Text(UIDataMgr.UICRGifts, "text_select_num"));
    }

    [Fact]
    public void Each_tap_gives_one_more_from_the_backpack_too()
    {
        const int rose = 80_001, taps = 5;
        Meet();
        client.LinkPhone();
        client.Server.Play((Purse purse) => purse.Give(Me, "a present", Reason.Welcome, new Amount(GoodsKind.RoomGifts, rose, 10)));
        Gifts.SetReceiveUser(Ben);
        UIManager.Inst.ShowUIForms(UIDataMgr.UIBag, null);
        Hand.See(UIDataMgr.UIBag, "view");
        Hand.Tap(static () => UIManager.Inst.GetUI(UIDataMgr.UIBag)!.Node.GetComponentsInChildren<BagObjectShow>().FirstOrDefault(static cell => cell.Item?.GoodsId == rose)?.Node);
        Hand.See(UIDataMgr.UIBag, "comboWidget");
        var before = Roses();
        for (var tap = 0; tap < taps; tap++)
        {
            Pointer.Tap(Hand.Part(UIDataMgr.UIBag, "comboWidget")!);
            TestApp.Run(0.1);
        }
        TestClient.Settle();
        Assert.Equal(before - taps, Roses());

        long Roses() => client.Server.Play((Purse purse) => purse.CountOf(Me, GoodsKind.RoomGifts, rose));
    }

    [Fact]
    public void Out_of_the_backpack_everybody_on_the_seats_gets_one_or_nobody_and_he_reads_how_many_go()
    {
        const int rose = 80_001;
        Meet();
        client.LinkPhone();
        ben.SitDown();
        TestApp.Until(() => Seats.GetUserModelByUid(ben.Id) != null && RoomData.OthersSeated > 1);
        OpenGifts();
        Hand.Tap(UIDataMgr.UICRGifts, "receiveUserNode");
        Hand.Tap(UIDataMgr.UICRGifts, "m_all");
        Hand.Tap(UIDataMgr.UICRGifts, "btn_bag");
        Hand.Tap(static () => UIManager.Inst.GetUI(UIDataMgr.UIBag)!.Node.GetComponentsInChildren<BagObjectShow>().FirstOrDefault(static cell => cell.Item?.GoodsId == rose)?.Node);
        Hand.See(UIDataMgr.UIBag, "comboWidget");
        Assert.Equal(("×1", $"{RoomData.OthersSeated}"), (Hand.Text(UIDataMgr.UIBag, "m_SendDropdown/number/count"), Hand.Text(UIDataMgr.UIBag, "text_total")));
        Hand.Draw("backpack-for-everybody");
        var (before, seated) = (Roses(), RoomData.OthersSeated);
        Hand.Tap(UIDataMgr.UIBag, "comboWidget");
        TestApp.Until(() => Roses() == before - seated);

        client.Server.Play((Purse purse) => purse.Take(Me, "lost", Reason.RoomGift, new Amount(GoodsKind.RoomGifts, rose, Roses() - 1)));
        BagLogic.Inst.RequestBag();
        TestApp.Until(static () => BagLogic.Inst.GetGoodsItem(rose, rose)?.Num == 1);
        Hand.Tap(UIDataMgr.UIBag, "comboWidget");
        TestApp.Until(static () => Scene.FindComponent<Toast>()?.GetComponentInChildren<Text>()?.Content == LocalizationManager.GetLocalizationToastData("bag_use_error_1"));
        Assert.Equal(1, Roses());

        long Roses() => client.Server.Play((Purse purse) => purse.CountOf(Me, GoodsKind.RoomGifts, rose));
    }

    [Fact]
    public void Whoever_is_short_of_diamonds_the_second_time_gets_an_offer_that_stays_at_the_side()
    {
        Meet();
        client.LinkPhone();
        OpenGifts();
        Gifts.SetCurrentSelectProp(Gifts.GetPropById(Balloon)!);
        Gifts.SetReceiveUser(Ben);
        Hand.Tap(UIDataMgr.UICRGifts, "btn_send");
        TestApp.Until(static () => UIManager.Inst.ExistUI(UIDataMgr.UITripleMsgBox));
        Assert.False(UIManager.Inst.ExistUI(UIDataMgr.UIRechargeGiftBag));
        UIManager.Inst.CloseUIForms(UIDataMgr.UITripleMsgBox);
        Hand.Tap(UIDataMgr.UICRGifts, "btn_send");
        Hand.See(UIDataMgr.UIRechargeGiftBag, "btn_Recharge");
        Hand.Tap(UIDataMgr.UIRechargeGiftBag, "btn_Recharge");
        Hand.See(UIDataMgr.UICashier, "buy");
        TestApp.Until(static () => Hand.Text(UIDataMgr.UICashier, "left").Contains('$'));
        var (before, gifts) = client.Server.Play((Purse purse) => (purse.BalanceOf(Me).Diamonds, purse.CountOf(Me, GoodsKind.RoomGifts, 80_007)));
        Hand.Tap(UIDataMgr.UICashier, "buy");
        TestApp.Until(() => client.Server.Play((Purse purse) => purse.BalanceOf(Me).Diamonds) >= before + 600);
        Assert.Equal(gifts + 5, client.Server.Play((Purse purse) => purse.CountOf(Me, GoodsKind.RoomGifts, 80_007)));
        client.AssertNothingFailed();
    }

    [Fact]
    public void Whoever_buys_diamonds_for_the_draws_is_not_sent_to_his_bag_for_gifts()
    {
        Meet();
        client.LinkPhone();
        UIManager.Inst.ShowUIForms(UIDataMgr.UIGameVoucherWeekGiftBag);
        Hand.Tap(UIDataMgr.UIGameVoucherWeekGiftBag, "btn_buy");
        Hand.Tap(UIDataMgr.UICashier, "buy");
        // What a first purchase brings is seen before.
        Hand.See(UIDataMgr.UIGetObject, "btn_close");
        Hand.Tap(UIDataMgr.UIGetObject, "btn_close");
        TestApp.Until(static () => RoomRechargeLogic.Inst.LogicData.selectGiftBag == null);
        Hand.See(UIDataMgr.UIGetObject, "btn_close");
        Assert.False(Hand.Shows(UIDataMgr.UIGetObject, "content"));
    }

    [Fact]
    public void Whoever_has_left_the_room_when_its_offer_comes_finds_it_at_the_side_of_the_next_one()
    {
        const string offer = VornaSwagger.VornaSwaggerProtocal.AccountChatRoomGiftPack;
        Meet();
        client.Server.Play(static (LateAnswers late) => late.Hold(offer));
        for (var time = 0; time < 2; time++)
            RoomRechargeLogic.Inst.CheckGiftBag(static _ => { });
        TestApp.Until(() => client.Server.Play(static (LateAnswers late) => late.Waiting) > 0);
        UIHelper.ExitChatRoom(false, true, true, true, LeaveRoomReason.LeaveRoom);
        client.Server.Play(static (LateAnswers late) => late.Release(offer));
        TestApp.Until(static () => RoomRechargeLogic.Inst.LogicData.packModel != null);
        TestApp.Run(1);
        Assert.False(UIManager.Inst.ExistUI(UIDataMgr.UIRechargeGiftBag));
        Meet();
        Hand.Tap(UIDataMgr.UIChatRoom, "offer");
        Hand.See(UIDataMgr.UIRechargeGiftBag, "btn_Recharge");
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Gifts_pass_by_at_their_door_until_one_is_looked_at(bool isSlow)
    {
        TestClient.LogIn();
        client.LinkPhone();
        Meet();
        TestApp.Until(static () => Hand.Shows(UIDataMgr.UIChatRoom, "carousel"));
        // It has come to the place where he may just tap for all of them.
        Assert.True(Surprise.IsAt(Hand.Part(UIDataMgr.UIChatRoom, "carousel")));
        if (isSlow)
            client.Server.Play(static (LateAnswers late) => late.Hold(RoomApiProtocal.gift_carousel_list));
        UIHelper.JumpChatRoom(House + 1, false);
        TestApp.Until(static () => Room.roomId == House + 1 && Room.roomLogined.Value);
        if (isSlow)
            TestApp.Until(() => client.Server.Play(static (LateAnswers late) => late.Waiting) == 1);
        else
            TestApp.Run(1);
        Hand.Tap(static () => UIManager.Inst.GetUI(UIDataMgr.UIChatRoom)!.Node.FindBelow("carousel")!.GetComponentInChildren<Button>()!.Node);
        TestApp.Until(static () => UIManager.Inst.ExistUI(UIDataMgr.UICRGifts) && !Hand.Shows(UIDataMgr.UIChatRoom, "carousel"));
        client.Server.Play(static (LateAnswers late) => late.Release(RoomApiProtocal.gift_carousel_list));
        TestApp.Run(6);
        Assert.False(Hand.Shows(UIDataMgr.UIChatRoom, "carousel"));
        client.AssertNothingFailed();
    }

    [Fact]
    public void A_guest_is_asked_to_sign_in_but_may_give_what_has_grown()
    {
        Meet();
        OpenGifts();
        Gifts.SetReceiveUser(Ben);
        Gifts.SetCurrentSelectProp(Gifts.GetPropById(Balloon)!);
        Hand.Tap(UIDataMgr.UICRGifts, "btn_send");
        TestApp.Run(1);
        Assert.False(UIManager.Inst.ExistUI(UIDataMgr.UICRGifts));
        var refusal = Wait(() => ben.Ask<SendDiamondGiftRes>(Pck.RoomDiamondGift, new SendDiamondGiftReq { giftId = Balloon, toId = Me, Number = 1 }));
        Assert.Equal((int)Enums.Code.TouristNoRights, refusal.Code);
    }

    [Theory]
    [InlineData(Balloon, 0, Enums.Code.ParamErrorFail)]
    [InlineData(Balloon, 2_000_000_000, Enums.Code.ParamErrorFail)]
    [InlineData(4_711, 1, Enums.Code.GiftNotFound)]
    public void Nothing_is_taken_for_a_gift_that_cannot_be_given(int gift, int count, Enums.Code answer)
    {
        Meet();
        client.LinkPhone(ben.Id);
        var before = client.Server.Play((Purse purse) => purse.BalanceOf(ben.Id).Diamonds);
        var reply = Wait(() => ben.Ask<SendDiamondGiftRes>(Pck.RoomDiamondGift, new SendDiamondGiftReq { giftId = gift, toId = Me, Number = count }));
        Assert.Equal((answer, before), ((Enums.Code)reply.Code, client.Server.Play((Purse purse) => purse.BalanceOf(ben.Id).Diamonds)));
    }

    [Fact]
    public void Who_taps_on_after_the_receiver_has_left_gives_nothing_to_anybody_else()
    {
        Meet();
        client.LinkPhone();
        OpenGifts();
        Gifts.SetCurrentSelectProp(Gifts.GetPropById(Balloon)!);
        Gifts.SetReceiveUser(Ben);
        var before = Diamonds();
        Wait(() => ben.Ask<LogOutRes>(Pck.RoomLogout, new LogOutReq()));
        TestApp.Until(() => Room.GetOnlineUserModelByUid(ben.Id) == null);
        Hand.Tap(UIDataMgr.UICRGifts, "btn_send");
        Hand.See(UIDataMgr.UICRGifts, "receiveUserListNode");
        var outside = Hand.Part(UIDataMgr.UICRGifts, "receiveUserListNode/btnClose")!;
        Pointer.Tap(outside.LocalToWorld(new(0, outside.Rect.Max.Y - 10)));
        Hand.Tap(UIDataMgr.UICRGifts, "btn_send");
        Hand.See(UIDataMgr.UICRGifts, "receiveUserListNode");
        Assert.Equal((null, before), (Gifts.m_sendToUser, Diamonds()));
        client.AssertNothingFailed();

        long Diamonds() => client.Server.Play((Purse purse) => purse.BalanceOf(Me).Diamonds);
    }

    /// <summary>The next one moves up into his row.</summary>
    [Fact]
    public void Who_chooses_somebody_just_when_he_leaves_gives_to_nobody_else()
    {
        using var zoe = Wait(() => Visitor.Open(client.Server, "device of Zoe"));
        MeetInOwnRoom();
        Wait(() => zoe.Ask<LogInRes>(Pck.RoomLogin, new LogInReq { roomId = Room.roomId }));
        TestApp.Until(() => Room.GetOnlineUserModelByUid(zoe.Id) != null);
        OpenGifts();
        Gifts.SetReceiveUser(Ben);
        Hand.Tap(UIDataMgr.UICRGifts, "receiveUserNode");
        Hand.See(UIDataMgr.UICRGifts, "receiveUserListNode");
        TestClient.Settle();
        var place = Room.GiftReceivers.FindIndex(user => user.GetUserId() == ben.Id) + 1;
        var row = Hand.Part(UIDataMgr.UICRGifts, "receiveUserListNode")!.GetComponentInChildren<List>()!.ShownItem(place)!.Node;
        var point = row.LocalToWorld(row.Rect.Centre);
        Wait(() => ben.Ask<LogOutRes>(Pck.RoomLogout, new LogOutReq()));
        TestApp.Until(() => Room.GetOnlineUserModelByUid(ben.Id) == null);
        Assert.True(Room.GiftReceivers.Count >= place);
        Pointer.Tap(point);
        Assert.Null(Gifts.m_sendToUser);
    }

    [Fact]
    public void Who_taps_on_for_a_gift_that_the_room_no_longer_has_gives_no_other()
    {
        Meet();
        OpenGifts();
        Gifts.SetCurrentSelectProp(Gifts.GetPropById(Balloon)!);
        var rest = new Web.RespPropList();
        rest.PropLists.AddRange(Gifts.roomGifts.Value!.GetGifts(GiftTabType.All)!.Where(static gift => gift.Id != Balloon));
        Gifts.Renew(new ClientGiftsInfo(rest));
        TestApp.Until(static () => !UIManager.Inst.ExistUI(UIDataMgr.UICRGifts));
        client.AssertNothingFailed();
    }

    [Fact]
    public void Who_rises_to_a_royal_level_in_a_room_finds_its_gifts_open_and_is_told_there()
    {
        Meet();
        StoreLogic.Inst.RequestRoyalInfo(true);
        TestApp.Until(static () => StoreLogic.Inst.RoyalInfo is { level: 0 });
        var told = 0;
        EventManager.AddEvent(EventEnum.RefreshRoomGifts, this, () => told = PlayerData.Inst.GetRoyalLevel());
        client.Server.Play((Purse purse) => purse.Give(Me, "a present", Reason.Welcome, new Amount(GoodsKind.Riches, Count: 100_000)));
        TestApp.Until(() => told == 8);
        TestApp.Until(static () => UIManager.Inst.ExistUI(UIDataMgr.UIRoyalLevelNotice));
    }

    [Fact]
    public void Who_joins_the_club_from_the_panel_can_give_its_gifts_at_once()
    {
        const int HighFive = 80_041;
        Meet();
        client.LinkPhone();
        OpenGifts();
        Gifts.SetReceiveUser(Ben);
        UIManager.Inst.ShowUIForms(UIDataMgr.UICRGifts, new CRGiftsData(1, Ben, HighFive));
        Hand.See(UIDataMgr.UICRGifts, "joinClubNode");
        Hand.Tap(UIDataMgr.UICRGifts, "joinClubNode");
        Hand.Tap(UIDataMgr.UICRJoinRoom, "m_join");
        TestApp.Until(() => Hand.Shows(UIDataMgr.UICRGifts, "btn_send"));
        Hand.See(UIDataMgr.UICRGifts, "btn_send");
        client.AssertNothingFailed();
    }

    [Fact]
    public void The_owner_mutes_and_removes_from_a_card_that_a_visitor_sees_without_these_buttons()
    {
        MeetInOwnRoom();
        MicOperateHelper.PlayerCard(Ben, PermissionHelper.KickPermission.None);
        TestApp.Until(() => Hand.Shows(UIDataMgr.UIRoomPlayerCard, "InviteSeatBtn"));
        RoomLogic.RequestUserSlience(ben.Id, true);
        TestApp.Until(() => Hand.Shows(UIDataMgr.UIRoomPlayerCard, "UnBanChatBtn"));
        Assert.False(Hand.Shows(UIDataMgr.UIRoomPlayerCard, "InviteSeatBtn"));
        RoomLogic.RequestUserSlience(ben.Id, false);
        TestApp.Until(() => Hand.Shows(UIDataMgr.UIRoomPlayerCard, "InviteSeatBtn"));
        Wait(() => ben.Ask<MicUpRes>(Pck.RoomMicUp, new MicUpReq { micOrder = 3 }));
        TestApp.Until(() => Hand.Shows(UIDataMgr.UIRoomPlayerCard, "KickSeatBtn"));
        Hand.See(UIDataMgr.UIRoomPlayerCard, "KickSeatBtn");
        Hand.Tap(UIDataMgr.UIRoomPlayerCard, "KickSeatBtn");
        Hand.Tap(UIDataMgr.UIMsgBox, "btn_ok");
        TestApp.Until(() => RoomMicLogic.Inst.LogicData.GetUserModelByUid(ben.Id) == null);
        client.AssertNothingFailed();
    }

    [Fact]
    public void A_card_has_the_colours_that_its_owner_chose_for_his_page()
    {
        const int RoseGarden = 32_001;
        client.Server.Play((Purse purse) => purse.Give(ben.Id, "a present", Reason.Welcome, new Amount(GoodsKind.PageStyles, RoseGarden)));
        client.Server.Play((Wardrobe wardrobe) => wardrobe.Wear(ben.Id, GoodsKind.PageStyles, RoseGarden));
        Meet();
        MicOperateHelper.PlayerCard(Ben, PermissionHelper.KickPermission.Sofa);
        TestApp.Until(() => Hand.Part(UIDataMgr.UIRoomPlayerCard, "Panel")?.GetComponent<Image>()!.Fill.StartsWith('#') == true);
        Hand.Tap(UIDataMgr.UIRoomPlayerCard, "btnGiftWall");
        TestApp.Until(() => Hand.Part(UIDataMgr.UICRGiftWall, "Panel")?.GetComponent<Image>()!.Fill.StartsWith('#') == true);
        Hand.See(UIDataMgr.UICRGiftWall, "note");
        client.AssertNothingFailed();
    }

    [Fact]
    public void From_the_card_of_a_friend_he_comes_to_their_conversation_and_back()
    {
        Meet();
        client.Server.Play((Friendships friendships) => friendships.Join(Me, ben.Id));
        TestApp.Until(() => GameData.Inst.IsFriend(ben.Id, false));
        MicOperateHelper.PlayerCard(Ben, PermissionHelper.KickPermission.Sofa);
        Hand.Tap(UIDataMgr.UIRoomPlayerCard, "btnChat");
        TestApp.Until(() => HallData.Inst.lastPrivateChatPlayer?.idx == ben.Id);
        Hand.See(UIDataMgr.UIPrivateChatSession, "Close");
        Hand.Tap(UIDataMgr.UIPrivateChatSession, "Close");
        Hand.See(UIDataMgr.UIRoomPlayerCard, "btnChat");
        client.AssertNothingFailed();
    }

    [Fact]
    public void A_head_above_the_seats_leads_to_his_card_and_from_there_to_his_page()
    {
        Meet();
        Pointer.Tap(Hand.Part(UIDataMgr.UIChatRoom, "onlineView")!.GetComponentsInChildren<HeadInfo>().First(head => head.PlayerId != Me).Node);
        Hand.See(UIDataMgr.UIRoomPlayerCard, "m_sendGiftsBtn");
        Hand.Tap(UIDataMgr.UIRoomPlayerCard, "m_cardHeadGroup/head");
        TestApp.Until(() => UIManager.Inst.ExistUI(UIDataMgr.UIPlayerInfoPagePopUp));
        client.AssertNothingFailed();
    }

    [Fact]
    public void Whoever_shows_himself_can_be_hidden_from_his_card()
    {
        MeetInOwnRoom();
        RoomLogic.RequestChangeRoomMode(RoomModeType.ModeSixVideo);
        TestApp.Until(RoomLogic.IsVideoMode);
        Wait(() => ben.Ask<MicUpRes>(Pck.RoomMicUp, new MicUpReq { micOrder = 3 }));
        Wait(() => ben.Ask<ChangeMicVideoRes>(Pck.RoomMicVideoChange, new ChangeMicVideoReq { Video = true }));
        TestApp.Until(() => Seated?.GetMicVideo() == true);
        MicOperateHelper.PlayerCard(Ben, PermissionHelper.KickPermission.None);
        Hand.Tap(UIDataMgr.UIRoomPlayerCard, "m_setForceViedoOn");
        Assert.False(Seated!.GetVedioCanSeen());
        Hand.Tap(UIDataMgr.UIRoomPlayerCard, "m_setForceViedoOff");
        Assert.True(Seated!.GetVedioCanSeen());
        client.AssertNothingFailed();
    }

    ClientUserMicModel? Seated => RoomMicLogic.Inst.LogicData.GetUserModelByUid(ben.Id);

    [Fact]
    public void A_label_that_the_owner_gives_stands_in_the_list_of_people()
    {
        MeetInOwnRoom();
        Hand.Tap(UIDataMgr.UIChatRoom, "online");
        Hand.See(UIDataMgr.UIRoomOnline, "btn_edit");
        Hand.Tap(UIDataMgr.UIRoomOnline, "btn_edit");
        Hand.Tap(UIDataMgr.UIRoomTagSetting, "_addBtn");
        Hand.Type(UIDataMgr.UIRoomTagEditor, "_input", $"{ben.Id}");
        TestApp.Until(static () => Labels().Any());
        Pointer.Tap(Labels().First().Node);
        Hand.See(UIDataMgr.UIRoomTagEditor, "_savaBtn");
        Hand.Tap(UIDataMgr.UIRoomTagEditor, "_savaBtn");
        TestApp.Until(() => Room.deckLabelUserList.Value?.Users.Exists(user => user.User.UserId == ben.Id) == true);
        Hand.See(UIDataMgr.UIRoomTagSetting, "_addBtn");
        UIManager.Inst.CloseUIForms(UIDataMgr.UIRoomTagSetting);
        Hand.Tap(UIDataMgr.UIRoomOnline, "Toggle_Deck");
        Hand.See(UIDataMgr.UIRoomOnline, "deckContent/item");
        UIManager.Inst.CloseUIForms(UIDataMgr.UIRoomOnline);
        Hand.Tap(UIDataMgr.UIChatRoom, "online");
        Hand.See(UIDataMgr.UIRoomOnline, "deckContent/item");
        client.Server.Play((LocalServer.Rooms rooms) => rooms.Leave(rooms.GuestOf(ben.Id)!));
        Hand.See(UIDataMgr.UIRoomOnline, "nobody");
        client.AssertNothingFailed();

        static IEnumerable<LabelItem> Labels() => UIManager.Inst.GetUI(UIDataMgr.UIRoomTagEditor)!.Node.GetComponentsInChildren<LabelItem>().Where(static label => label.LabelId != 0);
    }

    [Fact]
    public void He_manages_seats_and_plays_an_emoji_that_his_visitor_sees()
    {
        MeetInOwnRoom();
        Pointer.Tap(Seat(2));
        Hand.See(UIDataMgr.UIRoomOwnerCard, "btn_seat");
        Hand.Tap(UIDataMgr.UIRoomOwnerCard, "btn_seat");
        TestApp.Until(() => RoomMicLogic.Inst.LogicData.GetMyUserModel() != null);
        Pointer.Tap(Seat(2));
        Hand.See(UIDataMgr.UIRoomMineCard, "btn_LeaveMic");
        Hand.Tap(UIDataMgr.UIRoomMineCard, "Close");
        TestApp.Until(() => !UIManager.Inst.ExistUI(UIDataMgr.UIRoomMineCard));

        Hand.Tap(UIDataMgr.UIChatRoom, "faces");
        TestApp.Until(() => Hand.Shows(UIDataMgr.UICRMicEmoji, "grid/face/m_emoji"));
        Hand.See(UIDataMgr.UICRMicEmoji, "grid");
        Pointer.Tap(UIManager.Inst.GetUI(UIDataMgr.UICRMicEmoji)!.Node.GetComponentsInChildren<MicEmojiItem>().First().Node);
        Assert.Equal(Me, (int)Wait(() => ben.Next<NotifySendMicSticker>(Pck.RoomNoticeSendMicSticker)).User.Userid);
        Hand.See(UIDataMgr.UIChatRoom, "seats");

        UIManager.Inst.ShowUIForms(UIDataMgr.UICREmoji);
        Hand.See(UIDataMgr.UICREmoji, "tabs");
        Hand.Tap(UIDataMgr.UICREmoji, "gameEmoji");
        TestApp.Until(static () => !RoomMicLogic.Inst.LogicData.isMeUseEmoji && OfGames().Any());
        Hand.See(UIDataMgr.UICREmoji, "View_Game");
        Pointer.Tap(OfGames().First().Node);
        Assert.Equal(Me, (int)Wait(() => ben.Next<NotifySendSpecSticker>(Pck.ROOMNOTICESENDSTICKERSpec)).User.Userid);
        UIManager.Inst.ShowUIForms(UIDataMgr.UIQuickChat);
        Hand.See(UIDataMgr.UIQuickChat, "phrases");
        client.AssertNothingFailed();

        static IEnumerable<StickerItem> OfGames() => Hand.Part(UIDataMgr.UICREmoji, "View_Game")!.GetComponentsInChildren<StickerItem>();
    }

    [Fact]
    public void A_box_is_opened_before_both_and_its_chances_add_up()
    {
        const int FableBox = 80_071;
        Meet();
        client.LinkPhone();
        client.Server.Play((Purse purse) => purse.Give(Me, "a present", Reason.Welcome, new Amount(GoodsKind.Diamonds, 0, 1_000)));
        TestApp.Until(() => Gifts.roomGifts.Value is { HasData: true } && PlayerData.Inst.diamond >= 1_000);
        Assert.All(Gifts.roomGifts.Value!.GetBlindboxConfig(), box => Assert.Equal(100_00, box.Cells.Sum(cell => cell.Prob)));
        UIManager.Inst.ShowUIForms(UIDataMgr.UICRGifts, new CRGiftsData(1, Ben, FableBox));
        Hand.Tap(UIDataMgr.UICRGifts, "box");
        Hand.See(UIDataMgr.UIBlindboxRule, "series");
        UIManager.Inst.CloseUIForms(UIDataMgr.UIBlindboxRule);
        Hand.Tap(UIDataMgr.UICRGifts, "btn_send");
        var prize = Assert.Single(Wait(() => ben.Next<NotifyUnpackBoxGift>(Pck.ROOMNOTICEUnpackBoxGift)).Details);
        Assert.Contains(Wait(() => ben.Ask<Web.RespGiftExhibition>(RoomApiProtocal.RoomGiftExhibition, new Web.ReqGiftExhibition { UserId = ben.Id }))!.GiftExhibitions, gift => gift.PropId == prize.Id && !gift.Miss);
        TestApp.Until(() => UIManager.Inst.ExistUI(UIDataMgr.UIBlindboxUnboxing));
        TestApp.Run(0.9);
        Hand.See(UIDataMgr.UIBlindboxUnboxing, "Panel");
        // Its light lies over the prize, and doesn't go out at once.
        var (film, light) = (Hand.Part(UIDataMgr.UIBlindboxUnboxing, "mediaPlayer")!.GetComponent<VideoSurface>()!, 1f);
        TestApp.Until(() => !film.IsPlaying, meanwhile: () => light = film.Alpha);
        Assert.InRange(light, 0, 0.2f);
        Hand.See(UIDataMgr.UIBlindboxUnboxing, "btnNext");
        Hand.Tap(UIDataMgr.UIBlindboxUnboxing, "btnNext");
        TestApp.Until(() => !UIManager.Inst.ExistUI(UIDataMgr.UIBlindboxUnboxing));

        // What is rare is celebrated.
        foreach (var isHidden in (bool[])[false, true])
        {
            var me = new UserTinyModel { Userid = Me, Name = "Me" };
            UIManager.Inst.ShowUIForms(UIDataMgr.UIBlindboxUnboxing, new NotifyUnpackBoxGift { User = me, toUser = me, Room = new RoomView(), Details = { new BoxGiftItem { Id = 1, Name = "Fox", isHide = isHidden } } });
            TestApp.Run(2.2);
            Hand.Draw($"box-{isHidden}");
            Assert.Equal(isHidden, Hand.Part(UIDataMgr.UIBlindboxUnboxing, "festival")!.GetComponent<VideoSurface>()!.IsPlaying);
            UIManager.Inst.CloseUIForms(UIDataMgr.UIBlindboxUnboxing);
        }
        client.AssertNothingFailed();
    }

    /// <summary>On an overloaded machine it takes a while until the film can be seen.</summary>
    [Fact]
    public void What_is_in_a_box_comes_once_it_is_open_in_the_film_however_late_that_begins()
    {
        TestClient.LogIn();
        var me = new UserTinyModel { Userid = Me, Name = "Me" };
        UIManager.Inst.ShowUIForms(UIDataMgr.UIBlindboxUnboxing, new NotifyUnpackBoxGift { User = me, toUser = me, Room = new RoomView(), Details = { new BoxGiftItem { Id = 1, Name = "Fox" } } });
        var film = Hand.Part(UIDataMgr.UIBlindboxUnboxing, "mediaPlayer")!.GetComponent<VideoSurface>()!;
        film.Stop();
        TestApp.Run(4);
        Assert.Equal(0, Prize().Scale.X);
        film.Play();
        TestApp.Run(1.4);
        Assert.Equal(0, Prize().Scale.X);
        Hand.Tap(UIDataMgr.UIBlindboxUnboxing, "btnNext");
        TestApp.Until(static () => !UIManager.Inst.ExistUI(UIDataMgr.UIBlindboxUnboxing));

        static Node Prize() => UIManager.Inst.GetUI(UIDataMgr.UIBlindboxUnboxing)!.Node.FindBelow("prize")!;
    }

    [Fact]
    public void Whoever_gives_everybody_a_box_sees_each_of_them_opened()
    {
        const int FableBox = 80_071;
        Meet();
        client.LinkPhone();
        client.Server.Play((Purse purse) => purse.Give(Me, "a present", Reason.Welcome, Amount.Diamonds(10_000)));
        ben.SitDown();
        TestApp.Until(static () => Gifts.roomGifts.Value is { HasData: true } && PlayerData.Inst.diamond >= 10_000 && RoomData.OthersSeated > 1);
        UIManager.Inst.ShowUIForms(UIDataMgr.UICRGifts, new CRGiftsData(1, null, FableBox));
        Hand.Tap(UIDataMgr.UICRGifts, "receiveUserNode");
        Hand.Tap(UIDataMgr.UICRGifts, "m_all");
        var (seated, seen) = (RoomData.OthersSeated, new HashSet<string>());
        Hand.Tap(UIDataMgr.UICRGifts, "btn_send");
        for (Hand.See(UIDataMgr.UIBlindboxUnboxing, "btnNext"); UIManager.Inst.ExistUI(UIDataMgr.UIBlindboxUnboxing); TestApp.Run(3))
        {
            Hand.Draw("box-for-everybody");
            seen.Add(Hand.Text(UIDataMgr.UIBlindboxUnboxing, "txtReceiverName"));
            Hand.Tap(UIDataMgr.UIBlindboxUnboxing, "btnNext");
        }
        Assert.Equal(seated, seen.Count);
        client.AssertNothingFailed();
    }

    /// <summary>The first while he chooses a gift himself or is on another page, the others while he still looks at it.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Whoever_is_given_boxes_sees_each_of_them_opened(bool isElsewhere)
    {
        const int FableBox = 80_071;
        Meet();
        client.LinkPhone(ben.Id);
        client.Server.Play((Purse purse) => purse.Give(ben.Id, "a present", Reason.Welcome, Amount.Diamonds(10_000)));
        if (isElsewhere)
            UIManager.Inst.ShowUIForms(UIDataMgr.UIAuction);
        else
            OpenGifts();
        GiveBox();
        TestClient.Settle();
        Assert.False(UIManager.Inst.ExistUI(UIDataMgr.UIBlindboxUnboxing));
        UIManager.Inst.CloseUIForms(isElsewhere ? UIDataMgr.UIAuction : UIDataMgr.UICRGifts);
        Hand.See(UIDataMgr.UIBlindboxUnboxing, "btnNext");
        GiveBox();
        GiveBox();
        TestClient.Settle();
        for (var box = 0; box < 3; box++)
        {
            Assert.True(UIManager.Inst.ExistUI(UIDataMgr.UIBlindboxUnboxing));
            TestApp.Run(3);
            Hand.Tap(UIDataMgr.UIBlindboxUnboxing, "btnNext");
        }
        TestApp.Until(static () => !UIManager.Inst.ExistUI(UIDataMgr.UIBlindboxUnboxing));

        void GiveBox() => Assert.Equal((int)Enums.Code.Succ, Wait(() => ben.Ask<SendDiamondGiftRes>(Pck.RoomDiamondGift, new SendDiamondGiftReq { giftId = FableBox, toId = Me, Number = 1 })).Code);
    }

    static Node Seat(int mic) => UIManager.Inst.GetUI(UIDataMgr.UIChatRoom)!.Node.GetComponentsInChildren<SeatPlayer>().First(seat => seat.Mic == mic).Node;

    /// <summary>The first one goes to the seat in the room and to the head at the board.</summary>
    [Fact]
    public void A_gift_right_after_one_for_somebody_who_also_plays_at_the_watched_board_flies_only_to_whom_it_is_for()
    {
        Meet();
        Seating.SitDown();
        var flights = Scene.FindComponent<GiftFlyToMicManager>()!;
        flights.HeadOf = static _ => new(-1000, 0);
        var first = Notice(1, 0);
        flights.Play(first, default, "", static _ => new(-1000, 0));
        flights.ClearQueue(first, "");
        flights.Play(Notice(5, -1), default, "", static _ => new(1000, 0));
        TestApp.Run(1.25);
        for (var look = 0; look < 10; look++)
        {
            Assert.All(flights.Node.GetComponentsInChildren<GiftFlyEffectItem>(), static picture => Assert.True(picture.Node.Position.X > -100));
            TestApp.Run(0.1);
        }

        ClientNoticeGift Notice(int count, int seat) => new(new GiftView { Id = Balloon, Num = count, micEffect = true }, null, new UserTinyModel { Userid = ben.Id }, new UserTinyModel { Userid = Me },
            GiftHornType.GiftHornNone, BatchType.NotBatch, RoomEnum.GiftCurrencyType.Diamond, null, 0, seat, 0);
    }

    [Fact]
    public void Whoever_pulls_the_givers_of_a_gift_without_a_line_does_not_wait_for_them()
    {
        Meet();
        UIManager.Inst.ShowUIForms(UIDataMgr.UICRGiftTitleSponsorship, new CRGiftTitleSponsorshipTransData(Balloon, ben.Id, 0, Ben));
        Hand.See(UIDataMgr.UICRGiftTitleSponsorship, "btnBottomGoSend");
        client.StopServer();
        var hasEnded = false;
        Hand.Part(UIDataMgr.UICRGiftTitleSponsorship, "m_view2")!.GetComponent<List>()!.RefreshTip.Request!(_ => hasEnded = true);
        TestApp.Run(5);
        Assert.True(hasEnded);
    }
}
