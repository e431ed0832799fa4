namespace Vorna;

/// <summary>What a player can be reported for. The server counts from 1.</summary>
public enum ReportType
{
    PORN = 0,
    SPAM = 1,
    VIOLENCE = 2,
    FRAUD = 3,
    LEGAL = 4,
    PHOTO = 5,
    NAME = 6,
    ABUSE = 7,
    UNFAIRGAME = 8,
    IDENTITY = 9,
}

/// <summary>Who is reported, and where from.</summary>
public sealed record ReportData(long toId, ReportModule toModule)
{
    /// <summary>As the opener knows him.</summary>
    public string Name { get; init; } = "";
}
