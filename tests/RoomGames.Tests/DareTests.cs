using ChatRoom;
using Vorna.Engine;
using Xclient;
using Card = Xclient.TruthDareCardType;
using Code = Enums.Code;
using Pck = Enums.Pck;

namespace Vorna.Tests;

/// <summary>The owner has somebody drawn, who turns a card.</summary>
public sealed class DareTests : EveningInRoom
{
    static TruthOrDareData Round => TruthOrDareLogic.Inst.LogicData;

    static void Open()
    {
        Hand.Tap(UIDataMgr.UIChatRoom, "games");
        Hand.Tap(UIDataMgr.UICRJoyCenter, "btnTruthOrDare");
        Hand.See(UIDataMgr.UITruthOrDare, "btn_Spin");
    }

    /// <summary>Only those stay who may be drawn.</summary>
    void Leave(params long[] players)
    {
        client.Server.Play((LocalServer.Rooms rooms) =>
        {
            foreach (var guest in rooms.Find(room)!.Guests)
                guest.TakesDares = players.Contains(guest.Person.Id);
        });
    }

    /// <summary>One of these two: nobody else comes in while no time passes.</summary>
    TruthDareGameModel Draw()
    {
        Leave(ben.Id, PlayerData.Inst.id);
        TruthOrDareLogic.SpinOpt();
        TestClient.Settle();
        return Hears<TruthDareGameNotifyLottery>(Pck.RoomTdNotifyLotteryShow).Game;
    }

    [Fact]
    public void Whoever_is_drawn_turns_a_card_once_and_the_others_cheer()
    {
        client.LinkPhone();
        Open();
        // Whoever has too little for a gift finds the game open when he comes back.
        UIManager.Inst.GoToStore(MoneyType.DIAMOND);
        Hand.Tap(UIDataMgr.UIStoreNew, "Panel/Close");
        Hand.See(UIDataMgr.UITruthOrDare, "btn_Spin");
        Leave(ben.Id);
        TruthOrDareLogic.SpinOpt();
        TestClient.Settle();
        Assert.Null(Round.gameModel.Value);
        TruthDareGameModel round;
        while ((round = Draw()).User.userId != ben.Id)
        {
            Hand.See(UIDataMgr.UIYesAndNoTips1, "btn_no");
            Hand.Draw("asked");
            Hand.Tap(UIDataMgr.UIYesAndNoTips1, "btn_no");
            Assert.Equal(TruthDareEndReason.Reject, Hears<TruthDareGameNotifyEnd>(Pck.RoomTdNotifyEnd).Reason);
        }
        TestApp.Run(2);
        Hand.Draw("runs");
        Assert.Equal([Code.TdFlipBeforeAccept, Code.TdInvalidUuid], [Turn(Card.DareCard, round.Uuid), Turn(Card.DareCard, "another")]);
        Assert.True(Asks<TruthDareGameLotteryOptRes>(Pck.RoomTdLotteryOpt, new TruthDareGameLotteryOptReq { Uuid = round.Uuid, Accept = true }).Accept);
        Hand.See(UIDataMgr.UITruthOrDare, "btn_Skip");
        Hand.Draw("cards");
        // What he does lies between the buttons at the corners, with a long name below them.
        var (exit, drawn) = (Hand.Part(UIDataMgr.UITruthOrDare, "btn_Close")!, Hand.Part(UIDataMgr.UITruthOrDare, "guest1")!);
        bool IsBelow() => drawn.LocalToWorld(drawn.Rect.Max).Y < exit.LocalToWorld(exit.Rect.Min).Y;
        foreach (var (name, isLong) in new[] { ("Ben", false), ("WWWWWWWWWWWW", true) })
        {
            Round.guest!.Name = name;
            drawn.GetComponent<DareGuest>()!.Show("td_picks");
            TestApp.Run(0.1);
            Hand.Draw(name);
            Assert.Equal(isLong, IsBelow());
            Assert.True(isLong || drawn.LocalToWorld(drawn.Rect.Max).X < exit.LocalToWorld(exit.Rect.Min).X);
        }
        var (skip, coins) = (Hand.Part(UIDataMgr.UITruthOrDare, "btn_Skip")!, client.CoinsOf(PlayerData.Inst.id));
        var place = skip.LocalToWorld(skip.Rect.Centre);
        Assert.Equal([Code.Succ, Code.TdShowNotState], [Turn(Card.DareCard, round.Uuid), Turn(Card.TruthCard, round.Uuid)]);
        // Whoever was about to skip the round gives nothing: a gift lies there now.
        TestApp.Until(static () => Hand.Shows(UIDataMgr.UITruthOrDare, "gifts"));
        TestApp.Run(0.3);
        Pointer.Tap(place);
        TestClient.Settle();
        Assert.Equal(coins, client.CoinsOf(PlayerData.Inst.id));
        Hand.See(UIDataMgr.UITruthOrDare, "faceText");
        TestApp.Run(1);
        Hand.Draw("task");
        Assert.NotEqual("", Hand.Text(UIDataMgr.UITruthOrDare, "faceText"));
        Pointer.Tap(Hand.Part(UIDataMgr.UITruthOrDare, "gifts")![1]);
        Assert.Equal(ben.Id, Hears<NotifySendGift>(Pck.RoomNoticeCoinGift).toUser.Userid);
        client.Server.Advance(TimeSpan.FromMinutes(2));
        Assert.Equal(TruthDareEndReason.Normal, Hears<TruthDareGameNotifyEnd>(Pck.RoomTdNotifyEnd).Reason);
        Hand.See(UIDataMgr.UITruthOrDare, "btn_Spin");
        client.AssertNothingFailed();

        Code Turn(Card card, string id) => (Code)Asks<TruthDareGameFlipRes>(Pck.RoomTdFlip, new TruthDareGameFlipReq { Uuid = id, cardType = card }).Code;
    }

