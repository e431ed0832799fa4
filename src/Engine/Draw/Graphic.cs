using System.Numerics;
using SkiaSharp;

namespace Vorna.Engine;

/// <summary>Something that can be seen and touched. It draws into its node's rectangle, whose upper left corner is (0, 0), with y down.</summary>
public abstract class Graphic : Component
{
    static readonly AppStatic<SKPaint> brush = new(static () => new SKPaint { IsAntialias = true });
    static readonly AppStatic<Dictionary<SKColor, SKColorFilter>> tints = new(static () => []);

    [Bind] SKColor? color;
    [Bind] bool touch = true;
    [Bind] bool masked = true;

    SKMatrix matrix = SKMatrix.Identity;
    object? awaited;

    /// <summary>Tints pictures, colours plain areas and letters.</summary>
    public SKColor Color
    {
        get => color ?? OwnColor;
        set => Set(ref color, value);
    }

    /// <summary>The colour while nobody has set one.</summary>
    protected virtual SKColor OwnColor => SKColors.White;

    protected bool HasColor => color != null;

    /// <summary>Whether touches stop here.</summary>
    public bool Touchable
    {
        get => touch;
        set => touch = value;
    }

    /// <summary>Whether the masks above cut it off.</summary>
    public bool Masked
    {
        get => masked;
        set => Set(ref masked, value);
    }

    public float Alpha
    {
        get => Color.Alpha / 255f;
        set => Color = Color.WithAlpha((byte)Math.Clamp(value * 255 + 0.5f, 0, 255));
    }

    /// <summary>Somebody fetches a picture for this place. The answer says later whether it is still wanted: not once the place has got another one, or waits for one.</summary>
    public Func<bool> Await()
    {
        var mine = awaited = new object();
        return () => awaited == mine && !IsDestroyed;
    }

    /// <summary>What is still on its way for this place is not wanted any more. Whoever gives it a picture does so by that.</summary>
    public void AwaitNothing() => awaited = null;

    /// <summary>The size it would like to have.</summary>
    public virtual Vector2 PreferredSize => Vector2.Zero;

    /// <summary>How far shadows and outlines reach beyond the rectangle: left, top, right, bottom.</summary>
    public virtual SKRect Overhang => SKRect.Empty;

    /// <summary>The part of its rectangle beneath which nothing can be seen.</summary>
    protected internal virtual SKRect Solid(SKSize size) => SKRect.Empty;

    /// <summary>Whether all of it lies within the circle round its middle, so that it takes no more room while it turns.</summary>
    internal virtual bool IsRound => false;

    /// <summary>Whether it shows nothing but ready pictures. Then all of them are recorded as one.</summary>
    protected internal virtual bool ShowsOnlyPictures => false;

    /// <summary>Draws; alpha is what the groups above leave of it.</summary>
    public abstract void Paint(SKCanvas canvas, SKSize size, float alpha);

    /// <summary>Whether a point in the node's own coordinates (y up) touches it.</summary>
    public virtual bool Hits(Vector2 point) => Node.Rect.Contains(point);

    /// <summary>Takes over a value and has the graphic drawn again when it is another one.</summary>
    protected void Set<T>(ref T field, T value, Changes changes = Changes.Look)
    {
        if (EqualityComparer<T>.Default.Equals(field, value))
            return;
        field = value;
        Node?.Report(changes);
    }

    protected internal override void OnEnabled() => Node.Report(Changes.Look | Changes.Layout);

    protected internal override void OnDisabled() => Node.Report(Changes.Look | Changes.Layout);

    // For the painter

    /// <summary>Where the last frame's list holds it, and in which round it was seen.</summary>
    internal int Slot { get; set; }

    internal int Round { get; set; }

    /// <summary>Window pixels per unit, for pictures that are drawn once and kept.</summary>
    protected internal float PictureScale { get; private set; } = ScaleUnseen;

    /// <summary>How finely is drawn what goes on without ever having been painted, as films do in tests.</summary>
    public static float ScaleUnseen { get; set; } = 1;

    /// <summary>The overhang, or none when the graphic fails: the rest of the screen is drawn all the same.</summary>
    internal SKRect Around
    {
        get
        {
            try
            {
                return Overhang;
            }
            catch (Exception x)
            {
                Log.Exception(x, $"{Describe()}.{nameof(Overhang)}");
                return SKRect.Empty;
            }
        }
    }

