using System.Numerics;
using SkiaSharp;

namespace Vorna.Engine.Tests;

public class InputFieldTests
{
    readonly InputField field;

    public InputFieldTests()
    {
        App.Restart();
        Clock.MoveByHand();
        field = Create();
    }

    static InputField Create(Action<InputField>? change = null, float y = 0)
    {
        var node = new Node("field") { SizeDelta = new Vector2(400, 100), AnchoredPosition = new Vector2(0, y) };
        node.AddComponent<Image>();
        var field = node.AddComponent<InputField>();
        change?.Invoke(field);
        node.SetParent(Scene.Current.Root);
        return field;
    }

    static void Press(string name, bool control = false, bool shift = false) => Keys.Press(new KeyPress(name, control, shift));

    [Fact]
    public void Typing_goes_to_the_field_that_was_tapped_and_ends_with_return()
    {
        var heard = new List<string>();
        field.onChanged.Add(text => heard.Add($"changed {text}"));
        field.onEndEdit.Add(text => heard.Add($"end {text}"));
        field.onSubmit.Add(text => heard.Add($"submit {text}"));

        Keys.Type("nobody hears");
        Pointer.Tap(field.Node);
        Keys.Type("Li");
        Press("Left");
        Keys.Type("u");
        Press("Return");
        Keys.Type("x");

        Assert.Equal(["changed Li", "changed Lui", "submit Lui", "end Lui"], heard);
        Assert.False(field.IsFocused);
        Assert.Null(Pointer.Selected);
    }

    /// <summary>On an Arabic screen the free room lies before the first letter of an address.</summary>
    [Theory]
    [InlineData(false, "ana")]
    [InlineData(false, "سلمى")]
    [InlineData(true, "ana")]
    [InlineData(true, "سلمى")]
    public void Whoever_taps_beside_what_he_has_written_goes_on_at_its_end(bool rightToLeft, string written)
    {
        Direction.RightToLeft = rightToLeft;
        var (beside, all) = (new Vector2(rightToLeft ? -100 : 100, 0), new Vector2(rightToLeft ? 190 : -190, 0));
        Pointer.Tap(field.Node);
        Keys.Type(written);
        Pointer.Tap(field.Node, at: beside);
        Keys.Type(written[..1]);
        Assert.Equal(written + written[..1], field.Content);

        Pointer.Down(beside / 2);
        Pointer.Move(Vector2.Zero);
        Pointer.Move(all);
        Pointer.Up(all);
        Keys.Type("7");
        Assert.Equal("7", field.Content);
    }

    [Fact]
    public void A_field_that_was_hidden_while_typing_can_be_typed_in_again()
    {
        field.Focus();
        field.Node.SetActive(false);
        Assert.False(field.IsFocused);
        field.Node.SetActive(true);
        field.Focus();
        Keys.Type("again");
        Assert.Equal("again", field.Content);
    }

    [Fact]
    public void A_field_that_was_asked_for_before_it_was_shown_or_could_be_used_takes_the_next_tap()
    {
        field.Node.SetActive(false);
        field.Focus();
        field.Node.SetActive(true);
        Pointer.Tap(field.Node);
        Keys.Type("shown");
        Assert.Equal("shown", field.Content);

        Press("Return");
        field.Interactable = false;
        Pointer.Tap(field.Node);
        field.Interactable = true;
        field.Focus();
        Keys.Type(" and used");
        Assert.Equal("shown and used", field.Content);
    }

    [Fact]
    public void Emoji_are_one_sign_for_the_caret_and_for_deleting()
    {
        field.Focus();
        Keys.Type("a👨‍👩‍👧b");
        Press("Left");
        Press("Backspace");
        Assert.Equal("ab", field.Content);
        Assert.Equal(1, field.Caret);
    }

    [Fact]
    public void Selection_copy_cut_and_paste()
    {
        field.Focus();
        Keys.Type("one two");
        Press("Left", control: true, shift: true);
        Press("X", control: true);
        Assert.Equal(("one ", "two"), (field.Content, Clipboard.Text));
        Press("Home");
        Press("V", control: true);
        Assert.Equal("twoone ", field.Content);
        Press("A", control: true);
        Keys.Type("new");
        Assert.Equal("new", field.Content);
    }

