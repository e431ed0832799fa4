using System.Numerics;
using Vorna.Engine;

namespace Vorna;

public static class TweenExtension
{
    /// <summary>Moves a node sideways, whatever else moves it up or down.</summary>
    public static Tween TweenAnchorPosXSafe(this Node target, float endValue, float duration, bool snapping = false) =>
        Tweens.Value(target.AnchoredPosition.X, endValue, duration, x => target.AnchoredPosition = target.AnchoredPosition with { X = snapping ? MathF.Round(x) : x }).On(target);

    public static Tween TweenAnchorPosYSafe(this Node target, float endValue, float duration, bool snapping = false) =>
        Tweens.Value(target.AnchoredPosition.Y, endValue, duration, y => target.AnchoredPosition = target.AnchoredPosition with { Y = snapping ? MathF.Round(y) : y }).On(target);

    /// <summary>Rolls a number to its new value, which stands there exactly in the end.</summary>
    public static Tween TweenText(this Text text, Func<long> getter, Action<long> setter, long endValue, float duration, Action<Text, long>? update = null)
    {
        var from = getter();
        return Tweens.Value(0, 1, duration, part => Show(part >= 1 ? endValue : from + (long)((endValue - from) * (double)part))).On(text.Node);

        void Show(long value)
        {
            setter(value);
            update?.Invoke(text, value);
        }
    }
}

/// <summary>Calls that end with their node.</summary>
public static class TimedCallExtension
{
    public static Tween DelayCall(this Node node, float delayTime, Action callBack) => Tweens.Delay(delayTime, callBack).On(node);

    public static Tween DelayCallLoop(this Node node, float delayTime, int loopCount, Action callBack)
    {
        var calls = Tweens.Sequence();
        for (var i = 0; i < loopCount; i++)
            calls.Pause(delayTime).Call(callBack);
        return calls.On(node);
    }

    public static Tween LerpValue(this Node node, float from, float to, float time, Action<float> onUpdate) => Tweens.Value(from, to, time, onUpdate).With(Eases.Linear).On(node);

    /// <summary>Counts the seconds down.</summary>
    public static Tween AddUpdate(this Node node, float time, Action<float> onUpdate) => node.LerpValue(time, 0, time, onUpdate);

    public static void Cancel(this Node node) => node.KillTweens();

    public static void CancelOne(Tween? descr) => descr?.Kill();
}

public static class SkeletonExtension
{
    public static void PlayAnimation(this Skeleton? graphic, string aniName, bool isLoop)
    {
        if (graphic.Alive() == null)
            return;
        if (graphic!.Has(aniName))
            graphic.Play(aniName, isLoop);
        else
            Log.Error($"{graphic.Describe()}: there is no animation \"{aniName}\"");
    }

    public static float GetAnimationDuration(this Skeleton? graphic, string animationName) => graphic.Alive()?.Duration(animationName) ?? 0;
}

/// <summary>Moves out of the way and back when its key is called, as when the hall fills the screen.</summary>
public sealed class UIMove : BaseBehaviour
{
    public enum MoveType
    {
        FromTo = 0,
        AnchoredPositionOffset = 1,
    }

    [Bind] readonly MoveType moveType = MoveType.AnchoredPositionOffset;
    [Bind] readonly string moveKey = "";
    [Bind] Vector2 from;
    [Bind] Vector2 to;
    [Bind] readonly Vector2 offset;
    [Bind] readonly float duration = 1;

    protected override void OnCreated()
    {
        if (moveType == MoveType.AnchoredPositionOffset)
            (from, to) = (Node.AnchoredPosition, Node.AnchoredPosition + offset);
        Hear<string, bool>(EventEnum.MoveToggle, Move);
    }

    protected override void OnDestroyed() => Tweens.Kill(this);

    void Move(string key, bool toggle)
    {
        if (key != moveKey)
            return;
        Tweens.Kill(this);
        Node.MoveTo(toggle ? to : from, duration).With(Eases.Linear).Named(this);
    }
}

/// <summary>Goes to another place and back, and says when it has come there.</summary>
public sealed class MoveOffsetToggle : Component
{
    [Bind] readonly float duration = 1;
    [Bind] readonly Vector2 to;

