using System.Globalization;
using Vorna.Engine;

namespace Vorna;

// The texts of dates, countdowns and durations.
public static partial class TimeHelper
{
    // Dates

    public static string NameOf(DateTime date) =>
        date == DateNow.Date ? LocalizationManager.GetLocalizationData("today")
        : date == DateNow.Date.AddDays(-1) ? LocalizationManager.GetLocalizationData("yesterday")
        : date.Year == DateNow.Year ? DayAndMonth(date)
        : date.ToString("yyyy-MM-dd", CultureInfo.InvariantCulture);

    static string DayAndMonth(DateTime date) => string.Create(CultureInfo.InvariantCulture, $"{date.Day} {LocalizationManager.GetLocalizationData("months").Split(' ')[date.Month - 1]}");

    /// <summary>From the first day to the last; a month that both share is named once.</summary>
    public static string Range(DateTime from, DateTime to) =>
        from.Date == to.Date ? DayAndMonth(to) : Range(from.Month == to.Month ? from.Day.ToString(CultureInfo.InvariantCulture) : DayAndMonth(from), DayAndMonth(to));

    /// <summary>The same for days that arrive as "31/12".</summary>
    public static string RangeOfDays(string? from, string? to) => Read(from) is { } first && Read(to) is { } last ? Range(first, last) : Range($"{from}", $"{to}");

    static DateTime? Read(string? day) => DateTime.TryParseExact($"{day}/2000", "dd/MM/yyyy", CultureInfo.InvariantCulture, DateTimeStyles.None, out var date) ? date : null;

    /// <summary>When something was, as long as that matters to the minute.</summary>
    public static string DayAndTime(long milliseconds)
    {
        var time = ToLocalDateTime(milliseconds, second: false);
        return time.Date == DateNow.Date ? DayWithTime(milliseconds) : NameOf(time.Date);
    }

    public static string DayWithTime(long milliseconds)
    {
        var time = ToLocalDateTime(milliseconds, second: false);
        return WithTime(NameOf(time.Date), time);
    }

    /// <summary>By its date today too, for the middle of a sentence.</summary>
    public static string DateWithTime(long milliseconds)
    {
        var time = ToLocalDateTime(milliseconds, second: false);
        return WithTime(DayAndMonth(time), time);
    }

    static string WithTime(string day, DateTime time) => $"{day}{Comma} {time.ToString("HH:mm", CultureInfo.InvariantCulture)}";

    static char Comma => Direction.RightToLeft ? '،' : ',';

    public static string WestFiveDateTime(long timestamp, string format, int addDays = 0) => GetWestFiveDate(timestamp, addDays).ToString(format, CultureInfo.InvariantCulture);

    /// <summary>A moment as the player's own clock shows it.</summary>
    public static string OwnDateTime(long timestamp, string format) => ToLocalDateTime(timestamp, second: true).ToString(format.Replace(',', Comma), CultureInfo.InvariantCulture);

    /// <summary>Two times with a dash between them. In Arabic the first stands on the right, where reading begins.</summary>
    public static string Range(string from, string to) => $"{(Direction.RightToLeft ? $"{Direction.Sign}" : "")}{from} – {to}";

    public static string DateNowW5String(string format) => DateNowW5.ToString(format, CultureInfo.InvariantCulture);

    public static string DateNowString(string format) => DateNow.ToString(format, CultureInfo.CurrentCulture);

    public static string DateNowStringInvariant(string format) => DateNow.ToString(format, CultureInfo.InvariantCulture);

    public static string ConvertToString(long timeStamp, bool isMiller, string format) => ToLocalDateTime(timeStamp, !isMiller).ToString(format, CultureInfo.CurrentCulture);

    /// <summary>As short as it is still clear: the time of today, else the day, and the year only when it was another one.</summary>
    public static string GetFlexibleTime(long timestamp) =>
        OwnDateTime(timestamp, IsOwnToday(timestamp) ? "HH:mm" : ToLocalDateTime(timestamp, second: true).Year == DateNow.Year ? "dd/MM" : "yyyy-MM-dd");

