using MiniGame.BlockElimination;
namespace Vorna.Tests;
public sealed class Measure
{
    [Fact]
    public void Difficulty()
    {
        TestApp.Start();
        var text = "";
        foreach (var care in new[] { 0.0, 0.3, 0.6, 0.8, 0.9, 1.0 })
            foreach (var directed in new[] { true, false })
            {
                var (moves, scores) = (new List<int>(), new List<long>());
                var watch = System.Diagnostics.Stopwatch.StartNew();
                for (var seed = 0; seed < (care == 1 ? 60 : 200); seed++)
                {
                    var game = new BlockEliminationData { Luck = new Random(seed) };
                    game.BlockEvaluation.IsOff = !directed;
                    game.RandomNormalShapes();
                    new BlocksPlayer(game, new Random(seed), care).PlayToEnd();
                    moves.Add(game.MoveCount);
                    scores.Add(game.Score);
                }
                moves.Sort(); scores.Sort();
                text += $"care {care} {(directed ? "directed" : "random")}: moves {moves[moves.Count / 10]} {moves[moves.Count / 2]} {moves[moves.Count * 9 / 10]} {moves[^1]} scores {scores[scores.Count / 10]} {scores[scores.Count / 2]} {scores[scores.Count * 9 / 10]} {scores[^1]} worst s/n2 {moves.Zip(scores).Max(p => p.Second / (double)(p.First * p.First + 40)):F2} ms {watch.ElapsedMilliseconds}\n";
            }
        File.WriteAllText("/tmp/small/difficulty.txt", text);
    }
}
