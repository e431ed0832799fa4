using System.Net;
using System.Net.Sockets;
using System.Xml.Linq;
using Vorna.Engine;
using Vorna.LocalServer;

namespace Vorna.Tests;

/// <summary>The documents that the server sends in place of web pages, and what they can do in the client.</summary>
public class ServerPageTests
{
    static readonly string[] languages = ["en", "ar", "es", "pt"];

    static WebView Page => UIManager.Inst.GetUI<UIH5RulePopUp>()!.GetComponentInChildren<WebView>(true)!;

    static string[] Shown => [.. Page.Node.GetComponentsInChildren<Text>().Select(text => text.Content)];

    static void Tap(string label) => Page.Node.GetComponentsInChildren<Text>().First(text => text.Content == label).GetComponentInParent<IPointerClick>()!.OnPointerClick(new PointerEvent());

    [Fact]
    public void Every_page_can_be_drawn_and_says_everything_in_four_languages()
    {
        TestApp.Start();
        var log = TestApp.ListenToLog();
        var files = new PageFiles(new ServerOptions());
        Assert.NotEmpty(files.All);
        foreach (var address in files.All)
        {
            var source = XElement.Load(Path.Combine(Engine.Templates.Root, "Pages", Path.ChangeExtension(address, ".page").TrimStart('/')));
            foreach (var block in source.DescendantsAndSelf().Where(block => block.Element("en") != null))
                Assert.All(languages, language => Assert.True(Says(block, language) == Says(block, "en"), $"{address} in {language}: {block.Element("en")}"));

            var view = new Node("page", Scene.Current.Root) { SizeDelta = new(924, 1500) }.AddComponent<WebView>();
            Assert.True(view.Draw(files.Read(address, [])!), address);
            TestApp.Run(0.1);
            view.Node.DestroyNow();
        }
        Assert.Equal([], log.Where(entry => entry.Type != LogType.Log).Select(entry => entry.Text));

        static (int, bool) Says(XElement block, string language) => block.Element(language) is { } words ? (words.Attributes().Count(word => word.Value.Length > 0), words.Value.Length > 0) : default;
    }

    [Fact]
    public void Whoever_taps_quickly_to_read_on_goes_on_with_each_tap()
    {
        TestApp.Start();
        var files = new PageFiles(new ServerOptions());
        var page = new Node("page", Scene.Current.Root) { SizeDelta = new(924, 380) }.AddComponent<WebView>();
        page.Draw(files.Read(files.All.First(static address => address.EndsWith("/faq.html", StringComparison.Ordinal)), [])!);
        TestApp.Run(1);
        var (view, sign) = (page.GetComponentInChildren<ScrollView>()!, page.Node.FindBelow("more")!);
        for (var tap = 0; tap < 2; tap++)
        {
            Pointer.Tap(sign.LocalToWorld(sign.Rect.Centre));
            TestApp.Run(0.2);
        }
        TestApp.Run(1);
        Assert.Equal(1.6, view.Offset.Y / view.Viewport.Size.Y, 0.01);
    }

    [Fact]
    public void Every_kind_of_rules_has_its_page()
    {
        TestApp.Start();
        var files = new PageFiles(new ServerOptions());
        Assert.Equal([], Enum.GetValues<H5RuleType>().Where(type => files.Read($"/front/RulePages/{RuleDefine.PageOf(type)}", []) == null));
    }

    [Fact]
    public void Numbers_in_pages_are_those_of_the_games()
    {
        using var client = new TestClient();
        var pages = client.Server.Play((PageFiles files) => files.All.SelectMany(address => languages.Select((_, language) => files.Read(address, new() { ["lang"] = $"{language + 1}" })!)).ToArray());
        Assert.All(pages, static page => Assert.DoesNotContain("{", page));
        Assert.Contains(pages, static page => page.Contains("The first 5 bingos win") && page.Contains("rests for 10 seconds"));
    }

    [Fact]
    public void The_rules_open_at_the_game_and_tell_what_holds_at_the_table()
    {
        using var client = new TestClient();
        UIManager.Inst.ShowUIForms(UIDataMgr.UIH5RulePopUp, new H5RuleInfo(H5RuleType.PelmarRule) { ParamsDict = { ["mode"] = "2", ["noShow"] = "6", ["unblock"] = "1" } });
        TestApp.Until(() => Shown.Contains("Capture once"));
        Assert.DoesNotContain("Two make a blockade", Shown);
        Assert.DoesNotContain("Gank", Shown);

        Tap("Magic");
        Assert.Contains("Rocket", Shown);
        Assert.DoesNotContain("Capture once", Shown);

        Tap("Got it");
        Assert.False(UIManager.Inst.ExistUI(UIDataMgr.UIH5RulePopUp));
    }

