using ChatRoom;
using Vorna.Engine;
using Vorna.LocalServer;
using Xclient;
using Pck = Enums.Pck;
using Visitor = Vorna.LocalServer.Tests.RoomClient;

namespace Vorna.Tests;

/// <summary>What stands open over a room tells what happens there meanwhile: whoever opens it again reads nothing else.</summary>
public sealed class OpenWindowTests : IDisposable
{
    const int Seat = 2, Friend = 4_711;

    /// <param name="Command">What Ben does, to whom the room belongs.</param>
    /// <param name="Before">What was before the window opened.</param>
    sealed record Happening(Func<OpenWindowTests, UIOpening> Window, Pck Command, object Request, Action<OpenWindowTests>? Before = null);

    static readonly Dictionary<string, Happening> happenings = new()
    {
        ["Somebody in the list sits down"] = new(static _ => UIDataMgr.UIRoomOnline, Pck.RoomMicUp, new MicUpReq { micOrder = Seat }),
        ["Somebody whose card is open sits down"] = new(static test => UIDataMgr.UIRoomPlayerCard.With((Room.GetOnlineUserModelByUid(test.ben.Id)!, PermissionHelper.KickPermission.Mic)), Pck.RoomMicUp, new MicUpReq { micOrder = Seat }),
        ["Somebody who could be asked to a seat stands up"] = new(static _ => UIDataMgr.UIInviteSeat.With(0), Pck.RoomMicDown, new MicDownReq(), static test => test.Do(Pck.RoomMicUp, new MicUpReq { micOrder = Seat })),
        ["A free seat is locked"] = new(static _ => UIDataMgr.UIRoomOwnerCard.With(Seat), Pck.RoomMicLock, new MicLockReq { micOrder = Seat }),
        ["Somebody else says who may write"] = new(static _ => UIDataMgr.UIRoomMessageSetting, Pck.RoomChatSetting, new ChatPermissionSettingReq { Value = 2 }),
        ["A member has to go"] = new(static _ => UIDataMgr.UICRJoinRoom, Pck.RoomMemberRemove, new RoomMemberRemoveReq { userId = Friend }, static test => test.client.Server.Play((RoomBook book) => book.SetRole(Friend, test.room, RoomRole.Member))),
    };

    readonly TestClient client = new();
    readonly Visitor ben;
    readonly LocalServer.Room room;

    /// <summary>Nobody of the house comes into Ben's room, where the player is an admin.</summary>
    public OpenWindowTests()
    {
        ben = Wait(() => Visitor.Open(client.Server, "device of Ben"));
        room = client.Server.Play((LocalServer.Rooms rooms) => rooms.Open(ben.Id, "Ben's room", "", 1));
        TestClient.LogIn();
        client.Server.Play((RoomBook book) =>
        {
            foreach (var guest in ComputerPlayers.Everybody)
                book.SendOut(guest, room);
            book.SetRole(PlayerData.Inst.id, room, RoomRole.Admin);
        });
        Do(Pck.RoomLogin, new LogInReq { roomId = room.Id });
    }

    public void Dispose()
    {
        client.Dispose();
        ben.Dispose();
    }

    static ChatRoom.RoomData Room => RoomLogic.Inst.LogicData;

    static T Wait<T>(Func<Task<T>> ask) => Task.Run(ask).GetAwaiter().GetResult();

    void Do(Pck command, object request) => Assert.Equal((int)Enums.Code.Succ, Wait(() => ben.AskForCode(command, request)));

    public static TheoryData<string> All => [.. happenings.Keys];

    [Theory, MemberData(nameof(All))]
    public void An_open_window_tells_it(string what)
    {
        var happening = happenings[what];
        UIData? window = null;
        happening.Before?.Invoke(this);
        Door.Enter(room.Id);
        TestApp.Run(1);
        var before = Open();
        Do(happening.Command, happening.Request);
        TestClient.Settle();
        TestApp.Run(1);
        var told = Signs(window!);
        Assert.NotEqual(before, told);
        Assert.Equal(Open(), told);

        string Open()
        {
            UIManager.Inst.DestroyFlags(nameof(UIDataMgr.UIChatRoom));
            TestApp.Run(0.5);
            var opening = happening.Window(this);
            window = opening.Data;
            UIManager.Inst.ShowUIForms(opening);
            TestClient.Settle();
            TestApp.Run(1);
            return Signs(window);
        }
    }

    /// <summary>Somebody leaves, and those below him move up.</summary>
    [Theory]
    [InlineData("who gets a gift")]
    [InlineData("who is asked to a seat")]
    public void A_tap_on_a_name_chooses_nobody_who_has_just_come_to_its_place(string list)
    {
        using var cleo = Wait(() => Visitor.Open(client.Server, "device of Cleo"));
        Door.Enter(room.Id);
        Wait(() => cleo.Ask<LogInRes>(Pck.RoomLogin, new LogInReq { roomId = room.Id }));
        TestApp.Until(() => Room.UsersWithoutMe.Count == 2);
        var isForGift = list == "who gets a gift";
        if (isForGift)
        {
            UIManager.Inst.ShowUIForms(UIDataMgr.UICRGifts, null);
            Hand.Tap(UIDataMgr.UICRGifts, "receiveUserNode");
        }
        else
            UIManager.Inst.ShowUIForms(UIDataMgr.UIInviteSeat, Seat);
        TestClient.Settle();
        TestApp.Run(1);
        var row = isForGift ? Scene.FindComponent<CRGuysItem>()!.Node : Hand.Part(UIDataMgr.UIInviteSeat, "btn_invite")!;
        var place = row.LocalToWorld(row.Rect.Centre);
        var (first, second) = Room.UsersWithoutMe[0].GetUserId() == ben.Id ? (ben, cleo) : (cleo, ben);
        _ = Task.Run(() => first.Ask<LogOutRes>(Pck.RoomLogout, new LogOutReq()));
        TestApp.Until(() => Room.UsersWithoutMe.Count == 1);
        Pointer.Tap(place);
        Assert.False(IsChosen());
        TestApp.Run(1);
        Pointer.Tap(place);
        Assert.True(IsChosen());

        bool IsChosen() => isForGift ? RoomGiftLogic.Inst.LogicData.m_sendToUser?.GetUserId() == second.Id : Scene.FindComponent<InviteSeatItem>()!.IsLeaving;
    }

    /// <summary>All words and pictures of a window.</summary>
    static string Signs(UIData window) => string.Join('\n', UIManager.Inst.GetUI(window)!.Node.All().Where(static node => node.ActiveInHierarchy)
        .Select(static node => (node.GetComponent<Text>()?.Content, node.GetComponent<Image>()?.Style, node.GetComponent<Image>()?.Sprite?.Name))
        .Where(static sign => sign != default).Select(static sign => $"{sign.Content} {sign.Style} {sign.Name}"));
}
