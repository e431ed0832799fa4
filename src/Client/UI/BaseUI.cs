using System.Diagnostics;
using Vorna.Engine;

namespace Vorna;

/// <summary>
/// A window. Controls are fetched and bound in <see cref="InitComponent"/>, bus events in <see cref="RegisterEvents"/> (hiding drops them),
/// and every <see cref="Display"/> fills everything again, because closed windows are kept and shown once more.
/// </summary>
public abstract class BaseUI : BaseBehaviour
{
    protected Node m_panel = null!;
    bool isAwake;

    protected BaseUI() => CurrentUIType = new UIType();

    public bool DestroyFlag { get; private set; }

    /// <summary>A static window stays when a full-screen window opens.</summary>
    public bool IsStatic { get; protected set; }

    /// <summary>A box that fills the screen: it comes and goes as any other page does.</summary>
    public virtual bool IsPage => false;

    /// <summary>Seconds until the page behind a box grows dark. Taps don't reach it meanwhile.</summary>
    public virtual float DarkAfter => 0;

    /// <summary>The navigation bar stays when this window opens.</summary>
    public bool NotHideNav { get; protected set; }

    public UIType CurrentUIType { get; set; }

    public UIData? OwnerUIData { get; private set; }

    public void SetUIData(UIData data) => OwnerUIData = data;

    /// <summary>What it shows now.</summary>
    internal object? OpenedWith { get; set; }

    /// <summary>The press before it came, and the page on which it did.</summary>
    internal (long Press, string? Page) Came { get; set; }

    /// <summary>What opens it as it stands now.</summary>
    protected virtual UIOpening AsItStands => new(OwnerUIData!, OpenedWith);

    /// <summary>Brings whoever is led away from it back. In another room it means nothing.</summary>
    public Action ComeBack()
    {
        var opening = AsItStands;
        return ChatRoom.RoomLogic.Inst.LogicData.WhileHere(() => UIManager.Inst.ShowUIForms(opening));
    }

    // What a window can fill in

    /// <summary>Sets the layer, the show mode and the dimming.</summary>
    public virtual void SetBasicInfo()
    {
    }

    /// <summary>Once, before <see cref="InitComponent"/>: for base classes.</summary>
    protected virtual void OnAwake()
    {
    }

    /// <summary>Once: what its controls do.</summary>
    protected virtual void InitComponent()
    {
    }

    /// <summary>Each time it is seen, also from behind another page: what it hears until it is hidden.</summary>
    protected virtual void RegisterEvents()
    {
    }

    /// <summary>Each time it is no longer seen, in whichever way: ends what <see cref="RegisterEvents"/> began and no <c>Hear</c> ends.</summary>
    protected virtual void RemoveEvents()
    {
    }

    /// <summary>Each time it is opened: fills everything.</summary>
    protected virtual void UpdateInfo()
    {
    }

    protected virtual void DisPlayTween() => OnDisPlayFinish();

    protected virtual void OnDisPlayFinish()
    {
    }

    /// <summary>When it comes back from behind another page: what it shows of the client's own data can have changed.</summary>
    protected virtual void RedisplayOnce()
    {
    }

    protected virtual void RedisplayTween() => DisPlayTween();

    /// <summary>Before its way out begins to be seen.</summary>
    protected virtual void HideBeforeTween()
    {
    }

    /// <summary>An animated way out ends with <see cref="Disactive"/>.</summary>
    protected virtual void HideTween(Action? func) => Disactive(func);

    /// <summary>While all of it still stands there, just before it goes, be it closed or covered.</summary>
    protected virtual void BeforeHide()
    {
    }

    /// <summary>He has done with it: it isn't only covered.</summary>
    protected virtual void BeforeClose()
    {
    }

    protected virtual void BeforeDestroy()
    {
    }

    /// <summary>What its <see cref="WayBack"/> does.</summary>
    protected internal virtual void OnCloseBtnDown() => CloseUIForm();

    /// <summary>The back key taps the window's own way back. Says whether the window shows one.</summary>
    public virtual bool GoBack()
    {
        var ways = Node.GetComponentsInChildren<WayBack>().ToList();
        ways.FindLast(static way => way.TakesTaps)?.TapByKey();
        return ways.Count > 0;
    }

    /// <summary>What lies over it in this window takes the tap, but nothing that lies over the window, such as a notice or the bubble of a room.</summary>
    protected void TapByKey(Button button) => Pointer.Tap(button.Node, Node);

    // What it is told

    readonly Dictionary<object, Action<object?[]>> messages = [];

    /// <summary>What it does when it is told this.</summary>
    protected void Hear(UIMessage message, Action method) => messages[message] = _ => method();

    /// <inheritdoc cref="Hear(UIMessage, Action)"/>
    protected void Hear<T>(UIMessage<T> message, Action<T> method) => messages[message] = values => method((T)values[0]!);

