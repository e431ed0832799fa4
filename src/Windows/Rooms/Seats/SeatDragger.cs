using System.Numerics;
using Vorna;
using Vorna.Engine;

namespace ChatRoom;

/// <summary>A seat that is held for a moment follows the finger, if the player may move who sits there.</summary>
public sealed class SeatDragger : Component, IPointerDown, IDrag, IPointerUp
{
    const float HoldTime = 1;

    Vector2 finger;

    SeatGroupView Group => field ??= GetComponentInParent<SeatGroupView>()!;

    /// <summary>The press has moved somebody, so it is no tap.</summary>
    public bool HasLifted { get; private set; }

    public void OnPointerDown(PointerEvent pointer)
    {
        (HasLifted, finger) = (false, pointer.Position);
        AfterIfSeen(HoldTime, Lift);
    }

    void Lift() => HasLifted = Group.Lift(GetComponent<SeatPlayer>()!, finger);

    public void OnDrag(PointerEvent pointer)
    {
        finger = pointer.Position;
        if (HasLifted)
            Group.Drag(finger);
    }

    public void OnPointerUp(PointerEvent pointer)
    {
        CancelScheduled(nameof(Lift));
        if (HasLifted)
            Group.Drop(isChosen: !pointer.IsCancelled);
    }
}
