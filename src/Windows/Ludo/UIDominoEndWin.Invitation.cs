using ChatRoom;
using Web;

namespace Vorna;

// The way from a game to a room, for those who have talked, or played a lot today.
public sealed partial class UIDominoEndWin
{
    void CheckInviteToChatRoom()
    {
        if (isWatching || Game.GamePopUpConfig is not { } config)
            return;
        if (VoiceFactory.Inst.IsEnableAudio)
            Game.AddPelmarUserPerform(GameUserPerform.MicOpen);
        if (Game.GetPopInviteNum() >= config.dailyPopUps || !HasTalked(config) & !HasPlayedEnough(config))
            return;
        Game.AddPopInviteNum();
        UIManager.Inst.ShowUIForms(UIDataMgr.UIInviteChatRoom);
    }

    static bool HasTalked(ChessGame.GamePopUpConfig config) => config.gameSettlementSwitch
        && config.gameSettlementPopupConfigs.Where(way => Game.HasPelmarUserPerform((GameUserPerform)(1 << (way.Id - 1)))).Sum(way => way.Weight) >= config.gameSettlementLimit;

    /// <summary>Counts the game. After an invitation the count begins anew.</summary>
    static bool HasPlayedEnough(ChessGame.GamePopUpConfig config)
    {
        if (!config.gameNumSwitch)
            return false;
        var games = Game.AddDailyPlayLudoTime();
        var isInvited = config.gameNumPopupConfigs.LastOrDefault(step => games >= step.gameNum) is { } step && Random.Shared.Next(100) < step.Probability;
        if (isInvited)
            Game.ClearDailyPlayLudoNum();
        return isInvited;
    }

    /// <summary>Into a room where there is something going on, or where he can open one himself.</summary>
    void OnClickGotoChatRoom()
    {
        if (!canExit)
            return;
        CancelReturn();
        CancelCountTime();
        UIManager.Inst.ShowBigLoading();
        CRPlazaLogic.RequestEnterRecommend(reply => Go(reply.RoomLists), UIManager.Inst.HideBigLoading);
        TrackEventManager.Tag("1000024", "button_click", "congrats_jump_room", 3, "btn_name", "go_click", "btn_id", "100101", "current_page_name", "congrats_jump_room");

        void Go(List<RoomView> rooms)
        {
            UIManager.Inst.HideBigLoading();
            if (!IsDestroyed && canExit)
                LeaveFor(MainType.CHAT, rooms.Count == 0 ? JumpTool.JumpToOwnRoom : () => Enter(rooms[0].RoomId));
        }
    }

    /// <summary>He has something to give to those whom he meets there.</summary>
    static void Enter(long room)
    {
        UIHelper.EnterChatRoom(room, "recommend");
        UIHelper.OpenBagIn(room);
        TrackEventManager.TagExpo("3000006", "congrats_expo", "congrats_jump_room");
        TrackEventManager.TagClick("game_invite_room", "game_invite_room_click", "100501", "room_id", $"{room}", "type", "1");
    }
}
