using System.Numerics;
using SkiaSharp;
using Vorna.Engine;

namespace Vorna;

/// <summary>Darkens the screen but for what is explained. Touches get through only there.</summary>
public class Spotlight : Graphic, IPointerClick
{
    const float Around = 8, Below = 10, Radius = 48, Rim = 8, GlowOutside = 14, GlowWidth = 14;

    /// <summary>From a thing to its bubble, and with the hand between them. The upper edge belongs to the button that leaves.</summary>
    const float BubbleGap = 150, GapBelowHand = 230, GapAboveHand = 344, Edge = 150, HandSize = 250;

    const string Root = "UIRoot/";

    static readonly SKColor night = SKColor.Parse("#D906223A"), rim = SKColor.Parse("#FFC845"), glow = SKColor.Parse("#59FFE07A");

    Rect[] places = [];

    /// <summary>What was bright last stays so while the darkness goes.</summary>
    Rect[] left = [];
    bool isDark;
    float darkness;
    Tween? dimming;

    protected override SKColor OwnColor => night;

    /// <summary>Also what is explained takes no touches: whoever asked for the light answers them.</summary>
    public bool CoversAll { get; set; }

    public Listeners onClick { get; } = new();

    public bool IsDark
    {
        get => isDark;
        set
        {
            if (isDark == value)
                return;
            (isDark, left) = (value, places);
            dimming?.Kill();
            dimming = Tweens.Value(darkness, value ? 1 : 0, WindowMotion.DimTime, Dim).On(Node);
        }
    }

    void Dim(float to)
    {
        darkness = to;
        Node.Report(Changes.Look);
    }

    /// <summary>Follows the things when they move.</summary>
    public void Light(IEnumerable<Node> things)
    {
        Rect[] now = [.. things.Select(PlaceOf)];
        if (now.SequenceEqual(places))
            return;
        places = now;
        Node.Report(Changes.Look);
    }

    /// <summary>What a guide is about: "UIRoot/" stands before the path of a node in its window, and without it it is the name of one that is there.</summary>
    public static Node? Find(string path) => path.IndexOf(Root, StringComparison.Ordinal) is >= 0 and var start ? UIManager.UIRoot.Find(path[(start + Root.Length)..]) : Scene.Find(path);

    /// <summary>Where a thing lies, seen from here.</summary>
    public Rect PlaceOf(Node thing)
    {
        var corners = thing.WorldCorners().Select(Node.WorldToLocal).ToArray();
        var (min, max) = (corners.Aggregate(Vector2.Min), corners.Aggregate(Vector2.Max));
        return new Rect(min.X - Around, min.Y - Around - Below, max.X - min.X + 2 * Around, max.Y - min.Y + 2 * Around + Below);
    }

    /// <summary>Whether a thing lies on the screen.</summary>
    public bool Sees(Node thing)
    {
        var (place, own) = (PlaceOf(thing), Node.Rect);
        return place.Max.X > own.X && place.X < own.Max.X && place.Max.Y > own.Y && place.Y < own.Max.Y;
    }

    /// <summary>A bubble stands above what it is about, or below it where there is no room.</summary>
    public void PutBeside(Node bubble, Node thing)
    {
        var (place, height) = (PlaceOf(thing), bubble.Size.Y);
        var above = place.Max.Y + (IsLow(place, HandSize) ? GapAboveHand : BubbleGap) + height / 2;
        bubble.AnchoredPosition = new Vector2(0, above + height / 2 < Node.Rect.Max.Y - Edge ? above : place.Y - GapBelowHand - height / 2);
    }

    /// <summary>There is no room for a hand below it.</summary>
    bool IsLow(Rect place, float hand) => place.Y - hand * 0.7f < Node.Rect.Y;

    /// <summary>A hand points at it from below, or from above where there is no room; and from the side that is farther from the edge.</summary>
    public void Point(Node hand, Node thing, Vector2 shift = default, float turn = 0)
    {
        var place = PlaceOf(thing);
        var isLow = IsLow(place, hand.Size.Y);
        var side = place.Centre.X + hand.Size.X * 0.75f > Node.Rect.Max.X ? -1 : 1;
        var offset = new Vector2(hand.Size.X / 4 * side, hand.Size.Y * (isLow ? 0.56f : -0.35f));
        hand.LocalPosition = new Vector2(place.Centre.X, isLow ? place.Max.Y : place.Y) + offset + shift;
        hand.Angle = (isLow ? 180 : 24 * side) + turn;
    }

    public override bool Hits(Vector2 point) => CoversAll || !places.Any(place => place.Contains(point));

    public void OnPointerClick(PointerEvent pointer) => onClick.Invoke();

    public override void Paint(SKCanvas canvas, SKSize size, float alpha)
    {
        if (darkness <= 0)
            return;
        alpha *= darkness;
        var own = Node.Rect;
        SKRect[] holes = [.. (isDark ? places : left).Select(place => SKRect.Create(place.X - own.X, own.Max.Y - place.Max.Y, place.Width, place.Height))];
        canvas.Save();
        foreach (var hole in holes)
        {
            using var shape = new SKRoundRect(hole, RadiusOf(hole));
            canvas.ClipRoundRect(shape, SKClipOperation.Difference, antialias: true);
        }
        canvas.DrawRect(SKRect.Create(size), Brush(alpha));
        canvas.Restore();
        using var line = new SKPaint { IsAntialias = true, Style = SKPaintStyle.Stroke };
        foreach (var hole in holes)
        {
            Ring(SKRect.Inflate(hole, GlowOutside, GlowOutside), GlowWidth, glow);
            Ring(hole, Rim, rim);
        }

        void Ring(SKRect edge, float width, SKColor colour)
        {
            (line.StrokeWidth, line.Color) = (width, colour.WithAlpha((byte)(colour.Alpha * alpha)));
            canvas.DrawRoundRect(edge, RadiusOf(edge), RadiusOf(edge), line);
        }
    }

    static float RadiusOf(SKRect place) => Math.Min(Radius, Math.Min(place.Width, place.Height) / 2);
}
