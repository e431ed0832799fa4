using System.Numerics;
using ChessGame;
using Vorna.Engine;

namespace Vorna;

// How a piece shows its moves. Each move knows the number of the message that told it, and releases that message once.
public sealed partial class Piece
{
    const float HopHeight = 26;
    const int HopTones = 8;
    const float TakeOffTime = 0.15f;
    const float JumpTime = 0.25f;
    const float AfterJump = 0.1f;
    const float SupplyTime = 1;
    const float FlyTime = 0.4f;

    /// <summary>A captured piece flies off over the board, and grows in its yard from this part of its size.</summary>
    const float FlightHeight = 160;
    const float ReturnSize = 0.2f;

    /// <summary>A way longer than this tells the steps that are left.</summary>
    const int LongWay = 6;

    bool isMoving;

    public bool IsMoving => isMoving;
    bool isRocketFlying;
    PieceMove? move;
    PieceMove? deferred;
    int steps;
    int selectedNum;

    readonly List<Vector2> paths = [];
    int pathIndex, soundedCell;
    float moveLerpTime;
    Vector2 prePos;

    /// <summary>A move on its way: what the server told, and which queued message waits for its end.</summary>
    public sealed class PieceMove(ChessMoveResponse message, long handOut)
    {
        public ChessMoveResponse Message { get; } = message;

        public ChessMoveType Type { get; set; } = message.Type;

        public int FightId { get; set; } = message.fightId;

        public long HandOut { get; set; } = handOut;

        /// <summary>Where the captured piece stands inside its stack.</summary>
        public Vector2 SubPos { get; init; }

        public bool IsFromHome { get; set; }

        public MoveInfo Target => new(Message.gridPosition, Message.Area);
    }

    public void OnNetMove(PieceMove next)
    {
        try
        {
            Move(next);
        }
        catch (Exception x)
        {
            Debuger.LogException($"OnNetMove  chessStatus : {chessStatus}, currentMapIndex : {currentMapIndex}, moveInfo.gridPosition : {next.Message.gridPosition} Exception : {x}");
            PutOnTarget(next);
            Strike(next);
            Release(next);
        }
    }

    void Move(PieceMove next)
    {
        selectedStep.SetActive(false);
        tipGotoFinal.Node.SetActive(false);
        if (isRocketFlying)
        {
            deferred = next;
            return;
        }
        if (chessStatus == ChessStatus.KILL_TO_HOME)
            FinishHomecoming();
        if (IsThereAlready(next.Target))
        {
            Join(next);
            return;
        }
        if (Game.IsPlayerLeft(PlayerId))
        {
            Release(next);
            return;
        }

        SetChessSize(LDConfig.normalSize);
        subNode.MoveTo(Vector2.Zero, 0.1f);
        isOverlap = false;
        Node.SetAsLastSibling();
        if (chessStatus != ChessStatus.HOME)
            Pieces.BreakOverlap(this);
        Pieces.OnPlayerSelected(chessMapArea, ChessId);
        currentMapIndex = next.Target.HasArrived ? FinishIndex + ChessIndex : LDConfig.GetCorrectPos(next.Target.gridPos, next.Target.area);
        move = next;
        switch (chessStatus)
        {
            case ChessStatus.ONTHEWAY:
                Walk(next);
                break;
            case ChessStatus.HOME:
                TakeOff(next);
                break;
            default:
                move = null;
                Strike(next);
                Release(next);
                break;
        }
    }

    bool IsThereAlready(MoveInfo target) => target.HasArrived
        ? chessStatus == ChessStatus.FINISH
        : currentMapIndex == LDConfig.GetCorrectPos(target.gridPos, target.area);

    /// <summary>The client has shown this move ahead of the server: the running one takes the message over, a finished one ends it.</summary>
    void Join(PieceMove next)
    {
        if (isMoving && move != null)
        {
            move.Type = ChessMoveType.MoveNormal;
            move.HandOut = next.HandOut;
            move.FightId = next.FightId;
            return;
        }
        Strike(next);
        Release(next);
    }

