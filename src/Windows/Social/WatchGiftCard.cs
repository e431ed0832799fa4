using System.Globalization;
using ChatRoom;
using Vorna.Engine;
using Web;

namespace Vorna;

/// <summary>What came out of one room during one game.</summary>
public sealed class WatchGiftCard : Component
{
    [Bind] readonly Text summary = null!;
    [Bind] readonly Text time = null!;
    [Bind] readonly Node gem = null!;
    [Bind] readonly Text income = null!;
    [Bind] readonly HeadInfo[] heads = [];
    [Bind] readonly Button room = null!;
    [Bind("room/Text")] readonly Text roomName = null!;
    [Bind] readonly Button who = null!;

    LiveGiftSenderRoomView view = new();

    protected override void OnCreated()
    {
        who.onClick.Add(() => UIManager.Inst.ShowUIForms(UIDataMgr.UIWatchReceiveGiftDetails, view));
        room.onClick.Add(() => UIHelper.EnterChatRoom(view.RoomId));
    }

    public void Show(LiveGiftSenderRoomView shown)
    {
        view = shown;
        summary.Content = UIWatchReceiveGift.Conclusion(shown);
        UIWatchReceiveGift.ShowIncome(shown, gem, income);
        time.Node.SetActive(int.TryParse(shown.showTime, CultureInfo.InvariantCulture, out var hasTime) && hasTime >= 0);
        time.Content = ChatMsgManager.Inst.GetMsgTimeFormat(long.TryParse(shown.time, CultureInfo.InvariantCulture, out var sent) ? sent : 0, true);
        roomName.Content = shown.PrettyId.ToString(CultureInfo.InvariantCulture);
        RoomNames.Find(shown.RoomId, name =>
        {
            if (!IsDestroyed && view == shown)
                roomName.Content = name;
        });
        foreach (var (place, head) in heads.Index())
        {
            var sender = shown.SenderTops.ElementAtOrDefault(place);
            head.Node.SetActive(sender != null);
            if (sender != null)
                head.Show((int)sender.UserId, sender.Avatar, sender.SkinId);
        }
    }
}
