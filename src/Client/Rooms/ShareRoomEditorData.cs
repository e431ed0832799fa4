using GameHall;

namespace ChatRoom;

/// <summary>To whom the room goes, and where the player found them.</summary>
public sealed record ShareRoomEditorData(FriendType friendType, PlayerShowInfo[] players, ClientRoomView clientRoom);

public enum FriendType { Game = 1, Fackbook = 2, Recen = 3 }
