using ChatRoom;
using Vorna.Engine;
using Vorna.LocalServer;
using Xclient;
using Pck = Enums.Pck;
using Visitor = Vorna.LocalServer.Tests.RoomClient;

namespace Vorna.Tests;

/// <summary>On a slow line the player has gone on when he is answered. What comes then belongs to what he has asked, and not to what he sees by now.</summary>
public sealed class SlowLineTests : IDisposable
{
    const long House = 100_001;

    readonly TestClient client = new();

    public void Dispose() => client.Dispose();

    static RoomData Room => RoomLogic.Inst.LogicData;

    static T Wait<T>(Func<Task<T>> ask) => Task.Run(ask).GetAwaiter().GetResult();

    static void Leave() => UIHelper.ExitChatRoom(false, true, true, true, LeaveRoomReason.LeaveRoom);

    [Fact]
    public void Whoever_comes_into_his_first_room_reads_that_it_opens_and_not_that_his_line_was_lost()
    {
        TestClient.LogIn();
        client.Server.Play(static (LateAnswers late) => late.Hold($"{SocketKind.Room}"));
        UIHelper.EnterChatRoom(House);
        TestApp.Until(static () => UIManager.Inst.ExistUI(UIDataMgr.UIReconnect));
        Assert.StartsWith("Opening the room", Hand.Text(UIDataMgr.UIReconnect, "txtDesc"));
        client.Server.Play(static (LateAnswers late) => late.Release($"{SocketKind.Room}"));
        TestApp.Until(static () => Room.roomLogined.Value && !UIManager.Inst.ExistUI(UIDataMgr.UIReconnect));
        client.AssertNothingFailed();
    }

    [Theory]
    [InlineData(nameof(UIDataMgr.UIRoomOnline), "Toggle_NewUser/text")]
    [InlineData(nameof(UIDataMgr.UIRoomMiscEntra), "btnMessageMute/text")]
    [InlineData(nameof(UIDataMgr.UIReportRoom), "roomName")]
    [InlineData(nameof(UIDataMgr.UIRoomIntegrate), "activeObject")]
    public void Whoever_opens_a_window_before_the_room_has_told_of_itself_finds_there_what_he_finds_later(string window, string part)
    {
        TestClient.LogIn();
        var own = Door.Furnish();
        client.Server.Play(static (LateAnswers late) => late.Hold(RoomApiProtocal.RoomRoomInfo));
        UIHelper.EnterChatRoom(own);
        TestApp.Until(() => client.Server.Play(static (LateAnswers late) => late.Waiting) > 0 && UIManager.Inst.ExistUI(UIDataMgr.UIChatRoom));
        var opening = new UIOpening[] { UIDataMgr.UIRoomOnline, UIDataMgr.UIRoomMiscEntra, UIDataMgr.UIReportRoom.With(own), UIDataMgr.UIRoomIntegrate.With(null) }.First(other => other.Data.name == window);
        UIManager.Inst.ShowUIForms(opening);
        var end = Clock.RealTime + 1;
        TestApp.Until(() => Clock.RealTime >= end);
        Assert.False(IsRead());
        client.Server.Play(static (LateAnswers late) => late.Release(RoomApiProtocal.RoomRoomInfo));
        TestApp.Until(IsRead);

        bool IsRead() => Hand.Shows(opening.Data, part) && Hand.Text(opening.Data, part).Length > 0;
    }

    /// <summary>Somebody else comes into the room.</summary>
    Visitor Meet()
    {
        var ben = Wait(() => Visitor.Open(client.Server, "device of Ben"));
        Wait(() => ben.Ask<LogInRes>(Pck.RoomLogin, new LogInReq { roomId = Room.roomId }));
        TestApp.Until(() => Room.GetOnlineUserModelByUid(ben.Id) != null);
        return ben;
    }

    static void ShowCard(long player) => MicOperateHelper.PlayerCard(Room.GetOnlineUserModelByUid(player)!, PermissionHelper.KickPermission.None);

    /// <summary>He is answered only after what he does next.</summary>
    void Late(string path, Action first, Action next)
    {
        TestClient.Settle();
        client.Server.Play((LateAnswers late) => late.Hold(path));
        first();
        TestApp.Until(() => client.Server.Play(static (LateAnswers late) => late.Waiting) > 0);
        next();
        client.Server.Play((LateAnswers late) => late.Release(path));
        TestClient.Settle();
    }

