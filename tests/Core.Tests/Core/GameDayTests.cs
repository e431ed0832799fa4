using System.Globalization;

namespace Vorna.Tests;

public sealed class GameDayTests
{
    [Fact]
    public void It_begins_at_five_and_belongs_to_its_week_and_month()
    {
        var five = new DateTimeOffset(2026, 3, 1, 5, 0, 0, TimeSpan.Zero);
        var (sunday, saturday) = (GameDay.Of(five), GameDay.Of(five.AddTicks(-1)));
        Assert.Equal((GameDay.On(2026, 3, 1), GameDay.On(2026, 2, 28)), (sunday, saturday));
        Assert.Equal((five, sunday), (sunday.Start, saturday.Next));
        Assert.Equal((GameDay.On(2026, 2, 23), GameDay.On(2026, 2, 23)), (sunday.Week, sunday.Week.Week));
        Assert.Equal((GameDay.On(2026, 2, 1), sunday, 1), (saturday.Month, saturday.Month.AddMonths(1), sunday.MonthNumber - saturday.MonthNumber));
        Assert.Equal(sunday, GameDay.OfSeconds(five.ToOffset(TimeSpan.FromHours(9)).ToUnixTimeSeconds()));
    }

    /// <summary>By the computer's calendar it would be the year 1404, or 1447.</summary>
    [Theory]
    [InlineData("fa-IR")]
    [InlineData("ar-SA")]
    public void Its_text_is_the_same_on_every_computer(string culture)
    {
        var before = CultureInfo.CurrentCulture;
        try
        {
            CultureInfo.CurrentCulture = new CultureInfo(culture);
            var day = GameDay.On(2026, 12, 24);
            Assert.Equal(("free coins 2026-12-24", "2026-12", day), ($"free coins {day}", $"{day:yyyy-MM}", GameDay.Parse($"{day}")));
        }
        finally
        {
            CultureInfo.CurrentCulture = before;
        }
    }
}
