using Vorna.Engine;
using Vorna.LocalServer;

namespace Vorna.Tests;

/// <summary>Somebody closes his laptop on Friday evening, with the game open, and opens it on Monday.</summary>
public sealed class SleepTests : IDisposable
{
    readonly TestClient client = new(start: new DateTimeOffset(2026, 6, 5, 20, 0, 0, TimeSpan.Zero));

    public void Dispose() => client.Dispose();

    static string League => Hand.Text(UIDataMgr.UILeague, "m_time");

    [Fact]
    public void The_league_counts_the_days_of_the_new_week()
    {
        ServerTime.Follow(client);
        TestClient.LogIn();
        client.Server.Play((Accounts accounts) => accounts.AddExperience(PlayerData.Inst.id, 1_000));
        UIManager.Inst.ShowUIForms(UIDataMgr.UILeague);
        TestApp.Until(static () => League.Contains('2'));

        var weekend = TimeSpan.FromHours(60);
        client.Server.Play((ServerClock clock) => clock.Sleep(weekend));
        Scene.Current.SetPaused(true);
        Clock.Advance(weekend.TotalSeconds);
        Scene.Current.SetPaused(false);
        TestApp.Until(static () => League.Contains('6'));
    }

    /// <summary>His computer began the evening with a wrong date, and a minute later it has the right one from the net.</summary>
    [Fact]
    public void What_stands_open_goes_back_with_a_clock_that_was_weeks_ahead()
    {
        ServerTime.Follow(client);
        TestClient.LogIn();
        // By now the hall knows what day it is.
        TestApp.Run(11, 0.25);
        UIManager.Inst.ShowUIForms(UIDataMgr.UIEventPass);
        TestApp.Until(static () => Season.Length > 0);
        var (right, days) = (Season, 0);
        EventManager.Inst.DayBegan += () => days++;
        Leap(33);
        TestApp.Until(() => days > 0 && Season != right);
        Assert.Equal((true, false), (AsksForRanking(), AsksForRanking()));
        TestClient.Settle();
        Leap(-33);
        TestApp.Until(() => days > 1 && Season == right);
        Assert.True(AsksForRanking());

        // Once in a minute, however often he looks.
        static bool AsksForRanking()
        {
            var before = Wiring.Asked;
            MiniGame.BlockElimination.BlockEliminationLogic.Inst.RequestGlobalRank();
            return Wiring.Asked > before;
        }

        void Leap(int by) => client.Server.Play((ServerClock clock) => clock.Sleep(TimeSpan.FromDays(by)));
    }

    static string Season => Hand.Text(UIDataMgr.UIEventPass, "m_seasonID");
}
