namespace Vorna;

/// <summary>The connection to the chat rooms.</summary>
public sealed class RoomNet : Singleton<RoomNet>;
