using System.Globalization;
using System.Numerics;
using Common;
using MiniGame;
using MiniGame.BlockElimination;
using Vorna.Engine;
using static MiniGame.BlockElimination.BlockEliminationDefine;

namespace Vorna;

/// <summary>The game of blocks: shapes are dragged onto the board, and full lines burst. What is played is decided by <see cref="BlockEliminationController"/>.</summary>
public sealed class UIBlockElimination : MainUIBase
{
    const float MusicFade = 0.5f, LineTime = 0.7f, ComboTime = 1.2f, ClearTime = 2.3f, Flash = 0.5f, BeamTime = 0.1f;
    const float ShakeDuration = 0.3f, ShakeStrength = 16;
    const int Shakes = 6;

    /// <summary>The number of hits is still there when the praise for them comes.</summary>
    const float AbovePraise = 110;

    static readonly int[] praiseFrom = [30, 70, 120];
    static readonly Vector2 comboRoom = new(300, 90);

    /// <summary>From so many hits in a row on the heart has another colour.</summary>
    static readonly (int Combo, string Picture)[] hearts = [(4, "heart-blue"), (6, "heart-rose"), (8, "heart-yellow"), (10, "heart-colours")];

    [Bind] readonly Node board = null!;
    [Bind] readonly Node map = null!;
    [Bind("map/cells")] readonly Node cells = null!;
    [Bind("map/flashes")] readonly Node flashes = null!;
    [Bind("map/lines")] readonly Node lines = null!;
    [Bind("map/ghost")] readonly ShapeWidget ghost = null!;
    [Bind("map/bursts")] readonly Node bursts = null!;
    [Bind("map/words")] readonly Node words = null!;
    [Bind("map/burst")] readonly Node burst = null!;
    [Bind("map/combo")] readonly Node combo = null!;
    [Bind("map/addScore")] readonly BlockEliminationAddScoreWidget addScoreWidget = null!;
    [Bind("map/praise")] readonly EvaluationWidget evaluationWidget = null!;
    [Bind("slots/*")] readonly ShapeSlot[] slots = null!;
    [Bind] readonly ScrollText txtScore = null!;
    [Bind] readonly Text txtHistoryHighScore = null!;
    [Bind] readonly Image heart = null!;
    [Bind] readonly Button btnSetting = null!;
    [Bind] readonly Button btnRank = null!;
    [Bind] readonly SimpleVideoPlayer clear = null!;
    [Bind] readonly Node rtGuide = null!;

    readonly Image[,] blocks = new Image[GridWidthCount, GridHeightCount];

    BlockEliminationController controller = null!;
    EffectController<BlockEliminationPool> burstEffects = null!, comboEffects = null!;
    Vector2 boardPlace;
    int heartColorIndex = -1;

    static BlockEliminationLogic Logic => BlockEliminationLogic.Inst;

    static BlockEliminationData Data => Logic.LogicData;

    protected override void InitComponent()
    {
        controller = new(this);
        Bind(btnSetting, static () => UIManager.Inst.ShowUIForms(UIDataMgr.UIBlockEliminationSetting));
        Bind(btnRank, static () => UIManager.Inst.ShowUIForms(UIDataMgr.UIBlockEliminationRank, Logic));
        boardPlace = board.AnchoredPosition;
        burstEffects = new(burst, bursts, this, LineTime);
        comboEffects = new(combo, words, this, ComboTime);
        for (var x = 0; x < GridWidthCount; x++)
        {
            for (var y = 0; y < GridHeightCount; y++)
            {
                var cell = x + y == 0 ? cells[0] : cells[0].Copy(cells);
                cell.AnchoredPosition = GridMap.AnchorIdxPos2MapPos((x, y));
                blocks[x, y] = cell.GetComponent<Image>()!;
            }
        }
        foreach (var (idx, slot) in slots.Index())
        {
            slot.MayDrag = () => Logic.IsInGame && controller.CurState == MiniGameState.Playing && !slots.Any(static other => other.IsDragging);
            slot.BeginDrag = place => controller.OnShaperWidgetBeginDrag(map.WorldToLocal(place), idx);
            slot.Drag = place => controller.OnShapeWidgetDrag(map.WorldToLocal(place), idx);
            slot.EndDrag = place => controller.OnShapeWidgetEndDrag(map.WorldToLocal(place), idx);
        }
    }

