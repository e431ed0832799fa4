namespace Vorna;

/// <summary>How the prize quiz goes.</summary>
public sealed class DiceGameGuide() : GuideImpl(new DiceGameGuideConst());

public sealed class DiceGameGuideConst() : GuideConst(GuideType.DIC_GAME_GUIDE,
[
    new() { guideStep = 1, nextStep = 2, guideMode = GuideMode.FORCE_MASK_GUIDE, guideText = "ids_ui_dice_game1", skippable = true, clickMask = true, targetEnable = false },
    new() { guideStep = 2, nextStep = 3, guideMode = GuideMode.FORCE_MASK_GUIDE, guideText = "ids_ui_dice_game2", skippable = true, clickMask = true, targetEnable = false },
    new() { guideStep = 3, nextStep = 999, guideMode = GuideMode.FORCE_MASK_GUIDE, guideText = "ids_ui_dice_game3", skippable = true, clickMask = true, targetEnable = false },
]);
