using System.Collections;

namespace Vorna.Engine;

/// <summary>
/// Something a node does. Hooks run in this order: created, enabled, started (before its first frame), updates, disabled, destroyed.
/// </summary>
public abstract class Component : EngineObject
{
    bool enabled = true;
    bool created;
    bool plansUntilHidden;
    Hearings? hearings;

    public Node Node { get; internal set; } = null!;

    /// <summary>Enabled hooks have run and the disabled ones have not.</summary>
    public bool IsLive { get; private set; }

    internal bool IsStarted { get; set; }

    public bool Enabled
    {
        get => enabled;
        set
        {
            if (enabled == value || IsDestroyed)
                return;
            enabled = value;
            RefreshLiveliness();
        }
    }

    public bool IsActiveAndEnabled => enabled && !IsDestroyed && Node.ActiveInHierarchy;

    // Hooks

    /// <summary>Once, when the node is active for the first time; inside <c>AddComponent</c> when it already is.</summary>
    protected internal virtual void OnCreated()
    {
    }

    protected internal virtual void OnEnabled()
    {
    }

    /// <summary>After <see cref="OnEnabled"/>, for what a base class promises to all of its kind.</summary>
    protected internal virtual void OnSeen()
    {
    }

    /// <summary>Before the first frame.</summary>
    protected internal virtual void OnStarted()
    {
    }

    protected internal virtual void OnUpdate()
    {
    }

    /// <summary>After all updates, timers and tweens of the frame.</summary>
    protected internal virtual void OnLateUpdate()
    {
    }

    /// <summary>Every 0.02 s of game time.</summary>
    protected internal virtual void OnFixedUpdate()
    {
    }

    protected internal virtual void OnDisabled()
    {
    }

    protected internal virtual void OnDestroyed()
    {
    }

    /// <summary>The window was minimised, or restored.</summary>
    protected internal virtual void OnPaused(bool paused)
    {
    }

    protected internal virtual void OnFocused(bool focused)
    {
    }

    protected internal virtual void OnQuit()
    {
    }

    // Shortcuts

    public T? GetComponent<T>() where T : class => Node.GetComponent<T>();

    public T AddComponent<T>() where T : Component, new() => Node.AddComponent<T>();

    public T? GetComponentInChildren<T>(bool withInactive = false) where T : class => Node.GetComponentInChildren<T>(withInactive);

    public T? GetComponentInParent<T>() where T : class => Node.GetComponentInParent<T>();

    public string Describe() => $"{Node.Path} ({GetType().Name})";

    // Events: what is heard while the component is live ends when it is disabled, what is heard before (in OnCreated) when it is destroyed

    /// <summary>Listens until the component is hidden or gone. Asked for again, as whenever a window is shown, it doesn't hear twice.</summary>
    protected void Hear<THandler>(IEvent<THandler>? source, THandler handler) where THandler : Delegate => Hear(source, handler, IsLive);

    /// <summary>Listens also while it is hidden, as a row does to the one whom it shows, until <see cref="StopHearing"/> or the component's end.</summary>
    protected void Follow<THandler>(IEvent<THandler>? source, THandler handler) where THandler : Delegate => Hear(source, handler, untilHidden: false);

    void Hear<THandler>(IEvent<THandler>? source, THandler handler, bool untilHidden) where THandler : Delegate
    {
        if (source != null && BeginsToHear(source, handler, untilHidden, () => source.RemoveListener(handler)))
            source.AddListener(handler);
    }

    /// <summary>Ends a subscription before its time, as when a row shows somebody else.</summary>
    protected void StopHearing<THandler>(IEvent<THandler>? source, THandler handler) where THandler : Delegate
    {
        if (source != null)
            EndsHearing(source, handler);
    }

    protected void EndsHearing(object source, Delegate handler) => hearings?.End(source, handler);

    /// <summary>For other kinds of events. Says whether the caller is to subscribe; <paramref name="end"/> takes it back.</summary>
    protected bool BeginsToHear(object source, Delegate handler, Action end) => BeginsToHear(source, handler, IsLive, end);

    bool BeginsToHear(object source, Delegate handler, bool untilHidden, Action end)
    {
        if (IsDestroyed || hearings?.Has(source, handler) == true)
            return false;
        (hearings ??= new Hearings()).Add(source, handler, untilHidden, end);
        return true;
    }

    // Scheduled calls: what is asked for again, or under the same name, begins anew and doesn't come twice

