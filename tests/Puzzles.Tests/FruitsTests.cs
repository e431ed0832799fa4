using System.Numerics;
using MiniGame;
using SyntheticFruits;
using Vorna.Engine;

namespace Vorna.Tests;

/// <summary>Fruits in their window, by the hand of a player, against the real server.</summary>
public sealed class FruitsTests : IDisposable
{
    readonly TestClient client = new();

    public FruitsTests() => TestClient.LogIn();

    public void Dispose() => client.Dispose();

    static SyntheticFruitsLogic Logic => SyntheticFruitsLogic.Inst;

    static SyntheticFruitsData Game => Logic.LogicData;

    static MiniGameState State => Logic.Controller?.CurState ?? MiniGameState.None;

    static void Open(int seed = 1)
    {
        TestApp.Until(static () => TutorialController.Inst.HaveInit);
        Game.Luck = new Random(seed);
        UIManager.Inst.ShowUIForms(UIDataMgr.UISyntheticFruits);
        TestApp.Until(() => State == MiniGameState.Playing);
        TestApp.Run(0.3);
    }

    static Vector2 Point(float x, float y) => Hand.Part(UIDataMgr.UISyntheticFruits, "field")!.LocalToWorld(new Vector2(x, y) * FruitWidget.Scale);

    /// <summary>Drags the fruit over a place and lets it fall.</summary>
    static void Drop(float x)
    {
        TestApp.Until(static () => Game.Jar.Held != null || State != MiniGameState.Playing);
        if (State != MiniGameState.Playing)
            return;
        Pointer.Down(Point(0, 9));
        Pointer.Move(Point(x / 2, 9));
        Scene.Current.Step(1 / 60.0);
        Pointer.Move(Point(x, 9));
        Pointer.Up(Point(x, 9));
        TestApp.Run(0.4);
    }

    static void PlayToEnd()
    {
        var luck = new Random(5);
        while (State == MiniGameState.Playing)
            Drop((luck.NextSingle() - 0.5f) * 2);
    }

    [Fact]
    public void A_game_that_comes_while_he_looks_at_the_ranking_is_there_when_he_comes_back()
    {
        TestApp.Until(static () => TutorialController.Inst.HaveInit);
        HallNet.Inst.PauseMsgCenter();
        UIManager.Inst.ShowUIForms(UIDataMgr.UISyntheticFruits);
        Hand.Tap(UIDataMgr.UISyntheticFruits, "btnRank");
        TestApp.Until(static () => UIManager.Inst.IsCovered(UIDataMgr.UISyntheticFruits));
        HallNet.Inst.ResumeMsgCenter();
        TestApp.Until(static () => Game.RoomId != 0);
        UIManager.Inst.CloseUIForms(UIDataMgr.UISyntheticFruitsRank);
        TestApp.Run(1);
        Drop(0);
        Assert.Equal(1, Game.MoveCount);
    }

    [Fact]
    public void Whoever_asks_twice_for_his_game_on_a_slow_line_finds_one_fruit_over_the_jar()
    {
        TestApp.Until(static () => TutorialController.Inst.HaveInit);
        HallNet.Inst.PauseMsgCenter();
        UIManager.Inst.ShowUIForms(UIDataMgr.UISyntheticFruits);
        Hand.Tap(UIDataMgr.UIYesAndNoTips2, "btn_yes");
        HallNet.Inst.ResumeMsgCenter();
        TestApp.Until(static () => State == MiniGameState.Playing);
        TestApp.Run(1);
        Assert.Single(Hand.Part(UIDataMgr.UISyntheticFruits, "field")!.Children, static fruit => fruit.ActiveSelf);
        Drop(0);
        UIManager.Inst.CloseUIForms(UIDataMgr.UISyntheticFruits);
        TestClient.Settle();
        Open();
        Assert.Equal(1, Game.MoveCount);
    }

