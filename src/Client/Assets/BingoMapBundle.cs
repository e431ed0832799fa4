namespace Vorna;

/// <summary>The pictures of a bingo theme.</summary>
public sealed class BingoMapBundle
{
}
