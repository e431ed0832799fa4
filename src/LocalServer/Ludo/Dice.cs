using System.Security.Cryptography;

namespace Vorna.LocalServer.Ludo;

/// <summary>The chance in a game: unforeseeable in play, repeatable from a seed.</summary>
public sealed class Dice(int? seed = null)
{
    public const int Highest = 6;

    readonly Random? seeded = seed is { } value ? new Random(value) : null;

    public int Roll() => seeded?.Next(1, Highest + 1) ?? RandomNumberGenerator.GetInt32(1, Highest + 1);

    /// <summary>One of the things, each as likely as the others.</summary>
    public T Pick<T>(IReadOnlyList<T> things) => things[seeded?.Next(things.Count) ?? RandomNumberGenerator.GetInt32(things.Count)];

    public double Between(double least, double most) => least + (most - least) * (seeded ?? Random.Shared).NextDouble();

    public TimeSpan Between(TimeSpan shortest, TimeSpan longest) => shortest + (longest - shortest) * Between(0, 1);
}
