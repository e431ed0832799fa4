using Vorna;
using Vorna.Engine;
using Web;

namespace ChatRoom;

/// <summary>Who has helped with a gift that the room gives together.</summary>
public sealed class UICrowdFundingList : MovePopup, IOpensWith<long>
{
    [Bind] readonly List mLoopListView = null!;

    long gift;
    List<CrowdGiftSender>? helpers;

    protected override void InitComponent()
    {
        mLoopListView.Rows(() => helpers, static helper => helper.UserId, static (UICrowdFundingListItem row, CrowdGiftSender helper) => row.Load(helper));
        mLoopListView.OnPull(Ask, null);
    }

    protected override void RegisterEvents() => Hear<long>(EventEnum.CrowdFundingWidgetRefreshView, _ => Ask(null));

    public void Display(long giftId)
    {
        gift = giftId;
        Show(null);
        Ask(null);
    }

    /// <param name="done">For whoever has pulled the list down.</param>
    void Ask(Action<int>? done) => RoomLogic.RequestRoomCrowdFundingGiftDetail(this, RoomLogic.Inst.LogicData.roomId, gift, reply =>
    {
        done?.Invoke(0);
        Show(reply.SenderLists);
    });

    void Show(List<CrowdGiftSender>? all)
    {
        helpers = all;
        mLoopListView.Refresh();
    }
}
