using System.Numerics;
using SkiaSharp;

namespace Vorna.Engine;

/// <summary>Letters in one of the text styles of the look. Capital letters stand in the middle of their line.</summary>
public class Text : Graphic
{
    static readonly AppStatic<DrawnCache<DrawnKey>> drawings = new(static () => new DrawnCache<DrawnKey>(20 << 20, static key => key.Draw()));
    static readonly AppStatic<Language> language = new(static () => new Language());

    /// <summary>Letters that run in and out of a box fade over this way, in so many steps.</summary>
    const float Fading = 36;
    const int FadeSteps = 9;

    [Bind] string text = "";
    [Bind] string key = "";
    [Bind] TextStyle? style;
    [Bind] float size;
    [Bind] int weight;
    [Bind] SKColor? colour = null;
    [Bind] readonly SKColor? linkColour = null;
    [Bind] string align = "";
    [Bind] bool wrap;
    [Bind] bool balance;
    [Bind] int lines;
    [Bind] readonly float spacing;
    [Bind] bool rich = true;
    [Bind] float fit;
    [Bind] Fill? gradient;
    [Bind] Outline? outline;
    [Bind] Drop? drop;

    (float Way, float Gap)? run;
    TextLayout? layout, natural;
    DrawnKey? former;
    (string Key, int Round, string Text) localised = ("", 0, "");

    /// <summary>Gives the text of a key in the language of the player. Setting it again, as after a change of the language, renews all texts.</summary>
    public static Func<string, string>? Localise
    {
        get => language.Value.Find;
        set
        {
            language.Value.Find = value;
            language.Value.Round++;
            foreach (var shown in Scene.Current.Root.GetComponentsInChildren<Text>())
                shown.Node.Report(Changes.Look | Changes.Layout);
        }
    }

    /// <summary>The text as it was set, markup included.</summary>
    public virtual string Content
    {
        get => text.Length > 0 || key.Length == 0 ? text : Localised();
        set
        {
            // A label that gets a text no longer follows its key, even when the text is empty.
            key = "";
            Set(ref text, value ?? "", Changes.Look | Changes.Layout);
        }
    }

    /// <summary>Key of a text that follows the language.</summary>
    public string Key
    {
        get => key;
        set
        {
            text = "";
            key = value ?? "";
            Node?.Report(Changes.Look | Changes.Layout);
        }
    }

    /// <summary>A text style of the sheet, like "btn-label".</summary>
    public string Style
    {
        get => Looks.Name;
        set => Set(ref style, string.IsNullOrEmpty(value) ? null : StyleSheet.Text(value), Changes.Look | Changes.Layout);
    }

    TextStyle Looks => style ?? StyleSheet.Text("body");

    public float FontSize
    {
        get => size > 0 ? size : Looks.Size;
        set => Set(ref size, value, Changes.Look | Changes.Layout);
    }

    public int FontWeight
    {
        get => weight > 0 ? weight : Looks.Weight;
        set => Set(ref weight, value, Changes.Look | Changes.Layout);
    }

    protected override SKColor OwnColor => colour ?? Surrounding?.Label ?? Looks.Colour ?? SKColors.White;

    /// <summary>The name of a gradient, or its colours, in place of the one colour; empty for none.</summary>
    public string Gradient
    {
        get => gradient?.Name ?? "";
        set => Set(ref gradient, string.IsNullOrEmpty(value) ? null : StyleSheet.Fill(value));
    }

    /// <summary>The line round the letters that differs from the style's, if there is one.</summary>
    public Outline? Outline
    {
        get => outline;
        set => Set(ref outline, value);
    }

    /// <summary>The colour of the line round the letters; a label without one gets a thin one.</summary>
    public SKColor? OutlineColor
    {
        get => OutlineOf()?.Colour;
        set => Set(ref outline, (OutlineOf() ?? new Outline(3, null)) with { Colour = value });
    }

    /// <summary>The colour of the letters' shadow; a label without one gets a small one.</summary>
    public SKColor? DropColor
    {
        get => DropOf()?.Colour;
        set => Set(ref drop, (DropOf() ?? new Drop(0, 3, 0, null)) with { Colour = value });
    }

    /// <summary>Words like "left", "center", "right", "top", "middle", "bottom"; the sides change with the direction of reading.</summary>
    public string Alignment
    {
        get => align;
        set => Set(ref align, value);
    }

    public bool Wrap
    {
        get => wrap;
        set => Set(ref wrap, value, Changes.Look | Changes.Layout);
    }

