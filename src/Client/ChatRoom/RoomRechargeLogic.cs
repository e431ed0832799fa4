using Vorna;

namespace ChatRoom;

public sealed class RoomRechargeLogic : SingletonTemplate<RoomRechargeLogic>;
