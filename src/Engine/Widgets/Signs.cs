using System.Globalization;

namespace Vorna.Engine;

/// <summary>A piece of an edited text that the caret never stands within: how long it is, and how many code points its label shows for it.</summary>
public readonly record struct Sign(int Length, int Shown)
{
    /// <summary>The signs of a text that its label shows as it is; marks that only ask for colour are left out there.</summary>
    public static IEnumerable<Sign> Of(string text)
    {
        for (var at = 0; at < text.Length;)
        {
            var sign = Next(text, at);
            yield return sign;
            at += sign.Length;
        }
    }

    public static Sign Next(string text, int at)
    {
        var length = StringInfo.GetNextTextElementLength(text, at);
        var shown = 0;
        for (var i = at; i < at + length; i++)
        {
            if (!char.IsLowSurrogate(text[i]) && !(text[i] == '\uFE0F' && i > 0))
                shown++;
        }
        return new Sign(length, shown);
    }
}

/// <summary>Where a caret can stand in an edited text, and which code point of the label that is.</summary>
sealed class Signs
{
    readonly List<(int At, int Shown)> places = [(0, 0)];

    public Signs(IEnumerable<Sign> signs)
    {
        foreach (var sign in signs)
            places.Add((places[^1].At + sign.Length, places[^1].Shown + sign.Shown));
    }

    /// <summary>The last place that is not behind an index.</summary>
    public int Whole(int index) => places[Before(index)].At;

    /// <summary>The first place that is not before an index.</summary>
    public int After(int index)
    {
        var found = Before(index);
        return found + 1 < places.Count && places[found].At < index ? places[found + 1].At : places[found].At;
    }

    public int Next(int index, bool forward)
    {
        var found = Before(index);
        return forward ? places[Math.Min(found + 1, places.Count - 1)].At
            : places[found].At < index ? places[found].At : places[Math.Max(0, found - 1)].At;
    }

    public int ToShown(int index) => places[Before(index)].Shown;

    public int FromShown(int codePoint)
    {
        var found = places.FindIndex(place => place.Shown >= codePoint);
        return places[found < 0 ? ^1 : found].At;
    }

    int Before(int index)
    {
        var (low, high) = (0, places.Count - 1);
        while (low < high)
        {
            var middle = (low + high + 1) / 2;
            if (places[middle].At <= index)
                low = middle;
            else
                high = middle - 1;
        }
        return low;
    }
}
