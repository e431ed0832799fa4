namespace Vorna.LocalServer.Ludo;

// Two against two: opposite colours play together, and win together when both are home.
public sealed partial class Game
{
    /// <summary>Whose pieces the player on turn moves: whoever is home plays for his partner, from the rest of that throw on.</summary>
    public GamePlayer Owner => Current is { IsHome: true, Partner: { } partner } ? partner : Current;

    void FormTeams()
    {
        for (var index = 0; Rules.Teams && index < Players.Count; index++)
            Players[index].Partner = Players[(index + Players.Count / 2) % Players.Count];
    }

    /// <summary>Two pieces let nobody by, whosever they are; but partners don't stand in each other's way.</summary>
    bool IsBlocked(Cell cell) => HasBlockades && cell.IsRing && piecesOnRing[cell.RingIndex] is > 1 and var pieces
        && pieces - (Owner.Partner?.Pieces.Count(piece => piece.Cell == cell) ?? 0) > 1;

    /// <summary>The winners first, and who stayed before who left.</summary>
    IEnumerable<GamePlayer> TeamRanking => Players.OrderByDescending(player => HasWonWithPartner(player) || player.Place + player.Partner!.Place > 0).ThenBy(player => player.HasLeft);

    static bool HasWonWithPartner(GamePlayer player) => player is { IsHome: true, Partner.IsHome: true };

    /// <summary>Who has left wins nothing, though his team may.</summary>
    bool EndsForTeams()
    {
        var winners = Players.Where(HasWonWithPartner).ToArray();
        if (winners.Length == 0)
            return false;
        Reward(winners);
        End();
        return true;
    }

    static void Reward(IEnumerable<GamePlayer> winners)
    {
        foreach (var winner in winners.Where(player => !player.HasLeft))
            winner.Place = 1;
    }
}
