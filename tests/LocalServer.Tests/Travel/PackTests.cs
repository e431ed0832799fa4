using System.Text.Json.Nodes;
using TravelFunGame;
using Vorna.LocalServer.Travel;

namespace Vorna.LocalServer.Tests.Travel;

public sealed class PackTests : CustomerTests
{
    const string Path = "/VornaGame/TravelFun/";

    protected override ServerOptions Options => base.Options with { Speed = 0, PlayMoney = 10_000 };

    long CountOf(TravelLine player, GoodsKind kind) => host.Play((Purse purse) => purse.CountOf(player.Id, kind));

    void Place(TravelLine player, int stop, int car) => host.Play((Travellers travellers) => { travellers.Keep(travellers.Find(player.Id)! with { Stop = stop, Car = car, Distance = long.MaxValue / 100 }); });

    /// <summary>Packs come and go; this one is looked for on the next days.</summary>
    async Task<GiftInfo> Find(TravelLine player, Func<GiftInfo, bool> isMeant)
    {
        for (var day = 0; day < 12; day++)
        {
            await player.Connect(host);
            if (player.Packs.Find(pack => isMeant(pack)) is { } pack)
                return pack;
            host.Advance(TimeSpan.FromDays(1));
        }
        throw new InvalidOperationException("There is no such pack");
    }

    [Fact]
    public async Task A_stop_has_a_pack_for_diamonds_and_a_free_one_comes_now_and_then()
    {
        using var ana = await TravelLine.Enter(host, "ana");
        Place(ana, 5, 3);
        var visit = await ana.Ask<ClockInResponse>(new ClockInRequest());
        var pushed = (await ana.Next<PushGiftInfoResponse>()).giftInfoes.Single(static pack => pack.giftPackType == GiftPackType.AchievementType);
        Assert.Equal((6, "Alexandroupoli", 60), (visit.nextSpotId, pushed.extendData, pushed.payNum));
        host.Play((Purse purse) => purse.Give(ana.Id, "test", Reason.Welcome, Amount.Diamonds(500)));
        var (diamonds, stars) = (CountOf(ana, GoodsKind.Diamonds), CountOf(ana, GoodsKind.TravelStars));
        Assert.Equal(1, (await ana.Hall.Post(Path + "TravelFunGiftPackReceived", new() { ["giftId"] = pushed.giftKpId }))["data"]!["buyCount"]!.GetValue<int>());
        Assert.Equal(420, Code(await ana.Hall.Post(Path + "TravelFunGiftPackReceived", new() { ["giftId"] = pushed.giftKpId })));
        Assert.Equal((diamonds - 60, stars + 3), (CountOf(ana, GoodsKind.Diamonds), CountOf(ana, GoodsKind.TravelStars)));

        var free = await Find(ana, static pack => pack.giftPackType == GiftPackType.RestrictedType && pack.IsFree);
        Assert.Equal(200, Code(await ana.Hall.Post(Path + "TravelFunGiftPackReceived", new() { ["giftId"] = free.giftKpId })));
        host.Advance(TimeSpan.FromDays(1));
        Assert.Equal(420, Code(await ana.Hall.Post(Path + "TravelFunGiftPackReceived", new() { ["giftId"] = free.giftKpId })));
    }

    [Fact]
    public async Task Energy_packs_and_chains_are_paid_and_counted_by_the_server()
    {
        using var ana = await TravelLine.Enter(host, await SignUp("612345"));
        Place(ana, 5, 3);
        var chain = await Find(ana, static pack => pack.giftPackType == GiftPackType.LinkType);
        var first = chain.giftInfoLinks[0];
        Assert.Equal(200, Code(await ana.Hall.Post(Path + "TravelFunGiftLinkReceived", new() { ["giftId"] = chain.giftKpId, ["giftLinkId"] = first.giftLinkConfigId })));
        var next = (await ana.Ask<FindGiftInfoResponse>(new FindGiftInfoRequest { giftKpId = chain.giftKpId })).giftInfo.giftInfoLinks;
        Assert.Equal((GiftStatus.Purchased, GiftStatus.NotPurchased), (next[0].Status, next[1].Status));

        var energy = CountOf(ana, GoodsKind.TravelEnergy);
        Assert.Equal(200, Code(await Buy(ana, (int)next[1].productId, "vorna.chaingift", chain.giftKpId, next[1].giftLinkConfigId)));
        Assert.InRange(CountOf(ana, GoodsKind.TravelEnergy), energy + 150, energy + 200);
        // What was bought elsewhere is told at once.
        Assert.InRange((await ana.Next<PlayerPropertyResponse>()).powerInfo.Power, energy + 150, energy + 200);

        // The first purchase brings something on top.
        var good = (await ana.Hall.Post(Path + "TravelFunShopModels", []))["data"]![0]!;
        Assert.Equal((501, 25), (good["productID"]!.GetValue<int>(), good["firstCount"]!.GetValue<int>()));
        energy = CountOf(ana, GoodsKind.TravelEnergy);
        Assert.Equal(200, Code(await Buy(ana, 501, "vorna.powertype", 1, 0)));
        Assert.Equal(energy + 75, CountOf(ana, GoodsKind.TravelEnergy));
        Assert.Equal(200, Code(await Buy(ana, 501, "vorna.powertype", 1, 0)));
        Assert.Equal(energy + 125, CountOf(ana, GoodsKind.TravelEnergy));
    }

    [Fact]
    public async Task A_chain_is_offered_with_the_first_car()
    {
        // On this day one is running.
        host.Advance(TimeSpan.FromDays(4));
        using var ana = await TravelLine.Enter(host, "ana");
        Assert.DoesNotContain(ana.Packs, static pack => pack.giftPackType == GiftPackType.LinkType);
        host.Play((Purse purse) => purse.Give(ana.Id, "test", Reason.Welcome, Travellers.Crystals(1_000)));
        Assert.Equal(1, (await ana.Ask<UpdateCarResponse>(new UpdateCarRequest())).newCarConfigId);
        Assert.Contains((await ana.Next<PushGiftInfoResponse>()).giftInfoes, static pack => pack.giftPackType == GiftPackType.LinkType);
    }

    int orders;

    async Task<JsonNode> Buy(TravelLine player, int product, string name, long gift, int index)
    {
        var prepared = await player.Hall.Post("/VornaGame/Order/AddPreOrder", new() { ["productId"] = product, ["giftId"] = gift, ["giftIndex"] = index });
        Assert.Equal(200, Code(prepared));
        var bought = await player.Hall.Post("/VornaGame/Cashier/Buy", Order(player.Hall, $"order {++orders}", $"{name}.{product}", prepared["data"]!["id"]!.GetValue<long>()));
        Assert.Equal(200, Code(bought));
        return await Validate(player.Hall, TokenIn(bought["data"]!), product);
    }
}
