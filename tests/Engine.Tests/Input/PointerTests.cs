using System.Numerics;

namespace Vorna.Engine.Tests;

public class PointerTests
{
    readonly List<string> heard = [];

    public PointerTests()
    {
        App.Restart();
        Clock.MoveByHand();
    }

    Node Place(string name, Node? parent = null, float x = 0, float size = 200)
    {
        var node = new Node(name, parent ?? Scene.Current.Root) { SizeDelta = new Vector2(size), AnchoredPosition = new Vector2(x, 0) };
        node.AddComponent<Image>();
        return node;
    }

    Node Ear(Node node)
    {
        node.AddComponent<Ear>().Heard = heard;
        return node;
    }

    static void Pass(double seconds)
    {
        for (; seconds > 0.01; seconds -= 0.05)
            Scene.Current.Step(0.05);
    }

    [Fact]
    public void The_topmost_touchable_graphic_takes_the_tap_and_hands_it_up_to_every_handler_of_one_node()
    {
        var below = Ear(Place("below"));
        var button = Ear(Place("button"));
        button.AddComponent<Ear>().Heard = heard;
        var label = Place("label", button);
        var glass = Place("glass");
        glass.GetComponent<Image>()!.Touchable = false;

        Pointer.Tap(Vector2.Zero);

        Assert.Equal([label, button, below], Pointer.Under(Vector2.Zero));
        Assert.Equal(["button enter", "button enter", "button down", "button down", "button up", "button up", "button click", "button click"], heard);
    }

    [Theory]
    [InlineData(80, 97), InlineData(-99, 0), InlineData(0, 12)]
    public void A_button_that_gives_way_under_the_finger_keeps_the_tap_on_its_rim_and_beside_a_smaller_one_in_it(float x, float y)
    {
        var row = Place("row");
        row.AddComponent<Button>().onClick.Add(() => heard.Add("row"));
        var small = Place("small", row, size: 40);
        small.AnchoredPosition = new Vector2(0, 60);
        small.AddComponent<Button>().onClick.Add(() => heard.Add("small"));

        Pointer.Down(new Vector2(x, y));
        Scene.Current.Step(0.1);
        Pointer.Up(new Vector2(x, y));

        Assert.Equal(["row"], heard);
    }

    [Fact]
    public void The_second_click_of_two_reaches_nothing_that_the_first_has_uncovered()
    {
        Ear(Place("page"));
        var window = Place("window");
        window.AddComponent<Button>().onClick.Add(window.DestroyNow);

        Pointer.Tap(Vector2.Zero);
        Scene.Current.Step(0.15);
        Pointer.Tap(Vector2.Zero);
        Assert.DoesNotContain("page click", heard);
        Scene.Current.Step(0.4);
        Pointer.Tap(Vector2.Zero);
        Assert.Contains("page click", heard);
    }

    /// <summary>He hasn't seen yet that there is a question.</summary>
    [Fact]
    public void No_tap_of_a_quick_series_answers_what_the_first_has_opened()
    {
        var answer = Ear(Place("answer"));
        answer.SetActive(false);
        Place("buy").AddComponent<Button>().onClick.Add(() => answer.SetActive(true));
        answer.SetAsLastSibling();
        for (var tap = 0; tap < 3; tap++)
        {
            Pointer.Tap(Vector2.Zero);
            Pass(0.25);
        }
        Assert.DoesNotContain("answer click", heard);
        Pointer.Tap(Vector2.Zero);
        Assert.Contains("answer click", heard);
    }

