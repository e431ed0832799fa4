using System.Numerics;
using Vorna;
using Vorna.Engine;

namespace ChatRoom;

/// <summary>Shows a newcomer how to swipe: first on to the next room, and then back again.</summary>
public sealed class WaterfallGuide : Component
{
    const float Way = 150, Stroke = 1.1f, Touch = 0.15f;

    [Bind] readonly Node finger = null!;
    [Bind] readonly Node goGuideUp = null!;
    [Bind] readonly Node goGuideDown = null!;

    Vector2 place;

    /// <summary>The way that he doesn't know yet: 1 on, -1 back, 0 when he knows both.</summary>
    /// <param name="canGoBack">Before the first room there is none.</param>
    public static int Missing(bool canGoBack) => !TutorialController.Inst.IsTutorialFinish(TutorialEnum.ChatWaterfallUp) ? 1
        : canGoBack && !TutorialController.Inst.IsTutorialFinish(TutorialEnum.ChatWaterfallDown) ? -1 : 0;

    public static void Learn(int way) => TutorialController.Inst.FinishTutorialDirectly(way > 0 ? TutorialEnum.ChatWaterfallUp : TutorialEnum.ChatWaterfallDown);

    protected override void OnCreated() => place = finger.AnchoredPosition;

    public void StartGuide(int way)
    {
        WindowMotion.Show(Node, way != 0);
        if (way == 0)
            return;
        goGuideUp.SetActive(way > 0);
        goGuideDown.SetActive(way < 0);
        finger.KillTweens();
        var shown = finger.GetOrAddComponent<AlphaGroup>();
        // It is put down, strokes and is lifted.
        Tweens.Value(0, 1, Stroke, done =>
        {
            finger.AnchoredPosition = place with { Y = place.Y + way * Way * Eases.InOutSine(done) };
            shown.Alpha = Math.Min(1, Math.Min(done, 1 - done) / Touch);
        }).Repeat(times: 6).On(finger);
    }

    public void StopGuide() => WindowMotion.Show(Node, false);
}

/// <summary>The blurred picture of the room into which the player goes, until the room is there.</summary>
public sealed class TransitionRoomShow : Component
{
    const float FadeTime = 0.2f;

    [Bind] readonly GaussianHandle gaussian = null!;

    string _current = "";

    public void Show()
    {
        Node.SetActive(true);
        var shown = Node.GetOrAddComponent<AlphaGroup>();
        Tweens.Value(0, 1, FadeTime, alpha => shown.Alpha = alpha).On(Node);
        if (RoomWaterfallLogic.Inst.LogicData.GetCurrentData() is not { } cell || cell.Image == _current)
            return;
        _current = cell.Image;
        PictureDownloader.Inst.GetRes(cell.Image, ResEnum.RoomPic, gaussian.GetComponent<RawImage>()!, picture =>
        {
            if (picture.texture is { } cover)
                gaussian.RenderBlur(cover);
        });
    }

    public void Hide()
    {
        Node.KillTweens();
        Node.SetActive(false);
    }
}
