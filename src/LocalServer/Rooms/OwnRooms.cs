using Web;
using Xclient;

namespace Vorna.LocalServer;

/// <summary>Every player can open one room of his own, and furnish it.</summary>
sealed class OwnRooms(Rooms rooms, RoomBook book, RoomLists lists, HouseRooms house, Accounts accounts, Uploads uploads)
{
    const int LongestName = 30;
    const int LongestNotice = 500;

    static readonly string[] covers = ["cover-sunset", "cover-cafe", "cover-garden", "cover-night"];

    enum Part
    {
        Name = 1,
        Image = 2,
        Notice = 3,
        Label = 4,
    }

    [RoomApi("/room/find")]
    public RespFindRoom Find(int player, ReqFindMyRoom request) => new() { Room = rooms.OwnedBy(player) is { } own ? lists.ViewOf(own, player) : null };

    /// <summary>Without a name it gets one after its owner.</summary>
    [RoomApi("/room/create")]
    public RespCreateRoom Open(int player, ReqCreateRoom request)
    {
        var owner = accounts.Find(player)!;
        var name = NameOf(request.Name) is { Length: > 0 } wanted ? wanted : FirstNameOf(owner);
        var cover = house.Find(request.Avatar ?? "") ?? covers[player % covers.Length];
        return new RespCreateRoom { Room = lists.ViewOf(rooms.Open(player, name, cover, owner.Country), player) };
    }

    string FirstNameOf(Player owner) => accounts.LanguageOf(owner.Id) switch
    {
        2 => $"غرفة {owner.Name}",
        3 or 4 => $"Sala de {owner.Name}",
        _ => $"{owner.Name}'s room",
    };

    [RoomApi("/room/setting_up")]
    public RespUpdateRoomSetting Furnish(int player, ReqUpdateRoomSetting request)
    {
        if (rooms.OwnedBy(player) is not { } room || request.UpdateTypes is not { Length: > 0 } parts)
            return new RespUpdateRoomSetting();
        foreach (var part in parts)
            if (!TryFurnish(room, (Part)part, request))
                return new RespUpdateRoomSetting();
        book.Keep(room);
        var notice = new NotifyRoomInfoChange
        {
            roomId = room.Id,
            Image = house.AddressOf(room.Cover),
            Name = room.Name,
            Notice = room.Notice,
        };
        notice.Types.AddRange([RoomInfoType.InfoImage, RoomInfoType.InfoName, RoomInfoType.InfoNotice]);
        room.Tell(notice, by: rooms.GuestOf(player));
        return new RespUpdateRoomSetting { Succ = 1 };
    }

    bool TryFurnish(Room room, Part part, ReqUpdateRoomSetting request)
    {
        switch (part)
        {
            case Part.Name when NameOf(request.Name) is { Length: > 0 } name:
                room.Name = name;
                return true;
            case Part.Image when house.Find(request.Image ?? "") is { } cover:
                room.Cover = cover;
                return true;
            case Part.Notice when NoticeOf(request.Notice) is { } notice:
                room.Notice = notice;
                return true;
            case Part.Label when request.Label >= 1 && request.Label <= house.Labels.Count:
                room.Label = request.Label;
                return true;
            default:
                return false;
        }
    }

    /// <summary>Null when it is too long.</summary>
    static string? NameOf(string? text) => VisibleText.Of(text ?? "") is { Length: <= LongestName } name ? name : null;

    /// <summary>Null when it is too long. It keeps its lines.</summary>
    public static string? NoticeOf(string? text) =>
        text?.Length > LongestNotice ? null : string.Join('\n', (text ?? "").Split('\n').Select(VisibleText.Of)).Trim();

    [RoomApi("/room/dues")]
    public static RespRoomDues TellFee(int player, ReqRoomDues request) => new() { RoomId = request.RoomId };

    /// <summary>Where a picture for the room can be put.</summary>
    [RoomApi("/room/s3_upload_url")]
    public RespS3UploadUrl? TakePicture(int player, ReqS3UploadUrl request) =>
        uploads.PlaceFor(player) is { } place ? new RespS3UploadUrl { UploadUrl = place.presignedUrl, FileKey = place.fileKey } : null;

    /// <summary>Admins may keep order among the seats and choose their layout; that can't be changed.</summary>
    [RoomApi("/room/mic_manage")]
    public static RespRoomMicManage? TellRights(int player, ReqRoomMicManage request) =>
        request.OpType == 0 ? new RespRoomMicManage { RoomId = request.RoomId, MicManage = 1, RoomModeManage = 1 } : null;
}
