using Vorna;

namespace ChatRoom;

public sealed class RoomMessageLogic : SingletonTemplate<RoomMessageLogic>;
