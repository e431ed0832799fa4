using Vorna.Engine;

namespace Vorna;

/// <summary>Hidden nodes that wait for their next use, the oldest first. What was destroyed meanwhile is left out.</summary>
sealed class WaitingNodes
{
    readonly List<Node> nodes = [];

    public Node? Take()
    {
        nodes.RemoveAll(static node => node.IsDestroyed);
        if (nodes.Count == 0)
            return null;
        var node = nodes[0];
        nodes.RemoveAt(0);
        return node;
    }

    /// <summary>A node that is given back twice waits once, so that nobody shares it.</summary>
    public void Add(Node node)
    {
        node.SetActive(false);
        if (!nodes.Contains(node))
            nodes.Add(node);
    }
}

/// <summary>Nodes of one template without any timing.</summary>
public sealed class SimpleNodePool
{
    readonly WaitingNodes nodePool = new();

    public Node? GetFromPool(Node? node, string path = "", Node? parent = null)
    {
        var item = nodePool.Take() ?? CreateItem(node, path, parent);
        item?.SetActive(true);
        return item;
    }

    public Node? CreateItem(Node? node, string path, Node? parent) => (node.Alive() ?? Templates.Load(path))?.Copy(parent ?? Scene.Current.Root);

    public void RecycleItem(Node? node)
    {
        if (node.Alive() != null)
            nodePool.Add(node!);
    }

    public void DelayRecycleItem(float delay, Node node, Component behaviour) => behaviour.After(delay, () => RecycleItem(node));
}

/// <summary>Nodes of several templates, found by the template's name.</summary>
public sealed class MultiNodePool
{
    readonly Dictionary<string, WaitingNodes> nodePool = [];

    public Node? GetFromPool(Node? node, string path = "", Node? parent = null)
    {
        var item = nodePool.GetValueOrDefault(node?.Name ?? path.Split('/')[^1])?.Take() ?? CreateItem(node, path, parent);
        item?.SetActive(true);
        return item;
    }

    public Node? CreateItem(Node? node, string path, Node? parent)
    {
        var home = parent ?? Scene.Current.Root;
        return (node.Alive() ?? AssetLoader.Load<Node>(path, home))?.Copy(home);
    }

    public void RecycleItem(Node? node)
    {
        if (node.Alive() == null)
            return;
        var key = KestroHelper.OptimizeBlueprintName(node!.Name);
        if (!nodePool.TryGetValue(key, out var waiting))
            nodePool[key] = waiting = new WaitingNodes();
        waiting.Add(node);
    }
}

/// <summary>Copies of one template under one parent.</summary>
public sealed class SimplePool : Component
{
    readonly WaitingNodes dormantObjects = new();

    [Bind] Node blueprint = null!;
    [Bind] Node parent = null!;

    public Node Spawn()
    {
        var node = dormantObjects.Take() ?? blueprint.Copy(parent);
        node.SetActive(true);
        return node;
    }

    public void Despawn(Node? node)
    {
        if (node.Alive() == null)
            return;
        node!.SetParent(parent, keepWorldPlace: true);
        node.LocalPosition = default;
        dormantObjects.Add(node);
    }

    public void Clear()
    {
        while (dormantObjects.Take() is { } node)
            node.Destroy();
    }
}
