using System.Numerics;
using Vorna.Engine;

namespace Vorna;

/// <summary>
/// Copies of one template that are not in use. A returned node is parked far off the screen and stays active for a while,
/// so that taking it out again soon costs nothing.
/// </summary>
public class SceneNodePool
{
    static readonly Vector2 Away = new(10000);

    readonly Queue<Node> objQueue = [];
    readonly Dictionary<Node, double> insHash = [];
    readonly Dictionary<Node, double> waittingDisable = [];
    readonly List<Node> tempList = [];

    public string name { get; internal set; } = "";

    public int HashCode { get; internal set; }

    public int Count => objQueue.Count;

    /// <summary>A pool may grow beyond it for a while; the sweep shrinks it again.</summary>
    protected virtual int MAX_POOL_OBJECT_SIZE => 128;

    /// <summary>Seconds that a returned node stays active.</summary>
    protected virtual int STAY_ACTIVE_TIME => 1;

    public bool Contains(Node node) => insHash.ContainsKey(node);

    public void Enqueue(Node node, Node poolNode)
    {
        if (insHash.TryAdd(node, Clock.RealTime))
        {
            objQueue.Enqueue(node);
            waittingDisable[node] = Clock.RealTime;
        }
        EnqueueAction(node, poolNode);
    }

    public Node Dequeue(Node template, Node? parent)
    {
        while (objQueue.TryDequeue(out var node))
        {
            Forget(node);
            if (!node.IsDestroyed)
                return node;
        }
        return template.Copy(parent);
    }

    void Forget(Node node)
    {
        insHash.Remove(node);
        waittingDisable.Remove(node);
    }

    protected virtual void EnqueueAction(Node node, Node poolNode)
    {
        node.SetParent(poolNode);
        node.Position = Away;
    }

    /// <summary>Makes the node what a fresh copy would be. It stands as upright as the template, however its new parent is turned.</summary>
    protected internal virtual void DequeueAction(Node node, Node template, bool active)
    {
        node.WorldAngle = template.WorldAngle;
        node.Scale = template.Scale;
        node.Pivot = template.Pivot;
        node.AnchorMin = template.AnchorMin;
        node.AnchorMax = template.AnchorMax;
        node.SizeDelta = template.SizeDelta;
        node.AnchoredPosition = template.AnchoredPosition;
        if (active)
            node.SetActive(true);
    }

    /// <summary>Switches a few nodes off that have waited long enough, and destroys a few of those that are too many.</summary>
    public void CheckCapacity(int handleTimes)
    {
        Trim(handleTimes);

        tempList.Clear();
        foreach (var (node, since) in waittingDisable)
        {
            if (tempList.Count > handleTimes)
                break;
            if (HasStayed(since))
                tempList.Add(node);
        }
        foreach (var node in tempList)
        {
            waittingDisable.Remove(node);
            node.SetActive(false);
        }
    }

    void Trim(int handleTimes)
    {
        tempList.Clear();
        for (var i = 0; i <= handleTimes && objQueue.Count > MAX_POOL_OBJECT_SIZE; i++)
        {
            var node = objQueue.Dequeue();
            if (!node.IsDestroyed && !HasStayed(insHash.GetValueOrDefault(node)))
            {
                tempList.Add(node);
                continue;
            }
            Forget(node);
            node.DestroyNow();
        }
        foreach (var node in tempList)
            objQueue.Enqueue(node);
    }

    bool HasStayed(double since) => Clock.RealTime > since + STAY_ACTIVE_TIME;

    public void ClearThisPool(Action<Node> perNodeAction)
    {
        while (objQueue.TryDequeue(out var node))
            perNodeAction(node);
        insHash.Clear();
        waittingDisable.Clear();
    }
}

/// <summary>For plain copies: they are not kept.</summary>
public sealed class NullPool : SceneNodePool;

public sealed class BingoPool : SceneNodePool;

public sealed class LudoPool : SceneNodePool;

public sealed class EffectPool : SceneNodePool;

public sealed class BarragePool : SceneNodePool;

public sealed class FollowBarragePool : SceneNodePool;

public sealed class ChessPool : SceneNodePool;

public sealed class PokerPool : SceneNodePool;

public sealed class ChipsPool : SceneNodePool
{
    protected override int MAX_POOL_OBJECT_SIZE => 512;

    protected override int STAY_ACTIVE_TIME => 120;
}

public sealed class FruitsPool : SceneNodePool;

public sealed class BlockEliminationPool : SceneNodePool;

public sealed class UIPool : SceneNodePool
{
    protected override int MAX_POOL_OBJECT_SIZE => 256;

    protected internal override void DequeueAction(Node node, Node template, bool active)
    {
        base.DequeueAction(node, template, active);
        node.Angle = template.Angle;
    }
}
