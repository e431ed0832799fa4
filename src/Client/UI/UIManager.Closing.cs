using Vorna.Engine;

namespace Vorna;

// The ways to close:
//   CloseUIForms       one window. It is kept, and what it had hidden comes back.
//   CloseAlsoCovered   a page, also when another one covers it.
//   DestoryUIForms     one window, or all of a kind, which are made anew the next time.
//   DestroyFlags       what goes down with another window.
//   DestroyPopups      all boxes, at once.
//   DestroyAll         everything: he goes to another part of the game, or another player comes.
public sealed partial class UIManager
{
    /// <summary>Closes a window; the callback runs when it has left the screen.</summary>
    public void CloseUIForms(UIData data, Action? closed = null, bool anim = true)
    {
        if (GetUI(data) is { } window)
        {
            PopUISequence(window);
            Guard.Run($"{data.name}: hiding", () => Hide(window, Surprise.Following(closed), anim));
            Guard.Run($"{data.name}: closing", window.Closing);
            Guard.Run($"{data.name}: showing what was behind", () => Restore(window));
            GiveKeysBack(window);
            CrashSightUtils.TrackPageClose(data.name);
            interrupted.RemoveAll(former => former.Box == window);
            // What he was about to tap in a box that goes by itself means nothing behind it.
            if (window == maskOwner && window.GetComponentInChildren<Button>(withInactive: true) != null)
                foreach (var behind in open)
                    Surprise.NoteUncovered(behind.Node);
        }
        SetMask();
        // Whoever closes a window often opens the next one at once; that one goes first.
        After(0, CheckPopList);
        EventManager.Invoke(EventEnum.AnyUIClose, data);
        Tidying.Inst.Soon();
    }

    void Hide(BaseUI window, Action? closed, bool anim)
    {
        if (anim && window.IsPage)
            DissolvePage();
        if (anim && !window.IsPage)
            window.Hiding(closed);
        else
            window.HideImemediately(closed);
    }

    /// <summary>Closes a page also when another one covers it: then it doesn't come back.</summary>
    public void CloseAlsoCovered(UIData data, bool anim = true)
    {
        if (IsCovered(data))
            pagesBehind.RemoveAll(page => page.Is(data));
        else
            CloseUIForms(data, null, anim);
    }

    public void DestoryUIForms(UIData data, bool anim = true)
    {
        if (loaded.GetValueOrDefault(data.name) is not { } window)
            return;
        if (ExistUI(data))
            CloseUIForms(data, () => Destroy(window), anim);
        else
            Destroy(window);
    }

    /// <summary>All of a kind, open or not.</summary>
    /// <param name="areBehind">Only those that another page covers.</param>
    public void DestoryUIForms(UIKind kind, bool areBehind = false, bool anim = true)
    {
        foreach (var data in loaded.Values.Select(static window => window.OwnerUIData).OfType<UIData>().Where(data => data.Is(kind) && (!areBehind || IsCovered(data))).ToArray())
            DestoryUIForms(data, anim);
    }

    void Destroy(BaseUI window)
    {
        pagesBehind.RemoveAll(page => page.UI == window);
        boxesBehind.Remove(window);
        PopUISequence(window);
        if (loaded.GetValueOrDefault(window.Node.Name) == window)
            loaded.Remove(window.Node.Name);
        window.DestroySelf();
    }

    /// <summary>Destroys the windows that depend on another one. A page among them gives way to the one behind it.</summary>
    public void DestroyFlags(string flag)
    {
        var page = currentPage?.UI is { OwnerUIData: { } shown } && shown.flag == flag ? shown : null;
        foreach (var window in loaded.Values.Where(window => window.OwnerUIData is { } data && data.flag == flag && data != page).ToArray())
            Destroy(window);
        if (page != null)
            DestoryUIForms(page, anim: false);
        SetMask();
    }

    /// <summary>Takes all pop-ups off the screen at once and keeps them loaded.</summary>
    public void DestroyPopups()
    {
        boxesBehind.Clear();
        interrupted.Clear();
        foreach (var box in open.FindAll(static window => window.CurrentUIType.IsBox))
        {
            PopUISequence(box);
            box.TakeAway();
            box.Node.SetActive(false);
        }
        SetMask();
    }

    /// <summary>Destroys every window, except a running game when <paramref name="ignoreGame"/> is set. Most of what was to pop up for the player waits until he is back in the hall.</summary>
    public void DestroyAll(bool clearPopCache, bool ignoreGame)
    {
        StopSystemNotice();
        var games = ignoreGame ? open.FindAll(static window => window.OwnerUIData == UIDataMgr.UIBingo || window.OwnerUIData == UIDataMgr.UILudo) : [];
        foreach (var window in open.Except(games).ToArray())
            Guard.Run($"{window.Node.Name}: closing", window.Closing);
        foreach (var window in loaded.Values.Except(games).ToArray())
            window.DestroySelf();

        loaded.Clear();
        open.Clear();
        pagesBehind.Clear();
        boxesBehind.Clear();
        if (currentPage?.UI is not { } current || !games.Contains(current))
            currentPage = null;
        TutorialController.Inst.Break();
        GuideManager.Inst.Break();
        if (clearPopCache)
        {
            ForgetOutdatedPops();
            NotifyMessageSequenceLogic.Inst.ClearSequence();
        }

        foreach (var game in games)
        {
            loaded[game.Node.Name] = game;
            PushUISequence(game);
        }
        SetMask();
    }

    /// <summary>The last boxes to be closed are kept, for they are the first to be opened again. False when there are no others.</summary>
    internal bool ForgetClosedBox()
    {
        const int Kept = 6;
        var closed = loaded.Values.Where(window => window is { IsDestroyed: false, Node.ActiveInHierarchy: false, CurrentUIType.UIForms_Type: UIFormType.PopUp }
            && !open.Contains(window) && !boxesBehind.Contains(window) && pagesBehind.TrueForAll(page => page.UI != window)).ToList();
        if (closed.Count <= Kept)
            return false;
        Destroy(closed.MinBy(static window => window.ClosedAt)!);
        return true;
    }

    // The back key

    /// <summary>It belongs to what lies on top: lessons, guides, panels and boxes go first, then the page. It reaches nothing behind a dark sheet.</summary>
    void GoBack()
    {
        if (ExistUI(UIDataMgr.UITopestCollider) || On(UIFormType.Tutorial).Any(static lesson => Surprise.IsAt(lesson.Node) || lesson.GoBack()))
            return;
        var owner = TopestPop.MaskOwner;
        foreach (var box in Boxes.ToArray())
        {
            if (GoesBack(box) || box == owner)
                return;
        }
        _ = On(UIFormType.Fixed).Concat(On(UIFormType.Normal)).ToArray().Any(GoesBack);
    }

    /// <summary>What would go with a tap beside it goes first.</summary>
    static bool GoesBack(BaseUI window) =>
        Surprise.IsAt(window.Node) || window.Node.GetComponentsInChildren<EmptyClickClose>().Any(static menu => menu.PutAway()) || window.GoBack();
}
