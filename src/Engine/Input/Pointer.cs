using System.Numerics;

namespace Vorna.Engine;

/// <summary>Refuses touches on its node at some points, like the corners of a round head.</summary>
public interface ITouchFilter
{
    bool Accepts(Vector2 localPoint);
}

/// <summary>
/// Touches and the mouse: what they are over, what they press and drag, and which node is selected. One finger counts at a time.
/// </summary>
public static class Pointer
{
    /// <summary>A finger that moves less than this many window pixels still taps.</summary>
    const float DragThreshold = 10;

    const float SmallestTouch = 88;

    const double Rest = 30;

    const double DoubleClickTime = 0.3;

    /// <summary>Nobody presses again so soon.</summary>
    const double Echo = 0.05;

    /// <summary>Seconds after a press in which what comes is his doing.</summary>
    const double Consequence = 0.5;

    /// <summary>So much wider and higher than what lies on it is a board, or a sheet, and no button.</summary>
    const float SmallestBoard = 4;

    static readonly AppStatic<State> state = new(() => new State());

    /// <summary>A press anywhere, before anybody handles it.</summary>
    public static Listeners<PointerEvent> Pressed => state.Value.Pressed;

    /// <summary>A turn of the wheel anywhere, before anybody handles it.</summary>
    public static Listeners<PointerEvent> WheelTurned => state.Value.WheelTurned;

    /// <summary>The widget that was pressed last.</summary>
    public static Node? Selected => state.Value.Selected.Alive();

    public static bool IsDown => state.Value.IsDown;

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

    /// <summary>So soon after another tap can have come what is told now.</summary>
    internal static double SinceTap(double last) => (WaitingSince ?? Clock.RealTime) - last;

    /// <summary>Some window managers hand a short click on twice, as a touchpad makes it. What has waited for a long frame together was pressed one after the other.</summary>
    public static bool IsEcho => Math.Abs(SinceTap(state.Value.LastDown)) < Echo;

    /// <summary>Where the pointer was last, in canvas coordinates.</summary>
    public static Vector2 Position => state.Value.Event.Position;

    /// <summary>The nearest node under the pointer.</summary>
    public static Node? Over => state.Value.Event.Over.Alive();

    /// <summary>Window pixels per canvas unit, and where the canvas begins in the window.</summary>
    internal static (float Scale, Vector2 Offset) Screen
    {
        get => state.Value.Screen;
        set => state.Value.Screen = value;
    }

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

    // What is where

    /// <summary>All nodes with a touchable graphic under a point of the canvas, nearest first.</summary>
    public static IReadOnlyList<Node> Under(Vector2 point)
    {
        var hits = new List<Node>();
        CollectAll(point, hits, onlyFirst: false);
        return hits;
    }

    /// <summary>Whether nothing lies over the middle of a node, so that a tap there gets to it.</summary>
    public static bool Reaches(Node node)
    {
        var nearest = Topmost(node.LocalToWorld(node.Rect.Centre));
        while (nearest != null && nearest != node)
            nearest = nearest.Parent;
        return nearest != null;
    }

    /// <summary>Whether a box has come over the middle of a node.</summary>
    internal static bool IsBehindBox(Node node)
    {
        var hits = Under(node.LocalToWorld(node.Rect.Centre));
        return hits.Any(hit => IsAbove(node, hit)) && hits.TakeWhile(hit => !IsAbove(node, hit)).Any(static hit => hit.GetComponent<Backdrop>() != null);
    }

    public static bool IsOverUI(Vector2 point) => Topmost(point) != null;

    static Node? Topmost(Vector2 point)
    {
        var hits = state.Value.Hits;
        hits.Clear();
        CollectAll(point, hits, onlyFirst: true);
        return hits.Count > 0 ? hits[0] : null;
    }

    // What is drawn last lies nearest.
    static void CollectAll(Vector2 point, List<Node> hits, bool onlyFirst)
    {
        CollectLifted(null, point, hits, onlyFirst);
        if (!onlyFirst || hits.Count == 0)
            Collect(Scene.Current.Root, point, hits, onlyFirst);
    }

    static void CollectLifted(Node? within, Vector2 point, List<Node> hits, bool onlyFirst)
    {
        for (var i = 0; i < Canvas.Lifted.Count && (!onlyFirst || hits.Count == 0); i++)
        {
            var canvas = Canvas.Lifted[i];
            if (canvas.Within == within && canvas.Touchable && IsReachable(canvas.Node.Parent, point))
                Collect(canvas.Node, point, hits, onlyFirst, isLifted: true);
        }
    }

    static bool IsReachable(Node? node, Vector2 point)
    {
        for (; node != null; node = node.Parent)
        {
            if (KeepsAway(node, point))
                return false;
        }
        return true;
    }

    static bool KeepsAway(Node node, Vector2 point)
    {
        foreach (var component in node.ComponentsNow)
        {
            if (component is AlphaGroup { Enabled: true, BlocksTouches: false })
                return true;
            if (component is RectMask { Enabled: true } && !node.Rect.Contains(node.WorldToLocal(point)))
                return true;
        }
        return false;
    }

