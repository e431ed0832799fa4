namespace Vorna.LocalServer;

/// <summary>What the server's own players say in a person's room about what happens there, in its owner's language.</summary>
[Service]
sealed class GuestTalk(Phrases phrases, Accounts accounts, RoomChatRules rules, ServerClock clock)
{
    public static T Any<T>(IReadOnlyList<T> list) => list[Random.Shared.Next(list.Count)];

    public static TimeSpan Seconds(double least, double most) => TimeSpan.FromSeconds(least + (most - least) * Random.Shared.NextDouble());

    public bool IsPersons(Room room) => accounts.Find(room.Owner) != null;

    public Phrases.Language? LanguageOf(Room room) => phrases.In(accounts.LanguageOf(room.Owner));

    public RoomGuest[] SpeakersIn(Room room) => [.. room.Guests.Where(guest => guest.Person.IsComputer && rules.MaySpeak(guest))];

    /// <summary>One of those who are still there then, whoever it is; nobody when they may not.</summary>
    public void Comment(Room room, Func<Phrases.Language, string[]> lines) => clock.After(Seconds(2, 4), () =>
    {
        if (SpeakersIn(room) is { Length: > 0 } speakers && LanguageOf(room) is { } language)
            Any(speakers).Say(Any(lines(language)));
    });

    public void SayLater(RoomGuest guest, Func<Phrases.Language, string[]> lines) => clock.After(Seconds(2, 4), () =>
    {
        if (guest.Room.Guests.Contains(guest) && rules.MaySpeak(guest) && LanguageOf(guest.Room) is { } language)
            guest.Say(Any(lines(language)));
    });
}
