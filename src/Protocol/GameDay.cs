using System.Globalization;

namespace Vorna;

/// <summary>
/// A day of the game, the same for the server and for every player wherever he is. It begins at five in the morning UTC, which is midnight at UTC−5.
/// Whatever is counted by day, week or month is counted by these, never by a calendar or midnight of the computer. As a text a day is "2026-12-24" everywhere:
/// <c>$"free coins {clock.Today}"</c>, <c>$"exchange {clock.Today:yyyy-MM}"</c>.
/// </summary>
/// <param name="DayNumber">Days since the first of January in the year 1, a Monday.</param>
public readonly record struct GameDay(int DayNumber) : IComparable<GameDay>, IFormattable
{
    /// <summary>How long after midnight UTC a day begins.</summary>
    public static readonly TimeSpan Begin = TimeSpan.FromHours(5);

    const long LastSecond = 253_402_300_799;

    public static GameDay On(int year, int month, int day) => new(new DateOnly(year, month, day).DayNumber);

    public static GameDay Of(DateTimeOffset time) => new(DateOnly.FromDateTime((time - Begin).UtcDateTime).DayNumber);

    /// <param name="seconds">A Unix time. What lies beyond the calendar counts as its first or last day.</param>
    public static GameDay OfSeconds(long seconds) => Of(DateTimeOffset.FromUnixTimeSeconds(Math.Clamp(seconds, 0, LastSecond)));

    /// <summary>Reads what <see cref="ToString()"/> has written.</summary>
    public static GameDay? Parse(string? text) =>
        DateOnly.TryParseExact(text, "O", CultureInfo.InvariantCulture, DateTimeStyles.None, out var date) ? new GameDay(date.DayNumber) : null;

    /// <summary>When it begins, and the one before it ends.</summary>
    public DateTimeOffset Start => new(Date.ToDateTime(TimeOnly.MinValue, DateTimeKind.Utc) + Begin);

    public GameDay Next => AddDays(1);

    /// <summary>The Monday of its week.</summary>
    public GameDay Week => AddDays(-(DayNumber % 7));

    /// <summary>The first of its month.</summary>
    public GameDay Month => AddDays(1 - Date.Day);

    /// <summary>The months since the year 0, to count by.</summary>
    public int MonthNumber => Date.Year * 12 + Date.Month - 1;

    public DayOfWeek DayOfWeek => Date.DayOfWeek;

    DateOnly Date => DateOnly.FromDayNumber(DayNumber);

    public GameDay AddDays(int days) => new(DayNumber + days);

    public GameDay AddMonths(int months) => new(Date.AddMonths(months).DayNumber);

    public static int operator -(GameDay later, GameDay earlier) => later.DayNumber - earlier.DayNumber;

    public static bool operator <(GameDay one, GameDay other) => one.DayNumber < other.DayNumber;

    public static bool operator >(GameDay one, GameDay other) => one.DayNumber > other.DayNumber;

    public static bool operator <=(GameDay one, GameDay other) => one.DayNumber <= other.DayNumber;

    public static bool operator >=(GameDay one, GameDay other) => one.DayNumber >= other.DayNumber;

    public int CompareTo(GameDay other) => DayNumber.CompareTo(other.DayNumber);

    public override string ToString() => ToString(null, null);

    public string ToString(string? format, IFormatProvider? formatProvider) => Date.ToString(format ?? "O", CultureInfo.InvariantCulture);
}
