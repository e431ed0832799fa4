using ChessGame;

namespace Vorna.LocalServer.Ludo;

/// <summary>
/// One game with its people: tells everybody what happens, waits until it has been shown, and plays for
/// computer players, for whoever lets his time run out and for whoever is not there.
/// </summary>
public sealed partial class LudoTable
{
    const int LongestChat = 200;
    const int RequestsOfSnapshot = 5;

    enum Awaited { Nothing, Throw, Choice }

    readonly Pots pots;
    readonly Purse purse;
    readonly ServerClock clock;
    readonly Dice dice;
    readonly Game game;
    readonly Seat[] seats;
    readonly Action wake;
    readonly HashSet<(int Player, long Line)> heardLines = [];

    Awaited awaited;
    bool hasBegun;
    TimeSpan begun;

    /// <summary>Somebody has brought his pieces home, and not only stayed when the others left.</summary>
    bool isWon;
    Seat? lastOnTurn;
    int toldRound, toldStage;
    GamePlayerStatusResponse? lastStatus;
    TimeSpan shownUntil;
    TimeSpan? undoUntil;

    /// <summary>He had one when he was offered to throw again, and it pays also when its time has ended since.</summary>
    bool hasUndoCard;

    TimeSpan capturedIsHome;
    TimeSpan timeIsUp;
    Action? nextStep;
    TimeSpan nextStepDue;

    public LudoTable(long roomId, TableRequest request, Pots pots, Purse purse, ServerClock clock, Dice dice)
    {
        RoomId = roomId;
        Request = request;
        this.pots = pots;
        this.purse = purse;
        this.clock = clock;
        this.dice = dice;
        wake = Wake;
        var rules = GameRules.Of(request.Type);
        rules = rules with { Undo = rules.Undo && request.HasUndo, Blockades = rules.Blockades && request.HasBlockades };
        if (request.IsForTeams)
            rules = rules.ForTeams;
        // Where friends keep the colours that they saw before, the lot says who begins.
        game = new Game(rules, request.Players.Count, dice, request.Mode is TableMode.Private ? dice.Pick([.. Enumerable.Range(0, request.Players.Count)]) : 0);
        seats = [.. request.Players.Select((person, number) => new Seat(person, game.Players[number], number))];
        Later(seats.Any(seat => seat.IsPerson) ? Pace.PlayersArrive : TimeSpan.Zero, Begin);
    }

    public long RoomId { get; }
    public TableRequest Request { get; }
    public bool IsOver { get; private set; }

    /// <summary>Raised once, when the result has been sent and paid.</summary>
    public event Action<LudoTable>? Ended;

    public event Action<GameEnded>? PlayerDone;

    public event Action<ThrewAtTable>? Threw;

    public event Action<SpokeAtTable>? Spoke;

    public event Action<MadeGreatMove>? MadeGreatMove;

    public event Action<ComputerPlayed>? ComputerPlayed;

    public event Action<SawResult>? SawResult;

    /// <summary>The card with which somebody takes throws back, as his client shows it.</summary>
    public Func<int, Common.UndoCardInfo?> UndoCardOf { get; init; } = static _ => null;

    /// <summary>Whether the first doesn't want to hear the second any more.</summary>
    public Func<int, int, bool> HasBlocked { get; init; } = static (_, _) => false;

    /// <summary>What a player learns counts so many times for him.</summary>
    public Func<int, int> TimesExperienceOf { get; init; } = static _ => 1;

    /// <summary>Whether he has a seat, and hasn't left it.</summary>
    internal bool IsSeated(int player) => SeatOf(player) is { Player.HasLeft: false };

    /// <summary>Whether strangers would lose a player who isn't done yet.</summary>
    internal bool CountsOn(int player) => !IsOver && Request.Mode is (TableMode.Public or TableMode.Team) && SeatOf(player) is { Player: { HasLeft: false, Place: 0 } };

    /// <summary>The colour of somebody who has a seat.</summary>
    internal ChessMapArea SideOf(int player) => SeatOf(player)!.Player.Colour;

    internal IEnumerable<int> People => seats.Where(seat => seat.IsPerson).Select(seat => seat.Id);

    /// <summary>What a player's client shows to be let in.</summary>
    public string TicketOf(int playerId) => SeatOf(playerId)?.Ticket ?? throw new ArgumentException($"Player {playerId} has no seat here.");

    /// <summary>He plays on this device from now on.</summary>
    public void MoveTo(int player, string device) => SeatOf(player)?.Device = device;

    /// <summary>The ticket of a device on which he has played before takes the seat from no other one, but he can go on there.</summary>
    public bool Admits(int playerId, string ticket) =>
        SeatOf(playerId) is { IsPerson: true, Player.HasLeft: false } seat ? seat.Holds(ticket) || seat.Client == null && seat.HasHeld(ticket) : WatcherOf(playerId)?.Holds(ticket) == true;

    /// <summary>A player's client has connected, for the first time or again.</summary>
    public void Enter(int playerId, Action<object> send)
    {
        if (SeatOf(playerId) is not { } seat)
        {
            StartWatching(playerId, send);
            return;
        }
        if (seat.Client is { } before && before != send)
            before(new OutGameResponse { Reason = OutReason.LoginOther });
        seat.Client = send;
        seat.Send = null;
        TellAway(seat, isAway: false);
        (seat.UndoSwitch, seat.ChatSwitch) = (null, null);
        seat.TellRoomAt = clock.Elapsed + Pace.SwitchesArrive;
        send(LoginOf(seat));
        clock.At(seat.TellRoomAt.Value, wake);
    }

