using System.Numerics;
using ChessGame;
using Vorna.Engine;

namespace Vorna;

public enum ChessStatus
{
    HOME = 0,
    ONTHEWAY = 1,
    FINISH = 2,
    KILL_TO_HOME = 3,
}

/// <summary>
/// One piece of the board: whose it is, where it stands, and how it looks there. The server decides where it goes; its other parts let the player choose,
/// and show the moves.
/// </summary>
public sealed class Piece : BaseBehaviour
{
    const int HomeIndex = 100;
    const int FinishIndex = 1000;
    const int DefaultSkin = 11000;
    const float EmojiTime = 1.5f;

    /// <summary>A face hangs above the piece, so far above the number that it may carry, or on its head where another piece stands close behind it.</summary>
    const float FaceHeight = 112, FaceOverNumber = 55, FaceInYard = 84, FaceSpeed = 300;

    /// <summary>So long a piece takes to make room for another one, and to change its size.</summary>
    const float SideTime = 0.12f;

    [Bind("piece")] Node chessBody = null!;
    [Bind("piece/Pos")] Node subNode = null!;
    [Bind("Pos/btn_piece")] Image imgPiece = null!;
    [Bind("Pos/btn_piece/head")] Image head = null!;
    [Bind("signs")] Node signs = null!;
    [Bind("labels")] Node labels = null!;
    [Bind("movingStep")] Image movingStep = null!;
    [Bind("selectedStep")] Image selectedStep = null!;
    [Bind("PieceTip")] Node m_pieceTip = null!;
    [Bind("PieceTip/cry")] Node m_cry = null!;
    [Bind("PieceTip/smile")] Node m_cool = null!;
    [Bind("shield")] Node m_shield = null!;
    [Bind("supply")] Node buffSupply = null!;

    /// <summary>Tells a piece that is home from one on the last cell.</summary>
    [Bind] readonly Node arrived = null!;

    /// <summary>The flower of its cell, which it hides.</summary>
    [Bind] readonly Node safe = null!;

    public int PlayerId { get; private set; }

    public int ChessId { get; private set; }

    public int PlayerSitId { get; private set; }

    public int ChessIndex { get; private set; }

    /// <summary>The cell it stands on, or goes to; 100 and up at home, 1000 and up when it has arrived.</summary>
    public int currentMapIndex { get; internal set; }

    public ChessStatus chessStatus { get; internal set; }

    /// <summary>Its cell as the server counts them.</summary>
    internal MoveInfo Place { get; set; }

    /// <summary>Others stand on its cell too.</summary>
    internal bool IsOverlap { get; set; }

    public ChessMapArea chessMapArea { get; private set; }

    internal int BornAnim { get; private set; }

    internal int FightAnim { get; private set; }

    internal int EndAnim { get; private set; }

    public bool HaveCloak { get; private set; }

    /// <summary>Somebody else's, and invisible: nothing on the board may give it away.</summary>
    public bool IsUnseen => HaveCloak && PlayerId != PlayerData.Inst.id && PlayerId != Game.GetTeammateIdx(PlayerData.Inst.id);

    public bool HaveShield { get; private set; }

    public bool IsProtected => HaveCloak || HaveShield;

    public PieceChoice Choice => field ??= GetComponent<PieceChoice>()!;

    public PieceMoves Moves => field ??= GetComponent<PieceMoves>()!;

    public PieceWalk Walk => field ??= GetComponent<PieceWalk>()!;

    public PieceReturn Return => field ??= GetComponent<PieceReturn>()!;

    /// <summary>The figure stands beside the middle of its cell when others are there too.</summary>
    public Node SubNode => subNode;

    /// <summary>Where it stands there, or is about to.</summary>
    public Vector2 SubLocalPos { get; private set; }

    public Node Picture => imgPiece.Node;

    /// <summary>Where it is drawn: beside the middle of its cell when others stand there too.</summary>
    public Vector2 DrawnPosition => Node.AnchoredPosition + subNode.AnchoredPosition * chessBody.Scale;

