using System.Numerics;

namespace Vorna.Engine;

/// <summary>
/// A value between two ends, shown by a bar and set by a knob. Without parts of its own it takes the look's bar, and a knob when it can be used.
/// </summary>
public class Slider : Selectable, IPotentialDrag, IDrag
{
    [Bind] float value;
    [Bind] float min;
    [Bind] float max = 1;
    [Bind] bool whole;
    [Bind] bool vertical;
    [Bind] Node? fill;
    [Bind] Node? knob;

    public Listeners<float> onChanged { get; } = new();

    public float Value
    {
        get => value;
        set
        {
            var before = this.value;
            SetWithoutEvent(value);
            if (this.value != before)
                onChanged.Invoke(this.value);
        }
    }

    public float Min
    {
        get => min;
        set
        {
            min = value;
            SetWithoutEvent(this.value);
        }
    }

    public float Max
    {
        get => max;
        set
        {
            max = value;
            SetWithoutEvent(this.value);
        }
    }

    /// <summary>Only whole numbers.</summary>
    public bool Whole { get => whole; set => whole = value; }

    public bool Vertical { get => vertical; set => vertical = value; }

    public Node? Fill { get => fill; set => fill = value; }

    public Node? Knob { get => knob; set => knob = value; }

    /// <summary>The part of the way between the ends, 0 to 1.</summary>
    public float Part => max <= min ? 0 : (value - min) / (max - min);

    public void SetWithoutEvent(float next)
    {
        value = Math.Clamp(whole ? MathF.Round(next) : next, min, Math.Max(min, max));
        Show();
    }

    protected internal override void OnCreated()
    {
        if (fill == null && knob == null && Node.Children.Count == 0)
            MakeParts();
        Show();
    }

    void MakeParts()
    {
        if (GetComponent<Image>() is { Style: "", Sprite: null, Fill: "" } track)
            track.Style = "track";
        fill = new Node("fill", Node);
        var bar = fill.AddComponent<Image>();
        (bar.Style, bar.Touchable) = ("slider", false);
        if (!Interactable)
            return;
        knob = new Node("knob", Node) { SizeDelta = new Vector2(60, 58) };
        var handle = knob.AddComponent<Image>();
        (handle.Style, handle.Touchable) = ("slider knob", false);
    }

    void Show()
    {
        var axis = vertical ? 1 : 0;
        if (fill != null)
        {
            if (fill.GetComponent<Image>() is { Type: ImageType.Filled } image)
                image.FillAmount = Part;
            else
            {
                // The ends stay round: a bar is never shorter than it is thick.
                var size = Node.Size;
                var shortest = Part <= 0 || size[axis] <= 0 ? 0 : Math.Min(1, size[1 - axis] / size[axis]);
                var to = Math.Max(Part, shortest);
                (fill.AnchorMin, fill.AnchorMax) = (Vector2.Zero, vertical ? new Vector2(1, to) : new Vector2(to, 1));
                (fill.AnchoredPosition, fill.SizeDelta) = (Vector2.Zero, Vector2.Zero);
            }
        }
        if (knob != null)
        {
            var at = vertical ? new Vector2(0.5f, Part) : new Vector2(Part, 0.5f);
            (knob.AnchorMin, knob.AnchorMax, knob.AnchoredPosition) = (at, at, Vector2.Zero);
        }
    }

    public void OnPotentialDrag(PointerEvent pointer) => Follow(pointer);

    public void OnDrag(PointerEvent pointer) => Follow(pointer);

    void Follow(PointerEvent pointer)
    {
        if (!CanUse)
            return;
        Value = min + (max - min) * Math.Clamp(PartUnder(pointer, vertical), 0, 1);
    }
}
