namespace Vorna.Engine;

public static class Clipboard
{
    static readonly AppStatic<State> state = new(() => new State());

    public static string Text
    {
        get => state.Value.Text;
        set => state.Value.Text = value;
    }

    sealed class State
    {
        public string Text = "";
    }
}
