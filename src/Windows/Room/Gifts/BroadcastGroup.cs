using System.Numerics;
using Vorna;
using Vorna.Engine;
using static ChatRoom.RoomEnum;

namespace ChatRoom;

/// <summary>Shows who gives what in the room: two banners at most, the others wait.</summary>
public sealed class BroadcastGroup : Component
{
    const int Rows = 2;
    const float RowStep = 132;

    /// <summary>How often it is looked whether somebody waits.</summary>
    const float Beat = 0.05f;

    [Bind] readonly Node banner = null!;
    [Bind] readonly GiftFlyToMicManager flights = null!;

    readonly List<RoomMessageGiftBroadcastItem> shown = [], resting = [];

    /// <summary>Where a seat is on the screen.</summary>
    public Func<int, Vector2?> SeatOf { get; set; } = static _ => null;

    static RoomMessageData Talk => RoomMessageLogic.Inst.LogicData;

    protected override void OnCreated() => banner.SetActive(false);

    protected override void OnEnabled()
    {
        EventManager.Inst.JumpChatRoom += OnJumpChatRoom;
        Every(Beat, Beat, ShowNext);
    }

    protected override void OnDisabled()
    {
        EventManager.Inst.JumpChatRoom -= OnJumpChatRoom;
        CancelScheduled();
        RecycleAllItem();
    }

    /// <summary>Panels push the banners up.</summary>
    public void SetBroadcastLayout(bool top, float y) => Node.AnchoredPosition = Node.AnchoredPosition with { Y = top ? 0 : y };

    void OnJumpChatRoom(bool isPreEnter) => RecycleAllItem();

    public void RecycleAllItem()
    {
        foreach (var item in shown.ToArray())
            Recycle(item);
    }

    void ShowNext()
    {
        if (shown.Count >= Rows || Talk.broadcastQueues.ElementAtOrDefault((int)BroadcastType.GiftBroadcast) is not { } queue || queue.Dequeue() is not { } message)
            return;
        var item = resting.LastOrDefault() ?? banner.Copy(Node).GetComponent<RoomMessageGiftBroadcastItem>()!;
        resting.Remove(item);
        var row = Enumerable.Range(0, Rows).First(row => !shown.Exists(other => other.Row == row));
        shown.Add(item);
        item.Row = row;
        item.Node.AnchoredPosition = new(0, -row * RowStep);
        item.Node.SetActive(true);
        item.RefreshMessage(message, flights, SeatOf, () =>
        {
            Recycle(item);
            queue.Remove(message.obj);
        });
    }

    void Recycle(RoomMessageGiftBroadcastItem item)
    {
        if (!shown.Remove(item))
            return;
        item.Node.SetActive(false);
        resting.Add(item);
    }
}
