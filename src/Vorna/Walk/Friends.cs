using System.Globalization;
using Vorna.Engine;

namespace Vorna;

/// <summary>One invites a friend to his table, and then throws things at him.</summary>
static class Friends
{
    const float Flight = 0.45f, Hit = 0.8f;

    /// <summary>In real time: on a fast server the game would be over before a slow client had thrown anything.</summary>
    [Way(HasCompany = true, InRealTime = true)]
    public static async Task Host(Walker me)
    {
        await me.Go("hall");
        me.Bring(Guest, PlayerData.Inst.id.ToString(CultureInfo.InvariantCulture));
        var friend = await MakeFriend(me);
        await me.Tap("m_private");
        await me.See(UIDataMgr.UISelectLudoPublic);
        await me.Tap("Private");
        await me.See(UIDataMgr.UIPrivateMatching);
        await me.Tap("btnInvite");
        await me.See(UIDataMgr.UIFriendList);
        await me.Tap("Invite");
        await me.Until("the friend", () => SeatedHeads().Any(head => head.PlayerId == friend));
        Keys.Press("Escape");
        // The game waits until everybody is there: it could be over before somebody has found his way.
        me.Bring(Onlooker, PlayerData.Inst.id.ToString(CultureInfo.InvariantCulture));
        await me.Until("somebody who wants to look on", static () => GameData.Inst.m_friendRequestList.Count > 0);
        await me.Tap("Start");
        await AtTable(me);
        await MakeFriend(me);
        await me.Until("somebody who looks on", () => LDGameManager.Inst.watchPlayers.Count > 0);

        await me.Tap("gift");
        await me.See(UIDataMgr.UILDGift);
        var thrown = WaitForThrow(me);
        await me.Tap("Tomato");
        await Watch(me, thrown);
    }

    static async Task Guest(Walker me)
    {
        await me.Go("hall");
        HallNet.Inst.SendAddFriendMsgRequestByIdx(HostOf(me));
        await me.See(UIDataMgr.UIInvite);
        await me.Tap("yes");
        var thrown = WaitForThrow(me);
        await AtTable(me);
        await Watch(me, thrown);
    }

    /// <summary>Somebody else sees the game, writes under it and throws a rose.</summary>
    static async Task Onlooker(Walker me)
    {
        await me.Go("hall");
        HallNet.Inst.SendAddFriendMsgRequestByIdx(HostOf(me));
        await me.Until("the friend", () => GameData.Inst.IsFriend(HostOf(me), false));
        MatchLogic.Inst.SendWatchGameRequest(Common.WatchGameType.Friend, HostOf(me), -1);
        await AtTable(me);
        await me.Type("m_input", "Go, two more steps!");
        await me.Tap("m_btnSend");
        await me.Tap("m_sendGift");
        await me.See(UIDataMgr.UIGameSendGifts);
        await me.Tap("Rose");
        await me.Tap("btnSend");
        await me.Pause(Hit);
        me.Keep("words and a rose fly");
        await me.Tap("m_arrowBtn");
        await me.See("what is said");
    }

    static int HostOf(Walker guest) => int.Parse(guest.Words[0], CultureInfo.InvariantCulture);

    static async Task<int> MakeFriend(Walker me)
    {
        await me.Until("a request for friendship", () => GameData.Inst.m_friendRequestList.Count > 0);
        var friend = GameData.Inst.m_friendRequestList[0];
        HallNet.Inst.AgreeAddFriend(friend.Idx, friend);
        await me.Until("the friend", () => GameData.Inst.IsFriend(friend.Idx, false));
        return friend.Idx;
    }

    static IEnumerable<HeadInfo> SeatedHeads() => Scene.Current.Root.GetComponentsInChildren<PrivateRoomHead>().SelectMany(seat => seat.Node.GetComponentsInChildren<HeadInfo>());

    static async Task AtTable(Walker me)
    {
        me.PlaysMeanwhile = true;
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
