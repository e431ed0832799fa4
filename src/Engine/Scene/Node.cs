using System.Runtime.InteropServices;

namespace Vorna.Engine;

/// <summary>What has changed on a node since it was last laid out and drawn.</summary>
[Flags]
public enum Changes
{
    None = 0,

    /// <summary>Position, rotation, scale or size: it and all below it lie elsewhere.</summary>
    Place = 1,

    /// <summary>Only its own looks.</summary>
    Look = 2,

    /// <summary>Its size or wish for a size, its children or their order: layouts around it run again.</summary>
    Layout = 4,

    /// <summary>Something below it has changed.</summary>
    Below = 8,
}

/// <summary>
/// A place in the tree of the scene, with components. A tree that does not hang in the scene sleeps: its values can be read, no hook runs.
/// </summary>
public sealed partial class Node : EngineObject
{
    readonly List<Node> children = [];
    readonly List<Component> components = [];

    bool activeSelf = true, arranges;

    public Node(string name = "Node", Node? parent = null)
    {
        Name = name;
        if (parent != null)
            SetParent(parent);
    }

    public string Name { get; set; }

    public string Tag { get; set; } = "";

    public int Layer { get; set; }

    public Node? Parent { get; private set; }

    public IReadOnlyList<Node> Children => children;

    public IReadOnlyList<Component> Components => components;

    /// <summary>The same for what runs in every frame: going through them takes no memory. Nobody may add or remove one meanwhile.</summary>
    internal ReadOnlySpan<Component> ComponentsNow => CollectionsMarshal.AsSpan(components);

    internal ReadOnlySpan<Node> ChildrenNow => CollectionsMarshal.AsSpan(children);

    public Node this[int index] => children[index];

    public bool ActiveSelf => activeSelf;

    public bool ActiveInHierarchy { get; private set; }

    /// <summary>Without a size of its own a node is as large as its graphic wishes or its box needs. Setting a size ends that.</summary>
    public bool SizeFromContent { get; set; }

    /// <summary>How a pressed button gives way. Layouts and tweens know nothing of it.</summary>
    internal (float Down, float Scale) Press
    {
        get => press;
        set
        {
            press = value;
            MarkMoved();
        }
    }

    /// <summary>Whether what is inside changes sides on a screen that is read from right to left. Boards, dice and pictures do not. Null: as the parent has it.</summary>
    public bool? Mirrors
    {
        get;
        set
        {
            if (field == value)
                return;
            field = value;
            MarkMoved();
        }
    }

    /// <summary>What layout and drawing have not taken in yet.</summary>
    public Changes Changes { get; internal set; } = Changes.Place | Changes.Look | Changes.Layout;

    /// <summary>Set while it is still seen on its way out: whoever switches it on meanwhile has it back by this.</summary>
    public Action? ComesBack { get; set; }

    public int SiblingIndex
    {
        get => Parent?.children.IndexOf(this) ?? 0;
        set => MoveTo(value);
    }

    public void SetAsLastSibling() => MoveTo(int.MaxValue);

    public void SetAsFirstSibling() => MoveTo(0);

    /// <summary>Shows or hides the node with all below it. The flag changes before any hook runs.</summary>
    public void SetActive(bool active)
    {
        if (active && ComesBack is { } comeBack)
        {
            ComesBack = null;
            comeBack();
        }
        if (activeSelf == active || IsDestroyed)
            return;
        activeSelf = active;
        Parent?.Report(Changes.Layout);
        RefreshActivity();
    }

    /// <summary>Hangs the node into another one; with <paramref name="keepWorldPlace"/> it stays where it is on the screen.</summary>
    public void SetParent(Node? parent, bool keepWorldPlace = false)
    {
        if (parent == Parent)
            return;
        for (var above = parent; above != null; above = above.Parent)
        {
            if (above == this)
                throw new InvalidOperationException($"{Path}: a node cannot hang below itself");
        }

        var (worldPosition, worldScale, worldAngle) = keepWorldPlace ? (Position, WorldScale, WorldAngle) : default;

        Parent?.children.Remove(this);
        Parent?.Report(Changes.Layout);
        Parent = parent;
        parent?.children.Add(this);
        parent?.Report(Changes.Layout);
        MarkMoved();

        if (keepWorldPlace)
        {
            WorldScale = worldScale;
            WorldAngle = worldAngle;
            Position = worldPosition;
        }
        RefreshActivity();
    }

    void MoveTo(int index)
    {
        if (Parent == null)
            return;
        var siblings = Parent.children;
        var from = siblings.IndexOf(this);
        var to = Math.Clamp(index, 0, siblings.Count - 1);
        if (from == to)
            return;
        siblings.RemoveAt(from);
        siblings.Insert(to, this);
        Report(Changes.Look | Changes.Place);
        Parent.Report(Changes.Layout);
    }

    // Finding

    /// <summary>The child at a path like "node_button/btn_ok", inactive ones included; "" is the node itself.</summary>
    public Node? Find(string path)
    {
        var node = this;
        foreach (var part in path.Split('/', StringSplitOptions.RemoveEmptyEntries))
        {
            node = node.children.Find(child => child.Name == part);
            if (node == null)
                return null;
        }
        return node;
    }

