using System.Numerics;
using SlotMachine;
using Vorna.Engine;
using Vorna.LocalServer;
using Xclient;
using static Xclient.SlotSymbol;

namespace Vorna.Tests;

/// <summary>Somebody plays at the slot machine, on the real server. What the reels show is wished for, as developers can.</summary>
public sealed class SlotMachineTests : IDisposable
{
    /// <summary>Three planes from the left in the middle row, and nothing else.</summary>
    static readonly SlotSymbol[] planes = [SymK, SymQ, SymJ, SymA, Sym10, SymPlane, SymPlane, SymPlane, SymK, SymDice, SymA, SymK, Sym10, SymQ, SymJ];
    static readonly SlotSymbol[] balloons = [SymScatter, SymQ, SymJ, SymScatter, Sym10, SymK, SymScatter, SymQ, SymK, SymDice, SymA, SymK, Sym10, SymQ, SymScatter];
    static readonly SlotSymbol[] frozen = [.. balloons.Select(static sign => sign == SymScatter ? SymScatter2 : sign)];
    static readonly SlotSymbol[] wilds = [SymK, SymQ, SymJ, SymA, Sym10, SymWild, SymWild, SymWild, SymWild, SymWild, SymA, SymK, Sym10, SymQ, SymJ];

    readonly TestClient client = new();
    readonly string language = Launch.Language;

    public void Dispose()
    {
        (Launch.Language, Launch.ForcedReels) = (language, false);
        client.Dispose();
    }

    static UISlotMachine Machine => (UISlotMachine)UIManager.Inst.GetUI(UIDataMgr.UISlotMachine)!;

    static SlotMachineData Data => SlotMachineLogic.Inst.LogicData;

    static bool IsIdle => Machine.Controller.State == SlotMachineState.Idle;

    static string Coins => Hand.Text(UIDataMgr.UISlotMachine, "Bottom/money/text");

    static void Enter()
    {
        TestClient.LogIn();
        UIManager.Inst.ShowUIForms(UIDataMgr.UISlotMachine, TimeHelper.ServerSeconds + 3600);
        TestApp.Until(static () => IsIdle);
    }

    static void Spin(SlotSymbol[] wanted)
    {
        (Data.IsSlotTestOpenWant, Data.SlotTestWantItems) = (true, [.. wanted]);
        Hand.Tap(UIDataMgr.UISlotMachine, "buttons/btnStart");
        TestApp.Until(static () => Data.CurrentSlotRes != null);
    }

    [Fact]
    public void A_spin_stops_on_what_was_drawn_and_shows_what_it_pays()
    {
        Enter();
        Spin(planes);
        Assert.Equal(SlotMachineState.Request, Machine.Controller.State);
        TestApp.Run(0.2);
        Assert.True(Hand.Part(UIDataMgr.UISlotMachine, "buttons/btnStart/faces")!.GetComponent<AlphaGroup>()!.Alpha < 1, "the button looks as if it took a tap");
        TestApp.Until(static () => IsIdle);
        Assert.Equal(planes, Enumerable.Range(0, 15).Select(static place => SignAt(place % 5, place / 5)));
        TestApp.Run(0.3);
        Assert.Equal("210", Hand.Text(UIDataMgr.UISlotMachine, "reward/win/txtReward"));
        TestApp.Run(3);
        Hand.Draw("slots-line");
        Assert.Equal(client.CoinsOf(PlayerData.Inst.id).ToString("N0"), Coins);
        client.AssertNothingFailed(LogType.Exception, LogType.Error);
    }

    [Fact]
    public void Each_tap_on_the_stake_changes_it_however_quickly_he_taps()
    {
        Enter();
        var less = Hand.Part(UIDataMgr.UISlotMachine, "btnBetDec")!;
        var stakes = new HashSet<long> { Data.CurrentBet };
        for (var tap = 0; tap < 3; tap++)
        {
            Pointer.Tap(less.LocalToWorld(less.Rect.Centre));
            TestApp.Run(0.15);
            stakes.Add(Data.CurrentBet);
        }
        Assert.Equal(4, stakes.Count);
    }

