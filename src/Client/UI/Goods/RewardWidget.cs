using System.Globalization;
using Vorna.Engine;

namespace Vorna;

/// <summary>A thing that is given, won or sold, with its amount. It belongs to the template "Widgets/Reward".</summary>
public sealed class RewardWidget : Component
{
    [Bind] readonly Image icon = null!;
    [Bind] readonly Text txtNum = null!;
    [Bind] readonly Node loading = null!;

    /// <param name="url">Needed only for what has no picture in the game.</param>
    /// <param name="assetId">Of a frame: for how many days it is lent; 0 for ever.</param>
    public void Load(string? url, LocalAssetType assetType, int assetId, long count)
    {
        RewardPicture.Show(icon, loading, url, assetType, count);
        txtNum.Content = RewardPicture.AmountOf(assetType, assetId, count);
    }
}

/// <summary>How a reward looks, and how many it is.</summary>
public static class RewardPicture
{
    const int SecondsOfHour = 3600, SecondsOfDay = 86_400;

    /// <summary>In days. Larger numbers are those of frames.</summary>
    const int LongestLoan = 1000;

    /// <summary>The prop of bingo games that counts in hours.</summary>
    const int DoubleBingo = 10;

    const string Look = "Textures/Look/";

    /// <summary>From so many on there is a larger pile in the picture.</summary>
    static readonly (long From, string Picture)[] coins = [(100_000, "coins-4"), (3_000, "coins-3"), (1_000, "coins-2")];

    static readonly (long From, string Picture)[] diamonds = [(100, "gems-3")];

    public static void Show(Image icon, Node loading, string? url, LocalAssetType type, long count)
    {
        if (PileOf(type, count) is { } pile)
        {
            AssetWatchExtends.ClearNetUrl(icon.Node);
            icon.Sprite = Pictures.Load(Look + pile);
            icon.Node.SetActive(true);
            loading.SetActive(false);
            return;
        }
        loading.SetActive(true);
        icon.LoadRewardIcon(url, type, onFinished: _ => loading.SetActive(false));
    }

    static string? PileOf(LocalAssetType type, long count) => (type switch
    {
        LocalAssetType.Coin => coins,
        LocalAssetType.Diamond => diamonds,
        _ => [],
    }).FirstOrDefault(pile => count >= pile.From).Picture;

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
        LocalAssetType.DoubleExp => Duration(count * SecondsOfHour),
        LocalAssetType.Bingo when id == DoubleBingo => Duration(count * SecondsOfHour),
        LocalAssetType.HeadFrame => id is > 0 and < LongestLoan ? Duration((long)id * SecondsOfDay) : LocalizationManager.GetLocalizationData("reward_frame"),
        LocalAssetType.Coin or LocalAssetType.Diamond or LocalAssetType.Exp => count.ToString("N0", CultureInfo.InvariantCulture),
        _ => "×" + KestroHelper.OptimizeMoney(count),
    };

    static string Duration(long seconds) => TimeHelper.TimeSpan(seconds, false, false, "0");
}
