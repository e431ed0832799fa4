using Vorna;

namespace ChatRoom;

public sealed class CRPlazaLogic : SingletonTemplate<CRPlazaLogic>;
