using System.Numerics;
using Vorna.Engine;

namespace Vorna.Tests;

/// <summary>Pages of a test: words, in whatever list stands in <see cref="Words"/>.</summary>
public sealed class WordPages : BasePageView<string>
{
    public List<string>? Words { get; set; }

    public int Released { get; private set; }

    public string Seen => list![CaculateRealIndex(index)];

    public int RealOf(int index) => CaculateRealIndex(index);

    protected override List<string>? GetActiveList() => Words;

    protected override void OnReleaseOldList(List<string>? oldList) => Released++;

    protected override ListItem? GetItemByIndex(List view, int index) => view.NewItem("page");
}

public sealed class PageTests : IDisposable
{
    readonly OwnTemplates pages = new();

    public void Dispose() => pages.Dispose();

    WordPages Make(params string[]? words)
    {
        var view = pages.Make("""
            <Node name="banner" size="400,100">
              <WordPages root="strip" loopView="strip" HasPoint="true" pointRoot="dots" point="dot"/>
              <List name="strip" size="400,100" horizontal="true" vertical="false"><Image name="page" size="400,100"/></List>
              <HBox name="dots"><Toggle name="dot" size="20,20"/></HBox>
            </Node>
            """).GetComponentInChildren<WordPages>()!;
        view.Words = words?.ToList();
        view.RefreshView(view.Words);
        TestApp.Run(0.1);
        return view;
    }

    static bool[] Dots(Component view) => [.. view.Node.Find("dots")!.Children.Where(dot => dot.ActiveSelf).Select(dot => dot.GetComponent<Toggle>()!.IsOn)];

    [Theory]
    [InlineData(-150, 0)]
    [InlineData(-250, 1)]
    [InlineData(-380, 1)]
    public void A_swipe_over_one_s_things_turns_one_page_however_long_it_is(float way, int page)
    {
        var list = pages.Make("""<List name="things" size="400,100" horizontal="true" vertical="false" snap="true"><LoopListViewEasySnap m_view="things"/><Image name="page" size="400,100"/></List>""").GetComponentInChildren<List>()!;
        list.Init(4, static page => page, static (list, _) => list.NewItem("page"));
        TestApp.Run(0.1);
        Hand.Drag(new Vector2(190, 0), new Vector2(way, 0));
        TestApp.Run(1);
        Assert.Equal(page, list.NearestIndex);
    }

    [Fact]
    public void Pages_turn_by_themselves_and_by_swipes_without_an_end()
    {
        var view = Make("a", "b", "c");
        Assert.Equal([true, false, false], Dots(view));
        // Whoever taps just then means the page that goes.
        TestApp.Until(() => Surprise.IsAt(view.Node.Find("strip")));
        TestApp.Run(1);
        Assert.Equal(("b", false), (view.Seen, Surprise.IsAt(view.Node.Find("strip"))));
        Assert.Equal([false, true, false], Dots(view));

        Hand.Drag(Vector2.Zero, new Vector2(300, 0));
        TestApp.Run(1);
        Hand.Drag(Vector2.Zero, new Vector2(300, 0));
        TestApp.Run(1);
        Assert.Equal("c", view.Seen);
        Assert.Equal([0, 2, 2, 1, 0], new[] { -3, -1, -4, 7, 0 }.Select(view.RealOf));
    }

    [Fact]
    public void New_records_are_noticed_and_one_page_or_none_neither_turn_nor_have_dots()
    {
        var view = Make("a", "b");
        view.Words = ["a", "b"];
        TestApp.Run(3.5);
        Assert.Equal(0, view.Released);
        view.Words = ["x"];
        TestApp.Run(7);
        Assert.Equal(1, view.Released);
        Assert.Equal("x", view.Seen);
        Assert.False(view.Node.Find("dots")!.ActiveSelf);
        Hand.Drag(Vector2.Zero, new Vector2(-300, 0));
        TestApp.Run(1);
        Assert.Equal(0, view.Node.Find<List>("strip")!.NearestIndex);
        view.Words = [];
        view.RefreshView(view.Words);
        Assert.False(WindowMotion.IsShown(view.Node.Find("strip")!));
    }

    [Fact]
    public void The_page_that_is_seen_stays_when_others_come()
    {
        var view = Make("b", "c");
        view.RefreshView(["a", "b", "c"]);
        TestApp.Run(0.1);
        Assert.Equal("b", view.Seen);
        Assert.Equal([false, true, false], Dots(view));
    }

