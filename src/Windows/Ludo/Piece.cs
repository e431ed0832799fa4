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
/// One piece of the board. The server decides where it goes; the piece shows it, and lets its player choose among the moves offered.
/// </summary>
public sealed partial class Piece : BaseBehaviour
{
    const int HomeIndex = 100;
    const int FinishIndex = 1000;
    const int DefaultSkin = 11000;
    const float EmojiTime = 1.5f;

    /// <summary>The piece whose steps are being chosen stands out most.</summary>
    const float ChosenSize = LDConfig.bigSize;

    [Bind("piece")] Node chessBody = null!;
    [Bind("piece/Pos")] Node subNode = null!;
    [Bind("Pos/btn_piece")] Button btnChess = null!;
    [Bind("Pos/btn_piece")] Image imgPiece = null!;
    [Bind("Pos/btn_piece/head")] Image head = null!;
    [Bind("btn_touch")] Button btnTouch = null!;
    [Bind("circle")] Node animCircle = null!;
    [Bind("labels")] Node labels = null!;
    [Bind("movingStep")] Node movingStep = null!;
    [Bind("selectedStep")] Node selectedStep = null!;
    [Bind("movingStep/Text")] Text txtMovingStep = null!;
    [Bind("selectedStep/Text")] Text txtSelectedStep = null!;
    [Bind("tipGotoFinal")] Button tipGotoFinal = null!;
    [Bind("PieceTip")] Node m_pieceTip = null!;
    [Bind("PieceTip/cry")] Node m_cry = null!;
    [Bind("PieceTip/smile")] Node m_cool = null!;
    [Bind("shield")] Node m_shield = null!;
    [Bind("supply")] Node buffSupply = null!;
    AlphaGroup chessCanvas = null!;
    AlphaGroup labelsCanvas = null!;

    readonly List<int> showSteps = [];
    ChessMoveItemPlus nextMoveInfo = new();
    MoveInfo posInfo;
    bool isOverlap;
    int bornAnim, fightAnim, endAnim;
    Vector2 touchPlace;

    public int PlayerId { get; private set; }

    public int ChessId { get; private set; }

    public int PlayerSitId { get; private set; }

    public int ChessIndex { get; private set; }

    /// <summary>The cell it stands on; 100 and up at home, 1000 and up when it has arrived.</summary>
    public int currentMapIndex { get; private set; }

    public ChessStatus chessStatus { get; private set; }

    public ChessMapArea chessMapArea { get; private set; }

    public bool HaveCloak { get; private set; }

    public bool HaveShield { get; private set; }

    public bool IsProtected => HaveCloak || HaveShield;

    public bool IsTouchable => btnChess.Interactable;

    public Vector2 SubLocalPos => subNode.AnchoredPosition;

    public Node Picture => imgPiece.Node;

    public Node TouchArea => btnTouch.Node;

    /// <summary>Tells a piece that is home from one on the last cell.</summary>
    [Bind] readonly Node arrived = null!;

    /// <summary>The flower of its cell, which it hides.</summary>
    [Bind] readonly Node safe = null!;

    /// <summary>Where it is drawn: beside the middle of its cell when others stand there too.</summary>
    public Vector2 DrawnPosition => Node.AnchoredPosition + subNode.AnchoredPosition * chessBody.Scale;

    static LDGameManager Game => LDGameManager.Inst;

    static PieceManager Pieces => PieceManager.Inst!;

    /// <summary>How far a piece can go is read as well while its owner sees it through a cloak.</summary>
    float Alpha
    {
        get => chessCanvas.Alpha;
        set => (chessCanvas.Alpha, labelsCanvas.Alpha) = (value, Math.Min(1, value / LDConfig.PieceCloakAlpha));
    }

    protected override void OnCreated()
    {
        chessCanvas = Node.GetOrAddComponent<AlphaGroup>();
        labelsCanvas = labels.GetOrAddComponent<AlphaGroup>();
        touchPlace = btnTouch.Node.AnchoredPosition;
        btnChess.onClick.Add(OnPieceClick);
        btnTouch.onClick.Add(OnPieceClick);
        tipGotoFinal.onClick.Add(OnPieceClick);
    }

    protected override void OnEnabled()
    {
        Hear(EventManager.Inst.LudoStartRevert, ResumeGame);
        Hear(EventEnum.PelmarFlushGameRequest, ClearMoveStatus);
        Hear<int>(EventEnum.SetPieceSkin, LoadSkin);
    }

    /// <summary>Numbers and faces lie above all pieces, and follow their own one.</summary>
    protected override void OnLateUpdate()
    {
        labels.AnchoredPosition = DrawnPosition;
        safe.SetActive(!isMoving && chessStatus == ChessStatus.ONTHEWAY && LDConfig.HasFlower(currentMapIndex));
    }

