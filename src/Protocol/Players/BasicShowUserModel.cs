namespace Vorna;

/// <summary>A shown user with an animated head.</summary>
public abstract class BasicShowUserModel
{
    GifAtlasInfo? gifAtlasInfoCache;

    public GifAtlasInfo GifAtlasInfo => gifAtlasInfoCache ??= GifAtlasInfo.Read(GetDynamicHeaderUrl());

    public void ResetGifCache() => gifAtlasInfoCache = null;

    protected abstract string? GetDynamicHeaderUrl();
}