    /// <inheritdoc cref="Hear(UIMessage, Action)"/>
    protected void Hear<T1, T2>(UIMessage<T1, T2> message, Action<T1, T2> method) => messages[message] = values => method((T1)values[0]!, (T2)values[1]!);

    [StackTraceHidden]
    void OnGetUIEvents(string window, object message, object?[]? values)
    {
        if (window != OwnerUIData?.name)
            return;
        if (messages.TryGetValue(message, out var method))
            method(values ?? []);
        else
            Log.Error(Wiring.FaultOfCaller($"{GetType().Name} was told {message}, which it does not know"));
    }

    // What the window manager does with it

    public virtual void Display()
    {
        if (hasClosed)
            FreeButtons();
        Node.SetActive(true);
        DisPlayTween();
        UpdateInfo();
    }

    /// <summary>Comes back after another window has closed.</summary>
    public virtual void Redisplay()
    {
        if (IsDestroyed || Node.ActiveSelf)
            return;
        Node.SetActive(true);
        RedisplayOnce();
        RedisplayTween();
    }

    public void Hiding(Action? callback = null)
    {
        HideBeforeTween();
        HideTween(callback);
    }

    public void HideImemediately(Action? func = null)
    {
        HideBeforeTween();
        Disactive(func);
    }

    public void Disactive(Action? func = null)
    {
        if (IsDestroyed)
            return;
        Guard.Run($"{GetType().Name}.{nameof(BeforeHide)}", BeforeHide);
        SeenOn = TimeHelper.Today;
        Node.SetActive(false);
        func?.Invoke();
    }

    /// <summary>Grows whenever it is closed, or opened for something else.</summary>
    internal int Openings { get; private set; }

    internal void EndOpening()
    {
        Openings++;
        FreeButtons();
    }

    /// <summary>Where he was writing when a page took the box away, and about what.</summary>
    (object? About, InputField[] Fields)? unfinished;

    internal void TakeAway()
    {
        unfinished = (OpenedWith, [.. Node.GetComponentsInChildren<InputField>().Where(static field => field.Multiline)]);
        EndOpening();
    }

    /// <summary>Whoever comes back to the same goes on writing. What has arrived meanwhile is no longer there, or the box was closed for it.</summary>
    internal void KeepWords(Action display)
    {
        var words = unfinished is var (about, fields) && Equals(about, OpenedWith) ? Array.ConvertAll(fields, static field => (field, field.Content)) : [];
        unfinished = null;
        display();
        foreach (var (field, text) in words)
            field.Content = text;
    }

    void FreeButtons()
    {
        hasClosed = false;
        foreach (var button in Node.GetComponentsInChildren<Button>(withInactive: true))
            button.IsBusy = false;
    }

    /// <summary>Its buttons are free when it opens again: what is done doesn't shine once more while the window goes.</summary>
    bool hasClosed;

    public void Closing()
    {
        Openings++;
        hasClosed = true;
        ClosedAt = Clock.Time;
        BeforeClose();
    }

    public double ClosedAt { get; private set; }

    /// <summary>It had the keyboard when this window came over it.</summary>
    internal InputField? CoveredField { get; set; }

    /// <summary>The day on which it was hidden.</summary>
    internal GameDay SeenOn { get; private set; }

    /// <summary>Ends a way out that is still moving, so that the window can be shown again.</summary>
    public virtual void FinishHiding()
    {
    }

    public void DestroySelf()
    {
        if (IsDestroyed)
            return;
        DestroyFlag = true;
        Guard.Run($"{GetType().Name}.{nameof(BeforeDestroy)}", BeforeDestroy);
        Node.DestroyNow();
    }

    public void CloseUIForm()
    {
        unfinished = null;
        if (OwnerUIData != null)
            UIManager.Inst.CloseAnswered(this);
    }

    public void DestroyUIForm()
    {
        if (OwnerUIData != null)
            UIManager.Inst.DestoryUIForms(OwnerUIData);
    }

    // Life

    protected override void OnCreated()
    {
        if (isAwake)
            return;
        isAwake = true;
        m_panel = Node.Find("Panel") ?? Node;
        OnAwake();
        InitComponent();
    }

    /// <summary>Makes the window ready when its data arrive before it is shown for the first time.</summary>
    public void CheckAwake() => OnCreated();

    protected override void OnEnabled()
    {
        RegisterEvents();
        Hear(EventManager.Inst.onUIEvents, OnGetUIEvents);
    }

    protected override void OnDisabled()
    {
        RemoveEvents();
        EventManager.RemoveEventObserver(this);
    }

    protected override void OnDestroyed()
    {
        StopRoutines();
        DestroyFlag = true;
    }

    [StackTraceHidden]
    protected static void AddClick(Button? button, Action method, bool clear = false) => Bind(button, method, clear);

    protected static void Bind(Slider? slider, Action<float> method) => slider?.onChanged.Add(method);

    protected static void UnBind(Slider? slider, Action<float> method) => slider?.onChanged.Remove(method);
}
