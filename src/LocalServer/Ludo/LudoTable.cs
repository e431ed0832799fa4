using System.Security.Cryptography;
using System.Text;
using ChessGame;

namespace Vorna.LocalServer.Ludo;

/// <summary>
/// One game with its people: tells everybody what happens, waits until it has been shown, and plays for
/// computer players, for whoever lets his time run out and for whoever is not there.
/// </summary>
public sealed class LudoTable
{
    const int BoardScene = 13000;
    const int TimeOutsUntilAutomatic = 2;
    const int LongestChat = 200;
    const int RequestsOfSnapshot = 5;

    enum Awaited { Nothing, Throw, Choice }

    readonly Lock access = new();
    readonly Accounts accounts;
    readonly TableClock clock;
    readonly Dice dice;
    readonly Game game;
    readonly Seat[] seats;

    Awaited awaited;
    bool hasBegun;
    Seat? lastOnTurn;
    GamePlayerStatusResponse? lastStatus;
    TimeSpan shownUntil;
    TimeSpan? undoUntil;
    TimeSpan capturedIsHome;
    TimeSpan timeIsUp;
    Action? nextStep;
    TimeSpan nextStepDue;

    public LudoTable(long roomId, TableRequest request, Accounts accounts, TableClock clock, Dice dice)
    {
        RoomId = roomId;
        Request = request;
        this.accounts = accounts;
        this.clock = clock;
        this.dice = dice;
        var rules = GameRules.Of(request.Type);
        if (request.Mode is TableMode.Vip)
            rules = rules with { Undo = false, Blockades = false };
        game = new Game(rules, request.Players.Count, dice);
        seats = [.. request.Players.Select((person, number) => new Seat(person, game.Players[number], number))];
        lock (access)
            Later(seats.Any(seat => seat.IsPerson) ? Pace.PlayersArrive : TimeSpan.Zero, Begin);
    }

    public long RoomId { get; }
    public TableRequest Request { get; }
    public bool IsOver { get; private set; }

    /// <summary>Raised once, when the result has been sent and paid.</summary>
    public event Action<LudoTable>? Ended;

    internal IEnumerable<int> People => seats.Where(seat => seat.IsPerson).Select(seat => seat.Id);

    /// <summary>What a player's client shows to be let in.</summary>
    public string TicketOf(int playerId) => SeatOf(playerId)?.Ticket ?? throw new ArgumentException($"Player {playerId} has no seat here.");

    public bool Admits(int playerId, string ticket) =>
        SeatOf(playerId) is { IsPerson: true, Player.HasLeft: false } seat
        && CryptographicOperations.FixedTimeEquals(Encoding.UTF8.GetBytes(ticket), Encoding.UTF8.GetBytes(seat.Ticket));

    /// <summary>A player's client has connected, for the first time or again.</summary>
    public void Enter(int playerId, Action<object> send)
    {
        lock (access)
        {
            if (SeatOf(playerId) is not { } seat)
                return;
            if (seat.Client is { } before && before != send)
                before(new OutGameResponse { Reason = OutReason.LoginOther });
            seat.Client = send;
            seat.Send = null;
            (seat.UndoSwitch, seat.ChatSwitch) = (null, null);
            seat.TellRoomAt = clock.Now + Pace.SwitchesArrive;
            send(LoginOf(seat));
            clock.Wake(this, seat.TellRoomAt.Value);
        }
    }

    /// <summary>The connection is gone; the seat stays.</summary>
    public void Lose(int playerId, Action<object> send)
    {
        lock (access)
        {
            if (SeatOf(playerId) is not { } seat || seat.Client != send)
                return;
            Disconnect(seat);
            seat.LostAt = clock.Now;
            if (seat == OnTurn && awaited is not Awaited.Nothing)
                AwaitPlayer();
        }
    }

    public void Leave(int playerId)
    {
        lock (access)
        {
            if (IsOver || SeatOf(playerId) is not { Player.HasLeft: false } seat)
                return;
            seat.Send = seat.Client;
            SendAll(new QuitRoomResponse { Roomid = RoomId, Idx = seat.Id });
            Disconnect(seat);
            var wasOnTurn = seat == OnTurn;
            game.Leave(seat.Player);
            if (!seats.Any(other => other.IsPerson && !other.Player.HasLeft))
                PlayOut();
            if (game.Phase is GamePhase.Over)
                End();
            else if (wasOnTurn && hasBegun)
                GoOn();
        }
    }

