using Vorna;
using Xclient;
using static ChatRoom.RoomEnum;

namespace ChatRoom;

// Who may write, and what the room's watches show.
public sealed partial class RoomMessageData
{
    static TimerAndCounterData Watches => TimerAndCounterLogic.Inst.LogicData;

    public void OnChatLimit(string name, UserRoleEnum role, int level)
    {
        Room.webRoomInfo.Value?.ChatLimitLevel = level;
        Room.webRoomInfo.ForceUpdate();
        Tell(ChatType.RoomMessageMute, new RoomMessageMuteData(name, role, level));
    }

    public void OnTimerStart(NotifyStartTimer start)
    {
        Watches.Show(start.M);
        Tell(start.M.T == TimerType.TimerCountdown ? ChatType.CountdownTimer : ChatType.MeterTimer, start);
    }

    public void OnTimerStop(NotifyStopTimer stop)
    {
        if (Watches.Stop(stop.Uuid) is { } timer)
            Tell(timer.T == TimerType.TimerCountdown ? ChatType.CountdownTimer : ChatType.MeterTimer, stop);
    }

    public void Tell(ChatType type, object content)
    {
        AddRoomMessage(type, content);
        View?.RefreshMessageView();
    }

    /// <summary>What was said in all rooms before the player came.</summary>
    public void SetWorldMessages(IEnumerable<(ChatType Type, object Content)> lines)
    {
        worldMessages.Clear();
        worldMessages.AddRange(lines.Select(line => new RoomMessage(msgId++, line.Type, line.Content)));
        View?.RefreshWorldMessageView();
    }

    public void OnWorldMessage(ChatType type, object content, UserTinyModel user)
    {
        if (!CheckUserMessage(user.Userid))
            return;
        AddWorldMessage(type, content);
        if (user.Userid == PlayerData.Inst.id)
            View?.MessageScrollEnd();
        else
            View?.RefreshWorldMessageView();
    }
}
