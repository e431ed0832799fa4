using System.Numerics;
using ChessGame;
using Vorna.Engine;

namespace Vorna;

/// <summary>Every piece of the board: creates and finds them, spreads those that share a cell, and gives each move to its piece.</summary>
public sealed class PieceManager : BaseBehaviour
{
    const int PiecesPerColour = 4;
    const float TouchReach = 150;

    /// <summary>How far above a piece its number stands, and how much of two numbers may lie over each other: their edges.</summary>
    const float NumberHeight = 95, NumberEdge = 8;

    const float DestTipTime = 4;
    const float SafeEffectDelay = 0.2f;
    const float SafeEffectTime = 6;

    static readonly AppStatic<PieceManager?> inst = new(() => null);

    [Bind] LudoBoard? uiRoot;
    [Bind] Node nodeChess = null!;
    [Bind] Node nodeVfxT = null!;
    [Bind] Node nodeVfx = null!;
    [Bind] Node nodeLabels = null!;
    [Bind] Node vfxDestTip = null!;

    readonly Dictionary<int, Piece> PieceHash = [];
    readonly Dictionary<ChessMapArea, List<Piece>> PieceAreas = [];
    readonly List<Piece> ActivePieces = [];
    readonly Dictionary<int, Node> gridVfxs = [];

    public static PieceManager? Inst => inst.Value.Alive();

    /// <summary>Lies above all pieces.</summary>
    public Node LabelLayer => nodeLabels;

    static LDGameManager Game => LDGameManager.Inst;

    static LDRoomInfo Room => LDGameManager.Inst.RoomInfo;

    static bool HasBlocks => !Room.IgnoreBlock && !(Room.roomType == RoomType.Gank && Game.GankModeInfo.IgnoreBlock);

    public List<Piece> TouchablePieces => [.. ActivePieces.Where(piece => piece.Choice.IsTouchable)];

    public IEnumerable<Piece> All => PieceHash.Values;

    protected override void OnCreated() => inst.Value = this;

    protected override void OnDestroyed()
    {
        if (inst.Value == this)
            inst.Value = null;
        Clear();
    }

    protected override void OnEnabled()
    {
        Hear<ChessMoveResponse>(EventEnum.ChessMoveStart, OnPieceMoveStart);
        Hear<GameChessCanMoveListResponse>(EventEnum.PelmarUpdateMoveList, UpdateCanMoveList);
        Hear<int, ChessMapArea, int>(EventEnum.PelmarArriveFinal, OnPieceArriveFinal);
        Hear<Vector2>(EventEnum.PelmarTouchBoard, TouchBoard);
        Hear<GankLeftRoundResponse, bool[]>("GankLeftRound", UpdateGankRound);
    }

    // Creating and finding

    public void InitPieces(PlayerColorSelect color, int sitId, Common.UseSkinProto? skin)
    {
        var pieces = PieceAreas[color.Color] = [];
        for (var index = 0; index < PiecesPerColour; index++)
        {
            var piece = Templates.Create("Blueprints/UI/Game/Ludo/Piece", nodeChess)!.GetComponent<Piece>()!;
            piece.Init(color, sitId, index);
            piece.InitSkinStyle(skin);
            piece.Appear(sitId * 0.12f + index * 0.06f);
            pieces.Add(piece);
            PieceHash.TryAdd(piece.ChessId, piece);
        }
    }

    public Piece? GetChessById(int chessId) => PieceHash.GetValueOrDefault(chessId);

    public Piece? GetPieceByMapIndex(int index) => PieceHash.Values.FirstOrDefault(piece => piece.currentMapIndex == index);

    /// <summary>Two can't be captured, also where they let others pass.</summary>
    public Piece? GetLonePiece(int cell) => ActivePieces.Where(piece => piece.currentMapIndex == cell && !piece.IsUnseen).ToArray() is [var piece] ? piece : null;

    public Vector2 GetPieceSubPos(int chessId) => GetChessById(chessId)?.SubLocalPos ?? Vector2.Zero;

    /// <summary>The picture of a colour's piece, to be copied.</summary>
    public Node? GetPictureOf(ChessMapArea area) => Of(area).FirstOrDefault()?.Picture;

    List<Piece> Of(ChessMapArea area) => PieceAreas.GetValueOrDefault(area) ?? [];

