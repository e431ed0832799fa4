using ChatRoom;
using Vorna.Engine;
using Xclient;
using Visitor = Vorna.LocalServer.Tests.RoomClient;
using Code = Enums.Code;
using Pck = Enums.Pck;
using State = Xclient.BingoGameModel.State;

namespace Vorna.Tests;

/// <summary>The owner opens a bingo in his room and plays it in its window, and a visitor plays with him.</summary>
public sealed class RoomBingoWindowTests() : EveningInRoom(areSeated: false)
{
    static RoomBingoData Data => RoomBingoLogic.Inst.LogicData;

    static void Open(string numbers)
    {
        Hand.Tap(UIDataMgr.UIChatRoom, "games");
        Hand.Tap(UIDataMgr.UICRJoyCenter, "btn_bingo");
        Hand.See(UIDataMgr.UIRoomBingo, "btn_sign_up_start");
        UIManager.Inst.GetUI(UIDataMgr.UIRoomBingo)!.Node.FindBelow("card_number")!.GetComponent<TabGroup>()!.index = numbers == "own" ? 1 : 0;
        Hand.Tap(UIDataMgr.UIRoomBingo, "btn_sign_up_start");
        Hand.Tap(UIDataMgr.UIRoomBingo, "btn_sign_up");
        TestApp.Until(static () => Data.gameModel is { isEnrolled: true });
    }

    [Fact]
    public void Whoever_reads_that_somebody_would_like_to_play_can_join_him_once()
    {
        Asks<BingoGameOpeningHopeRes>(Pck.ROOMBINGOOpeningHope, new BingoGameOpeningHopeReq());
        TestApp.Until(static () => Way() != null);
        Hand.Draw("wish");
        Way()!.onClick.Invoke();
        var joined = Hears<NotifyBingoGameOpeningHope>(Pck.ROOMBINGONOTIFYOpeningHope);
        Assert.Equal((PlayerData.Inst.id, true), ((int)joined.sendUser.Userid, joined.isFollow));
        TestApp.Until(static () => Way() == null);

        static Button? Way() => UIManager.Inst.GetUI(UIDataMgr.UIChatRoom)!.Node.GetComponentsInChildren<RoomMessageItem>()
            .Where(static line => line.Message?.msg is NotifyBingoGameOpeningHope).Select(static line => line.Node.FindBelow("way")!.GetComponent<Button>()!)
            .FirstOrDefault(static way => way.Node.ActiveInHierarchy);
    }

    [Fact]
    public void Two_people_play_a_whole_bingo()
    {
        Open("");
        var call = Wait(() => ben.Next<NotifyBingoGameSidebarEntrance>(Pck.ROOMBINGONOTIFYEntrance));
        Assert.Single(Wait(() => ben.Ask<BingoGameEnrollRes>(Pck.ROOMBINGOEnroll, new BingoGameEnrollReq { bingoId = call.bingoId })).Cards);
        Hand.Tap(UIDataMgr.UIRoomBingo, "btn_game_start");
        if (Data.gameModel!.Players < Data.gameModel.Conf.maxUser)
            Hand.Tap(UIDataMgr.UIYesAndNoTips2, "btn_yes");
        TestApp.Until(static () => Data.state.Value == State.Running, TestApp.GameSpeed);
        Hand.See(UIDataMgr.UIRoomBingo, "btnBingo");

        // Without a line it is too soon, and the card rests.
        Hand.Tap(UIDataMgr.UIRoomBingo, "btnBingo");
        Hand.See(UIDataMgr.UIRoomBingo, "bad");
        Assert.False(Wait(() => ben.Ask<BingoGameMatchRes>(Pck.ROOMBINGOMatch, new BingoGameMatchReq { bingoId = call.bingoId, Number = 76 })).Marked);

        TestApp.Until(Bingo, TestApp.GameSpeed, MarkWhatWasCalled);
        Hand.Draw("bingo");
        Hand.See(UIDataMgr.UIRoomBingo, "winners");
        Assert.Contains(Wait(() => ben.Next<NotifyBingoGameEnd>(Pck.ROOMBINGONOTIFYEnd)).Users, winner => winner.UserId == PlayerData.Inst.id);
        Hand.Tap(UIDataMgr.UIRoomBingo, "leaveWinners");
        Hand.See(UIDataMgr.UIRoomBingo, "btn_sign_up_start");
        Hand.Tap(UIDataMgr.UIRoomBingo, "btn_record");
        Hand.See(UIDataMgr.UIRoomBingo, "Top3");
        Hand.Tap(UIDataMgr.UIRoomBingo, "games/item");
        Hand.See(UIDataMgr.UIRoomBingo, "winners");
        client.AssertNothingFailed();

        static bool Bingo() => Data.gameModel?.Cards[0].IsBingo == true;
    }

