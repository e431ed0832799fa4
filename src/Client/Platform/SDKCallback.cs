namespace Vorna;

public sealed class SDKCallback : Singleton<SDKCallback>;
