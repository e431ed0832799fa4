using System.Numerics;

namespace Vorna.Engine;

/// <summary>Shows a part of a larger content, which a finger or the wheel moves.</summary>
public class ScrollView : Component
{
    [Bind] Node? content;
    [Bind] Node? viewport;
    [Bind] bool horizontal;
    [Bind] bool vertical = true;
    [Bind] bool inertia = true;
    [Bind] float deceleration = 0.135f;
    [Bind] bool elastic = true;
    [Bind] float elasticity = 0.1f;

    /// <summary>The normalised position has changed.</summary>
    public Listeners<Vector2> onMoved { get; } = new();

    public Node? Content { get => content; set => content = value; }

    /// <summary>The part that is seen; the node itself when there is none.</summary>
    public Node? Viewport { get => viewport; set => viewport = value; }

    public bool Horizontal { get => horizontal; set => horizontal = value; }

    public bool Vertical { get => vertical; set => vertical = value; }

    public bool Inertia { get => inertia; set => inertia = value; }

    /// <summary>The part of the speed that is left after a second.</summary>
    public float Deceleration { get => deceleration; set => deceleration = value; }

    /// <summary>Whether the content can be pulled beyond its ends.</summary>
    public bool Elastic { get => elastic; set => elastic = value; }

    /// <summary>Seconds it takes to come back.</summary>
    public float Elasticity { get => elasticity; set => elasticity = value; }

    public Vector2 Velocity { get; set; }

    /// <summary>(0, 0) shows the lower left end of the content, (1, 1) the upper right.</summary>
    public Vector2 NormalizedPosition { get; set; }

    public float VerticalPosition
    {
        get => NormalizedPosition.Y;
        set => NormalizedPosition = NormalizedPosition with { Y = value };
    }

    public float HorizontalPosition
    {
        get => NormalizedPosition.X;
        set => NormalizedPosition = NormalizedPosition with { X = value };
    }

    public bool IsDragging { get; private set; }

    public void StopMovement() => Velocity = Vector2.Zero;
}
