namespace Vorna.Engine;

/// <summary>A text while it is edited, with the selection in it.</summary>
readonly record struct EditState(string Text, int Anchor, int Caret);

/// <summary>What a field held before. A word that was typed letter by letter goes and comes back as one.</summary>
sealed class EditHistory
{
    const int Longest = 100;

    readonly List<EditState> past = [], future = [];
    bool wasTyping;

    public void Add(EditState before, EditState after)
    {
        if (before.Text == after.Text)
            return;
        var isTyping = after.Text.Length == before.Text.Length + 1 && after.Caret > 0 && !char.IsWhiteSpace(after.Text[after.Caret - 1]);
        if (!isTyping || !wasTyping)
            past.Add(before);
        if (past.Count > Longest)
            past.RemoveAt(0);
        wasTyping = isTyping;
        future.Clear();
    }

    /// <summary>One step back, or forward again; the same state when there is none.</summary>
    public EditState Step(EditState current, bool back)
    {
        var (from, to) = back ? (past, future) : (future, past);
        if (from.Count == 0)
            return current;
        var found = from[^1];
        from.RemoveAt(from.Count - 1);
        to.Add(current);
        wasTyping = false;
        return found;
    }

    public void Clear()
    {
        past.Clear();
        future.Clear();
        wasTyping = false;
    }
}
