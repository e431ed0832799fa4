using System.Numerics;
using ChessGame;

namespace Vorna;

/// <summary>How the highlight of a cell is turned: along a lane, or one of the eight corner cells.</summary>
public enum BoardRot
{
    N90 = 0,
    N180 = 1,
    R4 = 2,
    R5 = 3,
    R21 = 4,
    R22 = 5,
    R38 = 6,
    R39 = 7,
    R55 = 8,
    R56 = 9,
}

/// <summary>
/// The fixed tables of the board. Cells are indexed 24 x seat + k: k 0 to 16 are the ring cells of a side, 17 to 23 its home column.
/// Points have the board's centre at (0, 0) and y up; the local player is always seat 0.
/// </summary>
public static class LDConfig
{
    public const int TotalUndoNum = 11;
    public const int UndoFreeLevel = 1;
    public const int MsgDelayTime = 5;
    public const float EndBackTime = 30;
    public const float MoveTime = 0.17f;
    public const float HitTime = 1.18f;
    public const float BehitFadeTime = 0.48f;
    public const float GankPortalTime = 0.83f;
    public const float rethrowCountTime = 2.7f;
    public const float headCountTime = 10;
    public const float chessCountTime = 20;
    public const float diceFade = 0.6f;
    public const float ROCKET_DELAY_NEXT_MSG = 0.6f;
    public const float OVERLAP_NEXT_MSG = 0.2f;
    public const float GLODEN_DICE_MOVE_TIME = 1.2f;
    public const float GOLDEN_DICE_SCALE_TIME = 0.6f;
    public const float PieceCloakAlpha = 0.5f;

    public const float bigSize = 0.7f;
    public const float chooseSize = 0.67f;
    public const float normalSize = 0.58f;
    public const float scaleSize = 0.57f;
    public const float smallSize = 0.57f;

    public const int MyselfSitId = 0;
    public const int InvaildSitId = -1;
    public const int ServerArrivePos = -8;
    public const int HomePos = 100;
    public const int flyNumLabel = -2;
    public const int fightAward = 20;
    public const int finishAward = 10;
    public const int GAMECENTER_MAXMSGS = 40;

    // Props that a seat can hold
    public const int Dice = 4;
    public const int Rocket = 6;
    public const int CLOAK = 7;
    public const int SHIELD = 8;

    /// <summary>What is shown of the magic things on the board; the last one is the supply of the racing mode.</summary>
    public static readonly HashSet<int> MagicSupportProps = [Dice, Rocket, CLOAK, SHIELD, 9];

    const int CellsPerSeat = 24;
    const int Start = 5;
    const int HomeColumn = 17;
    const int Goal = 24;
    const int Seats = 4;
    const float CellStep = 48;

    /// <summary>How far pieces on one cell stand apart, on lanes and on corner cells.</summary>
    const float m_norDiff = 55;
    const float m_angleDiff = 68;
    const float CornerEnd = 18;

    public static readonly ChessMapArea[] area2p = [ChessMapArea.Red, ChessMapArea.Yellow];
    public static readonly ChessMapArea[] area3p = [ChessMapArea.Red, ChessMapArea.Green, ChessMapArea.Yellow];
    public static readonly ChessMapArea[] area4p = [ChessMapArea.Red, ChessMapArea.Green, ChessMapArea.Yellow, ChessMapArea.Blue];

    /// <summary>The colours in play, by the number of players less 2.</summary>
    public static readonly ChessMapArea[][] areaDefines = [area2p, area3p, area4p];

    /// <summary>The points of each seat's cells.</summary>
    public static readonly Vector2[][] newPlayerPos = [.. Enumerable.Range(0, Seats).Select(seat => Enumerable.Range(0, CellsPerSeat).Select(k => PointOf(seat, k)).ToArray())];

    public static readonly Vector2[] LD_MAP_POS = [.. newPlayerPos.SelectMany(points => points)];

    public static readonly BoardRot[] LD_MAP_ROTS = [.. Enumerable.Range(0, Seats * CellsPerSeat).Select(cell => RotOf(cell / CellsPerSeat, cell % CellsPerSeat))];

