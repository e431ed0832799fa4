namespace Vorna;

/// <summary>The steps that the guide to a first skin takes in the windows of skins.</summary>
static class SkinGuide
{
    const int Skin = 10008, LastStepHere = 7;

    public static bool IsOn => GuideManager.Inst.HasGuide(GuideType.SKIN_GUIDE);

    /// <summary>Shows the guide's own skin on its shelf, when the player has all parts of one.</summary>
    public static void ShowSkin()
    {
        if (!IsOn || GuideManager.Inst.CurrentStep!.guideStep > LastStepHere || UIManager.Inst.ExistUI(UIDataMgr.UIChooseTheme) || UIManager.Inst.ExistUI(UIDataMgr.UISkinGuideMatch))
            return;
        ThemeManager.Inst.RefreshCanUnlockSkinItems();
        if (ThemeManager.Inst.canUnlockSkinItems.Count == 0 || ThemeManager.Inst.GetSkinData(Skin) is not { } skin)
            return;
        UIManager.Inst.ShowUIForms(UIDataMgr.UIChooseTheme, (skin, true, false));
        GuideManager.Inst.NextGuide();
    }

    /// <summary>Who has put it on is asked for a game with it.</summary>
    public static void Wear()
    {
        if (!IsOn)
            return;
        UIManager.Inst.CloseUIForms(UIDataMgr.UIChooseTheme);
        UIManager.Inst.ShowUIForms(UIDataMgr.UISkinGuideMatch);
        GuideManager.Inst.NextGuide();
    }
}
