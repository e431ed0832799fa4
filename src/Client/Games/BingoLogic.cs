namespace Vorna;

public sealed class BingoLogic : SingletonLogic<BingoLogic, BingoData>
{
    public void RequestCancelMatchBingo()
    {
    }

    public void DisConnect()
    {
    }
}
