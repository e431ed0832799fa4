using System.Numerics;

namespace Vorna.Engine;

/// <summary>
/// The one list that makes rows only for what is seen and uses them again. It stands on a node with a <see cref="ScrollView"/>;
/// the children of the content are its templates, found by name. Rows can be of any length and change it.
/// </summary>
public sealed class List : Component
{
    /// <summary>Rows are made this far before they are seen.</summary>
    const float Ahead = 160;

    /// <summary>So far from its end a list is still at its end.</summary>
    const float Near = 5;

    /// <summary>Rows come to rest at their places once they are slower than this.</summary>
    const float SnapSpeed = 600;

    /// <summary>A page that leaves the finger so fast is turned, unless it was only brought back a little too far.</summary>
    const float Flick = 300, ShortestFlick = 60;

    const float FadeTime = 0.18f;

    [Bind] float gap;
    [Bind] Padding padding;
    [Bind] bool snap;
    [Bind] bool fromEnd;

    readonly List<Node> templates = [];
    readonly List<ListItem> shown = [];
    readonly Dictionary<string, Stack<ListItem>> resting = [];
    readonly List<ListItem> justFreed = [];
    readonly List<ListItem> handedOut = [];
    Func<List, int, ListItem?>? make;
    ScrollView? view;
    int? lastIndex, firstIndex, target;
    (int Index, float Offset) held;
    int making;
    float snapVelocity, seenBefore;
    bool isFilling, isAsking, wasAtEnd;
    long emptySince;

    public Listeners onDragBegan { get; } = new();

    public Listeners onDragEnded { get; } = new();

    public Listeners<int> onCountChanged { get; } = new();

    /// <summary>Another item is nearest to the snap point.</summary>
    public Listeners<ListItem> onNearestChanged { get; } = new();

    public Listeners<ListItem> onSnapped { get; } = new();

    public ScrollView View => view ??= GetComponent<ScrollView>()!;

    public bool IsInited => make != null;

    /// <summary>Number of items; −1 is endless, with negative indexes too.</summary>
    public int Count { get; private set; }

    public float Gap { get => gap; set => gap = value; }

    public Padding Padding { get => padding; set => padding = value; }

    /// <summary>Rows that don't fill the view stand at its end, as in a conversation.</summary>
    public bool FromEnd { get => fromEnd; set => fromEnd = value; }

    /// <summary>Comes to rest only with an item in the middle.</summary>
    public bool Snap { get => snap; set => snap = value; }

    /// <summary>Seconds that snapping takes, about.</summary>
    public float SnapDamping { get; set; } = 0.12f;

    public int NearestIndex { get; private set; }

    /// <summary>The rows that are there now, in order; a few lie just outside the view.</summary>
    public IReadOnlyList<ListItem> Shown => shown;

    /// <summary>
    /// Who or what the row of an index is about. With it, whoever looks through the list keeps his rows before him when others come or go above them,
    /// and a tap on a row is never taken for whoever has just come to its place.
    /// </summary>
    public Func<int, object?>? SubjectOf { get; set; }

    /// <summary>The same for rows in which several things stand side by side.</summary>
    public void SetSubjects<T>(int inRow, Func<IEnumerable<T>?> things, Func<T, object?> idOf) =>
        SubjectOf = row => string.Join(' ', (things() ?? []).Skip(row * inRow).Take(inRow).Select(idOf));

    public ListTip RefreshTip { get; } = new();

    public ListTip LoadTip { get; } = new();

    internal int Axis => View.Vertical ? 1 : 0;

    float Seen => View.Viewport.Size[Axis];

    internal bool HasPages => ShownItem(NearestIndex)?.Taken > Seen / 2;

    float Offset => View.Offset[Axis];

    float StartRoom => Axis == 1 ? padding.Top : padding.Left;

    float EndRoom => Axis == 1 ? padding.Bottom : padding.Right;

    // Setting up

    /// <summary>The callback makes the item of an index with <see cref="NewItem"/> and fills it; null ends the list there.</summary>
    public void Init(int count, Func<List, int, ListItem?> make)
    {
        this.make = make;
        Prepare();
        SetCount(count);
    }

