using Vorna;
using Vorna.Engine;

namespace ChatRoom;

/// <summary>The games that are on in the room, beside what is said: a card after another, and none when nobody plays.</summary>
public sealed class RoomGameView : BasePageView<RoomGameView.RoomGameType>
{
    public enum RoomGameType { Bingo = 0, Turntable = 1 }

    /// <summary>Asked by the room's screen, since it is hidden while nobody plays.</summary>
    public void Refresh() => RefreshView(GetActiveList());

    protected override void ActiveRoot(bool value) => Node.SetActive(value);

    protected override List<RoomGameType> GetActiveList()
    {
        List<RoomGameType> games = [];
        if (RoomBingoLogic.Inst.LogicData.isGameActive)
            games.Add(RoomGameType.Bingo);
        if (CRTurntableLogic.Inst.LogicData.IsOnHere)
            games.Add(RoomGameType.Turntable);
        if (games.Count > lenght)
            EventManager.Invoke(EventEnum.OnSidebarAddNewMessage);
        return games;
    }

    protected override ListItem? GetItemByIndex(List view, int index)
    {
        var isBingo = list![CaculateRealIndex(index)] == RoomGameType.Bingo;
        var card = view.NewItem(isBingo ? "bingoItem" : "turntableItem");
        card?.GetComponent<Button>().AddClick(() => Open(isBingo), true);
        return card;
    }

    void Open(bool isBingo)
    {
        UIHelper.ShowInRoom(isBingo ? UIDataMgr.UIRoomBingo : UIDataMgr.UICRTurntable);
        TrackEventManager.Tag("1000024", "button_click", "room_sidebar", 1, "btn_id", "100621", "resource_position", $"{Util.GetVisibleSiblingRankFromBottom(Node)}", "resource_name", "game",
            "resource_type", isBingo ? "bingo" : "wheel");
    }
}