    [Fact]
    public void What_comes_while_nobody_looks_is_seen_the_next_time_also_when_there_was_nothing_before()
    {
        var view = Make(null);
        view.Node.SetActive(false);
        view.Words = ["a"];
        view.Node.SetActive(true);
        Assert.True(view.Node.Find("strip")!.ActiveSelf);
    }

    // Pages of a scroll view

    T MakePager<T>(string attributes = "") where T : Component =>
        pages.Make($"""
            <Scroll name="view" size="400,400" horizontal="true" vertical="false"><{typeof(T).Name} {attributes}/>
              <HBox name="content" size="1600,400"><Image size="400,400"/><Image size="400,400"/><Image size="400,400"/><Image size="400,400"/></HBox>
            </Scroll>
            """).GetComponentInChildren<T>()!;

    [Fact]
    public void A_view_comes_to_rest_with_a_page_and_tells_once()
    {
        var pager = MakePager<ScrollPage>();
        var told = new List<string>();
        (pager.OnPageChanged, pager.OnPageSnap, pager.OnScrollStop) = ((count, page) => told.Add($"nearest {page} of {count}"), (_, page) => told.Add($"rests at {page}"), () => told.Add("stops"));
        Assert.Equal(1, pager.MoveNext());
        TestApp.Run(4);
        Assert.Equal(["nearest 1 of 4", "rests at 1", "stops"], told);
        Assert.Equal(1 / 3f, pager.Node.GetComponent<ScrollView>()!.HorizontalPosition, 0.001);

        told.Clear();
        Hand.Drag(Vector2.Zero, new Vector2(-50, 0));
        TestApp.Run(0.2);
        Assert.Equal(3, pager.LocatePage(3));
        TestApp.Run(1);
        Assert.Equal(["nearest 3 of 4", "rests at 3", "stops"], told);
    }

    [Fact]
    public void A_flick_turns_a_page_where_frames_take_longer_than_it()
    {
        var pager = MakePager<ScrollPage>();
        TestApp.Run(0.4, 0.2);
        Pointer.Down(Vector2.Zero);
        for (var x = -30; x >= -150; x -= 30)
            Pointer.Move(new Vector2(x, 0));
        Pointer.Up(new Vector2(-150, 0));
        TestApp.Run(4, 0.2);
        Assert.Equal(1, pager.currentPage);
    }

    [Fact]
    public void The_mouse_wheel_turns_pages()
    {
        Assert.Equal(1, Turn(MakePager<ScrollPage>()).currentPage);
        Assert.Equal(1, Turn(MakePager<HorizontalPageScroller>()).currentPageIndex);

        // Beside the rows of a page it means these.
        var withRows = MakePager<ScrollPage>();
        new Node("rows", withRows.Node.Find("content")![0]).AddComponent<ScrollView>();
        Pointer.Wheel(withRows.Node.LocalToWorld(withRows.Node.Rect.Max - new Vector2(5)), new(0, -1));
        TestApp.Run(1);
        Assert.Equal(0, withRows.currentPage);

        static T Turn<T>(T pager) where T : Pager
        {
            TestApp.Run(0.1);
            Pointer.Wheel(pager.Node.LocalToWorld(pager.Node.Rect.Centre), new(0, -1));
            TestApp.Run(4);
            Assert.Equal(1 / 3f, pager.Node.GetComponent<ScrollView>()!.HorizontalPosition, 0.001);
            return pager;
        }
    }

    [Theory]
    [InlineData(-390, 2)]
    [InlineData(-20, 1)]
    [InlineData(390, 0)]
    public void A_fast_swipe_turns_one_page_and_a_short_one_none(float way, int page)
    {
        var pager = MakePager<HorizontalPageScroller>("velocityThreshold=\"2000\"");
        pager.ScrollToPage(1, false);
        TestApp.Run(0.1);
        Hand.Drag(new Vector2(-way / 2, 0), new Vector2(way, 0));
        TestApp.Run(3);
        Assert.Equal(page, pager.currentPageIndex);
        Assert.Equal(page / 3f, pager.Node.GetComponent<ScrollView>()!.HorizontalPosition, 0.001);
    }

    [Fact]
    public void At_its_end_an_inner_list_leaves_the_finger_to_the_outer_one()
    {
        var page = pages.Make("""
            <Scroll name="outer" size="400,400"><Node name="all" size="400,1200">
              <Scroll name="inner" class="NestingScrollRect" at="top" size="400,300"><Node name="rows" size="400,600"/></Scroll>
            </Node></Scroll>
            """);
        var (outer, inner) = (page.Find<ScrollView>("outer")!, page.FindBelow("inner")!.GetComponent<ScrollView>()!);
        Hand.Drag(new Vector2(0, 0), new Vector2(0, 150));
        Assert.Equal((0, true), (outer.Offset.Y, inner.Offset.Y > 100));
        inner.VerticalPosition = 0;
        Hand.Drag(new Vector2(0, 0), new Vector2(0, 150));
        Assert.True(outer.Offset.Y > 100);
    }

