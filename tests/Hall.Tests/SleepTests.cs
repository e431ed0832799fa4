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
}
