using System.Globalization;
using Game;
using Vorna.Engine;

namespace Vorna;

/// <summary>A thing that is given, won or sold, with its amount. It belongs to the template "Widgets/Reward".</summary>
public sealed class RewardWidget : Component
{
    [Bind] readonly Image icon = null!;
    [Bind] readonly Text txtNum = null!;
    [Bind] readonly Node loading = null!;

    /// <param name="url">Needed only for what has no picture in the game.</param>
    /// <param name="assetId">Of a frame: for how many days it is lent; 0 for ever. Of a helper at bingo: which one it is.</param>
    public void Load(string? url, LocalAssetType assetType, int assetId, long count)
    {
        GameRewardsMgr.Inst.GetRewardSprite(icon, loading, url, assetType, count, assetId);
        txtNum.Content = RewardPicture.AmountOf(assetType, assetId, count);
    }
}

/// <summary>What stands below the picture of a reward.</summary>
public static class RewardPicture
{
    const int SecondsOfHour = 3600, SecondsOfDay = 86_400;

    /// <summary>In days. Larger numbers are those of frames.</summary>
    const int LongestLoan = 1000;

    /// <summary>The prop of bingo games that counts in hours.</summary>
    const int DoubleBingo = 10;

    /// <summary>The key of a chest's name.</summary>
    public static string ChestName(LocalAssetType type) => type switch
    {
        LocalAssetType.Chest1 => "chest_wood",
        LocalAssetType.Chest2 => "chest_silver",
        LocalAssetType.Chest3 => "chest_gold",
        _ => "chest_royal",
    };

    /// <param name="id">Of a frame: for how many days it is lent; 0 for ever.</param>
    public static string AmountOf(LocalAssetType type, int id, long count) => type switch
    {
        LocalAssetType.DoubleExp or LocalAssetType.VipRoomTicket => Duration(count * SecondsOfHour),
        LocalAssetType.Bingo when id == DoubleBingo => Duration(count * SecondsOfHour),
        LocalAssetType.HeadFrame => id is > 0 and < LongestLoan ? Duration((long)id * SecondsOfDay) : LocalizationManager.GetLocalizationData("reward_frame"),
        LocalAssetType.Coin or LocalAssetType.Diamond or LocalAssetType.Exp => count.ToString("N0", CultureInfo.InvariantCulture),
        LocalAssetType.TravelCrystal or LocalAssetType.TravelStrength or LocalAssetType.URL => Short(count),
        _ => "×" + KestroHelper.OptimizeMoney(count),
    };

    /// <summary>Whole thousands have no decimals.</summary>
    public static string Short(long count) => KestroHelper.ShortSum(count).Replace(".0", "", StringComparison.Ordinal);

    static string Duration(long seconds) => TimeHelper.TimeSpan(seconds, false, false, "0");
}
