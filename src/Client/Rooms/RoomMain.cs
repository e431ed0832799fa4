namespace Vorna;

/// <summary>The chat room's screen.</summary>
public sealed class RoomMain : Singleton<RoomMain>;
