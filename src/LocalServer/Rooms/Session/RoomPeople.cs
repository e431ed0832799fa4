using Xclient;
using Pck = Enums.Pck;

namespace Vorna.LocalServer;

/// <summary>Tells who is in a room.</summary>
sealed class RoomPeople
{
    const int PageSize = 50;

    [RoomCommand(Pck.RoomRefreshList, WhileLookingIn = true)]
    static RefreshUserListRes TellFirst(RoomGuest guest, RefreshUserListReq request)
    {
        var answer = new RefreshUserListRes { Online = guest.Room.Count, DeckCnt = guest.Room.Guests.Count(other => other.Label > 0), LType = request.LType };
        answer.Users.AddRange(PeopleOf(guest.Room, request.LType).Take(PageSize));
        return answer;
    }

    /// <summary>Those who follow the last one that the client knows, also when he has left meanwhile.</summary>
    [RoomCommand(Pck.RoomLoadList, WhileLookingIn = true)]
    static LoadUserListRes TellMore(RoomGuest guest, LoadUserListReq request)
    {
        var answer = new LoadUserListRes { Online = guest.Room.Count, LType = request.LType };
        answer.Users.AddRange(PeopleOf(guest.Room, request.LType)
            .SkipWhile(user => request.Userid != 0 && (user.Priority > request.Priority || user.Priority == request.Priority && user.Userid <= request.Userid)).Take(PageSize));
        return answer;
    }

    [RoomCommand(Pck.ROOMPullStat, WhileLookingIn = true)]
    static PullRoomStatRes TellState(RoomGuest guest, PullRoomStatReq request)
    {
        var answer = new PullRoomStatRes { userList = new RoomUserList { Online = guest.Room.Count } };
        answer.userList.Users.AddRange(PeopleOf(guest.Room).Take(PageSize));
        answer.micLists.AddRange(guest.Room.Seated.Select(seated => seated.AsSeated()));
        answer.micLockedLists = [.. guest.Room.LockedSeats];
        return answer;
    }

    static List<UserModel> PeopleOf(Room room, UserListType type = UserListType.Default) =>
        [.. room.Guests.Where(guest => type switch { UserListType.Deck => guest.Label > 0, UserListType.Newbie => guest.IsNew, _ => true }).Select(guest => guest.AsUser()).OrderByDescending(user => user.Priority).ThenBy(user => user.Userid)];
}
