namespace Vorna;

/// <summary>One of the lanes in which lines fly, and what flies in it, the oldest first.</summary>
public sealed class BulletChatChannel(int index, float position)
{
    public int ChannelIndex => index;

    public float ChannelPos => position;

    public List<BulletMsgBase> chats { get; } = [];

    public BulletMsgBase? Last => chats.Count > 0 ? chats[^1] : null;
}

/// <summary>Chooses the lane for a line. All cross in the same time, so wide ones are faster and could catch up with others; faces are higher than their lane.</summary>
public static class BulletLanes
{
    const float SameSpeed = 0.001f;

    public static BulletChatChannel Best(List<BulletChatChannel> lanes, BulletMsgBase bullet, float width)
    {
        var empty = lanes.Where(static lane => lane.Last == null).ToList();
        if (Fitting(empty) is { Count: > 0 } fitting)
            return Any(fitting);
        var byDistance = lanes.Where(static lane => lane.Last != null).OrderBy(static lane => (int)lane.Last!.Node.AnchoredPosition.X).ToList();
        if (byDistance.Count == 0)
            return Any(lanes);
        if (Fitting(byDistance) is { Count: > 0 } free)
            return Any(free);
        var nearly = byDistance.Where(lane => IsFree(lane) && (Accepts(lane.ChannelIndex - 1, true) || Accepts(lane.ChannelIndex + 1, true))).ToList();
        return nearly.Count > 0 ? Any(nearly) : byDistance[0];

        List<BulletChatChannel> Fitting(List<BulletChatChannel> some) =>
            [.. some.Where(lane => IsFree(lane) && Accepts(lane.ChannelIndex - 1, false) && Accepts(lane.ChannelIndex + 1, false))];

        bool IsFree(BulletChatChannel lane) => lane.Last is not { } last || !CatchesUp(last.GetEnd(), last.GetSpeed(), bullet.GetSpeed(), width);

        bool Accepts(int neighbour, bool mayTouchOneFace)
        {
            if (neighbour < 0 || neighbour >= lanes.Count || lanes[neighbour].Last is not { } last)
                return true;
            var (isFace, besideFace) = (bullet.chatType == MsgType.Emoji, last.chatType == MsgType.Emoji);
            return !isFace && !besideFace || IsFree(lanes[neighbour]) || mayTouchOneFace && isFace != besideFace;
        }
    }

    /// <summary>Whether a line that starts at its edge reaches the one before it while that can still be seen.</summary>
    /// <param name="end">The end of the one before, as it is where lines fly from right to left.</param>
    public static bool CatchesUp(float end, float speedBefore, float speed, float width)
    {
        if (end > width / 2)
            return true;
        if (Math.Abs(speedBefore - speed) < SameSpeed)
            return false;
        var time = (width / 2 - end) / (speed - speedBefore);
        return time > 0 && end - time * speedBefore > -width / 2;
    }

    static BulletChatChannel Any(List<BulletChatChannel> lanes) => lanes[Random.Shared.Next(lanes.Count)];
}
