using System.Numerics;

namespace Vorna.Engine;

/// <summary>
/// A finger or the mouse: it goes down, moves and comes up, and what lies there is pressed, dragged or clicked. One finger counts at a time. Whether a press is meant for what
/// lies there says <see cref="Surprise"/>.
/// </summary>
public static partial class Pointer
{
    /// <summary>A finger that moves less than this many window pixels still taps.</summary>
    const float DragThreshold = 10;

    /// <summary>Seconds without a touch after which nobody plays.</summary>
    const double Rest = 30;

    /// <summary>After so many seconds without a turn the fingers on a touchpad begin anew.</summary>
    internal const double Pause = 0.2;

    static readonly AppStatic<State> state = new(() => new State());

    /// <summary>A press anywhere, before anybody handles it.</summary>
    public static Listeners<PointerEvent> Pressed => state.Value.Pressed;

    /// <summary>A turn of the wheel anywhere, before anybody handles it.</summary>
    public static Listeners<PointerEvent> WheelTurned => state.Value.WheelTurned;

    // What it does now

    public static bool IsDown => state.Value.IsDown;

    /// <summary>Where the pointer was last, in canvas coordinates.</summary>
    public static Vector2 Position => state.Value.Event.Position;

    /// <summary>The nearest node under the pointer.</summary>
    public static Node? Over => state.Value.Event.Over.Alive();

    /// <summary>It has been over something: until then nobody knows where it rests.</summary>
    internal static bool HasPlace => state.Value.Event.Over != null;

    /// <summary>Window pixels per canvas unit, and where the canvas begins in the window.</summary>
    internal static (float Scale, Vector2 Offset) Screen
    {
        get => state.Value.Screen;
        set => state.Value.Screen = value;
    }

    // When it was used

    /// <summary>Nobody has touched anything for a while: what moves only to please comes to rest.</summary>
    public static bool IsAtRest => SinceLastUse > Rest;

    /// <summary>Seconds since somebody has pressed anything.</summary>
    public static double SinceLastPress => Clock.Time - state.Value.LastPress;

    /// <summary>Keys and the wheel count too.</summary>
    internal static double SinceLastUse => Clock.Time - state.Value.LastUse;

    /// <summary>Keys and the wheel are touched too.</summary>
    internal static void NoteUse() => state.Value.LastUse = Clock.Time;

    /// <summary>Somebody has tapped something in this frame, and what happens now comes of it.</summary>
    public static bool HasClicked => state.Value.ClickFrame == Clock.Frame;

    /// <summary>What is told now was done after this time, in <see cref="Clock.RealTime"/>: while a frame takes long, nobody looks what he does. Null when it is told at once.</summary>
    public static double? WaitingSince
    {
        get => state.Value.WaitingSince;
        set => state.Value.WaitingSince = value;
    }

    /// <summary>The press that is told now is the last one once more.</summary>
    public static bool IsEcho => Surprise.IsEcho(state.Value.LastDown);

    // What is selected

    /// <summary>The widget that was pressed last.</summary>
    public static Node? Selected => state.Value.Selected.Alive();

    public static void Select(Node? node)
    {
        var current = state.Value;
        if (current.Selected == node)
            return;
        var old = current.Selected.Alive();
        current.Selected = node;
        if (old != null)
            Send<IDeselect>(old, static handler => handler.OnDeselect());
        if (node != null)
            Send<ISelect>(node, static handler => handler.OnSelect());
    }

    // What the window tells of it, and tests do, in canvas coordinates

    public static void Down(Vector2 point, int finger = 0, Node? within = null)
    {
        var current = state.Value;
        if (current.IsDown && current.Event.Finger != finger)
            return;

        // The end of the last press was not told.
        Cancel();
        (current.IsDown, current.LastPress, current.LastUse, current.LastDown) = (true, Clock.Time, Clock.Time, Clock.RealTime);
        Surprise.NotePress();
        var pointer = current.Event = new PointerEvent { Finger = finger, Position = point, PressPosition = point, ClickCount = Surprise.CountTaps(point) };
        Locate(current, point, within);
        if (Surprise.IsForWhatHasGone(HandlerOf<IPointerDown>(pointer.Over) ?? HandlerOf<IPointerClick>(pointer.Over), pointer))
            current.IsDown = false;
        else if (Surprise.IsAt(pointer.Over))
            PullOnly(pointer);
        else
            Press(pointer);
    }

