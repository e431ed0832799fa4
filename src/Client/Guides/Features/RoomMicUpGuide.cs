namespace Vorna;

/// <summary>To a seat in a room.</summary>
public sealed class RoomMicUpGuide() : GuideImpl(new RoomMicUpGuideConst());

public sealed class RoomMicUpGuideConst() : GuideConst(GuideType.ROOM_MICUP_GUIDE,
[
    new() { guideStep = 1, nextStep = 2, guideMode = GuideMode.FORCE_MASK_GUIDE, triggerUI = "UIChatRoom", guideText = "ids_ui_cr_roommicup_guide1", clickMask = true },
]);
