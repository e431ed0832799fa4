using System.Globalization;
using GameHall;
using Vorna.Engine;
using Vorna.LocalServer;
using Vorna.LocalServer.Ludo;

namespace Vorna.Tests;

/// <summary>The players of a VIP table are called to their game.</summary>
public sealed class VipTableTests : IDisposable
{
    readonly TestClient client = new();

    public void Dispose() => client.Dispose();

    static void GoToHall()
    {
        TestClient.LogIn();
        SceneLoader.Inst.LoadPlaza(null, false, MainType.BATTLE);
        TestApp.Until(() => UIManager.Inst.ExistUI(UIDataMgr.UIMain));
    }

    /// <summary>From the list of tables to the rules of his own one.</summary>
    static void OpenRules()
    {
        Hand.Tap(UIDataMgr.UIVipRoom, "host");
        TestApp.Until(() => HallData.Inst.vipRoomBet.Length > 0 && UIManager.Inst.ExistUI(UIDataMgr.UIVipCreatRoom));
    }

    [Fact]
    public void The_call_leads_to_a_board_without_undo_and_blockades_and_the_way_out_back_to_the_tables()
    {
        GoToHall();
        var me = PlayerData.Inst.id;
        var others = client.Server.Play((ComputerPlayers computers) => computers.All().Take(1).ToArray());
        var table = client.Server.Play((LudoTables tables) => tables.Open(new TableRequest(ChessGame.RoomType.Quick, TableMode.Vip, 100, [new(me, "Ann", "", 1, false), .. others]) { HasUndo = false, HasBlockades = false }))!;
        client.Server.Play((OnlinePlayers online) => online.Send(me, new VipRoomStartResponse
        {
            Idx = me,
            Roomid = table.RoomId,
            Token = table.TicketOf(me),
            gameId = (int)GameID.LUDO,
            Host = client.Server.Settings.GameSocket,
            isPrivate = LDRoomInfo.VipMode,
            gameType = GameType.Quick,
        }));
        TestApp.Until(() => UIManager.Inst.ExistUI(UIDataMgr.UILudo));
        Assert.True(LDGameManager.Inst.RoomInfo is { IsVipMode: true, IgnoreUndo: true, IgnoreBlock: true });
        TestApp.Until(() => LDGameManager.Inst.GameState != GameState.None);
        LeaveTable.Ask();
        Hand.Tap(UIDataMgr.UIMsgBoxStyle2, "btn_ok");
        TestApp.Until(() => UIManager.Inst.ExistUI(UIDataMgr.UIVipRoom));
        Assert.False(Surprise.IsAt(Lobby));
        Assert.True(PlayerData.Inst.BattleFlag);
        client.AssertNothingFailed();
    }

    static Node Lobby => UIManager.Inst.GetUI(UIDataMgr.UIVipRoom)!.Node;

    static VipRoomData? Own => HallData.Inst.myVipRoomInfo;

    [Fact]
    public void A_table_that_the_hall_can_not_open_now_can_be_opened_later()
    {
        GoToHall();
        HallManager.Inst.OnGameModeDown(GameMode.PELMARI_VIP, -1);
        OpenRules();
        client.StopServer();
        TestApp.Until(static () => !HallNet.Inst.IsOpen());
        Hand.Tap(UIDataMgr.UIVipCreatRoom, "Creat");
        TestApp.Run(0.5);
        Assert.True(UIManager.Inst.ExistUI(UIDataMgr.UIVipCreatRoom));
        client.StartServer();
    }

    [Fact]
    public void Whoever_has_lost_his_seat_with_the_server_reads_it_and_one_whose_line_broke_does_not()
    {
        GoToHall();
        HallManager.Inst.OnGameModeDown(GameMode.PELMARI_VIP, -1);
        OpenRules();
        Hand.Tap(UIDataMgr.UIVipCreatRoom, "Creat");
        TestApp.Until(static () => Own != null);
        client.LoseLine();
        TestApp.Until(static () => HallNet.Inst.IsOpen() && PlayerData.Inst.IsLogined);
        TestApp.Run(1);
        Assert.Equal((true, false), (Own != null, ReadsOfLostSeat()));
        client.KillServer();
        client.StartServer();
        TestApp.Until(ReadsOfLostSeat);
        Assert.Null(Own);
    }

    /// <summary>Others sit down elsewhere, and the lobby asks who does. All of that has the number of the answer that he waits for.</summary>
    [Fact]
    public void Whoever_has_hosted_a_table_can_go_on_at_once_whatever_the_lobby_hears_meanwhile()
    {
        GoToHall();
        HallManager.Inst.OnGameModeDown(GameMode.PELMARI_VIP, -1);
        TestApp.Until(static () => Free != null);
        OpenRules();
        Hand.See(UIDataMgr.UIVipCreatRoom, "Creat");
        TestClient.Settle();
        HallNet.Inst.PauseMsgCenter();
        var me = PlayerData.Inst.id;
        client.Server.Play((OnlinePlayers online) => online.Send(me, new VipRoomResponse { Op = VipRoomOperation.News, vipRoomEvent = VipRoomEvent.PlayerJoin, gameId = (int)GameID.LUDO, roomDatas = { Free! } }));
        Follow();
        Hand.Tap(UIDataMgr.UIVipCreatRoom, "Creat");
        Follow();
        HallNet.Inst.ResumeMsgCenter();
        TestApp.Until(static () => Own != null);
        Assert.False(Surprise.IsAt(Lobby));

        static void Follow() => Surprise.Follow(0, static () => HallNet.Inst.SendVipRoomRequest(VipRoomOperation.Followed, new VipRoomRequestData { roomids = "" }, false));
    }

    static bool ReadsOfLostSeat() => Scene.Current.Root.GetComponentsInChildren<Text>().Any(static text => text.Content == LocalizationManager.GetLocalizationToastData("ids_toast_viproom_gone"));

    [Fact]
    public void Whoever_opens_the_rules_while_the_hall_is_away_can_host_when_it_is_back()
    {
        GoToHall();
        HallManager.Inst.OnGameModeDown(GameMode.PELMARI_VIP, -1);
        Hand.See(UIDataMgr.UIVipRoom, "host");
        HallNet.Inst.WebSocket.DisConnect();
        Hand.Tap(UIDataMgr.UIVipRoom, "host");
        Assert.False(CanHost());
        HallNet.Inst.StartReconnect();
        TestApp.Until(CanHost);
    }

    static bool CanHost() => Hand.Part(UIDataMgr.UIVipCreatRoom, "Creat")!.GetComponent<Button>()!.Interactable;

