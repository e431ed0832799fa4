using Vorna;
using Vorna.Engine;
using static ChatRoom.RoomEnum;

namespace ChatRoom;

/// <summary>Tells what has happened here and in other rooms, one piece of news after the other. It runs over the row of heads, which fade meanwhile but stay where they are, so that nothing moves away under a finger.</summary>
public sealed class RoomRankGroup : Component
{
    /// <summary>How often it is looked whether there is news.</summary>
    const float Beat = 0.1f;

    const float FadeTime = 0.3f;

    /// <summary>What is told next in their row has come by then.</summary>
    const float HeadsPause = 0.2f;

    [Bind] readonly RoomNewsBanner news = null!;
    [Bind] readonly AlphaGroup people = null!;
    [Bind] readonly AlphaGroup givers = null!;

    /// <summary>What the player earns for the club is told in the same row.</summary>
    [Bind] readonly Node points = null!;

    (BroadcastQueue Queue, object News)? current;

    public bool IsRunning => current != null;

    protected override void OnCreated() => news.Node.SetActive(false);

    protected override void OnEnabled()
    {
        Hear(EventManager.Inst.JumpChatRoom, OnJumpChatRoom);
        Every(Beat, Beat, ShowNext);
    }

    protected override void OnDisabled()
    {
        Recycle();
        ShowHeads();
    }

    void OnJumpChatRoom(bool isPreEnter) => Recycle();

    void ShowNext()
    {
        if (IsRunning || points.ActiveSelf)
            return;
        foreach (var queue in RoomMessageLogic.Inst.LogicData.broadcastQueues)
            if (queue.QueueIdle && RoomNewsItem.Times(queue.BroadcastType) is { } times && TryShow(queue, times))
                return;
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
        news.Node.SetActive(true);
        HideHeads();
        news.RefreshMessage(item, times, Recycle);
        return true;
    }

    void Recycle()
    {
        if (current is not var (queue, shown))
            return;
        current = null;
        news.Node.SetActive(false);
        ShowHeads();
        queue.Remove(shown);
        queue.QueueIdle = true;
    }

    /// <summary>What is told in their row lies over no faces.</summary>
    public void HideHeads() => FadeHeads(0);

    /// <summary>They come back once nothing else is told there.</summary>
    public void ShowHeads() => After(HeadsPause, () =>
    {
        if (!IsRunning && !points.ActiveSelf)
            FadeHeads(1);
    });

    void FadeHeads(float alpha)
    {
        foreach (var row in (AlphaGroup[])[people, givers])
            WindowMotion.Fade(row, row.Alpha, alpha, FadeTime);
    }
}
