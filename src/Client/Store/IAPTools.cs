using GameHall;

namespace Vorna;

/// <summary>Talks to the store of the platform: prices, purchases, and what it delivers.</summary>
public sealed class IAPTools : Singleton<IAPTools>
{
    const string Separator = "|";

    readonly PlatformStore store;

    public IAPTools() => store = new PlatformStore(ProcessPurchase, OnPurchaseFailed, OnDeferredPurchase);

    /// <summary>The name under which the store knows the player.</summary>
    public string ObfuscatedProfileId { get; private set; } = "";

    /// <summary>A purchase that the player has begun is on its way.</summary>
    public bool InPurchasing { get; private set; }

    /// <summary>What the store wants for each product, as people read it.</summary>
    public IReadOnlyDictionary<string, string> ProductDataMap { get; private set; } = new Dictionary<string, string>();

    public bool IsInitialized => store.IsOpen;

    /// <summary>Opens the store. Once for each player it delivers what he has not got yet, and again when its answer was lost with the line.</summary>
    public void InitIAP()
    {
        var (wasOpen, before) = (IsInitialized, ObfuscatedProfileId);
        UpdateProfileId();
        StartInitKestroPurchase();
        if (!IsInitialized || wasOpen && before == ObfuscatedProfileId && !store.IsAwaited)
            return;
        RestorePurchases();
        IapLogic.Inst.RestoreOrder();
    }

    public void UpdateProfileId() => ObfuscatedProfileId = KestroHelper.MD5Encrypt16(PlayerData.Inst.IDStr);

    public StoreProduct? GetProduct(string? productId) => store.Find(productId);

    /// <summary>The store's prices follow the goods of the hall.</summary>
    public void StartInitKestroPurchase()
    {
        if (StoreLogic.Inst.GoodsMap.Count == 0)
        {
            StoreLogic.Inst.RequestGoodsList();
            return;
        }
        store.Open(StoreLogic.Inst.GoodsMap.Values.Where(static item => !string.IsNullOrEmpty(item.goods.GetProductID())).Select(ToProduct));
        ProductDataMap = store.Products.ToDictionary(static product => product.Id, static product => product.PriceText);
        EventManager.Invoke(EventEnum.IapUpdate);
    }

    static StoreProduct ToProduct(StoreItem item) => new()
    {
        Id = item.goods.GetProductID()!,
        Price = StorePrice.OfCents(item.goods.Price),
        IsSubscription = IapLogic.IsSubscribe(item.goods.Type),
    };

    public void RestorePurchases()
    {
        EventManager.Inst.UserBuyStatus.Invoke(false);
        store.Restore();
    }

    public void BuyProductByID(Goods goods, SimpleOrder orderInfo)
    {
        if (!IsInitialized)
        {
            InPurchasing = false;
            UIManager.Inst.ToastByID("ids_toast_iaptools_loading", ToastDelayType.LongDelay);
            TrackEventManager.PostError("Purchase Failed reason : SDK Not initialized");
            return;
        }
        if (InPurchasing)
            return;
        if (store.Find(goods.GetProductID()) is not { } product)
        {
            TellFailure();
            TrackEventManager.PostError($"Purchase Failed reason : {goods.GetProductID()} not available for purchase");
            return;
        }
        InPurchasing = true;
        UIManager.Inst.ShowShopLoading();
        UpdateProfileId();
        IapLogic.Inst.NewLocalOrder(orderInfo);
        store.Buy(product, PlayerData.Inst.IDStr, ObfuscatedProfileId + Separator + orderInfo.uuid, ObfuscatedProfileId + Separator + orderInfo.preOrderId);
    }

    /// <summary>The server has handed out the goods: the store need not deliver the purchase again.</summary>
    public void Confirm(string purchaseToken) => store.Confirm(purchaseToken);

    // What the store says

    void ProcessPurchase(StoreProduct product)
    {
        var receipt = IapReceipt.Read(product);
        CLogPost.Inst.PostLog(HttpLogLevel.Info, $"OnValidateGoogle : {receipt.orderId}, {product.Id}", LogTag.IAPInfo);
        if (IsOwn(receipt))
            RequestPayValidate(product, receipt);
        else
            KeepForOwner(receipt);
    }

    bool IsOwn(IapReceipt receipt) =>
        PlayerData.Inst.id != 0 && (receipt.obfuscatedProfileId.Length == 0 || receipt.obfuscatedProfileId == ObfuscatedProfileId);

    void RequestPayValidate(StoreProduct product, IapReceipt receipt)
    {
        if (StoreLogic.Inst.GetStoreItemByThirdId(product.Id) is not { } item)
        {
            IapLogic.Inst.AddUnverifiedOrder(receipt);
            TellFailure();
            return;
        }
        var isReorder = !InPurchasing;
        IapLogic.Inst.PayValidateAndroid(receipt, item.goods, EndPurchase, _ =>
        {
            EndPurchase();
            EventManager.Inst.PayFail.Invoke();
        }, isReorder);
        IapLogic.Inst.RemoveLocalOrder(receipt.orderUuid);
    }

    void KeepForOwner(IapReceipt receipt)
    {
        EndPurchase();
        IapLogic.Inst.AddUnverifiedOrder(receipt);
        CLogPost.Inst.PostLog(HttpLogLevel.Error,
            $"Player:{PlayerData.Inst.id} purchased obfuscatedProfileId is not equal [{receipt.obfuscatedProfileId}], orderId:{receipt.orderId}.", LogTag.IapError);
        TrackEventManager.PostError($"Iap validate fail, reason is : obfuscatedProfileId not equal [{receipt.obfuscatedProfileId}]");
    }

    /// <param name="code">Why the cashier refused; 0 when he did not.</param>
    void OnPurchaseFailed(StoreProduct product, PurchaseFailure reason, int code)
    {
        IapLogic.Inst.RemoveLocalOrder("");
        if (code == 0)
            TellFailure();
        else
        {
            EndPurchase();
            EventManager.Inst.PayFail.Invoke();
            UIManager.Inst.ToastErrorByID(code, ToastDelayType.MiddleDelay);
            if (code == ErrorCodeDefine.PriceChanged)
                StoreLogic.Inst.RequestGoodsList();
        }
        if (reason == PurchaseFailure.UserCancelled)
        {
            AnalyticsUtils.SendPurchaseEvent("gg_pay_cancel", product.Id, 0);
            return;
        }
        CLogPost.Inst.PostLog(HttpLogLevel.Error, $"Purchase Failed reason:{reason} {code}, {product.Id}", LogTag.IapError);
        TrackEventManager.PostError($"Purchase Failed reason: {reason} {code}");
    }

    void OnDeferredPurchase(StoreProduct product, string toast)
    {
        EndPurchase();
        UIManager.Inst.ToastByID(toast, ToastDelayType.MiddleDelay);
        CLogPost.Inst.PostLog(HttpLogLevel.Info, $"Player:{PlayerData.Inst.id} purchase of {product.Id} is deferred.", LogTag.IAPInfo);
    }

    void TellFailure()
    {
        EndPurchase();
        EventManager.Inst.PayFail.Invoke();
        UIManager.Inst.ToastByID("ids_toast_payFailed", ToastDelayType.ShortDelay);
    }

    void EndPurchase()
    {
        InPurchasing = false;
        UIManager.Inst.HideShopLoading();
    }
}
