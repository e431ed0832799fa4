namespace VornaSwagger;

/// <summary>A purchase at the cashier, who takes play money. The profile names the buyer and his order, so a repeated request pays once.</summary>
public class CashierBuyParamModel
{
    public string? productId, payload, deviceId, obfuscatedProfileId, obfuscatedAccountId;

    /// <summary>The price that the buyer saw.</summary>
    public int cents;

    /// <summary>The buyer orders now and pays in a while.</summary>
    public bool isLater;
}

/// <summary>In US cents, which are no real ones.</summary>
public class CashierMoneyModel { public int left, perWeek; }

public class CashierDeviceParamModel { public string? deviceId; }

public class CashierConfirmParamModel { public string? purchaseToken; }

public class CashierReceiptModel
{
    public string? productId;

    /// <summary>Nothing as long as it is not paid.</summary>
    public string? receipt;

    /// <summary>How long the payment still takes.</summary>
    public int waitSeconds;
}
