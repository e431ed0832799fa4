using GameHall;

namespace Vorna.LocalServer;

// Who sits where, from the first guest to the end of the game.
sealed partial class HostedTables
{
    /// <summary>The clients count along.</summary>
    static readonly TimeSpan countdown = TimeSpan.FromSeconds(10);

    /// <summary>So long a seat is kept for somebody whose line is broken.</summary>
    static readonly TimeSpan keepSeat = TimeSpan.FromSeconds(30);

    /// <summary>The clients first show the last walk and the end of the game, and then the result for half a minute.</summary>
    static readonly TimeSpan resultStands = TimeSpan.FromSeconds(40);

    /// <summary>An invitation stands there a little shorter.</summary>
    static readonly TimeSpan friendAnswers = TimeSpan.FromSeconds(20);

    /// <summary>The hall has to be there before a lobby opens in it.</summary>
    static readonly TimeSpan hallOpens = TimeSpan.FromSeconds(4);

    /// <summary>The table at which somebody waits for a game.</summary>
    HostedTable? TableOf(int player) => tables.Find(table => !table.IsRunning && table.SeatOf(player) is { IsAsked: false });

    /// <summary>It is his, and others would lose their seats with him.</summary>
    static bool HasGuests(HostedTable? own, int player) => own?.Host == player && own.Seats.Any(seat => seat.Player != player && seat.Pot > 0);

    bool HasPeople(HostedTable table) => table.Seats.Any(static seat => seat.Pot > 0);

    bool HasSeatFor(HostedTable table, bool isInvited) => !table.IsFull || isInvited && GiverAt(table) != null;

    ErrorCode Sit(int player, HostedTable table, int number, int cards, bool isInvited)
    {
        if (!HasSeatFor(table, isInvited))
            return ErrorCode.ViproomJoinFailFull;
        if (number != 0 && !table.IsFree(number))
            return ErrorCode.ViproomSeatFull;
        if (!GameOf(table).AllowsCards(cards))
            return ErrorCode.ViproomWrongMoney;
        if (Hold(GameOf(table).PriceOf(table.Wish, cards), player) is not { } pot)
            return ErrorCode.ViproomJoinFailNoEnoughMoney;
        if (isInvited)
            MakeRoom(table);
        SitDown(table, new HostedSeat(player, number == 0 ? table.FirstFree : number, cards, pot));
        ForgetSeats(player);
        return ErrorCode.NoneErroe;
    }

    void SitDown(HostedTable table, HostedSeat seat)
    {
        table.Put(seat);
        Tell(table, VipRoomEvent.PlayerJoin, FollowersOf(table).Except([seat.Player]));
        Greet(table, seat);
        BeginWhenFull(table);
        BeginEarly(table);
        ExpectGuest(table);
    }

    void Leave(int player)
    {
        if (TableOf(player) is { } table)
            GetUp(table, table.SeatOf(player)!, VipRoomEvent.PlayerOut);
    }

    void GetUp(HostedTable table, HostedSeat seat, VipRoomEvent what)
    {
        table.Remove(seat);
        if (seat.Pot > 0)
            pots.Cancel(seat.Pot);
        if (seat.Player == table.Host || table.Seats.Count == 0)
        {
            Close(table, seat.Player);
            return;
        }
        Tell(table, what, [seat.Player]);
        Tell(table, VipRoomEvent.PlayerOut, FollowersOf(table).Except([seat.Player]));
        ExpectGuest(table);
    }

    /// <summary>Without its host a table ends, and everybody has his stake back.</summary>
    void Close(HostedTable table, params IEnumerable<int> alsoTold)
    {
        tables.Remove(table);
        foreach (var seat in table.Seats.Where(static seat => seat.Pot > 0))
            pots.Cancel(seat.Pot);
        Tell(table, VipRoomEvent.Delete, table.Players.Concat(LobbyOf(table)).Concat(alsoTold).Distinct());
    }

    // The game

    void BeginWhenFull(HostedTable table)
    {
        if (!table.IsFull || !table.Seats.All(static seat => seat.IsReady))
            return;
        var changes = table.Changes;
        Tell(table, VipRoomEvent.Full, table.Players);
        clock.After(countdown, () =>
        {
            if (table.Changes == changes && !table.IsRunning && tables.Contains(table) && !Begin(table))
                BeginWhenFull(table);
        });
    }

