using Web;

namespace Vorna.LocalServer;

/// <summary>Whether others may know in which room a player is.</summary>
sealed class RoomPrivacy(Database database, Happenings happenings)
{
    [SchemaStep(1, "hidden in rooms")]
    static void CreateTable(Database database) => database.Execute($"CREATE TABLE IF NOT EXISTS hidden_in_rooms (player INTEGER PRIMARY KEY)");

    [RoomApi(RoomApiProtocal.GetPrivate)]
    public RespGetPrivate Tell(int player, ReqGetPrivate request) => new() { UserId = request.UserId, Private = Of((int)request.UserId) };

    /// <summary>His friends have before them where he is.</summary>
    [RoomApi(RoomApiProtocal.SetPrivate)]
    public RespSetPrivate Choose(int player, ReqSetPrivate request)
    {
        if (request.Private == UserRoomPrivate.Off)
            database.Execute($"INSERT OR IGNORE INTO hidden_in_rooms VALUES ({player})");
        else
            database.Execute($"DELETE FROM hidden_in_rooms WHERE player = {player}");
        happenings.Tell(new ChangedProfile(player));
        return new RespSetPrivate { Private = Of(player) };
    }

    public bool Hides(int player) => database.Number($"SELECT count(*) FROM hidden_in_rooms WHERE player = {player}") > 0;

    UserRoomPrivate Of(int player) => Hides(player) ? UserRoomPrivate.Off : UserRoomPrivate.On;
}
