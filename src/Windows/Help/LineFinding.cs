namespace Vorna;

/// <summary>What the network test makes of all that it has found: one sentence, and what the player can do.</summary>
/// <param name="Key">Of the sentence; the advice has "_tip" behind it.</param>
public sealed record LineFinding(string Key, params object[] Values)
{
    const int WrongClock = 300;

    /// <summary>A part of the time after which a silence is taken for good.</summary>
    static double Slow => LineProbe.Patience.TotalMilliseconds / 7.5;

    static double Busy => LineProbe.Patience.TotalMilliseconds / 3;

    public static readonly LineFinding Well = new("networktest_well");

    public bool IsWell => this == Well;

    public string Advice => TextFormat.Fill(LocalizationManager.GetLocalizationData(IsWell ? "networktest_send" : $"{Key}_tip"), Values);

    /// <param name="doors">Every part of the game that has a port of its own.</param>
    /// <param name="isOnline">Whether anybody else answers, when the game doesn't.</param>
    /// <param name="clock">Seconds by which the computer's clock is off.</param>
    public static LineFinding Of(IReadOnlyList<(string Name, Uri Door, Knock Answer)> doors, bool isOnline, bool hasFault, long clock)
    {
        var shut = doors.Where(static door => door.Answer.Is != Knock.Result.Open).ToArray();
        // What hangs is deaf on most of its ports.
        if (shut.Length == doors.Count || shut.Count(static door => door.Answer.Is == Knock.Result.Deaf) * 2 > doors.Count)
            return new(isOnline ? "networktest_server" : "networktest_line");
        if (shut.Length > 0)
            return new("networktest_port", LocalizationManager.GetLocalizationData(shut[0].Name), $"{shut[0].Door.Port}{(shut[0].Door.Scheme == "udp" ? " (UDP)" : "")}");
        var way = (int)doors.Average(static door => door.Answer.Way.TotalMilliseconds);
        var thought = doors.Max(static door => door.Answer.Thought.TotalMilliseconds);
        return Math.Abs(clock) > WrongClock ? new("networktest_clock", Math.Abs(clock) / 60)
            : way > Slow ? new("networktest_slow", way)
            : thought > Busy ? new("networktest_busy")
            : hasFault ? new("networktest_bad")
            : Well;
    }
}
