using ChessGame;

namespace Vorna.LocalServer.Ludo;

// How the game goes on: one step after another, each when the one before has been shown.
public sealed partial class LudoTable
{
    const int TimeOutsUntilAutomatic = 2;
    const double LeastCare = 0.7;

    /// <summary>Who gives up before has hardly played.</summary>
    const int LeastThrows = 10;

    TimeSpan AllShown => Latest(shownUntil, clock.Elapsed);

    void Show(TimeSpan length) => shownUntil = AllShown + length;

    /// <summary>Does the step some time after everything sent so far has been shown.</summary>
    void Later(TimeSpan delay, Action step) => At(AllShown + delay, step);

    /// <summary>Plans the table's next step in place of the one that was planned.</summary>
    void At(TimeSpan due, Action step)
    {
        nextStep = step;
        nextStepDue = due;
        clock.At(due, wake);
    }

    void Begin()
    {
        hasBegun = true;
        LayThings();
        begun = clock.Elapsed;
        var hasEntrances = seats.Any(static seat => seat.Person.Look.Skins.entryAnimation > 0);
        SendAll(TableMessages.Colours(seats, hasEntrances));
        foreach (var missing in seats.Where(static seat => seat is { IsPerson: true, IsHere: false }))
            TellAway(missing, isAway: true);
        Later(hasEntrances ? Pace.Entrances : Pace.BoardOpens, () =>
        {
            TellProps();
            StartTurn();
        });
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
            (seat.UndosThisTurn, seat.IsSlowThisTurn) = (0, false);
        lastOnTurn = seat;
        awaited = Awaited.Throw;
        TellEndedProtections();
        TellRace();
        AskToThrow(seat);
    }

    void AskToThrow(Seat seat)
    {
        timeIsUp = AllShown + (IsUnhurried(seat) ? Pace.FirstSteps : Pace.ThrowLimit);
        SendStatus(seat, PlayerTurnStatus.ThrowStart);
        AwaitPlayer();
    }

    bool IsUnhurried(Seat seat) => FirstGames.Unhurried(seat.Person.Games, isAmongPeople: seats.Any(other => other.IsPerson && other != seat));

    void TellProps()
    {
        if (game.Props.Count > 0 || game.Portals.Any())
            SendAll(TableMessages.Props(game));
    }

    void TellRace()
    {
        if (game.Rules.Rounds == 0)
            return;
        TellRound();
        SendAll(TableMessages.Race(game, seats));
    }

    void TellRound()
    {
        if (game.Rules.Rounds == 0 || game.Round == toldRound)
            return;
        if (game.IsOvertime)
        {
            TellOvertime();
            return;
        }
        var isFirst = toldRound == 0;
        var isNewStage = isFirst || game.Stage != toldStage;
        (toldRound, toldStage) = (game.Round, game.Stage);
        SendAll(TableMessages.Round(game, isFirst));
        Show((isFirst ? Pace.ReadyGo : Pace.NewRound) + (isNewStage ? Pace.NewStage : TimeSpan.Zero));
        if (isNewStage)
            TellProps();
    }

    /// <summary>Once, however long it takes.</summary>
    void TellOvertime()
    {
        toldRound = game.Round;
        if (game.Stage == toldStage)
            return;
        SendAll(new GankLeftRoundResponse { currentStage = toldStage, totalRound = game.Rules.Rounds });
        toldStage = game.Stage;
        SendAll(new GankOvertimeStateResponse { currentStage = toldStage, totalRound = game.Rules.Rounds, gankOvertimeState = GankOvertimeState.GankOvertimePost });
        Show(Pace.NewRound + Pace.NewStage);
    }

    void OfferMoves()
    {
        var seat = OnTurn;
        awaited = Awaited.Choice;
        timeIsUp = AllShown + (IsUnhurried(seat) ? Pace.FirstSteps : Pace.ChooseLimit);
        seat.Send?.Invoke(TableMessages.Offer(game));
        SendStatus(seat, PlayerTurnStatus.ChoosechessStart);
        AwaitPlayer();
    }

