using Vorna;

namespace ChatRoom;

public sealed class RoomLogic : SingletonTemplate<RoomLogic>;
