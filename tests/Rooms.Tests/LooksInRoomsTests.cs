using ChatRoom;
using GameHall;

namespace Vorna.Tests;

public sealed class LooksInRoomsTests : IDisposable
{
    const long House = 100_001;

    readonly TestClient client = new();

    public void Dispose() => client.Dispose();

    static ChatRoom.RoomData Room => RoomLogic.Inst.LogicData;

    [Fact]
    public void Whoever_dresses_in_a_room_is_seen_so_there()
    {
        TestClient.LogIn();
        TestApp.Until(() => ThemeManager.Inst.GetSkinItemList(SkinType.Bubble)!.Count > 0);
        Room.roomId = House;
        UIHelper.LoginChatRoom();
        TestApp.Until(() => Room.roomLogined.Value);
        Assert.Equal(SkinLogic.Inst.GetWearedSkinId(SkinType.Bubble), Room.userModel.Value!.GetSkin().chatStyle);

        var bubble = ThemeManager.Inst.GetSkinItemList(SkinType.Bubble)!.Find(skin => skin is { isUnlock: true, IsWeared: false })!.skinId;
        SkinLogic.Inst.RequestUseSkin(SkinType.Bubble, bubble);
        TestApp.Until(() => Room.userModel.Value!.GetSkin().chatStyle == bubble);
        client.AssertNothingFailed();
    }
}
