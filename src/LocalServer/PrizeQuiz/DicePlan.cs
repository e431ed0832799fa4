namespace Vorna.LocalServer.PrizeDice;

/// <summary>Reads the odds of the dice, and tells them to whoever reads their rules.</summary>
[Service]
sealed class DicePlan(ServerOptions options)
{
    readonly Lazy<DiceOdds> odds = new(() => DataFile.Read<DiceOdds>(options, "Dice/odds.json") ?? new());

    public DiceOdds Odds => odds.Value;

    [PageFacts("diceRule.html")]
    object Facts() => new { bet = Odds.Bet, fields = Odds.Fields, most = Odds.Most, back = Odds.Back, winners = DayWinners.Shares.Count, first = DayWinners.Shares[0] };
}