    protected override void OnDestroyed()
    {
        Node.KillTweens();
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
        labels.SetParent(Pieces.LabelLayer);
        chessMapArea = color.Color;
        isOverlap = false;
        btnChess.Interactable = false;
        SetUntouchable(-1);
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
        ClearState();
        StopCircleAnimation();
        SetSubNodePos(Vector2.Zero);
        posInfo = new MoveInfo(data.gridPosition, data.Area);
        if (posInfo.IsAtHome)
        {
            chessStatus = ChessStatus.HOME;
            RevertToHomePos();
            SetChessSize(LDConfig.normalSize);
            currentMapIndex = HomeIndex + ChessIndex;
        }
        else if (posInfo.HasArrived)
        {
            chessStatus = ChessStatus.FINISH;
            Node.AnchoredPosition = LDConfig.GetCorrectEndPos(chessMapArea, ChessIndex);
            SetChessSize(LDConfig.smallSize);
            currentMapIndex = FinishIndex + ChessIndex;
        }
        else if (!Game.IsPlayerLeft(PlayerId))
        {
            chessStatus = ChessStatus.ONTHEWAY;
            currentMapIndex = LDConfig.GetCorrectPos(data.gridPosition, data.Area);
            Node.AnchoredPosition = LDConfig.LD_MAP_POS[currentMapIndex];
            SetChessSize(LDConfig.normalSize);
            Pieces.AddActivePieces(this);
            Pieces.CheckPieces(this, true);
        }
    }

    public void InitSkinStyle(Common.UseSkinProto? skin)
    {
        LoadSkin(skin?.chessSkinId ?? 0);
        (bornAnim, fightAnim, endAnim) = skin == null ? (0, 0, 0) : (skin.chessBornAnimation, skin.chessFightAnimation, skin.chessEndAnimation);
        if (skin != null)
            EventManager.Invoke(EventEnum.PreloadGameSkin, skin);
    }

