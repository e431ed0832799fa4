namespace Vorna;

/// <summary>What looks like the season.</summary>
public enum SeasonPart
{
    /// <summary>Behind the start screen.</summary>
    Startup,

    /// <summary>Behind the hall.</summary>
    Home,

    /// <summary>What the hall's cards hang from.</summary>
    Pole,
}
