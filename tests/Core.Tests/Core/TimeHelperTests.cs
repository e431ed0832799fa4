using Vorna.Engine;

namespace Vorna.Tests;

public class TimeHelperTests
{
    readonly HandClock clock = new(new DateTimeOffset(2024, 3, 5, 12, 0, 0, 900, TimeSpan.Zero));

    public TimeHelperTests()
    {
        TestApp.Start();
        Device.Clock = clock;
        Templates.Root = Device.PersistentDataPath; // no texts: units read as their keys
    }

    [Fact]
    public void The_servers_clock_is_the_devices_until_it_is_synchronised_and_then_goes_on_with_it()
    {
        var device = clock.Now.ToUnixTimeMilliseconds();
        Assert.Equal(device / 1000, TimeHelper.ServerSeconds);

        var synced = 0;
        EventManager.AddEvent("on_time_sync", this, () => synced++);
        TimeHelper.SyncServerTime(device + 1500);
        clock.Now += TimeSpan.FromSeconds(10);

        Assert.Equal(1, synced);
        Assert.Equal(device + 11_500, TimeHelper.ServerMilliseconds);
        Assert.Equal(TimeHelper.ServerMilliseconds / 1000 - 1, TimeHelper.ServerSeconds);
        Assert.Equal(0.6f, TimeHelper.TimeSecondDValue, 3);
    }

    [Theory]
    [InlineData(-1_700)]
    [InlineData(-300)]
    [InlineData(800)]
    public void The_servers_clock_is_never_ahead_of_the_server(int offset)
    {
        TimeHelper.SyncServerTime(Server());
        for (var passed = 0; passed < 10; passed++, clock.Now += TimeSpan.FromMilliseconds(130))
        {
            Assert.Equal(Server(), TimeHelper.ServerMilliseconds);
            Assert.InRange(TimeHelper.ServerSeconds, Server() / 1000 - 1, Server() / 1000);
        }
        Device.Clock = new SetTime(clock, TimeSpan.FromSeconds(20));
        Assert.Equal(Server(), TimeHelper.ServerMilliseconds);
        Assert.InRange(TimeHelper.ServerSeconds, Server() / 1000 - 1, Server() / 1000);

        long Server() => clock.Now.ToUnixTimeMilliseconds() + offset;
    }

    [Fact]
    public void The_services_day_begins_at_five_in_the_morning()
    {
        var five = new DateTimeOffset(2024, 3, 5, 5, 0, 0, TimeSpan.Zero).ToUnixTimeSeconds();
        Assert.Equal(five, TimeHelper.ConvertToNextDayStartTimestamp(five - 1));
        Assert.Equal(five + 86400, TimeHelper.ConvertToNextDayStartTimestamp(five));
        Assert.Equal("2024-03-04", TimeHelper.WestFiveDateTime(five - 1, "yyyy-MM-dd"));
        Assert.Equal(clock.Now.UtcDateTime, TimeHelper.ToLocalDateTime(long.MaxValue, second: true));
    }

    /// <summary>A day of the game ends at five UTC: there in the morning, at noon or in the evening of the one before.</summary>
    [Theory]
    [InlineData("Europe/Berlin", 9)]
    [InlineData("Asia/Tokyo", 10)]
    [InlineData("America/Los_Angeles", 9)]
    public void What_closes_in_the_morning_had_its_last_day_before(string zone, int day)
    {
        clock.Zone = TimeZoneInfo.FindSystemTimeZoneById(zone);
        Assert.Equal(new DateTime(2024, 6, day), TimeHelper.LastDayBefore(new DateTimeOffset(2024, 6, 10, 5, 0, 0, TimeSpan.Zero).ToUnixTimeSeconds(), second: true));
    }

    [Fact]
    public void The_hour_that_is_left_out_in_spring_is_a_time_like_others()
    {
        clock.Zone = TimeZoneInfo.FindSystemTimeZoneById("Europe/Berlin");
        var leftOut = new DateTime(2024, 3, 31, 2, 30, 0);
        Assert.Equal(new DateTimeOffset(2024, 3, 31, 1, 30, 0, TimeSpan.Zero).ToUnixTimeSeconds(), TimeHelper.ToUnixTimeStamp(leftOut, second: true));
        Assert.Equal(leftOut.AddDays(1), TimeHelper.ToLocalDateTime(TimeHelper.ToUnixTimeStamp(leftOut.AddDays(1), second: false), second: false));
    }

