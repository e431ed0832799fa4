using Vorna.Engine;
using Vorna.LocalServer;
using Vorna.LocalServer.Ludo;
using VornaSwagger;

namespace Vorna.Tests;

/// <summary>Chests from the won game to their reward.</summary>
public sealed class ChestTests : IDisposable
{
    readonly TestClient client = new();

    public ChestTests() => TestClient.LogIn();

    public void Dispose() => client.Dispose();

    static SkinBoxLogic Logic => SkinBoxLogic.Inst;
    static List<SkinChestModel> Chests => Logic.LogicData.Chests;

    int Win(int stake = 100)
    {
        var ended = new GameEnded(PlayerData.Inst.id, new TableRequest(ChessGame.RoomType.Quick, TableMode.Public, stake, []), 1, true, 0);
        client.Server.Play((Happenings happenings) => happenings.Tell(ended));
        return ended.Chest!.Index;
    }

    /// <summary>An answer can be older than what has just happened: then it is asked again.</summary>
    static void Until(Func<bool> holds) => TestApp.Until(holds, meanwhile: () => Logic.RequestSkinChests());

    List<TreasureInfoModel>? Open(SkinChestModel chest, bool withDiamonds = false)
    {
        List<TreasureInfoModel>? inside = null;
        var isRefused = false;
        EventManager.AddEvent<List<TreasureInfoModel>?>(VornaSwaggerProtocal.SkinChestOpened, this, rewards => inside = rewards);
        EventManager.AddEvent<string>(EventEnum.SkinChestOpenFail, this, _ => isRefused = true);
        SkinBoxLogic.RequestSkinChestOpened(chest.id, withDiamonds);
        TestApp.Until(() => inside != null || isRefused);
        EventManager.RemoveEventObserver(this, null);
        return inside;
    }

    /// <summary>A first game brings a chest of its own, which opens at once.</summary>
    void HavePlayedBefore()
    {
        Win();
        Until(() => Chests.Count == 1);
        var first = Chests[0];
        Logic.RequestSkinChestStartTiming(first.id);
        Until(() => Logic.GetTopChest() != null);
        client.Server.Advance(TimeSpan.FromSeconds(6));
        Assert.NotNull(Open(first));
        Until(() => Chests.Count == 0);
    }

    [Fact]
    public void A_new_day_brings_free_parts_to_the_market_also_while_the_chests_are_open()
    {
        ServerTime.Follow(client);
        UIManager.Inst.ShowUIForms(UIDataMgr.UISkinBoxNew);
        Hand.See(UIDataMgr.UISkinBoxNew, "market/Mark/dot");
        var market = TimeLimitedActivitiesLogic.Inst;
        market.SendGetGiftPack(market.LogicData.Packs.Find(static pack => pack is { canBuy: true, spentType: 0 })!);
        TestApp.Until(static () => !Hand.Shows(UIDataMgr.UISkinBoxNew, "market/Mark/dot"));
        // The hall looks every ten seconds which day it is.
        TestApp.Run(11);
        client.Server.Advance(TimeSpan.FromDays(1));
        Hand.See(UIDataMgr.UISkinBoxNew, "market/Mark/dot");
    }

    [Fact]
    public void A_won_chest_opens_when_its_time_is_over_and_only_once()
    {
        HavePlayedBefore();
        Assert.Equal(1, Win());
        Until(() => Chests is [{ type: 1 }]);
        var chest = Chests[0];
        Logic.RequestSkinChestStartTiming(chest.id);
        Until(() => Logic.GetTopChest() != null);
        Assert.Null(Open(chest));

        client.Server.Advance(TimeSpan.FromSeconds(chest.TimeSeconds + 1));
        var inside = Open(chest)!;
        Assert.Null(Open(chest));
        Until(() => Chests.Count == 0);

        var coins = inside.Single(static reward => reward.rewardType == (int)LocalAssetType.Coin).rewardCount;
        Assert.Equal(coins, client.Server.Play((Purse purse) => purse.RecordsOf(PlayerData.Inst.id, GoodsKind.Coins, 50)).First(static record => record.Reason == Reason.Chest).Count);
        Assert.NotNull(inside[0].rewardImgUrl);
    }

