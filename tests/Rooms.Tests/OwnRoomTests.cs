using System.Diagnostics;
using ChatRoom;
using Vorna.Engine;
using Vorna.LocalServer;
using Xclient;
using Pck = Enums.Pck;
using Visitor = Vorna.LocalServer.Tests.RoomClient;

namespace Vorna.Tests;

/// <summary>A player furnishes his own room, and a visitor sees it happen.</summary>
public sealed class OwnRoomTests : IDisposable
{
    readonly TestClient client = new();

    public void Dispose() => client.Dispose();

    static RoomMessageData Talk => RoomMessageLogic.Inst.LogicData;

    static RoomData Room => RoomLogic.Inst.LogicData;

    static T Wait<T>(Func<Task<T>> ask) => Task.Run(ask).GetAwaiter().GetResult();

    [Fact]
    public void What_is_told_of_his_room_is_as_its_pages_show_it()
    {
        Door.EnterOwnRoom();
        Web.RespRoomBrief? brief = null;
        RoomApi.RoomBrief(new Web.ReqRoomBrief { RoomId = Room.roomId }).Then(reply => brief = reply);
        TestApp.Until(() => brief != null);
        Assert.Equal(Room.webRoomInfo.Value!.GetMemberCnt(), brief!.MemberCnt);

        // No name is longer than the window in which it is written.
        CRPlazaLogic.RequestUpdateRoomName(new string('a', 25));
        TestClient.Settle();
        Assert.NotEqual(new string('a', 25), Room.webRoomInfo.Value!.GetName());
        CRPlazaLogic.RequestUpdateRoomName(new string('b', 24));
        TestApp.Until(static () => Room.webRoomInfo.Value!.GetName() == new string('b', 24));
    }

    [Fact]
    public void Whoever_writes_a_notice_reads_it_among_what_is_said_as_his_guests_do()
    {
        Door.EnterOwnRoom();
        CRPlazaLogic.RequestUpdateRoomAcc("Songs start at nine.");
        TestApp.Until(static () => Talk.roomMessages.Exists(static line => line.msg is "Songs start at nine."));
        Assert.Single(Talk.roomMessages, static line => line.chatType == RoomEnum.ChatType.Announce);
        Assert.Equal("Songs start at nine.", Room.webRoomInfo.Value!.GetNotice());
    }

    [Fact]
    public void A_list_of_blocked_people_that_is_on_its_way_does_not_look_empty()
    {
        Door.EnterOwnRoom();
        client.Server.Play(static (LateAnswers late) => late.Hold(RoomApiProtocal.BlackList));
        UIManager.Inst.ShowUIForms(UIDataMgr.UIBlacklist);
        TestApp.Until(() => UIManager.Inst.ExistUI(UIDataMgr.UIBlacklist) && client.Server.Play(static (LateAnswers late) => late.Waiting > 0));
        Assert.False(Hand.Shows(UIDataMgr.UIBlacklist, "EmptyObject"));
        client.Server.Play(static (LateAnswers late) => late.Release(RoomApiProtocal.BlackList));
        TestApp.Until(static () => Hand.Shows(UIDataMgr.UIBlacklist, "EmptyObject"));
        Assert.False(Hand.Shows(UIDataMgr.UIBlacklist, "count"));
    }

    [Fact]
    public void A_switch_that_he_has_just_moved_doesnt_go_back_when_he_hears_how_it_was()
    {
        Door.EnterOwnRoom();
        client.Server.Play(static (LateAnswers late) => late.Hold(RoomApiProtocal.RoomMicManage));
        UIManager.Inst.ShowUIForms(UIDataMgr.UIChatRoomInfoSet);
        TestApp.Until(() => client.Server.Play(static (LateAnswers late) => late.Waiting > 0) && Hand.Shows(UIDataMgr.UIChatRoomInfoSet, "mics"));
        var rights = (Toggle[])[.. ((string[])["mics", "blocked", "layout"]).Select(static row => Hand.Part(UIDataMgr.UIChatRoomInfoSet, row)!.GetComponentInChildren<Toggle>()!)];
        bool[] wanted = [.. rights.Select(static right => right.IsOn ^= true)];
        var seen = new List<bool[]>();
        foreach (var right in (BindProperty<bool>[])[Room.adminMicManage, Room.blacklistManage, Room.adminRoomModeManage])
            right.OnValueChanged += _ => seen.Add([.. rights.Select(static right => right.IsOn)]);
        client.Server.Play(static (LateAnswers late) => late.Release(RoomApiProtocal.RoomMicManage));
        TestClient.Settle();
        Assert.All(seen, now => Assert.Equal(wanted, now));
        Assert.Equal(wanted, (bool[])[Room.adminMicManage.Value, Room.blacklistManage.Value, Room.adminRoomModeManage.Value]);
    }

