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
}
