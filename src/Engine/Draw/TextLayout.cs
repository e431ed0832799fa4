using System.Globalization;
using System.Text;
using System.Text.RegularExpressions;
using SkiaSharp;
using Topten.RichTextKit;

namespace Vorna.Engine;

/// <summary>All that decides where the letters of a text lie.</summary>
readonly record struct TextRequest(string Text, bool Rich, float Size, int Weight, float Line, float Width, int Lines, bool IsEdited = false, bool Balanced = false);

/// <summary>A text that is broken into lines, its letters in their places. Lines lie below each other, each as high as the style says.</summary>
sealed partial class TextLayout
{
    /// <summary>Of the letter size: capital letters reach so high above the baseline.</summary>
    public const float CapitalHeight = 0.6f;

    const int LongestText = 20_000;

    static readonly AppStatic<Dictionary<TextRequest, TextLayout>> known = new(static () => []);

    readonly List<Line> lines = [];
    readonly List<Run> runs = [];
    readonly List<Character> characters = [];

    TextLayout(in TextRequest request)
    {
        Request = request;
        Build(request);
        Width = lines.Count == 0 ? 0 : lines.Max(line => line.Width);
        Height = lines.Sum(line => line.Height);
    }

    public TextRequest Request { get; }

    public float Width { get; }

    public float Height { get; }

    public bool IsCut { get; private set; }

    public IReadOnlyList<Line> Lines => lines;

    public IReadOnlyList<Run> Runs => runs;

    /// <summary>No interface: what goes through one by its own types isn't compiled ahead, and the first line with a picture would hold its frame up.</summary>
    public List<Character> Characters => characters;

    /// <summary>The same text is laid out once.</summary>
    public static TextLayout Of(in TextRequest request)
    {
        var layouts = known.Value;
        if (layouts.TryGetValue(request, out var layout))
            return layout;
        if (layouts.Count >= 3000)
            layouts.Clear();
        return layouts[request] = new TextLayout(request);
    }

    /// <summary>Whoever makes a box as narrow as its text asks for the same lines again, in less room.</summary>
    public bool StandsFor(in TextRequest request) =>
        request is { Width: > 0, IsEdited: false, Balanced: false } && !IsCut && Width + 1 <= request.Width && (Request.Width == 0 || Request.Width >= request.Width)
        && Request with { Width = request.Width } == request;

    /// <summary>Loads what all texts need; may run on a worker.</summary>
    public static void Prepare() => _ = new TextLayout(new TextRequest("Ab أه", false, 36, 700, 1, 0, 0));

    /// <summary>Where a line begins in a block that is as wide as its longest line; 0 aligns left, 1 right.</summary>
    public float Start(Line line, float align) => (Width - line.Width) * align;

    void Build(in TextRequest request)
    {
        var block = Block;
        IsCut = block.Truncated;
        Take(block, request);
        if (!request.IsEdited)
            Block = null!;
    }

    /// <summary>Kept only for texts that are edited: it knows where a caret can stand.</summary>
    TextBlock Block { get => field ??= Lay(Request); set; }

    static TextBlock Lay(in TextRequest request)
    {
        _ = Fonts.Installed;
        var text = request.Text.Length <= LongestText ? request.Text : request.Text[..LongestText] + "…";
        var spans = request.Rich ? Markup.Read(text) : [new Span(text)];
        if (!request.IsEdited && text.Contains(Direction.Apart))
            spans = ReadApart(spans);
        var block = new TextBlock
        {
            MaxWidth = request.Width > 0 ? request.Width : null,
            MaxLines = request.Lines > 0 ? request.Lines : null,
            BaseDirection = request.IsEdited ? TextDirection.Auto : DirectionOf(spans),
            Alignment = TextAlignment.Left,
        };
        foreach (var span in spans)
            Add(block, span, request);
        block.Layout();
        if (request.Balanced && request.Width > 0 && !block.Truncated)
            Balance(block, request.Width);
        var isFromRight = IsReadFromRight(block.BaseDirection, spans);
        MendOrder(block, isFromRight);
        if (spans.Any(static span => span.Way != null))
            MendQuotes(block, isFromRight);
        return block;
    }

