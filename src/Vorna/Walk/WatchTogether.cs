using ChatRoom;
using Vorna.Engine;
using Task = System.Threading.Tasks.Task;

namespace Vorna;

/// <summary>The owner of a room turns its seats towards a board game, and it is watched there.</summary>
static class WatchTogether
{
    static RebroadcastData Show => RebroadcastLogic.Inst.LogicData;

    static bool IsShown => LDGameManager.Inst is { GameState: GameState.Playing, WatchType: Common.WatchGameType.ChatRoom };

    [Way]
    public static async Task Owner(Walker me)
    {
        await OwnRoom.Open(me);
        await TurnSeats(me);
        await me.Until("a game", static () => Show.gameId != 0 && IsShown);
        await me.Pause(12);
        await me.See("watched game");

        await me.Tap("broadcast");
        await me.See(UIDataMgr.UIRebroadcastManager);
        await me.Tap("btn_setting");
        await me.See(UIDataMgr.UIRebroadcastSetting, "which games", static () => Scene.Current.Root.GetComponentInChildren<WatchOption>() != null);
        await me.Tap("Close");
        await me.See(UIDataMgr.UIRebroadcastManager);
        await me.Tap("btn_search");
        await me.See(UIDataMgr.UIRebroadcastSearch);
        await me.Type("inputField", $"{Show.toId}");
        await me.Tap("btn_search");
        await me.See(UIDataMgr.UIRebroadcastSearchResult);
        await me.Tap("btn_back");
        await me.See(UIDataMgr.UIRebroadcastSearch);
        await me.Tap("Close");
        var before = Show.gameId;
        await me.Tap("broadcast");
        await me.Tap("btn_next");
        await me.Until("the next game", () => Show.gameId != before && IsShown);
        await me.Pause(2);
        await me.See("next game");
    }

    static async Task TurnSeats(Walker me)
    {
        UIManager.Inst.ShowUIForms(UIDataMgr.UICRMode);
        await me.See(UIDataMgr.UICRMode);
        await me.Tap("btn_Rebroadcast");
        await me.See(UIDataMgr.UIMsgBox);
        await me.Tap("btn_ok");
        await me.Until("the board", static () => Scene.Current.Root.GetComponentInChildren<Rebroadcast>() != null);
    }
}
