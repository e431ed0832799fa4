using System.Collections.Concurrent;
using System.Globalization;
using System.Text;
using SkiaSharp;
using Svg.Skia;

namespace Vorna.Engine;

/// <summary>A file that holds a picture, on disk or in memory: pixels (webp, png, jpg, gif) or a drawing (svg).</summary>
sealed class PictureFile
{
    readonly string path = "";
    readonly byte[]? content;
    readonly Lazy<SKPicture>? drawing;

    /// <summary>To read a drawing takes long, and its file doesn't change: one that has been read is kept when the program begins anew.</summary>
    static readonly ConcurrentDictionary<(string Path, DateTime Changed), (Lazy<SKPicture> Picture, (int, int) Size)> drawings = [];

    public PictureFile(string path)
    {
        this.path = path;
        if (Path.GetExtension(path).Equals(".svg", StringComparison.OrdinalIgnoreCase))
        {
            var isNew = false;
            (drawing, Size) = drawings.GetOrAdd((path, File.GetLastWriteTimeUtc(path)), _ =>
            {
                isNew = true;
                var size = DrawingSize();
                return (new(() => ReadDrawing(size)), size);
            });
            // Who asks for a drawing will show it soon.
            if (isNew)
                Task.Run(() => drawing.Value);
            return;
        }
        (Size, IsOpaque) = ReadInfo();
    }

    public PictureFile(byte[] content)
    {
        this.content = content;
        (Size, IsOpaque) = ReadInfo();
    }

    ((int, int), bool) ReadInfo()
    {
        using var data = Open();
        using var codec = SKCodec.Create(data) ?? throw new InvalidDataException("no picture that can be read");
        return ((codec.Info.Width, codec.Info.Height), codec.Info.AlphaType == SKAlphaType.Opaque);
    }

    SKData Open() => content == null ? SKData.Create(path) : SKData.CreateCopy(content);

    public (int Width, int Height) Size { get; }

    public bool IsOpaque { get; }

    /// <summary>What is drawn, in the picture's own size; null when the file holds pixels.</summary>
    public SKPicture? Drawing => drawing?.Value;

    public SKImage Decode()
    {
        if (Drawing is not { } picture)
        {
            using var data = Open();
            return Decode(data) ?? throw new InvalidDataException("no picture that can be read");
        }
        using var surface = SKSurface.Create(new SKImageInfo(Size.Width, Size.Height, SKColorType.Bgra8888, SKAlphaType.Premul));
        surface.Canvas.DrawPicture(picture);
        return surface.Snapshot();
    }

    /// <summary>Decoded where it stays: the library's own way needs the room for all pixels twice. It turns pictures that lie on their side, though.</summary>
    public static SKImage? Decode(SKData data)
    {
        using var codec = SKCodec.Create(data);
        if (codec is { EncodedOrigin: SKEncodedOrigin.TopLeft })
        {
            using var pixels = new SKBitmap(new SKImageInfo(codec.Info.Width, codec.Info.Height, SKColorType.Bgra8888, codec.Info.AlphaType == SKAlphaType.Opaque ? SKAlphaType.Opaque : SKAlphaType.Premul));
            if (codec.GetPixels(pixels.Info, pixels.GetPixels()) == SKCodecResult.Success)
            {
                pixels.SetImmutable();
                return SKImage.FromBitmap(pixels);
            }
        }
        using var lazy = SKImage.FromEncodedData(data);
        return lazy?.ToRasterImage(true);
    }

    /// <summary>The size stands in the first element; the rest is read when the picture is shown.</summary>
    (int, int) DrawingSize()
    {
        using var reader = System.Xml.XmlReader.Create(path, new System.Xml.XmlReaderSettings { DtdProcessing = System.Xml.DtdProcessing.Ignore, XmlResolver = null });
        reader.MoveToContent();
        var box = (reader.GetAttribute("viewBox") ?? "0 0 100 100").Split(' ', ',');
        return ((int)Number(reader.GetAttribute("width") ?? box[2]), (int)Number(reader.GetAttribute("height") ?? box[3]));
    }

    static float Number(string text) => float.Parse(text.Replace("px", ""), CultureInfo.InvariantCulture);

    SKPicture ReadDrawing((int Width, int Height) size)
    {
        // Icons take the colour of the image that shows them, so they are drawn in white.
        var text = File.ReadAllText(path, Encoding.UTF8).Replace("currentColor", "#fff");
        using var svg = new SKSvg();
        var picture = svg.FromSvg(text) ?? throw new InvalidDataException("no drawing that can be read");
        using var recorder = new SKPictureRecorder();
        var canvas = recorder.BeginRecording(SKRect.Create(size.Width, size.Height));
        var box = picture.CullRect;
        if (box.Width > 0 && box.Height > 0 && (box.Width != size.Width || box.Height != size.Height))
            canvas.Scale(size.Width / box.Width, size.Height / box.Height);
        canvas.DrawPicture(picture);
        return recorder.EndRecording();
    }
}
