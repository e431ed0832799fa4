using System.Diagnostics;
using System.Numerics;
using SkiaSharp;

namespace Vorna.Engine;

/// <summary>
/// Draws the scene into a window, and only what has changed since the last time: it compares where everything lies with where it lay,
/// and draws the rectangles in which something is different.
/// </summary>
public sealed class Painter
{
    /// <summary>From so many new things on their pictures are drawn side by side.</summary>
    const int ManyFresh = 12;

    /// <summary>Things with fewer pixels are not asked what they hide.</summary>
    const int ManyHidden = 60_000;

    /// <summary>A part is drawn in two when something hides so many of its rows.</summary>
    const int ManyRows = 100;

    /// <summary>From so many pixels on several threads draw.</summary>
    const int ManyPixels = 150_000;

    static readonly TimeSpan Patience = TimeSpan.FromMilliseconds(4);

    readonly Damage damage = new();
    readonly List<(Canvas Canvas, float Alpha, int Clip, bool IsMoved)> lifted = [];

    /// <summary>What is different, with its place in the list of this frame or of the last one.</summary>
    readonly List<(SKRectI Area, int Place, bool IsLast)> changed = [];

    /// <summary>The places of what may hide others, in this frame and in the last one.</summary>
    readonly List<(int Now, int Last)> large = [];
    readonly bool remembers;
    Bands? bands;

    /// <summary>Room around the root, in its units.</summary>
    readonly float margin;

    DisplayList last = new(), next = new();
    Node? root;
    Matrix3x2 toRoot;
    float scale;
    SKRectI window;
    int round, fresh;
    bool isOld = true;

    // Something changes its size: once it rests, its pictures are drawn anew for that size.
    bool isRestless;

    public Painter() : this(true)
    {
    }

    Painter(bool remembers, float margin = 0) => (this.remembers, this.margin) = (remembers, margin);

    /// <summary>The colour behind everything.</summary>
    public SKColor Background { get; set; } = SKColors.Black;

    /// <summary>What takes long to draw may come some frames later, instead of holding a frame up.</summary>
    public bool LetsComeLater { get; init; }

    /// <summary>When the drawing that goes on now stops waiting for large pictures; null when it needs all.</summary>
    static long? deadline;

    /// <summary>How long it can still wait for one.</summary>
    internal static TimeSpan? TimeLeft => deadline is not { } end ? null : Stopwatch.GetTimestamp() is var now && now < end ? Stopwatch.GetElapsedTime(now, end) : TimeSpan.Zero;

    /// <summary>The last frame in which a place stayed empty, since its large picture was still being drawn.</summary>
    static readonly AppStatic<long[]> lackedIn = new(static () => [-2]);

    /// <summary>What was drawn last is not whole yet: a large picture is missing.</summary>
    public static bool LacksPictures => lackedIn.Value[0] >= Clock.Frame - 1;

    internal static void NoteMissing() => lackedIn.Value[0] = Clock.Frame;

    /// <summary>Whether anything has changed since the last drawing; without changes no frame need be drawn.</summary>
    public bool HasChanges => isOld || root == null || (isRestless || root.Changes != Changes.None) && !(LetsComeLater && Leisure.SkipsFrame);

    /// <summary>Has everything drawn again, as after a change of the window's size or surface.</summary>
    public void Invalidate() => isOld = true;

    /// <summary>
    /// Draws what has changed into a canvas that still holds the last frame. The scale is window pixels per canvas unit.
    /// Says which parts of the canvas are new, in its pixels; the list is good until the next call.
    /// </summary>
    public IReadOnlyList<SKRectI> Draw(SKCanvas canvas, Node root, float scale)
    {
        var area = SKRectI.Create((int)MathF.Round((root.Size.X + 2 * margin) * scale), (int)MathF.Round((root.Size.Y + 2 * margin) * scale));
        if (root != this.root || scale != this.scale || area != window)
            isOld = true;
        if (remembers && area != window)
            WindowShare.Set(area);
        (this.root, this.scale, window) = (root, scale, area);

        Compare();
        var outer = deadline;
        deadline = LetsComeLater ? Stopwatch.GetTimestamp() + (long)(Patience.TotalSeconds * Stopwatch.Frequency) : null;
        if (fresh >= ManyFresh || fresh > 0 && LetsComeLater)
        {
            for (var i = 0; i < next.Count; i++)
                next[i].Graphic.Ask(next[i], onlyLarge: fresh < ManyFresh);
        }
        Draw(canvas);
        deadline = outer;
        Pictures.Forget();
        if (remembers && damage.Parts.Count > 0)
            Leftovers.NoteDrawing(this);
        return damage.Parts;
    }

