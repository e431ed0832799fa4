namespace Vorna;

/// <summary>Who the super stars are.</summary>
public sealed class SuperStarGuide() : GuideImpl(new SuperStarGuideConst())
{
    const string StateKey = "superstar_guide_state_";

    public override void StartGuide() => Remember(StateKey, GuideStepStatus.ENTER);

    public override void FinishGuide() => Remember(StateKey, GuideStepStatus.FINISH);
}

public sealed class SuperStarGuideConst() : GuideConst(GuideType.SUPER_STAR_GUIDE,
[
    new() { guideStep = 1, nextStep = 2, guideMode = GuideMode.FORCE_MASK_GUIDE, guideText = "ids_ui_super_star2", skippable = true, clickMask = true, targetEnable = false },
    new() { guideStep = 2, nextStep = 999, guideMode = GuideMode.FORCE_MASK_GUIDE, guideText = "ids_ui_super_star3", skippable = true, clickMask = true, targetEnable = false },
]);
