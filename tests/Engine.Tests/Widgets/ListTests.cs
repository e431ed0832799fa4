using System.Numerics;

namespace Vorna.Engine.Tests;

public class ListTests
{
    int made;

    public ListTests()
    {
        App.Restart();
        Clock.MoveByHand();
    }

    static List Create(bool horizontal = false)
    {
        var node = new Node("list") { SizeDelta = new Vector2(400, 400) };
        new Node("row", node) { SizeDelta = horizontal ? new Vector2(400, 100) : new Vector2(400, 100) };
        new Node("tip", node) { SizeDelta = new Vector2(400, 0) };
        var list = node.AddComponent<List>();
        var view = node.AddComponent<ScrollView>();
        (view.Horizontal, view.Vertical) = (horizontal, !horizontal);
        node.SetParent(Scene.Current.Root);
        return list;
    }

    static object? Itself(int index) => index;

    ListItem? Make(List list, int index)
    {
        made++;
        return list.NewItem("row");
    }

    static void Run(double seconds)
    {
        for (var time = 0.0; time < seconds; time += 1.0 / 60)
            Scene.Current.Step();
    }

    static float Top(List list, int index) => 200 - (list.ShownItem(index)!.Node.Position.Y + 50);

    [Fact]
    public void Rows_that_come_after_the_list_was_seen_fade_in()
    {
        var list = Create();
        list.Init(3, Itself, Make);
        Assert.Null(list.View.Content!.GetComponent<AlphaGroup>());
        list.SetCount(0);
        Run(0.1);
        list.Refresh(3);
        var rows = list.View.Content!.GetComponent<AlphaGroup>()!;
        Assert.Equal(0, rows.Alpha);
        Run(0.3);
        Assert.Equal(1, rows.Alpha);
    }

    [Fact]
    public void Few_rows_of_a_conversation_stand_at_its_end_and_many_begin_at_the_start()
    {
        var list = Create();
        list.FromEnd = true;
        list.Init(2, Itself, Make);
        Run(0.5);
        Assert.Equal(300, Top(list, 1));
        list.SetCount(9);
        Run(0.5);
        Assert.Equal(0, Top(list, 0));
    }

    [Fact]
    public void The_newest_line_of_a_conversation_is_still_seen_when_the_window_becomes_lower()
    {
        var list = Create();
        list.FromEnd = true;
        list.Init(30, Itself, Make);
        list.MoveToEnd();
        Run(0.1);
        foreach (var height in (float[])[300, 900, 250])
        {
            list.Node.SizeDelta = new Vector2(400, height);
            Run(1);
            Assert.Equal(-height / 2, list.ShownItem(29)!.Node.Position.Y - 50, 0);
        }
    }

    /// <summary>As when the faces come up below it.</summary>
    [Fact]
    public void A_conversation_that_becomes_lower_and_is_brought_to_its_end_goes_no_further()
    {
        var list = Create();
        list.FromEnd = true;
        list.Init(30, Itself, Make);
        list.MoveToEnd();
        Run(0.1);
        list.Node.SizeDelta = new Vector2(400, 250);
        list.MoveToEnd();
        Assert.Equal(-125, list.ShownItem(29)!.Node.Position.Y - 50, 0);
    }

    [Fact]
    public void Ten_thousand_rows_need_a_handful_of_nodes()
    {
        var list = Create();
        list.Init(10_000, Itself, Make);
        Run(0.1);
        Assert.InRange(list.Shown.Count, 4, 7);

        list.MoveTo(5_000);
        Run(0.1);
        Assert.Equal(0, Top(list, 5_000), 2);
        Assert.Equal(0.5, list.Progress, 2);

        list.View.Velocity = new Vector2(0, 5_000);
        Run(1);
        Assert.True(list.Shown[0].Index > 5_010);
        Assert.InRange(list.View.Content!.Children.Count, 4, 10);

        list.MoveTo(9_999);
        Run(0.5);
        Assert.Equal(300, Top(list, 9_999), 2);
    }

    [Fact]
    public void What_was_to_be_shown_before_the_list_knew_its_things_is_seen_as_soon_as_it_does()
    {
        var list = Create();
        list.Refresh();
        list.Rows(static () => new[] { "a", "b" }, static thing => thing, static (ListItem row, string thing) => row.Node.Name = thing);
        Assert.Equal(["a", "b"], list.Shown.Select(static row => row.Node.Name));
    }

    [Fact]
    public void Rows_that_fit_into_the_view_stand_at_its_start_when_the_last_is_asked_for()
    {
        var list = Create();
        list.Init(4, Itself, Make);
        list.MoveTo(3);
        Assert.Equal(0, Top(list, 0));
    }

