using ChessGame;

namespace Vorna;

/// <summary>The card of somebody who is at the table, opened from a line of the chat or from the list of those who look on. The hall knows more of him than the table.</summary>
static class TableCard
{
    public static void Open(PlayerShowInfo? player)
    {
        if (player?.fPlayerInfo is not { Idx: var id })
            return;
        var isOwn = id == PlayerData.Inst.id;
        Game.GameHallMgr.Inst?.GameInfoMgr?.ShowPlayerInfo(new BasicPlayerInfoData
        {
            PlayerId = id,
            PlayerInfo = player,
            basicInfo = [true, true, true, isOwn, isOwn],
            isShowMute = !isOwn,
            isShowAddFriendBtn = !isOwn,
            rModule = ReportModule.GAME,
            PlayerInfoStyle = PlayerInfoStyle.Game,
        }, update: true);
    }
}
