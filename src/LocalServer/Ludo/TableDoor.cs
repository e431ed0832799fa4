using GameHall;

namespace Vorna.LocalServer.Ludo;

/// <summary>The way from the hall back to one's table, or to somebody else's to look on.</summary>
sealed class TableDoor(LudoTables tables, RunningGames games, DeploymentSettings settings, Accounts accounts, Profiles profiles, Friendships friendships, Happenings happenings, RoomShows shows)
{
    const int GoBack = 1;

    /// <summary>The player says whether he goes back into his game or gives it up. Whoever comes too late is out of it as well.</summary>
    [HallCommand(Command.MatchRegame, IsPlay = true)]
    public void Decide(Connection from, MatchReGameRequest request)
    {
        var isRunning = games.Find(from.PlayerId)?.Roomid == request.Roomid;
        if (!isRunning || request.Op != GoBack)
            happenings.Tell(new GaveUpGame(from.PlayerId, request.Roomid));
        from.Send(new MatchReGameResponse
        {
            Op = request.Op,
            Result = isRunning || request.Op != GoBack ? OperateResult.Success : OperateResult.Failed,
            Idx = from.PlayerId,
        });
    }

    [Hears]
    void Leave(GaveUpGame gone)
    {
        if (tables.RunningTableOf(gone.Player)?.RoomId == gone.Room)
            tables.Leave(gone.Player);
    }

    /// <summary>Everybody can watch games at public tables, and at those whose host lets him; friends also those at private ones.</summary>
    [HallCommand(Command.MatchWatch)]
    public void Watch(Connection from, WatchGameRequest request)
    {
        var table = request.watchGameType switch
        {
            Common.WatchGameType.VipRoom => tables.FindHosted(request.toId),
            Common.WatchGameType.ChatRoom => shows.GameFor(from.PlayerId, request.roomId),
            _ => tables.GameOf(request.toId),
        };
        // A friend whom the server plays lets nobody in to strangers.
        var hasFriend = friendships.AreFriends(from.PlayerId, request.toId) && tables.RunningTableOf(request.toId) != null;
        var isPrivate = table is { Request.CanBeWatched: false } || table?.Request.Mode == TableMode.Private && !hasFriend;
        var ticket = table == null || isPrivate ? null : tables.Watch(table, profiles.AtTable(accounts.Find(from.PlayerId)!), table.SeenBy(request.toId), request.watchGameType);
        if (ticket == null)
        {
            from.Send(new WatchGameResponse
            {
                Result = OperateResult.Failed,
                Roomid = request.roomId,
                Code = table == null ? ErrorCode.WatchGameNoRoom : isPrivate ? ErrorCode.WatchGamePrivate : ErrorCode.WatchGameForbidden,
                watchGameType = request.watchGameType,
            });
            return;
        }
        // Whoever looks on at the table itself would not see that the game begins for which he waits.
        if (request.watchGameType != Common.WatchGameType.ChatRoom)
            happenings.Tell(new WaitsElsewhere(from.PlayerId));
        from.Send(new WatchGameResponse
        {
            Idx = from.PlayerId,
            Roomid = table!.RoomId,
            Token = ticket,
            gameId = RunningGames.BoardGame,
            Host = settings.GameSocket,
            Port = ServerPorts.Of(settings).Game,
            isPrivate = (int)table.Request.Mode,
            gameType = (GameType)table.Request.Type,
            watchGameType = request.watchGameType,
            skinWatch = table.Skins,
        });
    }

    [HallMessage(MessageTypeV2.RoomData)]
    public void TellGame(Connection from, RoomDataRequest request) => from.Send(new RoomDataResponse { matchInfo = games.FindBoardGame(from.PlayerId), bingoMatchInfo = games.FindBingo(from.PlayerId) });
}
