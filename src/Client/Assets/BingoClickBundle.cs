namespace Vorna;

/// <summary>The mark that a bingo skin puts on a number.</summary>
public sealed class BingoClickBundle
{
}
