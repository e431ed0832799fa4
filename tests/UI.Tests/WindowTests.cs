using System.Numerics;
using Vorna.Engine;

namespace Vorna.Tests;

public class WindowTests
{
    static readonly UIData<string?> pageA = new("PageA", "Blueprints/PageA"), pageB = new("PageB", "Blueprints/PageB");
    static readonly UIData<int> popA = new("PopA", "Blueprints/PopA"), popB = new("PopB", "Blueprints/PopB"), popC = new("PopC", "Blueprints/PopC");
    static readonly UIData reverse = new("Back", "Blueprints/Back");

    readonly TemporaryFolder folder = new();

    public WindowTests()
    {
        TestApp.Start();
        (string, string)[] windows =
            [("PageA", nameof(TestPage)), ("PageB", nameof(TestPage)), ("PopA", nameof(TestPopup)), ("PopB", nameof(TestPopup)), ("PopC", nameof(TestPopup)), ("Back", nameof(TestReverse))];
        foreach (var (name, type) in windows)
            folder.Write($"Blueprints/{name}.blueprint", $"""<Window class="{type}" at="stretch"><Node name="Panel"/></Window>""");
        Templates.Root = folder.Path;
    }

    static UIManager Windows => UIManager.Inst;

    [Fact]
    public void Pages_hide_each_other_and_come_back()
    {
        Windows.ShowUIForms(pageA, "first");
        Windows.ShowUIForms(popA, 0);
        Windows.ShowUIForms(pageB, null);
        Assert.False(Windows.ExistUI(pageA));
        Assert.False(Windows.ExistUI(popA));
        Assert.True(Windows.ExistUIInScene(pageA));
        Assert.Equal("PageB", Windows.CurrentUI);

        Windows.CloseUIForms(pageB);
        Assert.True(Windows.ExistUI(pageA));
        Assert.False(Windows.ExistUI(popA));
        Assert.Equal("PageA", Windows.CurrentUI);
        Assert.Equal(["first"], ((TestPage)Windows.GetUI(pageA)!).Shown);
    }

    [Fact]
    public void A_part_of_a_window_comes_and_goes_slowly_and_can_come_back_on_its_way_out()
    {
        var part = new Node("Part", Scene.Current.Root);
        part.SetActive(false);
        for (var time = 0; time < 2; time++)
        {
            WindowMotion.Show(part, true, part);
            Assert.Equal(0, Alpha());
            TestApp.Run(0.4);
            Assert.Equal((1, 1), (Alpha(), part.Scale.X));
            WindowMotion.Show(part, false);
            TestApp.Run(0.08);
            Assert.False(WindowMotion.IsShown(part));
            Assert.InRange(Alpha(), 0.1f, 0.9f);
            WindowMotion.Show(part, true);
            Assert.InRange(Alpha(), 0.1f, 0.9f);
            TestApp.Run(0.4);
            Assert.Equal(1, Alpha());
            WindowMotion.Show(part, false);
            TestApp.Run(0.4);
            Assert.False(part.ActiveSelf);
        }

        float Alpha() => part.GetComponent<AlphaGroup>()!.Alpha;
    }

    [Fact]
    public void What_is_switched_on_while_it_leaves_stays()
    {
        var (part, sheet) = (new Node("Part", Scene.Current.Root), new Node("Sheet", Scene.Current.Root) { SizeDelta = new Vector2(100, 100) });
        WindowMotion.Show(part, false);
        WindowMotion.Lower(sheet);
        TestApp.Run(0.08);
        part.SetActive(true);
        sheet.SetActive(true);
        TestApp.Run(0.4);
        Assert.Equal((true, 1), (WindowMotion.IsShown(part), part.GetComponent<AlphaGroup>()!.Alpha));
        Assert.Equal((true, Vector2.Zero), (WindowMotion.IsShown(sheet), sheet.AnchoredPosition));
    }

    [Fact]
    public void What_fades_in_is_whole_in_the_end_also_when_it_is_moved_meanwhile()
    {
        var part = new Node("Part", Scene.Current.Root);
        part.SetActive(false);
        WindowMotion.Show(part, true);
        part.KillTweens();
        part.MoveTo(new Vector2(100, 0), 0.1f);
        TestApp.Run(0.4);
        var shown = part.GetComponent<AlphaGroup>()!;
        Assert.Equal((1, 100), (shown.Alpha, part.AnchoredPosition.X));
        WindowMotion.Show(part, false);
        shown.Alpha = 0.5f;
        TestApp.Run(0.4);
        Assert.Equal(0.5f, shown.Alpha);
    }

