using SyntheticFruits;

namespace Vorna.Tests;

/// <summary>A simple player of fruits, without a window: he drops a fruit each second, onto one like it when he takes care and sees one.</summary>
sealed class FruitsPlayer(SyntheticFruitsData game, Random luck, double care)
{
    const int Pause = 50;

    bool isFull;

    /// <summary>Returns how many steps it took.</summary>
    public int PlayToEnd(int most = 60_000)
    {
        game.Jar.Full = () => isFull = true;
        game.Jar.Merged = fruit =>
        {
            game.CountMerge();
            game.AddScore(SynthetisScoreType.SynthetisScore, fruit.Level);
        };
        game.InitEnvironment(isFirst: false);
        var step = 0;
        for (; step < most && !isFull; step++)
        {
            game.Jar.Step();
            if (step % Pause != 0)
                continue;
            if (game.Jar.Held == null)
                game.Jar.Hold(game.CurrentFruitIndex, 0);
            game.Jar.Aim(Choose());
            game.Jar.Release(game.Luck);
            game.AddScore(SynthetisScoreType.DropScore, game.TakeDrop());
        }
        return step;
    }

    float Choose()
    {
        var alike = game.Jar.Fruits.Where(fruit => fruit.Level == game.CurrentFruitIndex).MaxBy(static fruit => fruit.Place.Y);
        return luck.NextDouble() < care && alike != null ? alike.Place.X : (luck.NextSingle() - 0.5f) * FruitJar.Width;
    }
}