    /// <summary>Has the kept pictures drawn on workers that <see cref="Paint"/> is going to show.</summary>
    internal void Ask(in DisplayList.Entry item, bool onlyLarge)
    {
        PictureScale = item.PictureScale;
        IsComing = false;
        if (onlyLarge && !IsLarge(item.Size))
            return;
        try
        {
            Ask(item.Size);
        }
        catch (Exception x)
        {
            Log.Exception(x, $"{Describe()}.{nameof(Ask)}");
        }
    }

    /// <summary>Its pictures stay while others are put away.</summary>
    internal void Keep(SKSize size, bool alsoLarge)
    {
        if (!alsoLarge && IsLarge(size))
            return;
        isKeeping = true;
        try
        {
            Ask(size);
        }
        catch (Exception x)
        {
            Log.Exception(x, $"{Describe()}.{nameof(Keep)}");
        }
        finally
        {
            isKeeping = false;
        }
    }

    /// <summary>Begins to draw on workers what a template will show, as large as on this graphic's screen. Its copy never wakes.</summary>
    /// <param name="dress">Gives the copy what it will wear then.</param>
    public async void DrawAhead(string template, Action<Node>? dress = null)
    {
        await Templates.Prepare(template);
        if (IsDestroyed)
            return;
        var asleep = new Node("Ahead", Scene.Current.Root) { AnchorMin = Vector2.Zero, AnchorMax = Vector2.One };
        asleep.SetActive(false);
        Templates.Create(template, asleep);
        dress?.Invoke(asleep);
        foreach (var node in asleep.All())
        {
            if (node.GetComponent<Graphic>() is not { } graphic)
                continue;
            graphic.PictureScale = PictureScale;
            graphic.Ask(new SKSize(node.Size.X, node.Size.Y));
        }
        asleep.DestroyNow();
    }

    /// <summary>Asks for the kept pictures that <see cref="Paint"/> is going to show.</summary>
    private protected virtual void Ask(SKSize size)
    {
    }

    // Kept pictures that take long to draw

    internal const float LargeArea = 300 * 300;

    /// <summary>Something of it is still being drawn on a worker.</summary>
    internal bool IsComing { get; private set; }

    bool isKeeping;

    bool IsLarge(SKSize size) => size.Width * size.Height * PictureScale * PictureScale >= LargeArea;

    private protected void Ask<TKey>(DrawnCache<TKey> cache, in TKey key, SKSize size) where TKey : struct
    {
        if (isKeeping)
        {
            cache.Keep(key);
            return;
        }
        var canWait = Painter.TimeLeft != null && IsLarge(size);
        cache.Ask(key, canWait);
        IsComing |= canWait && !cache.IsReady(key);
    }

    /// <summary>The picture for a key. While a large one is still being drawn the former one stays, or nothing.</summary>
    private protected Drawn? Get<TKey>(DrawnCache<TKey> cache, in TKey key, SKSize size, ref TKey? former) where TKey : struct
    {
        if (Painter.TimeLeft is not { } time)
            return cache.Get(key);
        if (!IsLarge(size) || cache.Await(key, time))
        {
            former = key;
            return cache.Get(key);
        }
        IsComing = true;
        Node.Report(Changes.Look);
        if (former is not { } old || !cache.IsReady(old))
        {
            Painter.NoteMissing();
            return null;
        }
        // It can be larger, and nobody would take away what reaches beyond the new one.
        if (canvas != null)
        {
            uncut ??= canvas.Save();
            canvas.ResetMatrix();
            canvas.ClipRect(bounds);
            canvas.SetMatrix(matrix);
        }
        return cache.Get(old);
    }

    /// <summary>Where it is being drawn now.</summary>
    SKCanvas? canvas;
    SKRectI bounds;

    /// <summary>How the canvas was before it was cut to that.</summary>
    int? uncut;

