namespace Vorna.Engine;

/// <summary>A key of the keyboard by its name, like "A", "F5", "Return", "Left".</summary>
public readonly record struct KeyPress(string Name, bool Control, bool Shift, bool Alt, bool Repeated);

/// <summary>The keyboard, as far as no input field takes it.</summary>
public static class Keys
{
    static readonly AppStatic<State> state = new(() => new State());

    /// <summary>The back key of a phone; Escape here.</summary>
    public static Listeners Back => state.Value.Back;

    public static Listeners<KeyPress> Pressed => state.Value.Pressed;

    sealed class State
    {
        public readonly Listeners Back = new();
        public readonly Listeners<KeyPress> Pressed = new();
    }
}
