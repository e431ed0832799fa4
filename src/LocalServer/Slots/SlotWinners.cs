using Xclient;

namespace Vorna.LocalServer.Slots;

/// <summary>Who has won most at the slot machine today. When the day is over, they share its prizes.</summary>
[Service]
sealed class SlotWinners
{
    const float Hundred = 100;

    readonly SlotPlan plan;
    readonly SlotFunds funds;
    readonly SlotNews news;
    readonly PlayerCards cards;
    readonly Purse purse;
    readonly Database database;
    readonly ServerClock clock;

    public SlotWinners(SlotPlan plan, SlotFunds funds, SlotNews news, PlayerCards cards, Purse purse, Database database, ServerClock clock)
    {
        (this.plan, this.funds, this.news, this.cards, this.purse, this.database, this.clock) = (plan, funds, news, cards, purse, database, clock);
        clock.After(TimeSpan.Zero, BeginDay);
    }

    int Places => plan.Odds.Prizes.Count;

    public void Count(int player, long won) => database.Execute($"""
        INSERT INTO slot_winners VALUES ({clock.Today.ToString()}, {player}, {won}) ON CONFLICT (day, player) DO UPDATE SET won = won + {won}
        """);

    public SlotGameRankBoard Board(int player)
    {
        var (day, prizes) = (clock.Today.ToString(), funds.Now.Prizes);
        var board = new SlotGameRankBoard
        {
            rankPool = prizes,
            updatedAt = clock.Seconds,
            Total = database.Number($"SELECT coalesce(sum(won), 0) FROM slot_winners WHERE day = {day} AND player = {player}"),
        };
        board.Users.AddRange(Of(day).Select((winner, place) => Describe(winner.Player, winner.Won, place, prizes)));
        return board;
    }

    List<(int Player, long Won)> Of(string day) =>
        database.Read($"SELECT player, won FROM slot_winners WHERE day = {day} ORDER BY won DESC, player LIMIT {Places}", static row => (row.GetInt32(0), row.GetInt64(1)));

    long PrizeOf(int place, long prizes) => prizes * plan.Odds.Prizes[place] / (int)Hundred;

    SlotGameUser Describe(int player, long won, int place, long prizes)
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
            Reward = (int)Math.Min(int.MaxValue, PrizeOf(place, prizes)),
            Ratio = plan.Odds.Prizes[place] / Hundred,
            Total = won,
        };
    }

    void BeginDay()
    {
        database.Transaction(() =>
        {
            foreach (var day in database.Read($"SELECT DISTINCT day FROM slot_winners WHERE day < {clock.Today.ToString()} ORDER BY day", static row => row.GetString(0)))
                Settle(day);
        });
        clock.After(clock.Today.Next.Start - clock.Now, BeginDay);
    }

    void Settle(string day)
    {
        var prizes = funds.Now.Prizes;
        foreach (var (place, (player, _)) in Of(day).Index())
        {
            var prize = PrizeOf(place, prizes);
            if (prize == 0 || !purse.Give(player, $"slot winners of {day}", Reason.Slots, Amount.Coins(prize)))
                continue;
            funds.Add(new(0, 0, -prize));
            news.Tell(new() { Mt = SlotGameMessageType.RankRewardMsg, nickName = cards.Of(player)?.nikeName ?? "", Rank = place + 1, Reward = (int)Math.Min(int.MaxValue, prize) });
        }
        database.Execute($"DELETE FROM slot_winners WHERE day = {day}");
    }
}
