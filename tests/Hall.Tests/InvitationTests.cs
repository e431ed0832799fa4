using GameHall;
using Vorna.Engine;
using Vorna.LocalServer;
using Vorna.LocalServer.Ludo;
using VornaSwagger;

namespace Vorna.Tests;

public sealed class InvitationTests : IDisposable
{
    readonly TestClient client = new();
    readonly int friend;

    public InvitationTests()
    {
        friend = client.Server.Play((ComputerPlayers computers) => computers.All()[0].Id);
        TestClient.LogIn();
        SceneLoader.Inst.LoadPlaza(null, false, MainType.BATTLE);
        TestApp.Until(() => SceneLoader.Inst.IsInCurrentScene(SceneStateType.MAIN) && UIManager.Inst.ExistUI(UIDataMgr.UIMain));
    }

    public void Dispose() => client.Dispose();

    [Fact]
    public void A_friend_who_is_invited_comes_to_the_private_table()
    {
        HallNet.Inst.SendAddFriendMsgRequestByIdx(friend);
        TestApp.Until(() => GameData.Inst.IsFriend(friend, false));
        MatchLogic.Inst.RequestPrivateGame(MatchLogic.Inst.BuildMatchGame((int)GameID.LUDO, 0, 4, (int)ChessGame.RoomType.Master, 1, 1));
        Hand.Tap(UIDataMgr.UIPrivateMatching, "1/btnInvite");
        Hand.Tap(UIDataMgr.UIFriendList, "end/Invite");
        TestApp.Until(() => Scene.Current.Root.GetComponentsInChildren<PrivateRoomHead>()
            .Any(seat => seat.Node.GetComponentsInChildren<HeadInfo>().Any(head => head.PlayerId == friend)));
        TestApp.Until(static () => Hand.Text(UIDataMgr.UIFriendList, "end/done/what") == LocalizationManager.GetLocalizationData("friend_here"));
        UIManager.Inst.CloseUIForms(UIDataMgr.UIFriendList);
        Hand.Tap(UIDataMgr.UIPrivateMatching, "2/btnInvite");
        Hand.See(UIDataMgr.UIFriendList, "end/done");
        Assert.False(Hand.Shows(UIDataMgr.UIFriendList, "end/Invite"));
    }

    /// <summary>He taps on a free seat before the hall has answered that he leaves.</summary>
    [Fact]
    public void A_private_table_that_he_leaves_takes_the_list_of_whom_to_invite_along()
    {
        MatchLogic.Inst.RequestPrivateGame(MatchLogic.Inst.BuildMatchGame((int)GameID.LUDO, 0, 4, (int)ChessGame.RoomType.Master, 1, 1));
        Hand.Tap(UIDataMgr.UIPrivateMatching, "1/btnInvite");
        TestApp.Until(static () => UIManager.Inst.ExistUI(UIDataMgr.UIFriendList));
        MatchLogic.Inst.LeavePrivateTable();
        TestApp.Until(static () => !UIManager.Inst.ExistUI(UIDataMgr.UIPrivateMatching));
        Assert.False(UIManager.Inst.ExistUI(UIDataMgr.UIFriendList));
    }

