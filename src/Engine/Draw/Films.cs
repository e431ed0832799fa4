using System.Buffers.Binary;
using System.Collections.Concurrent;
using System.Diagnostics;
using SkiaSharp;
using SkiaSharp.Resources;
using SkiaSharp.Skottie;

namespace Vorna.Engine;

/// <summary>Something that moves for a time. It is read on other threads; the frame loop only goes on and draws.</summary>
abstract class Film : IDisposable
{
    /// <summary>Something of it can be seen.</summary>
    public bool HasBegun { get; protected set; }

    public abstract bool HasEnded { get; }

    /// <summary>Lets time pass; says whether there is something new to draw.</summary>
    public abstract bool Advance(float seconds);

    /// <summary>Begins again at once; false when the film has to be opened anew.</summary>
    public virtual bool Restart() => false;

    /// <summary>The part of the screen on which there is something now, in its units; null for all of it.</summary>
    public virtual SKRect? Cover => null;

    public abstract void Paint(SKCanvas canvas, SKSize size, float alpha);

    public abstract void Dispose();
}

/// <summary>An animation of shapes. While one of its pictures is shown, a worker draws the next.</summary>
sealed class DrawnFilm(string file, Graphic screen) : Film
{
    /// <summary>Seconds that each picture stays; more of them nobody sees.</summary>
    const float Step = 1 / 30f, Tolerance = 0.004f;

    readonly Task<Animation?> loading = Workers.Run(() =>
    {
        using var pictures = new DataUriResourceProvider(true);
        using var builder = Animation.CreateBuilder();
        return builder.SetResourceProvider(pictures).Build(file);
    });

    /// <summary>While one is shown, the next picture is drawn on the other. New ones for each would be dear: the system has to clear so much memory first.</summary>
    SKSurface? sheet, otherSheet;
    Task<Picture?>? coming;
    Picture? shown;
    float time, next;
    bool isBroken;

    Animation? Drawing => loading.IsCompletedSuccessfully ? loading.Result : null;

    public override bool HasEnded => isBroken || loading.IsCompleted && (Drawing == null || time >= Drawing.Duration.TotalSeconds);

    public override SKRect? Cover => shown?.Cover ?? SKRect.Empty;

    public override bool Advance(float seconds)
    {
        if (Drawing is not { } drawing)
            return false;
        time += HasBegun ? seconds : 0;
        coming ??= DrawNext(drawing);
        if (HasBegun && time < next - Tolerance)
            return false;
        if (Clock.IsMovedByHand)
            Task.WaitAny(coming);
        if (!coming.IsCompleted)
            return false;
        if (coming.Exception is { } error)
        {
            Log.Warning($"film {Path.GetFileName(file)}: {error.InnerException!.Message}");
            isBroken = true;
            return false;
        }

        var former = shown;
        (shown, HasBegun) = (coming.Result, true);
        next = Math.Max(next + Step, time);
        coming = DrawNext(drawing, former);
        return true;
    }

    public override bool Restart()
    {
        (time, next) = (0, 0);
        return !isBroken;
    }

    /// <param name="former">Nobody shows it any more, so that its sheet is free.</param>
    Task<Picture?> DrawNext(Animation drawing, Picture? former = null)
    {
        var (at, size, scale) = (Math.Clamp(next, 0, drawing.Duration.TotalSeconds), new SKSize(screen.Node.Size.X, screen.Node.Size.Y), screen.PictureScale);
        return Task.Run(() =>
        {
            former?.Drawn.Image.Dispose();
            return Draw(drawing, at, size, scale);
        });
    }

    Picture? Draw(Animation drawing, double at, SKSize size, float scale)
    {
        var info = new SKImageInfo(Math.Max(1, (int)MathF.Ceiling(size.Width * scale)), Math.Max(1, (int)MathF.Ceiling(size.Height * scale)), SKColorType.Bgra8888, SKAlphaType.Premul);
        (sheet, otherSheet) = (otherSheet, sheet);
        if (sheet == null || sheet.Canvas.DeviceClipBounds.Size != info.Size)
        {
            sheet?.Dispose();
            sheet = SKSurface.Create(info);
        }
        var canvas = sheet.Canvas;
        canvas.Clear();
        canvas.Save();
        canvas.Scale(scale);
        drawing.SeekFrameTime(at);
        drawing.Render(canvas, SKRect.Create(size), AnimationRenderFlags.SkipTopLevelIsolation | AnimationRenderFlags.DisableTopLevelClipping);
        canvas.Restore();
        var covered = Covered(sheet);
        return covered.IsEmpty ? null : new Picture(new Drawn(sheet.Snapshot(), 0, 0, scale), SKMatrix.CreateScale(1 / scale, 1 / scale).MapRect(covered));
    }

