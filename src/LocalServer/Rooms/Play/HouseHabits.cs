using static Vorna.LocalServer.GuestTalk;

namespace Vorna.LocalServer;

/// <summary>What the house begins in a room every few minutes, as long as a person is there: packs, votes, rounds, lights.</summary>
[Service]
sealed class HouseHabits(ServerOptions options, ServerClock clock)
{
    readonly HashSet<(Room, Action<Room>)> kept = [];

    /// <summary>A habit that the room has already goes on as it is.</summary>
    /// <param name="first">In seconds, from and to, as the pause.</param>
    public void Keep(Room room, (double From, double To) first, (double From, double To) pause, Action<Room> begin)
    {
        if (!options.QuietHouse && kept.Add((room, begin)))
            clock.After(Seconds(first.From, first.To), GoOn);

        void GoOn()
        {
            if (!room.Guests.Any(static guest => guest.Connection != null))
            {
                kept.Remove((room, begin));
                return;
            }
            // Planned first: a time that fails costs only itself.
            clock.After(Seconds(pause.From, pause.To), GoOn);
            begin(room);
        }
    }
}
