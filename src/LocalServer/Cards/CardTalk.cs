namespace Vorna.LocalServer.Cards;

/// <summary>What the server's own players say at the card table, in the language of the person who has come.</summary>
[Service]
sealed class CardTalk(ServerOptions options, Accounts accounts, SaidLines said, ServerClock clock)
{
    /// <summary>Coins that are worth a word.</summary>
    const long Much = 20_000;

    const int MostSpeakers = 2;

    static readonly TimeSpan begin = TimeSpan.FromSeconds(9), more = TimeSpan.FromSeconds(3);

    readonly Lazy<Lines> lines = new(() => DataFile.Read<Lines>(options, "Cards/talk.json") ?? new([], [], []));

    int dealer;

    sealed record Lines(Dictionary<string, string[]> WinsBig, Dictionary<string, string[]> Loses, Dictionary<string, string[]> BecomesDealer);

    /// <summary>After a result, when all have seen it.</summary>
    public void Comment(CardTable table, CardRound round)
    {
        var speakers = round.Shares.Where(static share => share.Guest.IsComputer && Math.Abs(share.Gets - share.Staked) >= Much).ToArray();
        Random.Shared.Shuffle(speakers);
        foreach (var (place, share) in speakers.Take(Random.Shared.Next(MostSpeakers + 1)).Index())
            Say(table, share.Guest, share.Gets > share.Staked ? lines.Value.WinsBig : lines.Value.Loses, begin + more * place);
    }

    /// <summary>A new dealer says hello.</summary>
    public void Greet(CardTable table)
    {
        if (table.Dealer is not { } now || now.Id == dealer)
            return;
        dealer = now.Id;
        if (now.IsComputer)
            Say(table, now, lines.Value.BecomesDealer, more);
    }

    void Say(CardTable table, CardGuest guest, Dictionary<string, string[]> choice, TimeSpan later) => clock.After(later, () =>
    {
        if (table.Guests.FirstOrDefault(static other => other is { IsComputer: false, IsHere: true }) is { } person && table.Guests.Contains(guest)
            && said.Seldom(choice.GetValueOrDefault(Languages.CodeOf(accounts.LanguageOf(person.Id))) ?? []) is { } line)
            table.Say(guest, line, 0, clock.Milliseconds);
    });
}