    [Fact]
    public void What_is_told_of_somebody_brings_no_buttons_to_the_card_of_another()
    {
        Door.EnterOwnRoom();
        using var ben = Meet();
        Late(RoomApiProtocal.CreditScore, () => ShowCard(ben.Id), static () =>
        {
            UIManager.Inst.CloseUIForms(UIDataMgr.UIRoomPlayerCard);
            ShowCard(PlayerData.Inst.id);
            Assert.False(Hand.Shows(UIDataMgr.UIRoomPlayerCard, "KickRoomBtn"));
        });
        Assert.False(Hand.Shows(UIDataMgr.UIRoomPlayerCard, "KickRoomBtn"));
        client.AssertNothingFailed();
    }

    [Fact]
    public void Whoever_goes_on_into_another_room_while_the_line_breaks_is_there_on_the_next_one()
    {
        TestClient.LogIn();
        Door.Enter(House);
        UIHelper.JumpChatRoom(House + 1, false);
        RoomNet.Inst.Reconnect();
        TestApp.Until(static () => Room.roomId == House + 1 && Room.roomLogined.Value);
        TestClient.Settle();
        Assert.Equal(House + 1, client.Server.Play((Vorna.LocalServer.Rooms rooms) => rooms.GuestOf(PlayerData.Inst.id)!.Room.Id));
        client.AssertNothingFailed();
    }

    [Fact]
    public void The_picture_of_a_small_room_does_not_stand_beside_the_name_of_the_next_one()
    {
        TestClient.LogIn();
        Door.Enter(House);
        TestApp.Until(static () => Cover() != null);
        UIHelper.MinifyChatRoom();
        var next = client.Server.Play((Vorna.LocalServer.Rooms rooms) => rooms.Find(House + 1)!.Cover);
        var picture = new Uri(client.Server.Play((HouseRooms house) => house.AddressOf(next))).AbsolutePath;
        client.Server.Play((LateAnswers late) => late.Hold(picture));
        Door.Enter(House + 1);
        TestApp.Until(static () => Room.roomId == House + 1 && Hand.Shows(UIDataMgr.UIChatRoom, "info"));
        Assert.Null(Cover());
        client.Server.Play((LateAnswers late) => late.Release(picture));
        TestApp.Until(static () => Cover() != null);

        static Texture? Cover() => UIManager.Inst.GetUI(UIDataMgr.UIChatRoom)!.Node.FindBelow("cover")!.GetComponent<RawImage>()!.Texture;
    }

    [Fact]
    public void Whoever_has_gone_elsewhere_while_his_own_room_is_furnished_stays_there()
    {
        TestClient.LogIn();
        UIManager.Inst.ShowUIForms(UIDataMgr.UIChatHall);
        Hand.Tap(UIDataMgr.UIChatHall, "minePage");
        Hand.See(UIDataMgr.UIChatHall, "btnCreate");
        Late(RoomApiProtocal.RoomCreate, static () => Pointer.Tap(Hand.Part(UIDataMgr.UIChatHall, "btnCreate")!), static () => Door.Enter(House));
        Assert.NotNull(CRPlazaLogic.Inst.LogicData.MyRoom.Value);
        Assert.Equal(House, Room.roomId);
        client.AssertNothingFailed();
    }

    [Theory]
    [InlineData("closed the box")]
    [InlineData("gone to the shop")]
    public void A_box_stays_closed_whose_choices_come_when_he_has(string done)
    {
        Door.EnterOwnRoom();
        CRPlazaLogic.Inst.LogicData.Labels = null;
        Node? box = null;
        Late(RoomApiProtocal.RoomLabels, static () => UIManager.Inst.ShowUIForms(UIDataMgr.UICRTags, CRTagsPanelType.Tag), () =>
        {
            box = UIManager.Inst.GetUI(UIDataMgr.UICRTags)!.Node;
            if (done == "gone to the shop")
                UIManager.Inst.ShowUIForms(UIDataMgr.UIStoreNew, null);
            else
                UIManager.Inst.CloseUIForms(UIDataMgr.UICRTags);
            TestApp.Until(() => !box.ActiveInHierarchy);
        });
        Assert.False(box!.ActiveInHierarchy);
        client.AssertNothingFailed();
    }

