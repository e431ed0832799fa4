using System.Numerics;

namespace Vorna.Engine;

/// <summary>
/// On or off. In a group switching one on switches the others off. The parts "on" and "off" are shown in their state;
/// a toggle without parts becomes a switch when it is wide and a tick box when it is not.
/// </summary>
public class Toggle : Selectable, IPointerClick
{
    const float SlideTime = 0.15f;

    [Bind] bool isOn;
    [Bind] ToggleGroup? group;
    [Bind] Node? on;
    [Bind] Node? off;
    [Bind] Node? knob;
    [Bind] string onStyle = "";

    static readonly AppStatic<Listeners<Toggle>> tapped = new(static () => new Listeners<Toggle>());

    string offStyle = "";

    double enabledAt;

    /// <summary>Any toggle was tapped: time for its sound, unless it <see cref="HasOwnSound"/>.</summary>
    public static Listeners<Toggle> Tapped => tapped.Value;

    public virtual bool HasOwnSound => false;

    public Listeners<bool> onChanged { get; } = new();

    public ToggleGroup? Group
    {
        get => group;
        set
        {
            group?.Leave(this);
            group = value;
            if (IsLive)
                group?.Join(this);
        }
    }

    public bool IsOn
    {
        get => isOn;
        set => Switch(value, true);
    }

    public void SetWithoutEvent(bool on) => Switch(on, false);

    /// <summary>Its knob is where it belongs at once: what it shows has only now been learned.</summary>
    public void Rest() => knob?.KillTweens(complete: true);

    protected internal override void OnCreated()
    {
        if (onStyle.Length == 0 && on == null && Node.Children.Count == 0 && GetComponent<Image>() is { } image && image.Sprite == null)
            MakeParts(image);
        offStyle = GetComponent<Image>()?.Style ?? "";
        group ??= Node.Parent?.GetComponent<ToggleGroup>();
        Show(false);
    }

    protected internal override void OnEnabled()
    {
        base.OnEnabled();
        enabledAt = Clock.Time;
        group?.Join(this);
    }

    protected internal override void OnDisabled()
    {
        base.OnDisabled();
        group?.Leave(this);
    }

    public virtual void OnPointerClick(PointerEvent pointer)
    {
        if (!CanUse)
            return;
        Tapped.Invoke(this);
        Flip();
    }

    protected void Flip()
    {
        if (CanUse && !(isOn && group is { AllowNone: false }))
            IsOn = !IsOn;
    }

    void Switch(bool value, bool tell)
    {
        if (isOn == value)
            return;
        isOn = value;
        // What a page finds out as it opens was never otherwise.
        Show(IsLive && Clock.Time > enabledAt);
        if (value)
            group?.SwitchOthersOff(this, tell);
        if (tell)
            onChanged.Invoke(value);
    }

    void Show(bool moving)
    {
        on?.SetActive(isOn);
        off?.SetActive(!isOn);
        if (onStyle.Length > 0 && GetComponent<Image>() is { } image)
            image.Style = isOn ? onStyle : offStyle;
        if (knob == null)
            return;
        var side = new Vector2((Node.Size.X - knob.Size.X) / 2 - 6, 0) * (isOn ? 1 : -1) + new Vector2(0, 3);
        knob.KillTweens();
        if (moving)
            knob.MoveTo(side, SlideTime).With(Eases.OutQuad);
        else
            knob.AnchoredPosition = side;
    }

    void MakeParts(Image image)
    {
        var size = Node.Size;
        if (size.X >= size.Y * 1.4f)
        {
            (image.Style, onStyle) = ("switch", "switch on");
            knob = new Node("knob", Node) { SizeDelta = new Vector2(size.Y * 0.82f, size.Y * 0.76f) };
            var shape = knob.AddComponent<Image>();
            (shape.Style, shape.Touchable) = ("switch knob", false);
            return;
        }
        (image.Style, onStyle) = ("check", "check on");
        on = new Node("on", Node) { SizeDelta = size * 0.6f };
        var tick = on.AddComponent<Image>();
        (tick.Sprite, tick.Touchable) = (Pictures.Load("Textures/Icons/check-bold"), false);
    }
}

/// <summary>Around a toggle, on its row or on a tick box with its words: a tap anywhere on it is one on the toggle.</summary>
public sealed class ToggleRow : Selectable, IPointerClick
{
    // What only holds other parts takes no touches by itself.
    protected internal override void OnCreated()
    {
        if (GetComponent<Graphic>() == null)
            AddComponent<TouchArea>();
    }

    public void OnPointerClick(PointerEvent pointer) => GetComponentInChildren<Toggle>()?.OnPointerClick(pointer);
}

/// <summary>Lets at most one of its toggles be on.</summary>
public sealed class ToggleGroup : Component
{
    [Bind] bool allowNone;

    readonly List<Toggle> members = [];

    /// <summary>Whether the one that is on can be switched off.</summary>
    public bool AllowNone
    {
        get => allowNone;
        set => allowNone = value;
    }

    public IReadOnlyList<Toggle> Members => members;

    public Toggle? Active => members.Find(toggle => toggle.IsOn);

    internal void Join(Toggle toggle)
    {
        if (!members.Contains(toggle))
            members.Add(toggle);
    }

    internal void Leave(Toggle toggle) => members.Remove(toggle);

    internal void SwitchOthersOff(Toggle chosen, bool tell)
    {
        foreach (var toggle in members.ToArray())
        {
            if (toggle == chosen)
                continue;
            if (tell)
                toggle.IsOn = false;
            else
                toggle.SetWithoutEvent(false);
        }
    }
}
