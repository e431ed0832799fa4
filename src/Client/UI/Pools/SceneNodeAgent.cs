using Vorna.Engine;

namespace Vorna;

/// <summary>Makes and reuses nodes from templates, and remembers who took which, so that an owner can give all of them back at once.</summary>
public static class SceneNodeAgent
{
    static readonly AppStatic<Dictionary<object, HashSet<Node>>> _objectPool = new(() => []);

    // Plain copies

    public static Node? Instantiate(Node parent, Node? template) => SceneNodePoolManager.Inst.FetchObject<NullPool>(parent, template);

    public static T? Instantiate<T>(Node parent, Node? template) where T : Component => Instantiate(parent, template)?.GetComponent<T>();

    public static Node? Instantiate(Node parent, string path, Node loaderObserve) =>
        AssetLoader.Load<Node>(path, loaderObserve) is { } template ? Instantiate(parent, template) : null;

    public static T? Instantiate<T>(Node parent, string path, Node loaderObserve) where T : Component =>
        Instantiate(parent, path, loaderObserve)?.GetComponent<T>();

    // Copies that go back to a pool

    public static Node? FetchObject(Node? parent, Node? template, object? owner, bool active = true) =>
        FetchObject<SceneNodePool>(parent, template, owner, active);

    public static Node? FetchObject<T>(Node? parent, Node? template, object? owner, bool active = true) where T : SceneNodePool, new()
    {
        var node = SceneNodePoolManager.Inst.FetchObject<T>(parent, template, active);
        if (NullCheck.IsNotNull(node, "FetchObject : {0} error", template?.Name) && IsAlive(owner))
        {
            if (!_objectPool.Value.TryGetValue(owner!, out var taken))
                _objectPool.Value[owner!] = taken = [];
            taken.Add(node);
        }
        return node;
    }

    public static Node? FetchObject(Node? parent, string path, Component owner, bool active = true) =>
        FetchObject<SceneNodePool>(parent, path, owner, active);

    public static Node? FetchObject<T>(Node? parent, string path, Component owner, bool active = true) where T : SceneNodePool, new() =>
        AssetLoader.Load<Node>(path, owner.Node) is { } template ? FetchObject<T>(parent, template, owner, active) : null;

    public static void ReturnObject(object? owner, Node? node)
    {
        if (!IsAlive(owner) || node.Alive() == null)
            return;
        GetObserverPool(owner!)?.Remove(node!);
        SceneNodePoolManager.Inst.ReleaseObject(node);
    }

    public static void ReturnObjects(object? owner)
    {
        if (owner == null || !_objectPool.Value.Remove(owner, out var taken))
            return;
        foreach (var node in taken)
            SceneNodePoolManager.Inst.ReleaseObject(node);
    }

    public static HashSet<Node>? GetObserverPool(object owner) => _objectPool.Value.GetValueOrDefault(owner);

    /// <summary>Forgets who took what; the nodes stay out.</summary>
    public static void Dispose() => _objectPool.Value.Clear();

    static bool IsAlive(object? owner) => owner is not (null or EngineObject { IsDestroyed: true });
}
