using Vorna.LocalServer.Ludo;
using Web;
using Xclient;

namespace Vorna.LocalServer;

/// <summary>
/// The board games that rooms watch together. A room follows one player; when his game is over the next one begins, his own if he plays on, else one that the
/// room would like to see: people before guests of the house, who always play when nobody else does.
/// </summary>
[Service]
sealed class RoomShows(Rooms rooms, LudoTables tables, ComputerPlayers computers, PlayerCards cards, Database database, ServerClock clock)
{
    /// <summary>For so long the clients show the result.</summary>
    static readonly TimeSpan ResultIsRead = TimeSpan.FromSeconds(9.5);

    /// <summary>Whoever has just turned the seats towards the board gets what the room found by itself.</summary>
    static readonly TimeSpan JustBegun = TimeSpan.FromSeconds(3);

    sealed record Show(LudoTable Table, int Player, TimeSpan Begun, bool IsChosen);

    readonly Dictionary<long, Show> shows = [];

    [SchemaStep(50, "what rooms watch")]
    static void CreateTable(Database database) =>
        database.Execute($"CREATE TABLE room_shows (room INTEGER PRIMARY KEY, player INTEGER NOT NULL, choice TEXT NOT NULL, stopped INTEGER NOT NULL)");

    /// <summary>The game that somebody's room shows, if it is this one.</summary>
    public LudoTable? GameFor(int player, long game) =>
        rooms.GuestOf(player) is { Room: { Layout: Room.Watch } room } && shows.GetValueOrDefault(room.Id) is { Table: { IsOver: false } table } && table.RoomId == game ? table : null;

    /// <summary>Neither tables among friends, nor people who don't want to be shown.</summary>
    public static bool MayBeShown(LudoTable table, int player) =>
        !table.IsOver && table.Request is { CanBeWatched: true, Mode: not TableMode.Private } && table.IsSeated(player)
        && table.Request.Players.First(seated => seated.Id == player) is { HidesBroadcasts: false };

    // What is on

    [RoomApi(RoomApiProtocal.get_game_live)]
    public RespGameLive Tell(int player, ReqGameLive request)
    {
        var answer = new RespGameLive { RoomId = request.RoomId };
        if (rooms.GuestOf(player)?.Room is not { Layout: Room.Watch } room || room.Id != request.RoomId)
            return answer;
        if (IsStopped(room))
        {
            answer.Status = 1;
            return answer;
        }
        // After a start of the server nothing is on any more, and the next game begins.
        var show = shows.GetValueOrDefault(room.Id) is { Table.IsOver: false } running ? running : Begin(room, FindNext(room), by: null);
        (answer.GameId, answer.ToId) = (show.Table.RoomId, show.Player);
        return answer;
    }

    [RoomApi(RoomApiProtocal.game_live_cmd, For = RoomRole.Admin)]
    public Answer<RespGameLiveCmd> Lead(int player, ReqGameLiveCmd request)
    {
        if (rooms.GuestOf(player) is not { LooksIn: false } guest || guest.Room.Id != request.RoomId || guest.Room.Layout != Room.Watch)
            return RoomRefusal.NotAllowed;
        var answer = new RespGameLiveCmd { RoomId = request.RoomId, Cmd = request.Cmd };
        switch (request.Cmd)
        {
            case GameLiveCMD.LiveEnd:
                End(guest);
                return answer;
            case GameLiveCMD.LiveBegin when tables.Find(request.GameId) is { } table && request.ToId is > 0 and <= int.MaxValue && MayBeShown(table, (int)request.ToId):
                Begin(guest.Room, (table, (int)request.ToId), guest);
                break;
            case GameLiveCMD.LiveNext when shows.GetValueOrDefault(guest.Room.Id) is { IsChosen: false, Table.IsOver: false } fresh && clock.Elapsed - fresh.Begun < JustBegun:
                break;
            case GameLiveCMD.LiveNext:
                Begin(guest.Room, FindNext(guest.Room), guest);
                break;
            default:
                return RoomRefusal.NotFound;
        }
        var show = shows[guest.Room.Id];
        (answer.GameId, answer.ToId) = (show.Table.RoomId, show.Player);
        return answer;
    }

    /// <param name="by">Null when the room goes on by itself.</param>
    Show Begin(Room room, (LudoTable Table, int Player) game, RoomGuest? by)
    {
        var show = shows[room.Id] = new Show(game.Table, game.Player, clock.Elapsed, by != null);
        if (IsStopped(room))
            Keep(room, ChoiceOf(room), isStopped: false);
        clock.After(TimeSpan.Zero, () =>
        {
            if (shows.GetValueOrDefault(room.Id) != show)
                return;
            if (by != null)
                room.Tell(new NotifyWatchGameCmd { cmd = NotifyWatchGameCmd.Cmd.LiveNew, User = by.AsTiny(), roomId = room.Id }, by);
            room.Tell(new NotifyWatchNextGame { gameId = show.Table.RoomId, toId = show.Player }, by);
        });
        return show;
    }

    void End(RoomGuest by)
    {
        shows.Remove(by.Room.Id);
        Keep(by.Room, ChoiceOf(by.Room), isStopped: true);
        clock.After(TimeSpan.Zero, () => by.Tell(new NotifyWatchGameCmd { cmd = NotifyWatchGameCmd.Cmd.LiveEnd, User = by.AsTiny(), roomId = by.Room.Id }));
    }

