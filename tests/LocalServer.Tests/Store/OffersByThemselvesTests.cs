using System.Text.Json.Nodes;
using VornaSwagger;

namespace Vorna.LocalServer.Tests;

/// <summary>What opens by itself and wants money is for whoever has as much.</summary>
public sealed class OffersByThemselvesTests : ServerTests
{
    const int AtFirst = 800, OpensWheel = 2023;

    protected override ServerOptions Options => base.Options with { PlayMoney = AtFirst / 8, Speed = 0 };

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public async Task Nobody_is_offered_what_he_would_have_to_save_for(bool hasMoney)
    {
        var (ann, _) = await TestClient.InHall(host, "device A");
        using var line = ann;
        host.Play((Database database) => database.Execute($"UPDATE players SET games = 1"));
        if (!hasMoney)
            host.Play((Receipts receipts) => receipts.Write(ann.Id, "order", "", new Product { Cents = AtFirst }, TimeSpan.Zero));
        Assert.Equal(hasMoney, (await Ask(VornaSwaggerProtocal.AccountUndocard))["configModel"]!["isPopup"]!.GetValue<bool>());
        Assert.Equal(hasMoney, (await Ask(VornaSwaggerProtocal.AccountSigninGiftPackModels))[0]!["popupNum"]!.GetValue<int>() > 0);
        Assert.Equal(hasMoney, (await Ask(VornaSwaggerProtocal.TravelFunPowerGiftPackModels)).AsArray().Count > 0);
        Assert.Equal(hasMoney, (await Ask(VornaSwaggerProtocal.AccountChatRoomGiftPack))["canBuy"]!.GetValue<bool>());

        // The pack for newcomers goes before the wheel.
        host.Play((Database database) => database.Execute($"UPDATE players SET registered = registered - {TimeSpan.FromDays(8).TotalMilliseconds}"));
        for (var day = 0; day < 60 && !host.Play((LuckyDraws draws) => draws.IsOpen); day++)
            host.Advance(TimeSpan.FromDays(1));
        if (!hasMoney)
            host.Play((Receipts receipts) => receipts.Write(ann.Id, "another order", "", new Product { Cents = AtFirst }, TimeSpan.Zero));
        Assert.Equal(hasMoney, (await Ask(VornaSwaggerProtocal.ActivityPopupInfoModels)).AsArray().Any(static popup => popup!["activeType"]!.GetValue<int>() == OpensWheel));

        async Task<JsonNode> Ask(string path) => (await ann.Post(path, []))["data"]!;
    }
}