    [Fact]
    public void Whoever_has_lost_much_since_finds_a_stake_that_he_can_pay()
    {
        Enter();
        Data.BetChange(false);
        var highest = Data.CurrentBet;
        UIManager.Inst.DestoryUIForms(UIDataMgr.UISlotMachine, false);
        client.Server.Play(static (Purse purse) => purse.Take(PlayerData.Inst.id, Reason.Shop, Amount.Coins(purse.BalanceOf(PlayerData.Inst.id).Coins - 700)));
        TestClient.Settle();
        UIManager.Inst.ShowUIForms(UIDataMgr.UISlotMachine, TimeHelper.ServerSeconds + 3600);
        TestApp.Until(static () => UIManager.Inst.ExistUI(UIDataMgr.UISlotMachine) && IsIdle);
        Assert.Equal((50_000, 500), (highest, Data.CurrentBet));
        Assert.Equal("500", Hand.Text(UIDataMgr.UISlotMachine, "txtBet"));
    }

    [Fact]
    public void A_developer_says_sign_by_sign_what_the_next_spin_shows()
    {
        Launch.ForcedReels = true;
        Enter();
        Hand.Draw("slots-forced");
        Hand.Tap(UIDataMgr.UISlotMachine, "btnEdit");
        Hand.Draw("slots-forced-cells");
        foreach (var (place, sign) in planes.Index())
        {
            Pointer.Tap(Hand.Part(UIDataMgr.UISlotMachine, "editor/cells")!.Children[place]);
            TestApp.Run(0.4);
            if (place == 6)
                Hand.Draw("slots-forced-signs");
            Pointer.Tap(Hand.Part(UIDataMgr.UISlotMachine, "editor/choice/signs")!.Children[Array.IndexOf(Enum.GetValues<SlotSymbol>(), sign)]);
            TestApp.Run(0.4);
        }
        Hand.Draw("slots-forced-chosen");
        Hand.Tap(UIDataMgr.UISlotMachine, "btnEdit");
        Hand.Tap(UIDataMgr.UISlotMachine, "buttons/btnStart");
        TestApp.Until(static () => Data.CurrentSlotRes != null);
        TestApp.Until(static () => IsIdle);
        Assert.Equal(planes, Enumerable.Range(0, 15).Select(static place => SignAt(place % 5, place / 5)));
        client.AssertNothingFailed(LogType.Exception, LogType.Error);
    }

    static SlotSymbol SignAt(int reel, int row) => Machine.Reels.NodeLines[reel].Slots.Single(slot => slot.Index == 2 - row).GetSymbol;

    [Fact]
    public void Balloons_bring_free_spins_which_go_on_when_the_line_breaks()
    {
        Enter();
        Spin(balloons);
        TestApp.Until(static () => UIManager.Inst.ExistUI(UIDataMgr.UISlotMachineFreeSlotStart));
        Assert.Equal("10", Hand.Text(UIDataMgr.UISlotMachineFreeSlotStart, "number/txtNum"));
        Data.CurrentSlotRes!.Scatter.Results[0].Details = new() { Total = 1000, Details = { new SymbolReward { Name = SymDice, Payout = 1000 } } };
        TestApp.Run(3);
        Hand.Draw("slots-free-spins");
        TestApp.Until(static () => UIManager.Inst.ExistUI(UIDataMgr.UISlotMachineBaseReward), TestApp.GameSpeed);
        Assert.Equal(SlotMachineItemWidget.PictureOf(SymDice), Hand.Part(UIDataMgr.UISlotMachineBaseReward, "signs")!.Children[0].Find("icon")!.GetComponent<Image>()!.Sprite);
        TestApp.Until(static () => Hand.Text(UIDataMgr.UISlotMachine, "buttons/btnStart/faces/free/txtFreeNum") == "8");
        Assert.Equal("spins left", Hand.Text(UIDataMgr.UISlotMachine, "buttons/btnStart/faces/free/txtFreeWords"));
        var seen = Data.TempResultBalance;
        RoomNet.Inst.Reconnect();
        TestApp.Until(static () => !RoomNet.Inst.Authed, TestApp.Standstill);
        TestApp.Until(static () => RoomNet.Inst.Authed, TestApp.Standstill);
        TestClient.Settle();
        Assert.Equal(SlotMachineState.FreeSlot, Machine.Controller.State);
        Assert.True(Data.TempResultBalance >= seen, "what he has won is taken from his coins");
        TestApp.Until(static () => UIManager.Inst.ExistUI(UIDataMgr.UISlotMachineOtherReward), TestApp.GameSpeed);
        TestApp.Until(static () => IsIdle, TestApp.GameSpeed);
        Assert.Equal(client.CoinsOf(PlayerData.Inst.id).ToString("N0"), Coins);
        client.AssertNothingFailed();
    }

