namespace Vorna;

public sealed class HeadCacheManager : Singleton<HeadCacheManager>;