    [Fact]
    public void A_gift_to_a_friend_is_paid_once_and_arrives_though_the_answer_got_lost()
    {
        const int Friend = ComputerPlayers.FirstId, Rose = 80001;
        TestClient.LogIn();
        var me = PlayerData.Inst.id;
        client.Server.Play((Database database) => database.Execute($"INSERT OR IGNORE INTO mails VALUES ({me}, 'me@example.com')"));
        client.Server.Play((Friendships friendships) => friendships.Join(me, Friend));
        TestClient.Settle();
        var before = Coins();
        HttpTransport.Timeout = TimeSpan.FromSeconds(0.5);
        client.Server.Play(static (LateAnswers late) => late.Hold(RoomApiProtocal.pchat_send_gift));
        Web.RespPChatSendGift? answer = null;
        RoomLogic.PrivateChatSendGift(Friend, Rose, 1, reply => answer = reply);
        TestApp.Until(() => client.Server.Play(static (LateAnswers late) => late.Waiting) > 1);
        client.Server.Play(static (LateAnswers late) => late.Release(RoomApiProtocal.pchat_send_gift));
        TestApp.Until(() => answer != null);
        Assert.Equal((before - 10, before - 10), (Coins(), answer!.Balance));

        long Coins() => client.Server.Play((Purse purse) => purse.BalanceOf(me).Coins);
    }

    [Fact]
    public void What_he_has_won_since_he_gave_something_stays_on_his_balance_when_that_is_answered_late()
    {
        const int Friend = ComputerPlayers.FirstId, Rose = 80001;
        TestClient.LogIn();
        var me = PlayerData.Inst.id;
        client.LinkPhone();
        client.Server.Play((Friendships friendships) => friendships.Join(me, Friend));
        PrivateChatGiftManager.Inst.GetPrivatePropList();
        TestApp.Until(static () => PrivateChatGiftManager.Inst.Find(Rose) != null && GameData.Inst.IsFriend(Friend, false));
        PrivateChatGiftManager.Inst.SelectProp(PrivateChatGiftManager.Inst.Find(Rose)!);
        HallData.Inst.lastPrivateChatPlayer = GameData.Inst.ConvertHallPlayerToMessagePlayer(GameData.Inst.GetGameFriendById(Friend)!);
        Late(RoomApiProtocal.pchat_send_gift, PrivateChatGiftManager.Inst.SendGift, () =>
        {
            client.Server.Play((Purse purse) => purse.Give(me, "won meanwhile", Reason.Welcome, Amount.Coins(5000)));
            TestApp.Until(() => PlayerData.Inst.gold == client.CoinsOf(me));
        });
        TestApp.Run(5);
        Assert.Equal(client.CoinsOf(me), PlayerData.Inst.gold);
        client.AssertNothingFailed();
    }

    [Fact]
    public void Vouchers_that_he_has_staked_are_not_told_as_his_by_an_answer_that_is_older()
    {
        var stake = GuessWheel.Chips[0];
        Door.EnterOwnRoom();
        client.Server.Play((Purse purse) => purse.Give(PlayerData.Inst.id, "vouchers", Reason.Welcome, new Amount(GoodsKind.Vouchers, Count: 2 * stake)));
        var now = client.Server.Play(static (ServerClock clock) => clock.Milliseconds);
        var round = GuessWheel.RoundAt(now) + 1;
        client.Server.Advance(TimeSpan.FromMilliseconds(GuessWheel.BeginOf(round) - now + 500));
        Late(RoomApiProtocal.game_ticket, static () => RoomLogic.GameTicker(null), () =>
        {
            RoomNet.Inst.SendMsg(Pck.RecreationGuessBet, new GuessGameBetReq { bureauId = round, areaId = 7, Diamond = stake, useGameTicket = true });
            TestApp.Until(() => GameVoucherManager.Inst.value == stake);
        });
        Assert.Equal(stake, GameVoucherManager.Inst.value);
        client.AssertNothingFailed();
    }

