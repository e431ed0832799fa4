using System.Text.Json;
using Vorna;
using static MiniGame.BlockElimination.BlockEliminationDefine;

namespace MiniGame.BlockElimination;

/// <summary>A game of blocks: the board, the three shapes beneath it, the hits in a row, and the rules by which they change.</summary>
public sealed class BlockEliminationData : MiniGameData
{
    const int Slots = 3;

    static readonly JsonSerializerOptions format = new() { IncludeFields = true };

    ColorBlockGameConfig? config;
    int _comboCount;

    public BlockEliminationData()
    {
        ShapeNormalGroup = ShapeGeneratorNew.GenerateNormalShapes();
        ShapeReviveGroup = ShapeGeneratorNew.GenerateReviveShapes(ShapeNormalGroup);
        BlockEvaluation = new(this);
    }

    public override int GameType => MiniGameType;

    public GridMap Map { get; } = new(GridWidthCount, GridHeightCount);

    public ShapeGroup ShapeNormalGroup { get; }

    /// <summary>The same with the single block.</summary>
    public ShapeGroup ShapeReviveGroup { get; }

    /// <summary>The shapes to choose from; null where one was taken.</summary>
    public Shape?[] CurrentShapes { get; } = new Shape?[Slots];

    public int[] CurrentBlockColors { get; } = new int[Slots];

    /// <summary>The shape that hangs at the finger, −1 for none.</summary>
    public int CurrentDragShapeIdx { get; set; } = -1;

    /// <summary>How often shapes were drawn in this game.</summary>
    public int GenerateCount { get; private set; }

    /// <summary>The move that cleared something last, −1 before the first.</summary>
    public int LastEliminationIdx { get; private set; } = -1;

    /// <summary>It cleared more than one line.</summary>
    public bool LastComboMultiElimination { get; private set; }

    /// <summary>Makes it easier for whoever is in trouble, and harder for whoever is not.</summary>
    public BlockEliminationDynamicEvaluation BlockEvaluation { get; }

    /// <summary>Other shapes were drawn for whoever goes on, and wait for his answer.</summary>
    public bool IsReviving { get; private set; }

    public Shape?[] PendingReviveShapes { get; } = new Shape?[Slots];

    public int[] PendingReviveColors { get; } = new int[Slots];

    public bool IsShapeEmpty => CurrentShapes.All(static shape => shape == null);

    public int PlaceCount { get; private set; }

    public override int MoveCount => PlaceCount;

    // Prices

    public override bool HasConfig => config != null;

    public override int MaxShareCount => config?.shareMaxCount ?? 0;

    public override long ReviveDiamondCost => config?.goldReviveCost ?? 0;

    public void SetConfigData(ColorBlockGameConfig? data) => config = data;

    // Placing

    static bool IsOnBoard(int x, int y) => x is >= 0 and < GridWidthCount && y is >= 0 and < GridHeightCount;

    public bool CanPlaceShapeAtPosition(Shape shape, (int X, int Y) position)
    {
        foreach (var (x, y) in shape.blocks)
        {
            if (!IsOnBoard(position.X + x, position.Y - y) || Map.Grids[position.X + x, position.Y - y] != 0)
                return false;
        }
        return true;
    }

    public bool CanShapeFit(Shape shape)
    {
        for (var x = 0; x < GridWidthCount; x++)
        {
            for (var y = 0; y < GridHeightCount; y++)
            {
                if (CanPlaceShapeAtPosition(shape, (x, y)))
                    return true;
            }
        }
        return false;
    }

    void Write(Shape shape, (int X, int Y) position, int value)
    {
        foreach (var (x, y) in shape.blocks)
        {
            if (IsOnBoard(position.X + x, position.Y - y))
                Map.Grids[position.X + x, position.Y - y] = value;
        }
    }

    /// <summary>Tries a shape where it fits. <see cref="RemovePrePlaceBlock"/> takes it away again.</summary>
    public void PrePlaceBlock(Shape shape, (int X, int Y) position) => Write(shape, position, -1);

