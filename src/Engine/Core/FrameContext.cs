using System.Collections.Concurrent;

namespace Vorna.Engine;

/// <summary>Brings work back to the frame loop, so that code after an <c>await</c> goes on there.</summary>
public sealed class FrameContext : SynchronizationContext
{
    static readonly AppStatic<ConcurrentQueue<(SendOrPostCallback Call, object? State)>> queue = new(() => []);

    /// <summary>Runs the action at the beginning of the next frame.</summary>
    public static void Post(Action action) => queue.Value.Enqueue((static call => ((Action)call!)(), action));

    public override void Post(SendOrPostCallback d, object? state) => queue.Value.Enqueue((d, state));

    public override void Send(SendOrPostCallback d, object? state)
    {
        if (!App.IsMainThread)
            throw new InvalidOperationException("Waiting for the frame loop would lock it up; use Post.");
        d(state);
    }

    public override SynchronizationContext CreateCopy() => this;

    internal static void RunQueued()
    {
        var work = queue.Value;
        for (var left = work.Count; left > 0 && work.TryDequeue(out var item); left--)
            Guard.Run("posted work", static item => item.Call(item.State), item);
    }
}