    [Fact]
    public void What_he_lets_admins_do_is_not_undone_by_what_was_told_of_the_room_before()
    {
        Door.EnterOwnRoom();
        client.Server.Play(static (LateAnswers late) => late.Hold(RoomApiProtocal.RoomRoomInfo));
        RoomLogic.Inst.RequestRoomInfo(Room.roomId);
        TestApp.Until(() => client.Server.Play(static (LateAnswers late) => late.Waiting > 0));
        var wanted = !Room.blacklistManage.Value;
        var isDone = false;
        RoomLogic.Inst.RequestBlacklistManage(1, wanted ? 1 : 0, _ => isDone = true);
        TestApp.Until(() => isDone);
        client.Server.Play(static (LateAnswers late) => late.Release(RoomApiProtocal.RoomRoomInfo));
        TestClient.Settle();
        Assert.Equal(wanted, Room.blacklistManage.Value);
    }

    /// <summary>Of a few changes the fastest counts, so that other work on the machine doesn't matter.</summary>
    [Fact]
    public void A_change_is_with_the_others_within_half_a_second()
    {
        Door.EnterOwnRoom();
        using var ben = Wait(() => Visitor.Open(client.Server, "device of Ben"));
        Wait(() => ben.Ask<LogInRes>(Pck.RoomLogin, new LogInReq { roomId = Room.roomId }));
        var fastest = TimeSpan.MaxValue;
        foreach (var name in (string[])["Moon", "Sun", "Stars", "Sea", "Wind"])
        {
            var heard = "";
            _ = Task.Run(async () => heard = (await ben.Next<NotifyRoomInfoChange>(Pck.RoomNoticeRoominfo)).Name);
            var start = Stopwatch.GetTimestamp();
            CRPlazaLogic.RequestUpdateRoomName(name);
            TestApp.Until(() => heard == name);
            var taken = Stopwatch.GetElapsedTime(start);
            fastest = taken < fastest ? taken : fastest;
        }
        Assert.InRange(fastest.TotalSeconds, 0, 0.5);
    }

    [Fact]
    public void Whoever_closes_the_page_of_a_room_at_once_is_led_to_nothing_on_it()
    {
        Door.EnterOwnRoom();
        UIManager.Inst.ShowUIForms(UIDataMgr.UIChatRoomInfo);
        TestApp.Run(0.1);
        UIManager.Inst.CloseUIForms(UIDataMgr.UIChatRoomInfo);
        TestApp.Run(1);
        Assert.Null(GuideManager.Inst.CurrentStep);
    }

