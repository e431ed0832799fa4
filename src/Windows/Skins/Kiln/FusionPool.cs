using System.Numerics;
using Vorna.Engine;
using VornaSwagger;

namespace Vorna;

/// <summary>Shows beside a row of a fire what can come out. Many skins drift by, until the next tap.</summary>
public sealed class FusionPool : BaseBehaviour
{
    const float FusionMaxSize = 488, FusionItemSize = 110, padding = 18, Margin = 20, Above = 120, Drift = 100;
    const int Still = 3;

    [Bind("Node")] readonly Node nodeFusionBody = null!;
    [Bind("Node/LoopView")] readonly List loopFusionPool = null!;

    List<FragmentComposeRewardModel> fusionRewards = [];

    protected override void OnCreated()
    {
        loopFusionPool.Init(0, index => RewardAt(index), OnBindFusionPoolItem);
        Bind(GetComponent<Button>(), () => WindowMotion.Show(Node, false));
    }

    /// <summary>They come again and again.</summary>
    FragmentComposeRewardModel RewardAt(int index) => fusionRewards[(index % fusionRewards.Count + fusionRewards.Count) % fusionRewards.Count];

    ListItem? OnBindFusionPoolItem(List list, int index)
    {
        var cell = list.NewItem();
        cell?.Node.Find<Image>("Icon")!.LoadUrl(RewardAt(index).skinFragmentImageUrl);
        return cell;
    }

    public void Show(List<FragmentComposeRewardModel> rewards, Node beside)
    {
        fusionRewards = rewards;
        WindowMotion.Show(Node, true, nodeFusionBody);
        var isMoving = rewards.Count > Still;
        var width = isMoving ? FusionMaxSize : (FusionItemSize + padding) * rewards.Count - padding;
        nodeFusionBody.Size = nodeFusionBody.Size with { X = width + 2 * Margin };
        var place = Node.WorldToLocal(beside.LocalToWorld(beside.Rect.Centre)) + new Vector2(0, Above);
        var room = (Node.Size - nodeFusionBody.Size) / 2 - new Vector2(Margin);
        nodeFusionBody.LocalPosition = Vector2.Clamp(place, -room, room);
        loopFusionPool.SetCount(isMoving ? -1 : rewards.Count);
        loopFusionPool.View.Velocity = Vector2.Zero;
    }

    /// <summary>Whoever has pushed them on sees them drift again when they are slow enough.</summary>
    protected override void OnUpdate()
    {
        var view = loopFusionPool.View;
        if (fusionRewards.Count > Still && !view.IsDragging && !Pointer.IsAtRest && Math.Abs(view.Velocity.X) < Drift)
            view.Velocity = new Vector2(Drift, 0);
    }
}