    [Fact]
    public void Whoever_goes_from_the_rules_to_the_shop_before_the_stakes_are_told_can_host_when_he_is_back()
    {
        GoToHall();
        UIManager.Inst.ShowUIForms(UIDataMgr.UIVipCreatRoom);
        Scene.Current.Step();
        Assert.False(CanHost());
        UIManager.Inst.ShowUIForms(UIDataMgr.UIStoreNew, null);
        TestApp.Until(static () => HallData.Inst.vipRoomBet.Length > 0);
        Hand.Tap(UIDataMgr.UIStoreNew, "Panel/Close");
        TestApp.Until(CanHost);
    }

    [Fact]
    public void Whoever_leaves_his_table_while_the_hall_is_away_has_left_it_when_it_is_back()
    {
        GoToHall();
        var (me, coins) = (PlayerData.Inst.id, client.CoinsOf(PlayerData.Inst.id));
        HallManager.Inst.OnGameModeDown(GameMode.PELMARI_VIP, -1);
        OpenRules();
        Hand.Tap(UIDataMgr.UIVipCreatRoom, "Creat");
        TestApp.Until(static () => Own != null);
        TestClient.Settle();
        HallNet.Inst.WebSocket.DisConnect();
        Hand.Tap(UIDataMgr.UIVipRoom, "Close");
        Hand.Tap(UIDataMgr.UISelect, "Confrim");
        HallNet.Inst.StartReconnect();
        TestApp.Until(() => client.CoinsOf(me) == coins);
        TestClient.Settle();
        Assert.False(UIManager.Inst.ExistUI(UIDataMgr.UIVipRoom));
    }

    [Fact]
    public void A_host_reads_that_his_table_closes_for_those_who_sit_there()
    {
        GoToHall();
        HallManager.Inst.OnGameModeDown(GameMode.PELMARI_VIP, -1);
        OpenRules();
        Hand.Tap(UIDataMgr.UIVipCreatRoom, "Creat");
        TestApp.Until(static () => Own != null);
        while (Own!.Players.Count == 1)
        {
            client.Server.Advance(TimeSpan.FromSeconds(1));
            TestClient.Settle();
        }
        Hand.Tap(UIDataMgr.UIVipRoom, "Close");
        TestApp.Until(static () => UIManager.Inst.GetUI(UIDataMgr.UISelect)?.Node.GetComponentsInChildren<Text>().Any(static text => text.Content.Contains("for everybody")) == true);
    }

    [Theory]
    [InlineData(GameMode.PELMARI_VIP)]
    [InlineData(GameMode.PELMARI_1v1)]
    public void Whoever_was_off_the_line_when_his_game_began_is_asked_whether_he_goes_there(GameMode page)
    {
        GoToHall();
        HallManager.Inst.OnGameModeDown(page, -1);
        TestApp.Until(static () => !UIManager.Inst.ExistUI(UIDataMgr.UIMain));
        var others = client.Server.Play((ComputerPlayers computers) => computers.All().Take(1).ToArray());
        var me = PlayerData.Inst.id;
        client.Server.Play((LudoTables tables) => tables.Open(new TableRequest(ChessGame.RoomType.Quick, TableMode.Vip, 100, [new(me, "Ann", "", 1, false), .. others])));
        HallNet.Inst.WebSocket.DisConnect();
        HallNet.Inst.StartReconnect();
        TestApp.Until(static () => UIManager.Inst.ExistUI(UIDataMgr.UIMsgBox));
        Hand.Tap(UIDataMgr.UIMsgBox, "btn_ok");
        TestApp.Until(static () => UIManager.Inst.ExistUI(UIDataMgr.UILudo));
    }

    [Fact]
    public void A_friend_whom_the_hall_can_not_call_now_can_be_invited_later()
    {
        GoToHall();
        // Some of them sit at tables already.
        var friends = client.Server.Play((ComputerPlayers computers) => computers.All().TakeLast(20).ToArray());
        client.Server.Play((Friendships friendships) => Array.ForEach(friends, friend => friendships.Join(PlayerData.Inst.id, friend.Id)));
        HallManager.Inst.OnGameModeDown(GameMode.PELMARI_VIP, -1);
        OpenRules();
        Hand.Tap(UIDataMgr.UIVipCreatRoom, "Creat");
        TestApp.Until(static () => Own != null && GameData.Inst.friendList.gameFriends.Count > 0);
        Pointer.Tap(Lobby.GetComponentsInChildren<VipMyRoom>().First().Node.GetComponentsInChildren<UIVipRoomPlayerItem>().First(static seat => seat.PlayerId == 0).Node.Find("add")!);
        Hand.See(UIDataMgr.UIFriendList, "Invite");
        HallNet.Inst.WebSocket.DisConnect();
        Hand.Tap(UIDataMgr.UIFriendList, "Invite");
        Assert.True(Hand.Shows(UIDataMgr.UIFriendList, "Invite"));
    }

    [Fact]
    public void Whoever_hosts_a_table_sees_it_above_the_others_and_gets_his_stake_back_when_he_leaves()
    {
        GoToHall();
        var coins = PlayerData.Inst.gold;
        HallManager.Inst.OnGameModeDown(GameMode.PELMARI_VIP, -1);
        TestApp.Until(() => HallData.Inst.vipRoomListInfo.Count > 3 && Lobby.GetComponentsInChildren<UIVipRoomItem>().Any());

        OpenRules();
        Hand.Tap(UIDataMgr.UIVipCreatRoom, "Creat");
        TestApp.Until(() => Own != null && Lobby.GetComponentsInChildren<VipMyRoom>().Any());
        TestApp.Until(() => PlayerData.Inst.gold == coins - Own!.gamePay);
        Assert.False(Lobby.FindBelow("bottom")!.ActiveInHierarchy);
        Hand.Tap(UIDataMgr.UIVipRoom, "btnReward");
        Assert.True(Lobby.FindBelow("coinDrop")!.ActiveInHierarchy);
        Hand.Tap(UIDataMgr.UIVipRoom, "btnReward");
        TestApp.Until(static () => !Lobby.FindBelow("coinDrop")!.ActiveInHierarchy);
        Hand.Tap(UIDataMgr.UIVipRoom, "btnReward");
        Pointer.Tap(Hand.Part(UIDataMgr.UIVipRoom, "node/top")!);
        TestApp.Until(static () => !Lobby.FindBelow("coinDrop")!.ActiveInHierarchy);

        // The game begins soon after somebody has come.
        TestApp.Until(() => Own?.Players.Count == 2);
        Hand.Tap(UIDataMgr.UIVipRoom, "hello");
        TestApp.Until(static () => Lobby.GetComponentsInChildren<VipMyRoom>().First().Node.GetComponentsInChildren<UIVipRoomPlayerItem>()
            .Any(static seat => seat.PlayerId == PlayerData.Inst.id && seat.Node.FindBelow("ProText")!.ActiveInHierarchy));
        HallNet.Inst.SendVipRoomRequest(VipRoomOperation.Leave, new VipRoomRequestData { roomid = Own!.Roomid }, false);
        TestApp.Until(() => Own == null && PlayerData.Inst.gold == coins);
        Assert.True(Lobby.FindBelow("bottom")!.ActiveInHierarchy);
        client.AssertNothingFailed();
    }

