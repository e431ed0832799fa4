/*
 * Holds the skins that a subscription brings, with the rewards made from the same configuration.
 * Take fills both before the event is raised, so listeners read the new state.
 */
using VornaSwagger;

namespace Vorna;

/// <summary>The skins that a subscription brings.</summary>
public sealed class SubscribedSkins
{
    public SkinSubscribeConfigModel skinConfig { get; private set; } = new();

    public ChestRewardItemDataList Rewards { get; private set; } = new();

    public IEnumerable<int> SkinScribeIDs => skinConfig.skinConfigModels?.Select(static skin => skin.skinId) ?? [];

    internal void Take(SkinSubscribeConfigModel? config)
    {
        // Null, for no subscribed skins, becomes an empty configuration, so readers of skinConfig
        // need no null check.
        skinConfig = config ?? new SkinSubscribeConfigModel();
        Rewards = ChestRewardItemDataList.Of(config);
    }
}

/// <summary>The subscription of skins alone.</summary>
public sealed class SkinScribeModel : SingletonTemplate<SkinScribeModel>
{
    public readonly SubscribedSkins skins = new();

    public void Take(SkinSubscribeConfigModel? config)
    {
        skins.Take(config);
        EventManager.Inst.UpdateSkinSubscribeConfigs.Invoke();
    }
}
