using Vorna;

namespace ChatRoom;

public sealed class RoomMicLogic : SingletonTemplate<RoomMicLogic>;