    /// <summary>Whether wrapped lines become about equally long.</summary>
    public bool Balance
    {
        get => balance;
        set => Set(ref balance, value, Changes.Look | Changes.Layout);
    }

    /// <summary>Most lines; what is left over ends in an ellipsis. 0 for any number.</summary>
    public int MaxLines
    {
        get => lines;
        set => Set(ref lines, value, Changes.Look | Changes.Layout);
    }

    /// <summary>Whether tags like &lt;color=…&gt; are read as markup.</summary>
    public bool Rich
    {
        get => rich;
        set => Set(ref rich, value, Changes.Look | Changes.Layout);
    }

    /// <summary>The smallest size that the letters may shrink to so that the text fits into its box; 0 keeps the size.</summary>
    public float SmallestSize
    {
        get => fit;
        set => Set(ref fit, value);
    }

    /// <summary>The size of the text as it stands now, right at once after a change; in the width that the node has, when the text wraps.</summary>
    public override Vector2 PreferredSize
    {
        get
        {
            natural = TextLayout.Of(Request(wrap ? Node.Size.X : 0, FontSize));
            return new Vector2(MathF.Ceiling(natural.Width), natural.Height);
        }
    }

    public float PreferredWidth => PreferredSize.X;

    public float PreferredHeight => PreferredSize.Y;

    /// <summary>How wide its longest line is when it wraps in so much room.</summary>
    public float WidthWithin(float room) => MathF.Ceiling(TextLayout.Of(Request(room, FontSize)).Width);

    /// <summary>
    /// A line that is too long for its box runs through it, followed by itself after a gap: how far it has come. Null lets it stand.
    /// It begins on the side where its letters begin, whatever the language of the screen is.
    /// </summary>
    public (float Way, float Gap)? Run
    {
        get => run;
        set => Set(ref run, value);
    }

    /// <summary>The box of every visible character in order, in the node's coordinates; pictures among the letters count as one.</summary>
    public IReadOnlyList<Rect> CharacterBoxes
    {
        get
        {
            var shown = Arrange(out var place);
            return [.. shown.Characters.Select(character => BoxOf(shown, character, place))];
        }
    }

    /// <summary>Where the gaps lie that quads without a picture keep free, in order, in the node's coordinates.</summary>
    public IReadOnlyList<Rect> GapBoxes => [.. Gaps()];

    IEnumerable<Rect> Gaps()
    {
        var shown = Arrange(out var place);
        var own = Node.Rect;
        foreach (var gap in shown.Characters)
        {
            if (gap.Span.Quad is not { Sprite: null } quad)
                continue;
            var line = shown.Lines[gap.Line];
            var height = quad.Height * gap.Size;
            var middle = line.Baseline - gap.Size * TextLayout.CapitalHeight / 2;
            yield return new Rect(own.X + place.X + shown.Start(line, Sides().Across) + gap.Left, own.Y + own.Height - place.Y - middle - height / 2, gap.Width, height);
        }
    }

    /// <summary>The id of the link under a point in the node's coordinates; the spaces between its words belong to it.</summary>
    public string? LinkAt(Vector2 point)
    {
        var shown = Arrange(out var place);
        (string? Link, Rect Box) last = default;
        foreach (var character in shown.Characters)
        {
            var box = BoxOf(shown, character, place);
            if (character.Span.Link != null && character.Span.Link == last.Link && last.Box.Y == box.Y)
                box = box with { X = Math.Min(last.Box.X, box.X), Width = Math.Max(last.Box.Max.X, box.Max.X) - Math.Min(last.Box.X, box.X) };
            last = (character.Span.Link, box);
            if (last.Link != null && box.Contains(point))
                return last.Link;
        }
        return null;
    }

    /// <summary>Whether carets are asked for.</summary>
    protected internal bool IsEdited { get; internal set; }

    /// <summary>What the caret can stand between while this label shows an edited text.</summary>
    public virtual IEnumerable<Sign> SignsOf(string text) => Sign.Of(text);

    /// <summary>A text as markup that shows it as it is. What is literal already stays so.</summary>
    public static string Literal(string text) => text.Contains('<') ? text.Replace("<</>", "<").Replace("<", "<</>") : text;

    /// <summary>Where the lines lie, in the node's coordinates. They can be longer than the node.</summary>
    internal Rect Written
    {
        get
        {
            var shown = Arrange(out var place);
            return new Rect(Node.Rect.X + place.X, Node.Rect.Max.Y - place.Y - shown.Height, shown.Width, shown.Height);
        }
    }

