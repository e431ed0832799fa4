using Vorna;
using Web;

namespace ChatRoom;

/// <summary>The club of a room: its tasks, its events and its great gifts.</summary>
public sealed class MemberTeamLogic : SingletonLogic<MemberTeamLogic, MemberTeamData>
{
    static RoomLogic Room => RoomLogic.Inst;

    public void RequestMemberGroupInfo() => Room.RequestMemberGroupInfo(reply => LogicData.memberGroupInfo.ForceValue = reply);

    public void RequestMemberRanking() => Room.RequestMemberRanking(reply => LogicData.memberRanking.ForceValue = reply);

    /// <summary>Collects what a task has brought. Whatever comes of it, the tasks are asked for anew.</summary>
    public void RequestRoomTaskAward(int taskType, int stage, Action<RespMgRoomTaskAward>? callback) =>
        RoomLogic.RequestRoomTaskAward(Room.LogicData.roomId, taskType, stage, reply =>
        {
            Room.RequestRoomTask();
            Room.RequestPersonalTask();
            // It counts for his own points, too.
            RequestMemberGroupInfo();
            if (reply == null)
                return;
            if (reply.Succ)
            {
                if (reply.Prop is { } thing)
                    BagLogic.Inst.NewItemAdd(thing.id, (int)thing.Num);
                UIHelper.Toast("collected");
                if (reply.Diamond >= 0)
                    PlayerData.Inst.SetDiamond(reply.Diamond);
            }
            callback?.Invoke(reply);
        });

    /// <summary>The player has seen that he has reached a level.</summary>
    public static void PlayerUpgradeConfirm(int level) => Room.NoticedLevelUp(level, null);

    /// <summary>What is known is of the room that he leaves.</summary>
    public void Clear()
    {
        LogicData.bigGiftsEvents.Value = null;
        LogicData.roomMGEvents.Value = null;
        LogicData.memberGroupInfo.Value = null;
        LogicData.hasNewGift.Value = false;
    }
}

public sealed class MemberTeamData
{
    public readonly BindProperty<RespMemberGroupInfo> memberGroupInfo = new();

    public readonly BindProperty<RespMGMemberRanking> memberRanking = new();

    public readonly BindProperty<List<RoomEventBigGift>> bigGiftsEvents = new();

    /// <summary>A great gift was given, and the player has not looked at it yet.</summary>
    public readonly BindProperty<bool> hasNewGift = new();

    /// <summary>What the player has just done for the club, in its points.</summary>
    public readonly BindProperty<int> contribAdd = new();

    /// <summary>What all do together today.</summary>
    public readonly BindProperty<List<MGRoomTaskProgress>> roomTaskList = new();

    /// <summary>How far the player has come with what the club asks of him today.</summary>
    public readonly BindProperty<List<MGDailyTaskProgress>> taskProgress = new();

    public readonly BindProperty<List<RoomMGEvent>> roomMGEvents = new();

    public readonly BindProperty<RespRoomMGEventDetail> roomMGEventDetail = new();
}