    /// <summary>Ben signs up and never calls.</summary>
    [Fact]
    public void Whoever_has_won_with_all_his_cards_sees_his_place_while_the_others_go_on()
    {
        (Data.setting.systemBingos, Data.setting.bingosNumber) = (false, Data.setting.playerNumber);
        Open("");
        var call = Wait(() => ben.Next<NotifyBingoGameSidebarEntrance>(Pck.ROOMBINGONOTIFYEntrance));
        Wait(() => ben.Ask<BingoGameEnrollRes>(Pck.ROOMBINGOEnroll, new BingoGameEnrollReq { bingoId = call.bingoId }));
        client.Server.Advance(TimeSpan.FromSeconds(RoomBingoTimes.SignUp + RoomBingoTimes.Countdown));
        TestApp.Until(static () => Data.state.Value == State.Running);
        Tell(new NotifyBingoGameBingo { bingoId = call.bingoId, totalBingos = 9, curBinggos = 4, Users = { Of(1), Of(2), Of(3) } });
        TestApp.Until(static () => Hand.Part(UIDataMgr.UIRoomBingo, "topPlayers")?.Children.Count(static player => player.ActiveSelf) == 3);
        Hand.Draw("best-three");

        TestApp.Until(static () => Hand.Shows(UIDataMgr.UIRoomBingo, "winners"), TestApp.GameSpeed, MarkWhatWasCalled);
        TestApp.Run(0.5);
        Hand.Draw("own-place");
        var here = client.Server.Play((LocalServer.Rooms rooms) => rooms.Find(room)!);
        Assert.True(client.Server.Play((LocalServer.RoomBingos bingos) => bingos.IsOnIn(here)));
        Hand.Tap(UIDataMgr.UIRoomBingo, "leaveWinners");
        Hand.See(UIDataMgr.UIRoomBingo, "btn_winners");

        // Also after a new start of the program he can read who has won.
        UIManager.Inst.CloseUIForms(UIDataMgr.UIRoomBingo);
        Data.bingoId = "";
        UIHelper.ShowInRoom(UIDataMgr.UIRoomBingo);
        Hand.Tap(UIDataMgr.UIRoomBingo, "btn_winners");
        TestClient.Settle();
        Assert.True(Hand.Shows(UIDataMgr.UIRoomBingo, "winners"));
        client.AssertNothingFailed();

        BingoGameUser Of(int place) => new() { UserId = ben.Id, NickName = "Ben", Rank = place };
    }

    [Fact]
    public void Whoever_has_lost_has_the_room_before_him_again_after_a_while()
    {
        Open("");
        Tell(new NotifyBingoGameEnd { bingoId = Data.bingoId, Users = { new BingoGameUser { UserId = ben.Id, NickName = "Ben", Rank = 1 } } });
        Hand.See(UIDataMgr.UIRoomBingo, "winners");
        TestApp.Until(static () => !UIManager.Inst.ExistUI(UIDataMgr.UIRoomBingo));
    }

    [Fact]
    public void Whoever_still_marks_his_card_when_the_bingo_is_over_reads_who_has_won()
    {
        Open("");
        Tell(new NotifyBingoGameEnd { bingoId = Data.bingoId, Users = { new BingoGameUser { UserId = ben.Id, NickName = "Ben", Rank = 1 } } });
        TestApp.Until(static () => Hand.Shows(UIDataMgr.UIRoomBingo, "winners"));
        TestApp.Run(0.4);
        TapNext();
        TestApp.Run(0.4);
        Assert.True(Hand.Shows(UIDataMgr.UIRoomBingo, "winners"));
        TapNext();
        TestApp.Until(static () => !Hand.Shows(UIDataMgr.UIRoomBingo, "winners"));

        static void TapNext()
        {
            var next = Hand.Part(UIDataMgr.UIRoomBingo, "btn_next")!;
            Pointer.Tap(next.LocalToWorld(next.Rect.Centre));
        }
    }

