using Vorna;
using Vorna.Engine;
using Web;

namespace ChatRoom;

/// <summary>Who has helped with a gift that the room gives together.</summary>
public sealed class UICrowdFundingList : MovePopup, IOpensWith<long>
{
    [Bind] readonly List mLoopListView = null!;
    [Bind] readonly Node goNoRecord = null!;

    long gift;
    List<CrowdGiftSender> helpers = [];

    protected override void InitComponent() => mLoopListView.Init(0, (list, index) =>
    {
        var row = list.NewItem()!;
        row.GetComponent<UICrowdFundingListItem>()!.Load(helpers[index]);
        return row;
    });

    protected override void RegisterEvents() => Hear<long>(EventEnum.CrowdFundingWidgetRefreshView, _ => Ask());

    public void Display(long giftId)
    {
        gift = giftId;
        Show([]);
        base.Display();
        Ask();
    }

    void Ask() => RoomLogic.RequestRoomCrowdFundingGiftDetail(this, RoomLogic.Inst.LogicData.roomId, gift, reply => Show(reply.SenderLists));

    void Show(List<CrowdGiftSender> all)
    {
        helpers = all;
        goNoRecord.SetActive(all.Count == 0);
        mLoopListView.SetCount(all.Count);
        mLoopListView.Refresh();
    }
}
