using Game;
using TravelFunGame;
using Vorna.Engine;

namespace Vorna;

/// <summary>A thing in a pack, or a closed box that tells what is in it when it is tapped.</summary>
public sealed class TravelPackReward : BaseBehaviour
{
    [Bind] readonly Image Image = null!;
    [Bind] readonly Node loading = null!;
    [Bind] readonly Text Text = null!;

    /// <summary>Stands where the number of a box would.</summary>
    [Bind] readonly Node? rule = null;

    /// <summary>The card takes the colour of what lies on it.</summary>
    [Bind] readonly bool isColoured;

    GiftPackRewardConfig box = new();
    Action? looked;

    protected override void OnCreated() => Bind(GetComponent<Button>(), ShowContent);

    /// <param name="onLooked">The player has looked into the box.</param>
    public void Show(GiftPackRewardConfig content, Action? onLooked)
    {
        (box, looked) = (content, onLooked);
        var first = content.rewards?.FirstOrDefault();
        GetComponent<Button>()!.Interactable = content.showBox;
        rule.SetActiveUI(content.showBox);
        Text.Node.SetActive(!content.showBox || rule == null);
        var type = content.showBox ? LocalAssetType.URL : (LocalAssetType)(first?.type ?? 0);
        Text.Content = content.showBox ? LocalizationManager.GetLocalizationData("shop_box") : first == null ? "" : RewardKind.Of(type).AmountOf(first.value, first.count);
        if (isColoured)
            GetComponent<Image>()!.Fill = $"quality-{ColourOf(type, content.showBox, first?.imgUrl)}";
        GameRewardsMgr.Inst.GetRewardSprite(Image, loading, content.showBox ? content.boxImgUrl : first?.imgUrl, type, first?.count ?? 0);
    }

    static int ColourOf(LocalAssetType type, bool isBox, string? picture) => type switch
    {
        LocalAssetType.TravelStrength => 2,
        LocalAssetType.TravelCrystal => 3,
        _ => isBox || picture?.EndsWith("star", StringComparison.Ordinal) == true ? 4 : 1,
    };

    void ShowContent()
    {
        if (!box.showBox)
            return;
        UIManager.Inst.ShowUIForms(UIDataMgr.UIUnpackInfo, new UnpackInfo { anchored = Node.LocalToWorld(Node.Rect.Centre), size = Node.Size, rewards = [.. box.rewards ?? []] });
        looked?.Invoke();
    }
}
