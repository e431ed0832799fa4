using Xclient;

namespace Vorna.LocalServer.Slots;

/// <summary>A spin that was paid for, and what came of it.</summary>
/// <param name="IsFirst">He has never played here before.</param>
sealed record PaidSpin(int Player, SlotSpin Spin, long Jackpot, bool IsFirst)
{
    public long Won => Spin.Pays + Jackpot;
}

/// <summary>Lets players, people and others alike, spin for coins of their own.</summary>
[Service]
sealed class SlotBookings(SlotPlan plan, GameFunds funds, DayWinners winners, Purse purse, Claims claims, Database database, ServerClock clock)
{
    /// <summary>Under this name its coins and winners are kept.</summary>
    public const string Game = "slots";

    const int Hundred = 100;

    readonly Lazy<SlotGame> game = new(() => new SlotGame(plan.Odds, new FairChance()));

    /// <summary>The house lends one of the server's own players what he spins with today, once.</summary>
    public void Lend(int player, long coins) => database.Transaction(() =>
    {
        funds.Begin(Game, plan.Odds.JackpotStart);
        if (purse.Give(player, $"slot allowance {clock.Today}", Reason.Slots, Amount.Coins(coins)))
            funds.Add(Game, new(House: -coins));
    });

    /// <summary>Takes the stake, draws, and pays, all at once. Null when he can't pay.</summary>
    public PaidSpin? Spin(int player, int stake, IReadOnlyList<SlotSymbol>? wanted = null) => funds.Balance<PaidSpin?>(() =>
    {
        if (purse.Take(player, Reason.Slots, Amount.Coins(stake)) != Payment.Done)
            return null;
        var odds = plan.Odds;
        funds.Begin(Game, odds.JackpotStart);
        var (jackpotShare, prizeShare) = (stake * odds.JackpotShare / Hundred, stake * odds.PrizeShare / Hundred);
        var spin = game.Value.Spin(stake, wanted);
        var isFirst = claims.CountOf(player, Game) == 0;
        if (isFirst)
            claims.Add(player, Game);
        var paid = new PaidSpin(player, spin, spin.WinsJackpot ? Math.Min(funds.Of(Game).Jackpot * odds.Jackpot / Hundred, (long)stake * odds.JackpotMost) : 0, isFirst);
        funds.Add(Game, new(stake - jackpotShare - prizeShare - spin.Pays, jackpotShare - paid.Jackpot, prizeShare));
        if (paid.Won == 0)
            return paid;
        if (!purse.Give(player, $"slot spin {claims.Add(player, "slot spin")}", Reason.Slots, Amount.Coins(paid.Won)))
            throw new InvalidOperationException($"{player} has no room for {paid.Won} coins");
        winners.Count(Game, player, paid.Won);
        return paid;
    });
}
