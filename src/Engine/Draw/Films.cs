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

    public abstract void Paint(SKCanvas canvas, SKRect area, SKPaint? paint);

    public abstract void Dispose();
}

/// <summary>An animation of shapes, drawn anew for each of its pictures.</summary>
sealed class DrawnFilm(string file) : Film
{
    /// <summary>More pictures than these nobody sees, but each costs time.</summary>
    const float MostPerSecond = 30;

    readonly Task<Animation?> loading = Task.Run(() =>
    {
        using var pictures = new DataUriResourceProvider(true);
        using var builder = Animation.CreateBuilder();
        return builder.SetResourceProvider(pictures).Build(file);
    });

    float time, shownTime;

    Animation? Drawing => loading.IsCompletedSuccessfully ? loading.Result : null;

    public override bool HasEnded => loading.IsCompleted && (Drawing == null || time >= Drawing.Duration.TotalSeconds);

    public override bool Advance(float seconds)
    {
        if (Drawing == null)
            return false;
        time += HasBegun ? seconds : 0;
        if (HasBegun && time - shownTime < 1 / MostPerSecond - 0.004f)
            return false;
        (HasBegun, shownTime) = (true, time);
        return true;
    }

    public override bool Restart()
    {
        (time, shownTime) = (0, -1);
        return true;
    }

    public override void Paint(SKCanvas canvas, SKRect area, SKPaint? paint)
    {
        if (Drawing is not { } drawing)
            return;
        drawing.SeekFrameTime(Math.Clamp(shownTime, 0, drawing.Duration.TotalSeconds));
        canvas.Save();
        canvas.ClipRect(area);
        if (paint != null)
            canvas.SaveLayer(area, paint);
        drawing.Render(canvas, area, AnimationRenderFlags.SkipTopLevelIsolation | AnimationRenderFlags.DisableTopLevelClipping);
        if (paint != null)
            canvas.Restore();
        canvas.Restore();
    }

    public override void Dispose() => loading.ContinueWith(static done => done.Result?.Dispose(), TaskContinuationOptions.OnlyOnRanToCompletion);
}

/// <summary>A picture that stands for a film that can't be shown, and ends when the film would.</summary>
sealed class StillFilm(Sprite? picture, float length) : Film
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

    public override void Paint(SKCanvas canvas, SKRect area, SKPaint? paint) => picture?.Texture.Draw(canvas, picture.Area, area, paint);

    public override void Dispose()
    {
    }
}

/// <summary>Raw frames from the ffmpeg program, which a thread of its own reads a few ahead of what is shown.</summary>
sealed class StreamedFilm : Film
{
    const int FramesPerSecond = 30;

    readonly Process process;
    readonly SKImageInfo info;
    readonly BlockingCollection<byte[]> frames = new(4);
    SKImage? picture;
    float time;

    public StreamedFilm(string file, bool isRemote, int width, int height)
    {
        info = new SKImageInfo(width, height, SKColorType.Bgra8888, SKAlphaType.Opaque);
        var start = new ProcessStartInfo("ffmpeg") { RedirectStandardOutput = true, RedirectStandardError = true, UseShellExecute = false };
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

    public override void Paint(SKCanvas canvas, SKRect area, SKPaint? paint) =>
        canvas.DrawImage(picture, area, new SKSamplingOptions(SKFilterMode.Linear), paint);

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
