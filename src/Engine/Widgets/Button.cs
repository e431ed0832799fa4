namespace Vorna.Engine;

/// <summary>Something to press. It can be switched off, and then neither moves nor answers.</summary>
public abstract class Selectable : Component
{
    [Bind] bool interactable = true;

    public virtual bool Interactable
    {
        get => interactable;
        set => interactable = value;
    }
}

public class Button : Selectable, IPointerClick
{
    public Listeners onClick { get; } = new();

    public virtual void OnPointerClick(PointerEvent pointer)
    {
        if (Interactable)
            onClick.Invoke();
    }
}
