using Common;
using GameHall;
using GameHallV2;
using Net.Message;
using Net.Message.Handle;

namespace Vorna;

/// <summary>The race for points in board games: which games count for it, and what can be found in them.</summary>
public sealed class LdActivityLogic : SingletonTemplate<LdActivityLogic>, IBaseHandler
{
    List<ActivityPropConfig>? listActivityPropConfig;
    List<GameModeActivityPropConfig>? listGameModeActivityPropConfig;

    public IUserData<GameRankConfigResponse> ActivityConfig { get; } = new();

    /// <summary>The player's group.</summary>
    public IUserData<GameRankPlayerListResponse> ActivityData { get; } = new();

    GameRankConfig? Race => ActivityConfig.Value?.gameRankConfig;

    public bool IsBetValid(int bet, GameType gameType)
    {
        if (Race?.modeConfig is not { } mode)
            return false;
        var isType = mode.gameTypes?.Contains((int)gameType) == true;
        var isStake = mode.Bets?.Contains(bet) == true;
        return mode.Type switch
        {
            1 => isType,
            2 => isStake,
            3 => isType && isStake,
            _ => false,
        };
    }

    public string? GetActivityTips()
    {
        var language = LanguageManager.Inst.Language == GameLanguageId.Spanish ? LanguageIdPelmar.Spanish : LanguageIdPelmar.EnglishPelmar;
        return Race?.languageConfigs.Find(text => text.languageId == language)?.Content;
    }

    public GameModeActivityPropConfig? GetActivityPropConfigByGameMode(int gameMode, int bet) =>
        listGameModeActivityPropConfig?.Find(config => config.gameMode == gameMode && config.Bet == bet);

    public ActivityPropConfig? GetActivityPropConfigByPropID(int propID) => listActivityPropConfig?.Find(config => config.propId == propID);

    public static string GetActivityPropTips(ActivityPropConfig? config) =>
        config?.propTipsJsons.GetLang() ?? "";

    [HallMessageBody(MessageTypeV2.GameRankConfigCmd, "the race")]
    void OnLDActivityRes(GameRankConfigResponse res)
    {
        ActivityConfig.Value = res;
        TopScrollEntranceLogic.Inst.OnLdActivityConfigRes();
    }

    [HallMessageBody(MessageTypeV2.GameRankPlayerListCmd, "the race's players")]
    void OnLDActivityPlayerRes(GameRankPlayerListResponse res) => ActivityData.Value = res;

    [HallMessageBody(MessageTypeV2.ActivityPropConfigCmd, "things to find in games")]
    void OnActivityPropConfigRes(ActivityPropConfigResponse res) =>
        (listActivityPropConfig, listGameModeActivityPropConfig) = (res.activityPropConfigs, res.gameModeActivityPropConfigs);
}
