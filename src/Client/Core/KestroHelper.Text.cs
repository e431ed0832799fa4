namespace Vorna;

public static partial class KestroHelper
{
    /// <summary>Cuts a name after so many letters; an ideograph counts as two.</summary>
    public static string OptimizeName(string name, int num, bool endstr = true)
    {
        var total = 0;
        for (var i = 0; i < name?.Length; i++)
        {
            total += name[i] is >= '\u4E00' and <= '\u9FA5' ? 2 : 1;
            if (total <= num)
                continue;
            var kept = i > 0 && char.IsHighSurrogate(name[i - 1]) ? i - 1 : i;
            return name[..kept] + (endstr ? "..." : "");
        }
        return name ?? "";
    }
}