    [Hears]
    void GoOn(TableEnded ended)
    {
        foreach (var (room, show) in shows.Where(entry => entry.Value.Table == ended.Table).ToArray())
            clock.After(ResultIsRead, () => GoOn(room, show));
    }

    /// <summary>He has given up, and the others play on without him: the room looks elsewhere.</summary>
    [Hears]
    void GoOn(LeftTable left)
    {
        foreach (var (room, show) in shows.Where(entry => entry.Value is { Table.IsOver: false } show && show.Player == left.Player && show.Table.RoomId == left.Table).ToArray())
            GoOn(room, show);
    }

    /// <summary>Nothing is played for a room in which nobody looks: it begins anew when somebody comes.</summary>
    void GoOn(long id, Show show)
    {
        if (shows.GetValueOrDefault(id) != show)
            return;
        if (rooms.Find(id) is { IsWatched: true, Layout: Room.Watch } room)
            Begin(room, FindNext(room), by: null);
        else
            shows.Remove(id);
    }

    // Which game

    (LudoTable Table, int Player) FindNext(Room room)
    {
        var before = shows.GetValueOrDefault(room.Id);
        if (before != null && tables.GameOf(before.Player) is { } own && own != before.Table && MayBeShown(own, before.Player))
            return (own, before.Player);
        var choice = ChoiceOf(room);
        var found = tables.Running.Where(table => table != before?.Table && choice.Fits(table))
            .Select(table => (Table: table, Player: table.Request.Players.OrderBy(static player => player.IsComputer).FirstOrDefault(player => MayBeShown(table, player.Id))))
            .Where(static game => game.Player != null)
            .OrderBy(static game => game.Player!.IsComputer).ThenByDescending(static game => game.Table.RoomId).FirstOrDefault();
        return found.Player != null ? (found.Table, found.Player.Id) : LetGuestsPlay(choice);
    }

    (LudoTable Table, int Player) LetGuestsPlay(ShowChoice choice)
    {
        var (type, mode, count, stake) = choice.Draw();
        var free = computers.All().Where(player => !player.HidesBroadcasts).OrderBy(player => tables.SeatsComputer(player.Id)).ThenBy(static _ => Random.Shared.Next()).Take(count).ToArray();
        return (tables.Open(new TableRequest(type, mode, stake, free))!, free[0].Id);
    }

    // Who plays

    [RoomApi(RoomApiProtocal.search_game_live)]
    public RespSearchGameLive Find(int player, ReqSearchGameLive request)
    {
        const int unknown = 10_005, notForRooms = 10_036;
        var wanted = request.PrettyId is > 0 and <= int.MaxValue ? (int)request.PrettyId : 0;
        var answer = new RespSearchGameLive { PrettyId = request.PrettyId };
        if (cards.AtTable(wanted) is not { } person)
        {
            answer.Code = unknown;
            return answer;
        }
        var table = tables.GameOf(wanted);
        if (person.HidesBroadcasts || table != null && !MayBeShown(table, wanted))
        {
            answer.Code = notForRooms;
            return answer;
        }
        (answer.UserId, answer.Nickname, answer.Avatar, answer.dynamicHeaderUrl) = (wanted, person.Name, person.FaceUrl, person.MovingFace);
        if (table != null)
            (answer.Live, answer.GameId, answer.GameMode) = (true, table.RoomId, ShowChoice.TypeOf(table));
        return answer;
    }

    // What the room wants to see

    [RoomApi(RoomApiProtocal.game_live_setting)]
    public Answer<RespGameLiveSetting> Choose(int player, ReqGameLiveSetting request)
    {
        const int Save = 1;
        if (rooms.GuestOf(player) is not { LooksIn: false } guest || guest.Room.Id != request.RoomId)
            return RoomRefusal.NotAllowed;
        var choice = ChoiceOf(guest.Room);
        if (request.Opt == Save)
        {
            if (!guest.IsInCharge)
                return RoomRefusal.NotAllowed;
            Keep(guest.Room, choice = choice.With(request.Types, request.Modes, request.Pays), IsStopped(guest.Room));
        }
        return new RespGameLiveSetting { RoomId = request.RoomId, Types = [.. choice.Types], Modes = [.. choice.Modes], Pays = [.. choice.Pays] };
    }

    ShowChoice ChoiceOf(Room room) =>
        database.Read($"SELECT choice FROM room_shows WHERE room = {room.Id}", static row => row.GetString(0)).FirstOrDefault() is { } kept ? ShowChoice.Read(kept) : ShowChoice.All;

    bool IsStopped(Room room) => database.Number($"SELECT stopped FROM room_shows WHERE room = {room.Id}") > 0;

    void Keep(Room room, ShowChoice choice, bool isStopped) => database.Execute($"""
        INSERT INTO room_shows (room, player, choice, stopped) VALUES ({room.Id}, {room.Owner}, {choice.Write()}, {(isStopped ? 1 : 0)})
        ON CONFLICT (room) DO UPDATE SET choice = excluded.choice, stopped = excluded.stopped
        """);
}
