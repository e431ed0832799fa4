using Xclient;
using Pck = Enums.Pck;

namespace Vorna.LocalServer;

/// <summary>Tells who is in a room.</summary>
sealed class RoomPeople
{
    const int PageSize = 50;

    [RoomCommand(Pck.RoomRefreshList, WhileLookingIn = true)]
    static RefreshUserListRes TellFirst(RoomGuest guest, RefreshUserListReq request) => new()
    {
        Online = guest.Room.Count,
        DeckCnt = guest.Room.Guests.Count(other => other.Label > 0),
        LType = request.LType,
        Users = [.. PeopleOf(guest.Room, request.LType).Take(PageSize)],
    };

    /// <summary>Those who follow the last one that the client knows, also when he has left meanwhile.</summary>
    [RoomCommand(Pck.RoomLoadList, WhileLookingIn = true)]
    static LoadUserListRes TellMore(RoomGuest guest, LoadUserListReq request) => new()
    {
        Online = guest.Room.Count,
        LType = request.LType,
        Users = [.. PeopleOf(guest.Room, request.LType)
            .SkipWhile(user => request.Userid != 0 && (user.Priority > request.Priority || user.Priority == request.Priority && user.Userid <= request.Userid)).Take(PageSize)],
    };

    [RoomCommand(Pck.ROOMPullStat, WhileLookingIn = true)]
    static PullRoomStatRes TellState(RoomGuest guest, PullRoomStatReq request) => new()
    {
        userList = new RoomUserList { Online = guest.Room.Count, Users = [.. PeopleOf(guest.Room).Take(PageSize)] },
        micLists = [.. guest.Room.Seated.Select(seated => seated.AsSeated())],
        micLockedLists = [.. guest.Room.LockedSeats],
    };

    static List<UserModel> PeopleOf(Room room, UserListType type = UserListType.Default) =>
        [.. room.Guests.Where(guest => type switch { UserListType.Deck => guest.Label > 0, UserListType.Newbie => guest.IsNew, _ => true }).Select(guest => guest.AsUser()).OrderByDescending(user => user.Priority).ThenBy(user => user.Userid)];
}
