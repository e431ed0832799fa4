using ChatRoom;
using Vorna.Engine;
using Xclient;
using Code = Enums.Code;
using Pck = Enums.Pck;
using Visitor = Vorna.LocalServer.Tests.RoomClient;

namespace Vorna.Tests;

/// <summary>What the owner of a room does to keep it in order, in the windows for it, and what a visitor meets then.</summary>
public sealed class OrderTests : IDisposable
{
    readonly TestClient client = new(isNew: true);
    readonly Visitor ben;
    readonly long own;

    public OrderTests()
    {
        ben = Wait(() => Visitor.Open(client.Server, "device of Ben"));
        TestClient.LogInAfterFirstGame();
        foreach (var earlier in (TutorialEnum[])[TutorialEnum.RoomMessageChannel, TutorialEnum.SendGift, TutorialEnum.ChatInputText])
            TestClient.Learn(earlier);
        var opened = 0L;
        RoomApi.RoomCreate(new Web.ReqCreateRoom { Name = "Mine" }).Then(reply => opened = reply.Room.RoomId);
        TestApp.Until(() => opened != 0);
        own = opened;
        UIHelper.EnterChatRoom(own);
        TestApp.Until(() => Room.roomLogined.Value && Room.webRoomInfo.Value != null && UIManager.Inst.ExistUI(UIDataMgr.UIChatRoom));
        Wait(() => ben.Ask<LogInRes>(Pck.RoomLogin, new LogInReq { roomId = own }));
    }

    public void Dispose()
    {
        ben.Dispose();
        client.Dispose();
    }

    static RoomData Room => RoomLogic.Inst.LogicData;
    static List<RoomMessage> Lines => RoomMessageLogic.Inst.LogicData.roomMessages;

    static T Wait<T>(Func<Task<T>> work)
    {
        var task = Task.Run(work);
        TestApp.Until(() => task.IsCompleted);
        return task.GetAwaiter().GetResult();
    }

    SayTextRes Say(string text) => Wait(() => ben.Ask<SayTextRes>(Pck.RoomSayText, new SayTextReq { Text = text }));

    [Fact]
    public void He_says_who_may_write_and_it_lasts()
    {
        Hand.Tap(UIDataMgr.UIChatRoom, "tools");
        Hand.Tap(UIDataMgr.UIRoomMiscEntra, "btnMessageMute");
        Hand.Tap(UIDataMgr.UIRoomMessageSetting, "btn_Member");
        TestApp.Until(() => !UIManager.Inst.ExistUI(UIDataMgr.UIRoomMessageSetting));
        Assert.Equal(Code.ChatOnlyMember, (Code)Say("hello").Code);
        RoomLogic.Inst.RequestRoomInfo(own);
        TestApp.Run(1);
        Assert.Equal(2, Room.webRoomInfo.Value!.ChatLimitLevel);
        client.AssertNothingFailed();
    }

    [Fact]
    public void Whoever_is_called_to_a_seat_may_take_it_also_when_it_is_locked_and_only_members_sit()
    {
        const int seat = 5;
        client.Server.Play((LocalServer.Rooms rooms) => rooms.Find(own)!.IsForAll = false);
        RoomMicLogic.RequestMicLock(seat);
        TestApp.Until(() => RoomMicLogic.Inst.LogicData.IsMicLocked(seat));
        Assert.Equal(Code.MicOnlyMember, SitDown(0));
        Assert.Equal(Code.MicLocked, SitDown(seat));
        RoomMicLogic.RequestInviteMic(ben.Id, seat);
        Wait(() => ben.Next<NoticeInviteMicUp>(Pck.RoomNoticMicInvite));
        Assert.Equal(Code.Succ, SitDown(seat));
        TestApp.Until(() => RoomMicLogic.Inst.LogicData.GetUserModelByMic(seat)?.GetUserId() == ben.Id && !RoomMicLogic.Inst.LogicData.IsMicLocked(seat));
        client.AssertNothingFailed();

        Code SitDown(int place) => (Code)Wait(() => ben.Ask<MicUpRes>(Pck.RoomMicUp, new MicUpReq { operatorId = PlayerData.Inst.id, micOrder = place })).Code;
    }

    [Fact]
    public void A_line_that_bothers_him_goes_when_it_is_held()
    {
        Say("cheap coins here");
        TestApp.Until(() => Lines.Exists(message => message.msg is NotifySayText));
        TestApp.Run(1);
        var line = UIManager.Inst.GetUI(UIDataMgr.UIChatRoom)!.Node.GetComponentsInChildren<RoomMessageItem>().First(item => item.Message?.msg is NotifySayText);
        var held = line.Message!;
        Pointer.Down(line.Node.LocalToWorld(line.Node.Rect.Centre));
        // The talk goes on, and another line takes the place under the finger.
        line.Show(new RoomMessage(-1, RoomEnum.ChatType.Text, new NotifySayText { User = new UserTinyModel { Userid = 7, Name = "Ann" }, Text = "Good evening" }));
        TestApp.Run(0.6);
        Pointer.Up(line.Node.LocalToWorld(line.Node.Rect.Centre));
        // He has called the menu himself, and can choose at once.
        var delete = Hand.Part(UIDataMgr.UIRoomMessageHandler, "btn_delete")!;
        Pointer.Tap(delete.LocalToWorld(delete.Rect.Centre));
        TestApp.Until(() => !Lines.Contains(held));
        client.AssertNothingFailed();
    }

