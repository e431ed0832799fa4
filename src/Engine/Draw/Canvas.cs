namespace Vorna.Engine;

/// <summary>
/// Lifts its node with all below it out of the order of the tree: the higher the order, the later it is drawn and the nearer it is to the finger,
/// over the whole screen or only within a part of it.
/// Orders of 0 and below change nothing.
/// </summary>
public sealed class Canvas : Component
{
    static readonly AppStatic<List<Canvas>> lifted = new(static () => []);

    [Bind] int order;
    [Bind] bool overrides = true;
    [Bind] bool touch = true;

    public int SortingOrder
    {
        get => order;
        set
        {
            order = value;
            Renew();
        }
    }

    /// <summary>Whether the order holds, or the node stands where it is in the tree.</summary>
    public bool OverridesSorting
    {
        get => overrides;
        set
        {
            overrides = value;
            Renew();
        }
    }

    /// <summary>What the order holds in; null for the whole screen.</summary>
    public Node? Within
    {
        get => within;
        set
        {
            within = value;
            Renew();
        }
    }

    /// <summary>Whether touches reach what is in it.</summary>
    public bool Touchable
    {
        get => touch;
        set => touch = value;
    }

    Node? within;

    /// <summary>Those that lie over the tree, the highest first.</summary>
    internal static IReadOnlyList<Canvas> Lifted => lifted.Value;

    internal static Canvas? Of(Node node)
    {
        var all = lifted.Value;
        for (var i = 0; i < all.Count; i++)
        {
            if (all[i].Node == node)
                return all[i];
        }
        return null;
    }

    protected internal override void OnEnabled() => Renew();

    protected internal override void OnDisabled() => Renew();

    void Renew()
    {
        var all = lifted.Value;
        all.Remove(this);
        if (IsLive && overrides && order > 0)
        {
            // Of equal ones the younger lies higher.
            var at = all.FindIndex(other => other.order < order || other.order == order && other.Id < Id);
            all.Insert(at < 0 ? all.Count : at, this);
        }
        Node.Report(Changes.Place);
    }
}
