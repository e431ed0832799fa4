using System.Numerics;
using Vorna.Engine;

namespace Vorna;

/// <summary>Plays pictures one after another on the image beside it, forwards or backwards, once or again and again.</summary>
public abstract class FlipBook : Component
{
    [Bind] float fps = 5;
    [Bind] bool loop;
    [Bind] bool forward = true;
    [Bind] readonly bool autoPlay = false;
    [Bind] protected int m_preNum;

    float gathered;

    protected Image? Image => field ??= GetComponent<Image>();

    protected bool IsPlaying { get; private set; }

    protected int CurrentFrame { get; private set; }

    public abstract int FrameCount { get; }

    public float FPS { get => fps; set => fps = value; }

    public bool Loop { get => loop; set => loop = value; }

    public bool Foward { get => forward; set => forward = value; }

    /// <summary>It has played to its end.</summary>
    public Action? Finish { get; set; }

    /// <summary>Told with each of the last pictures, as many as were asked for.</summary>
    public Action? preFinish { get; set; }

    protected abstract Sprite? FrameOf(int index);

    protected override void OnCreated()
    {
        if (autoPlay)
            Play();
    }

    protected override void OnDestroyed() => (Finish, preFinish) = (null, null);

    public virtual void Play()
    {
        ShowFrame(0);
        (forward, gathered, IsPlaying) = (true, 0, true);
    }

    public void PlayReverse() => (forward, IsPlaying) = (false, true);

    public void Pause() => IsPlaying = false;

    public void Resume() => IsPlaying = true;

    public void Stop()
    {
        ShowFrame(0);
        IsPlaying = false;
    }

    public void Rewind() => Play();

    protected void ShowFrame(int index)
    {
        CurrentFrame = index;
        if (Image == null || index < 0 || index >= FrameCount)
            return;
        Image.Sprite = FrameOf(index);
        Image.SetNativeSize();
    }

    protected override void OnUpdate()
    {
        if (!IsPlaying || FrameCount == 0)
            return;
        gathered += Clock.FrameTime;
        if (gathered <= 1 / fps)
            return;
        gathered = 0;
        Step(CurrentFrame + (forward ? 1 : -1));
    }

    void Step(int next)
    {
        if (next >= FrameCount - m_preNum)
            preFinish?.Invoke();
        if (next >= 0 && next < FrameCount)
        {
            ShowFrame(next);
        }
        else if (loop)
        {
            ShowFrame(next < 0 ? FrameCount - 1 : 0);
        }
        else
        {
            (CurrentFrame, IsPlaying) = (next, false);
            if (next >= FrameCount)
                Finish?.Invoke();
        }
    }
}

/// <summary>Plays pictures from a template; the last one stays.</summary>
public class UISpriteAnimationFree : FlipBook
{
    [Bind] List<Sprite> spriteFrames = [];

    public override int FrameCount => spriteFrames.Count;

    /// <summary>Seconds that it plays.</summary>
    public float duration => FrameCount / FPS;

    protected override Sprite? FrameOf(int index) => spriteFrames[index];

    public void SetSpriteFrame(IReadOnlyList<Sprite>? sprs) => spriteFrames = [.. sprs ?? []];

    public virtual void SetSpriteFrame(IReadOnlyList<Sprite>? sprs, float fps, Vector2 position, Vector2 size, int preNum = 0)
    {
        SetSpriteFrame(sprs);
        ShowFrame(0);
        (FPS, m_preNum, Node.LocalPosition, Node.Size) = (fps, preNum, position, size);
    }
}

/// <summary>Plays pictures that a screen hands over; nothing is seen before and after.</summary>
public sealed class UISpriteAnimation : UISpriteAnimationFree
{
    public override void SetSpriteFrame(IReadOnlyList<Sprite>? sprs, float fps, Vector2 position, Vector2 size, int preNum = 0)
    {
        if (sprs is { Count: > 0 })
            base.SetSpriteFrame(sprs, fps, position, size, preNum);
    }

    public void Clear()
    {
        SetSpriteFrame(null);
        Image?.Sprite = null;
        Node.Size = Vector2.Zero;
    }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        if (!IsPlaying || FrameCount == 0)
            Node.Size = Vector2.Zero;
    }
}

/// <summary>Plays the pictures "0", "1", "2" … of an atlas; the last one stays.</summary>
public sealed class UIAtlasAnimation : FlipBook
{
    SpriteAtlas? atlas;
    int frameCount;

    public override int FrameCount => frameCount;

    protected override Sprite? FrameOf(int index) => atlas?.GetSprite($"{index}");

    public void SetSpriteFrame(SpriteAtlas atlas, int frameCount, float fps, Vector2 position, int preNum = 0)
    {
        (this.atlas, this.frameCount, FPS, m_preNum, Node.LocalPosition) = (atlas, frameCount, fps, preNum, position);
        ShowFrame(0);
    }

    /// <summary>Shows one picture, as while it stands still.</summary>
    public void SetSprite(int index) => ShowFrame(index);
}
