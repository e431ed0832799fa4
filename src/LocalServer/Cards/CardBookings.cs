namespace Vorna.LocalServer.Cards;

/// <summary>
/// Books what happens at the card table. People's chips lie on the table in the books too, so that they come back when the server ends. For the server's own players
/// only what a round has brought them is written down.
/// </summary>
[Service]
sealed class CardBookings(CardPlan plan, GameFunds funds, LaidCoins laid, Purse purse, LateBookings late, ServerClock clock)
{
    public const string Game = "cards";

    public CardCoins Coins => new(Of, Lay, Return, Settle);

    public long Jackpot
    {
        get
        {
            late.Book(() => funds.Begin(Game, plan.Odds.JackpotStart));
            return funds.Of(Game).Jackpot;
        }
    }

    /// <summary>The server's own players begin a day with enough to play; the house lends it to them.</summary>
    public void Welcome(CardGuest guest)
    {
        var (least, most) = (plan.Odds.Purse[0], plan.Odds.Purse[1]);
        var wanted = least + (long)((most - least) * (1 - guest.Skill) * (1 - guest.Skill));
        var missing = wanted - Of(guest);
        if (missing > wanted / 2)
            late.Book(() =>
            {
                if (purse.Give(guest.Id, $"cards allowance {clock.Today}", Reason.PickedUp, Amount.Coins(missing)))
                    funds.Add(Game, new(-missing));
            });
    }

    long Of(CardGuest guest) => purse.CountOf(guest.Id, GoodsKind.Coins) - (guest.IsComputer ? guest.Lies : 0);

    /// <summary>Nothing can be laid either while nothing can be written down.</summary>
    bool Lay(CardGuest guest, long coins)
    {
        try
        {
            if (guest.IsComputer ? Of(guest) < coins : !laid.Lay(Game, guest.Id, coins))
                return false;
        }
        catch (DiskFullException)
        {
            return false;
        }
        guest.Lies += coins;
        return true;
    }

    void Return(CardGuest guest, long coins)
    {
        if (!guest.IsComputer)
            late.Book(() => laid.Return(Game, guest.Id, coins));
        guest.Lies -= coins;
    }

    /// <summary>A chip that he has just laid is on the house: he has it back already, so it is no longer among those that come back when the server ends.</summary>
    public void LayForHim(CardGuest guest, long chip)
    {
        laid.Return(Game, guest.Id, chip);
        guest.OnHouse += chip;
    }

    void Settle(CardRound round)
    {
        var onHouse = round.Shares.Sum(static share => share.Guest.OnHouse);
        RoundShare[] shares =
        [
            .. round.Shares.Select(static share => share.Guest.IsComputer
                ? new RoundShare(share.Guest.Id, 0, share.Gets - share.Staked, share.Gets - share.Staked)
                : new(share.Guest.Id, share.Guest.OnHouse - share.Staked, share.Gets, share.Gets - share.Staked)),
            round.Dealer.IsComputer ? new(round.Dealer.Id, 0, round.DealerWins, 0) : new(round.Dealer.Id, round.DealerWins, 0, 0),
        ];
        foreach (var (guest, staked, _) in round.Shares)
            (guest.Lies, guest.OnHouse) = (guest.Lies - staked, 0);
        round.Dealer.Lies += round.DealerWins;
        laid.Settle(new(Game, shares, new(-onHouse, round.Jackpot, round.Prizes)));
    }
}
