namespace Vorna.Engine;

/// <summary>A key of the keyboard by its name, like "A", "F5", "Return", "Left".</summary>
public readonly record struct KeyPress(string Name, bool Control = false, bool Shift = false, bool Alt = false, bool Repeated = false);

/// <summary>Takes the keyboard while it is edited.</summary>
interface ITextTarget
{
    void Type(string text);

    /// <summary>Text that an input method has not finished yet.</summary>
    void Compose(string text);

    /// <summary>Where the caret stands, in canvas coordinates.</summary>
    Rect CaretPlace { get; }

    /// <summary>Says whether the key was of use.</summary>
    bool Press(KeyPress key);

    /// <summary>The last line has been sent, and no next one begun: the keyboard only waits here.</summary>
    bool IsBetweenLines { get; }
}

/// <summary>The keyboard. An input field that is being edited comes first, then the back key, then those who listen.</summary>
public static class Keys
{
    const string BackKey = "Escape";

    /// <summary>Seconds after which nobody is about to write the next line.</summary>
    const double BetweenLines = 5;

    static readonly AppStatic<State> state = new(() => new State());

    /// <summary>The back key of a phone; Escape here.</summary>
    public static Listeners Back => state.Value.Back;

    public static Listeners<KeyPress> Pressed => state.Value.Pressed;

    internal static ITextTarget? Target
    {
        get => state.Value.Target;
        set => state.Value.Target = value;
    }

    /// <summary>Somebody has turned away in the middle of a word, which his input method has to forget.</summary>
    internal static bool HasLeftWord
    {
        get => state.Value.HasLeftWord;
        set => state.Value.HasLeftWord = value;
    }

    /// <summary>Somebody writes: what takes the keyboard from him now loses his next words.</summary>
    public static bool IsWriting => Target is { } target && (!target.IsBetweenLines || Pointer.SinceLastUse < BetweenLines);

    /// <summary>A key goes down. The window calls this, and tests do.</summary>
    public static void Press(KeyPress key)
    {
        Pointer.NoteUse();
        Surprise.NotePress();
        var current = state.Value;
        if (key.Name == BackKey)
        {
            // Whoever holds it means what was there at first, too.
            if (key.Repeated || Surprise.IsSecondBack(current.LastBack))
                return;
            current.LastBack = Clock.RealTime;
        }
        var isOfUse = false;
        Write(target => isOfUse = target.Press(key));
        if (isOfUse)
            return;
        if (key.Name == BackKey)
            current.Back.Invoke();
        current.Pressed.Invoke(key);
    }

    public static void Press(string name) => Press(new KeyPress(name));

    public static void Type(string text) => Write(target => target.Type(text));

    public static void Compose(string text) => Write(target => target.Compose(text));

    /// <summary>The window hands keys on outside of any frame: a text that can't be laid out would end the program.</summary>
    static void Write(Action<ITextTarget> what)
    {
        if (state.Value.Target is { } target)
            Guard.Run("writing", what, target);
    }

    sealed class State
    {
        public readonly Listeners Back = new();
        public readonly Listeners<KeyPress> Pressed = new();
        public ITextTarget? Target;
        public bool HasLeftWord;
        public double LastBack = double.NegativeInfinity;
    }
}
