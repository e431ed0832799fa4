using GameHall;

namespace Vorna.LocalServer;

/// <summary>A player has got a like.</summary>
public sealed record Liked(int Player, int By);

/// <summary>Who likes whom. Everybody can like the same player three times a day.</summary>
sealed class Likes
{
    const int MostInADay = 3;
    const int LongestList = 100;

    readonly Database database;
    readonly Accounts accounts;
    readonly Profiles profiles;
    readonly ComputerPlayers computers;
    readonly OnlinePlayers online;
    readonly ServerClock clock;
    readonly Happenings happenings;

    public Likes(
        Database database, Accounts accounts, Profiles profiles, ComputerPlayers computers, OnlinePlayers online, StoppedAccounts stopped, ServerClock clock,
        Happenings happenings)
    {
        (this.database, this.accounts, this.profiles, this.computers, this.online, this.clock, this.happenings) =
            (database, accounts, profiles, computers, online, clock, happenings);
        stopped.Deleted += player => database.Execute($"DELETE FROM likes WHERE liked = {player}");
    }

    [SchemaStep(1, "likes")]
    static void CreateTables(Database database) => database.Execute($"""
        CREATE TABLE IF NOT EXISTS likes (
            liked INTEGER NOT NULL, day INTEGER NOT NULL, player INTEGER NOT NULL, count INTEGER NOT NULL, time INTEGER NOT NULL,
            PRIMARY KEY (liked, day, player)) WITHOUT ROWID;
        CREATE TABLE IF NOT EXISTS seen_likes (player INTEGER PRIMARY KEY, count INTEGER NOT NULL);
        """);

    int Today => clock.Today.DayNumber;

    [HallCommand(Command.LikesUpdate)]
    public void Like(Connection from, LikesUpdateRequest request)
    {
        var liked = request.likedAccountId;
        var isCounted = liked != from.PlayerId && (accounts.Find(liked) != null || computers.Find(liked) != null) && database.Execute($"""
            INSERT INTO likes VALUES ({liked}, {Today}, {from.PlayerId}, 1, {clock.Milliseconds})
            ON CONFLICT (liked, day, player) DO UPDATE SET count = count + 1, time = excluded.time WHERE count < {MostInADay}
            """) > 0;
        from.Send(new LikesUpdateResponse { Result = isCounted ? OperateResult.Success : OperateResult.Failed, likedAccountId = liked });
        if (isCounted)
            happenings.Tell(new Liked(liked, from.PlayerId));
        if (isCounted && online.Find(liked) is { } connection)
            TellNews(connection);
    }

    [HallCommand(Command.LikesInfo)]
    public void TellCounts(Connection from, LikesInfoRequest request) => from.Send(new LikesInfoResponse
    {
        likesCount = CountOf(request.infoMenuIdx),
        todayLikesCount = CountOfToday(from.PlayerId, request.infoMenuIdx),
        infoMenuIdx = request.infoMenuIdx,
    });

    [HallCommand(Command.TodayLikesCountList)]
    public void TellCountsOfToday(Connection from, TodayLikesCountRequest request)
    {
        var answer = new TodayLikesCountResponse();
        answer.todayLikesCountItemLists.AddRange((request.todayLikesIdxLists ?? []).Take(LongestList)
            .Select(liked => new TodayLikesCountItem { todayLikesIdx = liked, todayLikesCount = CountOfToday(from.PlayerId, liked) }));
        from.Send(answer);
    }

    [HallCommand(Command.LikesList)]
    public void TellWho(Connection from, LikesListRequest request)
    {
        var answer = new LikesListResponse();
        var likes = database.Read($"SELECT player, time FROM likes WHERE liked = {from.PlayerId} ORDER BY time DESC LIMIT {LongestList}",
            row => (Player: row.GetInt32(0), Time: row.GetInt64(1)));
        foreach (var (id, time) in likes)
            if (accounts.Find(id) is { } player)
                answer.likesPlayerShowInfoItemLists.Add(new LikesPlayerShowInfoItem { playerShowInfo = profiles.Of(player), Timestamp = time });
        from.Send(answer);
    }

    // New likes

    [HallCommand(Command.LikesListReddotReq)]
    public void TellNews(Connection from, LikesListReddotReq request) => TellNews(from);

    [HallCommand(Command.LikesListReddotClear)]
    public void ForgetNews(Connection from, LikesListReddotClearReq request) =>
        database.Execute($"INSERT OR REPLACE INTO seen_likes VALUES ({from.PlayerId}, {CountOf(from.PlayerId)})");

    void TellNews(Connection to)
    {
        var count = CountOf(to.PlayerId);
        var seen = (int)database.Number($"SELECT count FROM seen_likes WHERE player = {to.PlayerId}");
        to.Send(new LikesListReddotResponseNew { Idx = to.PlayerId, Num = count - seen, currentLikesCount = count });
    }

    int CountOf(int liked) => (int)database.Number($"SELECT sum(count) FROM likes WHERE liked = {liked}");

    int CountOfToday(int player, int liked) =>
        (int)database.Number($"SELECT count FROM likes WHERE liked = {liked} AND day = {Today} AND player = {player}");
}