    static void Collect(Node node, Vector2 point, List<Node> hits, bool onlyFirst, bool isLifted = false)
    {
        // Or whoever taps the rim of a button would be beside it when he lets go.
        point = node.FollowPress(point);
        if (!node.ActiveInHierarchy || node.Scale is { X: 0 } or { Y: 0 } || KeepsAway(node, point) || !isLifted && Canvas.Lifted.Count > 0 && Canvas.Of(node) != null)
            return;
        CollectLifted(node, point, hits, onlyFirst);
        for (var i = node.Children.Count - 1; i >= 0 && (!onlyFirst || hits.Count == 0); i--)
            Collect(node.Children[i], point, hits, onlyFirst);
        if (onlyFirst && hits.Count > 0)
            return;
        if (IsHit(node, point))
            hits.Add(node);
    }

    static bool IsHit(Node node, Vector2 point)
    {
        var hit = false;
        foreach (var component in node.ComponentsNow)
        {
            if (component is Graphic { Enabled: true, Touchable: true } graphic)
                hit |= graphic.Hits(node.WorldToLocal(point)) || IsNearSmall(node, point);
        }
        if (!hit)
            return false;
        foreach (var component in node.ComponentsNow)
        {
            if (component is ITouchFilter filter && component.Enabled && !filter.Accepts(node.WorldToLocal(point)))
                return false;
        }
        return true;
    }

    /// <summary>What is drawn smaller than a finger is touched from a little farther away.</summary>
    static bool IsNearSmall(Node node, Vector2 point)
    {
        var place = node.Rect;
        if (place.Width >= SmallestTouch && place.Height >= SmallestTouch || node.GetComponent<Selectable>() == null)
            return false;
        var way = Vector2.Abs(node.WorldToLocal(point) - place.Centre);
        return way.X <= Math.Max(SmallestTouch, place.Width) / 2 && way.Y <= Math.Max(SmallestTouch, place.Height) / 2;
    }

    /// <summary>
    /// Once in a frame: where the pointer rests one thing to tap can take the place of another by itself, and a tap that is on its way is meant for the first.
    /// </summary>
    internal static void LookAgain()
    {
        var current = state.Value;
        if (current.IsDown || current.Event.Over == null)
            return;
        var target = HandlerOf<IPointerClick>(Topmost(current.Event.Position));
        if (target?.GetComponent<Selectable>() is not { CanUse: true })
            target = null;
        if (target != null && current.Target != null && target != current.Target && current.Event.Position == current.LookedAt && SinceLastUse > Consequence && !Surprise.IsAt(target)
            && !LiesOn(target, current.Target, current.LookedAt))
            Surprise.Note(target, time: Surprise.Reflex);
        (current.Target, current.LookedAt) = (target, current.Event.Position);
    }

    /// <summary>A piece that can be played now hasn't taken the place of its board: he has waited for it there.</summary>
    static bool LiesOn(Node piece, Node board, Vector2 point)
    {
        if (board.Alive() is not { ActiveInHierarchy: true } || board.GetComponent<Selectable>() is not { CanUse: true })
            return false;
        var size = Vector2.Abs(board.WorldToLocal(piece.LocalToWorld(piece.Rect.Max)) - board.WorldToLocal(piece.LocalToWorld(piece.Rect.Min))) * SmallestBoard;
        return size.X < board.Rect.Width && size.Y < board.Rect.Height && board.Rect.Contains(board.WorldToLocal(point));
    }

    // Handing events on

    /// <summary>Calls the handlers of this node only; says whether there are any.</summary>
    public static bool Send<T>(Node node, Action<T> call) where T : class
    {
        if (!Handles<T>(node))
            return false;
        foreach (var component in node.Components.ToArray())
        {
            if (component is not T handler || !component.IsActiveAndEnabled)
                continue;
            try
            {
                call(handler);
            }
            catch (Exception x)
            {
                Log.Exception(x, $"{component.Describe()}.{typeof(T).Name}");
            }
        }
        return true;
    }

    /// <summary>Calls the handlers of the nearest node, from this one up, that has any; gives that node.</summary>
    public static Node? SendUp<T>(Node? node, Action<T> call) where T : class
    {
        var handler = HandlerOf<T>(node);
        if (handler != null)
            Send(handler, call);
        return handler;
    }

    /// <summary>The nearest node, from this one up, that handles an event.</summary>
    public static Node? HandlerOf<T>(Node? node) where T : class
    {
        while (node != null && !Handles<T>(node))
            node = node.Parent;
        return node;
    }

    static bool Handles<T>(Node node) where T : class
    {
        foreach (var component in node.ComponentsNow)
        {
            if (component is T && component.IsActiveAndEnabled)
                return true;
        }
        return false;
    }

    // A finger or the mouse, in canvas coordinates. The window calls these, and tests do.