    /// <summary>Where it will be drawn once it has made room. Pieces further down lie in front.</summary>
    internal Vector2 Spot => Node.AnchoredPosition + SubLocalPos * size;

    Tween? step;
    float size = LDConfig.normalSize;

    static LDGameManager Game => LDGameManager.Inst;

    static PieceManager Pieces => PieceManager.Inst!;

    // A game can begin while another page hides its board.
    AlphaGroup ChessCanvas => field ??= Node.GetOrAddComponent<AlphaGroup>();

    AlphaGroup SignsCanvas => field ??= signs.GetOrAddComponent<AlphaGroup>();

    AlphaGroup LabelsCanvas => field ??= labels.GetOrAddComponent<AlphaGroup>();

    /// <summary>How far a piece can go is read as well while its owner sees it through a cloak.</summary>
    internal float Alpha
    {
        get => ChessCanvas.Alpha;
        set
        {
            ChessCanvas.Alpha = value;
            SignsCanvas.Alpha = LabelsCanvas.Alpha = Math.Min(1, value / LDConfig.PieceCloakAlpha);
        }
    }

    protected override void OnEnabled()
    {
        Hear(EventManager.Inst.LudoStartRevert, ResumeGame);
        Hear<int>(EventEnum.SetPieceSkin, LoadSkin);
    }

    /// <summary>Signs lie above all pieces, numbers and faces above all signs, and they follow their own one.</summary>
    protected override void OnLateUpdate()
    {
        signs.AnchoredPosition = labels.AnchoredPosition = DrawnPosition;
        if (m_pieceTip.ActiveSelf)
            PlaceFace(FaceSpeed * Clock.FrameTime);
        WindowMotion.Show(safe, !Moves.IsMoving && chessStatus == ChessStatus.ONTHEWAY && LDConfig.HasFlower(currentMapIndex));
    }

    protected override void OnDestroyed()
    {
        Node.KillTweens();
        signs.Destroy();
        labels.Destroy();
    }

    // Setting up

    public void Init(PlayerColorSelect color, int sitId, int chessIndex)
    {
        var data = color.Chesses[chessIndex];
        PlayerSitId = sitId;
        PlayerId = color.Idx;
        ChessId = data.chessId;
        ChessIndex = chessIndex;
        Node.Name = ChessId.ToString();
        signs.SetParent(Pieces.LabelLayer);
        signs.SetAsFirstSibling();
        labels.SetParent(Pieces.LabelLayer);
        chessMapArea = color.Color;
        IsOverlap = false;
        Choice.SetUntouchable(-1);
        InitPieceStatus(data);
    }

    /// <summary>A piece without a game, to try out where areas go.</summary>
    public void StandOn(int chessId, int cell)
    {
        (ChessId, currentMapIndex) = (chessId, cell);
        Node.AnchoredPosition = LDConfig.LD_MAP_POS[cell];
    }

    /// <summary>Pops up on its place.</summary>
    public void Appear(float delay)
    {
        Node.Scale = Vector2.Zero;
        Node.ScaleTo(1, 0.35f).With(Eases.OutBack).After(delay);
    }

    /// <summary>Puts the piece where the server has it.</summary>
    public void InitPieceStatus(ChessData data)
    {
        var wasUnseen = IsUnseen;
        ClearState();
        // Who is invisible now is told right after where they all stand.
        if (wasUnseen)
            SetCloakStatus(true, false);
        Choice.StopCircleAnimation();
        SetSubNodePos(Vector2.Zero);
        Place = new MoveInfo(data.gridPosition, data.Area);
        if (Place.IsAtHome)
        {
            chessStatus = ChessStatus.HOME;
            RevertToHomePos();
            SetChessSize(LDConfig.normalSize);
            currentMapIndex = CellOf(Place);
        }
        else if (Place.HasArrived)
        {
            chessStatus = ChessStatus.FINISH;
            Node.AnchoredPosition = LDConfig.GetCorrectEndPos(chessMapArea, ChessIndex);
            SetChessSize(LDConfig.smallSize);
            currentMapIndex = CellOf(Place);
        }
        else if (!Game.IsPlayerLeft(PlayerId))
        {
            chessStatus = ChessStatus.ONTHEWAY;
            currentMapIndex = CellOf(Place);
            Node.AnchoredPosition = LDConfig.LD_MAP_POS[currentMapIndex];
            SetChessSize(LDConfig.normalSize);
            Pieces.AddActivePieces(this);
            Pieces.CheckPieces(this, true);
        }
    }