    [Fact]
    public void Whoever_still_reads_who_has_won_as_the_next_bingo_opens_finds_it_afterwards()
    {
        const int balls = 75, lastChance = 10;
        Open("");
        var call = Hears<NotifyBingoGameSidebarEntrance>(Pck.ROOMBINGONOTIFYEntrance);
        Asks<BingoGameEnrollRes>(Pck.ROOMBINGOEnroll, new BingoGameEnrollReq { bingoId = call.bingoId });
        client.Server.Advance(TimeSpan.FromSeconds(RoomBingoTimes.SignUp + RoomBingoTimes.Countdown));
        TestApp.Until(static () => Data.state.Value == State.Running);
        client.Server.Advance(TimeSpan.FromSeconds(balls * RoomBingoTimes.PauseOf(BingoGameRate.X1) + lastChance));
        Hand.See(UIDataMgr.UIRoomBingo, "winners");
        OpensOne();
        TestClient.Settle();
        Hand.Tap(UIDataMgr.UIRoomBingo, "leaveWinners");
        Hand.See(UIDataMgr.UIRoomBingo, "btn_sign_up");
        Assert.Equal(ben.Id, Data.gameModel!.ownerId);
    }

    void Tell(object news) => client.Server.Play((LocalServer.Rooms rooms) => rooms.Find(room)!.Tell(news, by: null));

    [Fact]
    public void Whoever_comes_into_a_running_bingo_reads_who_has_won()
    {
        using var eva = Wait(() => Visitor.Open(client.Server, "device of Eva"));
        Wait(() => eva.Ask<LogInRes>(Pck.RoomLogin, new LogInReq { roomId = room }));
        RoomBingoLogic.Inst.SetSetting();
        var call = Wait(() => ben.Next<NotifyBingoGameSidebarEntrance>(Pck.ROOMBINGONOTIFYEntrance));
        foreach (var player in (Visitor[])[ben, eva])
            Wait(() => player.Ask<BingoGameEnrollRes>(Pck.ROOMBINGOEnroll, new BingoGameEnrollReq { bingoId = call.bingoId }));
        client.Server.Advance(TimeSpan.FromSeconds(RoomBingoTimes.SignUp + RoomBingoTimes.Countdown + 1));
        TestClient.Settle();
        Data.bingoId = "";
        Hand.Tap(UIDataMgr.UIChatRoom, "games");
        Hand.Tap(UIDataMgr.UIRoomBingo, "btn_winners");
        Hand.See(UIDataMgr.UIRoomBingo, "winners");
    }

    [Fact]
    public void A_bingo_is_over_when_the_last_one_who_plays_has_left_also_after_he_had_come_back()
    {
        using var eva = Wait(() => Visitor.Open(client.Server, "device of Eva"));
        Wait(() => eva.Ask<LogInRes>(Pck.RoomLogin, new LogInReq { roomId = room }));
        Data.setting.playerNumber = 2;
        RoomBingoLogic.Inst.SetSetting();
        var call = Wait(() => ben.Next<NotifyBingoGameSidebarEntrance>(Pck.ROOMBINGONOTIFYEntrance));
        foreach (var player in (Visitor[])[ben, eva])
            Assert.Equal(Code.Succ, (Code)Wait(() => player.Ask<BingoGameEnrollRes>(Pck.ROOMBINGOEnroll, new BingoGameEnrollReq { bingoId = call.bingoId })).Code);
        client.Server.Advance(TimeSpan.FromSeconds(RoomBingoTimes.SignUp + RoomBingoTimes.Countdown));
        Asks<LogOutRes>(Pck.RoomLogout, new LogOutReq());
        Asks<LogInRes>(Pck.RoomLogin, new LogInReq { roomId = room });
        Wait(() => eva.Ask<LogOutRes>(Pck.RoomLogout, new LogOutReq()));
        var here = client.Server.Play((LocalServer.Rooms rooms) => rooms.Find(room)!);
        Assert.True(client.Server.Play((LocalServer.RoomBingos bingos) => bingos.IsOnIn(here)));
        Asks<LogOutRes>(Pck.RoomLogout, new LogOutReq());
        client.Server.Advance(TimeSpan.FromSeconds(1));
        Assert.False(client.Server.Play((LocalServer.RoomBingos bingos) => bingos.IsOnIn(here)));
    }