    /// <summary>Where the caret before a code point stands, in the node's coordinates, without a width.</summary>
    internal Rect CaretAt(int codePoint)
    {
        var shown = Arrange(out var place);
        var own = Node.Rect;
        if (shown.Lines.Count == 0)
        {
            // Where the first letter will be.
            var height = TextLayout.Of(Request(0, FontSize) with { Text = " " }).Height;
            var (across, down) = Sides();
            return new Rect(own.X + own.Width * across, own.Y + (own.Height - height) * (1 - down), 0, height);
        }
        var (index, left) = shown.Caret(codePoint);
        var line = shown.Lines[index];
        return new Rect(own.X + place.X + shown.Start(line, Sides().Across) + left, own.Y + own.Height - place.Y - line.Top - line.Height, 0, line.Height);
    }

    /// <summary>The code point whose caret is nearest to a point in the node's coordinates.</summary>
    internal int CodePointAt(Vector2 point)
    {
        var shown = Arrange(out var place);
        var own = Node.Rect;
        var down = own.Y + own.Height - place.Y - point.Y;
        var index = 0;
        while (index < shown.Lines.Count - 1 && down > shown.Lines[index].Top + shown.Lines[index].Height)
            index++;
        return shown.Lines.Count == 0 ? 0 : shown.CodePointAt(index, point.X - own.X - place.X - shown.Start(shown.Lines[index], Sides().Across));
    }

    Rect BoxOf(TextLayout shown, in TextLayout.Character character, SKPoint place)
    {
        var line = shown.Lines[character.Line];
        var own = Node.Rect;
        return new Rect(
            own.X + place.X + shown.Start(line, Sides().Across) + character.Left, own.Y + own.Height - place.Y - line.Top - line.Height, character.Width, line.Height);
    }

    public override SKRect Overhang
    {
        get
        {
            var shown = Arrange(out var place);
            var own = Node.Rect;
            var reach = Reach(shown);
            if (run != null)
                return new SKRect(0, reach - place.Y, 0, place.Y + shown.Height + reach - own.Height);
            return new SKRect(
                reach - place.X, reach - place.Y, place.X + shown.Width + reach - own.Width, place.Y + shown.Height + reach - own.Height);
        }
    }

    /// <summary>How far tails, outline and drop reach beyond the lines.</summary>
    float Reach(TextLayout shown) => shown.Request.Size * 0.6f + (OutlineOf()?.Width ?? 0) + (DropOf() is { } below ? below.Y + below.Blur * 1.4f : 0);

    Outline? OutlineOf() => outline ?? Looks.Outline;

    Drop? DropOf() => drop ?? Looks.Drop;

    /// <summary>It is read like the screen, also when a name from another script makes up most of it.</summary>
    string Localised()
    {
        var current = language.Value;
        if (localised.Key == key && localised.Round == current.Round)
            return localised.Text;
        var words = current.Find?.Invoke(key) ?? key;
        localised = (key, current.Round, Direction.IsMixed(words) ? Direction.Sign + words : words);
        return localised.Text;
    }

    /// <summary>What is laid out; a label for texts with pictures puts them in here.</summary>
    protected virtual string Markup => Content;

    protected virtual bool HasMarkup => rich;

    TextRequest Request(float width, float fontSize) => new(Markup, HasMarkup, fontSize, FontWeight, spacing > 0 ? spacing : Looks.Line, width, lines, IsEdited, balance);

    /// <summary>The layout for the node's size, and where it begins.</summary>
    TextLayout Arrange(out SKPoint place)
    {
        var own = Node.Rect;
        var width = wrap || lines > 0 ? own.Width : 0;
        var request = Request(width, FontSize);
        if (layout == null || (fit > 0 ? layout.Request with { Size = request.Size } : layout.Request) != request || fit > 0)
            layout = fit > 0 ? Fitting(own.Size, request) : natural is { } measured && measured.StandsFor(request) ? measured : TextLayout.Of(request);
        var (across, down) = Sides();
        place = new SKPoint((own.Width - layout.Width) * across, (own.Height - layout.Height) * down);
        return layout;
    }

    TextLayout Fitting(Vector2 room, TextRequest request)
    {
        var smallest = Math.Min(fit, request.Size);
        while (true)
        {
            var tried = TextLayout.Of(request);
            var isTooLarge = tried.IsCut || tried.Width > room.X + 0.5f || (wrap && tried.Height > room.Y + 0.5f);
            if (!isTooLarge || request.Size <= smallest)
                return tried;
            var shrink = wrap || tried.IsCut ? 0.94f : Math.Min(0.98f, room.X / tried.Width);
            request = request with { Size = Math.Max(smallest, request.Size * shrink) };
        }
    }

