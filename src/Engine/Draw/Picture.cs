using SkiaSharp;

namespace Vorna.Engine;

/// <summary>
/// A picture. One that came from a file is decoded when it is first shown, may be forgotten when memory runs short, and is decoded again;
/// drawings are made anew for each size that is shown.
/// </summary>
public sealed class Texture : IDisposable
{
    /// <summary>Shows a picture in any size. To mix two of its smaller copies for it looks no better and takes the library forty times as long.</summary>
    public static readonly SKSamplingOptions Smooth = new(SKFilterMode.Linear, SKMipmapMode.Nearest);

    readonly PictureFile? file;
    readonly Lock decoding = new();
    SKImage? image;

    public Texture(SKImage image, string name = "")
    {
        this.image = image;
        Name = name;
        Width = image.Width;
        Height = image.Height;
    }

    internal Texture(PictureFile file, string name)
    {
        this.file = file;
        Name = name;
        (Width, Height) = file.Size;
    }

    public string Name { get; set; }

    public int Width { get; }

    public int Height { get; }

    public bool IsDisposed { get; private set; }

    /// <summary>The frame that last showed its own pixels, and not a copy that is kept elsewhere.</summary>
    internal long ShownAt { get; set; } = long.MinValue / 2;

    /// <summary>The picture in its own size.</summary>
    public SKImage Image
    {
        get
        {
            ObjectDisposedException.ThrowIf(IsDisposed, this);
            bool isNew;
            SKImage shown;
            lock (decoding)
            {
                isNew = image == null;
                shown = image ??= file!.Decode();
            }
            if (isNew)
                Pictures.Keep(this);
            return shown;
        }
    }

    public bool IsOpaque => file == null ? Image.AlphaType == SKAlphaType.Opaque : file.IsOpaque;

    /// <summary>Draws a part of the picture into an area, as smoothly as its source allows.</summary>
    internal void Draw(SKCanvas canvas, SKRectI part, SKRect area, SKPaint? paint = null)
    {
        if (file?.Drawing is { } drawing)
        {
            canvas.Save();
            canvas.ClipRect(area);
            canvas.Translate(area.Left, area.Top);
            canvas.Scale(area.Width / part.Width, area.Height / part.Height);
            canvas.Translate(-part.Left, -part.Top);
            canvas.DrawPicture(drawing, paint);
            canvas.Restore();
        }
        else
        {
            _ = Image;
            lock (decoding)
                canvas.DrawImage(image ??= file!.Decode(), part, area, Texture.Smooth, paint);
        }
    }

    /// <summary>Gives the decoded pixels of a file back; they come again when they are needed.</summary>
    internal void Forget()
    {
        lock (decoding)
        {
            image?.Dispose();
            image = null;
        }
    }

    public static Texture? Parse(string path) => Pictures.Load(path)?.Texture;

    public void Dispose()
    {
        IsDisposed = true;
        Forget();
    }
}

/// <summary>A part of a texture that images draw; <see cref="Border"/> (left, top, right, bottom) are the edges that keep their size when it is stretched.</summary>
public sealed class Sprite(Texture texture, SKRectI? area = null, string? name = null)
{
    public Texture Texture { get; } = texture;

    public SKRectI Area { get; } = area ?? new SKRectI(0, 0, texture.Width, texture.Height);

    public string Name { get; set; } = name ?? texture.Name;

    public SKRectI Border { get; init; }

    public int Width => Area.Width;

    public int Height => Area.Height;

    /// <summary>The picture of a path, for templates.</summary>
    public static Sprite? Parse(string path) => Pictures.Load(path);
}