    /// <summary>What stands there needn't be drawn for a long time, and keeps its pictures all the same: what lies behind large ones would shine through until they are drawn again.</summary>
    internal void KeepSeen()
    {
        for (var i = 0; i < next.Count; i++)
        {
            if (next[i].Graphic is { IsActiveAndEnabled: true } graphic)
                graphic.Keep(next[i].Size, alsoLarge: true);
        }
    }

    /// <summary>A picture of a node with all below it, without a display.</summary>
    /// <param name="margin">Room around it for shadows and whatever else reaches beyond it.</param>
    public static SKImage Picture(Node root, float scale = 1, float margin = 0)
    {
        var info = new SKImageInfo(
            Math.Max(1, (int)MathF.Round((root.Size.X + 2 * margin) * scale)), Math.Max(1, (int)MathF.Round((root.Size.Y + 2 * margin) * scale)), SKColorType.Bgra8888, SKAlphaType.Premul);
        using var surface = SKSurface.Create(info);
        new Painter(remembers: false, margin) { Background = SKColors.Transparent }.Draw(surface.Canvas, root, scale);
        return surface.Snapshot();
    }

    /// <summary>Keeps a picture of a node with all below it as it is now. Nobody waits for the file, which is made quickly rather than small.</summary>
    public static void Save(Node root, string file)
    {
        var picture = Picture(root);
        Workers.Run(() =>
        {
            using (picture)
            using (var pixels = picture.PeekPixels())
            using (var stream = File.Create(file))
                pixels.Encode(stream, new SKPngEncoderOptions(SKPngEncoderFilterFlags.Sub, 1));
        });
    }

    /// <summary>A node with all below it as it is now, to be made into pixels beside the frames.</summary>
    public static SKPicture Record(Node root)
    {
        using var recorder = new SKPictureRecorder();
        Turned.IsOff = true;
        new Painter(remembers: false) { Background = SKColors.Transparent }.Draw(recorder.BeginRecording(SKRect.Create(root.Size.X, root.Size.Y)), root, 1);
        Turned.IsOff = false;
        return recorder.EndRecording();
    }

    // What is where, and what is different from the last time

    void Compare()
    {
        (last, next) = (next, last);
        next.Clear();
        damage.Clear();
        changed.Clear();
        large.Clear();
        isRestless = false;
        fresh = 0;
        round++;
        Matrix3x2.Invert(root!.ToWorld, out toRoot);
        Collect(root, 1, -1, false);
        CollectLifted(null);

        if (isOld || !remembers)
        {
            damage.Clear();
            damage.Add(window);
            isOld = false;
            return;
        }
        for (var i = 0; i < last.Count; i++)
        {
            ref var item = ref last[i];
            if (item.Graphic.Round != round)
                changed.Add((item.Bounds, i, true));
        }
        foreach (var (part, place, isLast) in changed)
            damage.Add(Seen(part, place, isLast));
        damage.Separate();
    }

    /// <summary>What is left of a change without the rows that lie, and lay, beneath something that lets nothing through.</summary>
    SKRectI Seen(SKRectI part, int place, bool isLast)
    {
        foreach (var (now, last) in large)
        {
            if ((isLast ? last : now) <= place || !next[now].Bounds.IntersectsWith(part))
                continue;
            part = Damage.Without(part, HiddenBy(ref next[now]));
            if (part.Height <= 0)
                break;
        }
        return part;
    }

    /// <summary>Canvases with an order of their own come after the tree that they lie in, the lowest first.</summary>
    void CollectLifted(Node? within)
    {
        while (true)
        {
            var lowest = -1;
            for (var i = 0; i < lifted.Count; i++)
            {
                if (lifted[i].Canvas.Within == within && (lowest < 0 || lifted[i].Canvas.SortingOrder < lifted[lowest].Canvas.SortingOrder))
                    lowest = i;
            }
            if (lowest < 0)
                return;
            var (canvas, alpha, clip, isMoved) = lifted[lowest];
            lifted.RemoveAt(lowest);
            Collect(canvas.Node, alpha, clip, isMoved, isLifted: true);
        }
    }

    void Collect(Node node, float alpha, int clip, bool isMoved, bool isLifted = false)
    {
        if (!node.ActiveSelf)
            return;
        if (!isLifted && Canvas.Lifted.Count > 0 && Canvas.Of(node) is { } canvas)
        {
            lifted.Add((canvas, alpha, clip, isMoved));
            return;
        }

        var matrix = MatrixOf(node);
        var size = new SKSize(node.Rect.Width, node.Rect.Height);
        var changes = node.Changes;
        isMoved |= (changes & Changes.Place) != 0;

        RectMask? mask = null;
        var components = node.ComponentsNow;
        if (remembers && KeptIn(components) is { } kept && kept.Rests(changes, size))
        {
            Add(kept, matrix, size, alpha, clip, isMoved);
            node.Changes = Changes.None;
            return;
        }
        foreach (var component in components)
        {
            if (!component.Enabled)
                continue;
            if (component is AlphaGroup group)
                alpha *= group.Alpha;
            else if (component is RectMask found)
                mask = found;
        }
        foreach (var component in components)
        {
            if (component is Graphic { Enabled: true } and not KeptPicture and var graphic)
                Add(graphic, matrix, size, alpha, graphic.Masked ? clip : -1, isMoved || (changes & Changes.Look) != 0);
        }

        if (mask != null)
            clip = Mask(mask, matrix, size, clip);
        foreach (var child in node.ChildrenNow)
            Collect(child, alpha, clip, isMoved);
        if (lifted.Count > 0)
            CollectLifted(node);
        if (remembers)
            node.Changes = Changes.None;
    }

