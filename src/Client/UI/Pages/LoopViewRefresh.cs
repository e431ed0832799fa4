using Vorna.Engine;

namespace Vorna;

/// <summary>What the first or last row of a list tells while it refreshes or loads more. Any of the parts can be missing.</summary>
public class LoadWidget : Component
{
    [Bind] public readonly Node? release = null;
    [Bind] public readonly Node? loading = null;
    [Bind] public readonly Node? loaded = null;
    [Bind] public readonly Node? end = null;
}

/// <summary>
/// A list that is pulled down to refresh it and up to load more. It has a row before those of its owner and one behind them,
/// from the templates "refresh" and "last"; without templates of its own it takes the usual ones.
/// </summary>
public sealed class LoopViewRefresh : Component
{
    const string RefreshRow = "refresh", LoadRow = "last";

    /// <summary>An answer that has not come after so many seconds does not come: the mark stops turning.</summary>
    const float LongestWait = 15;

    [Bind] readonly int m_refreshHeight = 100;
    [Bind] readonly int m_loadHeight = 100;

    List? m_loopView;
    Action<Action<int>>? refreshAction, loadAction;
    Func<List, int, ListItem?>? itemAction;
    int rows;

    List View => m_loopView ??= GetComponent<List>()!;

    public bool isInited => View.IsInited;

    /// <summary>More comes by itself as soon as the last row is seen, and not only when he pulls.</summary>
    public bool LoadsWhenSeen { set => View.LoadTip.LoadsWhenSeen = value; }

    /// <summary>As <see cref="List.SubjectOf"/>; the first row has the index 1.</summary>
    public Func<int, object?> SubjectOf { set => View.SubjectOf = index => index > 0 && index <= rows ? value(index) : null; }

    /// <summary>The owner loads when he is asked, and calls the given action when it is done or has failed.</summary>
    public void RegisterRequestHandler(Action<Action<int>>? refreshAction, Action<Action<int>>? loadAction, Func<List, int, ListItem?> itemAction) =>
        (this.refreshAction, this.loadAction, this.itemAction) = (refreshAction, loadAction, itemAction);

    public void InitView(int count)
    {
        SetUp(View.RefreshTip, m_refreshHeight, UpdateRefreshTip, () => refreshAction);
        SetUp(View.LoadTip, m_loadHeight, UpdateLoadTip, () => loadAction);
        rows = count;
        View.Init(count + 2, MakeRow);
    }

    void SetUp(ListTip tip, int height, Action<ListItem> update, Func<Action<Action<int>>?> request)
    {
        (tip.Height, tip.Update) = (height, update);
        tip.Request = done =>
        {
            var waiting = After(LongestWait, () => done(0));
            void End(int code)
            {
                waiting.Cancel();
                done(code);
            }

            try
            {
                if (request() is { } ask)
                    ask(End);
                else
                    End(0);
            }
            catch (Exception x)
            {
                Log.Exception(x, Describe());
                End(0);
            }
        };
    }

    ListItem? MakeRow(List view, int index)
    {
        if (index > 0 && index < view.Count - 1)
            return itemAction?.Invoke(view, index);
        var row = index == 0 ? NewTip(RefreshRow, "Blueprints/Widgets/RefreshTip") : NewTip(LoadRow, "Blueprints/Widgets/LoadTip");
        if (row != null)
            (index == 0 ? view.RefreshTip : view.LoadTip).Update!(row);
        return row;
    }

    ListItem? NewTip(string own, string usual)
    {
        if (View.HasTemplate(own))
            return View.NewItem(own);
        var template = Templates.Load(usual)!;
        if (!View.HasTemplate(template.Name))
            View.AddTemplate(template);
        return View.NewItem(template.Name);
    }

    void UpdateRefreshTip(ListItem row) => Show(row, View.RefreshTip.State, m_refreshHeight, TipState.WaitRelease | TipState.WaitLoad);

    void UpdateLoadTip(ListItem row) => Show(row, View.LoadTip.State, m_loadHeight, ~(TipState.None | TipState.Loaded));

    static void Show(ListItem row, TipState state, int height, TipState high)
    {
        row.Length = (state & high) != 0 ? height : 0;
        if (row.GetComponent<LoadWidget>() is not { } parts)
            return;
        parts.release?.SetActive(state == TipState.WaitRelease);
        parts.loading?.SetActive(state == TipState.WaitLoad);
        parts.end?.SetActive(state == TipState.NoMore);
    }

    // What the owner asks for

    public void RefreshView(int count)
    {
        rows = count;
        View.Refresh(count + 2);
    }

    /// <summary>Shows the list from its start while its rows are on their way.</summary>
    public void RefreshViewWithLoading(int count)
    {
        (View.RefreshTip.State, View.LoadTip.State) = (TipState.WaitLoad, TipState.None);
        rows = count;
        View.SetCount(count + 2);
        After(LongestWait, () =>
        {
            if (View.RefreshTip.State == TipState.WaitLoad)
                UpdateRefreshTipStatus(View.Count - 2, TipState.None);
        });
    }

    public void UpdateRefreshTipStatus(int count, TipState status)
    {
        View.RefreshTip.State = status;
        RefreshView(count);
    }

    public void UpdateLoadTipStatus(int count, TipState status)
    {
        View.LoadTip.State = status;
        RefreshView(count);
    }

    public void ResetListView() => View.Reset();

    public void MovePanelToItemIndex(int target) => View.MoveTo(target);
}