    [Theory]
    [InlineData(90_061, true, "", "1 day 1hr")]
    [InlineData(3_600, true, "", "1 hr 0n_min")]
    [InlineData(3_600, false, "", "1 hr")]
    [InlineData(125, true, "", "2 n_mins 5s")]
    [InlineData(0, false, "over", "over")]
    [InlineData(0, true, "", "0 n_min 0s")]
    [InlineData(-5, false, "", "0s")]
    [InlineData(200_000, true, "", "2 days 7hrs")]
    public void Durations_show_their_largest_units(long seconds, bool longTime, string zero, string expected) =>
        Assert.Equal(expected, TimeHelper.TimeSpan(seconds, false, longTime, zero));

    [Fact]
    public void The_other_texts_keep_their_own_forms()
    {
        Assert.Equal("< 1 Min", TimeHelper.TimeBackwardOld(59, useLessOne: true));
        Assert.Equal("1 Min 30 Sec", TimeHelper.TimeBackwardOld(90, useSec: true));
        Assert.Equal(">99 days", TimeHelper.TimeBackwardOld(100 * 86400));
        Assert.Equal("01:01:01", TimeHelper.ConvertToTimeSpan(3661));
        Assert.Equal("01:01", TimeHelper.ConvertToTimeSpan(61));
        Assert.Equal("00:01:01", TimeHelper.ConvertToTimeSpan(61, showHor: true));
        Assert.Equal("none", TimeHelper.ConvertToTimeSpan(0, "none"));
        Assert.Equal("< 1 Hr", TimeHelper.GetOverTimeStr(59, true));
        Assert.Equal("1 day1 Hrs", TimeHelper.GetOverTimeStr(1500, true));
        Assert.Equal("1 day ", TimeHelper.GetOverTimeStr(1440, true));
        Assert.Equal("7 days", TimeHelper.GetOverTimeStr(10_200, true));
        Assert.Equal("<1Min", TimeHelper.GetShortDurationString(59));
        Assert.Equal("1Min", TimeHelper.GetShortDurationString(60));
        Assert.Equal("127:07", TimeHelper.GetMinuteDurationString(7627));
        Assert.Equal("1Min5Sec", TimeHelper.GetMediumDurationString(65));
        Assert.Equal("2days1hr", TimeHelper.FormattedDurationString(2 * 86400 + 3600));
    }

    [Theory]
    [InlineData(1, "5 days 3 h", "3 h 2 min", "11 days", "< 1 min")]
    [InlineData(2, "5 أيام 3 س", "3 س 2 د", "11 يومًا", "< 1 د")]
    [InlineData(3, "5 días 3 h", "3 h 2 min", "11 días", "< 1 min")]
    public void In_each_language_all_forms_share_their_words(int language, string daysAndHours, string hoursAndMinutes, string days, string less)
    {
        TestApp.Start();
        PlayerPrefs.SetInt("UserLanguage", language);
        LanguageManager.Inst.Dummy();

        const int Hours = 3 * 3600 + 120, Days = 5 * 86400 + Hours;
        Assert.All([TimeHelper.TimeSpan(Days, longTime: true), TimeHelper.TimeBackwardOld(Days), TimeHelper.GetDurationString(Days, false), TimeHelper.FormattedDurationString(Days), KestroHelper.ConvertDaysFromHours(123)],
            text => Assert.Equal(daysAndHours, Seen(text)));
        Assert.All([TimeHelper.TimeSpan(Hours, longTime: true), TimeHelper.TimeBackwardOld(Hours), TimeHelper.FormattedDurationString(Hours)], text => Assert.Equal(hoursAndMinutes, Seen(text)));
        Assert.All([TimeHelper.GetShortDurationString(11 * 86400), LocalizationHelper.ToDayText(11)], text => Assert.Equal(days, Seen(text)));
        Assert.Equal(less, Seen(TimeHelper.TimeBackwardOld(20)));

        static string Seen(string text) => text.Replace('\u202F', ' ').Replace('\u00A0', ' ');
    }
}
