using Vorna;
using Vorna.Engine;

namespace ChatRoom;

/// <summary>
/// Who would like something of the player, a card after another: friendship, which comes with a gift, and answers to what was written to him. When nobody
/// does, the first card leads to his messages all the same.
/// </summary>
public sealed class RoomSocialMessageView : BasePageView<RoomSocialMessageView.RoomMessageType>
{
    public enum RoomMessageType { RoomGiftsMakeFriend = 0, Social = 1 }

    static readonly RedDotType[] unread = [RedDotType.PrivateChat];

    [Bind] readonly RedDotItem waiting = null!;

    protected override void OnAwake() => waiting.onRedCountSet.Add(_ =>
    {
        var next = GetActiveList();
        // Another card pops up where one was seen.
        if (lenght > 0 && IsNew(next))
            WindowMotion.Enter(loopView.Node, static () => { });
        RefreshView(next);
    });

    protected override List<RoomMessageType> GetActiveList()
    {
        var hasLetters = RedDotManager.Inst.Check(unread, "").AreThere;
        List<RoomMessageType> cards = [];
        if (GiftsMakeFriendLogic.Inst.LogicData.total > 0 || !hasLetters)
            cards.Add(RoomMessageType.RoomGiftsMakeFriend);
        if (hasLetters)
            cards.Add(RoomMessageType.Social);
        if (cards.Count > lenght)
            EventManager.Invoke(EventEnum.OnSidebarAddNewMessage);
        return cards;
    }

    /// <summary>What pops up is the new card, and not the one that was seen.</summary>
    protected override bool IsSamePage(RoomMessageType one, RoomMessageType other) => false;

    protected override ListItem? GetItemByIndex(List view, int index)
    {
        var isSocial = list![CaculateRealIndex(index)] == RoomMessageType.Social;
        var card = view.NewItem(isSocial ? "socialItem" : "roomGiftsMakeFriendItem");
        var button = card?.GetComponent<Button>();
        button?.onClick.Clear();
        button?.onClick.Add(isSocial ? OpenMessages : OpenWishes);
        return card;
    }

    protected override void UpdatePage(int index)
    {
        base.UpdatePage(index);
        if (index >= 0 && index < lenght)
            TrackEventManager.TagExpo("3000091", "room_sidebar", "room_sidebar", "resource_position", Place, "resource_name", "message", "resource_type",
                list![index] == RoomMessageType.Social ? "private" : "friend");
    }

    string Place => $"{Util.GetVisibleSiblingRankFromBottom(Node)}";

    void OpenWishes()
    {
        if (GiftsMakeFriendLogic.Inst.LogicData.total > 0)
            GiftsMakeFriendLogic.Inst.TryOpenReceiveUI();
        else
            OpenMessages();
    }

    void OpenMessages()
    {
        UIManager.Inst.ShowUIForms(UIDataMgr.UICRMsgBox, (int)UICRMsgBox.CRMsgBoxType.MESSAGES);
        TrackEventManager.Tag("1000026", "res_click", "intoroom", 1, "res_id", "100076", "res_name", "room social msg");
        TrackEventManager.Tag("1000024", "button_click", "room_sidebar", 1, "btn_id", "100621", "resource_position", Place, "resource_name", "message", "resource_type", "private");
    }
}
