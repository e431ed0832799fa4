using ChatRoom;
using Enums;
using Net.Message.Handle;
using Vorna;
using Xclient;

namespace VornaRoom.Net.Message.Handle;

/// <summary>What the house tells: who has given most, what the player has won, and what he may not do.</summary>
public sealed class RoomHouseHandler : IBaseHandler
{
    static RoomMessageData Talk => RoomMessageLogic.Inst.LogicData;

    [RoomMessageBody(Pck.RoomRoomSystemBan)]
    static void OnRoomSystemBan(NotifySystemUserBan notice) => RoomMessageData.OnRoomSystemBan(notice);

    [RoomMessageBody(Pck.ROOMNOTICEROOMContrib)]
    static void OnNoticeRoomContribChange(NotifyRoomContribChange notice) => Talk.OnNoticeRoomContribChange(notice);

    [RoomMessageBody(Pck.ROOMNOTICEHeadStyle)]
    static void OnNoticeGainHeadStyle(NotifyGainHeadStyle notice) => Talk.OnNoticeGainHeadStyle(notice);

    [RoomMessageBody(Pck.ROOMNOTICEVipLevel)]
    static void OnNoticeVipLevelChange(NotifyVipLevelChange notice) => PlazaHttpRequest.Inst.SendStoreAccountVipInfo();

    /// <summary>The owner has given somebody a label, or taken it.</summary>
    [RoomMessageBody(Pck.ROOMNOTICEDeckLabel)]
    static void OnNoticeDeckLabel(Kafka.RoomDeckLabelUpdate notice)
    {
        RoomLogic.Inst.RequestRefreshUserList(UserListType.Deck);
        RoomLogic.Inst.RequestRefreshUserList(UserListType.Default);
    }

    [RoomMessageBody(Pck.RoomNoticeMgtask)]
    static void RoomNoticeTaskComplete(MgTaskComplete notice)
    {
        var room = RoomLogic.Inst.LogicData;
        if (notice.RoomId == room.roomId && room.isMe(notice.UserId))
            MemberTeamLogic.Inst.LogicData.contribAdd.ForceValue = notice.MgContrib;
    }

    /// <summary>Nobody waits for this: the seats are right again.</summary>
    [RoomMessageBody(Pck.ROOMREPORTExceptMic)]
    static void OnReported(ReportExceptMicRes res)
    {
    }
}
