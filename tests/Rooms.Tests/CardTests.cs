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
    const long House = 100_001;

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
    public void A_card_that_is_higher_than_the_last_one_comes_all_the_way_from_below()
    {
        MeetInOwnRoom();
        var panel = Open(PlayerData.Inst.id);
        UIManager.Inst.CloseUIForms(UIDataMgr.UIRoomPlayerCard);
        TestApp.Run(1);
        var low = panel.Size.Y;
        Open(ben.Id);
        TestApp.Run(0.001, 0.001);
        var start = panel.AnchoredPosition.Y;
        TestApp.Run(1);
        Assert.True(panel.Size.Y > low);
        Assert.InRange(panel.AnchoredPosition.Y - start, panel.Size.Y * 0.95f, panel.Size.Y);

        static Node Open(long person)
        {
            MicOperateHelper.PlayerCard(Room.GetOnlineUserModelByUid(person)!, PermissionHelper.KickPermission.None);
            return UIManager.Inst.GetUI(UIDataMgr.UIRoomPlayerCard)!.Node.Find("Panel")!;
        }
    }

    [Fact]
    public void Whoever_taps_twice_to_switch_off_a_microphone_doesnt_switch_it_on_again()
    {
        MeetInOwnRoom();
        ben.SitDown();
        TestApp.Until(() => Seats.GetUserModelByUid(ben.Id) != null);
        MicOperateHelper.PlayerCard(Room.GetOnlineUserModelByUid(ben.Id)!, PermissionHelper.KickPermission.None);
        Hand.See(UIDataMgr.UIRoomPlayerCard, "MuteMicBtn");
        Assert.False(Surprise.IsAt(Hand.Part(UIDataMgr.UIRoomPlayerCard, "MuteMicBtn")));
        Pointer.Tap(Hand.Part(UIDataMgr.UIRoomPlayerCard, "MuteMicBtn")!);
        TestApp.Until(static () => Hand.Shows(UIDataMgr.UIRoomPlayerCard, "OpenMicBtn"));
        Assert.True(Surprise.IsAt(Hand.Part(UIDataMgr.UIRoomPlayerCard, "OpenMicBtn")));
    }

    [Fact]
    public void Whoever_taps_a_head_above_just_when_another_takes_its_place_opens_no_other_card()
    {
        MeetInOwnRoom();
        TestClient.Settle();
        var first = Hand.Part(UIDataMgr.UIChatRoom, "onlineView/people")![0];
        Assert.False(Surprise.IsAt(first));
        FrameContext.Post(static () =>
        {
            Room.userList.Value!.Reverse();
            RoomViewHelper.GetRoomDataView()!.RefreshOnlineView();
        });
        TestApp.Run(0.1);
        Assert.True(Surprise.IsAt(first));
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
    public void Whoever_is_silenced_is_so_among_the_newcomers_too()
    {
        MeetInOwnRoom();
        RoomLogic.Inst.RequestRefreshUserList(UserListType.Newbie);
        TestApp.Until(() => Newcomer() != null);
        RoomLogic.RequestUserSlience(ben.Id, true);
        TestApp.Until(() => Newcomer()!.GetSlienced());

        ClientUserModel? Newcomer() => Room.newUserOnlineList.Value!.Find(user => user.GetUserId() == ben.Id);
    }

    [Fact]
    public void Whoever_joins_for_another_seat_moves_there()
    {
        TestClient.LogIn();
        client.LinkPhone();
        Door.Enter(House);
        var before = Seating.SitDown();
        client.Server.Play((AllRooms rooms) => rooms.Find(House)!.IsForAll = false);
        Seats.OnMicAllow(false);
        var free = Seating.Free;
        Pointer.Tap(UIManager.Inst.GetUI(UIDataMgr.UIChatRoom)!.Node.GetComponentsInChildren<SeatPlayer>().First(seat => seat.Mic == free).Node);
        Hand.Tap(UIDataMgr.UIMsgBox, "btn_ok");
        TestApp.Until(static () => Room.HasJoined);
        TestClient.Settle();
        Assert.NotEqual(before, Seats.GetMyUserModel()?.GetMicOrder());
        client.AssertNothingFailed();
    }

    [Fact]
    public void The_card_of_a_seat_shows_that_somebody_else_has_locked_it()
    {
        MeetInOwnRoom();
        client.Server.Play((AllRooms rooms) => rooms.GuestOf(ben.Id)!.Role = LocalServer.RoomRole.Admin);
        var free = Seating.Free;
        MicOperateHelper.OwnerNoneCard(free);
        Hand.See(UIDataMgr.UIRoomOwnerCard, "btn_lockSeat");
        Wait(() => ben.Ask<MicLockRes>(Pck.RoomMicLock, new MicLockReq { micOrder = free }));
        TestApp.Until(static () => Hand.Shows(UIDataMgr.UIRoomOwnerCard, "btn_unLockSeat"));
        Assert.True(Surprise.IsAt(Hand.Part(UIDataMgr.UIRoomOwnerCard, "btn_unLockSeat")));
        Hand.See(UIDataMgr.UIRoomOwnerCard, "btn_unLockSeat");
        Assert.False(Hand.Shows(UIDataMgr.UIRoomOwnerCard, "btn_lockSeat"));
    }

    [Fact]
    public void Whoever_stands_up_can_be_asked_to_another_seat_unless_he_is_silenced()
    {
        MeetInOwnRoom();
        ben.SitDown();
        UIManager.Inst.ShowUIForms(UIDataMgr.UIInviteSeat, Seating.Free);
        TestClient.Settle();
        Assert.False(IsListed());
        Wait(() => ben.Ask<MicDownRes>(Pck.RoomMicDown, new MicDownReq()));
        TestApp.Until(IsListed);

        RoomLogic.RequestUserSlience(ben.Id, true);
        TestClient.Settle();
        UIManager.Inst.ShowUIForms(UIDataMgr.UIInviteSeat, Seating.Free);
        TestClient.Settle();
        Assert.False(IsListed());

        bool IsListed() => UIManager.Inst.GetUI(UIDataMgr.UIInviteSeat)!.Node.GetComponentsInChildren<PlayerDataShow>().Any(row => row.PlayerId == ben.Id);
    }

    /// <summary>Those who were asked leave the list, which would take the next tap.</summary>
    [Fact]
    public void Whoever_asks_several_to_a_seat_one_after_the_other_is_heard_each_time()
    {
        MeetInOwnRoom();
        Visitor[] others = [.. Enumerable.Range(0, 3).Select(number => Wait(() => Visitor.Open(client.Server, $"device {number}")))];
        foreach (var other in others)
            Wait(() => other.Ask<LogInRes>(Pck.RoomLogin, new LogInReq { roomId = Room.roomId }));
        long[] asked = [ben.Id, .. others.Select(static other => other.Id)];
        TestApp.Until(() => asked.All(static id => Room.UsersWithoutMe.Exists(user => user.GetUserId() == id)));
        UIManager.Inst.ShowUIForms(UIDataMgr.UIInviteSeat, Seating.Free);
        TestApp.Until(() => asked.All(IsListed));
        TestApp.Run(1);
        while (Rows.FirstOrDefault(static row => !row.IsLeaving) is { } row)
        {
            var button = row.Node.FindBelow("btn_invite")!;
            Pointer.Tap(button.LocalToWorld(button.Rect.Centre));
            Assert.True(row.IsLeaving);
            TestApp.Run(1.5f);
        }
        // Somebody else may have come meanwhile.
        TestApp.Run(4);
        Assert.DoesNotContain(asked, IsListed);
        foreach (var other in others)
            other.Dispose();

        static bool IsListed(long id) => Rows.Any(row => row.Node.GetComponentInChildren<PlayerDataShow>()!.PlayerId == id);
    }

    [Fact]
    public void Whoever_could_not_be_called_to_a_seat_stays_in_the_list_and_can_be_called_again()
    {
        MeetInOwnRoom();
        var me = PlayerData.Inst.id;
        Wait(() => ben.Hall.Post(VornaSwagger.VornaSwaggerProtocal.BlockPlayer, new() { ["playerId"] = me, ["isBlocked"] = true }));
        UIManager.Inst.ShowUIForms(UIDataMgr.UIInviteSeat, Seating.Free);
        TestApp.Until(() => RowOfBen() != null);
        TestApp.Run(1);
        var button = RowOfBen()!.Node.FindBelow("btn_invite")!;
        Pointer.Tap(button.LocalToWorld(button.Rect.Centre));
        Assert.True(RowOfBen()!.IsLeaving);
        TestApp.Until(() => RowOfBen() is { IsLeaving: false } row && row.Node.FindBelow("btn_invite")!.ActiveSelf);

        InviteSeatItem? RowOfBen() => Rows.FirstOrDefault(row => row.Node.GetComponentInChildren<PlayerDataShow>()!.PlayerId == ben.Id);
    }

    static IEnumerable<InviteSeatItem> Rows => UIManager.Inst.GetUI(UIDataMgr.UIInviteSeat)!.Node.GetComponentsInChildren<InviteSeatItem>();

    [Fact]
    public void Whoever_taps_somebody_who_just_stands_up_doesnt_sit_down_in_his_place()
    {
        TestClient.LogIn();
        MeetInHouse(LocalServer.RoomRole.Visitor);
        ben.SitDown();
        TestApp.Until(() => Seats.GetUserModelByUid(ben.Id) != null);
        TestApp.Run(1);
        var seat = UIManager.Inst.GetUI(UIDataMgr.UIChatRoom)!.Node.GetComponentsInChildren<SeatPlayer>().First(seat => seat.UserId == ben.Id).Node;
        _ = Task.Run(() => ben.Ask<MicDownRes>(Pck.RoomMicDown, new MicDownReq()));
        TestApp.Until(() => Seats.GetUserModelByUid(ben.Id) == null);
        Pointer.Tap(seat.LocalToWorld(seat.Rect.Centre));
        TestClient.Settle();
        Assert.False(Seats.isMeInMic.Value);
        TestApp.Run(1);
        Pointer.Tap(seat.LocalToWorld(seat.Rect.Centre));
        TestApp.Until(static () => Seats.isMeInMic.Value);
    }

    [Fact]
    public void Whoever_is_called_to_a_seat_that_is_taken_by_then_gets_another_one()
    {
        TestClient.LogIn();
        MeetInHouse(LocalServer.RoomRole.Owner);
        var seat = Seating.Free;
        Wait(() => ben.Ask<InviteMicRes>(Pck.RoomMicInvite, new InviteMicReq { Invitee = PlayerData.Inst.id, micOrder = seat }));
        Hand.See(UIDataMgr.UIMsgBox, "btn_ok");
        Wait(() => ben.Ask<MicUpRes>(Pck.RoomMicUp, new MicUpReq { micOrder = seat }));
        TestApp.Until(() => Seats.GetUserModelByMic(seat) != null);
        Hand.Tap(UIDataMgr.UIMsgBox, "btn_ok");
        TestApp.Until(static () => Seats.isMeInMic.Value);
    }

    [Fact]
    public void Whoever_is_just_asked_something_else_is_called_to_a_seat_once_he_has_answered()
    {
        TestClient.LogIn();
        MeetInHouse(LocalServer.RoomRole.Owner);
        var hasAnswered = false;
        UIHelper.ShowUINormalSelect("cr_unfollowtip", () => hasAnswered = true, null, MsgValueFrom.Toast);
        Wait(() => ben.Ask<InviteMicRes>(Pck.RoomMicInvite, new InviteMicReq { Invitee = PlayerData.Inst.id, micOrder = -1 }));
        TestClient.Settle();
        Hand.Tap(UIDataMgr.UIMsgBox, "btn_ok");
        Assert.True(hasAnswered);
        TestApp.Until(static () => UIManager.Inst.ExistUI(UIDataMgr.UIMsgBox));
        Hand.Tap(UIDataMgr.UIMsgBox, "btn_ok");
        TestApp.Until(static () => Seats.isMeInMic.Value);
    }

    [Fact]
    public void Whoever_is_sent_out_while_he_is_called_to_a_seat_only_reads_that()
    {
        TestClient.LogIn();
        MeetInHouse(LocalServer.RoomRole.Owner);
        Wait(() => ben.Ask<InviteMicRes>(Pck.RoomMicInvite, new InviteMicReq { Invitee = PlayerData.Inst.id, micOrder = -1 }));
        Hand.See(UIDataMgr.UIMsgBox, "btn_cancel");
        Wait(() => ben.Ask<RoomUserKickRes>(Pck.RoomKick, new RoomUserKickReq { userId = PlayerData.Inst.id }));
        TestApp.Until(static () => Hand.Shows(UIDataMgr.UIMsgBox, "btn_ok") && !Hand.Shows(UIDataMgr.UIMsgBox, "btn_cancel"));
        Hand.Tap(UIDataMgr.UIMsgBox, "btn_ok");
        TestApp.Run(1);
        Assert.False(UIManager.Inst.ExistUI(UIDataMgr.UIMsgBox));
    }

    /// <summary>Both sides have the same rule, so nobody drags in vain.</summary>
    [Theory]
    [InlineData(LocalServer.RoomRole.Admin, true)]
    [InlineData(LocalServer.RoomRole.Owner, false)]
    public void An_admin_can_move_another_one_but_not_the_owner(LocalServer.RoomRole other, bool isMoved)
    {
        TestClient.LogIn();
        MeetInHouse(other);
        client.Server.Play((AllRooms rooms) => rooms.GuestOf(PlayerData.Inst.id)!.Role = LocalServer.RoomRole.Admin);
        Room.userModel.Value!.SetUserRole(RoomEnum.UserRoleEnum.Admin);
        TestApp.Until(static () => Room.IsMicSwapOpen);
        var (from, to) = (ben.SitDown(), Seating.Free);
        Assert.Equal(isMoved, Seats.CanMicDragStart(Seats.GetCurRoomMicType(), from));
        Seats.RequestReplaceMicIdx(from, to);
        TestClient.Settle();
        Assert.Equal(isMoved ? to : from, Seats.GetUserModelByUid(ben.Id)?.GetMicOrder());
    }

    /// <param name="role">What Ben is there.</param>
    void MeetInHouse(LocalServer.RoomRole role)
    {
        Door.Enter(House);
        Wait(() => ben.Ask<LogInRes>(Pck.RoomLogin, new LogInReq { roomId = House }));
        client.Server.Play((AllRooms rooms) => rooms.GuestOf(ben.Id)!.Role = role);
    }

    /// <summary>The list of people comes anew after each gift.</summary>
    [Fact]
    public void A_card_shows_what_somebody_else_does_with_its_person()
    {
        using var ana = Wait(() => Visitor.Open(client.Server, "device of Ana"));
        MeetInOwnRoom();
        Wait(() => ana.Ask<LogInRes>(Pck.RoomLogin, new LogInReq { roomId = Room.roomId }));
        client.Server.Play((AllRooms rooms) => rooms.GuestOf(ana.Id)!.Role = LocalServer.RoomRole.Admin);
        MicOperateHelper.PlayerCard(Room.GetOnlineUserModelByUid(ben.Id)!, PermissionHelper.KickPermission.None);
        Hand.See(UIDataMgr.UIRoomPlayerCard, "BanChatBtn");
        RoomLogic.Inst.RequestRefreshUserList(UserListType.Default);
        TestClient.Settle();
        Wait(() => ana.Ask<RoomUserSilenceRes>(Pck.RoomSilence, new RoomUserSilenceReq { userId = ben.Id, Enable = true }));
        Hand.See(UIDataMgr.UIRoomPlayerCard, "UnBanChatBtn");
    }

    [Fact]
    public void Whoever_switches_his_camera_on_can_be_hidden_from_his_open_card()
    {
        MeetInOwnRoom();
        RoomLogic.RequestChangeRoomMode(RoomModeType.ModeSixVideo);
        TestApp.Until(RoomLogic.IsVideoMode);
        ben.SitDown();
        MicOperateHelper.PlayerCard(Room.GetOnlineUserModelByUid(ben.Id)!, PermissionHelper.KickPermission.None);
        Hand.See(UIDataMgr.UIRoomPlayerCard, "KickSeatBtn");
        Wait(() => ben.Ask<ChangeMicVideoRes>(Pck.RoomMicVideoChange, new ChangeMicVideoReq { Video = true }));
        Hand.See(UIDataMgr.UIRoomPlayerCard, "m_setForceViedoOn");
    }

    [Fact]
    public void Whoever_chooses_a_phrase_while_he_is_called_to_a_seat_can_say_yes_with_one_tap()
    {
        TestClient.LogIn();
        MeetInHouse(LocalServer.RoomRole.Owner);
        Hand.Tap(UIDataMgr.UIChatRoom, "faces");
        Hand.See(UIDataMgr.UIQuickChat, "phrases");
        Wait(() => ben.Ask<InviteMicRes>(Pck.RoomMicInvite, new InviteMicReq { Invitee = PlayerData.Inst.id, micOrder = -1 }));
        Hand.Tap(UIDataMgr.UIMsgBox, "btn_ok");
        TestApp.Until(static () => Seats.isMeInMic.Value);
    }

    /// <summary>The owner keeps it to himself to lock seats, but his admins can call people to locked ones, and sit there too.</summary>
    [Theory]
    [InlineData(false, "btn_seat")]
    [InlineData(true, "btn_switchSeat")]
    public void An_admin_sits_on_a_locked_seat_whose_card_offers_it(bool isSeated, string way)
    {
        TestClient.LogIn();
        MeetInHouse(LocalServer.RoomRole.Owner);
        if (isSeated)
            Seating.SitDown();
        var seat = Seating.Free;
        Wait(() => ben.Ask<MicLockRes>(Pck.RoomMicLock, new MicLockReq { micOrder = seat }));
        client.Server.Play((AllRooms rooms) =>
        {
            rooms.Find(House)!.AdminRights = LocalServer.RoomRights.None;
            rooms.GuestOf(PlayerData.Inst.id)!.Role = LocalServer.RoomRole.Admin;
        });
        Room.userModel.Value!.SetUserRole(RoomEnum.UserRoleEnum.Admin);
        Room.adminMicManage.Value = false;
        MicOperateHelper.OwnerNoneCard(seat);
        Hand.Tap(UIDataMgr.UIRoomOwnerCard, way);
        TestApp.Until(() => Seats.GetMyUserModel()?.GetMicOrder() == seat);
    }

    [Fact]
    public void Whoever_has_come_far_in_the_club_has_its_sign_on_his_card()
    {
        MeetInOwnRoom();
        var known = Room.GetOnlineUserModelByUid(ben.Id)!;
        foreach (var (level, isShown) in ((int, bool)[])[(9, false), (10, true)])
        {
            known.memberLevel = level;
            MicOperateHelper.PlayerCard(known, PermissionHelper.KickPermission.None);
            Hand.See(UIDataMgr.UIRoomPlayerCard, "club");
            Assert.Equal(isShown, Hand.Shows(UIDataMgr.UIRoomPlayerCard, "clubDecorate"));
        }
    }

    [Fact]
    public void Whoever_becomes_a_VIP_is_one_on_his_open_card_too()
    {
        TestClient.LogIn();
        Door.Enter(House);
        MicOperateHelper.PlayerCard(Room.userModel.Value!, PermissionHelper.KickPermission.None);
        Hand.See(UIDataMgr.UIRoomPlayerCard, "btn_becomeVip");
        var vip = new LocalServer.Amount(GoodsKind.Vip, 3, For: TimeSpan.FromHours(1));
        Assert.True(client.Server.Play((LocalServer.Purse purse) => purse.Give(PlayerData.Inst.id, "bought", LocalServer.Reason.Bought, vip)));
        PlazaHttpRequest.Inst.SendStoreAccountVipInfo();
        Hand.See(UIDataMgr.UIRoomPlayerCard, "btn_myVip");
    }

    /// <summary>Whoever gives up his seat can be sent out by fewer people, whatever else changes about him.</summary>
    [Fact]
    public void Whoever_becomes_a_friend_is_one_on_his_open_card_too()
    {
        MeetInOwnRoom();
        MicOperateHelper.PlayerCard(Room.GetOnlineUserModelByUid(ben.Id)!, PermissionHelper.KickPermission.None);
        Hand.See(UIDataMgr.UIRoomPlayerCard, "m_addFriendsBtn");
        client.Server.Play((LocalServer.Friendships friendships) => friendships.Join(ben.Id, PlayerData.Inst.id));
        Hand.See(UIDataMgr.UIRoomPlayerCard, "btnChat");
        Assert.False(Hand.Shows(UIDataMgr.UIRoomPlayerCard, "m_addFriendsBtn"));
    }

    [Fact]
    public void An_open_card_follows_its_person_from_his_seat_and_in_what_he_wears()
    {
        TestClient.LogIn();
        MeetInHouse(LocalServer.RoomRole.Visitor);
        client.Server.Play((AllRooms rooms) => rooms.GuestOf(PlayerData.Inst.id)!.Role = LocalServer.RoomRole.Admin);
        Room.userModel.Value!.SetUserRole(RoomEnum.UserRoleEnum.Admin);
        ben.SitDown();
        var known = Room.GetOnlineUserModelByUid(ben.Id)!;
        known.memberLevel = 10;
        MicOperateHelper.PlayerCard(known, PermissionHelper.KickPermission.None);
        Hand.See(UIDataMgr.UIRoomPlayerCard, "KickSeatBtn");
        Assert.Equal((false, true), (IsLocked(), Hand.Shows(UIDataMgr.UIRoomPlayerCard, "clubDecorate")));
        Wait(() => ben.Ask<MicDownRes>(Pck.RoomMicDown, new MicDownReq()));
        TestApp.Until(IsLocked);

        Room.UpdateSkin(ben.Id, new UserSkinInfo { cardDecoration = 1 }, null);
        TestApp.Run(0.1);
        Assert.Equal((true, false), (IsLocked(), Hand.Shows(UIDataMgr.UIRoomPlayerCard, "clubDecorate")));

        static bool IsLocked() => Hand.Part(UIDataMgr.UIRoomPlayerCard, "KickRoomBtn/icon")?.GetComponent<Image>()!.Sprite == Pictures.Load("Textures/Icons/lock-simple-fill");
    }

    [Fact]
    public void An_admin_who_may_not_speak_does_not_get_a_seat_by_opening_a_locked_one()
    {
        MeetInOwnRoom();
        client.Server.Play((AllRooms rooms) => rooms.GuestOf(ben.Id)!.Role = LocalServer.RoomRole.Admin);
        var seat = Seating.Free;
        RoomMicLogic.RequestMicLock(seat);
        RoomLogic.RequestUserSlience(ben.Id, true);
        TestClient.Settle();
        Assert.Equal((int)Enums.Code.Silenced, Wait(() => ben.AskForCode(Pck.RoomMicUnlockUp, new MicUnlockAndUpReq { micOrder = seat })));
    }
}
