using GameHall;
using PelmarStore;
using VornaSwagger;

namespace Vorna;

/// <summary>What is sold, and what comes of a purchase.</summary>
public sealed partial class StoreLogic : SingletonTemplate<StoreLogic>
{
    const int WeekOfSlot = 7, MonthOfSlot = 30;

    // The shelves, in the hall's order

    public List<StoreItem> CoinList { get; } = [];

    public List<StoreItem> DiamondList { get; } = [];

    public Dictionary<int, StoreItem> GoodsMap { get; } = [];

    public StoreItem? SlotSeven { get; private set; }
    public StoreItem? SlotThirty { get; private set; }
    public StoreItem? QuickBuyItem { get; private set; }
    public StoreItem? VIP1 { get; private set; }
    public StoreItem? VIP2 { get; private set; }
    public StoreItem? VIP3 { get; private set; }
    public StoreItem? GoodsPass { get; private set; }

    protected override void Init() => RegisterSales();

    public void RequestGoodsList() => HallNet.Inst.Ask(Command.GoodsList, new GoodsListRequest());

    public void UpdateGoods(GoodsListResponse res)
    {
        Clear();
        if (res.quickGoods.FirstOrDefault() is { } quick)
            UpdateQuickItem(quick);
        foreach (var goods in res.Goods)
            AddGoods(goods);
        foreach (var tag in res.goodsTags)
            GoodsMap.GetValueOrDefault(tag.Id)?.goodsTag = tag;
    }

    public void Clear()
    {
        CoinList.Clear();
        DiamondList.Clear();
        GoodsMap.Clear();
    }

    void UpdateQuickItem(Goods goods) => GoodsMap[goods.Id] = QuickBuyItem = new StoreItem(goods);

    void AddGoods(Goods goods)
    {
        var item = GoodsMap[goods.Id] = new StoreItem(goods);
        switch (goods.Type)
        {
            case GoodsType.Coin:
                CoinList.Add(item);
                break;
            case GoodsType.Jewel:
                DiamondList.Add(item);
                break;
            case GoodsType.SkinSlot when goods.Num == WeekOfSlot:
                SlotSeven = item;
                break;
            case GoodsType.SkinSlot when goods.Num == MonthOfSlot:
                SlotThirty = item;
                break;
            case GoodsType.Subscribe:
                VIP1 = item;
                break;
            case GoodsType.Vip2:
                VIP2 = item;
                break;
            case GoodsType.Vip3:
                VIP3 = item;
                break;
            case GoodsType.Passactivitie:
                GoodsPass = item;
                break;
        }
    }

    public StoreItem? GetStoreItem(long? productId) => productId is { } id ? GoodsMap.GetValueOrDefault((int)id) : null;

    public StoreItem? GetStoreItemByThirdId(string? id) => GoodsMap.Values.FirstOrDefault(item => item.goods.GetProductID() == id);

    /// <summary>Buys what belongs to a pack of the server.</summary>
    public void StartPayOrder(StoreItem? storeItem, long? giftId, int packIndex)
    {
        if (storeItem != null && giftId is { } gift)
            IapLogic.Inst.StartPayOrder(new PreOrderAddParamModel(storeItem.goods) { giftId = gift, giftIndex = packIndex });
        else
            UIManager.Inst.ToastByID("ids_toast_iaptools_loading", ToastDelayType.MiddleDelay);
    }

    // The page of packs

    public bool DisccoutTabAvailable => HasGift(DiscountTab.Event) || HasGift(DiscountTab.Basic) || HasGift(DiscountTab.Card);

    /// <summary>Something waits in this part of the page that costs nothing, or that he has paid for.</summary>
    public bool HasGift(DiscountTab part) => part switch
    {
        DiscountTab.Event => StoreActivityPacks.Available,
        DiscountTab.Basic => Packs.FreeAvailable,
        _ => WeeklyCardInfo is { Purchased: true, AllCollected: false, Collected: false },
    };

    public bool NeedDisscountEventTabJump => StoreActivityPacks.Available || StoreActivityPacks.CanBuy;

    public bool NeedDisccountTabJump => Packs.CanBuy || NeedDisscountEventTabJump;
}
