using Xclient;

namespace Vorna.LocalServer;

/// <summary>Great gifts are also told to those who are in no room: they can go where they were given.</summary>
sealed class GiftsInHall(OnlinePlayers online, Rooms rooms, RoomConnections lines)
{
    [Hears]
    void Tell(ToldInAllRooms news)
    {
        if (news.Notice is not NotifySendDiamondGift)
            return;
        foreach (var player in online.Ids.Where(player => rooms.GuestOf(player) == null).ToArray())
            lines.Send(player, RoomCommands.Table.CommandOf(news.Notice.GetType()), news.Notice);
    }
}
