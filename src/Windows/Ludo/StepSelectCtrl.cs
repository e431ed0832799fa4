using System.Numerics;
using ChessGame;
using Vorna.Engine;

namespace Vorna;

/// <summary>Asks how far a touched piece shall go: a bubble with a button for each number, and a mark on every cell it can reach.</summary>
public sealed class StepSelectCtrl : Component
{
    /// <summary>From the piece to the bubble beside it.</summary>
    const float OffsetSize = 120;
    const float ButtonWidth = 145;
    const float KillHeight = 94;

    /// <summary>So far the arrow of the bubble keeps from its corners.</summary>
    const float ArrowEdge = 55;

    /// <summary>The only cell of the own way from which a portal leads on.</summary>
    const int PortalCell = 34;

    enum Side
    {
        Left,
        Up,
        Right,
        Down,
    }

    [Bind] MagicPropsManager? magicManager;
    [Bind] Node nodeSelect = null!;
    [Bind] Node gridParent = null!;
    [Bind] Node tipParent = null!;
    [Bind] Button[] m_btnOpts = [];

    /// <summary>Marks steps that no die has thrown.</summary>
    [Bind] Node[] extras = [];
    [Bind] Button m_btnClose = null!;
    [Bind] Node objArrow = null!;

    readonly HashSet<int> SpecialFillMap = [];
    Action<int>? chessSelect;
    Action? chessDeselect;
    int currentSelectChessId;

    static LDGameManager Game => LDGameManager.Inst;

    /// <summary>Cells that are safe for the local player's moves.</summary>
    public static HashSet<int> SafeCells => Game.GamePlayers.Count == 2 ? LDConfig.LD_SAFE_AREA_2_PLAYER : LDConfig.LD_SAFE_AREA_4_PLAYER;

    protected override void OnStarted()
    {
        Hide();
        m_btnClose.onClick.Add(OnCloseDown);
        foreach (var option in m_btnOpts)
            option.onClick.Add(() => OnBtnClicked(option));
    }

    public void ShowSteps(ChessInfo chessInfo, Action<int> selected, Action deselected)
    {
        if (chessInfo.chessId != currentSelectChessId)
            chessDeselect?.Invoke();

        var offers = chessInfo.chessMoveInfo;
        if (offers.diceHash.Count == 1)
        {
            selected(offers.dices[0]);
            Deselect();
            return;
        }
        currentSelectChessId = chessInfo.chessId;
        (chessSelect, chessDeselect) = (selected, deselected);
        var style = StyleOf(chessInfo.chessColor);
        for (var i = 0; i < m_btnOpts.Length; i++)
        {
            m_btnOpts[i].Node.SetActive(i < offers.dices.Count);
            if (i >= offers.dices.Count)
                continue;
            m_btnOpts[i].GetComponent<Image>()!.Style = style;
            m_btnOpts[i].GetComponentInChildren<Text>(true)!.Content = offers.dices[i].ToString();
            extras[i].SetActive(Game.ThrowNums.Length > 0 && !Game.ThrowNums.Contains(offers.dices[i]));
        }
        CorrectPos(offers.dices.Count, chessInfo);
        m_btnClose.Node.SetActive(true);
        nodeSelect.KillTweens(complete: true);
        WindowMotion.Show(nodeSelect, true);
        nodeSelect.Scale = new Vector2(0.6f);
        nodeSelect.ScaleTo(1, 0.18f).With(Eases.OutBack);
        if (Game.ChessHintToggle.Value)
            SetStepTip(chessInfo);
    }

    static string StyleOf(ChessMapArea colour) => colour switch
    {
        ChessMapArea.Green => "btn green",
        ChessMapArea.Yellow => "btn saffron",
        ChessMapArea.Blue => "btn blue",
        _ => "btn red",
    };

    void OnBtnClicked(Button option)
    {
        var steps = int.Parse(option.GetComponentInChildren<Text>(true)!.Content);
        Choose(steps);
    }

    void Choose(int steps)
    {
        var selected = chessSelect;
        Deselect();
        selected?.Invoke(steps);
    }

