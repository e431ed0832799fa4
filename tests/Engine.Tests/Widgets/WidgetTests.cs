using System.Numerics;

namespace Vorna.Engine.Tests;

public class WidgetTests
{
    public WidgetTests()
    {
        App.Restart();
        Clock.MoveByHand();
    }

    static T Place<T>(float width = 200, float height = 100, Node? parent = null, float x = 0) where T : Component, new()
    {
        var node = new Node(typeof(T).Name) { SizeDelta = new Vector2(width, height), AnchoredPosition = new Vector2(x, 0) };
        node.AddComponent<Image>();
        var widget = node.AddComponent<T>();
        node.SetParent(parent ?? Scene.Current.Root);
        return widget;
    }

    static void Run(double seconds)
    {
        for (var time = 0.0; time < seconds; time += 1.0 / 60)
            Scene.Current.Step();
    }

    [Fact]
    public void A_button_gives_way_under_the_finger_and_acts_on_release()
    {
        var button = Place<Button>();
        var clicks = 0;
        button.onClick.Add(() => clicks++);
        // What it does may end all that moves it.
        button.onClick.Add(() => button.Node.KillTweens());

        Pointer.Down(Vector2.Zero);
        Run(0.2);
        Assert.True(button.GetComponent<Image>()!.IsPressed);
        Assert.Equal(-7, button.Node.Position.Y, 2);
        Assert.Equal(Vector2.Zero, button.Node.AnchoredPosition);
        Assert.Equal(0, clicks);

        Pointer.Up(Vector2.Zero);
        Run(0.4);
        Assert.Equal(1, clicks);
        Assert.Equal(0, button.Node.Position.Y, 2);

        Pointer.Down(Vector2.Zero);
        Pointer.Up(new Vector2(500, 0));
        Assert.Equal(1, clicks);
    }

    [Theory]
    [InlineData(false, 1)]
    [InlineData(true, 2)]
    public void A_double_tap_counts_once_unless_the_button_counts_up(bool repeats, int clicks)
    {
        var button = Place<Button>();
        button.Repeats = repeats;
        var heard = 0;
        button.onClick.Add(() => heard++);
        Pointer.Tap(button.Node);
        Pointer.Tap(button.Node);
        Assert.Equal(clicks, heard);
        Clock.Advance(0.4);
        Pointer.Tap(button.Node);
        Assert.Equal(clicks + 1, heard);
    }

    /// <summary>The window can't look what he does before the next page is there.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void The_second_half_of_a_double_tap_starts_nothing_however_long_the_first_one_takes(bool opensPage)
    {
        var (first, heard) = (Place<Button>(), new List<string>());
        first.onClick.Add(() =>
        {
            heard.Add("first");
            if (opensPage)
                Place<Button>().onClick.Add(() => heard.Add("second"));
            Clock.Advance(1);
        });
        var begin = Clock.RealTime;
        Pointer.Tap(Vector2.Zero);
        Pointer.WaitingSince = begin;
        Pointer.Tap(Vector2.Zero);
        Assert.Equal(["first"], heard);
        Pointer.WaitingSince = null;
        Pointer.Tap(Vector2.Zero);
        Assert.Equal(["first", opensPage ? "second" : "first"], heard);
    }

    [Theory]
    [InlineData("btn green", "btn grey")]
    [InlineData("round", "round off")]
    public void A_button_that_is_off_is_grey_and_silent_also_when_a_group_above_is_off(string usual, string grey)
    {
        var group = new Node("group", Scene.Current.Root).AddComponent<AlphaGroup>();
        var button = Place<Button>(parent: group.Node);
        var image = button.GetComponent<Image>()!;
        image.Style = usual;
        var clicks = 0;
        button.onClick.Add(() => clicks++);

        button.Interactable = false;
        Pointer.Tap(button.Node);
        Assert.Equal(grey, image.Style);
        button.Interactable = true;
        Assert.Equal(usual, image.Style);
        button.IsBusy = true;
        Assert.Equal((false, usual), (button.CanUse, image.Style));
        Run(0.5);
        Assert.Equal(grey, image.Style);
        button.IsBusy = false;
        Assert.Equal(usual, image.Style);
        group.Interactable = false;
        Pointer.Tap(button.Node);
        Assert.Equal(0, clicks);
        group.Interactable = true;
        Pointer.Tap(button.Node);
        Assert.Equal(1, clicks);
    }