    [Fact]
    public void Whoever_runs_the_room_can_move_onto_a_seat_that_is_locked()
    {
        const int seat = 5;
        Seating.SitDown();
        RoomMicLogic.RequestMicLock(seat);
        TestApp.Until(static () => RoomMicLogic.Inst.LogicData.IsMicLocked(seat));
        RoomMicLogic.RequestChangeMicOrder(seat);
        TestApp.Until(static () => RoomMicLogic.Inst.LogicData.GetMyUserModel()?.GetMicOrder() == seat && !RoomMicLogic.Inst.LogicData.IsMicLocked(seat));
    }

    [Fact]
    public void Words_fly_for_a_card_and_others_send_them_on()
    {
        UIManager.Inst.ShowUIForms(UIDataMgr.UIBarrageSetting);
        Hand.Tap(UIDataMgr.UIBarrageSetting, "write");
        Hand.Type(UIDataMgr.UISendBarrage, "m_inputTxt", "Happy birthday, dear Ben");
        TestApp.Until(() => UIManager.Inst.GetUI(UIDataMgr.UISendBarrage)!.Node.FindBelow("btnSend")!.GetComponent<Button>()!.Interactable);
        Hand.Tap(UIDataMgr.UISendBarrage, "btnSend");
        var flown = Wait(() => ben.Next<NotifyShotBarrage>(Pck.RoomNotifyBarrage)).Barrage;
        Assert.Equal("Happy birthday, dear Ben", flown.Message);
        TestApp.Until(() => Screen.GetComponentInChildren<RoomMessageBarrageItem>()?.Barrage?.Id == flown.Id);
        flown.Sender.Name = "Captain Eleonora";
        var plate = Screen.GetComponentInChildren<RoomMessageBarrageItem>()!;
        // Whoever taps what lay there doesn't say the same before everybody.
        Assert.True(Surprise.IsAt(plate.Node));
        plate.RefreshMessage(flown);
        Assert.Equal(flown.Sender.Name, plate.Node.FindBelow("m_msg")!.GetComponent<Text>()!.Content);
        Assert.Equal(2, client.Server.Play((Vorna.LocalServer.Purse purse) => purse.CountOf(PlayerData.Inst.id, GoodsKind.FlyingMessages)));

        // Whoever has used them up reads how more of them come.
        Assert.Equal(LocalServer.Payment.Done, client.Server.Play((LocalServer.Purse purse) => purse.Take(PlayerData.Inst.id, LocalServer.Reason.RoomGift, new LocalServer.Amount(GoodsKind.FlyingMessages, Count: 2))));
        UIManager.Inst.ShowUIForms(UIDataMgr.UISendBarrage);
        TestApp.Until(static () => Hand.Text(UIDataMgr.UISendBarrage, "note") == LocalizationManager.GetLocalizationData("flying_none"));
        UIManager.Inst.CloseUIForms(UIDataMgr.UISendBarrage);

        Assert.Equal(Code.Succ, (Code)Wait(() => ben.Ask<FollowBarrageRes>(Pck.RoomBarrageFollow, new FollowBarrageReq { Id = flown.Id, Message = "something else" })).Code);
        TestApp.Until(() => Echo() != null);
        // Whoever taps a line below them means that.
        Assert.DoesNotContain(Echo()!.Parent!, Pointer.Under(Echo()!.LocalToWorld(Echo()!.Rect.Centre)));
        client.AssertNothingFailed();

        Node? Echo() => Screen.FindBelow("barrages")!.GetComponentsInChildren<Text>().FirstOrDefault(text => text.Node.Name == "text" && text.Content == flown.Message)?.Node;
    }

    void LetFly(string words)
    {
        var card = new Web.ReqBackpackGoodsUse { GoodsType = LocalServer.FlyingWords.CardType, GoodsId = 1, Num = 1, RoomId = own, Extra = new Web.GoodsUseExtra { Msg = words } };
        Assert.Equal(1, client.Server.Play((LocalServer.FlyingWords flying) => flying.Use(ben.Id, card)).Succ);
    }

    [Fact]
    public void Long_words_fly_as_they_were_written_and_can_be_sent_on()
    {
        const string Words = "We <3 this room, and we wish everybody in it a happy evening";
        LetFly(Words);
        TestApp.Until(() => Screen.GetComponentInChildren<RoomMessageBarrageItem>() != null);
        TestApp.Run(0.5);
        var flying = Screen.GetComponentInChildren<RoomMessageBarrageItem>()!.Node;
        Assert.Equal(Words, flying.FindBelow("m_text")!.GetComponent<Text>()!.Content);
        var button = flying.FindBelow("m_btnAddBarrage")!;
        Assert.True(Scene.Current.Root.Rect.Contains(button.LocalToWorld(button.Rect.Max)));
        // What can be tapped above them covers no word.
        foreach (var sign in (string[])["activities", "welcome"])
            Assert.True(Top(Screen.GetComponentInChildren<RoomMessageBarrageItem>()!.Node) < Screen.FindBelow(sign)!.WorldCorners()[0].Y);

        static float Top(Node node) => node.WorldCorners()[1].Y;
    }

