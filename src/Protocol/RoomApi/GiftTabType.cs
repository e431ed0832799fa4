namespace ChatRoom;

/// <summary>The tabs of the gift panel.</summary>
public enum GiftTabType
{
    Common = 0,
    All = 1,
    Club = 2,
    Royal = 3,
    Blingbox = 4,
}
