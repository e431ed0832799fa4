using Vorna.Engine;

namespace Vorna;

/// <summary>Brings work of other threads to the main thread.</summary>
public static class Loom
{
    static readonly AppStatic<State> state = new(() => new State());

    /// <summary>Subscribes to the frame; from then on queued actions run once per frame.</summary>
    public static void Initialize()
    {
        var current = state.Value;
        if (current.IsInitialized)
            return;
        current.IsInitialized = true;
        MonoContext.UpdateEvent += Update;
    }

    /// <summary>On the main thread the action runs at once, ahead of what other threads have queued; otherwise in the next frame.</summary>
    public static void QueueOnMainThread(Action action) => QueueOnMainThread(static action => ((Action)action!)(), action);

    /// <inheritdoc cref="QueueOnMainThread(Action)"/>
    public static void QueueOnMainThread(Action<object?> action, object? param)
    {
        if (App.IsMainThread)
        {
            action(param);
            return;
        }
        var current = state.Value;
        lock (current.Gate)
            current.Waiting.Add((action, param));
    }

    internal static void Update()
    {
        var current = state.Value;
        if (current.Waiting.Count == 0)
            return;

        lock (current.Gate)
            (current.Waiting, current.Batch) = (current.Batch, current.Waiting);

        foreach (var (action, param) in current.Batch)
        {
            try
            {
                action(param);
            }
            catch (Exception x)
            {
                Debuger.LogException(x);
            }
        }
        current.Batch.Clear();
    }

    sealed class State
    {
        public readonly Lock Gate = new();
        public List<(Action<object?> Action, object? Param)> Waiting = [];
        public List<(Action<object?> Action, object? Param)> Batch = [];
        public bool IsInitialized;
    }
}