    [Fact]
    public void What_frozen_signs_bring_is_among_his_coins_when_he_has_seen_it()
    {
        Enter();
        var me = PlayerData.Inst.id;
        client.Server.Play((Purse purse) => purse.Give(me, "test", Reason.Event, Amount.Coins(100_000)));
        TestApp.Until(static () => PlayerData.Inst.gold > 100_000);
        Data.PreferBet();
        var before = PlayerData.Inst.gold;
        Spin(frozen);
        TestApp.Until(static () => UIManager.Inst.ExistUI(UIDataMgr.UISlotMachineFreeSlotStart));
        Assert.Equal((before - Data.CurrentBet + Data.CurrentSlotRes!.Base.Total).ToString("N0"), Coins);
        TestApp.Until(static () => IsIdle, TestApp.GameSpeed);
        Assert.Equal(client.CoinsOf(me).ToString("N0"), Coins);
        client.AssertNothingFailed();
    }

    [Fact]
    public void A_spin_whose_answer_was_lost_counts_and_is_shown_when_the_line_is_back()
    {
        Enter();
        (Data.IsSlotTestOpenWant, Data.SlotTestWantItems) = (true, [.. planes]);
        var before = client.CoinsOf(PlayerData.Inst.id);
        Hand.Tap(UIDataMgr.UISlotMachine, "buttons/btnStart");
        SpinWait.SpinUntil(() => client.CoinsOf(PlayerData.Inst.id) != before, TimeSpan.FromSeconds(10));
        RoomNet.Inst.Reconnect();
        Data.CurrentSlotRes = null;
        TestApp.Until(static () => !RoomNet.Inst.Authed, TestApp.Standstill);
        Data.CurrentSlotRes = null;
        TestApp.Until(static () => RoomNet.Inst.Authed && Data.CurrentSlotRes != null, TestApp.Standstill);
        TestApp.Until(static () => IsIdle);
        Assert.Equal(planes, Enumerable.Range(0, 15).Select(static place => SignAt(place % 5, place / 5)));
        Assert.Equal((before - 100 + 210).ToString("N0"), Coins);
        client.AssertNothingFailed();
    }

    /// <summary>Whoever opens the machine just as his line to the rooms opens asks twice to be let in.</summary>
    [Fact]
    public void Whoever_is_let_in_once_more_while_the_reels_run_sees_where_they_stop()
    {
        Enter();
        (Data.IsSlotTestOpenWant, Data.SlotTestWantItems) = (true, [.. planes]);
        RoomNet.Inst.SendMsg(Enums.Pck.RECREATIONSlotEnter, new EnterSlotGameReq());
        Machine.Controller.StartSlot(isAuto: false);
        TestApp.Until(static () => Data.CurrentSlotRes != null);
        TestApp.Until(static () => IsIdle);
        Assert.Equal(planes, Enumerable.Range(0, 15).Select(static place => SignAt(place % 5, place / 5)));
    }

    [Fact]
    public void Wild_signs_side_by_side_win_a_part_of_the_jackpot()
    {
        Enter();
        Spin(wilds);
        TestApp.Until(static () => UIManager.Inst.ExistUI(UIDataMgr.UISlotMachineBaseReward));
        TestApp.Run(4);
        Hand.Draw("slots-mega-win");
        TestApp.Until(static () => UIManager.Inst.ExistUI(UIDataMgr.UISlotMachineOtherReward));
        TestApp.Run(5);
        Hand.Draw("slots-jackpot");
        TestApp.Until(static () => IsIdle);
        Assert.Equal(50_000, Data.CurrentSlotRes!.poolReward);
        Assert.Equal(client.CoinsOf(PlayerData.Inst.id).ToString("N0"), Coins);
        client.AssertNothingFailed();
    }

