using VornaSwagger;

namespace Vorna;

/// <summary>What a chest held, or what a subscription brings.</summary>
public sealed class ChestRewardItemDataList(List<TreasureInfoModel>? rewards = null)
{
    public readonly List<TreasureInfoModel> data = rewards ?? [];

    /// <summary>Coins and the like first, then parts of skins.</summary>
    public static ChestRewardItemDataList Of(SkinSubscribeConfigModel? config)
    {
        if (config?.skinConfigModels is not { } skins)
            return new();
        var others = new (LocalAssetType Type, int Count)[]
        {
            (LocalAssetType.Coin, config.golds), (LocalAssetType.Diamond, config.diamonds), (LocalAssetType.DoubleExp, config.Exption), (LocalAssetType.Exp, config.Exp),
        };
        return new([
            .. others.Where(static reward => reward.Count != 0).Select(static reward => new TreasureInfoModel { rewardType = (int)reward.Type, rewardCount = reward.Count }),
            .. skins.Select(static skin => new TreasureInfoModel
            {
                rewardType = (int)LocalAssetType.Frag,
                rewardId = skin.skinId,
                rewardCount = skin.fragmentCount,
                rewardImgUrl = skin.fragmentImageUrl,
                rewardSkinFragmentImageUrl = skin.fragmentImageUrl,
                rewardSourceId = skin.rewardSourceId,
                rewardRaiseCost = skin.rewardRaiseCost,
                rewardLanguageConfig = skin.rewardLanguageConfig,
                rewardRaiseType = skin.rewardRaiseType,
            }),
        ]);
    }
}