    Vector2 from;

    public Listeners OnMoveOn { get; } = new();

    public Listeners OnMoveOff { get; } = new();

    protected override void OnCreated() => from = Node.AnchoredPosition;

    public void MoveToggle(bool isOn)
    {
        Node.KillTweens();
        Node.MoveTo(isOn ? to : from, duration).Then((isOn ? OnMoveOn : OnMoveOff).Invoke);
    }
}

/// <summary>Grows fainter and clearer again, like breath.</summary>
public sealed class TransparentRespirationEffect : Component
{
    const float Breath = 1;

    [Bind] readonly float min = 0.5f;
    [Bind] readonly float max = 1;

    protected override void OnStarted()
    {
        var group = Node.GetOrAddComponent<AlphaGroup>();
        Tweens.Value(min, max, Breath, alpha => group.Alpha = alpha).Repeat(backAndForth: true).On(Node);
    }
}

/// <summary>Flies to a place in an arc.</summary>
public sealed class MoveSlerp : Component
{
    [Bind] readonly float journeyTime = 1;

    /// <summary>How far below the middle of the way the centre of the arc lies.</summary>
    [Bind] readonly Vector2 delta = new(0, 1);
    [Bind] Vector2 from;
    [Bind] Vector2 to;
    [Bind] readonly bool playInSatrt;

    Tween? flight;

    public Action? onFinished { get; set; }

    public void To(Vector2 position) => (from, to) = (Node.Position, position);

    protected override void OnStarted()
    {
        if (playInSatrt)
            Play();
    }

    public void Play()
    {
        Stop();
        var centre = (from + to) / 2 - delta;
        var (start, end) = (from - centre, to - centre);
        flight = Tweens.Value(0, 1, journeyTime, part => Node.Position = centre + Between(start, end, part)).With(Eases.Linear).Then(() => onFinished?.Invoke()).On(Node);
    }

    public void Stop() => flight?.Kill();

    /// <summary>Turned from one direction to the other by the shorter way, and as long as a part between them.</summary>
    static Vector2 Between(Vector2 start, Vector2 end, float part)
    {
        var (first, last) = (MathF.Atan2(start.Y, start.X), MathF.Atan2(end.Y, end.X));
        var angle = first + MathF.IEEERemainder(last - first, MathF.Tau) * part;
        return new Vector2(MathF.Cos(angle), MathF.Sin(angle)) * float.Lerp(start.Length(), end.Length(), part);
    }
}

/// <summary>Lets one picture shrink away and the next one grow in its place.</summary>
public sealed class RawImageChangeTween : Component
{
    [Bind] readonly RawImage? image = null;
    [Bind] readonly bool isSetNativeSize;
    [Bind] readonly float width = -1;
    [Bind] readonly Vector2 hideV3;
    [Bind] readonly Vector2 showV3 = Vector2.One;
    [Bind] readonly float hideDuration = 1;
    [Bind] readonly float showDuration = 0.5f;

    bool isShowing;
    string cacheUrl = "";

    RawImage Picture => image ?? GetComponent<RawImage>()!;

    /// <param name="change">What else changes with the picture, when the last one has gone.</param>
    public void PlayTween(string url, bool forcePlayTween = false, Action? change = null)
    {
        Picture.Node.SetActive(url.Length > 0);
        var isSame = url == cacheUrl;
        cacheUrl = url;
        if (url.Length == 0)
        {
            Picture.AwaitNothing();
            isShowing = false;
        }
        else if (isShowing && (!isSame || forcePlayTween))
        {
            Picture.Node.ScaleTo(hideV3, hideDuration).Then(() =>
            {
                change?.Invoke();
                Load(Vector2.Zero);
            });
            return;
        }
        else if (!isSame || forcePlayTween)
            Load(null);
        change?.Invoke();
    }

    void Load(Vector2? start) => Picture.LoadUrl(cacheUrl, isSetNativeSize, width, _ =>
    {
        if (start is { } scale)
            Picture.Node.Scale = scale;
        Picture.Node.ScaleTo(showV3, showDuration).With(Eases.OutBack).Then(() => isShowing = true);
    });
}
