using Vorna.Engine;

namespace Vorna;

/// <summary>A thing that is given, won or sold, with its amount. It belongs to the template "Widgets/Reward".</summary>
public sealed class RewardWidget : Component
{
    const int SecondsOfHour = 3600;

    /// <summary>The prop of bingo games that counts in hours.</summary>
    const int DoubleBingo = 10;

    [Bind] readonly Image icon = null!;
    [Bind] readonly Text txtNum = null!;
    [Bind] readonly Node loading = null!;

    /// <summary>What stands before the amount.</summary>
    [Bind] readonly string numflag = "";

    /// <param name="url">Needed only for what has no picture in the game.</param>
    public void Load(string? url, LocalAssetType assetType, int assetId, long count)
    {
        loading.SetActive(true);
        icon.LoadRewardIcon(url, assetType, onFinished: _ => loading.SetActive(false));
        txtNum.Content = assetType == LocalAssetType.DoubleExp || assetType == LocalAssetType.Bingo && assetId == DoubleBingo
            ? TimeHelper.TimeSpan(count * SecondsOfHour, false, false, "0")
            : numflag + KestroHelper.OptimizeMoney(count);
    }
}
