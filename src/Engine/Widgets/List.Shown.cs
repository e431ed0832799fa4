using System.Numerics;

namespace Vorna.Engine;

/// <summary>The rows that are there: which ones, and where.</summary>
public sealed partial class List
{
    /// <summary>Rows are made this far before they are seen.</summary>
    const float Ahead = 160;

    /// <summary>So far from its end a list is still at its end.</summary>
    internal const float Near = 5;

    /// <summary>How far it goes on, as long as nobody knows where it ends.</summary>
    const float Far = 100_000;

    readonly List<ListItem> shown = [];

    /// <summary>Where rows have ended because there was none to make.</summary>
    int? firstIndex, lastIndex;

    float seenBefore;
    bool isFilling, wasAtEnd;

    /// <summary>The rows that are there now, in order; a few lie just outside the view.</summary>
    public IReadOnlyList<ListItem> Shown => shown;

    public ListItem? ShownItem(int index) => shown.Find(row => row.Index == index);

    /// <summary>From 0 at the start to 1 at the end, estimated by the rows that are there.</summary>
    public float Progress
    {
        get
        {
            if (shown.Count == 0 || Count <= 0)
                return 0;
            var room = UsualLength * Count - Seen;
            return room <= 0 ? 0 : Math.Clamp((shown[0].Index * UsualLength + Offset - shown[0].Start) / room, 0, 1);
        }
    }

    /// <summary>Nothing comes after what is seen.</summary>
    public bool IsAtEnd => Count == 0 || shown.Count > 0 && IsLast(shown[^1].Index) && Offset >= Range.Max[Axis] - Near;

    internal int Axis => View.Vertical ? 1 : 0;

    internal float Seen => View.Viewport.Size[Axis];

    internal float Offset => View.Offset[Axis];

    internal float UsualLength => (shown[^1].End - shown[0].Start + gap) / shown.Count;

    float StartRoom => Axis == 1 ? padding.Top : padding.Left;

    float EndRoom => Axis == 1 ? padding.Bottom : padding.Right;

    /// <summary>Between which offsets it can be moved.</summary>
    internal (Vector2 Min, Vector2 Max) Range
    {
        get
        {
            if (shown.Count == 0)
                return default;
            Vector2 min = default, max = default;
            min[Axis] = IsFirst(shown[0].Index) ? shown[0].Start - StartRoom : shown[0].Start - Far;
            max[Axis] = shown[^1].End + (IsLast(shown[^1].Index) ? EndRoom - Seen : Far);
            if (max[Axis] < min[Axis] && fromEnd)
                min = max;
            return (min, Vector2.Max(min, max));
        }
    }

    internal bool IsFirst(int index) => index == firstIndex || Count >= 0 && index <= 0;

    internal bool IsLast(int index) => index == lastIndex || Count >= 0 && index >= Count - 1;

    // Moving

    /// <summary>Makes all rows again from the start.</summary>
    public void Reset()
    {
        LoadTip.Forget();
        MoveTo(0);
    }

    /// <summary>Shows a row at the start of the view, moved on by an offset.</summary>
    public void MoveTo(int index, float offset = 0)
    {
        if (make == null)
            return;
        var sight = Sight;
        View.StopMovement();
        FreeAll();
        if (Count > 0)
            index = Math.Clamp(index, 0, Count - 1);
        MoveOffset(0);
        if (Make(index) is { } row)
            Put(row, (index == 0 ? StartRoom : 0) + offset, 0);
        Fill();

        // Near the end the list shows its last rows, and no empty room. Only then rows before them are made, which can be the first.
        for (var look = 0; look < 2; look++)
        {
            var (min, max) = Range;
            MoveOffset(Math.Clamp(Offset, min[Axis], max[Axis]));
            Fill();
        }
        NoteMoved(sight);
    }

    /// <summary>The same for a row that isn't seen as a whole already.</summary>
    public void Reveal(int index, float offset = 0)
    {
        if (ShownItem(index) is not { } row || row.Start < Offset - Near || row.Start + row.Length > Offset + Seen + Near)
            MoveTo(index, offset);
    }

