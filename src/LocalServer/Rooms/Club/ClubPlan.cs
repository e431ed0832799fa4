namespace Vorna.LocalServer;

/// <summary>What clubs do and what it brings: assets/Rooms/club.json explains it.</summary>
sealed record ClubPlan(
    IReadOnlyList<ClubPlan.MemberTask> Member, IReadOnlyList<ClubPlan.RoomTask> Room, IReadOnlyList<ClubPlan.Stage> Stages, IReadOnlyList<double> Evening, ClubPlan.PointsPlan Points,
    IReadOnlyDictionary<string, Words> Records)
{
    /// <summary>A server without the program's data has no tasks.</summary>
    static readonly ClubPlan bare = new([], [], [], [0, 0], new(100, 7, 2000, 50, []), new Dictionary<string, Words>());

    /// <param name="Points">For the club, for each unit.</param>
    /// <param name="Most">So many units count in a day.</param>
    public sealed record MemberTask(int Type, RoomDeed Deed, int Unit, int Points, int Most)
    {
        public int Activity => Points * Most;

        public int Done(long sum) => (int)Math.Min(sum / Unit, Most);
    }

    /// <param name="OfPeople">It counts how many did it, and not how much.</param>
    public sealed record RoomTask(int Type, RoomDeed Deed, IReadOnlyList<int> Stages, int Unit = 1, bool OfPeople = false);

    public sealed record Stage(int Chest, int Points, int Activity, IReadOnlyList<Gift> Gifts);

    public sealed record PointsPlan(int Needed, int PerActivity, int Start, int Least, ByPlace<int> Week);

    public static ClubPlan Read(ServerOptions options) => DataFile.Read<ClubPlan>(options, "Rooms/club.json") ?? bare;
}

[Service]
sealed class ClubPlans(ServerOptions options)
{
    public ClubPlan Current => field ??= ClubPlan.Read(options);
}