    /// <summary>False while nothing can be written down.</summary>
    bool Begin(HostedTable table)
    {
        table.IsRunning = true;
        try
        {
            var open = database.Transaction(() => GameOf(table).Gather(table));
            open(() => End(table));
        }
        catch (Exception failure)
        {
            table.IsRunning = false;
            if (failure is DiskFullException)
                return false;
            throw;
        }
        foreach (var player in table.Players)
            Call(table, player);
        Tell(table, VipRoomEvent.GameStart, LobbyOf(table).Except(table.Players));
        return true;
    }

    void Call(HostedTable table, int player)
    {
        if (running.Find(player) is { } game)
            online.Send(player, new VipRoomStartResponse
            {
                Idx = player,
                Roomid = game.Roomid,
                Token = game.Token,
                gameId = game.gameId,
                Host = game.Host,
                Port = game.Port,
                isPrivate = KindOf(table.Wish),
                gameType = table.Wish.Type,
            });
    }

    /// <summary>Everybody can play again. Who has gone elsewhere, or doesn't answer, loses his seat.</summary>
    void End(HostedTable table)
    {
        table.IsRunning = false;
        table.PlayedLast = table.Seats.Where(static seat => seat.Pot > 0).ToDictionary(static seat => seat.Player, static seat => seat.Cards);
        foreach (var seat in table.Seats.ToArray())
        {
            // His stake has been settled with the game.
            if (seat.Pot == 0)
                continue;
            table.Remove(seat);
            if (TableOf(seat.Player) == null && online.Has(seat.Player))
                table.Put(seat with { Pot = 0, IsAsked = true, AwaySince = null });
        }
        if (!table.Seats.Any(static seat => seat.IsAsked) || table.SeatOf(table.Host) == null)
        {
            Close(table);
            return;
        }
        Tell(table, VipRoomEvent.Update, FollowersOf(table));
        // The game before can have ended a moment ago.
        table.AskedUntil = clock.Elapsed + resultStands;
        clock.After(resultStands, () => DropAsked(table));
    }

    void DropAsked(HostedTable table)
    {
        if (table.IsRunning || !tables.Contains(table))
            return;
        if (clock.Elapsed < table.AskedUntil)
        {
            clock.After(table.AskedUntil - clock.Elapsed, () => DropAsked(table));
            return;
        }
        foreach (var seat in table.Seats.Where(static seat => seat.IsAsked).ToArray())
            table.Remove(seat);
        if (table.SeatOf(table.Host) == null || !HasPeople(table))
            Close(table);
        else
        {
            Tell(table, VipRoomEvent.Update, FollowersOf(table));
            BeginWhenFull(table);
            ExpectGuest(table);
        }
    }

    /// <param name="number">Of the table or its host; 0 for the table where he has just played.</param>
    ErrorCode PlayAgain(int player, long number)
    {
        if (running.IsPlaying(player))
            return ErrorCode.MatchGameFaildInmatch;
        if (TableOf(player) != null)
            return ErrorCode.NoneErroe;
        // A game that he has left early can still go on.
        var meant = tables.Where(table => number == 0 || table.Host == number || table.Id == number).OrderBy(static table => table.IsRunning).ToArray();
        if (Array.Find(meant, table => table.SeatOf(player) != null) is not { } table)
        {
            // His seat was given up while he looked at the result, and the others can still be there.
            return Array.Find(meant, table => table.PlayedLast.ContainsKey(player)) is { } last
                ? Join(player, GameOf(last), new() { roomId = last.Id, Cards = last.PlayedLast[player] })
                : ErrorCode.ViproomJoinFailNoRoom;
        }
        if (table.IsRunning)
            return ErrorCode.ViproomJoinFailRunning;
        var seat = table.SeatOf(player)!;
        if (Hold(GameOf(table).PriceOf(table.Wish, seat.Cards), player) is not { } pot)
            return ErrorCode.ViproomJoinFailNoEnoughMoney;
        table.Put(seat with { Pot = pot, IsAsked = false });
        ForgetSeats(player);
        Tell(table, VipRoomEvent.Update, FollowersOf(table));
        // Who still looks at the result has the same button. A friend who has gone before the end would never hear that he is waited for.
        foreach (var friend in table.Seats.Where(other => other.IsAsked && friendships.AreFriends(player, other.Player)
            && invitations.RefusalOf(player, other.Player) == ErrorCode.NoneErroe).ToArray())
        {
            table.AskedUntil = new(Math.Max(table.AskedUntil.Ticks, (clock.Elapsed + friendAnswers).Ticks));
            Ask(table, player, friend.Player, again: true);
        }
        BeginWhenFull(table);
        BeginEarly(table);
        return ErrorCode.NoneErroe;
    }

