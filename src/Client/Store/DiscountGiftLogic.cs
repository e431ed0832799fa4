namespace Vorna;

public sealed class DiscountGiftLogic : SingletonTemplate<DiscountGiftLogic>;
