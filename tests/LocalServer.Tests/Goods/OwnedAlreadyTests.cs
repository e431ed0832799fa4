using System.Text.Json.Nodes;
using VornaSwagger;

namespace Vorna.LocalServer.Tests;

/// <summary>A second one of what is his for ever brings nobody anything, so he gets another one.</summary>
public sealed class OwnedAlreadyTests : ServerTests
{
    TestClient ann = null!;

    public override async ValueTask InitializeAsync()
    {
        await base.InitializeAsync();
        (ann, _) = await TestClient.InHall(host, "device A");
    }

    public override async ValueTask DisposeAsync()
    {
        ann.Dispose();
        await base.DisposeAsync();
    }

    void Own(params int[] frames) => Assert.True(host.Play((Purse purse) => purse.Give(ann.Id, $"test {frames.Length}", Reason.Bought, frames.Select(static frame => new Amount(GoodsKind.Frames, frame)))));

    bool HasForEver(Amount thing) => host.Play((Purse purse) => purse.Find(ann.Id, thing.Kind, thing.Id) is { Until: null });

    [Theory]
    [InlineData(301, 100014)]
    [InlineData(302, 100001)]
    [InlineData(320, 100002)]
    [InlineData(360, 100017)]
    public void Nobody_pays_for_a_frame_that_he_has(int pack, int frame)
    {
        Own(frame);
        var sale = host.Play((Products products) => new Sale(ann.Id, products.Find(pack)!, new GoogleOrderValidateV2ParamModel(), null));
        host.Play((Happenings happenings) => happenings.Tell(sale));
        Assert.False(HasForEver(Assert.Single(sale.Goods, static thing => thing.Kind == GoodsKind.Frames)));
    }

    [Theory]
    [InlineData(VornaSwaggerProtocal.AccountShopGiftPackModels, 302, 100001)]
    [InlineData(VornaSwaggerProtocal.AccountSigninGiftPackModels, 320, 100002)]
    [InlineData(VornaSwaggerProtocal.AccountPreferentialGiftPack, 360, 100017)]
    public async Task A_pack_that_he_has_bought_shows_the_frame_that_he_got(string list, int product, int frame)
    {
        async Task<JsonNode?> Look() => (await ann.Post(list, []))["data"]!.AsArray().FirstOrDefault(pack => pack!["productId"]!.GetValue<int>() == product);

        Own(frame);
        host.Play((Database database) => database.Execute($"UPDATE players SET games = 1"));
        JsonNode? pack;
        while ((pack = await Look()) == null)
            host.Advance(TimeSpan.FromDays(1));
        var sale = host.Play((Products products) => new Sale(ann.Id, products.Find(product)!, new GoogleOrderValidateV2ParamModel(), new PreOrder(0, ann.Id, product, (pack["packId"] ?? pack["id"])!.GetValue<long>(), 0, 0)));
        Assert.True(host.Play((Receipts receipts) => receipts.Grant(receipts.Write(ann.Id, "order", "", sale.Product, TimeSpan.Zero), sale)));
        Assert.Contains($"frames-{Assert.Single(sale.Goods, static thing => thing.Kind == GoodsKind.Frames).Id}.png", (await Look())!.ToJsonString());
    }

    [Fact]
    public void Whoever_has_a_background_on_loan_can_buy_it()
    {
        const int Night = 1;
        host.Play((Purse purse) => purse.Give(ann.Id, "test", Reason.Auction, Amount.Diamonds(1000), new Amount(GoodsKind.RoomBackgrounds, GoodsCatalogue.FirstBackground + Night, 1, TimeSpan.FromDays(30))));
        Assert.False(IsOwned());
        Assert.Equal(1, host.Play((RoomBackgrounds shop) => shop.Buy(ann.Id, new() { BackgroundId = Night }).Succ));
        Assert.True(HasForEver(new(GoodsKind.RoomBackgrounds, GoodsCatalogue.FirstBackground + Night)) && IsOwned());
        Assert.Equal(0, host.Play((RoomBackgrounds shop) => shop.Buy(ann.Id, new() { BackgroundId = Night }).Succ));

        bool IsOwned() => host.Play((RoomBackgrounds shop) => shop.Offer(ann.Id, new() { Id = Night }).Lists[0].Owned);
    }

    [Fact]
    public async Task Royal_coins_bring_another_one_too()
    {
        const int noble = 100002;
        Own(noble);
        Assert.True(host.Play((Purse purse) => purse.Give(ann.Id, "royal coins", Reason.Welcome, new Amount(GoodsKind.RoyalCoins, Count: 10_000))));
        var items = (await ann.Post(VornaSwaggerProtocal.GetNobleExchangeItem, []))["data"]!["items"]!.AsArray();
        var frame = Assert.Single(items, static item => item!["itemType"]!.GetValue<int>() == (int)ExchangeItemPreviewType.HeadFrame)!;
        Assert.NotEqual(noble, frame["linkGoodsId"]!.GetValue<int>());
        Assert.Equal(ErrorCodeDefine.Success, (await ann.Post(VornaSwaggerProtocal.NobleExchange, new() { ["itemId"] = frame["itemId"]!.GetValue<int>() }))["resultCode"]!.GetValue<int>());
        Assert.NotNull(host.Play((Purse purse) => purse.Find(ann.Id, GoodsKind.Frames, frame["linkGoodsId"]!.GetValue<int>())));
    }

    [Fact]
    public void Letters_chests_and_prizes_hold_none_either()
    {
        const int lent = 100014;
        Own(lent);
        var letter = host.Play((Mailbox mailbox) => mailbox.List(new ApiCall(null!, ann.Id, ""), new MailListV2ParamModel { limitNum = 9, languageId = 1 }));
        Assert.DoesNotContain(Assert.Single(letter).attachmentList!, static thing => thing.sourceId == lent);

        var frames = host.Play((GoodsCatalogue goods) => goods.Of(GoodsKind.Frames).Select(static frame => frame.Id).ToArray());
        Own(frames);
        var prizes = host.Play((Presents presents) => presents.Open(ann.Id, [.. Enumerable.Range(1, 4).Select(static chest => new Gift { Kind = GoodsKind.Chests, Id = chest, Count = 20 }), new Gift { Kind = GoodsKind.Frames, Id = lent, Days = 7 }], 1, new Random(1)));
        Assert.DoesNotContain(prizes, static prize => prize.Kind == GoodsKind.Frames);
    }
}