    // News

    [Fact]
    public void Whoever_looks_through_a_list_keeps_his_rows_before_him_when_others_come_or_go_above_them()
    {
        var people = Enumerable.Range(0, 50).ToList();
        var list = pages.Make("""<List name="list" size="400,400"><Image name="row" size="400,100"/></List>""").GetComponentInChildren<List>()!;
        list.Init(people.Count, index => people[index], static (view, _) => view.NewItem("row"));
        TestApp.Run(0.1);

        // At its top he sees who comes.
        Change(() => people.Insert(0, 100));
        Assert.Equal((100, 0), Seen());

        list.MoveTo(20, -30);
        TestApp.Run(0.1);
        var seen = Seen();
        Change(() => people.InsertRange(0, [101, 102]));
        Assert.Equal(seen, Seen());
        Change(() => people.RemoveRange(3, 5));
        Assert.Equal(seen, Seen());
        // The first of those before him goes to the top.
        Change(() =>
        {
            people.Remove(seen.Who);
            people.Insert(0, seen.Who);
        });
        Assert.Equal((seen.Who + 1, seen.At + 100), At(seen.Who + 1));
        // All above them go.
        Change(() => people.RemoveRange(0, people.IndexOf(seen.Who + 1)));
        TestApp.Run(1);
        Assert.Equal((seen.Who + 1, 0), Seen());
        Assert.Equal(list.Shown.Select(static row => row.Index), Enumerable.Range(list.Shown[0].Index, list.Shown.Count));

        void Change(Action change)
        {
            change();
            list.Refresh(people.Count);
            TestApp.Run(0.1);
        }

        // The first row of which more than a half is seen, and how far below the top of the list it stands.
        (int Who, float At) Seen() => At(people[list.Shown.First(row => DepthOf(row) > -50).Index]);

        (int Who, float At) At(int who) => (who, DepthOf(list.Shown.Single(row => people[row.Index] == who)));

        float DepthOf(ListItem row) => MathF.Round(list.Node.WorldCorners()[1].Y - row.Node.WorldCorners()[1].Y);
    }

    [Fact]
    public void Whoever_taps_a_row_once_more_just_when_it_goes_does_not_answer_the_next_one()
    {
        var people = Enumerable.Range(0, 50).ToList();
        var taps = new List<int>();
        Action? answer = null;
        var list = pages.Make("""<List name="list" size="400,400"><Button name="row" size="400,100"/></List>""").GetComponentInChildren<List>()!;
        list.Init(people.Count, index => people[index], (view, index) =>
        {
            var (row, who) = (view.NewItem("row")!, people[index]);
            row.GetComponent<Button>()!.onClick.Clear();
            row.GetComponent<Button>()!.onClick.Add(() =>
            {
                taps.Add(who);
                answer = Surprise.Following(() =>
                {
                    people.Remove(who);
                    list.Refresh(people.Count);
                });
            });
            return row;
        });
        TestApp.Run(0.1);

        Pointer.Tap(new Vector2(0, 10));
        TestApp.Run(0.3);
        answer!();
        TestApp.Run(0.1);
        Pointer.Tap(new Vector2(0, 10));
        Assert.Single(taps);
        TestApp.Run(0.4);
        Pointer.Tap(new Vector2(0, 10));
        Assert.Equal(2, taps.Count);
    }

    [Fact]
    public void Whoever_has_chosen_another_tab_can_tap_its_rows_at_once()
    {
        var (tab, taps) = ("friends", new List<string>());
        var page = pages.Make("""<Button name="tab" at="top" size="400,100"/><List name="list" size="400,400"><Button name="row" size="400,100"/></List>""");
        var list = page.GetComponentInChildren<List>()!;
        list.Rows(() => new[] { $"{tab} 1", $"{tab} 2", $"{tab} 3", $"{tab} 4" }, static who => who, (Button row, string who) => row.AddClick(() => taps.Add(who), clear: true));
        list.Refresh();
        page.FindBelow("tab")!.GetComponent<Button>()!.onClick.Add(() =>
        {
            tab = "players";
            list.Refresh(fromTop: true);
        });
        TestApp.Run(0.1);
        Pointer.Tap(page.FindBelow("tab")!);
        Pointer.Tap(new Vector2(0, 10));
        Assert.Equal(["players 2"], taps);
    }

