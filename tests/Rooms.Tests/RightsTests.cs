using ChatRoom;
using Vorna.LocalServer;
using AllRooms = Vorna.LocalServer.Rooms;
using Xclient;
using static Vorna.LocalServer.RoomRole;
using Code = Enums.Code;
using Pck = Enums.Pck;
using Visitor = Vorna.LocalServer.Tests.RoomClient;

namespace Vorna.Tests;

/// <summary>One table says who may do what in a room: the server keeps to it, and the windows offer just that.</summary>
public sealed class RightsTests : IDisposable
{
    const long House = 100_001;
    const int Seat = 6, Locked = 5;

    static readonly RoomRole[] everybody = [Owner, Admin, Member, RoomRole.Visitor], whoRunsIt = [Owner, Admin];

    /// <summary>Whom each may silence, take from his seat and send out.</summary>
    static readonly Dictionary<RoomRole, RoomRole[]> people = new()
    {
        [Owner] = [Admin, Member, RoomRole.Visitor],
        [Admin] = [Member, RoomRole.Visitor],
        [Member] = [],
        [RoomRole.Visitor] = [],
    };

    /// <summary>What is done with the room, and who may do it.</summary>
    static readonly (Pck Command, object Request, RoomRole[] By)[] orders =
    [
        (Pck.RoomMicLock, new MicLockReq { micOrder = Locked }, whoRunsIt),
        (Pck.RoomMicUnlock, new MicUnLockReq { micOrder = Locked }, whoRunsIt),
        (Pck.RoomChatSetting, new ChatPermissionSettingReq(), whoRunsIt),
        (Pck.RoomRoomNotice, new ChangeRoomNoticeReq { Context = "Hello" }, whoRunsIt),
        (Pck.RoomChangeMode, new ChangeRoomModeReq { Mode = RoomModeType.ModeEightAudio }, whoRunsIt),
        (Pck.RoomMicAllow, new MicAllowAllLiveReq { Enable = true }, whoRunsIt),
        (Pck.RoomGhostMicScan, new GhostMicScanReq(), whoRunsIt),
    ];

    /// <summary>The buttons of the sheet "more", and who sees them.</summary>
    static readonly (string Button, RoomRole[] For)[] buttons =
    [
        ("btnBackground", [Owner]), ("btnUpgrade", [Owner]), ("btnSetting", [Owner]), ("btnRoomFrame", [Owner]),
        ("btnKickList", whoRunsIt), ("btnGhostDetect", whoRunsIt), ("btnMessageMute", whoRunsIt), ("btnBarrage", everybody),
    ];

    readonly TestClient client = new();

    public void Dispose() => client.Dispose();

    static T Wait<T>(Func<Task<T>> work) => Task.Run(work).GetAwaiter().GetResult();

    int Enter(Visitor who) => Wait(() => who.Ask<LogInRes>(Pck.RoomLogin, new LogInReq { roomId = House })).Code;

    static void ReadToast(string text) => TestApp.Until(() => Vorna.Engine.Scene.FindComponent<Toast>()?.GetComponentInChildren<Vorna.Engine.Text>()?.Content == text);

    [Fact]
    public void Whoever_was_sent_out_of_a_room_reads_in_the_next_one_for_how_long()
    {
        using var owner = Wait(() => Visitor.Open(client.Server, "device of Ana"));
        TestClient.LogIn();
        Enter(owner);
        client.Server.Play((AllRooms rooms) => rooms.GuestOf(owner.Id)!.Role = Owner);
        Door.Enter(House);
        Wait(() => owner.Ask<RoomUserKickRes>(Pck.RoomKick, new RoomUserKickReq { userId = PlayerData.Inst.id }));
        Hand.Tap(UIDataMgr.UIMsgBox, "btn_ok");
        Door.Enter(House + 1);
        UIHelper.JumpChatRoom(House, uiconfirm: false);
        ReadToast("You were sent out of this room for 10 minutes. Please come back later.");
    }

