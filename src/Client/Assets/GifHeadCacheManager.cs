namespace Vorna;

public sealed class GifHeadCacheManager : Singleton<GifHeadCacheManager>;
