using Vorna.Engine;

namespace Vorna.Tests;

/// <summary>The pages of events, and what they may ask of the game.</summary>
public sealed class PageTests : IDisposable
{
    readonly TestClient client = new();

    public PageTests() => TestClient.LogInAfterFirstGame();

    public void Dispose() => client.Dispose();

    static WebView Page => UIManager.Inst.GetUI<UIWebAct>()!.GetComponentInChildren<WebView>(true)!;

    static bool Shows(string words) => Page.Node.GetComponentsInChildren<Text>().Any(text => text.Content.Contains(words));

    static void Open(string page)
    {
        UIManager.Inst.ShowUIForms(UIDataMgr.UIWebAct, $"{DeploymentSettings.Current.PageUrl}/front/Events/{page}.html");
        Hand.See(UIDataMgr.UIWebAct, "foot");
    }

    static void Press() => Pointer.Tap(Hand.Part(UIDataMgr.UIWebAct, "foot")!.GetComponentInChildren<Button>()!.Node);

    [Fact]
    public void The_cup_shows_his_balance_and_leads_to_a_table()
    {
        Open("cup");
        Assert.True(Shows($"{PlayerData.Inst.gold:N0}"));
        Press();
        TestApp.Until(static () => !UIManager.Inst.ExistUI(UIDataMgr.UIWebAct));
        Hand.Draw("cup-led-to");
        client.AssertNothingFailed();
    }

    [Fact]
    public void The_basket_is_sold_once_a_week()
    {
        client.LinkPhone();
        TestApp.Until(static () => IAPTools.Inst.IsInitialized);
        TestApp.Until(static () => IsOn(2101));
        Open("basket");
        TestApp.Until(static () => Shows("1.99"));
        Assert.True(Shows("5,000"));
        var coins = client.CoinsOf(PlayerData.Inst.id);
        Press();
        TestApp.Until(static () => Hand.Text(UIDataMgr.UICashier, "left").Contains('$'));
        Hand.Tap(UIDataMgr.UICashier, "buy");
        TestApp.Until(() => client.CoinsOf(PlayerData.Inst.id) >= coins + 5000);
        TestClient.Settle();
        Hand.Draw("basket-bought");
        Keys.Press("Escape");
        TestApp.Until(static () => !IsOn(2101));
        client.AssertNothingFailed();
    }

    /// <summary>Whether an event stands in the tab.</summary>
    static bool IsOn(int number) => ActivityLogic.Inst.LogicData.GetActiveEvents()?.Exists(shown => shown.id == number) == true;

    [Fact]
    public void Pages_keep_words_of_their_own_and_see_none_of_the_game()
    {
        Open("cup");
        var bridge = new PageBridge(Page, static () => { });
        Ask("setIntMem", ("key", "cup_visits"), ("value", "12"));
        Assert.Equal(12, PlayerPrefs.GetInt("cup_visits"));
        PlayerPrefs.SetString(PPDefine.UserLoginInfo, "secret");
        Ask("setStrMem", ("key", PPDefine.UserLoginInfo), ("value", "theirs"));
        Ask("deleteMemKey", ("key", PPDefine.UserLoginInfo));
        Assert.Equal("secret", PlayerPrefs.GetString(PPDefine.UserLoginInfo));
        Ask("openUI", ("uiName", nameof(UIDataMgr.UICashier)));
        Ask("openNativeBrowser", ("url", "file:///etc/passwd"));
        Ask("encrptyMsg", ("cmd", "4000"), ("data", "no"));
        Assert.False(UIManager.Inst.ExistUI(UIDataMgr.UICashier));

        void Ask(string path, params (string Name, string Value)[] words) => bridge.Actions[path](new PageMessage(path, words.ToDictionary(static word => word.Name, static word => word.Value)));
    }
}
