using Vorna.Promise;
using VornaSwagger;

namespace Vorna;

/// <summary>The requests to the cashier, who stands where other machines have the store of their platform.</summary>
public static class CashierApi
{
    public static Promise<CashierReceiptModel?> Buy(CashierBuyParamModel order) => Post<CashierBuyParamModel, CashierReceiptModel?>(VornaSwaggerProtocal.CashierBuy, order);

    /// <summary>What the player can still spend this week.</summary>
    public static Promise<CashierMoneyModel?> Money() => Post<CashierDeviceParamModel, CashierMoneyModel?>(VornaSwaggerProtocal.CashierMoney, new());

    public static Promise<List<CashierReceiptModel>?> Unconfirmed() =>
        Post<CashierDeviceParamModel, List<CashierReceiptModel>?>(VornaSwaggerProtocal.CashierUnconfirmed, new() { deviceId = GameData.Inst.DeviceId });

    public static Promise<bool> Confirm(string purchaseToken) =>
        Post<CashierConfirmParamModel, bool>(VornaSwaggerProtocal.CashierConfirm, new() { purchaseToken = purchaseToken });

    static Promise<TReply> Post<TRequest, TReply>(string path, TRequest request) =>
        VornaSwaggerClient.CreatePromise<TRequest, TReply>(request, HttpHead.PayUrl, path, RequestType.Post);
}