    [Fact]
    public void Whoever_looks_for_a_table_to_watch_sees_only_these()
    {
        GoToHall();
        HallManager.Inst.OnGameModeDown(GameMode.PELMARI_VIP, -1);
        TestApp.Until(() => HallData.Inst.vipRoomListInfo.Count > 3 && Lobby.GetComponentsInChildren<UIVipRoomItem>().Any());
        var picture = Lobby.FindBelow("showType")!.Find("icon")!.GetComponent<Image>()!;
        var all = picture.Sprite;
        Hand.Tap(UIDataMgr.UIVipRoom, "showType");
        Hand.Draw("kinds");
        Hand.Tap(UIDataMgr.UIVipRoom, "spectator");
        TestClient.Settle();
        Hand.Draw("to-watch");
        Assert.NotSame(all, picture.Sprite);
        Assert.All(Lobby.GetComponentsInChildren<UIVipRoomItem>().Where(static row => row.Node.ActiveInHierarchy), static row => Assert.True(row.Node.Find("spectator")!.ActiveSelf));
        Hand.Tap(UIDataMgr.UIVipRoom, "showType");
        Hand.Tap(UIDataMgr.UIVipRoom, "showall");
        Assert.Same(all, picture.Sprite);
    }

    [Fact]
    public void Whoever_taps_a_seat_just_when_a_new_table_moves_the_list_sits_down_nowhere()
    {
        // Nothing tells him any more that he can host tables, and the list stands higher.
        TestClient.LogIn();
        client.StayAway(TimeSpan.FromDays(8));
        client.Open("first");
        GoToHall();
        HallManager.Inst.OnGameModeDown(GameMode.PELMARI_VIP, -1);
        TestApp.Until(static () => HallData.Inst.vipRoomListInfo.Count > 3 && Lobby.GetComponentsInChildren<UIVipRoomItem>().Any());
        TestApp.Run(1);
        var row = Lobby.GetComponentsInChildren<UIVipRoomItem>().First().Node;
        Assert.False(Surprise.IsAt(row));
        FrameContext.Post(static () => UIDataMgr.UIVipRoom.Tell(VipRoomOp.VIPROOMEVENT, VipRoomEvent.Create, new List<VipRoomData>()));
        TestApp.Until(static () => Lobby.FindBelow("newroomBtn")!.ActiveInHierarchy, TestApp.Standstill);
        Assert.True(Surprise.IsAt(row));
    }

    [Fact]
    public void The_rows_that_the_wheel_brings_in_show_who_sits_down_there()
    {
        GoToHall();
        HallManager.Inst.OnGameModeDown(GameMode.PELMARI_VIP, -1);
        TestApp.Until(static () => HallData.Inst.vipRoomListInfo.Count > 3 && Lobby.GetComponentsInChildren<UIVipRoomItem>().Any());
        var list = Lobby.GetComponentsInChildren<List>().Single(static list => list.Node.GetComponentsInChildren<UIVipRoomItem>().Any());
        TestClient.Settle();
        // A finger goes to the end, and the wheel back to the first table.
        Hand.Drag(list.Node.LocalToWorld(list.Node.Rect.Centre), new(0, 900));
        TestApp.Run(1);
        TestClient.Settle();
        var table = HallData.Inst.vipRoomListInfo[0];
        Assert.DoesNotContain(list.Node.GetComponentsInChildren<UIVipRoomItem>(), row => row.m_roomId == table.Roomid);
        Pointer.Wheel(list.Node.LocalToWorld(list.Node.Rect.Centre), new(0, 20));
        TestApp.Until(() => list.Node.GetComponentsInChildren<UIVipRoomItem>().Any(row => row.m_roomId == table.Roomid));
        TestApp.Run(1);
        TestClient.Settle();
        var guest = client.Server.Play((ComputerPlayers computers) => computers.All().First(static other =>
            HallData.Inst.vipRoomListInfo.TrueForAll(known => known.Players.TrueForAll(seat => seat.Player!.playerShowInfo!.Idx != other.Id))).Id);
        client.Server.Play((HostedTables tables) => tables.Seat(guest, table.createIdx));
        TestClient.Settle();
        Assert.True(HallData.Inst.vipRoomListInfo.Single(known => known.Roomid == table.Roomid).Players.Count > table.Players.Count);
    }

    [Fact]
    public void Whoever_turns_the_wheel_comes_to_the_last_of_many_tables()
    {
        const int many = 150;
        GoToHall();
        HallManager.Inst.OnGameModeDown(GameMode.PELMARI_VIP, -1);
        TestApp.Until(static () => HallData.Inst.vipRoomListInfo.Count > 3 && Lobby.GetComponentsInChildren<UIVipRoomItem>().Any());
        var list = Lobby.GetComponentsInChildren<List>().Single(static list => list.Node.GetComponentsInChildren<UIVipRoomItem>().Any());
        var last = HallData.Inst.vipRoomListInfo[^1];
        HallData.Inst.vipRoomListInfo.InsertRange(0, Enumerable.Range(1, many).Select(number => new VipRoomData { Roomid = number, maxPlayerNum = last.maxPlayerNum, gamePay = last.gamePay, gameId = last.gameId }));
        UIDataMgr.UIVipRoom.Tell(VipRoomOp.INITVIEW);
        for (var turn = 0; turn < 40; turn++)
        {
            Pointer.Wheel(list.Node.LocalToWorld(list.Node.Rect.Centre), new(0, -20));
            TestApp.Run(0.5);
        }
        Assert.Contains(list.Node.GetComponentsInChildren<UIVipRoomItem>(), row => row.m_roomId == last.Roomid);
    }

