using VornaSwagger;

namespace Vorna.LocalServer;

/// <summary>A chest of coins for everybody, again and again. Right after it is opened, diamonds make ten times as much of them.</summary>
sealed class CoinChest(Claims claims, Purse purse, Database database, ServerClock clock)
{
    const string Offer = "coin chest";
    const int Step = 10, Least = 3, Most = 6;

    static readonly TimeSpan period = TimeSpan.FromSeconds(SharedPrices.CoinChestPause);

    /// <summary>What can still be multiplied. It is lost when the server ends.</summary>
    readonly Dictionary<int, int> opened = [];

    /// <summary>What lies ahead was written while the machine's clock was wrong.</summary>
    DateTimeOffset? LastOf(int player) => claims.TimeOf(player, Offer) is { } last && last <= clock.Now ? last : null;

    [Post(VornaSwaggerProtocal.DayRewardReceivedLastTime)]
    public RewardReceivedInfoModel Tell(ApiCall call) => new() { lastReceivedTimeSpan = LastOf(call.PlayerId)?.ToUnixTimeSeconds() ?? 0 };

    [Post(VornaSwaggerProtocal.DayRewardAdd)]
    public Answer<int> Open(ApiCall call)
    {
        if (LastOf(call.PlayerId) is { } last && clock.Now < last + period - TimeSpan.FromSeconds(1))
            return Refusal.NotNow;
        var coins = Random.Shared.Next(Least, Most + 1) * Step;
        if (!purse.Give(call.PlayerId, $"{Offer} {claims.Add(call.PlayerId, Offer)}", Reason.Chest, Amount.Coins(coins)))
            return Refusal.NotNow;
        database.Afterwards(() => opened[call.PlayerId] = coins);
        return coins;
    }

    [Post(VornaSwaggerProtocal.DayRewardRaise)]
    public Answer<bool> Raise(ApiCall call)
    {
        if (!opened.TryGetValue(call.PlayerId, out var coins))
            return Refusal.NotNow;
        if (purse.Trade(call.PlayerId, $"{Offer} {claims.CountOf(call.PlayerId, Offer)} raised", Reason.Chest, [Amount.Diamonds(SharedPrices.CoinChestRaise)], Amount.Coins(coins * SharedPrices.CoinChestTimes)) != Payment.Done)
            return Refusal.TooFewDiamonds;
        database.Afterwards(() => opened.Remove(call.PlayerId));
        return true;
    }
}
