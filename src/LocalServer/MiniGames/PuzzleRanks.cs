using Common;
using MiniGame;
using Vorna.LocalServer.Ludo;

namespace Vorna.LocalServer.MiniGames;

/// <summary>
/// The best results of the week in blocks and fruits, and everybody's record. The players whom the server plays play some days of the week and get better
/// through it, so that there is always somebody to overtake. The best find something in their mail when the week is over.
/// </summary>
[Service]
sealed class PuzzleRanks(Database database, ServerClock clock, ComputerPlayers computers, PlayerCards cards, Friendships friendships, MiniGamePlan plan, Mailbox mailbox, LateBookings late)
{
    const int Shown = 100, DaysInWeek = 7, LongestPiece = 16 << 10;

    /// <summary>The week under which a record stands.</summary>
    const int Ever = 0;

    static readonly TimeSpan Fresh = TimeSpan.FromSeconds(10);

    [SchemaStep(42, "results of blocks and fruits")]
    static void CreateTable(Database database) => database.Execute($"""
        CREATE TABLE puzzle_results (player INTEGER NOT NULL, game INTEGER NOT NULL, week INTEGER NOT NULL, score INTEGER NOT NULL, PRIMARY KEY (week, game, player)) WITHOUT ROWID
        """);

    GameDay Week => clock.Today.Week;

    // Results

    public long RecordOf(int player, int game) => ScoreOf(player, game, Ever);

    long ScoreOf(int player, int game, int week) => database.Number($"SELECT score FROM puzzle_results WHERE player = {player} AND game = {game} AND week = {week}");

    public void Add(int player, int game, long score)
    {
        if (score <= 0)
            return;
        foreach (var week in (int[])[Ever, Week.DayNumber])
            database.Execute($"""
                INSERT INTO puzzle_results VALUES ({player}, {game}, {week}, {score})
                ON CONFLICT DO UPDATE SET score = max(score, excluded.score)
                """);
    }

    /// <summary>Everybody with a result in that week, the best first.</summary>
    List<(int Player, long Score)> Of(int game, GameDay week) =>
    [
        .. database.Read($"SELECT player, score FROM puzzle_results WHERE week = {week.DayNumber} AND game = {game}", row => (Player: row.GetInt32(0), Score: row.GetInt64(1)))
            .Concat(computers.All().Select(computer => (Player: computer.Id, Score: OfComputer(computer, game, week))))
            .Where(static place => place.Score > 0)
            .OrderByDescending(static place => place.Score).ThenBy(static place => place.Player),
    ];

    long OfComputer(TablePlayer computer, int game, GameDay week)
    {
        var (least, most) = game == MiniGamePlan.Blocks ? (250.0, 9_000.0) : (500.0, 9_000.0);
        var lot = new Random(computer.Id * 31 + week.DayNumber * 7 + game);
        // Nobody is at his best each week, nor in each game.
        var own = least * Math.Pow(most / least, (computer.Skill + lot.NextDouble()) / 2);
        var best = 0L;
        for (var day = 0; day < DaysInWeek; day++)
        {
            var (plays, hour, luck) = (lot.Next(3) > 0, lot.NextDouble() * 24, lot.NextDouble());
            if (plays && week.AddDays(day).Start + TimeSpan.FromHours(hour) <= clock.Now)
                best = Math.Max(best, (long)(own * (0.35 + 0.65 * luck)));
        }
        return best;
    }

    // The end of a week

    [Begins]
    void EndWeeks()
    {
        clock.At(Week.AddDays(DaysInWeek).Start, EndWeeks);
        late.Book(() =>
        {
            foreach (var (week, game) in database.Read($"SELECT DISTINCT week, game FROM puzzle_results WHERE week <> {Ever} AND week < {Week.DayNumber}", row => (new GameDay(row.GetInt32(0)), row.GetInt32(1))))
            {
                foreach (var (place, (player, _)) in Of(game, week).Index())
                    if (computers.Find(player) == null && plan.PrizeOf(place + 1) is { Count: > 0 } prizes)
                        Send(player, game == MiniGamePlan.Blocks ? "week of blocks" : "week of fruits", week.DayNumber, prizes);
                database.Execute($"DELETE FROM puzzle_results WHERE week = {week.DayNumber} AND game = {game}");
            }
        });
    }

