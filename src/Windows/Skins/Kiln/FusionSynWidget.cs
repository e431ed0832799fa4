using System.Globalization;
using Vorna.Engine;
using VornaSwagger;

namespace Vorna;

/// <summary>One of the two fires: what it costs, and how likely each quality comes out of it.</summary>
public sealed class FusionSynWidget : BaseBehaviour
{
    const double Everything = 100;

    /// <summary>1 for the small fire, 2 for the great one.</summary>
    [Bind] readonly int type = 1;

    /// <summary>The quality of the first row.</summary>
    [Bind] readonly int from = 1;

    [Bind] readonly Node rows = null!;
    [Bind] readonly Button btnSyn = null!;
    [Bind("btnSyn/texts/price/picture")] readonly Image costIcon = null!;
    [Bind("btnSyn/texts/price/number")] readonly Text txtCost = null!;
    [Bind] readonly Button limited = null!;
    [Bind("limited/row/icon")] readonly Image limitIcon = null!;
    [Bind("limited/row/name")] readonly Text limitName = null!;
    [Bind("limited/row/time")] readonly Text txtBackward = null!;

    FragmentComposeInfoV2Model? model;
    Action<FragmentComposeConfigModel>? synAction;
    Action<List<FragmentComposeRewardModel>, Node>? poolAction;
    bool isComposing, hasChances;

    FragmentComposeConfigModel? Config => model?.config?.Find(config => config.type == type);

    protected override void OnCreated()
    {
        Bind(btnSyn, () =>
        {
            if (Config is { } config)
                synAction?.Invoke(config);
        });
        foreach (var (place, row) in rows.Children.Index())
            Bind(row.GetComponent<Button>(), () => ShowPool(Rewards(from + place), row));
        Bind(limited, () =>
        {
            if (model?.limitSkinNextConfig is { } next)
                ShowPool([new() { skinId = next.skinId, skinFragmentImageUrl = next.skinFragmentImageUrl }], limited.Node);
        });
    }

    protected override void OnEnabled() => EachSecond(UpdateBackward);

    List<FragmentComposeRewardModel> Rewards(int quality) => model?.rewardModels?.FindAll(reward => reward.skinQuality == quality) ?? [];

    void ShowPool(List<FragmentComposeRewardModel> rewards, Node beside)
    {
        if (rewards.Count > 0)
            poolAction?.Invoke(rewards, beside);
    }

    public void Init(FragmentComposeInfoV2Model? present, Action<FragmentComposeConfigModel> onMelt, Action<List<FragmentComposeRewardModel>, Node> onPool)
    {
        (model, synAction, poolAction) = (present, onMelt, onPool);
        txtCost.Content = Config?.spentNum.ToString("N0", CultureInfo.InvariantCulture) ?? "";
        costIcon.Sprite = Pictures.Load(Config?.spentType == 1 ? "Textures/Look/coin" : "Textures/Look/gem");
        foreach (var (place, row) in rows.Children.Index())
        {
            row.Find<Image>("card")!.Fill = $"quality-{from + place}";
            row.Find<Image>("card/icon")!.LoadUrl(Rewards(from + place).FirstOrDefault()?.skinFragmentImageUrl);
        }
        limited.Node.SetActive(type == 2 && present?.limitSkinConfig != null);
        limitIcon.LoadUrl(present?.limitSkinConfig?.skinFragmentImageUrl);
        UpdateBackward();
    }

    void UpdateBackward()
    {
        if (model?.limitSkinConfig is not { } skin)
            return;
        limitName.Content = ThemeManager.Inst.GetSkinData(skin.skinId)?.Name ?? "";
        txtBackward.Node.SetActive(skin.endTimeSpan > 0);
        txtBackward.Content = TimeHelper.Timebackward(skin.endTimeSpan, zeroText: LocalizationManager.GetLocalizationData(IDSUIDefine.EXPIRED));
    }

    /// <summary>They always make up a hundred together. Without them nothing can be melted.</summary>
    public void UpdateProbability(FragmentComposeRewardConfigModel? chances)
    {
        hasChances = chances?.weightConfig != null;
        btnSyn.Interactable = hasChances && !isComposing;
        var weights = (chances?.weightConfig ?? []).Where(entry => entry.type == type).OrderBy(static entry => entry.weight).ToArray();
        var texts = rows.Children.Select(static row => row.Find<Text>("chance")!).ToArray();
        if (!hasChances)
        {
            foreach (var text in texts)
                text.Content = "??%";
        }
        var (all, shown) = (weights.Sum(static entry => entry.weight), 0d);
        foreach (var (place, entry) in weights.Index())
        {
            var chance = Math.Round(place == weights.Length - 1 ? Everything - shown : entry.weight * Everything / all, 1);
            shown += chance;
            if (texts.ElementAtOrDefault(entry.skinQuality - from) is { } text)
                text.Content = string.Create(CultureInfo.InvariantCulture, $"{chance}%");
        }
    }

    public void SetComposing(bool isOn)
    {
        isComposing = isOn;
        btnSyn.Interactable = hasChances && !isOn;
    }
}
