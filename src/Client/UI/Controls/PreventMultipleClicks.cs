using Vorna.Engine;

namespace Vorna;

public enum PreventType
{
    /// <summary>Until the window is shown again.</summary>
    OnceClick = 0,
    Time = 1,
}

/// <summary>Locks its button after a click.</summary>
public sealed class PreventMultipleClicks : Component
{
    [Bind] PreventType preventType = PreventType.Time;
    [Bind] float timer = Surprise.OneAtATime;
    [Bind] bool autoTrigger = true;

    Button button = null!;

    protected override void OnCreated()
    {
        button = GetComponent<Button>()!;
        if (autoTrigger)
            button.onClick.Add(Click);
    }

    protected override void OnEnabled() => CanClick();

    public void Click()
    {
        button.Interactable = false;
        if (preventType != PreventType.Time)
            return;
        After(timer, CanClick);
    }

    public void CanClick() => button.Interactable = true;
}