    void AwaitPlayer()
    {
        var seat = OnTurn;
        Action play = awaited is Awaited.Throw ? Throw : () => Play(ChooseFor(seat));
        if (!seat.IsPerson)
            Later(dice.Between(Pace.ShortestThought, Pace.LongestThought) * Pace.Patience(game.Players.Count(player => player.IsPlaying), game.Moves.Count), play);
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

    /// <summary>Whoever is away is played for with some care, however he plays himself.</summary>
    Move ChooseFor(Seat seat) => ComputerPlayer.Choose(game, seat.IsPerson ? Math.Max(seat.Person.Skill, LeastCare) : seat.Person.Skill, dice);

    static TimeSpan Earliest(TimeSpan one, TimeSpan other) => one < other ? one : other;

    static TimeSpan Latest(TimeSpan one, TimeSpan other) => one > other ? one : other;

    /// <summary>The others see that somebody's window is closed or his line broken, and that the computer plays for him.</summary>
    void TellAway(Seat seat, bool isAway)
    {
        if (!hasBegun || IsOver || seat.IsAway == isAway)
            return;
        seat.IsAway = isAway;
        if (seat.IsOnAutomatic)
            return;
        var news = TableMessages.Done(seat, isAway ? GameOperate.SystemTrust : GameOperate.SystemTrustCancel);
        foreach (var other in seats.Where(other => other != seat))
            other.Send?.Invoke(news);
        foreach (var watcher in watchers.Values)
            watcher.Send?.Invoke(news);
        SendToRooms(news);
    }

    /// <summary>A slow turn counts once, however often he was waited for in it.</summary>
    void CountTimeOut(Seat seat)
    {
        if (seat.IsSlowThisTurn)
            return;
        seat.IsSlowThisTurn = true;
        if (++seat.TimeOuts < TimeOutsUntilAutomatic)
            return;
        seat.IsOnAutomatic = true;
        SendAll(TableMessages.Done(seat, GameOperate.SystemTrust));
    }

    /// <summary>He plays himself again, in the middle of a turn too: what can be chosen is told anew, with all the time for it.</summary>
    void EndAutomatic(Seat seat)
    {
        (seat.TimeOuts, seat.IsSlowThisTurn) = (0, false);
        SendAll(TableMessages.Done(seat, GameOperate.SystemTrustCancel));
        if (!seat.IsOnAutomatic)
            return;
        seat.IsOnAutomatic = false;
        if (IsAwaited(seat, Awaited.Throw))
            AskToThrow(seat);
        else if (IsAwaited(seat, Awaited.Choice))
            OfferMoves();
    }

    /// <summary>For developers: what the player's dice show from now on; 0 leaves a die to chance.</summary>
    public void ForceDice(int playerId, int first, int second)
    {
        if (SeatOf(playerId) is { } seat && first is >= 0 and <= 6 && second is >= 0 and <= 6)
            seat.ForcedDice = first + second > 0 ? (first, second) : null;
    }

    void Throw()
    {
        var seat = OnTurn;
        awaited = Awaited.Nothing;
        if (seat.ForcedDice is var (first, second))
            game.Throw(first > 0 ? first : dice.Roll(), second > 0 ? second : dice.Roll());
        else
            game.Throw();
        seat.Throws++;
        seat.Sixes += game.Thrown.Count(static number => number == Dice.Highest);
        seat.Doubles += game.Thrown[0] == game.Thrown[1] ? 1 : 0;
        SendAll(TableMessages.Thrown(seat, game));
        Show(Pace.Throw);
        SendStatus(seat, PlayerTurnStatus.ThrowEnd);
        if (CanUndo(seat))
        {
            undoUntil = AllShown + Pace.UndoWindow;
            hasUndoCard = UndoCardOf(seat.Id) is { undoCardNum: > 0 };
            SendStatus(seat, PlayerTurnStatus.RethrowStart);
        }
        if (game.Phase is not GamePhase.Choose)
        {
            Later(undoUntil != null && (game.Phase is GamePhase.ThirdDouble || CanPayUndo(seat)) ? Pace.PassWithUndo : Pace.Pass, EndThrow);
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
            seat.Captures++;
            capturedIsHome = AllShown + Pace.WayToYard;
            SendAll(TableMessages.SentHome(captured));
            TellAward(seat, outcome, ChessEvent.Fight, MapEvent.FightAward);
            MadeGreatMove?.Invoke(new MadeGreatMove(this, seat.Id, seats.First(other => other.Player.Colour == captured.Colour).Id));
        }
        ScoreMove(seat, outcome);
        seat.Arrivals += outcome.ReachedGoal ? 1 : 0;
        seat.Rockets += outcome.Taken == Prop.PropRocket ? 1 : 0;
        if (outcome.Taken is { } prop)
            TellProp(seat, outcome, prop);
        if (outcome.UsedPortal)
        {
            SendAll(TableMessages.Carried(move.Piece, ChessMoveType.MoveGankPortal, Pace.Portal));
            Show(Pace.Portal + Pace.RocketLanding);
        }
        if (outcome.Captured != null && game.Rules.Rounds > 0)
            SendAll(new ComboNumResponse { comboNum = outcome.WonFlight ? Game.CapturesForFlight : game.Combo });
        if (outcome.WonFlight)
            SendAll(TableMessages.Award(seat, MapEvent.GankToEnd, 0, true));
        TellEndedProtections();
        if (outcome.ReachedGoal)
        {
            TellAward(seat, outcome, ChessEvent.Win, MapEvent.WinAward);
            MadeGreatMove?.Invoke(new MadeGreatMove(this, seat.Id));
        }
        if (outcome.HasFinished)
        {
            isWon = true;
            TellFinish(seats.First(other => other.Player.Colour == move.Piece.Colour));
        }
        GoOn();
    }

    void TellProp(Seat seat, MoveOutcome outcome, Prop prop)
    {
        var piece = outcome.Move.Piece;
        var taken = TableMessages.Taken(seat, outcome, prop);
        SendAll(taken);
        if (prop == Prop.PropDoublleDice)
        {
            Show(Pace.GoldenDice);
        }
        else if (prop is not (Prop.PropRocket or Prop.PropGankRocketChest))
        {
            SendAll(TableMessages.Buffs(BuffOp.AddBuff, seats, game.Protections.Where(protection => protection == (piece, taken.Buff))));
        }
        else if (piece.Cell != outcome.Move.Target)
        {
            var isRocket = prop == Prop.PropRocket;
            SendAll(TableMessages.Carried(piece, isRocket ? ChessMoveType.MoveRocket : ChessMoveType.MoveGankRocketChest, Pace.RocketFlight));
            Show(isRocket ? Pace.RocketFlight + Pace.RocketLanding : Pace.Chest);
        }
        SendAll(TableMessages.Props(game));
    }

    void TellEndedProtections()
    {
        if (game.TakeEndedProtections() is { Count: > 0 } ended)
            SendAll(TableMessages.Buffs(BuffOp.RemoveBuff, seats, ended));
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
        if (game.Rules.Teams)
        {
            Show(Pace.AllPiecesHome);
            return;
        }
        SendAll(new GamePlayerCompleteResponse { Idx = seat.Id, Index = seat.Player.Place, isGameOver = isOver });
        if (Request.Type is RoomType.Quick or RoomType.Prop)
            Show(Pace.AllPiecesHome);
        else if (Request.Type == RoomType.Gank)
            Show(2 * Pace.AllPiecesHome);
        if (isOver)
            return;
        if (seat.IsPerson)
            Settle(seat);
        seat.Send?.Invoke(GainsOf(seat));
        if (seat.IsPerson)
            TellBalance(seat);
    }

    /// <summary>What his result shows when he doesn't wait for the others.</summary>
    static GameResultEarlyResponse GainsOf(Seat seat) =>
        new() { coinBox = seat.Savings, skinBox = seat.Chest, gameTFPower = seat.Energy, chatRoomProps = [.. seat.Finds.Select(TableMessages.Of)] };

    bool CanUndo(Seat seat) =>
        game.Rules.Undo && seat is { IsPerson: true, IsHere: true, WantsUndo: true, IsOnAutomatic: false }
        && seat.UndosUsed < game.Rules.UndosPerGame && seat.UndosThisTurn < game.Rules.UndosPerTurn;

    /// <summary>Whoever can't isn't kept waiting when his throw brings him no move.</summary>
    bool CanPayUndo(Seat seat) =>
        hasUndoCard || purse.BalanceOf(seat.Id).Diamonds >= game.Rules.UndoPrices[seat.UndosUsed]
        || purse.CountOf(seat.Id, GoodsKind.FilmUndos) > 0 || purse.CountOf(seat.Id, GoodsKind.UndoCards) > 0;

    void Undo(Seat seat)
    {
        var price = game.Rules.UndoPrices[seat.UndosUsed];
        var key = $"table {RoomId} undo {seat.UndosUsed + 1}";
        var isPrepaid = price > 0 && (Uses(GoodsKind.FilmUndos) || Uses(GoodsKind.UndoCards) || hasUndoCard);
        if (!isPrepaid && purse.Take(seat.Id, key, Reason.Undo, Amount.Diamonds(price)) == Payment.TooLittle)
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
        TellUndos(seat);
        if (price > 0 && !isPrepaid)
            TellBalance(seat);
        Throw();

        bool Uses(GoodsKind kind) => purse.Take(seat.Id, key, Reason.Undo, new Amount(kind)) == Payment.Done;
    }

    void TellUndos(Seat seat)
    {
        var info = TableMessages.UndoInfo(seat);
        info.undoCardInfo = UndoCardOf(seat.Id);
        info.adUndoNum = (int)purse.CountOf(seat.Id, GoodsKind.FilmUndos);
        seat.Send?.Invoke(info);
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
        if (!seat.Allows(RequestsOfSnapshot, clock.Elapsed))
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
                game.Play(ChooseFor(OnTurn));
            else
                game.EndThrow();
        }
    }

