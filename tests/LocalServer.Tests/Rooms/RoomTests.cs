using Web;
using Xclient;
using Pck = Enums.Pck;

namespace Vorna.LocalServer.Tests;

public sealed class RoomTests : ServerTests
{
    const int Success = 1000;

    [Fact]
    public async Task Two_players_meet_sit_down_talk_and_leave()
    {
        using var ana = await RoomClient.Open(host, "device A");
        using var ben = await RoomClient.Open(host, "device B");
        var room = (await ana.Ask<RespRoomList>("/room/list_popular", new ReqRoomList { Page = 1 }))!.RoomLists[0];
        var entered = await ana.Ask<LogInRes>(Pck.RoomLogin, new LogInReq { roomId = room.RoomId, reConnect = true });
        Assert.Equal((Success, room.RoomId, -1, true), (entered.Code, entered.Room.Roomid, entered.User.hasMic, entered.reConnect));
        Assert.Equal(room.OnlineCnt + 1, entered.Online);
        await ben.Ask<LogInRes>(Pck.RoomLogin, new LogInReq { roomId = room.RoomId });
        Assert.Equal(ben.Id, (await ana.Next<NoticeUserLog>(Pck.RoomNoticeLogin)).User.Userid);

        Assert.NotEqual(Success, (await ana.Ask<MicUpRes>(Pck.RoomMicUp, new MicUpReq { micOrder = entered.micLists[0].micOrder })).Code);
        Assert.Equal((Success, 7), await ana.Ask<MicUpRes>(Pck.RoomMicUp, new MicUpReq { micOrder = 7 }) is var up ? (up.Code, up.micOrder) : default);
        Assert.Equal((ana.Id, 7), await ben.Next<NoticeUserMicUp>(Pck.RoomNoticeMicUp) is var seat ? ((int)seat.micUser.Userid, seat.micUser.micOrder) : default);
        Assert.Equal((7, 6), await ana.Ask<ChangeMicOrderRes>(Pck.RoomMicChangePos, new ChangeMicOrderReq { micOrder = 6 }) is var move ? (move.oldOrder, move.newOrder) : default);

        Assert.Equal("hello", (await ben.Ask<SayTextRes>(Pck.RoomSayText, new SayTextReq { Text = "hello" })).Text);
        Assert.Equal(("hello", ben.Id), await ana.Next<NotifySayText>(Pck.RoomNoticeSayText) is var heard ? (heard.Text, (int)heard.User.Userid) : default);
        Assert.Contains((await ben.Ask<RefreshUserListRes>(Pck.RoomRefreshList, new RefreshUserListReq())).Users, user => user.Userid == ana.Id && user.hasMic == 6);

        await ana.Ask<LogOutRes>(Pck.RoomLogout, new LogOutReq());
        Assert.Equal(6, (await ben.Next<NoticeUserMicDown>(Pck.RoomNoticeMicDown)).micOrder);
        Assert.Equal((1, ana.Id), await ben.Next<NoticeUserLog>(Pck.RoomNoticeLogin) is var left ? (left.Kind, (int)left.User.Userid) : default);
        Assert.NotEqual(Success, (await ana.Ask<SayTextRes>(Pck.RoomSayText, new SayTextReq { Text = "still here?" })).Code);
    }

    [Fact]
    public async Task Who_is_cut_off_has_left_and_who_looks_in_is_not_counted()
    {
        using var ana = await RoomClient.Open(host, "device A");
        var ben = await RoomClient.Open(host, "device B");
        const long room = 100_001;
        await ana.Ask<LogInRes>(Pck.RoomLogin, new LogInReq { roomId = room });
        var looked = await ben.Ask<LogInRes>(Pck.RoomLogin, new LogInReq { roomId = room, preEnter = true });
        Assert.True(looked.preEnter);
        Assert.Equal(looked.Online, (await ana.Ask<RefreshUserListRes>(Pck.RoomRefreshList, new RefreshUserListReq())).Online);
        await ben.Ask<ConfirmPreviewEnterRes>(Pck.RoomComfirmPreEnter, new ConfirmPreviewEnterReq());
        Assert.Equal(looked.Online + 1, (await ana.Next<NoticeUserLog>(Pck.RoomNoticeLogin)).Online);
        ben.Dispose();
        Assert.Equal((1, looked.Online), await ana.Next<NoticeUserLog>(Pck.RoomNoticeLogin) is var left ? (left.Kind, left.Online) : default);
    }

    /// <summary>Each mention is told to everybody, with all that is known of the person.</summary>
    [Fact]
    public async Task A_line_names_each_guest_once_and_nobody_floods_a_room()
    {
        using var ana = await RoomClient.Open(host, "device A");
        using var ben = await RoomClient.Open(host, "device B");
        await ana.Ask<LogInRes>(Pck.RoomLogin, new LogInReq { roomId = 100_001 });
        await ben.Ask<LogInRes>(Pck.RoomLogin, new LogInReq { roomId = 100_001 });
        var line = new SayTextReq { Text = "hello" };
        line.atUsers.AddRange(Enumerable.Range(0, 10_000).Select(_ => new AtUser { userId = ana.Id, Name = "" }));
        await ben.Ask<SayTextRes>(Pck.RoomSayText, line);
        Assert.Single((await ana.Next<NotifySayText>(Pck.RoomNoticeSayText)).atUsers);

        var answers = new List<int>();
        for (var lines = 0; lines < 20; lines++)
            answers.Add((await ben.Ask<SayTextRes>(Pck.RoomSayText, new SayTextReq { Text = "flood" })).Code);
        Assert.Equal((int)Enums.Code.Silenced, answers[^1]);
        Assert.InRange(answers.Count(code => code == Success), 5, 15);
    }

    [Fact]
    public async Task Only_the_halls_token_and_a_right_signature_open_the_rooms()
    {
        var (player, _) = await TestClient.InHall(host, "device A");
        using var stranger = new RoomClient(player, host.Settings);
        Assert.NotEqual(Success, (await stranger.LogIn("guessed")).Code);
        Assert.Null(await stranger.Ask<RespLabelList>("/room/labels", new ReqLabel(), signature: "wrong"));
        Assert.Equal(3, (await stranger.Ask<RespLabelList>("/room/labels", new ReqLabel()))!.LabelLists.Count);
        Assert.Equal(100, (await stranger.Ask<RespCreditScore>("/room/credit_score", new ReqCreditScore { UserId = 5 }))!.Score);
        await stranger.Ask<RespSetPrivate>("/room/set_private", new ReqSetPrivate { Private = UserRoomPrivate.Off });
        Assert.Equal(UserRoomPrivate.Off, (await stranger.Ask<RespGetPrivate>("/room/get_private", new ReqGetPrivate { UserId = stranger.Id }))!.Private);
    }

    /// <summary>The heartbeat as every client sends it.</summary>
    [Fact]
    public void A_frame_is_sealed_and_checked()
    {
        var settings = new DeploymentSettings();
        var frame = RoomFrameCodec.Frame((int)Pck.Heart, [], settings);
        Assert.Equal((35, "0207D000000018"), (frame.Length, Convert.ToHexString(frame[..7])));
        Assert.True(RoomFrameCodec.TryRead(frame, settings, out var command, out var body));
        Assert.Equal((2000, 0), (command, body.Length));
        for (var place = 0; place < frame.Length; place++)
        {
            frame[place] ^= 1;
            Assert.False(RoomFrameCodec.TryRead(frame, settings, out _, out _));
            frame[place] ^= 1;
        }
    }
}
