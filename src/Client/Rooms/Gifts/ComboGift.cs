using Vorna;

namespace ChatRoom;

/// <summary>A gift that goes to the same person again and again. Each confirmation keeps the row alive for a while.</summary>
public sealed class ComboGift
{
    /// <summary>Milliseconds.</summary>
    public const double LongestPause = 8000;

    /// <summary>Any count will do.</summary>
    public const int AnyCount = -1;

    /// <summary>Pieces at a time.</summary>
    public int num = 1;

    /// <summary>0 while there is no row.</summary>
    public long comboGiftId, sendToId;

    /// <summary>When a gift of the row was confirmed last.</summary>
    public double comboTimestamp;

    /// <summary>The numbers of the last gift that was asked for, and of the last confirmed one.</summary>
    public int requestCombo, successCombo;

    static double Now => TimeHelper.ServerMilliseconds;

    public bool comboTimeout => comboTimestamp != 0 && Now - comboTimestamp > LongestPause;

    bool GoesOn(bool isComboGift, long giftId, long sendTo) => isComboGift && sendTo == sendToId && comboGiftId != 0 && comboGiftId == giftId && !comboTimeout;

    /// <summary>The number of the next gift: it follows what was asked for, not what has been confirmed, so that quick taps count.</summary>
    public int checkCombo(bool isComboGift, long giftId, long sendTo, int num)
    {
        if (!GoesOn(isComboGift, giftId, sendTo))
        {
            (requestCombo, successCombo) = (0, 0);
            return 1;
        }
        if (num == this.num)
            return requestCombo + 1;
        this.num = num;
        return 1;
    }

    /// <summary>A gift was confirmed.</summary>
    public void doCombo(bool isComboGift, long giftId, long sendTo, int combo, int num, Action? comboAction)
    {
        if (isComboGift)
        {
            (comboGiftId, sendToId, comboTimestamp) = (giftId, sendTo, Now);
            comboAction?.Invoke();
        }
        else
            resetCombo();
        this.num = num;
    }

    public bool isSameComboGift(bool isComboGift, long giftId, long sendTo, int num) => GoesOn(isComboGift, giftId, sendTo) && (num == AnyCount || num == this.num);

    public void resetCombo() => (comboGiftId, sendToId, comboTimestamp, requestCombo, successCombo) = (0, 0, 0, 0, 0);
}
