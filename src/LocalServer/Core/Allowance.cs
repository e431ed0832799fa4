namespace Vorna.LocalServer;

/// <summary>How often somebody may do something: so many times at once, and then again so many in a second.</summary>
sealed class Allowance(double atOnce, double perSecond)
{
    double taken;
    TimeSpan last;

    /// <summary>False when it is too often.</summary>
    /// <param name="now">The time of <see cref="ServerClock.Elapsed"/>.</param>
    public bool Take(TimeSpan now, int times = 1)
    {
        taken = Math.Max(0, taken - (now - last).TotalSeconds * perSecond);
        last = now;
        if (taken + times > atOnce)
            return false;
        taken += times;
        return true;
    }
}
