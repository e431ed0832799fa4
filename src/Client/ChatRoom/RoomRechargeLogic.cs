using Vorna;

namespace ChatRoom;

/// <summary>The offer for players who are short of diamonds in a room. There is none yet.</summary>
public sealed class RoomRechargeLogic : SingletonTemplate<RoomRechargeLogic>
{
    /// <summary>True when it has shown nothing, and the usual way to the store is open.</summary>
    public bool CheckGiftBag() => true;
}
