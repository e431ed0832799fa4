namespace Vorna;

public sealed class RoomPicCacheManager : Singleton<RoomPicCacheManager>;
