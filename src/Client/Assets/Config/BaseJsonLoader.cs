using Vorna.Engine;

namespace Vorna;

/// <summary>A small table that comes with the game. It is read when it is first asked for, and kept.</summary>
public abstract class BaseJsonLoader<TLoader, TTable> : SingletonTemplate<TLoader>
    where TLoader : BaseJsonLoader<TLoader, TTable>, new()
    where TTable : class
{
    protected abstract string assetPath { get; }

    public TTable? values { get; private set; }

    protected override void Init()
    {
        values = AssetLoader.LoadNative<TTable>(assetPath);
        if (values == null && AssetLoader.LoadText(assetPath).Length == 0)
            Log.Error($"找不到相关配置:{assetPath}");
    }
}
