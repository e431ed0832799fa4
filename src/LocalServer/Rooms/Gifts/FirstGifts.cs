using Web;

namespace Vorna.LocalServer;

/// <summary>Whether newcomers give gifts in rooms, and still do on their second day.</summary>
sealed class FirstGifts(Database database, Accounts accounts)
{
    [RoomApi(RoomApiProtocal.first_room_gift)]
    public RespFirstRoomGift TellFirst(int player, ReqFirstRoomGift request)
    {
        var given = database.Read($"SELECT gift FROM gift_walls WHERE giver = {player} LIMIT 1", static row => row.GetInt32(0));
        return new RespFirstRoomGift { FirstGift = given.Count > 0, PropId = given.FirstOrDefault() };
    }

    [RoomApi(RoomApiProtocal.next_day_gift)]
    public RespNextDayRoomGift TellNextDay(int player, ReqNextDayRoomGift request)
    {
        var second = GameDay.Of(accounts.Find(player)!.Registered).AddDays(1);
        var (from, to) = (second.Start.ToUnixTimeMilliseconds(), second.Next.Start.ToUnixTimeMilliseconds());
        return new RespNextDayRoomGift
        {
            NextDayAction = database.Number($"SELECT count(*) FROM goods_changes WHERE player = {player} AND reason = {Reason.RoomGift} AND time >= {from} AND time < {to}") > 0,
        };
    }
}
