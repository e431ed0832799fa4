using ChessGame;

namespace Vorna.LocalServer.Ludo;

// The whole room in one message, for clients that come in or have lost track.
public sealed partial class LudoTable
{
    const int HouseBoard = 13000;

    /// <summary>People bring their own; the first one's is played on.</summary>
    int Board => Request.Players.OrderBy(player => player.IsComputer).Select(player => player.Look.Board).FirstOrDefault(board => board > 0, HouseBoard);

    /// <summary>What those who come to look on will see.</summary>
    public GameHall.SkinWatch Skins => new()
    {
        sceneId = Board,
        diceSkinIds = [.. Request.Players.Select(static player => player.Look.Skins.diceSkinId)],
        chessSkinIds = [.. Request.Players.Select(static player => player.Look.Skins.chessSkinId)],
    };

    void TellRoomIfSet(Seat seat)
    {
        if (seat is { TellRoomAt: not null, UndoSwitch: not null, ChatSwitch: not null })
            TellRoom(seat);
    }

    /// <summary>The client takes its switches from this message, so they have to be in it.</summary>
    void TellRoom(Seat seat)
    {
        seat.TellRoomAt = null;
        seat.Send = seat.Client;
        if (IsOver || hasBegun)
        {
            SendSnapshot(seat, withColours: true);
            seat.Send?.Invoke(QuickPhrases.Message);
            if (seat == OnTurn && awaited is not Awaited.Nothing)
                AwaitPlayer();
            return;
        }
        SendRoom(seat, withGame: false);
        seat.Send?.Invoke(QuickPhrases.Message);
        if (seats.All(other => other.IsHere || !other.IsPerson))
            Begin();
    }

    void TellBalance(TableGuest guest)
    {
        var balance = purse.BalanceOf(guest.Id);
        guest.Send?.Invoke(new UpdataCoinResponse { Type = 0, Value = balance.Coins });
        guest.Send?.Invoke(new UpdataCoinResponse { Type = 1, Value = balance.Diamonds });
    }

    void SendSnapshot(TableGuest guest, bool withColours)
    {
        if (guest.Send is not { } send)
            return;
        if (IsOver && game.Phase is GamePhase.Over)
        {
            // Whoever comes back only now sees how it ended, like the others.
            send(ResultFor(guest as Seat, isForRooms: guest is Watcher { IsInRoom: true }));
            SawResult?.Invoke(new SawResult(guest.Id));
            return;
        }
        // Also before the first turn: whoever gets no game asks again.
        SendRoom(guest, withGame: true);
        if (IsOver || !hasBegun)
            return;
        if (withColours)
            send(TableMessages.Colours(seats));
        if (guest is Seat { Player: { Place: > 0, HasLeft: false } } finished && !game.Rules.Teams)
            send(GainsOf(finished));
        if (game.Props.Count > 0)
            send(TableMessages.Buffs(BuffOp.List, seats, game.Protections));
        if (game.Props.Count > 0 || game.Portals.Any())
            send(TableMessages.Props(game));
        if (toldRound > 0)
        {
            send(TableMessages.Round(game, isFirst: false));
            send(TableMessages.Race(game, seats));
        }
        if (guest is Seat seat && seat == OnTurn && clock.Elapsed < undoUntil)
        {
            // A client that knows of no turn yet takes the second one only after the first.
            send(TableMessages.Status(seat, PlayerTurnStatus.ThrowEnd));
            send(TableMessages.Status(seat, PlayerTurnStatus.RethrowStart));
        }
        if (IsAwaited(guest as Seat, Awaited.Choice))
            send(TableMessages.Offer(game));
        if (lastStatus != null)
            send(awaited is Awaited.Nothing ? lastStatus : TableMessages.Status(OnTurn, lastStatus.Status, timeIsUp - clock.Elapsed));
    }

    void SendRoom(TableGuest guest, bool withGame)
    {
        if (game.Rules.Rounds > 0)
            guest.Send?.Invoke(TableMessages.Strategies(game.Rules));
        guest.Send?.Invoke(RoomFor(guest, withGame));
    }

