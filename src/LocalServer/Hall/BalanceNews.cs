using GameHall;

namespace Vorna.LocalServer;

/// <summary>Tells players in the hall how much money they have, when they ask and after each change.</summary>
[Service]
sealed class BalanceNews(Accounts accounts, Purse purse, OnlinePlayers online, Ratings ratings, Profiles profiles, LeagueBook book, Leagues leagues, Winnings winnings, ServerClock clock)
{
    /// <summary>The client adds some gains itself as soon as it hears of them; then this sets it right.</summary>
    static readonly TimeSpan Pause = TimeSpan.FromSeconds(1);

    const int SeasonRuns = 1;

    readonly HashSet<int> toTell = [];

    [Hears]
    void Hear(GoodsChanged change)
    {
        if (change.Amounts.Any(amount => amount.Kind is GoodsKind.Coins or GoodsKind.Diamonds))
            TellSoon(change.Player);
    }

    /// <summary>Whoever has too few coins for the next game asks for some when he hears of it, and gets them now that he sits at no table.</summary>
    [Hears]
    void Hear(GaveUpGame gone) => TellSoon(gone.Player);

    /// <summary>Sums and places begin anew.</summary>
    [Hears]
    void Hear(WeekEnded ended) => clock.After(Pause, () =>
    {
        foreach (var player in online.Ids)
            Tell(online.Find(player)!);
    });

    public void Tell(Connection to)
    {
        var balance = purse.BalanceOf(to.PlayerId);
        var player = accounts.Find(to.PlayerId)!;
        var (league, stars) = book.Of(player.Id);
        var (place, won) = winnings.PlaceOf(player.Id, Ranking.All, winnings.Week);
        var (throwsPlace, thrown) = winnings.PlaceOf(player.Id, Ranking.Throws, winnings.Week);
        var more = profiles.MoreOf(player.Id);
        to.Send(new FlushCurrencyResponse
        {
            Money = balance.Coins,
            Gold = balance.Diamonds,
            Exp = player.Exp,
            Level = player.Level,
            vipExp = player.VipExp,
            vipLevel = player.VipLevel,
            googleCommented = ratings.HasAnswered(player.Id),
            vipLevel2 = player.VipLevel,
            visitingCard = more.VisitingCard,
            nicknameStatus = profiles.AtTable(player).Look.NameStatus,
            segId = league,
            Star = stars,
            myRank = leagues.PlaceOf(player.Id),
            needJoin = leagues.HasToJoin(player),
            segSeasonState = SeasonRuns,
            segSeasonId = winnings.Week,
            segSeasonNo = winnings.Week,
            globalSeasonState = SeasonRuns,
            propSeasonState = SeasonRuns,
            winMoneyNew = won,
            globalWinMoney = won,
            myGlobalRank = place,
            propWinMoney = thrown,
            myPropRank = throwsPlace,
        });
    }

    void TellSoon(int player)
    {
        if (toTell.Add(player))
            clock.After(Pause, () => TellNews(player));
    }

    void TellNews(int player)
    {
        toTell.Remove(player);
        if (online.Find(player) is { } connection)
            Tell(connection);
    }
}