    [Fact]
    public void Between_two_pages_nobody_sees_an_empty_one()
    {
        using var client = new TestClient();
        UIManager.Inst.ShowUIForms(UIDataMgr.UIH5RulePopUp, new H5RuleInfo(H5RuleType.PelmarRule));
        TestApp.Until(static () => Page.IsDrawn);
        var before = Shown;
        Page.Load(DeploymentSettings.Current.PageUrl + "/front/Events/gank.html");
        // Its answer can be there already; then the next page stands before them until this frame is over.
        Assert.Empty(before.Except(Shown));
        TestApp.Until(static () => Shown.Contains("Choose a table"));
    }

    [Fact]
    public void A_page_that_does_not_come_can_be_closed_or_asked_for_again()
    {
        using var client = new TestClient();
        client.StopServer();
        using var silent = new TcpListener(IPAddress.Loopback, new Uri(DeploymentSettings.Current.PageUrl).Port);
        silent.Start();
        UIManager.Inst.ShowUIForms(UIDataMgr.UIWebAct, DeploymentSettings.Current.PageUrl + "/front/Events/gank.html");
        var window = UIManager.Inst.GetUI<UIWebAct>()!;
        var close = window.Node.Find("Panel/Close")!;
        Assert.False(close.ActiveSelf);
        silent.Stop();
        // It can also be closed while the page is still on its way, so it is not the sign that nothing came.
        var again = Others();
        TestApp.Until(() => close.ActiveSelf && (again = Others()).Length > 0);

        client.StartServer();
        Assert.Single(again).onClick.Invoke();
        TestApp.Until(() => window.Node.GetComponentsInChildren<Text>().Any(text => text.Content == "Choose a table"));

        Button[] Others() => [.. window.Node.GetComponentsInChildren<Button>().Where(button => button.Node != close)];
    }

    [Theory]
    [InlineData("/front/RulePages/rule.html?lang=1", true)]
    [InlineData(".evil.example/front/rule.html", false)]
    [InlineData("@evil.example/front/rule.html", false)]
    [InlineData("1/front/rule.html", false)]
    public void Only_pages_of_the_own_server_are_drawn(string rest, bool isOwn)
    {
        TestApp.Start();
        DeploymentSettings.Current = new DeploymentSettings().On("127.0.0.1", 1, 2, 3, 4, 808);
        Assert.Equal(isOwn, WebView.IsOwn(DeploymentSettings.Current.PageUrl + rest));
    }

    [Fact]
    public void A_page_can_ask_what_stands_in_the_table_and_nothing_else()
    {
        TestApp.Start();
        var view = new Node("page", Scene.Current.Root) { SizeDelta = new(924, 1500) }.AddComponent<WebView>();
        _ = new PageBridge(view, static () => { });
        PlayerPrefs.SetString(PPDefine.UserLoginInfo, "secret");
        Assert.True(view.Draw("""
            <Page asks="GETINFO destroy">
              <Text text="Level [level], [userInfo]"/>
              <Button text="Keep" ask="setUserStrMem" message="{&quot;key&quot;:&quot;seen&quot;,&quot;value&quot;:&quot;it's \&quot;new\&quot;&quot;}"/>
              <Button text="Harm" ask="setUserStrMem" message="{&quot;key&quot;:&quot;UserLoginInfo&quot;,&quot;value&quot;:&quot;&quot;}"/>
            </Page>
            """));
        Assert.Equal("Level 0, [userInfo]", view.Node.GetComponentsInChildren<Text>().First().Content);
        foreach (var button in view.Node.GetComponentsInChildren<Button>().Where(button => button.Node.GetComponentInChildren<Text>() != null))
            button.onClick.Invoke();
        Assert.Equal("it's \"new\"", PlayerPrefsUtil.GetStringWithID("seen", "", "_"));
        Assert.Equal("secret", PlayerPrefs.GetString(PPDefine.UserLoginInfo));
    }
}
