using GameHallV2;

namespace Vorna.LocalServer.Travel;

/// <summary>Tells the hall whether the road is open, and how long a contest there still goes: the sign in the hall counts as the one on the road does.</summary>
sealed class WayToTheRoad(HallPlans hall, Contests contests, ServerClock clock)
{
    [HallMessage(MessageTypeV2.HallSuspensionInfoCmd)]
    public void Tell(Connection from, HallSuspensionInfoRequest request)
    {
        var (begin, end) = contests.Current is { } contest ? (contest.Begin, clock.Now < contest.End ? contest.End : contest.Gone) : (clock.Today.Start, clock.Today.Next.Start);
        from.Send(hall.Current.TravelDays > 0 ? new HallSuspensionInfoResponse { startTime = begin.ToUnixTimeMilliseconds(), endTime = end.ToUnixTimeMilliseconds() } : new());
    }
}
