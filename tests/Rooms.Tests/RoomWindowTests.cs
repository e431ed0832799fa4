using System.Numerics;
using ChatRoom;
using Vorna.Engine;
using Vorna.LocalServer;
using Xclient;
using Pck = Enums.Pck;
using Visitor = Vorna.LocalServer.Tests.RoomClient;

namespace Vorna.Tests;

/// <summary>What a person does in a room's window.</summary>
public sealed class RoomWindowTests : IDisposable
{
    const long House = 100_001;

    readonly TestClient client = new();

    public void Dispose() => client.Dispose();

    static RoomData Room => RoomLogic.Inst.LogicData;
    static RoomMicData Seats => RoomMicLogic.Inst.LogicData;

    static void Enter()
    {
        TestClient.LogIn();
        UIHelper.EnterChatRoom(House);
        TestApp.Until(() => Room.roomLogined.Value && Room.userList.Value!.Count > 0 && UIManager.Inst.ExistUI(UIDataMgr.UIChatRoom));
    }

    static SeatPlayer Seat(int mic) => UIManager.Inst.GetUI(UIDataMgr.UIChatRoom)!.Node.GetComponentsInChildren<SeatPlayer>().First(seat => seat.Mic == mic);

    /// <summary>As long as the rooms don't know him, he waits outside.</summary>
    [Fact]
    public void Whoever_goes_into_a_room_before_its_line_has_opened_can_tap_who_sits_there_as_soon_as_he_sees_them()
    {
        client.Server.Play(static (LateAnswers late) => late.Hold($"{SocketKind.Room}"));
        TestClient.LogIn();
        UIHelper.EnterChatRoom(House);
        TestApp.Until(static () => UIManager.Inst.ExistUI(UIDataMgr.UIChatRoom));
        Assert.False(Room.roomLogined.Value);
        client.Server.Play(static (LateAnswers late) => late.Release($"{SocketKind.Room}"));
        TestApp.Until(static () => Room.roomLogined.Value && Seat(0).UserId > 0);
        Assert.False(Surprise.IsAt(Seat(0).Node));
    }

    [Fact]
    public void A_sheet_that_is_pulled_twice_comes_back_to_where_it_stood()
    {
        Enter();
        UIManager.Inst.ShowUIForms(UIDataMgr.UICRMsgBox, 0);
        Hand.See(UIDataMgr.UICRMsgBox, "friends");
        var (sheet, handle) = (Hand.Part(UIDataMgr.UICRMsgBox, "Panel")!, Hand.Part(UIDataMgr.UICRMsgBox, "TabClose")!);
        var place = sheet.AnchoredPosition;
        for (var pull = 0; pull < 2; pull++)
        {
            var finger = handle.LocalToWorld(handle.Rect.Centre);
            Pointer.Down(finger);
            Pointer.Move(finger - new Vector2(0, 200));
            Pointer.Up(finger - new Vector2(0, 200));
            TestApp.Run(0.1);
        }
        TestApp.Run(1);
        Assert.Equal(place, sheet.AnchoredPosition);
    }

    [Fact]
    public void Ways_beside_the_talk_make_room_for_a_new_one_step_by_step()
    {
        Enter();
        TestApp.Run(3);
        var (side, music) = (Hand.Part(UIDataMgr.UIChatRoom, "side")!, Hand.Part(UIDataMgr.UIChatRoom, "side/music")!);
        side.GetComponent<RechargeEntry>()!.Enabled = false;
        var place = music.Position.Y;
        side.Children.First(static way => way.Name == "offer").SetActive(true);
        Scene.Current.Step();
        Scene.Current.Step();
        Assert.InRange(music.Position.Y, place, place + 60);
        TestApp.Run(1);
        Assert.InRange(music.Position.Y, place + 130, place + 180);
    }

