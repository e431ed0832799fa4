using ChessGame;
using GameHall;

namespace Vorna;

public static class LudoPlayerRules
{
    extension(FPlayerShowInfo player)
    {
        /// <summary>The name to show where strangers watch: players can hide theirs behind their colour.</summary>
        public string? SensitiveName => player.noBroadcasting
            ? LocalizationManager.GetLocalizationData($"broadcast_{LDGameManager.Inst.GetPlayerMapArea(player.Idx)}_player".ToLowerInvariant())
            : player.nikeName;
    }

    extension(AccountProp gift)
    {
        /// <summary>The player got more of this gift since he last looked.</summary>
        public bool NewFlag => gift.Num > LDGiftManager.Inst.GetGiftInventoryCache(gift.itemId);
    }
}
