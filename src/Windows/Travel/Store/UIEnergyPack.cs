using Vorna.Engine;
using VornaSwagger;

namespace Vorna;

/// <summary>Offers energy to whoever has just run out of it.</summary>
public sealed class UIEnergyPack : TravelPackBase, IOpensWith<TravelFunGiftPackModel>
{
    [Bind] readonly Button btn_puchase = null!;
    [Bind] readonly Text price = null!;
    [Bind] readonly Text txt_num = null!;

    TravelFunGiftPackModel pack = new();

    StoreItem? Goods => StoreLogic.Inst.GetStoreItem(pack.productId);

    protected override (long Id, int Count) GetExposeInfo => (pack.id, 1);

    protected override void InitComponent() => Bind(btn_puchase, () =>
    {
        TravelPayLogic.Inst.StartPayOrder(Goods, pack.id, 0);
        TravelSellingPoints.ClickPackBuy($"{pack.id}", Goods?.goods.Price ?? 0, TravelPackPrice.CurrencyOf(TravelPayType.Cash), GetClickBuyDuration);
    });

    protected override void RegisterEvents()
    {
        Hear(EventEnum.IapUpdate, Fill);
        Hear<TravelPackPayRes?>(EventEnum.TravelEnergyPackPay, _ => OnCloseBtnDown());
    }

    public void Display(TravelFunGiftPackModel offer)
    {
        pack = offer;
        Open(TravelPopSeason.OutOfEnergy, offer.CloseCallback);
        Fill();
    }

    void Fill()
    {
        txt_num.Content = $"+{RewardPicture.Short(pack.powerCount)}";
        price.Content = Goods?.GetPrice() ?? "";
    }
}
