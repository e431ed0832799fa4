using Vorna.Engine;

namespace Vorna;

/// <summary>Gives the app its own assets by path, for a node that uses them.</summary>
public static partial class AssetLoader
{
    /// <summary>
    /// The asset at a path below the assets, without ending: a template (as its node or a component of it), a sprite or a texture.
    /// </summary>
    public static T? Load<T>(string assetPath, Node? observer, AssetType rType = AssetType.blueprint) where T : class
    {
        if (observer.Alive() == null)
        {
            Log.Error($"{assetPath}: nobody is there to use it");
            return null;
        }
        var found = Find<T>(assetPath);
        if (found == null)
            Log.Error($"资源加载失败：{assetPath}");
        return found;
    }

    static T? Find<T>(string path) where T : class
    {
        if (typeof(T) == typeof(Sprite))
            return Pictures.Find(path) as T;
        if (typeof(T) == typeof(Texture))
            return Pictures.Find(path)?.Texture as T;
        return typeof(T) == typeof(Node) ? Templates.Load(path) as T : Templates.Load(path)?.GetComponent<T>();
    }
}
