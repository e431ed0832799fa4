using System.Globalization;

namespace Vorna;

/// <summary>Durations and dates in words. Dates are those of the player's own clock.</summary>
public static class THelper
{
    const int m_Minutes = 60;
    const int m_Hour = 3600;
    const int m_Day = 86400;

    /// <summary>Larger stamps count milliseconds.</summary>
    const long LastSeconds = 1_000_000_000_000;

    public static string GetSecondsString(long t) => Seconds(t).TrimEnd();

    public static string GetMinuteString(long t) => Minutes(t).TrimEnd();

    public static string GetHoursString(long t) => Hours(t).TrimEnd();

    public static string GetDaysString(long t) => Days(t).TrimEnd();

    // The texts of the units end with the space that keeps the next one away.

    static string Seconds(long t) => Say("s", t);

    static string Minutes(long t) => Amount(t / m_Minutes, "min", "mins");

    static string Hours(long t) => Amount(t / m_Hour, "hour", "hours");

    static string Days(long t) => Amount(t / m_Day, "day2", "days2");

    static string Amount(long count, string one, string more) => Say(count < 2 ? one : more, count);

    /// <summary>A duration in two units.</summary>
    public static string GetTimeStrig(long t) => t switch
    {
        <= m_Minutes => GetMinuteString(m_Minutes),
        <= m_Hour => Minutes(t) + GetSecondsString(t % m_Minutes),
        <= m_Day => Hours(t) + GetMinuteString(t % m_Hour),
        _ => Days(t) + GetHoursString(t % m_Day),
    };

    /// <summary>A duration by its largest unit, and by the next one when that is wanted.</summary>
    public static string MaxTimeType(long t, bool show1Seconds = false, bool showHours = false, bool showMins = false, bool showSeconds = false)
    {
        if (!showHours && !showMins && !showSeconds)
            t = TimeHelper.InLargestUnit(t);
        return t switch
        {
            < m_Minutes => show1Seconds ? GetSecondsString(t) : GetMinuteString(m_Minutes),
            < m_Hour => GetMinuteString(t) + (showSeconds ? " " + GetSecondsString(t % m_Minutes) : ""),
            < m_Day => GetHoursString(t) + (showMins && t % m_Hour >= m_Minutes ? " " + GetMinuteString(t % m_Hour) : ""),
            _ => GetDaysString(t) + (showHours && t % m_Day >= m_Hour ? " " + GetHoursString(t % m_Day) : ""),
        };
    }

    /// <summary>A text with a time of day in bold. No colour has that name, so the time keeps the colour of its label.</summary>
    public static string LastTime(long lastTime, string id) =>
        Say(id, new Marked($"<color=while><b>{TimeHelper.OwnDateTime(lastTime, "HH:mm")}</b></color>"));

    /// <summary>Today, yesterday or the date, with the time.</summary>
    public static string GetSmartDateStatus(long timestamp)
    {
        var date = TimeHelper.ToLocalDateTime(timestamp, second: timestamp <= LastSeconds);
        var label = (TimeHelper.DateNow.Date - date.Date).Days switch { 0 => "today", 1 => "yesterday", _ => null };
        return label == null
            ? TimeHelper.NameOf(date.Date)
            : $"{Say(label)} {date.ToString("HH:mm:ss", CultureInfo.InvariantCulture)}";
    }

    public static int GetSubSeconds(DateTime a, DateTime b) => (int)(a - b).Duration().TotalSeconds;

    public static int GetSubMinutes(DateTime a, DateTime b) => (int)(a - b).Duration().TotalMinutes;

    public static int GetSubHours(DateTime a, DateTime b) => (int)(a - b).Duration().TotalHours;

    // How long something is ago, kept for each player

    /// <summary>Minutes since the first call for this key.</summary>
    public static int GetIntervalMinutes(string key) => Since(key) is { } time ? GetSubMinutes(time, Device.Clock.GetLocalNow().DateTime) : Begin(key);

    public static int IntervalHours(string key) => Since(key) is { } time ? GetSubHours(time, Device.Clock.GetLocalNow().DateTime) : Begin(key);

    /// <summary>Says yes once, and then only after more than so many seconds.</summary>
    public static bool SecondsCD(string key, int seconds)
    {
        if (Since(key) is { } time && GetSubSeconds(time, Device.Clock.GetLocalNow().DateTime) <= seconds)
            return false;
        Begin(key);
        return true;
    }

    static DateTime? Since(string key) =>
        long.TryParse(PlayerPrefsUtil.GetStringWithID(key, "", "_"), CultureInfo.InvariantCulture, out var ticks)
        && ticks >= 0 && ticks <= DateTime.MaxValue.Ticks ? new DateTime(ticks) : null;

    static int Begin(string key)
    {
        PlayerPrefsUtil.SetStringWithID(key, Device.Clock.GetLocalNow().DateTime.Ticks.ToString(CultureInfo.InvariantCulture), "_");
        return 0;
    }
}

public static class LocalizationHelper
{
    public static string GameLiveType(Web.GameLiveType type) => type switch
    {
        Web.GameLiveType.Classic => LocalizationManager.GetLocalizationData("broadcast_classic"),
        Web.GameLiveType.Spanish => LocalizationManager.GetLocalizationData("broadcast_spanish"),
        Web.GameLiveType.Quick => LocalizationManager.GetLocalizationData("broadcast_quick"),
        Web.GameLiveType.Magic => LocalizationManager.GetLocalizationData("broadcast_magic"),
        Web.GameLiveType.Gank => LocalizationManager.GetLocalizationData("gank"),
        _ => "",
    };

    public static string ToDayText(int n) => TimeHelper.Days(n, " ");
}
