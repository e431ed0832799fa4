using System.Globalization;
using VornaSwagger;

namespace Vorna;

/// <summary>
/// The store of the platform. Here it is the cashier of the game's server, who takes play money. He keeps what was paid until it is confirmed,
/// and delivers it again whenever he is asked. Each purchase ends in one of the three calls.
/// </summary>
sealed class PlatformStore(Action<StoreProduct> deliver, Action<StoreProduct, PurchaseFailure, int> fail, Action<StoreProduct, string> defer)
{
    const int MostTries = 3;
    const float PauseBetweenTries = 1.5f, LookAgain = 20;

    readonly Dictionary<string, StoreProduct> products = [];

    public bool IsOpen => products.Count > 0;

    public IEnumerable<StoreProduct> Products => products.Values;

    public StoreProduct? Find(string? id) => products.GetValueOrDefault(id ?? "");

    public void Open(IEnumerable<StoreProduct> offered)
    {
        products.Clear();
        foreach (var product in offered)
            products.TryAdd(product.Id, product);
    }

    /// <summary>He was asked what is paid, and has not answered.</summary>
    public bool IsAwaited { get; private set; }

    /// <summary>Delivers what was paid and never confirmed, and what was ordered before this start as soon as it is paid.</summary>
    public void Restore() => Ask(order => RoutineManager.WaitForSeconds(order.waitSeconds + 1, DeliverPaid));

    void DeliverPaid() => Ask(static _ => { });

    void Ask(Action<CashierReceiptModel> wait)
    {
        IsAwaited = true;
        CashierApi.Unconfirmed().Then(orders =>
        {
            IsAwaited = false;
            foreach (var order in orders ?? [])
                if (order.receipt == null)
                    wait(order);
                else
                    Deliver(order);
        });
    }

    /// <param name="profile">The buyer and his order.</param>
    /// <param name="account">The buyer and the order that the server has prepared.</param>
    public void Buy(StoreProduct product, string payload, string profile, string account) =>
        UIManager.Inst.ShowUIForms(UIDataMgr.UICashier, new CashierQuestion(product, answer =>
        {
            if (answer == CashierAnswer.Cancel)
                fail(product, PurchaseFailure.UserCancelled, 0);
            else
                Pay(product, new()
                {
                    productId = product.Id,
                    payload = payload,
                    deviceId = GameData.Inst.DeviceId,
                    obfuscatedProfileId = profile,
                    obfuscatedAccountId = account,
                    cents = (int)(product.Price * 100),
                    isLater = answer == CashierAnswer.PayLater,
                }, 1);
        }));

    public void Confirm(string purchaseToken) => CashierApi.Confirm(purchaseToken);

    /// <summary>A lost answer is asked for again: the cashier knows the order and takes the money once.</summary>
    void Pay(StoreProduct product, CashierBuyParamModel order, int tries) => CashierApi.Buy(order)
        .Then(receipt =>
        {
            if (receipt?.receipt == null)
                Wait(product, "iap_deferred", receipt?.waitSeconds ?? LookAgain);
            else
                Deliver(receipt);
        })
        .Catch(error =>
        {
            if (int.TryParse(error.Message, CultureInfo.InvariantCulture, out var code) && code > 0)
                fail(product, PurchaseFailure.PaymentDeclined, code);
            else if (tries < MostTries)
                RoutineManager.WaitForSeconds(PauseBetweenTries, () => Pay(product, order, tries + 1));
            else
                Wait(product, "ids_toast_purchase_unclear", LookAgain);
        });

    void Wait(StoreProduct product, string toast, float seconds)
    {
        defer(product, toast);
        RoutineManager.WaitForSeconds(seconds + 1, DeliverPaid);
    }

    void Deliver(CashierReceiptModel receipt)
    {
        if (Find(receipt.productId) is not { } product)
            return;
        product.Receipt = receipt.receipt;
        deliver(product);
        product.Receipt = null;
    }
}

/// <summary>What the cashier asks the player.</summary>
public sealed record CashierQuestion(StoreProduct Product, Action<CashierAnswer> Answer);

public enum CashierAnswer
{
    Cancel,
    Buy,
    PayLater,
}
