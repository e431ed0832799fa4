using Enums;
using Vorna;
using Xclient;

namespace ChatRoom;

/// <summary>What the player does while the seats shine: who sits chooses a colour, the others send stars.</summary>
public static class SeatLights
{
    static RoomData Room => RoomLogic.Inst.LogicData;

    static void Send(LightingGameUserActionReq request)
    {
        (request.gameUuid, request.Timestamp) = (Room.GetNoticeLightingGameUUID(), TimeHelper.ServerMilliseconds);
        RoomNet.Inst.SendMsg(Pck.RoomLightingGameAction, request);
    }

    /// <param name="colour">0 for none.</param>
    public static void Shine(int seat, int colour) => Send(new() { Type = LightingGameActionType.Mic, Mic = new LightingGameMicAction { Pos = seat, Color = colour } });

    public static void SendStars(int seat, long player, int count) =>
        Send(new() { Type = LightingGameActionType.Audience, Audience = new LightingGameAudienceAction { Pos = seat, targetId = player, Count = (uint)count } });

    /// <summary>How many stars everybody got.</summary>
    public static void RequestSum(string game) => RoomNet.Inst.SendMsg(Pck.RoomLightingGameSupport, new LightingGameSummaryReq { gameUuid = game });
}
