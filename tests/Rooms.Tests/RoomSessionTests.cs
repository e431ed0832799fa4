using ChatRoom;
using Net.Message;
using Vorna.Engine;
using Xclient;
using Code = Enums.Code;
using Pck = Enums.Pck;
using Visitor = Vorna.LocalServer.Tests.RoomClient;

namespace Vorna.Tests;

/// <summary>The whole client in a room, with a second player there, over the real socket.</summary>
public sealed class RoomSessionTests : IDisposable
{
    const long House = 100_001;

    readonly TestClient client = new();
    readonly Visitor ben;

    public RoomSessionTests()
    {
        ben = Wait(() => Visitor.Open(client.Server, "device of Ben"));
        TestClient.LogIn();
        TestApp.Until(() => RoomNet.Inst.Authed);
        // Whoever is in a room before the calendar has come is greeted by it in the hall, and asked for nothing there meanwhile.
        TestClient.Settle();
    }

    public void Dispose()
    {
        ben.Dispose();
        client.Dispose();
    }

    static T Wait<T>(Func<Task<T>> ask) => Task.Run(ask).GetAwaiter().GetResult();

    static RoomData Room => RoomLogic.Inst.LogicData;
    static RoomMicData Seats => RoomMicLogic.Inst.LogicData;
    static RoomMessageData Talk => RoomMessageLogic.Inst.LogicData;
    static int Me => PlayerData.Inst.id;

    void EnterBoth(long room = House)
    {
        Wait(() => ben.Ask<LogInRes>(Pck.RoomLogin, new LogInReq { roomId = room }));
        Room.roomId = room;
        UIHelper.LoginChatRoom();
        TestApp.Until(() => Room.roomLogined.Value && Room.webRoomInfo.Value != null && Room.GetUserModelByUid(ben.Id) != null);
    }

    /// <summary>Where none of the house's own guests sits.</summary>
    static int FreeSeat => Seating.Free;

    static int SitDown() => Seating.SitDown();

    /// <summary>His line is open again, and the room doesn't know it yet.</summary>
    [Fact]
    public void Whoever_takes_a_seat_just_as_his_line_is_back_sits_there()
    {
        EnterBoth();
        var seat = FreeSeat;
        EventManager.Inst.RoomNetConnected += () => RoomMicLogic.RequestMicUp(Me, seat);
        RoomNet.Inst.Reconnect();
        TestApp.Until(() => Seats.GetMyUserModel()?.GetMicOrder() == seat);
        client.AssertNothingFailed();
    }

    /// <summary>He wants to go on before the rooms know him again: what he opens in the next one would close with a second answer.</summary>
    [Fact]
    public void Whoever_goes_on_to_another_room_just_as_his_line_is_back_comes_there_once()
    {
        EnterBoth();
        var arrivals = 0;
        EventManager.Inst.JumpChatRoom += _ => arrivals++;
        EventManager.Inst.RoomNetConnected += static () => UIHelper.JumpChatRoom(House + 1, uiconfirm: false);
        RoomNet.Inst.Reconnect();
        TestApp.Until(static () => Room.roomId == House + 1 && Room.roomLogined.Value);
        TestClient.Settle();
        Assert.Equal((1, House + 1), (arrivals, Room.roomId));
        client.AssertNothingFailed();
    }

    /// <summary>The screen of the small room becomes that of the next one.</summary>
    [Fact]
    public void Whoever_goes_on_from_a_small_room_is_asked_to_join_the_next_one_too_and_finds_none_of_his_words_there()
    {
        const int Pause = 36;
        Door.Enter(House);
        TestApp.Run(Pause, 0.25);
        Assert.True(IsAsked());
        Hand.Type(UIDataMgr.UIChatRoom, "bar/say", "I think that");
        UIHelper.MinifyChatRoom();
        Door.Enter(House + 1);
        TestApp.Until(static () => Room.roomId == House + 1 && Hand.Shows(UIDataMgr.UIChatRoom, "bar/say"));
        Assert.Equal("", Hand.Part(UIDataMgr.UIChatRoom, "bar/say")!.GetComponent<Vorna.Engine.InputField>()!.Content);
        TestApp.Run(Pause, 0.25);
        Assert.True(IsAsked());

        static bool IsAsked() => RoomMessageLogic.Inst.LogicData.roomMessages.Exists(static line => line.msg is MemberTeamJoin);
    }

