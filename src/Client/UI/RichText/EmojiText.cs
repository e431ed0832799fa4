using System.Globalization;
using System.Text.RegularExpressions;
using Vorna;
using Vorna.Engine;

namespace EmojiText;

/// <summary>
/// The label for what people write: names, chat lines, signatures. Emoji are drawn as the pictures of the game, and everything else as it was
/// written, markup too; only the colours of mentions count.
/// </summary>
public partial class EmojiText : Text
{
    const float ICON_SCALE = 1.2f;

    [Bind] bool useBottom;
    [Bind] bool useTop;
    [Bind] float minHeight;

    /// <summary>The text is the game's own, and its markup counts. People's words get into it with <see cref="TextFormat"/>.</summary>
    [Bind] bool fromGame;

    float _originWidth;
    (string Text, string Markup) parsed = ("", "");

    /// <summary>Makes ready on a worker what the first name would wait for.</summary>
    public static void Prepare() => Workers.Run(static () => Mention().IsMatch("") || TagHere().IsMatch("") || Tag().IsMatch(""));

    public override string Content
    {
        get => base.Content;
        set
        {
            base.Content = value;
            UpdateBottom();
        }
    }

    /// <summary>The text as it was set.</summary>
    public string OrignalText => Content;

    /// <summary>The label's height follows its text, which hangs from the top or grows from below.</summary>
    public bool UseBottom
    {
        get => useBottom;
        set
        {
            useBottom = value;
            UpdateBottom();
        }
    }

    protected override string Markup
    {
        get
        {
            if (parsed.Text != Content)
                parsed = (Content, fromGame ? WithPictures(Content) : string.Concat(Written(Content).Select(piece => piece.Markup)));
            return parsed.Markup;
        }
    }

    protected override bool HasMarkup => true;

    public override IEnumerable<Sign> SignsOf(string text)
    {
        foreach (var (sign, _) in Written(text))
            yield return sign;
    }

    /// <summary>Somebody's words: pictures and coloured mentions each count as one sign, all other markup is shown as it is written.</summary>
    static IEnumerable<(Sign Sign, string Markup)> Written(string text)
    {
        for (var at = 0; at < text.Length;)
        {
            var piece = WrittenPiece(text, at);
            yield return piece;
            at += piece.Sign.Length;
        }
    }

    static (Sign Sign, string Markup) WrittenPiece(string text, int at)
    {
        if (text[at] == '<' && Mention().Match(text, at) is { Success: true } mention)
        {
            var name = Written(mention.Groups["name"].Value).ToList();
            return (new Sign(mention.Length, name.Sum(piece => piece.Sign.Shown)), $"{mention.Groups["open"]}{string.Concat(name.Select(piece => piece.Markup))}</color>");
        }
        if (text[at] == '{' && TagHere().Match(text, at) is { Success: true } tag && Picture(tag) is { } picture && picture != tag.Value)
            return (new Sign(tag.Length, 1), picture);

        var sign = Sign.Next(text, at);
        if (text[at] < '\u0080' && sign.Length == 1)
            return (sign, text[at] == '<' ? Literal("<") : text[at].ToString());
        var letters = text.Substring(at, sign.Length);
        var written = EmojiHelper.ParseEmojiCharSequence(letters);
        return written == letters ? (sign, letters) : (sign with { Shown = 1 }, Tag().Replace(written, Picture));
    }

    static string WithPictures(string text)
    {
        var tagged = EmojiHelper.ParseEmojiCharSequence(text);
        return tagged.Contains('{') ? Tag().Replace(tagged, Picture) : tagged;
    }

    static string Picture(Match tag) =>
        EmojiHelper.PathOf(tag.Groups[1].Value, out var isEmoji) is { } path
            ? string.Create(CultureInfo.InvariantCulture, $"<quad sprite={path} size={ICON_SCALE}{(isEmoji ? "" : " tint")}>")
            : tag.Value;

    /// <summary>Makes the label as high as its text, but at least as high as it should be.</summary>
    public void UpdateBottom()
    {
        if (useBottom || useTop)
            Node.Size = Node.Size with { Y = Math.Max(minHeight, PreferredHeight) };
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        UpdateBottom();
    }

    /// <summary>How wide a text is in this label; a line break fills the rest of a line.</summary>
    public float GetTextWidth(string? sourceString)
    {
        var tagged = EmojiHelper.ParseEmojiCharSequence(sourceString);
        var pictures = 0;
        var letters = Tag().Replace(tagged, tag =>
        {
            if (EmojiHelper.PathOf(tag.Groups[1].Value, out _) == null)
                return tag.Value;
            pictures++;
            return "";
        });
        var lines = letters.Split('\n');
        return pictures * FontSize * ICON_SCALE + (lines.Length - 1) * Node.Size.X
            + lines.Sum(line => line.Length > 0 ? TextMeasure.Width(line, FontSize, FontWeight) : 0);
    }

    /// <summary>Shows a name, shortened until it fits.</summary>
    public string OptimizeName(string name, int len, bool endstr = true, float maxWidth = 0, bool lessLenShowEndStr = false)
    {
        if (maxWidth != 0)
            _originWidth = maxWidth;
        else if (_originWidth == 0)
            _originWidth = Node.Size.X;

        // However many letters it has, what fits is not cut.
        for (var most = _originWidth > 0 && GetTextWidth(name) <= _originWidth ? int.MaxValue : len; ; most--)
        {
            name = KestroHelper.OptimizeName(name, most, endstr && !(lessLenShowEndStr && most >= len));
            if (most <= 1 || _originWidth <= 0 || GetTextWidth(name) <= _originWidth)
                break;
        }
        Content = name;
        return name;
    }

    public static bool ContainsEmoji(string? source)
    {
        for (var i = 0; i < source?.Length; i++)
        {
            var letter = source[i];
            if (char.IsHighSurrogate(letter))
            {
                if (i + 1 < source.Length && char.IsLowSurrogate(source[i + 1]) && char.ConvertToUtf32(letter, source[i + 1]) is >= 0x1D001 and <= 0x1F77F)
                    return true;
                continue;
            }
            if (letter is >= '\u2100' and <= '\u27FF' and not '\u263B' or >= '\u2B05' and <= '\u2B07' or '\u2B1B' or '\u2B1C' or '\u2B50' or '\u2B55'
                or '\u2934' or '\u2935' or '\u3030' or '\u303D' or >= '\u3297' and <= '\u3299' or '\u00A9' or '\u00AE')
                return true;
            if (i + 1 < source.Length && source[i + 1] == '\u20E3')
                return true;
        }
        return false;
    }

    [GeneratedRegex(@"\G(?<open><color=#\w{1,8}>)(?<name>@[^<]*)</color>")]
    private static partial Regex Mention();

    [GeneratedRegex(@"\G\{([^{}]+)\}")]
    private static partial Regex TagHere();

    [GeneratedRegex(@"\{([^{}]+)\}")]
    private static partial Regex Tag();
}

/// <summary>Takes touches and draws nothing.</summary>
public sealed class DummyImage : Image
{
    public override void Paint(SkiaSharp.SKCanvas canvas, SkiaSharp.SKSize size, float alpha)
    {
    }
}
