namespace Vorna;

/// <summary>Hears what the system reports.</summary>
public sealed class AndroidCallReceive : Singleton<AndroidCallReceive>;
