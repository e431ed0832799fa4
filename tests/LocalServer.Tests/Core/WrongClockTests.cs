using ChessGame;
using GameHall;
using Vorna.LocalServer.Ludo;
using Vorna.LocalServer.Travel;
using VornaSwagger;

namespace Vorna.LocalServer.Tests;

/// <summary>While somebody plays, his computer's clock leaps a month ahead. He goes on, and it is put right: what he has and had stays his, and he waits for nothing until that month is over.</summary>
public sealed class WrongClockTests : ServerTests
{
    const int Own = 100_002, Lent = 100_019, Month = 33;

    TestClient client = null!;

    protected override ServerOptions Options => base.Options with { Speed = 0, Start = new DateTimeOffset(2026, 6, 3, 12, 0, 0, TimeSpan.Zero) };

    public override async ValueTask InitializeAsync()
    {
        await base.InitializeAsync();
        (client, _) = await TestClient.InHall(host, "device A");
    }

    public override async ValueTask DisposeAsync()
    {
        client.Dispose();
        await base.DisposeAsync();
    }

    void Leap(int days) => host.Play((ServerClock clock) => clock.Sleep(TimeSpan.FromDays(days)));

    /// <summary>Another server, which he finds at another time.</summary>
    async Task StartAfter(double days)
    {
        client.Dispose();
        await host.DisposeAsync();
        host = await ServerHost.StartAsync(Options with { Start = Options.Start!.Value.AddDays(days) });
        host.Advance(TimeSpan.FromSeconds(1));
        (client, _) = await TestClient.InHall(host, "device A");
    }

    int? Worn => host.Play((Wardrobe wardrobe) => wardrobe.WornBy(client.Id, GoodsKind.Frames));

    void Wear(params int[] frames)
    {
        foreach (var frame in frames)
            Assert.True(host.Play((Wardrobe wardrobe) => wardrobe.Wear(client.Id, GoodsKind.Frames, frame)));
    }

    void Give(params Amount[] goods) => Assert.True(host.Play((Purse purse) => purse.Give(client.Id, $"test {goods[0]}", Reason.Bought, goods)));

    async Task<int> ToldFrame() => (await client.Next<GameHall.OrnamentsResponse>()).Id;

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public async Task What_is_lent_is_worn_again_though_a_wrong_clock_had_taken_it_off(bool hasOwn)
    {
        Give(new Amount(GoodsKind.Frames, Own), new Amount(GoodsKind.Frames, Lent, For: TimeSpan.FromDays(7)));
        host.Play((Wardrobe wardrobe) => wardrobe.TakeOff(client.Id, GoodsKind.Frames));
        Wear(hasOwn ? [Own, Lent] : [Lent]);
        Leap(Month);
        Assert.Equal((hasOwn ? Own : 0, hasOwn ? Own : null), (await ToldFrame(), Worn));
        Leap(-Month);
        Assert.Equal((Lent, Lent), (await ToldFrame(), Worn));
        host.Advance(TimeSpan.FromDays(8));
        Assert.Equal(hasOwn ? Own : null, Worn);
    }

    [Theory]
    [InlineData(GoodsKind.Vip, 2, 100_101)]
    [InlineData(GoodsKind.Frames, 1, Lent)]
    public async Task It_is_worn_again_too_when_the_wrong_clock_was_that_of_another_start(GoodsKind kind, int count, int frame)
    {
        Give(new Amount(GoodsKind.Frames, Own), kind == GoodsKind.Vip ? new Amount(kind, count, For: TimeSpan.FromDays(7)) : new Amount(kind, frame, For: TimeSpan.FromDays(7)));
        Wear(Own, frame);
        await StartAfter(Month);
        Assert.Equal(Own, Worn);
        await StartAfter(1);
        Assert.Equal(frame, Worn);
    }

