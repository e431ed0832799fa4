using System.Collections;
using System.Numerics;
using Vorna.Engine;

namespace Vorna;

/// <summary>
/// Opens, stacks, hides and closes all windows. A window is known by the name of its catalogue entry. It is made when it is first opened, and kept when it closes:
/// then it is <see cref="loaded"/>, but no longer <see cref="open"/>.
/// </summary>
/// <remarks>
/// Windows lie on layers (<see cref="UIFormType"/>), and on each the one that was opened last lies on top. A page hides all others and is followed by those that it has
/// hidden (<c>UIManager.Pages</c>); boxes lie over it, with a dark sheet below them (<c>UIManager.Darkness</c>). How all that ends stands in <c>UIManager.Closing</c>.
/// </remarks>
public sealed partial class UIManager : Singleton<UIManager>
{
    /// <summary>Where boxes lie, from the topmost layer down.</summary>
    static readonly UIFormType[] boxLayers = [UIFormType.TopPopUp, UIFormType.H5PopUp, UIFormType.PopUp];

    readonly Node[] layerRoot = new Node[(int)UIFormType.MAX];
    Node uiRoot = null!;

    /// <summary>Every window that has been made, by its name.</summary>
    readonly Dictionary<string, BaseUI> loaded = [];

    /// <summary>What is on the screen, in the order in which it was opened.</summary>
    readonly List<BaseUI> open = [];

    /// <summary>Made ahead of time and still asleep, by their names.</summary>
    readonly Dictionary<string, Node> preloaded = [];

    public static Node UIRoot => Inst.uiRoot;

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

    static void Click(bool hasOwnSound)
    {
        if (!hasOwnSound)
            ClickSound.Play();
    }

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
        // At the end of its way out it can be destroyed.
        Loaded(data)?.FinishHiding();
        if (data.OpensWithSomething)
            Loaded(data)?.EndOpening();
        if (GetUI(data) is { } shown)
        {
            KeepQuestion(shown, opening);
            shown.Redisplay();
        }
        if ((Loaded(data) ?? Make(data)) is not { } window)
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

    BaseUI? Loaded(UIData data) => loaded.GetValueOrDefault(data.name).Alive();

    BaseUI? Make(UIData data)
    {
        var binding = new Node("bind_" + data.name, Node);
        if (!preloaded.Remove(data.name, out var node))
            node = AssetLoader.Load<BaseUI>(data.path, binding)?.Node.Copy();
        if (node == null)
        {
            binding.Destroy();
            return null;
        }

        node.SetParent(layerRoot[0]);
        node.Name = data.name;
        var window = node.GetComponent<BaseUI>()!;
        loaded[data.name] = window;
        binding.SetParent(node);
        return window;
    }

    void Show(BaseUI window, UIOpening opening, Action? callback)
    {
        Tidying.Inst.NoteOpening();
        window.SetBasicInfo();
        window.SetUIData(opening.Data);
        (window.OpenedWith, window.Came) = (opening.Arg, (Surprise.Presses, CurrentUI));
        NoteField(window);
        callback?.Invoke();

        var type = window.CurrentUIType;
        if (type.HidesOthers || type.UIForms_Type == UIFormType.Normal || window.IsPage)
            DissolvePage();
        if (type.HidesBox)
            HideBox(window);
        if (type.HidesOthers)
            HideOthers(window, opening, callback);

        var isNew = opening.Data.OpensWithSomething || !open.Contains(window);
        PushUISequence(window);
        if (type.UIForms_Type >= UIFormType.MAX)
            return;
        BringToFront(window);
        if (isNew)
            Surprise.Note(window.Node);
        window.Node.SetActive(true);
        window.KeepWords(() => opening.Data.Display(window, opening.Arg));
        window.AskAgain();
        SetMask();
    }

    /// <summary>It is open, and lies over the others of its layer.</summary>
    public void PushUISequence(BaseUI eui)
    {
        open.Remove(eui);
        open.Add(eui);
    }

    /// <summary>It is no longer open.</summary>
    public void PopUISequence(BaseUI eui) => open.Remove(eui);

    void BringToFront(BaseUI window)
    {
        window.Node.SetParent(Layer(window.CurrentUIType.UIForms_Type));
        window.Node.SetAsLastSibling();
    }

    /// <summary>Makes windows that will soon open, without waking them.</summary>
    public void PreloadUIAsync(params UIData[] uidatas) => StartRoutine(Preload(uidatas));

    IEnumerator Preload(UIData[] windows)
    {
        foreach (var data in windows.Where(data => !preloaded.ContainsKey(data.name) && !loaded.ContainsKey(data.name)))
        {
            // The window that asks for others is seen first, and one frame does one thing.
            yield return Wait.Seconds(0.1f);
            for (var reading = Templates.Prepare(data.path); !reading.IsCompleted;)
                yield return null;
            if (AssetLoader.Load<BaseUI>(data.path, Node) is not { } template)
                continue;
            yield return null;
            if (!loaded.ContainsKey(data.name))
                preloaded[data.name] = template.Node.Copy();
        }
    }

    // What is open

    public bool ExistUI(UIData data) => GetUI(data) != null;

    public bool ExistUIs(params UIData[] param) => param.Any(ExistUI);

    /// <summary>Whether one of this kind is open.</summary>
    public bool ExistUIs(UIKind kind) => open.Exists(window => window.OwnerUIData!.Is(kind));

    public bool NotExistUIs(params UIData[] param) => !ExistUIs(param);

    public BaseUI? GetUI(UIData uidata) => GetUI(uidata.name);

    public BaseUI? GetUI(string uiname) => loaded.TryGetValue(uiname, out var window) && open.Contains(window) ? window : null;

    public T? GetUI<T>() where T : BaseUI => (T?)GetUI(typeof(T).Name);

    /// <summary>The names of all windows on the screen.</summary>
    public IEnumerable<string> OpenNames => open.Select(static window => window.OwnerUIData!.name);

    /// <summary>Whether it is loaded, shown or not.</summary>
    public bool ExistUIInScene(string uiName) => loaded.ContainsKey(uiName);

    public bool ExistUIInScene(UIData uiName) => ExistUIInScene(uiName.name);

    public bool HasOpenedPopup => open.Exists(static window => boxLayers.Contains(window.CurrentUIType.UIForms_Type));

    public bool HasAutoClosePop => open.Exists(static window => window is IAutoClosePopup && window.CurrentUIType.IsBox);

    /// <summary>What lies on a layer, from the top down.</summary>
    IEnumerable<BaseUI> On(UIFormType layer) => open.Where(window => window.CurrentUIType.UIForms_Type == layer).Reverse();

    /// <summary>The boxes, from the topmost down.</summary>
    IEnumerable<BaseUI> Boxes => boxLayers.SelectMany(On);
}