    [Theory]
    [InlineData(ContentType.Number, "-1a2-3", "-123")]
    [InlineData(ContentType.Number, "٣4۵", "345")]
    [InlineData(ContentType.Decimal, "1.2.3", "1.23")]
    [InlineData(ContentType.Email, "a b@c", "ab@c")]
    [InlineData(ContentType.Any, "a\r\nb\u202Ec", "a bc")]
    public void Only_what_fits_is_taken(ContentType type, string typed, string expected)
    {
        field.ContentType = type;
        field.Focus();
        Keys.Type(typed);
        Assert.Equal(expected, field.Content);
    }

    [Fact]
    public void The_limit_never_cuts_a_sign_and_a_password_is_shown_as_dots()
    {
        var secret = Create(field => (field.CharacterLimit, field.ContentType) = (4, ContentType.Password), 200);
        secret.Focus();
        Keys.Type("abc😀d");
        Assert.Equal("abc", secret.Content);
        Assert.Equal("•••", secret.Label!.Content);
        Press("A", control: true);
        Press("C", control: true);
        Assert.Equal("", Clipboard.Text);
    }

    [Fact]
    public void A_tap_sets_the_caret_between_the_letters_it_hits_also_in_arabic()
    {
        field.Content = "WWWWWWWW";
        Scene.Current.Step();
        var left = field.Node.Rect.X + 26;
        Pointer.Tap(new Vector2(left + 1, 0));
        Assert.Equal(0, field.Caret);
        Pointer.Tap(new Vector2(180, 20));
        Assert.Equal(8, field.Caret);

        field.Content = "مرحبا";
        Scene.Current.Step();
        Pointer.Tap(new Vector2(left + 1, -20));
        Assert.Equal(5, field.Caret);
        Press("Right");
        Assert.Equal(4, field.Caret);
    }

    [Fact]
    public void Unfinished_text_of_an_input_method_is_shown_and_not_yet_content()
    {
        field.Focus();
        Keys.Type("ab");
        Press("Left");
        Keys.Compose("ni");
        Assert.Equal(("anib", "ab"), (field.Label!.Content, field.Content));
        Keys.Type("你");
        Assert.Equal("a你b", field.Content);
    }

    [Fact]
    public void Whoever_taps_on_send_keeps_the_syllable_that_his_input_method_was_still_at()
    {
        field.Focus();
        Keys.Type("안");
        Keys.Compose("녕");
        Pointer.Tap(new Vector2(0, -800));
        Assert.Equal("안녕", field.Content);
    }

    [Fact]
    public void Whoever_turns_to_another_window_in_the_middle_of_a_word_finds_it_again_and_can_go_on()
    {
        field.Focus();
        Keys.Type("안");
        Keys.Compose("녕");
        Scene.Current.SetFocused(false);
        Scene.Current.Step();
        Scene.Current.SetFocused(true);
        Assert.Equal("안녕", field.Content);
        Press("Backspace");
        Assert.Equal("안", field.Content);

        // This one has ended its word itself.
        Keys.Compose("녕");
        Scene.Current.SetFocused(false);
        Keys.Type("녕");
        Scene.Current.Step();
        Assert.Equal("안녕", field.Content);
    }

    [Fact]
    public void A_letter_at_which_a_field_fails_is_logged_and_does_not_end_the_program()
    {
        var log = new List<string>();
        Log.Written += (text, _, _) => log.Add(text);
        field.Accepts = static letter => letter != '!' ? true : throw new InvalidOperationException("bad letter");
        field.Focus();
        Keys.Type("a");
        Keys.Type("!");
        Keys.Type("b");
        Assert.Equal("ab", field.Content);
        Assert.Single(log);
    }

    [Fact]
    public void Tab_leads_to_the_next_field_and_a_tap_beside_ends_editing()
    {
        var second = Create(y: 300);
        field.Focus();
        Press("Tab");
        Assert.True(second.IsFocused);
        Pointer.Tap(new Vector2(0, -800));
        Assert.False(second.IsFocused);
    }

