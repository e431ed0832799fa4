namespace Vorna.LocalServer;

/// <summary>
/// Now and then one of the server's own players misbehaves in a person's room: he advertises, or says the same thing over and over, until somebody stops him or he
/// has had enough. Most of them take it well.
/// </summary>
sealed class Troublemakers(Rooms rooms, Phrases phrases, Accounts accounts, RoomChatRules rules, ServerClock clock)
{
    const int MostLines = 6;

    readonly HashSet<Room> troubled = [];
    readonly HashSet<RoomGuest> stopped = [];

    static T Any<T>(IReadOnlyList<T> list) => list[Random.Shared.Next(list.Count)];

    static TimeSpan Seconds(double least, double most) => TimeSpan.FromSeconds(least + (most - least) * Random.Shared.NextDouble());

    [Hears]
    void Begin(SeesRoom happening)
    {
        if (happening.Guest is { IsInCharge: true, Person.IsComputer: false, Room: var room } && accounts.Find(room.Owner) != null && troubled.Add(room))
            Wait(room, Seconds(60, 150));
    }

    void Wait(Room room, TimeSpan pause) => clock.After(pause, () =>
    {
        if (!room.Guests.Any(guest => guest.IsInCharge && guest.Connection != null))
        {
            troubled.Remove(room);
            return;
        }
        if (room.Guests.Where(guest => guest.Person.IsComputer && guest.Role == RoomRole.Visitor && rules.MaySpeak(guest)).ToArray() is { Length: > 0 } guests
            && LanguageOf(room) is { } language)
        {
            var nag = Any(language.Nags);
            Bother(Any(guests), Random.Shared.Next(2) == 0 ? () => Any(language.Advertises) : () => nag, MostLines);
        }
        Wait(room, Seconds(180, 420));
    });

    Phrases.Language? LanguageOf(Room room) => phrases.In(accounts.LanguageOf(room.Owner));

    void Bother(RoomGuest guest, Func<string> line, int left)
    {
        if (left == 0 || !guest.Room.Guests.Contains(guest) || !rules.MaySpeak(guest))
            return;
        guest.Say(line());
        clock.After(Seconds(3, 7), () => Bother(guest, line, left - 1));
    }

    /// <summary>Some leave when nobody wants to hear them; the others wait, and are glad to speak again.</summary>
    [Hears]
    void TakeIt(SilencedInRoom happening)
    {
        var (guest, isSilenced) = happening;
        if (!guest.Person.IsComputer)
            return;
        if (!isSilenced)
        {
            if (stopped.Remove(guest) && LanguageOf(guest.Room) is { } language)
                SayLater(guest, language.Sorry);
            return;
        }
        stopped.Add(guest);
        Comment(guest.Room);
        if (guest.Role == RoomRole.Visitor && Random.Shared.Next(3) == 0)
            clock.After(Seconds(20, 60), () =>
            {
                if (guest.IsSilenced)
                    rooms.Leave(guest);
            });
    }

    [Hears]
    void Forget(LeftRoom happening) => stopped.Remove(happening.Guest);

    [Hears]
    void Comment(SentOutOfRoom happening)
    {
        if (accounts.Find(happening.Player) == null)
            Comment(happening.Room);
    }

    void Comment(Room room)
    {
        if (LanguageOf(room) is { } language && room.Guests.Where(guest => guest.Person.IsComputer && rules.MaySpeak(guest)).ToArray() is { Length: > 0 } others)
            SayLater(Any(others), language.Relieved);
    }

    void SayLater(RoomGuest guest, string[] lines) => clock.After(Seconds(2, 4), () =>
    {
        if (guest.Room.Guests.Contains(guest) && rules.MaySpeak(guest))
            guest.Say(Any(lines));
    });
}
