using Xclient;
using Code = Enums.Code;
using Pck = Enums.Pck;

namespace Vorna.LocalServer.Tests;

/// <summary>What becomes of games when people go, and when their room goes.</summary>
public sealed class ClosedRoomTests : ServerTests
{
    const int Stake = 10, Red = 7, Black = 8, Zero = 1;

    protected override ServerOptions Options => base.Options with { Speed = 0 };

    long Now => host.Play((ServerClock clock) => clock.Milliseconds);

    async Task<(RoomClient Ana, RoomClient Ben, long Room)> Together()
    {
        var (ana, ben) = (await RoomClient.Open(host, "device A"), await RoomClient.Open(host, "device B"));
        var room = (await ana.Ask<Web.RespCreateRoom>("/room/create", new Web.ReqCreateRoom()))!.Room.RoomId;
        await ana.Ask<LogInRes>(Pck.RoomLogin, new LogInReq { roomId = room });
        await ben.Ask<LogInRes>(Pck.RoomLogin, new LogInReq { roomId = room });
        return (ana, ben, room);
    }

    static async Task<string> OpenWheel(RoomClient owner) =>
        (await owner.Ask<TurntableCreateRes>(Pck.RoomTurntableCreate, new TurntableCreateReq { playType = TurntablePlayerType.All, maxPlayers = LuckySpin.FewestNames, Duration = LuckySpin.ShortestTime })).Turntable.Uuid;

    [Fact]
    public async Task Whoever_is_on_the_wheel_leaves_and_comes_back_can_still_be_drawn()
    {
        var (ana, ben, room) = await Together();
        var id = await OpenWheel(ana);
        foreach (var player in (RoomClient[])[ana, ben])
            Assert.Equal((int)Code.Succ, await player.AskForCode(Pck.RoomTurntableSignUp, new TurntableSignUpReq { turntableUuid = id }));
        await ben.Ask<LogOutRes>(Pck.RoomLogout, new LogOutReq());
        await ben.Ask<LogInRes>(Pck.RoomLogin, new LogInReq { roomId = room });
        host.Advance(TimeSpan.FromSeconds(LuckySpin.SignUp));
        await ben.Ask<LogOutRes>(Pck.RoomLogout, new LogOutReq());
        await ben.Ask<LogInRes>(Pck.RoomLogin, new LogInReq { roomId = room });
        var drawn = new List<long>();
        for (var time = 0; time < 2; time++)
        {
            drawn.Add((await ana.Ask<TurntableLotteryRes>(Pck.RoomTurntableLottery, new TurntableLotteryReq { turntableUuid = id })).User.Userid);
            host.Advance(TimeSpan.FromSeconds(LuckySpin.Turn));
        }
        Assert.Equal([ana.Id, ben.Id], drawn.Order());
        ana.Dispose();
        ben.Dispose();
    }

    [Fact]
    public async Task Whoever_has_opened_the_wheel_and_leaves_takes_it_away()
    {
        var (ana, ben, _) = await Together();
        host.Play((Rooms rooms) => rooms.GuestOf(ben.Id)!.Role = RoomRole.Admin);
        var id = await OpenWheel(ana);
        await ana.Ask<LogOutRes>(Pck.RoomLogout, new LogOutReq());
        Assert.Equal(id, (await ben.Next<NoticeTurntableEnd>(Pck.RoomNoticeTurntableEnd)).turntableUuid);
        Assert.NotEqual(id, await OpenWheel(ben));
        ana.Dispose();
        ben.Dispose();
    }

    [Fact]
    public async Task A_room_that_goes_ends_its_games_and_keeps_nobodys_stake()
    {
        var (ana, ben, room) = await Together();
        Assert.Equal((int)Code.Succ, await ana.AskForCode(Pck.ROOMBINGOConfig, new BingoGameConfigSubmitReq { Conf = new BingoGameConfig { maxUser = 50 } }));
        await OpenWheel(ana);
        var round = GuessWheel.RoundAt(Now) + 1;
        host.Advance(TimeSpan.FromMilliseconds(GuessWheel.BeginOf(round) - Now));
        var before = host.Play((Purse purse) => purse.CountOf(ben.Id, GoodsKind.Diamonds));
        foreach (var area in (int[])[Red, Black, Zero])
            Assert.Equal((int)Code.Succ, (await ben.Ask<GuessGameBetRes>(Pck.RecreationGuessBet, new GuessGameBetReq { bureauId = round, areaId = area, Diamond = Stake })).Code);

        host.Play((Rooms rooms) => rooms.Close(ana.Id));
        Assert.Null(host.Play((Rooms rooms) => rooms.Find(room)));
        Assert.Null(host.Play((Rooms rooms) => rooms.GuestOf(ben.Id)));
        host.Advance(TimeSpan.FromMilliseconds(GuessWheel.BeginOf(round + 1) - Now));
        Assert.InRange(host.Play((Purse purse) => purse.CountOf(ben.Id, GoodsKind.Diamonds)), before - Stake, before + 33 * Stake);

        // In the next room both can be opened again.
        var next = (await ben.Ask<Web.RespCreateRoom>("/room/create", new Web.ReqCreateRoom()))!.Room.RoomId;
        await ben.Ask<LogInRes>(Pck.RoomLogin, new LogInReq { roomId = next });
        Assert.Equal((int)Code.Succ, await ben.AskForCode(Pck.ROOMBINGOConfig, new BingoGameConfigSubmitReq { Conf = new BingoGameConfig { maxUser = 50 } }));
        await OpenWheel(ben);
        ana.Dispose();
        ben.Dispose();
    }
}
