using Common;

namespace Vorna.LocalServer.Ludo;

/// <summary>Opens tables and finds them again.</summary>
[Service]
public sealed class LudoTables(Accounts accounts, ServerClock clock)
{
    static readonly TimeSpan KeepEnded = TimeSpan.FromMinutes(2);

    readonly Dictionary<long, LudoTable> byRoom = [];
    readonly Dictionary<int, LudoTable> byPlayer = [];
    readonly Dictionary<int, LudoTable> byWatcher = [];

    /// <summary>Takes the stakes and opens the table; null when somebody cannot pay.</summary>
    public LudoTable? Open(TableRequest request)
    {
        var isComplete = request.Players.Count is >= 2 and <= GameRules.MaxPlayers && (request.Mode is not TableMode.Team || request.Players.Count == GameRules.MaxPlayers);
        if (!GameRules.Has(request.Type) || !isComplete)
            throw new ArgumentException($"There is no {request.Type} table for {request.Players.Count} players.", nameof(request));
        var players = request.Mode is TableMode.Team ? InTeams(request.Players) : [.. request.Players];
        if (request.Mode is not TableMode.Team)
            Random.Shared.Shuffle(players);
        if (accounts.OpenTable(request.Stake, [.. players.Where(player => !player.IsComputer).Select(player => player.Id)]) is not { } id)
            return null;
        var table = new LudoTable(id, request with { Players = players }, accounts, clock, new Dice());
        table.Ended += Forget;
        byRoom[id] = table;
        foreach (var player in table.People)
            byPlayer[player] = table;
        return table;
    }

    public LudoTable? Find(long roomId) => byRoom.GetValueOrDefault(roomId);

    public bool IsAnybodyPlaying => byRoom.Values.Any(table => table.IsPlayedNow);

    /// <summary>The table at which a player has a seat in a game that goes on.</summary>
    public LudoTable? RunningTableOf(int playerId) => byPlayer.GetValueOrDefault(playerId);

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
        if (!byPlayer.Remove(playerId, out var table) && !byWatcher.Remove(playerId, out table))
            return false;
        table.Leave(playerId);
        return true;
    }

    /// <summary>Partners sit opposite each other.</summary>
    static TablePlayer[] InTeams(IReadOnlyList<TablePlayer> players)
    {
        var teams = players.Chunk(2).ToArray();
        Random.Shared.Shuffle(teams);
        foreach (var team in teams)
            Random.Shared.Shuffle(team);
        return [teams[0][0], teams[1][0], teams[0][1], teams[1][1]];
    }

    /// <summary>The table can be asked for its result for a while: a client that was away learns that the game is over.</summary>
    void Forget(LudoTable table)
    {
        foreach (var player in table.People.Where(player => RunningTableOf(player) == table))
            byPlayer.Remove(player);
        foreach (var (watcher, _) in byWatcher.Where(entry => entry.Value == table))
            byWatcher.Remove(watcher);
        clock.After(KeepEnded, () => byRoom.Remove(table.RoomId));
    }
}
