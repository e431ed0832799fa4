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
/// A list that is pulled down to refresh it and loads more when its last row is seen, or pulled up. It has a row before those of its owner, who counts them
/// from 1, and one behind them, from the templates "refresh" and "last"; without templates of its own it takes the usual ones.
/// </summary>
public sealed class LoopViewRefresh : Component
{
    const string RefreshRow = "refresh", LoadRow = "last";

    /// <summary>An answer that has not come after so many seconds does not come: the mark stops turning.</summary>
    const float LongestWait = 15;

    [Bind] readonly int m_refreshHeight = 100;
    [Bind] readonly int m_loadHeight = 100;

    List? m_loopView;
    Func<List, int, ListItem?>? itemAction;

    List View => m_loopView ??= GetComponent<List>()!;

    public bool isInited => View.IsInited;

    protected override void OnEnabled()
    {
        View.AskAgain();
        Hear(EventManager.Inst.LineIsBack, View.AskAgain);
    }

    /// <summary>The owner loads when he is asked, and calls the given action when he has an answer, or with <see cref="ListTip.NoAnswer"/>.</summary>
    /// <param name="itemAction">Not needed where the list itself knows its things.</param>
    public void RegisterRequestHandler(Action<Action<int>>? refreshAction, Action<Action<int>>? loadAction, Func<List, int, ListItem?>? itemAction = null)
    {
        this.itemAction = itemAction;
        SetUp(View.RefreshTip, m_refreshHeight, UpdateRefreshTip, refreshAction, RefreshRow, "Blueprints/Widgets/RefreshTip");
        SetUp(View.LoadTip, m_loadHeight, UpdateLoadTip, loadAction, LoadRow, "Blueprints/Widgets/LoadTip");
        View.LoadTip.LoadsWhenSeen = loadAction != null;
    }

    /// <param name="subjectOf">As for any list; the first row has the index 1.</param>
    public void InitView(int count, Func<int, object?> subjectOf) => View.Init(count + 2, subjectOf, (view, index) => itemAction?.Invoke(view, index));

    void SetUp(ListTip tip, int height, Action<ListItem> update, Action<Action<int>>? request, string own, string usual)
    {
        (tip.Height, tip.Update) = (height, update);
        tip.Make = () =>
        {
            var row = NewTip(own, usual);
            if (row != null)
                update(row);
            return row;
        };
        tip.Request = request == null ? null : done =>
        {
            var waiting = After(LongestWait, () => done(ListTip.NoAnswer));
            void End(int code)
            {
                waiting.Cancel();
                if (!IsDestroyed)
                    done(code);
            }

            try
            {
                request(End);
            }
            catch (Exception x)
            {
                Log.Exception(x, Describe());
                End(0);
            }
        };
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

    public void RefreshView(int count) => View.Refresh(count + 2);

    /// <summary>Shows the list from its start while its rows are on their way.</summary>
    public void RefreshViewWithLoading(int count)
    {
        Await();
        View.SetCount(count + 2);
    }

    void Await()
    {
        (View.RefreshTip.State, View.LoadTip.State) = (TipState.WaitLoad, TipState.None);
        After(LongestWait, () =>
        {
            if (View.RefreshTip.State != TipState.WaitLoad)
                return;
            View.RefreshTip.State = TipState.None;
            View.Refresh();
        });
    }

    /// <summary>For a list that knows its things: nothing is known of them yet, and they are on their way.</summary>
    internal void ShowLoading()
    {
        Await();
        View.Refresh(fromTop: true);
    }

    /// <summary>For a list that knows its things: before it is shown for the first time it can be pulled already.</summary>
    internal void Load(Action<Action<int>>? refresh, Action<Action<int>>? more)
    {
        RegisterRequestHandler(refresh, more);
        View.SetCount(View.Count + 2);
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

/// <summary>For lists that know their things, and stand on a node with a <see cref="LoopViewRefresh"/>.</summary>
public static class PulledLists
{
    extension(List list)
    {
        /// <summary>
        /// The owner loads when he is asked, and calls the given action when he has an answer, or with <see cref="ListTip.NoAnswer"/>: then the list looks
        /// again what there is. For more it asks when its last row is seen, and stops when an answer brings nothing new.
        /// </summary>
        public void OnPull(Action<Action<int>>? refresh, Action<Action<int>>? more) => list.GetComponent<LoopViewRefresh>()!.Load(refresh, more);

        /// <summary>The same for a conversation, which goes on above its first row.</summary>
        public void LoadsOlder(Action<Action<int>> older)
        {
            list.OnPull(older, null);
            list.RefreshTip.LoadsWhenSeen = true;
        }

        /// <summary>Begins anew, and says that the rows are on their way.</summary>
        public void ShowLoading() => list.GetComponent<LoopViewRefresh>()!.ShowLoading();
    }
}