    /// <summary>By the player's own calendar, for what is shown with his own clock.</summary>
    public static bool IsOwnToday(long timestamp) => ToLocalDateTime(timestamp, second: true).Date == DateNow.Date;

    // Countdowns

    /// <summary>The time left until a moment.</summary>
    public static string Timebackward(long timeStamp, bool isMiller = false, bool longTime = false, string? zeroText = null)
    {
        var inMilliseconds = isMiller || timeStamp > TimeStampMileFlag;
        return TimeSpan(timeStamp - GetNowTimeStamp(!inMilliseconds), inMilliseconds, longTime, zeroText);
    }

    public static string TimeSpan(long value, bool isMiller = false, bool longTime = false, string? zeroText = null)
    {
        var seconds = isMiller ? value / 1000 : value;
        var time = Split(longTime ? seconds : InLargestUnit(seconds), Debuger.LogException);
        if (time.Days >= 1)
            return Days(time.Days, " ") + (longTime && time.Hours > 0 ? " " + Hours(time.Hours, "") : "");
        if (time.Hours >= 1)
            return Hours(time.Hours, " ") + (longTime ? " " + Minutes(time.Minutes, "") : "");
        if (time.Minutes >= 1)
            return Minutes(time.Minutes, " ") + (longTime ? " " + Seconds(time.Seconds) : "");
        if (time.Seconds < 1 && !string.IsNullOrEmpty(zeroText))
            return zeroText;
        return (longTime ? Minutes(0, " ") + " " : "") + Seconds(Math.Max(0, time.Seconds));

        static string Minutes(int number, string blank) => Amount(number, Word(number, "n_min", "n_mins"), blank);

        static string Seconds(int number) => Amount(number, Fixed(number, "n_sec", "n_sec", "s", "s"), "");
    }

