using Vorna.Engine;

namespace Vorna;

/// <summary>Waits that are shared, so that frequent delays of one length cost nothing. The lengths used least are forgotten first.</summary>
public static class Yielders
{
    const int MaxYielderCount = 50;

    static readonly AppStatic<State> state = new(static () => new State());

    public static Wait WaitForEndOfFrame => Wait.EndOfFrame;

    public static Wait WaitForFixedUpdate => Wait.FixedStep;

    public static Wait WaitForSeconds(float seconds)
    {
        var (waitHash, waitQueue) = (state.Value.Hash, state.Value.Queue);
        if (waitHash.TryGetValue(seconds, out var node))
        {
            node.Value.InvokeTimes++;
            if (node.Next is { } next && node.Value.InvokeTimes > next.Value.InvokeTimes)
            {
                waitQueue.Remove(node);
                waitQueue.AddAfter(next, node);
            }
            return node.Value.Yielder;
        }

        node = waitHash[seconds] = waitQueue.AddLast(new WaitCache(seconds, Wait.Seconds(seconds)));
        if (waitQueue.Count > MaxYielderCount)
        {
            waitHash.Remove(waitQueue.First!.Value.WaitTime);
            waitQueue.RemoveFirst();
        }
        return node.Value.Yielder;
    }

    public static void ClearYielders() => state.Value = new State();

    sealed class WaitCache(float waitTime, Wait yielder)
    {
        public float WaitTime => waitTime;

        public Wait Yielder => yielder;

        public int InvokeTimes = 1;
    }

    sealed class State
    {
        public readonly Dictionary<float, LinkedListNode<WaitCache>> Hash = [];
        public readonly LinkedList<WaitCache> Queue = [];
    }
}
