namespace Vorna;

/// <summary>Something that the store of the platform sells.</summary>
public sealed class StoreProduct
{
    public required string Id { get; init; }
    public required decimal Price { get; init; }
    public string Currency { get; init; } = "USD";
    public bool IsSubscription { get; init; }

    /// <summary>The price as people read it.</summary>
    public string PriceText => StorePrice.Write(Price);

    /// <summary>Proves the purchase; nothing while none is being delivered.</summary>
    public string? Receipt { get; set; }
}

/// <summary>Why somebody did not get what he wanted to buy.</summary>
public enum PurchaseFailure
{
    UserCancelled = 4,
    PaymentDeclined = 5,
    DuplicateTransaction = 6,
    Unknown = 7,
}
