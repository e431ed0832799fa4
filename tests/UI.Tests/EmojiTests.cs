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
    public void A_name_can_not_cover_the_screen(string name)
    {
        var label = new Node("Name", Scene.Current.Root).AddComponent<EmojiText.EmojiText>();
        label.FontSize = 30;
        label.Content = name;
        Assert.True(label.PreferredHeight < 100);
        Assert.True(label.PreferredWidth < 100);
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
}
