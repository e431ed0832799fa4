namespace Vorna;

/// <summary>How gifts are given in a room.</summary>
public sealed class RoomGiftGuide() : GuideImpl(new RoomGiftGuideConst());

public sealed class RoomGiftGuideConst() : GuideConst(GuideType.ROOM_GIFT_GUIDE,
[
    new() { guideStep = 1, nextStep = 2, guideMode = GuideMode.FORCE_MASK_GUIDE, triggerUI = "UIChatRoom", guideText = "ids_ui_cr_roomgift_guide1", clickMask = true, targetEnable = false },
    new() { guideStep = 2, nextStep = 3, guideMode = GuideMode.FORCE_MASK_GUIDE, triggerUI = "UIChatRoom", guideText = "ids_ui_cr_roomgift_guide2", clickMask = true, targetEnable = false },
    new() { guideStep = 3, nextStep = 9999, guideMode = GuideMode.FORCE_MASK_GUIDE, triggerUI = "UIChatRoom", guideText = "ids_ui_cr_roomgift_guide3", clickMask = true, targetEnable = false },
]);