    /// <summary>A tap beside the question: on another piece it chooses that one, on a marked cell it goes there.</summary>
    void OnCloseDown()
    {
        var piece = PieceManager.Inst?.TouchableAt(Pointer.Position) is { } touched && touched.ChessId != currentSelectChessId ? touched : null;
        if (piece == null && MarkAt(Pointer.Position) is { } mark)
        {
            mark.onClick.Invoke();
            return;
        }
        PutAway();
        piece?.Choice.OnPieceClick();
    }

    /// <summary>The marks lie under the pieces, where the button that takes every tap covers them.</summary>
    Button? MarkAt(Vector2 point) => gridParent.Children.FirstOrDefault(mark => mark.Rect.Contains(mark.WorldToLocal(point)))?.GetComponent<Button>();

    /// <summary>The player decides later. Says whether he was being asked.</summary>
    public bool PutAway()
    {
        var wasShown = WindowMotion.IsShown(nodeSelect);
        chessDeselect?.Invoke();
        Deselect();
        PieceManager.Inst?.ShowHints();
        return wasShown;
    }

    public void Deselect()
    {
        chessDeselect = null;
        chessSelect = null;
        currentSelectChessId = 0;
        Hide();
        Clear(tipParent);
        Clear(gridParent);
        SpecialFillMap.Clear();
    }

    void Hide()
    {
        WindowMotion.Show(nodeSelect, false);
        m_btnClose.Node.SetActive(false);
    }

    static void Clear(Node parent)
    {
        foreach (var mark in parent.Children.ToArray())
            mark.DestroyNow();
    }

    // The bubble

    /// <summary>Beside the piece, away from the cells it can reach, and always on the screen.</summary>
    void CorrectPos(int count, ChessInfo chessInfo)
    {
        var piece = Node.WorldToLocal(chessInfo.chessOffsetPosition);
        var side = GetStepDirecion(chessInfo.mapIndex);
        var isRow = side is Side.Up or Side.Down;
        var width = isRow ? count * ButtonWidth : ButtonWidth;
        var box = nodeSelect.GetComponent<Bubble>();
        box?.Arrange(isRow, count);

        var place = piece + side switch
        {
            Side.Up => new Vector2(0, OffsetSize + 50),
            Side.Down => new Vector2(0, -OffsetSize),
            Side.Right => new Vector2(OffsetSize, 16),
            _ => new Vector2(-OffsetSize, 16),
        };
        var half = (Scene.Current.Root.Size.X - width) / 2;
        var size = nodeSelect.Size;
        // Below the board a column would hide the own dice.
        var end = isRow ? float.MaxValue : (Node.Size.Y - size.Y) / 2;
        nodeSelect.AnchoredPosition = new Vector2(Math.Clamp(place.X, -half, half), Math.Clamp(place.Y, -end, end));
        var slip = Math.Clamp(place.Y - nodeSelect.AnchoredPosition.Y, -size.Y / 2 + ArrowEdge, size.Y / 2 - ArrowEdge);
        objArrow.AnchoredPosition = side switch
        {
            Side.Up => new Vector2(piece.X - nodeSelect.AnchoredPosition.X, -size.Y / 2),
            Side.Down => new Vector2(piece.X - nodeSelect.AnchoredPosition.X, size.Y / 2),
            Side.Right => new Vector2(-size.X / 2, slip),
            _ => new Vector2(size.X / 2, slip),
        };
    }

    static Side GetStepDirecion(int mapPos)
    {
        if (!Game.ChessHintToggle.Value)
            return Side.Up;
        return mapPos switch
        {
            >= 5 and <= 16 or >= 24 and <= 39 => Side.Left,
            40 or >= 48 and <= 51 => Side.Down,
            >= 52 and <= 64 or >= 72 and <= 82 => Side.Right,
            _ => Side.Up,
        };
    }

    static Side GetSmallTipDirection(int mapPos) => mapPos switch
    {
        <= 7 or >= 17 and <= 22 or 56 or >= 80 and <= 88 => Side.Down,
        >= 9 and <= 16 or >= 23 and <= 31 => Side.Right,
        8 or >= 32 and <= 40 or >= 48 and <= 55 => Side.Up,
        _ => Side.Left,
    };

    // Marks on the board