    /// <summary>What was filled into a sentence is read as it would be alone, and the sentence as if it weren't there.</summary>
    static List<Span> ReadApart(List<Span> spans)
    {
        char[] ends = [Direction.Apart, Direction.EndOfApart];
        var (parts, place, read) = (string.Concat(spans.Select(static span => span.Text)).Split(ends), 0, new List<Span>());
        foreach (var span in spans)
        {
            foreach (var (index, text) in span.Text.Split(ends).Index())
            {
                place += Math.Min(index, 1);
                if (text.Length > 0 || span.Quad != null)
                    read.Add(span with { Text = text, Way = place % 2 == 0 ? span.Way : IsReadFromRight([new Span(parts[place])]) ? TextDirection.RTL : TextDirection.LTR });
            }
        }
        return read;
    }

    /// <summary>
    /// A number among words that are read from right to left goes with them: "محمد 7" stands in an English line as it stands alone. The line breaker
    /// takes the number for a part of the English words, and would tear a sentence apart at it.
    /// </summary>
    static void MendOrder(TextBlock block, bool isFromRight)
    {
        if (block.FontRuns.All(static run => run.Direction != TextDirection.RTL) || isFromRight)
            return;
        var isAfterWord = false;
        var group = new List<FontRun>();
        foreach (var line in block.Lines)
        {
            foreach (var run in line.Runs.OrderBy(static run => run.Start))
            {
                var isApart = group.Count > 0 && ((Letters)run.Style).Span.Way != ((Letters)group[^1].Style).Span.Way;
                if (isApart)
                    PlaceFromRight(group);
                isAfterWord = run.Direction == TextDirection.RTL || (isAfterWord && !isApart && IsNumber(run));
                if (isAfterWord && run.RunKind == FontRunKind.Normal)
                    group.Add(run);
                else
                    PlaceFromRight(group);
            }
            PlaceFromRight(group);
        }
    }

    /// <summary>Words with a direction of their own keep their order: the line breaker would place a name in an English sentence as the Arabic line around it goes.</summary>
    static void MendQuotes(TextBlock block, bool isFromRight)
    {
        var (around, quoted) = isFromRight ? (TextDirection.RTL, TextDirection.LTR) : (TextDirection.LTR, TextDirection.RTL);
        var group = new List<FontRun>();
        foreach (var line in block.Lines)
        {
            // What stands in the quoted words the other way, like that name, is read backwards among them.
            var backwards = 0;
            foreach (var run in line.Runs.OrderBy(static run => run.Start))
            {
                if (((Letters)run.Style).Span.Way != quoted || run.RunKind != FontRunKind.Normal)
                {
                    Place(group, fromLeft: isFromRight);
                    backwards = 0;
                    continue;
                }
                backwards = run.Direction == around ? backwards + 1 : 0;
                group.Insert(group.Count - Math.Max(0, backwards - 1), run);
            }
            Place(group, fromLeft: isFromRight);
        }
    }

    static bool IsNumber(FontRun run)
    {
        for (var i = 0; i < run.Length; i++)
        {
            if (!Rune.IsValid(run.CodePoints[i]) || !(Rune.IsDigit(new Rune(run.CodePoints[i])) || run.CodePoints[i] is '.' or ',' or ':' or '/' or '%'))
                return false;
        }
        return run.Length > 0;
    }

    static void PlaceFromRight(List<FontRun> group)
    {
        if (group.Exists(static run => run.Direction == TextDirection.LTR))
            Place(group, fromLeft: false);
        group.Clear();
    }