    [Fact]
    public void Spins_follow_one_another_until_the_player_stops_them()
    {
        Enter();
        var button = Hand.Part(UIDataMgr.UISlotMachine, "buttons/btnStart")!;
        Pointer.Down(button.LocalToWorld(button.Rect.Centre));
        TestApp.Run(0.5);
        Pointer.Up(button.LocalToWorld(button.Rect.Centre));
        var (faces, isSteady) = (button.FindBelow("faces")!.GetComponent<AlphaGroup>()!, true);
        TestApp.Until(() =>
        {
            isSteady &= faces.Alpha == 1;
            return Data.SlotSpinCount == 2;
        });
        Assert.True(isSteady, "the button blinks");

        // While he looks at something else nothing is staked, and then they go on.
        Hand.Tap(UIDataMgr.UISlotMachine, "buttons/btnPack");
        TestApp.Until(static () => IsIdle, TestApp.GameSpeed);
        TestApp.Run(20);
        Assert.Equal(2, Data.SlotSpinCount);
        UIManager.Inst.CloseUIForms(UIDataMgr.UIGamblingPack);
        Hand.Part(UIDataMgr.UISlotMachine, "Bottom/money/btn_add")!.GetComponent<Button>()!.onClick.Invoke();
        TestApp.Run(5);
        Assert.Equal(2, Data.SlotSpinCount);
        Hand.Tap(UIDataMgr.UIStoreNew, "Panel/Close");
        TestApp.Until(static () => Data.SlotSpinCount == 3, TestApp.GameSpeed);
        Hand.Tap(UIDataMgr.UISlotMachine, "buttons/btnStart");
        TestApp.Until(static () => Machine.Controller.AutoState == SlotAutoMachineState.Closed, TestApp.GameSpeed);
        Assert.Equal(3, Data.SlotSpinCount);
        Assert.True(IsIdle);

        // Leaving in the middle of a spin costs no more than the spin.
        Hand.Tap(UIDataMgr.UISlotMachine, "buttons/btnStart");
        TestApp.Run(0.3);
        UIManager.Inst.CloseUIForms(UIDataMgr.UISlotMachine);
        TestClient.Settle();
        Assert.False(SlotMachineLogic.Inst.IsInSlotMachine);
        client.AssertNothingFailed();
    }

    /// <summary>Between two spins the button has nothing left to end after the first tap, and begins one.</summary>
    [Fact]
    public void Whoever_taps_twice_to_end_the_spins_stakes_nothing_more()
    {
        Enter();
        var (button, place) = (Hand.Part(UIDataMgr.UISlotMachine, "buttons/btnStart")!, HoldFor(planes));
        TestApp.Until(static () => Data.SlotSpinCount == 1 && IsIdle && Machine.Controller.IsAuto, TestApp.GameSpeed);
        Pointer.Tap(place);
        Assert.Equal(SlotAutoMachineState.Closed, Machine.Controller.AutoState);
        TestApp.Run(0.2);
        Pointer.Tap(place);
        Assert.True(IsIdle);
        TestApp.Until(() => !Surprise.IsAt(button));
        Pointer.Tap(place);
        Assert.False(IsIdle);
    }

    [Fact]
    public void Whoever_has_no_coins_is_told_where_there_are_some_and_nothing_turns()
    {
        Enter();
        var me = PlayerData.Inst.id;
        client.Server.Play((Purse purse) => purse.Take(me, Reason.Event, Amount.Coins(purse.BalanceOf(me).Coins - 99)));
        TestApp.Until(static () => PlayerData.Inst.gold == 99);
        Hand.Tap(UIDataMgr.UISlotMachine, "buttons/btnStart");
        UIData[] boxes = [UIDataMgr.UIQuickBuy, UIDataMgr.UITripleMsgBox];
        TestApp.Until(() => UIManager.Inst.ExistUIs(boxes));
        Hand.Draw("slots-without-coins");
        Array.ForEach(boxes, static box => UIManager.Inst.CloseUIForms(box));
        TestApp.Run(0.5);
        var button = Hand.Part(UIDataMgr.UISlotMachine, "buttons/btnStart")!;
        Pointer.Down(button.LocalToWorld(button.Rect.Centre));
        for (var frame = 0; frame < 30; frame++)
        {
            TestApp.Run(1 / 60.0);
            Assert.False(Machine.Controller.IsAuto);
        }
        Pointer.Up(button.LocalToWorld(button.Rect.Centre));
        Assert.True(UIManager.Inst.ExistUIs(boxes));
        Array.ForEach(boxes, static box => UIManager.Inst.CloseUIForms(box));
        TestApp.Run(3);
        Assert.False(UIManager.Inst.ExistUIs(boxes));
        Assert.Equal((0, SlotMachineState.Idle, SlotAutoMachineState.Closed, "99"), (Data.SlotSpinCount, Machine.Controller.State, Machine.Controller.AutoState, Coins));
        client.AssertNothingFailed(LogType.Exception, LogType.Error);
    }

