using ChatRoom;
using Vorna.Engine;
using Vorna.LocalServer;

namespace Vorna.Tests;

/// <summary>The player sends the room in which he is to his friends.</summary>
public sealed class ShareTests : IDisposable
{
    readonly TestClient client = new();

    public void Dispose() => client.Dispose();

    [Fact]
    public void A_friend_who_is_sent_a_room_comes_there()
    {
        const long House = 100_001;
        TestClient.LogIn();
        PlayerData.Inst.LoginType = (int)LoginType.MOBILE;
        var me = PlayerData.Inst.id;
        UIHelper.EnterChatRoom(House);
        TestApp.Until(() => RoomLogic.Inst.LogicData.roomLogined.Value);
        var friends = client.Server.Play((ComputerPlayers players) => players.All())
            .Where(player => RoomLogic.Inst.LogicData.GetOnlineUserModelByUid(player.Id) == null).Take(3).ToArray();
        foreach (var friend in friends)
            client.Server.Play((Friendships friendships) => friendships.Join(me, friend.Id));
        TestApp.Until(() => friends.All(friend => GameData.Inst.IsFriend(friend.Id, false)));

        Hand.Tap(UIDataMgr.UIChatRoom, "share");
        Hand.Tap(UIDataMgr.UIShareRoom, "btn_gameFriend");
        Hand.See(UIDataMgr.UIShareRoom, "Item");
        foreach (var row in UIManager.Inst.GetUI(UIDataMgr.UIShareRoom)!.Node.GetComponentsInChildren<ShareRoomRow>().ToArray())
            Pointer.Tap(row.Node);
        Hand.See(UIDataMgr.UIShareRoom, "btn_share");
        Hand.Tap(UIDataMgr.UIShareRoom, "btn_share");
        Hand.Type(UIDataMgr.UIShareRoomEditor, "inputField_Message", "Sing with us tonight!");
        Hand.See(UIDataMgr.UIShareRoomEditor, "btnSend");
        Hand.Tap(UIDataMgr.UIShareRoomEditor, "btnSend");
        TestApp.Until(() => friends.Any(friend => RoomLogic.Inst.LogicData.GetOnlineUserModelByUid(friend.Id) != null), speed: 10);
        client.AssertNothingFailed();
    }
}
