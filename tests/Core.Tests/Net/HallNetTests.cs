using System.Collections.Concurrent;
using GameHall;
using Vorna.Engine;

namespace Vorna.Tests;

public sealed class HallNetTests : IDisposable
{
    readonly ConcurrentQueue<(int Command, byte[] Body)> heard = [];
    readonly Peer peer;
    bool echoes = true;
    volatile bool breaksOff;

    public HallNetTests()
    {
        TestApp.Start();
        peer = Peer.ForSockets(async socket =>
        {
            while (await socket.Hear() is { } message)
            {
                heard.Enqueue((message[3], message[4..]));
                if (breaksOff)
                {
                    breaksOff = false;
                    return;
                }
                if (echoes && message[3] == (int)Command.Heart)
                    await socket.Say(message);
            }
        });
        DeploymentSettings.Current = new DeploymentSettings { HallSocket = peer.Socket };
        global::Net.Message.MessageManager.Inst.RegisterHandlers();
        NetConfig.SetHallIP(peer.Socket);
        PlayerData.Inst.SetPlayerID(1007);
        PlayerData.Inst.token = "tok";
        HallNet.Inst.StartConnect();
        TestApp.Until(() => Count(Command.Login) == 1);
        HallNet.Inst.keepConnect = true;
    }

    public void Dispose()
    {
        Scene.Current.Quit();
        peer.Dispose();
    }

    int Count(Command command) => heard.Count(message => message.Command == (int)command);

    T Heard<T>(Command command) where T : class
    {
        TestApp.Until(() => Count(command) > 0);
        return Messages.Decode<T>(heard.Last(message => message.Command == (int)command).Body);
    }

    static void HearAnEcho()
    {
        var isHeard = false;
        HallNet.Inst.SendMsg<HeartRequestAndResponse, HeartRequestAndResponse>(Command.Heart, new(), _ => isHeard = true);
        TestApp.Until(() => isHeard);
    }

    [Fact]
    public void The_login_is_signed()
    {
        var login = Heard<LoginRequest>(Command.Login);
        Assert.Equal(("20501", 20501, "2.5.1"), (login.Version, login.versionNum, login.clientVersion));
        Assert.Equal(KestroHelper.MD5Encrypt($"1007+tok+{login.Time}+{DeploymentSettings.Current.SocketProof}").ToUpperInvariant(), login.Sign);
    }

    [Fact]
    public void A_line_that_says_nothing_is_renewed_after_22_seconds()
    {
        for (var second = 0; second < 40; second++)
        {
            TestApp.Run(1);
            HearAnEcho();
        }
        Assert.Equal(1, Count(Command.Login));
        Assert.Null(Scene.FindComponent<Toast>());

        // An echo that comes late would break the silence.
        TestApp.Settle();
        echoes = false;
        var told = new List<string?>();
        for (var second = 0; second < 18; second++)
        {
            TestApp.Run(1);
            told.Add(Scene.FindComponent<Toast>()?.GetComponentInChildren<Text>()?.Content);
        }
        Assert.Contains(LocalizationManager.GetLocalizationToastData("ids_toast_noNetError"), told);
        Thread.Sleep(50);
        Assert.Equal(1, Count(Command.Login));
        TestApp.Run(8);
        TestApp.Until(() => Count(Command.Login) == 2);
    }

    [Fact]
    public void A_line_that_breaks_off_is_renewed_at_once()
    {
        breaksOff = true;
        HallNet.Inst.SendTimeSync();
        TestApp.Until(() => !HallNet.Inst.IsOpen());
        TestApp.Run(4);
        TestApp.Until(() => Count(Command.Login) == 2);
    }

    [Fact]
    public void An_answer_on_the_new_line_is_not_for_whoever_has_asked_on_the_old_one()
    {
        var answered = new List<string>();
        breaksOff = true;
        Ask("on the old line");
        TestApp.Until(() => !HallNet.Inst.IsOpen());
        TestApp.Run(4);
        TestApp.Until(() => Count(Command.Login) == 2);
        Ask("on the new line");
        TestApp.Until(() => answered.Count > 0);
        Assert.Equal(["on the new line"], answered);

        void Ask(string where) => HallNet.Inst.SendMsg<HeartRequestAndResponse, HeartRequestAndResponse>(Command.Heart, new(), _ => answered.Add(where));
    }

    /// <summary>Another window can be taking over the server, and is there soon.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Whoever_waits_for_what_he_has_just_tapped_hears_at_once_that_the_line_has_broken_off(bool asks)
    {
        var button = new Node("button", Scene.Current.Root) { SizeDelta = new(100, 100) };
        button.AddComponent<Image>();
        button.AddComponent<Button>().onClick.Add(() =>
        {
            if (asks)
                HallNet.Inst.SendTimeSync();
        });
        TestApp.Run(0.1);
        Pointer.Tap(button);
        peer.Dispose();
        TestApp.Until(() => !HallNet.Inst.IsOpen());
        var isTold = false;
        for (var second = 0; second < 5; second++)
        {
            TestApp.Run(1);
            isTold |= Scene.FindComponent<Toast>() != null;
        }
        Assert.Equal(asks, isTold);
    }

    [Fact]
    public void That_a_line_has_broken_off_is_told_only_when_it_stays_away()
    {
        // Nobody has just tapped anything, and the line was not silent before.
        for (var second = 0; second < 4; second++)
        {
            TestApp.Run(1);
            HearAnEcho();
        }
        peer.Dispose();
        TestApp.Until(() => !HallNet.Inst.IsOpen());
        for (var second = 0; second < 7; second++)
        {
            TestApp.Run(1);
            Assert.Null(Scene.FindComponent<Toast>());
        }
        TestApp.Until(() => Scene.FindComponent<Toast>() != null);
    }

