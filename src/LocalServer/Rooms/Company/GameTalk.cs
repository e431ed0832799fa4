using static Vorna.LocalServer.GuestTalk;

namespace Vorna.LocalServer;

/// <summary>What the server's own players say while people play together, from assets/Rooms/games.json: by game, moment and language.</summary>
[Service]
sealed class GameTalk(ServerOptions options, GuestTalk talk, SaidLines said, Tact tact, ServerClock clock)
{
    readonly Lazy<Dictionary<string, Dictionary<string, Dictionary<string, string[]>>>> lines = new(() =>
        DataFile.Read<Dictionary<string, Dictionary<string, Dictionary<string, string[]>>>>(options, "Rooms/games.json") ?? []);

    /// <summary>He says it a moment later, if he is still there and it is a time for jokes.</summary>
    /// <param name="about">The name of whoever, or whatever, the line is about.</param>
    public void Say(RoomGuest guest, string game, string moment, string? about = null) => clock.After(Seconds(1, 3), () =>
    {
        var room = guest.Room;
        if (guest.Person.IsComputer && room.Guests.Contains(guest) && talk.MaySpeak(guest) && !tact.IsNeededIn(room)
            && lines.Value.GetValueOrDefault(game)?.GetValueOrDefault(moment)?.GetValueOrDefault(Languages.CodeOf(talk.NumberOf(room))) is { } choice
            && said.NotInTheAir(choice) is { Length: > 0 } unheard)
            guest.Say(about == null ? said.Next(unheard) : string.Format(null, said.Next(unheard), about));
    });
}
