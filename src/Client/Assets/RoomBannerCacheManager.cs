namespace Vorna;

public sealed class RoomBannerCacheManager : Singleton<RoomBannerCacheManager>;
