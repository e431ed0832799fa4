namespace Vorna;

/// <summary>How it becomes small again.</summary>
public sealed class RoomVideoClickCloseGuide() : GuideImpl(new RoomVideoClickCloseGuideonst());

public sealed class RoomVideoClickCloseGuideonst() : GuideConst(GuideType.ROOM_VIDEOCLICKCLOSE_GUIDE,
[
    new() { guideStep = 1, nextStep = 9999, guideMode = GuideMode.FORCE_MASK_GUIDE, triggerUI = "UIChatRoom", guideText = "ids_ui_roomvideoclick_guide_2", clickMask = true, targetEnable = false },
]);
