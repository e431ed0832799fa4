using System.Numerics;

namespace Vorna;

/// <summary>From the end of the first game to the first skin.</summary>
public sealed class SkinBoxGuide() : GuideImpl(new SkinBoxGuideConst())
{
    const int FirstEvent = 3000037, Events = 3;

    public override void StartStepGuide(int guideId)
    {
        if (guideId <= Events)
            TrackEventManager.TagExpo($"{FirstEvent + guideId - 1}", $"guidance_treasure_step{guideId}_bubbles_expo", "battle_treasure", "page_name", "battle_treasure");
    }
}

public sealed class SkinBoxGuideConst() : GuideConst(GuideType.SKIN_GUIDE,
[
    new() { guideStep = 1, nextStep = 2, guideMode = GuideMode.FORCE_MASK_GUIDE, guideRole = GuideRole.VornaNew, triggerUI = "UIDominoEndWin", guideText = "ids_ui_guide_skinbox1", fingerDelayTime = 1 },
    new() { guideStep = 2, nextStep = 3, guideMode = GuideMode.FORCE_GUIDE, guideRole = GuideRole.VornaNew, triggerUI = "UISkinBoxNew", guideText = "ids_ui_guide_skinbox2", guideOffset = new Vector2(0, -40), penetrable = true },
    new() { guideStep = 3, nextStep = 4, guideMode = GuideMode.FORCE_DIALOG, guideRole = GuideRole.VornaNew, triggerUI = "UISkinBoxNew", guideText = "ids_ui_guide_skinbox3", guideOffset = new Vector2(0, 600), autoNext = -1, penetrable = true },
    new() { guideStep = 4, nextStep = 5, guideMode = GuideMode.FORCE_GUIDE, guideRole = GuideRole.VornaNew, triggerUI = "UISkinBoxNew", guideText = "ids_ui_guide_skinbox4", guideOffset = new Vector2(0, 600), penetrable = true },
    new() { guideStep = 5, nextStep = 6, guideMode = GuideMode.FORCE_FINGER, guideRole = GuideRole.VornaNew, triggerUI = "UISkinBoxNew", penetrable = true },
    new() { guideStep = 6, nextStep = 7, guideMode = GuideMode.FORCE_GUIDE, guideRole = GuideRole.VornaNew, triggerUI = "UICanUnlockTheme", guideText = "ids_ui_guide_skinbox6", guideOffset = new Vector2(0, -770), penetrable = true },
    new() { guideStep = 7, nextStep = 8, guideMode = GuideMode.FORCE_FINGER, guideRole = GuideRole.VornaNew, triggerUI = "UIChooseTheme", penetrable = true },
    new() { guideStep = 8, nextStep = 9999, guideMode = GuideMode.FORCE_FINGER, guideRole = GuideRole.VornaNew, triggerUI = "UISkinGuideMatch", penetrable = true },
]);
