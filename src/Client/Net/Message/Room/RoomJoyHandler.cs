using ChatRoom;
using Enums;
using Net.Message;
using Net.Message.Handle;
using Vorna;
using Xclient;
using static ChatRoom.RoomEnum;

namespace VornaRoom.Net.Message.Handle;

/// <summary>Dice and numbers that are drawn in the room. Everybody sees them at the same time, whoever draws too.</summary>
public sealed class RoomJoyHandler : IBaseHandler
{
    const int GameArea = 3;

    [RoomMessageBody(Pck.RoomRecCenterView)]
    static void OnJoyCenterConfigRes(GetRecCenterRes res)
    {
        if (RoomMicHandler.IsDone(res.Code))
            EventManager.Inst.OnJoyConfigReceive.Invoke(res.Config);
    }

    [RoomMessageBody(Pck.RoomRecCenterUpdate)]
    static void OnJoyCenterConfigUpdateRes(UpdateRecCenterRes res)
    {
        if (RoomMicHandler.IsDone(res.Code))
            EventManager.Inst.OnJoyConfigUpdate.Invoke(res.Config);
    }

    [RoomMessageBody(Pck.RoomRecCenterRoll)]
    static void OnJoyRollRes(RecCenterRollRes res) => OnPlayed(res.Code);

    [RoomMessageBody(Pck.RoomRecCenterLuckyNumber)]
    static void OnJoyLuckyNumberRes(RecCenterLuckyNumberRes res) => OnPlayed(res.Code);

    static void OnPlayed(int code)
    {
        if (RoomMicHandler.IsDone(code))
            EventManager.Invoke(EventEnum.SendMessageArea, GameArea);
    }

    [RoomMessageBody(Pck.RoomNoticeRecCenter)]
    static void OnNotifyJoy(NotifyRecCenter notice)
    {
        if (notice.roomId != RoomLogic.Inst.LogicData.roomId || !RoomMessageData.CheckUserMessage(notice.User.Userid))
            return;
        var type = notice.Type == RecCenterType.Roll ? ChatType.Roll : ChatType.LuckyNumber;
        RoomMessageLogic.Inst.LogicData.Tell(type, new ClientJoyModel(new ClientUserTinyModel(notice.User), type, notice.Value));
    }
}
