using System.Numerics;
using SkiaSharp;

namespace Vorna.Engine;

/// <summary>A picture made of frames: gif or moving webp.</summary>
public class GifImage : Graphic
{
    [Bind] string source = "";
    [Bind] bool loop = true;

    SKCodec? codec;
    SKBitmap? picture;
    SKImage? shown;
    SKCodecFrameInfo[] frames = [];
    int frame = -1;
    float time;

    /// <summary>Path of an asset, or of a file.</summary>
    public string Source
    {
        get => source;
        set
        {
            Set(ref source, value ?? "", Changes.Look | Changes.Layout);
            if (IsLive)
                Open(source.Length == 0 ? null : Data());
        }
    }

    public bool Loop { get => loop; set => loop = value; }

    public bool IsPlaying { get; private set; }

    public Listeners onFinished { get; } = new();

    public override Vector2 PreferredSize => codec == null ? Vector2.Zero : new Vector2(codec.Info.Width, codec.Info.Height);

    /// <summary>Shows a picture that came as a file's bytes.</summary>
    public void Show(byte[] file) => Open(SKData.CreateCopy(file));

    /// <summary>Plays from the first frame.</summary>
    public void Play()
    {
        time = 0;
        IsPlaying = frames.Length > 1;
        Decode(0);
    }

    public void Stop() => IsPlaying = false;

    SKData? Data()
    {
        var file = Pictures.FileOf(source) ?? source;
        if (File.Exists(file))
            return SKData.Create(file);
        Log.Warning($"no moving picture \"{source}\"");
        return null;
    }

    void Open(SKData? data)
    {
        Close();
        codec = data == null ? null : SKCodec.Create(data);
        if (codec == null)
            return;
        frames = codec.FrameInfo;
        picture = new SKBitmap(new SKImageInfo(codec.Info.Width, codec.Info.Height, SKColorType.Bgra8888, SKAlphaType.Premul));
        Play();
    }

    void Close()
    {
        shown?.Dispose();
        picture?.Dispose();
        codec?.Dispose();
        (shown, picture, codec, frames, frame, IsPlaying) = (null, null, null, [], -1, false);
        Node.Report(Changes.Look);
    }

    protected internal override void OnEnabled()
    {
        base.OnEnabled();
        if (codec == null && source.Length > 0)
            Open(Data());
    }

    protected internal override void OnDestroyed() => Close();

    protected internal override void OnUpdate()
    {
        if (!IsPlaying)
            return;
        time += Clock.FrameTime;
        var next = frame;
        while (time >= Length(next))
        {
            time -= Length(next);
            if (++next < frames.Length)
                continue;
            next = 0;
            onFinished.Invoke();
            if (!loop || !IsPlaying)
            {
                IsPlaying = false;
                return;
            }
        }
        if (next != frame)
            Decode(next);
    }

    // Files that ask for no pause at all are shown as everywhere else.
    float Length(int index) => frames[index].Duration <= 10 ? 0.1f : frames[index].Duration / 1000f;

    void Decode(int index)
    {
        if (codec == null || picture == null)
            return;
        var needed = frames.Length == 0 ? -1 : frames[index].RequiredFrame;
        var isReady = needed >= 0 && needed == frame;
        if (!isReady)
            picture.Erase(SKColors.Transparent);
        codec.GetPixels(picture.Info, picture.GetPixels(), frames.Length == 0 ? SKCodecOptions.Default : new SKCodecOptions(index, isReady ? needed : -1));
        frame = index;
        shown?.Dispose();
        shown = SKImage.FromBitmap(picture);
        Node.Report(Changes.Look);
    }

    public override void Paint(SKCanvas canvas, SKSize size, float alpha)
    {
        if (shown == null)
            return;
        var area = SKRect.Create(size).AspectFit(new SKSize(shown.Width, shown.Height));
        canvas.DrawImage(shown, area, new SKSamplingOptions(SKFilterMode.Linear, SKMipmapMode.Nearest), PictureBrush(alpha));
    }
}
