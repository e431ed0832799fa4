using System.Numerics;
using ChessGame;
using Vorna.Engine;

namespace Vorna;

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

/// <summary>Shows what the server says of a piece's moves. Each move knows the number of the message that told it, and releases that message once.</summary>
public sealed class PieceMoves : PiecePart
{
    const float TakeOffTime = 0.15f;
    const float SupplyTime = 1;
    const float FlyTime = 0.4f;

    bool isRocketFlying;
    PieceMove? move;
    PieceMove? deferred;

    public bool IsMoving { get; private set; }

    /// <summary>How far it goes, or what the player has chosen for it.</summary>
    public int Steps { get; set; }

    protected override void OnEnabled() => Hear(EventEnum.PelmarFlushGameRequest, ClearMoveStatus);

    public void OnNetMove(PieceMove next)
    {
        try
        {
            Move(next);
        }
        catch (Exception x)
        {
            Debuger.LogException($"OnNetMove  chessStatus : {Piece.chessStatus}, currentMapIndex : {Piece.currentMapIndex}, moveInfo.gridPosition : {next.Message.gridPosition} Exception : {x}");
            PutOnTarget(next);
            Strike(next);
            Release(next);
        }
    }

    void Move(PieceMove next)
    {
        Piece.Choice.HideOffer();
        if (isRocketFlying)
        {
            deferred = next;
            return;
        }
        if (Piece.chessStatus == ChessStatus.KILL_TO_HOME)
            Piece.Return.FinishHomecoming();
        if (IsThereAlready(next.Target))
        {
            Join(next);
            return;
        }
        if (Game.IsPlayerLeft(Piece.PlayerId))
        {
            Release(next);
            return;
        }

        Piece.SetChessSize(LDConfig.normalSize);
        Piece.StepAside(Vector2.Zero);
        Piece.IsOverlap = false;
        Node.SetAsLastSibling();
        if (Piece.chessStatus != ChessStatus.HOME)
            Pieces.BreakOverlap(Piece);
        Pieces.OnPlayerSelected(Piece.chessMapArea, Piece.ChessId);
        Piece.currentMapIndex = Piece.CellOf(next.Target);
        move = next;
        switch (Piece.chessStatus)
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
        ? Piece.chessStatus == ChessStatus.FINISH
        : Piece.currentMapIndex == LDConfig.GetCorrectPos(target.gridPos, target.area);

    /// <summary>The client has shown this move ahead of the server: the running one takes the message over, a finished one ends it.</summary>
    void Join(PieceMove next)
    {
        if (IsMoving && move != null)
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
            Pieces.KillPiece(Piece.FightAnim, next.FightId);
    }

    void Release(PieceMove done, float delay = 0)
    {
        if (done.HandOut == 0)
            return;
        if (delay <= 0)
            GameNet.Inst.NextMsg(done.HandOut);
        else
            Pieces.After(delay, () => GameNet.Inst.NextMsg(done.HandOut));
    }

    void PutOnTarget(PieceMove failed)
    {
        ClearMoveStatus();
        Piece.Occupy(failed.Target);
        Node.AnchoredPosition = PointOf(Piece.Place);
    }

    Vector2 PointOf(MoveInfo target) =>
        target.HasArrived ? LDConfig.GetCorrectEndPos(target.area, Piece.ChessIndex) : LDConfig.LD_MAP_POS[LDConfig.GetCorrectPos(target.gridPos, target.area)];

    // Walking

    void Walk(PieceMove next)
    {
        IsMoving = true;
        var between = LDTools.GetDiffArea(Piece.Place.area, next.Target.area);
        Steps = LDTools.CalMoveSteps(between, Piece.Place.gridPos, next.Target.gridPos);
        List<Vector2> path = [.. LDConfig.GetFullPath1(Piece.Place, next.Target, Piece.ChessIndex, Steps, between)];
        Piece.Occupy(next.Target);
        if (Piece.Place.HasArrived)
            Pieces.RemoveActivePiece(Piece);
        if (next.Type != ChessMoveType.MoveGankRocketChest)
        {
            BeginWalk(path);
            return;
        }
        Piece.UseSupply(Steps);
        Tweens.Delay(SupplyTime, () => BeginWalk(path)).On(Node);
    }

    void BeginWalk(List<Vector2> path)
    {
        Piece.SetChessSize(LDConfig.chooseSize);
        Piece.Walk.Begin(path, Steps, () => move is { FightId: > 0 }, EndWalk);
    }

    void EndWalk()
    {
        if (Piece.chessStatus == ChessStatus.FINISH)
            MusicManager.Inst.PlayGameSound(SoundDefine.firework);
        OnMoveFinish();
    }

    void TakeOff(PieceMove next)
    {
        next.IsFromHome = true;
        if (next.SubPos != Vector2.Zero)
        {
            Piece.SubNode.KillTweens();
            Piece.SetSubNodePos(next.SubPos);
        }
        Steps = LDConfig.flyNumLabel;
        Piece.Place = next.Target;
        Pieces.AddActivePieces(Piece);
        IsMoving = true;
        Node.MoveTo(LDConfig.LD_MAP_POS[Piece.currentMapIndex], TakeOffTime).Then(() =>
        {
            Piece.chessStatus = ChessStatus.ONTHEWAY;
            Piece.Squash();
            OnMoveFinish();
        });
        EventManager.Invoke(EventEnum.PlayBornVfx, LDConfig.LD_MAP_POS[Piece.currentMapIndex], Piece.BornAnim);
        MusicManager.Inst.PlayGameSound(SoundDefine.tokenMove);
    }

    // The end of every move

    void OnMoveFinish()
    {
        if (move is not { } done)
            return;
        move = null;
        IsMoving = false;
        var isOwnTurn = Game.FocusPlayerId == PlayerData.Inst.id;
        Piece.SubNode.KillTweens(complete: true);
        Piece.SetSubNodePos(Vector2.Zero);
        Piece.Walk.HideSteps();
        if (done.FightId != 0)
        {
            if (isOwnTurn)
                EventManager.Invoke(EventEnum.LdActivityActionCheck, Node.Position, LdActivityActionType.Kill);
            Pieces.KillPiece(Piece.FightAnim, done.FightId);
        }
        Pieces.ResetSlibing();
        if (Piece.chessStatus == ChessStatus.FINISH)
            Arrive(isOwnTurn);
        else
            Piece.SetChessSize(Piece.Choice.IsTouchable ? LDConfig.chooseSize : LDConfig.normalSize);

        Pieces.OnPieceMoveFinish(Piece);
        // What a chest gives is no die.
        EventManager.Invoke(EventEnum.ChessMoveFinish, Piece, done.Type == ChessMoveType.MoveGankRocketChest ? 0 : Steps);
        Piece.HideSupply();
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
        _ when Piece.IsOverlap && !(done.IsFromHome && done.FightId != 0) => LDConfig.OVERLAP_NEXT_MSG,
        _ => 0,
    };

    void Arrive(bool isOwnTurn)
    {
        Piece.Choice.StopCircleAnimation();
        Piece.BindShieldStatus(false);
        Piece.CancelCloakStatus(true);
        Piece.SetSubNodePos(Vector2.Zero);
        Piece.SetChessSize(LDConfig.smallSize);
        EventManager.Invoke(EventEnum.PelmarArriveFinal, Piece.PlayerId, Piece.chessMapArea, Piece.PlayerSitId);
        Game.PlayFinal(Piece.chessMapArea, Node.AnchoredPosition, Piece.EndAnim, isOwnTurn);
        if (isOwnTurn)
            EventManager.Invoke(EventEnum.LdActivityActionCheck, Node.Position, LdActivityActionType.Arrive);
    }

    // Special moves

    void BeginSpecial(PieceMove next)
    {
        Piece.Walk.Stop();
        move = next;
        Piece.IsOverlap = false;
        IsMoving = true;
        Steps = 0;
        Node.SetAsLastSibling();
        Pieces.BreakOverlap(Piece);
        Piece.Occupy(next.Target);
        if (Piece.Place.HasArrived)
            Pieces.RemoveActivePiece(Piece);
    }

    public void PortalMove(PieceMove next)
    {
        BeginSpecial(next);
        TrackEventManager.TagExpo("3000008", "move_expo", "move", "user_id", PlayerData.Inst.id.ToString());
        Tweens.Sequence()
            .Pause(Math.Max(0, next.Message.Time / 1000f - LDConfig.GankPortalTime))
            .Call(() => EventManager.Invoke(EventEnum.PelmarUsePortal, Piece.chessMapArea))
            .Append(Node.MoveTo(PointOf(Piece.Place), LDConfig.GankPortalTime).With(Eases.InBack))
            .Then(OnMoveFinish)
            .On(Node);
    }

    public void GankPortalToFinal(PieceMove next)
    {
        BeginSpecial(next);
        Piece.Choice.HideOffer();
        Node.MoveTo(PointOf(Piece.Place), FlyTime).With(Eases.Linear).Then(OnMoveFinish);
    }

    public void OnRocketMove(PieceMove next)
    {
        if (IsMoving)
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
        var target = PointOf(Piece.Place);
        var rocket = Templates.Create(AssetDefine.PelmarRocket, Node.Parent);
        Piece.Alpha = 0;
        if (rocket != null)
        {
            rocket.AnchoredPosition = from;
            rocket.Angle = MathF.Atan2(target.Y - from.Y, target.X - from.X) * 180 / MathF.PI - 45;
            rocket.MoveTo(target, next.Message.Time / 1000f).With(Eases.Linear);
        }
        Node.MoveTo(target, next.Message.Time / 1000f).With(Eases.Linear).Then(() =>
        {
            rocket?.Destroy();
            Piece.SetCloakStatus(false, false);
            isRocketFlying = false;
            if (Piece.Place.HasArrived)
                MusicManager.Inst.PlayGameSound(SoundDefine.firework);
            OnMoveFinish();
        });
    }

    /// <summary>Ends what moves; the message that waits for it is released or already forgotten.</summary>
    public void ClearMoveStatus()
    {
        var unfinished = move;
        move = null;
        deferred = null;
        isRocketFlying = IsMoving = false;
        Piece.Walk.Stop();
        Node.KillTweens();
        Piece.SubNode.KillTweens(complete: true);
        Node.Scale = Piece.SubNode.Scale = Vector2.One;
        if (unfinished != null)
            Release(unfinished);
    }
}