    /// <summary>The first node of a name anywhere below, depth first, inactive ones included.</summary>
    public Node? FindBelow(string name)
    {
        foreach (var child in children)
        {
            if (child.Name == name)
                return child;
            if (child.FindBelow(name) is { } found)
                return found;
        }
        return null;
    }

    /// <summary>Whether this is the node of a path like "head/frame": it is called "frame" and lies below a "head"; nodes between them don't matter.</summary>
    /// <param name="names">The parts of the path.</param>
    public bool Fits(string[] names)
    {
        if (Name != names[^1])
            return false;
        var next = names.Length - 2;
        for (var above = Parent; above != null && next >= 0; above = above.Parent)
        {
            if (above.Name == names[next])
                next--;
        }
        return next < 0;
    }

    /// <summary>The node and all below it, parents before children.</summary>
    public IEnumerable<Node> All()
    {
        var waiting = new Stack<Node>([this]);
        while (waiting.TryPop(out var node))
        {
            yield return node;
            for (var i = node.children.Count - 1; i >= 0; i--)
                waiting.Push(node.children[i]);
        }
    }

    public string Path => Parent == null ? Name : $"{Parent.Path}/{Name}";

    public override string ToString() => Path;

    // Components

    public T AddComponent<T>() where T : Component, new() => (T)Attach(new T());

    public Component AddComponent(Type type) => Attach((Component)Activator.CreateInstance(type)!);

    internal Component Attach(Component component)
    {
        component.Node = this;
        components.Add(component);
        arranges |= component is LayoutGroup or Fitter;
        Report(Changes.Look | Changes.Layout);
        if (ActiveInHierarchy)
        {
            component.RunCreated();
            component.RefreshLiveliness();
        }
        return component;
    }

    internal void Remove(Component component)
    {
        components.Remove(component);
        Report(Changes.Look | Changes.Layout);
    }

    /// <summary>The first component of a class, a base class or an interface.</summary>
    public T? GetComponent<T>() where T : class
    {
        foreach (var component in components)
        {
            if (component is T found)
                return found;
        }
        return null;
    }

    /// <summary>What is done with one of them may add another.</summary>
    public IEnumerable<T> GetComponents<T>() where T : class
    {
        for (var i = 0; i < components.Count; i++)
        {
            if (components[i] is T found)
                yield return found;
        }
    }

    public T GetOrAddComponent<T>() where T : Component, new() => GetComponent<T>() ?? AddComponent<T>();

    public T? GetComponentInChildren<T>(bool withInactive = false) where T : class => GetComponentsInChildren<T>(withInactive).FirstOrDefault();

    /// <summary>All components of a class on this node and below.</summary>
    public IEnumerable<T> GetComponentsInChildren<T>(bool withInactive = false) where T : class =>
        All().Where(node => withInactive || node.ActiveInHierarchy).SelectMany(static node => node.GetComponents<T>());

    public T? GetComponentInParent<T>() where T : class
    {
        for (var node = this; node != null; node = node.Parent)
        {
            if (node.GetComponent<T>() is { } found)
                return found;
        }
        return null;
    }

    // Life

    internal void MakeRoot()
    {
        ActiveInHierarchy = true;
    }

    void RefreshActivity()
    {
        var active = activeSelf && Parent is { ActiveInHierarchy: true };
        if (active == ActiveInHierarchy)
            return;

        var touched = new List<Node>();
        Spread(active, touched);
        var affected = touched.SelectMany(node => node.components).ToArray();

        // All are created before the first is enabled, so that groups know their members.
        if (active)
        {
            foreach (var component in affected)
            {
                if (component.Node.ActiveInHierarchy)
                    component.RunCreated();
            }
        }
        foreach (var component in affected)
        {
            component.RefreshLiveliness();
            if (!component.Node.ActiveInHierarchy)
                Routine.StopOf(component);
        }
    }

    void Spread(bool active, List<Node> touched)
    {
        ActiveInHierarchy = active;
        touched.Add(this);
        Report(Changes.Place | Changes.Look | Changes.Layout);
        foreach (var child in children)
        {
            if (child.activeSelf && child.ActiveInHierarchy != active)
                child.Spread(active, touched);
        }
    }

    /// <summary>Destroys the node at the end of the frame. Until then it is still there and can be found.</summary>
    public void Destroy() => Scene.Current.DestroyLater(this);

    /// <summary>Destroys the node and all below it now.</summary>
    public void DestroyNow()
    {
        if (IsDestroyed)
            return;

        SetActive(false);
        foreach (var node in All().ToArray())
        {
            foreach (var component in node.components.ToArray())
                component.DestroyNow();
        }
        SetParent(null);
        foreach (var node in All().ToArray())
        {
            node.IsDestroyed = true;
            if (node.Destroyed != null)
                Guard.Run($"{node.Name}.{nameof(Destroyed)}", node.Destroyed);
        }
    }

    /// <summary>The node is gone, whether it was ever active or not: whoever keeps something for it lets it go.</summary>
    public event Action? Destroyed;

    /// <summary>Notes a change for the next layout and drawing.</summary>
    public void Report(Changes changes)
    {
        Changes |= changes;
        if ((changes & Changes.Layout) != 0 && ActiveInHierarchy)
            LayoutRebuilder.Ask(this);
        for (var above = Parent; above != null && (above.Changes & Changes.Below) == 0; above = above.Parent)
            above.Changes |= Changes.Below;
    }
}