    /// <summary>Both run in the row of heads, which don't light up between them.</summary>
    [Fact]
    public void What_he_earns_for_the_club_and_the_news_are_told_one_after_the_other()
    {
        Enter();
        TestApp.Until(static () => !IsTold("newsLane/news") && !IsTold("contribution"));
        RoomMessageLogic.Inst.LogicData.TransportationsEnterRoomAddMessage(Room.userList.Value![0]);
        TestApp.Until(static () => IsTold("newsLane/news"));
        MemberTeamLogic.Inst.LogicData.contribAdd.ForceValue = 20;
        Assert.False(IsTold("contribution"));
        TestApp.Until(static () => IsTold("contribution"));
        Assert.Equal(0, Heads());
        RoomMessageLogic.Inst.LogicData.TransportationsEnterRoomAddMessage(Room.userList.Value![0]);
        TestApp.Run(0.5);
        Assert.False(IsTold("newsLane/news"));
        TestApp.Until(static () => IsTold("newsLane/news"));
        Assert.Equal((false, 0), (IsTold("contribution"), Heads()));

        static bool IsTold(string what) => Hand.Shows(UIDataMgr.UIChatRoom, what);
        static float Heads() => Hand.Part(UIDataMgr.UIChatRoom, "people")!.GetComponent<AlphaGroup>()!.Alpha;
    }

    [Fact]
    public void He_sits_down_writes_makes_the_room_small_comes_back_and_leaves()
    {
        Enter();
        Hand.See(UIDataMgr.UIChatRoom, "bar/mic");
        var free = Seats.GetAvailableMic()[0];
        Pointer.Tap(Seat(free).Node);
        TestApp.Until(() => Seats.GetMyUserModel()?.GetMicOrder() == free);
        Hand.Type(UIDataMgr.UIChatRoom, "bar/say", "Good evening, everybody! 👋");
        Assert.False(Hand.Shows(UIDataMgr.UIChatRoom, "bar/speaker"));
        Keys.Press("Return");
        TestApp.Until(() => RoomMessageLogic.Inst.LogicData.roomMessages.Exists(message => message.msg is SayTextRes));
        Hand.See(UIDataMgr.UIChatRoom, "bar/speaker");

        Hand.Tap(UIDataMgr.UIChatRoom, "minify");
        // He is no newcomer any more, so the day's gift greets him in the hall.
        Hand.See(UIDataMgr.UIDailyBonus_14, "grid/day1");
        UIManager.Inst.CloseUIForms(UIDataMgr.UIDailyBonus_14);
        Hand.See(UIDataMgr.UIRoomMinify, "back");
        Assert.False(UIManager.Inst.ExistUI(UIDataMgr.UIChatRoom));
        Assert.NotNull(Seats.GetMyUserModel());
        Assert.True(Room.roomIsMinify);
        // As when the line to the slot machine breaks.
        SceneLoader.Inst.LoadPlaza();
        Hand.Tap(UIDataMgr.UIRoomMinify, "back");
        Hand.See(UIDataMgr.UIChatRoom, "more");

        Hand.Tap(UIDataMgr.UIChatRoom, "more");
        Hand.Tap(UIDataMgr.UIRoomMiniClose, "ExitBtn");
        TestApp.Run(1);
        Assert.Equal(0, Room.roomId);
        Assert.False(UIManager.Inst.ExistUI(UIDataMgr.UIChatRoom));
        Assert.True(PlayerData.Inst.BattleFlag);
        client.AssertNothingFailed();
    }

    [Fact]
    public void Whoever_sits_holds_the_face_in_the_line_to_find_ready_phrases()
    {
        Enter();
        Pointer.Tap(Seat(Seats.GetAvailableMic()[0]).Node);
        TestApp.Until(static () => Seats.isMeInMic.Value);
        Hand.See(UIDataMgr.UIChatRoom, "say/emoji");
        var face = Hand.Part(UIDataMgr.UIChatRoom, "say/emoji")!;
        Pointer.Down(face.Position);
        TestApp.Run(0.5);
        Pointer.Up(face.Position);
        Hand.Tap(static () => Hand.Part(UIDataMgr.UIQuickChat, "phrases")?[0]);
        TestApp.Until(static () => RoomMessageLogic.Inst.LogicData.roomMessages.Exists(static message => message.msg is SayTextRes));
        Assert.False(UIManager.Inst.ExistUI(UIDataMgr.UICREmoji));
    }

