using Xclient;
using Code = Enums.Code;
using Pck = Enums.Pck;

namespace Vorna.LocalServer;

/// <summary>People come into the chat rooms and leave them.</summary>
sealed class RoomEntrance(Rooms rooms, RoomBook book, HouseRooms house, Accounts accounts, Profiles profiles, RoomVoices voices, RoomProgress progress, RoomKinds kinds, RoomFees fees, RoomGivers givers, ServerClock clock)
{
    const int Voice = 1;

    [RoomCommand(Pck.RoomLogin)]
    LogInRes Enter(Connection from, LogInReq request)
    {
        var answer = new LogInRes { reConnect = request.reConnect, preEnter = request.preEnter };
        if (WhyNot(from.PlayerId, request.roomId, request.preEnter) is { } reason)
        {
            // Whoever goes quickly from room to room has to know which one it was.
            (answer.Code, answer.Room) = ((int)reason, new RoomView { Roomid = request.roomId });
            return answer;
        }
        var guest = Enter(from, request.roomId, request.preEnter, request.reConnect);
        (answer.User, answer.Room, answer.Online) = (guest.AsUser(), ViewOf(guest), guest.Room.Count);
        answer.micLists.AddRange(guest.Room.Seated.Select(seated => seated.AsSeated()));
        answer.micLockedLists = [.. guest.Room.LockedSeats];
        return answer;
    }

    [RoomCommand(Pck.RoomGoto)]
    JumpRoomRes GoOn(Connection from, JumpRoomReq request)
    {
        var answer = new JumpRoomRes { preEnter = request.preEnter };
        if (WhyNot(from.PlayerId, request.roomId, request.preEnter) is { } reason)
        {
            answer.Code = (int)reason;
            return answer;
        }
        var guest = Enter(from, request.roomId, request.preEnter);
        (answer.User, answer.Room, answer.Online) = (guest.AsUser(), ViewOf(guest), guest.Room.Count);
        answer.micLists.AddRange(guest.Room.Seated.Select(seated => seated.AsSeated()));
        answer.micLockedLists = [.. guest.Room.LockedSeats];
        return answer;
    }

    /// <summary>Null when he may come in.</summary>
    Code? WhyNot(int player, long id, bool looksIn) =>
        rooms.Find(id) is not { } room ? Code.BarNotFound
        : book.IsBlocked(player, room) ? Code.RoomBacklistBan
        : book.IsSentOut(player, room) ? Code.Kicked
        : room.Count >= kinds.Of(room).People && room.Owner != player && room.Find(player) == null ? Code.RoomMaxed
        : !looksIn && room.Find(player) == null && !rooms.MannersOf(player).Arrivals.Take(clock.Elapsed) ? Code.ServerBusy : null;

    RoomGuest Enter(Connection from, long id, bool looksIn, bool isBack = false) =>
        rooms.Enter(rooms.Find(id)!, profiles.AtTable(accounts.Find(from.PlayerId)!), from, looksIn, isBack);

    /// <summary>While he looked in, the room can have filled up, or barred him.</summary>
    [RoomCommand(Pck.RoomComfirmPreEnter, WhileLookingIn = true)]
    Code Stay(RoomGuest guest, ConfirmPreviewEnterReq request)
    {
        if (guest.LooksIn && WhyNot(guest.Person.Id, guest.Room.Id, looksIn: false) is { } reason)
            return reason;
        rooms.Stay(guest);
        return Code.Succ;
    }

    /// <summary>Who is in no room has left it already. Whoever closed it while his line was broken says so on the next one.</summary>
    [RoomCommand(Pck.RoomLogout)]
    LogOutRes Leave(Connection from, LogOutReq request)
    {
        if (rooms.GuestOf(from.PlayerId) is not { } guest || guest.Connection != null && guest.Connection != from)
            return new LogOutRes();
        rooms.Leave(guest);
        return new LogOutRes { Online = guest.Room.Count };
    }

    RoomView ViewOf(RoomGuest guest)
    {
        var (view, places) = (Describe(guest), givers.PlacesIn(guest.Room));
        (view.Contrib, view.mgRank) = (places.Contrib, givers.PlaceOf(guest.Room));
        view.topRanks.AddRange(places.topRanks);
        return view;
    }

    RoomView Describe(RoomGuest guest) => new()
    {
        Roomid = guest.Room.Id,
        Roomidx = guest.Room.Id,
        Name = guest.Room.Name,
        Level = progress.LevelOf(guest.Room),
        Image = house.AddressOf(guest.Room.Cover),
        micType = guest.Room.Layout,
        Notice = guest.Room.Notice,
        Audio = Voice,
        channelKey = voices.KeyFor(guest),
        allowAllLive = guest.Room.IsForAll,
        showWorldChannel = true,
        Dues = fees.For(guest.Person.Id, guest.Room),
        mgName = guest.Room.ClubName,
        Background = $"{guest.Room.Background}",
    };
}
