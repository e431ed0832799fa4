namespace ChatRoom;

/// <summary>The order of the list with all gifts.</summary>
public enum GiftOrderType
{
    Default = 0,
    Ascending = 1,
    Descending = 2,
}

/// <summary>To whom the gift panel gives.</summary>
public enum SendGiftType
{
    Default = 0,

    /// <summary>To a player of the game that the room watches.</summary>
    Rebroadcast = 1,
}
