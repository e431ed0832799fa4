using Xclient;
using Code = Enums.Code;
using Pck = Enums.Pck;

namespace Vorna.LocalServer;

/// <summary>Who may write in a room.</summary>
enum ChatLimit { Everybody = 0, WhoeverRunsIt = 1, Members = 2, Nobody = 3 }

/// <summary>Whoever runs a room says who may write there; it lasts.</summary>
sealed class RoomChatRules(Database database, ServerClock clock)
{
    [SchemaStep(18, "who may write in rooms")]
    static void CreateTable(Database database) => database.Execute($"CREATE TABLE room_chat_limits (room INTEGER PRIMARY KEY, limit_level INTEGER NOT NULL)");

    public ChatLimit LimitOf(Room room) => (ChatLimit)database.Number($"SELECT limit_level FROM room_chat_limits WHERE room = {room.Id}");

    /// <summary>Why somebody may not write now; null when he may.</summary>
    public Code? Refuse(RoomGuest guest) => LimitOf(guest.Room) switch
    {
        ChatLimit.WhoeverRunsIt when !guest.IsInCharge => Code.ChatOnlyOwnerAndAdmin,
        ChatLimit.Members when guest.Role == RoomRole.Visitor => Code.ChatOnlyMember,
        ChatLimit.Nobody => Code.ChatAllLimit,
        _ => null,
    };

    /// <summary>Counts one more line, picture or throw of his; null when he may send it.</summary>
    public Code? Take(RoomGuest guest) => guest.IsSilenced ? Code.Silenced : Refuse(guest) ?? Hurry(guest);

    public Code? Hurry(RoomGuest guest) => guest.Manners.Lines.Take(clock.Elapsed) ? null : Code.ServerBusy;

    public bool MaySpeak(RoomGuest guest) => !guest.IsSilenced && Refuse(guest) == null;

    [RoomCommand(Pck.RoomChatSetting)]
    Answer<ChatPermissionSettingRes> Change(RoomGuest guest, ChatPermissionSettingReq request)
    {
        if (!guest.IsInCharge)
            return Code.NoRights;
        if (!Enum.IsDefined((ChatLimit)request.Value))
            return Code.ParamErrorFail;
        database.Execute($"INSERT INTO room_chat_limits VALUES ({guest.Room.Id}, {request.Value}) ON CONFLICT (room) DO UPDATE SET limit_level = {request.Value}");
        guest.Tell(new NotifyChatPermissionSetting { userId = guest.Person.Id, nickName = guest.Person.Name, userRole = (int)guest.Role, Value = request.Value });
        return new ChatPermissionSettingRes { Value = request.Value };
    }
}
