using System.Numerics;

namespace Vorna;

/// <summary>How to speak at the table.</summary>
public sealed class MicroPhoneGuide() : GuideImpl(new MicroPhoneGuideConst());

public sealed class MicroPhoneGuideConst() : GuideConst(GuideType.MICRO_GUIDE,
[
    new() { guideStep = 1, nextStep = 9999, guideMode = GuideMode.FORCE_DIALOG, guideText = "ids_ui_ludoguidevoice", guideOffset = new Vector2(0, 700), autoHideTime = 5 },
]);