    protected internal override void OnCreated() => Prepare();

    protected internal override void OnEnabled() => emptySince = Clock.Frame;

    void Prepare()
    {
        if (View.Rows == this)
            return;
        View.Rows = this;
        var content = View.Content ?? View.Viewport.Children.FirstOrDefault();
        var holder = content;
        if (content == null || content.GetComponent<LayoutGroup>() == null && content.Children.Count == 0 || content.GetComponent<Graphic>() != null)
        {
            // The templates lie directly in the view.
            holder = new Node("content", View.Viewport);
            templates.AddRange(View.Viewport.Children.Where(child => child != holder));
        }
        else
            templates.AddRange(content.Children);
        foreach (var template in templates)
            template.SetActive(false);
        if (holder!.GetComponent<LayoutGroup>() is { } group)
            group.Enabled = false;
        (holder.AnchorMin, holder.AnchorMax) = Axis == 1 ? (new Vector2(0, 1), Vector2.One) : (Vector2.Zero, new Vector2(0, 1));
        holder.SizeDelta = Vector2.Zero;
        View.Content = holder;
    }

    /// <summary>Adds a template for rows; its name is that of the node.</summary>
    public void AddTemplate(Node template) => templates.Add(template);

    public bool HasTemplate(string name) => templates.Exists(node => node.Name == name);

    /// <summary>A row from a named template; without a name from the first.</summary>
    public ListItem? NewItem(string? template = null)
    {
        var source = template == null ? templates.FirstOrDefault() : templates.Find(node => node.Name == template);
        if (source.Alive() == null)
        {
            Log.Error($"{Describe()}: no template \"{template}\"");
            return null;
        }

        // A row that is filled anew stays the same: a finger can lie on it.
        var freed = justFreed.FindIndex(item => item.Template == source!.Name && item.Index == making);
        if (freed < 0)
            freed = justFreed.FindIndex(item => item.Template == source!.Name);
        ListItem item;
        if (freed >= 0)
        {
            item = justFreed[freed];
            justFreed.RemoveAt(freed);
        }
        else if (resting.TryGetValue(source!.Name, out var pool) && pool.TryPop(out var rested))
        {
            item = rested;
            item.Node.SetActive(true);
        }
        else
        {
            var node = source.Copy();
            node.Name = source.Name;
            node.SetActive(true);
            node.SetParent(View.Content);
            item = node.GetOrAddComponent<ListItem>();
            (item.Template, item.List) = (source.Name, this);
        }
        handedOut.Add(item);
        return item;
    }

    // What the owner asks for

    public void SetCount(int count, bool resetPosition = true)
    {
        var changed = Count != count;
        if (changed && Count == 0 && Clock.Frame > emptySince + 1)
            FadeIn();
        if (count == 0)
            emptySince = Clock.Frame;
        Count = count;
        (lastIndex, firstIndex) = (null, null);
        if (resetPosition)
            MoveTo(0);
        else
        {
            var was = shown.Count;
            for (var i = shown.Count - 1; i >= 0 && count >= 0 && shown[i].Index >= count; i--)
                Free(i);
            // Nothing of what was seen is left: it goes on at the end, without all the rows between.
            if (was > 0 && shown.Count == 0)
                MoveTo(count - 1);
            else
                Fill();
        }
        if (changed)
            onCountChanged.Invoke(count);
    }

    /// <summary>The first rows of a list that was seen without any.</summary>
    void FadeIn()
    {
        // On a page that was never opened there is nothing yet.
        if (View.Content?.GetOrAddComponent<AlphaGroup>() is not { } rows)
            return;
        rows.Alpha = 0;
        rows.FadeTo(1, FadeTime);
    }

    /// <summary>There is something else to show now. Whoever looks through the list stays where he is, unless it is to begin at its top.</summary>
    public void Refresh(int count, bool fromTop = false)
    {
        var isMadeAnew = fromTop || shown.Count == 0;
        if (!isMadeAnew)
            FollowRows(count);
        SetCount(count, resetPosition: fromTop);
        if (!isMadeAnew)
            Refresh();
    }

