using Xclient;

namespace Vorna.LocalServer;

/// <summary>Great gifts are also told to those who are in no room: they can go where they were given.</summary>
sealed class GiftsInHall(OnlinePlayers online, Rooms rooms, RoomBook book, RoomConnections lines)
{
    [Hears]
    void Tell(ToldInAllRooms news)
    {
        if (news.Notice is not NotifySendDiamondGift gift || rooms.Find(gift.Room.Roomid) is not { } room)
            return;
        foreach (var player in online.Ids.Where(player => rooms.GuestOf(player) == null && book.MayEnter(player, room)).ToArray())
            lines.Send(player, RoomCommands.Table.CommandOf(news.Notice.GetType()), news.Notice);
    }
}
