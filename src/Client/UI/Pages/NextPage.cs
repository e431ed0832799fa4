namespace Vorna;

/// <summary>A long list that is read page by page, the newest first.</summary>
public static class NextPage
{
    /// <summary>
    /// What of a page isn't known yet. Whenever something new has come, the last rows of the page before have moved on to this one.
    /// </summary>
    /// <param name="known">All rows before the page.</param>
    public static IEnumerable<T> Without<T, TKey>(this List<T> page, IReadOnlyCollection<T> known, Func<T, TKey> key)
    {
        var (before, now) = (known.Select(key).ToArray(), page.Select(key).ToArray());
        var moved = Math.Min(before.Length, now.Length);
        while (!before.AsSpan(before.Length - moved).SequenceEqual(now.AsSpan(0, moved)))
            moved--;
        return page.Skip(moved);
    }
}
