using static ChatRoom.RoomEnum;

namespace ChatRoom;

/// <summary>One line of a room's chat.</summary>
/// <param name="msgId">A number that no other line has.</param>
/// <param name="msg">What it tells; its class follows from the kind.</param>
public sealed record RoomMessage(long msgId, ChatType chatType, object msg)
{
    /// <summary>What the line is about. Whoever comes in takes the place of the one before him in the same line.</summary>
    public object Subject => (msgId, (msg as NickText)?.userModel.Value?.GetUserId());

    /// <summary>The name has begun to appear in a way of its own, which it does once.</summary>
    public bool bIsShowNickLoadEff;

    /// <summary>When it has begun, by <see cref="Vorna.Engine.Clock.Time"/>: a row that is filled anew goes on from there.</summary>
    public double NickLoadTime;

    /// <summary>When its picture has begun to move, and when the line was seen last before the rows were filled anew, by the same clock.</summary>
    public double PictureBegan, SeenAt = double.NaN;

    /// <summary>Since when the bubble of whoever has said it is on its way, by the same clock.</summary>
    public double? BubbleAskedAt;
}
