using Vorna.Engine;

namespace Vorna;

/// <summary>
/// Hands the frame and the app's life on to plain objects, which get no hooks of their own. One that fails is logged, and the others still run:
/// sockets must close at the end whatever happens before.
/// </summary>
public sealed class MonoContext : Singleton<MonoContext>
{
    static readonly AppStatic<State> state = new(() => new State());

    public static event Action UpdateEvent
    {
        add => state.Value.Update += value;
        remove => state.Value.Update -= value;
    }

    /// <summary>After all updates of the frame.</summary>
    public static event Action LaterUpdateEvent
    {
        add => Change(ref state.Value.LaterUpdate, handlers => handlers + value);
        remove => Change(ref state.Value.LaterUpdate, handlers => handlers - value);
    }

    public static event Action FixedUpdateEvent
    {
        add => Change(ref state.Value.FixedUpdate, handlers => handlers + value);
        remove => Change(ref state.Value.FixedUpdate, handlers => handlers - value);
    }

    /// <summary>The app has gained or lost the input focus.</summary>
    public static event Action<bool> ApplicationFocus
    {
        add => state.Value.Focus += value;
        remove => state.Value.Focus -= value;
    }

    public static event Action ApplicationQuit
    {
        add => state.Value.Quit += value;
        remove => state.Value.Quit -= value;
    }

    protected override void OnUpdate() => Raise(state.Value.Update);

    protected override void OnLateUpdate() => Raise(state.Value.LaterUpdate);

    protected override void OnFixedUpdate() => Raise(state.Value.FixedUpdate);

    protected override void OnFocused(bool focused)
    {
        foreach (var handler in Delegate.EnumerateInvocationList(state.Value.Focus))
            Guard.Run(nameof(ApplicationFocus), handler, focused);
    }

    protected override void OnQuit()
    {
        base.OnQuit();
        Raise(state.Value.Quit);
    }

    static void Raise(Action? handlers)
    {
        foreach (var handler in Delegate.EnumerateInvocationList(handlers))
            Guard.Run(nameof(MonoContext), handler);
    }

    /// <summary>Other threads subscribe too, so the list is only replaced when nobody else has changed it meanwhile.</summary>
    static void Change(ref Action? handlers, Func<Action?, Action?> change)
    {
        Action? old;
        do
        {
            old = handlers;
        }
        while (Interlocked.CompareExchange(ref handlers, change(old), old) != old);
    }

    sealed class State
    {
        public Action? Update, LaterUpdate, FixedUpdate, Quit;
        public Action<bool>? Focus;
    }
}
