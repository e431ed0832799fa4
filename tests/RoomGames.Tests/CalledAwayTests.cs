using GameHall;
using Vorna.LocalServer;

namespace Vorna.Tests;

public sealed class CalledAwayTests() : EveningInRoom(areSeated: false)
{
    [Theory]
    [InlineData(InviteType.NORMAL)]
    [InlineData(InviteType.VIP)]
    public void A_friend_can_be_called_from_a_chat_room_to_a_table(InviteType table)
    {
        client.Server.Play((Friendships friendships) => friendships.Join(PlayerData.Inst.id, ben.Id));
        TestApp.Until(() => GameData.Inst.IsFriend(ben.Id, false));
        HallNet.Inst.SendFriendList(true);
        TestClient.Settle();
        UIManager.Inst.ShowUIForms(UIDataMgr.UIFriendList, new FriendListData { inviteType = table });
        TestApp.Until(static () => Hand.Shows(UIDataMgr.UIFriendList, "end/Invite"));
        Assert.Equal(LocalizationManager.GetLocalizationData("friend_in_room"), Hand.Text(UIDataMgr.UIFriendList, "note"));
    }
}
