namespace Vorna;

/// <summary>How a camera is seen large.</summary>
public sealed class RoomVideoClickGuide() : GuideImpl(new RoomVideoClickGuideonst());

public sealed class RoomVideoClickGuideonst() : GuideConst(GuideType.ROOM_VIDEOCLICK_GUIDE,
[
    new() { guideStep = 1, nextStep = 9999, guideMode = GuideMode.FORCE_MASK_GUIDE, triggerUI = "UIChatRoom", guideText = "ids_ui_roomvideoclick_guide_1", clickMask = true, targetEnable = false },
]);