    [Fact]
    public void Two_players_sit_down_and_talk_and_each_sees_the_other()
    {
        EnterBoth();
        var seat = SitDown();
        Assert.Equal(seat, Room.userModel.Value!.GetHasMic());
        Assert.Equal(PlayerData.Inst.Country!.id, Seats.GetMyUserModel()!.GetCountry());
        NoticeUserMicUp news;
        do
            news = Wait(() => ben.Next<NoticeUserMicUp>(Pck.RoomNoticeMicUp));
        while (news.micUser.Userid != Me);

        ben.SitDown();

        RoomMessageLogic.Inst.RequestChatText("Hello, <b>Ben</b>", [new AtUser { userId = ben.Id }]);
        // Guests talk too.
        NotifySayText heard;
        do
            heard = Wait(() => ben.Next<NotifySayText>(Pck.RoomNoticeSayText));
        while (heard.User.Userid != Me);
        Assert.Equal(("Hello, <b>Ben</b>", (long)ben.Id), (heard.Text, heard.atUsers[0].Userid));
        Wait(() => ben.Ask<SayTextRes>(Pck.RoomSayText, new SayTextReq { Text = "Hi" }));
        TestApp.Until(() => Talk.roomMessages.Exists(message => message.msg is NotifySayText { Text: "Hi" }));
        Assert.Single(Talk.roomMessages, message => message.msg is SayTextRes);

        var third = Seating.ChangeSeat();
        Assert.NotEqual(seat, third);
        // A guest of the house may have taken the old one already.
        Assert.NotEqual(Me, Seats.GetUserModelByMic(seat)?.GetUserId());
        RoomMicLogic.RequestMicDown();
        TestApp.Until(() => !Seats.isMeInMic.Value);
        Assert.Null(Seats.GetMyUserModel());
    }

