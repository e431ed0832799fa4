namespace Vorna;

/// <summary>Where the player can use what he has got.</summary>
public static class RewardWays
{
    public static bool Leads(LocalAssetType type) => RewardKind.Of(type).Place != RewardPlace.Nowhere;

    /// <param name="id">Of a skin, whose shelf is opened.</param>
    public static Action? Of(LocalAssetType type, int id) => RewardKind.Of(type).Place switch
    {
        RewardPlace.Frames => static () => UIManager.Inst.ShowUIForms(UIDataMgr.UIHead),
        RewardPlace.Skins => () =>
            UIManager.Inst.ShowUIForms(UIDataMgr.UIGameTheme, ThemeManager.GetPanelType((GameHall.SkinType)(ThemeManager.Inst.GetSkinConfig(id)?.skinType ?? 0))),
        RewardPlace.Rooms => JumpTool.JumpToCRHall,
        _ => null,
    };

    /// <summary>Parts of a skin look like the skin. A tap shows it, and how many parts it takes.</summary>
    public static void Look(LocalAssetType type, int id)
    {
        if (type is LocalAssetType.Skin or LocalAssetType.Frag && ThemeManager.Inst.GetSkinData(id) is { } skin)
            UIManager.Inst.ShowUIForms(UIDataMgr.UIChooseTheme, (skin, false, false));
    }
}
