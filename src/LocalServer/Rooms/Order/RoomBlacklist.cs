using Web;
using Xclient;

namespace Vorna.LocalServer;

/// <summary>Who may not come into a room again, until somebody who runs it changes his mind.</summary>
sealed class RoomBlacklist(Rooms rooms, RoomBook book, RoomMembers members)
{
    const int Success = 1;

    /// <summary>Also for admins who may not change it: they see who was sent out, and have to know who stays away for good.</summary>
    [RoomApi(RoomApiProtocal.BlackList)]
    public RespRoomBlackList List(int player, ReqRoomBlackList request) =>
        new() { ListV2s = (rooms.GuestOf(player) is { IsInCharge: true } guest ? guest.Room : rooms.OwnedBy(player)) is { } room ? [.. RowsOf(room)] : [] };

    [RoomApi(RoomApiProtocal.BlackListEdit)]
    public RespBlackListRem Remove(int player, ReqBlackListRem request)
    {
        if (RunBy(player) is not { } room)
            return new RespBlackListRem();
        foreach (var id in book.BlockedIn(room).Select(static blocked => blocked.Player).Intersect((request.UserIdLists ?? []).Select(static id => (int)id)))
            book.Unblock(id, room);
        return new RespBlackListRem { Succ = Success, ListV2s = [.. RowsOf(room)] };
    }

    [RoomApi(RoomApiProtocal.black_list_add, For = RoomRole.Admin)]
    public RespBlacklistAdd Add(int player, ReqBlacklistAdd request, Room room)
    {
        var answer = new RespBlacklistAdd { UserId = request.UserId, RoomId = request.RoomId };
        var id = (int)request.UserId;
        if (members.PersonOf(id) == null || RunBy(player) != room)
            return answer;
        answer.Succ = !book.RoleOf(player, room).MayManage(book.RoleOf(id, room)) ? (int)RoomRefusal.NotForHim
            : !book.TryBlock(id, room, by: player) ? (int)RoomRefusal.TooMany
            : Success;
        if (answer.Succ == Success)
            SendOut(id, room, by: player);
        return answer;
    }

    /// <summary>Whoever is there when he is barred has to go.</summary>
    void SendOut(int id, Room room, int by)
    {
        if (room.Find(id) is not { } guest)
            return;
        room.Tell(new NotifyRoomUserKick { opUser = new RoomGuest(room, members.PersonOf(by)!).AsTiny(), User = guest.AsTiny() }, by: null);
        rooms.SendOut(guest, by);
    }

    /// <summary>The room in which he is, when he runs it; else his own.</summary>
    Room? RunBy(int player) => rooms.GuestOf(player) is { } guest && guest.May(RoomRights.Blacklist) ? guest.Room : rooms.OwnedBy(player);

    IEnumerable<BlackListMemberV2> RowsOf(Room room)
    {
        foreach (var (player, by, time) in book.BlockedIn(room))
            if (ViewOf(player) is { } blocked)
                yield return new BlackListMemberV2 { User = blocked, OpUser = ViewOf(by), OpTimestamp = time / 1000 };

        RoomMember? ViewOf(int id) => members.PersonOf(id) is { } person ? RoomMembers.ViewOf(person, book.RoleOf(id, room)) : null;
    }
}
