using System.Collections;
using System.Numerics;
using Vorna;
using Vorna.Engine;

namespace ChatRoom;

/// <summary>Shows once, with a hand that moves the list a little, that there are more gifts below. Any touch ends it, and any turn of the wheel.</summary>
public sealed class NewGiftGuide : Component
{
    const string Known = nameof(NewGiftGuide);
    const float Way = 120, duration = 0.8f, GlidesBack = 0.2f;

    /// <summary>Until the sheet stands and has been looked at.</summary>
    const float Pause = 1;

    [Bind] readonly ScrollView scrollRect = null!;
    [Bind] readonly Image hand = null!;

    IEnumerator? running;

    /// <summary>Where the list was, and where the hand begins.</summary>
    Vector2 start, home;

    public void CheckGuide()
    {
        if (running == null && !PlayerPrefsUtil.GetBool(Known, false) && Node.ActiveInHierarchy)
            StartRoutine(running = StartGuide());
    }

    protected override void OnCreated() => home = hand.Node.AnchoredPosition;

    protected override void OnEnabled()
    {
        hand.Node.SetActive(false);
        Hear(Pointer.Pressed, OnUse);
        Hear(Pointer.WheelTurned, OnUse);
    }

    protected override void OnDisabled() => Stop();

    /// <summary>A lesson that begins has a hand of its own, and this one comes another time.</summary>
    protected override void OnUpdate()
    {
        if (WindowMotion.IsShown(hand.Node) && TutorialController.Inst.InTheTutorial)
            Stop();
    }

    void OnUse(PointerEvent use)
    {
        if (WindowMotion.IsShown(hand.Node))
        {
            PlayerPrefsUtil.SetBool(Known, true);
            // What lies under his finger stays there.
            if (scrollRect.Node.Rect.Contains(scrollRect.Node.WorldToLocal(use.Position)))
                start = scrollRect.Content!.AnchoredPosition;
        }
        Stop();
    }

    void Stop()
    {
        if (running != null)
            StopRoutine(running);
        running = null;
        if (!WindowMotion.IsShown(hand.Node))
            return;
        WindowMotion.Show(hand.Node, false);
        if (!IsLive)
            scrollRect.Content!.AnchoredPosition = start;
        else if (scrollRect.Content!.AnchoredPosition != start)
            scrollRect.Content.MoveTo(start, GlidesBack);
    }

    IEnumerator StartGuide()
    {
        yield return Wait.Seconds(Pause);
        // At its end the list has nothing more to show.
        if (TutorialController.Inst.InTheTutorial || scrollRect.VerticalPosition < 0.01f)
        {
            running = null;
            yield break;
        }
        (start, hand.Node.AnchoredPosition) = (scrollRect.Content!.AnchoredPosition, home);
        WindowMotion.Show(hand.Node, true);
        for (var time = 0; time < 2; time++)
        {
            yield return SimulateDrag(Way);
            yield return SimulateDrag(-Way);
        }
        PlayerPrefsUtil.SetBool(Known, true);
        running = null;
        Stop();
    }

    /// <summary>The list moves with the hand.</summary>
    IEnumerator SimulateDrag(float way)
    {
        var (list, place) = (scrollRect.Content!.AnchoredPosition, hand.Node.AnchoredPosition);
        for (var elapsed = 0f; elapsed < duration; elapsed += Clock.FrameTime)
        {
            var moved = way * Eases.InOutSine(Math.Min(1, elapsed / duration));
            scrollRect.Content.AnchoredPosition = list with { Y = list.Y + moved };
            hand.Node.AnchoredPosition = place with { Y = place.Y + moved };
            yield return null;
        }
        hand.Node.AnchoredPosition = place with { Y = place.Y + way };
    }
}
