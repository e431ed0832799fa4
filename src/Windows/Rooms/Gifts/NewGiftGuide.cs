using System.Collections;
using System.Numerics;
using Vorna;
using Vorna.Engine;

namespace ChatRoom;

/// <summary>Shows once, with a hand that moves the list a little, that there are more gifts below. Any touch ends it.</summary>
public sealed class NewGiftGuide : Component
{
    const string Known = nameof(NewGiftGuide);
    const float Way = 120, duration = 0.8f;

    [Bind] readonly ScrollView scrollRect = null!;
    [Bind] readonly Image hand = null!;

    IEnumerator? running;
    Vector2 start;

    static bool IsLesson => TutorialController.Inst.InTheTutorial;

    public void CheckGuide()
    {
        if (PlayerPrefsUtil.GetBool(Known, false) || !Node.ActiveInHierarchy)
            return;
        StartRoutine(running = StartGuide());
    }

    protected override void OnEnabled()
    {
        hand.Node.SetActive(false);
        Pointer.Pressed.Add(OnPress);
    }

    protected override void OnDisabled() => Pointer.Pressed.Remove(OnPress);

    void OnPress(PointerEvent press)
    {
        if (running != null)
        {
            StopRoutine(running);
            scrollRect.Content!.AnchoredPosition = start;
        }
        running = null;
        hand.Node.KillTweens();
        hand.Node.SetActive(false);
    }

    IEnumerator StartGuide()
    {
        // A lesson about the gifts may begin with them, or a little later.
        yield return 1f;
        start = scrollRect.Content!.AnchoredPosition;
        hand.Node.SetActive(!IsLesson);
        PlayerPrefsUtil.SetBool(Known, !IsLesson);
        for (var time = 0; time < 2 && !IsLesson; time++)
        {
            yield return SimulateDrag(Way);
            yield return SimulateDrag(-Way);
        }
        if (IsLesson)
        {
            PlayerPrefsUtil.SetBool(Known, false);
            scrollRect.Content.AnchoredPosition = start;
        }
        hand.Node.SetActive(false);
        running = null;
    }

    /// <summary>The list moves with the hand.</summary>
    IEnumerator SimulateDrag(float way)
    {
        var before = scrollRect.Content!.AnchoredPosition;
        var place = hand.Node.AnchoredPosition;
        for (var elapsed = 0f; elapsed < duration && !IsLesson; elapsed += Clock.FrameTime)
        {
            var moved = way * Eases.InOutSine(Math.Min(1, elapsed / duration));
            scrollRect.Content.AnchoredPosition = before with { Y = before.Y + moved };
            hand.Node.AnchoredPosition = place with { Y = place.Y + moved };
            yield return null;
        }
        hand.Node.AnchoredPosition = place with { Y = place.Y + way };
    }
}
