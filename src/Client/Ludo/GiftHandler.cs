using System.Text.Json;
using GameHall;
using Vorna;
using Vorna.Engine;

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
        // The first time it takes longer than a frame to learn how so large a message is written.
        var file = Utils.CombineCachePath(LDGiftManager.CacheFile);
        Workers.Run(() => Utils.SaveFile(file, JsonSerializer.SerializeToUtf8Bytes(reply, Utils.JsonSerializerOptions)));
    }
}
