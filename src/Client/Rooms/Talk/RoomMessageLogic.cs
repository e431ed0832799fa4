using Enums;
using Vorna;
using Vorna.Engine;
using Xclient;

namespace ChatRoom;

/// <summary>What the player says in a room.</summary>
public sealed partial class RoomMessageLogic : SingletonLogic<RoomMessageLogic, RoomMessageData>
{
    /// <summary>Seconds between two lines to all rooms.</summary>
    const int WorldPause = 2;

    /// <summary>What he has said, until the room has answered.</summary>
    readonly List<(long LineId, Action Send, Action? Refused, double Time)> unanswered = [];

    public void ForgetUnanswered() => unanswered.Clear();

    /// <summary>He is back in the room: what he has said without a line is said now, and what a broken one has taken once more, and whoever has heard it hears it no second time. What is too old stands where he wrote it.</summary>
    public void SayAgain()
    {
        foreach (var line in unanswered.ToArray())
        {
            if (Clock.RealTime - line.Time < GameNet.TalkLasts)
            {
                line.Send();
                continue;
            }
            unanswered.Remove(line);
            line.Refused?.Invoke();
        }
    }

    /// <summary>Says it in the channel that is open. Whoever names somebody speaks to the room.</summary>
    /// <param name="refused">Told when it was not said; he has read why.</param>
    /// <returns>False when he has to wait a moment before he says it.</returns>
    public bool RequestChatText(string text, IReadOnlyCollection<AtUser> atUsers, Action? refused = null)
    {
        if (LogicData.messageTabIndex == RoomMessageData.WorldTab && atUsers.Count > 0)
        {
            LogicData.messageTabIndex = RoomMessageData.RoomTab;
            EventManager.Invoke(EventEnum.SendMessageArea, RoomMessageData.RoomTab);
        }
        if (LogicData.messageTabIndex == RoomMessageData.WorldTab)
            return SayToAllRooms(text, refused);
        if (text.Length > 0 || atUsers.Count > 0)
        {
            var request = new SayTextReq { Text = text, lineId = NewLine(), atUsers = [.. atUsers] };
            Say<SayTextReq, SayTextRes>(Pck.RoomSayText, request, request.lineId, refused);
            RoomLogic.Inst.LogicData.roomSellingPoints.Value?.Text();
        }
        return true;
    }

    bool SayToAllRooms(string text, Action? refused)
    {
        if (text.Length == 0)
            return true;
        if (!TimerUtil.CD("WorldMsgCD", WorldPause))
        {
            UIManager.Inst.ToastByID("cr_world_pause", ToastDelayType.ShortDelay, WorldPause);
            return false;
        }
        var request = new SendWorldChannelTextReq { Text = text, lineId = NewLine() };
        Say<SendWorldChannelTextReq, SendWorldChannelTextRes>(Pck.ROOMWCSayText, request, request.lineId, refused);
        return true;
    }

    static long NewLine() => Random.Shared.NextInt64(1, long.MaxValue);

    void Say<TRequest, TAnswer>(Pck command, TRequest request, long lineId, Action? refused) where TRequest : class where TAnswer : class
    {
        unanswered.Add((lineId, Send, refused, Clock.RealTime));
        if (RoomLogic.Inst.LogicData.roomLogined.Value)
            Send();

        void Send() => RoomNet.Inst.SendMsg<TRequest, TAnswer>(command, request, _ => Forget(), _ =>
        {
            Forget();
            refused?.Invoke();
        });

        void Forget() => unanswered.RemoveAll(line => line.LineId == lineId);
    }
}