    /// <summary>The four places in the yard of each seat.</summary>
    public static readonly Vector2[][] LD_START_POS_ARRAY =
    [
        [new(-413.7f, -415), new(-289.5f, -415), new(-289.5f, -290.5f), new(-413.7f, -290.5f)],
        [new(290.2f, -415), new(414.4f, -415), new(414.4f, -290.5f), new(290.2f, -290.5f)],
        [new(290.2f, 287.9f), new(414.4f, 287.9f), new(414.4f, 412.4f), new(290.2f, 412.4f)],
        [new(-413.8f, 287.9f), new(-289.6f, 287.9f), new(-289.6f, 412.4f), new(-413.8f, 412.4f)],
    ];

    /// <summary>The places in the middle where the pieces of each seat arrive.</summary>
    public static readonly Vector2[][] LD_END_POS_ARRAY =
    [
        [new(-47, 0), new(-108, 66), new(-108, 0.5f), new(-108, -66)],
        [new(0, -44.7f), new(-59.6f, -100), new(0, -100), new(59.6f, -100)],
        [new(47, 0), new(108, -66), new(108, 0), new(108, 66)],
        [new(0, 44.7f), new(59.6f, 100), new(0, 100), new(-59.6f, 100)],
    ];

    /// <summary>Where the choice of steps marks the goal of the own colour and of the partner's.</summary>
    public static readonly Vector2 LD_MY_END_STEP_POS = new(-68, 0);
    public static readonly Vector2 LD_TEAMATE_END_STEP_POS = new(68, 0);

    /// <summary>Cells on which no piece is captured by an ordinary move.</summary>
    public static readonly HashSet<int> LD_SAFE_AREA = [0, 5, 12, 24, 29, 36, 48, 53, 60, 72, 77, 84];

    /// <summary>Cells marked as safe for the own moves: an opponent captures on his own start.</summary>
    public static readonly HashSet<int> LD_SAFE_AREA_2_PLAYER = [0, 5, 12, 24, 29, 36, 48, 60, 72, 77, 84];
    public static readonly HashSet<int> LD_SAFE_AREA_4_PLAYER = [0, 5, 12, 24, 36, 48, 60, 72, 84];

    static int SeatOf(ChessMapArea area) => LDGameManager.Inst.GetPlayerSitIdByColor(area);

    static Vector2 PointOf(int seat, int k)
    {
        // Opposite seats mirror each other through the centre.
        var point = seat % 2 == 0
            ? k switch
            {
                0 => new Vector2(-495.8f, 0),
                <= 8 => new Vector2(-495.8f + CellStep * (k - 1), -122.6f),
                <= 16 => new Vector2(-122.4f, -159.5f - CellStep * (k - 9)),
                _ => new Vector2(-447.8f + CellStep * (k - HomeColumn), 0),
            }
            : k switch
            {
                0 => new Vector2(0, -495.5f),
                <= 8 => new Vector2(122.4f, -495.5f + CellStep * (k - 1)),
                <= 16 => new Vector2(159.8f + CellStep * (k - 9), -122.6f),
                _ => new Vector2(0, -447.5f + CellStep * (k - HomeColumn)),
            };
        return seat < 2 ? point : -point;
    }

    static BoardRot RotOf(int seat, int k)
    {
        var along = seat % 2 == 0 ? BoardRot.N90 : BoardRot.N180;
        var across = seat % 2 == 0 ? BoardRot.N180 : BoardRot.N90;
        return k switch
        {
            8 => (BoardRot)((int)BoardRot.R4 + seat * 2),
            9 => (BoardRot)((int)BoardRot.R5 + seat * 2),
            >= 10 and <= 16 => across,
            _ => along,
        };
    }

    /// <summary>Index of a position along its side: the ring, then the home column, then the goal.</summary>
    static int SideIndex(int gridPos) => gridPos >= 0 ? gridPos : 16 - gridPos;

    public static bool IsSafeArea(int index) => LD_SAFE_AREA.Contains(index);

    /// <summary>Whether a cell shows everybody that he is safe there. On a start it depends on whose it is.</summary>
    public static bool HasFlower(int index) => IsSafeArea(index) && index % CellsPerSeat != Start;

    /// <summary>Whether a cell lies in a home column, where no blockades count.</summary>
    public static bool IsHomeColumn(int index) => index % CellsPerSeat >= HomeColumn;

