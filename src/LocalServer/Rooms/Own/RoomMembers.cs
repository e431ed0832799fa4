using Web;
using Vorna.LocalServer.Ludo;
using Xclient;
using Code = Enums.Code;
using Pck = Enums.Pck;

namespace Vorna.LocalServer;

/// <summary>Somebody may run a room with its owner now.</summary>
sealed record BecameAdmin(Room Room, int Player);

/// <summary>Who belongs to a room, as a member or as an admin, and who follows it.</summary>
sealed class RoomMembers(Rooms rooms, RoomBook book, Accounts accounts, Profiles profiles, ComputerPlayers computers, Purse purse, RoomFees fees, RoomKinds kinds, Contacts contacts, Happenings happenings)
{
    const int PageSize = 20;
    const int MostAtOnce = 50;

    [RoomApi(RoomApiProtocal.RoomFollow)]
    public RespFollowRoom Follow(int player, ReqFollowRoom request)
    {
        const int stop = 1;
        var found = (request.RoomIdxLists ?? []).Take(MostAtOnce).Select(rooms.Find).OfType<Room>().ToArray();
        foreach (var room in found)
            if (request.Type == stop)
                book.Unfollow(player, room);
            else
                book.Follow(player, room);
        return new RespFollowRoom { RoomIdxLists = [.. found.Select(room => room.Id)] };
    }

    [RoomApi(RoomApiProtocal.RoomMembers)]
    public RespRoomMemberList List(int player, ReqRoomMemberList request)
    {
        var page = Math.Max(1, request.Page);
        var answer = new RespRoomMemberList { Page = page };
        if (rooms.Find(request.RoomIdx) is not { } room)
            return answer;
        answer.MaxMember = kinds.Of(room).Members;
        answer.MemberCnt = book.CountMembers(room) + 1;
        if (page == 1 && PersonOf(room.Owner) is { } owner)
            answer.MemberLists.Add(ViewOf(owner, RoomRole.Owner));
        foreach (var (id, role) in book.MembersOf(room, skip: (page - 1) * PageSize, PageSize))
            if (PersonOf(id) is { } member)
                answer.MemberLists.Add(ViewOf(member, role));
        return answer;
    }

    [RoomApi(RoomApiProtocal.RoomMemberSearch)]
    public RespRoomMemberSearch Search(int player, ReqRoomMemberSearch request)
    {
        var answer = new RespRoomMemberSearch { RoomIdx = request.RoomIdx };
        if (rooms.Find(request.RoomIdx) is { } room && book.RoleOf((int)request.MemberUserId, room) is var role and not RoomRole.Visitor
            && PersonOf((int)request.MemberUserId) is { } member)
            answer.Member = ViewOf(member, role);
        return answer;
    }

    /// <summary>Null also for somebody of whom only his number remains.</summary>
    public TablePlayer? PersonOf(int id) => accounts.Find(id) is { Name.Length: > 0 } player ? profiles.AtTable(player) : computers.Find(id);

    public static RoomMember ViewOf(TablePlayer person, RoomRole role) => new()
    {
        UserId = person.Id,
        Name = person.Name,
        Level = person.Level,
        Gender = person.Sex,
        Avatar = person.FaceUrl,
        dynamicHeaderUrl = person.MovingFace,
        SkinId = person.Look.Frame,
        ColorfulNickname = person.Look.Skins.colorfulNickname,
        Role = (int)role,
        PrettyId = person.Id,
        Vip = person.VipLevel,
        Noble = person.RoyalLevel,
    };

    /// <summary>He pays once, however often he leaves and comes back. Who was invited has not been told a price and pays none.</summary>
    [RoomCommand(Pck.RoomJoin)]
    Answer<RoomMemberJoinRes> Join(RoomGuest guest, RoomMemberJoinReq request)
    {
        // The guest may still say what a full disk has taken back.
        if (book.RoleOf(guest.Person.Id, guest.Room) == RoomRole.Visitor)
        {
            if (contacts.IsGuest(guest.Person.Id))
                return Code.TouristNoRights;
            if (book.CountMembers(guest.Room) >= kinds.Of(guest.Room).Members)
                return Code.RoomMemberMaxed;
            var fee = guest.IsInvited && request.opUid != 0 ? 0 : fees.DueNow(guest.Room);
            // The room has forgotten the invitation: he was away too long.
            if (fee > 0 && request.opUid != 0)
                return Code.StateDisagrees;
            if (fee > 0 && purse.Take(guest.Person.Id, RoomFees.KeyOf(guest.Room), Reason.RoomMembership, Amount.Diamonds(fee)) == Payment.TooLittle)
                return Code.TradeDiamondLess;
            fees.Tell(guest);
            TakeIn(guest);
        }
        return new RoomMemberJoinRes { Diamond = purse.BalanceOf(guest.Person.Id).Diamonds, memberLevel = guest.ClubLevel };
    }

