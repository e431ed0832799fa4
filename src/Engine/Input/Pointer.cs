using System.Numerics;

namespace Vorna.Engine;

/// <summary>Touches and the mouse: what they are over, what they press, and which node is selected.</summary>
public static class Pointer
{
    static readonly AppStatic<State> state = new(() => new State());

    /// <summary>A press anywhere, before anybody handles it.</summary>
    public static Listeners<PointerEvent> Pressed => state.Value.Pressed;

    /// <summary>The node that was touched last and can be selected.</summary>
    public static Node? Selected => state.Value.Selected.Alive();

    public static void Select(Node? node) => state.Value.Selected = node;

    /// <summary>All touchable graphics under a point of the canvas, nearest first.</summary>
    public static IReadOnlyList<Node> Under(Vector2 point) => [];

    public static bool IsOverUI(Vector2 point) => Under(point).Count > 0;

    /// <summary>Calls the handlers of this node only; says whether there are any.</summary>
    public static bool Send<T>(Node node, Action<T> call) where T : class
    {
        var any = false;
        foreach (var handler in node.GetComponents<T>().ToArray())
        {
            any = true;
            Guard.Run(node.Path, call, handler);
        }
        return any;
    }

    /// <summary>Calls the handlers of the nearest node, from this one up, that has any; gives that node.</summary>
    public static Node? SendUp<T>(Node? node, Action<T> call) where T : class
    {
        for (; node != null; node = node.Parent)
        {
            if (Send(node, call))
                return node;
        }
        return null;
    }

    /// <summary>A finger or the mouse button goes down, moves, goes up; in canvas coordinates. Tests call these too.</summary>
    public static void Down(Vector2 point, int finger = 0)
    {
    }

    public static void Move(Vector2 point, int finger = 0)
    {
    }

    public static void Up(Vector2 point, int finger = 0)
    {
    }

    public static void Wheel(Vector2 point, Vector2 turn)
    {
    }

    public static void Tap(Vector2 point)
    {
        Down(point);
        Up(point);
    }

    /// <summary>Taps the middle of a node, as a person would: whatever lies above it gets the tap.</summary>
    public static void Tap(Node node) => Tap(node.LocalToWorld(node.Rect.Centre));

    sealed class State
    {
        public readonly Listeners<PointerEvent> Pressed = new();
        public Node? Selected;
    }
}
