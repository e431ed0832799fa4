using ChessGame;

namespace Vorna;

/// <summary>Offers cards for undos to those who paid for many.</summary>
public sealed class UndoCardPurchaseLogic : SingletonTemplate<UndoCardPurchaseLogic>
{
    /// <summary>Whether the games of today are a reason to offer the card.</summary>
    public bool PreCheckPop() => false;

    public bool CheckIsNeedPopUndoCardPurchase() => PreCheckPop();

    public void SetLudoUndoNum(int count, int playerNum, RoomType roomType, int bet, int gameMode)
    {
    }
}