    [Fact]
    public void The_name_of_a_club_can_be_given_once_and_is_told_as_saved_though_the_answer_got_lost()
    {
        TestClient.LogIn();
        client.Server.Play(static (Vorna.LocalServer.Rooms rooms) => rooms.Open(PlayerData.Inst.id, "Ana's room", "", 0));
        TestClient.Settle();
        HttpTransport.Timeout = TimeSpan.FromSeconds(0.5);
        client.Server.Play(static (LateAnswers late) => late.Hold(RoomApiProtocal.MgNameUpdate));
        Web.RespMgNameUpdate? answer = null;
        RoomLogic.UpdateClubName("Owls", reply => answer = reply);
        TestApp.Until(() => client.Server.Play(static (LateAnswers late) => late.Waiting) > 1);
        client.Server.Play(static (LateAnswers late) => late.Release(RoomApiProtocal.MgNameUpdate));
        TestApp.Until(() => answer != null);
        Assert.True(answer!.Succ);
    }

    [Fact]
    public void The_notice_that_he_writes_stays_when_he_hears_that_the_name_is_saved()
    {
        Door.EnterOwnRoom();
        UIManager.Inst.ShowUIForms(UIDataMgr.UICRInfoEdit, CRInfoPanelType.NAME);
        Hand.See(UIDataMgr.UICRInfoEdit, "btnSave");
        Keys.Press("End");
        Keys.Type(" 🌙");
        Late(RoomApiProtocal.RoomSettingUp, static () => Pointer.Tap(Hand.Part(UIDataMgr.UICRInfoEdit, "btnSave")!), static () =>
        {
            UIManager.Inst.CloseUIForms(UIDataMgr.UICRInfoEdit);
            UIManager.Inst.ShowUIForms(UIDataMgr.UICRInfoEdit, CRInfoPanelType.ACC);
        });
        Assert.EndsWith("🌙", Room.webRoomInfo.Value!.GetName());
        Assert.True(UIManager.Inst.ExistUI(UIDataMgr.UICRInfoEdit));
        client.AssertNothingFailed();
    }

    [Fact]
    public void The_words_that_he_writes_next_stay_when_he_hears_that_the_last_ones_fly()
    {
        Door.EnterOwnRoom();
        UIManager.Inst.ShowUIForms(UIDataMgr.UISendBarrage);
        Hand.Type(UIDataMgr.UISendBarrage, "m_inputTxt", "Happy birthday, dear Ben");
        TestApp.Until(static () => Hand.Part(UIDataMgr.UISendBarrage, "btnSend")!.GetComponent<Button>()!.Interactable);
        Late(RoomApiProtocal.BagUseItem, static () => Pointer.Tap(Hand.Part(UIDataMgr.UISendBarrage, "btnSend")!), static () =>
        {
            UIManager.Inst.CloseUIForms(UIDataMgr.UISendBarrage);
            UIManager.Inst.ShowUIForms(UIDataMgr.UISendBarrage);
        });
        Assert.True(UIManager.Inst.ExistUI(UIDataMgr.UISendBarrage));
        client.AssertNothingFailed();
    }

    [Fact]
    public void Words_that_are_about_to_fly_are_not_sent_again_when_he_writes_on()
    {
        Door.EnterOwnRoom();
        UIManager.Inst.ShowUIForms(UIDataMgr.UISendBarrage);
        Write("Happy birthday");
        TestApp.Until(static () => Send.CanUse);
        Late(RoomApiProtocal.BagUseItem, static () => Pointer.Tap(Send.Node), static () =>
        {
            Write(", Ben!");
            Assert.False(Send.CanUse);
            UIManager.Inst.CloseUIForms(UIDataMgr.UISendBarrage);
            UIManager.Inst.ShowUIForms(UIDataMgr.UISendBarrage);
            Write("Good night, Ana");
            TestApp.Until(static () => Send.CanUse);
        });
        client.AssertNothingFailed();

        static void Write(string text)
        {
            Pointer.Tap(Hand.Part(UIDataMgr.UISendBarrage, "m_inputTxt")!);
            Keys.Type(text);
        }
    }

