namespace Vorna.LocalServer;

/// <summary>A player's line to a game of the gateway has ended, and no other took its place.</summary>
public sealed record LeftGateway(int Player, GatewayGame Game);

/// <summary>Who plays which game over the gateway, each with the one connection that counts.</summary>
[Service]
public sealed class GatewayPlayers(Happenings happenings)
{
    readonly Dictionary<(int Player, GatewayGame Game), Connection> lines = [];

    public bool Has(int player, GatewayGame game) => lines.ContainsKey((player, game));

    /// <summary>Called by the game once it has let the player in; an earlier line of his to it ends.</summary>
    public void Enter(Connection from, GatewayGame game)
    {
        var place = (from.PlayerId, game);
        var before = lines.GetValueOrDefault(place);
        if (before == from)
            return;
        lines[place] = from;
        before?.Close("the player came back on another line");
        from.Closed.Register(() => Leave(place, from));
    }

    /// <summary>The player is in the hall on another device now: what he still plays on the first one ends there too.</summary>
    public void End(Connection hall)
    {
        foreach (var line in lines.Values.Where(line => line.PlayerId == hall.PlayerId && line.Device == hall.Device).ToList())
            line.Close("the same player logged in elsewhere");
    }

    /// <summary>Sends a message to the game that its number belongs to. False when the player is not there.</summary>
    public bool Send(int player, object message)
    {
        if (!lines.TryGetValue((player, GatewayGames.Of((MessageTypeV2)MessageCommand.Of(message).Number)), out var line))
            return false;
        line.Send(message);
        return true;
    }

    void Leave((int Player, GatewayGame Game) place, Connection line)
    {
        if (lines.GetValueOrDefault(place) != line)
            return;
        lines.Remove(place);
        happenings.Tell(new LeftGateway(place.Player, place.Game));
    }
}
