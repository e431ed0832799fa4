using System.Text.Json.Nodes;
using GameHall;
using VornaSwagger;

namespace Vorna.LocalServer.Tests;

/// <summary>A client of somebody's own pays for what the shop doesn't offer him.</summary>
public sealed class ShopLimitTests : CustomerTests
{
    const int Piggy = 340, Royal = 302, Link = 330, Parts = 370, UndoCard = 311, RoomOffer = 412, Vip1 = 401, Vip3 = 403;
    const long Full = 20_000;

    TestClient client = null!;
    int orders;

    protected override ServerOptions Options => base.Options with { PlayMoney = 1_000_000, Speed = 0 };

    public override async ValueTask InitializeAsync()
    {
        await base.InitializeAsync();
        client = await SignUp("612345");
    }

    public override async ValueTask DisposeAsync()
    {
        client.Dispose();
        await base.DisposeAsync();
    }

    [Fact]
    public async Task A_piggy_bank_is_sold_when_it_is_full_and_once()
    {
        Assert.Equal(ErrorCodeDefine.SoldOut, Code(await Pay(Piggy)));
        host.Play((Database database) => database.Execute($"INSERT OR REPLACE INTO piggy_banks VALUES ({client.Id}, 1, {Full})"));
        var paid = await Pay(Piggy);
        Assert.Equal(ErrorCodeDefine.SoldOut, Code(await Pay(Piggy)));
        Assert.Equal(200, Code(await Fetch(Piggy, paid)));
        Assert.Equal(ErrorCodeDefine.SoldOut, Code(await Pay(Piggy)));
    }

    [Theory]
    [InlineData(Royal)]
    [InlineData(Link)]
    [InlineData(Parts)]
    public async Task Without_an_order_there_is_no_pack(int product) => Assert.Equal(ErrorCodeDefine.SoldOut, Code(await Pay(product)));

    [Fact]
    public async Task Whoever_is_short_of_diamonds_in_a_room_gets_one_offer_a_day()
    {
        const int Pack = 2;
        long[] prepared = [await Prepare(RoomOffer, Pack), await Prepare(RoomOffer, Pack)];
        Assert.Equal(200, Code(await Fetch(RoomOffer, await Pay(RoomOffer, prepared[0]))));
        Assert.Equal(ErrorCodeDefine.SoldOut, Code(await Pay(RoomOffer, prepared[1])));
        Assert.False((await client.Post(VornaSwaggerProtocal.AccountChatRoomGiftPack, []))["data"]!["canBuy"]!.GetValue<bool>());
        host.Advance(TimeSpan.FromDays(1));
        Assert.Equal(200, Code(await Pay(RoomOffer, await Prepare(RoomOffer, Pack))));
    }

    [Fact]
    public async Task A_pack_that_there_is_once_is_paid_once()
    {
        var packs = (await client.Post(VornaSwaggerProtocal.AccountShopGiftPackModels, []))["data"]!.AsArray();
        var pack = packs.First(pack => pack!["productId"]!.GetValue<int>() == Royal)!["packId"]!.GetValue<long>();
        long[] prepared = [await Prepare(Royal, pack), await Prepare(Royal, pack)];
        var paid = await Pay(Royal, prepared[0]);
        Assert.Equal(200, Code(paid));
        Assert.Equal(ErrorCodeDefine.SoldOut, Code(await Pay(Royal, prepared[0])));
        Assert.Equal(ErrorCodeDefine.SoldOut, Code(await Pay(Royal, prepared[1])));
        Assert.Equal(200, Code(await Fetch(Royal, paid)));
        Assert.Equal(ErrorCodeDefine.SoldOut, Code(await Pay(Royal, prepared[1])));
    }