    [Fact]
    public void Whoever_has_chosen_something_else_meanwhile_goes_on_wearing_that()
    {
        const int other = 100_003;
        Give(new Amount(GoodsKind.Frames, Own), new Amount(GoodsKind.Frames, other), new Amount(GoodsKind.Frames, Lent, For: TimeSpan.FromDays(7)));
        Wear(Own, Lent);
        Leap(Month);
        Wear(other);
        Leap(-Month);
        Assert.Equal(other, Worn);
    }

    /// <summary>It seemed to be used up, so he has bought another one.</summary>
    [Fact]
    public void Cards_that_were_bought_again_while_the_first_ones_had_ended_are_added_to_them()
    {
        Buy("first");
        Leap(Month);
        Buy("second");
        Leap(-Month);
        Assert.Equal(20, Count());
        host.Advance(TimeSpan.FromDays(Month + 31));
        Assert.Equal(0, Count());
        Assert.Equal(0, host.Play((Database database) => database.Number($"SELECT sum(count) FROM goods_changes WHERE player = {client.Id} AND kind = {GoodsKind.UndoCards}")));

        void Buy(string name) => Assert.True(host.Play((Purse purse) => purse.Give(client.Id, name, Reason.Bought, new Amount(GoodsKind.UndoCards, Count: 10, For: TimeSpan.FromDays(30)))));

        long Count() => host.Play((Purse purse) => purse.CountOf(client.Id, GoodsKind.UndoCards));
    }

    [Fact]
    public void Riches_of_a_month_to_come_count_for_the_royal_level_at_once()
    {
        Leap(Month);
        Give(new Amount(GoodsKind.Riches, Count: 20_000));
        Leap(-Month);
        Assert.Equal((3, 20_000), host.Play((Royals royals) => (royals.LevelOf(client.Id), royals.RichesOf(client.Id))));
    }

    /// <summary>A chest that was put to open then would open in a month, as long as he stays.</summary>
    [Fact]
    public async Task A_chest_that_has_begun_to_open_by_the_wrong_clock_opens_at_its_time()
    {
        host.Play((Database database) => database.Execute($"INSERT INTO won_chests (player, type, place, choice, seconds) VALUES ({client.Id}, 1, 1, 0, 60)"));
        var chest = host.Play((Database database) => database.Number($"SELECT id FROM won_chests"));
        Leap(Month);
        Assert.Equal(200, Code(await client.Post(VornaSwaggerProtocal.SkinChestStartTiming, new() { ["skinChestId"] = chest })));
        Leap(-Month);
        host.Advance(TimeSpan.FromSeconds(61));
        Assert.Equal(200, Code(await client.Post(VornaSwaggerProtocal.SkinChestOpened, new() { ["skinChestId"] = chest })));
    }

    /// <summary>Whoever was here in a year to come wasn't away, by that clock, until it is over.</summary>
    [Fact]
    public async Task Whoever_comes_back_after_two_weeks_is_welcomed_though_he_was_here_with_a_clock_a_year_ahead()
    {
        foreach (var days in (int[])[365, 0, 14])
            await StartAfter(days);
        Assert.Equal(2, host.Play((Database database) => database.Number($"SELECT count(*) FROM returns WHERE player = {client.Id}")));
    }

    /// <summary>Each time he would be thanked for his answer.</summary>
    [Theory]
    [InlineData(8)]
    [InlineData(-8)]
    public async Task Whoever_sets_his_clock_to_and_fro_comes_back_once(int days)
    {
        await StartAfter(1);
        host.Play((Database database) => database.Execute($"UPDATE players SET registered = registered - 8640000000"));
        foreach (var day in (int[])[1 + days, 1, 1 + days, 1, 1 + days, 1])
            await StartAfter(day);
        Assert.Equal(1, host.Play((Database database) => database.Number($"SELECT count(*) FROM returns WHERE player = {client.Id}")));
    }

