using Vorna.Engine;

namespace Vorna;

/// <summary>
/// Pages in an endless row, of which one is seen: a swipe turns them, and without one they turn by themselves.
/// A subclass says which records there are now, and makes the page of one.
/// </summary>
public abstract class BasePageView<T> : BaseBehaviour
{
    /// <summary>Seconds in which a page glides into its place, about.</summary>
    const float SnapTime = 0.2f;

    [Bind] readonly Node? root = null;
    [Bind] protected readonly List loopView = null!;
    [Bind] protected readonly bool HasPoint;
    [Bind] readonly Node? pointRoot = null;
    [Bind] readonly Toggle? point = null;
    [Bind] bool autoPlay = true;
    [Bind] float moveRate = 3;

    float moveTimer;
    bool hasStarted;

    protected List<T>? list { get; private set; }

    protected int lenght => list?.Count ?? 0;

    /// <summary>The page that is seen; it grows beyond the last one, and below 0.</summary>
    protected int index { get; private set; }

    /// <summary>Whether the pages turn by themselves.</summary>
    public bool AutoPlay { get => autoPlay; set => autoPlay = value; }

    /// <summary>Seconds for which a page is seen.</summary>
    public float MoveRate { get => moveRate; set => moveRate = value; }

    protected override void OnCreated()
    {
        loopView.onDragBegan.Add(OnDragBegan);
        loopView.onDragEnded.Add(OnDragEnded);
        loopView.onNearestChanged.Add(OnNearestChanged);
        OnAwake();
        Prepare();
    }

    protected virtual void OnAwake()
    {
    }

    void Prepare()
    {
        if (loopView.IsInited)
            return;
        (loopView.Snap, loopView.SnapDamping) = (true, SnapTime);
        // Which page stands in the place of another is looked at in Show, by IsSamePage.
        loopView.Init(-1, static _ => null, (view, index) => lenght == 0 ? null : GetItemByIndex(view, index));
    }

    protected override void OnEnabled()
    {
        if (hasStarted)
            RefreshView(GetActiveList());
    }

    /// <summary>The first page is made a frame after its window wakes, which has enough to do then.</summary>
    protected override void OnStarted()
    {
        hasStarted = true;
        RefreshView(GetActiveList());
    }

    protected override void OnDestroyed()
    {
        if (loopView.Alive() == null)
            return;
        loopView.onDragBegan.Remove(OnDragBegan);
        loopView.onDragEnded.Remove(OnDragEnded);
        loopView.onNearestChanged.Remove(OnNearestChanged);
    }

    // The records

    /// <summary>What is to be shown now.</summary>
    protected virtual List<T>? GetActiveList() => null;

    protected virtual bool IsSequenceEqual(List<T>? newList) => newList == null || list == null ? newList == list : list.SequenceEqual(newList);

    protected bool IsNew(List<T>? newList) => !IsSequenceEqual(newList);

    protected virtual void OnReleaseOldList(List<T>? oldList)
    {
    }

    public void RefreshView(List<T>? next)
    {
        Prepare();
        if (IsDestroyed)
            return;
        if (IsNew(next))
            Show(next);
        ActiveRoot(lenght > 0);
    }

    /// <summary>Asks again what is to be shown; says whether it has changed.</summary>
    protected virtual bool RefreshIfLenghtChange()
    {
        try
        {
            Prepare();
            var next = GetActiveList();
            if (IsDestroyed || IsSequenceEqual(next))
                return false;
            var old = list;
            Show(next);
            OnReleaseOldList(old);
            ActiveRoot(lenght > 0);
            return true;
        }
        catch (Exception x)
        {
            Log.Exception(x, Describe());
            return false;
        }
    }

    /// <summary>Whether the two tell of the same page; one of them can be newer.</summary>
    protected virtual bool IsSamePage(T one, T other) => EqualityComparer<T>.Default.Equals(one, other);

    /// <summary>Whoever looks at a page goes on looking at it when others come or go.</summary>
    protected void Show(List<T>? next)
    {
        var place = lenght == 0 || next == null ? 0 : next.FindIndex(record => IsSamePage(record, list![CaculateRealIndex(index)]));
        list = next;
        moveTimer = 0;
        // The last page is seen until its holder has gone.
        if (lenght == 0 && Holder != null)
        {
            ShowPoints();
            return;
        }
        loopView.View.Horizontal = true;
        loopView.SetCount(-1, resetPosition: false);
        loopView.MoveTo(Math.Max(0, place));
        // It has gone, and another one stands there.
        if (place < 0)
            NoteOther();
        loopView.View.Horizontal = lenght > 1;
        ShowPoints();
    }

    /// <summary>What is there only while there are records; null for nothing.</summary>
    protected virtual Node? Holder => root;

    /// <summary>What comes while its page is already seen grows into it.</summary>
    protected void ActiveRoot(bool value)
    {
        if (Holder is { } holder)
            WindowMotion.Show(holder, value, root);
    }

    // The pages

    /// <summary>The page of an index without bounds; null ends the row there.</summary>
    protected abstract ListItem? GetItemByIndex(List view, int index);

    protected int CaculateRealIndex(int index) => lenght == 0 ? index : (index % lenght + lenght) % lenght;

    void OnNearestChanged(ListItem item) => OnSnapNearestChange(loopView, item);

    protected virtual void OnSnapNearestChange(List view, ListItem item) => UpdatePage(view.NearestIndex);

    protected virtual void UpdatePage(int index)
    {
        this.index = index;
        if (!HasPoint || pointRoot == null || lenght == 0)
            return;
        for (var i = 0; i < pointRoot.Children.Count; i++)
            pointRoot[i].GetComponent<Toggle>()?.SetWithoutEvent(i == CaculateRealIndex(index));
    }

    void ShowPoints()
    {
        if (!HasPoint || pointRoot == null)
            return;
        WindowMotion.Show(pointRoot, lenght > 1);
        if (lenght < 2)
            return;
        pointRoot.AddChildsMtp(point?.Node, lenght, static (dot, _) => dot.GetComponent<Toggle>()?.Interactable = false);
        UpdatePage(loopView.NearestIndex);
    }

    // Turning by themselves

    /// <summary>Each page leads to a place of its own.</summary>
    protected virtual bool LeadsElsewhere => true;

    void OnDragBegan()
    {
        moveTimer = 0;
        autoPlay = false;
    }

    void OnDragEnded() => autoPlay = true;

    protected override void OnUpdate()
    {
        if (!autoPlay || lenght == 0 || Pointer.IsAtRest)
            return;
        if (moveTimer <= moveRate)
        {
            moveTimer += Clock.FrameTime;
            return;
        }
        if (RefreshIfLenghtChange())
            return;
        moveTimer = 0;
        if (lenght < 2)
            return;
        NoteOther();
        loopView.SnapTo(index + 1);
    }

    /// <summary>A tap that is on its way was meant for the page that goes. He looks at it, and the next one turns soon.</summary>
    void NoteOther()
    {
        if (LeadsElsewhere)
            Surprise.Note(loopView.Node, time: Surprise.Reflex);
    }
}

/// <summary>The same pages for an owner who hands them over; there is nothing before the first one.</summary>
public abstract class SimpleAutoScrollPageView<T> : BasePageView<T>
{
    protected void LoadInner(List<T> next)
    {
        Show(next);
        ActiveRoot(lenght > 0);
    }

    protected override List<T>? GetActiveList() => list;

    protected sealed override ListItem? GetItemByIndex(List view, int index) =>
        index < 0 ? null : OnGetItemByIndex(view, list![index % lenght]);

    protected abstract ListItem? OnGetItemByIndex(List view, T data);
}