    /// <summary>A list whose rows have just changed can be pulled all the same.</summary>
    static void PullOnly(PointerEvent pointer)
    {
        if (HandlerOf<IDrag>(pointer.Over) is not { } list || list.GetComponent<ScrollView>() == null)
            return;
        pointer.Dragged = list;
        Send<IPotentialDrag>(list, handler => handler.OnPotentialDrag(pointer));
    }

    static void Press(PointerEvent pointer)
    {
        Pressed.Invoke(pointer);

        // What the first click has chosen, such as a field that it opened, stays so.
        if (pointer.ClickCount == 1 && pointer.Over?.GetComponent<Backdrop>() == null)
            Select(HandlerOf<ISelect>(pointer.Over));
        pointer.Pressed = SendUp<IPointerDown>(pointer.Over, handler => handler.OnPointerDown(pointer)) ?? HandlerOf<IPointerClick>(pointer.Over);
        pointer.Dragged = HandlerOf<IDrag>(pointer.Over);
        SendUp<IPotentialDrag>(pointer.Over, handler => handler.OnPotentialDrag(pointer));
    }

    public static void Move(Vector2 point, int finger = 0)
    {
        var current = state.Value;
        var pointer = current.Event;
        if (current.IsDown && pointer.Finger != finger)
            return;
        pointer.Delta = point - pointer.Position;
        pointer.Position = point;
        Locate(current, point);
        if (!current.IsDown || pointer.Dragged.Alive() is not { } dragged)
            return;

        if (!pointer.IsDragging)
        {
            if (IsSamePlace(point, pointer.PressPosition))
                return;
            pointer.IsDragging = true;
            // It begins where the finger has left its place, however far it was when the window told of it.
            pointer.Position = pointer.PressPosition + Vector2.Normalize(point - pointer.PressPosition) * DragThreshold / current.Screen.Scale;
            Send<IBeginDrag>(dragged, handler => handler.OnBeginDrag(pointer));
            pointer.Position = point;

            // Whoever takes the drag also takes the press away from what lies in it.
            if (pointer.Pressed != pointer.Dragged)
                Release(pointer);
        }
        if (pointer.Dragged.Alive() is { } still)
            Send<IDrag>(still, handler => handler.OnDrag(pointer));
    }

    public static void Up(Vector2 point, int finger = 0, Node? within = null)
    {
        var current = state.Value;
        var pointer = current.Event;
        if (!current.IsDown || pointer.Finger != finger)
            return;
        pointer.Position = point;
        Locate(current, point, within);
        (current.IsDown, current.LastUse) = (false, Clock.Time);

        var pressed = pointer.Pressed.Alive();
        var clicked = HandlerOf<IPointerClick>(pointer.Over);
        Release(pointer);
        if (pressed != null && !pointer.IsDragging)
            Surprise.NoteTap(pressed, pointer);
        // Under his finger it can have become something else.
        if (pressed != null && pressed == clicked && !Surprise.IsAt(pressed))
        {
            current.ClickFrame = Clock.Frame;
            Surprise.Answer(() => Send<IPointerClick>(pressed, handler => handler.OnPointerClick(pointer)));
        }
        if (pointer.IsDragging && pointer.Dragged.Alive() is { } dragged)
            Send<IEndDrag>(dragged, handler => handler.OnEndDrag(pointer));
        (pointer.IsDragging, pointer.Dragged) = (false, null);
    }

