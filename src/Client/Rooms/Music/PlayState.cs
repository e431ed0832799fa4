namespace ChatRoom;

public enum PlayState
{
    None = 0,
    Playing = 1,
    Pause = 2,
    Stop = 3,
}