    [Fact]
    public void The_back_key_closes_the_notice_of_the_room_first_and_then_the_room()
    {
        Enter();
        Hand.Tap(UIDataMgr.UIChatRoom, "notice");
        Hand.See(UIDataMgr.UIChatRoom, "m_viewAnnouncement");
        Keys.Press("Escape");
        TestApp.Run(0.5);
        Assert.Equal((true, false), (UIManager.Inst.ExistUI(UIDataMgr.UIChatRoom), Hand.Shows(UIDataMgr.UIChatRoom, "m_viewAnnouncement")));
        Keys.Press("Escape");
        TestApp.Until(static () => !UIManager.Inst.ExistUI(UIDataMgr.UIChatRoom) && Room.roomIsMinify);
    }

    [Fact]
    public void Whoever_presses_the_back_key_twice_closes_the_sheet_and_stays_in_the_room()
    {
        Enter();
        UIManager.Inst.ShowUIForms(UIDataMgr.UIRoomOnline);
        TestApp.Run(0.8);
        for (var press = 0; press < 2; press++)
        {
            Keys.Press("Escape");
            TestApp.Run(0.1);
        }
        TestApp.Run(0.5);
        Assert.Equal((false, true), (UIManager.Inst.ExistUI(UIDataMgr.UIRoomOnline), UIManager.Inst.ExistUI(UIDataMgr.UIChatRoom)));
    }

    [Fact]
    public void Whoever_leaves_his_line_with_two_quick_presses_of_the_back_key_stays_in_the_room()
    {
        Enter();
        Hand.Type(UIDataMgr.UIChatRoom, "bar/say", "I think");
        for (var press = 0; press < 2; press++)
        {
            Keys.Press("Escape");
            TestApp.Run(0.1);
        }
        TestApp.Run(0.5);
        Assert.True(UIManager.Inst.ExistUI(UIDataMgr.UIChatRoom));
    }

    [Fact]
    public void The_back_key_closes_a_window_in_which_nothing_was_written_with_the_first_press_also_after_a_question()
    {
        Enter();
        UIManager.Inst.ShowUIForms(UIDataMgr.UISignatureEdit);
        TestApp.Run(1);
        UIManager.Inst.ShowMsgBox(new MsgBoxInfo { TextValue = "tip" });
        foreach (var isOpen in new[] { true, false })
        {
            TestApp.Run(0.5);
            Keys.Press("Escape");
            TestApp.Run(0.5);
            Assert.Equal((false, isOpen), (UIManager.Inst.ExistUI(UIDataMgr.UIMsgBox), UIManager.Inst.ExistUI(UIDataMgr.UISignatureEdit)));
        }
    }

    [Fact]
    public void News_that_lead_from_one_room_into_another_do_not_lie_over_it()
    {
        Enter();
        UIManager.Inst.ShowUIForms(UIDataMgr.UISystemNotice);
        TestApp.Run(0.5);
        UIHelper.EnterChatRoom(House + 1);
        TestApp.Until(static () => Room.roomId == House + 1);
        Assert.False(UIManager.Inst.ExistUI(UIDataMgr.UISystemNotice));
    }

    [Fact]
    public void What_is_announced_beside_the_talk_leads_to_its_page()
    {
        Enter();
        Hand.See(UIDataMgr.UIChatRoom, "announced");
        TestApp.Run(1);
        Hand.Draw("announced");
        Pointer.Tap(UIManager.Inst.GetUI(UIDataMgr.UIChatRoom)!.Node.FindBelow("announced")!.GetComponentInChildren<Button>()!.Node);
        TestApp.Until(static () => UIManager.Inst.ExistUI(UIDataMgr.UIWebAct));
        client.AssertNothingFailed();
    }

