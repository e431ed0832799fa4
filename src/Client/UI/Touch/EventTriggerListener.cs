using Vorna.Engine;

namespace Vorna;

/// <summary>Tells of everything that a finger does on a node: taps, double taps, and presses that last.</summary>
public sealed class EventTriggerListener : Component, IPointerDown, IPointerUp, IPointerClick, IPointerEnter, IPointerExit
{
    double timePressStarted, firstClick = double.NegativeInfinity;
    bool isPointerDown;

    /// <summary>What a tap does that can still become a double one.</summary>
    Action? single;

    public Action<Node>? onClick { get; set; }

    /// <summary>While it is set, a single tap is told only when no second one has followed.</summary>
    public Action<Node>? onDoubleClick { get; set; }

    public Action<Node>? onDown { get; set; }

    public Action<Node>? onUp { get; set; }

    public Action<Node>? onEnter { get; set; }

    public Action<Node>? onExit { get; set; }

    /// <summary>The end of a press that was not a long one.</summary>
    public Action<Node>? onRealUp { get; set; }

    /// <summary>Once for each press that lasts.</summary>
    public Action<Node>? onLongClick { get; set; }

    /// <summary>Every frame of a press that lasts, with the seconds since it became long.</summary>
    public Action<Node, float>? onLongPress { get; set; }

    /// <summary>Seconds after which a press is long.</summary>
    [field: Bind] public float durationThreshold { get; set; } = 0.35f;

    /// <summary>Seconds within which a second tap makes a double one.</summary>
    [field: Bind] public float doubleClickThreshold { get; set; } = 0.3f;

    public bool isLongPress { get; private set; }

    public static EventTriggerListener Get(Node node) => node.GetOrAddComponent<EventTriggerListener>();

    public void RegisterLongClick(Action<Node> callback)
    {
        if (!isPointerDown)
            onLongClick = callback;
    }

    public void RegisterLongPress(Action<Node, float> callback)
    {
        if (!isPointerDown)
            onLongPress = callback;
    }

    public void UnregisterLongClick() => onLongClick = null;

    public bool HasRegisterLongClick() => onLongClick != null;

    public void OnPointerDown(PointerEvent pointer)
    {
        (isLongPress, isPointerDown, timePressStarted) = (false, true, Clock.Time);
        onDown?.Invoke(Node);
    }

    public void OnPointerUp(PointerEvent pointer)
    {
        isPointerDown = false;
        onUp?.Invoke(Node);
        if (!isLongPress)
            onRealUp?.Invoke(Node);
    }

    public void OnPointerClick(PointerEvent pointer)
    {
        if (isLongPress)
            return;
        if (onDoubleClick == null)
        {
            onClick?.Invoke(Node);
        }
        else if (Clock.Time - firstClick > doubleClickThreshold)
        {
            (firstClick, single) = (Clock.Time, Surprise.Following(() => onClick?.Invoke(Node)));
        }
        else
        {
            (firstClick, single) = (double.NegativeInfinity, null);
            onDoubleClick(Node);
        }
    }

    public void OnPointerEnter(PointerEvent pointer) => onEnter?.Invoke(Node);

    public void OnPointerExit(PointerEvent pointer) => onExit?.Invoke(Node);

    protected override void OnFocused(bool focused) => isPointerDown &= focused;

    protected override void OnDisabled() => (isPointerDown, single) = (false, null);

    protected override void OnUpdate()
    {
        if (isPointerDown && (onLongPress != null || onLongClick != null))
            Hold((float)(Clock.Time - timePressStarted - durationThreshold));
        if (single is not { } tell || Clock.Time - firstClick <= doubleClickThreshold)
            return;
        single = null;
        tell();
    }

    void Hold(float over)
    {
        if (over <= 0)
            return;
        var isNew = !isLongPress;
        isLongPress = true;
        // What opens under the finger that still lies there has been called by it.
        if (isNew)
            Surprise.Answer(() => onLongClick?.Invoke(Node));
        onLongPress?.Invoke(Node, over);
    }
}

/// <summary>Has its button grow under the finger.</summary>
public sealed class BtnScaler : Component
{
    const float Grown = 1.2f;

    protected override void OnCreated()
    {
        if (GetComponent<Button>() is not { } button)
            return;
        var touch = EventTriggerListener.Get(Node);
        touch.onDown = node =>
        {
            if (button.Interactable)
                node.Scale = new(Grown);
        };
        touch.onUp = static node => node.Scale = new(1);
    }
}