    [Theory]
    [InlineData(100)]
    [InlineData(500)]
    public void A_box_that_is_seen_becomes_higher_or_lower_slowly(float height)
    {
        var box = new Node("Box", Scene.Current.Root);
        box.AddComponent<VBox>();
        var fitter = box.AddComponent<Fitter>();
        (fitter.Height, fitter.Glides) = (true, true);
        var row = new Node("Row", box) { SizeDelta = new Vector2(100, 300) };
        TestApp.Run(0.5);
        Assert.Equal(300, box.Size.Y);
        row.SizeDelta = new Vector2(100, height);
        TestApp.Run(0.05);
        Assert.InRange(box.Size.Y, 101, 499);
        Assert.Equal(box.WorldCorners()[1].Y, row.WorldCorners()[1].Y, 0.1f);
        box.KillTweens();
        TestApp.Run(0.3);
        Assert.Equal(height, box.Size.Y);
    }

    [Fact]
    public void A_page_asks_when_it_is_seen_and_whenever_it_can_be_out_of_date()
    {
        Windows.ShowUIForms(pageA, "first");
        var page = (TestPage)Windows.GetUI(pageA)!;
        Assert.Equal(1, Asked());
        EventManager.Inst.DayBegan.Invoke();
        EventManager.Inst.LineIsBack.Invoke();
        Assert.Equal(2, Asked());
        Windows.ShowUIForms(pageB, null);
        EventManager.Inst.DayBegan.Invoke();
        Assert.Equal(2, Asked());
        Windows.CloseUIForms(pageB);
        Assert.Equal(3, Asked());
        Windows.ShowUIForms(pageA, "second");
        Assert.Equal(4, Asked());

        int Asked()
        {
            TestApp.Run(0.1);
            return page.Questions;
        }
    }

    [Fact]
    public void A_page_appended_behind_opens_when_the_current_one_closes()
    {
        Windows.ShowUIForms(pageA, null);
        Windows.AppendBasicUI(pageB.With("later"));
        Windows.CloseUIForms(pageA);
        Assert.Equal(["later"], ((TestPage)Windows.GetUI(pageB)!).Shown);
    }

    [Fact]
    public void The_dark_sheet_lies_right_below_the_topmost_box_that_wants_it()
    {
        Windows.ShowUIForms(pageA, null);
        Assert.Null(Sheet());
        Windows.ShowUIForms(popA, 0);
        Windows.ShowUIForms(popB.With(0), () => Windows.Layer(UIFormType.Normal).Children[^1].GetComponent<BaseUI>()!.CurrentUIType.UIForm_LucencyType = UIFormLucenyType.None);
        Assert.Equal(["Mask", "PopA", "PopB"], Windows.Layer(UIFormType.PopUp).Children.Where(node => node.ActiveSelf).Select(node => node.Name));
        TestApp.Run(0.5);
        Assert.Equal(0xB8, Sheet()!.Color.Alpha);

        Windows.CloseUIForms(popA);
        Windows.CloseUIForms(popB);
        TestApp.Run(0.5);
        Assert.Null(Sheet());
    }

    [Fact]
    public void A_box_grows_dark_slowly_below_another_one_and_the_page_behind_both_stays_as_it_was()
    {
        Windows.ShowUIForms(popA, 0);
        TestApp.Run(0.5);
        Windows.ShowUIForms(popB.With(0));
        TestApp.Run(0.05);
        var sheets = Windows.Layer(UIFormType.PopUp).Children.Where(node => node.ActiveSelf).ToArray();
        Assert.Equal(["Mask", "PopA", "Mask", "PopB"], sheets.Select(node => node.Name));
        var (behind, between) = (sheets[0].GetComponent<Image>()!.Alpha, sheets[2].GetComponent<Image>()!.Alpha);
        Assert.InRange(between, 0.01f, 0.6f);
        Assert.Equal(1 - 0.72f, (1 - behind) * (1 - between), 0.01f);

        TestApp.Run(0.5);
        Assert.Equal(["PopA", "Mask", "PopB"], Windows.Layer(UIFormType.PopUp).Children.Where(node => node.ActiveSelf).Select(node => node.Name));
    }

