using Vorna;

namespace ChatRoom;

public sealed class RoomWaterfallLogic : SingletonTemplate<RoomWaterfallLogic>;