    /// <summary>Whatever became of the move itself: who is captured goes home.</summary>
    void Strike(PieceMove next)
    {
        if (next.FightId != 0)
            Pieces.KillPiece(fightAnim, next.FightId);
    }

    void Release(PieceMove done, float delay = 0)
    {
        if (done.HandOut == 0)
            return;
        if (delay <= 0)
            GameNet.Inst.NextMsg(done.HandOut);
        else
            Pieces.After(delay, () => GameNet.Inst.NextMsg(done.HandOut), nameof(Release));
    }

    void PutOnTarget(PieceMove failed)
    {
        ClearMoveStatus();
        posInfo = failed.Target;
        chessStatus = posInfo.HasArrived ? ChessStatus.FINISH : ChessStatus.ONTHEWAY;
        currentMapIndex = posInfo.HasArrived ? FinishIndex + ChessIndex : LDConfig.GetCorrectPos(posInfo.gridPos, posInfo.area);
        Node.AnchoredPosition = PointOf(posInfo);
    }

    Vector2 PointOf(MoveInfo target) =>
        target.HasArrived ? LDConfig.GetCorrectEndPos(target.area, ChessIndex) : LDConfig.LD_MAP_POS[LDConfig.GetCorrectPos(target.gridPos, target.area)];

    // Walking

    void Walk(PieceMove next)
    {
        isMoving = true;
        var between = LDTools.GetDiffArea(posInfo.area, next.Target.area);
        selectedNum = LDTools.CalMoveSteps(between, posInfo.gridPos, next.Target.gridPos);
        paths.Clear();
        paths.AddRange(LDConfig.GetFullPath1(posInfo, next.Target, ChessIndex, selectedNum, between));
        pathIndex = 0;
        posInfo = next.Target;
        if (posInfo.HasArrived)
        {
            chessStatus = ChessStatus.FINISH;
            Pieces.RemoveActivePiece(this);
        }
        if (next.Type != ChessMoveType.MoveGankRocketChest)
        {
            BeginWalk();
            return;
        }
        UseSupply(selectedNum);
        Tweens.Delay(SupplyTime, BeginWalk).On(Node);
    }

    void BeginWalk()
    {
        SetChessSize(LDConfig.chooseSize);
        steps = selectedNum > LongWay ? selectedNum : 0;
        txtMovingStep.Content = steps.ToString();
        movingStep.SetActive(steps > 0);
        moveLerpTime = 0;
        soundedCell = -1;
        prePos = Node.AnchoredPosition;
        if (paths.Count == 0)
            EndWalk();
        else
            isWalking = true;
    }

    bool isWalking;

    protected override void OnUpdate()
    {
        if (isWalking)
            MoveStep(Clock.FrameTime);
    }

    void MoveStep(float time)
    {
        if (move is { FightId: > 0 } && pathIndex == paths.Count - 1)
        {
            isWalking = false;
            Node.SetAsLastSibling();
            movingStep.SetActive(false);
            JumpToKill(paths[pathIndex], EndWalk);
            return;
        }
        if (soundedCell != pathIndex)
            PlayHop();

        moveLerpTime += time;
        var part = Math.Min(1, moveLerpTime / LDConfig.MoveTime);
        Node.AnchoredPosition = Vector2.Lerp(prePos, paths[pathIndex], part) + new Vector2(0, HopHeight * MathF.Sin(part * MathF.PI));
        if (part < 1)
            return;

        // What is over goes into the next cell, so that n cells take n times the time of one.
        moveLerpTime -= LDConfig.MoveTime;
        prePos = paths[pathIndex];
        pathIndex++;
        Squash();
        CountStep();
        if (pathIndex < paths.Count)
            return;
        isWalking = false;
        Node.AnchoredPosition = prePos;
        EndWalk();
    }

    /// <summary>Each cell sounds half a tone higher than the one before, and after eight it begins anew.</summary>
    void PlayHop()
    {
        soundedCell = pathIndex;
        var tone = pathIndex % HopTones + 1;
        MusicManager.Inst.PlayGameSound(tone == 1 ? SoundDefine.tokenMove : $"Sound/token_move_{tone}");
    }