    /// <summary>What is under the clear rest needn't be drawn again.</summary>
    static SKRectI Covered(SKSurface sheet)
    {
        using var map = sheet.PeekPixels();
        var pixels = map.GetPixelSpan<uint>();
        var covered = new SKRectI(map.Width, map.Height, 0, 0);
        for (var y = 0; y < map.Height; y++)
        {
            var row = pixels.Slice(y * map.Width, map.Width);
            var first = row.IndexOfAnyExcept(0u);
            if (first < 0)
                continue;
            covered = new SKRectI(Math.Min(covered.Left, first), Math.Min(covered.Top, y), Math.Max(covered.Right, row.LastIndexOfAnyExcept(0u) + 1), y + 1);
        }
        return covered.Right == 0 ? SKRectI.Empty : covered;
    }

    public override void Paint(SKCanvas canvas, SKSize size, float alpha) => screen.Show(canvas, shown?.Drawn, alpha);

    public override void Dispose()
    {
        shown?.Drawn.Image.Dispose();
        shown = null;
        Task.WhenAll(loading, coming ?? loading as Task).ContinueWith(_ =>
        {
            if (coming is { IsCompletedSuccessfully: true })
                coming.Result?.Drawn.Image.Dispose();
            sheet?.Dispose();
            otherSheet?.Dispose();
            Drawing?.Dispose();
        });
    }

    /// <summary>A whole sheet, and the part of it on which there is something.</summary>
    sealed record Picture(Drawn Drawn, SKRect Cover);
}

/// <summary>A picture that stands for a film that can't be shown, and ends when the film would.</summary>
sealed class StillFilm(Graphic screen, Sprite? picture, float length) : Film
{
    float time;

    public override bool HasEnded => time >= length;

    public override bool Advance(float seconds)
    {
        time += seconds;
        var isNew = !HasBegun;
        HasBegun = true;
        return isNew;
    }

    public override bool Restart()
    {
        time = 0;
        return true;
    }

    public override void Paint(SKCanvas canvas, SKSize size, float alpha) => picture?.Texture.Draw(canvas, picture.Area, SKRect.Create(size), screen.PictureBrush(alpha));

    public override void Dispose()
    {
    }
}

/// <summary>Raw frames from the ffmpeg program, which a thread of its own reads a few ahead of what is shown.</summary>
sealed class StreamedFilm : Film
{
    const int FramesPerSecond = 30;

    readonly Graphic screen;
    readonly Process process;
    readonly SKImageInfo info;
    readonly BlockingCollection<byte[]> frames = new(4);
    SKImage? picture;
    float time;

    public StreamedFilm(Graphic screen, string file, bool isRemote, int width, int height)
    {
        this.screen = screen;
        info = new SKImageInfo(width, height, SKColorType.Bgra8888, SKAlphaType.Opaque);
        var start = new ProcessStartInfo("ffmpeg") { RedirectStandardOutput = true, RedirectStandardError = true, UseShellExecute = false, CreateNoWindow = true };
        string[] arguments =
        [
            "-v", "error", "-nostdin", "-protocol_whitelist", isRemote ? "http,https,tcp,tls,crypto" : "file", "-i", file, "-an",
            "-vf", $"fps={FramesPerSecond},scale={width}:{height}:force_original_aspect_ratio=increase,crop={width}:{height}",
            "-f", "rawvideo", "-pix_fmt", "bgra", "-",
        ];
        foreach (var argument in arguments)
            start.ArgumentList.Add(argument);
        process = Process.Start(start)!;
        process.ErrorDataReceived += static (_, line) =>
        {
            if (!string.IsNullOrEmpty(line.Data))
                Log.Warning($"film: {line.Data}");
        };
        process.BeginErrorReadLine();
        new Thread(Read) { IsBackground = true, Name = "film" }.Start();
    }

