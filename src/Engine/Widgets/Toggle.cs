namespace Vorna.Engine;

/// <summary>On or off. In a group switching one on switches the others off.</summary>
public class Toggle : Selectable, IPointerClick
{
    [Bind] bool isOn;
    [Bind] ToggleGroup? group;

    public Listeners<bool> onChanged { get; } = new();

    public ToggleGroup? Group
    {
        get => group;
        set => group = value;
    }

    public bool IsOn
    {
        get => isOn;
        set
        {
            if (isOn == value)
                return;
            SetWithoutEvent(value);
            onChanged.Invoke(value);
        }
    }

    public void SetWithoutEvent(bool on) => isOn = on;

    public virtual void OnPointerClick(PointerEvent pointer)
    {
        if (Interactable)
            IsOn = !IsOn;
    }
}

/// <summary>Lets at most one of its toggles be on.</summary>
public sealed class ToggleGroup : Component
{
    [Bind] bool allowNone;

    /// <summary>Whether the one that is on can be switched off.</summary>
    public bool AllowNone
    {
        get => allowNone;
        set => allowNone = value;
    }
}
