using GameHall;

namespace Vorna.LocalServer;

/// <summary>
/// Nobody is shut out because he has lost everything: whoever is poor and sits at no table gets coins for the next game, some times a day. What he has staked is not lost yet.
/// </summary>
sealed class FreeCoins(Purse purse, Pots pots, LaidCoins laid, RunningGames games, Claims claims, ServerClock clock)
{
    const int TimesPerDay = 10;
    const int PoorBelow = 100;
    const int Gift = 200;
    const int Ask = 1;

    [HallCommand(Command.ReceiveFree)]
    public void Answer(Connection from, ReceiveFreeRequest request)
    {
        var today = $"free coins {clock.Today}";
        var left = TimesPerDay - claims.CountOf(from.PlayerId, today);
        var isPoor = left > 0 && !games.IsPlaying(from.PlayerId) && purse.BalanceOf(from.PlayerId).Coins + pots.StakesOf(from.PlayerId) + laid.Of(from.PlayerId) < PoorBelow;
        var isClaim = request.Opera != Ask;
        if (isClaim && isPoor && purse.Give(from.PlayerId, $"{today} {left}", Reason.FreeCoins, Amount.Coins(Gift)))
            left = TimesPerDay - claims.Add(from.PlayerId, today);
        from.Send(new ReceiveFreeResponse
        {
            Result = isPoor || !isClaim ? OperateResult.Success : OperateResult.Failed,
            isReceive = isPoor,
            leftCount = left,
            totalCount = TimesPerDay,
            Opera = request.Opera,
            minCoinCondition = PoorBelow,
            Rewards = [new ReceiveReward { itemType = ItemType.Coin, Count = Gift }],
        });
    }
}
