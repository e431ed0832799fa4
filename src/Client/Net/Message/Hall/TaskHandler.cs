using GameHall;
using Vorna;

namespace Net.Message.Handle.Hall;

/// <summary>What the hall gives the player.</summary>
public sealed class TaskHandler : IBaseHandler
{
    const int Query = 1;

    [HallMessageBody(Command.Share, "thanks for sharing")]
    void OnShareResponse(ShareResponse reply)
    {
    }

    [HallMessageBody(Command.ReceiveFree, "free coins")]
    void OnReceiveFreeGold(ReceiveFreeResponse reply)
    {
        if (reply.Result != OperateResult.Success || reply.Opera != Query)
            UIManager.Inst.CloseUIForms(UIDataMgr.UIFreegold);
        if (reply.Result != OperateResult.Success)
            return;
        if (reply.Opera != Query)
        {
            UIManager.Inst.ShowUIForms(UIDataMgr.UIGetObject, new UIGetObjectData
            {
                items = [.. reply.Rewards.Select(static reward => new GetObjectItem { assetType = LocalAssetType.Coin, num = reward.Count })],
                btnNameOK = "result_collect",
            });
        }
        else if (reply.isReceive && !UIManager.Inst.ExistUI(UIDataMgr.UIFreegold))
        {
            UIManager.Inst.AddLoginPopList(UIDataMgr.UIFreegold, PopIndex.FreeGold, new object[] { reply.leftCount, reply.totalCount, reply.Rewards }, checkRepeat: true,
                canShow: () => PlayerData.Inst.gold < reply.minCoinCondition);
        }
    }
}
