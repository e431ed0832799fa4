namespace Vorna.Engine;

/// <summary>A value between two ends, shown and set by a bar with a knob.</summary>
public class Slider : Selectable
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
            if (this.value == value)
                return;
            SetWithoutEvent(value);
            onChanged.Invoke(this.value);
        }
    }

    public float Min { get => min; set => min = value; }

    public float Max { get => max; set => max = value; }

    /// <summary>Only whole numbers.</summary>
    public bool Whole { get => whole; set => whole = value; }

    public bool Vertical { get => vertical; set => vertical = value; }

    public Node? Fill { get => fill; set => fill = value; }

    public Node? Knob { get => knob; set => knob = value; }

    public void SetWithoutEvent(float next) => value = Math.Clamp(next, min, max);
}
