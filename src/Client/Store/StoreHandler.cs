using GameHall;
using Vorna;

namespace Net.Message.Handle.Hall;

/// <summary>Takes the hall's list of goods, and what it says of subscribed skins.</summary>
public sealed class StoreHandler : IBaseHandler
{
    [HallMessageBody(Command.GoodsList, "what is sold")]
    void OnGetGoodList(GoodsListResponse res)
    {
        StoreLogic.Inst.UpdateGoods(res);
        IAPTools.Inst.InitIAP();
    }

    [HallMessageBody(Command.SubscribeSkin, "the skins that come with a subscription")]
    void ReceiveSubscribeSkinRequest(SubscribeSkinResponse reply)
    {
        var themes = ThemeManager.Inst;
        (themes.m_SubscribeExpireTime, themes.m_CurrentPackExpireTime, themes.m_SubscribeNeedUpdate) = (reply.subscribeExpireTime, reply.currentPackExpireTime, reply.needUpdate);
    }

    /// <summary>The next renewal may be asked for.</summary>
    [HallMessageBody(Command.UpdateSubscribeSkin, "the skins of the next month")]
    void ReceiveUpdateSubscribeSkinRequest(UpdateSubscribeSkinResponse reply) => MainSceneState.IsSending = false;
}