    /// <summary>Side by side, in the order in which they are read.</summary>
    static void Place(List<FontRun> group, bool fromLeft)
    {
        if (!fromLeft)
            group.Reverse();
        var left = group.Count == 0 ? 0 : group.Min(static run => run.XCoord);
        foreach (var run in group)
        {
            var places = run.GlyphPositions;
            for (var glyph = 0; glyph < places.Length; glyph++)
                places[glyph] = new SKPoint(places[glyph].X + left - run.XCoord, places[glyph].Y);
            run.XCoord = left;
            left += run.Width;
        }
        group.Clear();
    }

    static bool IsReadFromRight(IReadOnlyList<Span> spans) => IsReadFromRight(DirectionOf(spans), spans);

    /// <summary>Without a given direction the first letter decides.</summary>
    static bool IsReadFromRight(TextDirection given, IReadOnlyList<Span> spans) =>
        given == TextDirection.Auto ? Direction.IsFromRight(string.Concat(spans.Select(static span => span.Text))) : given == TextDirection.RTL;

    /// <summary>
    /// The language of a text decides, not the name it begins with; a direction sign at its beginning says it for sure. Latin words with capitals are
    /// names: "غرفة Lucky Lion" is Arabic, however long the name is. So is "غرفة ahmed99", with as many words of both kinds.
    /// </summary>
    static TextDirection DirectionOf(IReadOnlyList<Span> spans)
    {
        var (fromLeft, fromRight, words) = (0, 0, 0);
        var (isInWord, isLatin, beginsFromRight) = (false, false, false);
        foreach (var letter in spans.SelectMany(static span => span.Text))
        {
            if (letter is '\u200E' or '\u200F' && fromLeft + fromRight == 0)
                return TextDirection.Auto;
            isLatin |= !isInWord && char.IsLower(letter);
            if (!isInWord && char.IsLetter(letter))
                words += Direction.IsFromRight(letter) ? 1 : -1;
            isInWord = char.IsLetter(letter);
            if (!isInWord)
                continue;
            if (Direction.IsFromRight(letter))
                fromRight++;
            else
                fromLeft++;
            beginsFromRight |= fromLeft == 0;
        }
        if (fromLeft == 0 || fromRight == 0)
            return TextDirection.Auto;
        return fromRight > fromLeft || (beginsFromRight && (!isLatin || words >= 0)) ? TextDirection.RTL : TextDirection.LTR;
    }

    /// <summary>Makes the lines about equally long, without needing one more.</summary>
    static void Balance(TextBlock block, float width)
    {
        var lines = block.Lines.Count;
        if (lines is < 2 or > 8)
            return;
        for (var (least, most) = (width / 2, width); most - least > 4;)
        {
            var tried = (least + most) / 2;
            block.MaxWidth = tried;
            if (block.Lines.Count > lines || block.Truncated || block.Lines.SkipLast(1).Any(EndsInWord))
                least = tried;
            else
                most = width = tried;
        }
        block.MaxWidth = width;
    }

    static bool EndsInWord(TextLine line) =>
        line.Runs.MaxBy(run => run.End) is { Length: > 0 } last && Rune.IsValid(last.CodePoints[last.Length - 1]) && Rune.IsLetter(new Rune(last.CodePoints[last.Length - 1]));

    /// <summary>The line of the caret before a code point, and how far it stands from the line's beginning.</summary>
    public (int Line, float Left) Caret(int codePoint)
    {
        var caret = Block.GetCaretInfo(new CaretPosition(Whole(codePoint)));
        return caret.IsNone ? (0, 0) : (caret.LineIndex, caret.CaretXCoord - Left(Block.Lines[caret.LineIndex]));
    }

    /// <summary>The last place that is not within a sign. Lam and alef are one, and where a long word is broken between them the line breaker finds no caret.</summary>
    int Whole(int codePoint)
    {
        var places = Block.CaretIndicies;
        var (low, high) = (0, places.Count - 1);
        while (low < high)
        {
            var middle = (low + high + 1) / 2;
            if (places[middle] <= codePoint)
                low = middle;
            else
                high = middle - 1;
        }
        return places.Count == 0 ? 0 : places[low];
    }

