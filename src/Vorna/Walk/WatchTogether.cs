/*
 * Follows board games shown in a chat room, from the room's side and from a player's. Owner
 * prepares the room, watches guests and stops that show through Lead; then he brings Player along,
 * finds his game by his id and lets the room follow it and the games after it. Player plays to the
 * end and opens the letter that answers the rose. Clock.Scale sets the speed of this client, Pace
 * that of the time on Owner's server, which is raised while nobody has to keep up and lowered
 * where something must be seen or done.
 */
using System.Globalization;
using ChatRoom;
using ChessGame;
using Vorna.Engine;
using Vorna.LocalServer.Ludo;
using Task = System.Threading.Tasks.Task;

namespace Vorna;

/// <summary>
/// The owner of a room turns its seats towards a board game. Then he finds the game of somebody whom he knows; the room watches it to its end, and gives him a
/// rose, of which he reads afterwards.
/// </summary>
static class WatchTogether
{
    const int Rose = 80_001;

    static RebroadcastData Show => RebroadcastLogic.Inst.LogicData;

    static bool IsShown => LDGameManager.Inst is { GameState: GameState.Playing, WatchType: Common.WatchGameType.ChatRoom };

    [Way(HasCompany = true, IsLong = true, InRealTime = true)]
    public static async Task Owner(Walker me)
    {
        await OwnRoom.Open(me);
        UIManager.Inst.ShowUIForms(UIDataMgr.UIFaceBookLogin, null);
        await OwnAccount.LinkPhone(me);
        await me.Until("his account", static () => !PlayerData.Inst.IsTourist);
        // Reckoned before Player exists: his account must be the next one made, so an owner with
        // 1000 expects 1001. It is read after the phone is linked, when the account is settled.
        var player = PlayerData.Inst.id + 1;
        await TurnSeats(me);
        // The server goes at life's speed on this way, and Walker adds the frame's time multiplied
        // by Pace - 1: at 8, a frame of 0.1 s adds 0.7 s. A Pace above 1 needs a server of his
        // own.
        Clock.Scale = me.Pace = me.Speed;
        await me.Until("a game of guests", static () => Show.gameId != 0 && IsShown);
        // Pause counts Clock.Time, so at a scale of 8 these 20 seconds pass in about 2.5.
        await me.Pause(20);
        me.Keep("guests play");
        await Lead(me);

        // In life, until he has found his friend's game and given a rose.
        me.Pace = 1;
        me.Bring(Player);
        await me.Until("his friend's game", () => me.Server!.Play((LudoTables tables) => tables.RunningTableOf(player) != null));
        await me.Tap("broadcast");
        await me.Tap("btn_search");
        await me.See(UIDataMgr.UIRebroadcastSearch);
        await me.Type("inputField", player.ToString(CultureInfo.InvariantCulture));
        await me.Tap("btn_search");
        await me.See(UIDataMgr.UIRebroadcastSearchResult);
        await me.Tap("btn_confirm");
        await me.Until("his friend's game in the room", () => Show.toId == player && IsShown);
        KeepFirstArrival(me);
        await GiveRose(me);
        me.Pace = me.Speed;

        // The room sees the end after the server, which goes on to the next game soon.
        await me.Until("the last move", () => me.Server!.Play((LudoTables tables) => tables.RunningTableOf(player) == null));
        me.Pace = 1;
        await me.Until("the end", static () => Scene.FindComponent<LudoSimpleSettle>() != null);
        await me.Pause(3);
        me.Keep("how it ended");
        me.Pace = me.Speed;
        var game = Show.gameId;
        await me.Until("the next game", () => Show.gameId != game && IsShown);
        UIHelper.MinifyChatRoom();
        await me.Pause(20);
        me.Keep("small room");
        game = Show.gameId;
        // IsShown is left for the large room to prove. Zero is no game, so a change from 7 to 0
        // does not count, one from 7 to 8 does.
        await me.Until("the game after it, while the room is small", () => Show.gameId != game && Show.gameId != 0);
        UIHelper.RecoverChatRoom();
        await me.Until("that game in the large room", static () => IsShown && Scene.FindComponent<LudoBoard>() != null);
        Clock.Scale = 1;
        await me.Pause(2);
        me.Keep("large again");
    }

