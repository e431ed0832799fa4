using GameHall;
using Vorna;

namespace Net.Message.Handle.Hall;

public sealed class MedalHandler : IBaseHandler
{
    [HallMessageBody(Command.MedalReddot, "new medal")]
    void OnMedalReddot(MedalReddotResponse reply) => MedalLogic.Inst.OnMedalReddotRes(reply);
}