    [Fact]
    public void A_month_that_is_paid_by_a_clock_that_then_falls_years_further_behind_is_a_month()
    {
        Leap(-400);
        Buy(GoodsType.UndoCard);
        BuyCastle();
        Leap(-9_000);
        Leap(9_400);
        Assert.Equal((30, true), Has());
        host.Advance(TimeSpan.FromDays(40));
        Assert.Equal((0, false), Has());

        (long Cards, bool Castle) Has() => (host.Play((Purse purse) => purse.CountOf(client.Id, GoodsKind.UndoCards)), host.Play((RoomKinds kinds) => kinds.IsCastle(host.Play((Rooms rooms) => rooms.OwnedBy(client.Id)!))));
    }

    /// <summary>He waited for what is counted then, and could choose no other goal that begins now.</summary>
    [Theory]
    [InlineData(Month)]
    [InlineData(-9_000)]
    public async Task A_goal_that_was_chosen_by_a_wrong_clock_begins_when_it_is_put_right(int days)
    {
        Leap(days);
        Assert.Equal(200, Code(await client.Post(VornaSwaggerProtocal.ChooseTaskReward, new() { ["rewardKey"] = "goal0" })));
        Help(1, 2);
        Leap(-days);
        var info = (await client.Post(VornaSwaggerProtocal.AccountRecruitNewInfo, []))["data"]!;
        var (now, end) = (host.Play((ServerClock clock) => clock.Seconds), info["rewardEndTimeSpan"]!.GetValue<long>());
        Assert.Equal((false, 28, 16), (info["isFailure"]!.GetValue<bool>(), (int)Math.Round((end - now) / 86_400.0), info["rewardAmount"]!.GetValue<double>()));
        host.Advance(TimeSpan.FromDays(1));
        Help(3, 4);
        Assert.True((await client.Post(VornaSwaggerProtocal.AccountRecruitNewShowInfo, []))["data"]!["isComplete"]!.GetValue<bool>());

        void Help(params int[] people)
        {
            foreach (var friend in people)
                host.Play((Happenings happenings) => happenings.Tell(new FriendHelped(client.Id, ComputerPlayers.FirstId + friend, FriendDeed.NewPlayer)));
        }
    }

    [Fact]
    public void What_a_friend_wins_on_a_day_to_come_is_shared_with_the_next_visit()
    {
        var ben = host.Play((Accounts accounts) => accounts.Create("", "", 81, 0).Id);
        Assert.Null(host.Play((InvitedFriends friends) => friends.Enter(ben, friends.CodeOf(client.Id), "device B", "")));
        Win();
        Leap(Month);
        Win();
        Leap(-Month);
        for (var day = 0; day < 3; day++, host.Advance(TimeSpan.FromDays(1)))
            host.Play((Happenings happenings) => happenings.Tell(new Arrived(client.Id, 0)));
        Assert.Single(host.Play((Purse purse) => purse.RecordsOf(client.Id, GoodsKind.Coins, 50)), static record => record.Reason == Reason.Invitation);

        void Win() => host.Play((Happenings happenings) => happenings.Tell(new GameEnded(ben, new TableRequest(RoomType.Normal, TableMode.Public, 100, [new(ben, "", "", 1, false)]), 1, true, 10_000)));
    }

    [Fact]
    public async Task Somebody_follows_whoever_is_alone_though_the_last_one_did_so_by_a_clock_a_year_ahead()
    {
        host.Play((Happenings happenings) => happenings.Tell(new GameEnded(client.Id, new TableRequest(RoomType.Normal, TableMode.Public, 100, [new(client.Id, "", "", 1, false)]), 1, true, 0)));
        host.Play((Database database) => database.Execute($"UPDATE players SET games = 1 WHERE id = {client.Id}"));
        foreach (var days in (int[])[365, 20])
            await StartAfter(days);
        Assert.Equal(2, host.Play((InvitedFriends friends) => friends.FriendsOf(client.Id)).Count);
    }