    [Fact]
    public void Whoever_copies_the_number_of_his_table_has_a_free_seat_for_whom_he_sends_it_to()
    {
        GoToHall();
        HallManager.Inst.OnGameModeDown(GameMode.PELMARI_VIP, -1);
        OpenRules();
        Hand.Tap(UIDataMgr.UIVipCreatRoom, "Creat");
        TestApp.Until(static () => Own != null);
        Hand.Tap(UIDataMgr.UIVipRoom, "copy");
        Assert.Equal($"{PlayerData.Inst.m_prettyID}", Clipboard.Text);
        TestClient.Settle();
        client.Server.Advance(TimeSpan.FromSeconds(20));
        TestClient.Settle();
        Assert.Single(Own!.Players);
    }

    [Fact]
    public void Whoever_wanted_to_host_a_table_for_a_friend_and_sits_down_at_another_one_invites_nobody_there()
    {
        GoToHall();
        HallManager.Inst.JumpVipRoom(client.Server.Play((ComputerPlayers computers) => computers.All()[0].Id));
        TestApp.Until(static () => Free != null);
        Hand.Tap(UIDataMgr.UIVipRoom, "seat");
        TestApp.Until(static () => Own != null);
        TestClient.Settle();
        Assert.NotEqual(LocalizationManager.GetSocketError($"{(int)ErrorCode.ViproomKickFailNotOwner}", out _), Scene.FindComponent<Toast>()?.GetComponentInChildren<Text>()?.Content);
    }

    [Fact]
    public void Whoever_has_thought_better_of_a_table_for_a_friend_calls_him_to_no_later_one()
    {
        GoToHall();
        var friend = client.Server.Play((ComputerPlayers computers) => computers.All()[0].Id);
        client.Server.Play((Friendships friendships) => friendships.Join(PlayerData.Inst.id, friend));
        TestApp.Until(() => GameData.Inst.IsFriend(friend, false) && RoomNet.Inst.Authed);
        HallManager.Inst.JumpVipRoom(friend);
        Hand.Tap(UIDataMgr.UIVipRoom, "Close");
        TestApp.Until(static () => !UIManager.Inst.ExistUI(UIDataMgr.UIVipRoom));
        LDGameManager.Inst.RoomInfo.SetGameMode(LDRoomInfo.VipMode);
        UIManager.Inst.ShowUIForms(UIDataMgr.UISkinBoxNew);
        Hand.Tap(UIDataMgr.UISkinBoxNew, "empty/go");
        TestApp.Until(static () => HallData.Inst.vipRoomBet.Length > 0);
        Hand.Tap(UIDataMgr.UIVipCreatRoom, "Creat");
        TestApp.Until(static () => Own != null);
        TestClient.Settle();
        Assert.DoesNotContain(ChatMsgManager.Inst.GetSessionMsgList(ChatMsgManager.MakeSessionId(friend), 0, 50), static line => line.type == $"{(int)ChatMessageType.GAMEINVITE}");
    }

    [Fact]
    public void The_friend_for_whom_he_hosts_a_table_is_invited_whomever_he_has_written_to_meanwhile()
    {
        GoToHall();
        var friends = client.Server.Play((ComputerPlayers computers) => computers.All().Take(2).Select(static player => player.Id).ToArray());
        foreach (var friend in friends)
            client.Server.Play((Friendships friendships) => friendships.Join(PlayerData.Inst.id, friend));
        TestApp.Until(() => friends.All(static friend => GameData.Inst.IsFriend(friend, false)) && RoomNet.Inst.Authed);
        HallManager.Inst.JumpVipRoom(friends[0]);
        Hand.See(UIDataMgr.UIVipRoom, "host");
        UIManager.Inst.ShowUIForms(UIDataMgr.UIPrivateChatSession, PrivateChatData.With(GameData.Inst.GetGameFriendById(friends[1])!));
        Hand.Tap(UIDataMgr.UIPrivateChatSession, "header/Close");
        OpenRules();
        Hand.Tap(UIDataMgr.UIVipCreatRoom, "Creat");
        TestApp.Until(static () => Own != null);
        TestClient.Settle();
        Assert.Equal([true, false], friends.Select(static friend =>
            ChatMsgManager.Inst.GetSessionMsgList(ChatMsgManager.MakeSessionId(friend), 0, 50).Exists(static line => line.type == $"{(int)ChatMessageType.GAMEINVITE}")));
    }

    [Fact]
    public void The_last_seconds_before_a_hosted_game_go_on_behind_another_page()
    {
        ServerTime.Follow(client);
        GoToHall();
        HallManager.Inst.OnGameModeDown(GameMode.PELMARI_VIP, -1);
        TestApp.Until(() => HallData.Inst.vipRoomListInfo.Count > 3 && Lobby.GetComponentsInChildren<UIVipRoomItem>().Any());
        OpenRules();
        Hand.Tap(UIDataMgr.UIVipCreatRoom, "togglePlayer2");
        Hand.Tap(UIDataMgr.UIVipCreatRoom, "Creat");
        TestApp.Until(() => Own?.Players.Count == 2, 60);
        UIManager.Inst.ShowUIForms(UIDataMgr.UIStoreNew, null);
        TestApp.Run(3);
        Hand.Tap(UIDataMgr.UIStoreNew, "Panel/Close");
        TestApp.Run(0.5);
        Assert.InRange(SecondsLeft, 1, 7);

        // He was away for a moment, and the hall counts anew.
        client.LoseLine();
        TestApp.Until(static () => HallNet.Inst.IsOpen() && Own?.Players.Count == 2);
        TestClient.Settle();
        TestApp.Run(0.2);
        Assert.InRange(SecondsLeft, 8, 10);
    }

    [Fact]
    public void A_table_whose_seats_are_all_taken_tells_that_it_waits_for_somebody_to_come_back()
    {
        GoToHall();
        HallManager.Inst.OnGameModeDown(GameMode.PELMARI_VIP, -1);
        OpenRules();
        Hand.Tap(UIDataMgr.UIVipCreatRoom, "togglePlayer2");
        Hand.Tap(UIDataMgr.UIVipCreatRoom, "Creat");
        TestApp.Until(static () => Own?.Players.Count == 2, 60);
        Lobby.GetComponentInChildren<HostedPanel>()!.SetInfo(Own!, allIsReady: false);
        Assert.Equal("Begins as soon as everybody is back", Hand.Text(UIDataMgr.UIVipRoom, "wait/time"));
    }

