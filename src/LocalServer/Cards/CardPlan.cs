namespace Vorna.LocalServer.Cards;

/// <summary>Reads the odds of the card party, and tells them to whoever reads its rules.</summary>
[Service]
sealed class CardPlan(ServerOptions options)
{
    readonly Lazy<CardOdds> odds = new(() => StoreFile.Read<CardOdds>(options, "odds.json", "Cards") ?? new());

    public CardOdds Odds => odds.Value;

    [Hears]
    void Tell(PageAsked page)
    {
        if (!page.Address.EndsWith("/hundredPeopleRule.html", StringComparison.Ordinal))
            return;
        page.Say("bet", Odds.Bet);
        page.Say("fee", Odds.Fee);
        page.Say("rounds", Odds.Rounds);
        page.Say("pool", Odds.Jackpot);
        page.Say("back", (long)Odds.Back);
    }
}
