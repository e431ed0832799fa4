using ChessGame;
using Common;
using GameHallV2;
using Microsoft.AspNetCore.Http;
using Vorna.LocalServer.Ludo;

namespace Vorna.LocalServer;

/// <summary>
/// The boat race: somebody's boat and three others, which move in the evenings of their owners. What he does at tables moves his. When it has arrived, or the three
/// others have, the race is over, and he can begin another one. Races are on for a week at a time.
/// </summary>
[Service]
sealed class Races(
    Database database, Accounts accounts, Claims claims, PlayerCards cards, RankEnds ends, Gifts gifts, RankPlans plans, Weeks weeks, OnlinePlayers online, ServerClock clock,
    DeploymentSettings settings, ServerOptions options, LudoTables tables, LateBookings late)
{
    const string Folder = "/race/";
    const int ThingId = 1, AllOfTheseGames = 1, Percent = 100, Others = 3;

    /// <summary>What the boats carry, in the order of the lanes.</summary>
    static readonly string[] pieces = ["piece-yellow", "piece-red", "piece-green", "piece-blue"];

    static readonly RoomType[] games = [RoomType.Normal, RoomType.Quick, RoomType.Master, RoomType.Prop, RoomType.Gank];
    static readonly RoomType[] gamesOfTeams = [RoomType.Normal, RoomType.Quick, RoomType.Master, RoomType.Prop];

    static readonly string[] tips =
        ["Every captured piece moves your boat", "كل قطعة تأسرها تحرّك قاربك", "Cada ficha que capturas mueve tu barco", "Cada peça capturada move seu barco"];

    static readonly string[] tipsForTeams =
        ["In a team, every captured piece moves your boat", "ضمن فريق، كل قطعة تأسرها تحرّك قاربك", "En equipo, cada ficha que capturas mueve tu barco", "Em equipe, cada peça capturada move seu barco"];

    static readonly string[] names = ["Shell", "صدفة", "Concha", "Concha"];

    static readonly string[] aboutThings =
        ["Shells lie on the board. End a move on one, and your boat moves on.", "على اللوح أصداف. أنهِ حركتك عند واحدة فيتقدم قاربك.", "En el tablero hay conchas. Termina una jugada en una y tu barco avanza.", "No tabuleiro há conchas. Termine uma jogada em uma delas e seu barco avança."];

    readonly RankPlan.RacePlan plan = plans.Current.Race;

    [Hears]
    void JoinTables(ServerBegins happening) => tables.RaceOf = At;

    [SchemaStep(42, "boats")]
    static void CreateTable(Database database) => database.Execute($"""
        CREATE TABLE boats (id INTEGER PRIMARY KEY AUTOINCREMENT, player INTEGER NOT NULL, week INTEGER NOT NULL, joined INTEGER NOT NULL, score INTEGER NOT NULL DEFAULT 0,
            things INTEGER NOT NULL DEFAULT 0, ended INTEGER NOT NULL DEFAULT 0);
        CREATE INDEX boats_of_players ON boats (player, week);
        """);

    /// <param name="Ended">In milliseconds; 0 while the race goes on.</param>
    sealed record Boat(int Id, int Player, int Week, long Joined, int Score, int Things, long Ended);

    /// <param name="Place">0 as long as it can still change.</param>
    sealed record Lane(int Player, int Score, int Place, bool HasArrived);

    RankSeason? Running => RankSeason.Of(weeks.Now, plan.Season, shown: 0);

    /// <summary>A race is on that counts only what people do in a team.</summary>
    public bool IsForTeams => Running != null && IsOfTeams(weeks.Now);

    bool IsOfTeams(int week) => RankSeason.Of(week, plan.Teams, shown: 0) != null;

    bool CanJoin => Running is { } season && clock.Now < season.End.AddHours(-plan.SprintHours);

    /// <summary>He has a boat, or gets one as soon as he does something for it.</summary>
    bool TakesPart(int player) => CanJoin || BoatOf(player) != null;

    static Boat Read(Microsoft.Data.Sqlite.SqliteDataReader row) =>
        new(row.GetInt32(0), row.GetInt32(1), row.GetInt32(2), row.GetInt64(3), row.GetInt32(4), row.GetInt32(5), row.GetInt64(6));

    Boat? Find(int id) => database.ReadOne($"SELECT id, player, week, joined, score, things, ended FROM boats WHERE id = {id}", Read);

    /// <summary>His boat in a race that goes on.</summary>
    Boat? BoatOf(int player)
    {
        var boat = database.ReadOne($"SELECT id, player, week, joined, score, things, ended FROM boats WHERE player = {player} AND week = {weeks.Now} AND ended = 0", Read);
        if (boat == null || !IsOver(boat))
            return boat;
        database.Transaction(() => End(boat));
        return null;
    }

    // The boats

    bool IsOver(Boat boat) => boat.Score >= plan.Goal || LanesOf(boat).Count(static lane => lane.HasArrived) == Others;

    /// <summary>All four, the first one first. Whoever arrives ends his race with it, so the others who have arrived were there before.</summary>
    List<Lane> LanesOf(Boat boat)
    {
        var now = boat.Ended > 0 ? DateTimeOffset.FromUnixTimeMilliseconds(boat.Ended) : clock.Now;
        var others = Enumerable.Range(0, Others).Select(index => OtherOf(boat, index, now)).OrderByDescending(static other => other.Way).ToList();
        var arrived = others.Count(static other => other.Way >= 1);
        var ahead = boat.Score >= plan.Goal ? arrived : others.Count(other => other.Way * plan.Goal > boat.Score);
        others.Insert(ahead, (boat.Player, (double)boat.Score / plan.Goal));
        return [.. others.Select((other, index) => new Lane(other.Player, (int)(Math.Min(1, other.Way) * plan.Goal + 0.001), boat.Ended > 0 || other.Way >= 1 ? index + 1 : 0, other.Way >= 1))];
    }

    /// <summary>Somebody from the rankings, and how much of the way he has behind him.</summary>
    (int Player, double Way) OtherOf(Boat boat, int index, DateTimeOffset now)
    {
        var third = ComputerPlayers.Everybody.Count() / Others;
        var player = ComputerPlayers.Everybody.ElementAt(index * third + (int)(Evenings.Lot(boat.Player, boat.Id, index) * third));
        var pace = plan.Paces.ElementAtOrDefault(index) * (0.8 + 0.4 * Evenings.Lot(boat.Player, boat.Id, index + Others));
        return (player, pace <= 0 ? 0 : (PlayedUntil(now) - PlayedUntil(DateTimeOffset.FromUnixTimeMilliseconds(boat.Joined))) / pace);

        double PlayedUntil(DateTimeOffset time) => Evenings.PlayedBy(player, boat.Week, (time - Weeks.StartOf(boat.Week)) / TimeSpan.FromDays(Weeks.Days));
    }

    // Its end

    void End(Boat boat)
    {
        var end = Math.Min(clock.Milliseconds, Weeks.StartOf(boat.Week + 1).ToUnixTimeMilliseconds());
        boat = boat with { Ended = end };
        database.Execute($"UPDATE boats SET ended = {end} WHERE id = {boat.Id}");
        // Whoever only looked at the race, and has long gone, is not greeted with a defeat.
        if (boat.Score == 0 && online.Find(boat.Player) == null)
            return;
        var place = LanesOf(boat).Find(lane => lane.Player == boat.Player)!.Place;
        ends.Keep(boat.Player, new RankEnd(Contest.Race, boat.Id, place) { Gifts = boat.Score == 0 ? [] : Lessen(plan.Prizes.Of(place) ?? [], PercentOf(boat.Player, boat.Week, boat)) });
        TellEnd(boat.Player);
    }

    /// <summary>What a race pays of the prizes: only somebody's first one of a week brings them in full.</summary>
    /// <param name="boat">Null for the race that he can begin next.</param>
    int PercentOf(int player, int week, Boat? boat) =>
        database.Number($"SELECT count(*) FROM boats WHERE player = {player} AND week = {week} AND id < {boat?.Id ?? int.MaxValue}") == 0 ? Percent : plan.LaterPercent;

    static List<Gift> Lessen(List<Gift> prize, int percent) =>
        [.. prize.Select(gift => gift with { Count = gift.Count * percent / Percent }).Where(static gift => gift.Count > 0)];

    [Hears]
    void Settle(WeekEnded ended) => database.Transaction(() =>
    {
        foreach (var boat in database.Read($"SELECT id, player, week, joined, score, things, ended FROM boats WHERE week = {ended.Week} AND ended = 0", Read))
            End(boat);
        // Whoever hasn't read yet how his race has ended sees all four boats when he comes.
        database.Execute($"DELETE FROM boats WHERE week < {ended.Week - plan.Season.Every / Weeks.Days} AND id NOT IN (SELECT number FROM rank_ends WHERE contest = {nameof(Contest.Race)})");
    });

    [Hears]
    void Tell(LoggedIn arrival) => TellEnd(arrival.Player);

    /// <summary>Whoever is not there hears it when he comes.</summary>
    void TellEnd(int player)
    {
        if (online.Find(player) is not { } connection || ends.Take(player, Contest.Race, out var got) is not { } end || Find(end.Number) is not { } boat)
            return;
        connection.Send(new GameRankRewardResponse
        {
            Rank = end.Place,
            gameRankConfig = ConfigFor(player, boat.Week, boat),
            Rewards = [.. got.Select(static gift => Reward((LocalAssetType)gift.rewardType, gift.rewardId, gift.rewardCount, gift.rewardImgUrl))],
            gameRankPlayerInfoes = [.. LanesOf(boat).Select(Describe)],
        });
    }

    // What the hall shows

    [HallMessage(MessageTypeV2.GameRankConfigCmd)]
    public void Tell(Connection from, GameRankConfigRequest request) => from.Send(new GameRankConfigResponse
    {
        gameRankConfig = TakesPart(from.PlayerId) ? ConfigFor(from.PlayerId, weeks.Now, BoatOf(from.PlayerId)) : null,
        sprintTime = (long)TimeSpan.FromHours(plan.SprintHours).TotalMilliseconds,
    });

    GameRankConfig ConfigFor(int player, int week, Boat? boat)
    {
        var language = accounts.LanguageOf(player);
        var percent = PercentOf(player, week, boat);
        var isForTeams = IsOfTeams(week);
        return new GameRankConfig
        {
            Id = week,
            startTime = Weeks.StartOf(week).ToUnixTimeMilliseconds(),
            endTime = Weeks.StartOf(week + 1).ToUnixTimeMilliseconds(),
            maxNum = plan.Goal,
            modeIconUrl = AddressOf("boat"),
            tipsIconUrl = AddressOf("boat"),
            modeConfig = new ModeConfig { Type = AllOfTheseGames, gameTypes = [.. (isForTeams ? gamesOfTeams : games).Select(static game => (int)game)], Bets = [.. Stakes.Ladder] },
            isOpenNewTeam = isForTeams,
            homePageUrls = [.. InAllLanguages(AddressOf("boat"))],
            backgroundUrls = [.. InAllLanguages(AddressOf("boat"))],
            languageConfigs = [.. InAllLanguages((isForTeams ? tipsForTeams : tips)[language - 1])],
            integralIconUrls = [.. pieces.Select(AddressOf)],
            integralTypes = [.. Points()],
            Rewards = [.. plan.Prizes.Rows.OrderBy(static row => row.From).Select(row => new GameRankReward
            {
                Rewards = [.. Lessen(row.What, percent).Select(gift => Reward(Gifts.TypeOf(gift), gift.Id, gift.Count, gifts.PictureOf(gift)))],
            })],
        };
    }

    IEnumerable<IntegralTypeEntity> Points() =>
        [new() { integralType = (int)RaceDeed.Capture, integralNum = plan.Capture }, new() { integralType = (int)RaceDeed.Arrival, integralNum = plan.Arrival }];

    /// <summary>The client looks for some languages only; it is told in the player's own in any case.</summary>
    static IEnumerable<MultiLanguageConfig> InAllLanguages(string text) =>
        Languages.Codes.Select((_, language) => new MultiLanguageConfig { languageId = (LanguageIdPelmar)(language + 1), Content = text });

    /// <param name="type">The client's number of the kind, which has all of them.</param>
    static CommonReward Reward(LocalAssetType type, int id, long count, string? picture) =>
        new() { Type = ItemType.Prop, imageId = (int)type, itemId = id, Num = count, imgUrl = picture ?? "" };

    /// <summary>The picture of the race.</summary>
    public string Sign => AddressOf("boat");

    string AddressOf(string picture) => $"{settings.PictureUrl}{Folder}{picture}.webp";

    [Get(Folder + "*", BeforeLogin = true)]
    public IResult Picture(ApiCall call)
    {
        var name = Path.GetFileNameWithoutExtension(call.Http.Request.Path.Value!);
        return pieces.Append("boat").Append("shell").Contains(name) ? Results.File(Path.Combine(options.AssetsFolder, "Ranks", name + ".webp"), "image/webp") : Results.NotFound();
    }

    [HallMessage(MessageTypeV2.GameRankPlayerListCmd)]
    public void Tell(Connection from, GameRankPlayerListRequest request)
    {
        var before = BoatOf(from.PlayerId);
        var boat = before ?? (request.isAddTeam ? Join(from.PlayerId) : null);
        from.Send(Lanes(boat, isNew: boat != before));
    }

    Boat? Join(int player)
    {
        if (!CanJoin)
            return null;
        database.Execute($"INSERT INTO boats (player, week, joined) VALUES ({player}, {weeks.Now}, {clock.Milliseconds})");
        return BoatOf(player);
    }

    GameRankPlayerListResponse Lanes(Boat? boat, bool isNew = false) =>
        new() { teamId = boat?.Id ?? 0, matchSuccess = isNew, gameRankPlayerInfoes = boat != null ? [.. LanesOf(boat).Select(Describe)] : [] };

    GameRankPlayerInfo Describe(Lane lane)
    {
        var card = cards.Of(lane.Player);
        return new()
        {
            Idx = lane.Player,
            Score = lane.Score,
            nickName = card?.nikeName ?? "",
            Avatar = card?.faceUrl ?? "",
            dynamicHeaderUrl = card?.dynamicHeaderUrl ?? "",
            Rank = lane.Place,
            isFinish = lane.HasArrived,
        };
    }

    // At the table

    /// <summary>Games for coins count, but not those to which only friends can come.</summary>
    TableRace? At(TableRequest table) => Running != null && table is { Stake: > 0, Mode: not TableMode.Private } && games.Contains(table.Type) && (!IsForTeams || table.Mode == TableMode.Team)
        ? new(player => PointsOf(player, table), Score, player => BoatOf(player)?.Things ?? 0, player => TakesPart(player) ? AddressOf("shell") : null, ThingId, plan.Things) { CountsCapture = table.IsHosted ? CountsAmongFriends : static (_, _) => true } : null;

    /// <summary>Whoever chooses with whom he plays could be helped along. What can't be written down doesn't count.</summary>
    bool CountsAmongFriends(int player, int captured)
    {
        try
        {
            return accounts.Find(captured) == null || TakesPart(player) && claims.Add(player, KeyOf(captured)) <= plan.CapturesOfOne;
        }
        catch (DiskFullException)
        {
            return false;
        }
    }

    string KeyOf(int captured) => $"race {captured} {clock.Today}";

    /// <summary>A captured piece of somebody at this table can still count.</summary>
    bool CanCapture(int player, TableRequest table) => !table.IsHosted
        || table.Players.Any(other => other.Id != player && (other.IsComputer || claims.CountOf(player, KeyOf(other.Id)) < plan.CapturesOfOne));

    GameRankData? PointsOf(int player, TableRequest table)
    {
        if (!TakesPart(player))
            return null;
        return new GameRankData
        {
            gameRankNum = BoatOf(player)?.Score ?? 0,
            gameRankMaxNum = plan.Goal,
            integralIconUrl = AddressOf("boat"),
            // For what stands here, points fly at the board.
            integralTypes = [.. Points().Where(deed => deed.integralType != (int)RaceDeed.Capture || CanCapture(player, table))],
        };
    }

    /// <summary>Whoever has no boat yet gets one with it. The game goes on meanwhile, also while the disk is full.</summary>
    void Score(int player, RaceDeed deed) => late.Book(() =>
    {
        if ((BoatOf(player) ?? Join(player)) is not { } boat)
            return;
        var points = deed switch { RaceDeed.Capture => plan.Capture, RaceDeed.Arrival => plan.Arrival, _ => plan.Thing };
        database.Execute($"UPDATE boats SET score = min({plan.Goal}, score + {points}), things = things + {(deed == RaceDeed.Thing ? 1 : 0)} WHERE id = {boat.Id}");
        if (BoatOf(player) is { } moved)
            online.Send(player, Lanes(moved));
    });

    [HallMessage(MessageTypeV2.ActivityPropConfigCmd)]
    public void TellThings(Connection from, ActivityPropConfigRequest request)
    {
        var answer = new ActivityPropConfigResponse();
        if (Running is { } season)
        {
            var language = accounts.LanguageOf(from.PlayerId);
            answer.activityPropConfigs.Add(new ActivityPropConfig
            {
                propId = ThingId,
                Url = AddressOf("shell"),
                propNameJsons = [.. InAllLanguages(names[language - 1])],
                propTipsJsons = [.. InAllLanguages(aboutThings[language - 1])],
            });
            // A kind of game has the same mark wherever it is chosen, and here it would be true only for teams.
            answer.gameModeActivityPropConfigs.AddRange((IsForTeams || !TakesPart(from.PlayerId) ? [] : games).SelectMany(game => Stakes.Ladder.Select(stake => new GameModeActivityPropConfig
            {
                gameMode = (int)game,
                Bet = stake,
                propId = ThingId,
                Count = plan.Things,
                activityId = season.Week,
                startTime = Weeks.StartOf(season.Week).ToUnixTimeMilliseconds(),
                endTime = season.End.ToUnixTimeMilliseconds(),
            })));
        }
        from.Send(answer);
    }

    [PageFacts("aircraftActivityRule.html")]
    object Facts() => new { boats = Others + 1, goal = plan.Goal, captures = plan.CapturesOfOne, prizes = plan.Prizes.Last };
}
