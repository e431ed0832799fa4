using Web;

namespace Vorna.LocalServer;

/// <summary>Whether newcomers give gifts in rooms, and still do on their second day.</summary>
sealed class FirstGifts(Database database, RoomDeeds deeds, Accounts accounts, ServerClock clock)
{
    [RoomApi("/room/first_room_gift")]
    public RespFirstRoomGift TellFirst(int player, ReqFirstRoomGift request)
    {
        var given = database.Read($"SELECT gift FROM gift_walls WHERE giver = {player} LIMIT 1", static row => row.GetInt32(0));
        return new RespFirstRoomGift { FirstGift = given.Count > 0, PropId = given.FirstOrDefault() };
    }

    [RoomApi("/room/next_day_gift")]
    public RespNextDayRoomGift TellNextDay(int player, ReqNextDayRoomGift request)
    {
        var second = GameDay.Of(accounts.Find(player)!.Registered).AddDays(1);
        return new RespNextDayRoomGift { NextDayAction = second <= clock.Today && (Gave(RoomDeed.Coins) || Gave(RoomDeed.Diamonds)) };

        bool Gave(RoomDeed worth) => deeds.Of(player, worth, second, second) > 0;
    }
}