    /// <summary>The house's own figure stands there until that of the skin has arrived.</summary>
    void LoadSkin(int skinId)
    {
        AssetWatchExtends.DestroyAssetObserver<SkinCacheWidget>(Node);
        imgPiece.Sprite = Pictures.Load($"Textures/Look/piece-{LDTools.PictureName(chessMapArea)}");
        Dress(null, null);
        if (skinId is not (0 or DefaultSkin))
            AssetBundleManager.Inst.LoadAssetBundle<PieceBundle>(skinId, Node, bundle =>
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
        foreach (var label in (Node[])[movingStep, selectedStep])
        {
            var back = label.GetComponent<Image>()!;
            (back.Sprite, back.Fill) = (stepMark, stepMark == null ? $"board-{LDTools.PictureName(chessMapArea)}" : "");
        }
        head.Sprite = top;
        head.Node.SetActive(top != null);
    }

    public void RevertToHomePos() => Node.AnchoredPosition = LDConfig.LD_START_POS_ARRAY[PlayerSitId][ChessIndex];

    public void SetSubNodePos(Vector2 pos) => subNode.AnchoredPosition = pos;

    public void SetChessSize(float size)
    {
        chessBody.Scale = new Vector2(size);
        arrived.SetActive(chessStatus == ChessStatus.FINISH && size == LDConfig.smallSize);
    }

    // Choosing

    public void SetTouchable(ChessMoveItemPlus info)
    {
        btnChess.Interactable = true;
        if (chessStatus == ChessStatus.FINISH)
            return;
        if (chessStatus == ChessStatus.ONTHEWAY)
            SetChessSize(LDConfig.chooseSize);

        StartCircleAnimation();
        SetTouchableStatus(true);
        PlaceTouch();
        info.dices.Sort();
        showSteps.Clear();
        showSteps.AddRange(info.dices);
        txtSelectedStep.Content = string.Join(",", showSteps);
        nextMoveInfo = info;
        ActiveSelectStep(showSteps.Count > 0, info.chooseType);
    }

    public void SetTouchableStatus(bool show) => btnTouch.Node.SetActive(show);

    /// <summary>The area to touch gives way to those of its neighbours.</summary>
    public void PlaceTouch()
    {
        var offset = PieceTool.ExecutePieceStrategy(this);
        btnTouch.Node.AnchoredPosition = touchPlace + offset;
        tipGotoFinal.Node.AnchoredPosition = tipGotoFinal.Node.AnchoredPosition with { X = offset.X };
    }

    /// <param name="id">The chosen piece keeps its size.</param>
    public void SetUntouchable(int id)
    {
        StopCircleAnimation();
        SetTouchableStatus(false);
        btnChess.Interactable = false;
        steps = 0;
        ActiveSelectStep(false, GameOperateChooseType.ChooseTypeNone);
        movingStep.SetActive(false);
        if (chessStatus == ChessStatus.ONTHEWAY && ChessId != id)
            SetChessSize(isOverlap ? LDConfig.scaleSize : LDConfig.normalSize);
    }

    void ActiveSelectStep(bool status, GameOperateChooseType chooseType)
    {
        selectedStep.SetActive(status && chooseType != GameOperateChooseType.ChooseTypeGankToEnd);
        tipGotoFinal.Node.SetActive(status && chooseType == GameOperateChooseType.ChooseTypeGankToEnd);
    }

    /// <summary>The player touched it: the board asks how far, unless there is only one way.</summary>
    public void OnPieceClick()
    {
        if (showSteps.Count == 0 || !btnChess.Interactable)
            return;
        SetChessSize(ChosenSize);
        selectedStep.SetActive(false);
        EventManager.Invoke<ChessInfo, Action<int>, Action>(EventEnum.SelectChess, GetChessInfo(), OnStepSelected, OnStepDeselected);
    }

    void OnStepSelected(int num)
    {
        if (!nextMoveInfo.itemList.TryGetValue(num, out var item))
            return;
        showSteps.Clear();
        Pieces.OnPlayerSelected(chessMapArea, ChessId);
        GameNet.Inst.SendChooseChess(ChessId, item, num);
        selectedNum = num;
    }

    void OnStepDeselected()
    {
        if (!btnChess.Interactable)
            return;
        SetChessSize(chessStatus == ChessStatus.ONTHEWAY ? LDConfig.chooseSize : LDConfig.normalSize);
        ActiveSelectStep(true, nextMoveInfo.chooseType);
    }

    public ChessInfo GetChessInfo() => new(ChessId, currentMapIndex, chessMapArea, nextMoveInfo, Node.Position, subNode.Position);

    void StartCircleAnimation()
    {
        animCircle.SetActive(true);
        animCircle.KillTweens();
        animCircle.Scale = Vector2.One;
        animCircle.ScaleTo(1.18f, 0.55f).With(Eases.InOutSine).Repeat(-1, backAndForth: true);
    }

    void StopCircleAnimation()
    {
        animCircle.KillTweens();
        animCircle.SetActive(false);
    }

    // Standing together

    public void GoToSide(Vector2 pos)
    {
        if (isMoving || Game.IsPlayerLeft(PlayerId))
            return;
        SetChessSize(btnChess.Interactable ? LDConfig.chooseSize : LDConfig.scaleSize);
        SetSubNodePos(pos);
        Pieces.ResetSlibing();
        isOverlap |= pos != Vector2.Zero;
    }

    public void AdjustToPos(Vector2 pos)
    {
        SetChessSize(btnChess.Interactable ? LDConfig.chooseSize : LDConfig.normalSize);
        SetSubNodePos(pos);
        isOverlap = false;
    }

    // Props

    /// <summary>The owner sees his cloaked pieces half transparent, the others don't see them at all.</summary>
    public void SetCloakStatus(bool cloakActive, bool fade)
    {
        HaveCloak = cloakActive;
        var target = !cloakActive ? 1 : PlayerId == PlayerData.Inst.id ? LDConfig.PieceCloakAlpha : 0;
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

    void UseSupply(int num)
    {
        buffSupply.SetActive(true);
        EventManager.Invoke(EventEnum.PelmarUseSupply, Node.AnchoredPosition, num);
        TrackEventManager.TagExpo("3000009", "supply_expo", "supply", "user_id", PlayerData.Inst.id.ToString());
    }

    public void PlayEmoji(bool isCry)
    {
        m_cry.SetActive(isCry);
        m_cool.SetActive(!isCry);
        m_pieceTip.SetActive(true);
        m_pieceTip.KillTweens();
        m_pieceTip.Scale = new Vector2(0.2f);
        m_pieceTip.ScaleTo(1, 0.25f).With(Eases.OutBack);
        CancelScheduled(nameof(HideEmoji));
        After(EmojiTime, HideEmoji);
    }

    void HideEmoji() => m_pieceTip.SetActive(false);

    Tween FadeTo(float alpha, float seconds) => Tweens.Value(Alpha, alpha, seconds, value => Alpha = value).On(Node);

    // Hints

    public bool IsCanMoveKill() => nextMoveInfo.itemList.Values.Any(item =>
    {
        var target = LDConfig.GetCorrectPos(item.gridPosition, item.Area);
        return item.gridPosition > LDConfig.ServerArrivePos && !LDConfig.IsSafeArea(target)
            && Pieces.GetPieceByMapIndex(target) is { IsProtected: false } other && other.PlayerId != PlayerData.Inst.id;
    });

    public bool IsCanMoveSafe() => nextMoveInfo.itemList.Values.Any(item => StepSelectCtrl.SafeCells.Contains(LDConfig.GetCorrectPos(item.gridPosition, item.Area)));

    // Resets

    public void ClearState()
    {
        steps = 0;
        buffSupply.SetActive(false);
        BindShieldStatus(false);
        CancelCloakStatus(false);
        ActiveSelectStep(false, GameOperateChooseType.ChooseTypeNone);
        movingStep.SetActive(false);
        HideEmoji();
        ClearMoveStatus();
        Pieces.BreakOverlap(this);
        Alpha = 1;
        Node.Scale = Vector2.One;
    }

    void ResumeGame()
    {
        SetUntouchable(-1);
        ClearMoveStatus();
    }
}
