using Common;
using GameHall;

namespace Vorna.LocalServer.Ludo;

/// <summary>Opens tables and finds them again.</summary>
[Service]
public sealed class LudoTables(Pots pots, Purse purse, UndoCards undoCards, Vips vips, RunningGames games, OnlinePlayers online, Blocks blocks, Happenings happenings, DeploymentSettings settings, ServerClock clock)
{
    static readonly TimeSpan KeepEnded = TimeSpan.FromHours(1);

    readonly Dictionary<long, LudoTable> byRoom = [];
    readonly Dictionary<int, LudoTable> byWatcher = [];

    /// <summary>The race for which a table counts.</summary>
    public Func<TableRequest, TableRace?> RaceOf { get; set; } = static _ => null;

    /// <summary>Takes the stakes and opens the table; null when somebody cannot pay.</summary>
    public LudoTable? Open(TableRequest request)
    {
        var isComplete = request.Players.Count is >= 2 and <= GameRules.MaxPlayers && (!request.IsForTeams || request.Players.Count == GameRules.MaxPlayers);
        if (!GameRules.Has(request.Type) || !isComplete)
            throw new ArgumentException($"There is no {request.Type} table for {request.Players.Count} players.", nameof(request));
        var players = request.Mode switch
        {
            TableMode.Team or TableMode.VipTeam => InTeams(request.Players),
            TableMode.Private => InOwnPlaces(request.Players),
            _ => Shuffled(request.Players),
        };
        if ((request.Pot ?? pots.Open(request.Stake, [.. players.Where(player => !player.IsComputer).Select(player => player.Id)])) is not { } id)
            return null;
        var table = new LudoTable(id, request with { Players = players }, pots, purse, clock, new Dice())
        {
            UndoCardOf = undoCards.ShownAtTable,
            HasBlocked = blocks.Has,
            Race = RaceOf(request),
            TimesExperienceOf = player => vips.Of(player).Experience / 100,
        };
        table.PlayerDone += happenings.Tell;
        table.Threw += happenings.Tell;
        table.Spoke += happenings.Tell;
        table.MadeGreatMove += happenings.Tell;
        table.ComputerPlayed += happenings.Tell;
        table.SawResult += happenings.Tell;
        table.Ended += Forget;
        byRoom[id] = table;
        foreach (var player in table.People)
        {
            table.MoveTo(player, DeviceOf(player));
            games.Begin(player, WayTo(table, player));
        }
        happenings.Tell(new TableOpened(table));
        return table;
    }

    string DeviceOf(int player) => online.Find(player)?.Device ?? "";

    [Hears]
    void GoOn(CameOnline arrival)
    {
        if (RunningTableOf(arrival.Player) is not { } table)
            return;
        table.MoveTo(arrival.Player, DeviceOf(arrival.Player));
        games.Find(arrival.Player)!.Token = table.TicketOf(arrival.Player);
    }

    public LudoTable? Find(long roomId) => byRoom.GetValueOrDefault(roomId);

    /// <summary>The table at which a player has a seat in a game that goes on.</summary>
    public LudoTable? RunningTableOf(int playerId) => games.Find(playerId) is { gameId: RunningGames.BoardGame } game ? Find(game.Roomid) : null;

    /// <summary>The running table that somebody hosts, by his number.</summary>
    public LudoTable? FindHosted(int host) => byRoom.Values.FirstOrDefault(table => !table.IsOver && table.Request.IsHosted && table.Request.Number == host);

    /// <summary>The games that go on.</summary>
    public IEnumerable<LudoTable> Running => byRoom.Values.Where(static table => !table.IsOver);

    /// <summary>The game in which somebody sits now, also a computer player.</summary>
    public LudoTable? GameOf(int player) => Running.FirstOrDefault(table => table.IsSeated(player));

    /// <summary>Whether a computer player sits in a game that goes on.</summary>
    public bool SeatsComputer(int id) => byRoom.Values.Any(table => !table.IsOver && table.Request.Players.Any(player => player.IsComputer && player.Id == id));

    /// <summary>Lets somebody watch a running game. Gives his ticket, or null when he can't.</summary>
    public string? Watch(LudoTable table, TablePlayer person, int watched, WatchGameType reason)
    {
        if (RunningTableOf(person.Id) != null || table.Invite(person, watched, reason) is not { } ticket)
            return null;
        byWatcher[person.Id] = table;
        return ticket;
    }

    /// <summary>The running game in which somebody sits or that he watches.</summary>
    public LudoTable? TableOf(int playerId) => RunningTableOf(playerId) ?? byWatcher.GetValueOrDefault(playerId);

    /// <summary>Gives up a player's seat, or his place among those who watch. False when he has none in a running game.</summary>
    public bool Leave(int playerId)
    {
        if (TableOf(playerId) is not { } table)
            return false;
        if (table.CountsOn(playerId))
            happenings.Tell(new AbandonedGame(playerId));
        games.End(playerId, table.RoomId);
        byWatcher.Remove(playerId);
        table.Leave(playerId);
        happenings.Tell(new LeftTable(playerId, table.RoomId));
        return true;
    }

    MatchInfo WayTo(LudoTable table, int player) => new()
    {
        Roomid = table.RoomId,
        showedRoomId = table.Request.Number > 0 ? table.Request.Number : table.RoomId,
        Token = table.TicketOf(player),
        gameId = RunningGames.BoardGame,
        Host = settings.GameSocket,
        Port = ServerPorts.Of(settings).Game,
        isPrivate = table.Request.Mode is TableMode.Private || table.Request.IsHosted ? (int)table.Request.Mode : 0,
        gameType = (GameType)table.Request.Type,
        playerNum = table.Request.Players.Count,
        gamePay = table.Request.Stake,
    };

    static TablePlayer[] Shuffled(IReadOnlyList<TablePlayer> players)
    {
        TablePlayer[] shuffled = [.. players];
        Random.Shared.Shuffle(shuffled);
        return shuffled;
    }

    /// <summary>The second sits opposite the first, and the third between them: each gets the colour under which he has waited.</summary>
    static TablePlayer[] InOwnPlaces(IReadOnlyList<TablePlayer> players) =>
        players.Count > 2 ? [players[0], players[2], players[1], .. players.Skip(3)] : [.. players];

    /// <summary>Partners sit opposite each other.</summary>
    static TablePlayer[] InTeams(IReadOnlyList<TablePlayer> players)
    {
        var teams = players.Chunk(2).ToArray();
        Random.Shared.Shuffle(teams);
        foreach (var team in teams)
            Random.Shared.Shuffle(team);
        return [teams[0][0], teams[1][0], teams[0][1], teams[1][1]];
    }

    /// <summary>The table can be asked for its result for a while: a client that was away, or has slept, learns how the game has ended.</summary>
    void Forget(LudoTable table)
    {
        foreach (var player in table.People)
            games.End(player, table.RoomId);
        foreach (var (watcher, _) in byWatcher.Where(entry => entry.Value == table))
            byWatcher.Remove(watcher);
        happenings.Tell(new TableEnded(table));
        clock.After(KeepEnded, () =>
        {
            byRoom.Remove(table.RoomId);
            happenings.Tell(new TableCleared(table.RoomId));
        });
    }
}

/// <summary>People have sat down to a game.</summary>
sealed record TableOpened(LudoTable Table);

/// <summary>A player or a spectator has left a table while it was in play.</summary>
sealed record LeftTable(int Player, long Table);

/// <summary>A game is over: its result has been told.</summary>
sealed record TableEnded(LudoTable Table);

/// <summary>Nobody can come back to a table any more.</summary>
sealed record TableCleared(long Table);
