using ChessGame;
using Common;

namespace Vorna.LocalServer.Ludo;

// People who look on. They hear everything but what only the player on turn is told, and can only talk.
public sealed partial class LudoTable
{
    const int MostWatchers = 100;

    readonly Dictionary<int, Watcher> watchers = [];

    /// <summary>Lets somebody look over a player's shoulder. Gives his ticket, or null when there is no place for him.</summary>
    public string? Invite(TablePlayer person, int watched, WatchGameType reason)
    {
        var isFull = watchers.Count >= MostWatchers && !watchers.ContainsKey(person.Id);
        if (IsOver || isFull || SeatOf(person.Id) != null || SeatOf(watched) is not { Player.HasLeft: false } seat)
            return null;
        return (watchers[person.Id] = new Watcher(person, seat, reason)).Ticket;
    }

    /// <summary>Whom somebody watches who wanted to see a player: him, or when he has gone somebody else.</summary>
    public int SeenBy(int wanted) => IsSeated(wanted) ? wanted : seats.FirstOrDefault(static seat => !seat.Player.HasLeft)?.Id ?? wanted;

    public int Watching => watchers.Values.Count(static watcher => watcher.IsHere);

    Watcher? WatcherOf(int playerId) => watchers.GetValueOrDefault(playerId);

    TableGuest? GuestOf(int playerId) => (TableGuest?)SeatOf(playerId) ?? WatcherOf(playerId);

    void StartWatching(int playerId, Action<object> send)
    {
        if (WatcherOf(playerId) is not { } watcher)
            return;
        watcher.Send = send;
        send(LoginOf(watcher));
        SendSnapshot(watcher, withColours: true);
        SendAll(new GamePlayerEnterResponse { Player = TableMessages.Of(watcher) });
    }

    /// <summary>The ticket stays good, so that a broken line can be renewed.</summary>
    void StopWatching(int playerId, Action<object> send, bool tellHim = false)
    {
        if (WatcherOf(playerId) is not { } watcher || watcher.Send != send)
            return;
        if (!tellHim)
            watcher.Send = null;
        SendAll(new QuitRoomResponse { Roomid = RoomId, Idx = playerId });
        watcher.Send = null;
    }
}
