using MiniGame.BlockElimination;

namespace Vorna.Tests;

/// <summary>A simple player of blocks. He looks at every place for every shape, and the better he plays, the less often he takes just any of them.</summary>
sealed class BlocksPlayer(BlockEliminationData game, Random luck, double care)
{
    /// <summary>Plays until nothing fits.</summary>
    /// <param name="most">Nobody plays longer than this in one go.</param>
    public void PlayToEnd(int most = 2_000)
    {
        while (game.MoveCount < most && game.AnyCurrentShapeFits)
        {
            var (index, anchor) = Choose();
            if (!game.Place(index, anchor).CanGoOn)
                return;
        }
    }

    public (int Index, (int X, int Y) Anchor) Choose()
    {
        var moves = new List<(int Index, (int X, int Y) Anchor)>();
        for (var index = 0; index < 3; index++)
            for (var x = 0; x < 8; x++)
                for (var y = 0; y < 8; y++)
                    if (game.CurrentShapes[index] is { } shape && game.CanPlaceShapeAtPosition(shape, (x, y)))
                        moves.Add((index, (x, y)));
        return luck.NextDouble() < care ? moves.MaxBy(Worth) : moves[luck.Next(moves.Count)];
    }

    double Worth((int Index, (int X, int Y) Anchor) move)
    {
        var shape = game.CurrentShapes[move.Index]!;
        game.PrePlaceBlock(shape, move.Anchor);
        var lines = game.WhichBlockElimination(shape, move.Anchor)?.Count ?? 0;
        var edges = 0;
        for (var x = 0; x < 8; x++)
            for (var y = 0; y < 8; y++)
            {
                edges += x > 0 && (game.Map.Grids[x, y] == 0) != (game.Map.Grids[x - 1, y] == 0) ? 1 : 0;
                edges += y > 0 && (game.Map.Grids[x, y] == 0) != (game.Map.Grids[x, y - 1] == 0) ? 1 : 0;
            }
        game.RemovePrePlaceBlock(shape, move.Anchor);
        return lines * 12 - edges + luck.NextDouble() / 10;
    }
}
