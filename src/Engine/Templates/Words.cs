namespace Vorna.Engine;

static class Words
{
    /// <summary>A hint at the name that was probably meant, or nothing.</summary>
    public static string Near(string word, IEnumerable<string> names)
    {
        var best = names.Distinct().Select(name => (Name: name, Distance: Distance(word, name))).OrderBy(x => x.Distance).FirstOrDefault();
        return best.Name != null && best.Distance <= Math.Max(1, Math.Min(3, word.Length / 3)) ? $"; did you mean \"{best.Name}\"?" : "";
    }

    /// <summary>Number of letters to add, drop or change between two words; case counts half.</summary>
    static double Distance(string a, string b)
    {
        var last = new double[b.Length + 1];
        for (var j = 0; j <= b.Length; j++)
            last[j] = j;
        for (var i = 1; i <= a.Length; i++)
        {
            var next = new double[b.Length + 1];
            next[0] = i;
            for (var j = 1; j <= b.Length; j++)
            {
                var change = a[i - 1] == b[j - 1] ? 0 : char.ToLowerInvariant(a[i - 1]) == char.ToLowerInvariant(b[j - 1]) ? 0.5 : 1;
                next[j] = Math.Min(Math.Min(last[j], next[j - 1]) + 1, last[j - 1] + change);
            }
            last = next;
        }
        return last[b.Length];
    }
}
