using System.Numerics;
using Vorna.Engine;

namespace Vorna.Tests;

public class EmojiTests
{
    public EmojiTests() => TestApp.Start();

    [Theory]
    [InlineData("a😂b", "a{1f602}b")]
    [InlineData("⚡️!", "{26a1}!")]
    [InlineData("{hello}", "{hello}")]
    [InlineData("\uD83D", "\uD83D")]
    [InlineData("👩🏻‍🦰", "{1f469-1f3fb-200d-1f9b0}")]
    [InlineData("👩🏽‍🚀 ❤️‍🔥 🇪🇸", "👩🏽‍🚀 ❤️‍🔥 🇪🇸")]
    [InlineData("★ {coin}", "{2605} {coin}")]
    [InlineData(null, "")]
    public void Known_emoji_are_written_by_name(string? text, string written) => Assert.Equal(written, EmojiHelper.ParseEmojiCharSequence(text));

    [Theory]
    [InlineData("abc", false)]
    [InlineData("☻", false)]
    [InlineData("©", true)]
    [InlineData("1⃣", true)]
    [InlineData("😀", true)]
    [InlineData("a\uD83D", false)]
    public void Emoji_are_recognised(string text, bool contains) => Assert.Equal(contains, EmojiText.EmojiText.ContainsEmoji(text));

    /// <summary>The bubble of whoever sends another one stays empty.</summary>
    [Fact]
    public void Each_face_of_the_game_has_its_picture_and_its_movement()
    {
        var figure = Templates.Load("Blueprints/Figures/Emoji")!.GetComponent<Animator>()!;
        var faces = VornaEmojiLogic.Inst.LogicData.LocalEmojiConfigs;
        Assert.NotEmpty(faces);
        Assert.Empty(faces.Where(face => !figure.HasState(face.spine!) || Pictures.Find($"Textures/Emoji/{face.privateMsg}") == null).Select(static face => face.gameMsg));
    }

    [Fact]
    public void An_emoji_takes_its_room_and_a_name_is_cut_until_it_fits()
    {
        var label = new Node("Name", Scene.Current.Root).AddComponent<EmojiText.EmojiText>();
        label.FontSize = 30;
        Assert.Equal(0, label.GetTextWidth(""));
        Assert.Equal(36, label.GetTextWidth("😂"));
        Assert.Equal("Ana", label.OptimizeName("Ana", 10, true, 200));
        var cut = label.OptimizeName("Wolfeschlegelsteinhausenbergerdorff", 30, true, 200);
        Assert.EndsWith("...", cut);
        Assert.True(label.PreferredWidth <= 200);
    }

    [Theory]
    [InlineData("<size=900>W</size>")]
    [InlineData("<size=\"9e2\">W</size>")]
    [InlineData("<quad sprite=Textures/Look/coin size=8 width=40>W")]
    [InlineData("<link=http://elsewhere>free coins</link>")]
    [InlineData("I <3 <b>you")]
    public void A_name_is_shown_as_it_was_written(string name)
    {
        var label = new Node("Name", Scene.Current.Root).AddComponent<EmojiText.EmojiText>();
        label.FontSize = 30;
        label.Content = name;
        Assert.Equal(Letters(name), label.CharacterBoxes.Count);
        Assert.True(label.PreferredHeight < 100);

        var toast = new Node("Toast", Scene.Current.Root).AddComponent<Text>();
        toast.Content = TextFormat.Fill("<b>{0}</b> gives {1}", name, new Marked("<i>2</i>"));
        Assert.Equal(Letters($"{name} gives 2"), toast.CharacterBoxes.Count);

        static int Letters(string text) => text.Count(letter => letter != ' ');
    }

    [Fact]
    public void A_label_can_grow_with_its_text()
    {
        var label = new Node("Line", Scene.Current.Root) { SizeDelta = new Vector2(300, 40) }.AddComponent<EmojiText.EmojiText>();
        label.UseBottom = true;
        label.Content = "a\nb\nc";
        Assert.Equal(label.PreferredHeight, label.Node.Size.Y);
        Assert.True(label.Node.Size.Y > 100);
    }

    static (InputField Input, EmojiText.EM_EmojiInputFiled Emoji, List<string> Told) Field(int most = 16)
    {
        var node = new Node("Field") { SizeDelta = new Vector2(600, 100) };
        node.AddComponent<Image>();
        var input = node.AddComponent<InputField>();
        var emoji = node.AddComponent<EmojiText.EM_EmojiInputFiled>();
        emoji.MaxCharLength = most;
        node.SetParent(Scene.Current.Root);
        var told = new List<string>();
        emoji.RegisterChangeAction(told.Add);
        input.Focus();
        return (input, emoji, told);
    }