    [Fact]
    public void A_list_whose_rows_have_just_changed_takes_no_tap_but_can_be_pulled()
    {
        var people = Enumerable.Range(0, 50).ToList();
        var taps = 0;
        var list = pages.Make("""<List name="list" size="400,400"><Button name="row" size="400,100"/></List>""").GetComponentInChildren<List>()!;
        list.Init(people.Count, index => people[index], (view, _) =>
        {
            var row = view.NewItem("row")!;
            row.GetComponent<Button>()!.onClick.Clear();
            row.GetComponent<Button>()!.onClick.Add(() => taps++);
            return row;
        });
        TestApp.Run(0.1);
        people.Insert(0, 100);
        Surprise.Follow(0, () => list.Refresh(people.Count));
        Pointer.Tap(Vector2.Zero);
        Assert.Equal(0, taps);
        Hand.Drag(new Vector2(0, -100), new Vector2(0, 250));
        Assert.True(list.View.Offset.Y > 100);
        TestApp.Run(2);
        Pointer.Tap(Vector2.Zero);
        Assert.Equal(1, taps);
    }

    /// <summary>The newest line stands below, and moves all others up.</summary>
    [Fact]
    public void A_tap_on_a_line_is_not_taken_by_the_one_that_just_moves_to_its_place()
    {
        var list = pages.Make("""<List name="list" size="400,400" fromEnd="true"><Image name="row" size="400,100"><Button/></Image></List>""").GetComponentInChildren<List>()!;
        list.Init(20, static row => row, static (view, _) => view.NewItem("row"));
        list.MoveToEnd();
        TestApp.Run(1);
        var row = list.ShownItem(18)!.Node;
        Assert.False(Surprise.IsAt(row));
        foreach (var goOn in (Action[])[list.MoveToEnd, () => list.MoveTo(list.Count - 1)])
        {
            FrameContext.Post(() =>
            {
                list.SetCount(list.Count + 1, resetPosition: false);
                goOn();
            });
            TestApp.Run(0.1);
            Assert.True(Surprise.IsAt(row));
            TestApp.Run(0.4);
            Assert.False(Surprise.IsAt(row));
        }
        // Nothing has moved.
        FrameContext.Post(list.MoveToEnd);
        TestApp.Run(0.1);
        Assert.False(Surprise.IsAt(row));
    }

    [Fact]
    public void A_tap_on_a_row_is_not_taken_by_another_that_comes_to_its_place_whatever_it_looks_like()
    {
        List<string> rows = ["person", "person", "gifts"];
        var list = pages.Make("""<List name="list" size="400,400"><Image name="person" size="400,100"/><Image name="gifts" size="400,100"/></List>""").GetComponentInChildren<List>()!;
        list.Init(rows.Count, index => (rows[index], rows.Count - index), (view, index) => view.NewItem(rows[index]));
        TestApp.Run(1);
        FrameContext.Post(() =>
        {
            rows.Insert(0, "gifts");
            list.Refresh(rows.Count);
        });
        TestApp.Run(0.1);
        Assert.Equal([true, true, true, false], list.Shown.Select(static row => Surprise.IsAt(row.Node)));
    }

    [Fact]
    public void A_tap_on_a_page_that_has_just_gone_is_not_taken_by_the_next_one()
    {
        var view = Make("one", "two");
        TestApp.Run(1);
        FrameContext.Post(() => view.RefreshView(["two"]));
        TestApp.Run(0.1);
        Assert.True(Surprise.IsAt(view.Node.Find("strip")));
    }

    // Pulling

    (LoopViewRefresh List, List<string> Asked) MakePulled(Action<Action<int>>? refresh, Action<Action<int>>? more, Func<int, object?>? subjectOf = null)
    {
        var list = pages.Make("""<List name="list" size="400,400"><LoopViewRefresh/><Image name="row" size="400,100"/></List>""").GetComponentInChildren<LoopViewRefresh>()!;
        var asked = new List<string>();
        list.RegisterRequestHandler(
            done =>
            {
                asked.Add("refresh");
                refresh?.Invoke(done);
            },
            done =>
            {
                asked.Add("more");
                more?.Invoke(done);
            },
            (view, _) => view.NewItem("row"));
        list.InitView(10, subjectOf ?? (static row => row));
        TestApp.Run(0.1);
        return (list, asked);
    }

    static Node? Mark(Component list) => list.Node.GetComponentsInChildren<Spinner>().FirstOrDefault()?.Node;

