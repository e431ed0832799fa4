using Vorna.Engine;
using Vorna.LocalServer;
using Friend = Vorna.LocalServer.Tests.RoomClient;
using Task = System.Threading.Tasks.Task;

namespace Vorna.Tests;

/// <summary>The list from which a host invites his friends.</summary>
public sealed class FreeFriendsTests : IDisposable
{
    readonly TestClient client = new();

    public void Dispose() => client.Dispose();

    Friend OpenBen() => Task.Run(() => Friend.Open(client.Server, "device of Ben")).GetAwaiter().GetResult();

    [Fact]
    public void A_friend_who_comes_online_while_the_host_looks_can_be_invited()
    {
        TestClient.LogIn();
        using (var ben = OpenBen())
        {
            client.Server.Play((Friendships friendships) => friendships.Join(PlayerData.Inst.id, ben.Id));
            TestApp.Until(() => GameData.Inst.IsFriend(ben.Id, false));
        }
        while (client.Server.Play(static (OnlinePlayers online) => online.Ids.Count() > 1))
            Echo.Await();
        UIManager.Inst.ShowUIForms(UIDataMgr.UIFriendList, new FriendListData(0, GameID.LUDO, GameHall.GameType.Quick, GameHall.GameGroup.SportsMode, InviteType.VIP, 100, 0, "", 0));
        TestClient.Settle();
        Assert.False(Hand.Shows(UIDataMgr.UIFriendList, "Item"));
        using (OpenBen())
            Hand.See(UIDataMgr.UIFriendList, "Item");
    }
}
