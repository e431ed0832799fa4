using System.Numerics;
using Vorna;
using Vorna.Engine;
using static ChatRoom.RoomEnum;

namespace ChatRoom;

/// <summary>Tells over the seats what has happened here and in other rooms: one piece of news after the other. The seats make room for it.</summary>
public sealed class RoomRankGroup : Component
{
    /// <summary>How often it is looked whether there is news.</summary>
    const float Beat = 0.1f;

    const float MakeRoom = 114, MoveTime = 0.3f;

    [Bind] readonly RoomNewsBanner news = null!;

    /// <summary>What makes room.</summary>
    [Bind] readonly Node[] below = [];

    Vector2[]? usual;
    bool areAside;
    (BroadcastQueue Queue, object News)? current;

    protected override void OnCreated() => news.Node.SetActive(false);

    protected override void OnEnabled()
    {
        Hear(EventManager.Inst.JumpChatRoom, OnJumpChatRoom);
        Every(Beat, Beat, ShowNext);
    }

    protected override void OnDisabled()
    {
        CancelScheduled();
        Recycle();
        MoveSeats(isShown: false, atOnce: true);
    }

    void OnJumpChatRoom(bool isPreEnter) => Recycle();

    void ShowNext()
    {
        if (current != null)
            return;
        foreach (var queue in RoomMessageLogic.Inst.LogicData.broadcastQueues)
            if (queue.QueueIdle && RoomNewsItem.Times.TryGetValue(queue.BroadcastType, out var times) && TryShow(queue, times))
                return;
        MoveSeats(isShown: false);
    }

    bool TryShow(BroadcastQueue queue, (float, float) times)
    {
        if (queue.BroadcastType == BroadcastType.RoomBroadcast)
            queue.ClearShowed();
        if (queue.QueuePop() is not { } message)
            return false;
        if (RoomNewsItem.Of(message.obj) is not { } item)
        {
            queue.Remove(message.obj);
            return false;
        }
        current = (queue, message.obj);
        queue.QueueIdle = false;
        MoveSeats(isShown: true);
        news.Node.SetActive(true);
        news.RefreshMessage(item, times, Recycle);
        return true;
    }

    void Recycle()
    {
        if (current is not var (queue, shown))
            return;
        current = null;
        news.Node.SetActive(false);
        queue.Remove(shown);
        queue.QueueIdle = true;
    }

    void MoveSeats(bool isShown, bool atOnce = false)
    {
        if (isShown == areAside && !atOnce)
            return;
        areAside = isShown;
        usual ??= [.. below.Select(static node => node.AnchoredPosition)];
        foreach (var (node, place) in below.Zip(usual))
        {
            var next = isShown ? place with { Y = place.Y - MakeRoom } : place;
            node.KillTweens();
            if (atOnce)
                node.AnchoredPosition = next;
            else
                node.MoveTo(next, MoveTime).With(Eases.OutCubic);
        }
    }
}