    [Fact]
    public void A_double_tap_makes_somebody_with_a_camera_large_until_he_switches_it_off()
    {
        Enter();
        Seats.OnNoticeMicUp(new UserMicModel { Userid = 7, Name = "Ben", micOrder = 7, micVideo = true });
        var large = UIManager.Inst.GetUI(UIDataMgr.UIChatRoom)!.Node.FindBelow("bigVideo")!;
        TapTwice(Seat(7).Node);
        Assert.True(large.ActiveSelf);
        Hand.See(UIDataMgr.UIChatRoom, "bigVideo");
        TapTwice(large);
        TestApp.Until(() => !large.ActiveSelf);
        TapTwice(Seat(7).Node);
        Keys.Press("Escape");
        TestApp.Until(() => !large.ActiveSelf);
        Assert.True(UIManager.Inst.ExistUI(UIDataMgr.UIChatRoom));

        TestApp.Run(0.5);
        Pointer.Tap(Seat(7).Node);
        TestApp.Until(() => UIManager.Inst.ExistUI(UIDataMgr.UIRoomPlayerCard));
        Assert.False(Surprise.IsAt(UIManager.Inst.GetUI(UIDataMgr.UIRoomPlayerCard)!.Node));
        UIManager.Inst.DestoryUIForms(UIDataMgr.UIRoomPlayerCard);
        TapTwice(Seat(7).Node);
        Seats.OnNoticeChangeMicVideo(new NoticeChangeMicVideo { userId = 7, Video = false });
        TestApp.Until(() => !large.ActiveSelf);

        static void TapTwice(Node node)
        {
            TestApp.Run(0.5);
            Pointer.Tap(node);
            TestApp.Run(0.1);
            Pointer.Tap(node);
            TestApp.Run(0.1);
        }
    }

    /// <summary>Two gifts on one seat don't cover each other, and whoever sits there next has nothing to do with them.</summary>
    [Fact]
    public void Gifts_move_on_a_seat_one_after_the_other_until_its_person_leaves()
    {
        // Waves have a figure too, and so they can stand for a gift's.
        const long figure = 85_002 - GoodsCatalogue.OnSeat;
        Enter();
        Seats.OnNoticeMicUp(new UserMicModel { Userid = 7, Name = "Ben", micOrder = 7, giftScore = 18_240 });
        var gift = Seat(7).Node.Find("gift")!;
        Assert.Equal("18.2K", Seat(7).Node.Find("score/count")!.GetComponent<Text>()!.Content);
        RoomViewHelper.GetRoomMicView()!.OnMicGift(7, figure, 3);
        TestApp.Until(() => gift.ActiveSelf);
        gift.SetActive(false);
        TestApp.Until(() => gift.ActiveSelf);
        Seats.OnNoticeMicDown(7);
        Assert.False(gift.ActiveSelf);
        TestApp.Run(3);
        Assert.False(gift.ActiveSelf);
    }

    [Fact]
    public void What_was_given_before_does_not_move_again_while_the_next_gift_is_on_its_way()
    {
        const long rose = 80_001, coffee = 80_002;
        Enter();
        Seats.OnNoticeMicUp(new UserMicModel { Userid = 7, Name = "Ben", micOrder = 7 });
        var figure = Seat(7).Node.Find("gift/figure")!.GetComponent<Skeleton>()!;
        RoomViewHelper.GetRoomMicView()!.OnMicGift(7, rose, 1);
        TestApp.Until(() => figure.IsPlaying);
        TestApp.Until(() => !figure.Node.ActiveInHierarchy);
        TestApp.Run(3);
        RoomViewHelper.GetRoomMicView()!.OnMicGift(7, coffee, 1);
        Assert.False(figure.Node.ActiveInHierarchy);
        TestApp.Until(() => figure.Node.ActiveInHierarchy);
        Assert.Contains($"{coffee}", figure.Data);
    }