    /// <summary>Some gifts only come out of boxes, or are for clubs.</summary>
    [Fact]
    public async Task The_shelves_of_skins_sell_nothing_else()
    {
        await client.EnterHall(host);
        var prize = host.Play((GoodsCatalogue goods) => goods.Of(GoodsKind.RoomGifts).First(static gift => gift.Gift!.IsPrize));
        host.Play((Purse purse) => _ = purse.Give(client.Id, "rich", Reason.Welcome, Amount.Coins(10_000_000), Amount.Diamonds(1_000_000)));
        client.Send(new SkinRequest { Idx = client.Id, Op = (int)SkinOp.SBuy, skinType = (SkinType)GoodsKind.RoomGifts, skinId = prize.Id });
        Assert.Equal(OperateResult.Failed, (await client.Next<SkinResponse>()).Result);
        Assert.Equal(0, host.Play((Purse purse) => purse.CountOf(client.Id, GoodsKind.RoomGifts, prize.Id)));
    }

    /// <summary>It comes with the first, which is paid and still on its way.</summary>
    [Fact]
    public async Task What_the_first_purchase_brings_on_top_is_promised_once()
    {
        const int Energy = 501;
        Assert.Equal(25, await Extra());
        var paid = await Pay(Energy);
        Assert.Equal(0, await Extra());
        Assert.Equal(200, Code(await Fetch(Energy, paid)));
        Assert.Equal(0, await Extra());

        async Task<int> Extra() => (await client.Post(VornaSwaggerProtocal.TravelFunShopModels, []))["data"]!.AsArray()
            .First(static good => good!["productID"]!.GetValue<int>() == Energy)!["firstCount"]!.GetValue<int>();
    }

    [Fact]
    public async Task Whoever_has_too_few_coins_for_parts_of_skins_reads_that()
    {
        const int ForCoins = 3;
        var market = (await client.Post(VornaSwaggerProtocal.AccountSkinGiftPack, []))["data"]!;
        var pack = market["infoModels"]!.AsArray().First(static pack => pack!["id"]!.GetValue<int>() == ForCoins)!;
        host.Play((Purse purse) => purse.Take(client.Id, "test", Reason.Shop, Amount.Coins(purse.BalanceOf(client.Id).Coins)));
        Assert.Equal(ErrorCodeDefine.TooFewCoins, Code(await client.Post(VornaSwaggerProtocal.SkinGiftPackReceived, new()
        {
            ["giftPackId"] = ForCoins,
            ["activityId"] = market["id"]!.GetValue<int>(),
            ["skinIds"] = new JsonArray([.. pack["detailConfig"]!.AsArray().Take(pack["choiceNum"]!.GetValue<int>()).Select(static skin => (JsonNode)skin!["skinId"]!.GetValue<int>())]),
        })));
    }

    [Fact]
    public async Task Two_undo_cards_are_sold_in_a_month()
    {
        Assert.Equal(200, Code(await Fetch(UndoCard, await Pay(UndoCard))));
        Assert.Equal(200, Code(await Pay(UndoCard)));
        Assert.Equal(ErrorCodeDefine.SoldOut, Code(await Pay(UndoCard)));
    }

    [Fact]
    public async Task Each_month_of_vip_brings_the_gifts_of_its_own_level()
    {
        var low = await Pay(Vip1);
        Assert.Equal(ErrorCodeDefine.IapSubcribeDuplicate, Code(await Pay(Vip1)));
        Assert.Equal(200, Code(await Fetch(Vip3, await Pay(Vip3))));
        await client.Post(VornaSwaggerProtocal.AccountVipReceiveReward, []);
        var before = Coins;
        Assert.Equal(200, Code(await Fetch(Vip1, low)));
        await client.Post(VornaSwaggerProtocal.AccountVipReceiveReward, []);
        Assert.Equal(before + GiftsOf(1), Coins);
        Assert.Equal(3, host.Play((Vips vips) => vips.LevelOf(client.Id)));
    }

