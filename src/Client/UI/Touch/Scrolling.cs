using System.Numerics;
using Vorna.Engine;

namespace Vorna;

/// <summary>Shows the bar of its scroll view only while something moves.</summary>
public sealed class AutoHideScrollbar : Component
{
    [Bind] readonly float hideDelay = 1;
    [Bind] readonly float velocityThreshold = 10;
    [Bind] readonly bool useFadeEffect = true;
    [Bind] readonly float fadeDuration = 0.2f;

    AlphaGroup? shown;
    double lastMove = double.NegativeInfinity;

    ScrollView View => field ??= GetComponent<ScrollView>()!;

    protected override void OnStarted()
    {
        if (View.Bar is not { } bar)
            return;
        shown = bar.Node.GetOrAddComponent<AlphaGroup>();
        shown.Alpha = 0;
    }

    protected override void OnLateUpdate()
    {
        if (shown.Alive() == null)
            return;
        if (View.IsDragging || Math.Max(Math.Abs(View.Velocity.X), Math.Abs(View.Velocity.Y)) > velocityThreshold)
            lastMove = Clock.Time;
        var way = Clock.Time - lastMove <= hideDelay ? 1 : -1;
        var step = useFadeEffect && fadeDuration > 0 ? Clock.FrameTime / fadeDuration : 1;
        shown!.Alpha = Math.Clamp(shown.Alpha + way * step, 0, 1);
    }
}

/// <summary>A scroll view within another one of the same direction: at its end it leaves the finger to the outer one.</summary>
public sealed class NestingScrollRect : ScrollView
{
    public NestingScrollRect() => passesAtEnds = true;

    public Action? m_BeginDragHandler { get; set; }

    public Action? m_EndDragHanlder { get; set; }

    public override void OnBeginDrag(PointerEvent pointer)
    {
        m_BeginDragHandler?.Invoke();
        base.OnBeginDrag(pointer);
    }

    public override void OnEndDrag(PointerEvent pointer)
    {
        m_EndDragHanlder?.Invoke();
        base.OnEndDrag(pointer);
    }
}

/// <summary>Moves the scroll view beside it to a part of its way, within a fixed time.</summary>
public sealed class ProgressScroller : Component
{
    [Bind] readonly float duration = 1;
    [Bind] readonly bool smoothTransition = true;

    Tween? moving;

    public bool isScrolling => moving is { IsOver: false };

    public void ScrollToProgress(float progress)
    {
        StopScrolling();
        var view = GetComponent<ScrollView>()!;
        if (view.Horizontal == view.Vertical)
        {
            Log.Error($"{Describe()}: the scroll view must scroll in one direction");
            return;
        }
        var (from, to) = (view.NormalizedPosition, Math.Clamp(progress, 0, 1));
        moving = Tweens.Value(from, view.Horizontal ? new Vector2(to, 0) : new Vector2(0, to), duration, part => view.NormalizedPosition = part)
            .With(smoothTransition ? static part => part * part * (3 - 2 * part) : Eases.Linear).On(Node);
    }

    public void StopScrolling() => moving?.Kill();
}

/// <summary>Tells one listener when a drag on its node begins and ends.</summary>
public sealed class ScrollRectDragEvents : Component, IBeginDrag, IEndDrag
{
    Action? m_beginDrag, m_endDrag;

    public void AddListener(Action? begin, Action? end) => (m_beginDrag, m_endDrag) = (begin, end);

    public void RemoveListener() => AddListener(null, null);

    protected override void OnDisabled() => RemoveListener();

    public void OnBeginDrag(PointerEvent pointer) => m_beginDrag?.Invoke();

    public void OnEndDrag(PointerEvent pointer) => m_endDrag?.Invoke();
}

/// <summary>Keeps drags that begin on its node from whatever lies around it.</summary>
public sealed class ScrollRectEvent : Component, IDrag
{
    public void OnDrag(PointerEvent pointer)
    {
    }
}

/// <summary>A list that runs sideways within one that runs down can be told to stand still. Which of them a finger moves they settle themselves.</summary>
public sealed class SlidingJudgement : Component
{
    [Bind] bool canScroll = true;

    public bool CanScroll
    {
        get => canScroll;
        set
        {
            canScroll = value;
            GetComponent<ScrollView>()?.Horizontal = value;
        }
    }

    protected override void OnCreated() => CanScroll = canScroll;
}

/// <summary>Has the list on its node take only drags that begin in the middle of the screen; the others are for the view around it.</summary>
public sealed class DragIgnore : Component, IPotentialDrag
{
    public void OnPotentialDrag(PointerEvent pointer) => GetComponent<ScrollView>()?.Vertical = IsTouchInUI3(pointer);

    public static bool IsTouchInUI3(PointerEvent pointer) => Math.Abs(pointer.Position.X) < Scene.Current.Root.Size.X / 6;
}

/// <summary>Glides to each new value.</summary>
public sealed class DynamicSlider : Component
{
    [Bind] readonly float smoothTime = 0.3f;

    float currentProgress, targetProgress, velocity;

    Slider Slider => field ??= GetComponent<Slider>()!;

    protected override void OnCreated() => currentProgress = targetProgress = Slider.Value;

    public void SetValue(float progress) => targetProgress = Math.Clamp(progress, Slider.Min, Slider.Max);

    public void SetValueImmediate(float progress)
    {
        SetValue(progress);
        (currentProgress, velocity) = (targetProgress, 0);
        Slider.Value = currentProgress;
    }

    protected override void OnUpdate()
    {
        if (currentProgress == targetProgress)
            return;
        currentProgress = Smooth.Damp(currentProgress, targetProgress, ref velocity, smoothTime, Clock.FrameTime);
        if (Math.Abs(currentProgress - targetProgress) < (Slider.Max - Slider.Min) / 2000)
            currentProgress = targetProgress;
        Slider.Value = currentProgress;
    }
}
