namespace Vorna;

/// <summary>How often a player has won one game.</summary>
public sealed record Wins(int win, int count)
{
    /// <summary>In percent.</summary>
    public float winRate { get; } = count == 0 ? 0 : (float)win / count * 100;
}
