using GameHall;

namespace Vorna;

public static class RelationRules
{
    const int WillFall = 2;

    extension(PlayerShowInfo player)
    {
        /// <summary>The relation with this player loses a level soon.</summary>
        public bool IsWarnWillDowngrade =>
            player.intimacyLevelWarn == WillFall && !RelationLogic.Inst.IsUnreachableLv(player.intimacyLevel);
    }
}