    public void AddActivePieces(Piece piece)
    {
        if (!ActivePieces.Contains(piece))
            ActivePieces.Add(piece);
    }

    public void RemoveActivePiece(Piece piece) => ActivePieces.Remove(piece);

    // Standing together

    /// <summary>Spreads the pieces of the cell that a piece has reached.</summary>
    public void CheckPieces(Piece piece, bool isRevert)
    {
        if (piece.IsUnseen)
            return;
        var stack = new List<Piece> { piece };
        foreach (var other in ActivePieces.Where(other => other != piece && !other.IsUnseen && other.currentMapIndex == piece.currentMapIndex))
        {
            var fits = isRevert || IsMyself(piece, other) || LDConfig.IsSafeArea(piece.currentMapIndex) || IsTeamOverlap(piece, other) || IsShieldOverlap(piece, other);
            if (fits && other.PlayerId == Game.FirstPersonId)
                stack.Insert(0, other);
            else if (fits)
                stack.Add(other);
        }
        if (stack.Count < 2)
            return;
        Spread(stack, piece.currentMapIndex);
        if (HasBlocks)
            SetBlock(piece.currentMapIndex);
    }

    static void Spread(List<Piece> stack, int cell)
    {
        if (cell >= LDConfig.LD_MAP_POS.Length)
            return;
        var places = LDConfig.GetOverlapPoses(cell, stack.Count);
        for (var i = stack.Count - 1; i >= 0; i--)
            stack[i].GoToSide(places[i]);
    }

    /// <summary>A piece leaves its cell: the others close up.</summary>
    public void BreakOverlap(Piece outPiece)
    {
        var cell = outPiece.currentMapIndex;
        var remaining = ActivePieces.Where(piece => piece != outPiece && !piece.IsUnseen && piece.currentMapIndex == cell).ToList();
        if (remaining.Count > 1)
            Spread(remaining, cell);
        else if (remaining.Count == 1)
        {
            remaining[0].AdjustToPos(Vector2.Zero);
            CancelBlock(cell);
        }
    }

    static bool IsMyself(Piece piece, Piece piece2) => piece.chessMapArea == piece2.chessMapArea;

    static bool IsTeamOverlap(Piece moveChess, Piece checkChess) => Room.IsNewTeamRule && LDGameManager.IsTeammate(moveChess.chessMapArea, checkChess.chessMapArea);

    static bool IsShieldOverlap(Piece moveChess, Piece checkChess) => IsMyself(moveChess, checkChess) || checkChess.HaveShield;

    // Blockades

    /// <summary>How a marker lies on a cell: 0 for straight cells, 1 for corners, and its turn.</summary>
    public static (int Marker, float Angle, Vector2 Mirror) GetBlockInfo(BoardRot rot) => rot switch
    {
        BoardRot.N90 => (0, 90, Vector2.One),
        BoardRot.N180 => (0, 0, Vector2.One),
        BoardRot.R4 => (1, 90, new Vector2(-1, 1)),
        BoardRot.R5 => (1, 0, Vector2.One),
        BoardRot.R21 => (1, 0, new Vector2(-1, 1)),
        BoardRot.R22 => (1, 90, Vector2.One),
        BoardRot.R38 => (1, -90, new Vector2(-1, 1)),
        BoardRot.R39 => (1, 0, new Vector2(-1, -1)),
        BoardRot.R55 => (1, 0, new Vector2(1, -1)),
        _ => (1, 90, new Vector2(-1, -1)),
    };

    public void SetBlock(int mapPos)
    {
        if (mapPos >= LDConfig.LD_MAP_POS.Length || LDConfig.IsHomeColumn(mapPos) || gridVfxs.ContainsKey(mapPos))
            return;
        var (kind, angle, mirror) = GetBlockInfo(LDConfig.GetBoardRot(mapPos));
        var marker = Templates.Create(kind == 0 ? "Blueprints/UI/Game/Ludo/Block" : "Blueprints/UI/Game/Ludo/BlockCorner", nodeVfxT)!;
        marker.Angle = angle;
        marker.Scale = mirror;
        marker.AnchoredPosition = LDConfig.LD_MAP_POS[mapPos];
        gridVfxs[mapPos] = marker;
        WindowMotion.Fade(marker.AddComponent<AlphaGroup>(), 0, 1, WindowMotion.DimTime);
        // One sign for a cell.
        foreach (var piece in ActivePieces.Where(piece => piece.currentMapIndex == mapPos))
            HideSafeEffect(piece.ChessId);
    }

