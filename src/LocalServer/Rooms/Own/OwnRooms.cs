using System.Globalization;
using Web;
using Xclient;

namespace Vorna.LocalServer;

/// <summary>Every player can open one room of his own, and furnish it. Whoever is there sees each change.</summary>
sealed class OwnRooms(Rooms rooms, RoomBook book, RoomLists lists, RoomFees fees, HouseRooms house, Accounts accounts, Uploads uploads, ServerClock clock, ForbiddenWords forbidden)
{
    // Signs as people count them: an emoji is one, whatever it is made of.
    const int LongestName = 24, LongestNotice = 1000, LongestClubName = 4;
    const int MostLettersInSign = 12;

    static readonly TimeSpan ClubNameLasts = TimeSpan.FromDays(30);
    static readonly string[] covers = ["cover-sunset", "cover-cafe", "cover-garden", "cover-night"];

    enum Part
    {
        Name = 1,
        Image = 2,
        Notice = 3,
        Label = 4,
        Fee = 6,
    }

    [RoomApi(RoomApiProtocal.RoomFind)]
    public RespFindRoom Find(int player, ReqFindMyRoom request) => new() { Room = rooms.OwnedBy(player) is { } own ? lists.ViewOf(own, player) : null };

    /// <summary>Without a name it gets one after its owner.</summary>
    [RoomApi(RoomApiProtocal.RoomCreate)]
    public RespCreateRoom Open(int player, ReqCreateRoom request)
    {
        var owner = accounts.Find(player)!;
        var name = NameOf(request.Name, LongestName) is { Length: > 0 } wanted ? wanted : FirstNameOf(owner);
        var cover = house.Find(request.Avatar ?? "") ?? covers[player % covers.Length];
        return new RespCreateRoom { Room = lists.ViewOf(rooms.Open(player, name, cover, owner.Country), player) };
    }

    /// <summary>Signs at their beginning say how they are read: his own name can be written the other way, and longer than the rest.</summary>
    string FirstNameOf(Player owner) => accounts.LanguageOf(owner.Id) switch
    {
        2 => $"\u200Fغرفة {owner.Name}",
        3 or 4 => $"\u200ESala de {owner.Name}",
        _ => $"\u200E{owner.Name}'s room",
    };

    /// <summary>All that is asked for, or nothing.</summary>
    [RoomApi(RoomApiProtocal.RoomSettingUp, For = RoomRole.Owner)]
    public RespUpdateRoomSetting Furnish(int player, ReqUpdateRoomSetting request, Room room)
    {
        if (request.UpdateTypes is not { Length: > 0 } numbers)
            return new RespUpdateRoomSetting();
        var parts = numbers.Select(number => (Part)number).Distinct().ToArray();
        if (!Array.TrueForAll(parts, part => IsAllowed(part, request)))
            return new RespUpdateRoomSetting { Succ = (int)RoomRefusal.NotAllowed };
        var notice = new NotifyRoomInfoChange();
        foreach (var part in parts)
            Furnish(room, part, request, notice);
        book.Keep(room);
        if (notice.Types.Count > 0)
            Tell(room, player, notice);
        return new RespUpdateRoomSetting { Succ = 1 };
    }

    bool IsAllowed(Part part, ReqUpdateRoomSetting request) => part switch
    {
        Part.Name => NameOf(request.Name, LongestName) is { Length: > 0 },
        Part.Image => house.Find(request.Image ?? "") != null,
        Part.Notice => NoticeOf(request.Notice, forbidden) != null,
        Part.Label => request.Label >= 1 && request.Label <= house.Labels.Count,
        Part.Fee => RoomFees.IsAllowed(request.Dues),
        _ => false,
    };

    void Furnish(Room room, Part part, ReqUpdateRoomSetting request, NotifyRoomInfoChange notice)
    {
        switch (part)
        {
            case Part.Name:
                room.Name = NameOf(request.Name, LongestName)!;
                notice.Types.Add(RoomInfoType.InfoName);
                break;
            case Part.Image:
                room.Cover = house.Find(request.Image)!;
                notice.Types.Add(RoomInfoType.InfoImage);
                break;
            case Part.Notice:
                room.Notice = NoticeOf(request.Notice, forbidden)!;
                notice.Types.Add(RoomInfoType.InfoNotice);
                break;
            case Part.Label:
                room.Label = request.Label;
                break;
            case Part.Fee:
                fees.Set(room, request.Dues);
                break;
        }
    }

