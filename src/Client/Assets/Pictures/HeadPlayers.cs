using SkiaSharp;
using Vorna.Engine;

namespace Vorna;

/// <summary>Plays the frames of a moving head in a plain picture.</summary>
public sealed class GifAtlasDisplay : Component
{
    const float DeltaTime = 0.1f;

    [Bind] readonly RawImage img = null!;

    HeadFrames? frames;
    float _timer;
    int _playNum;

    public void Load(Texture? atlas, int count)
    {
        img.Texture = atlas;
        frames = atlas == null ? null : new HeadFrames(atlas, count);
        _timer = DeltaTime;
        _playNum = 0;
    }

    /// <summary>The picture stays.</summary>
    public void Stop() => frames = null;

    public void SetColor(SKColor color) => img.Color = color;

    protected override void OnUpdate()
    {
        if (frames is not { } cells)
            return;
        _timer += Clock.FrameTime;
        if (_timer < DeltaTime)
            return;
        _timer = 0;
        img.UvRect = cells[_playNum];
        _playNum = cells.After(_playNum);
    }
}

/// <summary>Plays decoded frames in a head, and the same ones in others that follow it.</summary>
public sealed class GifPlayerCircleImage : Component
{
    readonly List<CircleImage> m_ExtraImages = [];

    [Bind] CircleImage? destinationImage = null;

    IReadOnlyList<Texture> frames = [];
    float frameTime;
    float timer;
    int shown;

    protected override void OnCreated() => destinationImage ??= GetComponent<CircleImage>();

    public void Play(IReadOnlyList<Texture> gifFrames, float fps)
    {
        frames = gifFrames;
        frameTime = fps > 0 ? 1 / fps : 0.1f;
        timer = 0;
        Show(0);
    }

    public void ChangeDestination(CircleImage image)
    {
        destinationImage?.texture = null;
        destinationImage = image;
    }

    public void AddExtraDestination(CircleImage image)
    {
        if (!m_ExtraImages.Contains(image))
            m_ExtraImages.Add(image);
    }

    public void RemoveFromExtraDestination(CircleImage image) => m_ExtraImages.Remove(image);

    public void Clear() => frames = [];

    protected override void OnUpdate()
    {
        timer += Clock.FrameTime;
        if (frames.Count < 2 || timer < frameTime)
            return;
        timer = Math.Min(timer - frameTime, frameTime);
        Show((shown + 1) % frames.Count);
    }

    void Show(int frame)
    {
        if (frame >= frames.Count)
            return;
        shown = frame;
        m_ExtraImages.RemoveAll(image => image.IsDestroyed);
        destinationImage.Alive()?.texture = frames[frame];
        foreach (var image in m_ExtraImages)
            image.texture = frames[frame];
    }
}
