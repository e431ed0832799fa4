using MiniBetGame;

namespace Vorna.LocalServer.Cards;

/// <summary>Reads the odds of the card party, and tells them to whoever reads its rules.</summary>
[Service]
sealed class CardPlan(ServerOptions options)
{
    readonly Lazy<Dictionary<PokerStyle, Dictionary<string, string>>> hands = new(() => DataFile.Read<Dictionary<PokerStyle, Dictionary<string, string>>>(options, "Cards/hands.json") ?? []);

    /// <summary>The next table plays by them.</summary>
    public CardOdds Odds { get => field ??= DataFile.Read<CardOdds>(options, "Cards/odds.json") ?? new(); set; }

    /// <summary>What the hands are called, in all languages.</summary>
    public IEnumerable<PokerStyleTranslate> Names => hands.Value.Select(static hand => new PokerStyleTranslate
    {
        pokerStyle = hand.Key,
        Languages = [.. Languages.Codes.Select((code, place) => new Common.MultiLanguageConfig { languageId = (Common.LanguageIdPelmar)(place + 1), Content = hand.Value[code] })],
    });

    [PageFacts("hundredPeopleRule.html")]
    object Facts() => new { bet = Odds.Bet, fee = Odds.Fee, rounds = Odds.Rounds, pool = Odds.Jackpot, back = (long)Odds.Back };
}