    public void CancelBlock(int mapPos)
    {
        if (gridVfxs.Remove(mapPos, out var marker))
            WindowMotion.Fade(marker.GetComponent<AlphaGroup>()!, 1, 0, WindowMotion.DimTime).Then(marker.Destroy);
    }

    public void BlockRevert()
    {
        foreach (var cell in gridVfxs.Keys.ToArray())
            CancelBlock(cell);
    }

    void UpdateGankRound(GankLeftRoundResponse res, bool[] newTrigger)
    {
        if (Room.roomType == RoomType.Gank && Game.GankModeInfo.IgnoreBlock)
            BlockRevert();
    }

    // Choosing

    public void UpdateCanMoveList(GameChessCanMoveListResponse list)
    {
        if (Game.IsAuto || Game.IsWatching)
            return;
        var offers = new List<ChessMoveItemPlus>();
        foreach (var item in list.Items.Where(item => PieceHash.ContainsKey(item.chessId)))
        {
            var offer = offers.Find(known => known.chessId == item.chessId);
            if (offer == null)
                offers.Add(offer = new ChessMoveItemPlus(item.chessId));
            offer.AddChessMoveItem(item, Room.roomType != RoomType.Gank);
        }
        PieceTool.PieceCircle(offers.Select(offer => PieceHash[offer.chessId]));
        foreach (var offer in offers)
            PieceHash[offer.chessId].Choice.SetTouchable(offer);
        PlaceNumbers();
        SetTouchableSlibing();
        ShowHints();
    }

    /// <summary>Pieces that stand together and can go as far have one number above them, and no number lies over another one.</summary>
    public void PlaceNumbers()
    {
        foreach (var piece in PieceHash.Values)
            piece.Choice.NumberMark.SetActive(false);
        var taken = new List<(Vector2 Point, Vector2 Size)>();
        var stacks = PieceHash.Values.Where(static piece => piece.Choice.Number != null && !piece.Moves.IsMoving).GroupBy(static piece => (piece.currentMapIndex, piece.Choice.Number));
        foreach (var stack in stacks.OrderBy(static stack => stack.Max(static piece => piece.Spot.Y)))
        {
            var top = stack.MaxBy(static piece => piece.Spot.Y)!;
            var mark = top.Choice.NumberMark;
            mark.SetActive(true);
            LayoutRebuilder.Now(mark);
            var (point, size) = (new Vector2(stack.Average(static piece => piece.Spot.X), top.Spot.Y + NumberHeight), mark.Size);
            while (taken.FindIndex(IsInTheWay) is >= 0 and var other)
                point.Y = taken[other].Point.Y + taken[other].Size.Y;
            taken.Add((point, size));
            mark.AnchoredPosition = point - top.Spot;

            bool IsInTheWay((Vector2 Point, Vector2 Size) other) =>
                Math.Abs(other.Point.X - point.X) < (other.Size.X + size.X) / 2 - NumberEdge && Math.Abs(other.Point.Y - point.Y) < (other.Size.Y + size.Y) / 2 - NumberEdge;
        }
    }

    /// <summary>Where a move would capture, be safe or find something.</summary>
    public void ShowHints()
    {
        var touchable = PieceHash.Values.Where(piece => piece.Choice.IsTouchable).Select(piece => piece.Choice.GetChessInfo()).ToList();
        if (touchable.Count > 0)
            EventManager.Invoke(EventEnum.ShowSpecialTip, touchable);
    }

    public void OnPlayerSelected(ChessMapArea area, int pieceId)
    {
        foreach (var piece in Of(area))
            piece.Choice.SetUntouchable(pieceId);
    }

    /// <summary>A tap beside the pieces means the nearest one.</summary>
    void TouchBoard(Vector2 pos)
    {
        var point = nodeChess.WorldToLocal(pos);
        var nearest = ActivePieces.MinBy(piece => Vector2.Distance(piece.DrawnPosition, point));
        if (nearest is { Choice.IsTouchable: true } && Vector2.Distance(nearest.DrawnPosition, point) < TouchReach)
            nearest.Choice.OnPieceClick();
    }