    protected override void RegisterEvents()
    {
        Hear<StartMiniGameResp>(MessageTypeV2.MiniGameStart, OnStarted);
        Hear<GameHall.LoginResponse>(EventEnum.HallLoginSuccess, static _ => Logic.AskForStart());
        Hear<EndMiniGameResp>(MessageTypeV2.MiniGameEnd, OnEnded);
    }

    public override void Display()
    {
        base.Display();
        InitAll();
        Logic.StartGame(controller);
        MusicManager.Inst.FadeOutMusic(MusicFade);
    }

    protected override void RedisplayOnce()
    {
        MusicManager.Inst.FadeOutMusic(MusicFade);
        // The last move was not shown to its end.
        txtScore.SetTargetDirectly(Data.Score);
        HideWords();
        // The game can have come while another page lay over the window.
        if (controller.CurState == MiniGameState.WaitingStart && Data.RoomId != 0
            || controller.CurState == MiniGameState.WaitingRevive && !UIManager.Inst.ExistUI(UIDataMgr.UIBlockEliminationRevive))
            Begin();
        else if (controller.CurState == MiniGameState.WaitingFinish)
            controller.GameOver(false);
        controller.BringResultBack();
    }

    protected override void BeforeHide() => MusicManager.Inst.CancelMusicFade();

    protected override void BeforeClose()
    {
        Logic.EndGame();
        ClearObject();
        SceneNodePoolManager.Inst.ClearPool<BlockEliminationPool>();
    }

    protected override void BeforeDestroy() => controller.Dispose();

    protected override void OnQuit() => Logic.SaveOnTheWay();

    protected override void OnUpdate()
    {
        burstEffects.Update();
        comboEffects.Update();
        controller.OnUpdate(Clock.FrameTime);
    }

    // A game begins

    public void InitAll()
    {
        StopRoutines();
        CancelScheduled();
        ClearObject();
        ShowHeartEffect(0);
        txtScore.SetTargetDirectly(0);
        heart.Node.Parent!.SetActive(false);
        board.KillTweens();
        board.AnchoredPosition = boardPlace;
        foreach (var slot in slots)
            slot.Widget.Load(null, 0);
    }

    void ClearObject()
    {
        HidePreview();
        burstEffects.ClearAllEffects();
        HideWords();
        clear.Node.Parent!.SetActive(false);
        flashes.ShowRows(Array.Empty<int>(), static (_, _) => { });
        foreach (var block in blocks)
            block.Node.SetActive(false);
    }

    void HideWords()
    {
        comboEffects.ClearAllEffects();
        addScoreWidget.Hide();
        evaluationWidget.Hide();
    }

    void OnStarted(StartMiniGameResp reply)
    {
        if (reply.gameType != MiniGameType || reply.operateResult != OperateResult.Success || !Logic.IsInGame)
            return;
        Begin();
    }

    void Begin()
    {
        txtHistoryHighScore.Content = Data.HighScore.ToString("N0", CultureInfo.InvariantCulture);
        txtScore.SetTargetDirectly(Data.Score);
        ShowHeartEffect(Data.ComboCount);
        WindowMotion.Show(heart.Node.Parent!, true);
        if (controller.CurState == MiniGameState.WaitingStart)
            controller.SetState(MiniGameState.Playing);
        else if (controller.CurState != MiniGameState.WaitingRevive)
            return;
        ShowGame();
        if (controller.CurState == MiniGameState.WaitingRevive)
            UIManager.Inst.ShowUIForms(UIDataMgr.UIBlockEliminationRevive);
        else if (!Data.AnyCurrentShapeFits)
            controller.GameOver(false);
    }

