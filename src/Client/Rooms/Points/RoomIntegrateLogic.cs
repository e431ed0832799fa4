using Vorna;
using Web;

namespace ChatRoom;

/// <summary>The points that a player gets for what he does in rooms.</summary>
public sealed class RoomIntegrateLogic : SingletonLogic<RoomIntegrateLogic, RoomIntegrateData>
{
    /// <summary>A large sum is only said to be large.</summary>
    const long Most = 10_000_000;

    public bool OpenIntegrateCummunity { get; set; } = true;

    public static string Describe(long points) => points >= Most ? $"{Most - 1}+" : Plain(points);

    public static string Plain(long number) => number.ToString("N0", System.Globalization.CultureInfo.InvariantCulture);

    /// <summary>Page 0 begins anew. A page that comes again takes the place of what it brought before, and the list stays in the order of the pages.</summary>
    /// <param name="success">Learns how many rows the page has.</param>
    public void RequestIntegrateCommunityRecord(int pageId, Action<int> success, Action<int> done) => RoomLogic.RequestIntegrateCommunityRecord(pageId, reply =>
    {
        var (list, pages) = (LogicData.recordList.Value!, LogicData.recordPageNum.Value!);
        if (reply.Page == 0)
        {
            list.Clear();
            pages.Clear();
        }
        var start = pages.Where(page => page.Key < reply.Page).Sum(static page => page.Value);
        list.RemoveRange(start, pages.GetValueOrDefault(reply.Page));
        var fresh = reply.Records.Without(list[..start], static record => (record.PointsType, record.Timestamp, record.Points)).ToList();
        pages[reply.Page] = fresh.Count;
        list.InsertRange(start, fresh);
        success(reply.Records.Count);
    }, done);
}

public sealed class RoomIntegrateData
{
    public readonly BindProperty<long> myTotalIntegrate = new(), myTodayIntegrate = new();

    /// <summary>What he got them for, as far as the pages have been read, and how many came with each page.</summary>
    public readonly BindProperty<List<CommunityPointsLog>> recordList = new() { SilentValue = [] };

    public readonly BindProperty<Dictionary<int, int>> recordPageNum = new() { SilentValue = [] };

    public readonly BindProperty<int> myTodayActivePoint = new(), myYesterdayActivePoint = new(), baseTodayActivePoint = new(), baseYesterdayActivePoint = new();
}
