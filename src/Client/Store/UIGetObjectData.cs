using VornaSwagger;

namespace Vorna;

/// <summary>What the window of rewards shows. Texts are named by their keys.</summary>
public sealed class UIGetObjectData
{
    public GetObjectTitle titleType;
    public string? content, bottom_content;
    public object[]? contentFormatArgs, bottomContentFormatArgs;
    public string btnNameOK = "ok";

    /// <summary>Without it there is no second button.</summary>
    public string btnNameCancel = "";

    public List<GetObjectItem> items = [];
    public Action? ButtonOK, ButtonCancel;

    /// <summary>Asks for the balances once the rewards are there; coins, diamonds and experience do so by themselves.</summary>
    public bool FlushCurrency;

    /// <summary>After so many seconds the window closes by itself; 0 leaves it open.</summary>
    public float time;

    public UIGetObjectData()
    {
    }

    public UIGetObjectData(IEnumerable<RewardResultModel>? rewards) => items = [.. (rewards ?? []).Select(static reward => new GetObjectItem
    {
        assetType = (LocalAssetType)reward.rewardType,
        id = reward.rewardId,
        num = reward.rewardCount,
        url = reward.rewardType == (int)LocalAssetType.Frag ? reward.rewardSkinFragmentImageUrl : reward.rewardImgUrl,
        quality = reward.rewardValueQuality,
    })];

    public UIGetObjectData(IEnumerable<TravelFunRewardResultModel>? rewards) => items = [.. (rewards ?? []).Select(static reward => new GetObjectItem
    {
        assetType = (LocalAssetType)reward.rewardType,
        id = reward.rewardId,
        num = reward.rewardCount,
        url = reward.rewardType == (int)LocalAssetType.Frag ? reward.rewardSkinFragmentImageUrl : reward.rewardImgUrl,
        quality = reward.rewardValueQuality,
    })];

    public static List<GetObjectItem> ItemsOf(IEnumerable<TreasureInfoModel> rewards) => [.. rewards.Select(static reward => new GetObjectItem
    {
        assetType = (LocalAssetType)reward.rewardType,
        id = reward.rewardId,
        num = reward.rewardCount,
        url = reward.rewardType == (int)LocalAssetType.Frag ? reward.rewardSkinFragmentImageUrl : reward.rewardImgUrl,
        quality = reward.rewardValueQuality,
    })];
}

public enum GetObjectTitle
{
    Congratulations = 0,
    CongratulationsBox = 1,
}

public sealed class GetObjectItem
{
    public LocalAssetType assetType;
    public int id;
    public long num;
    public string? url;

    /// <summary>From 3 on its card is a golden one.</summary>
    public int quality = 2;
}
