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
        kind.Content = RewardKind.Of(item.assetType).SayGot(item.num, item.id) ?? "";
        QualityImage.SetActive(item.quality >= Precious);
        var isFrame = item is { assetType: LocalAssetType.HeadFrame, id: > 0 };
        HeadFrame.Node.SetActive(isFrame);
        Icon.Hide();
        present.SetActive(false);
        loading.SetActive(!isFrame);
        if (isFrame)
        {
            HeadFrame.ShowMe(item.id);
            return;
        }
        if (item.assetType == LocalAssetType.Bingo && OfflineIconLoader.LoadIcon(OfflineIconType.BingoProp, item.id) is { } prop)
        {
            Icon.Show(prop);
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
        "+" + (RewardKind.Of(item.assetType).IsTime
            ? KestroHelper.ConvertDaysFromHours((int)item.num)
            : item.num.ToString("N0", CultureInfo.InvariantCulture));
}