    [Fact]
    public void An_admin_who_wants_to_block_another_one_reads_that_he_can_not()
    {
        using var other = Wait(() => Visitor.Open(client.Server, "device of Ana"));
        TestClient.LogIn();
        Door.Enter(House);
        Enter(other);
        client.Server.Play((AllRooms rooms) => client.Server.Play((RoomBook book) =>
        {
            foreach (var guest in new[] { rooms.GuestOf(PlayerData.Inst.id)!, rooms.GuestOf(other.Id)! })
                book.SetRole(guest.Person.Id, guest.Room, guest.Role = Admin);
            rooms.Find(House)!.AdminRights = RoomRights.All;
        }));
        UIManager.Inst.ShowUIForms(UIDataMgr.UIBlacklistSearch);
        Hand.Type(UIDataMgr.UIBlacklistSearch, "inputField", $"{other.Id}");
        Hand.Tap(UIDataMgr.UIBlacklistSearch, "plate");
        Hand.Tap(UIDataMgr.UIBlacklistSearch, "btn_add");
        Hand.Tap(UIDataMgr.UIYesAndNoTips2, "btn_yes");
        ReadToast("You can't block the owner or other admins");
    }

    [Fact]
    public void Whoever_keeps_order_in_the_room_of_a_friend_is_not_led_to_buy_a_castle_of_his_own()
    {
        TestClient.LogIn();
        Door.Enter(House);
        client.Server.Play((AllRooms rooms) => rooms.GuestOf(PlayerData.Inst.id)!.Role = Admin);
        foreach (var seat in Enumerable.Range(1, 7))
            RoomMicLogic.RequestMicLock(seat);
        ReadToast(LocalizationManager.GetLocalizationData("knight_tips1"));
        Assert.False(UIManager.Inst.ExistUI(UIDataMgr.UIYesAndNoTips1));
    }

    [Fact]
    public void The_server_keeps_to_it()
    {
        using var actor = Wait(() => Visitor.Open(client.Server, "device of Ana"));
        using var target = Wait(() => Visitor.Open(client.Server, "device of Ben"));
        Enter(actor);
        Enter(target);
        (Pck Command, object Request)[] measures =
        [
            (Pck.RoomSilence, new RoomUserSilenceReq { userId = target.Id, Enable = true }), (Pck.RoomSilence, new RoomUserSilenceReq { userId = target.Id }),
            (Pck.RoomMicFofbidden, new UserMicForbiddenReq { userId = target.Id, Enable = true }), (Pck.RoomMicKick, new KickMicReq { Userid = target.Id }),
            (Pck.RoomKick, new RoomUserKickReq { userId = target.Id }),
        ];
        foreach (var (own, may) in people)
        {
            foreach (var (command, request, by) in orders)
                Expect(by.Contains(own), own, RoomRole.Visitor, command, request);
            foreach (var other in everybody)
                foreach (var (command, request) in measures)
                    Expect(may.Contains(other), own, other, command, request);
        }

        void Expect(bool may, RoomRole own, RoomRole other, Pck command, object request)
        {
            client.Server.Advance(TimeSpan.FromSeconds(1));
            client.Server.Play((AllRooms rooms) =>
            {
                rooms.GuestOf(actor.Id)!.Role = own;
                rooms.GuestOf(target.Id)!.Role = other;
                rooms.GuestOf(target.Id)!.TakeSeatQuietly(Seat);
            });
            Assert.Equal((own, other, command, may ? Code.Succ : Code.NoRights), (own, other, command, (Code)Wait(() => actor.AskForCode(command, request))));
            if (command != Pck.RoomKick || !may)
                return;
            Assert.Equal((int)Code.Kicked, Enter(target));
            var room = client.Server.Play((AllRooms rooms) => rooms.Find(House)!);
            client.Server.Play((RoomBook book) => book.Unblock(target.Id, room));
            Assert.Equal((int)Code.Succ, Enter(target));
        }
    }

