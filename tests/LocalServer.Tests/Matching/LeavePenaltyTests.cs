using ChessGame;
using GameHall;
using Vorna.LocalServer.Ludo;

namespace Vorna.LocalServer.Tests;

public sealed class LeavePenaltyTests : TwoPlayersTests
{
    [Fact]
    public async Task Whoever_leaves_strangers_again_waits_for_his_next_game()
    {
        LeaveGame(TableMode.Private);
        LeaveGame(TableMode.Public);
        Assert.Equal(GameHall.ErrorCode.NoneErroe, await Seek());
        LeaveGame(TableMode.Public);
        Assert.Equal(GameHall.ErrorCode.QuitGamePunish, await Seek());
        var end = (await ann.Next<QuitGamePunishTimeToastResponse>()).punishEndTime;
        Assert.InRange(end - host.Play((ServerClock clock) => clock.Seconds), 1, 60);
        ann.Send(new TeamRequest { Op = (int)TeamOp.Quick, gamePay = 100, gameType = GameType.Quick, teamCode = "" });
        Assert.Equal((GameHall.ErrorCode.TeamMatchFailPunish, end * 1000L), await ann.Next<TeamResponse>() is var team ? (team.Code, team.punishTime) : default);

        host.Advance(TimeSpan.FromMinutes(1));
        Assert.Equal(GameHall.ErrorCode.NoneErroe, await Seek());
        host.Advance(TimeSpan.FromDays(1));
        LeaveGame(TableMode.Public);
        Assert.Equal(GameHall.ErrorCode.NoneErroe, await Seek());
    }

    [Fact]
    public async Task A_clock_that_was_wrong_keeps_nobody_waiting_for_days()
    {
        host.Play((ServerClock clock) => clock.Sleep(TimeSpan.FromDays(1)));
        LeaveGame(TableMode.Public);
        LeaveGame(TableMode.Public);
        host.Play((Mutes mutes) => Enumerable.Range(0, 20).Count(_ => mutes.Allows(ann.Id, "flood", static _ => { })));
        host.Play((ServerClock clock) => clock.Sleep(TimeSpan.FromDays(-1)));
        Assert.Equal(GameHall.ErrorCode.NoneErroe, await Seek());
        host.Advance(TimeSpan.FromMinutes(6));
        Assert.Equal(0, host.Play((Mutes mutes) => mutes.EndFor(ann.Id)));
    }

    void LeaveGame(TableMode mode) => host.Play((LudoTables tables) =>
    {
        Assert.NotNull(tables.Open(new TableRequest(RoomType.Normal, mode, 100, [new(ann.Id, "Ann", "", 1, false), new(ben.Id, "Ben", "", 1, false)])));
        tables.Leave(ann.Id);
        return tables.Leave(ben.Id);
    });

    async Task<GameHall.ErrorCode> Seek()
    {
        ann.Send(new MatchGameRequest { gameId = RunningGames.BoardGame, gamePay = 500, playerNum = 2, gameType = GameType.Normal });
        var answer = await ann.Next<MatchGameResponse>();
        if (answer.Code == GameHall.ErrorCode.NoneErroe)
        {
            ann.Send(new MatchGameCancelRequest());
            await ann.Next<MatchGameCancelResponse>();
        }
        return answer.Code;
    }
}
