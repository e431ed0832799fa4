namespace Vorna.Tests;

public class FormatTests
{
    public FormatTests() => TestApp.Start();

    [Theory]
    [InlineData(9_999, "9999", "9999")]
    [InlineData(19_999, "19.9K", "19999")]
    [InlineData(999_999, "999.9K", "1000.00K")]
    [InlineData(1_000_000, "1.0M", "1.00M")]
    [InlineData(1_234_567_890, "1.2B", "9.99M+")]
    [InlineData(-50_000, "-50000", "-50000")]
    public void Amounts_are_short(int amount, string one, string two) => Assert.Equal((one, two), (Util.ToKMString(amount), Util.ToKMStringMax(amount)));

    [Theory]
    [InlineData(30, "1 min", "1 min")]
    [InlineData(61, "1 min 1 s", "1 min")]
    [InlineData(3600, "60 min 0 s", "1 h")]
    [InlineData(3660, "1 h 1 min", "1 h 1 min")]
    [InlineData(90061, "1 day 1 h", "1 day 1 h")]
    public void Durations_are_told_by_their_largest_units(long seconds, string two, string largest) =>
        Assert.Equal((two, largest), (THelper.GetTimeStrig(seconds), THelper.MaxTimeType(seconds, showHours: true, showMins: true)));

    [Theory]
    [InlineData(3 * 86_400 - 5, "3 days")]
    [InlineData(3 * 86_400 - 7_200, "2 days")]
    [InlineData(86_400 - 5, "1 day")]
    [InlineData(2 * 3600 - 5, "2 h")]
    [InlineData(2 * 3600 - 300, "1 h")]
    public void What_was_got_a_moment_ago_is_still_told_as_whole_days(long seconds, string text) =>
        Assert.All([THelper.MaxTimeType(seconds), TimeHelper.GetShortDurationString(seconds), TimeHelper.GetOverTimeStr((int)(seconds / 60), false), TimeHelper.TimeSpan(seconds)],
            told => Assert.Equal(text, told.Replace('\u202F', ' ').Replace('\u00A0', ' ').Trim()));

    [Fact]
    public void Found_words_are_coloured_as_they_stand()
    {
        Assert.Equal("<color=#FF0000>He.l</color>lo Hexllo", Util.HighlightText("He.llo Hexllo", "he.l", SkiaSharp.SKColors.Red));
        Assert.Equal("b<color=#FF0000>a</color>", Util.HighlightText("ba", "A", "red"));
        Assert.Equal("<</>b><color=#FF0000>a</color>", Util.HighlightText("<b>a", "a", "red"));
        Assert.Equal("", Util.HighlightText("a", "a", "no colour"));
    }

    [Fact]
    public void Dates_are_told_as_the_player_counts_his_days()
    {
        Device.Clock = new HandClock(new DateTimeOffset(2026, 5, 1, 22, 0, 1, TimeSpan.Zero)) { Zone = TimeZoneInfo.CreateCustomTimeZone("east", TimeSpan.FromHours(2), "east", "east") };
        var now = TimeHelper.NowTimeStamp;
        Assert.Equal("Today 00:00:01", THelper.GetSmartDateStatus(now));
        Assert.Equal("Yesterday 23:59:59", THelper.GetSmartDateStatus((now - 2) * 1000));
        Assert.Equal("30 Apr", THelper.GetSmartDateStatus(now - 2 * 86_400));
    }

    [Theory]
    [InlineData("failed: 1203 : x", 1203)]
    [InlineData("failed: 12 monkeys", 0)]
    [InlineData("failed:", 0)]
    [InlineData("failed", 0)]
    public void A_failure_carries_its_code(string text, int code) => Assert.Equal(code, Util.CRRoomErrorCode(text));

    [Fact]
    public void A_pause_is_kept_for_each_player()
    {
        var clock = new HandClock(new DateTimeOffset(2026, 5, 1, 12, 0, 0, TimeSpan.Zero));
        Device.Clock = clock;
        Assert.True(THelper.SecondsCD("tip", 10));
        Assert.False(THelper.SecondsCD("tip", 10));
        clock.Now = clock.Now.AddSeconds(11);
        Assert.True(THelper.SecondsCD("tip", 10));
        PlayerPrefsUtil.SetStringWithID("tip", "damaged", "_");
        Assert.True(THelper.SecondsCD("tip", 10));
    }
}
