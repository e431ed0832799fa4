using GameHall;
using Vorna.LocalServer.Bingo;
using Vorna.LocalServer.Ludo;
using VornaSwagger;

namespace Vorna.LocalServer;

/// <summary>Each game puts some coins into its player's piggy bank. When it is full, he can buy what is in it.</summary>
sealed class PiggyBanks(Database database, Offers offers, Products products, Gifts gifts)
{
    [SchemaStep(10, "piggy banks")]
    static void CreateTable(Database database) => database.Execute($"""
        CREATE TABLE piggy_banks (player INTEGER PRIMARY KEY, number INTEGER NOT NULL, coins INTEGER NOT NULL)
        """);

    (long Number, int Coins) BankOf(int player) =>
        database.Read($"SELECT number, coins FROM piggy_banks WHERE player = {player}", static row => (row.GetInt64(0), row.GetInt32(1))) is [var bank, ..] ? bank : (1, 0);

    void Write(int player, long number, int coins) => database.Execute($"INSERT OR REPLACE INTO piggy_banks VALUES ({player}, {number}, {coins})");

    [Post(VornaSwaggerProtocal.AccountCoinBox)]
    public AccountCoinBoxModel? Tell(ApiCall call)
    {
        if (offers.Piggy is not { } plan)
            return null;
        var (number, coins) = BankOf(call.PlayerId);
        return new()
        {
            coinBoxId = number,
            productId = plan.Product,
            currentNum = coins,
            limitNum = plan.Limit,
            extraNum = gifts.ValueOf([new Gift { Kind = GoodsKind.Coins, Count = plan.Limit }], products.Find(plan.Product)?.Cents ?? 0) - 100,
            isFull = coins >= plan.Limit,
        };
    }

    [Hears]
    void Save(GameEnded game)
    {
        if (Save(game.Player, game.Table.Stake) is var (before, coins, limit))
            game.Savings = new() { Idx = game.Player, addNum = coins - before, beforeNum = before, currentNum = coins, limitNum = limit };
    }

    [Hears]
    void Save(BingoEnded game)
    {
        if (Save(game.Player, (long)game.Stake * game.Cards) is var (before, coins, limit))
            game.Savings = new() { Idx = game.Player, addNum = coins - before, beforeNum = before, currentNum = coins, limitNum = limit };
    }

    (int Before, int Coins, int Limit)? Save(int player, long stake)
    {
        if (offers.Piggy is not { } plan)
            return null;
        var (number, before) = BankOf(player);
        var coins = (int)Math.Min(plan.Limit, before + Math.Max(plan.Least, stake * plan.Share / 100));
        Write(player, number, coins);
        return (before, coins, plan.Limit);
    }

    [Hears]
    void Check(Purchase purchase)
    {
        if (purchase.Product.Type == GoodsType.CoinBox)
            purchase.Sell(purchase.Waiting == 0 && BankOf(purchase.Player).Coins >= offers.Piggy?.Limit);
    }

    /// <summary>A bank that was paid is full, even if its buyer has broken another one since.</summary>
    [Hears]
    void HandOut(Sale sale)
    {
        if (sale.Product.Type != GoodsType.CoinBox || offers.Piggy is not { } plan)
            return;
        Write(sale.Player, BankOf(sale.Player).Number + 1, 0);
        sale.HandOut(new { RewardType = (int)LocalAssetType.Coin, RewardValue = plan.Limit }, Amount.Coins(plan.Limit));
    }
}
