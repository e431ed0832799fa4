using ChessGame;

namespace Vorna.LocalServer.Ludo;

/// <summary>Writes what happens at a table in the messages of the board-game socket.</summary>
static class TableMessages
{
    const int NoLink = -1;
    const int NoBody = 0;
    const int NoPlace = -1;

    public static GamePlayerStatusResponse Status(Seat seat, PlayerTurnStatus status) => new() { Idx = seat.Id, Status = status };

    /// <param name="left">Until the table plays for him. His clock is up a second before.</param>
    public static GamePlayerStatusResponse Status(Seat seat, PlayerTurnStatus status, TimeSpan left) =>
        new() { Idx = seat.Id, Status = status, secondsLeft = Math.Max(1, (int)left.TotalSeconds - 1) };

    public static GameOperateResponse Done(Seat seat, GameOperate operate) => new() { Operate = operate, Idx = seat.Id };

    public static GameOperateResponse Refused(Seat seat, GameOperate operate, ErrorCode code = ErrorCode.ParamError) =>
        new() { Operate = operate, Idx = seat.Id, Result = OperateResult.Failed, Code = code };

    public static GameRoomPlayerChatToAllRequestAndResponse Said(long room, int player, string text) => new() { Idx = player, Roomid = room, Msg = text };

    public static GameRoomPlayerPropResponse NotThrown(long room, int player, int gift, ErrorCode why) =>
        new() { Result = OperateResult.Failed, Code = why, sendId = player, roomId = room, propId = gift };

    public static GameOperateResponse Thrown(Seat seat, Game game)
    {
        var message = Done(seat, GameOperate.Throw);
        (message.throwNum1, message.throwNum2) = (game.Thrown[0], game.Thrown[1]);
        return message;
    }

    public static GameChessCanMoveListResponse Offer(Game game) => new()
    {
        throwNums = [.. game.Thrown],
        Items = [.. game.Moves.Select(move => new ChessMoveItem
        {
            chessId = move.Piece.Id,
            chessLinkId = NoLink,
            Area = move.Target.Area,
            gridPosition = move.Target.Grid,
            Num = move.Steps,
            gameOperateChooseType = move.IsFlight ? GameOperateChooseType.ChooseTypeGankToEnd : GameOperateChooseType.ChooseTypeNone,
        })],
    };

    public static ChessMoveResponse Walk(MoveOutcome outcome) =>
        Moved(outcome.Move.Piece.Id, outcome.Move.Target, outcome.Move.IsFlight ? ChessMoveType.MoveGankToEnd : ChessMoveType.MoveNormal, outcome.Captured?.Id ?? NoBody);

    public static ChessMoveResponse SentHome(Piece piece) => Moved(piece.Id, piece.Yard, ChessMoveType.MoveBeHit, NoBody);

    /// <summary>A rocket or a portal carries a piece on.</summary>
    public static ChessMoveResponse Carried(Piece piece, ChessMoveType by, TimeSpan length)
    {
        var message = Moved(piece.Id, piece.Cell, by, NoBody);
        message.Time = (int)length.TotalMilliseconds;
        return message;
    }

    static ChessMoveResponse Moved(int piece, Cell target, ChessMoveType type, int captured) => new()
    {
        chessId = piece,
        Area = target.Area,
        gridPosition = target.Grid,
        Type = type,
        chessLinkId = NoLink,
        fightId = captured,
    };

    public static GridEventResponse On(Seat seat, Piece piece, Cell cell, ChessEvent happened) =>
        new() { Idx = seat.Id, chessId = piece.Id, Area = cell.Area, gridPosition = cell.Grid, Event = happened };

    public static GridEventResponse Taken(Seat seat, MoveOutcome outcome, Prop prop)
    {
        var message = On(seat, outcome.Move.Piece, outcome.Move.Target, prop is Prop.PropRocket or Prop.PropGankRocketChest ? ChessEvent.Translocation : ChessEvent.GetBuff);
        message.Prop = prop;
        message.Buff = prop switch
        {
            Prop.PropDoublleDice => Buff.DoublleDice,
            Prop.PropInvisibleCloak => Buff.BuffInvisibleCloak,
            Prop.PropSafeGridShield => Buff.BuffSafeGridShield,
            _ => Buff.BuffNone,
        };
        return message;
    }

    /// <summary>Everything that lies on the board.</summary>
    public static GameMapPropChangeResponse Props(Game game)
    {
        var message = new GameMapPropChangeResponse
        {
            propGrids = [.. game.Props.Select(entry => Lying(entry.Value, entry.Key)), .. game.Portals.Select(cell => Lying(Prop.PropGankPortal, cell))],
        };
        message.allPropGrids.AddRange(message.propGrids);
        return message;
    }

    static PropGrid Lying(Prop prop, Cell cell) => new() { Prop = prop, Area = cell.Area, gridPosition = cell.Grid };

    public static GankRoundStrategyConfigResponse Strategies(GameRules rules) => new()
    {
        needComboNum = Game.CapturesForFlight,
        gankRoundStrategyConfigs = [.. rules.Strategies.Select(entry => new GankRoundStrategyConfig { gankRoundStrategyType = entry.Key, needStage = entry.Value })],
    };