    void SetStepTip(ChessInfo chessInfo)
    {
        Clear(tipParent);
        Clear(gridParent);
        foreach (var (steps, item) in chessInfo.chessMoveInfo.itemList)
        {
            var isGoal = item.gridPosition <= LDConfig.ServerArrivePos;
            var cell = LDConfig.GetCorrectPos(item.gridPosition, item.Area);
            var isOwn = chessInfo.chessColor == Game.FirstPersonArea;
            var point = !isGoal ? LDConfig.LD_MAP_POS[cell] : isOwn ? LDConfig.LD_MY_END_STEP_POS : LDConfig.LD_TEAMATE_END_STEP_POS;
            var isAcross = !isGoal && PieceManager.GetBlockInfo(LDConfig.GetBoardRot(cell)).Angle != 0;

            var mark = Mark("StepMark", gridParent, point);
            if (isAcross)
                mark.Angle = 90;
            OnTouch(mark, steps);
            // Beside the goal lies the last cell of the column, with a number of its own.
            var side = isGoal ? Side.Down : GetSmallTipDirection(cell);
            ShowNumber(steps, chessInfo.chessColor, point + OffsetOf(side, isAcross), side);
            if (!isGoal && IsCapture(chessInfo.chessColor, cell))
                Mark("KillMark", tipParent, point + new Vector2(0, KillHeight));
        }
    }

    void ShowNumber(int steps, ChessMapArea colour, Vector2 point, Side side)
    {
        var tip = Mark("StepTip", tipParent, point);
        tip.Find("back")!.GetComponent<Image>()!.Style = StyleOf(colour);
        tip.GetComponentInChildren<Text>(true)!.Content = steps.ToString();
        if (tip.Find("Arrow") is { } arrow)
        {
            arrow.AnchoredPosition = side switch
            {
                Side.Left => new Vector2(29, 0),
                Side.Right => new Vector2(-29, 0),
                Side.Up => new Vector2(0, -27),
                _ => new Vector2(0, 27),
            };
        }
        OnTouch(tip, steps);
    }

    /// <summary>Cells are 48 by 122; the number stands beside the short or the long edge.</summary>
    static Vector2 OffsetOf(Side side, bool isAcross)
    {
        var (x, y) = isAcross ? (62f, 94f) : (96f, 60f);
        return side switch
        {
            Side.Left => new Vector2(-x, 0),
            Side.Right => new Vector2(x, 0),
            Side.Up => new Vector2(0, y),
            _ => new Vector2(0, -y),
        };
    }

    void OnTouch(Node mark, int steps) => mark.GetComponentInChildren<Button>(true)?.onClick.Add(() => Choose(steps));

    static bool IsCapture(ChessMapArea colour, int cell) =>
        !LDConfig.IsSafeArea(cell) && PieceManager.Inst?.GetLonePiece(cell) is { IsProtected: false } other && other.chessMapArea != colour
        && !(Game.RoomInfo.IsNewTeamRule && LDGameManager.IsTeammate(colour, other.chessMapArea));

    /// <summary>For all pieces that can move: where they would capture, be safe or find something.</summary>
    public void SetSpecailTip(List<ChessInfo> canMoveList)
    {
        HideSpecialTip();
        if (!Game.ChessHintToggle.Value)
            return;
        foreach (var piece in canMoveList)
        {
            foreach (var item in piece.chessMoveInfo.itemList.Values.Where(item => item.gridPosition > LDConfig.ServerArrivePos))
            {
                var cell = LDConfig.GetCorrectPos(item.gridPosition, item.Area);
                if (SpecialFillMap.Contains(cell))
                    continue;
                var point = LDConfig.LD_MAP_POS[cell];
                if (SafeCells.Contains(cell))
                    Mark("SafeCell", gridParent, point);
                else if (IsCapture(piece.chessColor, cell))
                    Mark("KillMark", gridParent, point + new Vector2(0, KillHeight));
                else if (HasProp(cell))
                    Mark("PropCell", gridParent, point);
                else
                    continue;
                SpecialFillMap.Add(cell);
            }
        }
    }

    bool HasProp(int cell) => magicManager?.GetGridProp(cell) is { } prop && (prop != Prop.PropGankPortal || cell == PortalCell);

    public void HideSpecialTip()
    {
        SpecialFillMap.Clear();
        Clear(gridParent);
    }

    static Node Mark(string template, Node parent, Vector2 point)
    {
        var mark = Templates.Create($"Blueprints/UI/Game/Ludo/{template}", parent)!;
        mark.AnchoredPosition = point;
        return mark;
    }
}
