using GameHall;
using Vorna;
using ErrorCode = GameHall.ErrorCode;
using OperateResult = GameHall.OperateResult;

namespace Net.Message.Handle.Hall;

/// <summary>Keeps the player's friends in step with the hall, and says what has become of his requests.</summary>
public sealed class FriendHandler : IBaseHandler
{
    const int FullList = 200;

    static GameData Data => GameData.Inst;

    [HallMessageBody(Command.FriendList, "friends")]
    void OnFriendListResponse(FriendListResponse reply) => Data.GetFriendList(reply);

    [HallMessageBody(Command.FriendAddmsgList, "requests for friendship")]
    void OnFriendAddListResponse(FriendAddListResponse reply) => Data.GetFrinedrequestList(reply);

    [HallMessageBody(Command.PlayerRecent, "players of the last games")]
    void OnRecentListResponse(PlayerRecentResponse reply) => Data.GetRecentList(reply);

    [HallMessageBody(MessageTypeV2.PlayersWearedMedalInfo, "medals of friends")]
    void OnGetFriendWearedMedal(WearedMedalListResponse reply) => Data.SetFriendWearedMedalInfo(reply.playerWearedMedalInfoes);

    /// <summary>Both sides of a request get the same message.</summary>
    [HallMessageBody(Command.FriendAddMsg, "request for friendship")]
    void OnAddFriendMsgResponse(AddFriendMsgResponse reply)
    {
        if (reply.Result != OperateResult.Success)
        {
            UIManager.Inst.ToastSocketError((int)reply.Code, ToastDelayType.ShortDelay);
            EventManager.Inst.AddFriendErroy.Invoke();
            return;
        }
        if (reply.Toidx == PlayerData.Inst.id && reply.Player is { } asker)
            Data.AddFriendReponse(asker.Idx, asker);
        if (reply.Fromidx != PlayerData.Inst.id)
            return;
        Data.KeepAsked(reply.Toidx);
        Data.HearAgain(reply.Toidx);
        MakeRoomForNext();
        Toast("ids_toast_addFriendTip");
    }

    /// <summary>The player can ask for somebody else by his number.</summary>
    static void MakeRoomForNext()
    {
        if (UIManager.Inst.ExistUI(UIDataMgr.UIAddFriend))
            UIDataMgr.UIAddFriend.Tell(AddFriendOP.REQUEST_SEND);
    }

    [HallMessageBody(Command.FriendAdd, "new friend")]
    void OnAddFriendResponse(AddFriendResponse reply)
    {
        if (reply.Result != OperateResult.Success)
        {
            ReportNoFriendship(reply);
            return;
        }
        if (!UIManager.Inst.ExistUI(UIDataMgr.UILudo))
            Toast("ids_toast_addFriendSuccess");
        if (reply.Player is not { } friend)
            return;
        Data.AddFriend(friend);
        Data.HearAgain(friend.Idx);
        Data.RemoveFriendReponse(friend.Idx);
        Data.DealFriedRequestRedDot(true);
        Data.RemoveItemInRecentList(friend.Idx);
        if (reply.opId == PlayerData.Inst.id)
            MakeRoomForNext();
        else
            ChatMsgManager.Inst.Greet(Data.ConvertHallPlayerToMessagePlayer(friend));
    }

    static void ReportNoFriendship(AddFriendResponse reply)
    {
        var toast = reply.Code switch
        {
            ErrorCode.AddFriendFaildAdded or ErrorCode.AddFriendMsgFaildAdded => "ids_toast_alreadyFriend",
            ErrorCode.AddFriendFaildOutlimit => "ids_toast_maxFriend",
            ErrorCode.AddFriendFaildOutlimitTo => "ids_toast_othermaxFriend",
            ErrorCode.AddFriendMsgFaildWrongid => "ids_toast_expired",
            ErrorCode.AddFriendMsgFaildOutlimit => Data.friendList.gameFriends.Count >= FullList ? "ids_toast_maxFriend" : "ids_toast_maxMsg",
            _ => null,
        };
        if (toast != null)
            Toast(toast);
        else
            UIManager.Inst.ToastSocketError(reply.Code);
        EventManager.Inst.AddFriendErroy.Invoke();
        if (reply.Player is { } player)
            Data.RemoveFriendReponse(player.Idx);
    }

    /// <summary>By the player, or by whom he has asked.</summary>
    [HallMessageBody(Command.FriendReject, "request refused")]
    void onFriendRejectResponse(RejectFriendResponse reply)
    {
        Data.ForgetAsked(reply.Idx);
        Data.RemoveFriendReponse(reply.Idx);
        Data.DealFriedRequestRedDot(true);
    }

    [HallMessageBody(Command.FriendDel, "friendship ended")]
    void OnDelFriendResponse(DelFriendResponse reply)
    {
        var isDone = reply.Result == OperateResult.Success;
        if (isDone && reply.Player?.Idx is { } other && other != HallNet.Inst.PartsFrom)
        {
            // It was the other one's wish: he is gone from the list, and nothing is said.
            Data.RemoveFriend(other);
            return;
        }
        HallNet.Inst.PartsFrom = 0;
        if (isDone)
            Game.GameHallMgr.Inst?.GameInfoMgr?.ClosePlayerInfo();
        if (isDone || reply.Code == ErrorCode.DelFriendFaildDeled)
            Data.RemoveFriend(reply.Player?.Idx ?? 0);
        Toast(isDone ? "ids_toast_deleteFriSuc" : "ids_toast_deleteFail");
    }

    static void Toast(string key) => UIManager.Inst.MakeSpecifyToast(key, ToastDelayType.ShortDelay);
}
