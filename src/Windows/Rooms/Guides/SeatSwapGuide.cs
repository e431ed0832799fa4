using System.Numerics;
using Vorna;
using Vorna.Engine;

namespace ChatRoom;

/// <summary>Shows during the lesson about it how two people change places: one is lifted, dragged over the other and let go.</summary>
public sealed class SeatSwapGuide : BaseBehaviour
{
    const string Pressed = "mic_head_swap_pressed", Dragged = "mic_head_swap_dragged", Released = "mic_head_swap_released";

    const float Faint = 0.5f, DragTime = 0.6f;

    [Bind] readonly Node goFake1 = null!;
    [Bind] readonly Node goFake2 = null!;
    [Bind] readonly Node goFakeDrag = null!;

    Vector2 place1, place2;

    /// <summary>He has seen how they are let go, but not yet where they go.</summary>
    bool isReleased;

    /// <summary>They sit where others do.</summary>
    public void Sit(Vector2 first, Vector2 second)
    {
        (goFake1.Position, goFake2.Position) = (first, second);
        (place1, place2) = (goFake1.AnchoredPosition, goFake2.AnchoredPosition);
    }

    protected override void OnEnabled()
    {
        Hear<string?>(EventEnum.TutorialStepFinish, Go);
        Hear(EventEnum.TutorialHide, End);
        goFakeDrag.SetActive(false);
    }

    void End()
    {
        if (isReleased)
            After(DragTime * 2, Node.Destroy);
        else
            Node.Destroy();
    }

    void Go(string? step)
    {
        switch (step)
        {
            case Pressed:
                goFakeDrag.SetActive(true);
                goFakeDrag.AnchoredPosition = place1;
                goFakeDrag.ScaleTo(1.1f, 0.2f).With(Eases.OutBack);
                goFake1.GetOrAddComponent<AlphaGroup>().Alpha = Faint;
                break;
            case Dragged:
                goFakeDrag.MoveTo(place2, DragTime).With(Eases.InOutSine);
                break;
            case Released:
                isReleased = true;
                goFakeDrag.SetActive(false);
                goFake1.GetOrAddComponent<AlphaGroup>().Alpha = 1;
                goFake1.MoveTo(place2, DragTime / 2);
                goFake2.MoveTo(place1, DragTime / 2);
                break;
        }
    }
}