    /// <summary>The older countdown, with two units at most.</summary>
    public static string TimeBackwardOld(double seconds, bool useLessOne = false, bool useSec = false, string? zeroText = null, bool showDetailDays = false)
    {
        if (!(seconds > 0))
            return useLessOne ? $"< {OldMinutes(1)}" : zeroText ?? "";

        var time = Split(seconds, Log.Error);
        if (time.Days > 98)
            return showDetailDays ? Days(time.Days, " ") : Amount(">99", Word(time.Days, "day", "days"), " ");
        if (time.Days > 0)
            return Days(time.Days, " ") + (time.Hours > 0 ? " " + OldHours(time.Hours) : "");
        if (time.Hours > 0)
            return OldHours(time.Hours) + (time.Minutes > 0 ? " " + OldMinutes(time.Minutes) : "");
        if (time.Minutes > 0)
            return OldMinutes(time.Minutes) + (useSec && time.Seconds > 0 ? " " + Amount(time.Seconds, Fixed(time.Seconds, "n_sec", "n_sec", "Sec", "Sec"), " ") : "");
        return $"< {OldMinutes(1)}";

        static string OldMinutes(int number) => Amount(number, Fixed(number, "n_min", "n_mins", "Min", "Mins"), " ");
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

    /// <summary>For texts with the largest unit alone. What was got for three days a moment ago is still three days, not two: a twenty-fourth of a unit isn't missed.</summary>
    public static long InLargestUnit(long seconds)
    {
        foreach (var unit in (ReadOnlySpan<long>)[3600, 86_400])
            seconds = Math.Max(seconds, (seconds + unit / 24) / unit * unit);
        return seconds;
    }

    /// <summary>Of whole minutes, in hours and days; the hours are left out from a week on.</summary>
    public static string GetOverTimeStr(int min, bool showDaysHrs)
    {
        if (!showDaysHrs)
            min = (int)(InLargestUnit(min * 60L) / 60);
        if (min < 120)
            return (min < 60 ? "< " : "") + OldHours(1);
        if (min < 1440)
            return OldHours(min / 60);
        var (days, hours) = (min / 1440, min / 60 % 24);
        var text = Days(days, " ");
        if (!showDaysHrs || hours == 0)
            return text + " ";
        return days < 7 ? text + Gap(Say("days")) + Amount(hours, Fixed(hours, "hr", "hrs", "Hrs", "Hrs"), " ") : text;
    }

    public static string GetDurationString(double duration, bool hasSeconds)
    {
        var time = Split(duration, Debuger.LogException);
        if (time.Days >= 1)
            return $"{Days(time.Days, " ")} {Hours(time.Hours, " ")}";
        return hasSeconds ? $"{time.Hours:D2}:{time.Minutes:D2}:{time.Seconds:D2}" : $"{time.Hours:D2}:{time.Minutes:D2}";
    }

    /// <summary>Only the largest unit.</summary>
    public static string GetShortDurationString(double duration)
    {
        var time = Split(InLargestUnit((long)duration), Debuger.LogException);
        return time switch
        {
            { Days: >= 1 } => Days(time.Days, ""),
            { Hours: >= 1 } => Hours(time.Hours, ""),
            { Minutes: >= 1 } => ShortMinutes(time.Minutes),
            _ => "<" + ShortMinutes(1),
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
            { Days: >= 1 } => Days(time.Days, "") + (time.Hours > 0 ? Gap(Say("days")) + Hours(time.Hours, "") : ""),
            { Hours: >= 1 } => Hours(time.Hours, "") + (time.Minutes > 0 ? Gap(Word(time.Hours, "hr", "hrs")) + ShortMinutes(time.Minutes) : ""),
            { Minutes: >= 1 } => ShortMinutes(time.Minutes) + (withSeconds && time.Seconds > 0 ? Gap(Say("n_min")) + Amount(time.Seconds, Fixed(time.Seconds, "n_sec", "n_sec", "Sec", "Sec"), "") : ""),
            _ => "<" + ShortMinutes(1),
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

    // Numbers and their units

    /// <summary>In Arabic one and two days are words without a number.</summary>
    public static string Days(int number, string blank) => LocalizationManager.Language == "arabic"
        ? Say("days2", number).Trim(' ', Direction.Sign)
        : Amount(number, Word(number, "day", "days"), blank);

    static string Hours(int number, string blank) => Amount(number, Word(number, "hr", "hrs"), blank);

    static string OldHours(int number) => Amount(number, Fixed(number, "hr", "hrs", "Hr", "Hrs"), " ");

    static string ShortMinutes(int number) => Amount(number, Fixed(number, "n_min", "n_mins", "Min", "Mins"), "");

    /// <summary>The words of the texts bring the narrow space that keeps them away from their number; others get a blank where one is wanted.</summary>
    internal static string Amount(object number, string word, string blank) => string.Create(CultureInfo.InvariantCulture, $"{number}{(BringsSpace(word) ? "" : blank)}{word}");

    /// <summary>What stands between two amounts that are written without a blank.</summary>
    internal static string Gap(string word) => BringsSpace(word) ? " " : "";

    static bool BringsSpace(string word) => word.Length > 0 && char.IsWhiteSpace(word[0]);

    /// <summary>Arabic has a plural for three to ten only, whatever the hundreds.</summary>
    internal static string Word(int number, string one, string many) =>
        Say((LocalizationManager.Language == "arabic" ? number % 100 is >= 3 and <= 10 : number > 1) ? many : one);

    /// <summary>A word that is English where there is no text for it.</summary>
    internal static string Fixed(int number, string one, string many, string englishOne, string englishMany)
    {
        var text = LocalizationManager.GetLocalizationData(number > 1 ? many : one, out var exists);
        return exists ? text : number == 1 ? englishOne : englishMany;
    }
}
