using GameHall;
using Vorna;

namespace Net.Message.Handle.Hall;

/// <summary>Takes the hall's list of goods.</summary>
public sealed class StoreHandler : IBaseHandler
{
    [HallMessageBody(Command.GoodsList, "what is sold")]
    void OnGetGoodList(GoodsListResponse res)
    {
        StoreLogic.Inst.UpdateGoods(res);
        IAPTools.Inst.InitIAP();
    }
}