    (float Across, float Down) Sides()
    {
        var across = align.Contains("left") || align.Contains("start") ? 0 : align.Contains("right") || align.Contains("end") ? 1 : 0.5f;
        var down = align.Contains("top") ? 0 : align.Contains("bottom") ? 1 : 0.5f;
        return (Direction.RightToLeft && Node.MirrorsInside ? 1 - across : across, down);
    }

    /// <summary>The style of the box that the text stands in.</summary>
    BoxStyle? Surrounding
    {
        get
        {
            for (var node = Node; node != null; node = node.Parent)
            {
                foreach (var component in node.ComponentsNow)
                {
                    if (component is Image { Enabled: true, Box: { } box } && (box.Lip != null || box.Label != null))
                        return box;
                }
            }
            return null;
        }
    }

    public override void Paint(SKCanvas canvas, SKSize size, float alpha)
    {
        var shown = Arrange(out var place);
        if (shown.Runs.Count == 0)
            return;
        alpha *= Color.Alpha / 255f;
        if (run is { } running)
            ShowRunning(canvas, drawings.Value.Get(KeyOf(shown)), size, alpha, place.Y, shown.Width, running);
        else
            Show(canvas, Get(drawings.Value, KeyOf(shown), size, ref former), alpha, place.X, place.Y, tint: false);
    }

    void ShowRunning(SKCanvas canvas, Drawn letters, SKSize size, float alpha, float top, float width, (float Way, float Gap) running)
    {
        var fromRight = Direction.IsFromRight(Content);
        var round = width + running.Gap;
        var first = fromRight ? size.Width - width + running.Way : -running.Way;
        var second = fromRight ? first - round : first + round;
        var box = new SKRect(0, Math.Min(0, letters.Top + top), size.Width, Math.Max(size.Height, top + letters.Top + letters.Image.Height / letters.Scale));

        // At rest the first letter stands there in full. Steps take far less time than a gradient would.
        var begun = Math.Min(Fading, running.Way);
        var (left, right) = fromRight ? (Fading, begun) : (begun, Fading);
        Part(left, size.Width - right, 1);
        for (var step = 0; step < FadeSteps; step++)
        {
            var (near, far, part) = (step / (float)FadeSteps, (step + 1f) / FadeSteps, (step + 1f) / (FadeSteps + 1));
            Part(left * near, left * far, part);
            Part(size.Width - right * far, size.Width - right * near, part);
        }

        void Part(float from, float to, float visible)
        {
            if (to <= from)
                return;
            canvas.Save();
            canvas.ClipRect(box with { Left = from, Right = to });
            if (first < to && first + width > from)
                Show(canvas, letters, alpha * visible, first, top, tint: false);
            if (second < to && second + width > from)
                Show(canvas, letters, alpha * visible, second, top, tint: false);
            canvas.Restore();
        }
    }

    private protected override void Ask(SKSize size)
    {
        var shown = Arrange(out _);
        if (shown.Runs.Count > 0)
            Ask(drawings.Value, KeyOf(shown), size);
    }

    DrawnKey KeyOf(TextLayout shown)
    {
        var around = Surrounding;
        var isPlain = around?.Label != null && (OutlineOf()?.Colour == null || DropOf()?.Colour == null);
        return new DrawnKey(
            shown, Sides().Across, Color.WithAlpha(255), around?.Lip ?? SKColors.Transparent, PictureScale, Reach(shown),
            gradient ?? (colour == null && !HasColor ? Looks.Gradient : null), isPlain ? null : OutlineOf(), isPlain ? null : DropOf(), linkColour);
    }