    [Fact]
    public void Whoever_leaves_before_his_jar_has_come_finds_it_the_next_time()
    {
        Open();
        Drop(0);
        UIManager.Inst.CloseUIForms(UIDataMgr.UISyntheticFruits);
        TestClient.Settle();
        HallNet.Inst.PauseMsgCenter();
        UIManager.Inst.ShowUIForms(UIDataMgr.UISyntheticFruits);
        TestApp.Run(1);
        UIManager.Inst.CloseUIForms(UIDataMgr.UISyntheticFruits);
        HallNet.Inst.ResumeMsgCenter();
        TestClient.Settle();
        Open();
        Assert.Equal(1, Game.MoveCount);
    }

    [Fact]
    public void Whoever_leaves_at_once_finds_the_same_fruits_over_the_jar_and_whoever_stays_the_settings()
    {
        Open(seed: 2);
        var hanging = (Game.CurrentFruitIndex, Game.NextFruitIndex);
        Hand.Tap(UIDataMgr.UISyntheticFruits, "btnSetting");
        Hand.Tap(UIDataMgr.UISynthetisFruitsSetting, "Exit");
        Hand.Tap(UIDataMgr.UIYesAndNoTips2, "btn_no");
        Hand.Tap(UIDataMgr.UISynthetisFruitsSetting, "Exit");
        Hand.Tap(UIDataMgr.UIYesAndNoTips2, "btn_yes");
        TestApp.Until(static () => !UIManager.Inst.ExistUIs(UIDataMgr.UISyntheticFruits, UIDataMgr.UISynthetisFruitsSetting));
        Open(seed: 5);
        Assert.Equal(hanging, (Game.CurrentFruitIndex, Game.NextFruitIndex));
    }

    [Fact]
    public void When_the_jar_is_full_nobody_is_asked_any_more_whether_he_leaves()
    {
        Open();
        Hand.Tap(UIDataMgr.UISyntheticFruits, "btnSetting");
        Hand.Tap(UIDataMgr.UISynthetisFruitsSetting, "Exit");
        Hand.See(UIDataMgr.UIYesAndNoTips2, "btn_yes");
        Game.Jar.Full!.Invoke();
        Hand.See(UIDataMgr.UISyntheticFruitsRevive, "btnShare");
        Assert.False(UIManager.Inst.ExistUIs(UIDataMgr.UIYesAndNoTips2, UIDataMgr.UISynthetisFruitsSetting));
    }

    [Theory]
    [InlineData("btnDiamond")]
    [InlineData("Panel/Close")]
    public void A_tap_that_was_meant_for_the_next_fruit_neither_pays_for_more_room_nor_ends_the_game(string part)
    {
        client.Server.Play((LocalServer.Purse purse) => purse.Give(PlayerData.Inst.id, "test", LocalServer.Reason.Welcome, LocalServer.Amount.Diamonds(100)));
        Open();
        FrameContext.Post(Game.Jar.Full!.Invoke);
        TestApp.Until(() => Hand.Shows(UIDataMgr.UISyntheticFruitsRevive, part));
        TestApp.Run(0.3);
        var place = Hand.Part(UIDataMgr.UISyntheticFruitsRevive, part)!;
        Pointer.Tap(place.LocalToWorld(place.Rect.Centre));
        TestClient.Settle();
        Assert.Equal((MiniGameState.WaitingRevive, 0), (State, Game.RevivedCount));
    }

    [Fact]
    public void The_next_player_on_this_computer_sees_no_friends_of_the_one_before_him()
    {
        Open();
        Hand.Tap(UIDataMgr.UISyntheticFruits, "btnRank");
        Logic.RequestFriendsRank();
        TestApp.Until(static () => Logic.GetFriendsRankData() != null);
        LoginHttpRequest.Inst.LoginOut();
        TestApp.Until(static () => UIManager.Inst.ExistUI(UIDataMgr.UIStart));
        UIManager.Inst.DestoryUIForms(UIDataMgr.UIStart);
        GameData.Inst.m_deviceId = "Ben's";
        TestClient.LogIn();
        Assert.Null(Logic.GetFriendsRankData());
    }

