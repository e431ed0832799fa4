using static MiniGame.BlockElimination.BlockEliminationDefine;

namespace MiniGame.BlockElimination;

/// <summary>How the director finds the player. The numbers are saved.</summary>
public enum BlockEliminationDynamicControlType
{
    None = -1,

    /// <summary>He does well and gets something harder.</summary>
    Challenge = 0,
    Normal = 1,

    /// <summary>He is in trouble and gets help.</summary>
    Exciting = 2,
}

/// <summary>
/// Looks after each move how full the board is and how the player does, and now and then chooses shapes for him that help or hinder, so that weak games
/// last longer and strong ones come to an end. How it finds them stands in the other half.
/// </summary>
public sealed partial class BlockEliminationDynamicEvaluation(BlockEliminationData data)
{
    const int Kept = 3, Never = int.MinValue;
    const int FullBoard = 50, FirstTray = 6, PauseOfHelp = 5, MostInARow = 2;
    const string NoAlgorithm = "None";
    const double WeightOfPressure = 0.75, WeightOfEmotion = 0.25;

    /// <summary>From which tray on so many moves lie between two that hinder.</summary>
    static readonly (int Tray, int Moves)[] hinderingPauses = [(6, 8), (10, 7), (15, 6), (22, 5), (28, 4), (34, 3)];

    static readonly int[] longHoleScores = [0, 5, 10, 10, 10, 10], holeScores = [0, 5, 10, 10, 10, 10, 10, 10];
    static readonly int[] eliminationScores = [1, 2, 4, 8, 15], noEliminateScores = [-3, -10, -25, -50];
    static readonly (int Combo, int Score)[] comboScores = [(10, 3), (30, 6), (60, 10), (100, 15), (150, 25)];

    readonly List<int> _blockCountRecords = [], _eliminationRecords = [];

    /// <summary>The empty parts of the board, as they were after the last move.</summary>
    readonly List<List<(int X, int Y)>> _holeRegions = [];

    int _blockCount, _lastClearIdx = Never, _lastPositiveIdx, _lastNegativeIdx, _continuePositiveCount, _continueNegativeCount, _longHoleCount;
    BlockEliminationDynamicControlType _lastPreAlgorithmType = BlockEliminationDynamicControlType.None;

    Random Luck => data.Luck;

    /// <summary>Chance alone decides, as to measure what the director does.</summary>
    public bool IsIdle { get; set; }

    // What happens on the board

    public void AddBlockCount(int count) => _blockCount = Math.Max(0, _blockCount + count);

    public void SyncBlockCount() => _blockCount = data.Map.Grids.Cast<int>().Count(static cell => cell != 0);

    public void AddEliminationRecord(int count) => Add(_eliminationRecords, count);

    public void Record() => Add(_blockCountRecords, _blockCount);

    static void Add(List<int> records, int value)
    {
        if (records.Count == Kept)
            records.RemoveAt(0);
        records.Add(value);
    }

    public void SetLastClearIdx() => _lastClearIdx = data.PlaceCount;

    /// <summary>Finds the empty parts. The box that tells long ones goes on growing from one to the next.</summary>
    public void CalculateHoles()
    {
        _holeRegions.Clear();
        _longHoleCount = 0;
        var seen = new bool[GridWidthCount, GridHeightCount];
        var (minX, minY, maxX, maxY) = (int.MaxValue, int.MaxValue, -1, -1);
        for (var x = 0; x < GridWidthCount; x++)
        {
            for (var y = 0; y < GridHeightCount; y++)
            {
                if (seen[x, y] || data.Map.Grids[x, y] != 0)
                    continue;
                var region = new List<(int X, int Y)>();
                Fill(x, y, region);
                _holeRegions.Add(region);
                if (maxX - minX > 2 && minY == maxY || maxY - minY > 2 && minX == maxX)
                    _longHoleCount++;
            }
        }

        void Fill(int x, int y, List<(int X, int Y)> region)
        {
            if (x is < 0 or >= GridWidthCount || y is < 0 or >= GridHeightCount || seen[x, y] || data.Map.Grids[x, y] != 0)
                return;
            seen[x, y] = true;
            (minX, minY, maxX, maxY) = (Math.Min(minX, x), Math.Min(minY, y), Math.Max(maxX, x), Math.Max(maxY, y));
            region.Add((x, y));
            Fill(x + 1, y, region);
            Fill(x - 1, y, region);
            Fill(x, y + 1, region);
            Fill(x, y - 1, region);
        }
    }