    void ShowGame()
    {
        if (!TutorialController.Inst.IsTutorialFinish(TutorialEnum.BlockElimination) && !rtGuide.ActiveSelf)
        {
            var guide = SceneNodeAgent.Instantiate(rtGuide, "Blueprints/UI/BlockElimination/UIBlockEliminationGuide", Node);
            WindowMotion.Show(rtGuide, true, guide?.Find("Panel"));
        }
        for (var x = 0; x < GridWidthCount; x++)
        {
            for (var y = 0; y < GridHeightCount; y++)
                Show((x, y), Data.Map.Grids[x, y]);
        }
        SyncShapeSelector();
    }

    void OnEnded(EndMiniGameResp reply)
    {
        if (reply.operateResult == OperateResult.Success)
            controller.OnGameEndRes(reply);
    }

    // What the controller has shown. Places are counted in cells from the board's upper left corner.

    void Show((int X, int Y) cell, int color)
    {
        var block = blocks[cell.X, cell.Y];
        block.Node.SetActive(color != 0);
        if (color != 0)
            block.Sprite = ShapeWidget.PictureOf(color);
    }

    static Vector2 PlaceIn(Node board, Vector2 cell) => board.Rect.Min + new Vector2(cell.X * BlockWidth, board.Rect.Height - cell.Y * BlockHeight);

    public void SyncShapeSelector()
    {
        for (var idx = 0; idx < slots.Length; idx++)
        {
            slots[idx].Widget.Load(Data.CurrentShapes[idx], Data.CurrentBlockColors[idx]);
            if (Data.CurrentShapes[idx] != null)
                slots[idx].Fill();
        }
    }

    public void ResetSlotWidget(int idx) => slots[idx].ResetWidget();

    public void RemoveShapeWidget(int idx) => slots[idx].Widget.Load(null, 0);

    public void ShowCurrentIndicateShapeWidget(Shape shape, int color, (int X, int Y) anchor)
    {
        ghost.Load(shape, color);
        ghost.Node.AnchoredPosition = GridMap.AnchorIdxPos2MapPos(anchor) + shape.handlePos * BlockSize;
    }

    /// <summary>Lines that would burst shine.</summary>
    public void ShowEliminationPreview(List<(int X, int Y)> eliminationList) => lines.ShowRows(eliminationList, static (line, place) =>
    {
        const float edge = 4;
        var isRow = place.X < 0;
        line.SizeDelta = new Vector2(isRow ? BlockWidth * GridWidthCount : BlockWidth, isRow ? BlockHeight : BlockHeight * GridHeightCount) + new Vector2(edge * 2);
        line.AnchoredPosition = GridMap.AnchorIdxPos2MapPos((Math.Max(place.X, 0), Math.Max(place.Y, 0))) + new Vector2(-edge, edge);
    });

    public void HidePreview()
    {
        ghost.Load(null, 0);
        lines.ShowRows(Array.Empty<int>(), static (_, _) => { });
    }

    /// <summary>What was just put down flashes.</summary>
    public void AddShapeToMap(Shape shape, (int X, int Y) gridPos, int color)
    {
        foreach (var (x, y) in shape.blocks)
            Show((gridPos.X + x, gridPos.Y - y), color);
        flashes.ShowRows(shape.blocks, (flash, block) =>
        {
            flash.AnchoredPosition = GridMap.AnchorIdxPos2MapPos((gridPos.X + block.X, gridPos.Y - block.Y));
            var light = flash.GetComponent<Image>()!;
            flash.KillTweens();
            Tweens.Value(1, 0, Flash, alpha => light.Alpha = alpha).On(flash).Then(() => flash.SetActive(false));
        });
    }

