using System.Numerics;

namespace Vorna.Engine;

/// <summary>
/// Shows a part of a larger content, which a finger or the wheel moves. A drag across its direction goes to the view around it.
/// </summary>
public class ScrollView : Component, IPotentialDrag, IBeginDrag, IDrag, IEndDrag, IWheel
{
    const float WheelStep = 180, WheelTime = 0.08f, Slowest = 10;

    /// <summary>Nobody aims at what glides by faster than this.</summary>
    const float Fast = 300;

    [Bind] Node? content;
    [Bind] Node? viewport;
    [Bind] bool horizontal;
    [Bind] bool vertical = true;
    [Bind] readonly bool inertia = true;
    [Bind] float deceleration = 0.135f;
    /// <summary>Whether the content can be pulled beyond its ends, and the seconds it takes to come back.</summary>
    [Bind] readonly bool elastic = true;
    [Bind] readonly float elasticity = 0.1f;
    [Bind] Scrollbar? bar;
    [Bind] protected bool passesAtEnds;

    Vector2 dragStart, offsetAtDrag, last, damping, wheelWay;
    float wheelRest;
    double swipedAt = double.NegativeInfinity;
    bool hasTurnedPage;
    Vector2? told;

    /// <summary>The normalised position has changed.</summary>
    public Listeners<Vector2> onMoved { get; } = new();

    /// <summary>Takes the steps of the wheel, where the content comes to rest only at certain places.</summary>
    public Action<int>? Turned { get; set; }

    public Node? Content
    {
        get => content;
        set
        {
            content = value;
            if (IsLive)
                HoldContent();
        }
    }

    /// <summary>The part that is seen; the node itself when there is none.</summary>
    public Node Viewport { get => viewport ?? Node; set => viewport = value; }

    public bool Horizontal { get => horizontal; set => horizontal = value; }

    public bool Vertical { get => vertical; set => vertical = value; }

    /// <summary>The part of the speed that is left after a second.</summary>
    public float Deceleration { get => deceleration; set => deceleration = value; }

    /// <summary>In canvas units a second, towards the end of the content.</summary>
    public Vector2 Velocity { get; set; }

    public bool IsDragging { get; private set; }

    /// <summary>How far the content has been moved on from its start: to the side where reading ends, and up.</summary>
    public Vector2 Offset
    {
        get => content == null ? Vector2.Zero : new Vector2(-content.AnchoredPosition.X, content.AnchoredPosition.Y);
        set
        {
            if (content == null)
                return;
            var now = Offset;
            var next = new Vector2(horizontal ? value.X : now.X, vertical ? value.Y : now.Y);
            if (next != now)
                content.AnchoredPosition = new Vector2(-next.X, next.Y);
        }
    }

    /// <summary>(0, 1) shows the start of the content, (1, 0) its end.</summary>
    public Vector2 NormalizedPosition
    {
        get => Rows == null ? new Vector2(Part(0), 1 - Part(1)) : vertical ? new Vector2(0, 1 - Rows.Progress) : new Vector2(Rows.Progress, 1);
        set
        {
            StopMovement();
            if (Rows != null)
            {
                Rows.MoveTo((int)((vertical ? 1 - value.Y : value.X) * Rows.Count));
                return;
            }
            var (min, max) = Range;
            Offset = min + (max - min) * new Vector2(value.X, 1 - value.Y);
        }
    }

    public float VerticalPosition
    {
        get => NormalizedPosition.Y;
        set => NormalizedPosition = NormalizedPosition with { Y = value };
    }

    public float HorizontalPosition
    {
        get => NormalizedPosition.X;
        set => NormalizedPosition = NormalizedPosition with { X = value };
    }

    /// <summary>A list that makes its rows on the way knows its ends itself, and fills itself after every move.</summary>
    internal List? Rows { get; set; }

    (Vector2 Min, Vector2 Max) Range =>
        Rows?.Range ?? (Vector2.Zero, Vector2.Max(Vector2.Zero, (content?.Size * content?.Scale ?? Vector2.Zero) - Viewport.Size));

    float Part(int axis)
    {
        var (min, max) = Range;
        return max[axis] - min[axis] < 0.5f ? 0 : (Offset[axis] - min[axis]) / (max[axis] - min[axis]);
    }

    public Scrollbar? Bar => bar;

    public void StopMovement()
    {
        Velocity = damping = wheelWay = Vector2.Zero;
        Rows?.Snapping.Stop();
    }

    protected internal override void OnCreated()
    {
        content ??= Viewport.Children.FirstOrDefault();
        if (Viewport.GetComponent<RectMask>() == null)
            Viewport.AddComponent<RectMask>();

        // Gaps between the rows can be dragged too.
        if (GetComponent<Graphic>() == null)
            AddComponent<TouchArea>();
        HoldContent();
        if (bar != null)
            bar.onChanged.Add(part => NormalizedPosition = bar.Vertical ? new Vector2(0, part) : new Vector2(part, 1));
    }

