namespace Vorna;

/// <summary>The kinds of things that players own. Skins have the numbers that the messages give them; what is no skin begins at 101.</summary>
public enum GoodsKind
{
    Dice = 1,
    Pieces = 2,
    Bubbles = 3,
    Boards = 4,
    Frames = 101,
    Chests = 102,
}