    [Fact]
    public void The_owner_changes_name_notice_fee_and_rights_and_his_visitor_sees_it()
    {
        Door.EnterOwnRoom();
        using var ben = Wait(() => Visitor.Open(client.Server, "device of Ben"));
        Wait(() => ben.Ask<LogInRes>(Pck.RoomLogin, new LogInReq { roomId = Room.roomId }));

        UIManager.Inst.ShowUIForms(UIDataMgr.UIChatRoomInfo);
        TestApp.Until(() => GuideManager.Inst.HasGuide(GuideType.ROOM_TEXTURE_GUIDE) && UIManager.Inst.ExistUI(UIDataMgr.UIGuide));
        Hand.Tap(UIDataMgr.UIChatRoomInfo, "picture");
        Assert.True(GuideManager.Inst.IsLocalGuideFinish(GuideType.ROOM_TEXTURE_GUIDE));
        Hand.Tap(UIDataMgr.UIChatRoomInfo, "zoom");
        Hand.Tap(UIDataMgr.UIChatRoomInfo, "Setting");
        Hand.Tap(UIDataMgr.UIChatRoomInfoSet, "RoomName");
        Hand.See(UIDataMgr.UICRInfoEdit, "btnSave");
        Keys.Press("End");
        Keys.Type(" 🌙");
        Hand.See(UIDataMgr.UICRInfoEdit, "btnSave");
        Hand.Tap(UIDataMgr.UICRInfoEdit, "btnSave");
        var change = Wait(() => ben.Next<NotifyRoomInfoChange>(Pck.RoomNoticeRoominfo));
        Assert.Equal([RoomInfoType.InfoName], change.Types);
        Assert.EndsWith("🌙", change.Name);
        TestApp.Until(() => !UIManager.Inst.ExistUI(UIDataMgr.UICRInfoEdit));

        Hand.Tap(UIDataMgr.UIChatRoomInfoSet, "Sign");
        Hand.Type(UIDataMgr.UICRInfoEdit, "ACC", "Songs start at nine.");
        Hand.See(UIDataMgr.UICRInfoEdit, "btnSave");
        Hand.Tap(UIDataMgr.UICRInfoEdit, "btnSave");
        Assert.Equal("Songs start at nine.", Wait(() => ben.Next<NotifyRoomInfoChange>(Pck.RoomNoticeRoominfo)).Notice);
        TestApp.Until(() => !UIManager.Inst.ExistUI(UIDataMgr.UICRInfoEdit));

        Hand.Tap(UIDataMgr.UIChatRoomInfoSet, "EnterFee");
        Hand.Type(UIDataMgr.UICREnterFee, "Input", "1500");
        Hand.See(UIDataMgr.UICREnterFee, "btn_save");
        Hand.Tap(UIDataMgr.UICREnterFee, "btn_save");
        Assert.Equal(1000, Wait(() => ben.Next<NotifyChangeRoomDues>(Pck.RoomNoticeRoomDues)).Dues);

        Hand.Tap(UIDataMgr.UIChatRoomInfoSet, "ClubName");
        Hand.Type(UIDataMgr.UIYesAndNoTips1, "ClubName_InputField", "Moon");
        Hand.Tap(UIDataMgr.UIYesAndNoTips1, "btn_yes");
        TestApp.Until(() => Room.webRoomInfo.Value!.ClubName == "Moon");
        // Another window of his doesn't know of it yet.
        RoomLogic.UpdateClubName("Sun", null);
        TestApp.Until(static () => Scene.FindComponent<Toast>()?.GetComponentInChildren<Text>()?.Content == "The club keeps its name for 30 days");

        Hand.Tap(UIDataMgr.UIChatRoomInfoSet, "Serve");
        Assert.False(UIManager.Inst.ExistUI(UIDataMgr.UICRTags));
        Hand.Tap(UIDataMgr.UIChatRoomInfoSet, "Tag");
        Hand.See(UIDataMgr.UICRTags, "options");
        Pointer.Tap(UIManager.Inst.GetUI(UIDataMgr.UICRTags)!.Node.FindBelow("options")!.Children[2]);
        Hand.Tap(UIDataMgr.UICRTags, "btn_save");
        TestApp.Until(() => Room.webRoomInfo.Value!.GetRoomTag() == 3);
        TestApp.Until(() => !UIManager.Inst.ExistUI(UIDataMgr.UICRTags));

        Hand.Tap(UIDataMgr.UIChatRoomInfoSet, "m_adminRoomMode");
        TestApp.Until(() => !Room.adminRoomModeManage.Value);
        Hand.See(UIDataMgr.UIChatRoomInfoSet, "m_adminRoomMode");
        Hand.Tap(UIDataMgr.UIChatRoomInfoSet, "m_allowPinterestPreview");
        Hand.Tap(UIDataMgr.UIYesAndNoTips2, "btn_yes");
        TestApp.Until(() => !Room.webRoomInfo.Value!.WaterfallOn);
        client.AssertNothingFailed();
    }

    [Fact]
    public void A_notice_longer_than_the_screen_leaves_him_the_button_that_changes_it()
    {
        Door.EnterOwnRoom();
        RoomLogic.RequestChangeRoomNotice(string.Join('\n', Enumerable.Range(1, 60)));
        TestApp.Until(static () => Room.roomModel.Value!.GetNotice()!.EndsWith("60", StringComparison.Ordinal));
        Hand.Tap(UIDataMgr.UIChatRoom, "notice");
        Hand.See(UIDataMgr.UIChatRoom, "m_btnEditAnnouncement");
        TestApp.Run(0.1);
        var (screen, change) = (UIManager.Inst.GetUI(UIDataMgr.UIChatRoom)!.Node, Hand.Part(UIDataMgr.UIChatRoom, "m_btnEditAnnouncement")!);
        Assert.True(screen.Rect.Contains(screen.WorldToLocal(change.LocalToWorld(change.Rect.Min))));
    }

