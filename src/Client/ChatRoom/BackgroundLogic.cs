using Vorna;

namespace ChatRoom;

public sealed class BackgroundLogic : SingletonTemplate<BackgroundLogic>;
