namespace ChatRoom;

/// <summary>A bingo is open in the room.</summary>
public sealed record BingoCall(bool IsOnlyMember, string BingoId);
