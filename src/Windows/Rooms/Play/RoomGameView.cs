using Vorna;
using Vorna.Engine;

namespace ChatRoom;

/// <summary>The games that are on in the room, beside what is said: a card after another, and none when nobody plays.</summary>
public sealed class RoomGameView : BasePageView<RoomGameView.RoomGameType>
{
    public enum RoomGameType { Bingo = 0, Turntable = 1, Dares = 2 }

    /// <summary>Asked by the room's screen, since it is hidden while nobody plays.</summary>
    public void Refresh() => RefreshView(GetActiveList());

    protected override Node? Holder => Node;

    protected override List<RoomGameType> GetActiveList()
    {
        List<RoomGameType> games = [];
        if (RoomBingoLogic.Inst.LogicData.isGameActive)
            games.Add(RoomGameType.Bingo);
        if (CRTurntableLogic.Inst.LogicData.IsOnHere)
            games.Add(RoomGameType.Turntable);
        if (TruthOrDareLogic.Inst.LogicData.gameModel.Value != null)
            games.Add(RoomGameType.Dares);
        if (games.Count > lenght)
            EventManager.Invoke(EventEnum.OnSidebarAddNewMessage);
        return games;
    }

    protected override ListItem? GetItemByIndex(List view, int index)
    {
        (string Card, UIData Window, string Name) game = list![CaculateRealIndex(index)] switch
        {
            RoomGameType.Bingo => ("bingoItem", UIDataMgr.UIRoomBingo, "bingo"),
            RoomGameType.Turntable => ("turntableItem", UIDataMgr.UICRTurntable, "wheel"),
            _ => ("dareItem", UIDataMgr.UITruthOrDare, "truth or dare"),
        };
        var card = view.NewItem(game.Card);
        card?.GetComponent<Button>().AddClick(() => Open(game.Window, game.Name), true);
        return card;
    }

    void Open(UIData window, string name)
    {
        UIHelper.ShowInRoom(window);
        TrackEventManager.Tag("1000024", "button_click", "room_sidebar", 1, "btn_id", "100621", "resource_position", $"{Util.GetVisibleSiblingRankFromBottom(Node)}", "resource_name", "game",
            "resource_type", name);
    }
}
