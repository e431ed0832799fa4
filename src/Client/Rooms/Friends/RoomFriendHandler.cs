using ChatRoom;
using Enums;
using Net.Message.Handle;
using Vorna;
using Xclient;

namespace VornaRoom.Net.Message.Handle;

/// <summary>People in a room get to know each other.</summary>
public sealed class RoomFriendHandler : IBaseHandler
{
    [RoomMessageBody(Pck.ROOMGiftNotifyAddFriend)]
    static void ROOMGiftNotifyAddFriend(NotifyAddFriendWithGift notice) => RoomNet.Inst.SendMsg(Pck.ROOMGiftPullAddFriend, new PullAddFriendWithGiftReq());

    [RoomAnswer(Pck.ROOMGiftPullAddFriend)]
    static void OnRequests(PullAddFriendWithGiftRes res) => GiftsMakeFriendLogic.Inst.Take(res);

    [RoomAnswer(Pck.ROOMGiftCommitAddFriend)]
    static void ROOMGiftCommitAddFriend(CommitAddFriendWithGiftRes res) => GiftsMakeFriendLogic.Inst.Remove(res);

    /// <summary>Somebody new has said or given something for the first time. Whoever may write can greet him.</summary>
    [RoomMessageBody(Pck.RoomNotifyFirstUserAction)]
    static void OnNotifyFirstUserAction(NotifyUserFirstAction notice)
    {
        if (notice.User != null && RoomMessageData.CheckUserMessage(notice.User.Userid) && RoomLogic.Inst.LogicData.MayWrite)
            EventManager.Inst.RoomWelcomeShow.Invoke(notice);
    }
}
