using Enums;
using Vorna;
using Xclient;

namespace ChatRoom;

/// <summary>What the player says in a room.</summary>
public sealed partial class RoomMessageLogic : SingletonLogic<RoomMessageLogic, RoomMessageData>
{
    /// <summary>Seconds between two lines to all rooms.</summary>
    const int WorldPause = 2;

    /// <summary>What was said last, until the room has answered. When the line breaks before that, the player finds it where he wrote it.</summary>
    public string Unanswered { get; private set; } = "";

    long lineId;

    /// <summary>What he has got back. Sent as it is, it is the same line, and whoever has heard it already hears it no second time.</summary>
    (string Text, long LineId) returned;

    public void ForgetUnanswered() => (Unanswered, returned) = ("", default);

    /// <summary>The line has broken: he can send it again.</summary>
    public string TakeBack()
    {
        var lost = (Unanswered, lineId);
        ForgetUnanswered();
        returned = lost;
        return lost.Unanswered;
    }

    long NumberOf(string text) => lineId = text == returned.Text ? returned.LineId : Random.Shared.NextInt64(1, long.MaxValue);

    void Answered(string text)
    {
        if (text == Unanswered)
            ForgetUnanswered();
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
            var request = new SayTextReq { Text = text, lineId = NumberOf(text) };
            request.atUsers.AddRange(atUsers);
            Say<SayTextReq, SayTextRes>(Pck.RoomSayText, request, text, refused);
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
        Say<SendWorldChannelTextReq, SendWorldChannelTextRes>(Pck.ROOMWCSayText, new SendWorldChannelTextReq { Text = text, lineId = NumberOf(text) }, text, refused);
        return true;
    }

    void Say<TRequest, TAnswer>(Pck command, TRequest request, string text, Action? refused) where TRequest : class where TAnswer : class
    {
        (Unanswered, returned) = (text, default);
        RoomNet.Inst.SendMsg<TRequest, TAnswer>(command, request, _ => Answered(text), _ =>
        {
            Answered(text);
            refused?.Invoke();
        });
    }
}
