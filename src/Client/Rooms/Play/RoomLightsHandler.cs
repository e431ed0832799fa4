using ChatRoom;
using Enums;
using Net.Message.Handle;
using Vorna;
using Xclient;
using static ChatRoom.RoomEnum;

namespace VornaRoom.Net.Message.Handle;

/// <summary>The lights on the seats.</summary>
public sealed class RoomLightsHandler : IBaseHandler
{
    static RoomData Room => RoomLogic.Inst.LogicData;

    [RoomMessageBody(Pck.RoomNoticeLightingGame)]
    static void OnBegin(NoticeLightingGame notice)
    {
        if (notice.Game is not { } game || game.endedAt <= TimeHelper.ServerSeconds)
            return;
        Room.roomNoticeLightingGame.Value = notice;
        EventManager.Inst.OnRoomLightingGameShow.Invoke();
    }

    /// <summary>Whoever shines or sends stars has seen it already.</summary>
    [RoomMessageBody(Pck.RoomLightingGameAction)]
    static void OnOwnAction(LightingGameUserActionRes res)
    {
    }

    [RoomMessageBody(Pck.RoomNoticeLightingGameAction)]
    static void OnAction(NoticeLightingGameUserAction notice)
    {
        if (notice.gameUuid != Room.GetNoticeLightingGameUUID())
            return;
        if (notice.Mic is { } light && RoomMicLogic.Inst.LogicData.GetUserModelByMic(light.Pos) != null)
            EventManager.Inst.OnSeatLight.Invoke(light.Pos, light.Color);
        if (notice.Audience is { } stars)
            EventManager.Inst.OnSeatStars.Invoke(stars.Pos, (int)stars.Count);
    }

    [RoomMessageBody(Pck.RoomLightingGameSupport)]
    static void OnSum(LightingGameSummaryRes res)
    {
        if (res.Support > 0)
            UIHelper.ShowInRoom(UIDataMgr.UILightingGameTips.With(res));
        if (res.Ranks.Count > 0)
            RoomMessageLogic.Inst.LogicData.Tell(ChatType.StarGift, res);
    }
}