    public static GankLeftRoundResponse Round(Game game, bool isFirst) =>
        new() { leftRound = game.RoundsLeft, currentStage = game.Stage, totalRound = game.Rules.Rounds, isGankLeftRoundFirstSend = isFirst };

    public static GankRankResponse Race(Game game, IEnumerable<Seat> seats)
    {
        var finished = game.Players.Count(player => player.Place > 0);
        return Ranks(seats, game.Race.Select((player, index) => (player, finished + index + 1)));
    }

    public static GankRankResponse Places(Game game, IEnumerable<Seat> seats) => Ranks(seats, game.Players.Select(player => (player, player.Place)));

    static GankRankResponse Ranks(IEnumerable<Seat> seats, IEnumerable<(GamePlayer Player, int Rank)> ranks) =>
        new() { gankRankItems = [.. ranks.Select(rank => new GankRankItem { Idx = seats.First(seat => seat.Player == rank.Player).Id, Rank = rank.Rank })] };

    public static GameBuffResponse Buffs(BuffOp change, IEnumerable<Seat> seats, IEnumerable<(Piece Piece, Buff Buff)> protections) => new()
    {
        buffOp = change,
        chessBuffDatas = [.. protections.Select(protection => new ChessBuffData
        {
            Idx = seats.First(seat => seat.Player.Colour == protection.Piece.Colour).Id,
            chessId = protection.Piece.Id,
            Buff = protection.Buff,
        })],
    };

    public static GameMapEventResponse Award(Seat seat, MapEvent reason, int steps, bool succeeded) =>
        new() { Idx = seat.Id, Event = reason, awardNum = steps, Result = succeeded ? 1 : 0 };

    public static GameRoomPlayerUndoInfoResponse UndoInfo(Seat seat) =>
        new() { currentReThrowNum = seat.UndosUsed, currentTurnReThrowNum = seat.UndosThisTurn };

    /// <param name="withEntrances">Players make their entrances now.</param>
    public static GamePlayerColorSelectResponse Colours(IEnumerable<Seat> seats, bool withEntrances = false)
    {
        var message = new GamePlayerColorSelectResponse { isEntryAnimation = withEntrances };
        foreach (var seat in seats)
        {
            message.Pcolors.Add(new PlayerColorSelect { Idx = seat.Id, Color = seat.Player.Colour, Chesses = [.. seat.Player.Pieces.Select(Of)] });
        }
        return message;
    }

    public static ChessData Of(Piece piece) => new()
    {
        chessId = piece.Id,
        Color = piece.Colour,
        Area = piece.Cell.Area,
        gridPosition = piece.Cell.Grid,
        chessLinkId = NoLink,
        isWin = piece.Cell.IsGoal ? 1 : 0,
    };

    /// <summary>Somebody without a seat.</summary>
    public static PlayerShowInfo Of(TableGuest guest) => new() { fPlayerInfo = ProfileOf(guest.Person), prettyId = guest.Id, talkSkinId = guest.Person.Look.Skins.talkSkinId, sitNum = NoPlace };

    static FPlayerShowInfo ProfileOf(TablePlayer person) => new()
    {
        Idx = person.Id,
        nikeName = person.Name,
        faceUrl = person.FaceUrl,
        faceId = person.Look.Frame,
        placeId = NoPlace,
        Country = person.Country,
        Level = person.Level,
        Viplevel = person.VipLevel,
        vipLevel2 = person.VipLevel,
        nobleLevel = person.RoyalLevel,
        winCount = person.Wins,
        totalCount = person.Games,
        Sex = person.Sex,
        useSkinProto = person.Look.Skins,
        dynamicHeaderUrl = person.MovingFace,
        noBroadcasting = person.HidesBroadcasts,
    };

    public static ChatRoomProp Of(GameFind find) => new() { propId = find.Id, propType = find.Type, Num = find.Count, propPicUrl = find.Picture };

    public static PlayerShowInfo Of(Seat seat, Game game)
    {
        var message = new PlayerShowInfo
        {
            fPlayerInfo = ProfileOf(seat.Person),
            prettyId = seat.Id,
            talkSkinId = seat.Person.Look.Skins.talkSkinId,
            sitNum = seat.Number,
            winIndex = seat.Player.Place,
            isLeft = Flag(seat.Player.HasLeft),
            isQuit = Flag(seat.Player.HasLeft && seat.Player.Place == 0),
            isFighted = Flag(seat.Player.HasCaptured),
            isInSysTrust = Flag(seat.IsOnAutomatic || seat.IsAway),
            isInChatOff = Flag(seat.IsChatOff),
            isUndo = Flag(seat.WantsUndo),
            isInExpAddModel = Flag(seat.Person.HasDoubleExp),
            propId = seat.LastGift,
            Buffs = [.. Enumerable.Repeat(Buff.DoublleDice, seat.Player.GoldenDice)],
        };
        if (seat.Player == game.Current)
        {
            message.diceInfoes.AddRange(game.Thrown.Select((number, die) => new DiceInfo { Num = number, State = Flag(game.IsUsed(die)), isGolden = game.IsGolden }));
            // After the two dice come the steps won.
            if (game.Bonus > 0)
                message.diceInfoes.Add(new DiceInfo { Num = game.Bonus });
        }
        return message;
    }

    public static int Flag(bool value) => value ? 1 : 0;
}
