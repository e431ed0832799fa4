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

    protected override void OnCreated() => (place1, place2) = (goFake1.AnchoredPosition, goFake2.AnchoredPosition);

    protected override void OnEnabled()
    {
        Hear<string?>(EventEnum.TutorialStepFinish, Go);
        Hear(EventEnum.TutorialHide, Node.Destroy);
        goFakeDrag.SetActive(false);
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
                goFakeDrag.SetActive(false);
                goFake1.GetOrAddComponent<AlphaGroup>().Alpha = 1;
                goFake1.MoveTo(place2, DragTime / 2);
                goFake2.MoveTo(place1, DragTime / 2);
                break;
        }
    }
}