    /// <summary>The rows that are seen go on to the places that most of them have now. At its top a list shows what is new there.</summary>
    void FollowRows(int count)
    {
        if (SubjectOf == null || Offset <= Range.Min[Axis] + Near)
            return;
        var places = new Dictionary<object, int>();
        for (var index = 0; index < count; index++)
        {
            if (SubjectOf(index) is { } subject)
                places.TryAdd(subject, index);
        }
        var way = shown.Where(item => item.Subject != null && places.ContainsKey(item.Subject)).GroupBy(item => places[item.Subject!] - item.Index).MaxBy(static rows => rows.Count())?.Key ?? 0;
        foreach (var item in shown)
            item.Index += way;
        // What lies above them is made anew.
        while (shown.Count > 0 && (shown[0].Index < 0 || shown[0].End <= Offset))
            Free(0);
    }

    /// <summary>Fills the shown rows again, where they are.</summary>
    public void Refresh()
    {
        (lastIndex, firstIndex) = (null, null);
        if (shown.Count == 0)
        {
            Fill();
            return;
        }
        var (index, start) = (shown[0].Index, shown[0].Start);
        var last = shown[^1].Index;
        FreeAll();
        for (; index <= last && Make(index) is { } item; index++)
        {
            Put(item, start, shown.Count);
            start = item.End + gap;
        }
        Fill();
    }

    public void RefreshItem(int index)
    {
        var at = shown.FindIndex(item => item.Index == index);
        if (at < 0)
            return;
        var start = shown[at].Start;
        Free(at);
        if (Make(index) is { } item)
            Put(item, start, at);
        Fill();
    }

    /// <summary>Makes all rows again from the start.</summary>
    public void Reset() => MoveTo(0);

    public ListItem? ShownItem(int index) => shown.Find(item => item.Index == index);

    /// <summary>Shows an item at the start of the view, moved on by an offset.</summary>
    public void MoveTo(int index, float offset = 0)
    {
        if (make == null)
            return;
        var seen = Sight;
        View.StopMovement();
        FreeAll();
        if (Count > 0)
            index = Math.Clamp(index, 0, Count - 1);
        var at = Vector2.Zero;
        View.Offset = at;
        if (Make(index) is { } item)
            Put(item, (index == 0 ? StartRoom : 0) + offset, 0);
        Fill();

        // Near the end the list shows its last rows, and no empty room. Only then rows before them are made, which can be the first.
        for (var look = 0; look < 2; look++)
        {
            var (min, max) = Range;
            at[Axis] = Math.Clamp(Offset, min[Axis], Math.Max(min[Axis], max[Axis]));
            View.Offset = at;
            Fill();
        }
        NoteMoved(seen);
    }

    /// <summary>Shows the last row. What was seen and is still seen is not made again.</summary>
    public void MoveToEnd()
    {
        const float far = 100_000;
        if (shown.Count == 0 || Offset > far || Count - shown[^1].Index > shown.Count)
        {
            MoveTo(Count - 1);
            return;
        }
        var seen = Sight;
        seenBefore = Seen;
        View.StopMovement();
        while (!IsLast(shown[^1].Index) && Make(shown[^1].Index + 1) is { } item)
            Put(item, shown[^1].End + gap, shown.Count);
        var at = View.Offset;
        at[Axis] = Range.Max[Axis];
        View.Offset = at;
        Fill();
        NoteMoved(seen);
    }

    /// <summary>Where a row is seen.</summary>
    (int Index, float Place)? Sight => shown.Count == 0 ? null : (shown[^1].Index, shown[^1].Start - Offset);

    /// <summary>The rows have gone on, and a tap can still be meant for the one that stood there.</summary>
    void NoteMoved((int Index, float Place)? before)
    {
        if (before is { } seen && ShownItem(seen.Index) is { } row && Math.Abs(row.Start - Offset - seen.Place) > Near)
            Surprise.Note(Node, time: Surprise.Reflex);
    }

