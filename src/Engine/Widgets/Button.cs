namespace Vorna.Engine;

/// <summary>Gives way under the finger; the action starts on release.</summary>
public class Button : Selectable, IPointerClick
{
    const float Way = 7, Shrinking = 0.02f, DownTime = 0.07f, UpTime = 0.18f;

    static readonly AppStatic<Listeners<Button>> tapped = new(() => new Listeners<Button>());

    Tween? motion;
    float depth;

    public Listeners onClick { get; } = new();

    /// <summary>Any button was tapped: time for its sound.</summary>
    public static Listeners<Button> Tapped => tapped.Value;

    public virtual void OnPointerClick(PointerEvent pointer)
    {
        if (!CanUse)
            return;
        Tapped.Invoke(this);
        onClick.Invoke();
    }

    protected override void ShowPress(bool pressed)
    {
        if (GetComponent<Image>() is { } image)
            image.IsPressed = pressed;
        motion?.Kill();
        if (!Node.ActiveInHierarchy)
        {
            Move(0);
            return;
        }
        motion = Tweens.Value(depth, pressed ? 1 : 0, pressed ? DownTime : UpTime, Move).With(pressed ? Eases.OutQuad : Eases.OutBack).On(Node);
        motion.IsUnscaled = true;
    }

    void Move(float to)
    {
        depth = to;
        Node.Press = (Way * to, 1 - Shrinking * to);
    }
}