    /// <summary>
    /// Puts somebody's stake aside, for which he gives up whatever else he waits for: also another table that he has chosen before, and wasn't answered yet. Null when he
    /// can't pay, and then he keeps that one.
    /// </summary>
    long? Hold(int stake, int player)
    {
        var before = TableOf(player) is { } own ? GameOf(own).PriceOf(own.Wish, own.SeatOf(player)!.Cards) : 0;
        if (purse.BalanceOf(player).Coins + before < stake)
            return null;
        Leave(player);
        var pot = pots.Hold(stake, player);
        if (pot != null)
            happenings.Tell(new WaitsElsewhere(player));
        return pot;
    }

    /// <summary>Whoever sits down elsewhere doesn't play again where he was, nor does anybody whose host he was there.</summary>
    void ForgetSeats(int player)
    {
        tables.ForEach(table => table.PlayedLast.Remove(player));
        foreach (var table in tables.Where(table => table.SeatOf(player) is { IsAsked: true }).ToArray())
            GetUp(table, table.SeatOf(player)!, VipRoomEvent.PlayerOut);
    }

    // Lines and other games

    [Hears]
    void Miss(WentOffline gone)
    {
        lobby.Remove(gone.Player);
        talkers.Remove(gone.Player);
        if (TableOf(gone.Player) is not { } table)
            return;
        SetAway(table, gone.Player, true);
        clock.After(keepSeat, () =>
        {
            // A line that breaks again is waited for anew.
            if (TableOf(gone.Player)?.SeatOf(gone.Player) is { AwaySince: { } since } && clock.Elapsed - since >= keepSeat && !online.Has(gone.Player))
                Leave(gone.Player);
        });
    }

    [Hears]
    void Welcome(CameOnline arrival)
    {
        // The line on which he has seen it can seem to stand for a while yet.
        lobby.Remove(arrival.Player);
        if (TableOf(arrival.Player) != null)
            clock.After(hallOpens, () => LeadBack(arrival.Player));
    }

    /// <summary>A new window knows nothing of his table. It opens the lobby as if he had just sat down.</summary>
    void LeadBack(int player)
    {
        if (TableOf(player) is not { } table || !online.Has(player))
            return;
        if (!lobby.ContainsKey(player))
            online.Send(player, new VipRoomResponse { Idx = player, Op = (int)Operation.Join, gameId = table.Wish.Game, myRoomData = Describe(table), isKept = true });
        ComeBack(player);
    }

    /// <summary>Whoever was away is ready when he sees his table again.</summary>
    void ComeBack(int player)
    {
        if (TableOf(player) is not { } table || table.SeatOf(player) is not { IsAway: true })
            return;
        SetAway(table, player, false);
        BeginWhenFull(table);
    }

    void SetAway(HostedTable table, int player, bool isAway)
    {
        table.Put(table.SeatOf(player)! with { AwaySince = isAway ? clock.Elapsed : null });
        Tell(table, isAway ? VipRoomEvent.Left : VipRoomEvent.Update, FollowersOf(table));
    }

    [Hears]
    void Show(ChangedProfile now)
    {
        if (TableOf(now.Player) is { } table)
            Tell(table, VipRoomEvent.Update, FollowersOf(table));
    }

    /// <summary>He follows a friend, or searches for players, from a page that lies over the lobby.</summary>
    [Hears]
    void LetGo(WaitsElsewhere gone) => Leave(gone.Player);

    /// <summary>He plays something else now, and gets his stake back.</summary>
    [Hears]
    void LetGo(BeganGame game)
    {
        lobby.Remove(game.Player);
        Leave(game.Player);
    }
}
