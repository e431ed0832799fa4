using Vorna.Engine;

namespace Vorna;

/// <summary>Something that is held for a node and released with it.</summary>
public abstract class IAssetWatch
{
    /// <summary>The node is gone; what still arrives for it is not delivered.</summary>
    public bool DestroyFlag { get; private set; }

    internal void Destroy()
    {
        if (DestroyFlag)
            return;
        DestroyFlag = true;
        Release();
    }

    protected abstract void Release();
}

/// <summary>Ties assets and pictures to the nodes that show them: one watcher of each class for a node.</summary>
public static class AssetWatchExtends
{
    static readonly AppStatic<Dictionary<(Type, int), IAssetWatch>> ObserverPools = new(() => []);

    /// <summary>The node's watcher, made when it has none. Null for a missing node.</summary>
    public static T? GetAssetObserver<T>(Node? observer) where T : IAssetWatch, new()
    {
        if (observer.Alive() == null)
            return null;
        var pools = ObserverPools.Value;
        var key = (typeof(T), observer!.Id);
        if (pools.TryGetValue(key, out var known))
            return (T)known;

        var watcher = new T();
        pools[key] = watcher;
        observer.Destroyed += () => Destroy(key, watcher);
        return watcher;
    }

    public static T? GetAssetObserver<T>(Component? observer) where T : IAssetWatch, new() => GetAssetObserver<T>(observer.Alive()?.Node);

    /// <summary>Releases what the node holds; a later request begins anew.</summary>
    public static void DestroyAssetObserver<T>(Node? observer) where T : IAssetWatch
    {
        if (observer != null && ObserverPools.Value.TryGetValue((typeof(T), observer.Id), out var watcher))
            Destroy((typeof(T), observer.Id), watcher);
    }

    static void Destroy((Type, int) key, IAssetWatch watcher)
    {
        var pools = ObserverPools.Value;
        if (pools.GetValueOrDefault(key) == watcher)
            pools.Remove(key);
        watcher.Destroy();
    }
}
