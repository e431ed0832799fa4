namespace Vorna;

/// <summary>Talks to the store of the platform.</summary>
public sealed class IAPTools : Singleton<IAPTools>;
