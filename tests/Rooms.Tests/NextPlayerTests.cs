using ChatRoom;
using Vorna.LocalServer;

namespace Vorna.Tests;

/// <summary>Two people who play one after the other on the same computer.</summary>
public sealed class NextPlayerTests : IDisposable
{
    readonly TestClient client = new();

    public void Dispose() => client.Dispose();

    static void EnterAs(string device)
    {
        GameData.Inst.m_deviceId = device;
        TestClient.LogIn();
        TestApp.Until(static () => UIManager.Inst.ExistUI(UIDataMgr.UIMain));
    }

    static void LeaveAndEnterAs(string device)
    {
        LoginHttpRequest.Inst.LoginOut();
        TestApp.Until(static () => UIManager.Inst.ExistUI(UIDataMgr.UIStart));
        UIManager.Inst.DestoryUIForms(UIDataMgr.UIStart);
        EnterAs(device);
    }

    /// <summary>Somebody asks him to be his friend, and he opens his backpack in a room.</summary>
    void Live(long room, int asker)
    {
        client.Server.Play((Friendships friendships) => friendships.Ask(asker, PlayerData.Inst.id));
        HallNet.Inst.SendFriendAdds();
        TestApp.Until(static () => GameData.Inst.m_friendRequestList.Count == 1);
        Door.Enter(room);
        TestApp.Until(static () => BagLogic.Inst.LogicData.dirty);
        TestApp.Run(1);
    }

    /// <summary>Nothing of hers is left, and nothing is missing that is there for everybody.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Whoever_follows_knows_what_he_would_know_after_a_new_start(bool logsOut)
    {
        EnterAs("Ben's");
        client.Open("second");
        EnterAs("Ana's");
        ServerTime.Follow(client);
        Live(Door.Furnish(), client.Server.Play(static (Accounts accounts) => accounts.Create("Only she knows him", "", 81, 0).Id));
        NobleExchangeStoreLogic.Inst.GetNobleExchange();
        TestApp.Run(3);
        if (logsOut)
            LeaveAndEnterAs("Ben's");
        else
        {
            GameData.Inst.m_deviceId = "Ben's";
            var ana = PlayerData.Inst.id;
            LoginHttpRequest.Inst.StartGuestLogin();
            TestApp.Until(() => PlayerData.Inst.id != ana && PlayerData.Inst.IsLogined, TestApp.Standstill);
        }
        ExpectAsAfterNewStart();
    }

    [Fact]
    public void Whoever_comes_back_at_once_knows_what_he_would_know_after_a_new_start()
    {
        EnterAs("Ben's");
        ServerTime.Follow(client);
        TestApp.Run(11, 0.25);
        LeaveAndEnterAs("Ben's");
        ExpectAsAfterNewStart();
    }

    /// <summary>Ben has just come.</summary>
    void ExpectAsAfterNewStart()
    {
        TestApp.Run(11, 0.25);
        var known = Knowledge.Now(ofFeatures: true);
        client.Open("third");
        EnterAs("Ben's");
        ServerTime.Follow(client);
        TestApp.Run(11, 0.25);
        string[] faults = [.. Knowledge.Differences(known, "after a new start", Knowledge.Now(ofFeatures: true))];
        if (faults.Length > 0)
            Assert.Fail(string.Join('\n', faults));
    }

    [Fact]
    public void What_one_has_seen_is_still_new_for_the_next()
    {
        EnterAs("Ana's");
        var asker = client.Server.Play((Accounts accounts) => accounts.Create("Both know him", "", 81, 0).Id);
        var room = Door.Furnish();
        Live(room, asker);
        var things = BagLogic.Inst.LogicData.uncheckCount;
        Assert.True(things > 0);
        BagLogic.Inst.ClearNew();
        GameData.Inst.SetFriendRequestRead();
        RoomBingoLogic.Inst.LogicData.setting.soundMute = true;

        LeaveAndEnterAs("Ben's");
        Live(room, asker);
        Assert.Equal((things, 1, false), (BagLogic.Inst.LogicData.uncheckCount, GameData.Inst.GetNewFriendRequest, RoomBingoLogic.Inst.LogicData.setting.soundMute));
    }

    [Fact]
    public void Whoever_logs_out_while_he_looks_from_room_to_room_can_go_into_one_the_next_time()
    {
        EnterAs("Ana's");
        UIManager.Inst.ShowUIForms(UIDataMgr.UIChatRoomWaterfall);
        TestApp.Until(static () => RoomLogic.Inst.LogicData is { CurrentPhase: RoomPhaseEnum.Pre, roomLogined.Value: true });
        LeaveAndEnterAs("Ana's");
        Door.Enter(100_001);
    }

