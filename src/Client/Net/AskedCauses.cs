namespace Vorna;

/// <summary>
/// The presses for which something was sent on a line, by the number that its answer will carry. While several of a number are on their way, each answer comes of the last press:
/// he collects something while the list of what he can collect is still asked for.
/// </summary>
sealed class AskedCauses
{
    readonly Dictionary<int, (long Press, int Answers)> asked = [];

    /// <summary>What a page asks by itself takes no press from the answer that he waits for.</summary>
    public void Add(int answer, long press)
    {
        var (last, answers) = asked.GetValueOrDefault(answer);
        asked[answer] = (Math.Max(last, press), answers + 1);
    }

    /// <summary>0 for what nobody has asked for.</summary>
    public long Take(int answer)
    {
        asked.Remove(answer, out var last);
        if (last.Answers > 1)
            asked[answer] = last with { Answers = last.Answers - 1 };
        return last.Press;
    }

    /// <summary>That was not the answer, and had only its number.</summary>
    public void GiveBack(int answer, long press)
    {
        if (press != 0)
            Add(answer, press);
    }

    public bool Has(long press) => asked.Values.Any(one => one.Press == press);
}
