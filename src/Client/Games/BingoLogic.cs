namespace Vorna;

public sealed class BingoLogic : SingletonLogic<BingoLogic, BingoData>
{
    public void RequestCancelMatchBingo()
    {
    }

    /// <summary>The things that help at bingo, and how long they last.</summary>
    public void RequestBingoProp()
    {
    }

    public void StartBingoGame(long roomId, string token, int serverId)
    {
    }

    public void DisConnect()
    {
    }
}