    [Fact]
    public void Of_a_group_one_toggle_is_on_and_values_can_be_set_silently()
    {
        var group = new Node("group", Scene.Current.Root).AddComponent<ToggleGroup>();
        var first = Place<Toggle>(parent: group.Node, x: -200);
        var second = Place<Toggle>(parent: group.Node, x: 200);
        var heard = new List<string>();
        first.onChanged.Add(on => heard.Add($"first {on}"));
        second.onChanged.Add(on => heard.Add($"second {on}"));

        Pointer.Tap(first.Node);
        Pointer.Tap(second.Node);
        Pointer.Tap(second.Node);
        Assert.Equal(["first True", "first False", "second True"], heard);
        Assert.Same(second, group.Active);

        first.SetWithoutEvent(true);
        Assert.False(second.IsOn);
        Assert.Equal(3, heard.Count);
    }

    [Fact]
    public void Whoever_taps_the_words_beside_a_tick_means_it()
    {
        var row = new Node("row", Scene.Current.Root) { SizeDelta = new Vector2(500, 60) };
        var tick = Place<Toggle>(52, 52, row, -200);
        row.AddComponent<ToggleRow>();
        Pointer.Tap(new Vector2(140, 0));
        Assert.True(tick.IsOn);
        Pointer.Tap(new Vector2(-200, 0));
        Assert.False(tick.IsOn);
        tick.Interactable = false;
        Pointer.Tap(new Vector2(140, 0));
        Assert.False(tick.IsOn);
    }

    [Theory]
    [InlineData(false, 50, 0.75f)]
    [InlineData(true, 50, 0.25f)]
    public void A_slider_follows_the_finger_in_the_direction_of_reading(bool rightToLeft, float x, float expected)
    {
        var slider = Place<Slider>();
        Direction.RightToLeft = rightToLeft;
        var values = new List<float>();
        slider.onChanged.Add(values.Add);

        Pointer.Down(Vector2.Zero);
        Pointer.Move(new Vector2(x, 0));
        Pointer.Up(new Vector2(x, 0));
        slider.SetWithoutEvent(5);

        Assert.Equal([0.5f, expected], values);
        Assert.Equal(1, slider.Value);
    }

    static ScrollView Scroll(float length, bool horizontal = false, Node? parent = null)
    {
        var node = new Node("scroll") { SizeDelta = new Vector2(400, 400) };
        new Node("content", node) { SizeDelta = horizontal ? new Vector2(length, 400) : new Vector2(400, length) };
        var view = node.AddComponent<ScrollView>();
        (view.Horizontal, view.Vertical) = (horizontal, !horizontal);
        node.SetParent(parent ?? Scene.Current.Root);
        return view;
    }