    [Fact]
    public void What_flew_while_he_was_in_the_shop_does_not_fly_when_he_is_back()
    {
        UIManager.Inst.ShowUIForms(UIDataMgr.UIStoreNew, new PelmarStore.StoreParam());
        TestApp.Run(1);
        LetFly("Happy birthday, dear Ana");
        TestClient.Settle();
        Hand.Tap(UIDataMgr.UIStoreNew, "Close");
        TestApp.Until(() => Screen.ActiveInHierarchy);
        TestApp.Run(1);
        Assert.Null(Screen.GetComponentInChildren<RoomMessageBarrageItem>());
        client.AssertNothingFailed();
    }

    [Fact]
    public void Whoever_has_let_words_fly_reads_for_how_long_he_still_has_to_wait()
    {
        Write();
        var send = Hand.Part(UIDataMgr.UISendBarrage, "btnSend")!;
        Pointer.Tap(send);
        var sent = Clock.RealTime;
        TestApp.Until(static () => !UIManager.Inst.ExistUI(UIDataMgr.UISendBarrage));
        // The sheet still goes down, and what is done doesn't shine again.
        Assert.False(send.GetComponent<Button>()!.Interactable);
        Write();
        TestApp.Run(sent + 5.5 - Clock.RealTime);
        Pointer.Tap(Hand.Part(UIDataMgr.UISendBarrage, "btnSend")!);
        TestApp.Until(static () => Vorna.Engine.Scene.FindComponent<Toast>()?.GetComponentInChildren<Text>()?.Content == "Wait 4 more seconds");

        static void Write()
        {
            UIManager.Inst.ShowUIForms(UIDataMgr.UISendBarrage);
            Hand.Type(UIDataMgr.UISendBarrage, "m_inputTxt", "Happy birthday, dear Ben");
            TestApp.Until(static () => Hand.Part(UIDataMgr.UISendBarrage, "btnSend")!.GetComponent<Button>()!.CanUse);
        }
    }

    [Fact]
    public void The_card_of_a_free_seat_goes_when_somebody_sits_down_there()
    {
        UIManager.Inst.ShowUIForms(UIDataMgr.UIRoomOwnerCard, 6);
        TestApp.Run(0.5);
        Wait(() => ben.Ask<MicUpRes>(Pck.RoomMicUp, new MicUpReq { micOrder = 6 }));
        TestApp.Until(static () => !UIManager.Inst.ExistUI(UIDataMgr.UIRoomOwnerCard));
    }

    [Fact]
    public void He_invites_somebody_to_a_seat_who_then_leaves_the_list()
    {
        UIManager.Inst.ShowUIForms(UIDataMgr.UIRoomOwnerCard, 6);
        Hand.Tap(UIDataMgr.UIRoomOwnerCard, "btn_inviteSeat");
        TestApp.Until(() => Row()?.PlayerId == ben.Id);
        Hand.Tap(UIDataMgr.UIInviteSeat, "btn_invite");
        var call = Wait(() => ben.Next<NoticeInviteMicUp>(Pck.RoomNoticMicInvite));
        Assert.Equal((PlayerData.Inst.id, 6), ((int)call.User.Userid, call.micOrder));
        TestApp.Until(() => Row()?.PlayerId != ben.Id);
        client.AssertNothingFailed();

        static PlayerDataShow? Row() => UIManager.Inst.GetUI(UIDataMgr.UIInviteSeat)?.Node.GetComponentsInChildren<PlayerDataShow>().FirstOrDefault();
    }

    [Fact]
    public void Everybody_hears_that_words_no_longer_fly()
    {
        RoomLogic.Inst.RequestBarrageSetting(1, false);
        var change = Wait(() => ben.Next<NotifyRoomInfoChange>(Pck.RoomNoticeRoominfo));
        Assert.Equal((RoomInfoType.InfoBarrage, 1), (change.Types.Single(), change.Barrage));
        client.AssertNothingFailed();
    }

    [Fact]
    public void A_dice_that_somebody_rolls_is_read_by_all()
    {
        Hand.Tap(UIDataMgr.UIChatRoom, "games");
        Hand.Tap(UIDataMgr.UICRJoyCenter, "btnRoll");
        var rolled = Wait(() => ben.Next<NotifyRecCenter>(Pck.RoomNoticeRecCenter));
        Assert.InRange(rolled.Value, 1, 6);
        TestApp.Until(() => !UIManager.Inst.ExistUI(UIDataMgr.UICRJoyCenter) && Lines.Exists(line => line.msg is ClientJoyModel joy && joy.Value == rolled.Value));
        client.AssertNothingFailed();
    }