    /// <summary>Comes once, also when the component is hidden by then: whatever has begun finds its end.</summary>
    public ScheduledCall After(float seconds, Action call, string? name = null) => Schedule(seconds, null, call, name, untilHidden: false);

    /// <summary>Comes once, unless the component is hidden before.</summary>
    public ScheduledCall AfterIfSeen(float seconds, Action call, string? name = null) => Schedule(seconds, null, call, name, untilHidden: IsLive);

    /// <summary>Comes again and again until the component is hidden, or, begun before it is seen (in OnCreated), until it is gone.</summary>
    /// <param name="inTheDark">Goes on while it is hidden.</param>
    public ScheduledCall Every(float first, float period, Action call, string? name = null, bool inTheDark = false) =>
        Schedule(first, period, call, name, untilHidden: IsLive && !inTheDark);

    /// <summary>
    /// Tells how many seconds are left, at once and with each one, at last 0. A component has one countdown: another begins anew,
    /// and <c>CancelScheduled(nameof(CountDown))</c> ends it.
    /// </summary>
    public void CountDown(int seconds, Action<int> tell, bool inTheDark = false)
    {
        Every(1, 1, () => Tell(--seconds), nameof(CountDown), inTheDark);
        Tell(seconds);

        void Tell(int left)
        {
            // Whoever hears of the end may count anew.
            if (left <= 0)
                CancelScheduled(nameof(CountDown));
            tell(Math.Max(0, left));
        }
    }

    ScheduledCall Schedule(float first, float? period, Action call, string? name, bool untilHidden)
    {
        var scheduled = new ScheduledCall(this, name ?? call.Method.Name, call, first, period, untilHidden);
        foreach (var earlier in ScheduledCalls.Of(this).Where(earlier => earlier.Name == scheduled.Name && (name != null || earlier.Does(call))))
            earlier.Cancel();
        plansUntilHidden |= untilHidden;
        if (IsDestroyed)
            scheduled.Cancel();
        else
            ScheduledCalls.Add(scheduled);
        return scheduled;
    }

    public bool IsScheduled(string name) => ScheduledCalls.Of(this).Any(call => call.Name == name);

    public void CancelScheduled(string name)
    {
        foreach (var call in ScheduledCalls.Of(this).Where(call => call.Name == name))
            call.Cancel();
    }

    public void CancelScheduled() => ScheduledCalls.CancelOf(this);

    // Routines: deactivating the node ends them

    /// <summary>Starts a routine; its first step runs at once. An inactive node starts none.</summary>
    public Routine? StartRoutine(IEnumerator steps)
    {
        if (!IsDestroyed && Node.ActiveInHierarchy)
            return new Routine(this, steps);
        Log.Warning($"{Describe()}: no routine starts on an inactive node");
        return null;
    }

    public void StopRoutine(IEnumerator steps) => Routine.StopOf(this, steps);

    public void StopRoutines() => Routine.StopOf(this);

    // Life

    internal void RunCreated()
    {
        if (created || IsDestroyed)
            return;
        created = true;
        Guard.Run(this, static component => component.OnCreated(), nameof(OnCreated));
    }

    internal void RefreshLiveliness()
    {
        var live = IsActiveAndEnabled && created;
        if (live == IsLive)
            return;
        IsLive = live;
        if (live)
        {
            Scene.Current.Join(this);
            Guard.Run(this, static component => component.OnEnabled(), nameof(OnEnabled));
            if (IsLive)
                Guard.Run(this, static component => component.OnSeen(), nameof(OnSeen));
        }
        else
        {
            Scene.Current.Leave(this);
            hearings?.EndThoseUntilHidden();
            if (plansUntilHidden)
                ScheduledCalls.CancelThoseUntilHidden(this);
            plansUntilHidden = false;
            Guard.Run(this, static component => component.OnDisabled(), nameof(OnDisabled));
        }
    }

    /// <summary>Takes the component off its node at the end of the frame.</summary>
    public void Destroy() => Scene.Current.DestroyLater(this);

    public void DestroyNow()
    {
        if (IsDestroyed)
            return;
        enabled = false;
        RefreshLiveliness();
        if (created)
            Guard.Run(this, static component => component.OnDestroyed(), nameof(OnDestroyed));
        IsDestroyed = true;
        hearings?.EndAll();
        ScheduledCalls.CancelOf(this);
        Routine.StopOf(this);
        Node.Remove(this);
    }
}
