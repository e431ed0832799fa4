using System.Collections.Concurrent;
using System.ComponentModel;
using System.Diagnostics;
using SkiaSharp;

namespace Vorna.Engine;

/// <summary>Shows a film through the ffmpeg program; where that is missing, the still picture of <c>poster</c> stays and the error is told.</summary>
public class VideoSurface : Graphic
{
    const int FramesPerSecond = 30;

    [Bind] string source = "";
    [Bind] Sprite? poster = null;
    [Bind] bool loop;
    [Bind] bool autoPlay;

    Player? player;

    /// <summary>Path of an asset or a file, or an http address.</summary>
    public string Source { get => source; set => Set(ref source, value ?? ""); }

    public bool Loop { get => loop; set => loop = value; }

    public bool IsPlaying => player != null;

    public Listeners onStarted { get; } = new();

    public Listeners onFinished { get; } = new();

    public Listeners<string> onError { get; } = new();

    public void Play()
    {
        Stop();
        var file = Pictures.FileOf(source, ".mp4", ".webm") ?? source;
        var isRemote = file.StartsWith("https://", StringComparison.OrdinalIgnoreCase) || file.StartsWith("http://", StringComparison.OrdinalIgnoreCase);
        if (!isRemote && !File.Exists(file))
        {
            onError.Invoke($"no film \"{source}\"");
            return;
        }
        try
        {
            player = new Player(file, isRemote, Math.Clamp((int)(Node.Size.X * PictureScale), 16, 1920) & ~1, Math.Clamp((int)(Node.Size.Y * PictureScale), 16, 1920) & ~1);
        }
        catch (Win32Exception x)
        {
            Log.Warning($"films cannot be shown: {x.Message}");
            onError.Invoke("films cannot be shown on this computer");
        }
    }

    public void Stop()
    {
        player?.Dispose();
        player = null;
        Node.Report(Changes.Look);
    }

    protected internal override void OnEnabled()
    {
        base.OnEnabled();
        if (autoPlay)
            Play();
    }

    protected internal override void OnDisabled()
    {
        base.OnDisabled();
        player?.Dispose();
        player = null;
    }

    protected internal override void OnUpdate()
    {
        if (player is not { } playing)
            return;
        if (playing.Advance(Clock.UnscaledFrameTime))
        {
            Node.Report(Changes.Look);
            if (playing.Shown == 1)
                onStarted.Invoke();
        }
        if (!playing.HasEnded || player != playing)
            return;
        if (playing.Shown == 0)
        {
            Stop();
            onError.Invoke("the film cannot be read");
            return;
        }
        if (loop)
            Play();
        else
            Stop();
        onFinished.Invoke();
    }

    public override void Paint(SKCanvas canvas, SKSize size, float alpha)
    {
        if (player is { Shown: > 0 } playing)
            canvas.DrawImage(playing.Picture, SKRect.Create(size), new SKSamplingOptions(SKFilterMode.Linear), PictureBrush(Color, alpha));
        else
            poster?.Texture.Draw(canvas, poster.Area, SKRect.Create(size), PictureBrush(Color, alpha));
    }

    /// <summary>Reads raw frames from the program on a thread of its own, a few ahead of what is shown.</summary>
    sealed class Player : IDisposable
    {
        readonly Process process;
        readonly SKImageInfo info;
        readonly BlockingCollection<byte[]> frames = new(4);
        byte[]? current;
        SKImage? picture;
        float time;

        public Player(string file, bool isRemote, int width, int height)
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

        public int Shown { get; private set; }

        public bool HasEnded => frames.IsCompleted;

        public SKImage Picture => picture!;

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

        /// <summary>Goes on to the frame of the time; says whether there is a new one.</summary>
        public bool Advance(float seconds)
        {
            time += seconds;
            if (Shown > 0 && time < 1f / FramesPerSecond || !frames.TryTake(out var next))
                return false;
            time = Math.Min(time - 1f / FramesPerSecond, 1f / FramesPerSecond);
            current = next;
            picture?.Dispose();
            picture = SKImage.FromPixelCopy(info, current);
            Shown++;
            return true;
        }

        public void Dispose()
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
}