    void End()
    {
        IsOver = true;
        awaited = Awaited.Nothing;
        nextStep = null;
        TellRound();
        if (game.Rules.Rounds > 0)
            SendAll(TableMessages.Places(game, seats));
        foreach (var seat in seats.Where(seat => seat.IsPerson))
            Settle(seat);
        foreach (var seat in seats.Where(seat => !seat.IsPerson))
            ComputerPlayed?.Invoke(new ComputerPlayed(seat.Id, HasWon(seat), PrizeOf(seat)));
        foreach (var seat in seats.Where(seat => seat.IsHere))
            TellBalance(seat);
        foreach (var seat in seats)
            seat.Send?.Invoke(ResultFor(seat));
        foreach (var watcher in watchers.Values)
            watcher.Send?.Invoke(ResultFor(null));
        SendToRooms(ResultFor(null, isForRooms: true));
        Ended?.Invoke(this);
    }

    GameResultResponse ResultFor(Seat? receiver, bool isForRooms = false)
    {
        Seat[] ranking = [.. game.Ranking.Select(player => seats.First(seat => seat.Player == player))];
        var result = new GameResultResponse { winMoney1 = (int)PrizeOf(ranking[0]), winMoney2 = (int)PrizeOf(ranking[1]), coinBox = receiver?.Savings, skinBox = receiver?.Chest, gameTFPower = receiver?.Energy };
        result.Players.AddRange(ranking.Select(seat => TableMessages.Of(seat, game)));
        result.chatRoomProps.AddRange(receiver?.Finds.Select(TableMessages.Of) ?? []);
        if (isForRooms)
            Disguise(result.Players);
        return result;
    }

