namespace Vorna;

/// <summary>On which days, and how often, an offer has popped up.</summary>
public sealed class PopDate
{
    const int OnLimitedDays = 1;

    public Dictionary<string, int>? popDate;

    static string Today => $"{TimeHelper.Today}";

    /// <summary>Type 1 allows a number of days in all, with a number of times on each; any other type only limits the times of a day.</summary>
    public bool CanPop(int popType, int popDays, int popCount)
    {
        if (popCount < 1)
            return false;
        if (popDate == null)
            return true;
        if (popDate.TryGetValue(Today, out var times))
            return times < popCount;
        return popType != OnLimitedDays || popDate.Count < popDays;
    }

    public void Pop()
    {
        popDate ??= [];
        popDate[Today] = popDate.GetValueOrDefault(Today) + 1;
    }
}
