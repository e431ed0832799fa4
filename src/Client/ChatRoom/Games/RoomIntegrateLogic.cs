using Vorna;
using Web;

namespace ChatRoom;

/// <summary>The points that a player gets for what he does in rooms.</summary>
public sealed class RoomIntegrateLogic : SingletonLogic<RoomIntegrateLogic, RoomIntegrateData>
{
    /// <summary>The rooms give no points yet.</summary>
    public bool OpenIntegrateCummunity { get; set; }
}

public sealed class RoomIntegrateData
{
    public readonly BindProperty<long> myTotalIntegrate = new(), myTodayIntegrate = new();

    /// <summary>What he got them for, as far as the pages have been read, and how many came with each page.</summary>
    public readonly BindProperty<List<CommunityPointsLog>> recordList = new() { SilentValue = [] };

    public readonly BindProperty<Dictionary<int, int>> recordPageNum = new() { SilentValue = [] };

    public readonly BindProperty<int> myTodayActivePoint = new(), myYesterdayActivePoint = new(), baseTodayActivePoint = new(), baseYesterdayActivePoint = new();
}
