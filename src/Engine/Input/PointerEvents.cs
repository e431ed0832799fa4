using System.Numerics;

namespace Vorna.Engine;

/// <summary>A touch or the mouse. Points are canvas coordinates, y up; <see cref="ScreenPosition"/> is in window pixels, y down.</summary>
public sealed class PointerEvent
{
    public int Finger { get; set; }

    public Vector2 Position { get; set; }

    public Vector2 ScreenPosition { get; set; }

    /// <summary>How far it has moved since the last event, in canvas units.</summary>
    public Vector2 Delta { get; set; }

    public Vector2 PressPosition { get; set; }

    public Vector2 Wheel { get; set; }

    public int ClickCount { get; set; }

    public bool IsDragging { get; set; }

    /// <summary>The finger has not let go, it was taken away: what it held goes back.</summary>
    public bool IsCancelled { get; set; }

    /// <summary>The node that was pressed, and the one that takes the drag. A drag taken over by somebody else cancels the click.</summary>
    public Node? Pressed { get; set; }

    public Node? Dragged { get; set; }

    /// <summary>The topmost node under the pointer now.</summary>
    public Node? Over { get; set; }
}

// A component that wants an event implements its interface. The nearest node, or its nearest ancestor with a handler, receives it,
// and then every component on that node that handles it.

public interface IPointerDown
{
    void OnPointerDown(PointerEvent pointer);
}

public interface IPointerUp
{
    void OnPointerUp(PointerEvent pointer);
}

public interface IPointerClick
{
    void OnPointerClick(PointerEvent pointer);
}

public interface IPointerEnter
{
    void OnPointerEnter(PointerEvent pointer);
}

public interface IPointerExit
{
    void OnPointerExit(PointerEvent pointer);
}

/// <summary>The pointer goes down on something that could be dragged: a gliding list stops.</summary>
public interface IPotentialDrag
{
    void OnPotentialDrag(PointerEvent pointer);
}

public interface IBeginDrag
{
    void OnBeginDrag(PointerEvent pointer);
}

public interface IDrag
{
    void OnDrag(PointerEvent pointer);
}

public interface IEndDrag
{
    void OnEndDrag(PointerEvent pointer);
}

public interface IWheel
{
    void OnWheel(PointerEvent pointer);
}

public interface ISelect
{
    void OnSelect();
}

public interface IDeselect
{
    void OnDeselect();
}
