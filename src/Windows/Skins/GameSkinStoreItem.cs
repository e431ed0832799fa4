using System.Globalization;
using System.Numerics;
using GameHall;
using Vorna.Engine;

namespace Vorna;

/// <summary>A skin on its shelf: whether the player has it, wears it, or how many parts he has.</summary>
public sealed class GameSkinStoreItem : BaseBehaviour
{
    const float RowWidth = 1016, Gap = 24, PictureMargin = 84;

    [Bind] readonly Image back = null!;
    [Bind] readonly Image picture = null!;

    /// <summary>Runs over what can be unlocked.</summary>
    [Bind("picture")] readonly LightingFlowProperty m_effPar = null!;

    [Bind] readonly Text m_title = null!;
    [Bind] readonly Node m_inUse = null!;
    [Bind] readonly Text note = null!;
    [Bind] readonly SkinParts slider = null!;
    [Bind] readonly Node m_mask = null!;
    [Bind] readonly Node goTimeLimit = null!;
    [Bind("goTimeLimit/txtTimeLimit")] readonly Text txtTimeLimit = null!;
    [Bind] readonly Node m_redImage = null!;
    [Bind] readonly ItemTagWidget m_tag = null!;

    SkinItem? m_item;

    protected override void OnCreated() => Bind(GetComponent<Button>(), OnThemeDown);

    protected override void OnEnabled() => Hear(EventEnum.TIMEPASS, CountDown);

    public void SetBasicInfo(SkinItem skin, int perRow)
    {
        m_item = skin;
        Node.SizeDelta = Node.SizeDelta with { X = (RowWidth - (perRow - 1) * Gap) / perRow };
        picture.Node.SizeDelta = picture.Node.SizeDelta with { X = Node.SizeDelta.X - PictureMargin };
        var isWorn = skin.IsWeared;
        back.Style = isWorn ? "card used" : "card";
        back.Fill = isWorn ? "used" : $"quality-{Math.Clamp(skin.SkinConfig?.skinQuality ?? 1, 1, 4)}";
        picture.LoadUrl(skin.SkinConfig?.imageUrl);
        m_effPar.Show(skin.WaittingUnlock);
        m_title.Content = skin.Name ?? "";
        m_inUse.SetActive(isWorn);
        var hint = HintOf(skin);
        note.Node.SetActive(!isWorn && hint != null);
        note.Content = hint ?? "";
        slider.Node.SetActive(!isWorn && hint == null);
        slider.Show(skin);
        m_mask.SetActive(!isWorn && !skin.isUnlock && !skin.WaittingUnlock && !skin.IsRoyalValide() && !skin.IsSubscribeValide());
        m_redImage.SetActive(skin.WaittingUnlock || ThemeManager.Inst.IsNew(skin));
        // Where the clock stands there is no room for it.
        m_tag.UpdateTag(skin.Tag <= SpineTag.None || skin.IsSubscribeType() || skin.TimeLeft > 0 ? null : (GoodsTagType)skin.Tag);
        CountDown();
    }

    void CountDown()
    {
        var left = m_item?.TimeLeft ?? 0;
        goTimeLimit.SetActive(left > 0);
        txtTimeLimit.Content = TimeHelper.GetShortDurationString(left);
        if (left == 0 && m_item is { expireTime: > 0 } ended)
            SkinLogic.Inst.AskAfterEnd(ended);
    }

    /// <summary>Null for what is collected in parts.</summary>
    public static string? HintOf(SkinItem skin) => skin switch
    {
        { isUnlock: true, expireTime: 0, currentFragmentCount: > 0 and var more } => string.Create(CultureInfo.InvariantCulture, $"{LocalizationManager.GetLocalizationData("skin_yours")} +{more}"),
        { isUnlock: true } => LocalizationManager.GetLocalizationData("skin_yours"),
        _ when skin.IsRoyalType() => TextFormat.Fill(LocalizationManager.GetLocalizationData("skin_royal"), skin.SkinConfig!.privilegeLevel),
        _ when skin.SkinConfig is { isCanBuy: false, privilegeLevel: > 0 and var level } => TextFormat.Fill(LocalizationManager.GetLocalizationData("skin_vip"), level),
        _ => null,
    };

    void OnThemeDown()
    {
        if (m_item is not { } skin)
            return;
        ThemeManager.Inst.SetRed(skin);
        m_redImage.SetActive(skin.WaittingUnlock);
        UIManager.Inst.ShowUIForms(UIDataMgr.UIChooseTheme, (skin, false, false));
    }
}

/// <summary>How many parts of a skin the player has.</summary>
public sealed class SkinParts : Component
{
    [Bind("bar")] readonly Image bar = null!;
    [Bind("number")] readonly Text number = null!;

    public void Show(SkinItem skin)
    {
        var all = Math.Max(1, skin.SkinConfig?.count ?? 1);
        bar.Style = skin.currentFragmentCount >= all ? "bar green" : "bar";
        bar.Node.AnchorMax = new Vector2(Math.Clamp((float)skin.currentFragmentCount / all, 0.12f, 1), 1);
        bar.Node.SetActive(skin.currentFragmentCount > 0);
        number.Content = string.Create(CultureInfo.InvariantCulture, $"{skin.currentFragmentCount} / {all}");
    }
}
