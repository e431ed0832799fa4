using GameHall;

namespace Vorna.LocalServer;

/// <summary>Nobody is shut out because he has lost everything: whoever is poor and sits at no table gets coins for the next game.</summary>
sealed class FreeCoins(Purse purse, RunningGames games)
{
    const int PoorBelow = 500;
    const int Gift = 2_000;
    const int Ask = 1;

    [HallCommand(Command.ReceiveFree)]
    public void Answer(Connection from, ReceiveFreeRequest request)
    {
        var isPoor = !games.IsPlaying(from.PlayerId) && purse.BalanceOf(from.PlayerId).Coins < PoorBelow;
        var isClaim = request.Opera != Ask;
        if (isClaim && isPoor)
            purse.Change(from.PlayerId, $"free coins {Guid.NewGuid()}", Reason.FreeCoins, Amount.Coins(Gift));
        var answer = new ReceiveFreeResponse
        {
            Result = isPoor || !isClaim ? OperateResult.Success : OperateResult.Failed,
            isReceive = isPoor,
            leftCount = 1,
            totalCount = 1,
            Opera = request.Opera,
            minCoinCondition = PoorBelow,
        };
        answer.Rewards.Add(new ReceiveReward { itemType = ItemType.Coin, Count = Gift });
        from.Send(answer);
    }
}
