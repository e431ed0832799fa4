using System.Collections;
using System.Numerics;
using SkiaSharp;
using Vorna.Engine;

namespace Vorna;

/// <summary>
/// Opens, stacks, hides and closes all windows. A window is known by the name of its catalogue entry; closed ones are kept and shown again.
/// </summary>
public sealed partial class UIManager : Singleton<UIManager>
{
    const float DimAlpha = 0.72f, LightDimAlpha = 0.2f;

    readonly Node[] layerRoot = new Node[(int)UIFormType.MAX];
    readonly Dictionary<string, BaseUI> loadedUI = [];
    readonly Dictionary<string, BaseUI> existUI = [];
    readonly Dictionary<UIFormType, List<BaseUI>> existUISequence = [];
    readonly List<BaseUI> uiBackgroundPops = [];
    readonly List<UISession> uiBasicSequence = [];
    readonly Dictionary<string, Node> preloadAssets = [];
    Node uiRoot = null!;
    Image mask = null!, formerMask = null!;
    BaseUI? maskOwner, formerOwner;
    (BaseUI? Below, float Alpha) darkness;
    Tween? darkening;
    UISession? currentBasicSession;
    bool hasPage;

    public static Node UIRoot => Inst.uiRoot;

    static void Click(bool hasOwnSound)
    {
        if (!hasOwnSound)
            ClickSound.Play();
    }

    /// <summary>The canvas of a layer.</summary>
    public Node Layer(UIFormType type) => layerRoot[(int)type];

    protected override void OnCreated()
    {
        base.OnCreated();
        LocalizationManager.Language = LanguageManager.Inst.LanguageStrLower;
        Button.Tapped.Add(static button => Click(button.HasOwnSound));
        Toggle.Tapped.Add(static toggle => Click(toggle.HasOwnSound));
        uiRoot = Stretched(Scene.Find("UICanvas") ?? new Node("UICanvas", Scene.Current.Root));
        for (var i = 0; i < layerRoot.Length; i++)
            layerRoot[i] = Stretched(new Node(((UIFormType)i).ToString(), uiRoot));

        mask = MakeMask();
        formerMask = MakeMask();
        EventManager.AddEvent(EventEnum.INPUT_ESC, this, GoBack);
        EventManager.Inst.CloseYesAndNoUI += ForgetQuestion;
    }

    Image MakeMask()
    {
        var node = Stretched(new Node("Mask", layerRoot[(int)UIFormType.PopUp]));
        node.SetActive(false);
        node.AddComponent<Backdrop>();
        var sheet = node.AddComponent<Image>();
        sheet.Color = new SKColor(0x06, 0x22, 0x3A, 0);
        return sheet;
    }

    static readonly UIFormType[] popupLayers = [UIFormType.TopPopUp, UIFormType.H5PopUp, UIFormType.PopUp];

    /// <summary>
    /// The back key belongs to what lies on top: lessons, guides, panels and boxes go first, then the page. It reaches nothing behind a dark sheet.
    /// </summary>
    void GoBack()
    {
        if (ExistUI(UIDataMgr.UITopestCollider) || Shown(UIFormType.Tutorial).Any(static lesson => Surprise.IsAt(lesson.Node) || lesson.GoBack()))
            return;
        var owner = TopestPop.MaskOwner;
        foreach (var box in popupLayers.SelectMany(layer => Shown(layer).Reverse()).ToArray())
        {
            if (GoesBack(box) || box == owner)
                return;
        }
        _ = Shown(UIFormType.Normal).Concat(Shown(UIFormType.Fixed)).Reverse().Any(GoesBack);
    }

    /// <summary>What would go with a tap beside it goes first.</summary>
    static bool GoesBack(BaseUI window) =>
        Surprise.IsAt(window.Node) || window.Node.GetComponentsInChildren<EmptyClickClose>().Any(static menu => menu.PutAway()) || window.GoBack();

    static Node Stretched(Node node)
    {
        node.AnchorMin = Vector2.Zero;
        node.AnchorMax = Vector2.One;
        node.SizeDelta = Vector2.Zero;
        return node;
    }

    // Opening

