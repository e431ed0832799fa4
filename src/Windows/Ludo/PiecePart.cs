namespace Vorna;

/// <summary>Something that a piece does by itself.</summary>
public abstract class PiecePart : BaseBehaviour
{
    protected Piece Piece => field ??= GetComponent<Piece>()!;

    protected static LDGameManager Game => LDGameManager.Inst;

    protected static PieceManager Pieces => PieceManager.Inst!;
}
