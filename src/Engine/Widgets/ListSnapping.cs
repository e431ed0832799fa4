using System.Numerics;

namespace Vorna.Engine;

/// <summary>Lets a list come to rest with a row in the middle, and glide to one that is asked for. Rows as wide as the view are pages, which are turned.</summary>
sealed class ListSnapping(List list)
{
    /// <summary>Rows come to rest at their places once they are slower than this.</summary>
    const float SlowEnough = 600;

    /// <summary>A page that leaves the finger so fast is turned, unless it was only brought back a little too far.</summary>
    const float Flick = 300, ShortestFlick = 60;

    /// <summary>So near is there.</summary>
    const float Exact = 0.5f;

    int? target;
    (int Index, float Offset) held;
    float speed;

    public int Nearest { get; private set; }

    public int Goal => target ?? Nearest;

    public bool HasPages => list.ShownItem(Nearest)?.Taken > list.Seen / 2;

    public void To(int index)
    {
        target = list.Count < 0 ? index : Math.Clamp(index, 0, Math.Max(0, list.Count - 1));
        speed = 0;
        list.View.Velocity = Vector2.Zero;
    }

    public void Stop() => target = null;

    /// <summary>The mouse wheel takes a list that snaps on by a row. Of pages only one goes by at a time.</summary>
    public void Turn(int step)
    {
        if (target != null && HasPages)
            return;
        if (step > 0 && !list.IsLast(Goal) || step < 0 && !list.IsFirst(Goal))
            To(Goal + step);
    }

    /// <summary>Whoever flicks again before the next page is there goes on from that one.</summary>
    public void BeforeDrag() => held = (Goal, list.Offset);

    public void FindNearest()
    {
        if (list.Shown.Count == 0)
            return;
        var nearest = list.Shown[0];
        for (var place = 1; place < list.Shown.Count; place++)
        {
            if (Math.Abs(OffsetOf(list.Shown[place]) - list.Offset) < Math.Abs(OffsetOf(nearest) - list.Offset) - Exact)
                nearest = list.Shown[place];
        }
        if (nearest.Index == Nearest)
            return;
        Nearest = nearest.Index;
        list.onNearestChanged.Invoke(nearest);
    }

    /// <summary>Moves the offset towards the row to rest at; false while there is none.</summary>
    public bool Step(ref Vector2 offset, float time)
    {
        if (!list.IsInited || list.Shown.Count == 0 || target == null && !Begin())
            return false;
        var row = list.ShownItem(target!.Value);
        var end = row != null ? OffsetOf(row) : EstimateOffset(target.Value);
        if (!list.Snap)
            end = Math.Clamp(end, list.Range.Min[list.Axis], list.Range.Max[list.Axis]);
        list.View.Velocity = Vector2.Zero;
        offset[list.Axis] = Smooth.Damp(offset[list.Axis], end, ref speed, list.SnapDamping, time);
        if (Math.Abs(offset[list.Axis] - end) > Exact)
            return true;
        offset[list.Axis] = end;
        target = null;
        if (row != null)
            list.onSnapped.Invoke(row);
        return true;
    }

    /// <summary>A list that was let go looks for its place, unless it is there.</summary>
    bool Begin()
    {
        var released = list.View.Velocity[list.Axis];
        if (!list.Snap || !HasPages && Math.Abs(released) > SlowEnough)
            return false;
        if (list.ShownItem(Nearest) is not { } nearest || Math.Abs(OffsetOf(nearest) - list.Offset) < Exact)
            return false;
        (target, speed) = (RestAfter(released), released);
        return true;
    }

    /// <summary>Where a released list comes to rest. Whoever flicks a page away wants to see the next one, however short the way of his finger was.</summary>
    int RestAfter(float released)
    {
        var way = (list.Offset - held.Offset) * Math.Sign(released);
        if (!HasPages || Math.Abs(released) < Flick || way < ShortestFlick || (released > 0 ? list.IsLast(held.Index) : list.IsFirst(held.Index)))
            return Nearest;
        return released > 0 ? Math.Max(Nearest, held.Index + 1) : Math.Min(Nearest, held.Index - 1);
    }

    /// <summary>The offset at which a row is in the middle.</summary>
    float OffsetOf(ListItem row) => row.Start + row.Taken / 2 - list.Seen / 2;

    /// <summary>The same for a row that is not there yet.</summary>
    float EstimateOffset(int index)
    {
        var known = index < list.Shown[0].Index ? list.Shown[0] : list.Shown[^1];
        return OffsetOf(known) + (index - known.Index) * list.UsualLength;
    }
}