    /// <summary>The blocks are there until the beam covers them.</summary>
    /// <param name="column">−1 for a row.</param>
    /// <param name="row">−1 for a column.</param>
    public void ClearLine(int column, int row)
    {
        After(BeamTime, () =>
        {
            for (var i = 0; i < GridWidthCount; i++)
            {
                var cell = (X: column < 0 ? i : column, Y: row < 0 ? i : row);
                Show(cell, Data.Map.Grids[cell.X, cell.Y]);
            }
        });
        if (burstEffects.PlayEffect() is not { } effect)
            return;
        effect.Angle = row < 0 ? 90 : 0;
        effect.Scale = Vector2.One;
        effect.LocalPosition = PlaceIn(bursts, row < 0 ? new(column + 0.5f, GridHeightCount / 2f) : new(GridWidthCount / 2f, row + 0.5f));
        effect.GetComponent<SimpleVideoPlayer>()!.OnOpenVideoFile("Effects/lines");
    }

    public void ShowComboEffect(int count, Vector2 cell)
    {
        comboEffects.MakeWay();
        if (comboEffects.PlayEffect() is { } effect)
        {
            var number = effect.GetComponent<Text>()!;
            number.Content = TextFormat.Fill(LocalizationManager.GetLocalizationData("puzzle_combo"), count);
            effect.SizeDelta = number.PreferredSize;
            effect.LocalPosition = PlaceIn(bursts, cell) + new Vector2(0, AbovePraise);
            effect.Scale = PoppingWidget.Largest;
            effect.ClampToParent();
            var place = map.WorldToLocal(effect.Position);
            addScoreWidget.MakeWay(place, comboRoom);
            evaluationWidget.MakeWay(place, comboRoom);
            effect.Scale = default;
            effect.ScaleTo(1, 0.3f).With(Eases.OutBack);
            effect.ScaleTo(0, 0.25f).After(ComboTime - 0.3f);
        }
        if (count < ShakeThreshold)
            return;
        board.KillTweens();
        Tweens.Value(1, 0, ShakeDuration, left => board.AnchoredPosition = boardPlace + new Vector2(MathF.Sin(left * Shakes * MathF.Tau), MathF.Cos(left * Shakes * MathF.PI)) * left * ShakeStrength)
            .On(board).Then(() => board.AnchoredPosition = boardPlace);
    }

    /// <summary>Says where the points go.</summary>
    public Vector2 ShowEvaluation(int score, Vector2 cell)
    {
        var place = PlaceIn(map, cell);
        var points = evaluationWidget.Show(score, place, praiseFrom);
        if (points != place)
            addScoreWidget.MakeWay(place, comboRoom);
        return points;
    }

    public void AddScore(int score, Vector2 place)
    {
        txtScore.SetTargetDynamic(Data.Score, true);
        // They come late in a row of hits, and the next one can be counted there.
        if (comboEffects.Near(words.WorldToLocal(map.LocalToWorld(place)), comboRoom) is { } number)
            place.Y = map.WorldToLocal(number.Position).Y - AbovePraise;
        addScoreWidget.ShowAddScore(score, place);
    }

    /// <summary>The longer a row of hits, the warmer the heart, and the faster it beats.</summary>
    public void ShowHeartEffect(int count)
    {
        var index = Array.FindLastIndex(hearts, heart => count >= heart.Combo);
        if (index == heartColorIndex)
            return;
        heartColorIndex = index;
        heart.Sprite = Pictures.Load($"Textures/Look/{(index < 0 ? "heart" : hearts[index].Picture)}");
        heart.Node.KillTweens();
        heart.Node.Scale = Vector2.One;
        if (index >= 0)
            heart.Node.ScaleTo(1.08f + index * 0.03f, 0.45f - index * 0.07f).With(Eases.InOutSine).Repeat(-1, backAndForth: true);
    }

    public void ShowAllClearEffect()
    {
        clear.Node.Parent!.SetActive(true);
        clear.OnOpenVideoFile("Effects/board-clear");
        After(ClearTime, EndClear);
    }

    void EndClear() => clear.Node.Parent!.SetActive(false);
}