    [Fact]
    public void Whoever_has_ended_the_spins_begins_the_next_one_as_soon_as_the_reels_stand()
    {
        Enter();
        var place = HoldFor(planes);
        TestApp.Run(0.5);
        Pointer.Tap(place);
        TestApp.Until(static () => IsIdle);
        TestApp.Run(0.1);
        Pointer.Tap(place);
        Assert.False(IsIdle, "what was won is still being shown, and the button says that it spins");
        client.AssertNothingFailed();
    }

    [Fact]
    public void Whoever_ends_the_spins_while_he_has_free_ones_still_reads_how_many_are_left()
    {
        Enter();
        var place = HoldFor(balloons);
        TestApp.Until(static () => Hand.Text(UIDataMgr.UISlotMachine, "buttons/btnStart/faces/free/txtFreeNum") == "8", TestApp.GameSpeed);
        Pointer.Tap(place);
        Assert.Equal((SlotMachineState.FreeSlot, SlotAutoMachineState.NextClose), (Machine.Controller.State, Machine.Controller.AutoState));
        Assert.True(Hand.Shows(UIDataMgr.UISlotMachine, "buttons/btnStart/faces/free"));
        TestApp.Until(static () => IsIdle, TestApp.GameSpeed);
        Assert.True(Hand.Shows(UIDataMgr.UISlotMachine, "buttons/btnStart/faces/spin"));
        client.AssertNothingFailed();
    }

    /// <summary>Spins begin by themselves from now on.</summary>
    static Vector2 HoldFor(SlotSymbol[] wanted)
    {
        (Data.IsSlotTestOpenWant, Data.SlotTestWantItems) = (true, [.. wanted]);
        var button = Hand.Part(UIDataMgr.UISlotMachine, "buttons/btnStart")!;
        var place = button.LocalToWorld(button.Rect.Centre);
        Pointer.Down(place);
        TestApp.Run(0.5);
        Pointer.Up(place);
        return place;
    }

    [Fact]
    public void Who_holds_the_button_as_his_free_spins_begin_has_no_spins_that_he_can_not_stop()
    {
        Enter();
        Spin(balloons);
        TestApp.Until(static () => Hand.Part(UIDataMgr.UISlotMachine, "board/effects")!.Children.Any(static sign => sign.ActiveSelf));
        TestApp.Run(1.8);
        var button = Hand.Part(UIDataMgr.UISlotMachine, "buttons/btnStart")!;
        Pointer.Down(button.LocalToWorld(button.Rect.Centre));
        Assert.Equal(SlotMachineState.Stop, Machine.Controller.State);
        TestApp.Run(0.6);
        Assert.Equal((SlotMachineState.FreeSlot, SlotAutoMachineState.Closed), (Machine.Controller.State, Machine.Controller.AutoState));
        Pointer.Up(button.LocalToWorld(button.Rect.Centre));
    }

    [Fact]
    public void Who_looks_round_in_the_store_finds_reels_that_turn()
    {
        Enter();
        Hand.Tap(UIDataMgr.UISlotMachine, "Bottom/money/btn_add");
        Hand.Tap(UIDataMgr.UIStoreNew, "TabGroup/Privilege");
        Hand.Tap(UIDataMgr.UIStoreNew, "tabRoyal");
        Hand.Tap(UIDataMgr.UIStoreNew, "btnDesc1");
        Assert.True(Data.IsPauseSlotPopup);
        Hand.Tap(UIDataMgr.UIStoreNew, "Panel/Close");
        Spin(planes);
        TestApp.Until(static () => IsIdle);
    }