    [Fact]
    public void Words_that_have_flown_while_he_read_another_page_are_not_there_to_be_sent_again()
    {
        Door.EnterOwnRoom();
        UIManager.Inst.ShowUIForms(UIDataMgr.UISendBarrage);
        Hand.Type(UIDataMgr.UISendBarrage, "m_inputTxt", "Happy birthday, dear Ben");
        TestApp.Until(static () => Send.CanUse);
        Late(RoomApiProtocal.BagUseItem, static () => Pointer.Tap(Send.Node), static () => UIManager.Inst.ShowUIForms(UIDataMgr.UIMedalRank));
        UIManager.Inst.CloseUIForms(UIDataMgr.UIMedalRank);
        Assert.False(UIManager.Inst.ExistUI(UIDataMgr.UISendBarrage));
        UIManager.Inst.ShowUIForms(UIDataMgr.UISendBarrage);
        Assert.Equal("", Hand.Part(UIDataMgr.UISendBarrage, "m_inputTxt")!.GetComponent<InputField>()!.Content);
    }

    static Button Send => Hand.Part(UIDataMgr.UISendBarrage, "btnSend")!.GetComponent<Button>()!;

    [Fact]
    public void The_card_of_a_seat_does_not_follow_him_out_of_the_room()
    {
        TestClient.LogIn();
        Door.Enter(House);
        Room.userModel.Value!.SetUserRole(RoomEnum.UserRoleEnum.Admin);
        Late(RoomApiProtocal.RoomMicManage, UIManager.Inst.GetUI(UIDataMgr.UIChatRoom)!.Node.GetComponentInChildren<SeatPlayer>()!.Tap, Leave);
        Assert.False(UIManager.Inst.ExistUIs(UIDataMgr.UIRoomOwnerCard, UIDataMgr.UIRoomPlayerCard));
        client.AssertNothingFailed();
    }

    [Fact]
    public void The_wish_for_a_friend_does_not_follow_him_out_of_the_room()
    {
        TestClient.LogIn();
        Door.Enter(House);
        using var ben = Meet();
        ShowCard(ben.Id);
        Hand.See(UIDataMgr.UIRoomPlayerCard, "m_addFriendsBtn");
        Late(RoomApiProtocal.gift_add_friend, static () => Pointer.Tap(Hand.Part(UIDataMgr.UIRoomPlayerCard, "m_addFriendsBtn")!), Leave);
        Assert.False(UIManager.Inst.ExistUI(UIDataMgr.UIGiftsMakeFriendRequest));
        client.AssertNothingFailed();
    }

    [Fact]
    public void Before_somebodys_fans_have_come_no_place_among_them_is_seen()
    {
        TestClient.LogIn();
        Door.Enter(House);
        using var ben = Meet();
        Late(RoomApiProtocal.fans_rank, () => UIManager.Inst.ShowUIForms(UIDataMgr.UICRGiftContributeRank, Room.GetOnlineUserModelByUid(ben.Id)!),
            static () => Assert.False(Hand.Shows(UIDataMgr.UICRGiftContributeRank, "meItem")));
        Hand.See(UIDataMgr.UICRGiftContributeRank, "meItem");
        client.AssertNothingFailed();
    }

    [Fact]
    public void Nobody_sits_down_in_another_room_than_the_one_that_he_has_joined()
    {
        TestClient.LogIn();
        client.LinkPhone();
        var (first, next) = client.Server.Play(static (Vorna.LocalServer.Rooms rooms) => (rooms.Open(ComputerPlayers.FirstId, "First", "", 0).Id, rooms.Open(ComputerPlayers.FirstId + 1, "Next", "", 0).Id));
        Door.Enter(first);
        MicOperateHelper.JoinForFree(3);
        Hand.See(UIDataMgr.UIMsgBox, "btn_ok");
        Late(nameof(SocketKind.Room), static () => Pointer.Tap(Hand.Part(UIDataMgr.UIMsgBox, "btn_ok")!), () =>
        {
            Leave();
            UIHelper.EnterChatRoom(next);
        });
        TestApp.Until(() => Room.roomId == next && Room.roomLogined.Value);
        TestClient.Settle();
        Assert.Null(RoomMicLogic.Inst.LogicData.GetMyUserModel());
        Assert.Equal(RoomEnum.UserRoleEnum.Guest, Room.userModel.Value!.GetUserRole());
        client.AssertNothingFailed();
    }

