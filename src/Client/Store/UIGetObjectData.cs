using VornaSwagger;

namespace Vorna;

/// <summary>What the window of rewards shows.</summary>
public sealed class UIGetObjectData
{
    public GetObjectTitle titleType;

    /// <summary>Keys of texts.</summary>
    public string? content, btnNameOK;

    public List<GetObjectItem> items = [];
    public Action? ButtonOK;

    public static List<GetObjectItem> ItemsOf(IEnumerable<TreasureInfoModel> rewards) =>
        [.. rewards.Select(static reward => new GetObjectItem { assetType = (LocalAssetType)reward.rewardType, num = reward.rewardCount, url = reward.rewardImgUrl })];
}

public enum GetObjectTitle
{
    Congratulations = 0,
}

public sealed class GetObjectItem
{
    public LocalAssetType assetType;
    public long num;
    public string? url;
}
