using Vorna.Engine;

namespace Vorna;

/// <summary>A number for each file that sounds. 0 stays free for the music.</summary>
public static class StringIdsManager
{
    static readonly AppStatic<Dictionary<string, int>> stringIds = new(() => []);

    public static int GetStringId(string? str)
    {
        if (string.IsNullOrEmpty(str))
            return 0;
        var ids = stringIds.Value;
        lock (ids)
        {
            if (!ids.TryGetValue(str, out var id))
                ids[str] = id = ids.Count + 1;
            return id;
        }
    }

    public static bool TryGetStringId(string? str, out int id)
    {
        id = 0;
        if (string.IsNullOrEmpty(str))
            return false;
        var ids = stringIds.Value;
        lock (ids)
            return ids.TryGetValue(str, out id);
    }
}
