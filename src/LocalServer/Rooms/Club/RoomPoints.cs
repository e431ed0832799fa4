using System.Globalization;
using Web;

namespace Vorna.LocalServer;

/// <summary>
/// Points for being there. Who was active enough in rooms gets them on the next day, and whoever did something for a club that stood well among all gets some in the
/// week after. They wait until they are collected, a day or a week. After that those of a day come by themselves with a visit to a room; those of a week are gone.
/// </summary>
sealed class RoomPoints(
    Rooms rooms, RoomBook book, ClubBook club, ClubCrowd crowd, ClubPlans plans, RoomDeeds deeds, Purse purse, Claims claims, Auctions auctions, Accounts accounts, Weeks weeks, ServerClock clock)
{
    const int PageSize = 20;

    /// <summary>What is told of the points that a member gets for his club.</summary>
    const int Ready = 0, TooLittle = 1;

    /// <summary>So many days back nothing is lost. What he did is known for longer.</summary>
    const int DaysPaid = 30;

    /// <summary>How many are active in all rooms on a day, and how much each is on average.</summary>
    const int LeastPeople = 2_900, MostPeople = 3_900, Average = 118;

    ClubPlan.PointsPlan Plan => plans.Current.Points;

    /// <summary>Under this he has collected the points of a day.</summary>
    public static string KeyOf(GameDay day) => $"activity {day}";

    /// <summary>What came for a day before a clock that was ahead had ended it. The rest comes under another key.</summary>
    long PaidFor(int player, GameDay day)
    {
        var paid = 0L;
        while (purse.BroughtBy(player, KeyOf(day, paid)) is [var part, ..])
            paid += part.Count;
        return paid;
    }

    static string KeyOf(GameDay day, long paid) => paid == 0 ? KeyOf(day) : $"{KeyOf(day)} after {paid}";

    static string KeyOf(Room room, int week) => $"club {room.Id} week {week}";

    GameDay Yesterday => clock.Today.AddDays(-1);

    int ActivityOf(int player, GameDay day) => (int)Math.Min(deeds.Of(player, RoomDeed.Activity, day, day), int.MaxValue);

    long ShareOf(int player, GameDay day) => ActivityOf(player, day) is var activity && activity >= Plan.Needed ? (long)activity * Plan.PerActivity : 0;

    bool WasSettled(int player, GameDay day) => claims.CountOf(player, KeyOf(day)) > 0;

    /// <summary>A day on which somebody does more isn't over, whatever the machine's clock said before.</summary>
    [Hears]
    void Reopen(DidInRoom did)
    {
        if (did.Deed == RoomDeed.Activity)
            claims.Forget(did.Player, KeyOf(did.Day));
    }

    /// <summary>Everybody has some for a first bid.</summary>
    [Hears]
    void Welcome(EnteredRoom entered)
    {
        if (!entered.Guest.Person.IsComputer)
            _ = purse.Give(entered.Guest.Person.Id, "first room points", Reason.Welcome, Points(Plan.Start));
    }

    static Amount Points(long count) => new(GoodsKind.RoomPoints, Count: count);

    [RoomApi(RoomApiProtocal.my_community)]
    public RespMyCommunity Tell(int player, ReqMyCommunity request) => new()
    {
        TotalPoints = purse.CountOf(player, GoodsKind.RoomPoints),
        PointsToday = ShareOf(player, Yesterday) - (WasSettled(player, Yesterday) ? 0 : PaidFor(player, Yesterday)),
        PointsStats = WasSettled(player, Yesterday) ? 1 : 0,
        ActiveToday = ActivityOf(player, clock.Today),
        ActiveBase = Plan.Needed,
        ActiveYesterday = ActivityOf(player, Yesterday),
        ActiveBaseYesterday = Plan.Needed,
        PointsTakenToday = purse.RecordsOf(player, GoodsKind.RoomPoints, most: 200)
            .Where(record => record.Time >= clock.Today.Start && record.Reason is Reason.Activity or Reason.ClubWeek or Reason.Used or Reason.Welcome)
            .Sum(static record => record.Count),
    };

    [RoomApi(RoomApiProtocal.community_points)]
    public RespCommunityPoints Collect(int player, ReqCommunityPoints request) => new()
    {
        PointsType = request.PointsType,
        Points = request.PointsType switch
        {
            CommunityPointsType.PointsActive => CollectActivity(player),
            CommunityPointsType.MgRank when rooms.Find(request.RoomId) is { } room => CollectWeek(player, room),
            _ => 0,
        },
    };

    bool IsJustAfter(DateTimeOffset start) => clock.Now - start < ClubTasks.Grace;

    /// <summary>The window may have been open at midnight: what it showed can still be collected.</summary>
    int DaysShown => IsJustAfter(clock.Today.Start) ? 2 : 1;

    long CollectActivity(int player) => Settle(player, Enumerable.Range(0, DaysShown).Select(days => Yesterday.AddDays(-days)));

    /// <summary>Nothing leads to the window on the very day, so nobody has to have been there.</summary>
    [Hears]
    void PayMissed(EnteredRoom entered)
    {
        if (entered.Guest.Person is { IsComputer: false, Id: var player })
            Settle(player, Enumerable.Range(DaysShown, DaysPaid).Select(days => Yesterday.AddDays(-days)).Where(day => ShareOf(player, day) > 0));
    }

    long Settle(int player, IEnumerable<GameDay> days)
    {
        var sum = 0L;
        foreach (var day in days.Where(day => !WasSettled(player, day)))
        {
            var paid = PaidFor(player, day);
            var share = ShareOf(player, day) - paid;
            if (share > 0 && purse.Give(player, KeyOf(day, paid), Reason.Activity, Points(share)))
                sum += share;
            // On a full disk he comes here once more: he has his share only once.
            claims.Add(player, KeyOf(day));
        }
        return sum;
    }

    // The club's part

    /// <summary>What a member gets for a week; whoever has left since has earned it all the same.</summary>
    long ShareOf(int player, Room room, int week)
    {
        var own = club.PointsOf(player, room, week);
        return own < Plan.Least ? 0 : Plan.Week.Of(club.PlaceOf(room, week)) * own / (club.PointsOf(room, week) + crowd.PointsOf(room, week));
    }

    [RoomApi(RoomApiProtocal.community_mg_info)]
    public RespCommunityMgInfo TellWeek(int player, ReqCommunityMgInfo request)
    {
        var answer = new RespCommunityMgInfo { RoomId = request.RoomId };
        var week = weeks.Now - 1;
        if (rooms.Find(request.RoomId) is not { } room || claims.CountOf(player, KeyOf(room, week)) > 0)
            return answer;
        var (place, own) = (club.PlaceOf(room, week), club.PointsOf(player, room, week));
        if (own == 0 || Plan.Week.Of(place) == 0)
            return answer;
        answer.Available = true;
        answer.PointsInfo = new MGCommunityPoints
        {
            RoomRank = place,
            MemberRank = book.RoleOf(player, room) == RoomRole.Owner ? 0 : 1 + (int)club.CountBefore(player, room, week) + crowd.CountBefore(room, week, own),
            Score = (int)Math.Min(own, int.MaxValue),
            Points = ShareOf(player, room, week),
            PointsStatus = own < Plan.Least ? TooLittle : Ready,
        };
        return answer;
    }

    /// <summary>Also who gets nothing says that he has seen it.</summary>
    long CollectWeek(int player, Room room)
    {
        int[] ended = IsJustAfter(Weeks.StartOf(weeks.Now)) ? [weeks.Now - 2, weeks.Now - 1] : [weeks.Now - 1];
        var sum = 0L;
        foreach (var week in ended.Where(week => club.PointsOf(player, room, week) > 0 && claims.CountOf(player, KeyOf(room, week)) == 0))
        {
            var share = ShareOf(player, room, week);
            claims.Add(player, KeyOf(room, week));
            if (share > 0 && purse.Give(player, KeyOf(room, week), Reason.ClubWeek, Points(share)))
                sum += share;
        }
        return sum;
    }

    // How they are shared, and where they came from

    static long PeopleOn(GameDay day) => LeastPeople + (long)((MostPeople - LeastPeople) * Evenings.Lot(0, day.DayNumber, 0));

    [RoomApi(RoomApiProtocal.community_stats)]
    public RespCommunityStats TellShares(int player, ReqCommunityStats request) => new()
    {
        TotalPoints = PeopleOn(Yesterday) * Average * Plan.PerActivity,
        PointsTomorrow = PeopleOn(clock.Today) * Average * Plan.PerActivity,
        ActiveBaseToday = Plan.Needed,
        ActiveMemberCnt = (int)PeopleOn(Yesterday),
        ActiveTotal = PeopleOn(Yesterday) * Average,
        Timestamp = clock.Today.Start.ToUnixTimeSeconds(),
    };

    [RoomApi(RoomApiProtocal.community_points_record)]
    public RespCommunityPointsRecord TellRecords(int player, ReqCommunityPointsRecord request)
    {
        var (page, language) = (Math.Clamp(request.Page, 0, 1000), accounts.LanguageOf(player));
        return new RespCommunityPointsRecord
        {
            Page = page,
            Records = [.. purse.RecordsOf(player, GoodsKind.RoomPoints, PageSize, skip: page * PageSize).Select(record => new CommunityPointsLog
            {
                PointsType = record.Reason switch { Reason.Activity => CommunityPointsType.PointsActive, Reason.Used => CommunityPointsType.PointsProp, Reason.ClubWeek => CommunityPointsType.MgRank, _ => 0 },
                Points = record.Count,
                Timestamp = record.Time.ToUnixTimeSeconds(),
                PointsTypeDesc = string.Format(CultureInfo.InvariantCulture, plans.Current.Records.GetValueOrDefault($"{record.Reason}")?.In(language) ?? "{0}", auctions.NameIn(record.Key, language)),
            })],
        };
    }

    [PageFacts("CommunityPointsGetActiveRule.html")]
    object Facts() => new { least = Plan.Needed };
}
