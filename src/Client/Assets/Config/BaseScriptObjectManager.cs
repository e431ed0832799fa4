namespace Vorna;

/// <summary>A table whose entries are files of their own. Each is read when it is first asked for, and kept.</summary>
public abstract class BaseScriptObjectManager<T, V> : SingletonTemplate<T> where T : BaseScriptObjectManager<T, V>, new()
{
    protected readonly Dictionary<string, V> MapField = [];

    /// <summary>The folder of the files.</summary>
    protected abstract string assetPath { get; }

    protected virtual void LoadConfig()
    {
    }

    public V? GetItem(string key)
    {
        if (MapField.TryGetValue(key, out var known))
            return known;
        if (AssetLoader.LoadNative<BaseScriptObject<V>>($"{assetPath}/{key}") is not { } read)
            return default;
        return MapField[key] = read.Value;
    }
}

public sealed class BaseScriptObject<T>
{
    public T Value = default!;
}
