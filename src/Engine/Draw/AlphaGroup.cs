namespace Vorna.Engine;

/// <summary>Fades a node with all below it, and can take it out of reach. An alpha of 0 still stops touches.</summary>
public sealed class AlphaGroup : Component
{
    [Bind] float alpha = 1;
    [Bind] bool blocksTouches = true;
    [Bind] bool interactable = true;

    Tween? fade;

    /// <summary>Setting it ends a fade.</summary>
    public float Alpha
    {
        get => alpha;
        set
        {
            fade?.Kill();
            Put(value);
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

    /// <summary>Only another fade and a set alpha end it, not what stops the other motions of the node.</summary>
    public Tween FadeTo(float to, float seconds)
    {
        fade?.Kill();
        fade = Tweens.Value(alpha, to, seconds, Put).On(Node);
        fade.IsIndependent = true;
        return fade;
    }

    void Put(float value)
    {
        if (alpha == value)
            return;
        alpha = value;
        Node.Report(Changes.Place);
    }
}
