using VornaSwagger;

namespace Vorna;

/// <summary>
/// The guide from the end of the first game to a first skin, as the windows on its way take part in it. Its steps follow what has really happened, so that
/// an answer that was lost holds nobody up.
/// </summary>
static class SkinGuide
{
    const int Place = 2, Wait = 3, Open = 4, Collect = 5, Reminder = 6, Skin = 7;

    static GuideManager Guides => GuideManager.Inst;

    public static bool IsOn => Guides.HasGuide(GuideType.SKIN_GUIDE);

    static int Step => IsOn ? Guides.CurrentStep!.guideStep : 0;

    /// <summary>The chest was opened, and its skin hasn't been offered yet.</summary>
    public static bool AwaitsSkin => Step == Reminder && !UIManager.Inst.ExistUI(UIDataMgr.UICanUnlockTheme);

    static void GoTo(int step)
    {
        while (Step is > 0 and var now && now < step)
            Guides.NextGuide();
    }

    /// <summary>Whoever takes another way isn't led any further.</summary>
    public static void Leave()
    {
        if (IsOn)
            Guides.FinishGuide(true);
    }

    /// <summary>How far the chest is.</summary>
    public static void FollowChest()
    {
        if (Step is >= Place and <= Open && SkinBoxLogic.Inst.GetTopChest() is { } top)
            GoTo(top.GetLeftTime() < 1 ? Open : Wait);
    }

    public static bool AwaitsChest => Step == Wait;

    public static void EndWait() => GoTo(Open);

    /// <summary>There are no chests to lead to.</summary>
    public static void MissChest()
    {
        if (Step is >= Place and <= Open)
            Leave();
    }

    public static void SeeInside() => GoTo(Collect);

    public static void TakeInside() => GoTo(Reminder);

    /// <summary>Shows the guide's own skin on its shelf, when the player has all parts of one.</summary>
    public static void ShowSkin()
    {
        if (Step is 0 or > Skin || UIManager.Inst.ExistUI(UIDataMgr.UIChooseTheme) || UIManager.Inst.ExistUI(UIDataMgr.UISkinGuideMatch))
            return;
        ThemeManager.Inst.RefreshCanUnlockSkinItems();
        if (ThemeManager.Inst.canUnlockSkinItems.Count == 0 || ThemeManager.Inst.GetSkinData(NewAccountSkinChestModel.Skin) is not { } skin)
            return;
        UIManager.Inst.ShowUIForms(UIDataMgr.UIChooseTheme, (skin, true, false));
        GoTo(Skin);
    }

    /// <summary>Who has put it on is asked for a game with it.</summary>
    public static void Wear()
    {
        if (!IsOn)
            return;
        UIManager.Inst.CloseUIForms(UIDataMgr.UIChooseTheme);
        UIManager.Inst.ShowUIForms(UIDataMgr.UISkinGuideMatch);
        GoTo(Skin + 1);
    }
}