    // What the director thinks of it, in points of 100

    /// <summary>Fuller with each of the last moves, and how full.</summary>
    int CalBlockCountScore()
    {
        var isKnown = _blockCountRecords.Count == Kept;
        var trend = (isKnown && _blockCountRecords[1] > _blockCountRecords[0], isKnown && _blockCountRecords[2] > _blockCountRecords[1]) switch
        {
            (true, true) => 20,
            (true, false) => 15,
            (false, true) => 10,
            _ => 0,
        };
        return trend + _blockCount * FullBoard / (GridWidthCount * GridHeightCount);
    }

    int CalHoleScore()
    {
        var holes = _holeRegions.Count;
        return longHoleScores[Math.Min(_longHoleCount, longHoleScores.Length - 1)] + Math.Min(holes * 10 / 4, 10) + holeScores[Math.Clamp(holes, 1, holeScores.Length) - 1];
    }

    int CalPressureScore()
    {
        var (blocks, holes) = (CalBlockCountScore(), CalHoleScore());
        LastPressureScoreStr = $"blockCountScore:{blocks}, holeScore:{holes}";
        return blocks + holes;
    }

    int CalEliminationScore()
    {
        var lines = _eliminationRecords.Count == 0 ? 0 : _eliminationRecords.Max();
        return lines < 2 ? 0 : eliminationScores[Math.Min(lines - 2, eliminationScores.Length - 1)];
    }

    static int CalComboScore(int combo) => comboScores.LastOrDefault(step => combo >= step.Combo).Score;

    int CalClearScore() => _lastClearIdx != Never && data.PlaceCount <= _lastClearIdx + 3 ? 10 : 0;

    int CalNoEliminateScore() => data.PlaceCount - data.LastEliminationIdx is > 0 and var since ? noEliminateScores[Math.Min(since, noEliminateScores.Length) - 1] : 0;

    int CalEmotionScore()
    {
        var (lines, combo, clear, waiting) = (CalEliminationScore(), CalComboScore(data.ComboCount), CalClearScore(), CalNoEliminateScore());
        LastEmotionScoreStr = $"eliminationScore:{lines}, comboScore:{combo}, clearScore:{clear}, noEliminateScore:{waiting}";
        return 50 + lines + combo + clear + waiting;
    }

    int CalTotalScore()
    {
        var (pressure, emotion) = (CalPressureScore(), CalEmotionScore());
        var total = (int)(pressure * WeightOfPressure + (100 - emotion) * WeightOfEmotion);
        LastTotalScoreStr = $"pressureScore:{pressure}, emotionScore:{emotion}, totalScore:{total}";
        return total;
    }

    public BlockEliminationDynamicControlType CalDynamicEvaluationScore() => LastAlgorithmType = CalTotalScore() switch
    {
        <= 30 => BlockEliminationDynamicControlType.Challenge,
        <= 70 => BlockEliminationDynamicControlType.Normal,
        _ => BlockEliminationDynamicControlType.Exciting,
    };

    // What it has thought last, for whoever looks into it

    public string LastPressureScoreStr { get; private set; } = "";

    public string LastEmotionScoreStr { get; private set; } = "";

    public string LastTotalScoreStr { get; private set; } = "";

    public BlockEliminationDynamicControlType LastAlgorithmType { get; private set; } = BlockEliminationDynamicControlType.None;

    /// <summary>The way to help or to hinder that was tried last.</summary>
    public string LastSpecificAlgorithmName { get; private set; } = NoAlgorithm;

    /// <summary>Moves since it last helped, and since it last hindered.</summary>
    public int PositiveNoTriggerCount => data.PlaceCount - _lastPositiveIdx;

    public int NegativeNoTriggerCount => data.PlaceCount - _lastNegativeIdx;

    public int ContinuePositiveCount => _continuePositiveCount;

    public int ContinueNegativeCount => _continueNegativeCount;

    void ForgetDiagnostics() => (LastPressureScoreStr, LastEmotionScoreStr, LastTotalScoreStr, LastSpecificAlgorithmName) = ("", "", "", NoAlgorithm);

    bool MayHinder
    {
        get
        {
            var pause = hinderingPauses.LastOrDefault(step => data.GenerateCount >= step.Tray).Moves;
            return NegativeNoTriggerCount >= pause || Luck.NextDouble() <= 1.0 / pause;
        }
    }

