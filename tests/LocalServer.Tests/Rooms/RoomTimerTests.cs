using Xclient;
using Pck = Enums.Pck;

namespace Vorna.LocalServer.Tests;

public sealed class RoomTimerTests : ServerTests
{
    protected override ServerOptions Options => base.Options with { Speed = 0 };

    [Fact]
    public async Task A_countdown_runs_for_everybody_and_ends_by_itself()
    {
        using var ana = await RoomClient.Open(host, "device A");
        using var ben = await RoomClient.Open(host, "device B");
        var own = (await ana.Ask<Web.RespCreateRoom>("/room/create", new Web.ReqCreateRoom()))!.Room.RoomId;
        await ana.Ask<LogInRes>(Pck.RoomLogin, new LogInReq { roomId = own });
        await ana.AskForCode(Pck.RoomTimerUse, new UseTimerReq { T = TimerType.TimerCountdown });
        await ben.Ask<LogInRes>(Pck.RoomLogin, new LogInReq { roomId = own });
        Assert.Equal((int)Enums.Code.NoRights, await ben.AskForCode(Pck.RoomTimerUse, new UseTimerReq()));
        Assert.Equal(1106, await ana.AskForCode(Pck.RoomTimerUse, new UseTimerReq { T = TimerType.TimerCountdown }));

        var watch = await Shown();
        await ana.AskForCode(Pck.RoomTimerStart, new StartTimerReq { Uuid = watch, Duration = 90_000 });
        Assert.Equal(90_000, (await ben.Next<NotifyStartTimer>(Pck.RoomNotifyTimerStart)).M.Duration);
        host.Advance(TimeSpan.FromSeconds(89));
        await ben.Ask<RefreshUserListRes>(Pck.RoomRefreshList, new RefreshUserListReq());
        Assert.DoesNotContain(Pck.RoomNotifyTimerStop, ben.Heard);
        host.Advance(TimeSpan.FromSeconds(2));
        Assert.Equal((watch, 90_000), await ben.Next<NotifyStopTimer>(Pck.RoomNotifyTimerStop) is var stop ? (stop.Uuid, stop.Elapsed) : default);
        await ana.AskForCode(Pck.RoomTimerEnd, new EndTimerReq());
        Assert.Equal(watch, (await ben.Next<NotifyEndTimer>(Pck.RoomNotifyTimerEnd)).Uuid);

        // Ben came after the countdown was brought out.
        async Task<string> Shown()
        {
            await ben.Ask<LogOutRes>(Pck.RoomLogout, new LogOutReq());
            var meter = ben.Next<NotifyShowTimer>(Pck.RoomNotifyTimerShow);
            _ = ben.Send(Pck.RoomLogin, new LogInReq { roomId = own });
            Assert.Equal((TimerType.TimerMeter, TimerState.TimerDestroy), ((await meter).M.T, (await meter).M.State));
            return (await ben.Next<NotifyShowTimer>(Pck.RoomNotifyTimerShow)).M.Uuid;
        }
    }

    [Fact]
    public async Task A_countdown_stands_still_while_the_computer_sleeps()
    {
        using var ana = await RoomClient.Open(host, "device A");
        var own = (await ana.Ask<Web.RespCreateRoom>("/room/create", new Web.ReqCreateRoom()))!.Room.RoomId;
        await ana.Ask<LogInRes>(Pck.RoomLogin, new LogInReq { roomId = own });
        await ana.Send(Pck.RoomTimerUse, new UseTimerReq { T = TimerType.TimerCountdown });
        var watch = (await ana.Next<NotifyShowTimer>(Pck.RoomNotifyTimerShow)).M.Uuid;
        await ana.AskForCode(Pck.RoomTimerStart, new StartTimerReq { Uuid = watch, Duration = 90_000 });
        host.Advance(TimeSpan.FromSeconds(30));
        host.Play((ServerClock clock) => clock.Sleep(TimeSpan.FromHours(9)));
        var shown = (await ana.Next<NotifyShowTimer>(Pck.RoomNotifyTimerShow)).M;
        Assert.Equal(30_000, host.Play((ServerClock clock) => clock.Milliseconds) - shown.beginAt);
        host.Advance(TimeSpan.FromSeconds(61));
        Assert.Equal(90_000, (await ana.Next<NotifyStopTimer>(Pck.RoomNotifyTimerStop)).Elapsed);
    }

