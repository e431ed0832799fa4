using Vorna.Engine;

namespace Vorna;

/// <summary>Hides its node after a time, or calls somebody then.</summary>
public sealed class AutoHide : Component
{
    [Bind] readonly float m_time;

    protected override void OnEnabled()
    {
        if (m_time > 0)
            AfterIfSeen(m_time, Hide);
    }

    public void Show() => Node.SetActive(true);

    public void Hide() => Node.SetActive(false);

    /// <summary>Calls once after a time, also when the node is hidden then; whether to hide is up to the callee.</summary>
    public void SetTimer(float time, Action func)
    {
        CancelScheduled(nameof(Hide));
        After(time, func, nameof(SetTimer));
    }
}

/// <summary>Is shown for a time.</summary>
public sealed class AutoDestory : Component
{
    public void Show(float time)
    {
        Node.SetActive(true);
        AfterIfSeen(time, Hide);
    }

    public void Hide() => Node.SetActive(false);
}

/// <summary>Turns its node all the time.</summary>
public abstract class Turning : Component
{
    /// <summary>Degrees a second, against the clock.</summary>
    protected abstract float Speed { get; }

    protected override void OnUpdate() => Node.Angle = (Node.Angle + Speed * Clock.FrameTime) % 360;
}

/// <summary>The sign that something is on its way, once round in so many seconds. What comes at once needs none: it would only flash.</summary>
public sealed class Spinner : Turning
{
    /// <summary>Seconds until it begins to be seen, and until it is seen whole.</summary>
    const float Patience = 0.2f, Whole = 0.35f;

    [Bind] readonly float seconds = 1.1f;

    Graphic? sign;
    float alpha, age;

    protected override float Speed => -360 / seconds;

    protected override void OnEnabled()
    {
        if (sign == null && (sign = GetComponent<Graphic>()) != null)
            alpha = sign.Alpha;
        Show(0);
    }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        if (age < Whole)
            Show(age + Clock.FrameTime);
    }

    void Show(float time)
    {
        age = time;
        sign?.Alpha = alpha * Math.Clamp((time - Patience) / (Whole - Patience), 0, 1);
    }
}

public sealed class AutoRotation : Turning
{
    [Bind] readonly float EulerAngleSpeed = -360;
    [Bind] bool running = true;

    public bool Running { get => running; set => running = value; }

    protected override float Speed => running ? EulerAngleSpeed : 0;
}

/// <summary>Closes the rules of the ranks of all rooms.</summary>
public sealed class CloseRule : Component
{
    [Bind] readonly Button m_btnClose = null!;

    protected override void OnEnabled() => m_btnClose.onClick.Add(Close);

    protected override void OnDisabled() => m_btnClose.onClick.Remove(Close);

    static void Close() => UIManager.Inst.DestoryUIForms(UIDataMgr.UIGlobalRoomRankRule);
}