    public void RemovePrePlaceBlock(Shape shape, (int X, int Y) position) => Write(shape, position, 0);

    /// <summary>The full lines through a shape: (x, −1) for a column, (−1, y) for a row; null without any.</summary>
    public List<(int X, int Y)>? WhichBlockElimination(Shape shape, (int X, int Y) position)
    {
        List<(int X, int Y)>? lines = null;
        for (var x = Math.Max(0, position.X); x < Math.Min(GridWidthCount, position.X + (int)shape.raycastSize.X); x++)
        {
            if (IsFull(x, -1))
                (lines ??= []).Add((x, -1));
        }
        for (var y = Math.Max(0, position.Y); y < Math.Min(GridHeightCount, position.Y + (int)shape.raycastSize.Y); y++)
        {
            if (IsFull(-1, y))
                (lines ??= []).Add((-1, y));
        }
        return lines;
    }

    bool IsFull(int column, int row)
    {
        for (var i = 0; i < GridWidthCount; i++)
        {
            if (Map.Grids[column < 0 ? i : column, row < 0 ? i : row] == 0)
                return false;
        }
        return true;
    }

    /// <summary>Puts a shape down, and clears the lines that it has filled.</summary>
    List<(int X, int Y)>? PlaceShapeOnMap(Shape shape, (int X, int Y) position, int color)
    {
        BlockEvaluation.AddBlockCount(shape.blocks.Length);
        Write(shape, position, color);
        var lines = WhichBlockElimination(shape, position);
        foreach (var (column, row) in lines ?? [])
        {
            for (var i = 0; i < GridWidthCount; i++)
                Map.Grids[column < 0 ? i : column, row < 0 ? i : row] = 0;
        }
        if (lines != null)
            BlockEvaluation.SyncBlockCount();
        BlockEvaluation.AddEliminationRecord(lines?.Count ?? 0);
        BlockEvaluation.Record();
        BlockEvaluation.CalculateHoles();
        return lines;
    }

    // Points

    /// <summary>Hits follow each other while there are few moves between them.</summary>
    int AddCombo(int eliminatedLines)
    {
        if (PlaceCount - LastEliminationIdx <= ComboLimitNum)
            _comboCount += eliminatedLines;
        else
            (LastComboMultiElimination, _comboCount) = (false, eliminatedLines);
        LastEliminationIdx = PlaceCount;
        return _comboCount;
    }

    /// <summary>The lines of the hits in a row. Reading it notices when they have ended.</summary>
    public int ComboCount
    {
        get
        {
            if (PlaceCount - LastEliminationIdx > ComboLimitNum)
                (LastComboMultiElimination, _comboCount) = (false, 0);
            return _comboCount;
        }
    }

    /// <summary>What full lines bring: more after a move that has cleared several too.</summary>
    /// <param name="combo">With these lines.</param>
    int BonusOf(int lines, int combo) =>
        combo <= 1 ? 10 * lines
        : lines == 1 ? 10 * combo
        : combo * (lines - 1) * (LastComboMultiElimination ? 30 : 20);

    /// <summary>One move, with all that follows from it on the board.</summary>
    public BlockMove Place(int index, (int X, int Y) anchor)
    {
        var (shape, color) = (CurrentShapes[index]!, CurrentBlockColors[index]);
        PlaceCount++;
        CurrentShapes[index] = null;
        var lines = PlaceShapeOnMap(shape, anchor, color);
        var (score, combo, isMapClear) = (shape.blocks.Length, 0, false);
        if (lines != null)
        {
            combo = AddCombo(lines.Count);
            score += BonusOf(lines.Count, combo);
            LastComboMultiElimination = lines.Count > 1;
            isMapClear = Map.IsEmpty;
            if (isMapClear)
            {
                BlockEvaluation.SetLastClearIdx();
                score += 50 * combo;
            }
        }
        Score += score;
        var isShapeEmpty = IsShapeEmpty;
        return new(shape, color, anchor, lines, combo, score, isMapClear, isShapeEmpty, CheckGame(isShapeEmpty));
    }

