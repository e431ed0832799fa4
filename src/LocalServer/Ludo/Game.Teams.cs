namespace Vorna.LocalServer.Ludo;

// Two against two: opposite colours play together, and win together when both are home.
public sealed partial class Game
{
    /// <summary>Whose pieces the player on turn moves: whoever is home throws for his partner.</summary>
    public GamePlayer Owner => Current is { IsHome: true, Partner: { } partner } ? partner : Current;

    void FormTeams()
    {
        for (var index = 0; Rules.Teams && index < Players.Count; index++)
            Players[index].Partner = Players[(index + Players.Count / 2) % Players.Count];
    }

    /// <summary>The winners first, and who stayed before who left.</summary>
    IEnumerable<GamePlayer> TeamRanking => Players.OrderBy(player => player.Place + player.Partner!.Place == 0).ThenBy(player => player.HasLeft);

    /// <summary>Whoever has lost his partner only needs to bring his own pieces home.</summary>
    bool EndsForTeams()
    {
        var isAnyTeamGone = Players.Any(player => player is { HasLeft: true, Partner.HasLeft: true });
        if (Players.FirstOrDefault(player => !player.HasLeft && (isAnyTeamGone || player.IsHome && player.Partner is { IsHome: true } or { HasLeft: true })) is not { } winner)
            return false;
        foreach (var player in ((GamePlayer[])[winner, winner.Partner!]).Where(player => !player.HasLeft))
            player.Place = 1;
        End();
        return true;
    }
}
