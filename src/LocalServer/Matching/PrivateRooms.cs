using ChessGame;
using GameHall;
using Vorna.LocalServer.Ludo;
using Command = GameHall.Command;
using ErrorCode = GameHall.ErrorCode;
using OperateResult = GameHall.OperateResult;

namespace Vorna.LocalServer;

/// <summary>Somebody at a private table has asked a player to come.</summary>
/// <param name="Table">Who has opened it.</param>
sealed record InvitedToTable(int Host, int Guest, int Table);

/// <summary>Tables for friends: opened by one, found by its number, played without a stake as often as they like.</summary>
sealed class PrivateRooms(PlayerCards cards, OnlinePlayers online, LudoTables tables, RunningGames games, Invitations invitations, MissedInvitations missed, Blocks blocks, Happenings happenings, ServerClock clock)
{
    /// <summary>How often a computer player looks whether the one he has asked is still there, and so long he waits before he begins.</summary>
    static readonly TimeSpan HostLooks = TimeSpan.FromMinutes(1), HostBegins = TimeSpan.FromSeconds(2);

    /// <summary>So long a seat is kept for somebody whose line is broken.</summary>
    static readonly TimeSpan KeepSeat = TimeSpan.FromSeconds(30);

    /// <summary>So long somebody whose line was broken can still look at the result. A new window shows none, and he would never say whether he plays again.</summary>
    static readonly TimeSpan SeesResult = TimeSpan.FromMinutes(2);

    /// <summary>The hall has to be there before a table opens in it.</summary>
    static readonly TimeSpan HallOpens = TimeSpan.FromSeconds(4);

    readonly List<PrivateRoom> rooms = [];

    public void Create(Connection from, GameType type)
    {
        rooms.RemoveAll(room => IsLeft(room) && !IsOfComputer(room));
        Leave(from.PlayerId);
        var room = new PrivateRoom(from.PlayerId, type, clock.Milliseconds);
        rooms.Add(room);
        Describe(room, from.PlayerId);
        Show(room);
    }

    /// <summary>False when the player was in no room. Without its creator a room ends.</summary>
    public bool Leave(int player)
    {
        if (RoomOf(player) is not { } room)
            return false;
        room.Remove(player);
        if (player == room.Creator)
            Close(room);
        else
            Show(room);
        return true;
    }

    [HallCommand(Command.InviteGame)]
    public void Invite(Connection from, MessageInviteGame request)
    {
        var room = RoomOf(from.PlayerId);
        var refusal = room == null ? ErrorCode.JoinGameWrongId
            : room.Has(request.inviteIdx) ? ErrorCode.JoinGameAlreadyIn
            : room.IsFull ? ErrorCode.JoinGameNoSpace
            : invitations.RefusalOf(from.PlayerId, request.inviteIdx);
        if (refusal != ErrorCode.NoneErroe)
        {
            Refuse(from.PlayerId, request.inviteIdx, refusal);
            return;
        }
        var invitation = InvitationTo(room!, request.inviteIdx, from.PlayerId);
        missed.Send(request.inviteIdx, invitation, () => Awaits(request.inviteIdx, room!.Creator));
        from.Send(invitation);
        happenings.Tell(new InvitedToTable(from.PlayerId, request.inviteIdx, room!.Creator));
    }

    MessageInviteGameResponse InvitationTo(PrivateRoom room, int guest, int host) => new()
    {
        inviteIdx = guest,
        Roomid = room.Creator,
        Player = cards.Of(host),
        gameId = RunningGames.BoardGame,
        gameType = room.Type,
    };

    /// <summary>A computer player opens a table and asks somebody to come.</summary>
    public void InviteBy(int computer, int guest, GameType type)
    {
        if (IsInRoom(computer) || IsInRoom(guest))
            return;
        happenings.Tell(new WaitsElsewhere(computer));
        var room = new PrivateRoom(computer, type, clock.Milliseconds);
        rooms.Add(room);
        var invitation = InvitationTo(room, guest, computer);
        invitation.canWait = true;
        online.Send(guest, invitation);
        clock.After(HostLooks, () => WaitFor(guest, room));
    }

    /// <summary>He may be reading something, or playing a game to its end.</summary>
    void WaitFor(int guest, PrivateRoom room)
    {
        if (!rooms.Contains(room))
            return;
        if (online.Has(guest) || !IsLeft(room))
            clock.After(HostLooks, () => WaitFor(guest, room));
        else
            rooms.Remove(room);
    }

    /// <summary>Tells whoever has invited somebody that he doesn't come.</summary>
    public void Refuse(int host, int invited, ErrorCode reason) => online.Send(host, new MessageInviteGameResponse
    {
        Result = OperateResult.Failed,
        Code = reason,
        inviteIdx = invited,
        gameId = RunningGames.BoardGame,
    });

