using Vorna;
using Web;

namespace ChatRoom;

// Flying messages, phrases and stickers.
public sealed partial class RoomLogic
{
    /// <param name="op">0 reads the setting, 1 sets it.</param>
    /// <param name="status">Members may send flying messages.</param>
    public void RequestBarrageSetting(int op, bool status)
    {
        if (op == Writes && !LogicData.isOwnerOrAdmin)
            return;
        var request = new ReqRoomBarrageSetting { OpType = op, RoomId = LogicData.roomId, Status = status ? default : (RoomBarrageStatus)1 };
        Ask<ReqRoomBarrageSetting, RespRoomBarrageSetting>(RoomApiProtocal.barrage_setting, request).Then(reply =>
        {
            var isAllowed = reply.Status == default;
            RoomData.SetRoomCanSendBarrage(isAllowed);
            if (op == Writes)
                UIManager.Inst.ToastByID(isAllowed ? "room_can_send_barrage_true" : "room_can_send_barrage_false", ToastDelayType.ShortDelay);
        });
    }

    public static void RequestQuickChat(int sence, int num) =>
        Ask<ReqQuickChat, RespQuickChat>(RoomApiProtocal.get_quick_chat, new ReqQuickChat { Scene = (QuickChatShowCase)sence, Num = num }).Then(reply =>
        {
            if ((int)reply.Scene != sence)
                return;
            RoomMessageLogic.Inst.LogicData.m_QuickChat = reply.Lists;
            EventManager.Inst.RoomQuickChat.Invoke(reply);
        });

    public static void RequestRoyalEmojiConfig(Action<RespNobleSticker>? success = null) =>
        Ask<ReqNobleSticker, RespNobleSticker>(RoomApiProtocal.noble_sticker, new ReqNobleSticker()).Then(reply =>
        {
            RoomEmojiConfigManager.Inst.royalEmojiConfig.Value = reply;
            success?.Invoke(reply);
        });
}