    [Fact]
    public void Others_wait_in_line_and_come_to_the_front_by_themselves()
    {
        HavePlayedBefore();
        Assert.Equal([1, 2, 3, 100_002], [Win(), Win(1000), Win(10_000), Win()]);
        Until(() => Chests.Count == 3);
        Logic.RequestSkinChestStartTiming(Chests[0].id);
        Until(() => Logic.GetTopChest() != null);
        // Only the gold pass lets chests wait in line.
        Logic.RequestSkinChestQueueUp(Chests[1].id);
        TestClient.Settle();
        Assert.False(Chests[1].isQueue);
        client.Server.Play((Database database) => database.Execute($"INSERT OR REPLACE INTO passes (player, season, is_bought) VALUES ({PlayerData.Inst.id}, {GoldPassMode.Instance.isBuyPass.fSeasonId.Value}, 1)"));
        foreach (var place in (int[])[1, 2])
        {
            Logic.RequestSkinChestQueueUp(Chests[place].id);
            Until(() => Logic.GetTopChest() != null && Chests[place].isQueue);
        }
        Assert.Equal(Chests[0].endTimeSpan, Chests[1].queueStartTimeSpan);
        Assert.Equal(Chests[1].queueEndTimeSpan, Chests[2].queueStartTimeSpan);

        // Diamonds open the first one at once, and the time that it saves is a gift to those behind it.
        var (second, end) = (Chests[1].id, Chests[2].queueEndTimeSpan);
        Assert.NotNull(Open(Chests[0], withDiamonds: true));
        Until(() => Logic.GetTopChest()?.id == second);
        Assert.True(Chests[1].queueEndTimeSpan < end);
    }

    [Fact]
    public void What_lies_in_a_rented_place_waits_for_one_of_his_own_when_the_rent_is_over()
    {
        HavePlayedBefore();
        client.Server.Play((Database database) => database.Execute($"INSERT INTO chest_places VALUES ({PlayerData.Inst.id}, {TimeHelper.ServerSeconds + 3600})"));
        Assert.Equal([1, 2, 3, 4], [Win(), Win(), Win(), Win()]);
        Until(() => Chests.Count == 4);
        client.Server.Advance(TimeSpan.FromHours(2));
        Logic.RequestSkinChestStartTiming(Chests[3].id);
        TestClient.Settle();
        Until(() => Chests.Count == 4);
        Assert.Null(Logic.GetTopChest());
        var left = Chests[3].id;
        Logic.RequestSkinChestStartTiming(Chests[0].id);
        Until(() => Logic.GetTopChest() != null);
        client.Server.Advance(TimeSpan.FromHours(1));
        Assert.NotNull(Open(Chests[0]));
        Until(() => Chests.Count == 3);
        Logic.RequestSkinChestStartTiming(left);
        Until(() => Logic.GetTopChest()?.id == left);
    }

    [Fact]
    public void A_chest_in_the_line_that_is_ready_says_so_and_no_longer_how_long_it_takes()
    {
        HavePlayedBefore();
        ServerTime.Follow(client);
        Win();
        Win();
        Until(() => Chests.Count == 2);
        client.Server.Play((Database database) => database.Execute($"INSERT OR REPLACE INTO passes (player, season, is_bought) VALUES ({PlayerData.Inst.id}, {GoldPassMode.Instance.isBuyPass.fSeasonId.Value}, 1)"));
        Logic.RequestSkinChestStartTiming(Chests[0].id);
        Until(() => Logic.GetTopChest() != null);
        Logic.RequestSkinChestQueueUp(Chests[1].id);
        Until(() => Chests[1].isQueue);
        UIManager.Inst.ShowUIForms(UIDataMgr.UISkinBoxNew);
        Hand.See(UIDataMgr.UISkinBoxNew, "place2/time");
        client.Server.Advance(TimeSpan.FromHours(1));
        TestApp.Until(static () => Hand.Text(UIDataMgr.UISkinBoxNew, "place2/note") == "Ready");
        Assert.False(Hand.Shows(UIDataMgr.UISkinBoxNew, "place2/time"));
    }

    [Theory]
    [InlineData(0)]
    [InlineData(4)]
    public void A_rented_place_closes_before_his_eyes_when_the_rent_is_over(int chests)
    {
        HavePlayedBefore();
        client.Server.Play((Database database) => database.Execute($"INSERT INTO chest_places VALUES ({PlayerData.Inst.id}, {TimeHelper.ServerSeconds + 10})"));
        for (var i = 0; i < chests; i++)
            Win();
        UIManager.Inst.ShowUIForms(UIDataMgr.UISkinBoxNew);
        Hand.See(UIDataMgr.UISkinBoxNew, "place4");
        TestClient.Settle();
        Assert.False(Hand.Shows(UIDataMgr.UISkinBoxNew, "place4/locked"));
        TestApp.Until(static () => Hand.Shows(UIDataMgr.UISkinBoxNew, "place4/locked"));
    }

