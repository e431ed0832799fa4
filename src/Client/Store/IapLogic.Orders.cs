using GameHall;

namespace Vorna;

// What this device keeps of purchases: those that were begun, and those that were paid and that the server has not granted yet.
public sealed partial class IapLogic
{
    const int LocalOrderMax = 100;

    /// <summary>So often the server may refuse an order before this device forgets it.</summary>
    const int ValidateMax = 5;

    /// <summary>Paid orders lay among the settings once.</summary>
    const string Nothing = "{}";

    /// <summary>By purchase profile, the oldest first.</summary>
    Dictionary<string, List<SimpleOrder>> localOrderLists = [];

    /// <summary>By purchase profile and token.</summary>
    Dictionary<string, Dictionary<string, OrderInfo>> unVerifiedOrderDic = [];

    SimpleOrder? LastOrderInfo;

    void LoadOrders()
    {
        localOrderLists = StoredJson.Read<Dictionary<string, List<SimpleOrder>>>(PlayerPrefs.GetString(PPDefine.PAY_ORDER), Nothing) ?? [];
        unVerifiedOrderDic = StoredJson.Read<Dictionary<string, Dictionary<string, OrderInfo>>>(PlayerPrefs.GetString(PPDefine.LOST_ORDER), Nothing) ?? [];
        foreach (var former in unVerifiedOrderDic.Values.SelectMany(static orders => orders.Values))
            PaidOrders.Keep(former);
        PlayerPrefs.DeleteKey(PPDefine.LOST_ORDER);
        foreach (var order in PaidOrders.Read())
            Remember(order);
    }

    void Remember(OrderInfo info)
    {
        if (!unVerifiedOrderDic.TryGetValue(info.obfuscatedProfileId, out var orders))
            unVerifiedOrderDic[info.obfuscatedProfileId] = orders = [];
        orders[info.purchaseToken] = info;
    }

    static void Keep<T>(string key, T orders)
    {
        StoredJson.Write(orders, text => PlayerPrefs.SetString(key, text));
        PlayerPrefs.Save();
    }

    // Begun

    public void NewLocalOrder(SimpleOrder order)
    {
        LastOrderInfo = order;
        AddLocalOrder(order);
    }

    public void AddLocalOrder(SimpleOrder order)
    {
        order.obfuscatedProfileId = IAPTools.Inst.ObfuscatedProfileId;
        if (!localOrderLists.TryGetValue(order.obfuscatedProfileId, out var orders))
            localOrderLists[order.obfuscatedProfileId] = orders = [];
        orders.Add(order);
        if (orders.Count > LocalOrderMax)
            orders.RemoveAt(0);
        SaveLocalOrder();
    }

    /// <summary>The order by its own name, or without one the latest for the same product.</summary>
    public SimpleOrder? GetLocalOrder(IOrder orderInfo) => localOrderLists.GetValueOrDefault(orderInfo.obfuscatedProfileId)?.FindLast(order =>
        orderInfo.uuid.Length > 0 ? order.uuid == orderInfo.uuid : order.thirdPartyId == orderInfo.thirdPartyId);

    public void SaveLocalOrder() => Keep(PPDefine.PAY_ORDER, localOrderLists);

    /// <param name="uuid">Empty for the one that was begun last.</param>
    public void RemoveLocalOrder(string uuid)
    {
        var name = uuid.Length > 0 ? uuid : LastOrderInfo?.uuid;
        if (!string.IsNullOrEmpty(name) && localOrderLists.GetValueOrDefault(IAPTools.Inst.ObfuscatedProfileId)?.RemoveAll(order => order.uuid == name) > 0)
            SaveLocalOrder();
    }

    // Paid

    /// <summary>Keeps a purchase of another player of this device, or one of goods that the hall does not name now.</summary>
    public void AddUnverifiedOrder(IapReceipt receipt)
    {
        if (receipt.obfuscatedProfileId.Length > 0 && StoreLogic.Inst.GetStoreItemByThirdId(receipt.productId) is { } item)
            AddUnverifiedOrder(OrderOf(receipt, item.goods, receipt.obfuscatedProfileId));
    }

    public void AddUnverifiedOrder(OrderInfo info)
    {
        if (info.validateTimes > ValidateMax)
        {
            RemoveUnverifiedOrder(info);
            return;
        }
        Remember(info);
        PaidOrders.Keep(info);
    }

    public void RemoveUnverifiedOrder(OrderInfo info)
    {
        if (unVerifiedOrderDic.GetValueOrDefault(info.obfuscatedProfileId)?.Remove(info.purchaseToken) == true)
            PaidOrders.Forget(info);
    }

    /// <summary>Tries again to get what was paid for and never arrived.</summary>
    public void RestoreOrder()
    {
        foreach (var order in unVerifiedOrderDic.GetValueOrDefault(IAPTools.Inst.ObfuscatedProfileId)?.Values.ToArray() ?? [])
            if (StoreLogic.Inst.GetStoreItem(order.productId) is { } item)
                SendReOrderPayValidate(order, item.goods);
    }

    static OrderInfo OrderOf(IapReceipt receipt, Goods goods, string profile) => new()
    {
        price = receipt.price,
        uuid = receipt.orderUuid,
        obfuscatedProfileId = profile,
        preOrderId = receipt.preOrderId,
        purchaseToken = receipt.purchaseToken,
        subscriptionId = receipt.subscriptionId,
        transactionID = receipt.orderId,
        plateType = 1,
        payType = 2,
        productId = goods.Id,
        productType = (int)goods.Type,
        spentType = (int)goods.SpentType,
        thirdPartyId = goods.GetProductID() ?? "",
        orderStatus = OrderStatus.Order,
        deviceId = GameData.Inst.DeviceId,
        region = receipt.currency,
        isUpgrade = IsUpgrade(goods.Type),
    };

    /// <summary>A higher VIP level takes the place of the one that is paid for.</summary>
    static bool IsUpgrade(GoodsType type) => SkinScribeVIPModel.Inst.vipInfo.subscribeType.Value == 0 && PlayerData.Inst.IsVip() && type switch
    {
        GoodsType.Vip2 => PlayerData.Inst.CheckVip(VIPLevel.VIP2, VIPCompareType.Less),
        GoodsType.Vip3 => PlayerData.Inst.CheckVip(VIPLevel.VIP3, VIPCompareType.Less),
        _ => false,
    };
}