    [Fact]
    public void Whoever_tunes_the_game_chooses_fruits_and_what_they_bring()
    {
        Open();
        var window = UIManager.Inst.GetUI(UIDataMgr.UISyntheticFruits)!.Node;
        SceneNodeAgent.Instantiate(window, "Blueprints/UI/SyntheticFruits/SyntheticFruitsDebugUI", window);
        Hand.Tap(UIDataMgr.UISyntheticFruits, "toggle");
        Pointer.Tap(Hand.Part(UIDataMgr.UISyntheticFruits, "select")![4]);
        Hand.Part(UIDataMgr.UISyntheticFruits, "scores")![4].Find<InputField>("drop")!.Content = "777";
        Hand.Part(UIDataMgr.UISyntheticFruits, "scores")![3].Find<InputField>("drop")!.Content = "many";
        Hand.Draw("tuning");
        Hand.Part(UIDataMgr.UISyntheticFruits, "saveScores")!.GetComponent<Button>()!.onClick.Invoke();
        Hand.Tap(UIDataMgr.UISyntheticFruits, "toggle");
        Drop(0);
        var before = Game.Score;
        Drop(3);
        Assert.Equal(before + 777, Game.Score);
        Hand.Tap(UIDataMgr.UISyntheticFruits, "VBox/close");
        Assert.False(Hand.Shows(UIDataMgr.UISyntheticFruits, "VBox/toggle"));
    }

    [Fact]
    public void He_fills_the_jar_makes_room_and_finds_his_result_in_the_ranking()
    {
        client.Server.Play((LocalServer.Purse purse) => purse.Give(PlayerData.Inst.id, "test", LocalServer.Reason.Welcome, LocalServer.Amount.Diamonds(100)));
        Open();
        for (var drop = 0; drop < 25; drop++)
            Drop(drop % 5 * 2 - 4);
        Hand.Draw("jar");
        PlayToEnd();
        Hand.Tap(UIDataMgr.UISyntheticFruitsRevive, "btnDiamond");
        TestApp.Until(() => State == MiniGameState.Playing);
        Assert.True(Game.Jar.Fruits.All(static fruit => fruit.Place.Y < FruitJar.Line * 0.7f), "there is room");
        PlayToEnd();
        Hand.Tap(UIDataMgr.UISyntheticFruitsRevive, "Panel/Close");
        var score = Game.Score;
        Hand.See(UIDataMgr.UISyntheticFruitsResult, "btnQuit");
        TestApp.Until(() => State == MiniGameState.GameOver);
        TestApp.Run(2);
        Hand.Draw("result");
        Assert.Equal(LocalizationManager.GetLocalizationData("puzzle_well_done"), Hand.Text(UIDataMgr.UISyntheticFruitsResult, "title"));
        Hand.Tap(UIDataMgr.UISyntheticFruitsResult, "btnRestart");
        TestApp.Until(() => State == MiniGameState.Playing);
        Assert.Equal((0, score, 0), (Game.Score, Game.HighScore, Game.Jar.Fruits.Count));
        Hand.Tap(UIDataMgr.UISyntheticFruits, "btnRank");
        Hand.See(UIDataMgr.UISyntheticFruitsRank, "myRankItem/txtRank");
        Assert.Equal(score, Logic.GetGlobalRankInfo().MyScore);
    }

    [Fact]
    public void Whoever_has_paid_to_go_on_goes_on_once_for_it_also_when_the_answer_gets_lost()
    {
        client.Server.Play((LocalServer.Purse purse) => purse.Give(PlayerData.Inst.id, "test", LocalServer.Reason.Welcome, LocalServer.Amount.Diamonds(100)));
        Open();
        PlayToEnd();
        var before = Diamonds();
        Hand.See(UIDataMgr.UISyntheticFruitsRevive, "btnDiamond");
        client.Server.Play(static (LocalServer.LateAnswers late) => late.Hold($"{LocalServer.SocketKind.Hall}"));
        Pointer.Tap(Hand.Part(UIDataMgr.UISyntheticFruitsRevive, "btnDiamond")!);
        TestApp.Until(() => Diamonds() == before - Game.ReviveDiamondCost);
        HallNet.Inst.DisConnect(0);
        client.Server.Play(static (LocalServer.LateAnswers late) => late.Release($"{LocalServer.SocketKind.Hall}"));
        HallNet.Inst.Reconnect();
        TestApp.Until(static () => State == MiniGameState.Playing);
        Assert.Equal(before - Game.ReviveDiamondCost, Diamonds());

        long Diamonds() => client.Server.Play(static (LocalServer.Purse purse) => purse.BalanceOf(PlayerData.Inst.id).Diamonds);
    }

