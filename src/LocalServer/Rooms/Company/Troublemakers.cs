using static Vorna.LocalServer.GuestTalk;

namespace Vorna.LocalServer;

/// <summary>
/// Now and then one of the server's own players misbehaves in a person's room, unless they are friends: he advertises, or asks and asks for things, until somebody stops
/// him or he has had enough. Most of them take it well.
/// </summary>
sealed class Troublemakers(Rooms rooms, Accounts accounts, Friendships friendships, GuestTalk talk, SaidLines said, Tact tact, RoomChatRules rules, Happenings happenings, ServerOptions options, ServerClock clock)
{
    const int MostLines = 4;

    readonly HashSet<Room> troubled = [];
    readonly HashSet<RoomGuest> stopped = [];

    [Hears]
    void Begin(SeesRoom happening)
    {
        if (!options.QuietHouse && happening.Guest is { IsInCharge: true, Person.IsComputer: false, Room: var room } && talk.IsPersons(room) && troubled.Add(room))
            Wait(room, Seconds(60, 150));
    }

    void Wait(Room room, TimeSpan pause) => clock.After(pause, () =>
    {
        if (!room.Guests.Any(guest => guest.IsInCharge && guest.Connection != null))
        {
            troubled.Remove(room);
            return;
        }
        if (!tact.IsNeededIn(room) && talk.SpeakersIn(room).Where(guest => guest.Role == RoomRole.Visitor && !friendships.AreFriends(room.Owner, guest.Person.Id)).ToArray() is { Length: > 0 } guests && talk.LanguageOf(room) is { } language)
        {
            Bother(Any(guests), Random.Shared.Next(2) == 0 ? language.Advertises : language.Nags, MostLines);
        }
        Wait(room, Seconds(900, 1500));
    });

    void Bother(RoomGuest guest, string[] lines, int left)
    {
        if (left == 0 || !guest.Room.Guests.Contains(guest) || !rules.MaySpeak(guest) || tact.IsNeededIn(guest.Room) || said.NotInTheAir(lines) is not { Length: > 0 } unheard)
            return;
        guest.Say(said.Next(unheard));
        happenings.Tell(new BotheredRoom(guest));
        clock.After(Seconds(3, 7), () => Bother(guest, lines, left - 1));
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
            if (stopped.Remove(guest))
                talk.SayLater(guest, language => language.Sorry);
            return;
        }
        stopped.Add(guest);
        talk.Comment(guest.Room, language => language.Relieved);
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
            talk.Comment(happening.Room, language => language.Relieved);
    }
}