    static KeptPicture? KeptIn(ReadOnlySpan<Component> components)
    {
        foreach (var component in components)
        {
            if (component is KeptPicture { Enabled: true } kept)
                return kept;
        }
        return null;
    }

    /// <summary>From a graphic's own coordinates, upper left corner (0, 0) and y down, to window pixels.</summary>
    SKMatrix MatrixOf(Node node)
    {
        var own = node.Rect;
        var place = node == root ? Matrix3x2.Identity : node.ToWorld * toRoot;
        var corner = Vector2.Transform(new Vector2(own.X, own.Y + own.Height), place);
        var start = root!.Rect;
        return new SKMatrix(
            place.M11 * scale, -place.M21 * scale, (corner.X - start.X + margin) * scale,
            -place.M12 * scale, place.M22 * scale, (start.Y + start.Height - corner.Y + margin) * scale,
            0, 0, 1);
    }

    void Add(Graphic graphic, in SKMatrix matrix, SKSize size, float alpha, int clip, bool isChanged)
    {
        if (alpha <= 0)
            return;
        var reach = graphic.Around;
        var covered = matrix.MapRect(new SKRect(-reach.Left, -reach.Top, size.Width + reach.Right, size.Height + reach.Bottom));
        var ownScale = MathF.Sqrt(matrix.ScaleX * matrix.ScaleX + matrix.SkewY * matrix.SkewY);
        if (graphic.IsRound)
        {
            var radius = (Math.Max(size.Width, size.Height) / 2 + reach.Left) * ownScale;
            covered = new SKRect(covered.MidX - radius, covered.MidY - radius, covered.MidX + radius, covered.MidY + radius);
        }
        var bounds = SKRectI.Intersect(Around(covered), clip < 0 ? window : next.ClipAt(clip).Bounds);
        if (bounds.Width <= 0 || bounds.Height <= 0)
            return;

        var item = new DisplayList.Entry
        {
            Graphic = graphic,
            Matrix = matrix,
            Size = size,
            Alpha = alpha,
            Clip = clip,
            Bounds = bounds,
            Scale = ownScale,
            // What turns has almost the same scale in each frame, and keeps its pictures.
            PictureScale = MathF.Abs(ownScale - scale) > 0.0005f ? ownScale : scale,
        };
        if (remembers)
        {
            var isKnown = graphic.Slot < last.Count && last[graphic.Slot].Graphic == graphic;
            var isSame = false;
            if (MathF.Abs(ownScale - scale) > 0.0005f && !(isKnown && last[graphic.Slot].Scale == ownScale))
            {
                item.PictureScale = ownScale <= scale * 1.25f ? scale : scale * MathF.Ceiling(ownScale / scale);
                isRestless = true;
            }
            if (!isKnown)
            {
                fresh++;
                changed.Add((bounds, next.Count, false));
            }
            else
            {
                ref var old = ref last[graphic.Slot];
                isSame = !isChanged && old.Bounds == bounds && old.Alpha == alpha && old.PictureScale == item.PictureScale && old.Matrix == matrix;
                if (!isSame)
                {
                    changed.Add((old.Bounds, graphic.Slot, true));
                    changed.Add((bounds, next.Count, false));
                }
            }
            // Only what stood there before has hidden what is gone now.
            if (alpha >= 1 && bounds.Width * bounds.Height >= ManyHidden)
                large.Add((next.Count, isSame ? graphic.Slot : -1));
            graphic.Slot = next.Count;
            graphic.Round = round;
        }
        else
        {
            fresh++;
        }
        next.Add(item);
    }

    int Mask(RectMask mask, in SKMatrix matrix, SKSize size, int outer)
    {
        var shape = mask.Shape(size);
        var isStraight = matrix.SkewX == 0 && matrix.SkewY == 0;
        var covered = matrix.MapRect(new SKRect(0, 0, size.Width, size.Height));
        var bounds = shape == null && isStraight
            ? new SKRectI((int)MathF.Round(covered.Left), (int)MathF.Round(covered.Top), (int)MathF.Round(covered.Right), (int)MathF.Round(covered.Bottom))
            : Around(covered);
        return next.AddClip(new DisplayList.Clip
        {
            Outer = outer,
            Bounds = SKRectI.Intersect(bounds, outer < 0 ? window : next.ClipAt(outer).Bounds),
            Shape = shape ?? (isStraight ? null : new SKRoundRect(new SKRect(0, 0, size.Width, size.Height))),
            Matrix = matrix,
        });
    }

