namespace ChatRoom;

public enum GiftsEffectType
{
    Gifts = 0,
    RoomCars = 1,
}