    void Squash()
    {
        subNode.Scale = new Vector2(1.08f, 0.88f);
        subNode.ScaleTo(1, 0.12f);
    }

    void CountStep()
    {
        if (steps < 1)
            return;
        steps--;
        txtMovingStep.Content = steps.ToString();
        if (steps > 1)
            return;
        movingStep.SetActive(false);
        DiceManager.Inst?.DisactiveReward(PlayerSitId);
        if (Game.RoomInfo.IsTeam && PlayerSitId % 2 == 0)
            DiceManager.Inst?.DisactiveReward(2 - PlayerSitId);
    }

    void EndWalk()
    {
        if (chessStatus == ChessStatus.FINISH)
            MusicManager.Inst.PlayGameSound(SoundDefine.firework);
        OnMoveFinish();
    }

    /// <summary>The last hop of a capture lands on the other piece.</summary>
    public void JumpToKill(Vector2 nextPosition, Action onComplete)
    {
        Tweens.Sequence()
            .Append(Node.MoveTo(nextPosition, JumpTime).With(Eases.InExpo))
            .Join(Node.ScaleTo(1.24f, JumpTime / 2).With(Eases.OutQuad).Repeat(2, backAndForth: true))
            .Pause(AfterJump)
            .Then(() =>
            {
                Node.Scale = Vector2.One;
                onComplete();
            })
            .On(Node);
    }

    void TakeOff(PieceMove next)
    {
        next.IsFromHome = true;
        if (next.SubPos != Vector2.Zero)
        {
            subNode.KillTweens();
            SetSubNodePos(next.SubPos);
        }
        selectedNum = LDConfig.flyNumLabel;
        posInfo = next.Target;
        Pieces.AddActivePieces(this);
        isMoving = true;
        Node.MoveTo(LDConfig.LD_MAP_POS[currentMapIndex], TakeOffTime).Then(() =>
        {
            chessStatus = ChessStatus.ONTHEWAY;
            Squash();
            OnMoveFinish();
        });
        EventManager.Invoke(EventEnum.PlayBornVfx, LDConfig.LD_MAP_POS[currentMapIndex], bornAnim);
        MusicManager.Inst.PlayGameSound(SoundDefine.tokenMove);
    }

    // The end of every move

    void OnMoveFinish()
    {
        if (move is not { } done)
            return;
        move = null;
        isMoving = false;
        var isOwnTurn = Game.FocusPlayerId == PlayerData.Inst.id;
        subNode.KillTweens(complete: true);
        movingStep.SetActive(false);
        if (done.FightId != 0)
        {
            if (isOwnTurn)
                EventManager.Invoke(EventEnum.LdActivityActionCheck, Node.Position, LdActivityActionType.Kill);
            Pieces.KillPiece(fightAnim, done.FightId);
        }
        Pieces.ResetSlibing();
        if (chessStatus == ChessStatus.FINISH)
            Arrive(isOwnTurn);
        else
            SetChessSize(btnChess.Interactable ? LDConfig.chooseSize : LDConfig.normalSize);

        Pieces.OnPieceMoveFinish(this);
        // What a chest gives is no die.
        EventManager.Invoke(EventEnum.ChessMoveFinish, this, done.Type == ChessMoveType.MoveGankRocketChest ? 0 : selectedNum);
        buffSupply.SetActive(false);
        Release(done, DelayOf(done));
        if (deferred is { } waiting)
        {
            deferred = null;
            OnNetMove(waiting);
        }
    }

    float DelayOf(PieceMove done) => done.Type switch
    {
        ChessMoveType.MoveRocket or ChessMoveType.MoveGankToEnd or ChessMoveType.MoveGankPortal => LDConfig.ROCKET_DELAY_NEXT_MSG,
        _ when isOverlap && !(done.IsFromHome && done.FightId != 0) => LDConfig.OVERLAP_NEXT_MSG,
        _ => 0,
    };