    [Fact]
    public void With_six_seats_whoever_sat_on_the_eighth_stands_up_and_there_can_be_eight_again()
    {
        Door.EnterOwnRoom();
        using var ben = Wait(() => Visitor.Open(client.Server, "device of Ben"));
        Wait(() => ben.Ask<LogInRes>(Pck.RoomLogin, new LogInReq { roomId = Room.roomId }));
        Wait(() => ben.Ask<MicUpRes>(Pck.RoomMicUp, new MicUpReq { micOrder = 7 }));

        UIManager.Inst.ShowUIForms(UIDataMgr.UICRMode);
        Hand.Tap(UIDataMgr.UICRMode, "btn_Six");
        Hand.Tap(UIDataMgr.UIMsgBox, "btn_ok");
        Assert.Equal(KickDownReason.RoomModeChanged, Wait(() => ben.Next<NoticeKickMic>(Pck.RoomNoticeMicKick)).Reason);
        TestApp.Until(() => RoomMicLogic.Inst.LogicData.GetRoomMicNum() == 6 && RoomMicLogic.Inst.LogicData.GetUserModelByUid(ben.Id) == null);
        Hand.See(UIDataMgr.UICRMode, "btn_Six");
        Hand.Tap(UIDataMgr.UICRMode, "btn_Recreation");
        Hand.Tap(UIDataMgr.UIMsgBox, "btn_ok");
        TestApp.Until(() => RoomMicLogic.Inst.LogicData.GetRoomMicNum() == 8);
        client.AssertNothingFailed();
    }

    [Fact]
    public void On_the_big_stage_one_stands_in_front_of_five()
    {
        Door.EnterOwnRoom();
        RoomMicLogic.RequestMicUp(PlayerData.Inst.id, 0);
        UIManager.Inst.ShowUIForms(UIDataMgr.UICRMode);
        Hand.Tap(UIDataMgr.UICRMode, "btn_SixMain");
        Hand.Tap(UIDataMgr.UIMsgBox, "btn_ok");
        TestApp.Until(() => RoomMicLogic.Inst.LogicData.GetCurRoomMicType() == RoomMicType.MainVideo);
        UIManager.Inst.CloseUIForms(UIDataMgr.UICRMode);
        Hand.See(UIDataMgr.UIChatRoom, "seats");
        var seats = UIManager.Inst.GetUI(UIDataMgr.UIChatRoom)!.Node.GetComponentInChildren<SeatGroupView>()!;
        Assert.Equal((true, true, false), (seats.GetSeat(0)!.Node.Scale.X > 1.5f * seats.GetSeat(5)!.Node.Scale.X, seats.GetSeat(5)!.Node.ActiveInHierarchy, seats.GetSeat(6)?.Node.ActiveInHierarchy ?? false));
        client.AssertNothingFailed();
    }

    [Fact]
    public void Whoever_takes_the_large_seat_of_the_stage_is_seen_and_stays_there()
    {
        var seats = RoomMicLogic.Inst.LogicData;
        Door.EnterOwnRoom();
        using var ben = Wait(() => Visitor.Open(client.Server, "device of Ben"));
        Wait(() => ben.Ask<LogInRes>(Pck.RoomLogin, new LogInReq { roomId = Room.roomId }));
        UIManager.Inst.ShowUIForms(UIDataMgr.UICRMode);
        Hand.Tap(UIDataMgr.UICRMode, "btn_SixMain");
        Hand.Tap(UIDataMgr.UIMsgBox, "btn_ok");
        TestApp.Until(() => seats.GetCurRoomMicType() == RoomMicType.MainVideo && seats.GetRoomMicNum() == 6);
        UIManager.Inst.CloseUIForms(UIDataMgr.UICRMode);

        RoomMicLogic.RequestMicUp(PlayerData.Inst.id, 0);
        Hand.Tap(UIDataMgr.UIYesAndNoTips1, "btn_yes");
        TestApp.Until(() => seats.GetMyUserModel() is { CanBeSeen: true } me && me.GetMicOrder() == 0);
        Assert.True(Wait(() => ben.Next<NoticeChangeMicVideo>(Pck.RoomNoticeMicVideoChange)).Video);

        Assert.Equal((int)Enums.Code.MicInvalidOrder, Wait(() => ben.Ask<MicUpRes>(Pck.RoomMicUp, new MicUpReq { micOrder = 6 })).Code);
        // A guest of the house may sit on some of them.
        var free = Enumerable.Range(1, 5).First(seat => (Enums.Code)Wait(() => ben.Ask<MicUpRes>(Pck.RoomMicUp, new MicUpReq { micOrder = seat })).Code == Enums.Code.Succ);
        TestApp.Until(() => seats.GetUserModelByMic(free)?.GetUserId() == ben.Id);
        RoomMicLogic.RequestSwapMic(ben.Id, free, PlayerData.Inst.id, 0);
        TestClient.Settle();
        Assert.Equal(PlayerData.Inst.id, seats.GetUserModelByMic(0)!.GetUserId());
        client.AssertNothingFailed();
    }

