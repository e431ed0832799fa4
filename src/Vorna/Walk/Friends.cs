using System.Globalization;
using Vorna.Engine;

namespace Vorna;

/// <summary>One invites a friend to his table, and then throws things at him.</summary>
static class Friends
{
    const float Flight = 0.45f, Hit = 0.8f;

    [Way(HasCompany = true)]
    public static async Task Host(Walker me)
    {
        await me.Go("hall");
        me.Bring(Guest, PlayerData.Inst.id.ToString(CultureInfo.InvariantCulture));
        await me.Until("a request for friendship", () => GameData.Inst.m_friendRequestList.Count > 0);
        var friend = GameData.Inst.m_friendRequestList[0];
        HallNet.Inst.AgreeAddFriend(friend.Idx, friend);
        await me.Tap("m_private");
        await me.See(UIDataMgr.UISelectLudoPublic);
        await me.Tap("Private");
        await me.See(UIDataMgr.UIPrivateMatching);
        await me.Tap("btnInvite");
        await me.See(UIDataMgr.UIFriendList);
        await me.Tap("Invite");
        await me.Until("the friend", () => SeatedHeads().Any(head => head.PlayerId == friend.Idx));
        Keys.Press("Escape");
        await me.Tap("Start");
        await AtTable(me);

        await me.Tap("gift");
        await me.See(UIDataMgr.UILDGift);
        var thrown = WaitForThrow(me);
        await me.Tap("Tomato");
        await Watch(me, thrown);
        await me.Go("home");
    }

    static async Task Guest(Walker me)
    {
        await me.Go("hall");
        HallNet.Inst.SendAddFriendMsgRequestByIdx(int.Parse(me.Words[0], CultureInfo.InvariantCulture));
        await me.See(UIDataMgr.UIInvite);
        await me.Tap("yes");
        var thrown = WaitForThrow(me);
        await AtTable(me);
        await Watch(me, thrown);
        await me.Go("home");
    }

    static IEnumerable<HeadInfo> SeatedHeads() => Scene.Current.Root.GetComponentsInChildren<PrivateRoomHead>().SelectMany(seat => seat.Node.GetComponentsInChildren<HeadInfo>());

    static async Task AtTable(Walker me)
    {
        await me.Until("the table", () => LDGameManager.Inst.GameState == GameState.Playing && UIManager.Inst.ExistUI(UIDataMgr.UILudo));
        await me.Pause(Hit);
    }

    static Func<bool> WaitForThrow(Walker me)
    {
        var isThrown = false;
        EventManager.AddEvent<int, int, int[]>(EventEnum.LudoSendGift, me, (_, _, _) => isThrown = true);
        return () => isThrown;
    }

    static async Task Watch(Walker me, Func<bool> isThrown)
    {
        await me.Until("something that flies", isThrown);
        await me.Pause(Flight);
        me.Keep("a gift flies");
        await me.Pause(Hit);
        me.Keep("a gift has hit");
    }
}