    [Fact]
    public void Whoever_has_bought_a_helper_on_a_slow_line_doesnt_buy_another_one_while_it_is_on_its_way()
    {
        Open();
        Drop(0);
        TestApp.Run(1);
        TestClient.Settle();
        var before = Diamonds();
        client.Server.Play(static (LocalServer.LateAnswers late) => late.Hold($"{LocalServer.SocketKind.Hall}"));
        Logic.RequestUsePropSkill(ItemType.FruitBomb, true);
        var end = Clock.RealTime + 6;
        TestApp.Until(() => Clock.RealTime > end);
        Logic.RequestUsePropSkill(ItemType.FruitBomb, true);
        client.Server.Play(static (LocalServer.LateAnswers late) => late.Release($"{LocalServer.SocketKind.Hall}"));
        TestApp.Until(static () => Game.WaitingHelper == FruitsSkillMarkedSuspend.WaitingMarkedBomb);
        TestClient.Settle();
        Assert.Equal(before - Game.GetItemDiamondConfigByType(ItemType.FruitBomb)![0], Diamonds());

        long Diamonds() => client.Server.Play(static (LocalServer.Purse purse) => purse.BalanceOf(PlayerData.Inst.id).Diamonds);
    }

    /// <param name="isAsked">Whether the question has reached the server, or was lost too.</param>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_helper_is_used_up_only_by_whoever_gets_it_also_when_the_answer_gets_lost(bool isAsked)
    {
        Open();
        Drop(0);
        TestApp.Run(1);
        if (isAsked)
        {
            client.Server.Play(static (LocalServer.LateAnswers late) => late.Hold($"{LocalServer.SocketKind.Hall}"));
            Logic.RequestUsePropSkill(ItemType.FruitBomb, false);
            SpinWait.SpinUntil(() => client.Server.Play((LocalServer.LateAnswers late) => late.Waiting) > 0, TimeSpan.FromSeconds(10));
        }
        HallNet.Inst.DisConnect(0);
        client.Server.Play(static (LocalServer.LateAnswers late) => late.Release($"{LocalServer.SocketKind.Hall}"));
        HallNet.Inst.Reconnect();
        TestApp.Until(static () => HallNet.Inst.IsOpen());
        TestClient.Settle();
        Assert.Equal(isAsked ? (0, FruitsSkillMarkedSuspend.WaitingMarkedBomb) : (1, FruitsSkillMarkedSuspend.None), (Game.GetPropSkillData(ItemType.FruitBomb), Game.WaitingHelper));
    }

    [Theory]
    [InlineData(ItemType.FruitWipe)]
    [InlineData(ItemType.FruitBomb)]
    public void Whoever_leaves_before_his_helper_has_come_finds_it_when_he_is_back(ItemType helper)
    {
        Open();
        Drop(0);
        TestApp.Run(1);
        Logic.RequestUsePropSkill(helper, false);
        UIManager.Inst.CloseUIForms(UIDataMgr.UISyntheticFruits);
        TestClient.Settle();
        Open();
        var isBomb = helper == ItemType.FruitBomb;
        Assert.Equal((0, isBomb ? 1 : 0, isBomb), (Game.GetPropSkillData(helper), Game.Jar.Fruits.Count, Hand.Shows(UIDataMgr.UISyntheticFruits, "choose")));
        Drop(0);
        UIManager.Inst.CloseUIForms(UIDataMgr.UISyntheticFruits);
        TestClient.Settle();
        Open();
        Assert.Equal((1, isBomb), (Game.Jar.Fruits.Count, Hand.Shows(UIDataMgr.UISyntheticFruits, "choose")));
    }

