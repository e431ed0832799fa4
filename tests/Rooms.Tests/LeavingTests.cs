using ChatRoom;
using Vorna.LocalServer;
using Xclient;

namespace Vorna.Tests;

/// <summary>Whoever turns away from a room is out of it, and nothing of it follows him into the next one.</summary>
public sealed class LeavingTests : IDisposable
{
    const long House = 100_001;

    readonly TestClient client = new();

    public void Dispose() => client.Dispose();

    static RoomData Room => RoomLogic.Inst.LogicData;

    [Fact]
    public void He_leaves_the_room_through_the_box_and_is_out_for_the_server_too()
    {
        TestClient.LogIn();
        Room.roomId = House;
        UIHelper.LoginChatRoom();
        TestApp.Until(() => Room.roomLogined.Value);
        UIManager.Inst.ShowUIForms(UIDataMgr.UIRoomMiniClose);
        Hand.Tap(UIDataMgr.UIRoomMiniClose, "ExitBtn");

        Assert.Equal(0, Room.roomId);
        Assert.False(UIManager.Inst.ExistUI(UIDataMgr.UIRoomMiniClose));
        Room.roomId = House;
        UIHelper.LoginChatRoom();
        TestApp.Until(() => Room.roomLogined.Value);
        client.AssertNothingFailed();
    }

    [Theory]
    [InlineData(nameof(UIDataMgr.UIAuction))]
    [InlineData(nameof(UIDataMgr.UIGuessedNumberRank))]
    [InlineData(nameof(UIDataMgr.UIStoreNew))]
    public void Whoever_is_sent_out_while_he_looks_at_another_page_still_sees_one(string page)
    {
        TestClient.LogIn();
        Door.Enter(House);
        UIManager.Inst.ShowUIForms(page switch
        {
            nameof(UIDataMgr.UIAuction) => UIDataMgr.UIAuction,
            nameof(UIDataMgr.UIGuessedNumberRank) => UIDataMgr.UIGuessedNumberRank,
            _ => UIDataMgr.UIStoreNew.With(null),
        });
        TestClient.Settle();
        UIHelper.ExitChatRoom(false, true, true, true, LeaveRoomReason.Other);
        TestApp.Run(1);
        Assert.True(UIManager.Inst.ExistUIs(UIDataMgr.UIMain, UIDataMgr.UIStoreNew), string.Join(", ", UIManager.Inst.OpenNames));
        client.AssertNothingFailed();
    }

    [Fact]
    public void Whoever_chooses_another_language_reads_first_that_he_leaves_his_small_room()
    {
        TestClient.LogIn();
        Door.Enter(House);
        UIHelper.MinifyChatRoom();
        var before = LanguageManager.Inst.Language;
        UIManager.Inst.ShowUIForms(UIDataMgr.UILanguage);
        Hand.Tap(UIDataMgr.UILanguage, "Togs/Spanish");
        Hand.Tap(UIDataMgr.UILanguage, "Confrim");
        Hand.See(UIDataMgr.UIMsgBox, "txt_content");
        Hand.Draw("leaves");
        Hand.Tap(UIDataMgr.UIMsgBox, "btn_cancel");
        TestClient.Settle();
        Assert.Equal((before, House), (LanguageManager.Inst.Language, Room.roomId));
        Hand.Tap(UIDataMgr.UILanguage, "Confrim");
        Hand.Tap(UIDataMgr.UIMsgBox, "btn_ok");
        TestClient.Settle();
        Assert.Equal((GameLanguageId.Spanish, 0L, false), (LanguageManager.Inst.Language, Room.roomId, UIManager.Inst.ExistUI(UIDataMgr.UILanguage)));
        client.AssertNothingFailed();
    }

    static void Leave() => UIHelper.ExitChatRoom(false, true, true, true, LeaveRoomReason.LeaveRoom);

    [Fact]
    public void The_next_room_opens_without_the_name_and_the_people_of_the_last_one()
    {
        Door.EnterOwnRoom();
        RoomMicLogic.RequestMicUp(PlayerData.Inst.id, 0);
        TestApp.Until(static () => RoomMicLogic.Inst.LogicData.isMeInMic.Value);
        Leave();
        UIHelper.EnterChatRoom(House);
        var screen = UIManager.Inst.GetUI(UIDataMgr.UIChatRoom)!.Node;
        Assert.False(Room.roomLogined.Value);
        Assert.All(screen.GetComponentsInChildren<SeatPlayer>(), static seat => Assert.Equal(0, seat.UserId));
        Assert.Null(Room.roomModel.Value);
        Assert.False(Room.isOwnerOrAdmin);
        TestApp.Until(static () => Room.roomLogined.Value);
        client.AssertNothingFailed();
    }