    [Fact]
    public void One_of_two_who_tap_the_same_seat_sits_and_the_other_is_told()
    {
        EnterBoth();
        var seat = ben.SitDown();
        var refusal = 0;
        RoomNet.Inst.SendMsg<MicUpReq, MicUpRes>(Pck.RoomMicUp, new MicUpReq { micOrder = seat }, null, code => refusal = code);
        TestApp.Until(() => refusal != 0);
        Assert.Equal((int)Code.MicHolded, refusal);
        Assert.False(Seats.isMeInMic.Value);
        TestApp.Until(() => Seats.GetUserModelByMic(seat)?.GetUserId() == ben.Id);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void After_a_broken_line_he_sits_where_he_sat_and_no_line_is_there_twice(bool isRefused)
    {
        EnterBoth();
        var seat = SitDown();
        RoomMessageLogic.Inst.RequestChatText("before", []);
        TestApp.Until(() => Talk.roomMessages.Exists(message => message.msg is SayTextRes));
        // Others may speak meanwhile.
        var lines = Talk.roomMessages.Count(static message => message.msg is SayTextRes);
        VideoFactory.Inst.MuteLocalAudio(true, false);
        VideoFactory.Inst.MuteAllRemoteAudio(true);

        if (isRefused)
            RoomToast.ShowRoomToast((int)Code.ChannelInvalid);
        else
            RoomNet.Inst.Disconnet();
        TestApp.Until(() => !Room.roomLogined.Value);
        if (!isRefused)
            RoomNet.Inst.StartConnect();
        // A new line comes at the earliest five real seconds after the last one, which the server must not take for a minute.
        TestApp.Until(() => Room.roomLogined.Value, TestApp.Standstill);
        Assert.Equal(Me, (int)Seats.GetUserModelByMic(seat)!.GetUserId());
        Assert.True(Seats.isMeInMic.Value);
        Assert.Equal(lines, Talk.roomMessages.Count(static message => message.msg is SayTextRes));
        Assert.Equal((false, true), (VideoFactory.Inst.LogicData.myAudioEnable.Value, VideoFactory.Inst.LogicData.muteAll.Value));
    }

    [Fact]
    public void Whoever_lost_his_role_while_his_line_was_broken_no_longer_runs_the_room()
    {
        var own = Wait(() => ben.Ask<Web.RespCreateRoom>("/room/create", new Web.ReqCreateRoom { Name = "Terrace" }))!.Room.RoomId;
        EnterBoth(own);
        var room = client.Server.Play((Vorna.LocalServer.Rooms rooms) => rooms.Find(own)!);
        client.Server.Play((Vorna.LocalServer.RoomBook book) => book.SetRole(Me, room, Vorna.LocalServer.RoomRole.Member));
        Wait(() => ben.Ask<RoomMemberUpRes>(Pck.RoomMemberUp, new RoomMemberUpReq { userId = Me }));
        TestApp.Until(static () => Room.isOwnerOrAdmin);
        RoomNet.Inst.Disconnet();
        TestApp.Until(static () => !Room.roomLogined.Value);
        Wait(() => ben.Ask<RoomManagerDownRes>(Pck.RoomManagerDown, new RoomManagerDownReq { userId = Me }));
        RoomNet.Inst.StartConnect();
        TestApp.Until(static () => Room.roomLogined.Value, TestApp.Standstill);
        Assert.False(Room.isOwnerOrAdmin);
    }

    [Fact]
    public void When_the_server_restarts_he_comes_back_into_his_room_by_himself()
    {
        EnterBoth();
        var seat = SitDown();
        client.Server.Play((Vorna.LocalServer.Rooms rooms) => rooms.GuestOf(Me)!.GiftScore = 70);
        RoomMessageLogic.Inst.RequestChatText("before", []);
        TestApp.Until(() => Talk.roomMessages.Exists(message => message.msg is SayTextRes));

        client.StopServer();
        TestApp.Until(() => !Room.roomLogined.Value);
        client.StartServer();
        TestApp.Until(() => Room.roomLogined.Value);
        Assert.Equal(House, Room.roomId);
        Assert.Single(Talk.roomMessages, message => message.msg is SayTextRes);
        TestApp.Until(() => Seats.GetUserModelByMic(seat) is { GiftScore: 70 } me && me.GetUserId() == Me);
    }

    static void Hear<T>(T notice) where T : class
    {
        var command = RoomCommands.Table.CommandOf(typeof(T));
        MessageManager.Inst.DispatchMessage<RoomMessageBody>((int)command, Messages.Encode(notice), out _, (int)Code.Succ, 0, $"{command}");
    }

    [Fact]
    public void Seats_of_which_news_was_lost_are_mended_and_the_server_hears_of_it()
    {
        EnterBoth();
        var (seat, locked) = (FreeSeat, Seats.GetAvailableMic()[^2]);
        var state = new NotifyMicStat { roomId = House, micLockedLists = [locked] };
        state.micLists.Add(new UserMicModel { Userid = ben.Id, Name = "Ben", micOrder = seat });
        Hear(state);
        TestApp.Until(() => Seats.GetUserModelByMic(seat)?.GetUserId() == ben.Id && Seats.IsMicLocked(locked));
        Assert.Single(Seats.micList.Value!);
        TestApp.Until(() => client.ServerLog.Contains("had 2 seats wrong"));

        Hear(new NotifyRoomInfoChange { roomId = House, Types = { RoomInfoType.InfoBarrage }, Barrage = 1 });
        TestApp.Until(static () => !RoomData.roomCanSendBarrage);
        Room.roomId++;
        Assert.True(RoomData.roomCanSendBarrage);
    }

    [Fact]
    public void Whoever_rises_or_dresses_anew_is_seen_so_and_nobody_else_is()
    {
        EnterBoth();
        SitDown();
        Hear(new NotifyUserPropertyChange { roomId = House, userId = ben.Id, Property = NotifyUserPropertyChange.UserProperty.MemberLevel, Value = 9 });
        Hear(new NotifyUserPropertyChange { roomId = House, userId = Me, Property = NotifyUserPropertyChange.UserProperty.MemberLevel, Value = 3 });
        Hear(new NotifyUserPropertyChange { roomId = House, userId = ben.Id, Property = NotifyUserPropertyChange.UserProperty.RoyalLevel, Value = 5 });
        Hear(new NotifyModifyRoomUserSkin { userId = ben.Id, Skin = new UserSkinInfo { entryAnimation = 7 } });
        Hear(new NotifyMicWave { UserId = Me, MicWave = 12 });
        TestApp.Until(() => Seats.GetMyUserModel()!.micRipple.Value == 12);
        Assert.Equal(3, Room.userModel.Value!.memberLevel);
        Assert.Equal((5, 7), (Room.GetUserModelByUid(ben.Id)!.RoyalLevel, Room.GetUserModelByUid(ben.Id)!.GetSkin().entryAnimation));
        Assert.Equal(0, Room.userModel.Value.RoyalLevel);
    }

    [Fact]
    public void Lines_that_no_longer_hold_are_gone()
    {
        EnterBoth();
        using var cleo = Wait(() => Visitor.Open(client.Server, "device of Cleo"));
        Wait(() => cleo.Ask<LogInRes>(Pck.RoomLogin, new LogInReq { roomId = House }));
        TestApp.Until(HasComeIn);
        Wait(() => cleo.Ask<LogOutRes>(Pck.RoomLogout, new LogOutReq()));
        TestApp.Until(() => !HasComeIn());

        Room.OnChangeRoomNotice("Song night at nine");
        Assert.Equal("Song night at nine", Assert.Single(Talk.roomMessages, static line => line.chatType == RoomEnum.ChatType.Announce).msg);

        bool HasComeIn() => Talk.roomMessages.Exists(line => line.msg is NickText { isEnter: true } came && came.userModel.Value?.GetUserId() == cleo.Id);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Whoever_leaves_is_gone_for_both_sides(bool isLineBroken)
    {
        EnterBoth();
        SitDown();
        if (isLineBroken)
        {
            RoomNet.Inst.Disconnet();
            TestApp.Until(() => !Room.roomLogined.Value);
        }
        UIHelper.ExitChatRoom(false, true, true, true, LeaveRoomReason.LeaveRoom);
        Assert.Equal(0, Room.roomId);
        if (isLineBroken)
        {
            RoomNet.Inst.StartConnect();
            TestApp.Until(() => RoomNet.Inst.Authed);
        }
        NoticeUserLog left;
        do
            left = TestApp.Await(Task.Run(() => ben.Next<NoticeUserLog>(Pck.RoomNoticeLogin)));
        while (left.User.Userid != Me || left.Kind != 1);
    }

    /// <summary>What is left of the old line has told nobody that it broke.</summary>
    [Fact]
    public void Whoever_leaves_on_a_new_line_is_gone_although_the_old_one_looks_whole()
    {
        EnterBoth();
        using var back = Wait(() => Visitor.Open(client.Server, "device of Ben"));
        Wait(() => back.Ask<LogOutRes>(Pck.RoomLogout, new LogOutReq()));
        TestClient.Settle();
        Assert.Null(Room.GetUserModelByUid(ben.Id));
    }

    [Fact]
    public void Whom_the_owner_blocks_stays_out_until_he_is_let_in_again()
    {
        var own = 0L;
        RoomApi.RoomCreate(new Web.ReqCreateRoom { Name = "Mine" }).Then(reply => own = reply.Room.RoomId);
        TestApp.Until(() => own != 0);
        EnterBoth(own);
        RoomLogic.RequestRoomUserKick(ben.Id, isBan: true);
        TestApp.Until(() => UIManager.Inst.ExistUI(UIDataMgr.UIYesAndNoTips2));
        Assert.Null(Room.GetUserModelByUid(ben.Id));
        LogInRes Return() => Wait(() => ben.Ask<LogInRes>(Pck.RoomLogin, new LogInReq { roomId = own }));
        Assert.Equal((int)Code.RoomBacklistBan, Return().Code);

        var blocked = BlacklistLogic.Inst;
        var isDone = false;
        blocked.RequestBlacklist(() => isDone = true);
        TestApp.Until(() => isDone);
        Assert.Equal((ben.Id, (long)Me), ((int)blocked.LogicData.datas.Single().User.UserId, blocked.LogicData.datas[0].OpUser.UserId));
        blocked.SelectAll(true);
        isDone = false;
        blocked.RemoveBlacklist(() => isDone = true);
        TestApp.Until(() => isDone);
        Assert.Empty(blocked.LogicData.datas);
        Assert.True(blocked.LogicData.isEmpty);
        Assert.Equal((int)Code.Succ, Return().Code);
    }

    [Fact]
    public void Whoever_goes_to_a_table_is_back_in_his_room_afterwards_and_can_have_his_seat_again()
    {
        UIHelper.EnterChatRoom(House);
        TestApp.Until(() => Room.roomLogined.Value && UIManager.Inst.ExistUI(UIDataMgr.UIChatRoom));
        var seat = SitDown();
        UIManager.Inst.GetUI(UIDataMgr.UIChatRoom)!.GoBack();
        UIManager.Inst.ShowUIForms(UIDataMgr.UISelectLudoPublic, null);
        TestApp.Until(() => Room.roomId == 0);
        UIManager.Inst.CloseUIForms(UIDataMgr.UISelectLudoPublic);
        Hand.Tap(UIDataMgr.UIMsgBox, "btn_ok");
        TestApp.Until(() => Seats.GetMyUserModel()?.GetMicOrder() == seat);
        // He hears the room, not the music of the hall.
        MusicManager.Inst.PlayMusic(SoundDefine.HallBg);
        TestApp.Until(static () => MusicManager.Inst.Node.GetComponents<SoundSource>().Any(static source => source is { IsPlaying: true, Loop: true, Volume: 0 }));
        client.AssertNothingFailed();
    }

    [Fact]
    public void The_question_for_his_seat_covers_no_new_level()
    {
        UIHelper.EnterChatRoom(House);
        TestApp.Until(() => Room.roomLogined.Value && UIManager.Inst.ExistUI(UIDataMgr.UIChatRoom));
        SitDown();
        UIManager.Inst.GetUI(UIDataMgr.UIChatRoom)!.GoBack();
        UIManager.Inst.ShowUIForms(UIDataMgr.UISelectLudoPublic, null);
        TestApp.Until(() => Room.roomId == 0);
        UIManager.Inst.CloseUIForms(UIDataMgr.UISelectLudoPublic);
        UIManager.Inst.WaitShowUpdate(2);
        TestApp.Until(() => Room.roomLogined.Value && UIManager.Inst.ExistUI(UIDataMgr.UIUpdate));
        TestApp.Run(5);
        Assert.False(UIManager.Inst.ExistUI(UIDataMgr.UIMsgBox));
        UIManager.Inst.CloseUIForms(UIDataMgr.UIUpdate);
        Hand.See(UIDataMgr.UIMsgBox, "btn_ok");
    }

    [Fact]
    public void Whoever_accepts_a_seat_when_none_is_free_any_more_is_told_so()
    {
        var own = Wait(() => ben.Ask<Web.RespCreateRoom>("/room/create", new Web.ReqCreateRoom { Name = "Terrace" }))!.Room.RoomId;
        EnterBoth(own);
        Wait(() => ben.Ask<InviteMicRes>(Pck.RoomMicInvite, new InviteMicReq { Invitee = Me, micOrder = -1 }));
        Hand.See(UIDataMgr.UIMsgBox, "btn_ok");
        client.Server.Play((Vorna.LocalServer.Rooms rooms) =>
        {
            var room = rooms.Find(own)!;
            foreach (var seat in Seats.GetAvailableMic())
            {
                room.LockedSeats.Add(seat);
                room.Tell(new NoticeMicLocked { micOrder = seat }, by: null);
            }
        });
        TestApp.Until(static () => Seats.GetAvailableMic().Count == 0);
        Hand.Tap(UIDataMgr.UIMsgBox, "btn_ok");
        var words = LocalizationManager.GetRoomSocketError($"{(int)Code.MicOver}", out _);
        TestApp.Until(() => Scene.FindComponent<Toast>()?.GetComponentInChildren<Text>()?.Content == words);
    }

    [Fact]
    public void Whoever_accepts_any_seat_is_not_led_to_the_one_where_everybody_sees_him()
    {
        var own = Wait(() => ben.Ask<Web.RespCreateRoom>("/room/create", new Web.ReqCreateRoom { Name = "Terrace" }))!.Room.RoomId;
        client.Server.Play((Vorna.LocalServer.Rooms rooms) => rooms.Find(own)!.Layout = Vorna.LocalServer.Room.Stage);
        EnterBoth(own);
        Wait(() => ben.Ask<InviteMicRes>(Pck.RoomMicInvite, new InviteMicReq { Invitee = Me, micOrder = -1 }));
        Hand.Tap(UIDataMgr.UIMsgBox, "btn_ok");
        TestApp.Until(static () => Seats.GetMyUserModel() != null);
        Assert.Equal(1, Seats.GetMyUserModel()!.GetMicOrder());
    }

    [Fact]
    public void A_room_that_is_gone_leads_back_with_a_word()
    {
        Room.roomId = 77;
        UIHelper.LoginChatRoom();
        TestApp.Until(() => UIManager.Inst.ExistUI(UIDataMgr.UIMsgBox));
        Assert.Equal(0, Room.roomId);
    }
}