    [Fact]
    public void A_thrown_view_glides_on_comes_back_from_beyond_its_end_and_rests()
    {
        var view = Scroll(1000);
        Run(0.1);
        Pointer.Down(Vector2.Zero);
        for (var y = 20; y <= 200; y += 20)
        {
            Pointer.Move(new Vector2(0, y));
            Scene.Current.Step();
        }
        var released = view.Offset.Y;
        Pointer.Up(new Vector2(0, 200));
        Run(0.2);
        Assert.InRange(released, 150, 200);
        Assert.True(view.Offset.Y > released + 100);
        Run(3);
        Assert.Equal(600, view.Offset.Y, 1);
        Assert.Equal(0, view.VerticalPosition, 2);
        Assert.Equal(Vector2.Zero, view.Velocity);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_tap_that_stops_a_thrown_view_presses_nothing_on_it(bool isInRow)
    {
        var view = Scroll(10_000);
        var row = isInRow ? Scroll(400, horizontal: true, view.Content) : null;
        row?.Node.SizeDelta = row.Content!.SizeDelta = new Vector2(400, 10_000);
        var button = Place<Button>(400, 10_000, row?.Content ?? view.Content);
        var clicks = 0;
        button.onClick.Add(() => clicks++);
        Run(0.1);
        Pointer.Down(Vector2.Zero);
        for (var y = 40; y <= 400; y += 40)
        {
            Pointer.Move(new Vector2(0, y));
            Scene.Current.Step();
        }
        Pointer.Up(new Vector2(0, 400));
        Run(0.5);
        Pointer.Tap(Vector2.Zero);
        Assert.Equal((0, Vector2.Zero), (clicks, view.Velocity));
        Run(0.5);
        Pointer.Tap(Vector2.Zero);
        Assert.Equal(1, clicks);
    }

    [Fact]
    public void A_drag_across_an_inner_view_moves_the_outer_one_and_the_wheel_turns_what_is_under_it()
    {
        var outer = Scroll(2000);
        var inner = Scroll(1500, horizontal: true, outer.Content);
        (inner.Node.AnchorMin, inner.Node.AnchorMax, inner.Node.Pivot) = (new Vector2(0.5f, 1), new Vector2(0.5f, 1), new Vector2(0.5f, 1));
        Run(0.1);
        Pointer.Down(new Vector2(0, 0));
        Pointer.Move(new Vector2(0, 30));
        Pointer.Move(new Vector2(0, 60));
        Assert.Equal((0, 50), (inner.Offset.X, outer.Offset.Y));
        Pointer.Up(new Vector2(0, 60));
        outer.StopMovement();

        Pointer.Down(new Vector2(0, 0));
        Pointer.Move(new Vector2(-50, 0));
        Pointer.Move(new Vector2(-100, 0));
        Pointer.Up(new Vector2(-100, 0));
        Assert.Equal((90, 50), (inner.Offset.X, outer.Offset.Y));
        inner.StopMovement();

        Pointer.Wheel(Vector2.Zero, new Vector2(0, -1));
        Run(1);
        Assert.Equal(230, outer.Offset.Y, 0);
    }

    /// <summary>Touchpads do that.</summary>
    [Theory]
    [InlineData(false, 1)]
    [InlineData(true, -1)]
    public void A_wheel_that_is_turned_sideways_moves_the_view_to_that_side(bool rightToLeft, float turn)
    {
        Direction.RightToLeft = rightToLeft;
        var view = Scroll(1500, horizontal: true);
        Run(0.1);
        Pointer.Wheel(Vector2.Zero, new Vector2(turn, 0));
        Run(1);
        Assert.InRange(view.Offset.X, 100, 300);
    }

    /// <summary>Some systems tell of both ways at once, others of one after the other.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Fingers_on_a_touchpad_move_the_rows_or_the_pages_around_them_and_needn_t_go_straight(bool isAtOnce)
    {
        const float near = 20;
        var pages = Scroll(2000, horizontal: true);
        var rows = Scroll(1500, parent: pages.Content);
        (rows.Node.AnchorMin, rows.Node.AnchorMax, rows.Node.Pivot) = (new(0, 0.5f), new(0, 0.5f), new(0, 0.5f));
        Run(0.1);
        Swipe(new(0.2f, -1), new(0, 900));
        Swipe(new(0.5f, 0.1f), new(450, 900));

        void Swipe(Vector2 turn, Vector2 goal)
        {
            for (var step = 0; step < 5; step++)
            {
                Vector2[] told = isAtOnce ? [turn] : [new(0, turn.Y), new(turn.X, 0)];
                foreach (var part in told)
                    Pointer.Wheel(Vector2.Zero, part);
                Run(0.02);
            }
            Run(1);
            Assert.InRange(Vector2.Distance(goal, new(pages.Offset.X, rows.Offset.Y)), 0, near);
        }
    }

    /// <summary>The touchpad goes on with the way of the last page until he lays his fingers on it again.</summary>
    [Fact]
    public void Whoever_has_just_turned_a_page_on_a_touchpad_can_read_down_at_once()
    {
        var pages = Scroll(2000, horizontal: true);
        var rows = Scroll(1500, parent: pages.Content);
        (rows.Node.AnchorMin, rows.Node.AnchorMax, rows.Node.Pivot) = (new(0, 0.5f), new(0, 0.5f), new(0, 0.5f));
        Run(0.1);
        Swipe(new(-1, 0), 50);
        Run(0.1);
        Swipe(new(0, -1), 8);
        Assert.InRange(rows.Offset.Y, 500, 1500);

        static void Swipe(Vector2 turn, int steps)
        {
            for (var step = 0; step < steps; step++)
            {
                Pointer.Wheel(Vector2.Zero, turn);
                Run(0.02);
            }
        }
    }

    [Fact]
    public void A_dropdown_opens_over_everything_and_a_tap_beside_chooses_nothing()
    {
        var dropdown = Place<Dropdown>(400);
        dropdown.Options = ["one", "two", "three"];
        var chosen = new List<int>();
        dropdown.onChanged.Add(chosen.Add);

        Pointer.Tap(dropdown.Node);
        Run(0.3);
        Pointer.Tap(new Vector2(0, 700));
        Assert.False(dropdown.IsOpen);

        Pointer.Tap(dropdown.Node);
        Run(0.3);
        Pointer.Tap(Scene.Find("rows")![2]);
        Assert.Equal([2], chosen);
        Assert.Equal("three", dropdown.Node.Find("Text")!.GetComponent<Text>()!.Content);
    }
}