    [Fact]
    public void Tab_leaves_the_only_line_as_it_is()
    {
        field.Focus();
        Keys.Type("half a line");
        Press("Tab");
        Keys.Type(" more");
        Assert.Equal("half a line more", field.Content);
    }

    [Fact]
    public void Whoever_presses_return_before_he_has_written_anything_still_can()
    {
        field.Focus();
        Press("Return");
        Keys.Type(" ");
        Press("Return");
        Keys.Type("Lui");
        Assert.Equal(" Lui", field.Content);
    }

    [Fact]
    public void Tab_leads_to_no_field_that_lies_under_something()
    {
        var below = Create(y: 300);
        new Node("sheet", Scene.Current.Root) { SizeDelta = new Vector2(1000, 200), AnchoredPosition = new Vector2(0, 300) }.AddComponent<Image>();
        field.Focus();
        Press("Tab");
        Assert.True(field.IsFocused);
        Assert.False(below.IsFocused);
    }

    [Fact]
    public void The_back_key_breaks_off_what_he_writes_and_else_goes_to_the_window()
    {
        var (brokenOff, back) = (0, 0);
        field.onCancel.Add(() => brokenOff++);
        Keys.Back.Add(() => back++);

        // The window has opened with the keyboard in its field.
        field.Focus();
        GoBack();
        Assert.Equal((false, 1), (field.IsFocused, back));

        Pointer.Tap(field.Node);
        GoBack();
        Assert.Equal((false, 1), (field.IsFocused, back));

        field.Focus();
        Keys.Type("half a line");
        brokenOff = 0;
        var box = new Node("box", Scene.Current.Root) { SizeDelta = new Vector2(1000, 200) };
        box.AddComponent<Image>();
        GoBack();
        Assert.Equal((true, 2, 0), (field.IsFocused, back, brokenOff));
        box.DestroyNow();
        GoBack();
        Assert.Equal((false, 2, 1), (field.IsFocused, back, brokenOff));

        // What he has taken away, or brought from elsewhere, is written too.
        field.Node.SetActive(false);
        field.Node.SetActive(true);
        field.Focus();
        Press("Backspace");
        GoBack();
        Assert.Equal((false, 2), (field.IsFocused, back));

        static void GoBack()
        {
            Clock.Advance(1);
            Press("Escape");
        }
    }

    [Fact]
    public void A_key_that_is_held_sends_once_and_breaks_off_only_what_was_there_at_first()
    {
        var (sent, brokenOff) = (0, 0);
        field.onCancel.Add(() => brokenOff++);
        // What was wrong can be put right at once.
        field.onSubmit.Add(_ => sent++);
        field.onEndEdit.Add(_ => field.Focus());
        field.Focus();
        Keys.Type("4711");
        foreach (var name in new[] { "Return", "Escape" })
        {
            for (var i = 0; i < 5; i++)
                Keys.Press(new KeyPress(name, Repeated: i > 0));
        }
        Assert.Equal((1, 1), (sent, brokenOff));
    }

    [Fact]
    public void Whoever_presses_Enter_where_nothing_waits_for_it_writes_on()
    {
        var search = Create(y: 300);
        search.Focus();
        Keys.Type("Om");
        Press("Return");
        Keys.Type("ar");
        Assert.Equal("Omar", search.Content);
    }

    [Fact]
    public void In_a_conversation_line_follows_line()
    {
        field.SendsLines = true;
        var sent = new List<string>();
        field.onSubmit.Add(line =>
        {
            sent.Add(line);
            field.Content = "";
        });
        field.Focus();
        foreach (var line in (string[])["one", "two"])
        {
            Keys.Type(line);
            Press("Return");
        }
        Assert.Equal(["one", "two"], sent);
    }

    [Fact]
    public void Two_clicks_select_the_word_and_three_the_line()
    {
        var lines = Create(field => field.Multiline = true, 300);
        lines.Node.Size = new Vector2(400, 300);
        lines.Content = "first words\nsecond";
        Scene.Current.Step();
        var place = lines.Node.LocalToWorld(new Vector2(lines.Node.Rect.X + 50, lines.Node.Rect.Max.Y - 40));
        Pointer.Tap(place);
        Pointer.Tap(place);
        Assert.Equal("first", lines.SelectedText);
        Pointer.Tap(place);
        Assert.Equal("first words", lines.SelectedText);
    }

