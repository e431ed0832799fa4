using System.Collections;
using System.Numerics;
using Vorna;
using Vorna.Engine;

namespace ChatRoom;

/// <summary>Shows once, with a hand that moves the list a little, that there are more gifts below. Any touch ends it.</summary>
public sealed class NewGiftGuide : Component
{
    const string Known = nameof(NewGiftGuide);
    const float Way = 120, duration = 0.8f, Noticeable = 4;

    [Bind] readonly ScrollView scrollRect = null!;
    [Bind] readonly Image hand = null!;

    IEnumerator? running;

    /// <summary>Where list and hand were.</summary>
    (Vector2 List, Vector2 Hand) start;

    /// <summary>Where the hand has left the list.</summary>
    Vector2 led;

    /// <summary>False when somebody turns the wheel: he has found out by himself.</summary>
    bool isLed => Vector2.Distance(scrollRect.Content!.AnchoredPosition, led) < Noticeable;

    public void CheckGuide()
    {
        if (running == null && !PlayerPrefsUtil.GetBool(Known, false) && Node.ActiveInHierarchy)
            StartRoutine(running = StartGuide());
    }

    protected override void OnEnabled()
    {
        hand.Node.SetActive(false);
        Pointer.Pressed.Add(OnPress);
    }

    protected override void OnDisabled()
    {
        Pointer.Pressed.Remove(OnPress);
        Stop();
    }

    /// <summary>A lesson that begins has a hand of its own, and this one comes another time.</summary>
    protected override void OnUpdate()
    {
        if (hand.Node.ActiveSelf && TutorialController.Inst.InTheTutorial)
            Stop();
    }

    void OnPress(PointerEvent press)
    {
        if (hand.Node.ActiveSelf)
            PlayerPrefsUtil.SetBool(Known, true);
        Stop(isTouched: true);
    }

    /// <param name="isTouched">What lies under his finger stays there.</param>
    void Stop(bool isTouched = false)
    {
        if (running != null)
            StopRoutine(running);
        running = null;
        if (hand.Node.ActiveSelf)
        {
            if (isLed && !isTouched)
                scrollRect.Content!.AnchoredPosition = start.List;
            hand.Node.AnchoredPosition = start.Hand;
        }
        hand.Node.SetActive(false);
    }

    IEnumerator StartGuide()
    {
        yield return 1f;
        if (TutorialController.Inst.InTheTutorial)
        {
            running = null;
            yield break;
        }
        start = (led = scrollRect.Content!.AnchoredPosition, hand.Node.AnchoredPosition);
        hand.Node.SetActive(true);
        for (var time = 0; time < 4 && isLed; time++)
            yield return SimulateDrag(time % 2 == 0 ? Way : -Way);
        PlayerPrefsUtil.SetBool(Known, true);
        running = null;
        Stop();
    }

    /// <summary>The list moves with the hand.</summary>
    IEnumerator SimulateDrag(float way)
    {
        var (list, place) = (scrollRect.Content!.AnchoredPosition, hand.Node.AnchoredPosition);
        for (var elapsed = 0f; elapsed < duration && isLed; elapsed += Clock.FrameTime)
        {
            var moved = way * Eases.InOutSine(Math.Min(1, elapsed / duration));
            scrollRect.Content.AnchoredPosition = led = list with { Y = list.Y + moved };
            hand.Node.AnchoredPosition = place with { Y = place.Y + moved };
            yield return null;
        }
        hand.Node.AnchoredPosition = place with { Y = place.Y + way };
    }
}
