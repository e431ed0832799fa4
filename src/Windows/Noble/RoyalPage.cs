using System.Globalization;
using PelmarStore;
using Vorna.Engine;
using VornaSwagger;

namespace Vorna;

/// <summary>One royal level: the riches that it takes and those that the player has, and what it brings.</summary>
public sealed class RoyalPage : BaseBehaviour
{
    const float Darkness = 0.45f;

    /// <summary>The word below the bar stands under its mark, and leaves room for the next level.</summary>
    const float Bar = 920, KeptWidth = 280;

    [Bind] readonly Image emblem = null!;
    [Bind] readonly Text txtLevel = null!;
    [Bind] readonly Node nodeLevel = null!;
    [Bind] readonly Text txtCurrentWealth = null!;
    [Bind] readonly Node nodeNeedWealth = null!;
    [Bind] readonly Text txtNeedWealth = null!;
    [Bind] readonly Text txtLevelUpgradeDesc = null!;
    [Bind] readonly Node txtBeyond = null!;
    [Bind] readonly Node progress = null!;
    [Bind] readonly Image slider = null!;
    [Bind] readonly Node keptFlag = null!;
    [Bind] readonly Text txtKeptWealth = null!;
    [Bind] readonly Text txtNextWealth = null!;

    /// <summary>On the pages of other levels, which have no bar.</summary>
    [Bind] readonly Text txtToKeep = null!;

    [Bind] readonly Node nodePrivilege = null!;
    [Bind] readonly Text txtPrivilegeLevel = null!;
    [Bind] readonly Node nodePrivilegeLayout = null!;
    [Bind] readonly Node r0Desc = null!;
    [Bind] readonly Text txtR0Desc1 = null!;
    [Bind] readonly Text txtR0Desc2 = null!;
    [Bind] readonly Button btnDesc1 = null!;
    [Bind] readonly Button btnDesc2 = null!;

    int pageLevel;

    static int MaxLevel => RoyalConfigLoader.Inst.MaxLevel;

    protected override void OnCreated()
    {
        Bind(btnDesc1, () => Lead(static () => UIManager.Inst.ShowUIForms(UIDataMgr.UIStoreNew, new StoreParam(DiscountTab.Basic))));
        Bind(btnDesc2, () => Lead(static () => UIManager.Inst.ShowUIForms(UIDataMgr.UIH5RulePopUp, new H5RuleInfo(H5RuleType.Royal))));
    }

    protected override void OnEnabled() => Hear(EventEnum.RoyalPrivilegeSaw, RefreshPrivilegeLayout);

    /// <summary>A level that this version does not know yet comes with a newer one.</summary>
    void Lead(Action open)
    {
        if (pageLevel > 0)
            OSUtils.GotoStore();
        else
            open();
    }

    public void UpdateInfo(int index)
    {
        if (StoreLogic.Inst.RoyalInfo is not { configModel: { } levels } info || index >= levels.Count)
            return;
        var (page, next) = (levels[index], levels.ElementAtOrDefault(index + 1));
        pageLevel = page.level;
        var isUnknown = pageLevel > MaxLevel;
        emblem.Sprite = Pictures.Load(pageLevel is 0 || isUnknown ? "Textures/Marks/royal-off" : "Textures/Look/royal");
        txtLevel.Content = pageLevel == 0 ? "" : pageLevel.ToString(CultureInfo.InvariantCulture);
        r0Desc.SetActive(pageLevel == 0 || isUnknown);
        nodePrivilege.SetActive(pageLevel > 0 && !isUnknown);
        nodeLevel.SetActive(info.level == pageLevel);
        nodeNeedWealth.SetActive(pageLevel >= info.level);
        txtBeyond.SetActive(pageLevel < info.level);
        txtPrivilegeLevel.Content = Say("royal_level_privilege_f", pageLevel);
        ShowRiches(info, page, next);
        ShowFirstSteps(info, page.wealthNum, next?.wealthNum ?? page.relegationNum, isUnknown);
        RefreshPrivilegeLayout();
    }

