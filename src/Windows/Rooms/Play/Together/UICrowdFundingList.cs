using Vorna;
using Vorna.Engine;
using Web;

namespace ChatRoom;

/// <summary>Who has helped with a gift that the room gives together.</summary>
public sealed class UICrowdFundingList : MovePopup, IOpensWith<long>
{
    [Bind] readonly LoopViewRefresh mLoopListView = null!;
    [Bind] readonly Node goNoRecord = null!;

    long gift;
    List<CrowdGiftSender> helpers = [];

    protected override void InitComponent()
    {
        mLoopListView.RegisterRequestHandler(Ask, null, (list, index) =>
        {
            if (helpers.ElementAtOrDefault(index - 1) is not { } helper)
                return null;
            var row = list.NewItem("item")!;
            row.GetComponent<UICrowdFundingListItem>()!.Load(helper);
            return row;
        });
        mLoopListView.InitView(0);
    }

    protected override void RegisterEvents() => Hear<long>(EventEnum.CrowdFundingWidgetRefreshView, _ => Ask(null));

    public void Display(long giftId)
    {
        gift = giftId;
        Show([]);
        goNoRecord.SetActive(false);
        Ask(null);
    }

    /// <param name="done">For whoever has pulled the list down.</param>
    void Ask(Action<int>? done) => RoomLogic.RequestRoomCrowdFundingGiftDetail(this, RoomLogic.Inst.LogicData.roomId, gift, reply =>
    {
        done?.Invoke(reply.SenderLists.Count);
        Show(reply.SenderLists);
    });

    void Show(List<CrowdGiftSender> all)
    {
        helpers = all;
        goNoRecord.SetActive(all.Count == 0);
        mLoopListView.RefreshView(all.Count);
    }
}