    [Fact]
    public void Requests_that_matter_wait_for_the_line()
    {
        HallNet.Inst.DisConnect(0);
        HallNet.Inst.SendMsgV2(MessageTypeV2.MiniGameRevive, new SyncTimeRequest());
        HallNet.Inst.SendTimeSync();
        HallNet.Inst.Reconnect();
        TestApp.Until(() => Count(Command.Login) == 2);
        HallNet.Inst.CheckLostPackageQueue();
        HallNet.Inst.CheckLostPackageQueue();
        HallNet.Inst.SendFriendAdds();
        TestApp.Until(() => Count(Command.FriendAddmsgList) == 1);
        var sent = heard.Where(message => message.Command == (int)CommandV2.PackageOuterMessageHallReq).Select(message => Messages.Decode<PackageMessageRequest>(message.Body));
        Assert.Equal([MessageTypeV2.MiniGameRevive], sent.Select(message => message.messageTypeV2));
    }

    [Fact]
    public void What_was_asked_on_a_lost_line_or_on_none_is_asked_once_on_the_next()
    {
        HallNet.Inst.SendFriendAdds();
        TestApp.Until(() => Count(Command.FriendAddmsgList) == 1);
        HallNet.Inst.DisConnect(0);
        HallNet.Inst.SendFriendAdds();
        HallNet.Inst.SendWinRateList(5);
        HallNet.Inst.SendWinRateList(6);
        HallNet.Inst.Reconnect();
        TestApp.Until(() => Count(Command.Login) == 2);
        HallNet.Inst.CheckLostPackageQueue();
        HallNet.Inst.SendGetRecentList();
        TestApp.Until(() => Count(Command.PlayerRecent) == 1);
        Assert.Equal((2, 2), (Count(Command.FriendAddmsgList), Count(Command.WinrateList)));
    }

    [Fact]
    public void What_friends_wait_for_is_said_again_when_the_line_on_which_it_was_said_is_dead()
    {
        MatchLogic.Inst.OnPrivateGameBackRequest(true);
        HallNet.Inst.SendVipRoomRequest(VipRoomOperation.Leave, new VipRoomRequestData { roomid = 7 }, false);
        HallManager.Inst.JoinVipRoomByRoomId(false, 8, 100);
        HallManager.Inst.JoinPrivateRoomByRoomId(9, "");
        HallManager.Inst.JoinTeamRoomByRoomId("123456", GameType.Normal);
        MatchLogic.Inst.LeavePrivateTable();
        HallNet.Inst.AgreeAddFriend(10, new PlayerShowInfo { Idx = 10 });
        Command[] said = [Command.MatchGamePrivateBack, Command.VipRoom, Command.VipRoom, Command.JoinGame, Command.Team, Command.MatchCancel, Command.FriendAdd];
        TestApp.Until(() => Array.TrueForAll(said, command => Count(command) > 0));
        HallNet.Inst.DisConnect(0);
        HallNet.Inst.Reconnect();
        TestApp.Until(() => Count(Command.Login) == 2);
        heard.Clear();
        HallNet.Inst.CheckLostPackageQueue();
        HallNet.Inst.SendTimeSync();
        TestApp.Until(() => Count((Command)CommandV2.PackageOuterMessageHallReq) > 0);
        Assert.Equal(said, heard.Select(static message => (Command)message.Command).Where(said.Contains));
    }

    [Fact]
    public void A_room_request_holds_only_what_its_operation_uses()
    {
        var data = new VipRoomRequestData { roomid = 5, gamepay = 100, idx2 = 3, cards = 2, degree = 4, playernum = 4 };
        HallNet.Inst.SendVipRoomRequest(VipRoomOperation.Join, data, false);
        var join = Heard<VipRoomRequest>(Command.VipRoom);
        Assert.Equal((1007, 3, 5L, 100, (int)GameID.LUDO), (join.Idx, join.Op, join.roomId, join.gamePay, join.gameId));
        Assert.False(join.ShouldSerializeStool() || join.ShouldSerializeIdx2() || join.ShouldSerializeCards() || join.ShouldSerializeplayerNum());
    }

    [Fact]
    public void Accounts_of_this_device_are_forgotten_with_what_was_stored_for_them()
    {
        HallNet.Inst.RememberAccount(7);
        HallNet.Inst.RememberAccount(9);
        PlayerPrefs.SetInt("ThemeRedData7", 1);
        PlayerPrefs.SetInt("ReportClientVersionRequest9", 1);
        PlayerPrefs.SetInt("ThemeRedData8", 1);

        // The list is the stored one, also after a restart.
        HallNet.Inst.DestroyNow();
        HallNet.Inst.ClearData();
        Assert.False(PlayerPrefs.HasKey("ThemeRedData7") || PlayerPrefs.HasKey("ReportClientVersionRequest9") || PlayerPrefs.HasKey(LoginAccountInfo.Key));
        Assert.True(PlayerPrefs.HasKey("ThemeRedData8"));
    }

    [Fact]
    public void A_failed_address_gives_way_to_the_next()
    {
        HallNet.Inst.DisConnect(0);
        NetConfig.SetHallIP("ws://127.0.0.1:1");
        var errors = 0;
        EventManager.Inst.HallNetConnectError += () => errors++;
        peer.Dispose();
        HallNet.Inst.StartConnect();
        TestApp.Until(() => errors == 1);
        HallNet.Inst.Clear();
        HallNet.Inst.StartConnect();
        TestApp.Until(() => errors == 2);
    }
}
