using GameHall;

namespace Vorna.LocalServer;

/// <summary>
/// Tells who has won most this week and who throws the finest things, and who were the first three of the week before. Long lists travel packed and in pieces.
/// When the week ends, the best get their prizes.
/// </summary>
[Service]
sealed class Rankings(Winnings winnings, LeagueBook leagues, PlayerCards cards, RankEnds ends, RankPlans plans, Weeks weeks, Database database)
{
    const int Shown = 200, First = 3, LegendsShown = 100;
    const int LongestPiece = 16 << 10;

    [HallCommand(Command.GlobalRank)]
    public void TellOfAll(Connection from, GlobalRankRequest request)
    {
        var (myRank, mine, pieces) = Read(Ranking.All, from.PlayerId);
        var best = new GlobalHead3 { Players = [.. FirstOfLastWeek(Ranking.All)] };
        foreach (var (number, piece) in pieces.Index())
            from.Send(new GlobalRankResponseV3
            {
                zipRankData = piece,
                Packno = number,
                Packnum = pieces.Length,
                myRank = myRank,
                winMoney = mine,
                seasonEndTime = WeekEnds,
                nextSeasonBeginTime = WeekEnds,
                lastHead3 = best,
            });
    }

    [HallCommand(Command.PropRank)]
    public void TellOfThrows(Connection from, PropRankRequest request)
    {
        var (myRank, mine, pieces) = Read(Ranking.Throws, from.PlayerId);
        var best = new PropHead3 { Players = [.. FirstOfLastWeek(Ranking.Throws)] };
        foreach (var (number, piece) in pieces.Index())
            from.Send(new PropRankResponse
            {
                zipRankData = piece,
                Packno = number,
                Packnum = pieces.Length,
                myRank = myRank,
                winMoney = mine,
                seasonEndTime = WeekEnds,
                nextSeasonBeginTime = WeekEnds,
                lastHead3 = best,
            });
    }

    int WeekEnds => (int)weeks.End.ToUnixTimeSeconds();

    (int Rank, long Sum, byte[][] Pieces) Read(Ranking ranking, int player)
    {
        var (place, sum) = winnings.PlaceOf(player, ranking, winnings.Week);
        var list = new RankItems
        {
            rankItems = [.. winnings.Best(ranking, winnings.Week, Shown).Select((line, index) => LineOf(cards.Of(line.Player), index + 1, line.Sum)).OfType<RankItem>()],
        };
        // When a week has just begun, nobody has won anything yet, and that is an answer too.
        return (place, sum, [.. Messages.EncodePacked(list).Chunk(LongestPiece).DefaultIfEmpty([])]);
    }

    public static RankItem? LineOf(PlayerShowInfo? card, int place, long sum) =>
        card == null ? null : new RankItem { Player = card, Rank = place, winMoney = (int)Math.Min(sum, int.MaxValue), winMoneyNew = sum };

    /// <summary>With what they had then.</summary>
    IEnumerable<PlayerShowInfo> FirstOfLastWeek(Ranking ranking)
    {
        foreach (var (player, sum) in winnings.Best(ranking, winnings.Week - 1, First))
            if (cards.Of(player) is { } card)
            {
                card.winMoney = sum;
                yield return card;
            }
    }

    // The end of a week

    [Hears]
    void Settle(WeekEnded ended) => database.Transaction(() =>
    {
        Settle(Contest.World, ended.Week, plans.Current.World, winnings.Best(Ranking.All, ended.Week, plans.Current.World.Last));
        Settle(Contest.Throws, ended.Week, plans.Current.Throws, winnings.Best(Ranking.Throws, ended.Week, plans.Current.Throws.Last));
        Settle(Contest.Legends, ended.Week, plans.Current.Legends, leagues.Legends(plans.Current.Legends.Last).ConvertAll(static legend => (legend.Player, (long)legend.Stars)));
    });

    /// <summary>Of the legends no window tells: they get a letter.</summary>
    void Settle(Contest contest, int week, ByPlace<List<Gift>> prizes, IReadOnlyList<(int Player, long)> best)
    {
        foreach (var (index, (player, _)) in best.Index())
            if (player < Winnings.FirstComputer && prizes.Of(index + 1) is { } gifts && new RankEnd(contest, week, index + 1) { Gifts = gifts } is var end)
            {
                if (contest == Contest.Legends)
                    ends.Write(player, end);
                else
                    ends.Keep(player, end);
            }
    }

    [HallCommand(Command.GlobalSettleList)]
    public void TellEnd(Connection from, GlobalSettleRetsRequest request)
    {
        var answer = new GlobalSettleRetsResponse();
        if (ends.Take(from.PlayerId, Contest.World, out var got) is { } end)
        {
            answer.settleRets.Add(new GlobalSettleRet { Id = end.Number, seasonId = end.Number, Rank = end.Place, haveReward = got.Count > 0, settleRewards = [.. RankEnds.InHall(got)] });
        }
        from.Send(answer);
    }

    [HallCommand(Command.PropSettleList)]
    public void TellEnd(Connection from, PropSettleRetsRequest request)
    {
        var answer = new PropSettleRetsResponse();
        if (ends.Take(from.PlayerId, Contest.Throws, out var got) is { } end)
        {
            answer.settleRets.Add(new PropSettleRet { Id = end.Number, seasonId = end.Number, Rank = end.Place, haveReward = got.Count > 0, settleRewards = [.. RankEnds.InHall(got)] });
        }
        from.Send(answer);
    }

    [PageFacts("globeRule.html")]
    static object WorldFacts() => new { list = Shown, days = Weeks.Days };

    [PageFacts("interactiveRank.html")]
    static object WeekFacts() => new { days = Weeks.Days };

    [PageFacts("legendStarRule.html")]
    static object LegendFacts() => new { places = LegendsShown };

    [PageFacts("Events/cup.html")]
    object CupFacts()
    {
        return new { first = CoinsOf(1), second = CoinsOf(2), fourth = CoinsOf(4) };

        long CoinsOf(int place) => (plans.Current.World.Of(place) ?? []).Where(static gift => gift.Kind == GoodsKind.Coins).Sum(static gift => (long)gift.Count);
    }
}
