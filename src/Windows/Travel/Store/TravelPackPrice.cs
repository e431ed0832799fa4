using System.Globalization;
using TravelFunGame;

namespace Vorna;

/// <summary>What a pack costs, and the ways to pay it.</summary>
static class TravelPackPrice
{
    extension(GiftInfo pack)
    {
        public TravelPayType PayType => (TravelPayType)pack.payType;

        public StoreItem? Goods => StoreLogic.Inst.GetStoreItem(pack.productId);

        public string Price => pack.PayType switch
        {
            TravelPayType.Diamond => pack.payNum.ToString("#,0", CultureInfo.InvariantCulture),
            TravelPayType.Cash => pack.Goods?.GetPrice() ?? "",
            TravelPayType.Free => LocalizationManager.GetLocalizationData("travel_link_pack_free"),
            _ => "",
        };

        /// <summary>What it is called; the names stand in the client, as they belong to no message.</summary>
        public string Title => pack.giftPackType == GiftPackType.AchievementType ? TravelPlaces.Named(pack.extendData) is { } stop ? TravelPlaces.NameOf(stop) : pack.extendData
            : TravelWords.Inst.PackTitle(pack.giftPackType, pack.giftConfigId);

        /// <param name="taken">The server has handed it out. What is paid with money comes by another way.</param>
        /// <param name="thought">Seconds.</param>
        public void Buy(Action taken, long thought)
        {
            var sales = TravelPayLogic.Inst;
            var price = 0L;
            switch (pack.PayType)
            {
                case TravelPayType.Diamond when PlayerData.Inst.diamond < pack.payNum:
                    price = pack.payNum;
                    sales.NotEnoughDiamondPop(pack.payNum);
                    break;
                case TravelPayType.Diamond:
                    price = pack.payNum;
                    sales.ConfirmDiamondPop(pack, agreed =>
                    {
                        if (agreed)
                            sales.RequestTravelNormalPackPayFreeOrDiamond(pack.giftKpId, () =>
                            {
                                HallNet.Inst.SendFlushCurrency();
                                taken();
                            });
                    });
                    break;
                case TravelPayType.Cash:
                    price = pack.Goods?.goods.Price ?? 0;
                    sales.StartPayOrder(pack.Goods, pack.giftKpId, 0);
                    break;
                case TravelPayType.Free:
                    sales.RequestTravelNormalPackPayFreeOrDiamond(pack.giftKpId, taken);
                    break;
                default:
                    return;
            }
            TravelSellingPoints.ClickPackBuy($"{pack.giftKpId}", price, CurrencyOf(pack.PayType), thought);
        }
    }

    /// <summary>1 for nothing, 2 for diamonds, 3 for money.</summary>
    public static string CurrencyOf(TravelPayType type) => type switch { TravelPayType.Diamond => "2", TravelPayType.Cash => "3", _ => "1" };
}