    /// <summary>The one that can be chosen with a tap at this place.</summary>
    public Piece? TouchableAt(Vector2 pos) => PieceHash.Values
        .Where(piece => piece.Choice.IsTouchable && piece.Choice.TouchArea.Rect.Contains(piece.Choice.TouchArea.WorldToLocal(pos)))
        .MinBy(piece => Vector2.Distance(piece.Choice.TouchArea.Position, pos));

    // Moving

    void OnPieceMoveStart(ChessMoveResponse res)
    {
        // The client's own early move is no queued message.
        var handOut = res.Type == ChessMoveType.MoveWind ? 0 : GameNet.Inst.HandOut;
        if (!PieceHash.TryGetValue(res.chessId, out var piece))
        {
            GameNet.Inst.NextMsg(handOut);
            return;
        }
        HideSafeEffect(piece.ChessId);
        if (res.gridPosition > LDConfig.HomePos)
        {
            KillPiece(0, res.chessId);
            GameNet.Inst.NextMsg(handOut);
            return;
        }

        var move = new PieceMove(res, handOut) { SubPos = res.fightId == 0 ? Vector2.Zero : GetPieceSubPos(res.fightId) };
        switch (res.Type)
        {
            case ChessMoveType.MoveGankPortal:
                piece.Moves.PortalMove(move);
                break;
            case ChessMoveType.MoveGankToEnd:
                piece.Moves.GankPortalToFinal(move);
                break;
            case ChessMoveType.MoveRocket:
                piece.Moves.OnRocketMove(move);
                break;
            default:
                piece.Moves.OnNetMove(move);
                break;
        }
        EventManager.Inst.OnPieceMoveStart.Invoke(piece.PlayerId);
    }

    public void OnPieceMoveFinish(Piece piece)
    {
        CheckPieces(piece, false);
        var touchable = TouchablePieces;
        PieceTool.PieceCircle(touchable);
        touchable.ForEach(other => other.Choice.PlaceTouch());
        PlaceNumbers();
        if (piece.chessStatus != ChessStatus.ONTHEWAY || piece.PlayerId != Game.FirstPersonId)
            return;
        if (LDConfig.IsOwnHomeColumn(piece.currentMapIndex))
            ShowDestTip();
        else if (LDConfig.IsSafeArea(piece.currentMapIndex) && !gridVfxs.ContainsKey(piece.currentMapIndex))
            ShowSafeEffect(piece);
    }

    void ShowDestTip()
    {
        if (WindowMotion.IsShown(vfxDestTip))
            return;
        WindowMotion.Show(vfxDestTip, true);
        After(DestTipTime, () => WindowMotion.Show(vfxDestTip, false), nameof(ShowDestTip));
    }

    void ShowSafeEffect(Piece piece)
    {
        var cell = piece.currentMapIndex;
        var effect = Templates.Create("Blueprints/UI/Game/Ludo/SafeArea", nodeVfx)!;
        effect.Name = $"vfx_{piece.ChessId}";
        effect.AnchoredPosition = LDConfig.LD_MAP_POS[cell];
        effect.Angle = GetBlockInfo(LDConfig.GetBoardRot(cell)).Angle;
        effect.Scale = Vector2.Zero;
        effect.ScaleTo(1, 0.3f).After(SafeEffectDelay).With(Eases.OutBack);
        Tweens.Delay(SafeEffectDelay + SafeEffectTime, () => Shrink(effect)).On(effect);
    }

    void HideSafeEffect(int chessId)
    {
        if (nodeVfx.Find($"vfx_{chessId}") is { } effect)
            Shrink(effect);
    }

    static void Shrink(Node effect)
    {
        effect.Name = "";
        effect.KillTweens();
        effect.ScaleTo(0, WindowMotion.LeaveTime).Then(effect.Destroy);
    }

    public void KillPiece(int fightAnim, int killedId) => GetChessById(killedId)?.Return.BeHit2Home(fightAnim);

    public void ShowPieceEmoji(int chessId, bool isCry) => GetChessById(chessId)?.PlayEmoji(isCry);

    public void PieceFly2Home(int chessId) => GetChessById(chessId)?.Return.Fly2Home();

    public void OnPlayerLeft(ChessMapArea area)
    {
        foreach (var piece in Of(area).Where(piece => piece.chessStatus != ChessStatus.HOME))
            piece.Return.Fly2Home();
    }

    public void SetPieceHomeLeft(ChessMapArea area)
    {
        foreach (var piece in Of(area))
        {
            piece.RevertToHomePos();
            piece.SetChessSize(LDConfig.normalSize);
            piece.Node.SetActive(true);
        }
    }