    bool MayHelp => PositiveNoTriggerCount >= PauseOfHelp || Luck.NextDouble() <= 1.0 / PauseOfHelp;

    // What it does

    /// <summary>Shapes for the next tray, or null when chance alone decides.</summary>
    public List<Shape>? GetEvaluationShapes()
    {
        ForgetDiagnostics();
        LastAlgorithmType = BlockEliminationDynamicControlType.None;
        var before = _lastPreAlgorithmType;
        _lastPreAlgorithmType = BlockEliminationDynamicControlType.None;
        if (data.GenerateCount < FirstTray || IsIdle)
            return null;
        var type = CalDynamicEvaluationScore();
        if (type == BlockEliminationDynamicControlType.Challenge && MayHinder)
        {
            if (_continueNegativeCount < MostInARow)
                return Hinder();
            _continueNegativeCount = 0;
        }
        else if (type == BlockEliminationDynamicControlType.Exciting && MayHelp)
        {
            if (_continuePositiveCount < MostInARow)
                return Help();
            _continuePositiveCount = 0;
        }
        if (before == BlockEliminationDynamicControlType.Challenge)
            return Hinder();
        if (before == BlockEliminationDynamicControlType.Exciting)
            return Help();
        (_continuePositiveCount, _continueNegativeCount) = (0, 0);
        return null;
    }

    List<Shape> Hinder()
    {
        (_lastNegativeIdx, _continuePositiveCount, _continueNegativeCount) = (data.PlaceCount, 0, _continueNegativeCount + 1);
        return ProcessChooseNegativeAlgorithm();
    }

    List<Shape> Help()
    {
        (_lastPositiveIdx, _continuePositiveCount, _continueNegativeCount) = (data.PlaceCount, _continuePositiveCount + 1, 0);
        return ProcessChoosePositiveAlgorithm();
    }

    /// <summary>Remembers between two trays what the next one should be like.</summary>
    public void PreEvaluation()
    {
        ForgetDiagnostics();
        if (data.GenerateCount < FirstTray)
            return;
        var type = CalDynamicEvaluationScore();
        if (type == BlockEliminationDynamicControlType.Challenge && MayHinder && _continueNegativeCount < MostInARow
            || type == BlockEliminationDynamicControlType.Exciting && MayHelp && _continuePositiveCount < MostInARow)
            _lastPreAlgorithmType = type;
    }

    // A game begins and is saved

    public void Clear()
    {
        _blockCountRecords.Clear();
        _eliminationRecords.Clear();
        _holeRegions.Clear();
        (_blockCount, _lastClearIdx, _lastPositiveIdx, _lastNegativeIdx, _continuePositiveCount, _continueNegativeCount, _longHoleCount) = (0, Never, 0, 0, 0, 0, 0);
        (_lastPreAlgorithmType, LastAlgorithmType) = (BlockEliminationDynamicControlType.None, BlockEliminationDynamicControlType.None);
    }

    public void SaveData(BlockEliminationSaveData save)
    {
        (save.blockCount, save.blockCountRecords, save.eliminationRecords, save.lastClearIdx) = (_blockCount, _blockCountRecords, _eliminationRecords, _lastClearIdx);
        (save.lastPositiveIdx, save.lastNegativeIdx) = (_lastPositiveIdx, _lastNegativeIdx);
        (save.continuePositiveCount, save.continueNegativeCount, save.lastPreAlgorithmType) = (_continuePositiveCount, _continueNegativeCount, (int)_lastPreAlgorithmType);
    }

    public void LoadData(BlockEliminationSaveData save)
    {
        Clear();
        _blockCountRecords.AddRange((save.blockCountRecords ?? []).TakeLast(Kept));
        _eliminationRecords.AddRange((save.eliminationRecords ?? []).TakeLast(Kept));
        (_blockCount, _lastClearIdx) = (save.blockCount, save.lastClearIdx);
        // A game from before these were kept: as far back as possible, without the difference running over.
        (_lastPositiveIdx, _lastNegativeIdx) = (Math.Max(save.lastPositiveIdx, 0), Math.Max(save.lastNegativeIdx, 0));
        (_continuePositiveCount, _continueNegativeCount) = (save.continuePositiveCount, save.continueNegativeCount);
        _lastPreAlgorithmType = (BlockEliminationDynamicControlType)save.lastPreAlgorithmType;
    }
}
