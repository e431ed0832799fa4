namespace MiniGame.BlockElimination;

/// <summary>A game as it is saved. Names and order are those of games that lie on servers.</summary>
public sealed class BlockEliminationSaveData
{
    /// <summary>A column after the other.</summary>
    public int[][] mapData = [];

    public int[] currentShapeIds = new int[3];
    public int[] currentBlockColors = new int[3];
    public int placeCount;
    public int comboCount;
    public bool lastComboMultiElimination;
    public int lastEliminationIdx;
    public long score;
    public uint generateCount;
    public int blockCount;
    public List<int>? blockCountRecords;
    public List<int>? eliminationRecords;
    public int lastClearIdx;
    public int lastPositiveIdx = int.MinValue;
    public int lastNegativeIdx = int.MinValue;
    public int continuePositiveCount;
    public int continueNegativeCount;
    public int lastPreAlgorithmType;
    public bool isReviving;
    public int[] reviveShapeIds = new int[3];
    public int[] reviveBlockColors = new int[3];

    /// <summary>How often he had gone on; older games don't say.</summary>
    public int? revivedCount;
}