    public void Operate(int playerId, GameOperateRequest wish)
    {
        lock (access)
        {
            if (SeatOf(playerId) is not { } seat || !seat.Allows(1, clock.Now))
                return;
            switch (wish.Operate)
            {
                case GameOperate.Throw when IsAwaited(seat, Awaited.Throw):
                    seat.TimeOuts = 0;
                    Throw();
                    break;
                case GameOperate.ChooseChess when IsAwaited(seat, Awaited.Choice) && FindMove(wish) is { } move:
                    seat.TimeOuts = 0;
                    Play(move);
                    break;
                case GameOperate.ResetThrow when seat == OnTurn && game.CanTakeBack && clock.Now <= undoUntil:
                    Undo(seat);
                    break;
                case GameOperate.SystemTrustCancel:
                    EndAutomatic(seat);
                    break;
                case GameOperate.ChatOff or GameOperate.ChatOffCancel:
                    seat.ChatSwitch = wish.Operate is GameOperate.ChatOffCancel;
                    SendAll(TableMessages.Done(seat, wish.Operate));
                    TellRoomIfSet(seat);
                    break;
                case GameOperate.ChooseUndo or GameOperate.ChooseUndoCancel:
                    seat.UndoSwitch = wish.Operate is GameOperate.ChooseUndo;
                    seat.Send?.Invoke(TableMessages.Done(seat, wish.Operate));
                    TellRoomIfSet(seat);
                    break;
                default:
                    Refuse(seat, wish.Operate);
                    break;
            }
        }
    }

    /// <summary>The client has lost track and asks for everything.</summary>
    public void Refresh(int playerId)
    {
        lock (access)
        {
            if (SeatOf(playerId) is { } seat && seat.Allows(RequestsOfSnapshot, clock.Now))
                SendSnapshot(seat, withColours: false);
        }
    }

    public void TellUndos(int playerId)
    {
        lock (access)
        {
            if (SeatOf(playerId) is { } seat && seat.Allows(1, clock.Now))
                seat.Send?.Invoke(TableMessages.UndoInfo(seat));
        }
    }

    public void Say(int playerId, string text, int emoji)
    {
        lock (access)
        {
            if (SeatOf(playerId) is not { } seat || !seat.Allows(3, clock.Now))
                return;
            SendAll(new GameRoomPlayerChatToAllRequestAndResponse
            {
                Idx = seat.Id,
                Roomid = RoomId,
                Msg = Shortened(text),
                emojiId = emoji,
            });
        }
    }

    static string Shortened(string text) =>
        text.Length <= LongestChat ? text : text[..(char.IsHighSurrogate(text[LongestChat - 1]) ? LongestChat - 1 : LongestChat)];

    /// <summary>Called by the clock; does what is due, if it still is.</summary>
    internal void Wake()
    {
        lock (access)
        {
            foreach (var seat in seats.Where(seat => seat.TellRoomAt <= clock.Now))
                TellRoom(seat);
            if (nextStep is not { } step || clock.Now < nextStepDue)
                return;
            nextStep = null;
            step();
        }
    }

