namespace Vorna.Tests;

/// <summary>The tab of events.</summary>
public sealed class TabTests : IDisposable
{
    readonly TestClient client = new();

    public TabTests() => TestClient.LogIn();

    public void Dispose() => client.Dispose();

    [Fact]
    public void It_shows_what_is_on_and_leads_there()
    {
        client.PlayGame(hasWon: true);
        UIManager.Inst.ShowUIForms(UIDataMgr.UIMain, MainType.EVENTS);
        Hand.See(UIDataMgr.UIMain, "2022/title");
        TestClient.Settle();
        Hand.Draw("tab");
        foreach (var (entry, window) in new[] { ("2004", UIDataMgr.UIDailyTask), ("2006", UIDataMgr.UILevelReward), ("2022", UIDataMgr.UIDailyBonus_14) })
        {
            Hand.Tap(UIDataMgr.UIMain, entry);
            Hand.See(window, "plate/Title");
            Hand.Tap(window, "Panel/Close");
        }
        Assert.False(Hand.Shows(UIDataMgr.UIMain, "2003"));
        client.AssertNothingFailed();
    }
}
