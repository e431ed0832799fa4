using GameHall;
using GameHallV2;
using VornaSwagger;

namespace Vorna.LocalServer;

/// <summary>
/// Players of one league in groups, people first. The coins that they win in a week decide who moves up and who down. Whoever comes to the hall in a week plays along.
/// </summary>
[Service]
sealed class Leagues(Database database, Accounts accounts, LeagueBook book, Winnings winnings, Crowd crowd, PlayerCards cards, RankEnds ends, RankPlans plans, Weeks weeks, OnlinePlayers online, Happenings happenings)
{
    RankPlan.LeaguePlan Plan => plans.Current.Leagues;

    [SchemaStep(42, "groups of the leagues")]
    static void CreateTable(Database database) => database.Execute($"""
        CREATE TABLE league_groups (week INTEGER NOT NULL, player INTEGER NOT NULL, league INTEGER NOT NULL, number INTEGER NOT NULL, PRIMARY KEY (week, player)) WITHOUT ROWID;
        CREATE INDEX league_members ON league_groups (week, league, number);
        """);

    [SchemaStep(64, "who has moved down last")]
    static void CreateFallen(Database database) => database.Execute($"CREATE TABLE fallen_players (player INTEGER PRIMARY KEY, week INTEGER NOT NULL, league INTEGER NOT NULL)");

    sealed record Group(int Week, int League, int Number);

    Group? GroupOf(int player) => database.ReadOne($"SELECT league, number FROM league_groups WHERE week = {weeks.Now} AND player = {player}",
        row => new Group(weeks.Now, row.GetInt32(0), row.GetInt32(1)));

    List<(int Player, long Coins)> Standings(Group group)
    {
        var people = database.Read($"""
            SELECT members.player, coalesce(coins, 0) FROM league_groups AS members
            LEFT JOIN winnings ON winnings.week = members.week AND ranking = {(int)Ranking.All} AND winnings.player = members.player
            WHERE members.week = {group.Week} AND league = {group.League} AND number = {group.Number} ORDER BY coins DESC, since
            """, static row => (Player: row.GetInt32(0), Coins: row.GetInt64(1)));
        var guests = crowd.In(group.League, group.Week).Take(Plan.Group - people.Count).Select(guest => (Player: guest, Coins: winnings.SumOf(guest, Ranking.All, group.Week)));
        return [.. people.Concat(guests).OrderByDescending(static member => member.Coins)];
    }

    /// <summary>From 1; 0 for whoever has no group this week.</summary>
    public int PlaceOf(int player) => GroupOf(player) is { } group ? Standings(group).FindIndex(member => member.Player == player) + 1 : 0;

    public bool HasToJoin(Player player) => player.Level >= Plan.From && GroupOf(player.Id) == null;

    [HallCommand(Command.SegJoin)]
    public void Join(Connection from, SegRankRequest request)
    {
        var player = accounts.Find(from.PlayerId)!;
        if (player.Level < Plan.From)
        {
            from.Send(new SegJoinResponse { Result = OperateResult.Failed, Code = ErrorCode.SegNotPartin });
            return;
        }
        if (GroupOf(player.Id) == null)
        {
            var league = book.Of(player.Id).League;
            var last = database.Number($"SELECT max(number) FROM league_groups WHERE week = {weeks.Now} AND league = {league}");
            var isFull = database.Number($"SELECT count(*) FROM league_groups WHERE week = {weeks.Now} AND league = {league} AND number = {last}") >= Plan.Group;
            database.Execute($"INSERT INTO league_groups VALUES ({weeks.Now}, {player.Id}, {league}, {last + (isFull ? 1 : 0)})");
        }
        from.Send(new SegJoinResponse());
    }

    [HallCommand(Command.SegRank)]
    public void Tell(Connection from, SegRankRequest request)
    {
        if (GroupOf(from.PlayerId) is not { } group)
        {
            from.Send(new SegRankResponse { Result = OperateResult.Failed, Code = ErrorCode.SegNotPartin });
            return;
        }
        var standings = Standings(group);
        var own = standings.FindIndex(member => member.Player == from.PlayerId);
        var end = (int)weeks.End.ToUnixTimeSeconds();
        from.Send(new SegRankResponse
        {
            myRank = own + 1,
            Star = book.Of(from.PlayerId).Stars,
            winMoneyNew = standings[own].Coins,
            seasonEndTime = end,
            nextSeasonBeginTime = end,
            rankItems = [.. standings.Select((member, place) => Rankings.LineOf(cards.Of(member.Player), place + 1, member.Coins)).OfType<RankItem>()],
        });
    }