    [Fact]
    public void Whoever_has_given_most_of_a_gift_this_week_is_told_so_though_others_were_given_in_a_week_to_come()
    {
        var gift = host.Play((GoodsCatalogue goods) => goods.Of(GoodsKind.RoomGifts).First());
        Give(ComputerPlayers.FirstId);
        Leap(Month);
        Give(ComputerPlayers.FirstId + 1);
        Leap(-Month);
        Assert.Equal(ComputerPlayers.FirstId, host.Play((GiftWalls walls) => walls.GreatestGiverOf(gift))?.Idx);

        void Give(int giver) => host.Play((GiftWalls walls) => walls.Add(client.Id, giver, gift, 10_000));
    }

    /// <summary>He packs his things for half an hour.</summary>
    [Fact]
    public void A_friend_who_was_asked_along_then_is_on_the_road_at_once()
    {
        var home = ComputerPlayers.Everybody.First(guest => !host.Play((GuestTravellers guests) => guests.IsOnTheRoad(guest)));
        Leap(Month);
        host.Play((GuestTravellers guests) => guests.SetOut(home));
        Assert.False(host.Play((GuestTravellers guests) => guests.IsOnTheRoad(home)));
        Leap(-Month);
        Assert.True(host.Play((GuestTravellers guests) => guests.IsOnTheRoad(home)));
    }

    /// <summary>He has paid for it.</summary>
    [Fact]
    public async Task A_gold_pass_stays_though_the_clock_was_a_month_behind_when_he_closed_the_game()
    {
        Buy(GoodsType.Passactivitie);
        Leap(-Month);
        await StartAfter(0);
        Assert.True(await HasPass());
    }

    async Task<bool> HasPass() => (await client.Post(VornaSwaggerProtocal.AccountIsBuyPass, []))["data"]!["isBuy"]!.GetValue<bool>();

    void Buy(GoodsType type)
    {
        var product = host.Play((Products products) => products.All.First(product => product.Type == type));
        host.Play((Receipts receipts) => receipts.Grant(receipts.Write(client.Id, $"{type} {host.Play((ServerClock clock) => clock.Now)}", "", product, TimeSpan.Zero), new Sale(client.Id, product, new GoogleOrderValidateV2ParamModel(), null)));
    }

    void BuyCastle()
    {
        const int palace = 4, days = 30;
        host.Play((RoomBook book) => book.KeepKind(host.Play((Rooms rooms) => rooms.Open(client.Id, "Castle", "", 1)), palace, host.Play((ServerClock clock) => clock.Now).AddDays(days), castleRenews: false));
    }

    /// <summary>It offered him the pass that he had.</summary>
    [Fact]
    public async Task A_pass_that_he_has_bought_once_more_by_such_a_clock_is_for_the_next_season()
    {
        Buy(GoodsType.Passactivitie);
        Leap(-9_000);
        Buy(GoodsType.Passactivitie);
        Leap(9_000);
        List<bool> has = [];
        for (var season = 0; season < 3; season++, host.Advance(TimeSpan.FromDays(28)))
            has.Add(await HasPass());
        Assert.Equal([true, true, false], has);
    }

    [Fact]
    public async Task A_minute_in_which_the_clock_is_years_behind_neither_hurries_a_car_and_a_chest_nor_sends_them_back()
    {
        const double hour = 1 / 24.0;
        var now = Options.Start!.Value;
        host.Play((Travellers travellers) => travellers.Keep(travellers.Welcome(client.Id) with { Stop = 20 }));
        host.Play((Database database) => database.Execute(
            $"INSERT INTO won_chests (player, type, place, choice, seconds, start, end) VALUES ({client.Id}, 1, 1, 0, 28800, {now.ToUnixTimeSeconds()}, {now.AddHours(8).ToUnixTimeSeconds()})"));
        await StartAfter(hour);
        var before = Stand();
        foreach (var days in (double[])[-9_000, hour])
        {
            await StartAfter(days);
            Stand();
        }
        Assert.True(before.Way > 0);
        Assert.Equal(before, Stand());

        (long Way, long Ready) Stand() => host.Play((ServerClock clock) => (host.Play((Travellers travellers) => travellers.Find(client.Id)!.DistanceAt(clock.Seconds * 1000, host.Play((Road road) => road.Rules)) / 100),
            host.Play((Database database) => database.Number($"SELECT end FROM won_chests"))));
    }