    /// <summary>Whether a cell lies in the local player's home column.</summary>
    public static bool IsOwnHomeColumn(int index) => index is >= HomeColumn and < CellsPerSeat;

    /// <summary>The cell of a server position; 0 for the goal, which is no cell.</summary>
    public static int GetCorrectPos(int gridPos, ChessMapArea area)
    {
        var seat = SeatOf(area);
        var k = SideIndex(gridPos);
        return seat < Seats && k < CellsPerSeat ? seat * CellsPerSeat + k : 0;
    }

    public static BoardRot GetBoardRot(int mapPos) => LD_MAP_ROTS[mapPos];

    public static Vector2 GetCorrectEndPos(ChessMapArea area, int pieceIndex) => LD_END_POS_ARRAY[SeatOf(area)][pieceIndex];

    /// <summary>The points that a piece passes on its way, one for each cell.</summary>
    public static List<Vector2> GetFullPath1(MoveInfo startInfo, MoveInfo endInfo, int pieceIndex, int selectNum, int diffArea)
    {
        var path = new List<Vector2>();
        var start = SeatOf(startInfo.area);
        var end = SeatOf(endInfo.area);
        var from = SideIndex(startInfo.gridPos);
        var to = SideIndex(endInfo.gridPos);

        if (start == end)
        {
            Add(start, to >= HomeColumn && from == 0 ? HomeColumn : from + 1, to);
            return path;
        }

        Add(start, from + 1, 16);
        if (selectNum > 17 && diffArea > 1)
            Add((start + 1) % Seats, 0, 16);
        if (to >= HomeColumn)
        {
            Add(end, 0, 0);
            Add(end, HomeColumn, to);
        }
        else
        {
            Add(end, 0, to);
        }
        return path;

        void Add(int seat, int first, int last)
        {
            for (var k = first; k <= last; k++)
                path.Add(k < Goal ? newPlayerPos[seat][k] : LD_END_POS_ARRAY[seat][pieceIndex]);
        }
    }

    /// <summary>The way from a piece's cell back to cell 2 of its side.</summary>
    public static List<Vector2> GetBackWay(MoveInfo startInfo, ChessMapArea color, int pieceIndex)
    {
        var path = GetFullPath1(new MoveInfo(2, color), startInfo, pieceIndex, 0, 0);
        path.Reverse();
        return path;
    }

    /// <summary>Whether two cells are neighbours on the way.</summary>
    public static bool TwoPieceNear(int posIndex1, int posIndex2)
    {
        var low = Math.Min(posIndex1, posIndex2);
        var high = Math.Max(posIndex1, posIndex2);
        if (low % CellsPerSeat == CellsPerSeat - 1)
            return false;
        if (high - low == 1)
            return high % CellsPerSeat != HomeColumn;
        return (low, high) is (16, 24) or (40, 48) or (64, 72) or (0, 88);
    }

    /// <summary>Where several pieces stand on one cell, seen from its middle.</summary>
    public static Vector2[] GetOverlapPoses(int mapPos, int pieceCount)
    {
        var (first, last) = LD_MAP_ROTS[mapPos] switch
        {
            BoardRot.N90 => (new Vector2(0, m_norDiff), new Vector2(0, -m_norDiff)),
            BoardRot.N180 => (new Vector2(-m_norDiff, 0), new Vector2(m_norDiff, 0)),
            BoardRot.R5 or BoardRot.R55 => (new Vector2(m_angleDiff, 0), new Vector2(-CornerEnd, 0)),
            BoardRot.R21 or BoardRot.R39 => (new Vector2(-m_angleDiff, 0), new Vector2(CornerEnd, 0)),
            BoardRot.R38 or BoardRot.R56 => (new Vector2(0, -m_angleDiff), new Vector2(0, CornerEnd)),
            _ => (new Vector2(0, m_angleDiff), new Vector2(0, -CornerEnd)),
        };
        var offsets = new Vector2[pieceCount];
        for (var i = 0; i < pieceCount; i++)
            offsets[i] = i == pieceCount - 1 ? last : Vector2.Lerp(first, last, (float)i / (pieceCount - 1));
        return offsets;
    }
}
