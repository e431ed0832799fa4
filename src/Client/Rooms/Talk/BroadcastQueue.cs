using Vorna;
using static ChatRoom.RoomEnum;

namespace ChatRoom;

/// <summary>
/// Banners of one kind that wait for their turn. Gifts in a row are added to the banner that is there already, whether it waits or is shown; one that has
/// waited too long for its turn is dropped.
/// </summary>
public sealed class BroadcastQueue
{
    public sealed class QueueMsg
    {
        public required object obj;
        public bool shown;
        public bool combo;

        /// <summary>When it was queued, for gifts in a row only.</summary>
        public double showTimestamp;

        internal bool IsOpen => TimeHelper.ServerMilliseconds - showTimestamp <= ComboGift.LongestPause;

        internal bool IsExpired => showTimestamp != 0 && !shown && !IsOpen;
    }

    /// <summary>The newest first.</summary>
    readonly List<QueueMsg> queue = [];

    bool queueIdle = true;

    public BroadcastType BroadcastType { get; init; } = BroadcastType.GiftBroadcast;

    public IReadOnlyList<QueueMsg> Messages => queue;

    /// <summary>Whoever shows these banners is ready for the next one, and there is one.</summary>
    public bool QueueIdle { get => queue.Count > 0 && queueIdle; set => queueIdle = value; }

    public void Enqueue(object obj, bool combo) => queue.Insert(0, new QueueMsg { obj = obj, combo = combo, showTimestamp = combo ? TimeHelper.ServerMilliseconds : 0 });

    /// <summary>The oldest that waits.</summary>
    public QueueMsg? Dequeue()
    {
        RemoveMsgTimeout();
        return Show(queue.FindLast(static message => !message.shown && (message.showTimestamp == 0 || message.combo && message.IsOpen)));
    }

    /// <summary>The oldest, unless it is being shown.</summary>
    public QueueMsg? QueuePop()
    {
        RemoveMsgTimeout();
        return Show(queue.LastOrDefault() is { shown: false } oldest ? oldest : null);
    }

    static QueueMsg? Show(QueueMsg? message)
    {
        message?.shown = true;
        return message;
    }

    public void Remove(object obj)
    {
        if (queue.Find(message => ReferenceEquals(message.obj, obj)) is { } found && (found.showTimestamp == 0 || !found.IsOpen))
            queue.Remove(found);
        RemoveMsgTimeout();
    }

    public void ClearShowed() => queue.RemoveAll(static message => message.shown);

    public void RemoveMsgTimeout() => queue.RemoveAll(static message => message.IsExpired);

    public void Clear()
    {
        queue.Clear();
        queueIdle = true;
    }
}
