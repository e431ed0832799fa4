using Vorna;
using Vorna.Engine;

namespace ChatRoom;

public enum RoomActivityType
{
    Timer = 0,
    Counter = 1,
    RedPack = 2,
    Vote = 3,
}

/// <summary>What goes on in the room, in a bar below the seats. Each thing appears when it first begins, and shows and hides itself from then on.</summary>
public sealed class RoomActivityManager : Component
{
    public const float Gap = 18;

    Dictionary<RoomActivityType, RoomActivityBase> dict = [];

    /// <summary>Something may have appeared or gone.</summary>
    public Action? Changed { get; set; }

    public bool IsShown => dict.Values.Any(static slot => slot.IsThere);

    /// <summary>Nothing else can stand in its line, be it for what goes on or for the clock at its end.</summary>
    public bool IsTaken => IsShown || Kept > 0;

    protected override void OnCreated()
    {
        dict = Node.GetComponentsInChildren<RoomActivityBase>(withInactive: true).ToDictionary(static slot => slot.type);
        foreach (var slot in dict.Values)
            slot.Refreshed = () =>
            {
                MakeRoom(null);
                Changed?.Invoke();
            };
    }

    /// <summary>So much of its end something else has.</summary>
    public float Kept
    {
        get;
        set
        {
            if (field == value)
                return;
            field = value;
            MakeRoom(null);
            Changed?.Invoke();
        }
    }

    float Width => dict.Values.Where(static slot => slot.IsThere).Sum(static slot => slot.Width + Gap) - Gap;

    /// <summary>Watches become small until the bar ends on the screen; the one that was touched does so last.</summary>
    public void MakeRoom(RoomTimerWidget? touched)
    {
        foreach (var watch in Node.GetComponentsInChildren<RoomTimerWidget>().Where(static watch => watch.IsExpanded).OrderBy(watch => watch == touched).ToArray())
        {
            if (Width > Node.Size.X - Kept)
                watch.Fold();
        }
    }

    public void UpdateActive()
    {
        foreach (var slot in dict.Values)
            slot.Refresh();
    }

    public void UpdateActive(RoomActivityType type) => dict.GetValueOrDefault(type)?.Refresh();

    /// <summary>Something lies open over what is said.</summary>
    public bool IsOpen => dict.Values.Any(static slot => slot.IsOpen);

    /// <summary>Makes small what is open.</summary>
    public void Fold()
    {
        foreach (var slot in dict.Values.Where(static slot => slot.IsOpen))
            slot.Fold();
    }
}

/// <summary>The place of one thing in the bar.</summary>
public abstract class RoomActivityBase : BaseBehaviour
{
    const float SlideTime = 0.2f;

    /// <summary>Without any width it would still keep the gap beside it.</summary>
    const float Closed = -RoomActivityManager.Gap;

    Node? activityObject;

    /// <summary>So much of the bar it takes; what stands beside it is still on its way then.</summary>
    public float Width { get; private set; }

    public Action? Refreshed { get; set; }

    /// <summary>It goes on. What is over is still seen for a moment, as it leaves the bar.</summary>
    public bool IsThere { get; private set; }

    public abstract RoomActivityType type { get; }

    /// <summary>Its template.</summary>
    protected abstract string Template { get; }

    protected abstract bool CheckActive();

    /// <summary>It has a panel, and that is open.</summary>
    public virtual bool IsOpen => false;

    public virtual void Fold()
    {
    }

    public void Refresh()
    {
        var isActive = CheckActive();
        if (isActive != IsThere)
        {
            IsThere = isActive;
            if (isActive)
                Come();
            else
                Go();
        }
        Refreshed?.Invoke();
    }

    void Come()
    {
        if (!Node.ActiveSelf)
        {
            Width = Width == 0 ? Node.SizeDelta.X : Width;
            Node.SizeDelta = Node.SizeDelta with { X = Closed };
        }
        if (activityObject == null)
        {
            activityObject = Templates.Create(Template, Node)!;
            activityObject.SetActive(false);
        }
        Node.SetActive(true);
        WindowMotion.Show(activityObject, true, activityObject);
        Widen(Width);
    }

    void Go()
    {
        if (IsOpen)
            Fold();
        WindowMotion.Show(activityObject!, false);
        Slide(Closed).Then(() => Node.SetActive(false));
    }

    /// <summary>The others move up, or make room.</summary>
    public void Widen(float width)
    {
        Width = width;
        if (IsThere)
            Slide(width);
    }

    Tween Slide(float width)
    {
        Node.KillTweens();
        return Tweens.Value(Node.SizeDelta.X, width, SlideTime, now => Node.SizeDelta = Node.SizeDelta with { X = now }).On(Node);
    }
}