    static async Task TurnSeats(Walker me)
    {
        UIManager.Inst.ShowUIForms(UIDataMgr.UICRMode);
        await me.See(UIDataMgr.UICRMode);
        await me.Tap("btn_Rebroadcast");
        await me.See(UIDataMgr.UIMsgBox);
        await me.Tap("btn_ok");
        await me.Until("the board", static () => Scene.FindComponent<Rebroadcast>() != null);
    }

    /// <summary>What else can be done with the show.</summary>
    static async Task Lead(Walker me)
    {
        await me.Tap("broadcast");
        await me.See(UIDataMgr.UIRebroadcastManager);
        await me.Tap("btn_setting");
        await me.See(UIDataMgr.UIRebroadcastSetting, "which games", static () => Scene.FindComponent<WatchOption>() != null);
        await me.Tap("Close");
        await me.See(UIDataMgr.UIRebroadcastManager);
        await me.Tap("btn_stop");
        await me.See(UIDataMgr.UIYesAndNoTips2);
        // The question is only looked at: it is closed unanswered, and the command below ends the
        // show.
        UIManager.Inst.CloseUIForms(UIDataMgr.UIYesAndNoTips2);
        RoomLogic.Inst.RequestGameLiveCmd(Web.GameLiveCMD.LiveEnd, 0, 0);
        await me.Until("the end of the show", static () => Scene.FindComponent<ManageLiveNotice>() != null);
        await me.Pause(2);
        me.Keep("stopped");
    }

    static async Task GiveRose(Walker me)
    {
        await me.Tap("his friend's head", static () => Scene.FindComponent<LudoBoard>()?.GetSeat(LDConfig.MyselfSitId)?.Node.FindBelow("m_btnHead"));
        await me.See(UIDataMgr.UIRebroadcastPlayerCard);
        await me.Tap("btn_send_gift");
        await me.See(UIDataMgr.UICRGifts);
        var gifts = RoomGiftLogic.Inst.LogicData;
        await me.Until("the gifts", () => gifts.GetPropById(Rose) != null);
        // Chosen in the data instead of by a tap. GetPropById can give null until the gifts are
        // there, hence the wait before it.
        gifts.SetCurrentSelectProp(gifts.GetPropById(Rose)!);
        await me.Tap("btn_send");
        await me.Pause(2);
        me.Keep("a rose flies");
        UIManager.Inst.CloseUIForms(UIDataMgr.UICRGifts);
    }

    /// <summary>Both see it, each on his own board.</summary>
    static void KeepFirstArrival(Walker me)
    {
        // Set at the first arrival, with or without a picture. Whoever starts to look when one
        // piece is home counts two at the next arrival and keeps none; and the games that follow
        // add no second picture.
        var isSeen = false;
        EventManager.AddEvent<int, ChessMapArea, int>(EventEnum.PelmarArriveFinal, me, (_, _, _) =>
        {
            // Once it stands in its place.
            if (!isSeen && PieceManager.Inst!.All.Count(static piece => piece.chessStatus == ChessStatus.FINISH) == 1)
                Tweens.Delay(0.8f, () => me.Keep("the first piece is home"));
            isSeen = true;
        });
    }

    /// <summary>
    /// It has no mark, so it is not walked by itself; Ways.Find reaches it by class and method name
    /// and needs this signature.
    /// </summary>
    static async Task Player(Walker me)
    {
        await me.Go("table");
        KeepFirstArrival(me);
        await me.Go("home");
        Clock.Scale = 1;
        ChatSessionRecord? letter = null;
        // The condition also stores what it finds, so letter is set once the wait is over.
        await me.Until("the letter", () => (letter = ChatMsgManager.Inst.GetSocialMessageList(false).Find(static one => one.type == $"{(int)ChatMessageType.WATCH_RECEIVE_GIFT}")) != null);
        UIManager.Inst.ShowUIForms(UIDataMgr.UIWatchReceiveGift, letter!);
        await me.See(UIDataMgr.UIWatchReceiveGift, "gifts", static () => Scene.FindComponent<WatchGiftCard>() != null);
        await me.Tap("who");
        await me.See(UIDataMgr.UIWatchReceiveGiftDetails, "who it was", static () => Scene.FindComponent<WatchGiver>() != null);
    }
}
