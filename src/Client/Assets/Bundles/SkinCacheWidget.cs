namespace Vorna;

/// <summary>The bundle that a node shows, or waits for.</summary>
public sealed class SkinCacheWidget : IAssetWatch
{
    /// <summary>What the node asked for last; anything else that arrives for it is too late.</summary>
    public string skinId = "";

    public BaseBundle? Cache { get; private set; }

    internal void Hold(BaseBundle bundle)
    {
        bundle.refCount++;
        Release();
        Cache = bundle;
    }

    protected override void Release()
    {
        if (Cache != null)
            Cache.refCount--;
        Cache = null;
    }
}
