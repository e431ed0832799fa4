using ChessGame;

namespace Vorna.LocalServer.Ludo;

/// <summary>The board-game socket: lets players in and passes what they ask for on to their table.</summary>
sealed class LudoCommands(LudoTables tables, GoodsCatalogue goods, TableFaces faces, Mutes mutes, LeavePenalties penalties, ServerOptions options)
{
    [GameCommand(Command.TicketLogin, BeforeLogin = true)]
    void Enter(Connection from, TicketLoginRequest request)
    {
        if (tables.Find(request.Roomid) is not { } table || !table.Admits(request.Idx, request.Token))
        {
            TellGone(from);
            return;
        }
        from.SignIn(request.Idx);
        Action<object> send = from.Send;
        table.Enter(request.Idx, send);
        mutes.Tell(request.Idx, send);
        from.Closed.Register(() => table.Lose(request.Idx, send));
    }

    [GameCommand(Command.Heart, BeforeLogin = true)]
    static void Beat(Connection from, HeartRequest request) => from.Send(new HeartResponse());

    [GameCommand(Command.Gameoperate, IsPlay = true)]
    void Operate(Connection from, GameOperateRequest request) => TableOf(from)?.Operate(from.PlayerId, request);

    /// <summary>Also at a table that has ended meanwhile. His board is covered until he hears something, so he always does.</summary>
    [GameCommand(Command.FlushGameinfo)]
    void Refresh(Connection from, FlushGameInfoRequest request)
    {
        if ((TableOf(from) ?? tables.Find(request.Roomid)) is { } table)
            table.Refresh(from.PlayerId);
        else
            TellGone(from);
    }

    static void TellGone(Connection from) => from.Send(new LoginResponse { Result = OperateResult.Failed, Code = ErrorCode.EnterRoomFaildNoroom });

    [GameCommand(Command.PlayerUndoInfo)]
    void TellUndos(Connection from, GameRoomPlayerUndoInfoRequest request) => TableOf(from)?.TellUndos(from.PlayerId);

    [GameCommand(Command.FlushActProp)]
    void TellThings(Connection from, FlushActivityPropRequest request) => TableOf(from)?.TellThings(from.PlayerId);

    [GameCommand(Command.FlushGamerankinfo)]
    void TellRacePoints(Connection from, FlushGameRankInfoRequest request) => TableOf(from)?.TellRacePoints(from.PlayerId);

    [GameCommand(Command.PlayerChatAll)]
    void Say(Connection from, GameRoomPlayerChatToAllRequestAndResponse request)
    {
        if (RoomTalk.TextOf(request.Msg, mostLines: 1) is not { } text)
            return;
        if (request.emojiId == 0 ? mutes.Allows(from.PlayerId, text, from.Send) : faces.Owns(from.PlayerId, request.emojiId) && Mutes.IsReady(text))
            TableOf(from)?.Say(from.PlayerId, text, request.emojiId, request.teamId > 0, request.lineId);
    }

    [GameCommand(Command.GameGmThrow)]
    void Force(Connection from, GameGMThrowRequest request)
    {
        if (options.ForcedDice)
            TableOf(from)?.ForceDice(from.PlayerId, request.firstNum, request.secondNum);
    }

    [GameCommand(Command.PlayerProp)]
    void Throw(Connection from, GameRoomPlayerPropRequest request) =>
        TableOf(from)?.Throw(from.PlayerId, goods.Find(GoodsKind.Throws, request.propId), request.receiveIds ?? []);

    [GameCommand(Command.QuitGamePunishTime)]
    void TellPenalty(Connection from, QuitGamePunishTimeRequest request) =>
        from.Send(new QuitGamePunishTimeResponse { punishTime = TableOf(from)?.CountsOn(from.PlayerId) == true ? penalties.CostNow(from.PlayerId) : 0 });

    [GameCommand(Command.QuitRoom, IsPlay = true)]
    void Leave(Connection from, QuitRoomRequest request)
    {
        // Over a slow line it can come when he sits in the next game already.
        var isLate = request.Roomid != 0 && request.Roomid != TableOf(from)?.RoomId;
        if (isLate || !tables.Leave(from.PlayerId))
            from.Send(new QuitRoomResponse { Roomid = request.Roomid, Idx = from.PlayerId });
    }

    LudoTable? TableOf(Connection from) => tables.TableOf(from.PlayerId);
}