    [Fact]
    public void Waves_go_round_whoever_speaks_on_his_seat()
    {
        using var ben = Wait(() => Visitor.Open(client.Server, "device of Ben"));
        Enter();
        var login = Wait(() => ben.Ask<LogInRes>(Pck.RoomLogin, new LogInReq { roomId = House }));
        VoiceLink.OpenInput = () => new Tone();
        using var voice = new VoiceLink(new Uri(client.Server.Settings.VoiceRelay), VoiceKey.Parse(login.Room.channelKey)!, ben.Id) { IsSpeaking = true };
        TestApp.Run(1);
        Assert.DoesNotContain(Seats.GetAvailableMic(), mic => Waves(mic));

        var seat = Seats.GetAvailableMic()[^1];
        Wait(() => ben.Ask<MicUpRes>(Pck.RoomMicUp, new MicUpReq { micOrder = seat }));
        TestApp.Until(() => Waves(seat));
        Hand.See(UIDataMgr.UIChatRoom, "seats");
        Wait(() => ben.Ask<MicDownRes>(Pck.RoomMicDown, new MicDownReq()));
        TestApp.Until(() => !Waves(seat));

        // The house's guests have no voice; their lines are seen on their seats.
        var host = Seats.GetUserModelByMic(0)!;
        TestApp.Until(() => !Waves(0));
        RoomMessageLogic.Inst.LogicData.OnNoticeChatText(new Xclient.NotifySayText { User = new Xclient.UserTinyModel { Userid = host.GetUserId(), Name = host.GetName() }, Text = "Hello" });
        Assert.True(Waves(0));

        static bool Waves(int mic) => Seat(mic).Node.Find("waves")!.ActiveSelf;
    }

    static T Wait<T>(Func<Task<T>> ask) => Task.Run(ask).GetAwaiter().GetResult();

    [Fact]
    public void A_room_that_never_falls_silent_still_shows_its_lines()
    {
        Enter();
        var lines = UIManager.Inst.GetUI(UIDataMgr.UIChatRoom)!.Node.FindBelow("lines")!.GetComponent<List>()!;
        var before = lines.Count;
        for (var i = 0; i < 20; i++)
        {
            RoomMessageLogic.Inst.LogicData.OnNoticeChatText(new Xclient.NotifySayText { User = new Xclient.UserTinyModel { Userid = 7, Name = "Ben" }, Text = $"{i}" });
            TestApp.Run(0.05);
        }
        Assert.True(lines.Count >= before + 10);
    }

    [Fact]
    public void Whoever_runs_the_room_drags_people_to_other_seats_and_others_do_not()
    {
        using var ben = Wait(() => Visitor.Open(client.Server, "device of Ben"));
        TestClient.LogIn();
        var own = 0L;
        RoomApi.RoomCreate(new Web.ReqCreateRoom { Name = "Mine" }).Then(reply => own = reply.Room.RoomId);
        TestApp.Until(() => own != 0);
        // The last free seats are left to people, so no guest of the house sits down on one of these.
        client.Server.Play((Vorna.LocalServer.Rooms rooms) => rooms.Find(own)!.LockedSeats.UnionWith([2, 3, 4, 5, 7]));
        UIHelper.EnterChatRoom(own);
        TestApp.Until(() => Room.roomLogined.Value && UIManager.Inst.ExistUI(UIDataMgr.UIChatRoom));
        Wait(() => ben.Ask<LogInRes>(Pck.RoomLogin, new LogInReq { roomId = own }));
        Wait(() => ben.Ask<MicUpRes>(Pck.RoomMicUp, new MicUpReq { micOrder = 1 }));
        TestApp.Until(() => Seats.GetUserModelByMic(1) != null);
        // The room asks for that a moment after its screen is there.
        TestApp.Until(() => Room.IsMicSwapOpen);

        foreach (var beside in (int[])[-50, 0, 50])
            Drag(from: 1, to: 1, beside);
        TestClient.Settle();
        Assert.Equal(ben.Id, Seats.GetUserModelByMic(1)?.GetUserId());
        Drag(from: 1, to: 6);
        TestApp.Until(() => Seats.GetUserModelByMic(6)?.GetUserId() == ben.Id);
        Assert.Null(Seats.GetUserModelByMic(1));
        TestApp.Until(() => RoomMessageLogic.Inst.LogicData.roomMessages.Exists(message => message.msg is SeatSwapInfo { To: 6 }));

        Room.userModel.Value!.SetUserRole(RoomEnum.UserRoleEnum.Guest);
        Assert.False(Seats.HasMicDragOperatorPrivilege(6));
        client.AssertNothingFailed();
    }

