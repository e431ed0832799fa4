using System.Text.Json.Serialization;

namespace Vorna;

/// <summary>An order as this device keeps it.</summary>
public abstract class IOrder
{
    public decimal price;
    public string uuid = "";

    /// <summary>The order that the server has prepared; empty without one.</summary>
    public string preOrderId = "";

    public string thirdPartyId = "";
    public long coinBoxId;
    public int activityId, giftPackId;

    /// <summary>Joined with commas.</summary>
    public string skinIds = "";

    /// <summary>The buyer's purchase profile.</summary>
    public string obfuscatedProfileId = "";

    /// <summary>How often the server has refused it.</summary>
    public int validateTimes;
}

/// <summary>A purchase that was begun.</summary>
public sealed class SimpleOrder : IOrder
{
    public SimpleOrder() => uuid = Guid.NewGuid().ToString();
}

public enum OrderStatus
{
    Order = 1,
    Reorder = 2,
}

/// <summary>A purchase that was paid, as the server gets it.</summary>
public sealed class OrderInfo : IOrder
{
    public int productId;
    public string? receipt;
    public string purchaseToken = "";
    public int plateType, productType, spentType, payType;
    public OrderStatus orderStatus;
    public string transactionID = "";

    /// <summary>The purchase moves a VIP subscription up.</summary>
    public bool isUpgrade;

    public string? deviceId, currencyCode;
    public bool isNormalDev = true;
    public string? subscriptionId, region;

    [JsonIgnore]
    public string payToken => purchaseToken;
}
