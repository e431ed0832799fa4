using Vorna.Engine;

namespace Vorna;

/// <summary>Enter and the space bar tap its button, too. It is for what costs nothing and is the only thing to do: one's own dice, or a note that has been read.</summary>
public sealed class KeyTap : Component
{
    double shownAt;

    protected override void OnEnabled()
    {
        shownAt = Clock.Time;
        Keys.Pressed.Add(OnKey);
    }

    protected override void OnDisabled() => Keys.Pressed.Remove(OnKey);

    void OnKey(KeyPress key)
    {
        if (key is { Name: "Return" or "Keypad Enter" or "Space", Repeated: false, Control: false, Alt: false } && GetComponent<Button>()!.CanUse && Surprise.IsKeyFor(Node, shownAt))
            Pointer.Tap(Node);
    }
}