    [Theory]
    [InlineData("abcdefghijklmnopq", "abcdefghijklmnop")]
    [InlineData("一二三四五六七八九", "一二三四五六七八")]
    [InlineData("abcdefghijklmno😂", "abcdefghijklmno")]
    [InlineData("abcdefghijk👩🏻‍🦰", "abcdefghijk")]
    public void What_is_typed_ends_with_a_whole_sign_at_its_limit(string typed, string kept)
    {
        var (input, emoji, _) = Field();
        Keys.Type(typed);
        Assert.Equal(kept, emoji.GetInputText());
        Assert.Equal(input.Content, emoji.InputFieldText);
        TestApp.Run(0.1);
    }

    [Fact]
    public void A_typed_emoji_is_shown_as_a_picture_and_goes_as_one_sign()
    {
        var (input, _, told) = Field(40);
        Keys.Type("a😂b👩🏻‍🦰<b>");
        var before = input.Label!.PreferredWidth;
        Assert.Equal(7, input.Label.CharacterBoxes.Count);
        for (var i = 0; i < 3; i++)
            Keys.Press("Backspace");
        Assert.Equal("a😂b👩🏻‍🦰", input.Content);
        Assert.True(input.Label.PreferredWidth < before);
        Keys.Press("Backspace");
        Keys.Press("Left");
        Keys.Press("Backspace");
        Assert.Equal("ab", input.Content);
        Assert.Equal("ab", told[^1]);
    }

    [Fact]
    public void A_mention_stands_before_the_text_until_it_is_deleted()
    {
        var (input, emoji, told) = Field(40);
        emoji.m_atUser = "@player1 ";
        emoji.SetInputText("");
        Assert.Equal("@player1 ", emoji.GetInputText());
        Keys.Type("hi");
        Assert.Equal("hi", input.Label!.Content);
        Assert.Equal("@player1 hi", told[^1]);
        for (var i = 0; i < 3; i++)
            Keys.Press("Backspace");
        Assert.Equal("", emoji.GetInputText());
        Assert.Equal("", told[^1]);
        Assert.Equal(0, input.Lead);
    }

    [Theory]
    [InlineData("Home", "Delete")]
    [InlineData("End", "Backspace")]
    public void A_mention_within_the_text_is_deleted_as_a_whole(string way, string key)
    {
        var (input, emoji, _) = Field(60);
        emoji.SetInputText("<color=#ff0000>@player1</color>");
        Assert.Equal(8, input.Label!.CharacterBoxes.Count);
        input.Caret = 20;
        Assert.Equal(0, input.Caret);
        Keys.Press(way);
        Keys.Press(key);
        Assert.Equal("", input.Content);
    }

    [Fact]
    public void A_megabyte_can_be_pasted()
    {
        var (input, emoji, _) = Field(100);
        Clipboard.Text = string.Concat(Enumerable.Repeat("😂<b>{coin}", 100_000));
        Keys.Press(new KeyPress("V", Control: true));
        Assert.InRange(input.Content.Length, 90, 100);
        emoji.SetInputText(new string('{', 1_000_000));
        Assert.Equal(new string('{', 100), input.Content);
        emoji.SetInputText("half \uD83D");
        Assert.Equal("half ", input.Content);
    }

    [Theory]
    [InlineData("Ana 🌹", false, false)]
    [InlineData("Ana 🌹", true, false)]
    [InlineData("Wolfeschlegelsteinhausen", false, true)]
    [InlineData("Sara Lopes", true, true)]
    public void A_name_that_is_too_long_runs_round_after_round(string text, bool fromHalf, bool runs)
    {
        var pages = new OwnTemplates();
        var name = pages.Make($"""<Text class="EmojiText.EmojiText" style="name" size="300,60"><ScrollName m_turnNormal="{(fromHalf ? "true" : "false")}"/></Text>""").GetComponentInChildren<ScrollName>()!;
        name.Name = text;
        TestApp.Run(0.9);
        var label = name.GetComponent<Text>()!;
        Assert.Equal(runs ? 0 : null, label.Run?.Way);
        TestApp.Run(0.6);
        Assert.Equal(runs, label.Run?.Way > 20);
        TestApp.Run((label.PreferredWidth + 100) / 80 - 0.2);
        Assert.Equal(runs ? 0 : null, label.Run?.Way);
        pages.Dispose();
    }
}
