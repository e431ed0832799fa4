using System.Security.Cryptography;
using System.Text;
using MiniGame;

namespace Vorna.LocalServer.MiniGames;

/// <summary>
/// The games are played in the client, so a score is only what somebody says. It has to be signed for this game, and to be possible in the time that was
/// played, with what was placed, dropped and merged.
/// </summary>
public static class ScoreCheck
{
    /// <summary>What the rule pages tell: points for a line, the shapes that may lie between two lines of a row of hits, and how long a fruit may lie too high.</summary>
    public const int LeastForLine = 10, LongestPause = 4, SecondsOverLine = 1;

    /// <summary>Nobody drags shapes faster than this; the next fruit only hangs there after a pause.</summary>
    const double SecondsForShape = 0.2, SecondsForFruit = 0.45;

    const int MostOfShape = 9;

    /// <summary>Points grow with the hits in a row, so at most with the square of what was placed. The best of thousands of games came to a tenth of that.</summary>
    const int MostOfRow = 10, LuckyStart = 1_000;

    const int LargestDropped = 6, Largest = 10;

    /// <summary>The text that a client sends with its score.</summary>
    public static string Sign(int player, long room, long score, string sign) =>
        Convert.ToHexString(MD5.HashData(Encoding.ASCII.GetBytes(FormattableString.Invariant($"{player}{room}{score}{sign}"))));

    public static bool IsPossibleInBlocks(long score, int shapes, TimeSpan played) =>
        shapes >= 0 && score >= 0 && shapes * SecondsForShape <= played.TotalSeconds
        && score <= (shapes == 0 ? 0 : LuckyStart + (long)MostOfShape * shapes + (long)MostOfRow * shapes * shapes);

    /// <summary>Each fruit brings a fixed number of points, and every one but those that were dropped was made of two smaller ones, or of one by a helper.</summary>
    public static bool IsPossibleInFruits(long score, IReadOnlyList<FruitTotal> fruits, int grown, TimeSpan played)
    {
        var (dropped, merged) = (new long[Largest + 2], new long[Largest + 2]);
        foreach (var fruit in fruits)
        {
            if ((int)fruit.Type is < 0 or > Largest || fruit.Count < 0 || fruit.Combo < 0 || fruit.Count > 0 && (int)fruit.Type > LargestDropped)
                return false;
            dropped[(int)fruit.Type] += fruit.Count;
            merged[(int)fruit.Type] += fruit.Combo;
        }
        var points = 0L;
        for (var size = 0; size <= Largest; size++)
        {
            if (2 * merged[size + 1] - grown > dropped[size] + merged[size])
                return false;
            points += (dropped[size] + merged[size]) << size;
        }
        return merged[0] == 0 && score == points && dropped.Sum() * SecondsForFruit <= played.TotalSeconds;
    }
}