    [Hears]
    void Settle(WeekEnded ended) => database.Transaction(() =>
    {
        var groups = database.Read($"SELECT DISTINCT league, number FROM league_groups WHERE week = {ended.Week}", row => new Group(ended.Week, row.GetInt32(0), row.GetInt32(1)));
        foreach (var group in groups)
            foreach (var (index, (player, coins)) in Standings(group).Index())
                if (player < Winnings.FirstComputer)
                    Move(player, group, index + 1, coins);
        database.Execute($"DELETE FROM league_groups WHERE week <= {ended.Week}");
    });

    void Move(int player, Group group, int place, long coins)
    {
        var after = place <= Plan.Up && coins > 0 ? Math.Min(Crowd.Leagues, group.League + 1) : place > Plan.Group - Plan.Down ? Math.Max(1, group.League - 1) : group.League;
        var stars = group.League == Crowd.Leagues && coins > 0 ? Plan.Stars.Of(place) : 0;
        if (after != group.League || stars > 0)
        {
            book.Set(player, after, book.Of(player).Stars + stars);
            happenings.Tell(new ChangedLeague(player));
        }
        if (after < group.League)
            database.Execute($"INSERT OR REPLACE INTO fallen_players VALUES ({player}, {group.Week}, {group.League})");
        var prize = coins > 0 ? Plan.Coins.ElementAtOrDefault(group.League - 1)?.Of(place) ?? 0 : 0;
        ends.Keep(player, new RankEnd(Contest.League, group.Week, place, group.League, after) { Gifts = prize > 0 ? [new Gift { Kind = GoodsKind.Coins, Count = prize }] : [] });
        if (online.Find(player) is { } connection)
            TellLeague(connection);
    }

    /// <summary>Whoever has moved down because a week ended too early is where he was, and reads nothing of it. Whoever has moved up stays there.</summary>
    [Hears]
    void MoveBack(WeekGoesOn begun) => database.Transaction(() =>
    {
        foreach (var (player, league) in database.Read($"SELECT player, league FROM fallen_players WHERE week >= {begun.Week}", static row => (row.GetInt32(0), row.GetInt32(1))))
        {
            if (book.Of(player) is var (now, stars) && now < league)
                book.Set(player, league, stars);
            database.Execute($"DELETE FROM rank_ends WHERE player = {player} AND contest = {nameof(Contest.League)} AND number >= {begun.Week} AND after < before AND gifts = '[]'");
            happenings.Tell(new ChangedLeague(player));
            if (online.Find(player) is { } connection)
                TellLeague(connection);
        }
        database.Execute($"DELETE FROM fallen_players WHERE week >= {begun.Week}");
    });

    [Hears]
    void Tell(LoggedIn arrival)
    {
        if (online.Find(arrival.Player) is { } connection)
            TellLeague(connection);
    }

    [HallMessage(MessageTypeV2.CurrentSegId)]
    public void Tell(Connection from, CurrentSegIdRequest request) => TellLeague(from);

    void TellLeague(Connection to)
    {
        var (league, stars) = book.Of(to.PlayerId);
        to.Send(new CurrentSegmentIdResponse { currentSegId = league, currentStar = stars });
    }

    [HallCommand(Command.SegSettleList)]
    public void TellEnd(Connection from, SegSettleRetsRequest request)
    {
        var answer = new SegSettleRetsResponse();
        if (ends.Take(from.PlayerId, Contest.League, out var got) is { } end)
        {
            answer.settleRets.Add(new SettleRet
            {
                Id = end.Number,
                seasonId = end.Number,
                beforeSegmentId = end.Before,
                afterSegmentId = end.After,
                Rank = end.Place,
                haveReward = got.Count > 0,
                settleRewards = [.. RankEnds.InHall(got)],
            });
        }
        from.Send(answer);
    }

    [Get(VornaSwaggerProtocal.SegmentRewardList, BeforeLogin = true)]
    public List<SegmentRewardModel> Prizes() => [.. Plan.Coins.Select((coins, index) => new SegmentRewardModel
    {
        segmentId = index + 1,
        rewardRankList = [.. coins.Rows.Select(static row => new SegmentRewardRankModel
        {
            minRank = row.From,
            maxRank = row.To,
            rewardModels = [new RewardInfoModel { rewardType = (int)LocalAssetType.Coin, rewardValue = 1, rewardCount = row.What }],
        })],
    })];

    [Get(VornaSwaggerProtocal.SegmentStartConfigList, BeforeLogin = true)]
    public List<SeasonStartAddInfoModel> Stars() =>
        [.. Plan.Stars.Rows.Select(row => new SeasonStartAddInfoModel { seasonId = weeks.Now, minRank = row.From, maxRank = row.To, startAddNum = row.What })];

    [PageFacts("leagueRule.html")]
    object Facts() => new { level = Plan.From, leagues = Crowd.Leagues, days = Weeks.Days, up = Plan.Up, down = Plan.Down };
}
