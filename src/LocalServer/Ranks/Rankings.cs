using GameHall;

namespace Vorna.LocalServer;

/// <summary>Tells who has won most this week, and who were the first three of the week before. Long lists travel packed and in pieces.</summary>
sealed class Rankings(Winnings winnings, PlayerCards cards)
{
    const int Shown = 100, First = 3;
    const int LongestPiece = 16 << 10;

    [HallCommand(Command.GlobalRank)]
    public void TellOfAll(Connection from, GlobalRankRequest request)
    {
        var (myRank, mine, pieces) = Read(Ranking.All, from.PlayerId);
        var best = new GlobalHead3();
        best.Players.AddRange(FirstOfLastWeek(Ranking.All));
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
    public void TellOfMagic(Connection from, PropRankRequest request)
    {
        var (myRank, mine, pieces) = Read(Ranking.Magic, from.PlayerId);
        var best = new PropHead3();
        best.Players.AddRange(FirstOfLastWeek(Ranking.Magic));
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

    int WeekEnds => (int)Winnings.StartOf(winnings.Week + 1).ToUnixTimeSeconds();

    (int Rank, long Coins, byte[][] Pieces) Read(Ranking ranking, int player)
    {
        var all = winnings.Of(ranking, winnings.Week);
        var own = all.FindIndex(place => place.Player == player);
        var list = new RankItems();
        foreach (var (number, (id, coins)) in all.Take(Shown).Index())
            if (cards.Of(id) is { } card)
                list.rankItems.Add(new RankItem { Player = card, Rank = number + 1, winMoney = (int)Math.Min(coins, int.MaxValue), winMoneyNew = coins });
        return (own + 1, own < 0 ? 0 : all[own].Coins, [.. Messages.EncodePacked(list).Chunk(LongestPiece)]);
    }

    IEnumerable<PlayerShowInfo> FirstOfLastWeek(Ranking ranking) => cards.Of(winnings.Of(ranking, winnings.Week - 1).Take(First).Select(static place => place.Player));
}
