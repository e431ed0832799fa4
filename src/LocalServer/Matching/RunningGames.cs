using GameHall;
using Vorna.LocalServer.Ludo;

namespace Vorna.LocalServer;

/// <summary>The way into a game, and back into one that still runs.</summary>
sealed class RunningGames(LudoTables tables, DeploymentSettings settings, Accounts accounts, Profiles profiles)
{
    public const int BoardGame = (int)GameID.LUDO;

    const int GoBack = 1;

    public MatchInfo? Find(int playerId) => tables.RunningTableOf(playerId) is not { } table ? null : new MatchInfo
    {
        Roomid = table.RoomId,
        showedRoomId = table.RoomId,
        Token = table.TicketOf(playerId),
        gameId = BoardGame,
        Host = settings.GameSocket,
        Port = ServerPorts.Of(settings).Game,
        isPrivate = table.Request.Mode == TableMode.Private ? 1 : 0,
        gameType = (GameType)table.Request.Type,
        playerNum = table.Request.Players.Count,
        gamePay = table.Request.Stake,
    };

    public MatchGameStartResponse StartFor(int playerId, LudoTable table) => new()
    {
        Idx = playerId,
        Roomid = table.RoomId,
        Token = table.TicketOf(playerId),
        gameId = BoardGame,
        Host = settings.GameSocket,
        hostExtra = settings.GameSocket,
        Port = ServerPorts.Of(settings).Game,
        isPrivate = table.Request.Mode == TableMode.Private ? 1 : 0,
    };

    /// <summary>The player says whether he goes back into his game or gives it up.</summary>
    [HallCommand(Command.MatchRegame)]
    public void Decide(Connection from, MatchReGameRequest request)
    {
        var isRunning = tables.RunningTableOf(from.PlayerId)?.RoomId == request.Roomid;
        if (isRunning && request.Op != GoBack)
            tables.Leave(from.PlayerId);
        from.Send(new MatchReGameResponse
        {
            Op = request.Op,
            Result = isRunning || request.Op != GoBack ? OperateResult.Success : OperateResult.Failed,
            Idx = from.PlayerId,
        });
    }

    /// <summary>Games at public tables can be watched.</summary>
    [HallCommand(Command.MatchWatch)]
    public void Watch(Connection from, WatchGameRequest request)
    {
        var table = tables.RunningTableOf(request.toId);
        var isPrivate = table?.Request.Mode == TableMode.Private;
        var ticket = table == null || isPrivate ? null : tables.Watch(table, profiles.AtTable(accounts.Find(from.PlayerId)!), request.toId, request.watchGameType);
        if (ticket == null)
        {
            from.Send(new WatchGameResponse
            {
                Result = OperateResult.Failed,
                Code = table == null ? ErrorCode.WatchGameNoRoom : isPrivate ? ErrorCode.WatchGamePrivate : ErrorCode.WatchGameForbidden,
                watchGameType = request.watchGameType,
            });
            return;
        }
        from.Send(new WatchGameResponse
        {
            Idx = from.PlayerId,
            Roomid = table!.RoomId,
            Token = ticket,
            gameId = BoardGame,
            Host = settings.GameSocket,
            Port = ServerPorts.Of(settings).Game,
            isPrivate = (int)table.Request.Mode,
            gameType = (GameType)table.Request.Type,
            watchGameType = request.watchGameType,
        });
    }

    [HallMessage(MessageTypeV2.RoomData)]
    public void TellGame(Connection from, RoomDataRequest request) => from.Send(new RoomDataResponse { matchInfo = Find(from.PlayerId) });
}
