using GameHall;
using VornaSwagger;

namespace Vorna.LocalServer;

/// <summary>Sells coins and diamonds. Royals get a part more.</summary>
sealed class MoneySales(Royals royals)
{
    [Hears]
    void HandOut(Sale sale)
    {
        var (product, share) = (sale.Product, royals.PercentBackOf(sale.Player));
        if (product.Type is not (GoodsType.Coin or GoodsType.Jewel))
            return;
        var count = product.Count + (int)(product.Count * (long)share / 100);
        sale.HandOut(new BaseRewardModels { rewardModels = [new() { rewardType = (int)product.Type, rewardCount = count }] },
            product.Type == GoodsType.Coin ? Amount.Coins(count) : Amount.Diamonds(count));
    }
}