    [Fact]
    public void A_game_that_he_closes_is_closed_for_everybody()
    {
        Hand.Tap(UIDataMgr.UIChatRoom, "games");
        Hand.Tap(UIDataMgr.UICRJoyCenter, "btnSetting");
        TestApp.Until(static () => Hand.Part(UIDataMgr.UICRJoySetup, "btnRoll/Toggle")?.GetComponent<Toggle>()!.IsOn == true);
        Hand.Tap(UIDataMgr.UICRJoySetup, "btnRoll/Toggle");
        TestApp.Until(static () => Hand.Part(UIDataMgr.UICRJoySetup, "btnRoll/Toggle")?.GetComponent<Toggle>()!.IsOn == false);
        Assert.Equal(Code.RecCenterGameUnopened, (Code)Wait(() => ben.Ask<RecCenterRollRes>(Pck.RoomRecCenterRoll, new RecCenterRollReq())).Code);
        Assert.Equal(Code.Succ, (Code)Wait(() => ben.Ask<RecCenterLuckyNumberRes>(Pck.RoomRecCenterLuckyNumber, new RecCenterRollReq())).Code);
        Assert.Equal(LocalizationManager.GetLocalizationToastData("roll_toggle_0"), Scene.FindComponent<Toast>()?.GetComponentInChildren<Text>()?.Content);
        Hand.Tap(UIDataMgr.UICRJoySetup, "Close");
        Hand.See(UIDataMgr.UICRJoyCenter, "btnLucky");
        client.AssertNothingFailed();
    }

    [Fact]
    public void The_answer_to_his_words_does_not_close_the_games_that_he_has_opened_meanwhile()
    {
        RoomMessageLogic.Inst.RequestChatText("Who plays?", []);
        UIManager.Inst.ShowUIForms(UIDataMgr.UICRJoyCenter);
        TestClient.Settle();
        Assert.True(UIManager.Inst.ExistUI(UIDataMgr.UICRJoyCenter));
    }

    [Fact]
    public void He_is_shown_once_that_people_can_be_taken_to_other_seats()
    {
        TimeHelper.SyncServerTime(TimeHelper.ServerMilliseconds + (long)TimeSpan.FromDays(2).TotalMilliseconds);
        TestApp.Until(static () => Room.IsMicSwapOpen);
        Wait(() => ben.Ask<MicUpRes>(Pck.RoomMicUp, new MicUpReq { micOrder = 3 }));
        TestApp.Until(static () => RoomMicLogic.Inst.LogicData.GetUserModelByMic(3) != null);
        RoomMicLogic.RequestMicUp(0, 1);
        foreach (var step in (string[])["902", "903", "904"])
        {
            TestApp.Until(() => Hand.Text(UIDataMgr.UITutorial, "txtContent") == LocalizationManager.GetTutorialsString(step));
            Assert.True(Hand.Shows(UIDataMgr.UIChatRoom, "goFake1"));
            Hand.Tap(UIDataMgr.UITutorial, "mask");
        }
        TestApp.Until(static () => !UIManager.Inst.ExistUI(UIDataMgr.UITutorial) && TutorialController.Inst.IsTutorialFinish(TutorialEnum.ChatEightDrag));
        client.AssertNothingFailed();
    }

    static Node Screen => UIManager.Inst.GetUI(UIDataMgr.UIChatRoom)!.Node;

    [Fact]
    public void Whoever_is_put_on_the_list_while_he_is_there_has_to_go()
    {
        RoomLogic.Inst.RequestBlacklistAdd(ben.Id, null);
        Assert.Equal(PlayerData.Inst.id, Wait(() => ben.Next<NotifyRoomUserKick>(Pck.RoomNoticeKick)).opUser.Userid);
        TestApp.Until(() => Room.GetOnlineUserModelByUid(ben.Id) == null);
        var refusal = Wait(() => ben.Ask<LogInRes>(Pck.RoomLogin, new LogInReq { roomId = own }));
        Assert.Equal((Code.RoomBacklistBan, own), ((Code)refusal.Code, refusal.Room.Roomid));
        client.AssertNothingFailed();
    }

    [Fact]
    public void Whom_he_sends_out_stands_in_the_list_with_the_time_from_which_he_may_come_back()
    {
        TestApp.Until(() => Room.GetOnlineUserModelByUid(ben.Id) != null);
        MicOperateHelper.PlayerCard(Room.GetOnlineUserModelByUid(ben.Id)!, PermissionHelper.KickPermission.None);
        TestApp.Until(static () => Hand.Shows(UIDataMgr.UIRoomPlayerCard, "KickRoomBtn"));
        Hand.Tap(UIDataMgr.UIRoomPlayerCard, "KickRoomBtn");
        Hand.See(UIDataMgr.UIYesAndNoTips2, "Panel");
        Assert.Contains($"{SentOut.Minutes}", Words(UIDataMgr.UIYesAndNoTips2));
        Hand.Tap(UIDataMgr.UIYesAndNoTips2, "btn_yes");
        Wait(() => ben.Next<NotifyRoomUserKick>(Pck.RoomNoticeKick));
        UIManager.Inst.ShowUIForms(UIDataMgr.UIKickList);
        TestApp.Until(static () => Room.kickRecs is [var kick] && Words(UIDataMgr.UIKickList).Contains(TimeHelper.OwnDateTime(kick.KickedTs + SentOut.Minutes * 60, "HH:mm")));
        Hand.See(UIDataMgr.UIKickList, "Panel");
        client.Server.Advance(TimeSpan.FromMinutes(SentOut.Minutes + 1));
        Assert.Equal(Code.Succ, (Code)Wait(() => ben.Ask<LogInRes>(Pck.RoomLogin, new LogInReq { roomId = own })).Code);
        client.AssertNothingFailed();

        static string Words(UIData window) => string.Join("\n", UIManager.Inst.GetUI(window)!.Node.GetComponentsInChildren<Text>().Select(static text => text.Content));
    }

