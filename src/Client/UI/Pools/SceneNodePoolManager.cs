using Vorna.Engine;

namespace Vorna;

/// <summary>One pool for each template and kind, and who is out of which.</summary>
public sealed class SceneNodePoolManager : SingletonTemplate<SceneNodePoolManager>
{
    const int DELETE_INTERVAL_FRAMES = 2;
    const int PERFRAME_DISABLE_COUNT = 10;

    readonly Dictionary<(int Template, Type Kind), SceneNodePool> _objectPools = [];
    readonly Dictionary<SceneNodePool, Node> poolNodes = [];
    readonly Dictionary<int, SceneNodePool> _instanceMap = [];
    Node? _poolRoot;

    Node PoolRoot => _poolRoot = _poolRoot.Alive() ?? new Node(nameof(SceneNodePoolManager), Scene.Current.Root);

    protected override void Init() => MonoContext.LaterUpdateEvent += LaterUpdate;

    /// <summary>Destroys all parked nodes and begins anew. Nodes that are out are no longer known.</summary>
    public void Dispose()
    {
        _objectPools.Clear();
        _instanceMap.Clear();
        poolNodes.Clear();
        _poolRoot?.DestroyNow();
    }

    public Node? FetchObject(Node? parent, Node? template, bool active = true) => FetchObject<SceneNodePool>(parent, template, active);

    public Node? FetchObject<T>(Node? template, bool active = true) where T : SceneNodePool, new() => FetchObject<T>(null, template, active);

    public Node? FetchObject<T>(Node? parent, Node? template, bool active = true) where T : SceneNodePool, new()
    {
        if (NullCheck.IsNull(template))
            return null;
        var pool = GetPool<T>(template);
        var node = pool.Dequeue(template, parent);
        if (node.Parent != parent)
            node.SetParent(parent, keepWorldPlace: true);
        pool.DequeueAction(node, template, active);
        if (typeof(T) != typeof(NullPool))
            _instanceMap[GetInstanceKey(node)] = pool;
        return node;
    }

    /// <summary>Gives a node back. One that comes from no pool is destroyed, and so is one that is given back twice: at once, or it would be handed out before.</summary>
    public void ReleaseObject(Node? node)
    {
        if (node.Alive() == null)
            return;
        if (_instanceMap.Remove(GetInstanceKey(node!), out var pool))
            Guard.Run("returning a node to its pool", () => pool.Enqueue(node!, TryGetInstRoot(pool)));
        else if (node!.Parent?.Parent is { } above && above == _poolRoot)
            node.DestroyNow();
        else
            node.Destroy();
    }

    public void PreloadObjects(Node? template, int count) => PreloadObjects<SceneNodePool>(template, count);

    public void PreloadObjects<T>(Node? template, int count) where T : SceneNodePool, new()
    {
        if (template.Alive() == null)
            return;
        var nodes = new Node?[Math.Max(0, count)];
        for (var i = 0; i < nodes.Length; i++)
            nodes[i] = FetchObject<T>(template, false);
        foreach (var node in nodes)
            ReleaseObject(node);
    }

    public SceneNodePool GetPool<T>(Node template) where T : SceneNodePool, new()
    {
        var key = GetPoolKey(template, typeof(T));
        if (!_objectPools.TryGetValue(key, out var pool))
            _objectPools[key] = pool = new T { name = template.Name, HashCode = template.Id };
        return pool;
    }

    public static (int, Type) GetPoolKey(Node template, Type kind) => (template.Id, kind);

    public static int GetInstanceKey(Node node) => node.Id;

    /// <summary>Where the nodes of a pool are parked.</summary>
    public Node TryGetInstRoot(SceneNodePool pool)
    {
        if (!poolNodes.TryGetValue(pool, out var node))
            poolNodes[pool] = node = new Node($"[{pool.name}|{pool.GetType().Name}|{pool.HashCode}]", PoolRoot);
        return node;
    }

    /// <summary>Destroys the parked nodes of one kind.</summary>
    public void ClearPool<T>() where T : SceneNodePool
    {
        foreach (var ((_, kind), pool) in _objectPools)
        {
            if (kind == typeof(T))
                pool.ClearThisPool(static node => node.DestroyNow());
        }
    }

    void LaterUpdate()
    {
        if (Clock.Frame % DELETE_INTERVAL_FRAMES != 0)
            return;
        foreach (var pool in _objectPools.Values)
            pool.CheckCapacity(PERFRAME_DISABLE_COUNT);
    }
}