    public static void Wheel(Vector2 point, Vector2 turn)
    {
        NoteUse();
        turn = Straighten(turn);
        if (turn == Vector2.Zero)
            return;
        var over = Topmost(point);
        var pointer = new PointerEvent { Position = point, Wheel = turn, Over = over };
        state.Value.WheelTurned.Invoke(pointer);
        SendUp<IWheel>(over, handler => handler.OnWheel(pointer));
    }

    /// <summary>Fingers on a touchpad never go quite straight. They mean the way that they have gone farther just now; what was before is soon forgotten.</summary>
    static Vector2 Straighten(Vector2 turn)
    {
        var current = state.Value;
        current.Swiped = Vector2.Abs(turn) + current.Swiped * (float)Math.Exp((current.LastTurn - Clock.RealTime) / Pause);
        current.LastTurn = Clock.RealTime;
        return current.Swiped.X > current.Swiped.Y ? turn with { Y = 0 } : turn with { X = 0 };
    }

    /// <summary>The system has taken the touch, or the window has lost it: nothing is clicked.</summary>
    public static void Cancel()
    {
        var current = state.Value;
        if (!current.IsDown)
            return;
        current.Event.IsCancelled = true;
        Release(current.Event);
        Up(current.Event.Position, current.Event.Finger);
    }

    public static void Tap(Vector2 point, Node? within = null)
    {
        Down(point, within: within);
        Up(point, within: within);
    }

    /// <summary>
    /// Taps the middle of a node, or another place of it, as a person would: whatever lies above it gets the tap, or only what belongs to a certain window.
    /// It is meant for this node, however soon it comes.
    /// </summary>
    public static void Tap(Node node, Node? within = null, Vector2? at = null)
    {
        Surprise.Expect(HandlerOf<IPointerClick>(node));
        Tap(at ?? node.LocalToWorld(node.Rect.Centre), within);
    }

    /// <summary>What was pressed is let go, and not clicked.</summary>
    internal static void Release(PointerEvent pointer)
    {
        var pressed = pointer.Pressed.Alive();
        pointer.Pressed = null;
        if (pressed != null)
            Send<IPointerUp>(pressed, handler => handler.OnPointerUp(pointer));
    }

    /// <summary>No finger holds quite still.</summary>
    internal static bool IsSamePlace(Vector2 point, Vector2 other) => Vector2.Distance(point, other) * state.Value.Screen.Scale < DragThreshold;

    static void Locate(State current, Vector2 point, Node? within = null)
    {
        var pointer = current.Event;
        pointer.ScreenPosition = current.Screen.Offset + current.Screen.Scale * new Vector2(point.X + Scene.Current.Root.Size.X / 2, Scene.Current.Root.Size.Y / 2 - point.Y);
        Leave(current, within == null ? Topmost(point) : Under(point).FirstOrDefault(node => IsAbove(within, node)));
    }

    /// <summary>Nodes above the old place that are not above the new one hear that the pointer has left, then the new ones that it came.</summary>
    static void Leave(State current, Node? over)
    {
        var pointer = current.Event;
        var old = pointer.Over.Alive();
        pointer.Over = over;
        if (old == over)
            return;
        for (var node = old; node != null && !IsAbove(node, over); node = node.Parent)
            Send<IPointerExit>(node, handler => handler.OnPointerExit(pointer));
        for (var node = over; node != null && !IsAbove(node, old); node = node.Parent)
            Send<IPointerEnter>(node, handler => handler.OnPointerEnter(pointer));
    }

    internal static bool IsAbove(Node above, Node? node)
    {
        while (node != null && node != above)
            node = node.Parent;
        return node != null;
    }

    sealed class State
    {
        public readonly Listeners<PointerEvent> Pressed = new(), WheelTurned = new();

        /// <summary>Used again and again.</summary>
        public readonly List<Node> Hits = [];

        public PointerEvent Event = new();
        public (float Scale, Vector2 Offset) Screen = (1, Vector2.Zero);
        public Node? Selected;
        public Vector2 Swiped;
        public double LastPress, LastUse, LastTurn, LastDown = double.NegativeInfinity;
        public long ClickFrame = -1;
        public double? WaitingSince;
        public bool IsDown;
    }
}
