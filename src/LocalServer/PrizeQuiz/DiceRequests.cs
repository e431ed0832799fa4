using VornaSwagger;

namespace Vorna.LocalServer.PrizeDice;

/// <summary>Answers whoever plays with the dice.</summary>
sealed class DiceRequests(DiceRounds rounds, DicePlan plan, DayWinners winners, PlayerCards cards, Friendships friends, ServerClock clock)
{
    const int Coins = 1, Second = 1000, Shown = 10, Told = 3;

    /// <summary>That of the round which is told: this is done before it begins.</summary>
    GameDay Day => GameDay.OfSeconds(rounds.Now.BeginOf(rounds.Now.RoundAt(clock.Milliseconds)) / Second);

    /// <summary>A season is a week.</summary>
    int Season => Day.Week.DayNumber;

    [Post(VornaSwaggerProtocal.AccountPrizeQuiz)]
    public AccountPrizeQuizModel Show(ApiCall call)
    {
        var (odds, game) = (plan.Odds, rounds.Now);
        var round = game.RoundAt(clock.Milliseconds);
        var stake = game.StakeOf(call.PlayerId);
        return new()
        {
            id = Season,
            type = Coins,
            spends = string.Join(',', odds.Steps),
            wagerModels = [.. odds.Ranges.Select(static (range, place) => new PrizeQuizWagerModel { id = place + 1, wagerFrom = range.From, wagerTo = range.To, wagerOdds = range.Pays, sort = place })],
            limitNum = odds.Most,
            choiceNum = odds.Fields,
            beginTimeSpan = Day.Week.Start.ToUnixTimeSeconds(),
            endTimeSpan = Day.Week.AddDays(7).Start.ToUnixTimeSeconds(),
            roundId = round,
            roundNo = NumberOf(round),
            isWager = stake != null,
            accountWagerModels = stake?.Bets.Select(bet => new AccountWagerModel { id = bet.Field, wagerNum = bet.Chips, spends = stake.Step }).ToList(),
            roundBeginTimeSpan = game.BeginOf(round) / Second,
            roundEndTimeSpan = game.EndOf(round) / Second,
        };
    }

    /// <summary>Rounds are counted anew each day.</summary>
    int NumberOf(long round) => (int)(round - rounds.Now.RoundAt(Day.Start.ToUnixTimeMilliseconds())) + 1;

    [Post(VornaSwaggerProtocal.PrizeQuizWager)]
    public Answer<bool> Stake(PrizeQuizWagerParamModel request, ApiCall call)
    {
        var stake = new DiceStake(call.PlayerId, request.spends, [.. (request.wagerDetails ?? []).Select(static bet => new DiceBet(bet.wagerId, bet.wagerNum))]);
        if (request.seasonId != Season || !rounds.Now.Takes(stake, request.roundId, clock.Milliseconds))
            return Refusal.NotNow;
        return rounds.Stake(stake) ? true : Refusal.TooFewCoins;
    }

    /// <summary>Nobody reads what the dice show before they have fallen.</summary>
    [Post(VornaSwaggerProtocal.PrizeQuizDrawResult)]
    public Answer<PrizeQuizDrawResultModel> Result(PrizeQuizRoundParamModel request, ApiCall call)
    {
        if (rounds.Now.Find(request.roundId) is not { } result)
            return Refusal.DiceNotThrown;
        var won = result.Prizes.GetValueOrDefault(call.PlayerId);
        return new PrizeQuizDrawResultModel { drawResult = [result.Left, result.Right], isWin = won > 0, prizeNum = won, prizePool = rounds.Prizes };
    }

    [Post(VornaSwaggerProtocal.PrizeQuizPrizePool)]
    public PrizeQuizPrizePoolModel Pool() => new() { prizePool = rounds.Prizes };

    [Post(VornaSwaggerProtocal.PrizeQuizLastResult)]
    public PrizeQuizLastResultModel History(ApiCall call)
    {
        var last = rounds.Now.Thrown.Take(Shown).ToArray();
        return new()
        {
            lastResult = last is [var newest, ..] ? $"{newest.Left},{newest.Right}" : "",
            lastWin = rounds.LastWinOf(call.PlayerId),
            resultDetailModels = [.. last.Select(one => new PrizeQuizResultDetailModel
            {
                roundId = one.Round,
                wagerId = plan.Odds.RangeOf(one.Sum),
                wagerResult = plan.Odds.Ranges[plan.Odds.RangeOf(one.Sum) - 1].Name,
                result = $"{one.Left},{one.Right}",
            })],
        };
    }

    /// <summary>What the last throws have brought to others runs through the window.</summary>
    [Post(VornaSwaggerProtocal.PrizeQuizBroadcast)]
    public List<PrizeQuizBroadcastModel> Tell(PrizeQuizSeasonParamModel request, ApiCall call) => request.seasonId != Season ? [] :
    [
        .. rounds.Now.Thrown.Take(Told).SelectMany(static one => one.Prizes).Where(prize => prize.Value > 0 && prize.Key != call.PlayerId)
            .OrderByDescending(static prize => prize.Value).Take(Told)
            .Select(prize => new PrizeQuizBroadcastModel { prettyId = prize.Key, name = cards.Of(prize.Key)?.nikeName ?? "", rewardType = Coins, rewardCount = prize.Value }),
    ];

    // Who has won most

    [Post(VornaSwaggerProtocal.PrizeQuizRankList)]
    public List<PrizeQuizRankInfoModel> Ranking() => [.. winners.Of(DiceRounds.Game).Select((winner, place) => Describe(winner.Player, winner.Won, place + 1))];

    [Post(VornaSwaggerProtocal.PrizeQuizFriendRankList)]
    public List<PrizeQuizRankInfoModel> FriendRanking(ApiCall call) => [.. friends.FriendsOf(call.PlayerId).Append(call.PlayerId).Distinct()
        .Select(player => (Player: player, Won: winners.WonBy(DiceRounds.Game, player))).Where(static friend => friend.Won > 0).OrderByDescending(static friend => friend.Won)
        .Select((friend, place) => Describe(friend.Player, friend.Won, place + 1))];

    [Post(VornaSwaggerProtocal.PrizeQuizRankAccountInfo)]
    public PrizeQuizRankAccountModel Own(ApiCall call)
    {
        var own = Describe(call.PlayerId, winners.WonBy(DiceRounds.Game, call.PlayerId), -1);
        return new() { accountId = own.accountId, prettyId = own.prettyId, name = own.name, avatarUrl = own.avatarUrl, avatarFrameId = own.avatarFrameId, prizeNum = own.prizeNum };
    }

    PrizeQuizRankInfoModel Describe(int player, long won, int rank)
    {
        var card = cards.Of(player);
        return new()
        {
            accountId = player,
            prettyId = player,
            name = card?.nikeName ?? "",
            avatarUrl = card?.faceUrl ?? "",
            avatarFrameId = card?.faceId ?? 0,
            prizeNum = won,
            rank = rank,
            dynamicHeader = card?.dynamicHeaderUrl ?? "",
        };
    }
}
