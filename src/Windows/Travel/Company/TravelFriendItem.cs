using System.Globalization;
using GameHall;
using TravelFunGame;
using Vorna.Engine;

namespace Vorna;

/// <summary>A friend: how far he has come, or an invitation for him.</summary>
public sealed class TravelFriendItem : BaseBehaviour
{
    [Bind] readonly PlayerDataShow line = null!;
    [Bind] readonly Node star = null!;
    [Bind] readonly Button btn_invite = null!;
    [Bind] readonly Button btn_invited = null!;

    PlayerShowInfo? friend;
    Action<int>? invited;

    protected override void OnCreated()
    {
        star.SetAsFirstSibling();
        Bind(btn_invite, Invite);
        Bind(btn_invited, static () => UIManager.Inst.MakeToast(LocalizationManager.GetLocalizationData("travel_send_once")));
    }

    /// <param name="travel">Null while nothing is known of his journey: then he counts as somebody who could come along.</param>
    /// <param name="onInvited">Hears whom the player has invited.</param>
    public void Show(PlayerShowInfo who, FriendInfo? travel, Action<int> onInvited)
    {
        (friend, invited) = (who, onInvited);
        var isOnTheWay = travel is { curStar: >= 0 };
        line.Show(who, isOnTheWay ? travel!.curStar.ToString("#,0", CultureInfo.InvariantCulture) : LocalizationManager.GetLocalizationData("travel_not_yet"));
        star.SetActive(isOnTheWay);
        Offer(!isOnTheWay, travel?.Invited == true);
    }

    void Offer(bool canCome, bool isInvited)
    {
        btn_invite.Node.SetActive(canCome && !isInvited);
        btn_invited.Node.SetActive(canCome && isInvited);
    }

    /// <summary>The travel server counts the invitation, and the friend reads of it in his messages.</summary>
    void Invite()
    {
        if (friend == null)
            return;
        HallData.Inst.lastPrivateChatPlayer = GameData.Inst.ConvertGamePlayerToMessagePlayer(friend);
        VornaTravelLogic.Inst.RequestInvitedFriendCmd(friend.Idx);
        ChatMsgManager.Inst.DealSendMsg(ChatMessageType.TRAVEL_INVITE, null);
        Offer(true, true);
        invited?.Invoke(friend.Idx);
    }
}
