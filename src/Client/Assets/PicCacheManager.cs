namespace Vorna;

public sealed class PicCacheManager : Singleton<PicCacheManager>;