    [Theory]
    [InlineData(false, "first"), InlineData(true, "first second")]
    public void Where_the_mouse_rests_a_button_that_takes_the_place_of_another_by_itself_takes_no_tap_at_once(bool followsHisTap, string taken)
    {
        Button Add(string name)
        {
            var button = Place(name).AddComponent<Button>();
            button.onClick.Add(() => heard.Add(name));
            return button;
        }

        var first = Add("first");
        var second = Add("second");
        second.Node.SetActive(false);
        Pointer.Move(Vector2.One);
        Pass(1);
        Pointer.Tap(Vector2.One);
        Pass(followsHisTap ? 0.35 : 5);

        second.Node.SetActive(true);
        Pass(0.1);
        Pointer.Tap(Vector2.One);
        Assert.Equal(taken, string.Join(' ', heard));

        Pass(0.4);
        Pointer.Tap(Vector2.One);
        Assert.Equal($"{taken} second", string.Join(' ', heard));

        // Where there was nothing, he has waited for it.
        (first.Enabled, second.Enabled) = (false, false);
        Pass(5);
        first.Enabled = true;
        first.Node.SetAsLastSibling();
        Pass(0.1);
        Pointer.Tap(Vector2.One);
        Assert.Equal($"{taken} second first", string.Join(' ', heard));
    }

    [Theory]
    [InlineData(1000, "piece"), InlineData(300, "")]
    public void Where_the_mouse_rests_on_a_board_a_piece_that_can_be_played_now_takes_the_tap_he_has_waited_to_do(float board, string taken)
    {
        Place("board", size: board).AddComponent<Button>();
        var piece = Place("piece", size: 100).AddComponent<Button>();
        piece.onClick.Add(() => heard.Add("piece"));
        piece.Node.SetActive(false);
        Pointer.Move(Vector2.One);
        Pass(1);

        piece.Node.SetActive(true);
        Pass(0.05);
        Pointer.Tap(Vector2.One);
        Assert.Equal(taken, string.Join(' ', heard));
    }

    [Theory]
    [InlineData(200, false, false)]
    [InlineData(200, true, true)]
    [InlineData(100, false, true)]
    public void A_button_that_is_about_something_else_by_now_takes_no_tap_unless_his_own_hand_has_changed_it(int fee, bool byHisHand, bool takesTap)
    {
        var join = Place("join").AddComponent<Button>();
        join.onClick.Add(() => heard.Add($"{join.About}"));
        join.About = 100;
        Pass(1);

        if (byHisHand)
            join.About = fee;
        else
            Surprise.Follow(0, () => join.About = fee);
        Pointer.Tap(Vector2.Zero);
        Assert.Equal(takesTap ? [$"{fee}"] : [], heard);
        Pass(0.7);
        Pointer.Tap(Vector2.Zero);
        Assert.Equal($"{fee}", heard[^1]);
    }

    [Theory]
    [InlineData(false, null, true)]
    [InlineData(true, null, false)]
    [InlineData(true, 100, true)]
    public void What_costs_something_takes_no_second_tap_when_the_answer_to_the_first_has_brought_it(bool isAnswer, int? hasPaid, bool takesTap)
    {
        var cancel = Place("cancel").AddComponent<Button>();
        cancel.About = hasPaid;
        var start = Place("start").AddComponent<Button>();
        start.About = 100;
        start.onClick.Add(() => heard.Add("start"));
        start.Node.SetActive(false);
        Pass(1);

        Pointer.Tap(Vector2.Zero);
        if (isAnswer)
        {
            Pass(0.2);
            Surprise.Follow(Surprise.Presses, Change);
        }
        else
            Change();
        Pass(0.35);
        Pointer.Tap(Vector2.Zero);
        Assert.Equal(takesTap ? ["start"] : [], heard);
        Pass(0.65);
        Pointer.Tap(Vector2.Zero);
        Assert.Equal("start", heard[^1]);

        void Change()
        {
            cancel.Node.SetActive(false);
            start.Node.SetActive(true);
            Surprise.Note(start.Node);
        }
    }

