using Vorna.Engine;

namespace Vorna;

/// <summary>Nodes of one template without any timing.</summary>
public sealed class SimpleNodePool
{
    readonly List<Node> nodePool = [];

    public Node? GetFromPool(Node? node, string path, Node? parent)
    {
        Node? item;
        if (nodePool.Count > 0)
        {
            item = nodePool[0];
            nodePool.RemoveAt(0);
        }
        else
        {
            item = CreateItem(node, path, parent);
        }
        item?.SetActive(true);
        return item;
    }

    public Node? CreateItem(Node? node, string path, Node? parent) => (node.Alive() ?? Templates.Load(path))?.Copy(parent ?? Scene.Current.Root);

    public void RecycleItem(Node node)
    {
        node.SetActive(false);
        if (!nodePool.Contains(node))
            nodePool.Add(node);
    }

    public void DelayRecycleItem(float delay, Node node, Component behaviour) => behaviour.After(delay, () => RecycleItem(node));
}

/// <summary>Nodes of several templates, found by the template's name.</summary>
public sealed class MultiNodePool
{
    readonly Dictionary<string, List<Node>> nodePool = [];

    public Node? GetFromPool(Node? node, string path, Node? parent)
    {
        var key = node?.Name ?? path.Split('/')[^1];
        Node? item;
        if (nodePool.TryGetValue(key, out var waiting) && waiting.Count > 0)
        {
            item = waiting[0];
            waiting.RemoveAt(0);
        }
        else
        {
            item = CreateItem(node, path, parent);
        }
        item?.SetActive(true);
        return item;
    }

    public Node? CreateItem(Node? node, string path, Node? parent)
    {
        var home = parent ?? Scene.Current.Root;
        return (node.Alive() ?? AssetLoader.Load<Node>(path, home))?.Copy(home);
    }

    public void RecycleItem(Node node)
    {
        node.SetActive(false);
        var key = node.Name.Replace("(Clone)", "");
        if (!nodePool.TryGetValue(key, out var waiting))
            nodePool[key] = waiting = [];
        waiting.Add(node);
    }
}

/// <summary>Copies of one template under one parent.</summary>
public sealed class SimplePool : Component
{
    readonly List<Node> dormantObjects = [];

    [Bind] Node blueprint = null!;
    [Bind] Node parent = null!;

    public Node Spawn()
    {
        Node node;
        if (dormantObjects.Count > 0)
        {
            node = dormantObjects[0];
            dormantObjects.RemoveAt(0);
        }
        else
        {
            node = blueprint.Copy(parent);
        }
        node.SetActive(true);
        return node;
    }

    public void Despawn(Node? node)
    {
        if (node.Alive() == null)
            return;
        node!.SetParent(parent, keepWorldPlace: true);
        node.LocalPosition = default;
        node.SetActive(false);
        dormantObjects.Add(node);
    }

    public void Clear()
    {
        foreach (var node in dormantObjects)
            node.Destroy();
        dormantObjects.Clear();
    }
}
