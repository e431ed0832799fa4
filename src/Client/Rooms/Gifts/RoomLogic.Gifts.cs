using Vorna;
using Vorna.Engine;
using Web;

namespace ChatRoom;

// What somebody has been given, and gifts outside of the room.
public sealed partial class RoomLogic
{
    public static void RequestGiftWall(Component observer, long userId, Action<RespGiftExhibition>? succ) =>
        Ask(observer, RoomApiProtocal.RoomGiftExhibition, new ReqGiftExhibition { UserId = userId }, succ);

    /// <param name="ended">It was answered or refused, or nobody knows.</param>
    public static void RequestGiftTitleSponsorship(Component observer, long userId, long propId, Action<RespGiftRecvExhibition> succ, Action? ended = null) =>
        RoomApi.RoomGiftTitleSponsorship(new ReqGiftRecvExhibition { userId = userId, propId = propId }).For(observer).Then(succ).Finally(ended);

    public void RoomEventsBigGift() =>
        Ask<ReqRoomEventsBigGift, RespRoomEventsBigGift>(RoomApiProtocal.events_big_gift, new ReqRoomEventsBigGift { RoomId = LogicData.roomId }).Then(static reply => Club.bigGiftsEvents.Value = reply.Lists);

    public static void CheckGiftAddFriend(Component asker, long uid, Action<RespGiftAddFriendCheck> success) =>
        Ask(asker, RoomApiProtocal.gift_add_friend, new ReqGiftAddFriendCheck { TargetId = uid }, success);

    public static void GetPrivatePropList(int type, Action<RespPChatPropList>? success) =>
        Ask<ReqPChatPropList, RespPChatPropList>(RoomApiProtocal.pchat_prop, new ReqPChatPropList { Type = type }).Then(reply => success?.Invoke(reply));

    public static void PrivateChatSendGift(long user_id, long prop_id, int num, Action<RespPChatSendGift>? success) =>
        Ask<ReqPChatSendGift, RespPChatSendGift>(RoomApiProtocal.pchat_send_gift, new ReqPChatSendGift { ToUid = user_id, GiftId = prop_id, Amount = num }).Then(reply => success?.Invoke(reply)).Catch(refusal =>
        {
            const int noFriend = 10005;
            if (CodeOf(refusal) == noFriend)
                UIManager.Inst.ToastByID("pcmsg22", ToastDelayType.ShortDelay);
        });

    /// <summary>The answers are heard under the names of the paths.</summary>
    public static void GiftCarouselList() => Ask<ReqGiftCarouselList, RespGiftCarouselList>(RoomApiProtocal.gift_carousel_list, new ReqGiftCarouselList());

    /// <inheritdoc cref="GiftCarouselList"/>
    public static void GiftCarouselConfirm() => Ask<ReqGiftCarouselConfirm, RespGiftCarouselConfirm>(RoomApiProtocal.gift_carousel_confirm, new ReqGiftCarouselConfirm());
}