    public override bool HasEnded => frames.IsCompleted;

    void Read()
    {
        try
        {
            var output = process.StandardOutput.BaseStream;
            while (true)
            {
                var frame = new byte[info.BytesSize];
                if (output.ReadAtLeast(frame, frame.Length, throwOnEndOfStream: false) < frame.Length)
                    break;
                frames.Add(frame);
            }
        }
        catch (Exception x) when (x is IOException or ObjectDisposedException or InvalidOperationException)
        {
            Log.Info($"film: stopped ({x.Message})");
        }
        frames.CompleteAdding();
    }

    public override bool Advance(float seconds)
    {
        time += seconds;
        if (HasBegun && time < 1f / FramesPerSecond || !frames.TryTake(out var next))
            return false;
        time = Math.Min(time - 1f / FramesPerSecond, 1f / FramesPerSecond);
        picture?.Dispose();
        picture = SKImage.FromPixelCopy(info, next);
        HasBegun = true;
        return true;
    }

    public override void Paint(SKCanvas canvas, SKSize size, float alpha) =>
        canvas.DrawImage(picture, SKRect.Create(size), new SKSamplingOptions(SKFilterMode.Linear), screen.PictureBrush(alpha));

    public override void Dispose()
    {
        if (!frames.IsAddingCompleted)
            frames.CompleteAdding();
        try
        {
            process.Kill();
        }
        catch (InvalidOperationException)
        {
            // It has ended by itself.
        }
        process.Dispose();
        picture?.Dispose();
    }
}

static class FilmFile
{
    /// <summary>What a film lasts whose file doesn't say it.</summary>
    public const float UsualLength = 4;

    const float LongestLength = 600;

    /// <summary>Whether a file is an animation of shapes, also under the name of a video.</summary>
    public static bool IsDrawn(string file)
    {
        if (file.EndsWith(".json", StringComparison.OrdinalIgnoreCase))
            return true;
        try
        {
            using var stream = File.OpenRead(file);
            return stream.ReadByte() == '{';
        }
        catch (Exception x) when (x is IOException or UnauthorizedAccessException)
        {
            return false;
        }
    }

    /// <summary>Seconds, from the movie header of an MP4 file.</summary>
    public static float LengthOf(string file)
    {
        try
        {
            using var stream = File.OpenRead(file);
            return FindBox(stream, stream.Length, "moov") is { } movie && FindBox(stream, movie, "mvhd") != null && ReadHeader(stream) is > 0 and var seconds
                ? Math.Min(seconds, LongestLength) : UsualLength;
        }
        catch (Exception x) when (x is IOException or UnauthorizedAccessException)
        {
            return UsualLength;
        }
    }

    /// <summary>Goes to what is in the next box of a kind; gives the place where it ends.</summary>
    static long? FindBox(Stream stream, long end, string kind)
    {
        Span<byte> head = stackalloc byte[16];
        while (stream.Position + 8 <= end)
        {
            var start = stream.Position;
            stream.ReadExactly(head[..8]);
            long size = BinaryPrimitives.ReadUInt32BigEndian(head);
            if (size == 1)
            {
                stream.ReadExactly(head[8..]);
                size = BinaryPrimitives.ReadInt64BigEndian(head[8..]);
            }
            if (size < 8 || size > end - start)
                return null;
            if (head[4..8].SequenceEqual(System.Text.Encoding.ASCII.GetBytes(kind)))
                return start + size;
            stream.Position = start + size;
        }
        return null;
    }

    static float ReadHeader(Stream stream)
    {
        Span<byte> header = stackalloc byte[32];
        stream.ReadExactly(header);
        var (scale, length) = header[0] == 0
            ? (BinaryPrimitives.ReadUInt32BigEndian(header[12..]), BinaryPrimitives.ReadUInt32BigEndian(header[16..]))
            : (BinaryPrimitives.ReadUInt32BigEndian(header[20..]), BinaryPrimitives.ReadUInt64BigEndian(header[24..]));
        return scale == 0 ? 0 : (float)length / scale;
    }
}
