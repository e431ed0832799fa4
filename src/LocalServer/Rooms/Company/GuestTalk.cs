namespace Vorna.LocalServer;

/// <summary>Who of the server's own players speaks in a room and in which language, and what they say there about what happens.</summary>
[Service]
sealed class GuestTalk(Phrases phrases, SaidLines said, Tact tact, Accounts accounts, RoomChatRules rules, ServerClock clock)
{
    public static T Any<T>(IReadOnlyList<T> list) => list[Random.Shared.Next(list.Count)];

    public static TimeSpan Seconds(double least, double most) => TimeSpan.FromSeconds(least + (most - least) * Random.Shared.NextDouble());

    public bool IsPersons(Room room) => accounts.Find(room.Owner) != null;

    /// <summary>A person's room speaks his language, and each of the house's its own, whoever comes in.</summary>
    public int NumberOf(Room room) => IsPersons(room) ? accounts.LanguageOf(room.Owner) : room.Language;

    public Phrases.Language? LanguageOf(Room room) => phrases.In(NumberOf(room));

    /// <summary>Whoever has blocked one of them would read half of what they talk about, and wait for answers.</summary>
    public bool MaySpeak(RoomGuest guest) => rules.MaySpeak(guest) && !guest.Room.HasBlocked(guest.Person.Id);

    public RoomGuest[] SpeakersIn(Room room) => [.. room.Guests.Where(guest => guest.Person.IsComputer && MaySpeak(guest))];

    /// <summary>One of those who are still there then, whoever it is; nobody when they may not, or when it is no time for it.</summary>
    public void Comment(Room room, Func<Phrases.Language, string[]> lines) => clock.After(Seconds(2, 4), () =>
    {
        if (SpeakersIn(room) is { Length: > 0 } speakers && !tact.IsNeededIn(room) && LanguageOf(room) is { } language)
            Any(speakers).Say(said.Next(lines(language)));
    });

    public void SayLater(RoomGuest guest, Func<Phrases.Language, string[]> lines) => clock.After(Seconds(2, 4), () =>
    {
        if (guest.Room.Guests.Contains(guest) && MaySpeak(guest) && !tact.IsNeededIn(guest.Room) && LanguageOf(guest.Room) is { } language)
            guest.Say(said.Next(lines(language)));
    });
}