    /// <summary>What a line offers can be done as often as it stands there.</summary>
    [Fact]
    public void The_notice_can_be_edited_again_and_again_from_its_line()
    {
        for (var time = 0; time < 2; time++)
        {
            Hand.Tap(Notice);
            TestApp.Until(static () => UIManager.Inst.ExistUI(UIDataMgr.UICRInfoEdit));
            UIManager.Inst.DestoryUIForms(UIDataMgr.UICRInfoEdit);
            TestApp.Run(0.5);
        }
        client.AssertNothingFailed();

        static Node? Notice() => Screen.GetComponentsInChildren<RoomMessageItem>().FirstOrDefault(static line => line.Message?.chatType == RoomEnum.ChatType.Announce)?.Node.FindBelow("way");
    }

    [Fact]
    public void Whoever_switches_his_microphone_off_is_seen_to_do_so_in_the_open_list_of_people()
    {
        Wait(() => ben.Ask<MicUpRes>(Pck.RoomMicUp, new MicUpReq { micOrder = 6 }));
        UIManager.Inst.ShowUIForms(UIDataMgr.UIRoomOnline);
        TestClient.Settle();
        foreach (var isOff in (bool[])[false, true, false])
        {
            Wait(() => ben.Ask<MicMuteRes>(Pck.RoomMicMute, new MicMuteReq { Mute = isOff }));
            // At once: every few seconds somebody comes in, and with him the whole list is shown anew.
            TestClient.Settle();
            Assert.Equal($"Textures/Icons/microphone{(isOff ? "-slash" : "")}-fill", Sign());
        }

        string? Sign() => UIManager.Inst.GetUI(UIDataMgr.UIRoomOnline)!.Node.GetComponentsInChildren<RoomOnlineItem>().First(row => row.GetComponentInChildren<HeadInfo>()!.PlayerId == ben.Id)
            .Node.FindBelow("mic")!.Find("sign")!.GetComponent<Image>()!.Sprite?.Name;
    }

    [Fact]
    public void Whom_he_looks_for_is_found_also_when_he_taps_beside_the_field()
    {
        UIManager.Inst.ShowUIForms(UIDataMgr.UIBlacklistSearch);
        Hand.Type(UIDataMgr.UIBlacklistSearch, "inputField", $"{ben.Id}");
        Hand.Tap(UIDataMgr.UIBlacklistSearch, "plate");
        Hand.See(UIDataMgr.UIBlacklistSearch, "item");
        Hand.Tap(UIDataMgr.UIBlacklistSearch, "inputField");
        Keys.Press(new KeyPress("A") { Control = true });
        Keys.Press("Delete");
        Keys.Press("Return");
        Assert.False(Hand.Shows(UIDataMgr.UIBlacklistSearch, "item"));
        client.AssertNothingFailed();
    }

    [Fact]
    public void What_somebody_becomes_stands_on_his_open_card()
    {
        TestApp.Until(() => Room.GetOnlineUserModelByUid(ben.Id) != null);
        MicOperateHelper.PlayerCard(Room.GetOnlineUserModelByUid(ben.Id)!, PermissionHelper.KickPermission.None);
        Hand.Tap(UIDataMgr.UIRoomPlayerCard, "m_setBtn");
        Hand.Tap(UIDataMgr.UICRSetRoleReport, "SetUserRoleBtn");
        Hand.Tap(UIDataMgr.UICRSetRoleInvite, "InviteBtn");
        Hand.Tap(UIDataMgr.UICRSetRoleReport, "SetUserRoleBtn");
        Hand.See(UIDataMgr.UICRSetRoleInvite, "InviteBtn");
        ben.LinkPhone(client.Server);
        Wait(() => ben.Ask<RoomMemberJoinRes>(Pck.RoomJoin, new RoomMemberJoinReq { opUid = PlayerData.Inst.id }));
        TestApp.Until(static () => !UIManager.Inst.ExistUI(UIDataMgr.UICRSetRoleInvite));
        TestApp.Until(() => Hand.Text(UIDataMgr.UIRoomPlayerCard, "m_RoleAndID/text") == LocalizationManager.GetLocalizationData("role_member"));
        Hand.Tap(UIDataMgr.UICRSetRoleReport, "SetUserRoleBtn");
        Hand.Tap(UIDataMgr.UICRSetRole, "Role");
        Hand.Tap(UIDataMgr.UICRSetRole, "btn_save");
        TestApp.Until(() => Hand.Text(UIDataMgr.UIRoomPlayerCard, "m_RoleAndID/text") == LocalizationManager.GetLocalizationData("role_admin"));
        client.AssertNothingFailed();
    }

