using System.ComponentModel;
using SkiaSharp;

namespace Vorna.Engine;

/// <summary>
/// Shows a film: an animation of shapes (.json), or a video through the ffmpeg program. Where that is missing a still picture stands for the video,
/// begins and ends with the same events and at the same times.
/// </summary>
public class VideoSurface : Graphic
{
    /// <summary>Seconds in which a film comes to rest, and is as fast as ever again.</summary>
    const float Slowing = 2;

    [Bind] string source = "";
    [Bind] readonly Sprite? poster = null;
    [Bind] bool loop;
    [Bind] readonly bool autoPlay = false;
    [Bind] bool rests;

    Film? film;
    float pace = 1;
    bool hasTold;

    /// <summary>Path of an asset or a file, or an http address.</summary>
    public string Source { get => source; set => Set(ref source, value ?? ""); }

    public bool Loop { get => loop; set => loop = value; }

    /// <summary>What moves only to please slows down and stands still while nobody touches anything or sees it.</summary>
    public bool Rests { get => rests; set => rests = value; }

    public bool IsPlaying => film != null;

    public Listeners onStarted { get; } = new();

    public Listeners onFinished { get; } = new();

    public Listeners<string> onError { get; } = new();

    /// <summary>Less than nothing where the film leaves the edges free.</summary>
    public override SKRect Overhang => film is { HasBegun: true, Cover: { } cover }
        ? new SKRect(-cover.Left, -cover.Top, cover.Right - Node.Size.X, cover.Bottom - Node.Size.Y) : SKRect.Empty;

    public void Play()
    {
        Stop();
        var file = Pictures.FileOf(source, ".json", ".mp4", ".webm") ?? source;
        var isRemote = file.StartsWith("https://", StringComparison.OrdinalIgnoreCase) || file.StartsWith("http://", StringComparison.OrdinalIgnoreCase);
        if (isRemote || File.Exists(file))
            film = Open(file, isRemote);
        else
            onError.Invoke($"no film \"{source}\"");
    }

    Film Open(string file, bool isRemote)
    {
        if (!isRemote && FilmFile.IsDrawn(file))
            return new DrawnFilm(file, this);
        try
        {
            return new StreamedFilm(this, file, isRemote, Pixels(Node.Size.X), Pixels(Node.Size.Y));
        }
        catch (Win32Exception x)
        {
            Log.Warning($"videos are shown as still pictures: {x.Message}");
            return new StillFilm(this, poster, isRemote ? FilmFile.UsualLength : FilmFile.LengthOf(file));
        }
    }

    int Pixels(float length) => Math.Clamp((int)(length * PictureScale), 16, 1920) & ~1;

    public void Stop()
    {
        End();
        Node.Report(Changes.Look);
    }

    void End()
    {
        film?.Dispose();
        (film, hasTold) = (null, false);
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
        End();
    }

    protected internal override void OnUpdate()
    {
        if (film is not { } playing)
            return;
        ChangePace();
        if (playing.Advance(Clock.UnscaledFrameTime * pace))
            Node.Report(Changes.Look);
        if (playing.HasBegun && !hasTold)
        {
            hasTold = true;
            onStarted.Invoke();
        }
        if (!playing.HasEnded || film != playing)
            return;
        if (!playing.HasBegun)
        {
            Stop();
            onError.Invoke("the film cannot be read");
            return;
        }
        if (!loop)
            Stop();
        else if (!playing.Restart())
            Play();
        onFinished.Invoke();
    }

    void ChangePace()
    {
        var change = Clock.UnscaledFrameTime / Slowing;
        pace = Math.Clamp(pace + (rests && (Pointer.IsAtRest || GameWindow.IsHidden) ? -change : change), 0, 1);
    }

    public override void Paint(SKCanvas canvas, SKSize size, float alpha)
    {
        if (Color.Alpha == 0)
            return;
        if (film is { HasBegun: true } playing)
            playing.Paint(canvas, size, alpha);
        else
            poster?.Texture.Draw(canvas, poster.Area, SKRect.Create(size), PictureBrush(alpha));
    }
}