    public void AllPieceToFinal(ChessMapArea area)
    {
        foreach (var piece in Of(area))
            piece.Return.Fly2Final();
    }

    // Drawing order: pieces further down lie in front

    public void ResetSlibing() => BringForward(PieceHash.Values);

    void SetTouchableSlibing() => BringForward(PieceHash.Values.Where(piece => piece.Choice.IsTouchable));

    static void BringForward(IEnumerable<Piece> pieces)
    {
        foreach (var piece in pieces.OrderByDescending(static piece => piece.Spot.Y).ToArray())
            piece.Node.SetAsLastSibling();
    }

    // Teams

    void OnPieceArriveFinal(int playerId, ChessMapArea area, int sitId)
    {
        if (!Room.IsTeam)
            return;
        if (Room.roomType == RoomType.Quick)
        {
            AllPieceToFinal(area);
            uiRoot?.SetTeamDice(sitId, true);
        }
        else if (Of(area).TrueForAll(piece => piece.chessStatus == ChessStatus.FINISH))
        {
            uiRoot?.SetTeamDice(sitId, true);
        }
    }

    public void CheckPieceEndRevert()
    {
        if (!Room.IsTeam)
            return;
        foreach (var pieces in PieceAreas.Values.Where(pieces => pieces.Count > 0 && pieces.TrueForAll(piece => piece.chessStatus == ChessStatus.FINISH)))
            uiRoot?.SetTeamDice(pieces[0].PlayerSitId, true);
    }

    // Props

    /// <summary>Whoever stands beside a piece that can't be seen stands as if alone. When it appears, they stand apart.</summary>
    /// <param name="fade">It happens just now. Whoever comes back to the game must not see where it vanishes.</param>
    public void SetChessCloakStatus(int chessId, bool status, bool fade)
    {
        if (GetChessById(chessId) is not { } piece)
            return;
        piece.SetCloakStatus(status, fade);
        if (!ActivePieces.Contains(piece))
            return;
        if (piece.IsUnseen)
            BreakOverlap(piece);
        else if (!status)
        {
            piece.AdjustToPos(Vector2.Zero);
            CheckPieces(piece, isRevert: true);
        }
    }

    public bool CheckAnyCloak(ChessMapArea area) => Of(area).Exists(piece => piece.HaveCloak);

    public bool CheckAnyChessShield(ChessMapArea area) => Of(area).Exists(piece => piece.HaveShield);

    public void BindShieldStatus(int chessId, bool hasShield) => GetChessById(chessId)?.BindShieldStatus(hasShield);

    public void RecoveryAllSheild()
    {
        foreach (var piece in PieceHash.Values)
            piece.BindShieldStatus(false);
    }

    public void EndAllCloaks()
    {
        foreach (var piece in PieceHash.Values.Where(static piece => piece.HaveCloak))
            SetChessCloakStatus(piece.ChessId, false, fade: false);
    }

    // Restoring and closing

    public void NetRevert(List<ChessData> datas)
    {
        var sides = PieceHash.Values.ToDictionary(static piece => piece, static piece => piece.SubLocalPos);
        BlockRevert();
        ActivePieces.Clear();
        foreach (var data in datas)
            GetChessById(data.chessId)?.InitPieceStatus(data);
        KeepSides(sides);
    }

    /// <summary>Whoever stood beside each other before still does, each on his side.</summary>
    void KeepSides(Dictionary<Piece, Vector2> sides)
    {
        foreach (var cell in ActivePieces.GroupBy(static piece => piece.currentMapIndex))
            if (cell.Select(static piece => piece.SubLocalPos).ToHashSet().SetEquals(cell.Select(piece => sides[piece])))
                foreach (var piece in cell)
                    piece.SetSubNodePos(sides[piece]);
        ResetSlibing();
    }

    public void BeforeClose()
    {
        BlockRevert();
        foreach (var piece in PieceHash.Values)
            piece.Node.Destroy();
        foreach (var effect in nodeVfx.Children.Concat(nodeLabels.Children).ToArray())
            effect.Destroy();
        vfxDestTip.SetActive(false);
        Clear();
    }

    void Clear()
    {
        PieceAreas.Clear();
        ActivePieces.Clear();
        PieceHash.Clear();
        gridVfxs.Clear();
    }
}
