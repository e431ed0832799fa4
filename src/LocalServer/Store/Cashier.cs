using System.Text.Json;
using GameHall;
using VornaSwagger;

namespace Vorna.LocalServer;

/// <summary>Sells for play money, and hands out what was paid for.</summary>
sealed class Cashier(Products products, Receipts receipts, PreOrders preOrders, Contacts contacts, Accounts accounts, ServerOptions options, ServerClock clock)
{
    const int LongestName = 100;

    static readonly TimeSpan PayLater = TimeSpan.FromSeconds(60);

    [HallCommand(Command.GoodsList)]
    public void TellProducts(Connection from, GoodsListRequest request)
    {
        var language = accounts.LanguageOf(from.PlayerId);
        var answer = new GoodsListResponse
        {
            Goods = [.. products.All.Select((product, place) => ToGoods(product, place, language))],
            goodsTags = [.. products.All.Where(product => product.Tag != null).Select(product => new GoodsTag { Id = product.Id, Type = product.Tag!.Value })],
        };
        answer.quickGoods.AddRange(answer.Goods.Where(static goods => goods.Type == GoodsType.Coin).Skip(1).Take(1));
        from.Send(answer);
    }

    /// <summary>Nobody owes anything: play money is never taken back.</summary>
    [HallCommand(Command.AccountRefundNum)]
    public static void TellDebts(Connection from, AccountRefundRequest request) => from.Send(new AccountRefundResponse());

    /// <summary>A repeated order, whose answer was lost, gets the receipt of before.</summary>
    [Post(VornaSwaggerProtocal.CashierBuy)]
    public Answer<CashierReceiptModel> Buy(CashierBuyParamModel request, ApiCall call)
    {
        var (order, account) = (request.obfuscatedProfileId ?? "", request.obfuscatedAccountId ?? "");
        if (contacts.PhoneOf(call.PlayerId) == null)
            return Refusal.GuestsCannotBuy;
        if (products.Find(request.productId) is not { } product || !IsOrderOf(call.PlayerId, order) || account.Length > LongestName)
            return Refusal.WrongReceipt;
        if (receipts.FindOrder(call.PlayerId, order) is { } before)
            return before.Product == product.Id ? ToModel(before) : Refusal.WrongReceipt;
        if (request.cents > 0 && request.cents != product.Cents)
            return Refusal.PriceChanged;
        var prepared = preOrders.Find(call.PlayerId, new Receipt("", 0, "", account, 0, 0, 0).PreOrder);
        if (prepared != null && prepared.Product != product.Id)
            return Refusal.SoldOut;
        if (preOrders.WhyNot(call.PlayerId, product, prepared) is { } refusal)
            return refusal;
        if (product.Cents > receipts.MoneyOf(call.PlayerId))
            return Refusal.PlayMoneySpent;
        return ToModel(receipts.Write(call.PlayerId, order, account, product, request.isLater ? PayLater : TimeSpan.Zero));
    }

    [Post(VornaSwaggerProtocal.CashierMoney)]
    public CashierMoneyModel TellMoney(ApiCall call) => new() { left = receipts.MoneyOf(call.PlayerId), perWeek = options.PlayMoney };

    [Post(VornaSwaggerProtocal.CashierUnconfirmed)]
    public List<CashierReceiptModel> TellUnconfirmed(CashierDeviceParamModel request, ApiCall call) =>
        [.. receipts.Unconfirmed(call.PlayerId).Select(ToModel)];

    [Post(VornaSwaggerProtocal.CashierConfirm)]
    public bool Confirm(CashierConfirmParamModel request, ApiCall call) => receipts.Confirm(call.PlayerId, request.purchaseToken ?? "");

    /// <summary>What is answered depends on the goods.</summary>
    [Post(VornaSwaggerProtocal.GooglePayValidate)]
    [Post(VornaSwaggerProtocal.GooglePaySubscriptionValidate)]
    public object HandOut(GoogleOrderValidateV2ParamModel request, ApiCall call)
    {
        if (receipts.Find(request.purchaseToken) is not { } receipt || receipt.Player != call.PlayerId || receipt.Product != request.productId
            || products.Find(receipt.Product) is not { } product)
            return Refusal.WrongReceipt;
        if (!receipts.IsPaid(receipt))
            return Refusal.NotPaidYet;
        var sale = new Sale(call.PlayerId, product, request, preOrders.Find(call.PlayerId, receipt.PreOrder));
        return receipts.Grant(receipt, sale) ? sale.Reply! : Refusal.GrantedBefore;
    }

    static bool IsOrderOf(int player, string order) =>
        order.Length <= LongestName && order.StartsWith($"{ProfileOf(player)}|", StringComparison.Ordinal) && order[^1] != '|';

    /// <summary>The name under which the cashier knows a player.</summary>
    static string ProfileOf(int player) => RequestCipher.Md5($"{player}").Substring(8, 16).ToLowerInvariant();

    CashierReceiptModel ToModel(Receipt receipt)
    {
        var productId = products.Find(receipt.Product)?.StoreId;
        if (!receipts.IsPaid(receipt))
            return new() { productId = productId, waitSeconds = (int)Math.Ceiling((receipt.Paid - clock.Milliseconds) / 1000.0) };
        var purchase = JsonSerializer.Serialize(new
        {
            orderId = $"VORNA-{receipt.Token[..12]}",
            purchaseToken = receipt.Token,
            purchaseTime = receipt.Time,
            obfuscatedProfileId = receipt.Order,
            obfuscatedAccountId = receipt.Account,
        });
        var payload = JsonSerializer.Serialize(new { json = purchase, signature = "" });
        return new() { productId = productId, receipt = JsonSerializer.Serialize(new { Payload = payload }) };
    }

    static Goods ToGoods(Product product, int place, int language) => new()
    {
        Id = product.Id,
        androidId = product.StoreId,
        iosId = product.StoreId,
        Name = product.Name.In(language),
        Type = product.Type,
        Num = product.Count,
        SpentType = GoodsSpentType.SpentMoney,
        Price = product.Cents,
        Sort = place,
    };
}
