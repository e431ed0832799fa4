namespace Vorna;

public sealed class DiscountGiftLogic : SingletonTemplate<DiscountGiftLogic>
{
    public void RequestDiscountInfo(bool pushPop)
    {
    }
}