    [Fact]
    public void Whoever_has_left_a_room_hears_of_it_only_what_is_for_him_anywhere()
    {
        TestClient.LogIn();
        Door.Enter(House);
        List<string> heard = [];
        Late(RoomApiProtocal.RoomExpInfo, () => RoomApi.RoomExpInfo(new Web.ReqRoomExpInfo { RoomIdx = House })
            .Then(_ => heard.Add("its level")).Catch(_ => heard.Add("a failure")).Finally(() => heard.Add("the end")), Leave);
        Assert.Equal(["the end"], heard);

        Door.Enter(House);
        Late(RoomApiProtocal.BagUseItem, () => RoomApi.BagUseItem(new Web.ReqBackpackGoodsUse { GoodsType = BagItems.CarPieces, Num = 1, RoomId = House }).Then(_ => heard.Add("what he used")), Leave);
        Assert.Equal(["the end", "what he used"], heard);
        client.AssertNothingFailed();
    }

    [Fact]
    public void The_club_of_one_room_is_not_that_of_the_next()
    {
        TestClient.LogIn();
        var next = client.Server.Play(static (Vorna.LocalServer.Rooms rooms) => rooms.Open(ComputerPlayers.FirstId, "Next", "", 0).Id);
        Door.Enter(House);
        Late(RoomApiProtocal.RequestMemberGroupInfo, MemberTeamLogic.Inst.RequestMemberGroupInfo, () =>
        {
            Leave();
            Door.Enter(next);
        });
        Assert.Null(MemberTeamLogic.Inst.LogicData.memberGroupInfo.Value);
        client.AssertNothingFailed();
    }

    /// <summary>The room learns only on the new line that he is back. What he taps before would be refused.</summary>
    [Fact]
    public void After_a_broken_line_he_waits_until_he_is_in_the_room_again()
    {
        TestClient.LogIn();
        Door.Enter(House);
        BreakLine();
        Assert.True(UIManager.Inst.ExistUI(UIDataMgr.UIReconnect));
        client.Server.Play(static (LateAnswers late) => late.Release(nameof(SocketKind.Room)));
        TestApp.Until(static () => Room.roomLogined.Value && !UIManager.Inst.ExistUI(UIDataMgr.UIReconnect));
        Hand.Tap(UIDataMgr.UIChatRoom, "minify");
        Assert.True(Room.roomIsMinify);
        client.AssertNothingFailed();
    }

    [Fact]
    public void He_waits_for_his_room_also_when_the_hall_is_back_first()
    {
        TestClient.LogIn();
        Door.Enter(House);
        BreakLine();
        var isBack = false;
        HallNet.Inst.OnReconnectEvent += () => isBack = true;
        HallNet.Inst.StartReconnect();
        TestApp.Until(() => isBack, TestApp.Standstill);
        Assert.True(UIManager.Inst.ExistUI(UIDataMgr.UIReconnect));
        client.Server.Play(static (LateAnswers late) => late.Release(nameof(SocketKind.Room)));
        TestApp.Until(static () => Room.roomLogined.Value && !UIManager.Inst.ExistUI(UIDataMgr.UIReconnect));
        client.AssertNothingFailed();
    }

    [Fact]
    public void Whoever_was_barred_while_his_line_was_broken_is_told_so_and_asked_no_more_whether_to_wait()
    {
        TestClient.LogIn();
        Door.Enter(House);
        BreakLine();
        TestApp.Until(static () => UIManager.Inst.ExistUI(UIDataMgr.UIReconnectBox));
        client.Server.Play((Vorna.LocalServer.Rooms rooms) => client.Server.Play((RoomBook book) => book.TryBlock(PlayerData.Inst.id, rooms.Find(House)!, ComputerPlayers.FirstId)));
        client.Server.Play(static (LateAnswers late) => late.Release(nameof(SocketKind.Room)));
        TestApp.Until(static () => Room.roomId == 0 && UIManager.Inst.ExistUI(UIDataMgr.UIMsgBox));
        Assert.False(UIManager.Inst.ExistUIs(UIDataMgr.UIReconnect, UIDataMgr.UIReconnectBox));
        client.AssertNothingFailed();
    }

