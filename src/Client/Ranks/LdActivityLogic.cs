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
    public LdActivityData ActivityData { get; } = new();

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

    // Asking

    /// <summary>Says whether it asked.</summary>
    public bool RequestActivityConfig(bool forceUpdate = false)
    {
        if (!ActivityConfig.NeedUpdate && !forceUpdate)
            return false;
        HallNet.Inst.AskV2(MessageTypeV2.GameRankConfigCmd, new GameRankConfigRequest());
        MatchLogic.Inst.RequestNewTeamRuleInfo();
        return true;
    }

    /// <summary>Asks for the group's players, and then also for the race anew. Says whether it asked.</summary>
    /// <param name="autoJoin">Whoever has no group yet gets one.</param>
    public bool RequestActivityInfo(bool forceUpdate, bool autoJoin)
    {
        if (!ActivityData.NeedUpdate && !forceUpdate && (!autoJoin || ActivityData.Value?.gameRankPlayerInfoes.Count > 0))
            return false;
        HallNet.Inst.AskV2(MessageTypeV2.GameRankPlayerListCmd, new GameRankPlayerListRequest { isAddTeam = autoJoin });
        ActivityConfig.ClearTimePick();
        RequestActivityConfig();
        return true;
    }

    /// <summary>Gives everybody his place; then the list keeps one order, whoever leads.</summary>
    public static void PlayerSort(List<GameRankPlayerInfo> players)
    {
        var own = MessageHost.OwnId();
        var places = players.OrderBy(static player => player.Rank > 0 ? player.Rank : int.MaxValue).ThenByDescending(static player => player.Score)
            .ThenByDescending(player => player.Idx == own).ThenByDescending(static player => player.Idx);
        foreach (var (place, player) in places.Index())
            player.NewRank = place + 1;
        players.Sort();
    }

    // What arrives

    [HallMessageBody(MessageTypeV2.GameRankConfigCmd, "the race")]
    void OnLDActivityRes(GameRankConfigResponse res)
    {
        ActivityConfig.Value = res;
        TopScrollEntranceLogic.Inst.OnLdActivityConfigRes();
    }

    [HallMessageBody(MessageTypeV2.GameRankPlayerListCmd, "the race's players")]
    void OnLDActivityPlayerRes(GameRankPlayerListResponse res)
    {
        PlayerSort(res.gameRankPlayerInfoes);
        ActivityData.Value = res;
    }

    /// <summary>The end of the race is told at once to whoever looks at it, else when the hall is idle.</summary>
    [HallMessageBody(MessageTypeV2.GameRankReward, "the race's end")]
    void OnReward(GameRankRewardResponse res)
    {
        PlayerSort(res.gameRankPlayerInfoes);
        if (UIManager.Inst.ExistUI(UIDataMgr.UILDActivity))
        {
            UIManager.Inst.ShowUIForms(UIDataMgr.UILDActivitySettle, res);
            UIManager.Inst.CloseUIForms(UIDataMgr.UILDActivity);
        }
        else
        {
            UIManager.Inst.AddLoginPopList(UIDataMgr.UILDActivitySettle.With(res), PopIndex.ActivityRankReward);
        }
    }

    [HallMessageBody(MessageTypeV2.ActivityPropConfigCmd, "things to find in games")]
    void OnActivityPropConfigRes(ActivityPropConfigResponse res) =>
        (listActivityPropConfig, listGameModeActivityPropConfig) = (res.activityPropConfigs, res.gameModeActivityPropConfigs);
}

/// <summary>It changes with every game of the group.</summary>
public sealed class LdActivityData : IUserData<GameRankPlayerListResponse>
{
    public override int RequestRate => 20;
}