    public void ShowUIForms<TArg>(UIData<TArg> data, TArg arg) => ShowUIForms(data.With(arg));

    /// <summary>Opens it unless the player has asked not to see it again.</summary>
    public void ShowUIForms(UIOpening opening, Action? callback, string dontPopKey)
    {
        if (!PlayerPrefsUtil.GetBoolWithID(dontPopKey, false, "_"))
            ShowUIForms(opening, callback);
    }

    /// <summary>
    /// Opens a window, or brings it to the front. The callback runs before it is shown. When there is no such window yet, the player is told.
    /// </summary>
    public void ShowUIForms(UIOpening opening, Action? callback = null)
    {
        var data = opening.Data;
        loadedUI.GetValueOrDefault(data.name).Alive()?.FinishHiding();
        if (data.OpensWithSomething)
            loadedUI.GetValueOrDefault(data.name)?.EndOpening();
        if (existUI.TryGetValue(data.name, out var window))
        {
            KeepQuestion(window, opening);
            window.Redisplay();
        }
        else
            window = loadedUI.GetValueOrDefault(data.name).Alive() ?? Create(data);

        if (window == null)
        {
            if (HasTemplate(data))
                ToastByID("damaged_file", ToastDelayType.LongDelay);
            else
                NotOpenYet();
            return;
        }
        CrashSightUtils.TrackPageOpen(data.name);
        TrackEventManager.TagVisit(data.name, CurrentUI ?? "");
        Show(window, opening, callback);
    }

    BaseUI? Create(UIData data)
    {
        var binding = new Node("bind_" + data.name, Node);
        if (!preloadAssets.Remove(data.name, out var node))
            node = AssetLoader.Load<BaseUI>(data.path, binding)?.Node.Copy();
        if (node == null)
        {
            binding.Destroy();
            return null;
        }

        node.SetParent(layerRoot[0]);
        node.Name = data.name;
        var window = node.GetComponent<BaseUI>()!;
        loadedUI[data.name] = window;
        binding.SetParent(node);
        return window;
    }

    void Show(BaseUI window, UIOpening opening, Action? callback)
    {
        Tidying.Inst.NoteOpening();
        var data = opening.Data;
        window.SetBasicInfo();
        window.SetUIData(data);
        (window.OpenedWith, window.Came) = (opening.Arg, (Surprise.Presses, CurrentUI));
        NoteField(window);
        callback?.Invoke();

        var type = window.CurrentUIType.UIForms_Type;
        var mode = window.CurrentUIType.UIForms_ShowMode;
        if (type == UIFormType.Normal || IsFullScreen(type, mode) || window.IsPage)
            LeavePage();
        if (IsReversePopup(type, mode))
            PushBackTopPopup(window);
        if (IsFullScreen(type, mode))
            HideOthers(window, opening, callback);

        PopUISequence(window);
        var isNew = data.OpensWithSomething || !existUI.ContainsKey(data.name);
        existUI[data.name] = window;
        PushUISequence(window);
        if (type >= UIFormType.MAX)
            return;

        BringToFront(window);
        if (isNew)
            Surprise.Note(window.Node);
        window.Node.SetActive(true);
        window.KeepWords(() => data.Display(window, opening.Arg));
        window.AskAgain();
        SetMask();
    }

    /// <summary>The first page has its own way in.</summary>
    void LeavePage()
    {
        if (hasPage)
            WindowMotion.Dissolve(uiRoot);
        hasPage = true;
    }

    static bool IsReversePopup(UIFormType type, UIFormShowMode mode) =>
        mode == UIFormShowMode.Reverse && type is UIFormType.PopUp or UIFormType.H5PopUp or UIFormType.TopPopUp;

    static bool IsFullScreen(UIFormType type, UIFormShowMode mode) =>
        mode == UIFormShowMode.HideOther && type is UIFormType.Normal or UIFormType.Fixed;

    void PushBackTopPopup(BaseUI window)
    {
        if (Shown(UIFormType.PopUp).LastOrDefault() is not { } top || top == window)
            return;
        if (existUI.Remove(top.OwnerUIData!.name))
        {
            top.Hiding();
            PopUISequence(top);
        }
        uiBackgroundPops.Add(top);
    }

