namespace Vorna.Engine;

/// <summary>Something to press. It can be switched off, and then neither moves nor answers.</summary>
public abstract class Selectable : Component, IPointerDown, IPointerUp, IPointerEnter, IPointerExit, ISelect
{
    /// <summary>Seconds until a button turns grey whose answer takes its time. Most come sooner.</summary>
    const float Moment = 0.3f;

    [Bind] bool interactable = true;

    string usualStyle = "";
    bool isSeenWaiting;
    long shownIn;

    public bool Interactable
    {
        get => interactable && !IsBusy;
        set
        {
            if (interactable == value)
                return;
            interactable = value;
            ShowState();
        }
    }

    /// <summary>What it has begun isn't done yet. It is off meanwhile, whatever else is said of it.</summary>
    public bool IsBusy
    {
        get;
        set
        {
            if (field == value)
                return;
            field = value;
            isSeenWaiting = false;
            CancelScheduled(nameof(ShowWaiting));
            if (value)
                After(Moment, ShowWaiting);
            ShowState();
        }
    }

    void ShowWaiting()
    {
        isSeenWaiting = true;
        ShowState();
    }

    /// <summary>It shows that it takes no tap.</summary>
    protected bool LooksOff => !interactable || isSeenWaiting;

    /// <summary>Neither it nor a group above it is switched off.</summary>
    public bool CanUse
    {
        get
        {
            for (var node = Node; node != null; node = node.Parent)
            {
                if (node.GetComponent<AlphaGroup>() is { Enabled: true, Interactable: false })
                    return false;
            }
            return Interactable;
        }
    }

    /// <summary>
    /// What a tap on it does: for whom it is, what it costs. Whoever writes that on it says it here, too. Who taps just when it becomes something else has meant what he has read,
    /// and nothing happens. What his own hand changes, as with a slider, he knows.
    /// </summary>
    public object? About
    {
        get;
        set
        {
            if (Equals(field, value))
                return;
            var isNew = field == null;
            field = value;
            if (!IsLive || Clock.Frame == shownIn)
                return;
            if (isNew)
                Surprise.Note(Node);
            else
                Surprise.NoteChange(Node);
        }
    }

    /// <summary>Nobody has read it before, as the answers to the next question in a box.</summary>
    public void BeginWith(object about)
    {
        About = null;
        About = about;
    }

    /// <summary>When it has come, in <see cref="Clock.RealTime"/>.</summary>
    internal double SeenAt { get; private set; } = double.NegativeInfinity;

    public bool IsPressed { get; private set; }

    protected bool IsHeld { get; private set; }

    protected internal override void OnEnabled() => ShowState();

    protected internal override void OnSeen() => (shownIn, SeenAt) = (Clock.Frame, Clock.RealTime);

    protected internal override void OnDisabled() => Press(false);

    public virtual void OnPointerDown(PointerEvent pointer)
    {
        IsHeld = CanUse;
        Press(IsHeld);
    }

    public virtual void OnPointerUp(PointerEvent pointer)
    {
        IsHeld = false;
        Press(false);
    }

    public virtual void OnPointerEnter(PointerEvent pointer) => Press(IsHeld);

    public virtual void OnPointerExit(PointerEvent pointer) => Press(false);

    public virtual void OnSelect()
    {
    }

    void Press(bool pressed)
    {
        if (IsPressed == pressed)
            return;
        IsPressed = pressed;
        ShowPress(pressed);
    }

    protected virtual void ShowPress(bool pressed)
    {
    }

    /// <summary>A button that is off is grey, never only faded.</summary>
    protected virtual void ShowState()
    {
        if (GetComponent<Image>() is not { } image)
            return;
        var grey = image.Style == "round" ? "round off" : image.Style.StartsWith("btn ") ? "btn grey" : image.Style;
        if (LooksOff && image.Style != grey)
            (usualStyle, image.Style) = (image.Style, grey);
        else if (!LooksOff && usualStyle.Length > 0)
            (usualStyle, image.Style) = ("", usualStyle);
    }

    /// <summary>How far along its node the pointer is, from 0 (bottom, or where reading begins) to 1.</summary>
    protected float PartUnder(PointerEvent pointer, bool vertical)
    {
        var point = Node.WorldToLocal(pointer.Position) - Node.Rect.Min;
        if (vertical)
            return point.Y / Math.Max(1, Node.Size.Y);
        var part = point.X / Math.Max(1, Node.Size.X);
        return Node.ReadsFromRight ? 1 - part : part;
    }
}