    void Arrive(bool isOwnTurn)
    {
        steps = 0;
        StopCircleAnimation();
        BindShieldStatus(false);
        CancelCloakStatus(true);
        SetSubNodePos(Vector2.Zero);
        SetChessSize(LDConfig.smallSize);
        currentMapIndex = FinishIndex + ChessIndex;
        EventManager.Invoke(EventEnum.PelmarArriveFinal, PlayerId, chessMapArea, PlayerSitId);
        Game.PlayFinal(chessMapArea, Node.AnchoredPosition, endAnim, isOwnTurn);
        if (isOwnTurn)
            EventManager.Invoke(EventEnum.LdActivityActionCheck, Node.Position, LdActivityActionType.Arrive);
    }

    // Special moves

    void BeginSpecial(PieceMove next)
    {
        ClearMovePath();
        move = next;
        isOverlap = false;
        isMoving = true;
        selectedNum = 0;
        Node.SetAsLastSibling();
        Pieces.BreakOverlap(this);
        posInfo = next.Target;
        chessStatus = posInfo.HasArrived ? ChessStatus.FINISH : ChessStatus.ONTHEWAY;
        currentMapIndex = posInfo.HasArrived ? FinishIndex + ChessIndex : LDConfig.GetCorrectPos(posInfo.gridPos, posInfo.area);
        if (posInfo.HasArrived)
            Pieces.RemoveActivePiece(this);
    }

    public void PortalMove(PieceMove next)
    {
        BeginSpecial(next);
        TrackEventManager.TagExpo("3000008", "move_expo", "move", "user_id", PlayerData.Inst.id.ToString());
        Tweens.Sequence()
            .Pause(Math.Max(0, next.Message.Time / 1000f - LDConfig.GankPortalTime))
            .Call(() => EventManager.Invoke(EventEnum.PelmarUsePortal, chessMapArea))
            .Append(Node.MoveTo(PointOf(posInfo), LDConfig.GankPortalTime).With(Eases.InBack))
            .Then(OnMoveFinish)
            .On(Node);
    }

    public void GankPortalToFinal(PieceMove next)
    {
        BeginSpecial(next);
        selectedStep.SetActive(false);
        Node.MoveTo(PointOf(posInfo), FlyTime).With(Eases.Linear).Then(OnMoveFinish);
    }

    public void OnRocketMove(PieceMove next)
    {
        if (isMoving)
        {
            // The running move ends at once; the flight begins where it led.
            Node.KillTweens(complete: true);
            if (move is { } running)
                Strike(running);
            PutOnTarget(next);
            Strike(next);
            Release(next);
            return;
        }
        var from = Node.AnchoredPosition;
        BeginSpecial(next);
        isRocketFlying = true;
        MusicManager.Inst.PlayGameSound(SoundDefine.rocket);
        var target = PointOf(posInfo);
        var rocket = Templates.Create(AssetDefine.PelmarRocket, Node.Parent);
        Alpha = 0;
        if (rocket != null)
        {
            rocket.AnchoredPosition = from;
            rocket.Angle = MathF.Atan2(target.Y - from.Y, target.X - from.X) * 180 / MathF.PI - 45;
            rocket.MoveTo(target, next.Message.Time / 1000f).With(Eases.Linear);
        }
        Node.MoveTo(target, next.Message.Time / 1000f).With(Eases.Linear).Then(() =>
        {
            rocket?.Destroy();
            SetCloakStatus(false, false);
            isRocketFlying = false;
            if (posInfo.HasArrived)
                MusicManager.Inst.PlayGameSound(SoundDefine.firework);
            OnMoveFinish();
        });
    }

    // Home and goal

    /// <summary>Captured: gone at once, and back in the yard after the blow has been seen.</summary>
    public void BeHit2Home(int byAnim)
    {
        if (chessStatus is ChessStatus.HOME or ChessStatus.KILL_TO_HOME)
            return;
        MusicManager.Inst.PlayGameSound(SoundDefine.kill);
        EventManager.Invoke(EventEnum.PlayFightVfx, Node.AnchoredPosition, byAnim);
        ClearState();
        chessStatus = ChessStatus.KILL_TO_HOME;
        Pieces.RemoveActivePiece(this);
        currentMapIndex = HomeIndex + ChessIndex;

        var from = DrawnPosition;
        RevertToHomePos();
        SetChessSize(LDConfig.normalSize);
        SetSubNodePos(Vector2.Zero);
        Node.Scale = new Vector2(ReturnSize);
        Alpha = 0;
        FlyOff(from, Node.AnchoredPosition);
        Tweens.Delay(LDConfig.HitTime, () =>
        {
            EventManager.Invoke(EventEnum.PlayHittedVfx, Node.AnchoredPosition, byAnim);
            FadeTo(1, LDConfig.BehitFadeTime);
            Node.ScaleTo(1, LDConfig.BehitFadeTime).With(Eases.OutBack).Then(() =>
            {
                PlayEmoji(true);
                OnBackHome();
            });
        }).On(Node);
    }

