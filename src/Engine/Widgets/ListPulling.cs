namespace Vorna.Engine;

/// <summary>
/// A list that is pulled beyond its start is refreshed, and beyond its end it loads more, which also comes by itself to whoever sees that end. Its first and
/// its last row tell of it.
/// </summary>
sealed class ListPulling(List list)
{
    public ListTip Refreshing { get; } = new(() => list.Shown.FirstOrDefault(static row => row.Subject != null)?.Subject);

    public ListTip Loading { get; } = new(() => list.Shown.LastOrDefault(static row => row.Subject != null)?.Subject);

    /// <summary>How many rows of the tips stand before and behind all others.</summary>
    public int Before => Refreshing.Make == null ? 0 : 1;

    public int Behind => Loading.Make == null ? 0 : 1;

    /// <summary>It is known what there is, or that there is nothing.</summary>
    public bool IsSettled => !Refreshing.IsOwed && !Loading.IsAsking && !Loading.HasMore;

    /// <summary>The tip whose row has an index.</summary>
    public ListTip? TipAt(int index) => Before > 0 && index == 0 ? Refreshing : Behind > 0 && index == list.Count - 1 ? Loading : null;

    public void WhileDragged()
    {
        list.Fill();
        if (list.Shown.Count == 0)
            return;
        var (min, max) = list.Range;
        if (list.Shown[0].Index == 0)
            Pull(Refreshing, list.Shown[0], min[list.Axis] - list.Offset);
        if (list.Shown[^1].Index == list.Count - 1)
            Pull(Loading, list.Shown[^1], list.Offset - max[list.Axis]);
    }

    void Pull(ListTip tip, ListItem row, float way)
    {
        if (tip.Update == null || tip.Request == null || tip.IsAsking || tip.State is not (TipState.None or TipState.WaitRelease))
            return;
        // The row itself has grown since it waits to be released.
        var next = way + (tip.State == TipState.WaitRelease ? row.Length : 0) > tip.Height ? TipState.WaitRelease : TipState.None;
        if (next == tip.State)
            return;
        tip.State = next;
        tip.Update(row);
        list.Fill();
    }

    public void AfterDrag()
    {
        foreach (var tip in (ListTip[])[Refreshing, Loading])
            if (tip.State == TipState.WaitRelease)
            {
                Mark(tip);
                tip.Ask(list.Refresh);
            }
    }

    /// <summary>Asks for what the list begins with. Until that is known it says neither that there is nothing nor what comes next.</summary>
    public void Begin()
    {
        Refreshing.Forget();
        Refreshing.IsOwed = true;
        list.Refresh(fromTop: true);
        Refreshing.Ask(list.Refresh);
    }

    /// <summary>In each frame in which the list is seen, once it is settled what it shows.</summary>
    public void AskWhenSeen()
    {
        if (Refreshing is { IsOwed: true, MayAsk: true })
            Refreshing.Ask(list.Refresh);
        // What comes next is known once it has begun anew.
        if (Refreshing.IsAsking || Refreshing.State == TipState.WaitLoad)
            Loading.Forget();
        else if (Loading.MayAsk && list.Shown is [.., var last] && last.Index == list.Count - 1 && last.Start < list.Offset + list.Seen + List.Near && Loading.HasMore)
            Loading.Ask(list.Refresh);
        // What comes before moves all others on, and a finger holds them.
        if (Refreshing.MayAsk && !list.View.IsDragging && list.Shown is [var first, ..] && first.Index == 0 && first.End >= list.Offset && Refreshing.HasMore)
            Refreshing.Ask(list.Refresh);
        foreach (var tip in (ReadOnlySpan<ListTip>)[Refreshing, Loading])
            if (tip.IsLate)
                Mark(tip);
    }

    /// <summary>Says that something is on its way. Where there is nothing else yet, it is seen.</summary>
    void Mark(ListTip tip)
    {
        tip.State = TipState.WaitLoad;
        if (list.Shown.All(static row => row.Subject == null))
            list.Refresh();
        else if (list.ShownItem(tip == Loading ? list.Count - 1 : 0) is { } row)
            tip.Update?.Invoke(row);
    }
}