    /// <summary>They had begun by a clock that was ahead, and went on until that time came again.</summary>
    [Fact]
    public async Task The_lights_of_a_room_go_out_after_their_minute_and_a_red_pack_opens_though_the_clock_was_put_right_meanwhile()
    {
        using var ana = await RoomClient.Open(host, "device A");
        await ana.Ask<LogInRes>(Pck.RoomLogin, new LogInReq { roomId = HouseRooms.First });
        Assert.True(host.Play((Purse purse) => purse.Give(ana.Id, "test", Reason.Welcome, new Amount(GoodsKind.RoomCards, SeatLights.Card, 2))));
        Assert.Equal(Enums.Code.Succ, Light());
        Assert.True(host.Play((RedPacks packs) => packs.Drop(host.Play((Rooms rooms) => rooms.Find(HouseRooms.First)!), 100)));
        var pack = (await ana.Next<NotifyRecvRedPack>(Pck.RoomRpNotifyRecv)).M.Uuid;
        host.Play((ServerClock clock) => clock.Sleep(TimeSpan.FromDays(-33)));
        host.Advance(TimeSpan.FromSeconds(12));
        Assert.Equal(1000, await ana.AskForCode(Pck.RoomRpUnpack, new UnpackRedPackReq { Uuid = pack }));
        host.Advance(TimeSpan.FromSeconds(48));
        Assert.Equal(Enums.Code.Succ, Light());

        Enums.Code Light() => host.Play((SeatLights lights) => lights.Use(host.Play((Rooms rooms) => rooms.GuestOf(ana.Id)!)));
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public async Task Whoever_runs_the_room_replaces_the_watch_of_an_admin_who_has_gone_or_is_none_any_more(bool leaves)
    {
        using var ana = await RoomClient.Open(host, "device A");
        using var ben = await RoomClient.Open(host, "device B");
        await BringOutAsAdmin(ana, ben);
        Assert.Equal(1106, await ana.AskForCode(Pck.RoomTimerUse, new UseTimerReq()));

        if (leaves)
            await ben.Ask<LogOutRes>(Pck.RoomLogout, new LogOutReq());
        else
            await ana.AskForCode(Pck.RoomManagerDown, new RoomManagerDownReq { userId = ben.Id });
        Assert.Equal((int)Enums.Code.Succ, await ana.AskForCode(Pck.RoomTimerUse, new UseTimerReq()));
    }

    [Fact]
    public async Task Whoever_is_no_admin_any_more_can_still_put_his_own_watch_away()
    {
        using var ana = await RoomClient.Open(host, "device A");
        using var ben = await RoomClient.Open(host, "device B");
        var watch = await BringOutAsAdmin(ana, ben);
        await ana.AskForCode(Pck.RoomManagerDown, new RoomManagerDownReq { userId = ben.Id });
        Assert.Equal((int)Enums.Code.NoRights, await ben.AskForCode(Pck.RoomTimerStart, new StartTimerReq { Uuid = watch }));
        Assert.Equal((int)Enums.Code.Succ, await ben.AskForCode(Pck.RoomTimerEnd, new EndTimerReq { Uuid = watch }));
        Assert.Equal(watch, (await ana.Next<NotifyEndTimer>(Pck.RoomNotifyTimerEnd)).Uuid);
    }

    /// <summary>Ben is an admin of Ana's room, and his stopwatch stands there.</summary>
    async Task<string> BringOutAsAdmin(RoomClient ana, RoomClient ben)
    {
        var own = (await ana.Ask<Web.RespCreateRoom>("/room/create", new Web.ReqCreateRoom()))!.Room.RoomId;
        await ana.Ask<LogInRes>(Pck.RoomLogin, new LogInReq { roomId = own });
        await ben.Ask<LogInRes>(Pck.RoomLogin, new LogInReq { roomId = own });
        ben.LinkPhone(host);
        await ben.AskForCode(Pck.RoomJoin, new RoomMemberJoinReq());
        await ana.AskForCode(Pck.RoomMemberUp, new RoomMemberUpReq { userId = ben.Id });
        await ben.Send(Pck.RoomTimerUse, new UseTimerReq());
        return (await ben.Next<NotifyShowTimer>(Pck.RoomNotifyTimerShow)).M.Uuid;
    }
}