    /// <summary>Many questions have their yes where the button lies that opens them.</summary>
    [Theory]
    [InlineData(0.35, 0, false)]
    [InlineData(0.55, 0, true)]
    [InlineData(0.35, 150, true)]
    public void Whoever_taps_to_pay_agrees_to_nothing_that_has_opened_over_the_button_before_he_can_have_read_it(double pause, float beside, bool takesTap)
    {
        var yes = Place("yes", x: beside).AddComponent<Button>();
        yes.About = 100;
        yes.onClick.Add(() => heard.Add("paid"));
        yes.Node.SetActive(false);
        Place("buy").AddComponent<Button>().onClick.Add(() => yes.Node.SetActive(true));
        yes.Node.SetAsLastSibling();
        Pass(1);

        Pointer.Tap(Vector2.Zero);
        Pass(pause);
        Pointer.Tap(new Vector2(beside, 0));
        Assert.Equal(takesTap ? ["paid"] : [], heard);
    }

    /// <summary>On a slow line he goes on to something else before the answer to his first tap is there.</summary>
    [Theory]
    [InlineData(0.1, 100, false)]
    [InlineData(0.3, 100, true)]
    [InlineData(0.1, null, true)]
    public void Whoever_taps_something_else_just_as_an_answer_opens_a_question_over_it_agrees_to_no_price(double pause, int? price, bool takesTap)
    {
        Place("ask").AddComponent<Button>();
        Place("next", x: 300).AddComponent<Button>().onClick.Add(() => heard.Add("next"));
        var yes = Place("yes", x: 300).AddComponent<Button>();
        yes.About = price;
        yes.onClick.Add(() => heard.Add("yes"));
        yes.Node.SetActive(false);
        Pass(1);

        Pointer.Tap(Vector2.Zero);
        Pass(0.2);
        Surprise.Follow(Surprise.Presses, () =>
        {
            Surprise.Note(yes.Node);
            yes.Node.SetActive(true);
        });
        Pass(pause);
        Pointer.Tap(new Vector2(300, 0));
        Assert.Equal(takesTap ? ["yes"] : [], heard);
    }

    /// <summary>The tap that repeats the first was on its way when the answer came.</summary>
    [Theory]
    [InlineData(0.1, null, false)]
    [InlineData(0.3, null, true)]
    [InlineData(0.1, 80_001, false)]
    [InlineData(0.3, 80_001, true)]
    public void Whoever_taps_once_more_just_as_the_answer_comes_neither_stops_what_he_has_started_nor_gives_twice(double pause, int? gift, bool takesTap)
    {
        var first = Place("first").AddComponent<Button>();
        var next = Place("next").AddComponent<Button>();
        first.About = next.About = gift;
        next.onClick.Add(() => heard.Add("next"));
        next.Node.SetActive(false);
        Pass(1);

        Pointer.Tap(Vector2.Zero);
        Pass(0.25);
        first.Node.SetActive(false);
        next.Node.SetActive(true);
        Pass(pause);
        Pointer.Tap(Vector2.Zero);
        Assert.Equal(takesTap ? ["next"] : [], heard);
    }

    /// <summary>So every window asks for what it shows.</summary>
    [Theory]
    [InlineData(0, false)]
    [InlineData(0.2, true)]
    public void What_a_tap_has_asked_for_at_once_comes_of_it_and_what_comes_later_does_not(float delay, bool isSurprise)
    {
        var open = Place("open").AddComponent<Button>();
        var row = Place("row", x: 300);
        var count = 0;
        open.onClick.Add(() => open.Every(delay, 1, () =>
        {
            count++;
            Surprise.Note(row);
        }));
        Pointer.Tap(Vector2.Zero);
        Pass(0.5);
        Assert.Equal((1, isSurprise), (count, Surprise.IsAt(row)));
        Pass(1);
        Assert.Equal((2, true), (count, Surprise.IsAt(row)));
    }

