using System.Text.Json;
using System.Text.Json.Nodes;

namespace Vorna;

/// <summary>One purchase, as the store of the platform proves it.</summary>
public sealed class IapReceipt
{
    public string preOrderId = "", productId = "", orderId = "", subscriptionId = "", purchaseToken = "";

    /// <summary>The buyer's purchase profile, and the name of the order on his device.</summary>
    public string obfuscatedProfileId = "", orderUuid = "";

    public string signature = "", currency = "", purchaseTime = "";
    public decimal price;

    /// <summary>The text holds the purchase as a text within a text. What can't be read stays empty.</summary>
    public static IapReceipt Read(StoreProduct product)
    {
        var receipt = new IapReceipt { productId = product.Id, currency = product.Currency, price = product.Price };
        try
        {
            receipt.Take(JsonNode.Parse(product.Receipt ?? "{}"));
        }
        catch (Exception x) when (x is JsonException or InvalidOperationException)
        {
            Debuger.LogError($"OnValidateGoogle exception :{x.Message}");
            CLogPost.Inst.PostLog(HttpLogLevel.Error, $"PurchaseProcessingResult exception:{x.Message}", LogTag.IapError);
        }
        return receipt;
    }

    void Take(JsonNode? text)
    {
        var payload = text?["Payload"] is { } inner ? JsonNode.Parse($"{inner}") : text;
        signature = $"{payload?["signature"]}";
        if (payload?["json"] is not { } json || JsonNode.Parse($"{json}") is not { } purchase)
            return;
        orderId = $"{purchase["orderId"]}";
        purchaseToken = $"{purchase["purchaseToken"]}";
        purchaseTime = $"{purchase["purchaseTime"]}";
        (obfuscatedProfileId, orderUuid) = Halves($"{purchase["obfuscatedProfileId"]}");
        preOrderId = Halves($"{purchase["obfuscatedAccountId"]}").Second;
    }

    static (string First, string Second) Halves(string text) =>
        text.Split('|') is var parts && parts.Length > 1 ? (parts[0], parts[1]) : (text, "");
}
