using System.Runtime.InteropServices;
using SkiaSharp;

namespace Vorna.Engine;

/// <summary>Everything that is seen, in drawing order, with its place in the window. It is kept from frame to frame, so that the next one can tell what has changed.</summary>
sealed class DisplayList
{
    readonly List<Entry> items = [];
    readonly List<Clip> clips = [];

    public int Count => items.Count;

    public ref Entry this[int index] => ref CollectionsMarshal.AsSpan(items)[index];

    public Clip ClipAt(int index) => clips[index];

    public void Clear()
    {
        items.Clear();
        clips.Clear();
    }

    public void Add(in Entry item) => items.Add(item);

    public int AddClip(in Clip clip)
    {
        clips.Add(clip);
        return clips.Count - 1;
    }

    public struct Entry
    {
        public Graphic Graphic;
        public SKMatrix Matrix;
        public SKSize Size;
        public float Alpha;

        /// <summary>Index of the innermost mask, -1 without one.</summary>
        public int Clip;

        /// <summary>All that it covers, in window pixels.</summary>
        public SKRectI Bounds;

        /// <summary>Window pixels per unit now, and those that its kept pictures are drawn for.</summary>
        public float Scale, PictureScale;
    }

    public struct Clip
    {
        public int Outer;
        public SKRectI Bounds;

        /// <summary>Null when the mask is the rectangle of <see cref="Bounds"/>.</summary>
        public SKRoundRect? Shape;
        public SKMatrix Matrix;
    }
}

/// <summary>The parts of the window that have to be drawn again, as a few rectangles.</summary>
sealed class Damage
{
    const int Most = 12;

    // What it costs to go through the list once more, in pixels.
    const long Round = 6000;

    readonly List<SKRectI> parts = new(Most + 1);

    public List<SKRectI> Parts => parts;

    public void Clear() => parts.Clear();

    public void Add(SKRectI part)
    {
        if (part.Width <= 0 || part.Height <= 0)
            return;
        for (var i = 0; i < parts.Count; i++)
        {
            var both = SKRectI.Union(parts[i], part);
            if (both == parts[i])
                return;
            if (parts.Count >= Most || Area(both) <= Area(parts[i]) + Area(part) + Round)
            {
                parts.RemoveAt(i);
                Add(both);
                return;
            }
        }
        parts.Add(part);
    }

    /// <summary>Where two parts overlap, only one of them is drawn.</summary>
    public void Separate()
    {
        for (var i = parts.Count - 1; i >= 0; i--)
        {
            var part = parts[i];
            for (var other = 0; other < parts.Count; other++)
                part = other == i ? part : Without(part, parts[other]);
            if (part.Height > 0)
                parts[i] = part;
            else
                parts.RemoveAt(i);
        }
    }

    /// <summary>What is left of a part without the rows that lie wholly in another, as long as that is a rectangle.</summary>
    public static SKRectI Without(SKRectI part, SKRectI other)
    {
        var both = SKRectI.Intersect(part, other);
        if (both.Height <= 0 || both.Width < part.Width)
            return part;
        if (both.Top == part.Top)
            part.Top = both.Bottom;
        else if (both.Bottom == part.Bottom)
            part.Bottom = both.Top;
        return part;
    }

    static long Area(SKRectI part) => (long)part.Width * part.Height;
}