    /// <summary>What is given up at once is no game, or two friends could win as many as they like.</summary>
    bool HasPlayed(Seat seat) => clock.Elapsed - begun >= Pace.ShortestGame && (isWon || seat.Throws >= LeastThrows);

    bool HasWon(Seat seat) => seat.Player.Place > 0 && seat.Player.Place <= Winners.Of(seats.Length, Request.IsHosted);

    /// <summary>His place is known: he gets his prize, and the game counts for him if it was one.</summary>
    void Settle(Seat seat)
    {
        var hasWon = HasWon(seat);
        var ended = new GameEnded(seat.Id, Request, seat.Player.Place, hasWon, PrizeOf(seat))
        {
            HasLeft = seat.Player.HasLeft,
            IsThere = seat.IsHere,
            Captures = seat.Captures,
            Arrivals = seat.Arrivals,
            Sixes = seat.Sixes,
            Doubles = seat.Doubles,
            Rockets = seat.Rockets,
        };
        if (!pots.Settle(RoomId, seat.Id, PrizeOf(seat), hasWon, HasPlayed(seat), ended.Told) || !HasPlayed(seat))
            return;
        pots.WhenPaid(RoomId, seat.Id, () => PlayerDone?.Invoke(ended));
        // A result that says nothing of the journey is that of a game too short to count. While the disk is full nobody has reckoned it yet.
        (seat.Savings, seat.Chest, seat.Energy, seat.Finds) = (ended.Savings, ended.Chest, ended.Energy ?? new(), ended.Finds);
    }

    /// <summary>A table that has failed can't go on: its people hear that there is no game any more, and get their stakes back.</summary>
    void Break()
    {
        IsOver = true;
        nextStep = null;
        Ended?.Invoke(this);
        pots.Cancel(RoomId);
        SendAll(new LoginResponse { Result = OperateResult.Failed, Code = ErrorCode.EnterRoomFaildNoroom });
    }

    /// <summary>Two teams share the prizes out as two players do, each partner for himself.</summary>
    long PrizeOf(Seat seat) =>
        seat.Player.Place > 0 ? Prizes.Of(Request.Stake, game.Rules.Teams ? seats.Length / 2 : seats.Length).ElementAtOrDefault(seat.Player.Place - 1) : 0;
}