    /// <param name="beside">So far from the middle of the seats the finger is.</param>
    static void Drag(int from, int to, float beside = 0)
    {
        Pointer.Down(At(from));
        TestApp.Run(1.1);
        Pointer.Move(At(to));
        TestApp.Run(0.2);
        Pointer.Up(At(to));

        Vector2 At(int seat) => Seat(seat).Node.LocalToWorld(Seat(seat).Node.Rect.Centre + new Vector2(beside, 0));
    }

    [Fact]
    public void After_a_table_he_is_back_in_his_small_room()
    {
        Enter();
        Hand.Tap(UIDataMgr.UIChatRoom, "minify");
        UIManager.Inst.ShowUIForms(UIDataMgr.UISelectLudoPublic, new SelectLudoData { gameMode = GameMode.PELMARI_1v1, selectType = SelectLudoType.PUBLIC });
        TestApp.Until(() => Room.roomId == 0);
        TestApp.Run(2);
        Assert.Equal(0, Room.roomId);

        UIManager.Inst.DestoryUIForms(UIDataMgr.UISelectLudoPublic);
        UIManager.Inst.ShowUIForms(UIDataMgr.UIMain, null);
        TestApp.Until(() => Room.roomLogined.Value);
        Assert.Equal(House, Room.roomId);
        Hand.Tap(UIDataMgr.UIRoomMinify, "back");
        Hand.See(UIDataMgr.UIChatRoom, "bar/mic");
        client.AssertNothingFailed();
    }

    [Fact]
    public void In_the_next_room_he_drives_in_too_and_finds_what_people_give_for_together()
    {
        const int Car = 84_002;
        TestClient.LogIn();
        client.Server.Play((Purse purse) => purse.Give(PlayerData.Inst.id, "car", Reason.Welcome, new Amount(GoodsKind.RoomCars, Car, 1, null)));
        client.Server.Play((Wardrobe wardrobe) => wardrobe.Wear(PlayerData.Inst.id, GoodsKind.RoomCars, Car));
        var driven = new List<long>();
        EventManager.Inst.NotifyRoomGift += (gift, _, type) =>
        {
            if (type == GiftsEffectType.RoomCars)
                driven.Add(gift.Id);
        };
        Door.Enter(House);
        TestApp.Run(3);
        driven.Clear();
        UIHelper.JumpChatRoom(100_002, false);
        TestApp.Until(static () => RoomLogic.Inst.LogicData is { roomId: 100_002, webRoomInfo.Value: not null });
        TestApp.Run(3);
        Assert.Contains(Car, driven);
        Assert.Equal(100_002, CrowdFundingLogic.Inst.LoadedRoom);
    }

    [Fact]
    public void After_a_game_gifts_go_on_growing_in_the_small_room_and_he_is_asked_to_join_it()
    {
        TestClient.LogIn();
        Door.Enter(House);
        UIHelper.MinifyChatRoom();
        RoomBreak.Inst.Begin();
        TestApp.Until(static () => RoomLogic.Inst.LogicData.roomLogined.Value);
        TestApp.Until(static () => UIManager.Inst.Node.GetComponent<AFKItemGiftTimer>() != null);
        UIHelper.RecoverChatRoom();
        TestApp.Run(40, frame: 0.1);
        Assert.Contains(RoomMessageLogic.Inst.LogicData.GetMsgListByTabIndex(), static line => line.msg is MemberTeamJoin);
        RoomNet.Inst.Disconnet();
        TestApp.Until(static () => !RoomLogic.Inst.LogicData.roomLogined.Value);
        UIHelper.ExitChatRoom(false, true, true, true, LeaveRoomReason.Null);
        TestClient.Settle();
        Assert.Null(UIManager.Inst.Node.GetComponent<AFKItemGiftTimer>());
    }

