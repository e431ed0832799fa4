using GameHall;
using Vorna;

namespace Game.Hall.PlayerInfo;

/// <summary>What a player has put on his page. The own choice is known here before the others are told of it.</summary>
static class PageLook
{
    /// <returns>0 for what the house gives.</returns>
    public static int Of(IPlayerInfo? player, SkinType type)
    {
        if (player?.GetIdx() == PlayerData.Inst.id)
            return SkinLogic.Inst.GetWearedSkinId(type);
        var worn = player?.GetSkinInfo();
        return type switch
        {
            SkinType.Cover => worn?.Cover ?? 0,
            SkinType.Decoration => worn?.Decoration ?? 0,
            _ => worn?.playerInfoTheme ?? 0,
        };
    }
}