    /// <summary>He has closed the question about it, or left on a dead line.</summary>
    [Fact]
    public void Whoever_follows_a_friend_while_his_own_game_goes_on_is_asked_back_to_it()
    {
        var me = PlayerData.Inst.id;
        client.Server.Play((LudoTables tables) => tables.Open(new TableRequest(ChessGame.RoomType.Quick, TableMode.Public, 0,
            [new TablePlayer(me, "Player", "", 1, false), new TablePlayer(friend, "Computer", "", 1, true)])));
        var host = client.Server.Play((ComputerPlayers computers) => computers.All()[1].Id);
        client.Server.Play((PrivateRooms rooms) => rooms.InviteBy(host, me, GameType.Normal));
        HallNet.Inst.OnJoinGameRequest(host);
        Hand.See(UIDataMgr.UIMsgBox, "btn_ok");
        Assert.Equal(LocalizationManager.GetLocalizationToastData("ids_toast_progressGame"), Hand.Text(UIDataMgr.UIMsgBox, "txt_content"));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_friend_who_has_no_time_can_be_invited_again(bool toTeam)
    {
        HallNet.Inst.SendAddFriendMsgRequestByIdx(friend);
        TestApp.Until(() => GameData.Inst.IsFriend(friend, false));
        if (toTeam)
            MatchLogic.Inst.CreateTeam(500, GameType.Normal, false);
        else
            MatchLogic.Inst.RequestPrivateGame(MatchLogic.Inst.BuildMatchGame((int)GameID.LUDO, 0, 4, (int)ChessGame.RoomType.Master, 1, 1));
        Hand.Tap(toTeam ? UIDataMgr.UITeamReady : UIDataMgr.UIPrivateMatching, "btnInvite");
        // Whoever leaves a room to play is told of, and the button goes.
        client.Server.Play((Company company) => company.LetGo(friend));
        TestClient.Settle();
        Hand.See(UIDataMgr.UIFriendList, "end/Invite");
        var stranger = client.Server.Play((Accounts accounts) => accounts.Create("Stranger", "", 81, 0).Id);
        client.Server.Play((LudoTables tables) => tables.Open(new TableRequest(ChessGame.RoomType.Quick, TableMode.Public, 0,
            [new TablePlayer(stranger, "Stranger", "", 1, false), new TablePlayer(friend, "Computer", "", 1, true)])));
        Hand.Tap(UIDataMgr.UIFriendList, "end/Invite");
        Assert.False(Hand.Shows(UIDataMgr.UIFriendList, "end/Invite"));
        TestApp.Until(static () => Hand.Shows(UIDataMgr.UIFriendList, "end/Invite"));
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_friend_who_can_have_missed_his_invitation_can_be_invited_again(bool withTheLine)
    {
        var (me, person) = (PlayerData.Inst.id, client.Server.Play((Accounts accounts) => accounts.Create("Person", "", 81, 0).Id));
        client.Server.Play((Friendships friendships) => friendships.Join(me, person));
        HallNet.Inst.SendFriendList(true);
        TestApp.Until(() => GameData.Inst.IsFriend(person, false));
        MatchLogic.Inst.RequestPrivateGame(MatchLogic.Inst.BuildMatchGame((int)GameID.LUDO, 0, 4, (int)ChessGame.RoomType.Master, 1, 1));
        Hand.Tap(UIDataMgr.UIPrivateMatching, "1/btnInvite");
        Hand.Tap(UIDataMgr.UIFriendList, "end/Invite");
        TestClient.Settle();
        Assert.False(Hand.Shows(UIDataMgr.UIFriendList, "end/Invite"));
        if (withTheLine)
            HallNet.Inst.StartReconnect();
        else
            TestApp.Run(17);
        TestApp.Until(static () => Hand.Shows(UIDataMgr.UIFriendList, "end/Invite"));
    }

    [Fact]
    public void An_invitation_asks_for_a_quarter_of_a_minute_and_its_yes_goes_to_that_table()
    {
        Invite();
        TestApp.Until(() => UIManager.Inst.ExistUI(UIDataMgr.UIInvite));
        TestApp.Run(16);
        Assert.False(UIManager.Inst.ExistUI(UIDataMgr.UIInvite));

        Invite();
        TestApp.Until(() => UIManager.Inst.ExistUI(UIDataMgr.UIInvite));
        TestApp.Run(1);
        EventManager.Invoke(EventEnum.INPUT_ESC);
        TestApp.Run(1);
        Assert.False(UIManager.Inst.ExistUI(UIDataMgr.UIInvite));

        JoinGameResponse? answer = null;
        EventManager.AddEvent<JoinGameResponse>(nameof(Command.JoinGame), this, reply => answer = reply);
        Invite();
        TestApp.Until(() => UIManager.Inst.ExistUI(UIDataMgr.UIInvite));
        Hand.Tap(UIDataMgr.UIInvite, "buttons/yes");
        TestApp.Until(() => answer != null);
        Assert.Equal(ErrorCode.JoinGameWrongId, answer!.Code);
        Assert.False(UIManager.Inst.ExistUI(UIDataMgr.UIInvite));
        Assert.Equal("This table doesn't exist any more", Scene.FindComponent<Toast>()!.GetComponentInChildren<Text>()!.Content);
    }

    [Fact]
    public void Whoever_is_called_from_his_small_room_to_another_game_is_back_there_afterwards()
    {
        var room = ChatRoom.RoomLogic.Inst.LogicData;
        ChatRoom.UIHelper.ReturnToChatRoom(100_001);
        TestApp.Until(() => room.roomLogined.Value);
        Invite();
        Hand.Tap(UIDataMgr.UIInvite, "buttons/yes");
        TestApp.Until(() => room.roomId == 0);
        TestApp.Until(() => room.roomLogined.Value);
        Assert.Equal(100_001, room.roomId);
    }

    [Fact]
    public void Whoever_is_called_away_while_he_looks_from_room_to_room_is_in_none_afterwards()
    {
        var room = ChatRoom.RoomLogic.Inst.LogicData;
        UIManager.Inst.ShowUIForms(UIDataMgr.UIChatRoomWaterfall);
        TestApp.Until(() => room.IsWaterfallPreEnter() && room.roomLogined.Value);
        Invite();
        Hand.Tap(UIDataMgr.UIInvite, "buttons/yes");
        TestApp.Run(1);
        // The table is gone, and he goes on looking.
        Assert.True(room.roomLogined.Value);
        Hand.Tap(UIDataMgr.UIChatRoomWaterfall, "btnQuit");
        TestApp.Run(8);
        Assert.Equal(0, room.roomId);
    }

    [Fact]
    public void A_yes_that_the_hall_can_not_hear_can_be_said_again()
    {
        Invite();
        TestApp.Until(static () => UIManager.Inst.ExistUI(UIDataMgr.UIInvite));
        client.StopServer();
        TestApp.Until(static () => !HallNet.Inst.IsOpen());
        Hand.Tap(UIDataMgr.UIInvite, "buttons/yes");
        Assert.True(UIManager.Inst.ExistUI(UIDataMgr.UIInvite));
        client.StartServer();
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Whoever_follows_an_invitation_or_logs_out_does_not_get_to_the_game_that_he_wanted_to_watch(bool isInvited)
    {
        var stranger = client.Server.Play((Accounts accounts) => accounts.Create("Stranger", "", 81, 0).Id);
        client.Server.Play((LudoTables tables) => tables.Open(new TableRequest(ChessGame.RoomType.Quick, TableMode.Public, 0,
            [new TablePlayer(stranger, "Stranger", "", 1, false), new TablePlayer(friend, "Computer", "", 1, true)])));
        MatchLogic.Inst.SendWatchGameRequest(Common.WatchGameType.Friend, stranger, -1);
        TestApp.Until(static () => LDGameManager.Inst.WatchType == Common.WatchGameType.Friend);
        if (isInvited)
        {
            Invite();
            Hand.Tap(UIDataMgr.UIInvite, "buttons/yes");
        }
        else
        {
            LoginHttpRequest.Inst.LoginOut();
        }
        TestApp.Run(6);
        Assert.Equal((isInvited ? SceneStateType.MAIN : SceneStateType.LOGIN, false), (SceneLoader.Inst.GetSceneName(), UIManager.Inst.ExistUI(UIDataMgr.UILoading)));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_friend_who_has_time_calls_nobody_away_from_what_he_reads(bool isFromHim)
    {
        UIOpening page = isFromHim ? UIDataMgr.UIPrivateChatSession.With(PrivateChatData.With(client.Server.Play((PlayerCards cards) => cards.Of(friend)!))) : UIDataMgr.UIFeedBack;
        UIManager.Inst.ShowUIForms(page);
        Invite(canWait: true);
        TestApp.Run(30);
        Assert.False(UIManager.Inst.ExistUI(UIDataMgr.UIInvite));
        UIManager.Inst.CloseUIForms(page.Data);
        Hand.See(UIDataMgr.UIInvite, "buttons/yes");
    }

    [Fact]
    public void A_friend_who_has_time_still_asks_when_somebody_else_has_asked_before_him()
    {
        UIManager.Inst.ShowUIForms(UIDataMgr.UIFeedBack);
        Invite(canWait: true);
        Invite();
        Hand.Tap(UIDataMgr.UIInvite, "buttons/no");
        TestApp.Until(static () => !UIManager.Inst.ExistUI(UIDataMgr.UIInvite));
        UIManager.Inst.CloseUIForms(UIDataMgr.UIFeedBack);
        Hand.See(UIDataMgr.UIInvite, "buttons/yes");
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Whoever_looks_into_the_shop_from_his_own_table_is_called_to_no_other(bool isHosted)
    {
        if (isHosted)
            SitAtHostedTable();
        else
            MatchLogic.Inst.RequestPrivateGame(MatchLogic.Inst.BuildMatchGame((int)GameID.LUDO, 0, 4, (int)ChessGame.RoomType.Master, 1, 1));
        TestApp.Until(() => UIManager.Inst.ExistUI(isHosted ? UIDataMgr.UIVipRoom : UIDataMgr.UIPrivateMatching));
        UIManager.Inst.GoToStore(MoneyType.DIAMOND);
        Invite();
        TestClient.Settle();
        Assert.False(UIManager.Inst.ExistUI(UIDataMgr.UIInvite));
    }

    /// <summary>Nothing leads back to a page from which he has gone to the hall.</summary>
    [Fact]
    public void Whoever_has_gone_to_the_hall_from_the_gold_pass_can_be_invited()
    {
        UIManager.Inst.ShowUIForms(UIDataMgr.UIEventPass);
        JumpTool.JumpToMain(MainType.BATTLE);
        Invite();
        Hand.See(UIDataMgr.UIInvite, "buttons/yes");
    }

    [Fact]
    public void Whoever_goes_from_his_own_team_to_the_table_of_a_friend_is_not_told_that_the_host_has_closed_it()
    {
        MatchLogic.Inst.CreateTeam(500, GameType.Normal, false);
        TestApp.Until(static () => UIManager.Inst.ExistUI(UIDataMgr.UITeamReady));
        InviteInConversation();
        Hand.Tap(UIDataMgr.UIPrivateChatSession, "sureBtn");
        TestApp.Until(static () => UIManager.Inst.ExistUI(UIDataMgr.UIPrivateMatching));
        TestClient.Settle();
        Assert.NotEqual(LocalizationManager.GetLocalizationToastData("ids_toast_roomcanceled"), Scene.FindComponent<Toast>()?.GetComponentInChildren<Text>()?.Content);
    }

    /// <param name="hostOf">Whose hosted table it is; else it is a private one.</param>
    void InviteInConversation(Func<int>? hostOf = null, int stake = 10_000_000)
    {
        var me = PlayerData.Inst.id;
        client.LinkPhone();
        client.Server.Play((Friendships friendships) => friendships.Join(me, friend));
        // No time passes: a table of the house would begin its game.
        TestApp.Until(() => GameData.Inst.IsFriend(friend, false) && RoomNet.Inst.Authed, TestApp.Standstill);
        UIManager.Inst.ShowUIForms(UIDataMgr.UIPrivateChatSession, PrivateChatData.With(GameData.Inst.GetGameFriendById(friend)!));
        client.Server.Play((PrivateRooms rooms) => rooms.InviteBy(friend, me, GameType.Normal));
        TestClient.Settle();
        var hostedTable = hostOf?.Invoke() ?? 0;
        client.Server.Play((PrivateMessages messages) =>
        {
            messages.Say(friend, me, ChatMessageType.GAMEINVITE, new ChatMessageRecord_Invite
            {
                from = new MessagePlayer { idx = friend },
                content = new MessageContent_Invite { isPrivate = hostedTable > 0 ? 4 : 1, gamePay = hostedTable > 0 ? stake : 0, roomId = hostedTable > 0 ? hostedTable : friend, gameId = (int)GameID.LUDO, playerNum = 4 },
            });
        });
        TestApp.Until(static () => Hand.Shows(UIDataMgr.UIPrivateChatSession, "sureBtn"), TestApp.Standstill);
    }

    /// <summary>Whether the friend still waits is told while the act goes on.</summary>
    void AcceptInConversation(Action meanwhile)
    {
        client.Server.Play((LateAnswers late) => late.Hold(VornaSwaggerProtocal.InvitationStands));
        Pointer.Tap(Hand.Part(UIDataMgr.UIPrivateChatSession, "sureBtn")!);
        TestApp.Until(() => client.Server.Play((LateAnswers late) => late.Waiting) == 1, TestApp.Standstill);
        meanwhile();
        client.Server.Play((LateAnswers late) => late.Release(VornaSwaggerProtocal.InvitationStands));
        TestClient.Settle();
    }

    [Fact]
    public void Whoever_has_left_the_conversation_meanwhile_is_not_led_to_its_table()
    {
        InviteInConversation();
        AcceptInConversation(static () => UIManager.Inst.CloseUIForms(UIDataMgr.UIPrivateChatSession));
        TestApp.Run(2);
        Assert.False(UIManager.Inst.ExistUI(UIDataMgr.UIPrivateMatching));
    }

    [Fact]
    public void Whoever_thinks_about_leaving_his_room_comes_to_the_table_that_he_has_chosen_whatever_comes_meanwhile()
    {
        ChatRoom.UIHelper.EnterChatRoom(100_001);
        TestApp.Until(static () => ChatRoom.RoomLogic.Inst.LogicData.roomLogined.Value);
        InviteInConversation();
        Hand.Tap(UIDataMgr.UIPrivateChatSession, "sureBtn");
        Hand.See(UIDataMgr.UISelect, "Confrim");
        var me = PlayerData.Inst.id;
        for (var other = 1; other <= 8; other++)
        {
            client.Server.Play((PrivateMessages messages) => messages.Say(friend, me, ChatMessageType.GAMEINVITE, new ChatMessageRecord_Invite
            {
                from = new MessagePlayer { idx = friend },
                content = new MessageContent_Invite { isPrivate = 1, roomId = 4711 + other, gameId = (int)GameID.LUDO, gameType = 1, playerNum = 4 },
            }));
            TestClient.Settle();
        }
        Hand.Tap(UIDataMgr.UISelect, "Confrim");
        TestApp.Until(static () => UIManager.Inst.ExistUI(UIDataMgr.UIPrivateMatching));
    }

    [Fact]
    public void An_invitation_that_is_accepted_while_the_hall_is_away_leads_to_its_table_when_it_is_back()
    {
        InviteInConversation();
        AcceptInConversation(static () => HallNet.Inst.WebSocket.DisConnect());
        TestApp.Until(static () => HallNet.Inst.IsOpen() && PlayerData.Inst.IsLogined);
        TestApp.Run(4);
        Hand.Tap(UIDataMgr.UIPrivateChatSession, "sureBtn");
        TestApp.Until(static () => UIManager.Inst.ExistUI(UIDataMgr.UIPrivateMatching));
    }

    [Fact]
    public void Whoever_can_not_pay_for_a_table_can_accept_its_invitation_when_he_has_the_coins()
    {
        UIManager.Inst.ShowUIForms(UIDataMgr.UIVipRoom);
        TestClient.Settle();
        InviteInConversation(FindHost);
        AcceptInConversation(static () => { });
        TestApp.Run(4);
        Assert.True(Hand.Shows(UIDataMgr.UIPrivateChatSession, "sureBtn"));
    }

    static void SitAtHostedTable()
    {
        UIManager.Inst.ShowUIForms(UIDataMgr.UIVipRoom);
        Hand.Tap(UIDataMgr.UIVipRoom, "host");
        TestApp.Until(static () => HallData.Inst.vipRoomBet.Length > 0);
        Hand.Tap(UIDataMgr.UIVipCreatRoom, "Creat");
        TestApp.Until(static () => HallData.Inst.myVipRoomInfo != null);
    }

    int FindHost()
    {
        var me = PlayerData.Inst.id;
        var hosts = client.Server.Play((ComputerPlayers computers) => computers.All().Select(static computer => computer.Id).ToArray());
        var found = client.Server.Play((HostedTables tables) => Array.Find(hosts, host => tables.Awaits(me, RunningGames.BoardGame, host)));
        Assert.NotEqual(0, found);
        return found;
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Whoever_sits_at_the_table_already_is_led_back_there_from_the_conversation(bool isHosted)
    {
        UIData page = isHosted ? UIDataMgr.UIVipRoom : UIDataMgr.UIPrivateMatching;
        var me = PlayerData.Inst.id;
        if (isHosted)
        {
            SitAtHostedTable();
        }
        else
        {
            client.Server.Play((PrivateRooms rooms) => rooms.InviteBy(friend, me, GameType.Normal));
            HallNet.Inst.OnJoinGameRequest(friend);
            TestApp.Until(() => UIManager.Inst.ExistUI(page));
        }
        // Whoever hosts it.
        InviteInConversation(isHosted ? () => me : null);
        AcceptInConversation(static () => { });
        TestApp.Until(() => UIManager.Inst.ExistUI(page));
        Assert.False(UIManager.Inst.HasOpenedPopup);
    }

    [Fact]
    public void An_invitation_to_a_hosted_table_waits_until_he_has_left_the_one_where_he_sits()
    {
        SitAtHostedTable();
        InviteInConversation(FindHost, stake: 0);
        AcceptInConversation(static () => { });
        Assert.True(Hand.Shows(UIDataMgr.UIPrivateChatSession, "sureBtn"));
    }

    [Fact]
    public void A_friend_who_plays_again_is_heard_though_the_conversation_with_him_is_open()
    {
        InviteInConversation();
        var me = PlayerData.Inst.id;
        foreach (var again in (bool[])[false, true])
        {
            client.Server.Play((OnlinePlayers online) => client.Server.Play((PlayerCards cards) => online.Send(me, new VipRoomInviteResponse
            {
                inviteIdx = me,
                Roomid = 5,
                Player = cards.Of(friend),
                gamePay = 500,
                gameId = RunningGames.BoardGame,
                playerNum = 4,
                playsAgain = again,
            })));
            TestClient.Settle();
            Assert.Equal(again, UIManager.Inst.ExistUI(UIDataMgr.UIInvite));
        }
    }

    [Fact]
    public void An_offer_that_could_come_by_now_keeps_no_friend_waiting()
    {
        OffersOfTheDay.RememberInvitation();
        UIManager.Inst.AddLoginPopList(UIDataMgr.UIFaceBookLogin.With(null), PopIndex.FbBind);
        for (var minute = 0; minute < 21; minute++)
            TestApp.Run(60, 1);
        Assert.False(UIManager.Inst.HasOpenedPopup);
        Invite(canWait: true);
        Hand.See(UIDataMgr.UIInvite, "buttons/yes");
    }

    [Fact]
    public void Two_teams_that_want_him_ask_one_after_the_other()
    {
        InviteToTeam("Ana");
        InviteToTeam("Ben");
        Assert.Equal("Ana", Asker());
        Hand.Tap(UIDataMgr.UIInvite, "buttons/no");
        TestApp.Run(0.5);
        Assert.Equal("Ben", Asker());
    }

    [Fact]
    public void A_friend_who_asks_isn_t_kept_waiting_by_an_invitation_that_a_page_has_taken_away()
    {
        InviteToTeam("Ana");
        UIManager.Inst.ShowUIForms(UIDataMgr.UIStoreNew, null);
        UIManager.Inst.CloseUIForms(UIDataMgr.UIStoreNew);
        InviteToTeam("Ben");
        Assert.Equal("Ben", Asker());
    }

    void InviteToTeam(string name)
    {
        var invitation = new TeamInviteResponse { inviteIdx = PlayerData.Inst.id, gameId = (int)GameID.LUDO, teamCode = name, teamType = 1, Player = new TeamPlayerShowInfo { Idx = name[0], nikeName = name } };
        client.Server.Play((OnlinePlayers online) => online.Send(PlayerData.Inst.id, invitation));
        TestApp.Run(1);
    }

    static string Asker() => UIManager.Inst.GetUI(UIDataMgr.UIInvite)!.Node.GetComponentInChildren<PlayerName>()!.Label.Content;

    [Fact]
    public void An_invitation_to_a_hosted_table_says_which_rules_hold_there()
    {
        InviteToHosted(GameID.LUDO);
        Hand.See(UIDataMgr.UIInvite, "undo/off");
        Hand.See(UIDataMgr.UIInvite, "block/on");
    }

    [Fact]
    public void An_invitation_to_a_hosted_round_of_bingo_says_that_it_is_bingo()
    {
        InviteToHosted(GameID.BINGO);
        Hand.See(UIDataMgr.UIInvite, "kinds/vip");
        Assert.Equal("Bingo", Hand.Text(UIDataMgr.UIInvite, "kinds/rules/text"));
    }

    [Fact]
    public void Whoever_accepts_an_invitation_to_bingo_can_choose_his_cards_at_once()
    {
        InviteToHosted(GameID.BINGO);
        Hand.Tap(UIDataMgr.UIInvite, "buttons/yes");
        Hand.See(UIDataMgr.UIVipBingoJoinRoom, "Creat");
        Assert.True(Pointer.Reaches(Hand.Part(UIDataMgr.UIVipBingoJoinRoom, "Creat")!));
    }

    void InviteToHosted(GameID game)
    {
        var player = PlayerData.Inst.id;
        client.Server.Play((OnlinePlayers online) => online.Send(player, new VipRoomInviteResponse
        {
            Result = OperateResult.Success,
            inviteIdx = player,
            Roomid = 4711,
            gameId = (int)game,
            gamePay = 5000,
            Undo = 1,
            Player = new PlayerShowInfo { Idx = friend, nikeName = "Omar", faceUrl = "", Country = 1, Level = 31, placeId = 0 },
        }));
    }

    /// <summary>From a table that is gone when he says yes.</summary>
    void Invite(bool canWait = false)
    {
        var player = PlayerData.Inst.id;
        client.Server.Play((OnlinePlayers online) => online.Send(player, new MessageInviteGameResponse
        {
            inviteIdx = player,
            Roomid = 4711,
            gameId = (int)GameID.LUDO,
            canWait = canWait,
            Player = new PlayerShowInfo { Idx = friend, nikeName = "Omar", faceUrl = "", Country = 1, Level = 31, placeId = 0 },
        }));
    }
}
