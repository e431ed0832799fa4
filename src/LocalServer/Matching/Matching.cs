using ChessGame;
using GameHall;
using Vorna.LocalServer.Ludo;
using Command = GameHall.Command;
using ErrorCode = GameHall.ErrorCode;
using OperateResult = GameHall.OperateResult;

namespace Vorna.LocalServer;

/// <summary>A player waits for a game in a new way, or looks on at one. He gives up what he has waited for before, also behind another page.</summary>
sealed record WaitsElsewhere(int Player);

/// <summary>
/// Brings players together who want the same table. Whoever waits gets real players first, if there are any in the hall; after a few seconds
/// computer players take the free seats, one after another.
/// </summary>
sealed class Matching(
    Accounts accounts, Purse purse, Profiles profiles, ComputerPlayers computers, LudoTables tables, RunningGames games,
    PrivateRooms rooms, Skills skills, LeavePenalties penalties, OnlinePlayers online, Happenings happenings, ServerClock clock)
{
    static readonly TimeSpan RealPlayersFirst = TimeSpan.FromSeconds(4);

    /// <summary>Whoever has chosen the wrong stake can end his search so long: once all seats are taken there is no way back.</summary>
    static readonly TimeSpan SecondThoughts = TimeSpan.FromSeconds(2);

    static readonly TimeSpan ShortestSearch = TimeSpan.FromSeconds(0.8);
    static readonly TimeSpan LongestSearch = TimeSpan.FromSeconds(2.4);
    static readonly TimeSpan EverybodySeen = TimeSpan.FromSeconds(0.6);

    readonly List<WaitingTable> waiting = [];

    [HallCommand(Command.MatchGame, IsPlay = true)]
    public void Seek(Connection from, MatchGameRequest request)
    {
        var refusal = RefusalOf(from.PlayerId, request);
        if (refusal != ErrorCode.NoneErroe)
            Refuse(from, refusal, request.isPrivate);
        else if (request.isPrivate == 0 && penalties.EndOf(from.PlayerId) is { } end)
        {
            Refuse(from, ErrorCode.QuitGamePunish);
            from.Send(new QuitGamePunishTimeToastResponse { punishEndTime = (int)end });
        }
        else if (request.isPrivate != 0)
        {
            happenings.Tell(new WaitsElsewhere(from.PlayerId));
            rooms.Create(from, request.gameType);
        }
        else
        {
            // The same window goes on; that of a quick team closes.
            if (waiting.Find(table => table.People.Contains(from))?.Wish is { Mode: TableMode.Team, Together: 1 } quick)
                from.Send(Teams.Reply(TeamOp.CancelQuick, from.PlayerId, quick));
            Leave(other => other.PlayerId == from.PlayerId);
            happenings.Tell(new WaitsElsewhere(from.PlayerId));
            from.Send(new MatchGameResponse { Idx = from.PlayerId, isPrivate = 0 });
            Join(new TableWish(request.gameType, request.playerNum, request.gamePay), from);
        }
    }

    /// <summary>Whoever waits for nothing is told the same: his window closes.</summary>
    [HallCommand(Command.MatchCancel)]
    public void Cancel(Connection from, MatchGameCancelRequest request)
    {
        var wasPrivate = rooms.Leave(from.PlayerId);
        var isPlaying = !Leave(other => other == from) && !wasPrivate && games.IsPlaying(from.PlayerId);
        from.Send(new MatchGameCancelResponse
        {
            Result = isPlaying ? OperateResult.Failed : OperateResult.Success,
            Code = isPlaying ? ErrorCode.MatchCancelFaild : ErrorCode.NoneErroe,
            Idx = from.PlayerId,
            isPrivate = wasPrivate ? 1 : 0,
        });
    }

    static void Refuse(Connection connection, ErrorCode code, int isPrivate = 0) => connection.Send(
        new MatchGameResponse { Result = OperateResult.Failed, Code = code, Idx = connection.PlayerId, isPrivate = isPrivate });

    ErrorCode RefusalOf(int playerId, MatchGameRequest request)
    {
        var isPrivate = request.isPrivate != 0;
        if (request.gameId != RunningGames.BoardGame || !GameRules.Has((RoomType)request.gameType)
            || !isPrivate && (request.playerNum is < 2 or > GameRules.MaxPlayers || !Stakes.Has(request.gamePay)))
            return ErrorCode.MatchGameFaildWronginfo;
        if (games.IsPlaying(playerId))
            return ErrorCode.MatchGameFaildInmatch;
        return !isPrivate && purse.BalanceOf(playerId).Coins < request.gamePay ? ErrorCode.NoMoney : ErrorCode.NoneErroe;
    }

    /// <summary>People who come together get seats side by side, or none.</summary>
    public void Join(TableWish wish, params Connection[] together) => Join(wish, together, partner: null);

    /// <param name="partner">A computer player whom somebody brings.</param>
    public void Join(TableWish wish, Connection[] together, TablePlayer? partner)
    {
        Leave(other => together.Any(person => person.PlayerId == other.PlayerId));
        // Somebody else can have brought the same one.
        var table = waiting.Find(table => table.Wish == wish && table.HasRoom && table.Players.All(player => player.Id != partner?.Id));
        var isNew = table == null;
        if (table == null)
            waiting.Add(table = wish.Mode is TableMode.Team ? new WaitingTeams(wish) : new WaitingTable(wish));
        foreach (var person in together)
            table.Seat(profiles.AtTable(accounts.Find(person.PlayerId)!) with { Skill = skills.Of(person.PlayerId, (RoomType)wish.Type, wish.Stake) }, person);
        if (partner != null)
            table.Seat(partner, host: together[0]);
        table.Show();
        foreach (var person in together)
            person.Closed.Register(() => Leave(other => other == person));
        if (isNew)
            Fill(table);
    }

    /// <param name="wish">Only those who wait for this; a former team must not end the search of somebody who wants something else by now.</param>
    public bool Leave(Predicate<Connection> who, TableWish? wish = null)
    {
        if (waiting.Find(table => (wish == null || table.Wish == wish) && table.Leave(who)) is not { } table)
            return false;
        if (table.HasPeople)
            table.Show();
        else
            waiting.Remove(table);
        return true;
    }

    /// <summary>The window of his search closes.</summary>
    [Hears]
    void Leave(WaitsElsewhere gone)
    {
        if (Leave(person => person.PlayerId == gone.Player))
            online.Send(gone.Player, new MatchGameCancelResponse { Idx = gone.Player });
    }

    /// <summary>He has got a seat elsewhere.</summary>
    [Hears]
    void Leave(BeganGame game) => Leave(person => person.PlayerId == game.Player);

    /// <summary>He comes on another line, while that on which he searched still seemed to stand: nobody would hear there that his game begins.</summary>
    [Hears]
    void Leave(LoggedIn again) => Leave(person => person.PlayerId == again.Player);

    async void Fill(WaitingTable table)
    {
        try
        {
            clock.After(games.CanAnybodyJoin(table.Players.Select(static player => player.Id)) ? RealPlayersFirst : SecondThoughts, table.WaitNoLonger);
            await table.Waits;
            if (table.IsFull)
                await clock.Delay(EverybodySeen);
            while (!Start(table))
                await clock.Delay(SeatNext(table) ? EverybodySeen : Search());
        }
        catch
        {
            SendAway(table, ErrorCode.MatchGameFaild, static _ => true);
            throw;
        }
        finally
        {
            waiting.Remove(table);
        }
    }

    static TimeSpan Search() => ShortestSearch + Random.Shared.NextDouble() * (LongestSearch - ShortestSearch);

    /// <summary>Gives the next free seat to a computer player. True when the table is full then.</summary>
    bool SeatNext(WaitingTable table)
    {
        if (!table.IsFull && table.HasPeople)
        {
            table.Seat(computers.Invite(table.Players, IsAtTable));
            table.Show();
        }
        return table.IsFull;
    }

    bool IsAtTable(int computer) => tables.SeatsComputer(computer) || waiting.Exists(table => table.Players.Any(player => player.Id == computer));

    /// <summary>True when nothing is left to wait for: the game has begun, or everybody has gone.</summary>
    bool Start(WaitingTable waitingTable)
    {
        if (!waiting.Contains(waitingTable))
            return true;
        if (!waitingTable.IsFull)
            return false;
        var wish = waitingTable.Wish;
        waiting.Remove(waitingTable);
        if (tables.Open(new TableRequest((RoomType)wish.Type, wish.Mode, wish.Stake, waitingTable.Players)) == null)
        {
            // The others wait on, but friends who came together don't play apart.
            waiting.Add(waitingTable);
            if (!SendAway(waitingTable, ErrorCode.NoMoney, person => purse.BalanceOf(person.PlayerId).Coins < wish.Stake) || wish.Together > 1)
                SendAway(waitingTable, ErrorCode.MatchGameFaild, static _ => true);
            return !waitingTable.HasPeople;
        }
        foreach (var connection in waitingTable.People)
            waitingTable.Lead(connection, games.CallTo(connection.PlayerId));
        return true;
    }

    /// <summary>Somebody spent his coins while he waited, or stakes can't be written down. False when there was nobody like that.</summary>
    bool SendAway(WaitingTable table, ErrorCode reason, Predicate<Connection> who)
    {
        Connection[] leaving = [.. table.People.Where(person => who(person))];
        foreach (var connection in leaving)
        {
            Leave(other => other == connection);
            table.Refuse(connection, reason);
        }
        return leaving.Length > 0;
    }
}
