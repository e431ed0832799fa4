namespace Vorna.LocalServer;

/// <summary>The players in the hall, each with the one connection that counts.</summary>
[Service]
public sealed class OnlinePlayers
{
    readonly Dictionary<int, Connection> connections = [];

    public IEnumerable<int> Ids => connections.Keys;

    public Connection? Find(int playerId) => connections.GetValueOrDefault(playerId);

    /// <summary>Whoever only names a player is that player when he is in the hall from the same address.</summary>
    public bool IsAt(string address, int playerId) => Find(playerId)?.Address == address;

    /// <summary>Sends a hall message. False when the player is not there.</summary>
    public bool Send(int playerId, object message)
    {
        if (Find(playerId) is not { } connection)
            return false;
        connection.Send(message);
        return true;
    }

    /// <summary>Returns the connection that this one replaces.</summary>
    internal Connection? Enter(Connection connection)
    {
        var before = Find(connection.PlayerId);
        if (before == connection)
            return null;
        connections[connection.PlayerId] = connection;
        connection.Closed.Register(() => Leave(connection));
        return before;
    }
    void Leave(Connection connection)
    {
        if (Find(connection.PlayerId) == connection)
            connections.Remove(connection.PlayerId);
    }
}
