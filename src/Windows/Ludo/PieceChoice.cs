using System.Numerics;
using ChessGame;
using Vorna.Engine;

namespace Vorna;

/// <summary>Lets its player choose a piece, and how far it goes, among the moves that the server offers.</summary>
public sealed class PieceChoice : PiecePart
{
    /// <summary>The piece whose steps are being chosen stands out most.</summary>
    const float ChosenSize = LDConfig.bigSize;

    [Bind("Pos/btn_piece")] readonly Button btnChess = null!;
    [Bind("btn_touch")] readonly Button btnTouch = null!;
    [Bind("circle")] readonly Node animCircle = null!;
    [Bind("selectedStep")] readonly Node selectedStep = null!;
    [Bind("selectedStep/Text")] readonly Text txtSelectedStep = null!;
    [Bind("tipGotoFinal")] readonly Button tipGotoFinal = null!;

    readonly List<int> showSteps = [];
    ChessMoveItemPlus nextMoveInfo = new();
    Vector2 touchPlace;

    public bool IsTouchable => btnChess.Interactable;

    public Node TouchArea => btnTouch.Node;

    /// <summary>How far it can go; null while nobody is to read that above it.</summary>
    public string? Number { get; private set; }

    public Node NumberMark => selectedStep;

    protected override void OnCreated()
    {
        touchPlace = btnTouch.Node.AnchoredPosition;
        Bind(btnChess, OnPieceClick);
        Bind(btnTouch, OnPieceClick);
        Bind(tipGotoFinal, OnPieceClick);
    }

    // The offer

    public void SetTouchable(ChessMoveItemPlus info)
    {
        btnChess.Interactable = true;
        if (Piece.chessStatus == ChessStatus.FINISH)
            return;
        if (Piece.chessStatus == ChessStatus.ONTHEWAY)
            Piece.SetChessSize(LDConfig.chooseSize);

        StartCircleAnimation();
        btnTouch.Node.SetActive(true);
        PlaceTouch();
        info.dices.Sort();
        showSteps.Clear();
        showSteps.AddRange(info.dices);
        nextMoveInfo = info;
        Offer();
    }

    /// <param name="id">The chosen piece keeps its size.</param>
    public void SetUntouchable(int id)
    {
        StopCircleAnimation();
        btnTouch.Node.SetActive(false);
        btnChess.Interactable = false;
        HideOffer();
        Piece.Walk.HideSteps();
        if (Piece.chessStatus == ChessStatus.ONTHEWAY && Piece.ChessId != id)
            Piece.SetChessSize(Piece.IsOverlap ? LDConfig.scaleSize : LDConfig.normalSize);
    }

    /// <summary>It has left the road, and what was offered with it.</summary>
    public void Forget()
    {
        btnChess.Interactable = false;
        showSteps.Clear();
    }

    /// <summary>The area to touch gives way to those of its neighbours.</summary>
    public void PlaceTouch()
    {
        var offset = PieceTool.ExecutePieceStrategy(Piece);
        btnTouch.Node.AnchoredPosition = touchPlace + offset;
        tipGotoFinal.Node.AnchoredPosition = tipGotoFinal.Node.AnchoredPosition with { X = offset.X };
    }

    void Offer()
    {
        var isToEnd = nextMoveInfo.chooseType == GameOperateChooseType.ChooseTypeGankToEnd;
        Number = showSteps.Count > 0 && !isToEnd ? string.Join(",", showSteps) : null;
        txtSelectedStep.Content = Number ?? "";
        tipGotoFinal.Node.SetActive(showSteps.Count > 0 && isToEnd);
    }

    public void HideOffer()
    {
        Number = null;
        selectedStep.SetActive(false);
        tipGotoFinal.Node.SetActive(false);
    }

    void StartCircleAnimation()
    {
        animCircle.SetActive(true);
        animCircle.Scale = Vector2.One;
        animCircle.ScaleTo(1.18f, 0.55f).With(Eases.InOutSine).Repeat(-1, backAndForth: true);
    }

    public void StopCircleAnimation()
    {
        animCircle.KillTweens();
        animCircle.SetActive(false);
    }

    // The choice

    /// <summary>The player touched it: the board asks how far, unless there is only one way.</summary>
    public void OnPieceClick()
    {
        if (showSteps.Count == 0 || !btnChess.Interactable)
            return;
        Piece.SetChessSize(ChosenSize);
        Number = null;
        Pieces.PlaceNumbers();
        EventManager.Invoke<ChessInfo, Action<int>, Action>(EventEnum.SelectChess, GetChessInfo(), OnStepSelected, OnStepDeselected);
    }

    void OnStepSelected(int num)
    {
        if (!nextMoveInfo.itemList.TryGetValue(num, out var item))
            return;
        showSteps.Clear();
        Pieces.OnPlayerSelected(Piece.chessMapArea, Piece.ChessId);
        GameNet.Inst.SendChooseChess(Piece.ChessId, item, num);
        Piece.Moves.Steps = num;
    }

    void OnStepDeselected()
    {
        if (!btnChess.Interactable)
            return;
        Piece.SetChessSize(Piece.chessStatus == ChessStatus.ONTHEWAY ? LDConfig.chooseSize : LDConfig.normalSize);
        Offer();
        Pieces.PlaceNumbers();
    }

    public ChessInfo GetChessInfo() => new(Piece.ChessId, Piece.currentMapIndex, Piece.chessMapArea, nextMoveInfo, Node.Position, Piece.SubNode.Position);

    // Hints

    public bool IsCanMoveKill() => nextMoveInfo.itemList.Values.Any(item =>
    {
        var target = LDConfig.GetCorrectPos(item.gridPosition, item.Area);
        return item.gridPosition > LDConfig.ServerArrivePos && !LDConfig.IsSafeArea(target)
            && Pieces.GetPieceByMapIndex(target) is { IsProtected: false } other && other.PlayerId != PlayerData.Inst.id;
    });

    public bool IsCanMoveSafe() => nextMoveInfo.itemList.Values.Any(item => StepSelectCtrl.SafeCells.Contains(LDConfig.GetCorrectPos(item.gridPosition, item.Area)));
}
