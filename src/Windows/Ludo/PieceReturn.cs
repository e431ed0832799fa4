using System.Numerics;
using Vorna.Engine;

namespace Vorna;

/// <summary>How a piece leaves the road without walking: captured, with its player, or to the goal because another one of its colour has arrived.</summary>
public sealed class PieceReturn : PiecePart
{
    const float FlyTime = 0.4f;

    /// <summary>A captured piece flies off over the board, and grows in its yard from this part of its size.</summary>
    const float FlightHeight = 160, ReturnSize = 0.2f;

    MoveInfo Yard => new(LDConfig.HomePos + 1 + Piece.ChessIndex, Piece.chessMapArea);

    MoveInfo Goal => new(LDConfig.ServerArrivePos, Piece.chessMapArea);

    /// <summary>Captured: gone at once, and back in the yard after the blow has been seen.</summary>
    public void BeHit2Home(int byAnim)
    {
        if (Piece.chessStatus is ChessStatus.HOME or ChessStatus.KILL_TO_HOME)
            return;
        MusicManager.Inst.PlayGameSound(SoundDefine.kill);
        EventManager.Invoke(EventEnum.PlayFightVfx, Node.AnchoredPosition, byAnim);
        Piece.ClearState();
        Piece.chessStatus = ChessStatus.KILL_TO_HOME;
        Pieces.RemoveActivePiece(Piece);
        Piece.currentMapIndex = Piece.CellOf(Yard);

        var from = Piece.DrawnPosition;
        Piece.RevertToHomePos();
        Piece.SetChessSize(LDConfig.normalSize);
        Piece.SetSubNodePos(Vector2.Zero);
        Node.Scale = new Vector2(ReturnSize);
        Piece.Alpha = 0;
        FlyOff(from, Node.AnchoredPosition);
        Tweens.Delay(LDConfig.HitTime, () =>
        {
            EventManager.Invoke(EventEnum.PlayHittedVfx, Node.AnchoredPosition, byAnim);
            Piece.FadeTo(1, LDConfig.BehitFadeTime);
            Node.ScaleTo(1, LDConfig.BehitFadeTime).With(Eases.OutBack).Then(() =>
            {
                Piece.PlayEmoji(true);
                OnBackHome();
            });
        }).On(Node);
    }

    /// <summary>Its picture tumbles through the air into the yard, where the piece grows again.</summary>
    void FlyOff(Vector2 from, Vector2 home)
    {
        var picture = new Node("thrown", Pieces.LabelLayer) { SizeDelta = Piece.Picture.Size, Scale = new Vector2(LDConfig.normalSize), AnchoredPosition = from };
        var image = picture.AddComponent<Image>();
        image.Sprite = Piece.Picture.GetComponent<Image>()!.Sprite;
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
    public void FinishHomecoming()
    {
        Node.KillTweens();
        Piece.RevertToHomePos();
        OnBackHome();
    }

    public void Fly2Home()
    {
        Piece.ClearState();
        Piece.currentMapIndex = Piece.CellOf(Yard);
        Pieces.RemoveActivePiece(Piece);
        Node.MoveTo(LDConfig.LD_START_POS_ARRAY[Piece.PlayerSitId][Piece.ChessIndex], FlyTime).With(Eases.Linear).Then(OnBackHome);
    }

    void OnBackHome()
    {
        Piece.Alpha = 1;
        Node.Scale = Vector2.One;
        Piece.Choice.Forget();
        Piece.SetSubNodePos(Vector2.Zero);
        Piece.SetChessSize(LDConfig.normalSize);
        Piece.IsOverlap = false;
        Piece.chessStatus = ChessStatus.HOME;
        Piece.Place = Yard;
        Pieces.RemoveActivePiece(Piece);
        Piece.BindShieldStatus(false);
    }

    public void Fly2Final()
    {
        Piece.ClearState();
        Piece.currentMapIndex = Piece.CellOf(Goal);
        Pieces.RemoveActivePiece(Piece);
        Node.MoveTo(LDConfig.LD_END_POS_ARRAY[Piece.PlayerSitId][Piece.ChessIndex], FlyTime).With(Eases.Linear).Then(() =>
        {
            Piece.chessStatus = ChessStatus.FINISH;
            Piece.Choice.Forget();
            Piece.IsOverlap = false;
            Piece.SetSubNodePos(Vector2.Zero);
            Piece.SetChessSize(LDConfig.smallSize);
        });
    }
}
