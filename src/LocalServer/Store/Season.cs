namespace Vorna.LocalServer;

/// <summary>
/// When an offer is there: it comes back after so many days and stays for some of them. No dates are fixed, so something is always on.
/// </summary>
/// <param name="Every">Days from one beginning to the next; 0 for always.</param>
/// <param name="Runs">Days that it stays.</param>
/// <param name="From">The day of its first beginning; 0 was a Monday.</param>
public sealed record Season(int Every = 0, int Runs = 0, int From = 0)
{
    const int TimesOfOffer = 10_000;

    /// <summary>Tells the same offer apart from one time to the next.</summary>
    public static int IdOf(int offer, int number) => offer * TimesOfOffer + number % TimesOfOffer;

    /// <summary>Which time it is, and when it ends. Nothing between two times; no end for what is always there.</summary>
    public (int Number, DateTimeOffset? End)? At(GameDay day)
    {
        if (Every == 0)
            return (0, null);
        var (number, since) = Math.DivRem(day.DayNumber - From, Every);
        // Where the clock's battery is empty, it can be years before the first one.
        if (since < 0)
            (number, since) = (number - 1, since + Every);
        return since < (Runs == 0 ? Every : Runs) ? (number, day.AddDays((Runs == 0 ? Every : Runs) - since).Start) : null;
    }
}
