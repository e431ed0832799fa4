namespace Vorna.Engine;

/// <summary>A text with a caret and a selection. Both stand only between whole signs, never inside an emoji.</summary>
sealed class EditedText
{
    readonly Func<string, Signs> read;
    Signs signs;
    int anchor;

    public EditedText(string text, Func<string, Signs> read)
    {
        this.read = read;
        Text = text;
        signs = read(text);
        anchor = Caret = text.Length;
    }

    public string Text { get; private set; }

    public int Caret { get; private set; }

    public int Start => Math.Min(anchor, Caret);

    public int End => Math.Max(anchor, Caret);

    public string Selected => Text[Start..End];

    public EditState State
    {
        get => new(Text, anchor, Caret);
        set
        {
            Text = value.Text;
            signs = read(Text);
            (anchor, Caret) = (value.Anchor, value.Caret);
        }
    }

    public void Select(int from, int to)
    {
        anchor = signs.Whole(from);
        Caret = signs.Whole(to);
    }

    public void MoveTo(int index, bool selecting)
    {
        Caret = signs.Whole(index);
        if (!selecting)
            anchor = Caret;
    }

    public void Step(bool forward, bool byWord, bool selecting)
    {
        if (!selecting && !byWord && Start != End)
            MoveTo(forward ? End : Start, false);
        else
            MoveTo(byWord ? WordAway(forward) : signs.Next(Caret, forward), selecting);
    }

    public void Insert(string text)
    {
        var (start, end) = (Start, End);
        Text = Text[..start] + text + Text[end..];
        signs = read(Text);

        // What was typed can have become one sign with what stands around it.
        Caret = anchor = signs.After(start + text.Length);
    }

    public void Delete(bool forward, bool byWord)
    {
        if (Start == End)
            anchor = byWord ? signs.Whole(WordAway(forward)) : signs.Next(Caret, forward);
        Insert("");
    }

    public void SelectWord(int index)
    {
        Caret = Math.Min(index + 1, Text.Length);
        Caret = signs.Whole(WordAway(false));
        anchor = Caret;
        var end = Caret;
        while (end < Text.Length && !char.IsWhiteSpace(Text[end]))
            end++;
        Caret = signs.After(end);
    }

    int WordAway(bool forward)
    {
        var step = forward ? 1 : -1;
        var at = Caret;
        while (Next(at) is { } letter && char.IsWhiteSpace(letter))
            at += step;
        while (Next(at) is { } letter && !char.IsWhiteSpace(letter))
            at += step;
        return at;

        char? Next(int from) => forward ? from < Text.Length ? Text[from] : null : from > 0 ? Text[from - 1] : null;
    }
}
