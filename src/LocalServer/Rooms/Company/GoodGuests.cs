using static Vorna.LocalServer.GuestTalk;

namespace Vorna.LocalServer;

/// <summary>
/// The server's own players feel at home in a person's room: now and then one becomes a member, and they notice whom he trusts, what he puts behind the seats and what he
/// plays.
/// </summary>
sealed class GoodGuests(RoomMembers members, RoomVoices voices, GuestTalk talk, ServerOptions options, ServerClock clock)
{
    /// <summary>Of so many looks round, somebody becomes a member after one.</summary>
    const int Looks = 20;

    readonly HashSet<Room> visited = [], listening = [];

    [Hears]
    void Begin(SeesRoom happening)
    {
        if (talk.IsPersons(happening.Guest.Room) && visited.Add(happening.Guest.Room))
            LookRound(happening.Guest.Room);
    }

    void LookRound(Room room) => clock.After(Seconds(8, 12), () =>
    {
        if (!room.IsWatched)
        {
            visited.Remove(room);
            listening.Remove(room);
            return;
        }
        Listen(room);
        if (!options.QuietHouse && Random.Shared.Next(Looks) == 0 && talk.SpeakersIn(room).Where(guest => guest.Role == RoomRole.Visitor).ToArray() is { Length: > 0 } guests)
            BecomeMember(Any(guests));
        LookRound(room);
    });

    /// <summary>One comment is enough, until the music has ended.</summary>
    void Listen(Room room)
    {
        if (!voices.HasMusic(room))
            listening.Remove(room);
        else if (listening.Add(room))
            talk.Comment(room, language => language.Music);
    }

    void BecomeMember(RoomGuest guest)
    {
        if (members.TryTakeIn(guest))
            talk.SayLater(guest, language => language.Joins);
    }

    [Hears]
    void Accept(AskedToBelong happening)
    {
        if (happening.Guest.Person.IsComputer)
            clock.After(Seconds(2, 4), () => BecomeMember(happening.Guest));
    }

    [Hears]
    void Thank(BecameAdmin happening)
    {
        if (happening.Room.Find(happening.Player) is { Person.IsComputer: true } guest)
            talk.SayLater(guest, language => language.Helps);
    }

    [Hears]
    void Look(RoomLooksNew happening) => talk.Comment(happening.Room, language => language.Backgrounds);
}