    /// <summary>A week can end twice, when the machine's clock was ahead. In between it has begun anew.</summary>
    void Send(int player, string letter, int week, IReadOnlyList<Gift> prizes)
    {
        if (!mailbox.Send(player, letter, week, prizes))
            mailbox.SendRest(player, letter, week, prizes);
    }

    // Asked for

    long NextUpdate => (clock.Now + Fresh).ToUnixTimeMilliseconds();

    RankItem? ItemOf(int player, int place, long score) => cards.Of(player) is { } card ? new RankItem
    {
        Rank = place,
        maxScore = score,
        Player = new RankInfo
        {
            Idx = card.Idx,
            faceId = card.faceId,
            nikeName = card.nikeName,
            faceUrl = card.faceUrl,
            Country = card.Country,
            Level = card.Level,
            Viplevel = card.Viplevel,
            prettyId = card.prettyId,
            Sex = card.Sex,
            nobleLevel = card.nobleLevel,
            colorfulNickname = card.useSkinProto?.colorfulNickname ?? 0,
            dynamicHeaderUrl = card.dynamicHeaderUrl,
        },
    } : null;

    static IEnumerable<RankItem> Items(IEnumerable<(int Player, long Score)> places, Func<int, int, long, RankItem?> item) =>
        places.Take(Shown).Select((place, number) => item(place.Player, number + 1, place.Score)).OfType<RankItem>();

    [HallMessage(MessageTypeV2.MiniGameRankingList)]
    void TellAll(Connection from, RankMiniGameReq request)
    {
        var all = Of(request.gameType, Week);
        var own = all.FindIndex(place => place.Player == from.PlayerId);
        var list = new RankItems { rankItems = [.. Items(all, ItemOf)] };
        var pieces = Messages.Pack(Messages.Encode(list)).Chunk(LongestPiece).ToArray();
        // When a week has just begun, nobody has a result yet, and that is an answer too.
        foreach (var (number, piece) in pieces.DefaultIfEmpty([]).Index())
            from.Send(new RankMiniGameResp
            {
                operateResult = OperateResult.Success,
                Code = ErrorCode.NoneErroe,
                gameType = request.gameType,
                zipRankData = piece,
                Packno = number,
                Packnum = pieces.Length,
                myRank = own + 1,
                Score = own < 0 ? 0 : all[own].Score,
                nextUpdateTime = NextUpdate,
                settleTime = Week.AddDays(DaysInWeek).Start.ToUnixTimeMilliseconds(),
            });
    }

    [HallMessage(MessageTypeV2.MiniGameFriendRankingList)]
    void TellFriends(Connection from, MiniGameFriendRankReq request)
    {
        var friends = friendships.FriendsOf(from.PlayerId).Append(from.PlayerId).ToHashSet();
        var all = Of(request.gameType, Week).FindAll(place => friends.Contains(place.Player));
        var own = all.FindIndex(place => place.Player == from.PlayerId);
        from.Send(new MiniGameFriendRankResp
        {
            operateResult = OperateResult.Success,
            Code = ErrorCode.NoneErroe,
            gameType = request.gameType,
            myRank = own + 1,
            Score = own < 0 ? 0 : all[own].Score,
            nextUpdateTime = NextUpdate,
            rankItems = [.. Items(all, ItemOf)],
        });
    }

    [HallMessage(MessageTypeV2.MiniGameGetPersonMaxscore)]
    void TellOwn(Connection from, GetMiniGamePersonRankScoreReq request) => from.Send(new GetMiniGamePersonRankScoreResp
    {
        operateResult = OperateResult.Success,
        Code = ErrorCode.NoneErroe,
        gameType = request.gameType,
        rankScore = ScoreOf(from.PlayerId, request.gameType, Week.DayNumber),
    });
}