    static void Disconnect(Seat seat)
    {
        seat.Client = null;
        seat.Send = null;
        seat.TellRoomAt = null;
    }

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
            if (seat == OnTurn && awaited is not Awaited.Nothing)
                AwaitPlayer();
            return;
        }
        seat.Send?.Invoke(RoomFor(seat, withGame: false));
        if (seats.All(other => other.IsHere || !other.IsPerson))
            Begin();
    }

    Seat OnTurn => seats[Array.FindIndex(seats, seat => seat.Player == game.Current)];

    Seat? SeatOf(int playerId) => Array.Find(seats, seat => seat.Id == playerId);

    bool IsAwaited(Seat seat, Awaited what) => seat == OnTurn && awaited == what;

    Move? FindMove(GameOperateRequest wish) => game.Moves.FirstOrDefault(move =>
        move.Piece.Id == wish.chessId && move.Steps == wish.chooseNum && move.Target == new Cell(wish.Area, wish.gridPosition));

    void SendAll(object message)
    {
        foreach (var seat in seats)
            seat.Send?.Invoke(message);
    }

    void SendStatus(Seat seat, PlayerTurnStatus status)
    {
        lastStatus = TableMessages.Status(seat, status);
        SendAll(lastStatus);
    }

    TimeSpan AllShown => Latest(shownUntil, clock.Now);

    void Show(TimeSpan length) => shownUntil = AllShown + length;

    /// <summary>Does the step some time after everything sent so far has been shown.</summary>
    void Later(TimeSpan delay, Action step) => At(AllShown + delay, step);

    /// <summary>Plans the table's next step in place of the one that was planned.</summary>
    void At(TimeSpan due, Action step)
    {
        nextStep = step;
        nextStepDue = due;
        clock.Wake(this, due);
    }

    void Begin()
    {
        hasBegun = true;
        SendAll(TableMessages.Colours(seats));
        Later(Pace.BoardOpens, StartTurn);
    }

    void GoOn()
    {
        awaited = Awaited.Nothing;
        undoUntil = null;
        if (game.Phase is GamePhase.Over)
            End();
        else if (game.Phase is GamePhase.Choose)
            OfferMoves();
        else if (capturedIsHome - Pace.Throw > AllShown)
            Later(capturedIsHome - Pace.Throw - AllShown, StartTurn);
        else
            StartTurn();
    }

    void StartTurn()
    {
        var seat = OnTurn;
        if (seat != lastOnTurn)
            seat.UndosThisTurn = 0;
        lastOnTurn = seat;
        awaited = Awaited.Throw;
        timeIsUp = AllShown + Pace.ThrowLimit;
        SendStatus(seat, PlayerTurnStatus.ThrowStart);
        AwaitPlayer();
    }

    void OfferMoves()
    {
        var seat = OnTurn;
        awaited = Awaited.Choice;
        timeIsUp = AllShown + Pace.ChooseLimit;
        seat.Send?.Invoke(TableMessages.Offer(game));
        SendStatus(seat, PlayerTurnStatus.ChoosechessStart);
        AwaitPlayer();
    }

    void AwaitPlayer()
    {
        var seat = OnTurn;
        Action play = awaited is Awaited.Throw ? Throw : () => Play(ComputerPlayer.Choose(game));
        if (!seat.IsPerson)
            Later(dice.Between(Pace.ShortestThought, Pace.LongestThought), play);
        else if (seat.IsOnAutomatic)
            Later(Pace.AutomaticPlay, play);
        else if (!seat.IsHere)
            At(Earliest(timeIsUp, Latest(AllShown + Pace.AutomaticPlay, seat.LostAt + Pace.Return)), play);
        else
            At(timeIsUp, () =>
            {
                CountTimeOut(seat);
                play();
            });
    }

    static TimeSpan Earliest(TimeSpan one, TimeSpan other) => one < other ? one : other;

    static TimeSpan Latest(TimeSpan one, TimeSpan other) => one > other ? one : other;

    void CountTimeOut(Seat seat)
    {
        if (++seat.TimeOuts < TimeOutsUntilAutomatic)
            return;
        seat.IsOnAutomatic = true;
        SendAll(TableMessages.Done(seat, GameOperate.SystemTrust));
    }

    void EndAutomatic(Seat seat)
    {
        seat.TimeOuts = 0;
        SendAll(TableMessages.Done(seat, GameOperate.SystemTrustCancel));
        if (!seat.IsOnAutomatic)
            return;
        seat.IsOnAutomatic = false;
        if (seat == OnTurn && awaited is not Awaited.Nothing)
            AwaitPlayer();
    }

    void Throw()
    {
        var seat = OnTurn;
        awaited = Awaited.Nothing;
        game.Throw();
        SendAll(TableMessages.Thrown(seat, game));
        Show(Pace.Throw);
        SendStatus(seat, PlayerTurnStatus.ThrowEnd);
        if (CanUndo(seat))
        {
            undoUntil = AllShown + Pace.UndoWindow;
            SendStatus(seat, PlayerTurnStatus.RethrowStart);
        }
        if (game.Phase is not GamePhase.Choose)
        {
            Later(undoUntil == null ? Pace.Pass : Pace.PassWithUndo, EndThrow);
            return;
        }
        if (game.Blockade is not BlockadeDuty.None)
            SendAll(TableMessages.Award(seat, MapEvent.BreakBlock, 0, game.Blockade is BlockadeDuty.Open));
        OfferMoves();
    }

    void EndThrow()
    {
        var seat = OnTurn;
        var isThirdDouble = game.Phase is GamePhase.ThirdDouble;
        CloseUndo(seat);
        var lost = game.EndThrow();
        if (isThirdDouble)
            SendAll(TableMessages.Award(seat, lost == null ? MapEvent.ThreeDoubleNoPunish : MapEvent.ThreeDoublePunish, 0, true));
        if (lost != null)
            SendAll(TableMessages.On(seat, lost, lost.Cell, ChessEvent.ThreeDouble));
        GoOn();
    }

    void Play(Move move)
    {
        var seat = OnTurn;
        CloseUndo(seat);
        SendStatus(seat, PlayerTurnStatus.ChoosechessEnd);
        var outcome = game.Play(move);
        SendAll(TableMessages.Walk(outcome));
        Show(Pace.Of(outcome, seats.SelectMany(other => other.Player.Pieces).Any(piece => piece != move.Piece && piece.Cell == move.Target)));
        if (outcome.Captured is { } captured)
        {
            capturedIsHome = AllShown + Pace.WayToYard;
            SendAll(TableMessages.SentHome(captured));
            TellAward(seat, outcome, ChessEvent.Fight, MapEvent.FightAward);
        }
        if (outcome.ReachedGoal)
            TellAward(seat, outcome, ChessEvent.Win, MapEvent.WinAward);
        if (outcome.HasFinished)
            TellFinish(seat);
        GoOn();
    }

    void TellAward(Seat seat, MoveOutcome outcome, ChessEvent happened, MapEvent award)
    {
        SendAll(TableMessages.On(seat, outcome.Move.Piece, outcome.Move.Target, happened));
        if (outcome.Bonus > 0)
            SendAll(TableMessages.Award(seat, award, outcome.Bonus, outcome.BonusCanBeUsed));
    }

    void TellFinish(Seat seat)
    {
        var isOver = game.Phase is GamePhase.Over;
        SendAll(new GamePlayerCompleteResponse { Idx = seat.Id, Index = seat.Player.Place, isGameOver = isOver });
        if (Request.Type is RoomType.Quick)
            Show(Pace.AllPiecesHome);
        if (isOver)
            return;
        seat.Send?.Invoke(new GameResultEarlyResponse());
        if (seat.IsPerson)
        {
            accounts.PayPrize(RoomId, seat.Id, PrizeOf(seat));
            TellBalance(seat);
        }
    }

    bool CanUndo(Seat seat) =>
        game.Rules.Undo && seat is { IsPerson: true, IsHere: true, WantsUndo: true, IsOnAutomatic: false }
        && seat.UndosUsed < game.Rules.UndosPerGame && seat.UndosThisTurn < game.Rules.UndosPerTurn;

    void Undo(Seat seat)
    {
        var price = game.Rules.UndoPrices[seat.UndosUsed];
        if (price > 0 && !accounts.Change(seat.Id, $"table {RoomId} undo {seat.UndosUsed + 1}", diamonds: -price))
        {
            seat.Send?.Invoke(TableMessages.Refused(seat, GameOperate.ResetThrow, ErrorCode.NoDiamond));
            return;
        }
        seat.TimeOuts = 0;
        seat.UndosUsed++;
        seat.UndosThisTurn++;
        undoUntil = null;
        game.TakeBackThrow();
        SendAll(TableMessages.Done(seat, GameOperate.ResetThrow));
        seat.Send?.Invoke(TableMessages.UndoInfo(seat));
        if (price > 0)
            TellBalance(seat);
        Throw();
    }

    void CloseUndo(Seat seat)
    {
        if (undoUntil == null)
            return;
        undoUntil = null;
        SendStatus(seat, PlayerTurnStatus.RethrowEnd);
    }

    void Refuse(Seat seat, GameOperate operate)
    {
        if (!seat.Allows(RequestsOfSnapshot, clock.Now))
            return;
        seat.Send?.Invoke(TableMessages.Refused(seat, operate));
        SendSnapshot(seat, withColours: false);
    }

    /// <summary>Nobody is left to watch: the rest is played at once, so that whoever has finished gets his prize.</summary>
    void PlayOut()
    {
        while (game.Phase is not GamePhase.Over)
        {
            if (game.Phase is GamePhase.Throw)
                game.Throw();
            else if (game.Phase is GamePhase.Choose)
                game.Play(ComputerPlayer.Choose(game));
            else
                game.EndThrow();
        }
    }

    void End()
    {
        IsOver = true;
        awaited = Awaited.Nothing;
        nextStep = null;
        var ranking = game.Ranking.Select(player => seats.First(seat => seat.Player == player)).ToList();
        var winners = ranking.Take(seats.Length > 2 ? 2 : 1).Where(seat => seat.Player.Place > 0);
        accounts.SettleTable(RoomId, seats.Where(seat => seat.IsPerson).ToDictionary(seat => seat.Id, PrizeOf), [.. winners.Select(seat => seat.Id)]);

        foreach (var seat in seats.Where(seat => seat.IsHere))
            TellBalance(seat);
        var result = new GameResultResponse { winMoney1 = (int)PrizeOf(ranking[0]), winMoney2 = (int)PrizeOf(ranking[1]) };
        result.Players.AddRange(ranking.Select(seat => TableMessages.Of(seat, game)));
        SendAll(result);
        Ended?.Invoke(this);
    }

    long PrizeOf(Seat seat) =>
        seat.Player.Place > 0 ? Prizes.Of(Request.Stake, seats.Length).ElementAtOrDefault(seat.Player.Place - 1) : 0;

    void TellBalance(Seat seat)
    {
        var balance = accounts.BalanceOf(seat.Id);
        seat.Send?.Invoke(new UpdataCoinResponse { Type = 0, Value = balance.Coins });
        seat.Send?.Invoke(new UpdataCoinResponse { Type = 1, Value = balance.Diamonds });
    }

    void SendSnapshot(Seat seat, bool withColours)
    {
        if (seat.Send is not { } send)
            return;
        send(RoomFor(seat, withGame: true));
        if (IsOver)
            return;
        if (withColours)
            send(TableMessages.Colours(seats));
        if (IsAwaited(seat, Awaited.Choice))
            send(TableMessages.Offer(game));
        if (lastStatus != null)
            send(lastStatus);
    }

    LoginResponse LoginOf(Seat seat)
    {
        var balance = accounts.BalanceOf(seat.Id);
        return new LoginResponse
        {
            palyerInfo = new PlayerInfo
            {
                Money = balance.Coins,
                Gold = balance.Diamonds,
                Exp = accounts.Find(seat.Id)?.Exp ?? 0,
                playerShowInfo = TableMessages.Of(seat, game),
            },
            watchIdx = 0,
            voiceSDK = VoiceSDK.Null,
            roomId = RoomId,
            chessTips = false,
            chessTipsValue = true,
            isMicrophone = false,
        };
    }

    QuickEnterRoomResponse RoomFor(Seat receiver, bool withGame)
    {
        var rules = game.Rules;
        var message = new QuickEnterRoomResponse
        {
            Roomid = RoomId,
            showRoomid = RoomId,
            roomType = Request.Type,
            Status = IsOver ? GameStatus.GameEnd : hasBegun ? GameStatus.GameIng : GameStatus.GameStart,
            isPublic = (int)Request.Mode,
            Cost = Request.Stake,
            sceneId = BoardScene,
            Player = new RoomInfoPlayerInfo(),
            maxReThrowNum = rules.UndosPerGame,
            maxTurnReThrowNum = rules.UndosPerTurn,
            reThrowCosts = [.. rules.UndoPrices],
            currentReThrowNum = receiver.UndosUsed,
            currentTurnReThrowNum = receiver.UndosThisTurn,
            adUndoNum = 0,
            Block = TableMessages.Flag(!rules.Blockades),
            Undo = TableMessages.Flag(!rules.Undo),
            vip3AddExpRate = 1,
            otherRealPlayer = seats.Any(seat => seat.IsPerson && seat != receiver),
        };
        message.Player.Players.AddRange(seats.Select(seat => TableMessages.Of(seat, game)));
        if (withGame)
        {
            message.Gamedata = new GameRoomData { currentPlayId = OnTurn.Id };
            message.Gamedata.Chesses.AddRange(seats.SelectMany(seat => seat.Player.Pieces).Select(TableMessages.Of));
        }
        return message;
    }
}