    readonly record struct DrawnKey(TextLayout Layout, float Across, SKColor Colour, SKColor Lip, float Scale, float Reach, Fill? Gradient, Outline? Outline, Drop? Drop, SKColor? Links)
    {
        public Drawn Draw()
        {
            var key = this;
            var area = new SKRect(-Reach, -Reach, Layout.Width + Reach, Layout.Height + Reach);
            return Drawn.Make(area, Scale, canvas => key.Draw(canvas));
        }

        void Draw(SKCanvas canvas)
        {
            using var paint = new SKPaint { IsAntialias = true, StrokeJoin = SKStrokeJoin.Round };
            var line = Outline is { } outline && (outline.Colour ?? Lip) is { Alpha: > 0 } ? outline.Width * 2 : 0;
            if (Drop is { } drop && (drop.Colour ?? Lip) is { Alpha: > 0 } shade)
            {
                using var blur = drop.Blur > 0 ? SKMaskFilter.CreateBlur(SKBlurStyle.Normal, drop.Blur / 2) : null;
                paint.MaskFilter = blur;
                paint.Color = shade;
                DrawLetters(canvas, paint, drop.X, drop.Y, Pass.Under);
                paint.MaskFilter = null;
            }
            if (line > 0)
            {
                paint.Color = Outline!.Colour ?? Lip;
                paint.Style = SKPaintStyle.Stroke;
                paint.StrokeWidth = line;
                DrawLetters(canvas, paint, 0, 0, Pass.Under);
            }
            paint.Style = SKPaintStyle.Fill;
            DrawLetters(canvas, paint, 0, 0, Pass.Letters);
        }

        void DrawLetters(SKCanvas canvas, SKPaint paint, float x, float y, Pass pass)
        {
            foreach (var run in Layout.Runs)
            {
                var line = Layout.Lines[run.Line];
                var left = Layout.Start(line, Across) + x;
                var baseline = line.Baseline + y;
                if (pass == Pass.Letters)
                {
                    paint.Color = run.Span.Colour ?? (run.Span.Link != null ? Links : null) ?? Colour;
                    if (Gradient != null && run.Span.Colour == null)
                        Gradient.Apply(paint, new SKRect(left, baseline - run.Size * TextLayout.CapitalHeight, left + run.Width, baseline));
                }
                else if (run.Emoji != null)
                {
                    continue;
                }

                if (run.Letters != null)
                    canvas.DrawText(run.Letters, left, baseline, paint);
                else if (run.Emoji != null)
                    DrawEmoji(canvas, run.Emoji, left, baseline, paint.Color.Alpha);
                else if (pass == Pass.Letters && run.Span.Quad is { Sprite: { } sprite } quad)
                    DrawPicture(canvas, sprite, quad, left + run.Left, baseline, run.Size, paint.Color);
                if (run.Span.Underline)
                    canvas.DrawRect(left + run.Left, baseline + run.Size * 0.12f, run.Width, Math.Max(1, run.Size * 0.06f), paint);
                paint.Shader?.Dispose();
                paint.Shader = null;
            }
        }

        void DrawPicture(SKCanvas canvas, Sprite sprite, Quad quad, float left, float baseline, float size, SKColor colour)
        {
            var middle = baseline - size * TextLayout.CapitalHeight / 2;
            var area = SKRect.Create(left, middle - quad.Height * size / 2, quad.Width * size, quad.Height * size);
            using var filter = quad.IsTinted ? SKColorFilter.CreateBlendMode(colour, SKBlendMode.Modulate) : null;
            using var tint = quad.IsTinted ? new SKPaint { ColorFilter = filter } : null;
            DrawPicture(canvas, sprite, area.AspectFit(new SKSize(sprite.Width, sprite.Height)), tint);
        }

        void DrawEmoji(SKCanvas canvas, IReadOnlyList<Emoji> signs, float left, float baseline, byte alpha)
        {
            using var paint = new SKPaint { Color = SKColors.White.WithAlpha(alpha) };
            foreach (var (picture, place) in signs)
                DrawPicture(canvas, picture, SKRect.Create(left + place.Left, baseline + place.Top, place.Width, place.Height), paint);
        }

        void DrawPicture(SKCanvas canvas, Sprite sprite, SKRect area, SKPaint? paint)
        {
            var image = SmallPictures.Get(sprite, area.Width * Scale, area.Height * Scale).Image;
            canvas.Save();
            canvas.Scale(1 / Scale);
            canvas.DrawImage(image, MathF.Round(area.Left * Scale), MathF.Round(area.Top * Scale), new SKSamplingOptions(SKFilterMode.Linear), paint);
            canvas.Restore();
        }

        enum Pass
        {
            Under,
            Letters,
        }
    }

    sealed class Language
    {
        public Func<string, string>? Find;
        public int Round;
    }
}

public static class TextMeasure
{
    /// <summary>How wide a plain text is, without drawing it.</summary>
    public static float Width(string text, float size, int weight = 500) => TextLayout.Of(new TextRequest(text, false, size, weight, 1, 0, 0)).Width;
}