    [Fact]
    public void Whoever_loses_the_line_just_before_his_game_is_asked_no_more_whether_to_wait_when_it_is_back()
    {
        GoToHall();
        HallManager.Inst.OnGameModeDown(GameMode.PELMARI_VIP, -1);
        OpenRules();
        Hand.Tap(UIDataMgr.UIVipCreatRoom, "togglePlayer2");
        Hand.Tap(UIDataMgr.UIVipCreatRoom, "Creat");
        TestApp.Until(static () => HallData.Inst.StartVipGame, 60);
        client.StopServer();
        TestApp.Until(static () => UIManager.Inst.ExistUI(UIDataMgr.UIReconnectBox));
        client.StartServer();
        TestApp.Until(static () => HallNet.Inst.IsOpen());
        TestClient.Settle();
        Assert.False(UIManager.Inst.ExistUI(UIDataMgr.UIReconnectBox));
    }

    static int SecondsLeft => int.Parse(Hand.Text(UIDataMgr.UIVipRoom, "wait/time").Split(' ')[2], CultureInfo.InvariantCulture);

    [Fact]
    public void A_seat_that_was_taken_in_a_talk_leads_back_to_the_lobby()
    {
        GoToHall();
        var friend = client.Server.Play((ComputerPlayers computers) => computers.All()[0].Id);
        client.Server.Play((Friendships friendships) => friendships.Join(PlayerData.Inst.id, friend));
        HallManager.Inst.OnGameModeDown(GameMode.PELMARI_VIP, -1);
        TestApp.Until(() => GameData.Inst.IsFriend(friend, false) && UIManager.Inst.ExistUI(UIDataMgr.UIVipRoom) && Free != null);
        UIManager.Inst.ShowUIForms(UIDataMgr.UIPrivateChatSession, PrivateChatData.With(GameData.Inst.GetGameFriendById(friend)!));
        Assert.False(UIManager.Inst.ExistUI(UIDataMgr.UIVipRoom));
        HallManager.Inst.JoinVipRoomByRoomId(false, Free!.Roomid, Free.gamePay);
        TestApp.Until(static () => Own != null && UIManager.Inst.ExistUI(UIDataMgr.UIVipRoom));
        client.AssertNothingFailed();
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Whoever_waits_at_a_table_hears_that_its_host_has_closed_it_also_behind_the_shop(bool isInShop)
    {
        GoToHall();
        HallManager.Inst.OnGameModeDown(GameMode.PELMARI_VIP, -1);
        TestApp.Until(static () => Free != null);
        HallManager.Inst.JoinVipRoomByRoomId(false, Free!.Roomid, Free.gamePay);
        TestApp.Until(static () => Own != null);
        if (isInShop)
            UIManager.Inst.ShowUIForms(UIDataMgr.UIStoreNew, null);
        var host = Own!.createIdx;
        client.Server.Play((Happenings happenings) => happenings.Tell(new WaitsElsewhere(host)));
        TestApp.Until(static () => Scene.FindComponent<Toast>()?.GetComponentInChildren<Text>()?.Content == LocalizationManager.GetLocalizationToastData("ids_toast_the room has been disbanded"));
        Assert.Null(Own);
    }

    /// <summary>The others come up to its place, and a seat there is paid for with one tap.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_tap_that_is_on_its_way_when_the_own_table_closes_takes_no_seat_at_another_one(bool isHost)
    {
        GoToHall();
        // Some of the others ask for more than a newcomer has.
        client.Server.Play((Purse purse) => purse.Give(PlayerData.Inst.id, "a present", Reason.Welcome, Amount.Coins(1_000_000)));
        TestApp.Until(static () => PlayerData.Inst.gold > 1_000_000);
        HallManager.Inst.OnGameModeDown(GameMode.PELMARI_VIP, -1);
        TestApp.Until(static () => Free != null);
        if (isHost)
        {
            OpenRules();
            Hand.Tap(UIDataMgr.UIVipCreatRoom, "Creat");
        }
        else
            HallManager.Inst.JoinVipRoomByRoomId(false, Free!.Roomid, Free.gamePay);
        TestApp.Until(static () => Own != null);
        TestApp.Run(1);
        if (isHost)
        {
            Hand.Tap(UIDataMgr.UIVipRoom, "leave");
            Hand.See(UIDataMgr.UISelect, "Confrim");
            Pointer.Tap(Hand.Part(UIDataMgr.UISelect, "Confrim")!);
        }
        else
            client.Server.Play((Happenings happenings) => happenings.Tell(new WaitsElsewhere(Own!.createIdx)));
        TestApp.Until(static () => Own == null);
        var seat = FreeSeat()!;
        Pointer.Tap(seat.LocalToWorld(seat.Rect.Centre));
        TestClient.Settle();
        Assert.Null(Own);
        TestApp.Until(static () => !Surprise.IsAt(FreeSeat()));
        var again = FreeSeat()!;
        Pointer.Tap(again.LocalToWorld(again.Rect.Centre));
        TestApp.Until(static () => Own != null);

        static Node? FreeSeat() => Lobby.GetComponentsInChildren<UIVipRoomItem>().SelectMany(static row => row.Node.GetComponentsInChildren<UIVipRoomPlayerItem>())
            .Select(static seat => seat.Node.Find("add")!).FirstOrDefault(static add => add.ActiveInHierarchy && Pointer.Reaches(add));
    }

    [Fact]
    public void What_he_writes_over_his_hosted_table_outlives_a_broken_line()
    {
        const string words = "half a sentence";
        GoToHall();
        HallManager.Inst.OnGameModeDown(GameMode.PELMARI_VIP, -1);
        OpenRules();
        Hand.Tap(UIDataMgr.UIVipCreatRoom, "Creat");
        TestApp.Until(static () => Own != null);
        UIManager.Inst.ShowUIForms(UIDataMgr.UIPrivateChatSession, PrivateChatData.With(new() { Idx = 2, nikeName = "player 2" }));
        Hand.Type(UIDataMgr.UIPrivateChatSession, "msgContent", words);
        HallNet.Inst.WebSocket.DisConnect();
        HallNet.Inst.StartReconnect();
        TestApp.Until(static () => HallNet.Inst.IsOpen() && Own == null);
        TestClient.Settle();
        client.Server.Advance(TimeSpan.FromSeconds(5));
        TestApp.Until(static () => Own != null);
        Assert.Equal(words, Hand.Part(UIDataMgr.UIPrivateChatSession, "msgContent")?.GetComponent<InputField>()!.Content);

        var (me, guest) = (PlayerData.Inst.id, client.Server.Play((ComputerPlayers computers) => computers.All()[^1].Id));
        client.Server.Play((HostedTables tables) => tables.Seat(guest, me));
        UIManager.Inst.CloseUIForms(UIDataMgr.UIPrivateChatSession);
        TestApp.Until(() => Lobby.GetComponentsInChildren<VipMyRoom>().First().Node.GetComponentsInChildren<UIVipRoomPlayerItem>().Any(seat => seat.PlayerId == guest));
    }

    /// <summary>The emptiest one: the house's people sit down too.</summary>
    static VipRoomData? Free => HallData.Inst.vipRoomListInfo.Where(static table => table.roomStatus == RoomStatus.Waiting && table.Players.Count < table.maxPlayerNum)
        .MinBy(static table => table.Players.Count - table.maxPlayerNum);

    [Fact]
    public void Whoever_comes_back_with_a_new_window_is_led_to_his_table()
    {
        GoToHall();
        HallManager.Inst.OnGameModeDown(GameMode.PELMARI_VIP, -1);
        OpenRules();
        Hand.Tap(UIDataMgr.UIVipCreatRoom, "Creat");
        TestApp.Until(() => Own != null);

        TestClient.Close();
        client.Open("first");
        GoToHall();
        client.Server.Advance(TimeSpan.FromSeconds(5));
        TestApp.Until(() => UIManager.Inst.ExistUI(UIDataMgr.UIVipRoom) && Own?.createIdx == PlayerData.Inst.id);
        client.AssertNothingFailed();
    }

    [Fact]
    public void The_host_of_two_teams_chooses_with_whom_he_plays()
    {
        GoToHall();
        HallManager.Inst.OnGameModeDown(GameMode.PELMARI_VIP, -1);
        OpenRules();
        Hand.Tap(UIDataMgr.UIVipCreatRoom, "toggleTeam");
        Hand.Tap(UIDataMgr.UIVipCreatRoom, "Creat");
        Hand.Tap(UIDataMgr.UIVipRoom, "player/2/set");
        TestApp.Until(static () => Own?.Players.Find(static seat => seat.Player!.playerShowInfo!.Idx == PlayerData.Inst.id)?.Stool == 3);
        Hand.Draw("host of two teams");
        client.AssertNothingFailed();
    }

    [Fact]
    public void Whoever_greets_five_times_in_a_row_is_heard_each_time()
    {
        GoToHall();
        HallManager.Inst.OnGameModeDown(GameMode.PELMARI_VIP, -1);
        OpenRules();
        Hand.Tap(UIDataMgr.UIVipCreatRoom, "Creat");
        var said = 0;
        EventManager.AddEvent<VipRoomResponse>(nameof(Command.VipRoom), this, news => said += IsOwnGreeting(news) ? 1 : 0);
        for (var time = 0; time < 5; time++)
            Hand.Tap(UIDataMgr.UIVipRoom, "hello");
        TestClient.Settle();
        Assert.Equal(5, said);

        static bool IsOwnGreeting(VipRoomResponse news) =>
            news.vipRoomEvent == VipRoomEvent.Chat && news.roomDatas is [var table] && table.Players[0].Player!.playerShowInfo!.Idx == PlayerData.Inst.id;
    }

    [Fact]
    public void A_table_that_ends_takes_the_list_of_whom_to_invite_along()
    {
        GoToHall();
        HallManager.Inst.OnGameModeDown(GameMode.PELMARI_VIP, -1);
        OpenRules();
        Hand.Tap(UIDataMgr.UIVipCreatRoom, "Creat");
        TestApp.Until(static () => Own != null);
        Pointer.Tap(Lobby.GetComponentsInChildren<VipMyRoom>().First().Node.GetComponentsInChildren<UIVipRoomPlayerItem>().First(static seat => seat.PlayerId == 0).Node.Find("add")!);
        Assert.True(UIManager.Inst.ExistUI(UIDataMgr.UIFriendList));
        HallNet.Inst.SendVipRoomRequest(VipRoomOperation.Leave, new VipRoomRequestData { roomid = Own!.Roomid }, false);
        TestApp.Until(static () => Own == null);
        Assert.False(UIManager.Inst.ExistUI(UIDataMgr.UIFriendList));
    }

    [Fact]
    public void A_table_that_is_full_shows_its_host_that_it_begins_and_not_whom_he_could_invite()
    {
        GoToHall();
        HallManager.Inst.OnGameModeDown(GameMode.PELMARI_VIP, -1);
        OpenRules();
        Hand.Tap(UIDataMgr.UIVipCreatRoom, "togglePlayer2");
        Hand.Tap(UIDataMgr.UIVipCreatRoom, "Creat");
        TestApp.Until(static () => Own != null);
        Pointer.Tap(Lobby.GetComponentsInChildren<VipMyRoom>().First().Node.GetComponentsInChildren<UIVipRoomPlayerItem>().First(static seat => seat.PlayerId == 0).Node.Find("add")!);
        Assert.True(UIManager.Inst.ExistUI(UIDataMgr.UIFriendList));
        var (me, guest) = (PlayerData.Inst.id, client.Server.Play((ComputerPlayers computers) => computers.All()[^1].Id));
        client.Server.Play((HostedTables tables) => tables.Seat(guest, me));
        TestApp.Until(static () => Own?.Players.Count == 2);
        Assert.False(UIManager.Inst.ExistUI(UIDataMgr.UIFriendList));
    }

    [Fact]
    public void Whoever_hosts_before_the_hall_has_told_of_his_ticket_does_not_read_that_he_may_not()
    {
        GoToHall();
        HallManager.Inst.OnGameModeDown(GameMode.PELMARI_VIP, -1);
        TestApp.Until(static () => PlayerData.Inst.viproomCoupon_ExpireTimeSpan > 0);
        PlayerData.Inst.viproomCoupon_ExpireTimeSpan = 0;
        OpenRules();
        Hand.Tap(UIDataMgr.UIVipCreatRoom, "Creat");
        TestApp.Until(static () => Own != null);
    }

    [Fact]
    public void A_table_is_found_by_a_number_with_blanks_and_in_the_digits_of_another_language()
    {
        TestClient.LogIn();
        HallNet.Inst.SendVipRoomRequest(VipRoomOperation.List, null, false);
        TestApp.Until(() => HallData.Inst.vipRoomListInfo.Count > 0);
        var number = $"{HallData.Inst.vipRoomListInfo[0].createIdx}";
        UIManager.Inst.ShowUIForms(UIDataMgr.UIVipSearch);
        var window = UIManager.Inst.GetUI(UIDataMgr.UIVipSearch)!.Node;
        window.FindBelow("InputField")!.GetComponent<InputField>()!.Content = string.Concat(number[..3].Select(digit => (char)('٠' + digit - '0'))) + " " + number[3..];
        Hand.Tap(UIDataMgr.UIVipSearch, "search");
        TestApp.Until(() => window.FindBelow("searchRoom")!.ActiveInHierarchy);
        client.AssertNothingFailed();
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_table_that_was_found_shows_who_sits_down_also_after_a_broken_line_or_a_visit_to_the_shop(bool isInShop)
    {
        GoToHall();
        HallManager.Inst.OnGameModeDown(GameMode.PELMARI_VIP, -1);
        TestApp.Until(static () => Free != null);
        UIManager.Inst.ShowUIForms(UIDataMgr.UIVipSearch);
        var (window, table) = (UIManager.Inst.GetUI(UIDataMgr.UIVipSearch)!.Node, Free!);
        window.FindBelow("InputField")!.GetComponent<InputField>()!.Content = $"{table.Roomid}";
        Hand.Tap(UIDataMgr.UIVipSearch, "search");
        TestApp.Until(() => Guests() > 0);
        TestClient.Settle();
        var before = Guests();
        var sitting = HallData.Inst.vipRoomListInfo.SelectMany(static known => known.Players).Select(static seat => seat.Player!.playerShowInfo!.Idx).ToHashSet();
        var guest = client.Server.Play((ComputerPlayers computers) => computers.All().First(other => !sitting.Contains(other.Id)).Id);

        if (isInShop)
            UIManager.Inst.ShowUIForms(UIDataMgr.UIStoreNew, null);
        else
        {
            EventManager.Inst.lostNet.Invoke();
            TestApp.Until(static () => HallNet.Inst.IsOpen(), TestApp.Standstill);
        }
        TestClient.Settle();
        client.Server.Play((HostedTables tables) => tables.Seat(guest, table.createIdx));
        TestClient.Settle();
        if (isInShop)
        {
            Hand.Tap(UIDataMgr.UIStoreNew, "Panel/Close");
            TestClient.Settle();
        }
        // The next one who comes would show him too.
        Assert.True(Guests() > before);

        int Guests() => window.GetComponentsInChildren<UIVipRoomPlayerItem>().Count(static seat => seat.PlayerId != 0);
    }

    static void GoToBingo()
    {
        GoToHall();
        TestApp.Until(() => BingoLogic.Inst.LogicData.BingoVipConfig?.bingoViproomConfigs.Count > 0 && BingoMatchData.KnowsBingo);
    }

    static void OpenRound()
    {
        Hand.Tap(UIDataMgr.UIVipBingoRoom, "host");
        Hand.Tap(UIDataMgr.UIVipBingoCreatRoom, "choices/StakeCard");
        Hand.Tap(UIDataMgr.UIVipBingoCreatRoom, "Creat");
        TestApp.Until(() => HallData.Inst.myVipBingoRoomInfo != null);
    }

    [Fact]
    public void Whoever_begins_his_round_just_as_another_player_leaves_can_go_on_at_once()
    {
        GoToBingo();
        UIManager.Inst.ShowUIForms(UIDataMgr.UIVipBingoRoom);
        OpenRound();
        Hand.See(UIDataMgr.UIVipBingoRoom, "start");
        var start = Hand.Part(UIDataMgr.UIVipBingoRoom, "start")!;
        // Until a moment ago there were enough cards.
        start.GetComponent<Button>()!.Interactable = true;
        Pointer.Tap(start);
        TestClient.Settle();
        Assert.False(Hand.Shows(UIDataMgr.UIVipBingoRoom, "m_mask"));
    }

    [Fact]
    public void Whoever_wants_a_seat_before_the_rounds_are_told_chooses_his_cards()
    {
        GoToBingo();
        HallNet.Inst.PauseMsgCenter();
        UIManager.Inst.ShowUIForms(UIDataMgr.UIVipBingoRoom);
        Hand.Tap(UIDataMgr.UIVipBingoRoom, "seat");
        HallNet.Inst.ResumeMsgCenter();
        Hand.Tap(UIDataMgr.UIVipBingoQuickJoinRoom, "Creat");
        TestApp.Until(static () => HallData.Inst.myVipBingoRoomInfo != null);
    }

    void HostBingo()
    {
        GatherCards();
        Hand.Draw("enough cards");
        Hand.Tap(UIDataMgr.UIVipBingoRoom, "start");
        TestApp.Until(static () =>
        {
            // He sees his table until his cards are there, and not once more the list.
            Assert.False(Hand.Shows(UIDataMgr.UIVipBingoRoom, "bottom"));
            return UIManager.Inst.ExistUI(UIDataMgr.UIBingo);
        });
        TestApp.Until(static () => VoiceFactory.Inst.IsJoined);
    }

    void GatherCards()
    {
        OpenRound();
        while (HallData.Inst.myVipBingoRoomInfo!.Players.Sum(static seat => seat.Cards) < VipMyBingoRoom.canStartBingoNumber)
        {
            client.Server.Advance(TimeSpan.FromSeconds(5));
            TestApp.Run(0.1);
        }
    }

    [Fact]
    public void Whoever_is_called_from_a_room_to_his_round_is_back_there_afterwards()
    {
        GoToBingo();
        UIManager.Inst.ShowUIForms(UIDataMgr.UIVipBingoRoom);
        GatherCards();
        var room = ChatRoom.RoomLogic.Inst.LogicData;
        ChatRoom.UIHelper.EnterChatRoom(100_001);
        TestApp.Until(() => room.roomLogined.Value && UIManager.Inst.ExistUI(UIDataMgr.UIChatRoom));
        HallNet.Inst.SendVipRoomRequest(VipRoomOperation.Start, new VipRoomRequestData(), true);
        TestApp.Until(static () => UIManager.Inst.ExistUI(UIDataMgr.UIBingo) && VoiceFactory.Inst.IsJoined);
        Assert.Equal(0, room.roomId);
        BingoLogic.Inst.QuitRoomRequest();
        TestApp.Until(static () => UIManager.Inst.ExistUIs(UIDataMgr.UIDominoEndWin, UIDataMgr.UIDominoEndLoss));
        SceneLoader.Inst.LoadPlaza(null, true, MainType.BATTLE);
        TestApp.Until(() => room.roomLogined.Value);
        Assert.Equal(100_001, room.roomId);
    }

    [Fact]
    public void A_line_that_breaks_before_the_first_number_changes_nothing_and_a_server_that_dies_gives_the_stake_back_once()
    {
        GoToBingo();
        var (me, before) = (PlayerData.Inst.id, client.CoinsOf(PlayerData.Inst.id));
        UIManager.Inst.ShowUIForms(UIDataMgr.UIVipBingoRoom);
        HostBingo();
        var stake = before - client.CoinsOf(me);
        Assert.True(stake > 0);
        int[] numbers = [.. Numbers];

        var returns = 0;
        EventManager.Inst.BingoEnterRoom += _ => returns++;
        EventManager.Inst.lostNet.Invoke();
        TestApp.Until(() => returns > 0);
        Assert.Equal(numbers, Numbers);
        TestApp.Until(static () => VoiceFactory.Inst.IsJoined);
        Assert.Equal(before - stake, client.CoinsOf(me));

        for (var time = 0; time < 2; time++)
        {
            client.KillServer();
            client.StartServer();
            Assert.Equal(before, client.CoinsOf(me));
        }
    }

    static IEnumerable<int> Numbers => BingoPlayer.Cards.SelectMany(static card => card.GameMap.Grids).Select(static cell => cell.Num);

    [Fact]
    public void A_hosted_round_of_bingo_begins_when_its_players_have_five_cards()
    {
        GoToBingo();
        UIManager.Inst.ShowUIForms(UIDataMgr.UIBingoMatching);
        Hand.Tap(UIDataMgr.UIBingoMatching, "m_bingoVip");
        TestApp.Until(() => HallData.Inst.vipBingoRoomListInfo.Count > 2);
        Hand.Tap(UIDataMgr.UIVipBingoRoom, "seat");
        Hand.See(UIDataMgr.UIVipBingoQuickJoinRoom, "Creat");
        Assert.False(Hand.Shows(UIDataMgr.UIVipBingoQuickJoinRoom, "price"));
        Hand.Tap(UIDataMgr.UIVipBingoQuickJoinRoom, "Close");
        HostBingo();
        Assert.Equal(BingoGame.RoomType.Vip, BingoLogic.Inst.LogicData.RoomData!.roomType);

        Hand.Tap(UIDataMgr.UIBingo, "btn_mic");
        Hand.Tap(UIDataMgr.UIBingo, "MicRow/micToggle");
        Assert.True(OSUtils.CheckMicPermission());
        BingoLogic.Inst.QuitRoomRequest();
        TestApp.Until(() => UIManager.Inst.ExistUIs(UIDataMgr.UIDominoEndWin, UIDataMgr.UIDominoEndLoss));
        Assert.False(VoiceFactory.Inst.IsJoined);
        // The result can be left after a second.
        TestApp.Run(1);
        Hand.Tap(UIManager.Inst.ExistUI(UIDataMgr.UIDominoEndWin) ? UIDataMgr.UIDominoEndWin : UIDataMgr.UIDominoEndLoss, "btn_again");
        TestApp.Until(() => UIManager.Inst.ExistUI(UIDataMgr.UIVipBingoRoom) && HallData.Inst.myVipBingoRoomInfo?.createIdx == PlayerData.Inst.id);
        Hand.See(UIDataMgr.UIVipBingoRoom, "start");
        client.AssertNothingFailed();
    }

    [Fact]
    public void A_round_that_the_hall_can_not_open_now_can_be_opened_later()
    {
        GoToBingo();
        UIManager.Inst.ShowUIForms(UIDataMgr.UIVipBingoRoom);
        Hand.Tap(UIDataMgr.UIVipBingoRoom, "host");
        HallNet.Inst.WebSocket.DisConnect();
        Hand.Tap(UIDataMgr.UIVipBingoCreatRoom, "Creat");
        Assert.True(UIManager.Inst.ExistUI(UIDataMgr.UIVipBingoCreatRoom));
    }

    void PlayAgainWithoutHall()
    {
        GoToBingo();
        UIManager.Inst.ShowUIForms(UIDataMgr.UIVipBingoRoom);
        HostBingo();
        BingoLogic.Inst.QuitRoomRequest();
        TestApp.Until(static () => UIManager.Inst.ExistUIs(UIDataMgr.UIDominoEndWin, UIDataMgr.UIDominoEndLoss));
        TestApp.Run(1);
        HallNet.Inst.WebSocket.DisConnect();
        Hand.Tap(UIManager.Inst.ExistUI(UIDataMgr.UIDominoEndWin) ? UIDataMgr.UIDominoEndWin : UIDataMgr.UIDominoEndLoss, "btn_again");
    }

    [Fact]
    public void Whoever_plays_a_hosted_round_again_while_the_hall_is_away_has_his_seat_as_soon_as_it_is_back()
    {
        PlayAgainWithoutHall();
        HallNet.Inst.StartReconnect();
        TestApp.Until(static () => UIManager.Inst.ExistUI(UIDataMgr.UIVipBingoRoom) && HallData.Inst.myVipBingoRoomInfo?.createIdx == PlayerData.Inst.id);
    }

    [Fact]
    public void Whoever_thinks_better_of_it_before_the_hall_is_back_lays_no_stake_there()
    {
        PlayAgainWithoutHall();
        var (me, coins) = (PlayerData.Inst.id, client.CoinsOf(PlayerData.Inst.id));
        Hand.Tap(UIDataMgr.UIVipBingoRoom, "Close");
        TestApp.Until(static () => !UIManager.Inst.ExistUIInScene(UIDataMgr.UIVipBingoRoom));
        HallNet.Inst.StartReconnect();
        TestApp.Until(static () => HallNet.Inst.IsOpen());
        TestClient.Settle();
        Assert.Equal(coins, client.CoinsOf(me));
        Assert.Null(HallData.Inst.myVipBingoRoomInfo);
    }

    [Fact]
    public void Whoever_watches_a_hosted_game_comes_back_to_its_list()
    {
        GoToHall();
        var people = client.Server.Play((ComputerPlayers computers) => computers.All().Take(2).ToArray());
        client.Server.Play((LudoTables tables) => tables.Open(new TableRequest(ChessGame.RoomType.Quick, TableMode.Vip, 100, people) { Number = people[0].Id }));
        MatchLogic.Inst.SendWatchGameRequest(Common.WatchGameType.VipRoom, people[0].Id, 0);
        TestApp.Until(() => UIManager.Inst.ExistUI(UIDataMgr.UILudo) && LDGameManager.Inst.IsWatching);
        SceneLoader.Inst.LoadPlaza(null, false, MainType.BATTLE);
        TestApp.Until(() => UIManager.Inst.ExistUI(UIDataMgr.UIVipRoom));
        client.AssertNothingFailed();
    }
}
