using Vorna.Engine;

namespace Vorna;

/// <summary>Enter and the space bar tap its button, too. It is for what costs nothing and is the only thing to do: one's own dice, or a note that has been read.</summary>
public sealed class KeyTap : Component
{
    /// <summary>Whoever presses a key as soon as it comes hasn't seen it yet.</summary>
    const double Unseen = 0.5;

    /// <summary>Whoever presses twice to put a note away doesn't mean the dice behind it.</summary>
    const double SecondPress = 0.3;

    double shownAt;

    protected override void OnEnabled()
    {
        shownAt = Clock.Time;
        Keys.Pressed.Add(OnKey);
    }

    protected override void OnDisabled() => Keys.Pressed.Remove(OnKey);

    void OnKey(KeyPress key)
    {
        if (key is { Name: "Return" or "Keypad Enter" or "Space", Repeated: false, Control: false, Alt: false }
            && !Pointer.HasClicked && Clock.Time - shownAt > Unseen && Pointer.SinceLastPress > SecondPress && GetComponent<Button>()!.CanUse && !Surprise.IsAt(Node) && Pointer.Reaches(Node))
            Pointer.Tap(Node);
    }
}