    [Fact]
    public void Minutes_on_a_seat_bring_the_room_forward()
    {
        Door.EnterOwnRoom();
        RoomMicLogic.RequestMicUp(PlayerData.Inst.id, 0);
        TestApp.Until(() => RoomMicLogic.Inst.LogicData.GetMyUserModel() != null);
        for (var minute = 0; minute < 21; minute++)
            client.Server.Advance(TimeSpan.FromMinutes(1));
        UIManager.Inst.ShowUIForms(UIDataMgr.UICRLevel);
        TestApp.Until(() => Room.roomExpInfos.Value?.UserContribute == 10 && Room.webRoomInfo.Value!.GetExp() == 10);
        Hand.See(UIDataMgr.UICRLevel, "m_note");
        Assert.EndsWith(" point", Hand.Text(UIDataMgr.UICRLevel, "diamond/rule"));

        UIManager.Inst.ShowUIForms(UIDataMgr.UICRSalary);
        Hand.See(UIDataMgr.UICRSalary, "txt_bonus");
        UIManager.Inst.CloseUIForms(UIDataMgr.UICRSalary);
        UIManager.Inst.ShowUIForms(UIDataMgr.UICRGhostDetect);
        Hand.Tap(UIDataMgr.UICRGhostDetect, "btnDetect");
        Hand.See(UIDataMgr.UICRGhostDetect, "nodeEmpty");
        client.AssertNothingFailed();
    }

    [Theory]
    [InlineData(1)]
    [InlineData(8)]
    public void Whoever_looks_for_voices_while_the_line_breaks_hears_what_was_found(int seconds)
    {
        Door.EnterOwnRoom();
        UIManager.Inst.ShowUIForms(UIDataMgr.UICRGhostDetect);
        Hand.Tap(UIDataMgr.UICRGhostDetect, "btnDetect");
        RoutineManager.WaitForSeconds(seconds, RoomNet.Inst.Reconnect);
        TestApp.Until(static () => !Room.roomLogined.Value);
        TestApp.Run(8);
        Hand.See(UIDataMgr.UICRGhostDetect, "nodeEmpty");
        client.AssertNothingFailed();
    }

    [Fact]
    public void A_choice_that_got_lost_with_the_line_can_be_saved_again()
    {
        Door.EnterOwnRoom();
        UIManager.Inst.ShowUIForms(UIDataMgr.UICRTags, CRTagsPanelType.WhoSpeak);
        Hand.See(UIDataMgr.UICRTags, "btn_save");
        Pointer.Tap(UIManager.Inst.GetUI(UIDataMgr.UICRTags)!.Node.FindBelow("options")!.Children[1]);
        Pointer.Tap(Hand.Part(UIDataMgr.UICRTags, "btn_save")!);
        RoomNet.Inst.Reconnect();
        TestApp.Until(static () => !Room.roomLogined.Value);
        TestApp.Until(static () => Room.roomLogined.Value);
        TestApp.Run(0.1f);
        Assert.True(Hand.Part(UIDataMgr.UICRTags, "btn_save")!.GetComponent<Button>()!.Interactable);
    }

    [Fact]
    public void Gifts_bring_the_room_forward_and_its_owner_has_a_share_the_next_day()
    {
        const int Balloon = 80_003;
        Door.EnterOwnRoom();
        var (room, me) = (Room.roomId, PlayerData.Inst.id);
        using var ben = Wait(() => Visitor.Open(client.Server, "device of Ben"));
        client.LinkPhone(ben.Id);
        client.Server.Play((Purse purse) => purse.Give(ben.Id, "a present", Reason.Welcome, new Amount(GoodsKind.Diamonds, 0, 20_000)));
        Wait(() => ben.Ask<LogInRes>(Pck.RoomLogin, new LogInReq { roomId = room }));
        var given = Wait(() => ben.Ask<SendDiamondGiftRes>(Pck.RoomDiamondGift, new SendDiamondGiftReq { giftId = Balloon, toId = me, Number = 50 }));
        Assert.Equal((int)Enums.Code.Succ, given.Code);
        Wait(() => ben.Next<NotifySendDiamondGift>(Pck.RoomNoticeDiamondGift));
        TestApp.Until(static () => Hand.Text(UIDataMgr.UIChatRoom, "roomLevel").EndsWith('3'));
        RoomLogic.Inst.RequestRoomExpInfos();
        TestApp.Until(() => Room.roomExpInfos.Value?.ExpSums.Exists(way => way is { FType: 3, exp_sum: > 0 }) == true);

        client.Server.Advance(TimeSpan.FromDays(1));
        var before = client.Server.Play((Purse purse) => purse.BalanceOf(me).Coins);
        UIManager.Inst.ShowUIForms(UIDataMgr.UICRSalary);
        TestApp.Until(() => Room.roomWageInfo.Value is { Wage: > 0 });
        Assert.Equal(before + Room.roomWageInfo.Value!.Wage, client.Server.Play((Purse purse) => purse.BalanceOf(me).Coins));
        // In the course of the day guests have given him boxes, which open before everything else.
        UIManager.Inst.ShowUIForms(UIDataMgr.UICRSalary);
        Hand.Tap(UIDataMgr.UICRSalary, "btn_details");
        Hand.See(UIDataMgr.UISalaryDetails, "text_num");
        client.AssertNothingFailed();
    }

