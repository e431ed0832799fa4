using Enums;
using Vorna;
using Web;
using Xclient;

namespace ChatRoom;

/// <summary>Gifts that come with the wish to be friends: those that can be given, and those that the player has got and not looked at yet.</summary>
public sealed class GiftsMakeFriendData
{
    public List<Prop>? propList;

    /// <summary>Which one is offered next. It only grows.</summary>
    public int propIndex;

    public Prop? curProp;

    public List<AddFriendWithGiftItem>? requestList;

    public int total;

    /// <summary>The one that he looks at.</summary>
    public AddFriendWithGiftItem? curItem;

    public int GetCount() => total;
}

/// <inheritdoc cref="GiftsMakeFriendData"/>
public sealed class GiftsMakeFriendLogic : SingletonLogic<GiftsMakeFriendLogic, GiftsMakeFriendData>
{
    const int WithWish = 1;

    public void RequestPropConifg() => RoomLogic.GetPrivatePropList(WithWish, reply => LogicData.propList = reply.PropLists);

    /// <summary>One after the other, and then again from the first.</summary>
    public Prop? RefreshGift() => LogicData.propList is not { Count: > 0 } gifts ? null : LogicData.curProp = gifts[LogicData.propIndex++ % gifts.Count];

    public static void SendGift(ClientUserModel user, Prop prop, Action given, Action ended)
    {
        var gift = new ReqPChatSendGift { ToUid = user.GetUserId(), GiftId = prop.Id, Amount = 1, Type = WithWish, RoomId = RoomLogic.Inst.LogicData.roomId };
        RoomClient.CreatePromise<ReqPChatSendGift, RespPChatSendGift>(gift, RoomDefine.RoomApiUrl, RoomApiProtocal.pchat_send_gift, isForAnywhere: true).Then(reply =>
        {
            RoomLogic.UpdateMoney(reply.GiftType == 1 ? 1 : 0, reply.Balance);
            given();
        }).Finally(ended);
    }

    public static void CommitMessage(long msgId) => RoomNet.Inst.SendMsg(Pck.ROOMGiftCommitAddFriend, new CommitAddFriendWithGiftReq { msgId = msgId });

    public void TryOpenReceiveUI()
    {
        if (LogicData.requestList is { Count: > 0 } waiting)
            UIManager.Inst.ShowUIForms(UIDataMgr.UIGiftsMakeFriendReceive, LogicData.curItem = waiting[0]);
    }

    /// <summary>What somebody sends whom the player has muted is put away unseen.</summary>
    public void Take(PullAddFriendWithGiftRes res)
    {
        var (muted, heard) = (res.Datas.FindAll(IsMuted), res.Datas.FindAll(static item => !IsMuted(item)));
        foreach (var item in muted)
            CommitMessage(item.msgId);
        (LogicData.requestList, LogicData.total) = (heard, heard.Count);
    }

    static bool IsMuted(AddFriendWithGiftItem item) => GameData.Inst.IsInMuteList((int)item.userId);

    public void Remove(CommitAddFriendWithGiftRes res)
    {
        LogicData.requestList?.RemoveAll(item => item.msgId == res.msgId);
        LogicData.total = LogicData.requestList?.Count ?? 0;
    }
}
