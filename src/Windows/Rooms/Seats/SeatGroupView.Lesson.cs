using Vorna;
using Vorna.Engine;

namespace ChatRoom;

// Whoever runs a room is shown once that people can be taken to other seats.
public sealed partial class SeatGroupView
{
    static RoomData Room => RoomLogic.Inst.LogicData;

    static TutorialController Lessons => TutorialController.Inst;

    static TutorialEnum Lesson => Seats.GetCurRoomMicType() switch
    {
        RoomMicType.Recreation => TutorialEnum.ChatRecreationDrag,
        RoomMicType.MicNum8 => TutorialEnum.ChatEightDrag,
        RoomMicType.VideoAndMicNum6 => TutorialEnum.ChatSixDrag,
        _ => TutorialEnum.None,
    };

    /// <summary>Not on his first day, and gifts and writing come first.</summary>
    static bool IsReady => PlayerData.Inst.RegisterDays > 0 && !Lessons.LeavesInPeace && Room is { isOwnerOrAdmin: true, IsMicSwapOpen: true, roomIsMinify: false }
        && (Lessons.IsTutorialFinish(TutorialEnum.SendGift) || Lessons.IsTutorialFinish(TutorialEnum.SendGift2) || PlayerPrefsUtil.HasKeyWithID(RoomKey.GIFT_GUIDE, "_"))
        && (Lessons.IsTutorialFinish(TutorialEnum.ChatInputText) || PlayerPrefsUtil.HasKeyWithID(RoomKey.CHAT_INPUT, "_"));

    void CheckIsNeedMicSwapGuide()
    {
        if (IsReady && !Keys.IsWriting && !Lessons.InTheTutorial && !Lessons.IsTutorialFinish(Lesson) && Seats.micList.Value!.Count > 1 && UIManager.Inst.ExistUI(UIDataMgr.UIChatRoom) && !UIManager.Inst.HasOpenedPopup && GetComponentInParent<UIChatRoom>() is not { HasPanel: true })
            Teach();
    }

    void Teach()
    {
        if (Lessons.StartTutorial(Lesson))
            Templates.Create("Blueprints/UI/Room/SeatSwapGuide", Node)!.GetComponent<SeatSwapGuide>()!.Sit(places[1].HeadPosition, places[2].HeadPosition);
    }
}
