using Vorna.Engine;

namespace Vorna;

/// <summary>Nodes that others find by a key, whatever templates they stand in.</summary>
public sealed class SceneNodeFinder : SingletonTemplate<SceneNodeFinder>
{
    readonly Dictionary<string, Node> nodes = [];

    /// <summary>A node has come under a key, or it has taken another place.</summary>
    public event Action<string, Node>? Changed;

    public Node? Find(string key) => nodes.GetValueOrDefault(key).Alive();

    public void Do<T>(string key, Action<T> callback) where T : class
    {
        if (Find(key)?.GetComponent<T>() is { } found)
            callback(found);
    }

    public void Set(string key, Node node)
    {
        nodes[key] = node;
        Changed?.Invoke(key, node);
    }

    /// <summary>Another node may have taken the key since.</summary>
    public void Remove(string key, Node node)
    {
        if (nodes.GetValueOrDefault(key) == node)
            nodes.Remove(key);
    }
}

/// <summary>Can be found by a key, or else by its name.</summary>
public sealed class SceneNodeSet : Component
{
    [Bind] readonly string key = "";

    /// <summary>Tells of itself each time it comes back, since it may stand elsewhere then.</summary>
    [Bind] readonly bool onEnableSet;

    string Key => key.Length > 0 ? key : Node.Name;

    protected override void OnCreated() => SceneNodeFinder.Inst.Set(Key, Node);

    protected override void OnEnabled()
    {
        if (onEnableSet)
            SceneNodeFinder.Inst.Set(Key, Node);
    }

    protected override void OnDestroyed() => SceneNodeFinder.Inst.Remove(Key, Node);
}

/// <summary>Takes the place of the node with a key.</summary>
public sealed class SceneNodeUpdatePosition : Component
{
    [Bind] readonly string updateKey = "";

    protected override void OnCreated()
    {
        SceneNodeFinder.Inst.Changed += Follow;
        if (SceneNodeFinder.Inst.Find(updateKey) is { } node)
            Follow(updateKey, node);
    }

    protected override void OnDestroyed() => SceneNodeFinder.Inst.Changed -= Follow;

    void Follow(string key, Node node)
    {
        if (key == updateKey)
            Node.Position = node.Position;
    }
}
