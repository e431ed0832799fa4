namespace Vorna.Engine;

/// <summary>Shows which part of a scroll view is seen, and moves it.</summary>
public sealed class Scrollbar : Selectable
{
    [Bind] float value;
    [Bind] float size = 0.2f;
    [Bind] bool vertical = true;
    [Bind] Node? knob;

    public Listeners<float> onChanged { get; } = new();

    /// <summary>From 0 (bottom or left) to 1.</summary>
    public float Value { get => value; set => this.value = value; }

    /// <summary>The part that is seen, from 0 to 1.</summary>
    public float Size { get => size; set => size = value; }

    public bool Vertical { get => vertical; set => vertical = value; }

    public Node? Knob { get => knob; set => knob = value; }
}