    /// <summary>Whether the game can go on. After the last of three shapes the next ones come, also when nothing fits.</summary>
    bool CheckGame(bool isShapeEmpty)
    {
        if (!isShapeEmpty)
        {
            BlockEvaluation.PreEvaluation();
            return AnyCurrentShapeFits;
        }
        var fits = AnyNormalShapeFits;
        RandomNormalShapes();
        return fits;
    }

    // Shapes to choose from

    List<Shape> GetAllFitShapes(ShapeGroup group) => [.. group.Shapes.Where(CanShapeFit)];

    public bool AnyNormalShapeFits => ShapeNormalGroup.Shapes.Any(CanShapeFit);

    public bool AnyCurrentShapeFits => CurrentShapes.Any(shape => shape != null && CanShapeFit(shape));

    /// <summary>Fills a choice up to three, with what fits where anything does, and never with the same shape three times.</summary>
    public List<Shape> RandomNormalShapeLeft(List<Shape> chosen)
    {
        if (chosen.Count >= Slots)
            return chosen;
        var fitting = GetAllFitShapes(ShapeNormalGroup);
        IReadOnlyList<Shape> source = fitting.Count == 0 ? ShapeNormalGroup.Shapes : fitting;
        var first = chosen.ElementAtOrDefault(0) ?? ShapeGroup.RandomPickUp(Luck, source);
        var second = chosen.ElementAtOrDefault(1) ?? ShapeGroup.RandomPickUp(Luck, source);
        // Where only one fits, the third is any other.
        var others = source.Count == 1 && first == second && first == source[0] ? ShapeNormalGroup.Shapes : source;
        var third = ShapeGroup.RandomPickUp(Luck, others);
        while (first == second && third == first)
            third = ShapeGroup.RandomPickUp(Luck, others);
        return [first, second, third];
    }

    public void RandomNormalShapes()
    {
        GenerateCount++;
        var shapes = RandomNormalShapeLeft(BlockEvaluation.GetEvaluationShapes() ?? []);
        Fill(CurrentShapes, CurrentBlockColors, shapes);
    }

    void Fill(Shape?[] places, int[] colors, List<Shape> shapes)
    {
        var order = shapes.ToArray();
        Luck.Shuffle(order);
        for (var i = 0; i < Slots; i++)
            (places[i], colors[i]) = (order[i], Luck.Next((int)BlockColor.Red, (int)BlockColor.Green + 1));
    }

    /// <summary>The first game begins with one shape and its gap.</summary>
    public void AddGuidShape()
    {
        Array.Clear(CurrentShapes);
        (CurrentShapes[1], CurrentBlockColors[1]) = (ShapeNormalGroup.FindShapeById(18), (int)BlockColor.Blue);
    }

    // Going on after the end

    public void RandomReviveShapes()
    {
        IsReviving = true;
        GenerateCount++;
        var fitting = GetAllFitShapes(ShapeReviveGroup);
        IReadOnlyList<Shape> source = fitting.Count > 0 ? fitting : ShapeReviveGroup.Shapes;
        Fill(PendingReviveShapes, PendingReviveColors, [.. Enumerable.Range(0, Slots).Select(_ => ShapeGroup.RandomPickUp(Luck, source))]);
    }

    public void ApplyReviveShapes()
    {
        PendingReviveShapes.CopyTo(CurrentShapes, 0);
        PendingReviveColors.CopyTo(CurrentBlockColors, 0);
        ClearReviveState();
    }

    public void ClearReviveState()
    {
        Array.Clear(PendingReviveShapes);
        Array.Clear(PendingReviveColors);
        IsReviving = false;
    }

    // A game begins, ends and is saved

