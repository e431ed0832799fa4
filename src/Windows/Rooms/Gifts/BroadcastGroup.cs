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

    /// <summary>So high is the bar in which the room's watches stand.</summary>
    const float Bar = 116, Panel = 110;

    /// <summary>How often it is looked whether somebody waits.</summary>
    const float Beat = 0.05f;

    [Bind] readonly Node banner = null!;
    [Bind] readonly GiftFlyToMicManager flights = null!;

    readonly List<RoomMessageGiftBroadcastItem> shown = [], resting = [];
    Vector2? usual;
    (Vector2 Place, bool Up) goal;
    bool isRaised;
    float aside, raisedTo;
    float? watching;

    /// <summary>Where a seat is on the screen.</summary>
    public Func<int, Vector2?> SeatOf { get; set; } = static _ => null;

    static RoomMessageData Talk => RoomMessageLogic.Inst.LogicData;

    protected override void OnCreated() => banner.SetActive(false);

    protected override void OnEnabled()
    {
        Hear(EventManager.Inst.JumpChatRoom, OnJumpChatRoom);
        Every(Beat, Beat, ShowNext);
    }

    protected override void OnDisabled() => RecycleAllItem();

    /// <summary>Panels push the banners up; a second one then stands above the first.</summary>
    /// <param name="y">How high above the lower edge, unless they stand where they always do.</param>
    public void SetBroadcastLayout(bool top, float y)
    {
        (isRaised, raisedTo) = (!top, y);
        Arrange();
    }

    /// <param name="height">Where they stand while a game is watched, below its board; null for the usual place.</param>
    public void StandAt(float? height)
    {
        watching = height;
        Arrange();
    }

    void Arrange()
    {
        usual ??= Node.AnchoredPosition;
        var height = isRaised ? raisedTo + (aside < 0 ? Bar : 0)
            : aside <= 0 && watching is { } below ? below
            : usual.Value.Y + aside;
        var before = goal;
        if (before == (goal = (usual.Value with { Y = height }, GrowsUp)))
            return;
        Node.KillTweens();
        if (shown.Count == 0)
        {
            Node.AnchoredPosition = goal.Place;
            return;
        }
        // The upper one stays the upper one, and none passes over the other.
        if (before.Up != goal.Up && shown.Count == Rows)
            shown.ForEach(static item => item.Slot = Rows - 1 - item.Slot);
        Node.MoveTo(goal.Place, WindowMotion.EnterTime).With(Eases.OutCubic);
        foreach (var item in shown)
            Tweens.Value(item.Node.AnchoredPosition.Y, HeightOf(item), WindowMotion.EnterTime, y => item.Node.AnchoredPosition = item.Node.AnchoredPosition with { Y = y }).With(Eases.OutCubic).On(item.Node);
    }

    /// <summary>What lies below them stays free.</summary>
    bool GrowsUp => isRaised || aside > 0 || watching != null;

    /// <summary>While the room's watches are out, the banners pass below them, and above a panel that is open there.</summary>
    public void MakeRoom(bool hasBar, bool hasPanel)
    {
        var wanted = hasPanel ? Panel : hasBar ? -Bar : 0;
        if (aside == wanted)
            return;
        aside = wanted;
        Arrange();
    }

    float HeightOf(RoomMessageGiftBroadcastItem item) => item.Slot * (GrowsUp ? RowStep : -RowStep);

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
        item.Row = Enumerable.Range(0, Rows).First(row => !shown.Exists(other => other.Row == row));
        item.Slot = Enumerable.Range(0, Rows).First(slot => !shown.Exists(other => other.Slot == slot));
        shown.Add(item);
        item.Node.AnchoredPosition = new(0, HeightOf(item));
        item.Node.SetActive(true);
        item.RefreshMessage(message, flights, SeatOf, () => queue.Remove(message.obj), () => Recycle(item));
    }

    void Recycle(RoomMessageGiftBroadcastItem item)
    {
        if (!shown.Remove(item))
            return;
        item.Node.SetActive(false);
        resting.Add(item);
    }
}
