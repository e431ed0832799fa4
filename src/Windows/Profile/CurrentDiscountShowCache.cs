using Vorna;

namespace Game.Hall.PlayerInfo;

/// <summary>The cheaper frame that the player was told of last.</summary>
public sealed class CurrentDiscountShowCache() : CacheWithID<int>(PPDefine.CURRENT_DISCOUNT_SHOW_CACHE, "0");
