using ChatRoom;
using Vorna.Engine;
using Xclient;
using AllRooms = Vorna.LocalServer.Rooms;
using Pck = Enums.Pck;
using Visitor = Vorna.LocalServer.Tests.RoomClient;

namespace Vorna.Tests;

/// <summary>What the cards of people and seats show while something happens in the room.</summary>
public sealed class CardTests : IDisposable
{
    readonly TestClient client = new();
    readonly Visitor ben;

    public CardTests() => ben = Wait(() => Visitor.Open(client.Server, "device of Ben"));

    public void Dispose()
    {
        ben.Dispose();
        client.Dispose();
    }

    static RoomData Room => RoomLogic.Inst.LogicData;

    static RoomMicData Seats => RoomMicLogic.Inst.LogicData;

    static T Wait<T>(Func<Task<T>> work)
    {
        var task = Task.Run(work);
        TestApp.Until(() => task.IsCompleted);
        return task.GetAwaiter().GetResult();
    }

    void MeetInOwnRoom()
    {
        Door.EnterOwnRoom();
        ben.LinkPhone(client.Server);
        Wait(() => ben.Ask<LogInRes>(Pck.RoomLogin, new LogInReq { roomId = Room.roomId }));
        TestApp.Until(() => Room.GetOnlineUserModelByUid(ben.Id) != null);
    }

    [Fact]
    public void A_member_who_sits_down_keeps_his_place_in_the_club_on_his_card()
    {
        MeetInOwnRoom();
        Wait(() => ben.Ask<RoomMemberJoinRes>(Pck.RoomJoin, new RoomMemberJoinReq()));
        TestApp.Until(() => Room.GetOnlineUserModelByUid(ben.Id)?.memberLevel > 0);
        MicOperateHelper.PlayerCard(Room.GetOnlineUserModelByUid(ben.Id)!, PermissionHelper.KickPermission.None);
        Hand.See(UIDataMgr.UIRoomPlayerCard, "club");
        ben.SitDown();
        TestApp.Until(static () => Hand.Shows(UIDataMgr.UIRoomPlayerCard, "KickSeatBtn"));
        Assert.True(Hand.Shows(UIDataMgr.UIRoomPlayerCard, "club"));
    }

    [Fact]
    public void Whoever_is_made_an_admin_is_one_on_his_open_card_too()
    {
        MeetInOwnRoom();
        Wait(() => ben.Ask<RoomMemberJoinRes>(Pck.RoomJoin, new RoomMemberJoinReq()));
        TestApp.Until(() => Room.GetOnlineUserModelByUid(ben.Id)?.GetUserRole() == RoomEnum.UserRoleEnum.Member);
        MicOperateHelper.PlayerCard(Room.GetOnlineUserModelByUid(ben.Id)!, PermissionHelper.KickPermission.None);
        Hand.Tap(UIDataMgr.UIRoomPlayerCard, "m_setBtn");
        Hand.Tap(UIDataMgr.UICRSetRoleReport, "SetUserRoleBtn");
        Hand.Tap(UIDataMgr.UICRSetRole, "Togs/Role");
        Hand.Tap(UIDataMgr.UICRSetRole, "btn_save");
        TestApp.Until(static () => !UIManager.Inst.ExistUI(UIDataMgr.UICRSetRole));
        TestApp.Run(1);
        Assert.Equal((true, "Admin"), (UIManager.Inst.ExistUI(UIDataMgr.UIRoomPlayerCard), Hand.Text(UIDataMgr.UIRoomPlayerCard, "m_RoleAndID/text")));
    }

    [Fact]
    public void Whoever_joins_for_another_seat_moves_there()
    {
        TestClient.LogIn();
        client.LinkPhone();
        const long house = 100_001;
        Door.Enter(house);
        var before = Seating.SitDown();
        client.Server.Play((AllRooms rooms) => rooms.Find(house)!.IsForAll = false);
        Seats.OnMicAllow(false);
        var free = Seating.Free;
        Pointer.Tap(UIManager.Inst.GetUI(UIDataMgr.UIChatRoom)!.Node.GetComponentsInChildren<SeatPlayer>().First(seat => seat.Mic == free).Node);
        Hand.Tap(UIDataMgr.UIMsgBox, "btn_ok");
        TestApp.Until(static () => Room.HasJoined);
        TestClient.Settle();
        Assert.NotEqual(before, Seats.GetMyUserModel()?.GetMicOrder());
        client.AssertNothingFailed();
    }
}