    void Tell(Room room, int by, NotifyRoomInfoChange notice)
    {
        (notice.roomId, notice.Image, notice.Name, notice.Notice) = (room.Id, house.AddressOf(room.Cover), room.Name, room.Notice);
        notice.MgName = room.ClubName;
        notice.Blacklist = room.AdminRights.HasFlag(RoomRights.Blacklist) ? 1 : 0;
        notice.adminLayout = room.AdminRights.HasFlag(RoomRights.Layout) ? 1 : 0;
        room.Tell(notice, by: rooms.GuestOf(by));
    }

    /// <summary>Null when it is too long, or says what it may not.</summary>
    string? NameOf(string? text, int most) => VisibleText.Of(text ?? "") is var name && IsShort(name, most) && !forbidden.AreIn(name) ? name : null;

    /// <inheritdoc cref="NameOf"/>
    /// <remarks>It keeps its lines.</remarks>
    public static string? NoticeOf(string? text, ForbiddenWords forbidden) =>
        IsShort(text ?? "", LongestNotice) && !forbidden.AreIn(text ?? "") ? string.Join('\n', (text ?? "").Split('\n').Select(VisibleText.Of)).Trim() : null;

    static bool IsShort(string text, int most) => text.Length <= most * MostLettersInSign && new StringInfo(text).LengthInTextElements <= most;

    /// <summary>Where a picture for the room can be put.</summary>
    [RoomApi(RoomApiProtocal.RoomS3UploadUrl)]
    public RespS3UploadUrl? TakePicture(int player, ReqS3UploadUrl request) =>
        uploads.PlaceFor(player) is { } place ? new RespS3UploadUrl { UploadUrl = place.presignedUrl, FileKey = place.fileKey } : null;

    // The club of its members

    /// <summary>A name is kept for a while, so that people know the club by it. One that was chosen later than now came from a wrong clock.</summary>
    public static bool MayNameClub(Room room, DateTimeOffset now) => room.ClubNamed is not { } named || named > now || now - named > ClubNameLasts;

    [RoomApi(RoomApiProtocal.MgNameUpdate, For = RoomRole.Owner)]
    public Answer<RespMgNameUpdate> NameClub(int player, ReqMgNameUpdate request, Room room)
    {
        if (!MayNameClub(room, clock.Now))
            return RoomRefusal.NotForHim;
        if (NameOf(request.Name, LongestClubName) is not { Length: > 0 } name)
            return RoomRefusal.NotAllowed;
        if (rooms.All.Any(other => other != room && other.ClubName.Equals(name, StringComparison.OrdinalIgnoreCase)))
            return RoomRefusal.IsTaken;
        (room.ClubName, room.ClubNamed) = (name, clock.Now);
        book.Keep(room);
        Tell(room, player, new NotifyRoomInfoChange { Types = { RoomInfoType.InfoMgname } });
        return new RespMgNameUpdate { Succ = true, Name = name };
    }

    // What admins may do, and where the room is shown

    [RoomApi(RoomApiProtocal.RoomMicManage)]
    public RespRoomMicManage? ManageRights(int player, ReqRoomMicManage request)
    {
        const int reads = 0;
        if (rooms.Find(request.RoomId) is not { } room)
            return null;
        if (request.OpType != reads && !TryChangeRights(room, player, request))
            return null;
        return new RespRoomMicManage
        {
            RoomId = room.Id,
            MicManage = Switch(RoomRights.Seats),
            BlacklistManage = Switch(RoomRights.Blacklist),
            RoomModeManage = Switch(RoomRights.Layout),
        };

        int Switch(RoomRights right) => room.AdminRights.HasFlag(right) ? 1 : 0;
    }

    bool TryChangeRights(Room room, int player, ReqRoomMicManage request)
    {
        if (room.Owner != player)
            return false;
        var (right, isOn, type) = request.op switch
        {
            ReqRoomMicManage.Op.MicManage => (RoomRights.Seats, request.MicManage == 1, (RoomInfoType?)null),
            ReqRoomMicManage.Op.BlackList => (RoomRights.Blacklist, request.BlacklistManage == 1, RoomInfoType.InfoBlacklist),
            _ => (RoomRights.Layout, request.RoomModeManage == 1, RoomInfoType.InfoLayout),
        };
        room.AdminRights = isOn ? room.AdminRights | right : room.AdminRights & ~right;
        book.Keep(room);
        if (type is { } told)
            Tell(room, player, new NotifyRoomInfoChange { Types = { told } });
        return true;
    }

    [RoomApi(RoomApiProtocal.waterfall_private, For = RoomRole.Owner)]
    public RespWaterfallPrivate? ShowInFeed(int player, ReqWaterfallPrivate request, Room room)
    {
        room.IsInFeed = request.WaterfallOn;
        book.Keep(room);
        return new RespWaterfallPrivate { WaterfallOn = room.IsInFeed };
    }
}