    /// <summary>Glides to an item and rests there. Beyond the last one there is nothing to see.</summary>
    public void SnapTo(int index)
    {
        target = Count < 0 ? index : Math.Clamp(index, 0, Math.Max(0, Count - 1));
        snapVelocity = 0;
        View.Velocity = Vector2.Zero;
    }

    /// <summary>The item to which it glides, or at which it rests.</summary>
    public int GoalIndex => target ?? NearestIndex;

    internal void StopSnapping() => target = null;

    /// <summary>The mouse wheel takes a list that snaps on by an item. Of pages only one goes by at a time.</summary>
    internal void Turn(int step)
    {
        if (target != null && HasPages)
            return;
        var from = GoalIndex;
        if (step > 0 && !IsLast(from) || step < 0 && !IsFirst(from))
            SnapTo(from + step);
    }

    // Rows

    internal (Vector2 Min, Vector2 Max) Range
    {
        get
        {
            if (shown.Count == 0)
                return default;
            Vector2 min = default, max = default;
            min[Axis] = IsFirst(shown[0].Index) ? shown[0].Start - StartRoom : shown[0].Start - 100_000;
            max[Axis] = shown[^1].End + (IsLast(shown[^1].Index) ? EndRoom - Seen : 100_000);
            if (max[Axis] < min[Axis] && fromEnd)
                min = max;
            max = Vector2.Max(min, max);
            return (min, max);
        }
    }

    /// <summary>From 0 at the start to 1 at the end, estimated by the rows that are there.</summary>
    public float Progress
    {
        get
        {
            if (shown.Count == 0 || Count <= 0)
                return 0;
            var usual = (shown[^1].End - shown[0].Start + gap) / shown.Count;
            var room = usual * Count - Seen;
            return room <= 0 ? 0 : Math.Clamp((shown[0].Index * usual + Offset - shown[0].Start) / room, 0, 1);
        }
    }

    /// <summary>Nothing comes after what is seen.</summary>
    public bool IsAtEnd => Count == 0 || shown.Count > 0 && IsLast(shown[^1].Index) && Offset >= Range.Max[Axis] - Near;

    bool IsFirst(int index) => index == firstIndex || Count >= 0 && index <= 0;

    bool IsLast(int index) => index == lastIndex || Count >= 0 && index >= Count - 1;

    ListItem? Make(int index)
    {
        if (Count >= 0 && (index < 0 || index >= Count))
            return null;
        ListItem? item = null;
        var before = justFreed.Find(row => row.Index == index)?.Subject;
        making = index;
        try
        {
            item = make!(this, index);
        }
        catch (Exception x)
        {
            Log.Exception(x, $"{Describe()}: item {index}");
        }

        // What was begun and not handed in is no row.
        foreach (var begun in handedOut)
        {
            if (begun != item)
                justFreed.Add(begun);
        }
        handedOut.Clear();
        if (item == null)
            return null;
        var subject = SubjectOf?.Invoke(index);
        // It was another row until now, in another place.
        if (item.Index != index)
            Surprise.Forget(item.Node);
        // A tap at this place was meant for whoever stood there. Where he has tapped himself, and seen nothing happen yet, a second tap is on its way.
        if (before?.Equals(subject) == false)
            Surprise.Note(item.Node, isOther: true, Surprise.Cause == Surprise.Presses ? Surprise.Reflex : Surprise.Noticing);
        (item.Index, item.Subject) = (index, subject);
        LayoutRebuilder.Now(item.Node);
        return item;
    }

    void Put(ListItem item, float start, int at)
    {
        (item.Start, item.Taken) = (start, item.Length);
        shown.Insert(at, item);
        Place(item);
    }

