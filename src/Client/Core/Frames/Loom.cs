using System.Diagnostics;
using Vorna.Engine;

namespace Vorna;

/// <summary>Brings work of other threads to the main thread.</summary>
public static class Loom
{
    static readonly AppStatic<State> state = new(() => new State());

    /// <summary>Subscribes to the frame; from then on queued actions run once per frame.</summary>
    /// <param name="patience">When a frame has taken so long over them, the others wait for the next one. A game's first answers come all together.</param>
    public static void Initialize(TimeSpan? patience = null)
    {
        var current = state.Value;
        if (current.IsInitialized)
            return;
        current.IsInitialized = true;
        current.Patience = patience ?? TimeSpan.MaxValue;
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
            current.Waiting.Enqueue((action, param));
    }

    internal static void Update()
    {
        var current = state.Value;
        if (current.Waiting.Count > 0)
            RedDotManager.Inst.NoteNews();
        var begun = Stopwatch.GetTimestamp();
        // What is queued meanwhile waits for the next frame.
        for (var left = current.Waiting.Count; left > 0 && Stopwatch.GetElapsedTime(begun) < current.Patience; left--)
        {
            (Action<object?> Action, object? Param) next;
            lock (current.Gate)
                next = current.Waiting.Dequeue();
            try
            {
                next.Action(next.Param);
            }
            catch (Exception x)
            {
                Debuger.LogException(x);
            }
        }
    }

    sealed class State
    {
        public readonly Lock Gate = new();
        public readonly Queue<(Action<object?> Action, object? Param)> Waiting = [];
        public TimeSpan Patience;
        public bool IsInitialized;
    }
}