    /// <summary>Its picture tumbles through the air into the yard, where the piece grows again.</summary>
    void FlyOff(Vector2 from, Vector2 home)
    {
        var picture = new Node("thrown", Pieces.LabelLayer) { SizeDelta = imgPiece.Node.Size, Scale = new Vector2(LDConfig.normalSize), AnchoredPosition = from };
        var image = picture.AddComponent<Image>();
        image.Sprite = imgPiece.Sprite;
        image.Touchable = false;
        var turns = from.X < home.X ? -360 : 360;
        Tweens.Value(0, 1, LDConfig.HitTime, part =>
        {
            picture.AnchoredPosition = Vector2.Lerp(from, home, part) + new Vector2(0, FlightHeight * MathF.Sin(part * MathF.PI));
            picture.Angle = turns * 2 * part;
            picture.Scale = new Vector2(LDConfig.normalSize * (1 + MathF.Sin(part * MathF.PI) * 0.5f) * (1 - part * part * (1 - ReturnSize)));
        }).With(Eases.InOutSine).On(picture).Then(picture.Destroy);
    }

    /// <summary>A move for a piece that is still coming home: it is home now.</summary>
    void FinishHomecoming()
    {
        Node.KillTweens();
        RevertToHomePos();
        OnBackHome();
    }

    public void Fly2Home()
    {
        ClearState();
        currentMapIndex = HomeIndex + ChessIndex;
        Pieces.RemoveActivePiece(this);
        Node.MoveTo(LDConfig.LD_START_POS_ARRAY[PlayerSitId][ChessIndex], FlyTime).With(Eases.Linear).Then(OnBackHome);
    }

    void OnBackHome()
    {
        Alpha = 1;
        Node.Scale = Vector2.One;
        btnChess.Interactable = false;
        SetSubNodePos(Vector2.Zero);
        SetChessSize(LDConfig.normalSize);
        isOverlap = false;
        showSteps.Clear();
        chessStatus = ChessStatus.HOME;
        posInfo = new MoveInfo(LDConfig.HomePos + 1 + ChessIndex, chessMapArea);
        selectedNum = 0;
        Pieces.RemoveActivePiece(this);
        BindShieldStatus(false);
    }

    public void Fly2Final()
    {
        ClearState();
        currentMapIndex = FinishIndex + ChessIndex;
        Pieces.RemoveActivePiece(this);
        Node.MoveTo(LDConfig.LD_END_POS_ARRAY[PlayerSitId][ChessIndex], FlyTime).With(Eases.Linear).Then(() =>
        {
            chessStatus = ChessStatus.FINISH;
            btnChess.Interactable = false;
            showSteps.Clear();
            isOverlap = false;
            selectedNum = 0;
            SetSubNodePos(Vector2.Zero);
            SetChessSize(LDConfig.smallSize);
        });
    }

    void ClearMovePath()
    {
        isWalking = false;
        paths.Clear();
        pathIndex = 0;
        moveLerpTime = 0;
    }

    /// <summary>Ends what moves; the message that waits for it is released or already forgotten.</summary>
    void ClearMoveStatus()
    {
        var unfinished = move;
        move = null;
        deferred = null;
        isRocketFlying = isMoving = false;
        ClearMovePath();
        Node.KillTweens();
        subNode.KillTweens();
        Node.Scale = subNode.Scale = Vector2.One;
        if (unfinished != null)
            Release(unfinished);
    }
}
