using System.Numerics;
using System.Text;
using System.Text.RegularExpressions;
using SkiaSharp;

namespace Vorna.Engine.Tests;

public sealed class TextTests
{
    readonly List<string> log = [];
    readonly Text text;

    public TextTests()
    {
        App.Restart();
        Clock.MoveByHand();
        Log.Written += (line, _, _) => log.Add(line);
        text = new Node("text", Scene.Current.Root) { SizeDelta = new Vector2(400, 120) }.AddComponent<Text>();
    }

    [Fact]
    public void Any_string_can_be_shown()
    {
        string[] parts =
        [
            "\u2067", "\u2069", "\u202E", "\n", "\r", "\0", "\uD83D", "\uDE00", "😀", "👨‍👩‍👧‍👦", "❤️‍🔥", "1️⃣", "🇸🇦", "A", " ", "أهلًا", "शक्ति", "ไทย", "開始",
            "\uFE0F", "\u200D", "<b>", "</size>", "<color=#12>", "<quad size=99999 width=-3>", "<link=", "\uFFFC", "\uFFFF", "e\u0301\u0301", "\t",
        ];
        var random = new Random(3);
        for (var i = 0; i < 1500; i++)
        {
            var content = new StringBuilder();
            for (var length = random.Next(12); length > 0; length--)
                content.Append(parts[random.Next(parts.Length)]);
            (text.Wrap, text.Balance, text.MaxLines, text.SmallestSize) = (random.Next(2) == 0, random.Next(2) == 0, random.Next(3), random.Next(2) * 20);
            text.Content = content.ToString();
            Assert.True(float.IsFinite(text.PreferredWidth) && text.PreferredHeight >= 0);
            if (i % 10 == 0)
                Painter.Picture(text.Node, 0.5f).Dispose();
        }
        text.Wrap = true;
        text.Content = new string('w', 100_000) + string.Concat(Enumerable.Repeat("some words ", 10_000));
        Painter.Picture(text.Node).Dispose();
        Assert.Empty(log);
    }

    [Theory]
    [InlineData("😀")]
    [InlineData("👩🏽‍🚀")]
    [InlineData("1️⃣")]
    [InlineData("🇸🇦")]
    public void Emoji_are_pictures_on_every_system(string emoji)
    {
        text.Content = emoji;
        using var picture = Painter.Picture(text.Node);
        using var pixels = SKBitmap.FromImage(picture);
        Assert.Contains(pixels.Pixels, colour => Math.Max(colour.Red, Math.Max(colour.Green, colour.Blue)) - Math.Min(colour.Red, Math.Min(colour.Green, colour.Blue)) > 60);
        Assert.True(pixels.Pixels.Count(colour => colour.Alpha > 200) > text.FontSize * text.FontSize / 2);
    }

    [Fact]
    public void Lines_read_from_right_to_left_begin_below_each_other()
    {
        (text.Alignment, text.Content) = ("right", "أهلًا أهلًا\nأهلًا أهلًا");
        var ends = text.CharacterBoxes.GroupBy(box => box.Y).Select(line => line.Max(box => box.Max.X)).ToList();
        Assert.Equal(2, ends.Count);
        Assert.Equal(ends[0], ends[1], 0.1f);
    }

    [Theory]
    [InlineData("Hello, this is سنة 2019 مرت and more", "سنة 2019 مرت")]
    [InlineData("My friend محمد 7", "محمد 7")]
    [InlineData("It began at الساعة 12:30 (yes)", "الساعة 12:30")]
    public void Numbers_stay_among_the_words_that_are_read_from_right_to_left(string line, string phrase)
    {
        text.Alignment = "left";
        text.Content = phrase;
        var alone = text.CharacterBoxes.Select(static box => box.X).ToList();
        text.Content = line;
        var before = line[..line.IndexOf(phrase, StringComparison.Ordinal)].Count(static letter => letter != ' ');
        var within = text.CharacterBoxes.Skip(before).Take(alone.Count).Select(static box => box.X).ToList();
        Assert.All(alone.Zip(within), pair => Assert.Equal(pair.First - alone.Min(), pair.Second - within.Min(), 1f));
    }