    internal int CellOf(MoveInfo place) =>
        place.IsAtHome ? HomeIndex + ChessIndex : place.HasArrived ? FinishIndex + ChessIndex : LDConfig.GetCorrectPos(place.gridPos, place.area);

    /// <summary>Belongs there from now on, wherever it is still seen.</summary>
    internal void Occupy(MoveInfo place)
    {
        Place = place;
        chessStatus = place.HasArrived ? ChessStatus.FINISH : ChessStatus.ONTHEWAY;
        currentMapIndex = CellOf(place);
    }

    public void InitSkinStyle(Common.UseSkinProto? skin)
    {
        LoadSkin(skin?.chessSkinId ?? 0);
        (BornAnim, FightAnim, EndAnim) = skin == null ? (0, 0, 0) : (skin.chessBornAnimation, skin.chessFightAnimation, skin.chessEndAnimation);
        if (skin != null)
            EventManager.Invoke(EventEnum.PreloadGameSkin, skin);
    }

    /// <summary>The house's own figure stands there until that of the skin has arrived.</summary>
    void LoadSkin(int skinId)
    {
        imgPiece.Sprite = Pictures.Load($"Textures/Look/piece-{LDTools.PictureName(chessMapArea)}");
        Dress(null, null);
        if (skinId is not (0 or DefaultSkin))
            AssetBundleManager.Inst.LoadAssetBundle<PieceBundle>(skinId, imgPiece, bundle =>
            {
                var side = LDTools.SideOf(chessMapArea);
                imgPiece.Sprite = bundle.m_pieces[side];
                (head.Node.AnchoredPosition, head.Node.Scale, head.Node.Size) = (bundle.headPos, bundle.headScale, bundle.headRect);
                Dress(bundle.m_links[side], bundle.m_tops[side]);
            });
    }

    /// <summary>Most skins have neither.</summary>
    void Dress(Sprite? stepMark, Sprite? top)
    {
        foreach (var back in (Image[])[movingStep, selectedStep])
            (back.Sprite, back.Fill) = (stepMark, stepMark == null ? $"board-{LDTools.PictureName(chessMapArea)}" : "");
        head.Sprite = top;
        head.Node.SetActive(top != null);
    }

    public void RevertToHomePos() => Node.AnchoredPosition = LDConfig.LD_START_POS_ARRAY[PlayerSitId][ChessIndex];

    /// <summary>It has landed.</summary>
    internal void Squash()
    {
        subNode.Scale = new Vector2(1.08f, 0.88f);
        subNode.ScaleTo(1, 0.12f);
    }

    public void SetSubNodePos(Vector2 pos)
    {
        step?.Kill();
        subNode.AnchoredPosition = SubLocalPos = pos;
    }

    internal void StepAside(Vector2 pos)
    {
        if (SubLocalPos == pos)
            return;
        SubLocalPos = pos;
        step?.Kill();
        step = subNode.MoveTo(pos, SideTime);
    }

    public void SetChessSize(float size)
    {
        if (this.size != size)
        {
            this.size = size;
            chessBody.ScaleTo(size, SideTime);
        }
        arrived.SetActive(chessStatus == ChessStatus.FINISH && size == LDConfig.smallSize);
    }

    // Standing together

