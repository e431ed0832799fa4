using VornaSwagger;

namespace Vorna;

/// <summary>The pictures behind the start and the hall, so that they are there before the server answers.</summary>
public sealed class BackgroundImageCache() : ICache<BackgroundImageModel>(PPDefine.BackgroundCache);

/// <summary>The same for one player.</summary>
public sealed class CacheThemeBackground() : CacheWithID<BackgroundImageModel>(PPDefine.STR_THEME_BACKGROUND);
