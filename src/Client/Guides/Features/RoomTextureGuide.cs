namespace Vorna;

/// <summary>How the picture of a room is seen large.</summary>
public sealed class RoomTextureGuide() : GuideImpl(new RoomTextureGuideConst());

public sealed class RoomTextureGuideConst() : GuideConst(GuideType.ROOM_TEXTURE_GUIDE,
[
    new() { guideStep = 1, nextStep = 2, guideMode = GuideMode.FORCE_MASK_GUIDE, triggerUI = "UIChatRoomInfo", guideText = "room_texture_click" },
]);
