using Vorna.LocalServer;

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

    [Fact]
    public void A_full_piggy_bank_marks_the_way_to_the_events_where_it_stands_and_not_to_the_shop()
    {
        client.PlayGame();
        UIManager.Inst.ShowUIForms(UIDataMgr.UIMain, MainType.BATTLE);
        Hand.See(UIDataMgr.UINavBar, "events");
        client.Server.Play((Database database) => database.Execute($"INSERT OR REPLACE INTO piggy_banks VALUES ({PlayerData.Inst.id}, 1, 20000)"));
        PiggyBankLogic.Inst.RequestPiggyBank(null);
        TestApp.Until(static () => RedDotManager.Inst.Check(RedDotType.PiggyBank).AreThere && StoreLogic.Inst.Packs.FreeAvailable);
        StoreLogic.Inst.RequestDailyDraw(StoreLogic.Inst.Packs.Value!.Find(static pack => pack is { type: 1, spentType: 1 })!.configId);
        Hand.Tap(UIDataMgr.UIGetObject, "btn_close");
        Hand.See(UIDataMgr.UINavBar, "events/dot/dot");
        Assert.False(Hand.Shows(UIDataMgr.UINavBar, "shop/dot/dot"));
    }
}
