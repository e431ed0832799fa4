using ChessGame;

namespace Vorna;

/// <summary>Offers cards for undos to those who paid for many.</summary>
public sealed class UndoCardPurchaseLogic : SingletonTemplate<UndoCardPurchaseLogic>
{
    public void SetLudoUndoNum(int count, int playerNum, RoomType roomType, int bet, int gameMode)
    {
    }
}
