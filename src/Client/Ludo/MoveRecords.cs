using System.Numerics;
using ChessGame;

namespace Vorna;

/// <summary>A position as the server names it: above 100 at home, −8 arrived, otherwise on the way.</summary>
public readonly record struct MoveInfo(int gridPos, ChessMapArea area)
{
    public bool IsAtHome => gridPos > LDConfig.HomePos;

    public bool HasArrived => gridPos <= LDConfig.ServerArrivePos;
}

/// <summary>What the server lets one piece do: a target for each number of steps.</summary>
public sealed class ChessMoveItemPlus(int chessId = 0)
{
    public int chessId = chessId;
    public GameOperateChooseType chooseType;
    public readonly Dictionary<int, ChessMoveItem> itemList = [];
    public readonly List<int> dices = [];
    public readonly HashSet<int> diceHash = [];

    public void AddChessMoveItem(ChessMoveItem item, bool checkRepeate)
    {
        if (checkRepeate && dices.Contains(item.Num))
            return;
        dices.Add(item.Num);
        itemList[item.Num] = item;
        chooseType = item.gameOperateChooseType;
        diceHash.Add(item.Num);
    }
}

/// <summary>A piece as the choice of steps sees it.</summary>
public sealed record ChessInfo(
    int chessId,
    int mapIndex,
    ChessMapArea chessColor,
    ChessMoveItemPlus chessMoveInfo,
    Vector2 chessPosition,
    Vector2 chessOffsetPosition);
