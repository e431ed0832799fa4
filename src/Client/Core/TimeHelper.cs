using Vorna.Engine;

namespace Vorna;

/// <summary>
/// The server's clock: its time at the last synchronisation, and the device's time passed since. It is never ahead of the server: what has ended by this
/// clock has ended there. Timestamps are Unix times; the service's day begins at midnight of UTC−5, whatever the season.
/// </summary>
public static partial class TimeHelper
{
    public const int OneSecond = 1;
    public const int OneMinute = 60;
    public const int FiveMinutes = 300;
    public const long TICKS_PER_SECOND = 10_000_000;
    public const long TICKS_PER_MILI_SECOND = 10_000;

    /// <summary>A timestamp above this one is in milliseconds, any other in seconds.</summary>
    public const long TimeStampMileFlag = 100_000_000_000;

    static readonly System.TimeSpan westFive = -GameDay.Begin;

    // One object, so that other threads never see half of a synchronisation.
    static readonly AppStatic<Calibration> calibration = new(static () => new Calibration(0, 0, 0));

    public static long ServerMilliseconds
    {
        get
        {
            var (server, native, begun) = calibration.Value;
            var passed = NowTimeStampMillisecond - native;
            var counted = (long)Device.Clock.GetElapsedTime(begun).TotalMilliseconds;
            // The device's clock was put forward. By more than that, it has slept.
            return server + (passed - counted is > 0 and < OneMinute * 1000 ? counted : passed);
        }
    }

    /// <summary>The offset and the device's time are cut to whole seconds each, so this can be a second behind the milliseconds.</summary>
    public static long ServerSeconds
    {
        get
        {
            var (server, native, _) = calibration.Value;
            return Math.Min(NowTimeStamp + (server - native) / 1000, ServerMilliseconds / 1000);
        }
    }

    public static long ChangeToServerTimeStamp() => ServerSeconds;

    /// <summary>Whether something was less than so many seconds ago. What lies far ahead was noted before the server's clock was put right, and nobody waits for that.</summary>
    public static bool IsRecent(long moment, long seconds) => Math.Abs(ServerSeconds - moment) < seconds;

    public static long GetNowTimeStamp(bool second) => second ? ServerSeconds : ServerMilliseconds;

    /// <summary>The day of the game. Whatever is limited or shown once a day hangs on it.</summary>
    public static GameDay Today => GameDay.OfSeconds(ServerSeconds);

    public static bool IsToday(long seconds) => GameDay.OfSeconds(seconds) == Today;

    /// <summary>Takes over the server's time, in milliseconds.</summary>
    public static void SyncServerTime(long time)
    {
        calibration.Value = new Calibration(time, NowTimeStampMillisecond, Device.Clock.GetTimestamp());
        EventManager.Invoke(EventEnum.ON_TIME_SYNC);
    }

    /// <summary>How much of the current server second is left, from 1 down to just above 0.</summary>
    public static float TimeSecondDValue => Math.Max(0, 1 - ServerMilliseconds % 1000 / 1000f);

    public static long NowTimeStamp => Device.Clock.GetUtcNow().ToUnixTimeSeconds();

    public static long NowTimeStampMillisecond => Device.Clock.GetUtcNow().ToUnixTimeMilliseconds();

    public static long ToUnixTimeStamp(DateTime localDateTime, bool second)
    {
        // The hour that is left out in spring is no error here.
        var offset = localDateTime.Kind == DateTimeKind.Utc ? System.TimeSpan.Zero : Device.Clock.LocalTimeZone.GetUtcOffset(Unspecified(localDateTime));
        var time = new DateTimeOffset(Unspecified(localDateTime), offset);
        return second ? time.ToUnixTimeSeconds() : time.ToUnixTimeMilliseconds();
    }

    public static DateTime ToLocalDateTime(long localTimeStamp, bool second) =>
        FromUnix(localTimeStamp, second) is { } time ? TimeZoneInfo.ConvertTime(time, Device.Clock.LocalTimeZone).DateTime : LocalNow;

    /// <summary>The last day of what ends then. One on which it is there for the morning only doesn't count.</summary>
    public static DateTime LastDayBefore(long end, bool second) => ToLocalDateTime(end, second).AddHours(-12).Date;

    public static DateTime ToUtcDateTime(long localTimeStamp, bool second) => FromUnix(localTimeStamp, second)?.UtcDateTime ?? LocalNow;

    public static DateTime DateNow => ToLocalDateTime(ServerSeconds, second: true);

    public static DateTime DateNowW5 => ToUtcDateTime(ServerMilliseconds, second: false) + westFive;

    public static DateTime GetWestFiveDate(long timestamp, int addDays = 0) => (DateTime.UnixEpoch + westFive).AddSeconds(timestamp).AddDays(addDays);

    /// <summary>In seconds, never negative.</summary>
    public static double DateDiff(DateTime DateTime1, DateTime DateTime2) => (DateTime1 - DateTime2).Duration().TotalSeconds;

    /// <summary>When the service's next day begins.</summary>
    public static long ConvertToNextDayStartTimestamp(long time) => GameDay.OfSeconds(time).Next.Start.ToUnixTimeSeconds();

    public static bool IsTimeValid(long startTime, long endTime, bool miller) => GetNowTimeStamp(!miller) > startTime && IsTimeValid(endTime, miller);

    public static bool IsTimeValid(long endTime, bool miller) => GetNowTimeStamp(!miller) < endTime;

    static DateTime LocalNow => Device.Clock.GetLocalNow().DateTime;

    static DateTime Unspecified(DateTime time) => DateTime.SpecifyKind(time, DateTimeKind.Unspecified);

    /// <summary>Null when the calendar does not reach that far.</summary>
    static DateTimeOffset? FromUnix(long timestamp, bool second)
    {
        var (first, last) = second
            ? (DateTimeOffset.MinValue.ToUnixTimeSeconds(), DateTimeOffset.MaxValue.ToUnixTimeSeconds())
            : (DateTimeOffset.MinValue.ToUnixTimeMilliseconds(), DateTimeOffset.MaxValue.ToUnixTimeMilliseconds());
        if (timestamp < first || timestamp > last)
            return null;
        return second ? DateTimeOffset.FromUnixTimeSeconds(timestamp) : DateTimeOffset.FromUnixTimeMilliseconds(timestamp);
    }

    sealed record Calibration(long Server, long Native, long Begun);
}
