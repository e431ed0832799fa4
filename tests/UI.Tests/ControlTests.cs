using SkiaSharp;
using Vorna.Engine;

namespace Vorna.Tests;

public sealed class ControlTests : IDisposable
{
    readonly OwnTemplates pages = new();

    public void Dispose() => pages.Dispose();

    Node Make(string content) => pages.Make(content);

    [Fact]
    public void A_delayed_button_acts_once()
    {
        var page = Make("""<Button name="b" class="DButton" size="100,100" m_delayTime="0.5"/>""");
        var button = page.GetComponentInChildren<DButton>()!;
        var clicks = 0;
        button.onClick.Add(() => clicks++);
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
        Pointer.Tap(page.Find("b")!);
        TestApp.Run(1.1);
        Pointer.Tap(page.Find("b")!);
        Assert.Equal(2, clicks);
    }

    [Fact]
    public void Texts_and_the_whole_screen_follow_the_language()
    {
        var page = Make("""<Text name="a" key="cancel"/><Text name="b"><TextLocalization m_Key="travel_auto_close"/></Text>""");
        var (label, filled) = (page.Find<Text>("a")!, page.Find<Text>("b")!);
        page.Find<TextLocalization>("b")!.SetKey("undo_first_diamond", 5);
        Assert.Equal("Undo for 5 diamonds", filled.Content);

        LanguageManager.Inst.UpdateLanguage(GameLanguageId.Arabic);
        Assert.True(Direction.RightToLeft);
        Assert.Equal("إلغاء", label.Content);
        Assert.Contains("{0", filled.Content);
        LanguageManager.Inst.UpdateLanguage(GameLanguageId.Spanish);
        Assert.False(Direction.RightToLeft);
        Assert.Equal("Cancelar", label.Content);
    }

    [Fact]
    public void A_toggle_colours_and_shows_what_belongs_to_its_value()
    {
        var page = Make("""
            <Toggle name="t" class="DToggle" size="100,100" useColor="true" enableColor="#FF0000" disableColor="#0000FF" useOutLine="true" enableOutLineColor="#00FF00"
              text="label" enableObjects="yes" inverseObjects="no"/>
            <Text name="label" text="a" pos="300,0"/><Node name="yes"/><Node name="no"/>
            """);
        var label = page.Find<Text>("label")!;
        Assert.Equal((SKColors.Blue, false, true), (label.Color, page.Find("yes")!.ActiveSelf, page.Find("no")!.ActiveSelf));
        Pointer.Tap(page.Find("t")!);
        Assert.Equal((SKColors.Red, true, false), (label.Color, page.Find("yes")!.ActiveSelf, page.Find("no")!.ActiveSelf));
        Assert.Equal(new SKColor(0, 255, 0), label.OutlineColor);
    }

    [Fact]
    public void A_button_shows_whether_it_can_be_pressed()
    {
        var page = Make("""
            <Button name="b" class="DButton" size="100,100" useActive="true" disableTargets="lock" buttonText="label">
              <TextTransition normalColor="#FF0000" disabledColor="#0000FF"/>
              <Text name="label" text="a"/><Node name="lock"/>
            </Button>
            """);
        var button = page.GetComponentInChildren<DButton>()!;
        var label = button.Node.Find<Text>("label")!;
        Assert.Equal((SKColors.Red, false), (label.Color, button.Node.Find("lock")!.ActiveSelf));
        button.Interactable = false;
        Assert.Equal((SKColors.Blue, true), (label.Color, button.Node.Find("lock")!.ActiveSelf));
    }

    [Fact]
    public void A_panel_that_is_shown_again_is_clean()
    {
        var page = Make("""
            <Node name="panel">
              <ResetOnEnable><SceneNodeSave sceneNode="hint" active="true"/><TextSave text="title" data="Hello"/><InputFieldSave inputField="name"/><ToggleSave toggle="box" isOn="true"/></ResetOnEnable>
              <Node name="hint"/><Text name="title"/><Input name="name" size="200,60"/><Toggle name="box" size="60,60"/>
            </Node>
            """);
        var panel = page.Find("panel")!;
        panel.Find("hint")!.SetActive(false);
        panel.Find<Text>("title")!.Content = "Bye";
        panel.Find<InputField>("name")!.Content = "Ana";
        panel.Find<Toggle>("box")!.IsOn = false;
        panel.SetActive(false);
        panel.SetActive(true);
        Assert.Equal((true, "Hello", "", true), (panel.Find("hint")!.ActiveSelf, panel.Find<Text>("title")!.Content, panel.Find<InputField>("name")!.Content, panel.Find<Toggle>("box")!.IsOn));
    }
}