    [Fact]
    public void A_member_found_by_his_number_can_be_made_an_admin_in_a_box_that_names_him()
    {
        var room = client.Server.Play((LocalServer.Rooms rooms) => rooms.Find(own)!);
        foreach (var member in LocalServer.ComputerPlayers.Everybody.Take(30).Append(ben.Id))
        {
            client.Server.Play((LocalServer.RoomBook book) => book.SetRole(member, room, LocalServer.RoomRole.Member));
            TestApp.Run(0.01);
        }
        client.Server.Play((LocalServer.Rooms rooms) => rooms.Leave(rooms.GuestOf(ben.Id)!));
        GuideManager.Inst.FinishGuide(GuideType.ROOM_TEXTURE_GUIDE);
        UIManager.Inst.ShowUIForms(UIDataMgr.UIChatRoomInfo);
        Hand.See(UIDataMgr.UIChatRoomInfo, "tabs");
        Hand.Tap(() => UIManager.Inst.GetUI(UIDataMgr.UIChatRoomInfo)!.Node.FindBelow("tabs")!.Children[1]);
        Hand.Type(UIDataMgr.UIChatRoomInfo, "search/input", $"{ben.Id}");
        Hand.Tap(UIDataMgr.UIChatRoomInfo, "EmptySearch");
        Hand.Tap(UIDataMgr.UIChatRoomInfo, "found/EmptyBtn");
        Hand.See(UIDataMgr.UICRSetRole, "person/head");
        client.AssertNothingFailed();
    }

    [Fact]
    public void Whoever_sends_a_member_away_while_the_next_page_is_on_its_way_finds_all_others()
    {
        var room = client.Server.Play((LocalServer.Rooms rooms) => rooms.Find(own)!);
        client.Server.Play((LocalServer.RoomBook book) =>
        {
            foreach (var member in LocalServer.ComputerPlayers.Everybody.Take(50))
                book.SetRole(member, room, LocalServer.RoomRole.Member);
        });
        GuideManager.Inst.FinishGuide(GuideType.ROOM_TEXTURE_GUIDE);
        UIManager.Inst.ShowUIForms(UIDataMgr.UIChatRoomInfo);
        Hand.See(UIDataMgr.UIChatRoomInfo, "tabs");
        Hand.Tap(static () => UIManager.Inst.GetUI(UIDataMgr.UIChatRoomInfo)!.Node.FindBelow("tabs")!.Children[1]);
        TestApp.Until(static () => Known.members.Count > 0);
        TestClient.Settle();
        client.Server.Play(static (LocalServer.LateAnswers late) => late.Hold(RoomApiProtocal.RoomMembers));
        ReadOn();
        TestApp.Until(() => client.Server.Play(static (LocalServer.LateAnswers late) => late.Waiting) == 1);
        var gone = Known.members[2].UserId;
        RoomLogic.RequestMemberRemove(gone);
        TestApp.Until(() => !Known.members.Exists(member => member.UserId == gone));
        client.Server.Play(static (LocalServer.LateAnswers late) => late.Release(RoomApiProtocal.RoomMembers));
        TestApp.Until(static () =>
        {
            ReadOn();
            return Known.members.Count == 50;
        });
        client.AssertNothingFailed();

        static void ReadOn()
        {
            var list = UIManager.Inst.GetUI(UIDataMgr.UIChatRoomInfo)!.Node.FindBelow("members")!.GetComponent<List>()!;
            list.MoveTo(list.Count - 1);
        }
    }

    static ClientRoomMembers Known => Room.roomMembers.Value!;

    /// <summary>Their arrows stand in the same corner.</summary>
    [Fact]
    public void Whoever_goes_back_from_the_backgrounds_goes_on_back_from_the_settings_as_soon_as_he_sees_them()
    {
        UIManager.Inst.ShowUIForms(UIDataMgr.UIChatRoomInfoSet);
        Hand.Tap(UIDataMgr.UIChatRoomInfoSet, "Background");
        Hand.See(UIDataMgr.UIBackgroundList, "btn_Close");
        var arrow = Hand.Part(UIDataMgr.UIBackgroundList, "btn_Close")!;
        CloseBoth(arrow.LocalToWorld(arrow.Rect.Centre), UIDataMgr.UIBackgroundList, UIDataMgr.UIChatRoomInfoSet);
    }

    [Fact]
    public void Whoever_taps_beside_the_card_of_a_guest_puts_away_the_list_of_people_below_it_with_his_next_tap()
    {
        Hand.Tap(UIDataMgr.UIChatRoom, "online");
        Hand.See(UIDataMgr.UIRoomOnline, "onlineContent/item");
        MicOperateHelper.PlayerCard(Room.GetOnlineUserModelByUid(ben.Id)!, PermissionHelper.KickPermission.None);
        Hand.See(UIDataMgr.UIRoomPlayerCard, "Panel");
        CloseBoth(new(0, Scene.Current.Root.Size.Y / 2 - 20), UIDataMgr.UIRoomPlayerCard, UIDataMgr.UIRoomOnline);
    }

    static void CloseBoth(System.Numerics.Vector2 place, UIData above, UIData below)
    {
        Pointer.Tap(place);
        Assert.Equal((false, true), (UIManager.Inst.ExistUI(above), UIManager.Inst.ExistUI(below)));
        TestApp.Run(0.35);
        Pointer.Tap(place);
        Assert.False(UIManager.Inst.ExistUI(below));
    }