    [Fact]
    public void Whoever_looks_through_a_pulled_list_keeps_his_rows_too_when_one_above_them_goes()
    {
        var people = Enumerable.Range(0, 10).ToList();
        var (pulled, _) = MakePulled(null, null, index => people.ElementAtOrDefault(index - 1));
        var list = pulled.Node.GetComponent<List>()!;
        pulled.RefreshView(people.Count);
        pulled.MovePanelToItemIndex(5);
        TestApp.Run(0.1);
        Assert.Equal(4, Top());
        people.RemoveAt(0);
        pulled.RefreshView(people.Count);
        TestApp.Run(0.1);
        Assert.Equal(4, Top());

        int Top() => people[list.Shown.First(row => row.Node.WorldCorners()[1].Y < list.Node.WorldCorners()[1].Y + 1).Index - 1];
    }

    [Fact]
    public void A_pulled_list_asks_once_and_its_mark_turns_until_the_answer()
    {
        Action<int>? answer = null;
        var (list, asked) = MakePulled(done => answer = done, null);
        Hand.Drag(new Vector2(0, 100), new Vector2(0, -60));
        TestApp.Run(0.5);
        Assert.Empty(asked);
        Hand.Drag(new Vector2(0, 100), new Vector2(0, -290));
        TestApp.Run(0.5);
        Assert.Equal(["refresh"], asked);
        Assert.NotNull(Mark(list));
        answer!(0);
        TestApp.Run(0.5);
        Assert.Null(Mark(list));
        Assert.Equal(0, list.Node.GetComponent<List>()!.ShownItem(0)!.Length);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_next_page_that_never_comes_does_not_turn_the_mark_for_ever(bool throws)
    {
        var (list, asked) = MakePulled(null, _ =>
        {
            if (throws)
                throw new InvalidOperationException("no next page");
        });
        list.MovePanelToItemIndex(11);
        TestApp.Run(16);
        Assert.Equal(["more"], asked);
        Assert.Null(Mark(list));
        Hand.Drag(new Vector2(0, -150), new Vector2(0, 290));
        TestApp.Run(0.2);
        Assert.Equal(2, asked.Count);
    }

    // Tabs

    [Fact]
    public void A_tab_shows_its_page_and_hides_the_others()
    {
        var page = pages.Make("""
            <HBox name="bar" size="400,100"><TabGroup objectsToSwap="one two"/>
              <Button name="a" class="TabButton" size="100,100" index="0"/><Button name="b" class="TabButton" size="100,100" index="1" isOn="true"/><Button name="c" class="TabButton" size="100,100" index="5"/>
            </HBox>
            <Node name="one"/><Node name="two"/>
            """);
        var group = page.GetComponentInChildren<TabGroup>()!;
        var told = new List<string?>();
        group.OnValueChanged.Add(change => told.Add(change.Page?.Name));
        Assert.Equal((1, false, true), (group.index, page.Find("one")!.ActiveSelf, page.Find("two")!.ActiveSelf));
        Pointer.Tap(page.FindBelow("a")!);
        Pointer.Tap(page.FindBelow("c")!);
        Assert.Equal(["one", null], told);
        Assert.False(page.Find("one")!.ActiveSelf);
        Assert.Equal([false, false, true], group.Node.GetComponentsInChildren<TabButton>().Select(tab => tab.IsSelected));
    }

    [Fact]
    public void Tabs_of_one_number_are_chosen_together_and_a_held_one_is_not_chosen()
    {
        var page = pages.Make("""
            <HBox name="bar" size="400,100"><TabGroup2 tabs="a b c" default_index_is_on="-1"/>
              <Button name="a" class="TabButton2" size="100,100" index="1"/><Button name="b" class="TabButton2" size="100,100" index="1"/><Button name="c" class="TabButton2" size="100,100" index="2"/>
            </HBox>
            """);
        var tabs = page.GetComponentsInChildren<TabButton2>().ToArray();
        var held = 0;
        tabs[2].OnLongClick = _ => held++;
        Pointer.Tap(tabs[0].Node);
        Assert.Equal([true, true, false], tabs.Select(tab => tab.IsSelected));
        Pointer.Down(tabs[2].Node.Position);
        TestApp.Run(0.5);
        Pointer.Up(tabs[2].Node.Position);
        Assert.Equal(1, held);
        Assert.Equal([true, true, false], tabs.Select(tab => tab.IsSelected));
        page.GetComponentInChildren<TabGroup2>()!.SetDefaultIndex(2);
        Assert.Equal([false, false, true], tabs.Select(tab => tab.IsSelected));
    }
}
