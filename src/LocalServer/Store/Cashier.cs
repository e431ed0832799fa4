using System.Text.Json;
using GameHall;
using VornaSwagger;

namespace Vorna.LocalServer;

/// <summary>Sells for play money, and hands out what was paid for.</summary>
sealed class Cashier(Products products, Receipts receipts, Contacts contacts, ServerOptions options, ServerClock clock)
{
    const int LongestName = 100;

    [HallCommand(Command.GoodsList)]
    public void TellProducts(Connection from, GoodsListRequest request)
    {
        var answer = new GoodsListResponse();
        answer.Goods.AddRange(products.All.Select(ToGoods));
        from.Send(answer);
    }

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
        if (receipts.PaidSince(call.PlayerId, clock.Now - TimeSpan.FromDays(7)) + product.Cents > options.PlayMoney)
            return Refusal.PlayMoneySpent;
        return ToModel(receipts.Write(call.PlayerId, order, account, product));
    }

    [Post(VornaSwaggerProtocal.CashierUnconfirmed)]
    public List<CashierReceiptModel> TellUnconfirmed(CashierDeviceParamModel request, ApiCall call) =>
        [.. receipts.Unconfirmed(call.PlayerId).Select(ToModel)];

    [Post(VornaSwaggerProtocal.CashierConfirm)]
    public bool Confirm(CashierConfirmParamModel request, ApiCall call) => receipts.Confirm(call.PlayerId, request.purchaseToken ?? "");

    [Post(VornaSwaggerProtocal.GooglePayValidate)]
    public Answer<BaseRewardModels> HandOut(GoogleOrderValidateV2ParamModel request, ApiCall call)
    {
        if (receipts.Find(request.purchaseToken) is not { } receipt || receipt.Player != call.PlayerId || receipt.Product != request.productId
            || products.Find(receipt.Product) is not { } product)
            return Refusal.WrongReceipt;
        if (!receipts.Grant(receipt, product))
            return Refusal.GrantedBefore;
        return new BaseRewardModels { rewardModels = [new() { rewardType = (int)product.Type, rewardCount = product.Count }] };
    }

    static bool IsOrderOf(int player, string order) =>
        order.Length <= LongestName && order.StartsWith($"{ProfileOf(player)}|", StringComparison.Ordinal) && order[^1] != '|';

    /// <summary>The name under which the cashier knows a player.</summary>
    static string ProfileOf(int player) => RequestCipher.Md5($"{player}").Substring(8, 16).ToLowerInvariant();

    CashierReceiptModel ToModel(Receipt receipt)
    {
        var purchase = JsonSerializer.Serialize(new
        {
            orderId = $"VORNA-{receipt.Token[..12]}",
            purchaseToken = receipt.Token,
            purchaseTime = receipt.Time,
            obfuscatedProfileId = receipt.Order,
            obfuscatedAccountId = receipt.Account,
        });
        var payload = JsonSerializer.Serialize(new { json = purchase, signature = "" });
        return new() { productId = products.Find(receipt.Product)?.StoreId, receipt = JsonSerializer.Serialize(new { Payload = payload }) };
    }

    static Goods ToGoods(Product product, int place) => new()
    {
        Id = product.Id,
        androidId = product.StoreId,
        iosId = product.StoreId,
        Name = product.StoreId,
        Type = product.Type,
        Num = product.Count,
        SpentType = GoodsSpentType.SpentMoney,
        Price = product.Cents,
        Sort = place,
    };
}