    void ShowRiches(AccountNobleModel info, NobleConfigModel page, NobleConfigModel? next)
    {
        var (riches, keep) = (info.wealthNum, page.relegationNum);
        var end = Math.Max(1, next?.wealthNum ?? keep);
        txtCurrentWealth.Content = Number(riches);
        progress.SetActive(info.level == pageLevel);
        slider.FillAmount = Math.Clamp((float)riches / end, 0, 1);
        keptFlag.SetActive(pageLevel > 0 && next != null);
        var place = (float)keep / end;
        (keptFlag.AnchorMin, keptFlag.AnchorMax) = (new(place, keptFlag.AnchorMin.Y), new(place, keptFlag.AnchorMax.Y));
        txtKeptWealth.Node.SetActive(keptFlag.ActiveSelf);
        txtKeptWealth.Node.AnchoredPosition = txtKeptWealth.Node.AnchoredPosition with { X = Math.Clamp(place * Bar - KeptWidth / 2, 0, Bar / 2) };
        txtKeptWealth.Content = Say(riches < keep ? "royal_unkept_f" : "royal_kept_f", Number(keep));
        txtNextWealth.Content = next == null ? txtKeptWealth.Content : Say("royal_next_f", next.level, Number(end));
        txtToKeep.Node.SetActive(pageLevel > 0 && !progress.ActiveSelf);
        txtToKeep.Content = Say("royal_unkept_f", Number(keep));
        (txtNeedWealth.Content, txtLevelUpgradeDesc.Content) = info.level != pageLevel
            ? (Say("royal_need_wealth_f", Number(page.wealthNum - riches)), Say("royal_level_upgrade_wealth_f", pageLevel))
            : pageLevel == 0 ? (Say("royal_need_wealth_f", Number(end - riches)), Say("to_unlock_royal"))
            : riches < keep ? (Say("royal_need_wealth_f", Number(keep - riches)), Say("royal_level_kept_need_f", pageLevel))
            : next == null ? (Say("royal_wealth_have", Number(riches)), Say("royal_kept"))
            : (Say("royal_need_wealth_f", Number(end - riches)), Say("royal_level_upgrade_wealth_f", next.level));
    }

    void ShowFirstSteps(AccountNobleModel info, long reach, long first, bool isUnknown)
    {
        txtR0Desc1.Node.SetActive(isUnknown || info.level == 0);
        txtR0Desc1.Content = Say(pageLevel > 0 ? "royal_new_level_desc" : "royal_r0_desc_f", Number(pageLevel > 0 ? reach : first));
        txtR0Desc2.Content = Say(pageLevel > 0 ? "royal_new_level_to_store" : info.level > 0 ? "royal_r0_unlock" : "royal_r0_click");
    }

    void RefreshPrivilegeLayout()
    {
        if (pageLevel <= 0 || pageLevel > MaxLevel || RoyalConfigLoader.Inst.values is not { } table)
            return;
        nodePrivilegeLayout.ShowRows([.. table.privileges.Order()], (row, right) => row.GetComponent<RoyalPrivilegeItem>()!.Load(right, pageLevel, Darkness));
    }

    static string Number(long count) => count.ToString("N0", CultureInfo.InvariantCulture);
}

/// <summary>One right of royal players.</summary>
public sealed class RoyalPrivilegeItem : Component
{
    [Bind] readonly Image icon = null!;
    [Bind] readonly Image tile = null!;
    [Bind] readonly Text txtTitle = null!;
    [Bind] readonly Text txtDetail = null!;
    [Bind("new")] readonly Node isNew = null!;

    RoyalPrivilegeConfig right = new();
    int level;

    protected override void OnCreated() => GetComponent<Button>()!.onClick.Add(OnClick);

    public void Load(RoyalPrivilegeConfig config, int pageLevel, float darkness)
    {
        (right, level) = (config, pageLevel);
        icon.Sprite = Pictures.Load(config.IconAt(pageLevel));
        txtTitle.Key = $"royal_privilege_{config.type}";
        txtDetail.Content = pageLevel < config.unlockLevel
            ? TextFormat.Fill(LocalizationManager.GetLocalizationData("royal_from_level"), config.unlockLevel)
            : TextFormat.Fill(LocalizationManager.GetLocalizationData($"royal_detail_{config.type}"), config.values.ElementAtOrDefault(pageLevel - 1));
        isNew.SetActive(config.IsUnseen);
        RightTile.Show(Node, tile, pageLevel >= config.unlockLevel, darkness);
    }

    void OnClick()
    {
        var (type, at) = (right.type, level);
        if (!right.IsSeen)
        {
            right.MarkSeen();
            EventManager.Invoke(EventEnum.RoyalPrivilegeSaw);
        }
        UIManager.Inst.ShowUIForms(UIDataMgr.UIRoyalPrivilege, (type, at));
    }
}
