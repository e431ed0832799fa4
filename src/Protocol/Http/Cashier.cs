namespace VornaSwagger;

/// <summary>A purchase at the cashier, who takes play money. The profile names the buyer and his order, so a repeated request pays once.</summary>
public class CashierBuyParamModel { public string? productId, payload, deviceId, obfuscatedProfileId, obfuscatedAccountId; }

public class CashierDeviceParamModel { public string? deviceId; }

public class CashierConfirmParamModel { public string? purchaseToken; }

public class CashierReceiptModel { public string? productId, receipt; }
