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
    readonly Lazy<(SKPicture Picture, SKRect Box)>? drawing;

    public PictureFile(string path)
    {
        this.path = path;
        if (Path.GetExtension(path).Equals(".svg", StringComparison.OrdinalIgnoreCase))
        {
            drawing = new(ReadDrawing);
            Size = DrawingSize();
            // Who asks for a drawing will show it soon.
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
    public SKPicture? Drawing => drawing?.Value.Picture;

    public SKImage Decode()
    {
        if (Drawing is not { } picture)
        {
            using var data = Open();
            using var lazy = SKImage.FromEncodedData(data);
            return lazy.ToRasterImage(true);
        }
        using var surface = SKSurface.Create(new SKImageInfo(Size.Width, Size.Height, SKColorType.Bgra8888, SKAlphaType.Premul));
        surface.Canvas.DrawPicture(picture);
        return surface.Snapshot();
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

    (SKPicture, SKRect) ReadDrawing()
    {
        // Icons take the colour of the image that shows them, so they are drawn in white.
        var text = File.ReadAllText(path, Encoding.UTF8).Replace("currentColor", "#fff");
        using var svg = new SKSvg();
        var picture = svg.FromSvg(text) ?? throw new InvalidDataException("no drawing that can be read");
        using var recorder = new SKPictureRecorder();
        var canvas = recorder.BeginRecording(SKRect.Create(Size.Width, Size.Height));
        var box = picture.CullRect;
        if (box.Width > 0 && box.Height > 0 && (box.Width != Size.Width || box.Height != Size.Height))
            canvas.Scale(Size.Width / box.Width, Size.Height / box.Height);
        canvas.DrawPicture(picture);
        return (recorder.EndRecording(), box);
    }
}
