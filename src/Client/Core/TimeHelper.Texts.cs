using System.Globalization;
using System.Text;
using Vorna.Engine;

namespace Vorna;

// The texts of dates, countdowns and durations.
public static partial class TimeHelper
{
    const string UnderAMinute = "<1Min";

    // Dates

    public static string WestFiveDateTime(long timestamp, string format, int addDays = 0) => GetWestFiveDate(timestamp, addDays).ToString(format, CultureInfo.InvariantCulture);

    public static string DateNowW5String(string format) => DateNowW5.ToString(format, CultureInfo.CurrentCulture);

    public static string DateNowString(string format) => DateNow.ToString(format, CultureInfo.CurrentCulture);

    public static string DateNowStringInvariant(string format) => DateNow.ToString(format, CultureInfo.InvariantCulture);

    public static string ConvertToString(long timeStamp, bool isMiller, string format) => ToLocalDateTime(timeStamp, !isMiller).ToString(format, CultureInfo.CurrentCulture);

    /// <summary>The hour for today, the day within this year, otherwise the whole date.</summary>
    public static string GetFlexibleTime(long timeStamp)
    {
        var time = DateTime.UnixEpoch.AddSeconds(timeStamp);
        var today = LocalNow;
        var format = time.Year != today.Year ? "yyyy-MM-dd" : time.Date == today.Date ? "HH: mm" : "dd/MM";
        return WestFiveDateTime(timeStamp, format);
    }

    // Countdowns

    /// <summary>The time left until a moment.</summary>
    public static string Timebackward(long timeStamp, bool isMiller = false, bool longTime = false, string? zeroText = null)
    {
        var inMilliseconds = isMiller || timeStamp > TimeStampMileFlag;
        return TimeSpan(timeStamp - GetNowTimeStamp(!inMilliseconds), inMilliseconds, longTime, zeroText);
    }

    public static string TimeSpan(long value, bool isMiller = false, bool longTime = false, string? zeroText = null)
    {
        var time = Split(isMiller ? value / 1000 : value, Debuger.LogException);
        if (time.Days >= 1)
            return Join(time.Days, Word(time.Days, "day", "days"), longTime && time.Hours > 0 ? $" {time.Hours}{Word(time.Hours, "hr", "hrs")}" : "");
        if (time.Hours >= 1)
            return Join(time.Hours, Word(time.Hours, "hr", "hrs"), longTime ? $" {time.Minutes}{Minutes(time.Minutes)}" : "");
        if (time.Minutes >= 1)
            return Join(time.Minutes, Minutes(time.Minutes), longTime ? $" {time.Seconds}s" : "");
        if (time.Seconds < 1 && !string.IsNullOrEmpty(zeroText))
            return zeroText;
        return $"{(longTime ? $"0 {Minutes(0)} " : "")}{Math.Max(0, time.Seconds)}s";

        static string Join(int number, string unit, string rest) => $"{number} {unit}{rest}";

        static string Minutes(int number) => Word(number, "n_min", "n_mins");
    }

    /// <summary>The older countdown, with English units.</summary>
    public static string TimeBackwardOld(double seconds, bool useLessOne = false, bool useSec = false, string? zeroText = null, bool showDetailDays = false)
    {
        if (!(seconds > 0))
            return useLessOne ? "< 1 Min" : zeroText ?? "";

        var time = Split(seconds, Log.Error);
        if (time.Days > 98)
            return $"{(showDetailDays ? time.Days : ">99")} {Text("ids_ui_days")}";

        var text = new StringBuilder();
        if (time.Days > 0)
        {
            text.Append(CultureInfo.InvariantCulture, $"{time.Days} {Text(time.Days > 1 ? "ids_ui_days" : "ids_ui_day")}");
            Add(time.Hours, "Hr", "Hrs");
        }
        else if (time.Hours > 0)
        {
            Add(time.Hours, "Hr", "Hrs");
            Add(time.Minutes, "Min", "Mins");
        }
        else if (time.Minutes > 0)
        {
            Add(time.Minutes, "Min", "Mins");
            if (useSec)
                Add(time.Seconds, "Sec", "Sec");
        }
        else
        {
            return "< 1 Min";
        }
        return text.ToString();

        void Add(int number, string one, string many)
        {
            if (number == 0)
                return;
            if (text.Length > 0)
                text.Append(' ');
            text.Append(CultureInfo.InvariantCulture, $"{number} {(number == 1 ? one : many)}");
        }
    }