    [Fact]
    public void Words_with_a_way_of_their_own_stand_in_a_line_as_they_stand_alone()
    {
        const string Said = "Hello قط هادئ, how are you?";
        text.Alignment = "left";
        text.Content = "\u200E" + Said;
        var alone = text.CharacterBoxes.TakeLast(Said.Count(static letter => letter != ' ')).Select(static box => box.X).ToList();
        text.Content = $"\u200Fيونس <way=left>{Said}</way>";
        var within = text.CharacterBoxes.TakeLast(alone.Count).Select(static box => box.X).ToList();
        Assert.All(alone.Zip(within), pair => Assert.Equal(pair.First - alone.Min(), pair.Second - within.Min(), 1f));
    }

    [Theory]
    [InlineData("غرفة Lucky Lion", true)]
    [InlineData("Lucky Lion مرحبا بك في الغرفة", true)]
    [InlineData("غرفة ahmed99", true)]
    [InlineData("محمد's room", false)]
    [InlineData("محمد has won the game", false)]
    public void A_text_is_read_in_its_own_language_whatever_names_it_has(string line, bool isFromRight)
    {
        text.Alignment = "left";
        text.Content = line;
        var alone = text.CharacterBoxes.Select(static box => box.X).ToList();
        text.Content = Direction.SignOf(isFromRight) + line;
        Assert.Equal(alone, text.CharacterBoxes.TakeLast(alone.Count).Select(static box => box.X));
    }

    [Theory]
    [InlineData("")]
    [InlineData("Ben: ")]
    public void A_name_at_the_end_of_a_quoted_line_stands_beside_its_last_word(string before)
    {
        text.Alignment = "left";
        text.Content = $"{before}<way=right>مرحبا يا Swift Lion</way>";
        var words = text.CharacterBoxes.Skip(before.Count(static letter => letter != ' ')).Take("مرحبايا".Length).Min(static box => box.X);
        var name = text.CharacterBoxes.TakeLast("SwiftLion".Length).Max(static box => box.Max.X);
        Assert.Equal(TextMeasure.Width("a a", text.FontSize, text.FontWeight) - TextMeasure.Width("aa", text.FontSize, text.FontWeight), words - name, 1f);
    }

    /// <summary>In brackets stands the name, by itself; nothing of the sentence goes with it.</summary>
    [Theory]
    [InlineData("You are in [غرفة ahmed99] now")]
    [InlineData("[محمد]: 50 coins")]
    [InlineData("[محمد] 7, [سارة] 12")]
    [InlineData("هدية من [Lucky Lion 7]: 50 عملة")]
    public void A_name_in_a_sentence_keeps_its_own_order_and_leaves_the_rest_in_its_place(string line)
    {
        text.Alignment = "left";
        var isFromRight = Direction.IsFromRight(Regex.Replace(line, @"\[.*?\]", ""));
        var whole = Boxes(Direction.SignOf(isFromRight) + line.Replace('[', Direction.Apart).Replace(']', Direction.EndOfApart));
        var parts = line.Split('[', ']').Where(static part => part.Length > 0).ToArray();
        var edge = isFromRight ? -whole.Max(static box => box.Max.X) : whole.Min(static box => box.X);
        foreach (var part in parts)
        {
            var letters = whole[..part.Count(static letter => letter != ' ')];
            whole = whole[letters.Length..];
            var (first, last) = isFromRight ? (-letters.Max(static box => box.Max.X), -letters.Min(static box => box.X)) : (letters.Min(static box => box.X), letters.Max(static box => box.Max.X));
            Assert.True(first >= edge - 1);
            edge = last;
            if (!line.Contains($"[{part}]"))
                continue;
            var alone = Boxes(part);
            Assert.All(alone.Zip(letters), pair => Assert.Equal(pair.First.X - alone.Min(static box => box.X), pair.Second.X - letters.Min(static box => box.X), 1f));
        }

        // Signs of direction are letters without a width.
        Rect[] Boxes(string words)
        {
            text.Content = words;
            return [.. text.CharacterBoxes.Where(static box => box.Max.X > box.X + 0.1f)];
        }
    }

