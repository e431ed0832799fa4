namespace Vorna.LocalServer;

/// <summary>The gold pass, as assets/Events/pass.json describes it.</summary>
/// <param name="Season">One follows the other, without a day between them.</param>
/// <param name="Announced">So many days before its end the next one is shown.</param>
sealed record PassPlan(
    Season Season, int Announced, int MaxLevel, int LevelExperience, int LevelDiamonds, int CoinsPerLevelBeyond, PassPlan.Earned Experience,
    IReadOnlyList<PassPlan.Look> Themes, IReadOnlyList<PassPlan.Level> Levels)
{
    /// <param name="FullGames">So many games of a day count in full.</param>
    public sealed record Earned(int FirstGameOfDay, int Game, int Win, int FullGames, int LaterGame, int Task);

    public sealed record Look(string Theme, int Board, int Frame, int Dice, Words Name, Words Line);

    /// <param name="Free">For everybody.</param>
    /// <param name="Pass">For whoever has the pass.</param>
    public sealed record Level(IReadOnlyList<Prize> Free, IReadOnlyList<Prize> Pass);

    /// <summary>A gift, or one of the season's own things.</summary>
    /// <param name="Of">Names it: "frame", "dice" or "board".</param>
    public sealed record Prize(GoodsKind Kind, int Id = 0, int Count = 1, int Days = 0, string Of = "")
    {
        public Gift In(Look season) => new()
        {
            Kind = Kind,
            Count = Count,
            Days = Days,
            Id = Of switch { "frame" => season.Frame, "dice" => season.Dice, "board" => season.Board, _ => Id },
        };
    }

    public Look ThemeOf(int season) => Themes[((season - 1) % Themes.Count + Themes.Count) % Themes.Count];

    public Gift PrizeOf(int season, int level, bool isPass) => (isPass ? Levels[level].Pass : Levels[level].Free)[0].In(ThemeOf(season));

    /// <summary>Which season it is on a day, from 1 on, and when it begins and ends.</summary>
    public (int Number, DateTimeOffset Begin, DateTimeOffset End) At(GameDay day)
    {
        var (number, end) = Season.At(day)!.Value;
        return (number + 1, end!.Value - TimeSpan.FromDays(Season.Every), end.Value);
    }
}