    /// <summary>Its third pack is free for whoever has paid for the second. The chain ends with the week.</summary>
    [Theory]
    [InlineData(-24 * 60)]
    [InlineData(1)]
    public async Task What_a_payment_opened_and_nobody_took_comes_by_letter_when_its_chain_has_ended(int minutesAfterEnd)
    {
        var end = host.Play((ServerClock clock) => clock.Today.Week.AddDays(14).Start);
        AdvanceTo(end - TimeSpan.FromDays(2));
        var chain = host.Play((Chains chains) => chains.Running.First(static chain => chain.Plan.Id == 1));
        host.Play((Claims claims) => claims.Add(client.Id, chain.Name));
        var paid = await Pay(Link, await Prepare(Link, chain.Id, chain.LinkId(1)));
        AdvanceTo(end + TimeSpan.FromMinutes(minutesAfterEnd));
        Assert.Equal(200, Code(await Fetch(Link, paid)));
        Assert.Equal(minutesAfterEnd > 0 ? 1 : 0, Letters());
        AdvanceTo(end + TimeSpan.FromDays(1));
        for (var visit = 0; visit < 2; visit++)
            host.Play((Happenings happenings) => happenings.Tell(new Arrived(client.Id, 0)));
        Assert.Equal(1, Letters());

        int Letters() => host.Play((Mailbox mailbox) => mailbox.List(new ApiCall(null!, client.Id, ""), new MailListV2ParamModel { limitNum = 99, languageId = 1 }))
                .Count(letter => letter.title == "This is yours too" && letter.attachmentList![0].count == chain.Plan.Links[2].Gifts[0].Count);
    }

    /// <summary>The chain goes on, and opens more.</summary>
    [Fact]
    public void A_clock_that_was_ahead_takes_nobody_what_a_chain_opens_later()
    {
        AdvanceTo(host.Play((ServerClock clock) => clock.Today.Week.AddDays(14).Start) - TimeSpan.FromDays(3));
        var chain = host.Play((Chains chains) => chains.Running.First(static chain => chain.Plan.Id == 1));
        foreach (var packs in (int[])[2, 1])
        {
            host.Play((Claims claims) => claims.Add(client.Id, chain.Name, packs));
            host.Play((ServerClock clock) => clock.Sleep(TimeSpan.FromDays(9)));
            host.Play((Happenings happenings) => happenings.Tell(new Arrived(client.Id, 0)));
            host.Play((ServerClock clock) => clock.Sleep(TimeSpan.FromDays(-9)));
        }
        Assert.Equal(2, host.Play((Database database) => database.Number($"SELECT count(*) FROM mail WHERE player = {client.Id} AND letter GLOB 'chain over*'")));
    }

    void AdvanceTo(DateTimeOffset time) => host.Advance(time - host.Play((ServerClock clock) => clock.Now));

    [Theory]
    [InlineData(2, 7)]
    [InlineData(120, 6)]
    public async Task A_week_card_that_was_bought_in_the_last_minutes_of_a_day_still_brings_seven_gifts(int minutesLeft, int gifts)
    {
        const int Card = 310;
        host.Advance(host.Play((ServerClock clock) => clock.Today.Next.Next.Start - clock.Now) - TimeSpan.FromMinutes(minutesLeft));
        Assert.Equal(200, Code(await Fetch(Card, await Pay(Card))));
        host.Advance(TimeSpan.FromMinutes(minutesLeft + 1));
        var got = 0;
        for (var day = 0; day < 9; day++, host.Advance(TimeSpan.FromDays(1)))
            got += Code(await client.Post(VornaSwaggerProtocal.WeekcardRewardReceived, [])) == 200 ? 1 : 0;
        Assert.Equal(gifts, got);
    }

    long Coins => host.Play((Purse purse) => purse.BalanceOf(client.Id).Coins);

    long GiftsOf(int level) => host.Play((Vips vips) => vips.Levels[level].Gifts.First(static gift => gift.Kind == GoodsKind.Coins).Count);

    async Task<long> Prepare(int product, long pack, int place = 0) =>
        (await client.Post("/VornaGame/Order/AddPreOrder", new() { ["productId"] = product, ["giftId"] = pack, ["giftIndex"] = place }))["data"]!["id"]!.GetValue<long>();

    Task<JsonNode> Pay(int product, long prepared = 0) =>
        client.Post("/VornaGame/Cashier/Buy", Order(client, $"{++orders}", host.Play((Products products) => products.Find(product)!.StoreId), prepared));

    Task<JsonNode> Fetch(int product, JsonNode paid) => Validate(client, TokenIn(paid["data"]!), product);
}