    [Fact]
    public void Balanced_lines_are_about_equally_long_and_no_more_than_before()
    {
        (text.Wrap, text.Content) = (true, "If you leave now, you can not play again");
        var (width, height) = (text.PreferredWidth, text.PreferredHeight);
        text.Balance = true;
        Assert.InRange(text.PreferredWidth, 200, width - 20);
        Assert.Equal(height, text.PreferredHeight);

        text.Content = "Incomprehensibilities abound";
        Assert.True(text.PreferredWidth >= TextMeasure.Width("Incomprehensibilities", text.FontSize));
    }

    [Fact]
    public void The_size_is_right_at_once_and_a_long_text_shrinks_or_ends_in_dots()
    {
        (text.Style, text.Content) = ("label", "Play");
        var small = text.PreferredWidth;
        text.Content = "Play with friends";
        Assert.True(text.PreferredWidth > small * 3);
        Assert.Equal(text.PreferredWidth, TextMeasure.Width("Play with friends", 36, 700), 1f);

        text.Node.SizeDelta = new Vector2(120, 60);
        text.SmallestSize = 10;
        Assert.True(text.CharacterBoxes.Max(box => box.Max.X) <= text.Node.Rect.Max.X + 1);

        text.SmallestSize = 0;
        text.MaxLines = 1;
        Assert.True(text.CharacterBoxes.Count < "Playwithfriends".Length);
    }

    [Fact]
    public void Characters_links_and_pictures_in_the_text_have_their_places()
    {
        text.Alignment = "left top";
        text.Content = "ab <link=rules><color=nocolour>cd</color></link><quad size=2>";

        var boxes = text.CharacterBoxes;

        Assert.Equal(5, boxes.Count);
        Assert.True(boxes.Zip(boxes.Skip(1)).All(pair => pair.First.Max.X <= pair.Second.X + 0.5f));
        Assert.Equal("rules", text.LinkAt(boxes[3].Centre));
        Assert.Null(text.LinkAt(boxes[0].Centre));
        Assert.Equal(72, boxes[4].Width, 1f);
    }

    [Theory]
    [InlineData("Line 7: who plays after this song? 🎉 I do, and so do all the others who are here")]
    [InlineData("<quad size=1 width=3><b>محمد</b>  من يلعب بعد هذه الأغنية؟ Now me, and then you  ")]
    [InlineData("one\n<way=right>أهلًا hello 12</way> and a wooooooooooooooooooooooooooooooooooooooooooooooord  \n")]
    public void A_box_as_narrow_as_its_text_asks_for_shows_the_same_lines_as_one_that_always_was(string content)
    {
        for (var width = 120; width < 900; width += 37)
        {
            (text.Wrap, text.Alignment, text.Content, text.Node.SizeDelta) = (true, "left top", content, new Vector2(width, 600));
            var narrow = new Vector2(text.PreferredWidth + 2, 600);
            text.Node.SizeDelta = narrow;
            var always = new Node("always", Scene.Current.Root) { SizeDelta = narrow }.AddComponent<Text>();
            (always.Wrap, always.Alignment, always.Content) = (true, "left top", content);

            Assert.Equal(always.CharacterBoxes, text.CharacterBoxes);
        }
    }

    [Fact]
    public void Texts_with_a_key_follow_the_language()
    {
        text.Key = "play";
        Text.Localise = key => key + " in English";
        var english = text.PreferredWidth;
        Assert.Equal("play in English", text.Content);

        Text.Localise = key => key + " in another language";

        Assert.Equal("play in another language", text.Content);
        Assert.True(text.PreferredWidth > english);
    }
}
