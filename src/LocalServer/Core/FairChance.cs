using System.Security.Cryptography;

namespace Vorna.LocalServer;

/// <summary>Chance from the system's secure generator: nobody can foresee the next ball or sign from those before it.</summary>
sealed class FairChance : Random
{
    public override int Next(int maxValue) => maxValue <= 1 ? 0 : RandomNumberGenerator.GetInt32(maxValue);

    public override int Next(int minValue, int maxValue) => minValue + Next(maxValue - minValue);

    public override double NextDouble() => RandomNumberGenerator.GetInt32(int.MaxValue) / (double)int.MaxValue;
}
