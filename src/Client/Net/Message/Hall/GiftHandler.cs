using GameHall;
using Vorna;

namespace Net.Message.Handle.Hall;

/// <summary>Keeps what there is to throw at the table, also for the next start.</summary>
public sealed class GiftHandler : IBaseHandler
{
    [HallMessageBody(Command.PropCost, "things to throw at the table")]
    void OnPropResponse(PropResponse reply)
    {
        if (reply.Result != OperateResult.Success)
            return;
        LDGiftManager.Inst.InitGiftData(reply);
        Utils.WriteToCache(LDGiftManager.CacheFile, Utils.JSerializeObject(reply) ?? "");
    }
}