    void Place(ListItem item)
    {
        var node = item.Node;
        if (Axis == 1)
        {
            (node.AnchorMin, node.AnchorMax) = (node.AnchorMin with { Y = 1 }, node.AnchorMax with { Y = 1 });
            node.AnchoredPosition = node.AnchoredPosition with { Y = -item.Start - (1 - node.Pivot.Y) * item.Taken };
        }
        else
        {
            (node.AnchorMin, node.AnchorMax) = (node.AnchorMin with { X = 0 }, node.AnchorMax with { X = 0 });
            node.AnchoredPosition = node.AnchoredPosition with { X = item.Start + node.Pivot.X * item.Taken };
        }
    }

    void Free(int at)
    {
        justFreed.Add(shown[at]);
        shown.RemoveAt(at);
    }

    void FreeAll()
    {
        for (var i = shown.Count - 1; i >= 0; i--)
            Free(i);
    }

    /// <summary>Rows that have changed their length push those behind them; what is seen first stays where it is.</summary>
    void Restack()
    {
        var still = shown.FindIndex(item => item.End > Offset);
        if (still < 0)
            still = 0;

        // The tip of refreshing grows upwards, out of the rows' way.
        if (still == 0 && shown.Count > 1 && RefreshTip.Update != null && shown[0].Index == 0)
            still = 1;
        for (var i = still; i < shown.Count; i++)
            Restack(shown[i], i == still ? shown[i].Start : shown[i - 1].End + gap);
        for (var i = still - 1; i >= 0; i--)
            Restack(shown[i], shown[i + 1].Start - gap - shown[i].Length);
    }

    void Restack(ListItem item, float start)
    {
        var length = item.Length;
        if (item.Start == start && item.Taken == length)
            return;
        (item.Start, item.Taken) = (start, length);
        Place(item);
    }

