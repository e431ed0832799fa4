using System.Numerics;

namespace ChessGame;

public partial class ChessMoveResponse
{
    /// <summary>Where the captured piece stood within its field when the move began.</summary>
    public Vector3 subPos;

    /// <summary>Runs when the piece has arrived.</summary>
    public Action? moveFinish;
}