    internal void Draw(SKCanvas canvas, in DisplayList.Entry item)
    {
        IsComing = false;
        matrix = item.Matrix;
        PictureScale = item.PictureScale;
        canvas.SetMatrix(matrix);
        (this.canvas, bounds, uncut) = (canvas, item.Bounds, null);
        var recording = ShowsOnlyPictures ? Bands.Recording : null;
        recording?.Together = recording.NextStamp();
        try
        {
            Paint(canvas, item.Size, item.Alpha);
        }
        catch (Exception x)
        {
            Log.Exception(x, $"{Describe()}.{nameof(Paint)}");
        }
        recording?.Together!.Record(canvas);
        recording?.Together = null;
        if (uncut is { } saved)
            canvas.RestoreToCount(saved);
        this.canvas = null;
    }

    /// <summary>A paint in the graphic's colour; it is shared, so use it at once.</summary>
    protected SKPaint Brush(float alpha) => Brush(Color, alpha);

    private protected static SKPaint Brush(SKColor colour, float alpha)
    {
        var paint = brush.Value;
        paint.ColorFilter = null;
        paint.Color = colour.WithAlpha((byte)(colour.Alpha * alpha + 0.5f));
        return paint;
    }

    /// <summary>A paint for pictures, which takes their colours as they are or tints them.</summary>
    private protected static SKPaint? PictureBrush(SKColor colour, float alpha)
    {
        alpha *= colour.Alpha / 255f;
        var full = colour.WithAlpha(255);
        if (alpha >= 1 && full == SKColors.White)
            return null;
        var paint = Brush(SKColors.White, alpha);
        paint.ColorFilter = full == SKColors.White ? null : Tint(full);
        return paint;
    }

    /// <summary>A paint for pictures in the graphic's colour.</summary>
    internal SKPaint? PictureBrush(float alpha) => PictureBrush(Color, alpha);

    /// <summary>Shows a kept picture, pixel by pixel where it has the right size. Colours other than white tint it.</summary>
    protected internal void Show(SKCanvas canvas, Drawn? drawn, float alpha, float left = 0, float top = 0, bool tint = true)
    {
        if (drawn == null)
            return;
        var colour = tint ? Color : SKColors.White;
        var isStraight = matrix.SkewX == 0 && matrix.SkewY == 0;
        if (isStraight && matrix.ScaleX == matrix.ScaleY && MathF.Abs(matrix.ScaleX - drawn.Scale) < 0.0005f)
        {
            var x = MathF.Round(matrix.TransX + left * drawn.Scale) + MathF.Round(drawn.Left * drawn.Scale);
            var y = MathF.Round(matrix.TransY + top * drawn.Scale) + MathF.Round(drawn.Top * drawn.Scale);
            if (IsTint(colour) && Turned.Show(canvas, drawn.Pixels, SKMatrix.CreateTranslation(x, y), colour, alpha))
                return;
            var brush = PictureBrush(colour, alpha);
            // What lets nothing through is copied quickly by the library.
            if (brush == null && Bands.Recording != null && drawn.Pixels.CanBeRead && !drawn.Pixels.IsOpaque)
            {
                Stamp.Show(canvas, new Stamp.Picture(drawn.Pixels, SKRectI.Create((int)x, (int)y, drawn.Pixels.Width, drawn.Pixels.Height), turned: null));
                return;
            }
            canvas.ResetMatrix();
            canvas.DrawImage(drawn.Image, x, y, SKSamplingOptions.Default, brush);
            canvas.SetMatrix(matrix);
            return;
        }
        var place = matrix.PreConcat(SKMatrix.CreateScaleTranslation(1 / drawn.Scale, 1 / drawn.Scale, drawn.Left + left, drawn.Top + top));
        if ((!isStraight || IsTint(colour)) && Turned.Show(canvas, drawn.Pixels, place, colour, alpha))
            return;
        var area = SKRect.Create(drawn.Left + left, drawn.Top + top, drawn.Pixels.Width / drawn.Scale, drawn.Pixels.Height / drawn.Scale);
        canvas.DrawImage(drawn.Image, area, new SKSamplingOptions(SKFilterMode.Linear), PictureBrush(colour, alpha));
    }

    static bool IsTint(SKColor colour) => colour.WithAlpha(255) != SKColors.White;

    static SKColorFilter Tint(SKColor colour)
    {
        var known = tints.Value;
        if (!known.TryGetValue(colour, out var filter))
        {
            if (known.Count > 256)
                known.Clear();
            known[colour] = filter = SKColorFilter.CreateBlendMode(colour, SKBlendMode.Modulate);
        }
        return filter;
    }
}