    [Fact]
    public void A_tap_on_the_chest_that_is_ready_opens_it()
    {
        ShowReadyChest();
        Hand.Tap(UIDataMgr.UISkinBoxNew, "front/chest");
        Hand.See(UIDataMgr.UISkinBoxNew, "opening/collect");
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void The_window_shows_the_chest_opens_it_and_is_ready_for_the_next(bool collects)
    {
        ShowReadyChest();
        var window = UIManager.Inst.GetUI(UIDataMgr.UISkinBoxNew)!.Node;
        Hand.Tap(UIDataMgr.UISkinBoxNew, "front/ways/open");
        TestApp.Until(() => window.FindBelow("collect")!.ActiveInHierarchy);
        Assert.False(window.FindBelow("m_btnDouble")!.ActiveSelf);
        Assert.False(window.FindBelow("btn_click")!.ActiveInHierarchy);
        if (collects)
            Hand.Tap(UIDataMgr.UISkinBoxNew, "opening/collect");
        else
        {
            UIManager.Inst.CloseUIForms(UIDataMgr.UISkinBoxNew);
            UIManager.Inst.ShowUIForms(UIDataMgr.UISkinBoxNew);
        }
        TestApp.Until(() => window.FindBelow("empty")!.ActiveInHierarchy && window.FindBelow("btn_click")!.ActiveInHierarchy);
        client.AssertNothingFailed();
    }

    [Fact]
    public void What_can_be_in_a_chest_stays_in_view_when_the_chests_are_told_again()
    {
        HavePlayedBefore();
        Win();
        Until(static () => Chests.Count == 1);
        Logic.RequestSkinChestStartTiming(Chests[0].id);
        Until(static () => Logic.GetTopChest() != null);
        UIManager.Inst.ShowUIForms(UIDataMgr.UISkinBoxNew);
        TestClient.Settle();
        Hand.Tap(UIDataMgr.UISkinBoxNew, "front/chest");
        Hand.See(UIDataMgr.UISkinBoxNew, "front/preview");
        Logic.RequestSkinChests();
        TestClient.Settle();
        Assert.True(Hand.Shows(UIDataMgr.UISkinBoxNew, "front/preview"));
    }

    /// <summary>Puts the first chest in front, in its window, and waits until it is ready.</summary>
    Node ShowReadyChest()
    {
        Win();
        UIManager.Inst.ShowUIForms(UIDataMgr.UISkinBoxNew);
        TestApp.Until(() => Chests.Count == 1);
        Hand.Tap(UIDataMgr.UISkinBoxNew, "places/place1");
        TestApp.Until(() => Logic.GetTopChest() != null);
        client.Server.Advance(TimeSpan.FromMinutes(2));
        Hand.See(UIDataMgr.UISkinBoxNew, "front/ways/open/ready");
        return Hand.Part(UIDataMgr.UISkinBoxNew, "front")!;
    }

    /// <summary>On a slow line he would tap it again, and be refused.</summary>
    [Fact]
    public void Whoever_has_collected_what_was_in_a_chest_doesnt_find_it_there_again()
    {
        var front = ShowReadyChest();
        Hand.Tap(UIDataMgr.UISkinBoxNew, "front/ways/open");
        Hand.See(UIDataMgr.UISkinBoxNew, "opening/collect");
        Hand.Tap(static () => Hand.Part(UIDataMgr.UISkinBoxNew, "opening/collect"));
        Assert.False(front.ActiveSelf);
    }

    [Fact]
    public void A_chest_that_is_ready_still_hops_when_he_comes_back()
    {
        var picture = ShowReadyChest().FindBelow("picture")!;
        UIManager.Inst.CloseUIForms(UIDataMgr.UISkinBoxNew);
        UIManager.Inst.ShowUIForms(UIDataMgr.UISkinBoxNew);
        TestClient.Settle();
        var before = picture.Scale;
        TestApp.Run(0.2);
        Assert.NotEqual(before, picture.Scale);
    }

    [Fact]
    public void The_first_chest_says_that_it_takes_seconds_and_nobody_is_offered_it_sooner()
    {
        Win();
        UIManager.Inst.ShowUIForms(UIDataMgr.UISkinBoxNew);
        TestApp.Until(() => Chests.Count == 1);
        Assert.Equal(THelper.GetSecondsString(5), Hand.Text(UIDataMgr.UISkinBoxNew, "place1/time"));
        Hand.Tap(UIDataMgr.UISkinBoxNew, "places/place1");
        TestApp.Until(() => Logic.GetTopChest() != null);
        TestClient.Settle();
        Assert.False(Hand.Shows(UIDataMgr.UISkinBoxNew, "ways/film") || Hand.Shows(UIDataMgr.UISkinBoxNew, "ways/open"));
        client.Server.Advance(TimeSpan.FromMinutes(2));
        Hand.See(UIDataMgr.UISkinBoxNew, "ways/open/ready");
    }

    [Fact]
    public void Films_shorten_the_wait_again_when_a_day_begins()
    {
        HavePlayedBefore();
        Win();
        Until(() => Chests.Count == 1);
        client.Server.Play((Database database) => database.Execute($"UPDATE won_chests SET seconds = 300000 WHERE opened IS NULL"));
        var today = client.Server.Play(static (ServerClock clock) => clock.Today);
        client.Server.Play((Claims claims) => claims.Add(PlayerData.Inst.id, $"chest films {today}", 5));
        Logic.RequestSkinChestStartTiming(Chests[0].id);
        Until(() => Logic.GetTopChest() != null);
        UIManager.Inst.ShowUIForms(UIDataMgr.UISkinBoxNew);
        TestClient.Settle();
        Assert.False(Hand.Shows(UIDataMgr.UISkinBoxNew, "ways/film"));
        client.Server.Advance(TimeSpan.FromDays(1));
        EventManager.Inst.DayBegan.Invoke();
        Hand.See(UIDataMgr.UISkinBoxNew, "ways/film");
    }

    [Fact]
    public void Diamonds_make_a_chest_in_the_line_ready_though_the_news_of_it_get_lost()
    {
        ServerTime.Follow(client);
        HavePlayedBefore();
        client.Server.Play((Purse purse) => purse.Give(PlayerData.Inst.id, "for a chest", Reason.Bought, Amount.Diamonds(100)));
        client.Server.Play((Database database) => database.Execute($"INSERT OR REPLACE INTO passes (player, season, is_bought) VALUES ({PlayerData.Inst.id}, {GoldPassMode.Instance.isBuyPass.fSeasonId.Value}, 1)"));
        Win();
        Win();
        Until(() => Chests.Count == 2);
        // With VIP it takes an hour and a half.
        client.Server.Play((Database database) => database.Execute($"UPDATE won_chests SET seconds = 5400 WHERE place = 2 AND opened IS NULL"));
        Logic.RequestSkinChestStartTiming(Chests[0].id);
        Until(() => Logic.GetTopChest() != null);
        Logic.RequestSkinChestQueueUp(Chests[1].id);
        Until(() => Chests[1].isQueue);
        UIManager.Inst.ShowUIForms(UIDataMgr.UISkinBoxNew);
        TestClient.Settle();
        Assert.Equal($"{THelper.GetHoursString(3600)} {THelper.GetMinuteString(1800)}", Hand.Text(UIDataMgr.UISkinBoxNew, "place2/time"));

        // Its turn comes while he looks at it.
        Hand.Tap(UIDataMgr.UISkinBoxNew, "places/place2");
        Hand.See(UIDataMgr.UIConfirmQueuing, "m_queueButton");
        client.Server.Advance(TimeSpan.FromMinutes(10));
        TestApp.Until(static () => Hand.Shows(UIDataMgr.UIConfirmQueuing, "sooner"));
        var sooner = Hand.Part(UIDataMgr.UIConfirmQueuing, "sooner")!;
        Pointer.Tap(sooner.LocalToWorld(sooner.Rect.Centre));
        TestClient.Settle();
        Assert.True(UIManager.Inst.ExistUI(UIDataMgr.UIConfirmQueuing));
        Hand.See(UIDataMgr.UIConfirmQueuing, "sooner");
        client.Server.Play(static (LateAnswers late) => late.Hold(VornaSwaggerProtocal.SkinChestModelsV2));
        Pointer.Tap(Hand.Part(UIDataMgr.UIConfirmQueuing, "sooner")!);
        TestApp.Until(static () => !UIManager.Inst.ExistUI(UIDataMgr.UIConfirmQueuing));
        client.Server.Play(static (LateAnswers late) => late.Release(VornaSwaggerProtocal.SkinChestModelsV2));
        TestApp.Until(() => Chests[1].GetLeftTime() < 0);
    }

    [Fact]
    public void Prizes_for_the_chests_of_a_week_that_nobody_took_come_by_letter_once()
    {
        var me = PlayerData.Inst.id;
        var now = client.Server.Play((ServerClock clock) => clock.Seconds);
        client.Server.Play((Database database) =>
        {
            for (var chest = 0; chest < 7; chest++)
                database.Execute($"INSERT INTO won_chests (player, type, place, choice, seconds, opened) VALUES ({me}, 1, 1, 0, 0, {now})");
        });
        ChestWeekLogic.Inst.RequestChestWeek();
        TestApp.Until(static () => ChestWeekLogic.Inst.HasChestCanOpen());
        var hasTaken = false;
        ChestWeekLogic.RequestChestWeekReceive(ChestWeekLogic.Inst.LogicData.SkinChestWeeklyModel!.recordId, 1, () => hasTaken = true);
        TestApp.Until(() => hasTaken);
        client.Server.Advance(TimeSpan.FromDays(15));
        var letter = Assert.Single(client.Server.Play((Database database) => database.Read($"SELECT gifts FROM mail WHERE player = {me} AND letter LIKE 'week of chests%'", static row => row.GetString(0))));
        var rest = Assert.Single(System.Text.Json.JsonSerializer.Deserialize<List<Gift>>(letter)!);
        Assert.Equal((GoodsKind.Diamonds, 20), (rest.Kind, rest.Count));
    }

    [Fact]
    public void Parts_from_a_chest_are_doubled_once()
    {
        HavePlayedBefore();
        TreasureInfoModel? parts = null;
        while (parts == null)
        {
            Win();
            Until(() => Chests.Count == 1);
            Logic.RequestSkinChestStartTiming(Chests[0].id);
            Until(() => Logic.GetTopChest() != null);
            client.Server.Advance(TimeSpan.FromHours(1));
            parts = Open(Chests[0])!.Find(static reward => reward.rewardType == (int)LocalAssetType.Frag);
            Until(() => Chests.Count == 0);
        }
        Assert.True(parts.rewardRaiseCost > 0);
        client.Server.Play((Purse purse) => purse.Give(PlayerData.Inst.id, "for doubling", Reason.Bought, Amount.Diamonds(1000)));
        int OwnParts() => client.Server.Play((Purse purse) => (int)purse.CountOf(PlayerData.Inst.id, GoodsKind.SkinParts, parts.rewardId));
        var before = OwnParts();
        var more = 0;
        EventManager.Inst.OnDoubleSkinChest += (count, _) => more += count;
        SkinBoxLogic.SendSkinChestRewardRaise(parts, null);
        SkinBoxLogic.SendSkinChestRewardRaise(parts, null);
        TestApp.Until(() => more > 0);
        TestApp.Until(() => OwnParts() == before + parts.rewardCount);
        Assert.Equal(parts.rewardCount, more);
    }

    [Fact]
    public void A_film_takes_time_off_a_chest_once()
    {
        HavePlayedBefore();
        Win();
        Until(() => Chests.Count == 1);
        Logic.RequestSkinChestStartTiming(Chests[0].id);
        Until(() => Logic.GetTopChest() != null);
        var (id, end) = (Logic.GetTopChest()!.id, Logic.GetTopChest()!.endTimeSpanLong);
        Logic.AddAdChestSpeed("no film", id);
        string? film = null;
        VornaSwaggerApi.FilmBegin(new() { adType = (int)AdType.ChestBoxSpeed }).Then(begun => film = begun!.uuId);
        TestApp.Until(() => film != null);
        client.Server.Advance(TimeSpan.FromSeconds(6));
        var isWatched = false;
        VornaSwaggerApi.FilmEnd(new() { uuId = film, extends = [] }).Then(done => isWatched = done);
        TestApp.Until(() => isWatched);
        Until(() => Chests[0].endTimeSpanLong == end);
        Logic.AddAdChestSpeed(film!, id);
        Until(() => Chests[0].endTimeSpanLong < end);
        Assert.False(Chests[0].isHelpSpeed);
    }

    [Fact]
    public void Help_that_he_has_just_taken_is_seen_at_his_chest_in_the_hall()
    {
        HavePlayedBefore();
        ServerTime.Follow(client);
        Win();
        Win();
        Win();
        Until(() => Chests.Count == 3);
        Logic.RequestSkinChestStartTiming(Chests[2].id);
        Until(() => Logic.GetTopChest() != null);
        var friend = client.Server.Play(static (ComputerPlayers computers) => computers.All()[0].Id);
        client.Server.Play((Friendships friendships) => friendships.Join(PlayerData.Inst.id, friend));
        client.Server.Play((Database database) => database.Execute($"INSERT INTO friend_help (player, friend, day) VALUES ({PlayerData.Inst.id}, {friend}, {client.Server.Play((ServerClock clock) => clock.Today).DayNumber})"));
        SceneLoader.Inst.LoadPlaza(null, false, MainType.BATTLE);
        TestApp.Until(static () => UIManager.Inst.ExistUI(UIDataMgr.UIMain));
        // What the hall asks when it opens has been answered.
        TestApp.Run(3);
        var before = Logic.GetTopChest()!.GetLeftTime();
        FriendHelpManager.Inst.Receive(friend);
        TestClient.Settle();
        TestApp.Run(2);
        Assert.InRange(Logic.GetTopChest()!.GetLeftTime(), 0, before - 290);
    }

    [Fact]
    public void Help_that_comes_too_early_is_for_the_next_chest()
    {
        HavePlayedBefore();
        const int minutes = 5;
        Help();
        Win();
        Win();
        Win();
        Until(() => Chests.Count == 3);
        Assert.Equal([1, 1, 25 * 60], Chests.Select(static chest => chest.TimeSeconds));
        UIManager.Inst.ShowUIForms(UIDataMgr.UISkinBoxNew);
        Hand.See(UIDataMgr.UISkinBoxNew, "place3/time");
        Assert.Equal("25 min", Hand.Text(UIDataMgr.UISkinBoxNew, "place3/time"));
        Logic.RequestSkinChestStartTiming(Chests[2].id);
        Until(() => Logic.GetTopChest() is { isHelpSpeed: true, helpSpeedTime: minutes });
        Help();
        Until(() => Logic.GetTopChest() is { helpSpeedTime: 2 * minutes });

        void Help() => client.Server.Play((Happenings happenings) => happenings.Tell(new HelpedByFriend(PlayerData.Inst.id, TimeSpan.FromMinutes(minutes))));
    }

    [Fact]
    public void Whoever_turns_away_from_the_coin_chest_while_it_opens_finds_it_filling_again()
    {
        UIManager.Inst.ShowUIForms(UIDataMgr.UIChest);
        Hand.See(UIDataMgr.UIChest, "open");
        Pointer.Tap(Hand.Part(UIDataMgr.UIChest, "open")!);
        UIManager.Inst.ShowUIForms(UIDataMgr.UIMedalRank);
        TestClient.Settle();
        UIManager.Inst.CloseUIForms(UIDataMgr.UIMedalRank);
        Hand.See(UIDataMgr.UIChest, "timer");
    }

    [Fact]
    public void The_coin_chest_is_opened_raised_and_fills_again()
    {
        UIManager.Inst.ShowUIForms(UIDataMgr.UIChest);
        var coins = PlayerData.Inst.gold;
        Hand.Tap(UIDataMgr.UIChest, "open");
        Hand.Tap(UIDataMgr.UIChest, "raise");
        var first = PlayerData.Inst.gold - coins;
        Assert.InRange(first, 30, 60);
        // It isn't only for today.
        Assert.Equal("Don't ask again", Hand.Text(UIDataMgr.UIRaise, "never/Text"));
        Hand.Tap(UIDataMgr.UIRaise, "raise");
        TestApp.Until(() => PlayerData.Inst.gold == coins + 11 * first);
        var chest = PlazaHttpRequest.Inst.CoinChest;
        UIManager.Inst.GetUI(UIDataMgr.UIChest)!.GoBack();
        TestApp.Until(() => chest.Remaining > 0);
        Assert.False(HallData.Inst.isCanOpenChest);
        UIManager.Inst.ShowUIForms(UIDataMgr.UISkinBoxNew);
        ServerTime.Follow(client);
        client.Server.Advance(TimeSpan.FromMinutes(10));
        TestApp.Until(static () => Hand.Part(UIDataMgr.UISkinBoxNew, "coinChest")!.GetComponentInChildren<RedDotItem>()!.IsShown);
    }
}
