namespace Vorna.Engine;

/// <summary>What was copied last; the system's own clipboard while there is a window.</summary>
public static class Clipboard
{
    static readonly AppStatic<State> state = new(() => new State());

    public static string Text
    {
        get => state.Value.Get?.Invoke() ?? state.Value.Text;
        set
        {
            state.Value.Text = value;
            state.Value.Set?.Invoke(value);
        }
    }

    internal static void UseSystem(Func<string>? get, Action<string>? set) => (state.Value.Get, state.Value.Set) = (get, set);

    sealed class State
    {
        public string Text = "";
        public Func<string>? Get;
        public Action<string>? Set;
    }
}
