using Vorna;
using Vorna.Engine;

namespace ChatRoom;

/// <summary>Somebody whose camera is on, large over the seats. A tap does what it does on his seat, and a double tap makes him small again.</summary>
public sealed class BigVideo : Component
{
    [Bind] readonly HeadInfo head = null!;
    [Bind("names/name")] readonly EmojiText.EmojiText label = null!;
    [Bind] readonly Text text_seatId = null!;

    SeatPlayer? seat;
    long userId;

    protected override void OnCreated()
    {
        var touch = EventTriggerListener.Get(Node);
        touch.onClick = _ => seat?.Tap();
        touch.onDoubleClick = _ => Close();
    }

    public void Show(SeatPlayer wanted)
    {
        (seat, userId) = (wanted, wanted.UserId);
        Refresh();
    }

    public void Close()
    {
        seat = null;
        WindowMotion.Show(Node, false);
    }

    /// <summary>Whoever turns his camera off or leaves his seat is not large any more.</summary>
    public void Refresh()
    {
        if (seat == null)
            return;
        if (RoomMicLogic.Inst.LogicData.GetUserModelByMic(seat.Mic) is not { CanBeSeen: true } user || user.GetUserId() != userId)
        {
            Close();
            return;
        }
        WindowMotion.Show(Node, true, Node);
        Node.SetAsLastSibling();
        head.Show(user);
        label.OptimizeName(user.GetName() ?? "", 16, maxWidth: 500);
        text_seatId.Content = $"{seat.Mic + 1}";
    }
}
