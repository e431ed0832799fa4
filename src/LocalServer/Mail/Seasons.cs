namespace Vorna.LocalServer;

enum SeasonOfYear { Spring, Summer, Autumn, Winter }

/// <summary>When the seasons begin.</summary>
static class Seasons
{
    const int FirstMonth = 3, Months = 3, Fresh = 21;

    /// <summary>Countries that lie south of the equator for the most part, by their two letters.</summary>
    static readonly HashSet<string> south =
    [
        "AO", "AR", "AU", "BI", "BO", "BR", "BW", "CD", "CG", "CL", "EC", "FJ", "GA", "ID", "KM", "LS", "MG", "MU", "MW", "MZ", "NA", "NZ", "PE", "PG", "PY", "RW", "SB", "SC",
        "SZ", "TL", "TO", "TZ", "UY", "VU", "WS", "ZA", "ZM", "ZW"
    ];

    public static bool IsSouth(string country) => south.Contains(country.ToUpperInvariant());

    /// <summary>Null when it began some weeks ago.</summary>
    public static SeasonOfYear? BegunOn(GameDay day, bool isSouth)
    {
        var since = day.MonthNumber + 1 - FirstMonth;
        return since % Months > 0 || day - day.Month >= Fresh ? null : (SeasonOfYear)((since % 12 / Months + (isSouth ? 2 : 0)) % 4);
    }
}