    /// <summary>The clock begins so, and hears the time from the network a minute later; or at the next start. All of it was over then.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public async Task What_he_pays_by_a_clock_that_is_years_behind_lasts_from_when_it_is_put_right(bool isAnotherStart)
    {
        const int days = 9_000, vip = 1;
        Leap(-days);
        foreach (var type in (GoodsType[])[GoodsType.Subscribe, GoodsType.WeekCard, GoodsType.UndoCard, GoodsType.SkinSlot, GoodsType.Passactivitie])
            Buy(type);
        Give(new Amount(GoodsKind.Riches, Count: 20_000));
        BuyCastle();
        if (isAnotherStart)
            await StartAfter(0);
        else
            Leap(days);
        host.Advance(TimeSpan.FromDays(5));
        var card = (await client.Post(VornaSwaggerProtocal.AccountWeekcard, []))["data"]!["infoModel"]!["endTimeSpan"]!.GetValue<long>();
        Assert.Equal((vip, 1, 30), (host.Play((Vips vips) => vips.LevelOf(client.Id)), host.Play((Database database) => database.Number($"SELECT count(*) FROM receipts WHERE order_name LIKE 'renewal%'")) + 1, host.Play((Purse purse) => purse.CountOf(client.Id, GoodsKind.UndoCards))));
        Assert.True(card > host.Play((ServerClock clock) => clock.Seconds), "week card");
        Assert.True(host.Play((ChestPlaces places) => places.HasRented(client.Id)), "place for a chest");
        Assert.True(await HasPass(), "gold pass");
        Assert.True(host.Play((Royals royals) => royals.LevelOf(client.Id)) > 0, "royal level");
        Assert.True(host.Play((RoomKinds kinds) => kinds.IsCastle(host.Play((Rooms rooms) => rooms.OwnedBy(client.Id)!))), "castle");
    }

    /// <summary>After one that was ahead he was none yet for a year. For those by which it was behind he had play money.</summary>
    [Theory]
    [InlineData(365, false)]
    [InlineData(-9_000, false)]
    [InlineData(365, true)]
    [InlineData(-9_000, true)]
    public async Task Whoever_comes_first_by_a_wrong_clock_is_a_newcomer_like_any_other(int days, bool isAnotherStart)
    {
        Leap(days);
        var (newcomer, _) = await TestClient.InHall(host, "device B");
        if (isAnotherStart)
        {
            newcomer.Dispose();
            await StartAfter(0);
            (newcomer, _) = await TestClient.InHall(host, "device B");
        }
        else
        {
            Leap(-days);
        }
        using var there = newcomer;
        host.Advance(TimeSpan.FromDays(3));
        Assert.Equal((host.Play((Receipts receipts) => receipts.MoneyOf(client.Id)), true), host.Play((Receipts receipts) => (receipts.MoneyOf(newcomer.Id), host.Play((InvitedFriends friends) => friends.IsNew(newcomer.Id)))));
        Assert.Equal(Letters(client.Id), Letters(newcomer.Id));
        host.Advance(TimeSpan.FromDays(5));
        Assert.False(host.Play((InvitedFriends friends) => friends.IsNew(newcomer.Id)));

        string[] Letters(int player) => [.. host.Play((Database database) => database.Read($"SELECT letter FROM mail WHERE player = {player} ORDER BY letter", static row => row.GetString(0)))];
    }

    static int Code(System.Text.Json.Nodes.JsonNode reply) => reply["resultCode"]!.GetValue<int>();
}