    public void GoToSide(Vector2 pos)
    {
        if (Moves.IsMoving || Game.IsPlayerLeft(PlayerId))
            return;
        SetChessSize(Choice.IsTouchable ? LDConfig.chooseSize : LDConfig.scaleSize);
        StepAside(pos);
        Pieces.ResetSlibing();
        IsOverlap |= pos != Vector2.Zero;
    }

    public void AdjustToPos(Vector2 pos)
    {
        if (Moves.IsMoving)
            return;
        SetChessSize(Choice.IsTouchable ? LDConfig.chooseSize : LDConfig.normalSize);
        StepAside(pos);
        IsOverlap = false;
    }

    // Props

    /// <summary>The owner sees his cloaked pieces half transparent, and so does his partner, who may have to move them. The others don't see them at all.</summary>
    public void SetCloakStatus(bool cloakActive, bool fade)
    {
        HaveCloak = cloakActive;
        var target = !cloakActive ? 1 : IsUnseen ? 0 : LDConfig.PieceCloakAlpha;
        if (fade)
            FadeTo(target, 0.5f);
        else
            Alpha = target;
    }

    public void CancelCloakStatus(bool fade)
    {
        if (!HaveCloak)
            return;
        SetCloakStatus(false, fade);
        EventManager.Invoke(EventEnum.PelmarUseProp, PlayerSitId, LDConfig.CLOAK, ChessId);
    }

    public void BindShieldStatus(bool hasShield)
    {
        var isLost = HaveShield && !hasShield;
        HaveShield = hasShield;
        m_shield.SetActive(hasShield);
        if (isLost)
            EventManager.Invoke(EventEnum.PelmarUseProp, PlayerSitId, LDConfig.SHIELD, ChessId);
    }

    internal void UseSupply(int num)
    {
        buffSupply.SetActive(true);
        EventManager.Invoke(EventEnum.PelmarUseSupply, Node.AnchoredPosition, num);
        TrackEventManager.TagExpo("3000009", "supply_expo", "supply", "user_id", PlayerData.Inst.id.ToString());
    }

    internal void HideSupply() => buffSupply.SetActive(false);

    public void PlayEmoji(bool isCry)
    {
        m_cry.SetActive(isCry);
        m_cool.SetActive(!isCry);
        m_pieceTip.KillTweens(complete: true);
        WindowMotion.ShowFor(EmojiTime, m_pieceTip);
        PlaceFace(float.MaxValue);
        m_pieceTip.Scale = new Vector2(0.2f);
        m_pieceTip.ScaleTo(1, 0.25f).With(Eases.OutBack);
    }

    /// <summary>The number can come after it.</summary>
    void PlaceFace(float most)
    {
        var number = selectedStep.Node.ActiveSelf ? selectedStep.Node : movingStep.Node;
        var height = chessStatus is ChessStatus.HOME or ChessStatus.KILL_TO_HOME ? FaceInYard : number.ActiveSelf ? number.AnchoredPosition.Y + FaceOverNumber : FaceHeight;
        var now = m_pieceTip.AnchoredPosition.Y;
        m_pieceTip.AnchoredPosition = new Vector2(0, now + Math.Clamp(height - now, -most, most));
    }

    void HideEmoji() => WindowMotion.Show(m_pieceTip, false);

    internal Tween FadeTo(float alpha, float seconds) => Tweens.Value(Alpha, alpha, seconds, value => Alpha = value).On(Node);

    // Resets

    public void ClearState()
    {
        HideSupply();
        BindShieldStatus(false);
        CancelCloakStatus(false);
        Choice.HideOffer();
        Walk.HideSteps();
        HideEmoji();
        Moves.ClearMoveStatus();
        Pieces.BreakOverlap(this);
        Alpha = 1;
        Node.Scale = Vector2.One;
    }

    void ResumeGame()
    {
        Choice.SetUntouchable(-1);
        Moves.ClearMoveStatus();
    }
}