    [Theory]
    [InlineData(0)]
    [InlineData(0.05)]
    [InlineData(0.12)]
    public void Nothing_grows_bright_behind_a_box_that_follows_another_one_at_once(double pause)
    {
        Windows.ShowUIForms(popA, 0);
        Windows.ShowUIForms(popB, 0);
        TestApp.Run(0.5);
        Windows.CloseUIForms(popB);
        TestApp.Run(pause);
        Windows.ShowUIForms(popC, 0);
        for (var time = 0; time < 10; time++)
        {
            var sheets = Windows.Layer(UIFormType.PopUp).Children.Where(static node => node is { ActiveSelf: true, Name: "Mask" });
            var light = sheets.Aggregate(1f, static (light, sheet) => light * (1 - sheet.GetComponent<Image>()!.Alpha));
            Assert.Equal(1 - 0.72f, light, 0.01f);
            TestApp.Run(0.02);
        }
    }

    static Image? Sheet() => Scene.Find("Mask")?.GetComponent<Image>();

    [Theory]
    [InlineData("comes over it", true)]
    [InlineData("pushes it back", true)]
    [InlineData("is opened with Enter", false)]
    public void The_field_that_had_the_keyboard_gets_it_back_from_what(string other, bool isBack)
    {
        UIOpening open = other == "pushes it back" ? reverse : popB.With(0);
        Windows.ShowUIForms(popA, 0);
        var field = new Node("field", Windows.GetUI(popA)!.Node).AddComponent<InputField>();
        field.onSubmit.Add(_ => Windows.ShowUIForms(open));
        field.Focus();
        Keys.Type("12");
        if (isBack)
            Windows.ShowUIForms(open);
        else
            Keys.Press("Return");
        TestApp.Run(1);
        Pointer.Select(null);
        Windows.CloseUIForms(open.Data);
        TestApp.Run(1);
        Keys.Type("34");
        Assert.Equal(isBack ? "1234" : "12", field.Content);
    }

    [Fact]
    public void A_reverse_box_pushes_the_topmost_one_back_until_it_closes()
    {
        Windows.ShowUIForms(popA, 0);
        Windows.ShowUIForms(reverse);
        Assert.False(Windows.ExistUI(popA));
        Windows.CloseUIForms(reverse);
        Assert.True(Windows.ExistUI(popA));
        TestApp.Run(1);
        Assert.True(Windows.GetUI(popA)!.Node.ActiveInHierarchy);
    }

    [Fact]
    public void A_box_that_is_asked_for_again_while_it_leaves_is_shown()
    {
        var closed = 0;
        Windows.ShowUIForms(popA, 1);
        Windows.CloseUIForms(popA, () => closed++);
        TestApp.Run(0.05);
        Windows.ShowUIForms(popA, 2);
        Assert.Equal(1, closed);
        TestApp.Run(1);
        var box = (TestPopup)Windows.GetUI(popA)!;
        Assert.True(box.Node.ActiveInHierarchy);
        Assert.Equal(1, box.Node.Find("Panel")!.GetComponent<AlphaGroup>()!.Alpha);
        Assert.Equal([1, 2], box.Shown);
    }

    [Fact]
    public void A_failing_hook_leaves_no_dark_sheet_behind()
    {
        var log = TestApp.ListenToLog();
        UIData? told = null;
        EventManager.AddEvent<UIData>(EventEnum.AnyUIClose, this, data => told = data);
        Windows.ShowUIForms(popA, 0);
        ((TestPopup)Windows.GetUI(popA)!).Failing = true;
        Windows.CloseUIForms(popA);
        TestApp.Run(0.5);
        Assert.Null(Sheet());
        Assert.Same(popA, told);
        Assert.Contains(log, line => line.Text.Contains("PopA"));
    }

    [Fact]
    public void Messages_reach_the_shown_window_of_their_name_only()
    {
        Windows.ShowUIForms(popA, 0);
        Windows.ShowUIForms(popB, 0);
        popA.Tell(TestPopup.Word, "hello");
        Windows.CloseUIForms(popA, null, false);
        popA.Tell(TestPopup.Word, "nobody");
        Windows.ShowUIForms(popA, 0);
        Assert.Equal(["hello"], ((TestPopup)Windows.GetUI(popA)!).Messages);
        Assert.Empty(((TestPopup)Windows.GetUI(popB)!).Messages);
    }

    [Fact]
    public void A_hidden_window_hears_no_events_and_a_shown_one_each_once()
    {
        Windows.ShowUIForms(popA, 0);
        var box = (TestPopup)Windows.GetUI(popA)!;
        EventManager.Invoke(TestPopup.News, "first");
        Windows.CloseUIForms(popA, null, false);
        EventManager.Invoke(TestPopup.News, "hidden");
        Windows.ShowUIForms(popA, 0);
        EventManager.Invoke(TestPopup.News, "again");
        Assert.Equal(["first", "again"], box.Heard);
    }

