namespace Vorna;

public sealed class BingoLogic : SingletonTemplate<BingoLogic>
{
    public void DisConnect()
    {
    }
}
