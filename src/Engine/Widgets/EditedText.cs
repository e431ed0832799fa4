using System.Globalization;

namespace Vorna.Engine;

/// <summary>A text with a caret and a selection. Both stand only between whole signs, never inside an emoji.</summary>
sealed class EditedText(string text)
{
    int anchor = text.Length;

    public string Text { get; private set; } = text;

    public int Caret { get; private set; } = text.Length;

    public int Start => Math.Min(anchor, Caret);

    public int End => Math.Max(anchor, Caret);

    public string Selected => Text[Start..End];

    public void Select(int from, int to)
    {
        anchor = Whole(from);
        Caret = Whole(to);
    }

    public void MoveTo(int index, bool selecting)
    {
        Caret = Whole(index);
        if (!selecting)
            anchor = Caret;
    }

    public void Step(bool forward, bool byWord, bool selecting)
    {
        if (!selecting && !byWord && Start != End)
            MoveTo(forward ? End : Start, false);
        else
            MoveTo(byWord ? WordAway(forward) : SignAway(forward), selecting);
    }

    public void Insert(string text)
    {
        var (start, end) = (Start, End);
        Text = Text[..start] + text + Text[end..];
        Caret = anchor = start + text.Length;
    }

    public void Delete(bool forward, bool byWord)
    {
        if (Start == End)
            anchor = byWord ? WordAway(forward) : SignAway(forward);
        Insert("");
    }

    public void SelectWord(int index)
    {
        Caret = Math.Min(index + 1, Text.Length);
        Caret = WordAway(false);
        anchor = Caret;
        while (Caret < Text.Length && !char.IsWhiteSpace(Text[Caret]))
            Caret++;
    }

    int SignAway(bool forward)
    {
        if (forward)
            return Caret >= Text.Length ? Text.Length : Caret + StringInfo.GetNextTextElementLength(Text, Caret);
        var before = 0;
        foreach (var start in StringInfo.ParseCombiningCharacters(Text))
        {
            if (start < Caret)
                before = start;
        }
        return before;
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

    int Whole(int index)
    {
        index = Math.Clamp(index, 0, Text.Length);
        if (index == 0 || index == Text.Length)
            return index;
        var whole = 0;
        foreach (var start in StringInfo.ParseCombiningCharacters(Text))
        {
            if (start <= index)
                whole = start;
        }
        return whole;
    }
}