    [Fact]
    public void Whoever_no_longer_runs_the_room_loses_his_buttons_also_on_open_cards_and_the_lists_that_were_for_him()
    {
        TestClient.LogIn();
        Door.Enter(House);
        var room = RoomLogic.Inst.LogicData;
        TestApp.Until(() => room.userOnlineList.Value?.Exists(static user => !user.IsMySelf()) == true);
        var other = room.userOnlineList.Value!.Find(static user => !user.IsMySelf())!;
        room.userModel.Value!.SetUserRole(RoomEnum.UserRoleEnum.Admin);
        other.SetUserRole(RoomEnum.UserRoleEnum.Guest);
        MicOperateHelper.OwnerNoneCard(Seat);
        MicOperateHelper.PlayerCard(other, PermissionHelper.KickPermission.None);
        Hand.See(UIDataMgr.UIRoomPlayerCard, "KickRoomBtn");
        UIManager.Inst.ShowUIForms(UIDataMgr.UIKickList);
        UIManager.Inst.ShowUIForms(UIDataMgr.UICRJoySetup);
        Hand.See(UIDataMgr.UICRJoySetup, "btnReset");
        room.OnRoomManagerDown(PlayerData.Inst.id);
        TestApp.Run(0.1);
        Assert.Equal((false, false), (Hand.Shows(UIDataMgr.UIRoomPlayerCard, "KickRoomBtn"), UIManager.Inst.ExistUI(UIDataMgr.UIRoomOwnerCard)));
        Assert.Equal((false, false), (UIManager.Inst.ExistUI(UIDataMgr.UIKickList), Hand.Shows(UIDataMgr.UICRJoySetup, "btnReset")));
    }

    [Fact]
    public void The_windows_offer_just_that()
    {
        TestClient.LogIn();
        UIHelper.EnterChatRoom(House);
        var room = RoomLogic.Inst.LogicData;
        TestApp.Until(() => room.roomLogined.Value && room.webRoomInfo.Value != null && UIManager.Inst.ExistUI(UIDataMgr.UIChatRoom));
        TestApp.Until(() => room.userOnlineList.Value?.Exists(static user => !user.IsMySelf()) == true);
        var other = room.userOnlineList.Value!.Find(user => !user.IsMySelf() && !user.IsInMic()) ?? room.userOnlineList.Value!.Find(user => !user.IsMySelf())!;
        foreach (var (own, may) in people)
        {
            room.userModel.Value!.SetUserRole((RoomEnum.UserRoleEnum)own);
            UIManager.Inst.ShowUIForms(UIDataMgr.UIRoomMiscEntra);
            Hand.See(UIDataMgr.UIRoomMiscEntra, "btnBarrage");
            Assert.Equal(buttons.Where(button => button.For.Contains(own)).Select(button => button.Button),
                buttons.Select(button => button.Button).Where(button => Hand.Shows(UIDataMgr.UIRoomMiscEntra, button)));
            UIManager.Inst.CloseUIForms(UIDataMgr.UIRoomMiscEntra);
            foreach (var role in everybody.Where(role => role != Owner || own != Owner))
            {
                other.SetUserRole((RoomEnum.UserRoleEnum)role);
                MicOperateHelper.PlayerCard(other, PermissionHelper.KickPermission.None);
                Hand.See(UIDataMgr.UIRoomPlayerCard, "m_playerCard");
                Assert.Equal((own, role, may.Contains(role)), (own, role, Hand.Shows(UIDataMgr.UIRoomPlayerCard, "KickRoomBtn")));
                UIManager.Inst.CloseUIForms(UIDataMgr.UIRoomPlayerCard);
                TestApp.Run(0.5);
            }
        }
        client.AssertNothingFailed();
    }
}