    [Fact]
    public void What_comes_just_after_a_long_press_is_his_doing()
    {
        Place("first").AddComponent<Button>();
        var second = Place("second").AddComponent<Button>();
        second.onClick.Add(() => heard.Add("second"));
        second.Node.SetActive(false);
        Pointer.Move(Vector2.One);
        Pass(0.05);

        Pointer.Down(Vector2.One);
        Pass(1);
        Pointer.Up(Vector2.One);
        Pass(0.1);
        second.Node.SetActive(true);
        Pass(0.25);
        Pointer.Tap(Vector2.One);
        Assert.Equal(["second"], heard);
    }

    [Fact]
    public void What_has_shrunk_to_nothing_is_touched_nowhere()
    {
        var button = Ear(Place("button"));
        Place("star").Scale = Vector2.Zero;

        Assert.Equal([button], Pointer.Under(new Vector2(50, 0)));
    }

    [Theory]
    [InlineData(0, 0.02, true)]
    [InlineData(0, 0.15, false)]
    [InlineData(0.1, 0, false)]
    [InlineData(-0.2, 0, false)]
    public void A_press_that_a_window_manager_hands_on_twice_is_an_echo_and_one_that_has_waited_for_a_long_frame_is_none(double told, double frame, bool isEcho)
    {
        var pressed = Clock.RealTime;
        Pointer.Tap(Vector2.Zero);
        Clock.Advance(frame);
        Pointer.WaitingSince = pressed + told;
        Assert.Equal(isEcho, Pointer.IsEcho);
    }

    [Fact]
    public void Whoever_taps_on_when_the_arrow_has_gone_with_the_last_page_does_not_close_the_sheet_below_it()
    {
        Ear(Place("sheet", size: 1000)).AddComponent<Button>();
        var arrow = Place("arrow", size: 100);
        arrow.AddComponent<Button>().onClick.Add(() => arrow.SetActive(false));

        Pointer.Tap(Vector2.Zero);
        Pass(0.4);
        Pointer.Tap(new Vector2(30, 0));
        Assert.DoesNotContain("sheet click", heard);
        Pass(0.2);
        Pointer.Tap(Vector2.Zero);
        Assert.Contains("sheet click", heard);
    }

    /// <summary>A phrase is said, and the sheet with the phrases lay over a board.</summary>
    [Theory]
    [InlineData(0.35, 0, false, false)]
    [InlineData(0.35, 0, true, false)]
    [InlineData(0.55, 0, false, true)]
    [InlineData(0.35, 30, false, true)]
    public void Whoever_taps_twice_on_a_sheet_that_goes_with_that_means_nothing_below_it(double pause, float beside, bool isStillSeen, bool takesTap)
    {
        Place("piece").AddComponent<Button>().onClick.Add(() => heard.Add("piece"));
        var sheet = Place("sheet", size: 1000);
        var group = sheet.AddComponent<AlphaGroup>();
        Place("phrase", sheet).AddComponent<Button>().onClick.Add(() =>
        {
            group.BlocksTouches = false;
            sheet.SetActive(isStillSeen);
        });
        Pass(1);

        Pointer.Tap(Vector2.Zero);
        Pass(pause);
        Pointer.Tap(new Vector2(beside, 0));
        Assert.Equal(takesTap ? ["piece"] : [], heard);
    }

    /// <summary>One box follows the other, or a button that gives the same once more.</summary>
    [Theory]
    [InlineData(null, null, true)]
    [InlineData(null, 100, false)]
    [InlineData(100, 100, true)]
    public void What_comes_in_the_place_of_a_sheet_takes_his_next_tap_there_unless_it_costs_something_else(int? hasPaid, int? price, bool takesTap)
    {
        var next = Place("next").AddComponent<Button>();
        next.About = price;
        next.onClick.Add(() => heard.Add("next"));
        next.Node.SetActive(false);
        var sheet = Place("sheet", size: 1000);
        var open = Place("open", sheet).AddComponent<Button>();
        open.About = hasPaid;
        open.onClick.Add(() =>
        {
            sheet.SetActive(false);
            next.Node.SetActive(true);
        });
        Pass(1);

        Pointer.Tap(Vector2.Zero);
        Pass(0.35);
        Pointer.Tap(Vector2.Zero);
        Assert.Equal(takesTap ? ["next"] : [], heard);
    }