    [Fact]
    public void Whoever_pays_to_go_on_and_leaves_before_the_answer_goes_on_when_he_is_back()
    {
        client.Server.Play((LocalServer.Purse purse) => purse.Give(PlayerData.Inst.id, "test", LocalServer.Reason.Welcome, LocalServer.Amount.Diamonds(100)));
        Open();
        PlayToEnd();
        Hand.See(UIDataMgr.UISyntheticFruitsRevive, "btnDiamond");
        Pointer.Tap(Hand.Part(UIDataMgr.UISyntheticFruitsRevive, "btnDiamond")!);
        UIManager.Inst.CloseUIForms(UIDataMgr.UISyntheticFruitsRevive);
        UIManager.Inst.CloseUIForms(UIDataMgr.UISyntheticFruits);
        TestClient.Settle();
        Open();
        Assert.Equal(1, Game.RevivedCount);
        Assert.True(Game.Jar.Fruits.All(static fruit => fruit.Place.Y < FruitJar.Line * 0.7f), "there is room");
    }

    [Fact]
    public void When_the_week_ends_its_ranking_does_too()
    {
        Open();
        Hand.Tap(UIDataMgr.UISyntheticFruits, "btnRank");
        TestApp.Until(static () => Logic.GetGlobalRankInfo().SettleTime > 0);
        var end = Logic.GetGlobalRankInfo().SettleTime;
        client.Server.Advance(TimeSpan.FromDays(7));
        TestApp.Until(() => Logic.GetGlobalRankInfo().SettleTime > end, 100);
    }

    [Fact]
    public void Whoever_has_paid_to_go_on_keeps_that_and_his_helper_also_when_he_leaves_at_once()
    {
        client.Server.Play((LocalServer.Purse purse) => purse.Give(PlayerData.Inst.id, "test", LocalServer.Reason.Welcome, LocalServer.Amount.Diamonds(100)));
        Open();
        PlayToEnd();
        Hand.See(UIDataMgr.UISyntheticFruitsRevive, "btnDiamond");
        // The server's answer comes when the jar is full already.
        Logic.RequestUsePropSkill(ItemType.FruitBomb, false);
        TestApp.Until(static () => Game.GetPropSkillData(ItemType.FruitBomb) == 0);
        UIManager.Inst.ShowUIForms(UIDataMgr.UIMedalRank);
        TestApp.Run(1);
        UIManager.Inst.CloseUIForms(UIDataMgr.UIMedalRank);
        var score = Game.Score;
        Hand.Tap(UIDataMgr.UISyntheticFruitsRevive, "btnDiamond");
        TestApp.Until(static () => !UIManager.Inst.ExistUI(UIDataMgr.UISyntheticFruitsRevive));
        TestClient.Settle();
        client.Open("first");
        TestClient.LogIn();
        Open();
        TestApp.Run(2);
        Assert.Equal((MiniGameState.Playing, true), (State, Hand.Shows(UIDataMgr.UISyntheticFruits, "choose")));
        Assert.InRange(Game.Score, score, score + 100);
    }

    [Fact]
    public void A_fruit_hangs_on_when_another_program_takes_the_window_away_from_the_finger()
    {
        Open();
        TestApp.Until(static () => Game.Jar.Held != null);
        var held = Game.Jar.Held;
        Pointer.Down(Point(0, 9));
        Pointer.Move(Point(2, 9));
        Pointer.Cancel();
        TestApp.Run(0.4);
        Assert.Same(held, Game.Jar.Held);
        Drop(2);
        Assert.NotSame(held, Game.Jar.Held);
    }