    /// <summary>Gives back rows that have left the view and makes those that come into it.</summary>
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
            while (shown.Count > 1 && shown[0].End < from)
                Free(0);
            while (shown.Count > 1 && shown[^1].Start > to)
                Free(shown.Count - 1);
            if (shown.Count == 0 && Make(0) is { } first)
                Put(first, StartRoom, 0);
            while (shown.Count > 0 && shown[^1].End + gap < to && !IsLast(shown[^1].Index))
            {
                if (Make(shown[^1].Index + 1) is { } item)
                    Put(item, shown[^1].End + gap, shown.Count);
                else
                    lastIndex = shown[^1].Index;
            }
            while (shown.Count > 0 && shown[0].Start - gap > from && !IsFirst(shown[0].Index))
            {
                if (Make(shown[0].Index - 1) is { } item)
                    Put(item, shown[0].Start - gap - item.Length, 0);
                else
                    firstIndex = shown[0].Index;
            }
            Rest();
            FindNearest();
        }
        finally
        {
            isFilling = false;
        }
        (seenBefore, wasAtEnd) = (Seen, IsAtEnd);
        if (!isAsking && LoadTip is { LoadsWhenSeen: true, State: TipState.None, Update: not null } && shown.Count > 0 && shown[^1].Index == Count - 1 && shown[^1].Start < Offset + Seen)
            Ask(LoadTip, shown[^1]);
    }

    /// <summary>Whoever sees the newest line of a conversation goes on seeing it when the window becomes lower.</summary>
    void KeepEnd()
    {
        if (!fromEnd || !wasAtEnd || Seen >= seenBefore)
            return;
        var at = View.Offset;
        at[Axis] += seenBefore - Seen;
        View.Offset = at;
    }

    void Rest()
    {
        foreach (var item in justFreed)
        {
            item.Node.SetActive(false);
            if (!resting.TryGetValue(item.Template, out var pool))
                resting[item.Template] = pool = new Stack<ListItem>();
            pool.Push(item);
        }
        justFreed.Clear();
    }

    // Snapping

    float AtSnapPoint(ListItem item) => item.Start + item.Taken / 2 - Seen / 2;

    void FindNearest()
    {
        if (shown.Count == 0)
            return;
        var nearest = shown[0];
        foreach (var item in shown)
        {
            if (Math.Abs(AtSnapPoint(item) - Offset) < Math.Abs(AtSnapPoint(nearest) - Offset) - 0.5f)
                nearest = item;
        }
        if (nearest.Index == NearestIndex)
            return;
        NearestIndex = nearest.Index;
        onNearestChanged.Invoke(nearest);
    }

    /// <summary>Where a released list comes to rest. Whoever flicks a page away wants to see the next one, however short the way of his finger was.</summary>
    int RestAfter(float speed)
    {
        var way = (Offset - held.Offset) * Math.Sign(speed);
        if (!HasPages || Math.Abs(speed) < Flick || way < ShortestFlick || (speed > 0 ? IsLast(held.Index) : IsFirst(held.Index)))
            return NearestIndex;
        return speed > 0 ? Math.Max(NearestIndex, held.Index + 1) : Math.Min(NearestIndex, held.Index - 1);
    }

    /// <summary>Moves the offset towards the item to rest at; false while nothing is to be snapped to.</summary>
    internal bool SnapStep(ref Vector2 offset, float time)
    {
        if (make == null || shown.Count == 0)
            return false;
        if (target == null)
        {
            if (!snap || !HasPages && Math.Abs(View.Velocity[Axis]) > SnapSpeed)
                return false;
            var nearest = ShownItem(NearestIndex);
            if (nearest == null || Math.Abs(AtSnapPoint(nearest) - Offset) < 0.5f)
                return false;
            target = RestAfter(View.Velocity[Axis]);
            snapVelocity = View.Velocity[Axis];
        }

        var item = ShownItem(target.Value);
        var usual = (shown[^1].End - shown[0].Start + gap) / shown.Count;
        var end = item != null ? AtSnapPoint(item)
            : target < shown[0].Index ? AtSnapPoint(shown[0]) + (target.Value - shown[0].Index) * usual
            : AtSnapPoint(shown[^1]) + (target.Value - shown[^1].Index) * usual;
        var (min, max) = Range;
        if (!snap)
            end = Math.Clamp(end, min[Axis], max[Axis]);
        View.Velocity = Vector2.Zero;
        offset[Axis] = Smooth.Damp(offset[Axis], end, ref snapVelocity, SnapDamping, time);
        if (Math.Abs(offset[Axis] - end) > 0.5f)
            return true;
        offset[Axis] = end;
        target = null;
        if (item != null)
            onSnapped.Invoke(item);
        return true;
    }

    // Pulling

    /// <summary>Whoever flicks again before the next page is there goes on from that one.</summary>
    internal void BeforeDrag() => held = (GoalIndex, Offset);

    internal void WhileDragged()
    {
        Fill();
        if (shown.Count == 0)
            return;
        var (min, max) = Range;
        if (shown[0].Index == 0)
            Pull(RefreshTip, shown[0], min[Axis] - Offset);
        if (shown[^1].Index == Count - 1)
            Pull(LoadTip, shown[^1], Offset - max[Axis]);
    }

    void Pull(ListTip tip, ListItem row, float way)
    {
        if (tip.Update == null || tip.State is not (TipState.None or TipState.WaitRelease))
            return;

        // The row itself has grown since it waits to be released.
        var next = way + (tip.State == TipState.WaitRelease ? row.Length : 0) > tip.Height ? TipState.WaitRelease : TipState.None;
        if (next == tip.State)
            return;
        tip.State = next;
        tip.Update(row);
        Fill();
    }

    internal void AfterDrag()
    {
        onDragEnded.Invoke();
        if (RefreshTip.State == TipState.WaitRelease && ShownItem(0) is { } first)
            Ask(RefreshTip, first);
        if (LoadTip.State == TipState.WaitRelease && ShownItem(Count - 1) is { } last)
            Ask(LoadTip, last);
    }

    void Ask(ListTip tip, ListItem row)
    {
        tip.State = TipState.WaitLoad;
        tip.Update?.Invoke(row);

        // An owner who has nothing more answers at once, and must not be asked again for that.
        isAsking = true;
        try
        {
            tip.Request?.Invoke(_ =>
            {
                if (tip.State == TipState.WaitLoad)
                    tip.State = TipState.None;
                Refresh();
            });
        }
        finally
        {
            isAsking = false;
        }
    }
}