    /// <summary>A computer player takes a seat, when there still is one.</summary>
    public void Seat(int computer, int creator)
    {
        var room = rooms.Find(room => room.Creator == creator);
        if (RefusalOf(computer, room) != ErrorCode.NoneErroe)
            return;
        happenings.Tell(new WaitsElsewhere(computer));
        room!.Add(computer);
        Show(room);
    }

    public bool IsInRoom(int player) => RoomOf(player) != null;

    /// <summary>Whoever still waits there alone can come to another table.</summary>
    public bool IsWithOthers(int player) => RoomOf(player) is { Members.Count: > 1 };

    public bool Awaits(int player, long creator) => RefusalOf(player, rooms.Find(room => room.Creator == creator)) == ErrorCode.NoneErroe;

    [HallCommand(Command.JoinGame, IsPlay = true)]
    public void Join(Connection from, JoinGameRequest request)
    {
        var room = rooms.Find(room => room.Creator == request.prettyId);
        var refusal = RefusalOf(from.PlayerId, room);
        // Nobody could begin with him.
        if (refusal == ErrorCode.NoneErroe && games.IsPlaying(from.PlayerId))
            refusal = ErrorCode.MatchGameFaildInmatch;
        online.Send(from.PlayerId, new JoinGameResponse
        {
            Idx = from.PlayerId,
            Result = refusal == ErrorCode.NoneErroe ? OperateResult.Success : OperateResult.Failed,
            Code = refusal,
        });
        if (room == null || refusal != ErrorCode.NoneErroe)
            return;
        if (!room.Has(from.PlayerId))
            happenings.Tell(new WaitsElsewhere(from.PlayerId));
        room.Add(from.PlayerId);
        Describe(room, from.PlayerId);
        Show(room);
        BeginForComputer(room);
    }

    [HallCommand(Command.MatchGamePrivateStart, IsPlay = true)]
    public void Start(Connection from, PrivateGameStartRequest request)
    {
        if (RoomOf(from.PlayerId) is not { CanStart: true } room || room.Creator != from.PlayerId || IsPlaying(room))
        {
            from.Send(new PrivateGameStartResponse { Result = OperateResult.Failed, Code = ErrorCode.MatchGameFaildPlayerNum, Idx = from.PlayerId });
            return;
        }
        from.Send(Begin(room)
            ? new PrivateGameStartResponse { Idx = from.PlayerId }
            : new PrivateGameStartResponse { Result = OperateResult.Failed, Code = ErrorCode.MatchGameFaild, Idx = from.PlayerId });
    }

    /// <summary>A host whom the server plays taps the button as soon as everybody is there, and again while the table can't be written down.</summary>
    void BeginForComputer(PrivateRoom room)
    {
        if (IsOfComputer(room))
            clock.After(HostBegins, () =>
            {
                if (rooms.Contains(room) && room.CanStart && !IsPlaying(room) && !Begin(room))
                    BeginForComputer(room);
            });
    }

    /// <summary>False when the table can't be written down.</summary>
    bool Begin(PrivateRoom room)
    {
        var players = room.Members.Select(cards.AtTable).OfType<TablePlayer>().ToArray();
        if (tables.Open(new TableRequest((RoomType)room.Type, TableMode.Private, Stake: 0, players) { Number = room.Creator }) == null)
            return false;
        room.Begin();
        foreach (var player in room.Members.Where(games.IsPlaying))
            online.Send(player, games.CallTo(player));
        return true;
    }

    [HallCommand(Command.MatchGamePrivateOutplayer)]
    public void SendOut(Connection from, PrivateGameOutPlayerRequest request)
    {
        var room = RoomOf(from.PlayerId);
        var isAllowed = room?.Creator == from.PlayerId && request.Toidx != from.PlayerId && room.Has(request.Toidx);
        var message = new PrivateGameOutPlayerResponse
        {
            Result = isAllowed ? OperateResult.Success : OperateResult.Failed,
            Code = isAllowed ? ErrorCode.NoneErroe : ErrorCode.OutPlayerFaildWrongId,
            Opidx = from.PlayerId,
            Toidx = request.Toidx,
        };
        from.Send(message);
        if (!isAllowed)
            return;
        online.Send(request.Toidx, message);
        Leave(request.Toidx);
    }

