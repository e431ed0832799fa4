using Vorna;
using Vorna.Engine;

namespace ChatRoom;

/// <summary>What was given in the room lately, and who has given most, one after the other. A tap leads to all who have given something.</summary>
public sealed class RoomRankPageView : BasePageView<ClientMemberContrib?>
{
    const float ContributeRankRefreshDuration = 120;
    const int Shown = 3;

    /// <summary>The room itself comes before its people.</summary>
    List<ClientMemberContrib?> pages = [null];

    static RoomData Room => RoomLogic.Inst.LogicData;

    protected override bool LeadsElsewhere => false;

    protected override void OnAwake() => GetComponent<Button>()!.onClick.Add(Open);

    protected override void OnEnabled()
    {
        Hear(Room.roomContribRank, RefreshRoomContribRank);
        Hear(Room.roomModel, ShowSum);
        Every(ContributeRankRefreshDuration, ContributeRankRefreshDuration, RoomLogic.Inst.RequestContribRank);
        RefreshRoomContribRank(Room.roomContribRank.Value);
        base.OnEnabled();
    }

    void RefreshRoomContribRank(ClientRoomContribRank? rank)
    {
        pages = [null, .. (rank?.GetRankMembers() ?? []).Take(Shown)];
        RefreshView(pages);
    }

    void ShowSum(ClientRoomView? room) => loopView.Refresh();

    protected override List<ClientMemberContrib?> GetActiveList() => pages;

    protected override ListItem? GetItemByIndex(List view, int index)
    {
        var member = list![CaculateRealIndex(index)];
        if (view.NewItem(member == null ? "text_score" : "player") is not { } page)
            return null;
        if (member == null)
        {
            page.Node.FindBelow("score")!.GetComponent<Text>()!.Content = KestroHelper.ShortSum(Room.roomModel.Value?.GetContrib() ?? 0);
            return page;
        }
        page.GetComponentInChildren<HeadInfo>()!.Show(member);
        page.Node.Find("rank")!.GetComponent<Image>()!.Fill = RoomOnlineView.metals[Math.Clamp(member.GetRank(), 1, Shown) - 1];
        page.Node.Find("rank/place")!.GetComponent<Text>()!.Content = $"{member.GetRank()}";
        return page;
    }

    static void Open()
    {
        UIManager.Inst.ShowUIForms(UIDataMgr.UIRoomRank);
        TrackEventManager.Tag("1000024", "button_click", "intoroom", 1, "button_name", "gift_rankings_click", "btn_id", "100042", "current_page_name", "intoroom");
    }
}
