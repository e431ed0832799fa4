using Vorna.Engine;

namespace Vorna;

/// <summary>A long list of equal rows, which its owner fills by their numbers. It stands on a node with a list.</summary>
public sealed class ReUseScroll : Component
{
    const float StopCheck = 0.5f;

    [Bind] readonly float m_tophight;
    [Bind] readonly float m_bottomhight;
    [Bind] readonly int m_space;

    Action<Node, int>? m_resetInfo, m_resetInfo1;
    Action? onScrollStop;
    Node? row;
    float rowHeight;
    int firstRows, rested = -1;
    bool isFirst, needDoStop;

    List List => field ??= GetComponent<List>()!;

    public int dataNum => List.Count;

    protected override void OnCreated() => List.View.onMoved.Add(_ => OnRecordDrag());

    /// <param name="Show">From this number on, rows are filled by <paramref name="reset1"/> when the list is laid out anew.</param>
    public void SetAndInit(int total, int hight, Node pre, Action<Node, int> reset, int Show = int.MaxValue, Action<Node, int>? reset1 = null)
    {
        (row, rowHeight, m_resetInfo, firstRows, m_resetInfo1) = (pre, hight, reset, Show, reset1);
        if (!List.HasTemplate(pre.Name))
            List.AddTemplate(pre);
        (List.Gap, List.Padding) = (m_space, new Padding(0, m_tophight, 0, m_bottomhight));
        SetRecords(total);
    }

    /// <summary>Another number of rows, from the top.</summary>
    public void SetRecords(int infos)
    {
        isFirst = true;
        List.Init(infos, static row => row, Make);
        isFirst = false;
    }

    /// <summary>Another number of rows, where the list stands now.</summary>
    public void UpdateScrool(int total)
    {
        List.Refresh(total);
    }

    /// <summary>A row was taken away.</summary>
    public void UpdateScrool(int total, Node obj) => SetRecords(total);

    public void MoveTo(int index) => List.MoveTo(index);

    public Node? GetContent() => List.View.Content;

    ListItem? Make(List list, int index)
    {
        var item = list.NewItem(row!.Name);
        if (item == null)
            return null;
        item.Length = rowHeight;
        (isFirst && index >= firstRows && m_resetInfo1 != null ? m_resetInfo1 : m_resetInfo!)(item.Node, index);
        return item;
    }

    void OnRecordDrag()
    {
        // Rows that are all in view only swing back.
        if (List.View.Content!.Size.Y <= List.View.Node.Size.Y)
            return;
        needDoStop = true;
        UIDataMgr.UIEventPass.Tell(EventPassOp.CLOSEDESC);
        UIDataMgr.UIEventPass.Tell(EventPassOp.CHECKMAXINDEX);
    }

    /// <summary>Called once each time the list has come to rest.</summary>
    public void AddScrollStopListener(Action? stopped)
    {
        CancelScheduled(nameof(AddScrollStopListener));
        onScrollStop = stopped;
        if (stopped != null)
            Every(0, StopCheck, CheckStop, nameof(AddScrollStopListener));
    }

    void CheckStop()
    {
        var place = (int)(List.Progress * 100_000);
        if (needDoStop && place == rested)
        {
            needDoStop = false;
            onScrollStop?.Invoke();
        }
        rested = place;
    }
}
