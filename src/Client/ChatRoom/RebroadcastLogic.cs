using Vorna;

namespace ChatRoom;

public sealed class RebroadcastLogic : SingletonTemplate<RebroadcastLogic>
{
    public bool CheckWatchGame(long roomId) => false;

    public void Stop(bool flag)
    {
    }

    public void ClearData()
    {
    }
}