    [HallCommand(Command.MatchGamePrivateBack)]
    public void ComeBack(Connection from, PrivateGameBackRequest request)
    {
        var room = RoomOf(from.PlayerId);
        var isBack = request.isAgree != 0;
        from.Send(new PrivateGameBackResponse
        {
            Result = room == null && isBack ? OperateResult.Failed : OperateResult.Success,
            Idx = from.PlayerId,
            isAgree = request.isAgree,
        });
        // What he has said of the game before can come twice. After this one he is asked anew.
        if (room == null || isBack && games.IsPlaying(from.PlayerId))
            return;
        if (isBack)
        {
            room.Add(from.PlayerId);
            foreach (var computer in room.Members.Where(member => cards.AtTable(member) is { IsComputer: true }))
                room.PlayAgain(computer);
            Describe(room, from.PlayerId);
            Show(room);
            BeginForComputer(room);
        }
        else
            Leave(from.PlayerId);
    }

    ErrorCode RefusalOf(int player, PrivateRoom? room) =>
        room == null || blocks.Has(room.Creator, player) ? ErrorCode.JoinGameWrongId
        : room.Present.Contains(player) ? ErrorCode.JoinGameAlreadyIn
        : IsPlaying(room) ? ErrorCode.JoinGameAlreadyBegun
        : room.IsFull && !room.Has(player) ? ErrorCode.JoinGameNoSpace
        : ErrorCode.NoneErroe;

    PrivateRoom? RoomOf(int player) => rooms.Find(room => room.Has(player));

    bool IsPlaying(PrivateRoom room) => room.Members.Any(player => games.IsPlaying(player));

    bool IsOfComputer(PrivateRoom room) => cards.AtTable(room.Creator) is { IsComputer: true };

    /// <summary>No person is there, and none comes back.</summary>
    bool IsLeft(PrivateRoom room) => !room.KeepsSeat && !IsPlaying(room) && !room.Members.Any(online.Has);

    /// <summary>Tells somebody who comes in, also after a game, whose room this is: on the line that he has now, since he may have asked on one that broke.</summary>
    void Describe(PrivateRoom room, int player) => online.Send(player, new PrivateMatchGameResponse
    {
        Roomid = room.Creator,
        maxPlayerNum = PrivateRoom.Seats,
        gameId = RunningGames.BoardGame,
        gameType = room.Type,
        createTime = room.Created,
        createIdx = room.Creator,
        Idx = player,
    });

    /// <summary>Whoever is not there sees the room when he comes back.</summary>
    void Show(PrivateRoom room)
    {
        foreach (var player in room.Present)
        {
            online.Send(player, new MatchGameInfoResponse { Idx = player, isPrivate = 1, isReadies = [.. room.ReadyFlags], Players = [.. cards.Of(room.Members)] });
        }
    }

    void Close(PrivateRoom room)
    {
        rooms.Remove(room);
        foreach (var player in room.Present)
            online.Send(player, new PrivateGameCancelResponse { Idx = player });
    }

    [Hears]
    void Show(ChangedProfile now)
    {
        if (RoomOf(now.Player) is { } room && room.Present.Contains(now.Player))
            Show(room);
    }

    [Hears]
    void Leave(WaitsElsewhere gone) => Leave(gone.Player);

    [Hears]
    void Miss(WentOffline gone) => Miss(gone.Player);

    /// <summary>Whoever was gone when his game ended may never come back to his room.</summary>
    [Hears]
    void Miss(LeftGame over)
    {
        if (!online.Has(over.Player))
            Miss(over.Player);
    }

    /// <summary>Whoever plays comes back to his room after the game.</summary>
    void Miss(int player)
    {
        if (games.IsPlaying(player) || RoomOf(player) is not { } room)
            return;
        room.Miss(player, clock.Elapsed);
        Show(room);
        clock.After(KeepSeat, () =>
        {
            if (!online.Has(player) && !games.IsPlaying(player) && RoomOf(player)?.HasMissed(player, clock.Elapsed - KeepSeat) == true)
                Leave(player);
        });
    }

    /// <summary>From the hall he has given up the game in which his friends are or were, and their room with it. Where he waits by now he stays.</summary>
    [Hears]
    void Leave(GaveUpGame gone)
    {
        if (RoomOf(gone.Player)?.Present.Contains(gone.Player) == false)
            Leave(gone.Player);
    }

    /// <summary>He plays something else now.</summary>
    [Hears]
    void LetGo(BeganGame game)
    {
        if (games.Find(game.Player) is not { isPrivate: (int)TableMode.Private })
            Leave(game.Player);
    }

    [Hears]
    void Welcome(CameOnline arrival)
    {
        if (IsInRoom(arrival.Player))
            clock.After(HallOpens, () => LeadBack(arrival.Player));
    }

    void LeadBack(int player)
    {
        if (games.IsPlaying(player) || !online.Has(player) || RoomOf(player) is not { } room)
            return;
        if (!room.ComeBack(player))
        {
            var played = room.Games;
            clock.After(SeesResult, () =>
            {
                if (room.Games == played && RoomOf(player) == room && !room.Present.Contains(player))
                    Leave(player);
            });
            return;
        }
        Describe(room, player);
        Show(room);
    }
}
