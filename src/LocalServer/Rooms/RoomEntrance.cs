using Xclient;
using Code = Enums.Code;
using Pck = Enums.Pck;

namespace Vorna.LocalServer;

/// <summary>People come into the chat rooms and leave them.</summary>
sealed class RoomEntrance(Rooms rooms, Accounts accounts, Profiles profiles)
{
    const int EightSeats = 1;
    const int Voice = 1;

    [RoomCommand(Pck.RoomLogin)]
    LogInRes Enter(Connection from, LogInReq request)
    {
        var answer = new LogInRes { reConnect = request.reConnect, preEnter = request.preEnter };
        if (Enter(from, request.roomId, request.preEnter) is not { } guest)
        {
            answer.Code = (int)Code.BarNotFound;
            return answer;
        }
        (answer.User, answer.Room, answer.Online) = (guest.AsUser(), ViewOf(guest.Room), guest.Room.Count);
        answer.micLists.AddRange(guest.Room.Seated.Select(seated => seated.AsSeated()));
        return answer;
    }

    [RoomCommand(Pck.RoomGoto)]
    JumpRoomRes GoOn(Connection from, JumpRoomReq request)
    {
        var answer = new JumpRoomRes { preEnter = request.preEnter };
        if (Enter(from, request.roomId, request.preEnter) is not { } guest)
        {
            answer.Code = (int)Code.BarNotFound;
            return answer;
        }
        (answer.User, answer.Room, answer.Online) = (guest.AsUser(), ViewOf(guest.Room), guest.Room.Count);
        answer.micLists.AddRange(guest.Room.Seated.Select(seated => seated.AsSeated()));
        return answer;
    }

    RoomGuest? Enter(Connection from, long id, bool looksIn) =>
        rooms.Find(id) is { } room && accounts.Find(from.PlayerId) is { } player ? rooms.Enter(room, profiles.AtTable(player), from, looksIn) : null;

    /// <summary>Somebody who looked in has decided to stay.</summary>
    [RoomCommand(Pck.RoomComfirmPreEnter)]
    static Code Stay(RoomGuest guest, ConfirmPreviewEnterReq request)
    {
        if (guest.LooksIn)
        {
            guest.LooksIn = false;
            Rooms.TellArrival(guest);
        }
        return Code.Succ;
    }

    /// <summary>Who is in no room has left it already.</summary>
    [RoomCommand(Pck.RoomLogout)]
    LogOutRes Leave(Connection from, LogOutReq request)
    {
        if (rooms.GuestOf(from) is not { } guest)
            return new LogOutRes();
        rooms.Leave(guest);
        return new LogOutRes { Online = guest.Room.Count };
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
        channelKey = room.ChannelKey,
        allowAllLive = true,
    };
}
