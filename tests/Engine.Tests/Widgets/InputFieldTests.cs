using System.Numerics;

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
    public void Tab_leads_to_the_next_field_and_a_tap_beside_ends_editing()
    {
        var second = Create(y: 300);
        field.Focus();
        Press("Tab");
        Assert.True(second.IsFocused);
        Pointer.Tap(new Vector2(0, -800));
        Assert.False(second.IsFocused);
    }
}
