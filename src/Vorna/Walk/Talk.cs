/*
 * Plays one friendship from both ends, each in a process and window of its own. Ana brings Ben
 * along once she is in the hall, by the name of his method and with her player id as his one word,
 * and he sends the request. From then on each waits for what the other has caused: the request,
 * the friendship, a message, the invitation, the seat, the start. A step moved or dropped on one
 * side leaves the other waiting in vain.
 */
using System.Globalization;
using Vorna.Engine;

namespace Vorna;

/// <summary>Two become friends, write to each other, and meet at a table through an invitation in their conversation. One of them reads Arabic.</summary>
static class Talk
{
    [Way(HasCompany = true)]
    public static async Task Ana(Walker me)
    {
        await Arrive(me);
        me.Bring(Ben, PlayerData.Inst.id.ToString(CultureInfo.InvariantCulture));
        await me.Until("a request for friendship", () => GameData.Inst.m_friendRequestList.Count > 0);
        // Bring gives nothing back, so Ana learns Ben's id from the request; session and seat are
        // looked up by it later.
        var ben = GameData.Inst.m_friendRequestList[0].Idx;
        await me.Tap("friends");
        await me.Tap("m_friend");
        await me.See(UIDataMgr.UIFriendRequest);
        await me.Tap("m_yes");
        await me.Until("the friend", () => GameData.Inst.IsFriend(ben, false));
        Keys.Press("Escape");
        await me.Until("his first words", () => ChatMsgManager.Inst.GetUnreadMsgById(ChatMsgManager.MakeSessionId(ben)) > 1);
        await me.See("a message");

        await me.Tap("message_item");
        await me.See(UIDataMgr.UIPrivateChatSession);
        await me.Type("msgContent", "Hi Ben! One game before dinner?");
        await me.Tap("btn_send");
        await me.Tap("btn_emoji");
        await me.See(UIDataMgr.UIPrivateEmoji);
        await me.Tap("tabVornaEmoji");
        await me.Tap("vornaEmojiBlueprint");
        await me.See("the conversation");
        await me.Tap("btn_invite");
        await me.See("what they can play");
        await me.Tap("private_ludo");
        await me.See(UIDataMgr.UISelectLudoPublic);
        await me.Tap("Private");
        await me.See(UIDataMgr.UIPrivateMatching);
        // Looks for Ben's own id at the seats, not for a number of taken ones, so Start is tapped
        // only when he sits there.
        await me.Until("Ben at the table", () => Scene.Current.Root.GetComponentsInChildren<PrivateRoomHead>()
            .Any(seat => seat.Node.GetComponentsInChildren<HeadInfo>().Any(head => head.PlayerId == ben)));
        await me.See("both at one table");
        await me.Tap("Start");
        await me.Go("table");
    }

    static async Task Ben(Walker me)
    {
        await Arrive(me);
        // Bring names no language for him, so the change is made here, after the hall and before
        // the first window he looks at.
        LocalizationManager.Language = "arabic";
        var ana = int.Parse(me.Words[0], CultureInfo.InvariantCulture);
        HallNet.Inst.SendAddFriendMsgRequestByIdx(ana);
        await me.Until("the friend", () => GameData.Inst.IsFriend(ana, false));
        await me.Tap("friends");
        await me.Tap("tabFriends");
        await me.See("the friends");
        await me.Tap("m_friendBtn");
        await me.See(UIDataMgr.UIPrivateChatSession);
        await me.Until("the line that carries messages", static () => RoomNet.Inst.Authed);
        await me.Type("msgContent", "مرحبًا آنا!");
        await me.Tap("btn_send");
        // The last entry decides: an empty list, or one that ends in a line of another type, keeps
        // him waiting.
        await me.Until("an invitation", () => ChatMsgManager.Inst.GetSessionMsgList(ChatMsgManager.MakeSessionId(ana), 0, 9) is [.., { type: "3001" or "3010" }]);
        await me.See("the invitation");
        await me.Tap("sureBtn");
        await me.See(UIDataMgr.UIPrivateMatching);
        await me.Go("table");
    }

    /// <summary>With a phone number: guests link one before they write.</summary>
    static async Task Arrive(Walker me)
    {
        await me.Go("hall");
        PlayerData.Inst.LoginType = (int)LoginType.MOBILE;
    }
}
