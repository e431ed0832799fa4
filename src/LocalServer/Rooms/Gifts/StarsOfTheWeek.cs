namespace Vorna.LocalServer;

/// <summary>
/// Who has given most diamonds in rooms this week, and who was given most, as the ranks tell. Their names come into the chat in a way of their own.
/// </summary>
[Service]
sealed class StarsOfTheWeek(GiftBook book, ServerClock clock)
{
    const int Places = 5;

    /// <summary>The ways in which names can come: with hearts, with coins, and with a crown for the first.</summary>
    public const int Hearts = 1, Coins = 2, Crown = 3;

    static readonly TimeSpan looksAgain = TimeSpan.FromHours(1);

    (TimeSpan Until, Dictionary<int, int> Charming, Dictionary<int, int> Givers) places = (TimeSpan.MinValue, [], []);

    public (int Charm, int Giver) EntranceOf(int player)
    {
        if (clock.Elapsed >= places.Until)
            places = (clock.Elapsed + looksAgain, BestBy(static gift => gift.Receiver, Hearts), BestBy(static gift => gift.Giver, Coins));
        return (places.Charming.GetValueOrDefault(player), places.Givers.GetValueOrDefault(player));
    }

    /// <summary>He has given most, or was given most.</summary>
    public bool IsFirst(int player) => EntranceOf(player) is (Crown, _) or (_, Crown);

    /// <summary>A new place is seen with the next words, once the gift is in the book.</summary>
    [Hears]
    void Look(GaveInRoom happening) => clock.After(TimeSpan.Zero, () =>
    {
        places.Until = TimeSpan.MinValue;
        foreach (var guest in happening.Receivers.Append(happening.Giver))
            guest.Things = guest.Things with { Entrance = EntranceOf(guest.Person.Id) };
    });

    /// <summary>The first has a crown.</summary>
    Dictionary<int, int> BestBy(Func<Given, long> who, int entrance) => GiftBook.Rank(book.Since(clock.Today.Week), who, static gift => gift.Diamonds).Take(Places)
        .Select((star, place) => ((int)star.Who, place == 0 ? Crown : entrance)).ToDictionary();
}
