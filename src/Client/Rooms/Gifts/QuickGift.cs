using Vorna;
using Xclient;

namespace ChatRoom;

/// <summary>Gifts that are given at a tap, without the panel: one at a time, in a row when the taps follow each other.</summary>
public static class QuickGift
{
    static ComboGift Row => RoomGiftLogic.Inst.LogicData.comboGift;

    /// <summary>Says so when the player can't pay.</summary>
    public static void Send(long to, long gift, int price, bool isForCoins, bool isCombo, bool isLucky = false)
    {
        if (!PlayerData.Inst.CostMoney(isForCoins ? MoneyType.GOLD : MoneyType.DIAMOND, price, LackCurrencyTip.MsgBox, null))
            return;
        var combo = Row.checkCombo(isCombo, gift, to, 1);
        if (isForCoins)
            RoomMessageLogic.Inst.RequestSendCoinGift(isLucky, to, gift, 1, combo, GiftTag.TagNormal, reply => Confirm(reply?.Code));
        else
            RoomMessageLogic.Inst.RequestSendDiamondGift(isLucky, to, gift, 1, combo, GiftTag.TagNormal, reply => Confirm(reply?.Code));

        void Confirm(int? code)
        {
            if (code != (int)Enums.Code.Succ)
                return;
            if (isCombo)
                Row.successCombo = combo;
            Row.doCombo(isCombo, gift, to, combo, 1, null);
        }
    }
}