    [Fact]
    public void A_guest_reports_a_line_and_the_room()
    {
        TestClient.LogIn();
        Door.Enter(100_001);
        TestApp.Until(() => Talk.roomMessages.Exists(line => line.msg is NotifySayText), speed: 20);
        var line = Talk.roomMessages.Find(line => line.msg is NotifySayText)!;
        var said = (NotifySayText)line.msg;
        UIManager.Inst.ShowUIForms(UIDataMgr.UIMessageReport, new MessageReport(said.Text, new ClientUserTinyModel(said.User), line.msgId));
        Hand.Type(UIDataMgr.UIMessageReport, "desc/input", "Sells coins");
        Hand.Tap(UIDataMgr.UIMessageReport, "FRAUD");
        Hand.See(UIDataMgr.UIMessageReport, "submit");
        Hand.Tap(UIDataMgr.UIMessageReport, "submit");
        TestApp.Until(() => !UIManager.Inst.ExistUI(UIDataMgr.UIMessageReport));

        UIManager.Inst.ShowUIForms(UIDataMgr.UIReportRoom, Room.roomId);
        Hand.Type(UIDataMgr.UIReportRoom, "desc/input", "The same advert again and again");
        Assert.False(Hand.Part(UIDataMgr.UIReportRoom, "submit")!.GetComponent<Button>()!.Interactable);
        Hand.Tap(UIDataMgr.UIReportRoom, "SPAM");
        Hand.See(UIDataMgr.UIReportRoom, "submit");
        Hand.Tap(UIDataMgr.UIReportRoom, "submit");
        TestApp.Until(() => !UIManager.Inst.ExistUI(UIDataMgr.UIReportRoom));
        client.AssertNothingFailed();
    }

    /// <summary>Its word for a room stands where its language has it: before the name, or at the end.</summary>
    [Theory]
    [InlineData(GameLanguageId.English, "محمد عبد الرحمن", false, true)]
    [InlineData(GameLanguageId.Spanish, "محمد عبد الرحمن", true, false)]
    [InlineData(GameLanguageId.Arabic, "maximiliano guim", true, true)]
    public void A_room_named_after_its_owner_is_read_in_his_language_whatever_his_own_name_is(GameLanguageId language, string owner, bool isFirst, bool isAtRight)
    {
        TestClient.LogIn();
        client.Server.Play((Accounts accounts) =>
        {
            accounts.Rename(PlayerData.Inst.id, owner);
            accounts.SetLanguage(PlayerData.Inst.id, (int)language);
        });
        var label = new Node("label", Scene.Current.Root).AddComponent<Text>();
        RoomApi.RoomCreate(new Web.ReqCreateRoom()).Then(reply => label.Content = reply.Room.Name);
        TestApp.Until(() => label.Content.Length > 0);
        var places = label.CharacterBoxes.Where(static box => box.Width > 0).Select(static box => box.X).ToList();
        Assert.Equal(isAtRight ? places.Max() : places.Min(), isFirst ? places[0] : places[^1]);
    }

    [Fact]
    public void Whoever_agreed_to_join_for_nothing_is_asked_again_when_it_costs_something()
    {
        TestClient.LogIn();
        using var ana = Wait(() => Visitor.Open(client.Server, "device of Ana"));
        var room = Wait(() => ana.Ask<Web.RespCreateRoom>("/room/create", new Web.ReqCreateRoom { Name = "Terrace" }))!.Room.RoomId;
        Wait(() => ana.Ask<LogInRes>(Pck.RoomLogin, new LogInReq { roomId = room }));
        Door.Enter(room);
        MicOperateHelper.JoinForFree(2);
        Hand.See(UIDataMgr.UIMsgBox, "btn_ok");
        Wait(() => ana.Ask<ChangeRoomDuesRes>(Pck.RoomRoomDues, new ChangeRoomDuesReq { Dues = 5 }));
        TestApp.Until(() => Room.roomModel.Value!.GetDues() == 5);
        var question = Hand.Text(UIDataMgr.UIMsgBox, "txt_content");
        Hand.Tap(UIDataMgr.UIMsgBox, "btn_ok");
        TestApp.Until(() => Hand.Text(UIDataMgr.UIMsgBox, "txt_content") is { Length: > 0 } next && next != question);
        Hand.Tap(UIDataMgr.UIMsgBox, "btn_cancel");
        Assert.False(Room.webRoomInfo.Value!.IsJoined());
        client.AssertNothingFailed();
    }

