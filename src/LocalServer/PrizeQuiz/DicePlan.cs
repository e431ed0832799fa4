namespace Vorna.LocalServer.PrizeDice;

/// <summary>Reads the odds of the dice, and tells them to whoever reads their rules.</summary>
[Service]
sealed class DicePlan(ServerOptions options)
{
    readonly Lazy<DiceOdds> odds = new(() => DataFile.Read<DiceOdds>(options, "Dice/odds.json") ?? new());

    public DiceOdds Odds => odds.Value;

    [Hears]
    void Tell(PageAsked page)
    {
        if (!page.Address.EndsWith("/diceRule.html", StringComparison.Ordinal))
            return;
        page.Say("bet", Odds.Bet);
        page.Say("fields", Odds.Fields);
        page.Say("most", Odds.Most);
        page.Say("back", Odds.Back);
    }
}