    [Fact]
    public void Windows_are_destroyed_one_by_one_by_flag_or_all()
    {
        var dependent = new UIData("PopB", "Blueprints/PopB", "Room");
        Windows.ShowUIForms(popA, 0);
        Windows.ShowUIForms(dependent);
        Windows.DestroyFlags("Room");
        Assert.False(Windows.ExistUIInScene(dependent));
        Assert.True(Windows.ExistUI(popA));

        Windows.DestoryUIForms(popA);
        TestApp.Run(0.5);
        Assert.False(Windows.ExistUIInScene(popA));

        Windows.ShowUIForms(pageA, null);
        Windows.DestroyAll(true, false);
        Assert.False(Windows.ExistUIInScene(pageA));
        Assert.Null(Windows.CurrentUI);
    }

    [Fact]
    public void A_box_that_closes_by_itself_counts_down_and_answers_once()
    {
        folder.Write("Blueprints/Auto.blueprint", """<Window class="TestAutoClose" at="stretch"><Node name="Panel"><Text name="txtCountdown" active="false"/></Node></Window>""");
        Templates.Root = folder.Path;
        var data = new UIData("Auto", "Blueprints/Auto");
        var answers = 0;
        Windows.ShowUIForms(data);
        var box = (TestAutoClose)Windows.GetUI(data)!;
        box.ShowAutoClose(2.7f, () => answers++);
        Assert.True(Windows.HasAutoClosePop);
        TestApp.Run(2.6);
        Assert.Equal([3, 2, 1], box.Told);
        Assert.Equal(0, answers);
        TestApp.Run(0.2);
        Assert.Equal((1, false), (answers, Windows.ExistUI(data)));
        TestApp.Run(3);
        Assert.Equal(1, answers);
    }

    [Fact]
    public void Orders_hold_across_the_branches_of_a_window_and_not_beyond_it()
    {
        folder.Write("Blueprints/Depth.blueprint", """
            <Window class="TestPage" size="100,100">
              <Node name="branch"><Image name="front" size="100,100" touch="true"><UIDepth order="2"/></Image><Image name="a" size="100,100" touch="true"/></Node>
              <Image name="middle" size="100,100" touch="true"><UIDepth order="1"/></Image><Image name="b" size="100,100" touch="true"/><Image name="behind" size="100,100" touch="true"><UIDepth order="-1"/></Image>
            </Window>
            """);
        Templates.Root = folder.Path;
        var parts = Templates.Create("Blueprints/Depth", Scene.Current.Root)!;
        var next = new Node("next", Scene.Current.Root) { SizeDelta = new Vector2(100, 100) }.AddComponent<Image>();
        string[] Order() => [.. Pointer.Under(Vector2.Zero).Select(part => part.Name)];
        Assert.Equal(["next", "front", "middle", "b", "a", "behind"], Order());
        var front = parts.FindBelow("front")!.GetComponent<UIDepth>()!;
        front.Reset();
        Assert.Equal(["next", "middle", "b", "a", "front", "behind"], Order());
        front.Recover();
        next.Touchable = false;
        Assert.Equal(["front", "middle", "b", "a", "behind"], Order());
    }
}

public class TestAutoClose : BaseAutoClosePopup
{
    public List<int> Told { get; } = [];

    protected override string GetCountdownText()
    {
        Told.Add((int)MathF.Round(RemainTime));
        return "";
    }
}

public class TestPage : MainUIBase, IOpensWith<string?>
{
    public List<object?> Shown { get; } = [];

    public int Questions { get; private set; }

    protected override void Ask() => Questions++;

    public void Display(string? arg) => Shown.Add(arg);
}

public class TestPopup : PopupUIBase, IOpensWith<int>
{
    public const string News = "test_news";

    public List<string> Heard { get; } = [];

    public List<object?> Shown { get; } = [];

    public static readonly UIMessage<string> Word = new();

    public List<string> Messages { get; } = [];

    public bool Failing { get; set; }

    public void Display(int arg) => Shown.Add(arg);

    protected override void RegisterEvents()
    {
        Hear<string>(News, Heard.Add);
        Hear(Word, Messages.Add);
    }

    protected override void BeforeClose()
    {
        if (Failing)
            throw new InvalidOperationException("no");
    }
}

public class TestReverse : PopupUIBase
{
    public override void SetBasicInfo() => CurrentUIType.Set(UIFormType.PopUp, UIFormShowMode.Reverse, UIFormLucenyType.ImPenetrable);
}