    public override void ClearData()
    {
        base.ClearData();
        ClearReviveState();
        Array.Clear(CurrentShapes);
        Array.Clear(Map.Grids);
        (GenerateCount, _comboCount, CurrentDragShapeIdx, PlaceCount, LastEliminationIdx, LastComboMultiElimination) = (0, 0, -1, 0, -1, false);
        BlockEvaluation.Clear();
    }

    public void SetServerData(StartMiniGameResp reply)
    {
        SetServerData(reply, reply.colorBlockGameData?.maxScore ?? 0, reply.colorBlockGameData?.shareCount ?? 0);
        if (reply.gameContend is not { Length: > 0 } saved)
            return;
        LoadData(JsonSerializer.Deserialize<BlockEliminationSaveData>(Utils.DecompressToString(saved), format) ?? throw new FormatException("nothing was saved"));
        if (IsShapeEmpty && !IsReviving)
            RandomNormalShapes();
    }

    public byte[] SaveData()
    {
        var save = new BlockEliminationSaveData
        {
            mapData = [.. Enumerable.Range(0, GridWidthCount).Select(x => Enumerable.Range(0, GridHeightCount).Select(y => Map.Grids[x, y]).ToArray())],
            currentShapeIds = IdsOf(CurrentShapes),
            currentBlockColors = CurrentBlockColors,
            placeCount = PlaceCount,
            comboCount = _comboCount,
            lastComboMultiElimination = LastComboMultiElimination,
            lastEliminationIdx = LastEliminationIdx,
            score = Score,
            generateCount = (uint)GenerateCount,
            isReviving = IsReviving,
            revivedCount = RevivedCount,
        };
        if (IsReviving)
            (save.reviveShapeIds, save.reviveBlockColors) = (IdsOf(PendingReviveShapes), PendingReviveColors);
        BlockEvaluation.SaveData(save);
        return Utils.CompressToBytes(JsonSerializer.Serialize(save, format));
    }

    static int[] IdsOf(Shape?[] shapes) => [.. shapes.Select(static shape => shape?.id ?? -1)];

    /// <summary>Nothing is taken over before all of it is known to make sense.</summary>
    void LoadData(BlockEliminationSaveData save)
    {
        if (save.mapData.Length != GridWidthCount || save.mapData.Any(static column => column.Length != GridHeightCount || column.Any(static cell => cell is < 0 or > (int)BlockColor.Green))
            || new[] { save.currentShapeIds, save.currentBlockColors, save.reviveShapeIds, save.reviveBlockColors }.Any(static list => list.Length != Slots)
            || save.currentBlockColors.Concat(save.reviveBlockColors).Any(static color => color is < 0 or > (int)BlockColor.Green))
            throw new FormatException("no such board");
        for (var x = 0; x < GridWidthCount; x++)
        {
            for (var y = 0; y < GridHeightCount; y++)
                Map.Grids[x, y] = save.mapData[x][y];
        }
        Take(save.currentShapeIds, save.currentBlockColors, CurrentShapes, CurrentBlockColors);
        (PlaceCount, _comboCount, LastEliminationIdx, LastComboMultiElimination) = (save.placeCount, save.comboCount, save.lastEliminationIdx, save.lastComboMultiElimination);
        (Score, GenerateCount) = (save.score, (int)save.generateCount);
        BlockEvaluation.LoadData(save);
        if (!save.isReviving)
            return;
        IsReviving = true;
        Take(save.reviveShapeIds, save.reviveBlockColors, PendingReviveShapes, PendingReviveColors);
        if (PendingReviveShapes.All(static shape => shape == null))
            ClearReviveState();
        // He had paid to go on and left before the answer came.
        else if (RevivedCount > save.revivedCount)
            ApplyReviveShapes();
    }

    void Take(int[] ids, int[] colors, Shape?[] shapes, int[] shownColors)
    {
        for (var i = 0; i < Slots; i++)
            (shapes[i], shownColors[i]) = (ShapeReviveGroup.FindShapeById(ids[i]), Math.Max(colors[i], (int)BlockColor.Red));
    }
}
