using GameHall;
using Vorna.LocalServer.Ludo;

namespace Vorna.LocalServer;

/// <summary>A player has got a like.</summary>
public sealed record Liked(int Player, int By);

/// <summary>Who likes whom. Everybody can like the same player three times a day.</summary>
sealed class Likes(Database database, PlayerCards cards, OnlinePlayers online, ServerClock clock, Happenings happenings, Onlookers onlookers, ComputerPlayers computers)
{
    const int MostInADay = 3;
    const int LongestList = 100;

    /// <summary>So many of the computer's players that saw a good game say so, and after so many seconds.</summary>
    const int OneIn = 3, Longest = 20;

    /// <summary>Who loses but sends so many home has played well too.</summary>
    const int ManyCaptures = 4;

    [Hears]
    void Forget(DeletedPlayer gone) => database.Execute($"DELETE FROM likes WHERE liked = {gone.Player}");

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
        var isCounted = Like(from.PlayerId, request.likedAccountId);
        from.Send(new LikesUpdateResponse { Result = isCounted ? OperateResult.Success : OperateResult.Failed, likedAccountId = request.likedAccountId });
    }

    bool Like(int player, int liked)
    {
        if (liked == player || cards.Of(liked) == null || database.Execute($"""
            INSERT INTO likes VALUES ({liked}, {Today}, {player}, 1, {clock.Milliseconds})
            ON CONFLICT (liked, day, player) DO UPDATE SET count = count + 1, time = excluded.time WHERE count < {MostInADay}
            """) == 0)
            return false;
        happenings.Tell(new Liked(liked, player));
        if (online.Find(liked) is { } connection)
            TellNews(connection);
        return true;
    }

    [Hears]
    void Like(GameEnded game)
    {
        if (game.HasLeft || !game.HasWon && game.Captures < ManyCaptures)
            return;
        foreach (var computer in game.Table.Players.Where(static player => player.IsComputer))
            if (Random.Shared.Next(OneIn) == 0)
                clock.After(TimeSpan.FromSeconds(Random.Shared.Next(2, Longest)), () => Like(computer.Id, game.Player));
    }

    /// <summary>Each page and card of a player asks for them.</summary>
    [HallCommand(Command.LikesInfo)]
    public void TellCounts(Connection from, LikesInfoRequest request)
    {
        onlookers.Look(from.PlayerId, request.infoMenuIdx);
        from.Send(new LikesInfoResponse
        {
            likesCount = CountOf(request.infoMenuIdx),
            todayLikesCount = CountOfToday(from.PlayerId, request.infoMenuIdx),
            infoMenuIdx = request.infoMenuIdx,
        });
    }

    [HallCommand(Command.TodayLikesCountList)]
    public void TellCountsOfToday(Connection from, TodayLikesCountRequest request)
    {
        from.Send(new TodayLikesCountResponse
        {
            todayLikesCountItemLists = [.. (request.todayLikesIdxLists ?? []).Take(LongestList)
                .Select(liked => new TodayLikesCountItem { todayLikesIdx = liked, todayLikesCount = CountOfToday(from.PlayerId, liked) })],
        });
    }

    [HallCommand(Command.LikesList)]
    public void TellWho(Connection from, LikesListRequest request)
    {
        var answer = new LikesListResponse();
        var likes = database.Read($"SELECT player, time FROM likes WHERE liked = {from.PlayerId} ORDER BY time DESC LIMIT {LongestList}",
            row => (Player: row.GetInt32(0), Time: row.GetInt64(1)));
        foreach (var (id, time) in likes)
            if (cards.Of(id) is { } player)
                answer.likesPlayerShowInfoItemLists.Add(new LikesPlayerShowInfoItem { playerShowInfo = player, Timestamp = time });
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

    int CountOf(int liked) => (int)database.Number($"SELECT sum(count) FROM likes WHERE liked = {liked}") + (computers.Find(liked) == null ? 0 : FromBefore(liked));

    /// <summary>The server's own players were liked before anybody came, though nobody more than he can have deserved by his games.</summary>
    internal static int FromBefore(int computer) => Math.Min(new Random(computer).Next(20, 900), Levels.ExperienceFor(ComputerPlayers.LevelOfPerson(computer)) / Levels.ForWin);

    int CountOfToday(int player, int liked) =>
        (int)database.Number($"SELECT count FROM likes WHERE liked = {liked} AND day = {Today} AND player = {player}");
}
