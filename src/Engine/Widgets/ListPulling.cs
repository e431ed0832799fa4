namespace Vorna.Engine;

/// <summary>A list that is pulled beyond its start is refreshed, and beyond its end it loads more. Its first and its last row tell of it.</summary>
sealed class ListPulling(List list)
{
    bool isAsking;

    public ListTip Refreshing { get; } = new();

    public ListTip Loading { get; } = new();

    /// <summary>How many rows of the tips stand before and behind all others.</summary>
    public int Before => Refreshing.Make == null ? 0 : 1;

    public int Behind => Loading.Make == null ? 0 : 1;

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
        if (tip.Update == null || tip.State is not (TipState.None or TipState.WaitRelease))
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
        if (Refreshing.State == TipState.WaitRelease && list.ShownItem(0) is { } first)
            Ask(Refreshing, first);
        if (Loading.State == TipState.WaitRelease && list.ShownItem(list.Count - 1) is { } last)
            Ask(Loading, last);
    }

    /// <summary>Where the owner wants it so, nobody has to pull.</summary>
    public void LoadWhenSeen()
    {
        if (list.Shown is [.., var last] && last.Index == list.Count - 1 && last.Start < list.Offset + list.Seen)
            AskIfWanted(Loading, last);
        // What comes before moves all others on, and a finger holds them.
        if (!list.View.IsDragging && list.Shown is [var first, ..] && first.Index == 0 && first.End >= list.Offset)
            AskIfWanted(Refreshing, first);
    }

    void AskIfWanted(ListTip tip, ListItem row)
    {
        if (!isAsking && tip is { LoadsWhenSeen: true, State: TipState.None, Update: not null })
            Ask(tip, row);
    }

    void Ask(ListTip tip, ListItem row)
    {
        tip.State = TipState.WaitLoad;
        tip.Update?.Invoke(row);

        // An owner who has nothing more answers at once, and must not be asked again for that.
        var (before, isAnswered) = (list.Count, false);
        isAsking = true;
        try
        {
            tip.Request?.Invoke(_ =>
            {
                isAnswered = true;
                if (tip.State == TipState.WaitLoad)
                    tip.State = TipState.None;
                list.Refresh();
            });
        }
        finally
        {
            isAsking = false;
        }
        if (isAnswered && list.Count == before)
            tip.LoadsWhenSeen = false;
    }
}
