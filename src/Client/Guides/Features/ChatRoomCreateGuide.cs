namespace Vorna;

/// <summary>To a room of one's own.</summary>
public sealed class ChatRoomCreateGuide() : GuideImpl(new ChatRoomCreateGuideConst())
{
    public override void StartGuide() => GuideManager.SetGuideState(GuideType.ROOM_CREATE_GUIDE, GuideStepStatus.ENTER);

    public override void FinishGuide() => GuideManager.SetGuideState(GuideType.ROOM_CREATE_GUIDE, GuideStepStatus.FINISH);
}

public sealed class ChatRoomCreateGuideConst() : GuideConst(GuideType.ROOM_CREATE_GUIDE,
[
    new() { guideStep = 1, nextStep = 9999, guideMode = GuideMode.FORCE_MASK_GUIDE, triggerUI = "UIChatHall", guideText = "ids_ui_guide_create_room1", clickMask = true, targetEnable = false },
]);
