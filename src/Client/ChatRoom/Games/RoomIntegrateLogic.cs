using Vorna;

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

    public readonly BindProperty<int> myTodayActivePoint = new(), myYesterdayActivePoint = new(), baseTodayActivePoint = new(), baseYesterdayActivePoint = new();
}
