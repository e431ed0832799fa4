using System.Globalization;
using GameHall;
using Task = System.Threading.Tasks.Task;

namespace Vorna;

/// <summary>One hosts a table by rules of her own, another finds it by its number; they greet each other, she sends a stranger away, and they play.</summary>
static class HostsTable
{
    static VipRoomData? Own => HallData.Inst.myVipRoomInfo;

    /// <summary>In real time: on a fast server her table would be full before a slow friend had found it.</summary>
    [Way(HasCompany = true, InRealTime = true)]
    public static async Task Host(Walker me)
    {
        await me.Go("hall");
        me.Bring(Guest, PlayerData.Inst.id.ToString(CultureInfo.InvariantCulture));
        await Enter(me);
        await me.Until("other tables", static () => HallData.Inst.vipRoomListInfo.Count > 3);
        me.Keep("tables");
        await me.Until("a friend who asks for her table", static () => GameData.Inst.m_friendRequestList.Count > 0);
        await me.Tap("host");
        await me.See(UIDataMgr.UIVipCreatRoom);
        await me.Until("the stakes", static () => HallData.Inst.vipRoomBet.Length > 0);
        await me.Tap("togglePlayer4");
        await me.Tap("Add");
        me.Keep("a table to host");
        await me.Tap("Creat");
        await me.Until("her table", static () => Own != null);
        await me.Pause(0.3f);
        me.Keep("her table");
        await me.Tap("hello");
        await me.Until("a friend and a stranger", static () => Own!.Players.Exists(IsFriend) && Own.Players.Exists(IsStranger));
        me.Keep("company");
        var stranger = IdOf(Own!.Players.Find(IsStranger)!);
        HallNet.Inst.SendVipRoomRequest(VipRoomOperation.RemovePlayer, new VipRoomRequestData { roomid = Own.Roomid, idx2 = stranger }, false);
        await me.Until("him to go", () => !Own.Players.Exists(seat => IdOf(seat) == stranger));
        await Play(me);
    }

    static int IdOf(VipRoomPlayerData seat) => seat.Player!.playerShowInfo!.Idx;

    static bool IsStranger(VipRoomPlayerData seat) => IdOf(seat) > 900_000_000;

    static bool IsFriend(VipRoomPlayerData seat) => !IsStranger(seat) && IdOf(seat) != PlayerData.Inst.id;

    static async Task Guest(Walker me)
    {
        await me.Go("hall");
        await Enter(me);
        await me.Tap("search");
        await me.See(UIDataMgr.UIVipSearch);
        await me.Type("InputField", me.Words[0]);
        HallNet.Inst.SendAddFriendMsgRequestByIdx(int.Parse(me.Words[0], CultureInfo.InvariantCulture));
        while (UIManager.Inst.GetUI(UIDataMgr.UIVipSearch)?.Node.FindBelow("searchRoom") is not { ActiveSelf: true })
        {
            await me.Tap("search");
            await me.Pause(0.2f);
        }
        await me.Tap("add");
        await me.Until("his seat", static () => Own != null);
        await Play(me);
    }

    static async Task Enter(Walker me)
    {
        await me.Tap("m_vip");
        await me.See(UIDataMgr.UIVipRoom);
    }

    static async Task Play(Walker me)
    {
        await me.Until("the table", static () => UIManager.Inst.ExistUI(UIDataMgr.UILudo));
        await me.Pause(2);
        me.Keep("their game");
    }
}
