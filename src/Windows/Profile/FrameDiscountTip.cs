using Game.Hall.PlayerInfo;
using Vorna.Engine;

namespace Vorna;

/// <summary>Tells beside the own head of cheaper frames: once for each, and not for long. Whoever has been here knows of them.</summary>
public sealed class FrameDiscountTip : BaseBehaviour
{
    const float TipTime = 3;

    [Bind] readonly Node goDiscountTip = null!;

    protected override void OnEnabled() => Hear<string>(EventEnum.TOUCH_ANY_UI, _ => goDiscountTip.SetActive(false));

    protected override void OnDisabled() => goDiscountTip.SetActive(false);

    /// <summary>Whoever is just being taught something about his page hears of them the next time.</summary>
    public void Show()
    {
        if (TutorialController.Inst.InTheTutorial)
            return;
        var frame = GameData.Inst.GetFrameList()?.Find(static frame => frame.IsDisccount)?.FId ?? 0;
        var told = new CurrentDiscountShowCache();
        goDiscountTip.SetActive(frame != 0 && frame != told.Value);
        if (GameData.Inst.DiscountFrameDisplayCache.NeedRedDotShow())
            GameData.Inst.DiscountFrameDisplayCache.AddAllDisplayed();
        if (!goDiscountTip.ActiveSelf)
            return;
        told.Value = frame;
        RoutineManager.WaitForSeconds(TipTime, () => goDiscountTip.SetActive(false), this);
    }
}
