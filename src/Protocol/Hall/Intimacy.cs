/*
 * Turns the JSON picture texts of levels and privileges into addresses and an animation number.
 * Each text is parsed on first use and the result kept, so later changes to iconUrl or rewardJson
 * go unnoticed.
 */
using Vorna;

namespace GameHallV2;

public partial class IntimacyLevelConfigProto
{
    RelationLvIconInfo? icon;

    public string CurIconUrl => Icon.ImgIconUrl ?? "";

    /// <summary>0 for none.</summary>
    public int CurAnimationId => Icon.AnimationId;

    /// <summary>
    /// An empty object is kept when nothing could be read, so the getters need no null check.
    /// </summary>
    RelationLvIconInfo Icon => icon ??= JsonText.Read<RelationLvIconInfo>(iconUrl) ?? new();
}

public partial class PrivilegeConfigProto
{
    ImageMultiUrl? icon;
    ImageMultiBgUrl? background;

    public string CurIconUrl => (icon ??= JsonText.Read<ImageMultiUrl>(iconUrl) ?? new()).ImgIconUrl ?? "";

    public string CurBgUrl => (background ??= JsonText.Read<ImageMultiBgUrl>(rewardJson) ?? new()).ImgUrl ?? "";
}
