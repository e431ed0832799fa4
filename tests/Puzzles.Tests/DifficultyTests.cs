using MiniGame.BlockElimination;

namespace Vorna.Tests;

/// <summary>Simple players play many games, each twice: once the director helps and hinders, once chance alone decides.</summary>
public sealed class DifficultyTests
{
    public DifficultyTests() => TestApp.Start();

    static double MovesOf(double care, bool isIdle, int games) => Enumerable.Range(0, games).Average(seed =>
    {
        var game = new BlockEliminationData { Luck = new Random(seed) };
        game.BlockEvaluation.IsIdle = isIdle;
        game.RandomNormalShapes();
        new BlocksPlayer(game, new Random(seed), care).PlayToEnd();
        return game.MoveCount;
    });

    [Fact]
    public void Weak_players_of_blocks_last_longer_and_strong_ones_come_to_an_end()
    {
        const double weak = 0.5, careful = 0.9, strong = 1;
        Assert.True(MovesOf(weak, false, 600) > MovesOf(weak, true, 600), "no help for the weak");
        Assert.True(MovesOf(strong, false, 200) < MovesOf(strong, true, 200) * 0.9, "strong players go on for ever");

        // In minutes, for somebody who thinks for four seconds.
        Assert.InRange(MovesOf(careful, false, 200) * 4 / 60, 3, 8);
    }
}
