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

    /// <summary>A frame is tried on at once.</summary>
    [Bind] readonly HeadInfo HeadFrame = null!;

    /// <summary>Stands for what has no picture.</summary>
    [Bind] readonly Node present = null!;

    public void Load(GetObjectItem item)
    {
        Text.Content = item.text ?? AmountOf(item);
        kind.Content = NameOf(item.assetType) is { } key ? TextFormat.Fill(LocalizationManager.GetLocalizationData(key), item.num) : "";
        QualityImage.SetActive(item.quality >= Precious);
        var isFrame = item is { assetType: LocalAssetType.HeadFrame, id: > 0 };
        HeadFrame.Node.SetActive(isFrame);
        Icon.Node.SetActive(false);
        present.SetActive(false);
        loading.SetActive(!isFrame);
        if (isFrame)
        {
            HeadFrame.ShowMe(item.id);
            return;
        }
        if (item.assetType == LocalAssetType.Bingo && OfflineIconLoader.LoadIcon(OfflineIconType.BingoProp, item.id) is { } prop)
        {
            Icon.Sprite = prop;
            Icon.Node.SetActive(true);
            loading.SetActive(false);
            return;
        }
        Icon.LoadRewardIcon(item.url, item.assetType, onFinished: hasPicture =>
        {
            loading.SetActive(false);
            present.SetActive(!hasPicture);
        });
    }

    static string AmountOf(GetObjectItem item) =>
        "+" + (item.assetType is LocalAssetType.DoubleExp or LocalAssetType.Vip or LocalAssetType.VipRoomTicket
            ? KestroHelper.ConvertDaysFromHours((int)item.num)
            : item.num.ToString("N0", CultureInfo.InvariantCulture));

    static string? NameOf(LocalAssetType type) => type switch
    {
        LocalAssetType.Coin => "reward_got_coins",
        LocalAssetType.Diamond => "reward_got_diamonds",
        LocalAssetType.HeadFrame => "reward_frame",
        LocalAssetType.Exp => "reward_experience",
        LocalAssetType.DoubleExp => "reward_double_experience",
        LocalAssetType.Frag => "reward_parts",
        LocalAssetType.Skin => "reward_skin",
        LocalAssetType.Vip => "reward_vip",
        LocalAssetType.VipRoomTicket => "reward_ticket",
        LocalAssetType.ChatGift => "reward_room_gift",
        LocalAssetType.TravelCrystal => "reward_crystals",
        LocalAssetType.TravelStrength => "reward_energy",
        _ => null,
    };
}