    /// <param name="isInRoom">The voices of a room play the sounds, also while it is small.</param>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Reels_that_wait_for_him_are_not_heard(bool isInRoom)
    {
        Enter();
        if (isInRoom)
        {
            ChatRoom.UIHelper.ReturnToChatRoom(100_001);
            TestApp.Until(static () => ChatRoom.RoomLogic.Inst.LogicData.roomLogined.Value);
        }
        Hand.Tap(UIDataMgr.UISlotMachine, "buttons/btnStart");
        TestApp.Until(AreHeard);
        Hand.Part(UIDataMgr.UISlotMachine, "Bottom/money/btn_add")!.GetComponent<Button>()!.onClick.Invoke();
        TestApp.Run(3);
        Assert.False(AreHeard());
        Hand.Tap(UIDataMgr.UIStoreNew, "Panel/Close");
        TestApp.Until(AreHeard);
        TestApp.Until(static () => IsIdle);
        Assert.False(AreHeard());

        static bool AreHeard() => Hand.Part(UIDataMgr.UISlotMachine, "goLoopSound1")!.GetComponents<SoundSource>().Concat(EffectPlayer.Inst.Node.GetComponents<SoundSource>())
            .Any(static sound => sound is { IsPlaying: true, Loop: true, Clip.Seconds: < 5 });
    }

    [Fact]
    public void Whoever_was_called_away_begins_anew_when_he_comes_back()
    {
        Enter();
        Spin(planes);
        TestApp.Until(static () => IsIdle);
        SceneLoader.Inst.LoadPlaza();
        TestClient.Settle();
        Assert.False(SlotMachineLogic.Inst.IsInSlotMachine);
        UIManager.Inst.ShowUIForms(UIDataMgr.UISlotMachine, TimeHelper.ServerSeconds + 3600);
        TestApp.Until(static () => UIManager.Inst.ExistUI(UIDataMgr.UISlotMachine) && IsIdle);
        TestApp.Run(1);
        Assert.True(Hand.Shows(UIDataMgr.UISlotMachine, "reward/goodLuck"));
    }

    [Fact]
    public void That_he_has_risen_in_the_ranking_is_told_when_he_has_seen_what_he_won()
    {
        Enter();
        client.Server.Play((Purse purse) => purse.Give(PlayerData.Inst.id, "test", Reason.Event, Amount.Coins(100_000)));
        TestApp.Until(static () => PlayerData.Inst.gold > 100_000);
        Data.PreferBet();
        var banner = Hand.Part(UIDataMgr.UISlotMachine, "rtRankBoard")!;
        Spin(wilds);
        TestApp.Until(() =>
        {
            Assert.True(IsIdle || banner.AnchoredPosition.X < 0 && !IsFirst(), "the reels still run");
            return IsIdle;
        }, TestApp.GameSpeed);
        TestApp.Until(() => banner.AnchoredPosition.X == 0 && IsFirst());
        Hand.Draw("slots-risen");

        static bool IsFirst() => Hand.Part(UIDataMgr.UISlotMachine, "buttons/btnRank/head")?.GetComponent<HeadInfo>()!.PlayerId == PlayerData.Inst.id;
    }

    [Fact]
    public void Whoever_comes_without_a_line_is_asked_whether_he_waits_and_finds_back()
    {
        TestClient.LogIn();
        client.StopServer();
        UIManager.Inst.ShowUIForms(UIDataMgr.UISlotMachine, TimeHelper.ServerSeconds + 3600);
        TestApp.Run(11);
        Hand.Draw("slots-without-line");
        Hand.Tap(UIDataMgr.UIReconnectBox, "btn_cancel");
        TestApp.Until(static () => !UIManager.Inst.ExistUI(UIDataMgr.UISlotMachine));
        client.StartServer();
    }

    [Fact]
    public void In_Arabic_the_days_that_are_left_are_counted_as_they_are_said()
    {
        Launch.Language = "ar";
        client.Open("arab");
        Enter();
        foreach (var (days, said) in ((int, string)[])[(1, "يوم واحد"), (2, "يومان"), (3, "أيام"), (11, "يومًا")])
        {
            Data.SetEndTime(TimeHelper.ServerSeconds + days * 86_400 + 5 * 3600 + 60);
            TestApp.Run(1.5);
            var left = Hand.Text(UIDataMgr.UISlotMachine, "Top/time/txtRemainTime");
            Assert.Contains(said, left);
            Assert.Equal(days > 2, left.Contains($">{days}<"));
            Hand.Draw($"slots-{days}-days-ar");
        }
    }