    [Fact]
    public void An_owner_who_answers_at_once_that_there_is_no_more_is_not_asked_for_ever()
    {
        var (list, asked) = (Create(), 0);
        list.Init(2, Itself, Make);
        (list.LoadTip.Update, list.LoadTip.LoadsWhenSeen) = (static _ => { }, true);
        list.LoadTip.Request = done =>
        {
            asked++;
            done(0);
        };
        list.Refresh();
        Run(1);
        Assert.Equal(1, asked);
    }

    /// <summary>Whoever looks at a list never has to pull for more, and its owner is never asked twice for the same.</summary>
    [Fact]
    public void A_list_asks_for_more_when_its_last_row_is_seen_and_stops_when_an_answer_brings_nothing_new()
    {
        var (list, asked) = (Create(), new List<int?>());
        List<int>? things = null;
        Action<int>? answer = null;
        list.LoadTip.Make = () => list.NewItem("tip");
        list.LoadTip.LoadsWhenSeen = true;
        list.LoadTip.Request = done =>
        {
            answer = done;
            asked.Add(things?.Count);
        };
        list.Rows(() => things, static thing => thing, static (ListItem _, int _) => { });
        list.Refresh();
        Expect();

        // Until the window is full.
        things = [1, 2];
        list.Refresh();
        Expect(2);
        Bring(8);
        Expect();

        // What is known already, or comes above, is nothing new behind the last row.
        list.MoveTo(8);
        Expect(8);
        Bring(8);
        things.Insert(0, 0);
        list.Refresh();
        Expect();

        // A question without an answer is asked again after a while, or when the line is back.
        things.Add(9);
        list.Refresh();
        list.MoveTo(10);
        Expect(10);
        answer!(ListTip.NoAnswer);
        Expect();
        list.AskAgain();
        Expect(10);
        answer(ListTip.NoAnswer);
        Run(16);
        Expect(10);

        // On a slow line it can come after all.
        answer(ListTip.NoAnswer);
        answer(0);
        Run(16);
        Expect();

        things.Add(10);
        list.Refresh();
        list.MoveTo(11);
        Expect(11);

        // An answer for the list that stood there before ends nothing for this one.
        var late = answer;
        things = [20, 21];
        list.Refresh(fromTop: true);
        Expect(2);
        late(0);
        Expect();
        Bring(2);
        Expect();

        void Bring(int count)
        {
            things = [.. things.Union(Enumerable.Range(things[0], count))];
            answer!(0);
        }

        void Expect(params int?[] counts)
        {
            Run(1);
            Assert.Equal(counts, asked);
            asked.Clear();
        }
    }

    /// <summary>Nobody of those who are known can be asked, and there is nobody else.</summary>
    [Fact]
    public void A_list_that_shows_none_of_what_came_says_so_once_no_more_comes()
    {
        var (list, last) = (Create(), 50);
        var nobody = new Node("nobody", Scene.Current.Root);
        nobody.SetActive(false);
        typeof(List).GetField("nobody", System.Reflection.BindingFlags.NonPublic | System.Reflection.BindingFlags.Instance)!.SetValue(list, nobody);
        list.LoadTip.Make = () => list.NewItem("tip");
        (list.LoadTip.LoadsWhenSeen, list.LoadTip.GoesOnAt) = (true, () => last);
        list.LoadTip.Request = done =>
        {
            last = Math.Min(last + 50, 120);
            done(0);
        };
        list.Rows(static () => Array.Empty<int>(), static thing => thing, static (ListItem _, int _) => { });
        list.Refresh();
        Run(1);
        Assert.True(nobody.ActiveSelf);
    }

    /// <summary>Also when he has pulled them down.</summary>
    [Fact]
    public void Whoever_pulls_a_conversation_down_stays_at_the_line_that_he_reads()
    {
        var list = Create();
        var things = Enumerable.Range(100, 50).ToList();
        list.RefreshTip.Make = () =>
        {
            var row = list.NewItem("tip")!;
            list.RefreshTip.Update!(row);
            return row;
        };
        list.RefreshTip.Update = row => row.Length = list.RefreshTip.State is TipState.WaitRelease or TipState.WaitLoad ? 100 : 0;
        list.RefreshTip.LoadsWhenSeen = true;
        list.RefreshTip.Request = done =>
        {
            things = [.. Enumerable.Range(things[0] - 50, 50), .. things];
            done(0);
        };
        list.Rows(() => things, static thing => thing, static (ListItem row, int thing) => row.Length = thing < 100 ? 300 : 100);
        list.Refresh();
        list.MoveTo(10);
        Run(0.1);
        Pointer.Down(new Vector2(0, 190));
        for (var y = 190; y >= -1200; y -= 20)
        {
            Pointer.Move(new Vector2(0, y));
            Scene.Current.Step();
        }
        Run(0.5);
        var before = Where(100);
        Pointer.Up(new Vector2(0, -1200));
        var after = Where(100);
        Run(1);
        Assert.Equal((before, before), (after, Where(100)));

        float Where(int thing) => list.ShownItem(things.IndexOf(thing) + 1)!.Node.Position.Y;
    }

