using GameHallV2;

namespace Vorna;

public static class GameRankRules
{
    const int EmptyPlace = -1;

    extension(GameRankPlayerInfo player)
    {
        public string? FaceUrl => player.Idx == PlayerData.Inst.id ? PlayerData.Inst.avatarUrl : player.Avatar;

        public string? Name =>
            player.Idx == EmptyPlace ? "–"
            : player.Idx == PlayerData.Inst.id ? PlayerData.Inst.name
            : player.nickName;
    }

    extension(GameRankConfig config)
    {
        public string? homePageUrl => config.homePageUrls.InOwnLanguage();

        public string? backgroundUrl => config.backgroundUrls.InOwnLanguage();
    }
}
