using Vorna;

namespace ChatRoom;

/// <summary>The contest in which gifts heat up a room. There is none yet, so that no gift takes part.</summary>
public sealed class GiftHeatLogic : SingletonTemplate<GiftHeatLogic>
{
    public string Check(long giftId) => "";
}