    /// <summary>Shows the last row. What was seen and is still seen is not made again.</summary>
    public void MoveToEnd()
    {
        if (shown.Count == 0 || Offset > Far || Count - shown[^1].Index > shown.Count)
        {
            MoveTo(Count - 1);
            return;
        }
        var sight = Sight;
        seenBefore = Seen;
        View.StopMovement();
        while (!IsLast(shown[^1].Index) && Make(shown[^1].Index + 1) is { } row)
            Put(row, shown[^1].End + gap, shown.Count);
        MoveOffset(Range.Max[Axis]);
        Fill();
        NoteMoved(sight);
    }

    /// <summary>Glides to a row and rests there. Beyond the last one there is nothing to see.</summary>
    public void SnapTo(int index) => Snapping.To(index);

    /// <summary>The row that is nearest to the snap point.</summary>
    public int NearestIndex => Snapping.Nearest;

    /// <summary>The row to which it glides, or at which it rests.</summary>
    public int GoalIndex => Snapping.Goal;

    void MoveOffset(float to)
    {
        var at = View.Offset;
        at[Axis] = to;
        View.Offset = at;
    }

    /// <summary>Where a row is seen.</summary>
    (int Index, float Place)? Sight => shown.Count == 0 ? null : (shown[^1].Index, shown[^1].Start - Offset);

    /// <summary>The rows have gone on, and a tap can still be meant for the one that stood there.</summary>
    void NoteMoved((int Index, float Place)? before)
    {
        if (before is { } sight && ShownItem(sight.Index) is { } row && Math.Abs(row.Start - Offset - sight.Place) > Near)
            Surprise.Note(Node, time: Surprise.Reflex);
    }

    // When there is something else to show

    /// <summary>
    /// The rows that are seen go on to the places that most of them have now. At its top a list shows what is new there, unless older things come there.
    /// </summary>
    void FollowRows(int count)
    {
        if (!RefreshTip.LoadsWhenSeen && Offset <= Range.Min[Axis] + Near || shown.TrueForAll(IsStill))
            return;
        var places = new Dictionary<object, int>();
        for (var index = 0; index < count; index++)
        {
            if (subjectOf(index) is { } subject)
                places.TryAdd(subject, index);
        }
        var way = shown.Where(row => row.Subject != null && places.ContainsKey(row.Subject)).GroupBy(row => places[row.Subject!] - row.Index).MaxBy(static rows => rows.Count())?.Key ?? 0;
        // What tells of refreshing goes on standing first, and may have been as high as he has pulled.
        if (way != 0 && shown[0].Index < Pulling.Before)
            Free(0);
        foreach (var row in shown)
            row.Index += way;
        // What lies above them is made anew.
        while (shown.Count > 0 && (shown[0].Index < 0 || shown[0].End <= Offset))
            Free(0);
    }

    /// <summary>The row is about the same as what stands at its place now.</summary>
    bool IsStill(ListItem row) => Equals(row.Subject, subjectOf(row.Index));

    /// <summary>Fills the rows that are there again, where they are.</summary>
    void FillAgain()
    {
        ForgetEnds();
        if (shown.Count > 0)
        {
            var (index, start, last) = (shown[0].Index, shown[0].Start, shown[^1].Index);
            FreeAll();
            for (; index <= last && Make(index) is { } row; index++)
            {
                Put(row, start, shown.Count);
                start = row.End + gap;
            }
        }
        Fill();
    }

    /// <summary>Keeps the rows that are still among so many.</summary>
    void KeepRows()
    {
        var hadRows = shown.Count > 0;
        while (Count >= 0 && shown.Count > 0 && shown[^1].Index >= Count)
            Free(shown.Count - 1);
        // Nothing of what was seen is left: it goes on at the end, without all the rows between.
        if (hadRows && shown.Count == 0)
            MoveTo(Count - 1);
        else
            Fill();
    }

    void ForgetEnds() => (firstIndex, lastIndex) = (null, null);

    // One row

    ListItem? Make(int index)
    {
        if (Count >= 0 && (index < 0 || index >= Count))
            return null;
        var before = templates.Begin(index);
        ListItem? row = null;
        try
        {
            row = Pulling.TipAt(index) is { } tip ? tip.Make!() : make!(this, index);
        }
        catch (Exception x)
        {
            Log.Exception(x, $"{Describe()}: item {index}");
        }
        templates.End(row);
        if (row == null)
            return null;
        // It was another row until now, in another place.
        if (row.Index != index)
            Surprise.Forget(row.Node);
        (row.Index, row.Subject) = (index, subjectOf(index));
        // A tap at this place was meant for whoever stood there.
        if (before?.Equals(row.Subject) == false)
            Surprise.NoteRow(row.Node, Node);
        LayoutRebuilder.Now(row.Node);
        return row;
    }

