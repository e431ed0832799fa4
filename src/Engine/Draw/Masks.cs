namespace Vorna.Engine;

/// <summary>Cuts everything below its node off at the node's rectangle.</summary>
public class RectMask : Component
{
    [Bind] float radius;

    /// <summary>Rounds the corners.</summary>
    public float Radius
    {
        get => radius;
        set
        {
            radius = value;
            Node.Report(Changes.Place);
        }
    }

    protected internal override void OnEnabled() => Node.Report(Changes.Place);

    protected internal override void OnDisabled() => Node.Report(Changes.Place);
}

/// <summary>Cuts everything below its node off at the shape of the node's image: its rounded corners, or the ellipse of the style "oval".</summary>
public sealed class ShapeMask : RectMask;