    public static void Down(Vector2 point, int finger = 0, Node? within = null)
    {
        var current = state.Value;
        if (current.IsDown && current.Event.Finger != finger)
            return;

        // The end of the last press was not told.
        Cancel();
        (current.IsDown, current.LastPress, current.LastUse, current.LastDown) = (true, Clock.Time, Clock.Time, Clock.RealTime);
        Surprise.NotePress();
        var pointer = current.Event = new PointerEvent { Finger = finger, Position = point, PressPosition = point };
        Locate(current, point, within);
        var pressed = HandlerOf<IPointerDown>(pointer.Over) ?? HandlerOf<IPointerClick>(pointer.Over);
        var isSecond = current.LastClicked != null && SinceTap(current.LastClick) < DoubleClickTime
            && Vector2.Distance(point, current.LastClickPlace) * current.Screen.Scale < DragThreshold;
        // Many people click twice, and mean what was there at first: not the window that has opened since, nor what lay below one that has closed.
        if (isSecond && pressed != current.LastClicked || FallsThrough(current, pressed, point))
        {
            current.IsDown = false;
            return;
        }
        if (Surprise.IsAt(pointer.Over))
        {
            // A list whose rows have just changed can be pulled all the same.
            if (HandlerOf<IDrag>(pointer.Over) is { } list && list.GetComponent<ScrollView>() != null)
            {
                pointer.Dragged = list;
                Send<IPotentialDrag>(list, handler => handler.OnPotentialDrag(pointer));
            }
            return;
        }
        pointer.ClickCount = isSecond ? current.Clicks + 1 : 1;
        current.Pressed.Invoke(pointer);

        // What the first click has chosen, such as a field that it opened, stays so.
        if (!isSecond && pointer.Over?.GetComponent<Backdrop>() == null)
            Select(HandlerOf<ISelect>(pointer.Over));
        pointer.Pressed = SendUp<IPointerDown>(pointer.Over, handler => handler.OnPointerDown(pointer)) ?? HandlerOf<IPointerClick>(pointer.Over);
        pointer.Dragged = HandlerOf<IDrag>(pointer.Over);
        SendUp<IPotentialDrag>(pointer.Over, handler => handler.OnPotentialDrag(pointer));
    }

    /// <summary>An arrow goes with the last page, and whoever taps on quickly doesn't mean the sheet on which it stood, which closes all.</summary>
    static bool FallsThrough(State current, Node? pressed, Vector2 point) =>
        pressed != null && current.LastClicked.Alive() is { ActiveInHierarchy: false } gone && SinceTap(current.LastClick) < Consequence
        && gone.Rect.Contains(gone.WorldToLocal(point)) && LiesOn(gone, pressed, point);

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
            if (Vector2.Distance(point, pointer.PressPosition) * current.Screen.Scale < DragThreshold)
                return;
            pointer.IsDragging = true;
            Send<IBeginDrag>(dragged, handler => handler.OnBeginDrag(pointer));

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
            (current.LastClicked, current.LastClick, current.LastClickPlace, current.Clicks) = (pressed, Clock.RealTime, pointer.PressPosition, pointer.ClickCount);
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
        var over = Topmost(point);
        var pointer = new PointerEvent { Position = point, Wheel = turn, Over = over };
        state.Value.WheelTurned.Invoke(pointer);
        SendUp<IWheel>(over, handler => handler.OnWheel(pointer));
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
    /// Taps the middle of a node, as a person would: whatever lies above it gets the tap, or only what belongs to a certain window.
    /// It is meant for this node, however soon it comes.
    /// </summary>
    public static void Tap(Node node, Node? within = null)
    {
        if (state.Value.LastClicked != HandlerOf<IPointerClick>(node))
            state.Value.LastClicked = null;
        Surprise.Forget();
        Tap(node.LocalToWorld(node.Rect.Centre), within);
    }

    /// <summary>What was pressed is let go, and not clicked.</summary>
    internal static void Release(PointerEvent pointer)
    {
        var pressed = pointer.Pressed.Alive();
        pointer.Pressed = null;
        if (pressed != null)
            Send<IPointerUp>(pressed, handler => handler.OnPointerUp(pointer));
    }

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

    static bool IsAbove(Node above, Node? node)
    {
        while (node != null && node != above)
            node = node.Parent;
        return node != null;
    }

    sealed class State
    {
        public readonly Listeners<PointerEvent> Pressed = new(), WheelTurned = new();
        public readonly List<Node> Hits = [];
        public PointerEvent Event = new();
        public (float Scale, Vector2 Offset) Screen = (1, Vector2.Zero);
        public Node? Selected, LastClicked, Target;
        public Vector2 LastClickPlace, LookedAt;
        public double LastClick, LastPress, LastUse, LastDown = double.NegativeInfinity;
        public long ClickFrame = -1;
        public double? WaitingSince;
        public int Clicks;
        public bool IsDown;
    }
}
