using System.Text.Json.Nodes;
using VornaSwagger;

namespace Vorna;

// A page can sell what the server has for its event.
public sealed partial class PageBridge
{
    void AddPurchases()
    {
        Actions["getPayInfo"] = message =>
        {
            if (message.Read("payParam") is { } asked && NumberOf(asked, "productId") is > 0 and var product)
                Answer("getPayInfoRes", StoreLogic.Inst.GetStoreItem(product)?.GetPrice() ?? "");
        };
        Actions["toNativePay"] = static message =>
        {
            if (message.Read("payParam") is { } asked && StoreLogic.Inst.GetStoreItem(NumberOf(asked, "productId")) is { goods: not null } item)
                IapLogic.Inst.StartPayOrder(new PreOrderAddParamModel(item.goods) { activityId = NumberOf(asked, "activityId") });
        };
    }

    static int NumberOf(JsonObject words, string name) => words[name]?.ToInt32() ?? 0;

    /// <summary>Tells the page how a purchase ended.</summary>
    public void TellPaid(bool success, bool isFirst) => Answer("toNativePayRes", new JsonObject
    {
        ["success"] = success,
        ["isFirstRecharge"] = isFirst,
        ["diamond"] = GameDefine.firstDiaReward,
        ["gold"] = GameDefine.firstCoinReward,
    });
}