    /// <summary>The connection is gone; the seat stays.</summary>
    public void Lose(int playerId, Action<object> send)
    {
        StopWatching(playerId, send);
        if (SeatOf(playerId) is not { } seat || seat.Client != send)
            return;
        Disconnect(seat);
        seat.LostAt = clock.Elapsed;
        TellAway(seat, isAway: true);
        if (seat == OnTurn && awaited is not Awaited.Nothing)
            AwaitPlayer();
    }

    public void Leave(int playerId)
    {
        if (WatcherOf(playerId) is { Send: { } send })
            StopWatching(playerId, send, tellHim: true);
        watchers.Remove(playerId);
        onlookers.Remove(playerId);
        if (IsOver || SeatOf(playerId) is not { Player.HasLeft: false } seat)
            return;
        seat.Send = seat.Client;
        var quit = new QuitRoomResponse { Roomid = RoomId, Idx = seat.Id };
        if (game.Rules.Teams)
        {
            seat.Send?.Invoke(quit);
            TellAway(seat, isAway: true);
            seat.IsOnAutomatic = true;
        }
        else
        {
            SendAll(quit);
        }
        Disconnect(seat);
        var wasOnTurn = seat == OnTurn;
        game.Leave(seat.Player);
        Settle(seat);
        if (!seats.Any(other => other.IsStillHis))
            PlayOut();
        if (game.Phase is GamePhase.Over)
            End();
        else if (wasOnTurn && hasBegun && game.Phase is GamePhase.Throw or GamePhase.Choose)
            GoOn();
    }

    public void Operate(int playerId, GameOperateRequest wish)
    {
        if (SeatOf(playerId) is not { } seat || !seat.Allows(1, clock.Elapsed))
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
            case GameOperate.ResetThrow when seat == OnTurn && game.CanTakeBack && clock.Elapsed <= undoUntil:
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

    /// <summary>The client has lost track and asks for everything.</summary>
    public void Refresh(int playerId)
    {
        if (GuestOf(playerId) is not { } guest || !guest.Allows(RequestsOfSnapshot, clock.Elapsed))
            return;
        TellBalance(guest);
        SendSnapshot(guest, withColours: false);
    }

    public void TellUndos(int playerId)
    {
        if (SeatOf(playerId) is { } seat && seat.Allows(1, clock.Elapsed))
            TellUndos(seat);
    }

    /// <param name="isForPartner">Whether only his partner hears it.</param>
    /// <param name="lineId">Whoever doesn't hear himself because his line has broken says it again. The others have heard it then.</param>
    public void Say(int playerId, string text, int emoji, bool isForPartner = false, long lineId = 0)
    {
        if (SpeakerOf(playerId) is not { } guest || !guest.Allows(3, clock.Elapsed))
            return;
        var partner = isForPartner ? seats.FirstOrDefault(seat => seat.Player == (guest as Seat)?.Player.Partner) : null;
        var message = new GameRoomPlayerChatToAllRequestAndResponse
        {
            Idx = guest.Id,
            Roomid = RoomId,
            Msg = Shortened(text),
            emojiId = emoji,
            teamId = TableMessages.Flag(partner != null),
            isNoble = guest.Person.VipLevel >= TablePlayer.LineVip,
        };
        if (lineId != 0 && !heardLines.Add((playerId, lineId)))
        {
            guest.Send?.Invoke(message);
            return;
        }
        TableGuest[] hearers = partner == null ? [.. seats, .. watchers.Values] : [guest, partner];
        foreach (var hearer in hearers.Where(hearer => !HasBlocked(hearer.Id, playerId)))
            hearer.Send?.Invoke(message);
        if (guest is Seat && partner == null)
            SendToRooms(message);
        if (!guest.Person.IsComputer && !Mutes.IsFace(text))
            Spoke?.Invoke(new SpokeAtTable(this, playerId, message.Msg, [.. hearers.OfType<Seat>().Select(static seat => seat.Person).Where(static person => person.IsComputer)], partner != null));
    }

    static string Shortened(string text) =>
        text.Length <= LongestChat ? text : text[..(char.IsHighSurrogate(text[LongestChat - 1]) ? LongestChat - 1 : LongestChat)];

    /// <summary>Called by the clock; does what is due, if it still is.</summary>
    void Wake()
    {
        try
        {
            foreach (var seat in seats.Where(seat => seat.TellRoomAt <= clock.Elapsed))
                TellRoom(seat);
            if (nextStep is not { } step || clock.Elapsed < nextStepDue)
                return;
            nextStep = null;
            step();
        }
        catch
        {
            Break();
            throw;
        }
    }

    static void Disconnect(Seat seat)
    {
        seat.Client = null;
        seat.Send = null;
        seat.TellRoomAt = null;
    }

    Seat OnTurn => seats[Array.FindIndex(seats, seat => seat.Player == game.Current)];

    Seat? SeatOf(int playerId) => Array.Find(seats, seat => seat.Id == playerId);

    bool IsAwaited(Seat? seat, Awaited what) => seat == OnTurn && awaited == what;

    Move? FindMove(GameOperateRequest wish) => game.Moves.FirstOrDefault(move =>
        move.Piece.Id == wish.chessId && move.Steps == wish.chooseNum && move.Target == new Cell(wish.Area, wish.gridPosition));

    void SendAll(object message)
    {
        SendToTable(message);
        SendToRooms(message);
    }

    /// <summary>What rooms that watch needn't know.</summary>
    void SendToTable(object message)
    {
        foreach (var seat in seats)
            seat.Send?.Invoke(message);
        foreach (var watcher in watchers.Values)
            watcher.Send?.Invoke(message);
    }

    void SendStatus(Seat seat, PlayerTurnStatus status)
    {
        lastStatus = TableMessages.Status(seat, status);
        SendAll(lastStatus);
    }
}