    void Put(ListItem row, float start, int at)
    {
        (row.Start, row.Taken) = (start, row.Length);
        shown.Insert(at, row);
        Place(row);
    }

    void Place(ListItem row)
    {
        var node = row.Node;
        if (Axis == 1)
        {
            (node.AnchorMin, node.AnchorMax) = (node.AnchorMin with { Y = 1 }, node.AnchorMax with { Y = 1 });
            node.AnchoredPosition = node.AnchoredPosition with { Y = -row.Start - (1 - node.Pivot.Y) * row.Taken };
        }
        else
        {
            (node.AnchorMin, node.AnchorMax) = (node.AnchorMin with { X = 0 }, node.AnchorMax with { X = 0 });
            node.AnchoredPosition = node.AnchoredPosition with { X = row.Start + node.Pivot.X * row.Taken };
        }
    }

    void Free(int at)
    {
        templates.Free(shown[at]);
        shown.RemoveAt(at);
    }

    void FreeAll()
    {
        while (shown.Count > 0)
            Free(shown.Count - 1);
    }

    // All that are seen

    /// <summary>Gives back rows that have left the view and makes those that come into it. Runs after every move.</summary>
    internal void Fill()
    {
        if (make == null || isFilling)
            return;
        isFilling = true;
        try
        {
            KeepEnd();
            Restack();
            var (from, to) = (Offset - Ahead, Offset + Seen + Ahead);
            FreeOutside(from, to);
            if (shown.Count == 0 && Make(0) is { } first)
                Put(first, StartRoom, 0);
            FillBelow(to);
            FillAbove(from);
            templates.Rest();
            Snapping.FindNearest();
        }
        finally
        {
            isFilling = false;
        }
        (seenBefore, wasAtEnd) = (Seen, IsAtEnd);
    }

    /// <summary>Whoever sees the newest line of a conversation goes on seeing it when the window becomes lower.</summary>
    void KeepEnd()
    {
        if (fromEnd && wasAtEnd && Seen < seenBefore)
            MoveOffset(Offset + seenBefore - Seen);
    }

    /// <summary>Rows that have changed their length push those behind them; what is seen first stays where it is.</summary>
    void Restack()
    {
        var still = Math.Max(0, shown.FindIndex(row => row.End > Offset));
        // The tip of refreshing grows upwards, out of the rows' way.
        if (still == 0 && shown.Count > 1 && RefreshTip.Update != null && shown[0].Index == 0)
            still = 1;
        for (var i = still; i < shown.Count; i++)
            Restack(shown[i], i == still ? shown[i].Start : shown[i - 1].End + gap);
        for (var i = still - 1; i >= 0; i--)
            Restack(shown[i], shown[i + 1].Start - gap - shown[i].Length);
    }

    void Restack(ListItem row, float start)
    {
        var length = row.Length;
        if (row.Start == start && row.Taken == length)
            return;
        (row.Start, row.Taken) = (start, length);
        Place(row);
    }

    /// <summary>One always stays, and tells where the list stands.</summary>
    void FreeOutside(float from, float to)
    {
        while (shown.Count > 1 && shown[0].End < from)
            Free(0);
        while (shown.Count > 1 && shown[^1].Start > to)
            Free(shown.Count - 1);
    }

    void FillBelow(float to)
    {
        while (shown.Count > 0 && shown[^1].End + gap < to && !IsLast(shown[^1].Index))
        {
            if (Make(shown[^1].Index + 1) is { } row)
                Put(row, shown[^1].End + gap, shown.Count);
            else
                lastIndex = shown[^1].Index;
        }
    }

    void FillAbove(float from)
    {
        while (shown.Count > 0 && shown[0].Start - gap > from && !IsFirst(shown[0].Index))
        {
            if (Make(shown[0].Index - 1) is { } row)
                Put(row, shown[0].Start - gap - row.Length, 0);
            else
                firstIndex = shown[0].Index;
        }
    }
}
