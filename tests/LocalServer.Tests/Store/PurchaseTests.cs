using System.Text.Json.Nodes;

namespace Vorna.LocalServer.Tests;

public sealed class PurchaseTests : CustomerTests
{
    const int Coins = 103, Price = 999, Count = 24_000, FirstTime = 15_000;
    const string CoinsInStore = "vorna.coin.103";

    TestClient client = null!;

    protected override ServerOptions Options => base.Options with { PlayMoney = Price / 4 + 1, Speed = 0 };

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
    public async Task What_was_paid_arrives_once_wherever_the_purchase_was_cut()
    {
        var before = await CoinsOf(client);
        var token = TokenIn((await Buy("order 1"))["data"]!);

        // The answer was lost, so the client asks again; then it is killed, and the server too.
        Assert.Equal(token, TokenIn((await Buy("order 1"))["data"]!));
        await Restart();
        Assert.Equal(token, TokenIn(Assert.Single(await Unconfirmed())!));
        Assert.False(await Confirm(token), "what nobody has got yet can't be done with");

        var reply = await Validate(client, token);
        Assert.Equal((200, Count), (Code(reply), reply["data"]!["rewardModels"]![0]!["rewardCount"]!.GetValue<int>()));
        Assert.Equal(before + Count + FirstTime, await CoinsOf(client));

        // Killed between getting and saying so.
        await Restart();
        Assert.Equal(token, TokenIn(Assert.Single(await Unconfirmed())!));
        Assert.Equal(411, Code(await Validate(client, token)));
        Assert.True(await Confirm(token));
        Assert.Empty(await Unconfirmed());
        Assert.Equal(before + Count + FirstTime, await CoinsOf(client));
    }

    [Fact]
    public async Task What_was_paid_arrives_also_when_the_clock_is_set_back_meanwhile()
    {
        var token = TokenIn((await Buy("order 1"))["data"]!);
        host.Play((ServerClock clock) => clock.Sleep(TimeSpan.FromDays(-365)));
        Assert.Equal(token, TokenIn(Assert.Single(await Unconfirmed())!));
        Assert.Equal(200, Code(await Validate(client, token)));
    }

    [Fact]
    public async Task A_changed_or_foreign_receipt_buys_nothing()
    {
        using var other = await SignUp("612346");
        var token = TokenIn((await Buy("order 1"))["data"]!);
        Assert.Equal(417, Code(await Validate(other, token)));
        Assert.Equal(417, Code(await Validate(client, token, 106)));
        Assert.Equal(417, Code(await Validate(client, token + "0")));
        Assert.Equal(417, Code(await Buy("order 2", buyer: other)));
        Assert.Equal(200, Code(await Validate(client, token)));
    }

    [Fact]
    public async Task Play_money_adds_up_and_guests_have_none()
    {
        Assert.Equal(200, Code(await Buy("1")));
        Assert.Equal(200, Code(await Buy("2")));
        Assert.Equal(418, Code(await Buy("3")));
        host.Advance(TimeSpan.FromDays(28));
        Assert.Equal(200, Code(await Buy("3")));
        using var guest = await TestClient.Guest(host, "device G");
        Assert.Equal(419, Code(await guest.Post("/VornaGame/Cashier/Buy", Order(guest, "1"))));
    }

    [Fact]
    public async Task Nobody_pays_another_price_than_the_one_he_saw()
    {
        var order = Order(client, "1");
        order["cents"] = Price - 100;
        Assert.Equal(421, Code(await client.Post("/VornaGame/Cashier/Buy", order)));
        Assert.Empty(await Unconfirmed());
        order = Order(client, "1");
        order["cents"] = Price;
        Assert.Equal(200, Code(await client.Post("/VornaGame/Cashier/Buy", order)));
    }

    [Fact]
    public async Task What_was_ordered_can_not_be_had_for_the_price_of_something_else()
    {
        const int parts = 370;
        var week = host.Play((ServerClock clock) => clock.Today.Week.DayNumber);
        var prepared = await client.Post("/VornaGame/Order/AddPreOrder", new() { ["productId"] = parts, ["activityId"] = week });
        Assert.Equal(200, Code(prepared));
        Assert.Equal(ErrorCodeDefine.SoldOut, Code(await Pay(CoinsInStore)));
        Assert.Empty(await Unconfirmed());
        Assert.Equal(200, Code(await Pay(host.Play((Products products) => products.Find(parts)!.StoreId))));

        Task<JsonNode> Pay(string product)
        {
            var order = Order(client, "1");
            (order["productId"], order["obfuscatedAccountId"]) = (product, $"{order["obfuscatedAccountId"]}{prepared["data"]!["id"]}");
            return client.Post("/VornaGame/Cashier/Buy", order);
        }
    }

    async Task Restart()
    {
        await host.DisposeAsync();
        host = await ServerHost.StartAsync(Options);
        client.Dispose();
        client = await TestClient.LogIn(host, "LoginByMobilePwd", new()
        {
            ["mobile"] = "612345",
            ["areaCode"] = "49",
            ["password"] = "8f08ece610f24cb3bcc886f76ec7c92c",
        });
    }

    Task<JsonNode> Buy(string order, TestClient? buyer = null) => client.Post("/VornaGame/Cashier/Buy", Order(buyer ?? client, order));

    static JsonObject Order(TestClient buyer, string order) => Order(buyer, order, CoinsInStore);

    static Task<JsonNode> Validate(TestClient buyer, string token) => Validate(buyer, token, Coins);

    async Task<JsonArray> Unconfirmed() => (await client.Post("/VornaGame/Cashier/Unconfirmed", []))["data"]!.AsArray();

    async Task<bool> Confirm(string token) =>
        (await client.Post("/VornaGame/Cashier/Confirm", new() { ["purchaseToken"] = token }))["data"]!.GetValue<bool>();

    async Task<long> CoinsOf(TestClient player)
    {
        using var hall = await TestClient.LogIn(host, "LoginByMobilePwd", new()
        {
            ["mobile"] = "612345",
            ["areaCode"] = "49",
            ["password"] = "8f08ece610f24cb3bcc886f76ec7c92c",
        });
        Assert.Equal(player.Id, hall.Id);
        return (await hall.EnterHall(host)).Info.Money;
    }
}
