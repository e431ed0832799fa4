using ChessGame;
using Common;

namespace Vorna.LocalServer.Ludo;

// People who look on. They hear everything but what only the player on turn is told, and can only talk.
public sealed partial class LudoTable
{
    /// <summary>So many can look on at the table itself, and so many of those in rooms are named to the players.</summary>
    const int MostWatchers = 100;

    readonly Dictionary<int, Watcher> watchers = [];

    /// <summary>Those who see the game in chat rooms, as many as there may be. They only look.</summary>
    readonly Dictionary<int, Watcher> onlookers = [];

    /// <summary>Lets somebody look over a player's shoulder. Gives his ticket, or null when there is no place for him.</summary>
    public string? Invite(TablePlayer person, int watched, WatchGameType reason)
    {
        var kind = reason == WatchGameType.ChatRoom ? onlookers : watchers;
        var isFull = kind == watchers && watchers.Count >= MostWatchers && !watchers.ContainsKey(person.Id);
        if (IsOver || isFull || SeatOf(person.Id) != null || SeatOf(watched) is not { Player.HasLeft: false } seat)
            return null;
        return (kind[person.Id] = new Watcher(person, seat, reason)).Ticket;
    }

    /// <summary>Whom somebody watches who wanted to see a player: him, or when he has gone somebody else.</summary>
    public int SeenBy(int wanted) => IsSeated(wanted) ? wanted : seats.FirstOrDefault(static seat => !seat.Player.HasLeft)?.Id ?? wanted;

    public int Watching => watchers.Values.Concat(onlookers.Values).Count(static watcher => watcher.IsHere);

    Watcher? WatcherOf(int playerId) => watchers.GetValueOrDefault(playerId) ?? onlookers.GetValueOrDefault(playerId);

    TableGuest? GuestOf(int playerId) => (TableGuest?)SeatOf(playerId) ?? WatcherOf(playerId);

    /// <summary>Only who is at the table can say or throw something there.</summary>
    TableGuest? SpeakerOf(int playerId) => (TableGuest?)SeatOf(playerId) ?? watchers.GetValueOrDefault(playerId);

    void StartWatching(int playerId, Action<object> send)
    {
        if (WatcherOf(playerId) is not { } watcher)
            return;
        watcher.Send = send;
        send(LoginOf(watcher));
        SendSnapshot(watcher, withColours: true);
        if (watcher.IsInRoom && onlookers.Values.Count(static onlooker => onlooker.IsNamed) >= MostWatchers)
            return;
        watcher.IsNamed = true;
        SendToTable(new GamePlayerEnterResponse { Player = TableMessages.Of(watcher) });
    }

    /// <summary>The ticket stays good, so that a broken line can be renewed.</summary>
    void StopWatching(int playerId, Action<object> send, bool tellHim = false)
    {
        if (WatcherOf(playerId) is not { } watcher || watcher.Send != send)
            return;
        if (!tellHim)
            watcher.Send = null;
        if (watcher.IsNamed)
            SendToTable(new QuitRoomResponse { Roomid = RoomId, Idx = playerId });
        if (watcher.IsInRoom)
            watcher.Send?.Invoke(new QuitRoomResponse { Roomid = RoomId, Idx = playerId });
        (watcher.Send, watcher.IsNamed) = (null, false);
    }

    /// <summary>Each message is written once for all rooms.</summary>
    void SendToRooms(object message)
    {
        if (onlookers.Count == 0)
            return;
        var copy = new Copy(message);
        foreach (var onlooker in onlookers.Values)
            onlooker.Send?.Invoke(copy);
    }

    /// <summary>Strangers in a room learn neither name nor face of somebody who wants to stay unknown.</summary>
    static void Disguise(IEnumerable<ChessGame.PlayerShowInfo> players)
    {
        foreach (var player in players.Where(static player => player.fPlayerInfo.noBroadcasting))
            (player.fPlayerInfo.nikeName, player.fPlayerInfo.faceUrl, player.fPlayerInfo.dynamicHeaderUrl, player.fPlayerInfo.faceId) = ("", "", "", 0);
    }
}