    [Fact]
    public void Who_sits_down_while_he_reads_the_list_of_people_stands_there_with_his_microphone()
    {
        Hand.Tap(UIDataMgr.UIChatRoom, "online");
        Hand.See(UIDataMgr.UIRoomOnline, "onlineContent/item");
        TestApp.Run(10);
        Assert.False(HasMicrophone());
        ben.SitDown();
        TestApp.Until(HasMicrophone);
        client.AssertNothingFailed();

        bool HasMicrophone() => UIManager.Inst.GetUI(UIDataMgr.UIRoomOnline)!.Node.GetComponentsInChildren<PlayerDataShow>().First(line => line.PlayerId == ben.Id).Node.FindBelow("mic")!.ActiveInHierarchy;
    }

    [Fact]
    public void An_admin_who_may_bar_nobody_does_not_read_either_that_somebody_barred_comes_back_soon()
    {
        var guest = LocalServer.ComputerPlayers.Everybody.First();
        var id = Wait(() => ben.Ask<Web.RespCreateRoom>("/room/create", new Web.ReqCreateRoom()))!.Room.RoomId;
        var room = client.Server.Play((LocalServer.Rooms rooms) => rooms.Find(id)!);
        room.AdminRights = LocalServer.RoomRights.Layout;
        client.Server.Play((LocalServer.RoomBook book) => book.SetRole(PlayerData.Inst.id, room, LocalServer.RoomRole.Admin));
        Assert.True(client.Server.Play((LocalServer.RoomBook book) => book.TryBlock(guest, room, by: ben.Id)));
        client.Server.Play((LocalServer.Happenings happenings) => happenings.Tell(new LocalServer.SentOutOfRoom(room, guest, ben.Id)));
        UIHelper.EnterChatRoom(id);
        TestApp.Until(() => Room.roomLogined.Value && Room.userModel.Value?.GetUserRole() == RoomEnum.UserRoleEnum.Admin);
        TestClient.Settle();
        UIManager.Inst.ShowUIForms(UIDataMgr.UIKickList);
        Hand.See(UIDataMgr.UIKickList, "view/item");
        TestClient.Settle();
        var until = TimeHelper.OwnDateTime(Assert.Single(Room.kickRecs).KickedTs + SentOut.Minutes * 60, "HH:mm");
        Assert.DoesNotContain(UIManager.Inst.GetUI(UIDataMgr.UIKickList)!.Node.GetComponentsInChildren<Text>(), text => text.Content.Contains(until, StringComparison.Ordinal));
        client.AssertNothingFailed();
    }

    [Fact]
    public void Whoever_scrolls_down_sees_all_that_were_ever_sent_out()
    {
        const int all = 45;
        var room = client.Server.Play((LocalServer.Rooms rooms) => rooms.Find(own)!);
        foreach (var guest in LocalServer.ComputerPlayers.Everybody.Take(all))
            client.Server.Play((LocalServer.Happenings happenings) => happenings.Tell(new LocalServer.SentOutOfRoom(room, guest, PlayerData.Inst.id)));
        UIManager.Inst.ShowUIForms(UIDataMgr.UIKickList);
        Hand.See(UIDataMgr.UIKickList, "view/item");
        // Another one has to go meanwhile.
        client.Server.Play((LocalServer.Happenings happenings) => happenings.Tell(new LocalServer.SentOutOfRoom(room, ben.Id, PlayerData.Inst.id)));
        var list = Hand.Part(UIDataMgr.UIKickList, "view")!.GetComponent<List>()!;
        while (Room.kickRecs.Count < all)
        {
            var known = Room.kickRecs.Count;
            list.MoveTo(list.Count - 1);
            TestApp.Until(() => Room.kickRecs.Count > known);
        }
        Assert.Distinct(Room.kickRecs.Select(static kick => kick.Kicked.UserId));
        client.AssertNothingFailed();
    }

    [Fact]
    public void A_newcomer_can_be_called_to_a_seat_again_after_a_minute_also_when_he_has_read_another_list_meanwhile()
    {
        Hand.Tap(UIDataMgr.UIChatRoom, "online");
        Hand.Tap(UIDataMgr.UIRoomOnline, "Toggle_NewUser");
        Hand.Tap(UIDataMgr.UIRoomOnline, "newUserContent/item/btnInvite");
        Assert.False(CanCall());
        Hand.Tap(UIDataMgr.UIRoomOnline, "Toggle_Online");
        Hand.Tap(UIDataMgr.UIRoomOnline, "Toggle_NewUser");
        Assert.False(CanCall());
        TestApp.Run(5);
        Assert.False(CanCall());
        TestApp.Until(CanCall);
    }

    static bool CanCall() => Hand.Part(UIDataMgr.UIRoomOnline, "newUserContent/item/btnInvite")!.GetComponent<Button>()!.Interactable;

