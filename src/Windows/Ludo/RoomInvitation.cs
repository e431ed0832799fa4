using ChessGame;

namespace Vorna;

/// <summary>After a game, whoever has talked in it or has played a lot today is asked into a chat room, only so often a day.</summary>
static class RoomInvitation
{
    static LDGameManager Game => LDGameManager.Inst;

    public static void Consider()
    {
        if (Game.IsWatching || Game.GamePopUpConfig is not { } config)
            return;
        if (VoiceFactory.Inst.IsEnableAudio)
            Game.AddPelmarUserPerform(GameUserPerform.MicOpen);
        // The game counts also for who is asked for what he said.
        if (Game.GetPopInviteNum() >= config.dailyPopUps || !HasTalked(config) & !HasPlayedEnough(config))
            return;
        Game.AddPopInviteNum();
        UIManager.Inst.ShowUIForms(UIDataMgr.UIInviteChatRoom);
    }

    static bool HasTalked(GamePopUpConfig config) => config.gameSettlementSwitch
        && config.gameSettlementPopupConfigs.Where(static way => Game.HasPelmarUserPerform((GameUserPerform)(1 << (way.Id - 1)))).Sum(static way => way.Weight) >= config.gameSettlementLimit;

    /// <summary>Counts the game. After an invitation the count begins anew.</summary>
    static bool HasPlayedEnough(GamePopUpConfig config)
    {
        if (!config.gameNumSwitch)
            return false;
        var games = Game.AddDailyPlayLudoTime();
        var isInvited = config.gameNumPopupConfigs.LastOrDefault(step => games >= step.gameNum) is { } step && Random.Shared.Next(100) < step.Probability;
        if (isInvited)
            Game.ClearDailyPlayLudoNum();
        return isInvited;
    }
}
