using SyntheticFruits;
using Vorna.Engine;

namespace Vorna;

/// <summary>Shows what lies in the jar. Its node stands in the middle of the jar's bottom.</summary>
public sealed class SyntheticFruitsEnvironmentView : Component
{
    readonly Dictionary<Fruit, FruitWidget> shown = [];
    readonly Stack<FruitWidget> free = [];
    readonly List<Fruit> gone = [];

    FruitJar? jar;
    Func<Fruit, bool> canHave = static _ => false;
    int version = -1;
    float sinceStep;

    /// <summary>Whether time goes on in the jar.</summary>
    public Func<bool> Runs { get; set; } = static () => false;

    /// <summary>The fruit over the jar makes way while one in it is chosen.</summary>
    public bool HidesHeld
    {
        get;
        set
        {
            field = value;
            if (jar?.Held is { } held && shown.TryGetValue(held, out var widget))
                WindowMotion.Show(widget.Node, !value);
        }
    }

    public void Show(FruitJar of) => (jar, version) = (of, -1);

    /// <summary>Signs on the fruits that a helper can have, also on those still to come.</summary>
    public void Mark(Func<Fruit, bool> canHave)
    {
        this.canHave = canHave;
        foreach (var (fruit, widget) in shown)
            Mark(fruit, widget);
    }

    void Mark(Fruit fruit, FruitWidget widget) => widget.Mark(fruit != jar?.Held && canHave(fruit));

    /// <summary>Steps are of one length; what is drawn lies between the last two.</summary>
    protected override void OnUpdate()
    {
        if (jar == null)
            return;
        if (Runs())
            sinceStep += Clock.FrameTime;
        for (; sinceStep >= FruitJar.StepTime; sinceStep -= FruitJar.StepTime)
        {
            if (Runs())
                jar.Step();
        }
        if (version != jar.Version)
            Sync();
        foreach (var widget in shown.Values)
            widget.Follow(sinceStep / FruitJar.StepTime);
    }

    void Sync()
    {
        version = jar!.Version;
        foreach (var fruit in shown.Keys)
        {
            if (!fruit.IsThere)
                gone.Add(fruit);
        }
        foreach (var fruit in gone)
        {
            shown.Remove(fruit, out var widget);
            widget!.Node.SetActive(false);
            free.Push(widget);
        }
        gone.Clear();
        foreach (var fruit in jar.Fruits)
            Add(fruit);
        if (jar.Held is { } held)
            Add(held);
    }

    void Add(Fruit fruit)
    {
        if (shown.ContainsKey(fruit))
            return;
        var widget = free.Count > 0 ? free.Pop() : Node[0].Copy(Node).GetComponent<FruitWidget>()!;
        // It can have been on its way out when it was free.
        WindowMotion.Show(widget.Node, true);
        widget.Node.GetComponent<AlphaGroup>()?.Alpha = 1;
        if (HidesHeld && fruit == jar!.Held)
            widget.Node.SetActive(false);
        widget.Load(fruit);
        Mark(fruit, widget);
        shown[fruit] = widget;
    }
}