    [Fact]
    public void What_one_has_earned_in_rooms_is_not_shown_to_the_next()
    {
        EnterAs("Ana's");
        client.Server.Play(static (Purse purse) => purse.Give(PlayerData.Inst.id, "test", Reason.Welcome, new Amount(GoodsKind.RoomPoints, Count: 500)));
        RoomLogic.RequestRoomIntegrate(null);
        TestApp.Until(static () => RoomIntegrateLogic.Inst.LogicData.myTotalIntegrate.Value >= 500);
        LeaveAndEnterAs("Ben's");
        Assert.Equal(0, RoomIntegrateLogic.Inst.LogicData.myTotalIntegrate.Value);
    }

    [Fact]
    public void Whom_one_has_labelled_and_what_his_room_earns_is_not_shown_to_the_next()
    {
        EnterAs("Ana's");
        var number = Door.Furnish();
        var room = client.Server.Play((Vorna.LocalServer.Rooms rooms) => rooms.Find(number)!);
        client.Server.Play((RoomBook book) => book.SetLabel(ComputerPlayers.FirstId, room, 1));
        RoomLogic.Inst.RequestReqDeckLabelUserList();
        RoomLogic.Inst.RequestRoomWageInfo();
        TestApp.Until(static () => RoomLogic.Inst.LogicData is { deckLabelUserList.Value.Users.Count: 1, roomWageInfo.Value: not null });
        LeaveAndEnterAs("Ben's");
        Assert.Null(RoomLogic.Inst.LogicData.deckLabelUserList.Value);
        Assert.Null(RoomLogic.Inst.LogicData.roomWageInfo.Value);
    }

    [Fact]
    public void Free_gifts_no_longer_grow_once_the_next_player_has_left_his_room()
    {
        EnterAs("Ana's");
        Door.Enter(100_001);
        LeaveAndEnterAs("Ben's");
        Door.Enter(100_001);
        TestApp.Until(static () => UIManager.Inst.Node.GetComponent<AFKItemGiftTimer>() != null);
        UIHelper.ExitChatRoom(false, true, true, true, LeaveRoomReason.LeaveRoom);
        TestClient.Settle();
        Assert.Null(UIManager.Inst.Node.GetComponent<AFKItemGiftTimer>());
    }

    [Fact]
    public void The_room_of_somebody_who_has_left_is_not_that_of_the_next()
    {
        EnterAs("Ana's");
        client.Server.Play(static (Vorna.LocalServer.Rooms rooms) => rooms.Open(PlayerData.Inst.id, "Ana's room", "", 0));
        client.Server.Play(static (LateAnswers late) => late.Hold(RoomApiProtocal.RoomFind));
        CRPlazaLogic.Inst.RequestMyRoom();
        TestApp.Until(() => client.Server.Play(static (LateAnswers late) => late.Waiting) > 0);
        LeaveAndEnterAs("Ben's");
        var shown = new List<string?>();
        EventManager.Inst.UpdateMyRoom += room => shown.Add(room?.Name);
        client.Server.Play(static (LateAnswers late) => late.Release(RoomApiProtocal.RoomFind));
        TestApp.Until(() => client.Server.Play(static (LateAnswers late) => late.Waiting) == 0);
        TestClient.Settle();
        Assert.DoesNotContain("Ana's room", shown);
    }

    [Fact]
    public void A_guest_who_links_his_number_in_a_small_room_still_hears_it()
    {
        const string Number = "0612345";
        var code = "";
        client.Server.Messages.CodeSent += (_, sent) => code = sent;
        EnterAs("Ana's");
        Door.Enter(100_001);
        UIHelper.MinifyChatRoom();
        TestApp.Until(static () => VideoFactory.Inst.IsActive);
        GameMain.m_inst.LoginType = LoginType.MOBILE;
        LoginHttpRequest.Inst.SMSCodeSend(Number, CodeType.BIND);
        TestApp.Until(() => code.Length > 0);
        LoginHttpRequest.Inst.UserMobileBindAndJudument(code, "river 7 stones", Number);
        TestApp.Until(static () => PlayerData.Inst.LoginType == (int)LoginType.MOBILE);
        TestApp.Run(1);
        Assert.True(RoomLogic.Inst.LogicData.roomIsMinify && VideoFactory.Inst.IsActive);
    }
}