    [Fact]
    public void Whoever_has_paid_for_a_club_comes_back_for_nothing_whatever_it_costs_by_now()
    {
        TestClient.LogIn();
        client.LinkPhone();
        using var ana = Wait(() => Visitor.Open(client.Server, "device of Ana"));
        var room = Wait(() => ana.Ask<Web.RespCreateRoom>("/room/create", new Web.ReqCreateRoom { Name = "Terrace" }))!.Room.RoomId;
        Wait(() => ana.Ask<LogInRes>(Pck.RoomLogin, new LogInReq { roomId = room }));
        Wait(() => ana.Ask<ChangeRoomDuesRes>(Pck.RoomRoomDues, new ChangeRoomDuesReq { Dues = 5 }));
        client.Server.Advance(TimeSpan.FromSeconds(2));
        client.Server.Play((LocalServer.Rooms rooms) => rooms.Find(room)!.IsForAll = false);
        Door.Enter(room);
        RoomLogic.RequestRoomJoin(0);
        TestApp.Until(() => Room.webRoomInfo.Value!.IsJoined());
        RoomLogic.RequestMemberUnJoin(unFollowed: false);
        TestApp.Until(() => !Room.webRoomInfo.Value!.IsJoined());

        Assert.Equal("Become a member of this room?", WhatASeatAsks());
        Wait(() => ana.Ask<ChangeRoomDuesRes>(Pck.RoomRoomDues, new ChangeRoomDuesReq { Dues = 7 }));
        TestClient.Settle();
        Assert.Equal("Become a member of this room?", WhatASeatAsks());

        static string WhatASeatAsks()
        {
            Hand.Tap(static () => UIManager.Inst.GetUI(UIDataMgr.UIChatRoom)!.Node.GetComponentsInChildren<SeatPlayer>().First(static seat => seat.Mic == RoomMicLogic.Inst.LogicData.GetAvailableMic()[0]).Node);
            Hand.See(UIDataMgr.UIMsgBox, "txt_content");
            var question = Hand.Text(UIDataMgr.UIMsgBox, "txt_content");
            Hand.Tap(UIDataMgr.UIMsgBox, "btn_cancel");
            return question;
        }
    }

    [Fact]
    public void The_page_of_a_room_shows_what_its_owner_has_made_of_it_since_he_came()
    {
        TestClient.LogIn();
        using var ana = Wait(() => Visitor.Open(client.Server, "device of Ana"));
        var room = Wait(() => ana.Ask<Web.RespCreateRoom>("/room/create", new Web.ReqCreateRoom { Name = "Terrace" }))!.Room.RoomId;
        Wait(() => ana.Ask<LogInRes>(Pck.RoomLogin, new LogInReq { roomId = room }));
        Door.Enter(room);
        const int label = 3;
        var terrace = client.Server.Play((LocalServer.Rooms rooms) => rooms.Find(room)!);
        client.Server.Play((RoomDeeds deeds) => deeds.Add(terrace, ana.Id, RoomDeed.RoomCards, 60));
        Assert.Equal(1, Wait(() => ana.Ask<Web.RespUpdateRoomSetting>(RoomApiProtocal.RoomSettingUp, new Web.ReqUpdateRoomSetting { UpdateTypes = [4], Label = label }))!.Succ);
        GuideManager.Inst.FinishGuide(GuideType.ROOM_TEXTURE_GUIDE);
        UIManager.Inst.ShowUIForms(UIDataMgr.UIChatRoomInfo);
        TestApp.Until(static () => CRPlazaLogic.Inst.LogicData.Labels?.Find(static known => known.Id == label) is { } known && Hand.Text(UIDataMgr.UIChatRoomInfo, "Tag/Label") == known.Name);
        Assert.Contains("2", Hand.Text(UIDataMgr.UIChatRoom, "roomLevel"));

        Wait(() => ana.Ask<Web.RespUpdateRoomSetting>(RoomApiProtocal.RoomSettingUp, new Web.ReqUpdateRoomSetting { UpdateTypes = [1], Name = "Garden" }));
        TestApp.Until(static () => Room.roomModel.Value!.GetName() == "Garden");
        Assert.Contains("2", Hand.Text(UIDataMgr.UIChatRoom, "roomLevel"));
        client.AssertNothingFailed();
    }

