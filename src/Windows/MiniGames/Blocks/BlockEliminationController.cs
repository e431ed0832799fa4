using System.Collections;
using System.Numerics;
using MiniGame;
using MiniGame.BlockElimination;
using Vorna.Engine;

namespace Vorna;

/// <summary>Turns the player's drags into moves on the board, and has the window show what comes of them.</summary>
public sealed class BlockEliminationController(UIBlockElimination ui) : MiniGameController(BlockEliminationLogic.Inst)
{
    /// <summary>So many cells beside a place that fits a shape still snaps in.</summary>
    const float Near = 0.8f;

    const float Combo = 0.5f, Clear = 0.8f, LastShape = 1;

    static readonly (int X, int Y) nowhere = (-100, -100);

    (int X, int Y) _lastGridPos = nowhere;

    static BlockEliminationData Data => BlockEliminationLogic.Inst.LogicData;

    public override void ResetData()
    {
        base.ResetData();
        _lastGridPos = nowhere;
    }

    // A shape at the finger

    public void OnShaperWidgetBeginDrag(Vector2 mapPos, int idx)
    {
        Data.CurrentDragShapeIdx = idx;
        _lastGridPos = nowhere;
        OnShapeWidgetDrag(mapPos, idx);
    }

    /// <summary>Shows where the shape would fall, and what it would clear.</summary>
    public void OnShapeWidgetDrag(Vector2 mapPos, int idx)
    {
        var shape = Data.CurrentShapes[idx]!;
        var anchor = Snap(mapPos, shape);
        if (anchor == _lastGridPos)
            return;
        _lastGridPos = anchor;
        ui.HidePreview();
        if (anchor == nowhere)
            return;
        ui.ShowCurrentIndicateShapeWidget(shape, Data.CurrentBlockColors[idx], anchor);
        Data.PrePlaceBlock(shape, anchor);
        var lines = Data.WhichBlockElimination(shape, anchor);
        Data.RemovePrePlaceBlock(shape, anchor);
        if (lines != null)
            ui.ShowEliminationPreview(lines);
    }

    /// <summary>The cell under the shape, or a free place right beside it.</summary>
    static (int X, int Y) Snap(Vector2 mapPos, Shape shape)
    {
        var exact = GridMap.MapPos2AnchorIdxPos(mapPos, shape);
        if (Data.CanPlaceShapeAtPosition(shape, exact))
            return exact;
        var corner = (mapPos - shape.handlePos * BlockEliminationDefine.BlockSize) / BlockEliminationDefine.BlockSize * new Vector2(1, -1);
        var (best, way) = (nowhere, Near);
        for (var x = exact.X - 1; x <= exact.X + 1; x++)
        {
            for (var y = exact.Y - 1; y <= exact.Y + 1; y++)
            {
                var distance = Vector2.Distance(corner, new Vector2(x, y));
                if (distance < way && Data.CanPlaceShapeAtPosition(shape, (x, y)))
                    (best, way) = ((x, y), distance);
            }
        }
        return best;
    }

    public void OnShapeWidgetEndDrag(Vector2 mapPos, int idx)
    {
        Data.CurrentDragShapeIdx = -1;
        ui.HidePreview();
        var anchor = CurState == MiniGameState.Playing ? Snap(mapPos, Data.CurrentShapes[idx]!) : nowhere;
        _lastGridPos = nowhere;
        if (anchor == nowhere)
        {
            ui.ResetSlotWidget(idx);
            return;
        }
        MusicManager.Inst.PlaySoundCleverly(SoundDefine.EliminationPlace);
        ui.StartRoutine(CoPlayElimination(idx, anchor));
    }

    // A move

    /// <summary>The board has changed at once. What is waited for is only what the player sees of it.</summary>
    IEnumerator CoPlayElimination(int idx, (int X, int Y) gridPos)
    {
        var move = Data.Place(idx, gridPos);
        ui.RemoveShapeWidget(idx);
        ui.AddShapeToMap(move.Shape, gridPos, move.Color);
        var showPos = move.Lines == null ? new Vector2(gridPos.X + move.Shape.raycastSize.X / 2, gridPos.Y - 1) : move.Shape.GetShowPos(gridPos);
        if (move.Lines != null)
        {
            MusicManager.Inst.PlayRising(SoundDefine.EliminationBlockElimination, move.Combo - 1);
            if (move.Combo > 1)
                ui.ShowComboEffect(move.Combo, showPos);
            foreach (var (column, row) in move.Lines)
                ui.ClearLine(column, row);
        }
        ui.ShowHeartEffect(Data.ComboCount);
        if (move.IsShapeEmpty)
            ui.SyncShapeSelector();
        if (!move.CanGoOn)
            SetState(MiniGameState.WaitingFinish);
        BlockEliminationLogic.Inst.SaveOnTheWay();
        // In a row of hits each move is seen before its points are, whether it clears something or not.
        if (Data.ComboCount > 1)
            yield return Wait.Seconds(Combo);
        ui.AddScore(move.Score, ui.ShowEvaluation(move.Score, showPos));
        if (move.IsMapClear)
        {
            yield return Wait.Seconds(Clear);
            MusicManager.Inst.PlaySoundCleverly(SoundDefine.EliminationBlockClear);
            ui.ShowAllClearEffect();
        }
        if (move.CanGoOn)
            yield break;
        if (move.IsShapeEmpty)
            yield return Wait.Seconds(LastShape);
        // It comes of his move, but he reaches for the next shape.
        if (CurState == MiniGameState.WaitingFinish)
            Surprise.Follow(0, () => GameOver(false));
    }

    // The end, and on

    public override void GameOver(bool forceGiveUp)
    {
        if (forceGiveUp)
            Data.ClearReviveState();
        base.GameOver(forceGiveUp);
    }

    protected override void StartReviving() => Data.RandomReviveShapes();

    public override void OnRevived()
    {
        if (CurState != MiniGameState.WaitingRevive)
            return;
        Data.ApplyReviveShapes();
        ui.SyncShapeSelector();
        SetState(MiniGameState.Playing);
        BlockEliminationLogic.Inst.SaveOnTheWay();
    }

    public override void OnRestart()
    {
        ui.InitAll();
        BlockEliminationLogic.Inst.Restart(true);
    }
}