    [Fact]
    public void Whoever_is_called_from_a_room_to_the_board_is_no_longer_heard_there()
    {
        TestClient.LogIn();
        Door.Enter(House);
        LDGameManager.CheckAndShowBoard();
        TestApp.Run(1);
        Assert.Equal(0, RoomLogic.Inst.LogicData.roomId);
    }

    [Fact]
    public void Whoever_leaves_a_room_that_he_has_visited_from_a_table_s_page_stays_out_of_it()
    {
        TestClient.LogIn();
        UIManager.Inst.ShowUIForms(UIDataMgr.UIVipRoom);
        TestApp.Run(1);
        Door.Enter(House);
        UIHelper.ExitChatRoom(false, true, true, true, LeaveRoomReason.Other);
        TestApp.Run(1);
        UIManager.Inst.ShowUIForms(UIDataMgr.UIMain, MainType.BATTLE);
        TestApp.Run(4);
        Assert.Equal(0, RoomLogic.Inst.LogicData.roomId);
    }

    /// <param name="isTable">It has voices of its own, so the room ends as long as he is there.</param>
    [Theory]
    [InlineData(GameHall.ActionCondition.AAddNFriend, false)]
    [InlineData(GameHall.ActionCondition.APlayQuick, true)]
    [InlineData(GameHall.ActionCondition.APlayBingo, true)]
    public void Whoever_goes_from_a_room_to_where_a_task_is_done_keeps_the_room(GameHall.ActionCondition task, bool isTable)
    {
        TestClient.LogIn();
        Door.Enter(House);
        JumpTool.Jump(task);
        TestApp.Run(3);
        Assert.Equal(isTable ? 0 : House, RoomLogic.Inst.LogicData.roomId);
        UIManager.Inst.DestoryUIForms(UIDataMgr.UISelectLudoPublic);
        UIManager.Inst.DestoryUIForms(UIDataMgr.UIBingoMatching);
        TestApp.Until(static () => RoomLogic.Inst.LogicData.roomLogined.Value);
        Assert.Equal(House, RoomLogic.Inst.LogicData.roomId);
    }

    [Fact]
    public void His_room_waits_as_long_as_he_chooses_a_table()
    {
        TestClient.LogIn();
        Door.Enter(House);
        foreach (var way in (UIOpening[])[UIDataMgr.UISelectGank.With(new SelectLudoData()), UIDataMgr.UIVipRoom, UIDataMgr.UIVipBingoRoom, UIDataMgr.UIBingoMatching])
        {
            UIHelper.MinifyChatRoom();
            TestApp.Until(static () => UIManager.Inst.ExistUI(UIDataMgr.UIMain));
            UIManager.Inst.ShowUIForms(way);
            TestApp.Run(3);
            Assert.Equal(0, RoomLogic.Inst.LogicData.roomId);
            UIManager.Inst.DestoryUIForms(way.Data);
            TestApp.Until(static () => RoomLogic.Inst.LogicData.roomLogined.Value);
        }
    }

    [Fact]
    public void A_gift_that_somebody_got_while_he_was_in_the_shop_does_not_move_when_he_is_back()
    {
        const long figure = 85_002 - GoodsCatalogue.OnSeat;
        Enter();
        Seats.OnNoticeMicUp(new UserMicModel { Userid = 7, Name = "Ben", micOrder = 7 });
        var (screen, gift) = (Seat(7).Node, Seat(7).Node.Find("gift")!);
        UIManager.Inst.ShowUIForms(UIDataMgr.UIStoreNew, new PelmarStore.StoreParam());
        TestApp.Until(() => !screen.ActiveInHierarchy);
        RoomViewHelper.GetRoomMicView()!.OnMicGift(7, figure, 3);
        TestApp.Run(10);
        Hand.Tap(UIDataMgr.UIStoreNew, "Close");
        TestApp.Until(() => screen.ActiveInHierarchy);
        TestApp.Run(1);
        Assert.False(gift.ActiveInHierarchy);
    }
}