    [Fact]
    public void Whoever_closes_the_question_can_still_leave_the_club()
    {
        TestClient.LogIn();
        Door.Enter(100_001);
        UIManager.Inst.ShowUIForms(UIDataMgr.UICRTags, CRTagsPanelType.Join);
        Hand.Tap(UIDataMgr.UICRTags, "btn_save");
        Hand.Tap(UIDataMgr.UIMsgBox, "btn_exit");
        Assert.True(Hand.Part(UIDataMgr.UICRTags, "btn_save")!.GetComponent<Button>()!.Interactable);
    }

    [Fact]
    public void A_guest_pays_the_fee_once_and_becomes_an_admin()
    {
        TestClient.LogIn();
        using var ana = Wait(() => Visitor.Open(client.Server, "device of Ana"));
        var room = Wait(() => ana.Ask<Web.RespCreateRoom>("/room/create", new Web.ReqCreateRoom { Name = "Terrace" }))!.Room.RoomId;
        Wait(() => ana.Ask<LogInRes>(Pck.RoomLogin, new LogInReq { roomId = room }));
        Wait(() => ana.Ask<ChangeRoomDuesRes>(Pck.RoomRoomDues, new ChangeRoomDuesReq { Dues = 5 }));
        client.Server.Advance(TimeSpan.FromSeconds(2));
        TestApp.Until(HasMark);
        Door.Enter(room);
        client.LinkPhone(PlayerData.Inst.id);
        PlayerPrefs.SetInt(PPDefine.UserLoginType, (int)LoginType.MOBILE);
        var before = PlayerData.Inst.diamond;

        GuideManager.Inst.FinishGuide(GuideType.ROOM_TEXTURE_GUIDE);
        UIManager.Inst.ShowUIForms(UIDataMgr.UIChatRoomInfo);
        Hand.Tap(UIDataMgr.UIChatRoomInfo, "Follow");
        TestApp.Until(() => Room.webRoomInfo.Value!.IsFollowed());
        Hand.Tap(UIDataMgr.UIChatRoomInfo, "Join");
        Hand.Tap(UIDataMgr.UICRJoinRoom, "m_join");
        TestApp.Until(() => Room.webRoomInfo.Value!.IsJoined());
        Assert.Equal(before - 5, PlayerData.Inst.diamond);

        Hand.Tap(UIDataMgr.UIChatRoomInfo, "Joined");
        Hand.Tap(UIDataMgr.UICRTags, "btn_save");
        Hand.Tap(UIDataMgr.UIMsgBox, "btn_ok");
        TestApp.Until(() => !Room.webRoomInfo.Value!.IsJoined());
        Hand.Tap(UIDataMgr.UIChatRoomInfo, "Join");
        Hand.See(UIDataMgr.UICRJoinRoom, "m_objFree");
        Hand.Tap(UIDataMgr.UICRJoinRoom, "m_join");
        TestApp.Until(() => Room.webRoomInfo.Value!.IsJoined());
        Assert.Equal(before - 5, PlayerData.Inst.diamond);

        Wait(() => ana.Ask<RoomMemberUpRes>(Pck.RoomMemberUp, new RoomMemberUpReq { userId = PlayerData.Inst.id }));
        TestApp.Until(() => Room.isOwnerOrAdmin);
        var members = UIManager.Inst.GetUI(UIDataMgr.UIChatRoomInfo)!.Node.FindBelow("tabs")!.Children[1];
        TestApp.Until(() => Pointer.Reaches(members));
        Pointer.Tap(members);
        // The house's guests can become members meanwhile, too.
        TestApp.Until(() => Room.roomMembers.Value!.members.Exists(static member => member.UserId == PlayerData.Inst.id));
        Hand.See(UIDataMgr.UIChatRoomInfo, "Item");

        // He belongs to a room now, and no mark leads him to the rooms any more.
        TestApp.Until(static () => !HasMark());
        TestClient.Close();
        client.Open("first");
        TestClient.LogIn();
        TestApp.Until(static () => ChatRoom.CRPlazaLogic.Inst.LogicData.HaveInitMyRoom);
        TestClient.Settle();
        Assert.False(HasMark());
        client.AssertNothingFailed();

        static bool HasMark() => RedDotManager.Inst.Check(RedDotType.ChatRoom).AreThere;
    }
}