    void HideOthers(BaseUI window, UIOpening opening, Action? callback)
    {
        foreach (var (name, other) in existUI.ToArray())
        {
            if (other == window || other.IsStatic || window.NotHideNav && other.OwnerUIData == UIDataMgr.UINavBar)
                continue;
            PopUISequence(other);
            // Boxes don't come back.
            if (IsPopup(other))
                other.TakeAway();
            other.HideImemediately();
            existUI.Remove(name);
        }
        uiBackgroundPops.Clear();
        interrupted.Clear();

        if (currentBasicSession is { } current && current.UI != window)
        {
            uiBasicSequence.RemoveAll(session => session.UI == current.UI);
            uiBasicSequence.Add(current);
        }
        currentBasicSession = new UISession(window, opening, callback);
    }

    void BringToFront(BaseUI window)
    {
        window.Node.SetParent(layerRoot[(int)window.CurrentUIType.UIForms_Type]);
        window.Node.SetAsLastSibling();
    }

    /// <summary>Whether it is open behind another page and comes back when that one closes.</summary>
    public bool IsCovered(UIData data) => uiBasicSequence.Exists(session => session.Opening.Data.name == data.name && !ExistUI(data));

    /// <summary>Leads from the page that covers another one back to it, as it was opened.</summary>
    public void BringBack(UIData data)
    {
        if (!IsCovered(data))
            return;
        var session = uiBasicSequence.Find(session => session.Opening.Data.name == data.name)!;
        uiBasicSequence.RemoveAll(other => other.Opening.Data.name == data.name);
        ShowUIForms(session.Opening, session.Callback);
    }

    /// <summary>Closes a page also when another one covers it: then it doesn't come back.</summary>
    public void CloseAlsoCovered(UIData data, bool anim = true)
    {
        if (IsCovered(data))
            uiBasicSequence.RemoveAll(session => session.Opening.Data.name == data.name);
        else
            CloseUIForms(data, null, anim);
    }

    // Closing

