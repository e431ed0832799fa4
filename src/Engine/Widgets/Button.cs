namespace Vorna.Engine;

/// <summary>Gives way under the finger; the action starts on release.</summary>
public class Button : Selectable, IPointerClick
{
    const float Way = 7, Shrinking = 0.02f, DownTime = 0.07f, UpTime = 0.18f;

    static readonly AppStatic<Listeners<Button>> tapped = new(() => new Listeners<Button>());
    static readonly AppStatic<Button?> atWork = new(() => null);

    /// <summary>Whether taps that follow each other at once all count, as for a button that counts up.</summary>
    [Bind] bool repeats;

    Tween? motion;
    float depth;
    double lastClick = double.NegativeInfinity;

    public Listeners onClick { get; } = new();

    /// <summary>What happens now is what this button does.</summary>
    public static Button? AtWork => atWork.Value;

    /// <summary>Any button was tapped: time for its sound, unless it <see cref="HasOwnSound"/>.</summary>
    public static Listeners<Button> Tapped => tapped.Value;

    public virtual bool HasOwnSound => false;

    public bool Repeats { get => repeats; set => repeats = value; }

    /// <summary>He taps it to put away the sheet on which it lies: his next tap is for what he sees then.</summary>
    public bool LeadsBack { get; set; }

    /// <summary>Whether a tap counts. The second half of a double tap does not: what the button does is on its way already.</summary>
    protected bool TakesTap()
    {
        if (!CanUse || !repeats && Surprise.IsSecondTap(lastClick))
            return false;
        lastClick = Clock.RealTime;
        return true;
    }

    public virtual void OnPointerClick(PointerEvent pointer)
    {
        if (!TakesTap())
            return;
        Tapped.Invoke(this);
        Act();
    }

    protected void Act()
    {
        atWork.Value = this;
        // Of one that is tapped again and again the next tap is on its way already.
        if (repeats)
            Surprise.Follow(0, onClick.Invoke);
        else
            onClick.Invoke();
        atWork.Value = null;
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
        // Not the node's own: what a tap sets in motion there often ends all that moves it, and the button would stay down.
        motion = Tweens.Value(depth, pressed ? 1 : 0, pressed ? DownTime : UpTime, Move).With(pressed ? Eases.OutQuad : Eases.OutBack);
        motion.IsUnscaled = true;
    }

    void Move(float to)
    {
        if (Node.IsDestroyed)
            return;
        depth = to;
        Node.Press = (Way * to, 1 - Shrinking * to);
    }
}
