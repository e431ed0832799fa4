namespace Vorna;

/// <summary>Where the player can use what he has got.</summary>
public static class RewardWays
{
    public static bool Leads(LocalAssetType type) => Of(type, 0) != null;

    /// <param name="id">Of a skin, whose shelf is opened.</param>
    public static Action? Of(LocalAssetType type, int id) => type switch
    {
        LocalAssetType.HeadFrame => static () => UIManager.Inst.ShowUIForms(UIDataMgr.UIHead),
        LocalAssetType.Frag or LocalAssetType.Skin => () =>
            UIManager.Inst.ShowUIForms(UIDataMgr.UIGameTheme, ThemeManager.GetPanelType((GameHall.SkinType)(ThemeManager.Inst.GetSkinConfig(id)?.skinType ?? 0))),
        LocalAssetType.ChatAsset or LocalAssetType.ChatBg or LocalAssetType.ChatGift or LocalAssetType.ChatProp or LocalAssetType.MaiBo => JumpTool.JumpToCRHall,
        _ => null,
    };
}