    void TakeIn(RoomGuest guest)
    {
        SetRole(guest.Person.Id, guest.Room, RoomRole.Member);
        happenings.Tell(new JoinedRoom(guest.Room, guest.Person.Id));
        guest.Tell(new NotifyRoomMemberJoin { User = guest.AsTiny() });
    }

    /// <summary>For the server's own players, who have no diamonds.</summary>
    public bool TryTakeIn(RoomGuest guest)
    {
        if (guest.Role != RoomRole.Visitor || !guest.Room.Guests.Contains(guest) || book.CountMembers(guest.Room) >= kinds.Of(guest.Room).Members)
            return false;
        TakeIn(guest);
        return true;
    }

    [RoomCommand(Pck.RoomUnjoin)]
    Answer<RoomMemberUnJoinRes> StopBeingMember(RoomGuest guest, RoomMemberUnJoinReq request)
    {
        if (book.RoleOf(guest.Person.Id, guest.Room) is RoomRole.Owner or RoomRole.Visitor)
            return Code.NoRights;
        PartWith(guest.Person.Id, guest.Room);
        if (request.unFollowed)
            book.Unfollow(guest.Person.Id, guest.Room);
        guest.Tell(new NotifyRoomMemberUnJoin { User = guest.AsTiny() });
        return new RoomMemberUnJoinRes { unFollowed = request.unFollowed };
    }

    // Admins

    [RoomCommand(Pck.RoomMemberUp)]
    Answer<RoomMemberUpRes> MakeAdmin(RoomGuest guest, RoomMemberUpReq request)
    {
        var id = (int)request.userId;
        if (guest.Role != RoomRole.Owner || id == guest.Person.Id)
            return Code.NoRights;
        if (book.RoleOf(id, guest.Room) == RoomRole.Visitor || PersonOf(id) is not { } person)
            return Code.RoomMemNotExit;
        var most = kinds.Of(guest.Room).Admins;
        if (book.MembersOf(guest.Room, skip: 0, most).Count(member => member.Role == RoomRole.Admin) == most)
            return Code.RoomAdminMaxed;
        SetRole(id, guest.Room, RoomRole.Admin);
        var user = new RoomGuest(guest.Room, person) { Role = RoomRole.Admin }.AsTiny();
        guest.Tell(new NotifyRoomMemberUp { User = user });
        happenings.Tell(new BecameAdmin(guest.Room, id));
        return new RoomMemberUpRes { userId = id, User = user };
    }

    [RoomCommand(Pck.RoomManagerDown)]
    Answer<RoomManagerDownRes> MakeMember(RoomGuest guest, RoomManagerDownReq request)
    {
        if (guest.Role != RoomRole.Owner || book.RoleOf((int)request.userId, guest.Room) != RoomRole.Admin)
            return Code.NoRights;
        SetRole((int)request.userId, guest.Room, RoomRole.Member);
        guest.Tell(new NotifyRoomManagerDown { userId = request.userId });
        return new RoomManagerDownRes { userId = request.userId };
    }

    [RoomCommand(Pck.RoomManagerRemove)]
    Answer<RoomManagerRemoveRes> RemoveAdmin(RoomGuest guest, RoomManagerRemoveReq request)
    {
        if (!TryRemove(guest, (int)request.userId))
            return Code.NoRights;
        guest.Tell(new NotifyRoomManagerRemove { userId = request.userId });
        return new RoomManagerRemoveRes { userId = request.userId };
    }

    [RoomCommand(Pck.RoomMemberRemove)]
    Answer<RoomMemberRemoveRes> RemoveMember(RoomGuest guest, RoomMemberRemoveReq request)
    {
        if (!TryRemove(guest, (int)request.userId))
            return Code.NoRights;
        guest.Tell(new NotifyRoomMemberRemove { userId = request.userId });
        return new RoomMemberRemoveRes { userId = request.userId };
    }

    bool TryRemove(RoomGuest guest, int id)
    {
        var role = book.RoleOf(id, guest.Room);
        if (role == RoomRole.Visitor || !guest.MayManage(role))
            return false;
        PartWith(id, guest.Room);
        return true;
    }

    /// <summary>Whoever belongs to a room follows it, and goes on with that.</summary>
    public void PartWith(int member, Room room)
    {
        SetRole(member, room, RoomRole.Visitor);
        book.Follow(member, room);
    }

    void SetRole(int player, Room room, RoomRole role)
    {
        book.SetRole(player, room, role);
        if (rooms.GuestOf(player) is { } guest && guest.Room == room)
            guest.Role = role;
    }
}
