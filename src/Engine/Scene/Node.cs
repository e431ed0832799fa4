using System.Numerics;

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
public sealed class Node : EngineObject
{
    readonly List<Node> children = [];
    readonly List<Component> components = [];

    bool activeSelf = true, arranges;
    Vector2 anchorMin = new(0.5f), anchorMax = new(0.5f), pivot = new(0.5f);
    Vector2 anchoredPosition, sizeDelta, scale = Vector2.One;
    float angle;
    (float Down, float Scale) press = (0, 1);

    bool placeIsOld = true;
    Rect rect;
    Vector2 localPosition;
    Matrix3x2 toWorld;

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

    /// <summary>Whether what is inside changes sides on a screen that is read from right to left. Boards, dice and pictures do not.</summary>
    public bool Mirrors
    {
        get;
        set
        {
            if (field == value)
                return;
            field = value;
            MarkMoved();
        }
    } = true;

    /// <summary>What layout and drawing have not taken in yet.</summary>
    public Changes Changes { get; internal set; } = Changes.Place | Changes.Look | Changes.Layout;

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

    Component Attach(Component component)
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

    public IEnumerable<T> GetComponents<T>() where T : class => components.OfType<T>();

    public T GetOrAddComponent<T>() where T : Component, new() => GetComponent<T>() ?? AddComponent<T>();

    public T? GetComponentInChildren<T>(bool withInactive = false) where T : class => GetComponentsInChildren<T>(withInactive).FirstOrDefault();

    /// <summary>All components of a class on this node and below.</summary>
    public IEnumerable<T> GetComponentsInChildren<T>(bool withInactive = false) where T : class =>
        All().Where(node => withInactive || node.ActiveInHierarchy).SelectMany(node => node.components.OfType<T>());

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

    // Placement, in canvas units with y up

    public Vector2 AnchorMin
    {
        get => anchorMin;
        set => Place(ref anchorMin, value);
    }

    public Vector2 AnchorMax
    {
        get => anchorMax;
        set => Place(ref anchorMax, value);
    }

    public Vector2 Pivot
    {
        get => pivot;
        set => Place(ref pivot, value);
    }

    /// <summary>Where the pivot lies, seen from the anchors.</summary>
    public Vector2 AnchoredPosition
    {
        get => anchoredPosition;
        set => Place(ref anchoredPosition, value);
    }

    /// <summary>The size, or how much larger than the span between the anchors.</summary>
    public Vector2 SizeDelta
    {
        get => sizeDelta;
        set
        {
            SizeFromContent = false;
            if (sizeDelta == value)
                return;
            Place(ref sizeDelta, value);
            Report(Changes.Layout);
        }
    }

    public Vector2 Scale
    {
        get => scale;
        set => Place(ref scale, value);
    }

    /// <summary>Degrees, counter-clockwise.</summary>
    public float Angle
    {
        get => angle;
        set
        {
            if (angle == value)
                return;
            angle = value;
            MarkMoved();
        }
    }

    /// <summary>From the lower anchors to the lower left corner.</summary>
    public Vector2 OffsetMin
    {
        get => anchoredPosition - sizeDelta * pivot;
        set
        {
            var difference = value - OffsetMin;
            SizeDelta -= difference;
            AnchoredPosition += difference * (Vector2.One - pivot);
        }
    }

    /// <summary>From the upper anchors to the upper right corner.</summary>
    public Vector2 OffsetMax
    {
        get => anchoredPosition + sizeDelta * (Vector2.One - pivot);
        set
        {
            var difference = value - OffsetMax;
            SizeDelta += difference;
            AnchoredPosition += difference * pivot;
        }
    }

    /// <summary>The node's own rectangle, seen from its pivot.</summary>
    public Rect Rect
    {
        get
        {
            UpdatePlace();
            return rect;
        }
    }

    public Vector2 Size
    {
        get => Rect.Size;
        set => SizeDelta += value - Size;
    }

    /// <summary>Whether it lies on the other side of its parent, because the screen is read from right to left.</summary>
    public bool IsMirrored => Parent is { ReadsFromRight: true };

    /// <summary>Whether what is inside runs from right to left.</summary>
    public bool ReadsFromRight => Direction.RightToLeft && MirrorsInside;

    internal bool MirrorsInside => Mirrors && (Parent == null || Parent.MirrorsInside);

    /// <summary>Where the pivot lies, seen from the parent's pivot.</summary>
    public Vector2 LocalPosition
    {
        get
        {
            UpdatePlace();
            return localPosition;
        }
        set
        {
            var way = value - LocalPosition;
            AnchoredPosition += IsMirrored ? way with { X = -way.X } : way;
        }
    }

