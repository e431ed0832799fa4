using GameHall;

namespace Vorna;

public sealed class TopScrollEntranceLogic : SingletonTemplate<TopScrollEntranceLogic>
{
    public void RequestLdActivity(bool force)
    {
    }

    /// <summary>Tells whether the player goes back into a running game (1) or gives it up (0).</summary>
    public void SendMatchReGameOp(long roomId, int isIn, Action<MatchReGameResponse?>? callback)
    {
        HallNet.Inst.SendMsg<MatchReGameRequest, MatchReGameResponse>(GameHall.Command.MatchRegame,
            new MatchReGameRequest { Roomid = roomId, Idx = PlayerData.Inst.id, Op = isIn }, answer => callback?.Invoke(answer));
        EventManager.Inst.ReMatchRes.Invoke(isIn == 1);
        TopScrollEntranceData.Inst.SetHasMatch(false);
    }
}