    /// <summary>The content hangs at its start, so that it keeps its place when it grows.</summary>
    void HoldContent()
    {
        if (content == null)
            return;
        if (vertical)
        {
            content.AnchorMin = content.AnchorMin with { Y = 1 };
            content.AnchorMax = content.AnchorMax with { Y = 1 };
            content.Pivot = content.Pivot with { Y = 1 };
        }
        if (horizontal)
        {
            content.AnchorMin = content.AnchorMin with { X = 0 };
            content.AnchorMax = content.AnchorMax with { X = 0 };
            content.Pivot = content.Pivot with { X = 0 };
        }
        Offset = Vector2.Zero;
    }

    protected internal override void OnDisabled()
    {
        IsDragging = false;
        StopMovement();
    }

    // The finger

    /// <summary>Whoever stops what glides by means nothing that lies on it, nor in a row of it that can be moved sideways.</summary>
    public void OnPotentialDrag(PointerEvent pointer)
    {
        if (Velocity.Length() > Fast)
            Pointer.Release(pointer);
        Velocity = wheelWay = Vector2.Zero;
        Outer(sideways: !horizontal)?.OnPotentialDrag(pointer);
    }

    public virtual void OnBeginDrag(PointerEvent pointer)
    {
        var way = pointer.Position - pointer.PressPosition;
        var sideways = Math.Abs(way.X) > Math.Abs(way.Y);
        if ((sideways ? !horizontal : !vertical) || passesAtEnds && IsAtEnd(way, sideways))
        {
            if (Outer(sideways) is { } outer)
            {
                pointer.Dragged = outer.Node;
                outer.OnBeginDrag(pointer);
                return;
            }
        }
        IsDragging = true;
        Rows?.Snapping.BeforeDrag();
        StopMovement();
        (dragStart, offsetAtDrag) = (pointer.Position, Unstretched());
        Rows?.onDragBegan.Invoke();
    }

    /// <summary>Nothing more comes in from the side that the finger moves away from.</summary>
    bool IsAtEnd(Vector2 way, bool sideways)
    {
        var place = NormalizedPosition;
        var toStart = sideways ? way.X > 0 != Node.ReadsFromRight : way.Y < 0;
        return sideways ? toStart ? place.X <= 0 : place.X >= 1 : toStart ? place.Y >= 1 : place.Y <= 0;
    }

    ScrollView? Outer(bool sideways)
    {
        for (var node = Node.Parent; node != null; node = node.Parent)
        {
            if (node.GetComponent<ScrollView>() is { IsActiveAndEnabled: true } view && (sideways ? view.horizontal : view.vertical))
                return view;
        }
        return null;
    }

    public void OnDrag(PointerEvent pointer)
    {
        if (!IsDragging)
            return;
        var way = (pointer.Position - dragStart) / Node.WorldScale;
        var (min, max) = Range;
        var wanted = offsetAtDrag + new Vector2(Node.ReadsFromRight ? way.X : -way.X, way.Y);
        Offset = new Vector2(Stretch(wanted.X, min.X, max.X, 0), Stretch(wanted.Y, min.Y, max.Y, 1));
        Rows?.Pulling.WhileDragged();
    }

    public virtual void OnEndDrag(PointerEvent pointer)
    {
        if (!IsDragging)
            return;
        IsDragging = false;
        // Where frames take long, a flick can be over before one has seen it.
        if (Clock.UnscaledFrameTime is > 0 and var time && ((Offset - last) / time).Length() > Velocity.Length())
            FollowFinger(time);
        if (!inertia)
            Velocity = Vector2.Zero;
        Rows?.onDragEnded.Invoke();
        Rows?.Pulling.AfterDrag();
    }

    /// <summary>Beyond its ends the content follows the finger less and less.</summary>
    float Stretch(float wanted, float min, float max, int axis)
    {
        var over = wanted < min ? wanted - min : wanted > max ? wanted - max : 0;
        if (over == 0 || !elastic)
            return wanted - over;
        var room = Math.Max(1, Viewport.Size[axis]);
        return wanted - over + (1 - 1 / (Math.Abs(over) * 0.55f / room + 1)) * room * Math.Sign(over);
    }

    /// <summary>Where the finger would have moved the content that now stands beyond an end.</summary>
    Vector2 Unstretched()
    {
        var (min, max) = Range;
        var offset = Offset;
        for (var axis = 0; axis < 2; axis++)
        {
            var over = offset[axis] - Math.Clamp(offset[axis], min[axis], Math.Max(min[axis], max[axis]));
            var room = Math.Max(1, Viewport.Size[axis]);
            var part = Math.Min(0.95f, Math.Abs(over) / room);
            if (over != 0)
                offset[axis] += -over + Math.Sign(over) * (1 / (1 - part) - 1) * room / 0.55f;
        }
        return offset;
    }

