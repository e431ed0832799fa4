namespace Vorna;

/// <summary>The rankings of travellers, by the server's numbers.</summary>
public enum TravelRankType
{
    Global = 1,
    Friend = 2,

    /// <summary>Those with whom the player compares himself in a contest.</summary>
    Group = 3,
}