    [Fact]
    public void A_day_that_begins_while_he_plays_brings_free_helpers()
    {
        Open();
        Drop(-3);
        TestApp.Run(1.5);
        Pointer.Tap(Hand.Part(UIDataMgr.UISyntheticFruits, "propSkilContainer")!.Children[0]);
        TestApp.Until(() => Game.GetPropSkillData(ItemType.FruitWipe) == 0);
        client.Server.Advance(TimeSpan.FromDays(1));
        HallNet.Inst.SendTimeSync();
        TestApp.Until(() => Game.GetPropSkillData(ItemType.FruitWipe) == 1);
        Drop(-3);
        TestApp.Run(1.5);
        var diamonds = PlayerData.Inst.diamond;
        Pointer.Tap(Hand.Part(UIDataMgr.UISyntheticFruits, "propSkilContainer")!.Children[0]);
        TestApp.Until(() => Game.GetPropSkillData(ItemType.FruitWipe) == 0);
        Assert.Equal(diamonds, PlayerData.Inst.diamond);
        Assert.False(UIManager.Inst.ExistUI(UIDataMgr.UIYesAndNoTips2));
    }

    [Fact]
    public void Whoever_taps_two_helpers_before_the_first_one_has_come_uses_one()
    {
        var line = $"{LocalServer.SocketKind.Hall}";
        Open();
        Drop(-3);
        TestApp.Run(1.5);
        client.Server.Play((LocalServer.LateAnswers late) => late.Hold(line));
        var helpers = Hand.Part(UIDataMgr.UISyntheticFruits, "propSkilContainer")!.Children;
        Pointer.Tap(helpers[1]);
        Pointer.Tap(helpers[2]);
        client.Server.Play((LocalServer.LateAnswers late) => late.Release(line));
        TestClient.Settle();
        TestApp.Until(static () => Hand.Shows(UIDataMgr.UISyntheticFruits, "choose"));
        Assert.Equal((0, 1), (Game.GetPropSkillData(ItemType.FruitBomb), Game.GetPropSkillData(ItemType.FruitLevelUp)));
    }

    /// <param name="isHolding">His finger lies on the jar as the bomb comes, and leaves it later.</param>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Whoever_lets_fruits_fall_until_his_bomb_comes_throws_it_at_none_that_he_hasnt_chosen(bool isHolding)
    {
        var line = $"{LocalServer.SocketKind.Hall}";
        Open();
        Drop(-3);
        Drop(3);
        TestApp.Run(1.5);
        var target = Game.Jar.Fruits[0].Place;
        client.Server.Play((LocalServer.LateAnswers late) => late.Hold(line));
        Pointer.Tap(Hand.Part(UIDataMgr.UISyntheticFruits, "propSkilContainer")!.Children[1]);
        Pointer.Down(Point(target.X, target.Y));
        if (isHolding)
            Pointer.Move(Point(target.X + 1, target.Y));
        else
            Pointer.Up(Point(target.X, target.Y));
        client.Server.Play((LocalServer.LateAnswers late) => late.Release(line));
        TestApp.Until(static () => Hand.Shows(UIDataMgr.UISyntheticFruits, "choose"));
        if (isHolding)
            TestApp.Run(1);
        else
            Pointer.Down(Point(target.X, target.Y));
        Pointer.Up(Point(target.X, target.Y));
        Assert.Equal(FruitsSkillMarkedSuspend.WaitingMarkedBomb, Game.WaitingHelper);
        TestApp.Run(0.7);
        Pointer.Tap(Point(target.X, target.Y));
        Assert.Equal(FruitsSkillMarkedSuspend.None, Game.WaitingHelper);
    }

    [Fact]
    public void Whoever_taps_the_fruit_that_grows_twice_lets_no_other_fall()
    {
        Open();
        Drop(-3);
        TestApp.Run(1.5);
        Pointer.Tap(Hand.Part(UIDataMgr.UISyntheticFruits, "propSkilContainer")!.Children[2]);
        TestApp.Until(static () => Hand.Shows(UIDataMgr.UISyntheticFruits, "choose"));
        var (target, drops) = (Game.Jar.Fruits[0].Place, Game.MoveCount);
        Pointer.Tap(Point(target.X, target.Y));
        TestApp.Run(0.2);
        Pointer.Tap(Point(target.X, target.Y));
        Assert.Equal((FruitsSkillMarkedSuspend.None, drops), (Game.WaitingHelper, Game.MoveCount));
    }

