using Enums;
using Vorna;
using Xclient;

namespace ChatRoom;

// Things whose use the room sees.
public sealed partial class RoomMessageLogic
{
    public static void UseBagItem(long goodsId, int num, int goodsType, Action? ended = null) =>
        RoomNet.Inst.SendMsg<BackpackGoodsUseReq, BackpackGoodsUseRes>(Pck.RoomBackpackGoodsUse, new BackpackGoodsUseReq { goodsType = goodsType, goodsId = goodsId, Num = num },
            null, ended: ended);
}
