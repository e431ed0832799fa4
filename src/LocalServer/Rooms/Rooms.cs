using Vorna.LocalServer.Ludo;
using Xclient;
using Code = Enums.Code;
using Pck = Enums.Pck;

namespace Vorna.LocalServer;

/// <summary>The chat rooms and what happens in them: people come and go, take seats and talk.</summary>
[Service]
sealed class Rooms
{
    const int FirstId = 100_001;
    const int PageSize = 50;
    const int LongestText = 500;
    const int EightSeats = 1;
    const int Voice = 1;
    const int Entered = 0;
    const int Left = 1;

    readonly Dictionary<long, Room> rooms;
    readonly Dictionary<Connection, (Room Room, RoomGuest Guest)> places = [];
    readonly Accounts accounts;
    readonly Profiles profiles;

    public Rooms(Accounts accounts, Profiles profiles, ComputerPlayers computers)
    {
        (this.accounts, this.profiles) = (accounts, profiles);
        rooms = new[]
        {
            new Room(FirstId, "Lagoon Lounge", "Come in, sit down, say hello", 1),
            new Room(FirstId + 1, "Board Talk", "Tips and tales of the board", 2),
            new Room(FirstId + 2, "Music Corner", "Share what you listen to", 3),
            new Room(FirstId + 3, "Night Owls", "For all who can't sleep", 1),
            new Room(FirstId + 4, "Beginners Welcome", "Ask anything", 2),
        }.ToDictionary(room => room.Id);
        foreach (var room in rooms.Values)
            SeatComputers(room, computers);
    }

    static void SeatComputers(Room room, ComputerPlayers computers)
    {
        const int usualLevel = 12;
        var people = new List<TablePlayer> { new(0, "", "", usualLevel, IsComputer: true) };
        for (var seat = 0; seat < 2 + room.Id % 3; seat++)
        {
            people.Add(computers.Invite(people));
            room.Add(new RoomGuest(people[^1], null) { Seat = seat });
        }
    }

    public IReadOnlyCollection<Room> All => rooms.Values;

    // Coming and going

    [RoomCommand(Pck.RoomLogin)]
    public void Enter(Connection from, LogInReq request)
    {
        var answer = new LogInRes { Code = (int)Code.BarNotFound, reConnect = request.reConnect, preEnter = request.preEnter };
        if (Enter(from, request.roomId, request.preEnter) is var (room, guest))
        {
            (answer.Code, answer.User, answer.Room, answer.Online) = ((int)Code.Succ, guest.AsUser(), ViewOf(room), room.Count);
            answer.micLists.AddRange(room.Seated.Select(RoomPeople.AsSeated));
        }
        from.Send(Pck.RoomLogin, answer, request.roomId);
    }

    [RoomCommand(Pck.RoomGoto)]
    public void GoOn(Connection from, JumpRoomReq request)
    {
        var answer = new JumpRoomRes { Code = (int)Code.BarNotFound, preEnter = request.preEnter };
        if (Enter(from, request.roomId, request.preEnter) is var (room, guest))
        {
            (answer.Code, answer.User, answer.Room, answer.Online) = ((int)Code.Succ, guest.AsUser(), ViewOf(room), room.Count);
            answer.micLists.AddRange(room.Seated.Select(RoomPeople.AsSeated));
        }
        from.Send(Pck.RoomGoto, answer, request.roomId);
    }

    (Room Room, RoomGuest Guest)? Enter(Connection from, long id, bool looksIn)
    {
        if (!rooms.TryGetValue(id, out var room) || accounts.Find(from.PlayerId) is not { } player)
            return null;
        if (!Leave(from))
            from.Closed.Register(() => Leave(from));
        // Whoever comes back on a new line has not left on the old one.
        foreach (var (line, place) in places.ToArray())
            if (place.Guest.Person.Id == player.Id)
                Leave(line);
        var guest = new RoomGuest(profiles.AtTable(player), from) { LooksIn = looksIn };
        room.Add(guest);
        places[from] = (room, guest);
        if (!looksIn)
            room.Tell(Pck.RoomNoticeLogin, new NoticeUserLog { Kind = Entered, User = guest.AsUser(), Online = room.Count }, guest);
        return places[from];
    }

    /// <summary>Somebody who looked in has decided to stay.</summary>
    [RoomCommand(Pck.RoomComfirmPreEnter)]
    public void Stay(Connection from, ConfirmPreviewEnterReq request) => InRoom(from, Pck.RoomComfirmPreEnter, (room, guest) =>
    {
        if (guest.LooksIn)
        {
            guest.LooksIn = false;
            room.Tell(Pck.RoomNoticeLogin, new NoticeUserLog { Kind = Entered, User = guest.AsUser(), Online = room.Count }, guest);
        }
        return new ConfirmPreviewEnterRes { Code = (int)Code.Succ };
    }, code => new ConfirmPreviewEnterRes { Code = code });