    LoginResponse LoginOf(TableGuest guest)
    {
        var balance = purse.BalanceOf(guest.Id);
        var watcher = guest as Watcher;
        return new LoginResponse
        {
            palyerInfo = new PlayerInfo
            {
                Money = balance.Coins,
                Gold = balance.Diamonds,
                Exp = guest.Person.Exp,
                playerShowInfo = guest is Seat seat ? TableMessages.Of(seat, game) : TableMessages.Of(guest),
            },
            watchIdx = watcher?.Watched.Id ?? 0,
            watchGameType = watcher?.Reason ?? Common.WatchGameType.WatchGameTypeNone,
            voiceSDK = VoiceSDK.Trtc,
            roomId = RoomId,
            chessTips = false,
            chessTipsValue = true,
            isMicrophone = guest is Seat,
            gamePopUpConfig = guest is Seat ? invitation : null,
        };
    }

    /// <summary>Who has spoken, or done two other friendly things, or has played three games, is invited to a voice room, at most twice a day.</summary>
    static readonly GamePopUpConfig invitation = new()
    {
        dailyPopUps = 2,
        gameSettlementSwitch = true,
        gameSettlementLimit = 2,
        gameSettlementPopupConfigs = { new() { Id = 1, Weight = 2 }, new() { Id = 2, Weight = 1 }, new() { Id = 3, Weight = 1 }, new() { Id = 4, Weight = 1 } },
        gameNumSwitch = true,
        gameNumPopupConfigs = { new() { gameNum = 3, Probability = 50 }, new() { gameNum = 5, Probability = 100 } },
    };

    QuickEnterRoomResponse RoomFor(TableGuest receiver, bool withGame)
    {
        var seen = receiver as Seat ?? ((Watcher)receiver).Watched;
        var rules = game.Rules;
        var message = new QuickEnterRoomResponse
        {
            Roomid = RoomId,
            showRoomid = Request.Number > 0 ? Request.Number : RoomId,
            roomType = Request.Type,
            Status = IsOver ? GameStatus.GameEnd : hasBegun ? GameStatus.GameIng : GameStatus.GameStart,
            isPublic = (int)Request.Mode,
            Cost = Request.Stake,
            sceneId = Board,
            Player = new RoomInfoPlayerInfo(),
            maxReThrowNum = rules.UndosPerGame,
            maxTurnReThrowNum = rules.UndosPerTurn,
            reThrowCosts = [.. rules.UndoPrices],
            currentReThrowNum = seen.UndosUsed,
            currentTurnReThrowNum = seen.UndosThisTurn,
            adUndoNum = receiver is Seat ? (int)purse.CountOf(receiver.Id, GoodsKind.FilmUndos) : 0,
            undoCardInfo = receiver is Seat ? UndoCardOf(receiver.Id) : null,
            Block = TableMessages.Flag(!rules.Blockades),
            Undo = TableMessages.Flag(!rules.Undo),
            vip3AddExpRate = receiver is Seat ? TimesExperienceOf(receiver.Id) : 1,
            otherRealPlayer = seats.Any(seat => seat.IsPerson && seat != seen),
            gameRankData = receiver is Seat ? Race?.PointsOf(receiver.Id) : null,
            propUrl = receiver is Seat ? Race?.ThingFor(receiver.Id) : null,
            activityPropId = Race?.ThingId ?? 0,
        };
        if (rules.Teams)
            message.teamInfo = new TeamInfo { teamAPlayer1 = seats[0].Id, teamAPlayer2 = seats[2].Id, teamBPlayer1 = seats[1].Id, teamBPlayer2 = seats[3].Id, newTeamingMode = true };
        message.Player.Players.AddRange(seats.Select(seat => TableMessages.Of(seat, game)));
        if (receiver is Watcher { IsInRoom: true })
            Disguise(message.Player.Players);
        else
            message.Player.Players.AddRange(watchers.Values.Concat(onlookers.Values).Where(static watcher => watcher is { IsHere: true, IsNamed: true }).Select(TableMessages.Of));
        if (withGame)
            message.Gamedata = new GameRoomData { currentPlayId = hasBegun ? OnTurn.Id : 0, Chesses = [.. seats.SelectMany(seat => seat.Player.Pieces).Select(TableMessages.Of)] };
        return message;
    }
}
