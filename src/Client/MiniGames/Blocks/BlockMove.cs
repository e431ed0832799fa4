namespace MiniGame.BlockElimination;

/// <summary>What has come of a move.</summary>
/// <param name="Lines">(x, −1) for a column, (−1, y) for a row; null when nothing was cleared.</param>
/// <param name="Combo">The lines of the hits in a row, 0 without any now.</param>
/// <param name="IsMapClear">The board is empty.</param>
/// <param name="IsShapeEmpty">It was the last of three shapes.</param>
public sealed record BlockMove(Shape Shape, int Color, (int X, int Y) Anchor, List<(int X, int Y)>? Lines, int Combo, int Score, bool IsMapClear, bool IsShapeEmpty, bool CanGoOn);
