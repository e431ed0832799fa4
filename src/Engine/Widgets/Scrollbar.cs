using System.Numerics;

namespace Vorna.Engine;

/// <summary>Shows which part of a scroll view is seen, and moves it.</summary>
public sealed class Scrollbar : Selectable, IPotentialDrag, IDrag
{
    [Bind] float value;
    [Bind] float size = 0.2f;
    [Bind] bool vertical = true;
    [Bind] Node? knob;

    public Listeners<float> onChanged { get; } = new();

    /// <summary>From 0 (bottom or left) to 1.</summary>
    public float Value
    {
        get => value;
        set
        {
            if (this.value == value)
                return;
            SetWithoutEvent(value);
            onChanged.Invoke(this.value);
        }
    }

    /// <summary>The part that is seen, from 0 to 1.</summary>
    public float Size
    {
        get => size;
        set
        {
            size = Math.Clamp(value, 0, 1);
            Show();
        }
    }

    public bool Vertical { get => vertical; set => vertical = value; }

    public Node? Knob { get => knob; set => knob = value; }

    public void SetWithoutEvent(float next)
    {
        value = Math.Clamp(next, 0, 1);
        Show();
    }

    protected internal override void OnCreated()
    {
        if (knob == null && Node.Children.Count == 0)
        {
            knob = new Node("knob", Node);
            var bar = knob.AddComponent<Image>();
            (bar.Style, bar.Touchable) = ("bar", false);
        }
        Show();
    }

    void Show()
    {
        if (knob == null)
            return;
        var from = value * (1 - size);
        knob.AnchorMin = vertical ? new Vector2(0, from) : new Vector2(from, 0);
        knob.AnchorMax = vertical ? new Vector2(1, from + size) : new Vector2(from + size, 1);
        (knob.AnchoredPosition, knob.SizeDelta) = (Vector2.Zero, Vector2.Zero);
    }

    public void OnPotentialDrag(PointerEvent pointer) => Follow(pointer);

    public void OnDrag(PointerEvent pointer) => Follow(pointer);

    void Follow(PointerEvent pointer)
    {
        if (!CanUse || size >= 1)
            return;
        Value = (PartUnder(pointer, vertical) - size / 2) / (1 - size);
    }
}
