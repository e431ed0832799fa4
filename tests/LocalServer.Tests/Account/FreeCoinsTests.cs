using GameHall;

namespace Vorna.LocalServer.Tests;

public sealed class FreeCoinsTests : ServerTests
{
    [Fact]
    public async Task Whoever_has_all_his_coins_on_the_dice_or_waits_for_a_game_with_them_has_not_lost_them_yet()
    {
        var (client, _) = await TestClient.InHall(host, "device A");
        using var player = client;
        var coins = host.Play((Purse purse) => purse.BalanceOf(client.Id).Coins);

        Assert.True(host.Play((LaidCoins laid) => laid.Lay("dice", client.Id, coins)));
        Assert.False(await IsPoor());
        host.Play((LaidCoins laid) => laid.Return("dice", client.Id, coins));

        var seat = host.Play((Pots pots) => pots.Hold((int)coins, client.Id))!.Value;
        Assert.False(await IsPoor());
        Assert.True(host.Play((Pots pots) => pots.Settle(seat, client.Id, 0, hasWon: false)));
        Assert.True(await IsPoor());

        async Task<bool> IsPoor()
        {
            client.Send(new ReceiveFreeRequest { Opera = 1 });
            return (await client.Next<ReceiveFreeResponse>()).isReceive;
        }
    }
}
