using SkiaSharp;

namespace Vorna.Engine;

/// <summary>A skeletal animation: named animations from one file, played by code.</summary>
public class Skeleton : Graphic
{
    [Bind] string data = "";
    [Bind] string animation = "";
    [Bind] bool loop = true;
    [Bind] float speed = 1;

    /// <summary>Path of the file with the animations.</summary>
    public string Data { get => data; set => Set(ref data, value); }

    public string Animation { get => animation; set => Set(ref animation, value); }

    public bool Loop { get => loop; set => loop = value; }

    public float Speed { get => speed; set => speed = value; }

    public bool IsPlaying { get; private set; }

    /// <summary>An animation has run to its end; gives its name. Looping ones tell each time.</summary>
    public Listeners<string> onComplete { get; } = new();

    public bool Has(string name) => false;

    /// <summary>Seconds.</summary>
    public float Duration(string name) => 0;

    public void Play(string name, bool loop = false) => (Animation, Loop, IsPlaying) = (name, loop, true);

    /// <summary>Plays when the one before has ended.</summary>
    public void Queue(string name, bool loop = false)
    {
    }

    public void Stop() => IsPlaying = false;

    public override void Paint(SKCanvas canvas, SKSize size, float alpha)
    {
    }
}

/// <summary>Many small pictures that fly: bursts, sparkles, confetti.</summary>
public class Particles : Graphic
{
    [Bind] bool autoPlay = true;

    public bool AutoPlay { get => autoPlay; set => autoPlay = value; }

    public bool IsPlaying { get; private set; }

    /// <summary>The last particle has gone.</summary>
    public Listeners onStopped { get; } = new();

    public void Play() => IsPlaying = true;

    /// <summary>Sends no new particles out; those that fly live on.</summary>
    public void Stop() => IsPlaying = false;

    public override void Paint(SKCanvas canvas, SKSize size, float alpha)
    {
    }
}

/// <summary>A moving picture made of frames.</summary>
public class GifImage : Graphic
{
    [Bind] string source = "";
    [Bind] bool loop = true;

    public string Source { get => source; set => Set(ref source, value); }

    public bool Loop { get => loop; set => loop = value; }

    public bool IsPlaying { get; private set; }

    public void Play() => IsPlaying = true;

    public void Stop() => IsPlaying = false;

    public override void Paint(SKCanvas canvas, SKSize size, float alpha)
    {
    }
}

/// <summary>Shows a film, or a still picture where no film can be decoded.</summary>
public class VideoSurface : Graphic
{
    [Bind] string source = "";
    [Bind] bool loop;

    public string Source { get => source; set => Set(ref source, value); }

    public bool Loop { get => loop; set => loop = value; }

    public bool IsPlaying { get; private set; }

    public Listeners onStarted { get; } = new();

    public Listeners onFinished { get; } = new();

    public Listeners<string> onError { get; } = new();

    public void Play() => IsPlaying = true;

    public void Stop() => IsPlaying = false;

    public override void Paint(SKCanvas canvas, SKSize size, float alpha)
    {
    }
}

/// <summary>Stands where a page of the web would be; the page itself opens in the browser.</summary>
public class WebView : Graphic
{
    [Bind] string url = "";

    public string Url { get => url; set => Set(ref url, value); }

    /// <summary>A message from the page.</summary>
    public Listeners<string> onMessage { get; } = new();

    public void RunScript(string script)
    {
    }

    public override void Paint(SKCanvas canvas, SKSize size, float alpha)
    {
    }
}
