using SyntheticFruits;

namespace Vorna.Tests;

public sealed class FruitJarTests
{
    public FruitJarTests() => TestApp.Start();

    static (int Steps, SyntheticFruitsData Game) Play(int seed, double care)
    {
        var game = new SyntheticFruitsData { Luck = new Random(seed) };
        return (new FruitsPlayer(game, new Random(seed), care).PlayToEnd(), game);
    }

    [Fact]
    public void The_same_drops_give_the_same_jar()
    {
        var ((steps, one), (again, other)) = (Play(3, 0.5), Play(3, 0.5));
        Assert.Equal((steps, one.Score), (again, other.Score));
        Assert.Equal(one.Jar.Fruits.Select(static fruit => (fruit.Level, fruit.Place)), other.Jar.Fruits.Select(static fruit => (fruit.Level, fruit.Place)));
    }

    [Fact]
    public void Whoever_takes_care_gets_further_and_nobody_plays_for_ever()
    {
        var (careless, careful) = (Enumerable.Range(0, 8).Select(static seed => Play(seed, 0)).ToList(), Enumerable.Range(0, 8).Select(static seed => Play(seed, 1)).ToList());
        Assert.True(careful.Average(static game => game.Game.Score) > careless.Average(static game => game.Game.Score) * 1.5);
        Assert.All(careful, static game => Assert.InRange(game.Steps * FruitJar.StepTime, 60, 600));
        Assert.All(careless.Concat(careful).SelectMany(static game => game.Game.Jar.Fruits), static fruit => Assert.InRange(Math.Abs(fruit.Place.X) + fruit.Radius, 0, FruitJar.Width / 2 + 0.1));
    }

    [Fact]
    public void Two_alike_become_one_bigger_and_two_melons_stay_apart()
    {
        var jar = new FruitJar();
        Drop(0);
        Drop(0);
        Assert.Equal(1, Assert.Single(jar.Fruits).Level);
        jar.Clear();
        Drop(SynthetisFruitsDefine.Watermelon);
        Drop(SynthetisFruitsDefine.Watermelon);
        Assert.Equal(2, jar.Fruits.Count);

        void Drop(int level)
        {
            jar.Hold(level, 0);
            jar.Release(new Random(1));
            for (var step = 0; step < 150; step++)
                jar.Step();
        }
    }
}