    /// <summary>Closes a window; the callback runs when it has left the screen.</summary>
    public void CloseUIForms(UIData data, Action? closed = null, bool anim = true)
    {
        if (existUI.Remove(data.name, out var window))
        {
            PopUISequence(window);
            Guard.Run($"{data.name}: hiding", () => Hide(window, Surprise.Following(closed), anim));
            Guard.Run($"{data.name}: closing", window.Closing);
            Guard.Run($"{data.name}: showing what was behind", () => Restore(window, data));
            GiveKeysBack(window);
            CrashSightUtils.TrackPageClose(data.name);
            interrupted.RemoveAll(former => former.Box == window);
            // What he was about to tap in a box that goes by itself means nothing behind it.
            if (window == maskOwner && window.GetComponentInChildren<Button>(withInactive: true) != null)
                foreach (var behind in existUI.Values)
                    Surprise.Note(behind.Node);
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
            LeavePage();
        if (anim && !window.IsPage)
            window.Hiding(closed);
        else
            window.HideImemediately(closed);
    }

    void Restore(BaseUI window, UIData data)
    {
        var type = window.CurrentUIType.UIForms_Type;
        var mode = window.CurrentUIType.UIForms_ShowMode;
        if (IsReversePopup(type, mode))
            RestorePopup();
        else if (IsFullScreen(type, mode))
            RestorePage(data);
    }

    void RestorePopup()
    {
        while (uiBackgroundPops.Count > 0)
        {
            var behind = uiBackgroundPops[^1];
            uiBackgroundPops.RemoveAt(uiBackgroundPops.Count - 1);
            if (behind is { IsDestroyed: false, DestroyFlag: false })
            {
                ShowAgain(behind, behind.OwnerUIData!);
                return;
            }
        }
    }

    void RestorePage(UIData closed)
    {
        while (uiBasicSequence.Count > 0)
        {
            var session = uiBasicSequence[^1];
            uiBasicSequence.RemoveAt(uiBasicSequence.Count - 1);
            if (session.UI.Alive() != null && session.Opening.Data.name == closed.name)
            {
                currentBasicSession = null;
                continue;
            }
            // One that was opened for something else meanwhile is opened again.
            if (session.UI.Alive() is { } window && window.OpenedWith == session.Opening.Arg)
            {
                LeavePage();
                ShowAgain(window, session.Opening.Data);
                currentBasicSession = session;
                return;
            }
            currentBasicSession = null;
            if (IsBox(session.Opening.Data))
                HoldPops(() => RestorePage(closed));
            ShowUIForms(session.Opening, session.Callback);
            return;
        }
    }

    /// <summary>A box lies over a page, which has to be there first.</summary>
    bool IsBox(UIData data)
    {
        var window = loadedUI.GetValueOrDefault(data.name).Alive() ?? Create(data);
        window?.SetBasicInfo();
        return window != null && IsPopup(window);
    }

    void ShowAgain(BaseUI window, UIData data)
    {
        window.FinishHiding();
        window.Redisplay();
        existUI[data.name] = window;
        PopUISequence(window);
        PushUISequence(window);
        BringToFront(window);
        Surprise.Note(window.Node);
        // Behind another one it has heard of no purchase, and of no new day.
        EventManager.Inst.moneyChanged.Invoke(PlayerData.Inst.gold, PlayerData.Inst.diamond);
        if (TimeHelper.Today != window.SeenOn)
            EventManager.Inst.DayBegan.Invoke();
    }

    // The dark sheet behind pop-ups

    /// <summary>The topmost pop-up, and the topmost one that wants the page behind it dark.</summary>
    public (BaseUI? Top, BaseUI? MaskOwner) TopestPop
    {
        get
        {
            var top = popupLayers.Select(layer => Shown(layer).LastOrDefault()).FirstOrDefault(window => window != null);
            var owner = popupLayers
                .Select(layer => Shown(layer).LastOrDefault(window => window.CurrentUIType.UIForm_LucencyType != UIFormLucenyType.None))
                .FirstOrDefault(window => window != null);
            return (top, owner);
        }
    }

    public void SetMask()
    {
        // Nobody sees what lies behind a page.
        if (TopestPop.MaskOwner is not { IsPage: false } owner)
        {
            Darken(0);
            return;
        }

        // What lay below another box gives way slowly to what lies below this one, for which the fainter of the two is taken.
        if (owner != maskOwner)
        {
            if (owner == formerOwner || formerMask.Alpha <= mask.Alpha)
                (mask, formerMask, formerOwner) = (formerMask, mask, maskOwner);
            maskOwner = owner;
        }
        // Last first, so that taking the owner's place puts it right below the owner.
        mask.Node.SetParent(owner.Node.Parent);
        mask.Node.SetAsLastSibling();
        mask.Node.SiblingIndex = owner.Node.SiblingIndex;
        Darken(owner.CurrentUIType.UIForm_LucencyType == UIFormLucenyType.ImPenetrable ? DimAlpha : LightDimAlpha, owner.DarkAfter);
    }

    void Darken(float to, float after = 0)
    {
        if (darkness == (maskOwner, to))
            return;
        darkness = (maskOwner, to);
        darkening?.Kill();
        mask.Touchable = to > 0;
        formerMask.Touchable = false;
        mask.Node.SetActive(true);
        var from = mask.Alpha;
        var whole = 1 - (1 - from) * (1 - formerMask.Alpha);
        darkening = Tweens.Value(0f, 1, WindowMotion.DimTime, part =>
        {
            mask.Alpha = float.Lerp(from, to, part);
            // Both together leave the page behind them as dark as one.
            formerMask.Alpha = 1 - (1 - float.Lerp(whole, to, part)) / (1 - mask.Alpha);
        }).After(after).Then(() =>
        {
            mask.Node.SetActive(to > 0);
            formerMask.Node.SetActive(false);
        });
    }

    // Destroying

    public void DestoryUIForms(UIData data, bool anim = true)
    {
        if (loadedUI.GetValueOrDefault(data.name) is not { } window)
            return;
        if (existUI.ContainsKey(data.name))
            CloseUIForms(data, () => Destroy(window), anim);
        else
            Destroy(window);
    }

    /// <summary>All of a kind, open or not.</summary>
    /// <param name="areBehind">Only those that another page covers.</param>
    public void DestoryUIForms(UIKind kind, bool areBehind = false, bool anim = true)
    {
        foreach (var window in loadedUI.Values.Select(static window => window.OwnerUIData).OfType<UIData>().Where(window => window.Is(kind) && (!areBehind || IsCovered(window))).ToArray())
            DestoryUIForms(window, anim);
    }

    /// <summary>They come back one after the other when what covers them closes, and with them the bar that leads from one to another.</summary>
    internal IReadOnlyList<Node> CoveredPages =>
        [.. uiBasicSequence.Select(static session => session.UI).Append(loadedUI.GetValueOrDefault(UIDataMgr.UINavBar.name)).Select(static window => window.Alive()?.Node).OfType<Node>()];

    /// <summary>The last boxes to be closed are kept, for they are the first to be opened again. False when there are no others.</summary>
    internal bool ForgetClosedBox()
    {
        const int Kept = 6;
        var closed = loadedUI.Where(entry => !existUI.ContainsKey(entry.Key) && entry.Value is { IsDestroyed: false, Node.ActiveInHierarchy: false, CurrentUIType.UIForms_Type: UIFormType.PopUp }
            && !uiBackgroundPops.Contains(entry.Value) && uiBasicSequence.TrueForAll(session => session.UI != entry.Value)).Select(static entry => entry.Value).ToList();
        if (closed.Count <= Kept)
            return false;
        Destroy(closed.MinBy(static window => window.ClosedAt)!);
        return true;
    }

    void Destroy(BaseUI window)
    {
        uiBasicSequence.RemoveAll(session => session.UI == window);
        if (loadedUI.GetValueOrDefault(window.Node.Name) == window)
            loadedUI.Remove(window.Node.Name);
        window.DestroySelf();
    }

    /// <summary>Destroys every window, except a running game when <paramref name="ignoreGame"/> is set. Most of what was to pop up for the player waits until he is back in the hall.</summary>
    public void DestroyAll(bool clearPopCache, bool ignoreGame)
    {
        var games = ignoreGame
            ? existUI.Where(entry => entry.Key == UIDataMgr.UIBingo.name || entry.Key == UIDataMgr.UILudo.name).ToArray()
            : [];
        StopSystemNotice();
        var kept = games.Select(entry => entry.Value).ToHashSet();

        foreach (var window in existUI.Values.Where(window => !kept.Contains(window)).ToArray())
            Guard.Run($"{window.Node.Name}: closing", window.Closing);
        foreach (var window in loadedUI.Values.Where(window => !kept.Contains(window)).ToArray())
            window.DestroySelf();

        loadedUI.Clear();
        existUI.Clear();
        existUISequence.Clear();
        uiBasicSequence.Clear();
        uiBackgroundPops.Clear();
        if (currentBasicSession?.UI is not { } current || !kept.Contains(current))
            currentBasicSession = null;
        TutorialController.Inst.Break();
        GuideManager.Inst.Break();
        if (clearPopCache)
        {
            ForgetOutdatedPops();
            NotifyMessageSequenceLogic.Inst.ClearSequence();
        }

        foreach (var (name, window) in games)
        {
            loadedUI[name] = window;
            existUI[name] = window;
            PushUISequence(window);
        }
        SetMask();
    }

    /// <summary>Destroys the windows that depend on another one. A page among them gives way to the one behind it.</summary>
    public void DestroyFlags(string flag)
    {
        var page = currentBasicSession?.UI is { OwnerUIData: { } shown } && shown.flag == flag ? shown : null;
        foreach (var (name, window) in loadedUI.Where(entry => entry.Value.OwnerUIData is { } data && data.flag == flag && data != page).ToArray())
        {
            uiBasicSequence.RemoveAll(session => session.UI == window);
            uiBackgroundPops.Remove(window);
            PopUISequence(window);
            loadedUI.Remove(name);
            existUI.Remove(name);
            window.DestroySelf();
        }
        if (page != null)
            DestoryUIForms(page, anim: false);
        SetMask();
    }

    /// <summary>Takes all pop-ups off the screen at once and keeps them loaded.</summary>
    public void DestroyPopups()
    {
        uiBackgroundPops.Clear();
        interrupted.Clear();
        foreach (var (name, window) in existUI.Where(entry => IsPopup(entry.Value)).ToArray())
        {
            PopUISequence(window);
            window.TakeAway();
            window.Node.SetActive(false);
            existUI.Remove(name);
        }
        SetMask();
    }

    static bool IsPopup(BaseUI window) =>
        window.CurrentUIType.UIForms_Type is not (UIFormType.Normal or UIFormType.Fixed or UIFormType.TopFixed);

    // Ahead of time

    /// <summary>Closing the current page opens this one.</summary>
    public void AppendBasicUI(UIOpening opening, Action? callback = null) => uiBasicSequence.Add(new UISession(null, opening, callback));

    /// <summary>Makes windows that will soon open, without waking them.</summary>
    public void PreloadUIAsync(params UIData[] uidatas) => StartRoutine(Preload(uidatas));

    IEnumerator Preload(UIData[] windows)
    {
        foreach (var data in windows.Where(data => !preloadAssets.ContainsKey(data.name) && !loadedUI.ContainsKey(data.name)))
        {
            // The window that asks for others is seen first, and one frame does one thing.
            yield return Wait.Seconds(0.1f);
            for (var reading = Templates.Prepare(data.path); !reading.IsCompleted;)
                yield return null;
            if (AssetLoader.Load<BaseUI>(data.path, Node) is not { } template)
                continue;
            yield return null;
            if (!loadedUI.ContainsKey(data.name))
                preloadAssets[data.name] = template.Node.Copy();
        }
    }

    // Asking

    /// <summary>The names of all windows on the screen.</summary>
    public IEnumerable<string> OpenNames => existUI.Keys;

    public bool ExistUI(UIData data) => existUI.ContainsKey(data.name);

    public bool ExistUIs(params UIData[] param) => param.Any(ExistUI);

    /// <summary>Whether one of this kind is open.</summary>
    public bool ExistUIs(UIKind kind) => existUI.Values.Any(window => window.OwnerUIData!.Is(kind));

    public bool NotExistUIs(params UIData[] param) => !ExistUIs(param);

    /// <summary>Whether it is loaded, shown or not.</summary>
    public bool ExistUIInScene(string uiName) => loadedUI.ContainsKey(uiName);

    public bool ExistUIInScene(UIData uiName) => ExistUIInScene(uiName.name);

    public BaseUI? GetUI(UIData uidata) => GetUI(uidata.name);

    public BaseUI? GetUI(string uiname) => existUI.GetValueOrDefault(uiname);

    public T? GetUI<T>() where T : BaseUI => (T?)GetUI(typeof(T).Name);

    public string? CurrentUI => currentBasicSession?.Opening.Data.name;

    /// <summary>The page that hides the others, as it was opened; null when it has been closed.</summary>
    public UIOpening? CurrentPage => currentBasicSession is { } current && ExistUI(current.Opening.Data) ? current.Opening : default(UIOpening?);

    public bool HasOpenedPopup => Shown(UIFormType.PopUp).Count + Shown(UIFormType.TopPopUp).Count + Shown(UIFormType.H5PopUp).Count > 0;

    public bool HasAutoClosePop => existUI.Values.Any(window => IsPopup(window) && window is IAutoClosePopup);

    IReadOnlyList<BaseUI> Shown(UIFormType layer) => existUISequence.GetValueOrDefault(layer) ?? [];

    public void PushUISequence(BaseUI eui)
    {
        var type = eui.CurrentUIType.UIForms_Type;
        if (!existUISequence.TryGetValue(type, out var layer))
            existUISequence[type] = layer = [];
        layer.Add(eui);
    }

    public void PopUISequence(BaseUI eui)
    {
        foreach (var layer in existUISequence.Values)
            layer.RemoveAll(window => window == eui);
    }

    /// <summary>How a full-screen window was opened. Without a window it opens anew.</summary>
    sealed record UISession(BaseUI? UI, UIOpening Opening, Action? Callback);
}