    /// <summary>The code point whose caret is nearest to a place in a line.</summary>
    public int CodePointAt(int line, float left)
    {
        if (Block.Lines.Count == 0)
            return 0;
        var on = Block.Lines[Math.Clamp(line, 0, Block.Lines.Count - 1)];
        return Math.Max(0, on.HitTest(left + Left(on)).ClosestCodePointIndex);
    }

    /// <summary>Where the letters begin; spaces at the end of a line that is read from right to left lie before them.</summary>
    static float Left(TextLine line) =>
        line.Runs.Count == 0 ? 0 : line.Runs.Where(run => run.RunKind != FontRunKind.TrailingWhitespace).DefaultIfEmpty(line.Runs[0]).Min(run => run.XCoord);

    static void Add(TextBlock block, Span span, in TextRequest request)
    {
        var style = new Letters(span)
        {
            FontSize = span.Size > 0 ? span.Size : request.Size,
            FontWeight = span.Bold ? 800 : request.Weight,
            FontItalic = span.Italic,
            TextDirection = span.Way ?? TextDirection.Auto,
        };
        if (span.Quad is { } quad)
        {
            // A sign that is not drawn; its spacing makes up the wanted width.
            using var font = new SKFont(Fonts.FaceFor(0xFFFC, style.FontWeight), style.FontSize);
            style.LetterSpacing = quad.Width * style.FontSize - font.MeasureText("\uFFFC");
            block.AddText("\uFFFC", style);
            return;
        }
        var text = Clean(span.Text);
        Add(block, span.Way == TextDirection.RTL ? BetweenScripts().Replace(text, "\u200F$0\u200F") : text, style);
    }

    /// <summary>What stands between Arabic and Latin words. The line breaker takes it for a part of the Latin ones, also in a quoted Arabic line.</summary>
    [GeneratedRegex(@"(?<=[\u0590-\u08FF])\W+(?=[\p{L}-[\u0590-\u08FF]])|(?<=[\p{L}-[\u0590-\u08FF]])\W+(?=[\u0590-\u08FF])")]
    private static partial Regex BetweenScripts();

    /// <summary>Gives each joined emoji to the emoji font as a whole; left alone they would fall apart.</summary>
    static void Add(TextBlock block, string text, Letters style)
    {
        var (start, i) = (0, 0);
        Letters? emoji = null;
        while (i < text.Length)
        {
            if (text[i] < '\u2000' && (i + 1 == text.Length || text[i + 1] < '\u2000'))
            {
                i++;
                continue;
            }
            var length = StringInfo.GetNextTextElementLength(text.AsSpan(i));
            var sign = text.AsSpan(i, length);
            if (length > 1 && (sign.Contains('\uFE0F') || sign.Contains('\u20E3') || (length > 2 && sign[0] is >= '\uD83C' and <= '\uD83E')))
            {
                if (i > start)
                    block.AddText(text[start..i], style);
                emoji ??= new Letters(style.Span) { FontFamily = Fonts.EmojiFamily, FontSize = style.FontSize, TextDirection = TextDirection.LTR };
                block.AddText(sign.ToString().Replace("\uFE0F", ""), emoji);
                start = i + length;
            }
            i += length;
        }
        if (start < text.Length)
            block.AddText(text[start..], style);
    }

    /// <summary>Without the signs that the line breaker cannot bear: bidi embeddings and isolates, half surrogates, nulls.</summary>
    static string Clean(string text)
    {
        if (!text.AsSpan().ContainsAnyInRange('\u202A', '\u202E') && !text.AsSpan().ContainsAnyInRange('\u2066', '\u2069')
            && !text.AsSpan().ContainsAny('\0', '\r') && !text.AsSpan().ContainsAnyInRange('\uD800', '\uDFFF'))
            return text;
        var clean = new StringBuilder(text.Length);
        foreach (var rune in text.EnumerateRunes())
        {
            if (rune.Value is not ((>= 0x202A and <= 0x202E) or (>= 0x2066 and <= 0x2069) or 0 or '\r'))
                clean.Append(rune.ToString());
        }
        return clean.ToString();
    }

