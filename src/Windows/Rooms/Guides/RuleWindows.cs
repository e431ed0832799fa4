using Vorna;
using Vorna.Engine;

namespace ChatRoom;

/// <summary>Rules with a tab for each part. What opens them says which one is wanted.</summary>
public abstract class RuleTabs : PopupUIBase
{
    [Bind] readonly TabGroup tabGroup = null!;

    /// <param name="wanted">Null keeps the tab that is open.</param>
    public void Display(int? wanted)
    {
        if (wanted is { } tab)
            tabGroup.index = tab;
        else if (tabGroup.selectedTab == null)
            tabGroup.index = 0;
    }
}

/// <summary>How rooms, givers and those who get gifts are ranked.</summary>
public sealed class UIRoomDiamondRankRule : RuleTabs, IOpensWith<RoomEnum.DiamondRankType>
{
    public void Display(RoomEnum.DiamondRankType wanted) => Display(wanted switch
    {
        RoomEnum.DiamondRankType.RoomRank => 0,
        RoomEnum.DiamondRankType.BigSpender => 1,
        RoomEnum.DiamondRankType.CharmRank => 2,
        _ => (int?)null,
    });
}

/// <summary>How those who give in a room are ranked there.</summary>
public sealed class UIRoomRankRule : PopupUIBase;

/// <summary>How the clubs of all rooms are ranked.</summary>
public sealed class UIGlobalRoomRankRule : PopupUIBase;

/// <summary>What the club of a room does together.</summary>
public sealed class UIRoomMemberTeamImportantRule : RuleTabs, IOpensWith<int?>;

/// <summary>Where badges come from.</summary>
public sealed class UIBadgeRule : PopupUIBase;

/// <summary>What a good record is worth.</summary>
public sealed class UICreditPointsRule : PopupUIBase;
