using VornaSwagger;

namespace Vorna.LocalServer;

/// <summary>Who doesn't want to hear or read whom any more. Whatever carries something from one player to another asks here.</summary>
[Service]
public sealed class Blocks(Database database)
{
    /// <summary>Nobody has met more people than that.</summary>
    const int Most = 5_000;

    readonly Dictionary<int, HashSet<int>> known = [];

    [Hears]
    void Forget(DeletedPlayer gone)
    {
        database.Execute($"DELETE FROM blocked_players WHERE other = {gone.Player}");
        known.Remove(gone.Player);
        foreach (var blocked in known.Values)
            blocked.Remove(gone.Player);
    }

    [SchemaStep(35, "blocked players")]
    static void CreateTable(Database database) => database.Execute(
        $"CREATE TABLE blocked_players (player INTEGER NOT NULL, other INTEGER NOT NULL, is_blocked INTEGER NOT NULL, PRIMARY KEY (player, other)) WITHOUT ROWID");

    /// <summary>Whom somebody has blocked. The set follows what he changes.</summary>
    public IReadOnlySet<int> Of(int player) => SetOf(player);

    /// <summary>Whether a player takes nothing from another one.</summary>
    public bool Has(int player, int other) => SetOf(player).Contains(other);

    HashSet<int> SetOf(int player)
    {
        if (!known.TryGetValue(player, out var blocked))
            known[player] = blocked = [.. database.Read($"SELECT other FROM blocked_players WHERE player = {player} AND is_blocked = 1", static row => row.GetInt32(0))];
        return blocked;
    }

    [Post(VornaSwaggerProtocal.BlockPlayer)]
    internal Answer<bool> Change(BlockPlayerParamModel request, ApiCall call)
    {
        if (request.playerId <= 0 || request.playerId == call.PlayerId || request.isBlocked && SetOf(call.PlayerId).Count >= Most)
            return Refusal.NotNow;
        if (request.isBlocked)
        {
            database.Execute($"INSERT OR REPLACE INTO blocked_players VALUES ({call.PlayerId}, {request.playerId}, 1)");
            database.Afterwards(() => SetOf(call.PlayerId).Add(request.playerId));
        }
        else
            TakeBack(call.PlayerId, request.playerId);
        return true;
    }

    public void TakeBack(int player, int other)
    {
        if (!Has(player, other))
            return;
        database.Execute($"DELETE FROM blocked_players WHERE player = {player} AND other = {other}");
        database.Afterwards(() => SetOf(player).Remove(other));
    }

    /// <summary>His other devices show them as blocked too.</summary>
    [Post(VornaSwaggerProtocal.BlockedPlayers)]
    internal List<int> Tell(ApiCall call) => [.. SetOf(call.PlayerId)];
}