    void Take(TextBlock block, in TextRequest request)
    {
        var top = 0f;
        characters.EnsureCapacity(block.Length);
        foreach (var line in block.Lines)
        {
            var size = 0f;
            foreach (var run in line.Runs)
                size = Math.Max(size, ((Letters)run.Style).Size);
            if (size == 0)
                size = request.Size;
            var height = size * request.Line;
            var baseline = top + height / 2 + size * CapitalHeight / 2;
            var left = Left(line);
            var index = lines.Count;
            lines.Add(new Line(top, height, baseline, line.Width));
            foreach (var run in line.Runs)
                Take(run, index, left, line.YCoord + line.BaseLine);
            top += height;
        }
    }

    void Take(FontRun run, int line, float left, float baseline)
    {
        var letters = (Letters)run.Style;
        var span = letters.Span;
        var isBlank = true;
        for (var i = run.Start; i < run.End; i++)
        {
            var rune = run.CodePoints[i - run.Start];
            if (Rune.IsValid(rune) && Rune.IsWhiteSpace(new Rune(rune)))
                continue;
            isBlank = false;
            var (from, to) = (run.GetXCoordOfCodePointIndex(i), run.GetXCoordOfCodePointIndex(i + 1));
            characters.Add(new Character(line, Math.Min(from, to) - left, Math.Abs(to - from), letters.FontSize, span));
        }
        if (run.RunKind == FontRunKind.Ellipsis)
            isBlank = false;
        if (isBlank && !span.Underline)
            return;

        var isEmoji = run.Typeface.FamilyName.Contains("Emoji");
        runs.Add(new Run(line, run.XCoord - left, run.Width, letters.FontSize, span,
            span.Quad == null && !isEmoji ? LettersOf(run, letters, left, baseline) : null,
            span.Quad == null && isEmoji ? [.. EmojiOf(run, letters.FontSize, left, baseline)] : null));
    }

    static SKTextBlob? LettersOf(FontRun run, Letters letters, float left, float baseline)
    {
        using var font = new SKFont(run.Typeface, letters.FontSize) { Subpixel = true, Edging = SKFontEdging.Antialias, Hinting = SKFontHinting.None };
        if (letters.FontItalic)
            font.SkewX = -0.2f;
        using var builder = new SKTextBlobBuilder();
        var places = run.GlyphPositions.ToArray();
        for (var i = 0; i < places.Length; i++)
            places[i] = new SKPoint(places[i].X - left, places[i].Y - baseline);
        builder.AddPositionedRun(run.Glyphs.ToArray(), font, places);
        return builder.Build();
    }

    static IEnumerable<Emoji> EmojiOf(FontRun run, float size, float left, float baseline)
    {
        for (var i = 0; i < run.Glyphs.Length; i++)
        {
            if (Fonts.Installed.Emoji.Get(run.Glyphs[i]) is not { } emoji)
                continue;
            var (start, place) = (run.GlyphPositions[i], emoji.Place);
            yield return emoji with { Place = SKRect.Create(start.X - left + place.Left * size, start.Y - baseline + place.Top * size, place.Width * size, place.Height * size) };
        }
    }

    public readonly record struct Line(float Top, float Height, float Baseline, float Width);

    /// <summary>Letters in a row of one font; places are seen from the beginning of the line's baseline.</summary>
    public readonly record struct Run(int Line, float Left, float Width, float Size, Span Span, SKTextBlob? Letters, IReadOnlyList<Emoji>? Emoji);

    public readonly record struct Character(int Line, float Left, float Width, float Size, Span Span);

    sealed class Letters(Span span) : Style
    {
        public Span Span => span;

        public float Size => span.Quad is { Height: > 1 } quad ? quad.Height * FontSize : FontSize;
    }
}