    /// <summary>Where the pivot lies, seen from the middle of the canvas.</summary>
    public Vector2 Position
    {
        get => Vector2.Transform(Vector2.Zero, ToWorld);
        set => LocalPosition = Parent == null ? value : Parent.WorldToLocal(value);
    }

    public Vector2 WorldScale
    {
        get => Parent == null ? scale : Parent.WorldScale * scale;
        set => Scale = Parent == null ? value : value / Parent.WorldScale;
    }

    public float WorldAngle
    {
        get => (Parent?.WorldAngle ?? 0) + angle;
        set => Angle = value - (Parent?.WorldAngle ?? 0);
    }

    /// <summary>From the node's own coordinates to those of the canvas.</summary>
    public Matrix3x2 ToWorld
    {
        get
        {
            UpdatePlace();
            return toWorld;
        }
    }

    public Vector2 LocalToWorld(Vector2 point) => Vector2.Transform(point, ToWorld);

    public Vector2 WorldToLocal(Vector2 point) =>
        Matrix3x2.Invert(ToWorld, out var back) ? Vector2.Transform(point, back) : Vector2.Zero;

    /// <summary>Lower left, upper left, upper right, lower right, in canvas coordinates.</summary>
    public Vector2[] WorldCorners()
    {
        var own = Rect;
        return
        [
            LocalToWorld(own.Min),
            LocalToWorld(new Vector2(own.X, own.Max.Y)),
            LocalToWorld(own.Max),
            LocalToWorld(new Vector2(own.Max.X, own.Y)),
        ];
    }

    /// <summary>A size that a layout gives, which leaves the node's own wish alone.</summary>
    internal void SizeByLayout(Vector2 size) => Place(ref sizeDelta, sizeDelta + size - Size);

    /// <summary>The lower left corner, seen from the parent's, before the screen turns sides round.</summary>
    internal Vector2 Corner => anchorMin * Parent!.Size + (anchorMax - anchorMin) * Parent.Size * pivot + anchoredPosition - pivot * Size;

    /// <summary>Puts the lower left corner at a place seen from the parent's lower left corner, whatever the anchors are.</summary>
    internal void CornerByLayout(Vector2 corner)
    {
        var around = Parent!.Size;
        Place(ref anchoredPosition, corner + pivot * Size - anchorMin * around - (anchorMax - anchorMin) * around * pivot);
    }

    internal void TakeOver(Node other)
    {
        (Tag, Layer, Mirrors, SizeFromContent) = (other.Tag, other.Layer, other.Mirrors, other.SizeFromContent);
        (anchorMin, anchorMax, pivot) = (other.anchorMin, other.anchorMax, other.pivot);
        (anchoredPosition, sizeDelta, scale, angle) = (other.anchoredPosition, other.sizeDelta, other.scale, other.angle);
        activeSelf = other.activeSelf;
    }

    void Place(ref Vector2 field, Vector2 value)
    {
        if (field == value)
            return;
        field = value;
        MarkMoved();
    }

    internal void MarkMoved()
    {
        Report(Changes.Place);
        MarkPlaceOld();
    }

    void MarkPlaceOld()
    {
        if (placeIsOld)
            return;
        placeIsOld = true;
        if (arranges && ActiveInHierarchy)
            LayoutRebuilder.Check(this);
        foreach (var child in children)
            child.MarkPlaceOld();
    }

    void UpdatePlace()
    {
        if (!placeIsOld)
            return;

        var around = Parent?.Rect ?? default;
        var span = (anchorMax - anchorMin) * around.Size;
        var size = span + sizeDelta;
        var old = rect.Size;
        var place = anchorMin * around.Size + span * pivot + anchoredPosition;
        var left = pivot.X;
        if (IsMirrored)
            (place.X, left) = (around.Width - place.X, 1 - left);
        rect = new Rect(-left * size.X, -pivot.Y * size.Y, size.X, size.Y);
        localPosition = around.Min + place;

        var own = Matrix3x2.CreateScale(scale * press.Scale);
        if (angle != 0)
            own *= Matrix3x2.CreateRotation(angle * MathF.PI / 180);
        own *= Matrix3x2.CreateTranslation(localPosition - new Vector2(0, press.Down));
        toWorld = Parent == null ? own : own * Parent.ToWorld;
        placeIsOld = false;

        if (old != size)
            Report(Changes.Layout | Changes.Look);
    }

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