    public static string? ConvertTimeStampToTimeSpan(long timeStamp, string? zeroText = null, bool showHor = false) => ConvertToTimeSpan(timeStamp - ServerSeconds, zeroText, showHor);

    /// <summary>Hours, minutes and seconds like a clock; the hours only when there are some, or when they are asked for.</summary>
    public static string? ConvertToTimeSpan(double seconds, string? zeroText = null, bool showHor = false)
    {
        if (!(seconds > 0))
            return zeroText;
        var time = Split(seconds, Debuger.LogException);
        var hours = time.Days * 24 + time.Hours;
        return hours > 0 || showHor ? $"{hours:D2}:{time.Minutes:D2}:{time.Seconds:D2}" : $"{time.Minutes:D2}:{time.Seconds:D2}";
    }

    // Durations

    /// <summary>Of whole minutes, in hours and days.</summary>
    public static string GetOverTimeStr(int min, bool showDaysHrs)
    {
        var days = min / 1440;
        var hours = min / 60 - days * 24;
        return min switch
        {
            < 60 => "< 1 Hr",
            < 120 => "1 Hr",
            < 1440 => $"{min / 60} Hrs",
            _ when !showDaysHrs || hours == 0 => $"{days} {DayWord()} ",
            _ => $"{days} {DayWord()}{(days < 7 ? $"{hours} Hrs" : "")}",
        };

        string DayWord() => Text(days == 1 ? "ids_ui_day" : "ids_ui_days");
    }

    public static string GetDurationString(double duration, bool hasSeconds)
    {
        var time = Split(duration, Debuger.LogException);
        if (time.Days >= 1)
            return $"{time.Days} {Word(time.Days, "day", "days")} {time.Hours} {Word(time.Hours, "hr", "hrs")}";
        return hasSeconds ? $"{time.Hours:D2}:{time.Minutes:D2}:{time.Seconds:D2}" : $"{time.Hours:D2}:{time.Minutes:D2}";
    }

    /// <summary>Only the largest unit.</summary>
    public static string GetShortDurationString(double duration)
    {
        var time = Split(duration, Debuger.LogException);
        return time switch
        {
            { Days: >= 1 } => $"{time.Days}{Word(time.Days, "day", "days")}",
            { Hours: >= 1 } => $"{time.Hours}{Word(time.Hours, "hr", "hrs")}",
            { Minutes: >= 1 } => $"{time.Minutes}{EnglishMinutes(time.Minutes)}",
            _ => UnderAMinute,
        };
    }

    public static string GetMediumDurationString(double duration) => TwoUnits(duration, withSeconds: true);

    public static string FormattedDurationString(double duration) => TwoUnits(duration, withSeconds: false);

    /// <summary>All minutes and the seconds, like a clock.</summary>
    public static string GetMinuteDurationString(double duration)
    {
        var time = Split(duration, Debuger.LogException);
        return $"{(long)time.TotalMinutes:D2}:{time.Seconds:D2}";
    }

    static string TwoUnits(double duration, bool withSeconds)
    {
        var time = Split(duration, Debuger.LogException);
        return time switch
        {
            { Days: >= 1 } => $"{time.Days}{Word(time.Days, "day", "days")}{(time.Hours > 0 ? $"{time.Hours}{Word(time.Hours, "hr", "hrs")}" : "")}",
            { Hours: >= 1 } => $"{time.Hours}{Word(time.Hours, "hr", "hrs")}{(time.Minutes > 0 ? $"{time.Minutes}{EnglishMinutes(time.Minutes)}" : "")}",
            { Minutes: >= 1 } => $"{time.Minutes}{EnglishMinutes(time.Minutes)}{(withSeconds && time.Seconds > 0 ? $"{time.Seconds}Sec" : "")}",
            _ => UnderAMinute,
        };
    }

    static System.TimeSpan Split(double seconds, Action<string> report)
    {
        try
        {
            return System.TimeSpan.FromSeconds(seconds);
        }
        catch (OverflowException x)
        {
            report($"Timespan parse exception:{x.Message}");
            return System.TimeSpan.MaxValue;
        }
    }

    static string EnglishMinutes(int number) => number == 1 ? "Min" : "Mins";

    static string Word(int number, string one, string many) => Text(number > 1 ? many : one);

    static string Text(string key) => LocalizationManager.GetLocalizationData(key);
}
