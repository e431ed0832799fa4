using Web;
using Xclient;
using Pck = Enums.Pck;

namespace Vorna.LocalServer.Tests;

/// <summary>What belongs to those who run a room, asked for by others.</summary>
public sealed class RoomRoleTests : ServerTests
{
    protected override ServerOptions Options => base.Options with { Speed = 0 };

    static (string Path, Func<RoomClient, Task<object?>> Ask) Question<T>(string path, object request) where T : class => (path, async who => await who.Ask<T>(path, request));

    static (string Path, Func<RoomClient, Task<object?>> Ask)[] QuestionsAbout(long room, long person) =>
    [
        Question<RespKickRecord>("/room/kick_record", new ReqKickRecord { RoomId = room }),
        Question<RespRoomBlackList>("/room/black_list", new ReqRoomBlackList()),
        Question<RespBlackListRem>("/room/black_list_edit", new ReqBlackListRem { UserIdLists = [person] }),
        Question<RespBlacklistAdd>("/room/black_list_add", new ReqBlacklistAdd { RoomId = room, UserId = person }),
        Question<RespRoomWageInfo>("/room/wage_info", new ReqRoomWageInfo()),
        Question<RespUpdateRoomSetting>("/room/setting_up", new ReqUpdateRoomSetting { Name = "Mine", UpdateTypes = [1] }),
        Question<RespRoomMicManage>("/room/mic_manage", new ReqRoomMicManage { RoomId = room, OpType = 1 }),
        Question<RespMgNameUpdate>("/room/mg_name_update", new ReqMgNameUpdate { Name = "Mine" }),
        Question<RespWaterfallPrivate>("/room/waterfall_private", new ReqWaterfallPrivate { WaterfallOn = true }),
        Question<RespUseBackground>("/room/background_use", new ReqUseBackground()),
        Question<RespUpgradeRoom>("/room/upgrade", new ReqUpgradeRoom { RoomType = 2 }),
        Question<RespSubscribeRoomType>("/room/knight_subscribe", new ReqSubscribeRoomType()),
        Question<RespServiceAutoPay>("/room/service_auto_pay", new ReqServiceAutoPay { AutoPay = 1 }),
        Question<RespClearRoomMemberList>("/room/clear_member_list", new ReqClearRoomMemberList()),
        Question<RespDeckLabelEdit>("/room/deck_label_edit", new ReqDeckLabelEdit { UserIds = [person], Label = 1 }),
        Question<RespGameLiveCmd>("/room/game_live_cmd", new ReqGameLiveCmd { RoomId = room, Cmd = GameLiveCMD.LiveNext }),
        Question<RespGameLiveSetting>("/room/game_live_setting", new ReqGameLiveSetting { RoomId = room, Opt = 1 }),
    ];

    [Fact]
    public async Task Whoever_no_longer_belongs_to_a_room_still_follows_it_unless_he_says_no()
    {
        using var ana = await RoomClient.Open(host, "device A");
        using var ben = await RoomClient.Open(host, "device B");
        var own = (await ana.Ask<RespCreateRoom>("/room/create", new ReqCreateRoom()))!.Room.RoomId;
        foreach (var guest in (RoomClient[])[ana, ben])
            await guest.Ask<LogInRes>(Pck.RoomLogin, new LogInReq { roomId = own });
        ben.LinkPhone(host);
        Assert.Equal(1, await Leave(() => ben.AskForCode(Pck.RoomUnjoin, new RoomMemberUnJoinReq())));
        Assert.Equal(0, await Leave(() => ben.AskForCode(Pck.RoomUnjoin, new RoomMemberUnJoinReq { unFollowed = true })));
        Assert.Equal(1, await Leave(Remove));
        await ben.Ask<RespFollowRoom>("/room/follow", new ReqFollowRoom { RoomIdxLists = [own], Type = 1 });
        Assert.Equal(((int)Enums.Code.NoRights, 0), (await Remove(), await Follows()));

        Task<int> Remove() => ana.AskForCode(Pck.RoomMemberRemove, new RoomMemberRemoveReq { userId = ben.Id });

        async Task<int> Leave(Func<Task<int>> way)
        {
            Assert.Equal(1000, await ben.AskForCode(Pck.RoomJoin, new RoomMemberJoinReq()));
            Assert.Equal(1000, await way());
            return await Follows();
        }

        async Task<int> Follows() => (await ben.Ask<RespRoomInfo>("/room/room_info", new ReqRoomInfo { RoomIdx = own }))!.Followed;
    }

    [Fact]
    public async Task Strangers_and_members_get_nothing_that_is_for_those_who_run_the_room()
    {
        using var ana = await RoomClient.Open(host, "device A");
        using var ben = await RoomClient.Open(host, "device B");
        using var cem = await RoomClient.Open(host, "device C");
        using var dan = await RoomClient.Open(host, "device D");
        var own = (await ana.Ask<RespCreateRoom>("/room/create", new ReqCreateRoom()))!.Room.RoomId;
        foreach (var guest in (RoomClient[])[ana, ben, cem, dan])
            await guest.Ask<LogInRes>(Pck.RoomLogin, new LogInReq { roomId = own });
        ben.LinkPhone(host);
        Assert.Equal(1000, await ben.AskForCode(Pck.RoomJoin, new RoomMemberJoinReq()));
        host.Play((Rooms rooms) => rooms.Find(own)!.Layout = Room.Watch);
        Assert.Equal(1, (await ana.Ask<RespBlacklistAdd>("/room/black_list_add", new ReqBlacklistAdd { RoomId = own, UserId = dan.Id }))!.Succ);

        foreach (var (path, ask) in QuestionsAbout(own, dan.Id))
            foreach (var other in (RoomClient[])[ben, cem])
                Assert.True(await ask(other) is not { } answer || Messages.Encode(answer).Length == 0, $"{path} was answered to somebody who doesn't run the room");

        Assert.Equal(dan.Id, Assert.Single((await ana.Ask<RespKickRecord>("/room/kick_record", new ReqKickRecord { RoomId = own }))!.Lists).Kicked.UserId);
        Assert.Single((await ana.Ask<RespRoomBlackList>("/room/black_list", new ReqRoomBlackList()))!.ListV2s);
    }

    [Fact]
    public async Task Labels_that_were_given_as_a_VIP_can_be_changed_when_that_is_over()
    {
        using var ana = await RoomClient.Open(host, "device A");
        await ana.Ask<RespCreateRoom>("/room/create", new ReqCreateRoom());
        Assert.True(host.Play((Purse purse) => purse.Give(ana.Id, "VIP", Reason.Bought, new Amount(GoodsKind.Vip, 1, For: TimeSpan.FromHours(1)))));
        long[] people = [.. ComputerPlayers.Everybody.Take(7)];
        Assert.True(await Label(1, people[..6]));
        host.Advance(TimeSpan.FromHours(2));
        Assert.Equal((true, false), (await Label(2, people[0]), await Label(2, people[6])));

        async Task<bool> Label(int label, params long[] who) => await ana.Ask<RespDeckLabelEdit>("/room/deck_label_edit", new ReqDeckLabelEdit { UserIds = who, Label = label }) is { Succ: true };
    }
}
