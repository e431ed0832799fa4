namespace ChessGame;

public partial class GameRankData
{
    public bool IsTop => gameRankNum >= gameRankMaxNum;

    public int GetScore() => Math.Min(gameRankNum, gameRankMaxNum);

    /// <summary>What an action on the board is worth.</summary>
    public int GetActionScore(int actionKind) =>
        integralTypes.Find(entry => entry.integralType == actionKind)?.integralNum ?? 0;

    public int AddScore(int actionKind) => gameRankNum += Math.Min(GetActionScore(actionKind), gameRankMaxNum);
}
