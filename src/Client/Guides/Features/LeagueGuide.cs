namespace Vorna;

/// <summary>What the leagues are.</summary>
public sealed class LeagueGuide() : GuideImpl(new LeagueGuideConst())
{
    const string StateKey = "league_guide_state_";

    public override void StartGuide() => Remember(StateKey, GuideStepStatus.ENTER);

    public override void FinishGuide()
    {
        Remember(StateKey, GuideStepStatus.FINISH);
        EventManager.Inst.FinishLeagueaGuide.Invoke();
    }
}

public sealed class LeagueGuideConst() : GuideConst(GuideType.LEAGUE_GUIDE,
[
    new() { guideStep = 1, nextStep = 2, guideMode = GuideMode.FORCE_MASK_GUIDE, triggerUI = "UIMain", guideText = "ids_ui_guide_league1", skippable = true },
    new() { guideStep = 2, nextStep = 3, guideMode = GuideMode.FORCE_MASK_GUIDE, triggerUI = "UIMain", guideText = "ids_ui_guide_league2", skippable = true, clickMask = true },
    new() { guideStep = 3, nextStep = 4, guideMode = GuideMode.FORCE_MASK_GUIDE, triggerUI = "UIMain", guideText = "ids_ui_guide_league3", skippable = true, clickMask = true },
    new() { guideStep = 4, nextStep = 9999, guideMode = GuideMode.FORCE_GUIDE, triggerUI = "UIMain", guideText = "ids_ui_guide_league4", guideRole = GuideRole.Vorna, clickMask = true },
]);
