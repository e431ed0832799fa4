using Vorna.Engine;

namespace Vorna;

// A page fills the screen and hides all else. When it closes, the one that it has hidden comes back.
public sealed partial class UIManager
{
    /// <summary>The page that hides the others.</summary>
    UISession? currentPage;

    /// <summary>Those that it and its predecessors have hidden, the nearest at the end.</summary>
    readonly List<UISession> pagesBehind = [];

    /// <summary>The boxes behind one that stands alone, the nearest at the end.</summary>
    readonly List<BaseUI> boxesBehind = [];

    bool hasPage;

    public string? CurrentUI => currentPage?.Opening.Data.name;

    /// <summary>The page that hides the others, as it was opened; null when it has been closed.</summary>
    public UIOpening? CurrentPage => currentPage is { } current && ExistUI(current.Opening.Data) ? current.Opening : default(UIOpening?);

    /// <summary>Whether it is open behind another page and comes back when that one closes.</summary>
    public bool IsCovered(UIData data) => pagesBehind.Exists(page => page.Is(data)) && !ExistUI(data);

    /// <summary>They come back one after the other when what covers them closes, and with them the bar that leads from one to another.</summary>
    internal IReadOnlyList<Node> CoveredPages => [.. pagesBehind.Select(static page => page.UI).Append(Loaded(UIDataMgr.UINavBar)).Select(static window => window.Alive()?.Node).OfType<Node>()];

    /// <summary>Leads from the page that covers another one back to it, as it was opened.</summary>
    public void BringBack(UIData data)
    {
        if (!IsCovered(data))
            return;
        var page = pagesBehind.Find(page => page.Is(data))!;
        pagesBehind.RemoveAll(page => page.Is(data));
        ShowUIForms(page.Opening, page.Callback);
    }

    /// <summary>Closing the current page opens this one.</summary>
    public void AppendBasicUI(UIOpening opening, Action? callback = null) => pagesBehind.Add(new UISession(null, opening, callback));

    /// <summary>The first page has its own way in.</summary>
    void DissolvePage()
    {
        if (hasPage)
            WindowMotion.Dissolve(uiRoot);
        hasPage = true;
    }

    void HideOthers(BaseUI window, UIOpening opening, Action? callback)
    {
        foreach (var other in open.ToArray())
        {
            if (other == window || other.IsStatic || window.NotHideNav && other.OwnerUIData == UIDataMgr.UINavBar)
                continue;
            // Boxes don't come back.
            if (other.CurrentUIType.IsBox)
                other.TakeAway();
            other.HideImemediately();
            PopUISequence(other);
        }
        boxesBehind.Clear();
        interrupted.Clear();

        if (currentPage is { } former && former.UI != window)
        {
            pagesBehind.RemoveAll(page => page.UI == former.UI);
            pagesBehind.Add(former);
        }
        currentPage = new UISession(window, opening, callback);
    }

    void HideBox(BaseUI window)
    {
        if (On(UIFormType.PopUp).FirstOrDefault() is not { } top || top == window)
            return;
        PopUISequence(top);
        top.Hiding();
        boxesBehind.Add(top);
    }

    /// <summary>What this one had hidden comes back.</summary>
    void Restore(BaseUI closed)
    {
        if (closed.CurrentUIType.HidesBox)
            RestoreBox();
        else if (closed.CurrentUIType.HidesOthers)
            RestorePage(closed.OwnerUIData!);
    }

    void RestoreBox()
    {
        while (TakeLast(boxesBehind) is { } box)
        {
            if (box is not { IsDestroyed: false, DestroyFlag: false })
                continue;
            ShowAgain(box);
            return;
        }
    }

    void RestorePage(UIData closed)
    {
        while (TakeLast(pagesBehind) is { } page)
        {
            var window = page.UI.Alive();
            if (window != null && page.Is(closed))
            {
                currentPage = null;
                continue;
            }
            // One that was opened for something else meanwhile is opened again.
            if (window != null && window.OpenedWith == page.Opening.Arg)
            {
                DissolvePage();
                ShowAgain(window);
                currentPage = page;
                return;
            }
            currentPage = null;
            // A box lies over a page, which has to be there first.
            if (OpensAsBox(page.Opening.Data))
                HoldPops(() => RestorePage(closed));
            ShowUIForms(page.Opening, page.Callback);
            return;
        }
    }

    static T? TakeLast<T>(List<T> list) where T : class
    {
        if (list.Count == 0)
            return null;
        var last = list[^1];
        list.RemoveAt(list.Count - 1);
        return last;
    }

    bool OpensAsBox(UIData data)
    {
        var window = Loaded(data) ?? Make(data);
        window?.SetBasicInfo();
        return window?.CurrentUIType.IsBox == true;
    }

    void ShowAgain(BaseUI window)
    {
        window.FinishHiding();
        window.Redisplay();
        PushUISequence(window);
        BringToFront(window);
        Surprise.Note(window.Node);
        // Behind another one it has heard of no purchase, and of no new day.
        EventManager.Inst.moneyChanged.Invoke(PlayerData.Inst.gold, PlayerData.Inst.diamond);
        if (TimeHelper.Today != window.SeenOn)
            EventManager.Inst.DayBegan.Invoke();
    }

    /// <summary>How a page was opened. Without a window it opens anew.</summary>
    sealed record UISession(BaseUI? UI, UIOpening Opening, Action? Callback)
    {
        public bool Is(UIData data) => Opening.Data.name == data.name;
    }
}