    void DrawHim()
    {
        TruthDareGameModel round;
        while ((round = Draw()).User.userId != PlayerData.Inst.id)
            EndRound(round);
    }

    void EndRound(TruthDareGameModel round)
    {
        TestApp.Until(() => Round.uuid == round.Uuid);
        TruthOrDareLogic.Inst.GameEndOpt();
        TestApp.Until(static () => Round.uuid == "");
        // Nobody may spin many times in a moment.
        client.Server.Advance(TimeSpan.FromSeconds(5));
    }

    [Fact]
    public void Whoever_is_led_to_another_page_before_he_has_answered_is_asked_again_when_he_is_back()
    {
        Open();
        DrawHim();
        Hand.See(UIDataMgr.UIYesAndNoTips1, "btn_yes");
        UIManager.Inst.ShowUIForms(UIDataMgr.UIMedalRank);
        TestApp.Run(0.5);
        UIManager.Inst.CloseUIForms(UIDataMgr.UIMedalRank);
        UIHelper.ShowInRoom(UIDataMgr.UITruthOrDare);
        Hand.Tap(UIDataMgr.UIYesAndNoTips1, "btn_yes");
        TestApp.Until(static () => Round.gameModel.Value!.isOpt);
        client.AssertNothingFailed();
    }

    [Fact]
    public void Whoever_reads_a_note_that_came_over_the_question_is_asked_on_as_long_as_the_round_waits_for_him()
    {
        Open();
        DrawHim();
        Hand.See(UIDataMgr.UIYesAndNoTips1, "btn_no");
        ReadNote();
        Hand.See(UIDataMgr.UIYesAndNoTips1, "btn_no");
        ReadNote(static () =>
        {
            TruthOrDareLogic.Inst.GameEndOpt();
            TestApp.Until(static () => Round.uuid == "");
        });
        TestApp.Run(1);
        Assert.False(UIManager.Inst.ExistUI(UIDataMgr.UIYesAndNoTips1));
        client.AssertNothingFailed();

        static void ReadNote(Action? meanwhile = null)
        {
            Surprise.Follow(0, static () => UIManager.Inst.ShowUIForms(UIDataMgr.UIYesAndNoTips1, new YesAndNoData { title = "note", content = "A late answer", yes = "ok" }));
            meanwhile?.Invoke();
            TestApp.Until(static () => Hand.Text(UIDataMgr.UIYesAndNoTips1, "text_content") == "A late answer" && !Surprise.IsAt(UIManager.Inst.GetUI(UIDataMgr.UIYesAndNoTips1)!.Node));
            Hand.Tap(UIDataMgr.UIYesAndNoTips1, "btn_yes");
        }
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_surprise_is_told_in_all_rooms_unless_he_wants_no_messages_there(bool hides)
    {
        Wait(() => ben.Hall.Post("/VornaGame/AccountRelation/ProfileEdit", new() { ["broadcastStatus"] = hides ? 1 : 2 }));
        using var zoe = Wait(() => LocalServer.Tests.RoomClient.Open(client.Server, "device of Zoe"));
        Wait(() => zoe.Ask<LogInRes>(Pck.RoomLogin, new LogInReq { roomId = 100_001 }));
        TruthDareGameModel round;
        while ((round = Draw()).User.userId != ben.Id)
            EndRound(round);
        Asks<TruthDareGameLotteryOptRes>(Pck.RoomTdLotteryOpt, new TruthDareGameLotteryOptReq { Uuid = round.Uuid, Accept = true });
        Asks<TruthDareGameFlipRes>(Pck.RoomTdFlip, new TruthDareGameFlipReq { Uuid = round.Uuid, cardType = Card.AmazingCard });
        TestApp.Until(static () => Hand.Shows(UIDataMgr.UIChatRoom, "news"));
        // Its answer comes after whatever was told before.
        Wait(() => zoe.Ask<GuessGameUserRankRes>(Pck.RecreationGuessUserRank, new GuessGameUserRankReq()));
        Assert.Equal(!hides, zoe.Heard.Contains(Pck.RoomTdBroadcastAmazing));
        client.AssertNothingFailed();
    }

    [Fact]
    public void Whoever_has_to_say_something_can_write_it_below_the_sheet()
    {
        Open();
        DrawHim();
        Hand.Tap(UIDataMgr.UIYesAndNoTips1, "btn_yes");
        TestApp.Until(static () => Round.gameModel.Value!.isOpt);
        TruthOrDareLogic.Inst.FlipCardOpt(Round.cards.Select(static card => card.cardType).ToList().IndexOf(Card.TruthCard));
        Hand.See(UIDataMgr.UITruthOrDare, "btn_Write");
        TestApp.Run(1);
        Hand.Draw("his turn");
        Hand.Tap(UIDataMgr.UITruthOrDare, "btn_Write");
        TestApp.Until(static () => !UIManager.Inst.ExistUI(UIDataMgr.UITruthOrDare));
        Keys.Type("I once ate soap");
        Hand.Draw("he writes");
        Assert.Equal("I once ate soap", Hand.Part(UIDataMgr.UIChatRoom, "say")!.GetComponent<InputField>()!.Content);
        Hand.See(UIDataMgr.UIChatRoom, "side/games");
        client.AssertNothingFailed();
    }

    [Fact]
    public void Whoever_closes_the_window_just_as_a_card_turns_sees_it_when_he_is_back()
    {
        Open();
        TruthDareGameModel round;
        while ((round = Draw()).User.userId != ben.Id)
        {
            Hand.Tap(UIDataMgr.UIYesAndNoTips1, "btn_no");
            TestApp.Until(static () => Round.gameModel.Value == null);
        }
        Asks<TruthDareGameLotteryOptRes>(Pck.RoomTdLotteryOpt, new TruthDareGameLotteryOptReq { Uuid = round.Uuid, Accept = true });
        Hand.See(UIDataMgr.UITruthOrDare, "btn_Skip");
        Asks<TruthDareGameFlipRes>(Pck.RoomTdFlip, new TruthDareGameFlipReq { Uuid = round.Uuid, cardType = Card.DareCard });
        TestApp.Until(static () => Round.flipCard != null);
        UIManager.Inst.CloseUIForms(UIDataMgr.UITruthOrDare, anim: false);
        TestApp.Run(0.5);
        UIHelper.ShowInRoom(UIDataMgr.UITruthOrDare);
        Hand.See(UIDataMgr.UITruthOrDare, "faceText");
        Assert.Equal(3, Hand.Part(UIDataMgr.UITruthOrDare, "gifts")!.Children.Count(static gift => gift.ActiveSelf));
        client.AssertNothingFailed();
    }

    [Fact]
    public void Whoever_leaves_takes_his_card_with_him_and_nobody_has_to_be_drawn()
    {
        Hand.Tap(UIDataMgr.UIChatRoom, "games");
        Hand.Tap(UIDataMgr.UICRJoyCenter, "btnSetting");
        Hand.Tap(UIDataMgr.UICRJoySetup, "btnTruthOrDare/Toggle");
        TestApp.Until(() => !client.Server.Play((LocalServer.Rooms rooms) => rooms.GuestOf(PlayerData.Inst.id)!.TakesDares));
        Hand.Draw("settings");
        UIManager.Inst.CloseUIForms(UIDataMgr.UICRJoySetup);
        TruthDareGameModel round;
        while ((round = Draw()).User.userId != ben.Id)
            EndRound(round);
        Asks<TruthDareGameLotteryOptRes>(Pck.RoomTdLotteryOpt, new TruthDareGameLotteryOptReq { Uuid = round.Uuid, Accept = true });
        TestApp.Until(static () => Round.gameModel.Value != null);
        Hand.See(UIDataMgr.UIChatRoom, "side/games");
        Asks<LogOutRes>(Pck.RoomLogout, new LogOutReq());
        TestApp.Until(static () => Round.gameModel.Value == null);
        client.AssertNothingFailed();
    }

    [Fact]
    public void Whoever_may_neither_speak_nor_write_is_not_drawn()
    {
        Leave(ben.Id, PlayerData.Inst.id);
        foreach (var isSilenced in (bool[])[true, false])
        {
            client.Server.Play((LocalServer.Rooms rooms) =>
            {
                var guest = rooms.GuestOf(ben.Id)!;
                guest.LeaveSeatQuietly();
                guest.IsSilenced = isSilenced;
            });
            TruthOrDareLogic.SpinOpt();
            TestClient.Settle();
            Assert.Equal(isSilenced, Round.gameModel.Value == null);
        }
    }
}
