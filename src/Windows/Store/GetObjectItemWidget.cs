using System.Globalization;
using Vorna.Engine;

namespace Vorna;

/// <summary>A card with something that the player has got.</summary>
public sealed class GetObjectItemWidget : Component
{
    const int Precious = 3;

    [Bind] readonly Image Icon = null!;
    [Bind] readonly Text Text = null!;
    [Bind] readonly Text kind = null!;
    [Bind] readonly Node loading = null!;
    [Bind] readonly Node QualityImage = null!;

    /// <summary>Stands for what has no picture.</summary>
    [Bind] readonly Node present = null!;

    public void Load(GetObjectItem item)
    {
        Text.Content = $"+{item.num.ToString("N0", CultureInfo.InvariantCulture)}";
        kind.Content = NameOf(item.assetType) is { } key ? LocalizationManager.GetLocalizationData(key) : "";
        QualityImage.SetActive(item.quality >= Precious);
        loading.SetActive(true);
        present.SetActive(false);
        Icon.LoadRewardIcon(item.url, item.assetType, onFinished: hasPicture =>
        {
            loading.SetActive(false);
            present.SetActive(!hasPicture);
        });
    }

    static string? NameOf(LocalAssetType type) => type switch
    {
        LocalAssetType.Coin => "reward_coins",
        LocalAssetType.Diamond => "reward_diamonds",
        LocalAssetType.HeadFrame => "reward_frame",
        LocalAssetType.Exp => "reward_experience",
        LocalAssetType.Frag => "reward_parts",
        LocalAssetType.Skin => "reward_skin",
        _ => null,
    };
}
