namespace Vorna.Engine;

/// <summary>Fades a node with all below it, and can take it out of reach. An alpha of 0 still stops touches.</summary>
public sealed class AlphaGroup : Component
{
    [Bind] float alpha = 1;
    [Bind] bool blocksTouches = true;
    [Bind] bool interactable = true;

    public float Alpha
    {
        get => alpha;
        set
        {
            if (alpha == value)
                return;
            alpha = value;
            Node.Report(Changes.Place);
        }
    }

    public bool BlocksTouches
    {
        get => blocksTouches;
        set => blocksTouches = value;
    }

    public bool Interactable
    {
        get => interactable;
        set => interactable = value;
    }
}