    [Fact]
    public void A_newcomer_for_whom_no_seat_was_free_can_be_called_as_soon_as_there_is_one()
    {
        client.Server.Play((LocalServer.Rooms rooms) => rooms.Find(own)!.LockedSeats.UnionWith(Enumerable.Range(0, rooms.Find(own)!.SeatCount)));
        Hand.Tap(UIDataMgr.UIChatRoom, "online");
        Hand.Tap(UIDataMgr.UIRoomOnline, "Toggle_NewUser");
        Hand.Tap(UIDataMgr.UIRoomOnline, "newUserContent/item/btnInvite");
        Assert.False(CanCall());
        TestApp.Run(5);
        Assert.True(CanCall());
    }

    [Fact]
    public void Whoever_taps_somebody_just_when_those_with_a_label_are_shown_instead_opens_none_of_them()
    {
        client.Server.Play((Vorna.LocalServer.Rooms rooms) => rooms.GuestOf(ben.Id)!.Label = 2);
        UIManager.Inst.ShowUIForms(UIDataMgr.UIRoomOnline);
        TestApp.Until(static () => Hand.Shows(UIDataMgr.UIRoomOnline, "deckContent/item"));
        Assert.True(Surprise.IsAt(Hand.Part(UIDataMgr.UIRoomOnline, "deckContent/item")));
    }

    [Fact]
    public void Whoever_has_begun_to_look_for_somebody_types_on_when_it_is_known_who_has_a_label()
    {
        client.Server.Play((LocalServer.Rooms rooms) => rooms.GuestOf(ben.Id)!.Label = 2);
        client.Server.Play(static (LocalServer.LateAnswers late) => late.Hold(nameof(LocalServer.SocketKind.Room)));
        UIManager.Inst.ShowUIForms(UIDataMgr.UIRoomOnline);
        TestApp.Until(() => client.Server.Play(static (LocalServer.LateAnswers late) => late.Waiting > 0) && Hand.Shows(UIDataMgr.UIRoomOnline, "friendSearch"));
        Hand.Part(UIDataMgr.UIRoomOnline, "friendSearch")!.GetComponent<InputField>()!.Focus();
        client.Server.Play(static (LocalServer.LateAnswers late) => late.Release(nameof(LocalServer.SocketKind.Room)));
        TestApp.Until(static () => Room.deckOnlineList.Value is { Count: > 0 });
        TestClient.Settle();
        Assert.True(Hand.Part(UIDataMgr.UIRoomOnline, "friendSearch")?.GetComponent<InputField>()!.IsFocused);
    }

    [Fact]
    public void Those_with_a_label_are_still_listed_after_a_broken_line()
    {
        client.Server.Play((Vorna.LocalServer.Rooms rooms) => rooms.GuestOf(ben.Id)!.Label = 2);
        Hand.Tap(UIDataMgr.UIChatRoom, "online");
        Hand.See(UIDataMgr.UIRoomOnline, "deckContent/item");
        var isOpen = false;
        EventManager.Inst.RoomNetConnected += () => isOpen = true;
        RoomNet.Inst.Reconnect();
        TestApp.Until(() => isOpen && Room.roomLogined.Value);
        TestClient.Settle();
        Hand.See(UIDataMgr.UIRoomOnline, "deckContent/item");
        client.AssertNothingFailed();
    }

    [Fact]
    public void Whom_he_bars_stands_in_both_lists_and_can_be_let_in_again()
    {
        RoomLogic.RequestRoomUserKick(ben.Id, isBan: true);
        TestApp.Until(() => UIManager.Inst.ExistUI(UIDataMgr.UIYesAndNoTips2));
        Hand.Tap(UIDataMgr.UIYesAndNoTips2, "btn_yes");
        Assert.Equal(Code.RoomBacklistBan, (Code)Wait(() => ben.Ask<LogInRes>(Pck.RoomLogin, new LogInReq { roomId = own })).Code);
        TestApp.Until(() => Room.onlineCnt.Value == client.Server.Play((Vorna.LocalServer.Rooms rooms) => rooms.Find(own)!.Count));

        Hand.Tap(UIDataMgr.UIChatRoom, "tools");
        Hand.Tap(UIDataMgr.UIRoomMiscEntra, "btnKickList");
        TestApp.Until(() => Row(UIDataMgr.UIKickList)?.PlayerId == ben.Id);
        Hand.Tap(UIDataMgr.UIKickList, "Close");

        UIManager.Inst.ShowUIForms(UIDataMgr.UIBlacklist);
        TestApp.Until(() => Row(UIDataMgr.UIBlacklist)?.PlayerId == ben.Id);
        Hand.Tap(UIDataMgr.UIBlacklist, "btn_editor");
        Hand.Tap(UIDataMgr.UIBlacklist, "first");
        Hand.Tap(UIDataMgr.UIBlacklist, "btn_delete");
        TestApp.Until(() => Row(UIDataMgr.UIBlacklist) == null);
        Assert.Equal(Code.Succ, (Code)Wait(() => ben.Ask<LogInRes>(Pck.RoomLogin, new LogInReq { roomId = own })).Code);
        client.AssertNothingFailed();

        static PlayerDataShow? Row(UIData window) => UIManager.Inst.GetUI(window)?.Node.GetComponentsInChildren<PlayerDataShow>().FirstOrDefault();
    }
}
