using Vorna.Engine;

namespace Vorna;

/// <summary>
/// A loaded picture. Reading it as a texture or a sprite takes a reference, so it is never read only to look.
/// When nobody holds it any more it stays loaded for a while.
/// </summary>
public sealed class ResCache(string resUrl, string saveUrl, Texture asset)
{
    readonly Texture asset = asset;
    Sprite? _sprite;

    public string resUrl { get; } = resUrl;

    public string saveUrl { get; } = saveUrl;

    public int refCount { get; private set; }

    /// <summary>The picture has been given back to memory.</summary>
    public bool IsNull => asset.IsDisposed;

    public Texture? texture
    {
        get
        {
            Take();
            return IsNull ? null : asset;
        }
    }

    public Sprite? sprite
    {
        get
        {
            Take();
            return IsNull ? null : _sprite ??= new Sprite(asset);
        }
    }

    void Take()
    {
        refCount++;
        PictureDownloader.Inst.RemoveReleasedCache(this);
    }

    public void ReleaseRes(int count, bool cache)
    {
        refCount = Math.Max(0, refCount - count);
        ReleaseCache(cache);
    }

    /// <summary>When nobody holds the picture it is kept for a while, or forgotten at once.</summary>
    public void ReleaseCache(bool cache)
    {
        if (IsNull || refCount > 0)
            return;
        if (cache)
            PictureDownloader.Inst.InsertReleasedCache(this);
        else
            Unload();
    }

    public void Unload()
    {
        if (IsNull)
            return;
        refCount = 0;
        _sprite = null;
        PictureDownloader.Inst.UnloadResCache(this);
        asset.Dispose();
    }
}

/// <summary>The picture that a node shows.</summary>
public sealed class ResCacheWidget : IAssetWatch
{
    ResCache? Cache;
    int refCount;

    /// <summary>Takes over the references to a new picture, and gives the old ones back.</summary>
    public void UpdateCache(ResCache newCache, int refCount)
    {
        var (old, count) = (Cache, this.refCount);
        (Cache, this.refCount) = (newCache, refCount);
        old?.ReleaseRes(count, true);
    }

    protected override void Release()
    {
        Cache?.ReleaseRes(refCount, true);
        Cache = null;
    }
}