    [Fact]
    public void Whoever_closes_the_question_whether_to_wait_still_sees_that_he_waits()
    {
        TestClient.LogIn();
        Door.Enter(House);
        BreakLine();
        TestApp.Until(static () => UIManager.Inst.GetUI(UIDataMgr.UIReconnectBox) is { } question && !Surprise.IsAt(question.Node));
        Keys.Press("Escape");
        TestApp.Until(static () => !UIManager.Inst.ExistUI(UIDataMgr.UIReconnectBox));
        Assert.True(UIManager.Inst.ExistUI(UIDataMgr.UIReconnect));
    }

    [Fact]
    public void Nobody_is_to_get_a_gift_who_has_left_while_the_line_was_broken()
    {
        TestClient.LogIn();
        Door.Enter(House);
        using var ben = Meet();
        var gifts = RoomGiftLogic.Inst.LogicData;
        gifts.SetReceiveUser(Room.GetOnlineUserModelByUid(ben.Id));
        Intel.Refresh(NetworkReachability.None);
        TestApp.Run(0.2);
        Wait(() => ben.Ask<LogOutRes>(Pck.RoomLogout, new LogOutReq()));
        Intel.Refresh(NetworkReachability.LocalArea);
        TestApp.Until(() => gifts.m_sendToUser == null);
    }

    /// <summary>The next one is open, and nothing has been answered on it yet.</summary>
    void BreakLine()
    {
        var isOpen = false;
        EventManager.Inst.RoomNetConnected += () => isOpen = true;
        client.Server.Play(static (LateAnswers late) => late.Hold(nameof(SocketKind.Room)));
        RoomNet.Inst.Reconnect();
        TestApp.Until(() => isOpen);
    }

    [Fact]
    public void What_was_said_in_all_rooms_is_read_as_soon_as_it_comes()
    {
        TestClient.LogIn();
        using var ben = Wait(() => Visitor.Open(client.Server, "device of Ben"));
        Wait(() => ben.Ask<LogInRes>(Pck.RoomLogin, new LogInReq { roomId = House + 1 }));
        Wait(() => ben.Ask<SendWorldChannelTextRes>(Pck.ROOMWCSayText, new SendWorldChannelTextReq { Text = "Who sings?" }));
        UIHelper.EnterChatRoom(House);
        TestApp.Until(static () => Room.roomLogined.Value);
        client.Server.Play(static (LateAnswers late) => late.Hold(nameof(SocketKind.Room)));
        TestApp.Until(() => client.Server.Play(static (LateAnswers late) => late.Waiting) > 0);
        var screen = UIManager.Inst.GetUI(UIDataMgr.UIChatRoom)!.Node;
        screen.FindBelow("messageTab")!.GetComponent<TabGroup>()!.index = RoomMessageData.WorldTab;
        client.Server.Play(static (LateAnswers late) => late.Release(nameof(SocketKind.Room)));
        TestApp.Until(() => screen.GetComponentsInChildren<RoomMessageItem>().Any(static line => line.Message?.msg is NotifySendWorldChannelText { Text: "Who sings?" }));
        client.AssertNothingFailed();
    }

    [Fact]
    public void The_list_of_members_looks_no_longer_when_no_answer_comes()
    {
        Door.EnterOwnRoom();
        GuideManager.Inst.FinishGuide(GuideType.ROOM_TEXTURE_GUIDE);
        UIManager.Inst.ShowUIForms(UIDataMgr.UIChatRoomInfo);
        Hand.See(UIDataMgr.UIChatRoomInfo, "tabs");
        HttpTransport.Timeout = TimeSpan.FromSeconds(0.5);
        client.Server.Play(static (LateAnswers late) => late.Hold(RoomApiProtocal.RoomMembers));
        Pointer.Tap(Hand.Part(UIDataMgr.UIChatRoomInfo, "tabs")!.Children[1]);
        TestApp.Until(static () => Hand.Shows(UIDataMgr.UIChatRoomInfo, "loading"));
        TestApp.Until(static () => !Hand.Shows(UIDataMgr.UIChatRoomInfo, "loading"));
        client.Server.Play(static (LateAnswers late) => late.Release(RoomApiProtocal.RoomMembers));
    }
}