    [Fact]
    public void Whoever_taps_the_fruit_for_the_bomb_twice_drops_none_meanwhile()
    {
        Open();
        Drop(-3);
        Drop(3);
        TestApp.Run(1.5);
        Logic.RequestUsePropSkill(ItemType.FruitBomb, false);
        TestApp.Until(static () => Hand.Shows(UIDataMgr.UISyntheticFruits, "choose"));
        var (target, drops) = (Game.Jar.Fruits[0], Game.MoveCount);
        for (var tap = 0; tap < 2; tap++)
        {
            Pointer.Down(Point(target.Place.X, target.Place.Y));
            Pointer.Up(Point(target.Place.X, target.Place.Y));
            TestApp.Run(0.2);
        }
        Assert.False(Hand.Shows(UIDataMgr.UISyntheticFruits, "propSkilContainer"));
        TestApp.Run(1);
        Assert.Equal((drops, false), (Game.MoveCount, target.IsThere));
        Drop(0);
        Assert.Equal(drops + 1, Game.MoveCount);
    }

    [Fact]
    public void Tomorrow_each_fruit_lies_where_it_lay()
    {
        Open();
        for (var drop = 0; drop < 12; drop++)
            Drop(drop % 4 * 2 - 3);
        TestApp.Run(3);
        var (before, score, next) = (Lying(), Game.Score, (Game.CurrentFruitIndex, Game.NextFruitIndex));
        client.StayAway(TimeSpan.FromDays(1));
        client.Open("first");
        TestClient.LogIn();
        Open(7);
        Assert.Equal((score, next), (Game.Score, (Game.CurrentFruitIndex, Game.NextFruitIndex)));
        Assert.Equal(before.Select(static fruit => fruit.Level), Lying().Select(static fruit => fruit.Level));
        Assert.All(before.Zip(Lying()), static pair => Assert.InRange(Vector2.Distance(pair.First.Place, pair.Second.Place), 0, 0.05));

        static List<(int Level, Vector2 Place)> Lying() => [.. Game.Jar.Fruits.Select(static fruit => (fruit.Level, fruit.Place))];
    }

    [Fact]
    public void A_bomb_takes_the_fruit_that_he_taps_and_another_helper_makes_one_bigger()
    {
        Open();
        Drop(-3);
        Drop(3);
        TestApp.Run(1.5);
        var (one, other) = (Game.Jar.Fruits[0], Game.Jar.Fruits[1]);
        TapHelper(1);
        Hand.Draw("choose");
        // He leaves before he has chosen. The helper is used up, so it waits for him.
        UIManager.Inst.CloseUIForms(UIDataMgr.UISyntheticFruits);
        TestClient.Settle();
        Open();
        TestApp.Until(static () => Hand.Shows(UIDataMgr.UISyntheticFruits, "choose"));
        (one, other) = (Game.Jar.Fruits[0], Game.Jar.Fruits[1]);
        Pointer.Tap(Point(one.Place.X, one.Place.Y));
        TestApp.Run(1.5);
        Assert.Equal([other], Game.Jar.Fruits);
        TapHelper(2);
        other = Game.Jar.Upgrade(other)!;
        TestApp.Run(0.1);
        var merged = Hand.Part(UIDataMgr.UISyntheticFruits, "field")!.GetComponentsInChildren<FruitWidget>().Single(widget => widget.Fruit == other);
        Assert.True(merged.Node.Find("mark")!.ActiveSelf);
        TestApp.Until(static () => Life.Sounds == 0);
        Pointer.Tap(Point(other.Place.X, other.Place.Y));
        Assert.Equal(1, Life.Sounds);
        TestApp.Run(0.5);
        Assert.Equal(other.Level + 1, Assert.Single(Game.Jar.Fruits).Level);
        Assert.True(Hand.Shows(UIDataMgr.UISyntheticFruits, "propSkilContainer"));

        static void TapHelper(int place)
        {
            Pointer.Tap(Hand.Part(UIDataMgr.UISyntheticFruits, "propSkilContainer")!.Children[place]);
            TestApp.Until(static () => Hand.Shows(UIDataMgr.UISyntheticFruits, "choose"));
        }
    }
}
