using ChatRoom;
using Enums;
using Net.Message.Handle;
using Vorna;
using Vorna.Engine;
using Xclient;

namespace VornaRoom.Net.Message.Handle;

/// <summary>Things from the backpack, the player's own and those that others use in the room.</summary>
public sealed class RoomBagHandler : IBaseHandler
{
    // Things that count for the club of the room, and one that counts for the room itself
    const int ClubCard = 2001, GreatClubCard = 2002, RoomCard = 2006;

    [RoomMessageBody(Pck.ROOMNOTICEPROPAdd)]
    static void ROOM_NOTICE_ITEM_GET(NoticePropAdd notice) => BagLogic.Inst.OnNoticePropAdd(notice);

    [RoomAnswer(Pck.RoomBackpackGoodsUse)]
    static void ROOM_ITEM_USE(BackpackGoodsUseRes res)
    {
        BagLogic.Inst.SetGoodsNum(res.goodsId, res.Num);
        UIManager.Inst.DestoryUIForms(UIDataMgr.UIBag);
    }

    [RoomMessageBody(Pck.RoomNoticeCarSynth)]
    static void OnNoticeCar(NoticeCar notice) => RoomMessageLogic.Inst.LogicData.NoticeCarAddMessage(notice);

    [RoomMessageBody(Pck.RoomNoticeContribPropUse)]
    static void ROOM_NOTICE_ITEM_USE(NoticeRoomPropUse notice)
    {
        if (!RoomMessageData.CheckUserMessage(notice.UserId) || notice.User == null || notice.GoodsType is not (ClubCard or GreatClubCard or RoomCard))
            return;
        var user = new ClientUserTinyModel(notice.User).ToClientUserModel();
        var words = LocalizationManager.GetLocalizationData(notice.GoodsType == RoomCard ? "use_item_1" : "bag_club_use");
        var points = notice.Params?.FirstOrDefault() ?? 0;
        RoomMessageLogic.Inst.LogicData.Tell(user, TextFormat.Fill(words, Marked(user), points));
        if (notice.GoodsType != RoomCard && user.IsMySelf())
            MemberTeamLogic.Inst.LogicData.contribAdd.ForceValue = (int)points;
    }

    /// <summary>His name, so that it stands out in a line.</summary>
    internal static Marked Marked(ClientUserModel user) => new($"<color=#FFF100>{Text.Literal(user.GetName() ?? "")}</color>");
}
