namespace Vorna.Engine;

/// <summary>What the program was started with.</summary>
public static class Launch
{
    /// <summary>Players on one machine differ by it; each has settings and files of their own.</summary>
    public static string Profile { get; set; } = "";

    /// <summary>Language that goes before the stored one, like "ar"; empty for none.</summary>
    public static string Language { get; set; } = "";

    /// <summary>A developer says what his dice show.</summary>
    public static bool ForcedDice { get; set; }

    /// <summary>Developers say what the reels of the slot machine show.</summary>
    public static bool ForcedReels { get; set; }
}