    [Fact]
    public void Rows_that_grow_push_those_below_and_a_smaller_count_takes_rows_away()
    {
        var list = Create();
        list.Init(3, Itself, Make);
        list.ShownItem(0)!.Length = 150;
        Run(0.1);
        Assert.Equal(150, Top(list, 1), 2);

        list.SetCount(2, resetPosition: false);
        Assert.Null(list.ShownItem(2));
        made = 0;
        list.Refresh();
        Assert.Equal(2, made);
    }

    [Fact]
    public void Who_looks_through_a_list_stays_where_he_is_when_its_rows_change_and_each_is_made_once()
    {
        var list = Create();
        list.Init(0, Itself, Make);
        list.Refresh(30);
        Assert.Equal(list.Shown.Count, made);

        list.MoveTo(10);
        list.Refresh(29);
        Assert.Equal(0, Top(list, 10));
        list.Refresh(28, fromTop: true);
        Assert.Equal(0, Top(list, 0));
    }

    [Fact]
    public void A_tap_reaches_its_row_also_when_the_list_is_filled_anew_under_the_finger()
    {
        var list = Create();
        var tapped = new List<int>();
        list.Init(4, Itself, (list, index) =>
        {
            var row = Make(list, index)!;
            if (row.GetComponent<Button>() == null)
            {
                row.AddComponent<TouchArea>();
                row.AddComponent<Button>().onClick.Add(() => tapped.Add(row.Index));
            }
            return row;
        });
        Run(0.1);
        Pointer.Down(new Vector2(0, 150));
        list.Refresh();
        Run(0.1);
        Pointer.Up(new Vector2(0, 150));
        Assert.Equal([0], tapped);
    }

    [Fact]
    public void A_list_that_ends_above_what_was_seen_shows_its_end_and_makes_no_row_on_the_way_there()
    {
        var list = Create();
        list.Init(3_000, Itself, Make);
        list.View.Velocity = new Vector2(0, 500_000);
        Run(3);
        Assert.True(list.Shown[0].Index > 1_000);
        made = 0;
        list.SetCount(900, resetPosition: false);
        Run(1);
        Assert.Equal(300, Top(list, 899), 1);
        Assert.InRange(made, 4, 30);
    }

    [Fact]
    public void An_endless_strip_runs_both_ways_and_rests_on_one_item()
    {
        var list = Create(horizontal: true);
        list.Snap = true;
        var nearest = new List<int>();
        list.onNearestChanged.Add(item => nearest.Add(item.Index));
        list.Init(-1, Itself, Make);
        Run(0.1);

        list.SnapTo(1);
        Run(1);
        Assert.Equal([1], nearest);
        Assert.Equal(0, list.ShownItem(1)!.Node.Position.X, 0);

        Pointer.Down(Vector2.Zero);
        for (var x = 50; x <= 300; x += 50)
        {
            Pointer.Move(new Vector2(x, 0));
            Scene.Current.Step();
        }
        Pointer.Move(new Vector2(301, 0));
        Run(0.5);
        Pointer.Up(new Vector2(301, 0));
        Run(1);
        list.SnapTo(-1);
        Run(1);
        Assert.Equal([1, 0, -1], nearest);
        Assert.Equal(0, list.ShownItem(-1)!.Node.Position.X, 0);

        // Thrown, it comes to rest too.
        Pointer.Down(Vector2.Zero);
        for (var x = 20; x <= 200; x += 20)
        {
            Pointer.Move(new Vector2(x, 0));
            Scene.Current.Step();
        }
        Pointer.Up(new Vector2(200, 0));
        Run(2);
        Assert.Equal(Vector2.Zero, list.View.Velocity);
        Assert.Equal(0, list.ShownItem(list.NearestIndex)!.Node.Position.X, 0);
    }

