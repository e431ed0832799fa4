using GameHall;

namespace Vorna.LocalServer;

/// <summary>Tells players in the hall how much money they have, when they ask and after each change.</summary>
[Service]
sealed class BalanceNews(Accounts accounts, Purse purse, OnlinePlayers online, Ratings ratings, ServerClock clock)
{
    /// <summary>The client adds some gains itself as soon as it hears of them; then this sets it right.</summary>
    static readonly TimeSpan Pause = TimeSpan.FromSeconds(1);

    readonly HashSet<int> toTell = [];

    [Hears]
    void Hear(GoodsChanged change)
    {
        if (change.Amounts.Any(amount => amount.Kind is GoodsKind.Coins or GoodsKind.Diamonds) && toTell.Add(change.Player))
            clock.After(Pause, () => TellNews(change.Player));
    }

    public void Tell(Connection to)
    {
        var balance = purse.BalanceOf(to.PlayerId);
        var player = accounts.Find(to.PlayerId)!;
        to.Send(new FlushCurrencyResponse
        {
            Money = balance.Coins,
            Gold = balance.Diamonds,
            Exp = player.Exp,
            Level = player.Level,
            vipExp = player.VipExp,
            vipLevel = player.VipLevel,
            googleCommented = ratings.HasAnswered(player.Id),
        });
    }

    void TellNews(int player)
    {
        toTell.Remove(player);
        if (online.Find(player) is { } connection)
            Tell(connection);
    }
}