    [Fact]
    public void The_caret_stands_in_a_new_line_before_anything_is_written_there()
    {
        var lines = Create(field => field.Multiline = true, 300);
        lines.Node.Size = new Vector2(400, 300);
        lines.Focus();
        Keys.Type("one");
        Press("Return");
        Scene.Current.Step();
        Press("Up");
        Assert.Equal(0, lines.Caret);
        Press("Down");
        Assert.Equal(4, lines.Caret);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void The_caret_stands_in_the_row_of_the_first_letter_before_that_is_written(bool isMultiline)
    {
        var lines = Create(field => field.Multiline = isMultiline, 300);
        lines.Node.Size = new Vector2(400, 300);
        lines.Focus();
        var before = PlaceOfCaret().Y;
        Keys.Type("i");
        Assert.InRange(PlaceOfCaret().Y - before, -1, 1);
    }

    static (int X, int Y) PlaceOfCaret()
    {
        Scene.Current.Step();
        using var picture = Painter.Picture(Scene.Current.Root, 1);
        using var pixels = picture.PeekPixels();
        var colour = new SKColor(0x14, 0x86, 0x9F);
        return (from y in Enumerable.Range(0, picture.Height) from x in Enumerable.Range(0, picture.Width) where pixels.GetPixelColor(x, y) == colour select (x, y)).FirstOrDefault();
    }

    /// <summary>The text had been moved as it grew longer than its field.</summary>
    [Theory]
    [InlineData(true, "123\n")]
    [InlineData(false, "word ")]
    [InlineData(false, "كلمة ")]
    public void Whoever_takes_away_most_of_a_long_text_sees_what_is_left_and_what_he_writes_then(bool isMultiline, string part)
    {
        const int near = 4;
        Direction.RightToLeft = Direction.IsFromRight(part);
        var lines = Create(field => field.Multiline = isMultiline, 300);
        lines.Node.Size = new Vector2(400, isMultiline ? 300 : 100);
        lines.Focus();
        Keys.Type(part[..1]);
        var first = PlaceOfCaret();
        Keys.Type(string.Concat(Enumerable.Repeat(part, 40)) + part[..1]);
        var last = PlaceOfCaret();
        lines.Select(part.Length * 20 + 2, lines.Content.Length);
        Press("Backspace");
        Assert.InRange(Away(last), 0, near);
        Press("A", control: true);
        Keys.Type(part[..1]);
        Assert.InRange(Away(first), 0, near);

        static float Away((int X, int Y) from) => PlaceOfCaret() is var now ? Vector2.Distance(new(from.X, from.Y), new(now.X, now.Y)) : 0;
    }

    [Fact]
    public void Home_and_end_stay_in_the_row_also_where_the_text_was_broken()
    {
        var lines = Create(field => field.Multiline = true, 300);
        lines.Node.Size = new Vector2(400, 300);
        lines.Content = "a long sentence that needs more than one row to be read";
        Scene.Current.Step();
        lines.Focus();
        lines.Caret = 3;
        Press("End");
        var end = lines.Caret;
        Assert.InRange(end, 10, lines.Content.Length - 10);
        Press("End");
        Assert.Equal(end, lines.Caret);
        Press("Home");
        Assert.Equal(0, lines.Caret);
        Press("End", control: true);
        Assert.Equal(lines.Content.Length, lines.Caret);
    }

    [Fact]
    public void What_was_done_can_be_undone_and_a_password_is_not_cut()
    {
        field.Focus();
        foreach (var letter in "one two")
            Keys.Type(letter.ToString());
        Press("Backspace", control: true);
        Press("Z", control: true);
        Assert.Equal("one two", field.Content);
        Press("Z", control: true);
        Press("Z", control: true);
        Assert.Equal("one", field.Content);
        Press("Z", control: true, shift: true);
        Assert.Equal("one ", field.Content);

        field.ContentType = ContentType.Password;
        Press("A", control: true);
        Press("X", control: true);
        Assert.Equal("one ", field.Content);
    }
}
