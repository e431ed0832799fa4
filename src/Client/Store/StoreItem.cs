using System.Globalization;
using GameHall;

namespace Vorna;

/// <summary>Something on the shelves, with its price.</summary>
public sealed class StoreItem(Goods goods)
{
    public Goods goods { get; } = goods;

    /// <summary>What marks it as hot or new, if anything does.</summary>
    public GoodsTag? goodsTag { get; set; }

    /// <summary>What the player buys, in his language.</summary>
    public string Title => goods.Type is GoodsType.Coin or GoodsType.Jewel
        ? TextFormat.Fill(LocalizationManager.GetLocalizationData(goods.Type == GoodsType.Coin ? "shop_n_coins" : "shop_n_diamonds"), goods.Num.ToString("N0", CultureInfo.InvariantCulture))
        : goods.Name;

    /// <summary>The store's own price; the hall's as long as the store has told none.</summary>
    public string GetPrice() =>
        IAPTools.Inst.ProductDataMap.GetValueOrDefault(goods.GetProductID() ?? "") is { Length: > 0 } price ? price : StorePrice.Write(StorePrice.OfCents(goods.Price));

    /// <param name="discountAmount">The part of the full price that is asked, such as 0.5.</param>
    public string GetOriginPrice(double discountAmount) => StorePrice.BeforeDiscount(GetPrice(), StorePrice.OfCents(goods.Price), discountAmount);
}
