using System.Globalization;
using ChatRoom;
using Enums;
using Net.Message.Handle;
using Vorna;
using Xclient;
using static ChatRoom.RoomEnum;

namespace VornaRoom.Net.Message.Handle;

/// <summary>Dice and numbers that are drawn in the room. Everybody sees them at the same time, whoever draws too.</summary>
public sealed class RoomJoyHandler : IBaseHandler
{
    const int GameArea = 3;

    [RoomAnswer(Pck.RoomRecCenterView)]
    static void OnJoyCenterConfigRes(GetRecCenterRes res) => EventManager.Inst.OnJoyConfigReceive.Invoke(res.Config);

    [RoomAnswer(Pck.RoomRecCenterUpdate)]
    static void OnJoyCenterConfigUpdateRes(UpdateRecCenterRes res) => EventManager.Inst.OnJoyConfigUpdate.Invoke(res.Config);

    [RoomAnswer(Pck.RoomRecCenterRoll)]
    static void OnJoyRollRes(RecCenterRollRes res) => OnPlayed("roll_dice", res.Roll, EventManager.Inst.OnRollRes);

    [RoomAnswer(Pck.RoomRecCenterLuckyNumber)]
    static void OnJoyLuckyNumberRes(RecCenterLuckyNumberRes res) => OnPlayed("lucky_number", res.luckyNumber, EventManager.Inst.OnLuckyNumberRes);

    static void OnPlayed(string game, int drawn, EventManager.CustomAction<int> news)
    {
        news.Invoke(drawn);
        EventManager.Invoke(EventEnum.SendMessageArea, GameArea);
        RoomLogic.Inst.LogicData.roomSellingPoints.Value?.Game(game, drawn.ToString(CultureInfo.InvariantCulture));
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
