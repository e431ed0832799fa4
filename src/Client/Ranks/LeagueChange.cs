namespace Vorna;

/// <summary>How a season of the league has ended for the player: his league before and now, from 1 to 6, and his place.</summary>
public sealed record LeagueChange(int Before, int After, int Rank)
{
    /// <summary>The place at the end of any ranking, in a sentence.</summary>
    public static string Finished(int place) => TextFormat.Fill(LocalizationManager.GetLocalizationData($"league_ended_{Math.Clamp(place, 1, 4)}"), place);
}
