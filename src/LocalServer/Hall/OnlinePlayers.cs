namespace Vorna.LocalServer;

/// <summary>A player has come into the hall.</summary>
/// <param name="WasHere">His new line takes the place of one that hadn't ended: he has not been away.</param>
public sealed record CameOnline(int Player, bool WasHere = false);

/// <summary>A player's line to the hall has ended, and no other took its place.</summary>
public sealed record WentOffline(int Player);

/// <summary>The players in the hall, each with the one connection that counts.</summary>
[Service]
public sealed class OnlinePlayers(Happenings happenings)
{
    readonly Dictionary<int, Connection> connections = [];

    public IEnumerable<int> Ids => connections.Keys;

    public bool Has(int playerId) => connections.ContainsKey(playerId);

    public Connection? Find(int playerId) => connections.GetValueOrDefault(playerId);

    /// <summary>Whoever only names a player is that player when he is in the hall from the same address.</summary>
    public bool IsAt(string address, int playerId) => Find(playerId)?.Address == address;

    /// <summary>The same for a line that also says on which device it begins: others may share the address.</summary>
    public bool IsAt(Connection line, int playerId) => Find(playerId) is { } hall && hall.Address == line.Address && hall.Device == line.Device;

    /// <summary>Sends a hall message. False when the player is not there.</summary>
    public bool Send(int playerId, object message)
    {
        if (Find(playerId) is not { } connection)
            return false;
        connection.Send(message);
        return true;
    }

    /// <summary>From now on this connection is the one that counts.</summary>
    /// <returns>What others have to be told; null when it has counted before.</returns>
    internal CameOnline? Enter(Connection connection)
    {
        var before = Find(connection.PlayerId);
        if (before == connection)
            return null;
        connections[connection.PlayerId] = connection;
        connection.Closed.Register(() => Leave(connection));
        // Also in place of a line of which nobody knows yet that it has broken: this may be a new window, which has heard nothing.
        return new(connection.PlayerId, WasHere: before != null);
    }

    void Leave(Connection connection)
    {
        if (Find(connection.PlayerId) != connection)
            return;
        connections.Remove(connection.PlayerId);
        happenings.Tell(new WentOffline(connection.PlayerId));
    }
}
