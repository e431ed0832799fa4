using SkiaSharp;
using Vorna.Engine;

namespace Vorna;

/// <summary>Plays the frames of a moving head, which lie in cells of 128 pixels, in a plain picture.</summary>
public sealed class GifAtlasDisplay : Component
{
    const int PerWidth = 128;
    const float DeltaTime = 0.1f;

    [Bind] readonly RawImage img = null!;

    int _count;
    int _colCount;
    int _rowCount;
    bool _isLoad;
    float _timer;
    int _playNum;

    public void Load(Texture? atlas, int count)
    {
        img.Texture = atlas;
        _isLoad = atlas != null;
        _count = count;
        _colCount = Math.Max(1, (atlas?.Width ?? 0) / PerWidth);
        _rowCount = Math.Max(1, (atlas?.Height ?? 0) / PerWidth);
        _timer = DeltaTime;
        _playNum = 0;
    }

    /// <summary>The picture stays.</summary>
    public void Stop() => _isLoad = false;

    public void SetColor(SKColor color) => img.Color = color;

    protected override void OnUpdate()
    {
        if (!_isLoad)
            return;
        _timer += Clock.FrameTime;
        if (_timer < DeltaTime)
            return;
        _timer = 0;
        img.UvRect = new Rect((float)(_playNum % _colCount) / _colCount, (float)(_playNum / _colCount) / _rowCount, 1f / _colCount, 1f / _rowCount);
        _playNum = _playNum + 1 >= _count ? 0 : _playNum + 1;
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