    [Fact]
    public void A_bingo_goes_on_where_it_was_when_the_computer_has_slept()
    {
        Open("");
        var call = Wait(() => ben.Next<NotifyBingoGameSidebarEntrance>(Pck.ROOMBINGONOTIFYEntrance));
        Wait(() => ben.Ask<BingoGameEnrollRes>(Pck.ROOMBINGOEnroll, new BingoGameEnrollReq { bingoId = call.bingoId }));
        client.Server.Advance(TimeSpan.FromSeconds(RoomBingoTimes.SignUp + RoomBingoTimes.Countdown));
        TestApp.Until(static () => Data.state.Value == State.Running);
        Hand.See(UIDataMgr.UIRoomBingo, "btnBingo");
        var called = Called();
        client.Server.Play((LocalServer.ServerClock clock) => clock.Sleep(TimeSpan.FromHours(9)));
        TestClient.Settle();
        TestApp.Run(0.5);
        Assert.InRange(Called(), called, called + 1);

        static int Called() => UIManager.Inst.GetUI(UIDataMgr.UIRoomBingo)!.Node.GetComponentInChildren<BallStrip>()!.Called.Count;
    }

    [Theory]
    [InlineData("", false)]
    [InlineData("own", false)]
    [InlineData("own", true)]
    public void Whoever_has_signed_up_and_talks_on_meanwhile_finds_his_cards_before_him_as_the_bingo_begins(string numbers, bool readsElsewhere)
    {
        Open(numbers);
        var call = Wait(() => ben.Next<NotifyBingoGameSidebarEntrance>(Pck.ROOMBINGONOTIFYEntrance));
        Asks<BingoGameEnrollRes>(Pck.ROOMBINGOEnroll, new BingoGameEnrollReq { bingoId = call.bingoId });
        UIManager.Inst.CloseUIForms(UIDataMgr.UIRoomBingo);
        if (readsElsewhere)
            UIManager.Inst.ShowUIForms(UIDataMgr.UIAuction);
        TestClient.Settle();
        client.Server.Advance(TimeSpan.FromSeconds(RoomBingoTimes.SignUp));
        if (readsElsewhere)
        {
            TestClient.Settle();
            TestApp.Run(2);
            Assert.False(UIManager.Inst.ExistUI(UIDataMgr.UIRoomBingo));
            UIManager.Inst.CloseUIForms(UIDataMgr.UIAuction);
        }
        Hand.See(UIDataMgr.UIRoomBingo, numbers == "" ? "btnBingo" : "btn_sign_up");
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Whoever_has_closed_the_window_is_told_when_his_bingo_is_dissolved_and_not_of_the_next_one(bool isHis)
    {
        Open("");
        UIManager.Inst.CloseUIForms(UIDataMgr.UIRoomBingo);
        var notice = new NotifyBingoGameSidebarEntrance { bingoId = isHis ? Data.bingoId : "the next one", Owner = new UserTinyModel { Userid = ben.Id }, Code = (int)Code.ROOMBINGOGAMEConfReturn };
        Tell(notice);
        TestApp.Until(static () => Data.gameModel == null);
        TestApp.Run(0.5);
        Assert.Equal(isHis, UIManager.Inst.ExistUI(UIDataMgr.UIYesAndNoTips2));
    }

    [Fact]
    public void Whoever_has_read_that_his_bingo_was_called_off_is_back_in_the_room()
    {
        Open("");
        var notice = new NotifyBingoGameSidebarEntrance { bingoId = Data.bingoId, Owner = new UserTinyModel { Userid = ben.Id }, Code = (int)Code.ROOMBINGOGAMEConfReturn };
        client.Server.Play((LocalServer.Rooms rooms) => rooms.Find(room)!.Tell(notice, by: null));
        TestApp.Until(static () => UIManager.Inst.ExistUI(UIDataMgr.UIYesAndNoTips2));
        TestApp.Until(static () => !UIManager.Inst.ExistUI(UIDataMgr.UIYesAndNoTips2));
        Assert.False(UIManager.Inst.ExistUI(UIDataMgr.UIRoomBingo));
    }

    [Fact]
    public void Whoever_has_asked_too_much_keeps_the_bingo_that_he_sees()
    {
        const int tooMuch = 80;
        Open("");
        for (var asked = 0; asked < tooMuch; asked++)
            RoomBingoLogic.RequestGameView();
        TestClient.Settle();
        Assert.True(Data.gameModel is { isEnrolled: true });
        Assert.True(Hand.Shows(UIDataMgr.UIRoomBingo, "btn_game_start"));
    }

    [Theory]
    [InlineData(true, false)]
    [InlineData(true, true)]
    [InlineData(false, false)]
    public void Whoever_reads_of_past_bingos_is_not_disturbed_by_the_winners_of_the_one_that_ends(bool isReading, bool knowsHisPlace)
    {
        UIManager.Inst.ShowUIForms(UIDataMgr.UIRoomBingo);
        Hand.See(UIDataMgr.UIRoomBingo, "btn_sign_up_start");
        // All his cards have won, and the others went on.
        Data.isGamePlaying = knowsHisPlace;
        if (isReading)
            Hand.Tap(UIDataMgr.UIRoomBingo, "btn_record");
        var isOver = false;
        EventManager.AddEvent<NotifyBingoGameEnd>($"{Pck.ROOMBINGONOTIFYEnd}", this, _ => isOver = true);
        var end = new NotifyBingoGameEnd { bingoId = "1", Users = { new BingoGameUser { UserId = knowsHisPlace ? PlayerData.Inst.id : ben.Id, NickName = "Ben", Rank = 1 } } };
        Tell(end);
        TestApp.Until(() => isOver);
        TestApp.Run(0.5);
        Assert.Equal((isReading, !isReading), (Hand.Shows(UIDataMgr.UIRoomBingo, "history"), Hand.Shows(UIDataMgr.UIRoomBingo, "winners")));
    }

    [Fact]
    public void Whoever_is_in_the_shop_is_not_called_to_a_bingo_until_he_is_back()
    {
        var call = new NotifyBingoGameSidebarEntrance { bingoId = "1", Enable = true, Owner = new UserTinyModel { Userid = ben.Id }, Code = (int)Code.Succ };
        UIManager.Inst.ShowUIForms(UIDataMgr.UIStoreNew, null);
        client.Server.Play((LocalServer.Rooms rooms) => rooms.Find(room)!.Tell(call, by: null));
        TestApp.Until(static () => Data.isGameActive);
        TestApp.Run(0.5);
        Assert.False(UIManager.Inst.ExistUI(UIDataMgr.UIRoomBingoRemindSignUp));
        Hand.Tap(UIDataMgr.UIStoreNew, "Panel/Close");
        Hand.See(UIDataMgr.UIRoomBingoRemindSignUp, "btnConfirm");
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Whoever_writes_as_a_bingo_opens_is_asked_to_join_when_he_has_done_if_he_still_can(bool isInTime)
    {
        EventManager.Inst.ShowRoomChatInput.Invoke();
        TestApp.Run(0.5);
        Keys.Type("Who sings");
        OpensOne();
        TestClient.Settle();
        Assert.False(UIManager.Inst.ExistUI(UIDataMgr.UIRoomBingoRemindSignUp));
        if (!isInTime)
        {
            client.Server.Advance(TimeSpan.FromSeconds(RoomBingoTimes.SignUp));
            TestClient.Settle();
        }
        Keys.Press("Return");
        if (isInTime)
            Hand.See(UIDataMgr.UIRoomBingoRemindSignUp, "btnConfirm");
        TestApp.Run(2);
        Assert.Equal(isInTime, UIManager.Inst.ExistUI(UIDataMgr.UIRoomBingoRemindSignUp));
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Whoever_prepares_a_bingo_while_another_one_opens_goes_on_and_finds_that_one_afterwards(bool insists)
    {
        UIManager.Inst.ShowUIForms(UIDataMgr.UIRoomBingo);
        Hand.See(UIDataMgr.UIRoomBingo, "btn_sign_up_start");
        OpensOne();
        TestClient.Settle();
        Hand.Draw("another-one");
        Assert.True(Hand.Shows(UIDataMgr.UIRoomBingo, "btn_sign_up_start"));
        if (insists)
            Hand.Tap(UIDataMgr.UIRoomBingo, "btn_sign_up_start");
        else
        {
            Hand.Tap(UIDataMgr.UIRoomBingo, "btn_close");
            Hand.Tap(UIDataMgr.UIRoomBingoRemindSignUp, "btnCancel");
        }
        Hand.See(UIDataMgr.UIRoomBingo, "btn_sign_up");
        Assert.Equal(ben.Id, Data.gameModel!.ownerId);
    }

    void OpensOne()
    {
        client.Server.Play((LocalServer.Rooms rooms) => rooms.GuestOf(ben.Id)!.Role = LocalServer.RoomRole.Admin);
        Asks<BingoGameConfigSubmitRes>(Pck.ROOMBINGOConfig, new BingoGameConfigSubmitReq { Conf = new() { maxUser = 50 } });
    }

    static void MarkWhatWasCalled()
    {
        var window = UIManager.Inst.GetUI(UIDataMgr.UIRoomBingo)!.Node;
        var called = window.GetComponentInChildren<BallStrip>()!.Called;
        foreach (var cell in window.GetComponentsInChildren<BingoGridWidget>().Where(cell => !cell.Info.Click && called.Contains(cell.Info.Num)).ToArray())
            BingoPlayer.Tap(cell.Node);
        if (window.GetComponentInChildren<BingoMapWidget>() is { IsBingo: true } card)
            BingoPlayer.Tap(card.Node.FindBelow("btnBingo")!);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Numbers_can_be_chosen_and_chance_fills_the_rest(bool isInTime)
    {
        Open("own");
        var call = Wait(() => ben.Next<NotifyBingoGameSidebarEntrance>(Pck.ROOMBINGONOTIFYEntrance));
        Wait(() => ben.Ask<BingoGameEnrollRes>(Pck.ROOMBINGOEnroll, new BingoGameEnrollReq { bingoId = call.bingoId }));
        client.Server.Advance(TimeSpan.FromSeconds(RoomBingoTimes.SignUp));
        TestApp.Until(static () => Data.state.Value == State.Filling);
        Hand.Tap(UIDataMgr.UIRoomBingo, "previews/SmallCard/edit");
        var editor = UIManager.Inst.GetUI(UIDataMgr.UIRoomBingo)!.Node.FindBelow("numberList")!;
        TestApp.Run(0.5);
        Pointer.Tap(editor.Children[6]);
        TestApp.Run(0.5);
        Pointer.Tap(editor.Children[2]);
        Hand.Draw("editor");
        if (isInTime)
        {
            Hand.Tap(UIDataMgr.UIRoomBingo, "btn_conform");
            TestApp.Until(static () => Data.GetCard(0)!.Numbers is [7, 3, 0, ..]);
            Assert.Equal(Code.ParamErrorFail, (Code)Wait(() => ben.Ask<BingoGameFillCardRes>(Pck.ROOMBINGOFillCard, new BingoGameFillCardReq { bingoId = call.bingoId, Card = BingoGameCard.Of(0, Enumerable.Range(1, 25)) })).Code);
            Hand.Tap(UIDataMgr.UIRoomBingo, "btn_sign_up");
            Hand.Tap(UIDataMgr.UIYesAndNoTips2, "btn_yes");
        }
        TestApp.Until(static () => Data.GetCard(0) is { IsFilled: true });
        Assert.Equal([7, 3], Data.GetCard(0)!.Numbers[..2]);
        client.AssertNothingFailed();
    }
}