    [Fact]
    public void A_flick_turns_one_page_and_a_short_pull_none()
    {
        var list = Create(horizontal: true);
        list.Snap = true;
        list.Init(5, Itself, Make);
        Run(0.1);
        Assert.Equal([1, 1, 1], [Pull([-100]), Pull([100], wait: 0.5f), Pull([-150, 20])]);
        // The second one comes before the page is there.
        Pull([-100], rest: 0.1f);
        Assert.Equal([3, 4, 4, 3], [Pull([-100]), Pull([-300]), Pull([-100]), Pull([100])]);

        int Pull(float[] ways, float wait = 0, float rest = 1)
        {
            var at = 0f;
            Pointer.Down(Vector2.Zero);
            foreach (var way in ways)
                for (var (part, from) = (1, at); part <= 5; part++)
                {
                    Pointer.Move(new Vector2(at = from + (way - from) * part / 5, 0));
                    Scene.Current.Step();
                }
            Run(wait);
            Pointer.Up(new Vector2(at, 0));
            Run(rest);
            return list.NearestIndex;
        }
    }

    [Theory]
    [InlineData(10)]
    [InlineData(1)]
    public void A_flick_turns_a_page_where_frames_take_longer_than_it(int moves)
    {
        const double Slow = 0.2;
        var list = Create(horizontal: true);
        list.Snap = true;
        list.Init(5, Itself, Make);
        Run(0.1);
        Scene.Current.Step(Slow);
        Pointer.Down(Vector2.Zero);
        for (var move = 1; move <= moves; move++)
            Pointer.Move(new Vector2(-120f * move / moves, 0));
        Pointer.Up(new Vector2(-120, 0));
        for (var frame = 0; frame < 10; frame++)
            Scene.Current.Step(Slow);
        Assert.Equal(1, list.NearestIndex);
    }

    [Fact]
    public void The_mouse_wheel_turns_a_strip_that_rests_on_its_items_by_one_of_them()
    {
        var list = Create(horizontal: true);
        list.Snap = true;
        list.Init(3, Itself, Make);
        Run(0.1);
        Assert.Equal([1, 2, 2], Turn(-1, -1, -1));
        Assert.Equal([2, 1, 0], Turn(0.5f, 0.5f, 1));

        int[] Turn(params float[] turns) => Array.ConvertAll(turns, turn =>
        {
            Pointer.Wheel(Vector2.Zero, new(0, turn));
            Run(1);
            return list.NearestIndex;
        });
    }

    [Fact]
    public void A_swipe_on_a_touchpad_turns_one_page_however_long_it_runs_on()
    {
        var list = Create(horizontal: true);
        list.Snap = true;
        list.Init(5, Itself, Make);
        Run(0.1);
        Assert.Equal([1, 2, 1], [Swipe(-0.3f), Swipe(-0.3f), Swipe(0.3f)]);

        int Swipe(float turn)
        {
            for (var frame = 0; frame < 90; frame++)
            {
                Pointer.Wheel(Vector2.Zero, new(0, turn));
                Scene.Current.Step();
            }
            Run(1);
            return list.NearestIndex;
        }
    }

    [Fact]
    public void Pulling_the_list_down_asks_to_refresh_once_it_is_released()
    {
        var list = Create();
        var asked = 0;
        Action<int>? done = null;
        list.RefreshTip.Update = row => row.Length = list.RefreshTip.State is TipState.WaitRelease or TipState.WaitLoad ? 100 : 0;
        list.RefreshTip.Request = finished => (asked, done) = (asked + 1, finished);
        list.Init(20, Itself, (list, index) =>
        {
            var row = list.NewItem(index == 0 ? "tip" : "row")!;
            if (index == 0)
                list.RefreshTip.Update!(row);
            return row;
        });
        Run(0.1);
        Assert.Equal(0, Top(list, 1), 2);

        Pointer.Down(new Vector2(0, 150));
        for (var y = 150; y >= -150; y -= 20)
        {
            Pointer.Move(new Vector2(0, y));
            Scene.Current.Step();
        }
        Assert.Equal(TipState.WaitRelease, list.RefreshTip.State);
        Pointer.Up(new Vector2(0, -150));
        Assert.Equal((TipState.WaitLoad, 1), (list.RefreshTip.State, asked));
        Run(1);
        Assert.Equal(100, Top(list, 1), 1);

        done!(0);
        Run(1);
        Assert.Equal(0, Top(list, 1), 1);
        Assert.Equal(1, asked);
    }

    [Fact]
    public void A_row_that_cannot_be_made_ends_the_list_and_the_rest_is_shown()
    {
        var log = new List<string>();
        Log.Written += (text, _, _) => log.Add(text);
        var list = Create();
        list.Init(10, Itself, (list, index) => index == 2 ? throw new InvalidOperationException("bad row") : Make(list, index));
        Run(0.1);
        Assert.Equal([0, 1], list.Shown.Select(item => item.Index));
        Assert.Single(log);
    }
}
