namespace ChatRoom;

public static class RoomData
{
    public static bool roomIsMinify => false;

    public static void AddUserPlayerInfo(GameHall.PlayerShowInfo player)
    {
    }
}