    [Fact]
    public void Before_the_winners_have_come_nobody_reads_that_there_are_none()
    {
        Enter();
        client.Server.Play(static (LocalServer.LateAnswers late) => late.Hold($"{LocalServer.SocketKind.Room}"));
        UIManager.Inst.ShowUIForms(UIDataMgr.UISlotMachineRank);
        Scene.Current.Step();
        Assert.False(Hand.Shows(UIDataMgr.UISlotMachineRank, "goEmpty"));
        client.Server.Play(static (LocalServer.LateAnswers late) => late.Release($"{LocalServer.SocketKind.Room}"));
        TestApp.Until(static () => Data.PoolRank != null && Hand.Shows(UIDataMgr.UISlotMachineRank, Data.PoolRank.Board.Users.Count == 0 ? "goEmpty" : "rows"));
    }

    [Fact]
    public void Its_winners_begin_with_the_best_each_time()
    {
        Enter();
        for (var look = 0; look < 2; look++)
        {
            Hand.Tap(UIDataMgr.UISlotMachine, "buttons/btnRank");
            Hand.See(UIDataMgr.UISlotMachineRank, "rows");
            var view = Hand.Part(UIDataMgr.UISlotMachineRank, "list/view")!.GetComponent<ScrollView>()!;
            Assert.Equal(1, view.VerticalPosition);
            view.VerticalPosition = 0;
            Assert.Equal(0, view.VerticalPosition);
            Hand.Tap(UIDataMgr.UISlotMachineRank, "Top/btnClose");
        }
    }

    [Fact]
    public void A_tap_on_a_winner_opens_his_card()
    {
        Enter();
        Hand.Tap(UIDataMgr.UISlotMachine, "buttons/btnRank");
        Hand.Tap(UIDataMgr.UISlotMachineRank, "own/row/btnHead");
        Hand.See(UIDataMgr.UIGamePlayerInfo, "goCoinInfo");
        client.AssertNothingFailed();
    }

    [Fact]
    public void Its_windows_open_and_close_and_hold_the_reels_no_longer_than_that()
    {
        Launch.Language = "ar";
        client.Open("arab");
        Enter();
        Hand.Draw("slots-ar");
        foreach (var (button, window, close) in ((string, UIData, string)[])[("buttons/btnRank", UIDataMgr.UISlotMachineRank, "Top/btnClose"), ("Top/btnSetting", UIDataMgr.UISlotMachineSetting, "Panel/Close")])
        {
            Hand.Tap(UIDataMgr.UISlotMachine, button);
            TestApp.Until(() => UIManager.Inst.ExistUI(window));
            TestApp.Run(1);
            Hand.Draw($"{window.name}-ar");
            Hand.Tap(window, close);
            TestApp.Until(() => !UIManager.Inst.ExistUI(window));
        }
        Assert.False(Data.IsPauseSlotPopup);
        UIManager.Inst.ShowUIForms(UIDataMgr.UISlotMachineGuide);
        TestApp.Run(2);
        Hand.Draw("slots-guide-ar");
        Hand.Tap(UIDataMgr.UISlotMachineGuide, "Panel/btnClose");
        TestApp.Until(static () => !UIManager.Inst.ExistUI(UIDataMgr.UISlotMachineGuide));
        Hand.Tap(UIDataMgr.UISlotMachine, "Top/btnSetting");
        TestApp.Until(static () => UIManager.Inst.ExistUI(UIDataMgr.UISlotMachineSetting));
        TestApp.Run(1);
        Hand.Tap(UIDataMgr.UISlotMachineSetting, "Panel/Exit");
        TestApp.Until(static () => !UIManager.Inst.ExistUI(UIDataMgr.UISlotMachine));
        client.AssertNothingFailed();
    }

    [Theory]
    [InlineData(2, 5, 16, 12)]
    [InlineData(1, 5, 0, 0)]
    public void A_line_has_round_ends(int points, int resolution, int vertices, int triangles)
    {
        var line = new Node("line", Scene.Current.Root).AddComponent<UILineRenderer>();
        (line.StartCap, line.EndCap, line.CapResolution) = (UILineRenderer.LineCapType.Round, UILineRenderer.LineCapType.Round, resolution);
        for (var point = 0; point < points; point++)
            line.AddPoint(new(point * 100, 0));
        var mesh = line.BuildMesh();
        Assert.Equal((vertices, triangles * 3), (mesh.Vertices.Count, mesh.Indices.Count));
    }
}
