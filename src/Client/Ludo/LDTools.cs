using ChessGame;

namespace Vorna;

/// <summary>Steps between positions, and what belongs to a colour.</summary>
public static class LDTools
{
    const int CellsPerSide = 17;

    /// <summary>Steps between two positions of one side.</summary>
    public static int CalMoveSteps(int startGridPos, int endGridPos)
    {
        if (endGridPos >= startGridPos)
            return endGridPos - FromStart(startGridPos);
        var end = Math.Abs(endGridPos) + CellsPerSide;
        return startGridPos == 0 ? end - CellsPerSide : end - FromStart(startGridPos);
    }

    /// <summary>Steps between two positions with <paramref name="midNum"/> sides between them.</summary>
    public static int CalMoveSteps(int midNum, int startGrid, int endGrid) =>
        midNum == 0 ? CalMoveSteps(startGrid, endGrid) : midNum * CellsPerSide + Math.Abs(endGrid) - startGrid;

    static int FromStart(int start) => start < 0 ? CellsPerSide - start : start;

    /// <summary>How many sides lie between two colours.</summary>
    public static int GetDiffArea(ChessMapArea startArea, ChessMapArea endArea)
    {
        var difference = Math.Abs(startArea - endArea);
        return difference == 3 ? 1 : difference;
    }

    /// <summary>How pictures name a colour; before colours are dealt it is the first.</summary>
    public static string PictureName(ChessMapArea area) => (area == ChessMapArea.Orange ? ChessMapArea.Red : area).ToString().ToLowerInvariant();

    /// <summary>The place of a colour in the pictures of skins, from 0.</summary>
    public static int SideOf(ChessMapArea area) => area == ChessMapArea.Orange ? 0 : (int)area;

    public static int GetTeamID(ChessMapArea area) => area is ChessMapArea.Green or ChessMapArea.Blue ? 1 : 0;
}
