namespace ChatRoom;

/// <summary>What a player has done in rooms, so that nobody teaches it to him any more. Each is kept for him as a switch of this name.</summary>
public static class RoomKey
{
    /// <summary>He has tapped a seat.</summary>
    public const string MIC_UP_INITIATIVE = "mic_up_initiative";

    /// <summary>He has been at the gifts.</summary>
    public const string GIFT_GUIDE = "gift_guide";

    /// <summary>He has been at the line in which he can write.</summary>
    public const string CHAT_INPUT = "chat_input";
}
