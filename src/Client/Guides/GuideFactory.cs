using Vorna.Engine;

namespace Vorna;

public static class GuideFactory
{
    /// <summary>Nothing for a kind that has no steps.</summary>
    public static GuideImpl? CreateGuideImpl(GuideType guideType, int guideId)
    {
        GuideImpl? guide = guideType switch
        {
            GuideType.SKIN_GUIDE => new SkinBoxGuide(),
            GuideType.MICRO_GUIDE => new MicroPhoneGuide(),
            GuideType.UPLOAD_GUIDE => new UploadGuide(),
            GuideType.LEAGUE_GUIDE => new LeagueGuide(),
            GuideType.ROOM_CREATE_GUIDE => new ChatRoomCreateGuide(),
            GuideType.ROOM_MICUP_GUIDE => new RoomMicUpGuide(),
            GuideType.ROOM_GIFT_GUIDE => new RoomGiftGuide(),
            GuideType.SUPER_STAR_GUIDE => new SuperStarGuide(),
            GuideType.ROOM_VIDEOCLICK_GUIDE => new RoomVideoClickGuide(),
            GuideType.ROOM_VIDEOCLICKCLOSE_GUIDE => new RoomVideoClickCloseGuide(),
            GuideType.DIC_GAME_GUIDE => new DiceGameGuide(),
            GuideType.ROOM_TEXTURE_GUIDE => new RoomTextureGuide(),
            _ => null,
        };
        if (guide == null)
            Log.Error($"{guideType} has no steps");
        guide?.guideId = guideId;
        return guide;
    }
}