    [Fact]
    public void Whoever_is_sent_out_on_his_way_into_the_next_room_is_in_none()
    {
        TestClient.LogIn();
        Door.Enter(House);
        RoomGuest? Guest() => client.Server.Play(static (LocalServer.Rooms rooms) => rooms.GuestOf(PlayerData.Inst.id));
        client.Server.Play(static (LateAnswers late) => late.Hold($"{SocketKind.Room}"));
        client.Server.Play(static (LocalServer.Rooms rooms) =>
        {
            var guest = rooms.GuestOf(PlayerData.Inst.id)!;
            guest.Hear(new NotifyRoomUserKick { User = guest.AsTiny() });
            rooms.Leave(guest);
        });
        UIHelper.EnterChatRoom(House + 1);
        TestApp.Until(() => Guest()?.Room.Id == House + 1);
        client.Server.Play(static (LateAnswers late) => late.Release($"{SocketKind.Room}"));
        TestApp.Until(() => Guest() == null);
        TestClient.Settle();
        Assert.Equal(0, Room.roomId);
        client.AssertNothingFailed();
    }

    /// <summary>A room goes with its owner's account.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Whoever_is_in_a_room_when_it_goes_is_led_out_and_told(bool isSmall)
    {
        TestClient.LogIn();
        var owner = client.Server.Play((Accounts accounts) => accounts.Create("Ana", "", 81, 0).Id);
        Door.Enter(client.Server.Play((LocalServer.Rooms rooms) => rooms.Open(owner, "Castle", "", 1).Id));
        RoomMicLogic.RequestMicUp(PlayerData.Inst.id, 0);
        TestApp.Until(static () => RoomMicLogic.Inst.LogicData.isMeInMic.Value);
        if (isSmall)
            UIHelper.MinifyChatRoom();
        TestClient.Settle();
        client.Server.Play((LocalServer.Rooms rooms) => rooms.Close(owner));
        TestClient.Settle();
        Assert.Equal((0, false, false), (Room.roomId, UIManager.Inst.ExistUI(UIDataMgr.UIChatRoom), UIManager.Inst.ExistUI(UIDataMgr.UIRoomMinify)));
        Assert.Equal("This room doesn't exist any more", Hand.Text(UIDataMgr.UIMsgBox, "txt_content"));
        Hand.Tap(UIDataMgr.UIMsgBox, "btn_ok");
        Assert.True(UIManager.Inst.ExistUI(UIDataMgr.UIMain));

        // From the next one he goes by himself.
        Door.Enter(House);
        Leave();
        TestClient.Settle();
        Assert.NotEqual(LocalizationManager.GetLocalizationToastData("leave_room"), Vorna.Engine.Scene.FindComponent<Toast>()?.GetComponentInChildren<Vorna.Engine.Text>()?.Content);
        client.AssertNothingFailed();
    }

    [Fact]
    public void Whoever_is_sent_out_before_he_goes_to_a_friend_s_table_is_in_no_room_afterwards()
    {
        TestClient.LogIn();
        Door.Enter(House);
        // The presents of the day are known by now. If they came later, they would still open in the hall at the end.
        TestClient.Settle();
        UIManager.Inst.ShowUIForms(UIDataMgr.UIInviteGame, new GameHall.PlayerShowInfo { Idx = 2, nikeName = "Omar" });
        Hand.Tap(UIDataMgr.UIInviteGame, "m_privateButton");
        Hand.See(UIDataMgr.UISelect, "Confrim");
        Leave();
        Hand.Tap(UIDataMgr.UISelect, "Confrim");
        TestApp.Until(static () => UIManager.Inst.ExistUI(UIDataMgr.UISelectLudoPublic));
        UIManager.Inst.DestoryUIForms(UIDataMgr.UISelectLudoPublic);
        UIManager.Inst.ShowUIForms(UIDataMgr.UIMain, null);
        TestApp.Run(8);
        Assert.False(UIManager.Inst.HasOpenedPopup);
    }

    /// <summary>Whoever comes in learns what goes on, by whichever door.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void He_finds_the_red_pack_and_the_lights_of_the_room_into_which_he_comes(bool fromAnotherRoom)
    {
        TestClient.LogIn();
        Door.Enter(House);
        RoomMessageLogic.Inst.RequestChatText("/redpack 800", []);
        client.Server.Play((Purse purse) => _ = purse.Give(PlayerData.Inst.id, "lights", Reason.Welcome, new Amount(GoodsKind.RoomCards, Vorna.LocalServer.SeatLights.Card)));
        var guest = client.Server.Play((Vorna.LocalServer.Rooms rooms) => rooms.GuestOf(PlayerData.Inst.id)!);
        Assert.Equal(Enums.Code.Succ, client.Server.Play((Vorna.LocalServer.SeatLights lights) => lights.Use(guest)));
        TestApp.Until(static () => RedPackLogic.Inst.LogicData.count.Value == 1 && Room.GetNoticeLightingGameData() != null);

        if (fromAnotherRoom)
            Jump(House + 1);
        else
            Leave();
        Assert.Equal((0, null), (RedPackLogic.Inst.LogicData.count.Value, Room.GetNoticeLightingGameData()));
        if (fromAnotherRoom)
            Jump(House);
        else
            Door.Enter(House);
        TestClient.Settle();
        Assert.Equal((1, true), (RedPackLogic.Inst.LogicData.count.Value, Room.GetNoticeLightingGameData() != null));
    }

    static void Jump(long room)
    {
        UIHelper.JumpChatRoom(room, false);
        TestApp.Until(() => Room.roomId == room);
        TestClient.Settle();
    }
}
