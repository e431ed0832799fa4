using Vorna;
using Xclient;

namespace ChatRoom;

// Words that fly over the room, and those that others send after them.
public sealed partial class RoomMessageData
{
    const int On = 1;

    public readonly Queue<BarrageInfo> roomBarrageQueue = [];
    public readonly Queue<BarrageInfo> roomFollowBarrageQueue = [];

    static string SeeKey => $"{PPDefine.CHATROOM_SEE_BARRAGE}_{PlayerData.Inst.id}_{RoomLogic.Inst.LogicData.roomId}";

    /// <summary>Whether this player wants to see them in this room.</summary>
    public static bool roomSeeBarrage
    {
        get => PlayerPrefs.GetInt(SeeKey, On) == On;
        set
        {
            PlayerPrefs.SetInt(SeeKey, value ? On : 0);
            EventManager.Inst.SeeBarrageChanged.Invoke(value);
        }
    }

    public void OnBarrage(BarrageInfo barrage) => Fly(roomBarrageQueue, barrage);

    public void OnFollowBarrage(NotifyFollowBarrage follow) => Fly(roomFollowBarrageQueue, new BarrageInfo { Id = follow.Id, Message = follow.Message });

    /// <summary>Nobody sees later what flew while he looked elsewhere.</summary>
    void Fly(Queue<BarrageInfo> queue, BarrageInfo barrage)
    {
        if (View == null || !roomSeeBarrage || barrage.Sender != null && !CheckUserMessage(barrage.Sender.Userid))
            return;
        queue.Enqueue(barrage);
        View.RefreshBarrageView();
    }

    public void ClearBarrageData()
    {
        roomBarrageQueue.Clear();
        roomFollowBarrageQueue.Clear();
    }
}