    public void OnWheel(PointerEvent pointer)
    {
        var isAcross = pointer.Wheel.X != 0;
        if ((isAcross ? !horizontal : !vertical) && Outer(isAcross) is { } outer)
        {
            outer.OnWheel(pointer);
            return;
        }
        var sideways = isAcross || !vertical;
        var turn = !isAcross ? -pointer.Wheel.Y : Node.ReadsFromRight ? -pointer.Wheel.X : pointer.Wheel.X;
        if (sideways != vertical && (Rows is { Snap: true } ? Rows.Snapping.Turn : Turned) is { } turned)
        {
            // Whoever turns the wheel beside the rows of a page doesn't mean the next page.
            if (isAcross || vertical || !content!.GetComponentsInChildren<ScrollView>().Any(static rows => rows.vertical))
                turned(WholeSteps(turn));
            return;
        }
        Velocity = Vector2.Zero;
        Rows?.Snapping.Stop();
        wheelWay += sideways ? new Vector2(turn * WheelStep, 0) : new Vector2(0, -pointer.Wheel.Y * WheelStep);
    }

    /// <summary>Some devices turn the wheel in small parts. A touchpad goes on with that when the fingers have left it, which is no second page.</summary>
    int WholeSteps(float turn)
    {
        if (wheelRest * turn < 0 || Clock.RealTime - swipedAt > Pointer.Pause)
            hasTurnedPage = false;
        if (turn != MathF.Truncate(turn))
            swipedAt = Clock.RealTime;
        wheelRest = wheelRest * turn < 0 ? turn : wheelRest + turn;
        var steps = (int)wheelRest;
        wheelRest -= steps;
        if (hasTurnedPage)
            return 0;
        hasTurnedPage = steps != 0 && Rows is not { Snapping.HasPages: false } && Clock.RealTime - swipedAt <= Pointer.Pause;
        return steps;
    }

    // Every frame

    protected internal override void OnLateUpdate()
    {
        if (content == null)
            return;
        var time = Clock.UnscaledFrameTime;
        if (IsDragging)
        {
            if (time > 0)
                FollowFinger(time);
        }
        else
            Glide(time);
        Rows?.Fill();
        Rows?.Pulling.AskWhenSeen();
        last = Offset;
        Tell();
    }

    void FollowFinger(float time) => Velocity = Vector2.Lerp(Velocity, (Offset - last) / time, Math.Min(1, time * 10));

    void Glide(float time)
    {
        var offset = Offset;
        var (min, max) = Range;
        var isSnapping = Rows?.Snapping.Step(ref offset, time) == true;
        var velocity = Velocity;
        for (var axis = 0; axis < 2 && !isSnapping; axis++)
        {
            var at = Math.Clamp(offset[axis], min[axis], Math.Max(min[axis], max[axis]));
            if (offset[axis] != at && elastic && wheelWay[axis] == 0)
            {
                var speed = velocity[axis];
                offset[axis] = Smooth.Damp(offset[axis], at, ref speed, elasticity, time);
                velocity[axis] = speed;
                if (Math.Abs(offset[axis] - at) < 0.5f)
                    (offset[axis], velocity[axis]) = (at, 0);
                continue;
            }
            if (wheelWay[axis] != 0)
            {
                var step = Math.Abs(wheelWay[axis]) < 1 ? wheelWay[axis] : wheelWay[axis] * (1 - MathF.Exp(-time / WheelTime));
                wheelWay[axis] -= step;
                offset[axis] = Math.Clamp(offset[axis] + step, min[axis], Math.Max(min[axis], max[axis]));
                continue;
            }
            if (velocity[axis] == 0)
                continue;
            velocity[axis] *= MathF.Pow(deceleration, time);
            if (Math.Abs(velocity[axis]) < Slowest)
                velocity[axis] = 0;
            offset[axis] += velocity[axis] * time;
            if (!elastic)
                offset[axis] = Math.Clamp(offset[axis], min[axis], Math.Max(min[axis], max[axis]));
        }
        Velocity = velocity;
        Offset = offset;
    }

    void Tell()
    {
        var position = NormalizedPosition;
        if (bar != null && !bar.IsPressed)
        {
            var (min, max) = Range;
            var axis = bar.Vertical ? 1 : 0;
            var seen = Viewport.Size[axis];
            bar.Size = seen / Math.Max(1, seen + max[axis] - min[axis]);
            bar.SetWithoutEvent(position[axis]);
        }
        if (told == position)
            return;
        var isFirst = told == null;
        told = position;
        if (!isFirst)
            onMoved.Invoke(position);
    }
}

/// <summary>Takes touches and shows nothing.</summary>
public sealed class TouchArea : Graphic
{
    public override void Paint(SkiaSharp.SKCanvas canvas, SkiaSharp.SKSize size, float alpha)
    {
    }
}