    [RoomCommand(Pck.RoomLogout)]
    public void LogOut(Connection from, LogOutReq request)
    {
        var room = places.GetValueOrDefault(from).Room;
        Leave(from);
        from.Send(Pck.RoomLogout, new LogOutRes { Code = (int)Code.Succ, Online = room?.Count ?? 0 }, room?.Id ?? 0);
    }

    bool Leave(Connection from)
    {
        if (!places.Remove(from, out var place))
            return false;
        var (room, guest) = place;
        room.Remove(guest);
        if (guest.Seat != Room.NoSeat)
            room.Tell(Pck.RoomNoticeMicDown, new NoticeUserMicDown { micOrder = guest.Seat, User = guest.AsTiny() });
        if (!guest.LooksIn)
            room.Tell(Pck.RoomNoticeLogin, new NoticeUserLog { Kind = Left, User = guest.AsUser(), Online = room.Count });
        return true;
    }

    // Who is there

    [RoomCommand(Pck.RoomRefreshList)]
    public void TellPeople(Connection from, RefreshUserListReq request) => InRoom(from, Pck.RoomRefreshList, (room, _) =>
    {
        var answer = new RefreshUserListRes { Code = (int)Code.Succ, Online = room.Count, LType = request.LType };
        answer.Users.AddRange(PeopleOf(room).Take(PageSize));
        return answer;
    }, code => new RefreshUserListRes { Code = code, LType = request.LType });

    /// <summary>Those who follow the last one that the client knows.</summary>
    [RoomCommand(Pck.RoomLoadList)]
    public void TellMorePeople(Connection from, LoadUserListReq request) => InRoom(from, Pck.RoomLoadList, (room, _) =>
    {
        var answer = new LoadUserListRes { Code = (int)Code.Succ, Online = room.Count, LType = request.LType };
        var people = PeopleOf(room);
        var known = request.Userid == 0 ? 0 : people.FindIndex(user => user.Userid == request.Userid) + 1;
        answer.Users.AddRange(people.Skip(known).Take(PageSize));
        return answer;
    }, code => new LoadUserListRes { Code = code, LType = request.LType });

    [RoomCommand(Pck.ROOMPullStat)]
    public void TellState(Connection from, PullRoomStatReq request) => InRoom(from, Pck.ROOMPullStat, (room, _) =>
    {
        var answer = new PullRoomStatRes { Code = (int)Code.Succ, userList = new RoomUserList { Online = room.Count } };
        answer.userList.Users.AddRange(PeopleOf(room).Take(PageSize));
        answer.micLists.AddRange(room.Seated.Select(RoomPeople.AsSeated));
        return answer;
    }, code => new PullRoomStatRes { Code = code });

    static List<UserModel> PeopleOf(Room room) =>
        [.. room.Guests.Select(RoomPeople.AsUser).OrderByDescending(user => user.Priority).ThenBy(user => user.Userid)];

    // Seats

    [RoomCommand(Pck.RoomMicUp)]
    public void SitDown(Connection from, MicUpReq request) => InRoom(from, Pck.RoomMicUp, (room, guest) =>
    {
        if (guest.Seat != Room.NoSeat)
            return new MicUpRes { Code = (int)Code.MicHased };
        if (!room.IsFree(request.micOrder))
            return new MicUpRes { Code = (int)(request.micOrder is >= 0 and < Room.Seats ? Code.MicHolded : Code.MicInvalidOrder) };
        guest.Seat = request.micOrder;
        room.Tell(Pck.RoomNoticeMicUp, new NoticeUserMicUp { micUser = guest.AsSeated() }, guest);
        return new MicUpRes { Code = (int)Code.Succ, micOrder = guest.Seat };
    }, code => new MicUpRes { Code = code });

    [RoomCommand(Pck.RoomMicDown)]
    public void StandUp(Connection from, MicDownReq request) => InRoom(from, Pck.RoomMicDown, (room, guest) =>
    {
        if (guest.Seat == Room.NoSeat)
            return new MicDownRes { Code = (int)Code.MicAlreadyoff };
        room.Tell(Pck.RoomNoticeMicDown, new NoticeUserMicDown { micOrder = guest.Seat, User = guest.AsTiny() }, guest);
        guest.Seat = Room.NoSeat;
        return new MicDownRes { Code = (int)Code.Succ };
    }, code => new MicDownRes { Code = code });