    static SKRectI Around(SKRect area) =>
        new((int)MathF.Floor(area.Left) - 1, (int)MathF.Floor(area.Top) - 1, (int)MathF.Ceiling(area.Right) + 1, (int)MathF.Ceiling(area.Bottom) + 1);

    // Drawing

    void Draw(SKCanvas canvas)
    {
        var (area, top, bottom) = (0L, window.Bottom, 0);
        foreach (var part in damage.Parts)
            (area, top, bottom) = (area + (long)part.Width * part.Height, Math.Min(top, part.Top), Math.Max(bottom, part.Bottom));
        var surface = remembers && area >= ManyPixels && DrawingWork.Told == null ? canvas.Surface : null;
        var drawn = surface == null ? canvas : (bands ??= new Bands()).Record(window);
        // What draws a picture of itself meanwhile has to have it at once.
        var outer = Bands.Recording;
        Bands.Recording = surface == null ? null : bands;
        foreach (var part in damage.Parts)
            Draw(drawn, part);
        Bands.Recording = outer;
        if (surface != null)
            bands!.Show(surface, Math.Max(top, 0), Math.Min(bottom, window.Bottom));
    }

    void Draw(SKCanvas canvas, SKRectI part)
    {
        part = SKRectI.Intersect(part, window);
        if (part.Width <= 0 || part.Height <= 0)
            return;

        // Where much of it is hidden, only the rest needs what lies beneath.
        for (var i = large.Count - 1; i >= 0; i--)
        {
            var hidden = SKRectI.Intersect(HiddenBy(ref next[large[i].Now]), part);
            if (hidden == part)
                break;
            if (hidden.Width < part.Width || hidden.Height < ManyRows)
                continue;
            Draw(canvas, part with { Bottom = hidden.Top });
            Draw(canvas, hidden);
            Draw(canvas, part with { Top = hidden.Bottom });
            return;
        }

        canvas.Save();
        canvas.ResetMatrix();
        canvas.ClipRect(part);

        // What lies beneath something that covers the whole part is not seen.
        var first = next.Count - 1;
        while (first >= 0 && !(next[first].Bounds.Contains(part) && HiddenBy(ref next[first]).Contains(part)))
            first--;
        if (first < 0)
            canvas.Clear(Background);

        var clip = -1;
        canvas.Save();
        for (var i = Math.Max(0, first); i < next.Count; i++)
        {
            ref var item = ref next[i];
            if (!item.Bounds.IntersectsWith(part))
                continue;
            if (item.Clip != clip)
            {
                canvas.Restore();
                canvas.Save();
                clip = item.Clip;
                Cut(canvas, clip);
            }
            if (DrawingWork.Told == null)
                item.Graphic.Draw(canvas, item);
            else
                DrawingWork.Draw(canvas, item);
        }
        canvas.Restore();
        canvas.Restore();
    }

    /// <summary>The pixels beneath it that nobody can see.</summary>
    SKRectI HiddenBy(ref DisplayList.Entry item)
    {
        if (item.Alpha < 1 || item.Matrix.SkewX != 0 || item.Matrix.SkewY != 0 || item.Graphic.IsComing)
            return SKRectI.Empty;
        var solid = item.Graphic.Solid(item.Size);
        if (solid.IsEmpty)
            return SKRectI.Empty;
        for (var clip = item.Clip; clip >= 0; clip = next.ClipAt(clip).Outer)
        {
            if (next.ClipAt(clip).Shape != null)
                return SKRectI.Empty;
        }
        solid = item.Matrix.MapRect(solid);
        solid.Inflate(0.01f, 0.01f);
        return SKRectI.Intersect(item.Bounds, new SKRectI((int)MathF.Ceiling(solid.Left), (int)MathF.Ceiling(solid.Top), (int)MathF.Floor(solid.Right), (int)MathF.Floor(solid.Bottom)));
    }

    void Cut(SKCanvas canvas, int index)
    {
        if (index < 0)
            return;
        canvas.ResetMatrix();
        canvas.ClipRect(next.ClipAt(index).Bounds);
        for (; index >= 0; index = next.ClipAt(index).Outer)
        {
            var clip = next.ClipAt(index);
            if (clip.Shape == null)
                continue;
            canvas.SetMatrix(clip.Matrix);
            canvas.ClipRoundRect(clip.Shape, antialias: true);
        }
    }
}
