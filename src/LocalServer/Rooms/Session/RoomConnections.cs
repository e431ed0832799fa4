using Pck = Enums.Pck;

namespace Vorna.LocalServer;

/// <summary>A player's line to the rooms is open.</summary>
sealed record OpenedRoomLine(int Player);

/// <summary>The lines to the rooms. A player has his as long as he is in the hall, also when he is in no room.</summary>
[Service]
public sealed class RoomConnections(Happenings happenings)
{
    readonly Dictionary<int, Connection> lines = [];

    /// <summary>Ends the one that he had before: when that has broken without a word, the server would believe in it for a while.</summary>
    public void Open(Connection line)
    {
        var before = lines.GetValueOrDefault(line.PlayerId);
        lines[line.PlayerId] = line;
        if (before != line)
            before?.End();
        line.Closed.Register(() =>
        {
            if (lines.GetValueOrDefault(line.PlayerId) == line)
                lines.Remove(line.PlayerId);
        });
        happenings.Tell(new OpenedRoomLine(line.PlayerId));
    }

    public void Send(int player, Pck command, object message) => lines.GetValueOrDefault(player)?.Send(command, message);
}
