using System.Globalization;
using GameHall;
using Vorna;
using Vorna.Engine;

namespace Net.Message.Handle.Hall;

/// <summary>What the hall gives the player.</summary>
public sealed class TaskHandler : IBaseHandler
{
    const int Query = 1;
    const int Claim = 2;

    /// <summary>Offered coins are taken at once, so that a player who has lost everything can play on.</summary>
    [HallMessageBody(Command.ReceiveFree, "free coins")]
    void OnReceiveFreeGold(ReceiveFreeResponse reply)
    {
        if (reply.Result != OperateResult.Success)
            return;
        if (reply.Opera != Query)
        {
            UIManager.Inst.ToastByID("free_coins", ToastDelayType.MiddleDelay, reply.Rewards.Sum(reward => reward.Count).ToString("N0", CultureInfo.InvariantCulture));
            HallNet.Inst.SendFlushCurrency();
        }
        else if (reply.isReceive)
        {
            HallNet.Inst.RequestFreeGold(Claim);
        }
    }
}
