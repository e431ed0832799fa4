using VornaSwagger;

namespace Vorna.LocalServer;

/// <summary>A little of what invited friends win at the board and at bingo, and less of what their friends win. Each day's comes on the next one.</summary>
sealed class FriendIncome(Database database, ServerClock clock, Purse purse, Claims claims, InvitedFriends friends)
{
    const int Coins = 1, Per = 100;

    /// <summary>What came since he last looked.</summary>
    const string News = "coins of friends";

    InvitationPlan.Income Plan => friends.Plan.More;

    /// <summary>Hundredths of coins, so that small prizes add up too.</summary>
    [SchemaStep(41, "what friends win")]
    static void CreateTable(Database database) => database.Execute($"""
        CREATE TABLE friend_income (
            player INTEGER NOT NULL, friend INTEGER NOT NULL, day INTEGER NOT NULL, parts INTEGER NOT NULL, paid INTEGER NOT NULL DEFAULT 0, PRIMARY KEY (player, day, friend)) WITHOUT ROWID
        """);

    [Hears]
    void Share(IAnyGameEnded game)
    {
        if (game.Prize <= 0 || friends.InviterOf(game.Player) is not { Counts: > 0 } link)
            return;
        Add(link.Inviter, game.Player, game.Prize * Plan.Percent);
        if (friends.InviterOf(link.Inviter) is { Counts: > 0 } before)
            Add(before.Inviter, link.Inviter, game.Prize * Plan.OfTheirFriends);
    }

    void Add(int player, int friend, double parts)
    {
        // When the machine's clock was ahead, and today was paid by then, what comes still is paid with the next day.
        var day = clock.Today.DayNumber;
        while (database.Number($"SELECT count(*) FROM friend_income WHERE player = {player} AND day = {day} AND paid = 1") > 0)
            day++;
        var more = Math.Min((long)parts, Plan.MostADay * Per - database.Number($"SELECT sum(parts) FROM friend_income WHERE player = {player} AND day = {day}"));
        if (more > 0)
            database.Execute($"INSERT INTO friend_income (player, friend, day, parts) VALUES ({player}, {friend}, {day}, {more}) ON CONFLICT DO UPDATE SET parts = parts + excluded.parts");
    }

    /// <summary>Also what was won by a clock that was ahead, later than tomorrow.</summary>
    [Hears]
    void Pay(Arrived came)
    {
        var today = clock.Today.DayNumber;
        foreach (var (day, coins) in database.Read(
            $"SELECT day, sum(parts) / {Per} FROM friend_income WHERE player = {came.Player} AND day NOT BETWEEN {today} AND {today + 1} AND paid = 0 GROUP BY day", static row => (row.GetInt32(0), row.GetInt32(1))))
        {
            if (coins > 0 && purse.Give(came.Player, $"friends' tables {day}", Reason.Invitation, Amount.Coins(coins)))
                claims.Add(came.Player, News, coins);
            database.Execute($"UPDATE friend_income SET paid = 1 WHERE player = {came.Player} AND day = {day}");
        }
    }

    public bool HasNews(int player) => claims.CountOf(player, News) > 0;

    [Post(VornaSwaggerProtocal.RecruitNewMoreReward)]
    public RecruitNewMoreRewardModel Tell(ApiCall call)
    {
        var (player, news, invited) = (call.PlayerId, claims.CountOf(call.PlayerId, News), friends.FriendsOf(call.PlayerId));
        claims.Forget(player, News);
        var earned = database.Read($"SELECT friend, sum(parts) / {Per} FROM friend_income WHERE player = {player} GROUP BY friend", static row => KeyValuePair.Create(row.GetInt32(0), row.GetInt64(1))).ToDictionary();
        return new()
        {
            rewardType = Coins,
            totalCount = earned.Values.Sum(),
            recruitNewAccount = invited.Count,
            totalAccount = invited.Sum(link => friends.FriendsOf(link.Friend).Count),
            addAmount = news,
            addCount = earned.Count,
            records = [.. invited.Select(link => (Link: link, Player: friends.Find(link.Friend))).Where(static row => row.Player != null).Select(row => new RecruitNewMoreRewardRecordModel
            {
                accountId = row.Link.Friend,
                name = row.Player!.Name,
                headUrl = row.Player.FaceUrl,
                rewardType = Coins,
                allRewardCount = earned.GetValueOrDefault(row.Link.Friend),
                time = row.Link.Counts,
            })],
        };
    }
}