    [Fact]
    public void A_drag_that_an_outer_node_takes_over_cancels_the_click()
    {
        var outer = Place("outer");
        outer.AddComponent<Dragger>().Heard = heard;
        var button = Ear(Place("button", outer));

        Pointer.Down(Vector2.Zero);
        Pointer.Move(new Vector2(0, 5));
        Assert.DoesNotContain("drag begins", heard);
        Pointer.Move(new Vector2(0, 50));
        Pointer.Up(new Vector2(0, 50));

        Assert.Equal(["button enter", "button down", "drag begins", "button up", "drag 45", "drag ends"], heard);
    }

    [Fact]
    public void Masks_groups_and_hidden_nodes_keep_touches_away()
    {
        var mask = Place("mask", size: 100);
        mask.AddComponent<RectMask>();
        var wide = Place("wide", mask, size: 400);
        Assert.Equal([], Pointer.Under(new Vector2(150, 0)));

        var group = mask.AddComponent<AlphaGroup>();
        group.Alpha = 0;
        Assert.Equal([wide, mask], Pointer.Under(Vector2.Zero));
        group.BlocksTouches = false;
        Assert.False(Pointer.IsOverUI(Vector2.Zero));
    }

    [Fact]
    public void A_canvas_with_an_order_lies_over_what_comes_after_it_in_the_tree()
    {
        var first = Place("first");
        var lifted = Place("lifted", first);
        var second = Place("second");
        Assert.Equal([second, lifted, first], Pointer.Under(Vector2.Zero));

        var canvas = lifted.AddComponent<Canvas>();
        canvas.SortingOrder = 5;
        Assert.Equal([lifted, second, first], Pointer.Under(Vector2.Zero));
        canvas.OverridesSorting = false;
        Assert.Equal([second, lifted, first], Pointer.Under(Vector2.Zero));
    }

    [Fact]
    public void A_failing_click_is_logged_and_the_other_handlers_are_called()
    {
        var log = new List<string>();
        Log.Written += (text, _, _) => log.Add(text);
        var button = Place("button");
        button.AddComponent<Ear>();
        Ear(button);

        Pointer.Tap(button);

        Assert.Contains("button click", heard);
        Assert.Contains(log, text => text.StartsWith("Scene/button (Ear).IPointerClick"));
    }

    [Fact]
    public void On_a_screen_from_right_to_left_things_are_touched_where_they_are_seen()
    {
        var button = Ear(Place("button", x: 300));
        var board = Place("board", x: -300);
        board.Mirrors = false;
        var piece = Place("piece", board, x: 50, size: 20);

        Direction.RightToLeft = true;

        Assert.Equal(-300, button.Position.X);
        Assert.Equal(350, piece.Position.X);
        Assert.Equal([button], Pointer.Under(new Vector2(-300, 0)));
    }
}

public class Ear : Component, IPointerDown, IPointerUp, IPointerClick, IPointerEnter
{
    public List<string>? Heard;

    public void OnPointerDown(PointerEvent pointer) => Heard!.Add($"{Node.Name} down");

    public void OnPointerUp(PointerEvent pointer) => Heard!.Add($"{Node.Name} up");

    public void OnPointerClick(PointerEvent pointer) => Heard!.Add($"{Node.Name} click");

    public void OnPointerEnter(PointerEvent pointer) => Heard!.Add($"{Node.Name} enter");
}

public class Dragger : Component, IBeginDrag, IDrag, IEndDrag
{
    public List<string> Heard = [];

    public void OnBeginDrag(PointerEvent pointer) => Heard.Add("drag begins");

    public void OnDrag(PointerEvent pointer) => Heard.Add($"drag {pointer.Delta.Y}");

    public void OnEndDrag(PointerEvent pointer) => Heard.Add("drag ends");
}
