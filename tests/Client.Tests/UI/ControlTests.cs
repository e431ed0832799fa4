/*
 * Tests buttons, localized texts and pooled nodes by tapping and by letting the test app's time
 * run. Make writes a one-page template into a temporary folder, points Templates.Root at it,
 * checks it for errors and creates it under the scene's root. Tests that need no page work on the
 * scene directly.
 */
using Vorna.Engine;

namespace Vorna.Tests;

public sealed class ControlTests : IDisposable
{
    readonly TemporaryFolder folder = new();

    /// <summary>
    /// The root as TestApp.Start left it, kept because Make redirects Templates.Root to the
    /// temporary folder.
    /// </summary>
    readonly string assets;

    public ControlTests()
    {
        TestApp.Start();
        assets = Templates.Root;
    }

    public void Dispose() => folder.Dispose();

    Node Make(string content)
    {
        folder.Write("Blueprints/Page.blueprint", $"""<Node at="stretch">{content}</Node>""");
        Templates.Root = folder.Path;
        Assert.Empty(Templates.Errors("Blueprints/Page"));
        var page = Templates.Create("Blueprints/Page", Scene.Current.Root)!;
        TestApp.Run(0.1);
        return page;
    }

    [Fact]
    public void A_delayed_button_acts_once()
    {
        var page = Make("""<Button name="b" class="DButton" size="100,100" m_delayTime="0.5"/>""");
        var button = page.GetComponentInChildren<DButton>()!;
        var clicks = 0;
        button.onClick.Add(() => clicks++);
        // All three taps fall within the delay of 0.5 seconds. After 0.4 nothing has happened,
        // after 0.6 there is one click for the three.
        for (var i = 0; i < 3; i++)
            Pointer.Tap(button.Node);
        TestApp.Run(0.4);
        Assert.Equal(0, clicks);
        TestApp.Run(0.2);
        Assert.Equal(1, clicks);
    }

    [Fact]
    public void A_button_that_can_not_be_pressed_still_tells_its_state()
    {
        var page = Make("""<Button name="b" class="DButton" size="100,100"/>""");
        var button = page.GetComponentInChildren<DButton>()!;
        var (clicks, told) = (0, new List<ButtonStateEnum>());
        button.onClick.Add(() => clicks++);
        button.onButtonClick.Add(told.Add);
        button.Interactable = false;
        button.SetButtonState(ButtonStateEnum.Disable);
        // Over the change of state and this tap, onButtonClick hears Disable exactly once, while
        // onClick stays silent.
        Pointer.Tap(button.Node);
        Assert.Equal(0, clicks);
        Assert.Equal([ButtonStateEnum.Disable], told);
    }

    [Fact]
    public void In_a_group_the_others_hear_who_was_chosen()
    {
        var page = Make("""
            <Node name="g"><ButtonGroup/></Node>
            <Button name="a" class="RButton" m_group="g" pos="-200,0" size="100,100"/>
            <Button name="b" class="RButton" m_group="g" pos="200,0" size="100,100"/>
            """);
        var told = new List<string>();
        foreach (var button in page.GetComponentsInChildren<RButton>())
            button.otherClick = () => told.Add(button.Node.Name);
        // The first tap on a tells b, the second tells nobody because a is already chosen, and the
        // tap on b tells a. That leaves b, a.
        foreach (var name in new[] { "a", "a", "b" })
            Pointer.Tap(page.Find(name)!);
        Assert.Equal(["b", "a"], told);
    }

    [Fact]
    public void A_button_can_lock_itself_for_a_while()
    {
        var page = Make("""<Button name="b" size="100,100"><PreventMultipleClicks/></Button>""");
        var clicks = 0;
        page.GetComponentInChildren<Button>()!.onClick.Add(() => clicks++);
        Pointer.Tap(page.Find("b")!);
        // This tap falls into the lock that the first one started. After 1.1 seconds the lock is
        // over, so two of three taps count.
        Pointer.Tap(page.Find("b")!);
        TestApp.Run(1.1);
        Pointer.Tap(page.Find("b")!);
        Assert.Equal(2, clicks);
    }

    [Fact]
    public void Texts_and_the_whole_screen_follow_the_language()
    {
        var page = Make("""<Text name="a" key="cancel"/><Text name="b"><TextLocalization m_Key="travel_auto_close"/></Text>""");
        // The temporary folder holds nothing but the page, so the real assets must be back before
        // texts are looked up.
        Templates.Root = assets;
        var (label, filled) = (page.Find<Text>("a")!, page.Find<Text>("b")!);
        page.Find<TextLocalization>("b")!.SetKey("undo_first_diamond", 5);
        Assert.Equal("Undo for 5 diamonds", filled.Content);

        LanguageManager.Inst.UpdateLanguage(GameLanguageId.Arabic);
        Assert.True(Direction.RightToLeft);
        Assert.Equal("إلغاء", label.Content);
        // The 5 given to SetKey does not outlast a change of language: the placeholder stands open
        // again.
        Assert.Contains("{0", filled.Content);
        LanguageManager.Inst.UpdateLanguage(GameLanguageId.Spanish);
        Assert.False(Direction.RightToLeft);
        Assert.Equal("Cancelar", label.Content);
    }

    [Fact]
    public void Pooled_nodes_come_back_and_rest_after_a_while()
    {
        var template = new Node("Coin", Scene.Current.Root);
        var first = SceneNodeAgent.FetchObject(Scene.Current.Root, template, this)!;
        SceneNodeAgent.ReturnObjects(this);
        // Getting the same node back shows that ReturnObjects returned what this owner had
        // fetched.
        Assert.Same(first, SceneNodeAgent.FetchObject(Scene.Current.Root, template, this));
        SceneNodeAgent.ReturnObject(this, first);
        // A returned node stays active at first and is switched off only later, here within 1.2
        // seconds.
        Assert.True(first.ActiveSelf);
        TestApp.Run(1.2);
        Assert.False(first.ActiveSelf);

        var plain = SceneNodeAgent.Instantiate(Scene.Current.Root, template)!;
        // This node was made without an owner, so releasing it destroys it instead of keeping it
        // for reuse.
        SceneNodePoolManager.Inst.ReleaseObject(plain);
        TestApp.Run(0.1);
        Assert.True(plain.IsDestroyed);
    }
}