    [RoomCommand(Pck.RoomMicChangePos)]
    public void ChangeSeat(Connection from, ChangeMicOrderReq request) => InRoom(from, Pck.RoomMicChangePos, (room, guest) =>
    {
        if (guest.Seat == Room.NoSeat || !room.IsFree(request.micOrder))
            return new ChangeMicOrderRes { Code = (int)(guest.Seat == Room.NoSeat ? Code.MicAlreadyoff : Code.MicHolded) };
        var former = guest.Seat;
        guest.Seat = request.micOrder;
        room.Tell(Pck.RoomNoticeMicChangePos, new NoticeChangeMicOrder { oldMicOrder = former, newMicOrder = guest.Seat, User = guest.AsTiny() }, guest);
        return new ChangeMicOrderRes { Code = (int)Code.Succ, oldOrder = former, newOrder = guest.Seat };
    }, code => new ChangeMicOrderRes { Code = code });

    // Talk

    /// <summary>The writer reads his own line in the answer, the others in a notice.</summary>
    [RoomCommand(Pck.RoomSayText)]
    public void Say(Connection from, SayTextReq request) => InRoom(from, Pck.RoomSayText, (room, guest) =>
    {
        var text = request.Text ?? "";
        if (text.Length is 0 or > LongestText)
            return new SayTextRes { Code = (int)Code.ParamErrorFail };
        var named = request.atUsers.Select(user => room.Guests.FirstOrDefault(other => other.Person.Id == user.userId)).OfType<RoomGuest>().ToArray();
        var notice = new NotifySayText { Text = text, User = guest.AsTiny() };
        notice.atUsers.AddRange(named.Select(RoomPeople.AsTiny));
        room.Tell(Pck.RoomNoticeSayText, notice, guest);
        var answer = new SayTextRes { Code = (int)Code.Succ, Text = text };
        answer.atUsers.AddRange(named.Select(other => new AtUser { userId = other.Person.Id, Name = other.Person.Name }));
        return answer;
    }, code => new SayTextRes { Code = code });

    [RoomCommand(Pck.RoomRenewChannelToken)]
    public void RenewVoice(Connection from, RenewChannelKeyReq request) => InRoom(from, Pck.RoomRenewChannelToken,
        (room, _) => new RenewChannelKeyRes { Code = (int)Code.Succ, channelKey = ChannelKeyOf(room) }, code => new RenewChannelKeyRes { Code = code });

    [RoomCommand(Pck.RoomChangeAppStatus)]
    public void ChangeActivity(Connection from, ChangeAppStatusReq request) => InRoom(from, Pck.RoomChangeAppStatus, (room, guest) =>
    {
        room.Tell(Pck.RoomNoticeChangeAppStatus, new NotifyAppStatus { Uid = guest.Person.Id, Active = request.Active }, guest);
        return new ChangeAppStatusRes { Code = (int)Code.Succ };
    }, code => new ChangeAppStatusRes { Code = code });

    // What these rooms don't have

    [RoomCommand(Pck.ROOMWCPullMsg)]
    public void TellWorldTalk(Connection from, PullWorldChannelMsgReq request) => from.Send(Pck.ROOMWCPullMsg, new PullWorldChannelMsgRes());

    [RoomCommand(Pck.RoomHotPlayConfig)]
    public void TellHeat(Connection from, HotPlayConfigReq request) => from.Send(Pck.RoomHotPlayConfig, new HotPlayConfigRes());

    [RoomCommand(Pck.RoomTurntableView)]
    public void TellTurntable(Connection from, TurntableViewReq request) =>
        from.Send(Pck.RoomTurntableView, new TurntableViewRes { Code = (int)Code.Succ });

    /// <summary>Answers somebody who is in a room; everybody else hears that he is not.</summary>
    void InRoom(Connection from, Pck command, Func<Room, RoomGuest, object> act, Func<int, object> refuse)
    {
        if (places.TryGetValue(from, out var place))
            from.Send(command, act(place.Room, place.Guest), place.Room.Id);
        else
            from.Send(command, refuse((int)Code.UserNotInroom));
    }

    static RoomView ViewOf(Room room) => new()
    {
        Roomid = room.Id,
        Roomidx = room.Id,
        Name = room.Name,
        Level = 1,
        micType = EightSeats,
        Notice = room.Notice,
        Audio = Voice,
        channelKey = ChannelKeyOf(room),
        allowAllLive = true,
    };

    static string ChannelKeyOf(Room room) => $"room-{room.Id}";
}
