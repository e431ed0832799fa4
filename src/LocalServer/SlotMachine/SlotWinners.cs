using Xclient;

namespace Vorna.LocalServer.Slots;

/// <summary>Tells who has won most at the slot machine today, and who has got his part of the prizes.</summary>
[Service]
sealed class SlotWinners(SlotNews news, GameFunds funds, DayWinners winners, PlayerCards cards, ServerClock clock)
{
    const int PlacesTold = 3;
    const float Hundred = 100;

    public SlotGameRankBoard Board(int player) => new()
    {
        rankPool = funds.Of(SlotBookings.Game).Prizes,
        updatedAt = clock.Seconds,
        Total = winners.WonBy(SlotBookings.Game, player),
        Users = [.. winners.Of(SlotBookings.Game).Select((winner, place) => Describe(winner.Player, winner.Won, place))],
    };

    SlotGameUser Describe(int player, long won, int place)
    {
        var card = cards.Of(player);
        return new SlotGameUser
        {
            userId = player,
            nickName = card?.nikeName ?? "",
            Head = card?.faceUrl ?? "",
            headStyle = card?.faceId ?? 0,
            colorfulNickname = card?.useSkinProto?.colorfulNickname ?? 0,
            dynamicHeaderUrl = card?.dynamicHeaderUrl ?? "",
            Rank = place + 1,
            Reward = (int)Math.Min(int.MaxValue, winners.PrizeOf(SlotBookings.Game, place)),
            Ratio = DayWinners.Shares[place] / Hundred,
            Total = won,
        };
    }

    [Hears]
    void Tell(WonDay day)
    {
        if (day.Game == SlotBookings.Game && day.Place <= PlacesTold)
            news.Tell(new() { Mt = SlotGameMessageType.RankRewardMsg, nickName = cards.Of(day.Player)?.nikeName ?? "", Rank = day.Place, Reward = (int)Math.Min(int.MaxValue, day.Prize) });
    }
}
