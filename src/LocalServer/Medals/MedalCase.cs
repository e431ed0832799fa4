using System.Text.Json;
using GameHall;
using Microsoft.AspNetCore.Http;

namespace Vorna.LocalServer.Medals;

/// <summary>A player has put on other medals, or taken some off.</summary>
sealed record WoreMedals(int Player, WearedMedalResponse Medals);

/// <summary>Honours players for their deeds, and lets them wear up to three medals. Computer players have those that fit how they play.</summary>
[Service]
sealed class MedalCase(MedalPlan plan, Deeds deeds, Database database, Accounts accounts, ComputerPlayers computers, OnlinePlayers online, DeploymentSettings settings,
    ServerOptions options, ServerClock clock, Happenings happenings)
{
    const string Folder = "/medals/";
    const int Sites = 3, Ids = 1000;
    static readonly long ForEver = DateTimeOffset.UnixEpoch.AddYears(200).ToUnixTimeMilliseconds();

    /// <param name="Level">0 while there is none.</param>
    /// <param name="Won">The level for which he was honoured last; medals of the month can be won anew in each.</param>
    sealed record Held(int Level, int Seen, int Won);

    [SchemaStep(10, "medals")]
    static void CreateTables(Database database) => database.Execute($"""
        CREATE TABLE medals (player INTEGER NOT NULL, medal INTEGER NOT NULL, level INTEGER NOT NULL, seen INTEGER NOT NULL, PRIMARY KEY (player, medal)) WITHOUT ROWID;
        CREATE TABLE worn_medals (player INTEGER NOT NULL, site INTEGER NOT NULL, medal INTEGER NOT NULL, PRIMARY KEY (player, site)) WITHOUT ROWID;
        """);

    [SchemaStep(34, "medals that are won anew each month")]
    static void AddMonths(Database database)
    {
        database.Execute($"ALTER TABLE medals ADD COLUMN month INTEGER NOT NULL DEFAULT 0");
        database.Execute($"ALTER TABLE medals ADD COLUMN won INTEGER NOT NULL DEFAULT 0");
        database.Execute($"UPDATE medals SET won = level");
    }

    int MonthOf(Medal medal) => medal.Kind == MedalKind.Event ? clock.Today.MonthNumber : 0;

    /// <summary>To the client the medals of each month are new ones, of which it tells once; what was won stays with them.</summary>
    int SentId(int medal) => medal + Ids * (plan.Find(medal) is { } known ? MonthOf(known) : 0);

    // The catalogue

    [HallCommand(Command.MedalConfig)]
    public void TellMedals(Connection from, MedalConfigRequest request)
    {
        from.Send(new MedalConfigResponse { medalConfigs = [.. plan.All.Select(ConfigOf)] });
    }

    MedalConfig ConfigOf(Medal medal) => new()
    {
        medalConfigId = SentId(medal.Id),
        medalType = (int)medal.Kind,
        conditionId = (int)medal.Deed,
        unlockImageUrl = AddressOf(medal, "off"),
        unlockSmallImageUrl = AddressOf(medal, "off"),
        canBeWearLevel = 1,
        medalJson = JsonSerializer.Serialize(medal.Names.Select((name, place) => new MedalText { LanguageId = place + 1, Name = name, Remark = medal.Remarks[place] })),
        MedalLevelConfigs = [.. medal.Levels.Select((needed, place) => new MedalLevelConfig
        {
            Level = place + 1,
            achievementValue = needed,
            imageUrl = AddressOf(medal, medal.RibbonOf(place + 1)),
            smallImageUrl = AddressOf(medal, medal.RibbonOf(place + 1)),
            activityMedalConfig = medal.Kind == MedalKind.Event ? ThisMonth() : null,
        })],
    };

    /// <summary>The client has the ribbons, so only what stands in them is fetched.</summary>
    string AddressOf(Medal medal, string ribbon) => $"{settings.PictureUrl}{Folder}{medal.Symbol}#{ribbon}";

    ActivityMedalConfig ThisMonth()
    {
        var month = clock.Today.Month;
        return new ActivityMedalConfig
        {
            activityUrl = settings.PageUrl + "/front/Events/medals.html",
            activityStartTime = month.Start.ToUnixTimeMilliseconds(),
            activityEndTime = month.AddMonths(1).Start.ToUnixTimeMilliseconds(),
        };
    }

    [Get(Folder + "*", BeforeLogin = true)]
    public IResult Picture(ApiCall call)
    {
        var symbol = Path.GetFileName(call.Http.Request.Path.Value!);
        if (plan.All.All(medal => medal.Symbol != symbol))
            return Results.NotFound();
        call.Http.Response.Headers.CacheControl = "max-age=86400";
        return Results.File(Path.Combine(options.AssetsFolder, "Textures", "Emoji", symbol + ".webp"), "image/webp");
    }

    // Who has which

    [HallCommand(Command.MedalList)]
    public void TellList(Connection from, MedalListRequest request)
    {
        var answer = new MedalListResponse { Idx = request.Idx, medalCurrentValues = [.. plan.All.Select(medal => ValueOf(request.Idx, medal))] };
        answer.totalHonorValue = answer.medalCurrentValues.Sum(static value => StarsOf(value.medalLevel));
        from.Send(answer);
    }

    /// <summary>Each level is worth one star more than the one before.</summary>
    static int StarsOf(int level) => level * (level + 1) / 2;

    /// <summary>Everybody who has stars, the most first.</summary>
    public IEnumerable<(int Player, int Stars)> Ranking() =>
        database.Read($"SELECT player, level FROM medals", static row => (Player: row.GetInt32(0), Level: row.GetInt32(1)))
            .GroupBy(static medal => medal.Player, static medal => StarsOf(medal.Level), static (player, stars) => (Player: player, Stars: stars.Sum()))
            .Concat(computers.All().Select(computer => (Player: computer.Id, Stars: plan.All.Sum(medal => StarsOf(medal.LevelFor(GuessOf(computer.Id, medal)))))))
            .Where(static place => place.Stars > 0)
            .OrderByDescending(static place => place.Stars).ThenBy(static place => place.Player);

    MedalCurrentValue ValueOf(int player, Medal medal)
    {
        var count = CountOf(player, medal);
        var held = !IsPerson(player) ? new Held(medal.LevelFor(count), medal.LevelFor(count), 0) : Update(player, medal);
        return new MedalCurrentValue
        {
            medalConfigId = SentId(medal.Id),
            medalCurrentValue = count,
            medalLevel = held.Level,
            playedAnimationLevel = held.Seen,
            expireTime = held.Level > 0 ? ForEver : 0,
        };
    }

    /// <summary>Lists of the server's own players are long, so the database isn't asked about each of them.</summary>
    bool IsPerson(int player) => computers.Find(player) == null && accounts.Find(player) != null;

    long CountOf(int player, Medal medal) => IsPerson(player) ? deeds.CountOf(player, medal.Deed) : GuessOf(player, medal);

    /// <summary>Who plays much has many medals, and everybody other ones.</summary>
    long GuessOf(int id, Medal medal)
    {
        if (computers.Find(id) is not { } computer || medal.Kind == MedalKind.Event)
            return 0;
        var guess = medal.Levels[^1] * computer.Level * ((id * 31 + medal.Id * 17) % 10) / 800;
        return medal.Deed switch
        {
            Deed.Games => computer.Games,
            Deed.Wins => computer.Wins,
            Deed.Level => computer.Level,
            Deed.Likes => Likes.FromBefore(id) + deeds.CountOf(id, Deed.Likes),
            Deed.WinsOfFour or Deed.TeamWins or Deed.BestStreak => Math.Min(guess, computer.Wins),
            Deed.SecondPlaces or Deed.CleanGames or Deed.NightGames or Deed.MorningGames or Deed.WeekendGames => Math.Min(guess, computer.Games - computer.Wins),
            _ => guess,
        };
    }

    Held HeldOf(int player, Medal medal) => database.ReadOne(
        $"SELECT level, seen, iif(month = {MonthOf(medal)}, won, 0) FROM medals WHERE player = {player} AND medal = {medal.Id}",
        static row => new Held(row.GetInt32(0), row.GetInt32(1), row.GetInt32(2))) ?? new Held(0, 0, 0);

    int LevelOf(int player, int medal) => plan.Find(medal) is { } known ? HeldOf(player, known).Level : 0;

    /// <summary>A level that was reached once stays.</summary>
    Held Update(int player, Medal medal)
    {
        var held = HeldOf(player, medal);
        var level = medal.LevelFor(deeds.CountOf(player, medal.Deed));
        if (level <= held.Won)
            return held;
        held = new Held(Math.Max(level, held.Level), Math.Min(held.Seen, level - 1), level);
        database.Execute($"""
            INSERT OR REPLACE INTO medals (player, medal, level, seen, month, won) VALUES ({player}, {medal.Id}, {held.Level}, {held.Seen}, {MonthOf(medal)}, {level})
            """);
        return held;
    }

    [Hears]
    void Honour(DidDeed did)
    {
        foreach (var medal in plan.All.Where(medal => medal.Deed == did.Deed))
        {
            var before = HeldOf(did.Player, medal).Won;
            if (Update(did.Player, medal).Won is var level && level > before)
                online.Send(did.Player, new MedalReddotResponse
                {
                    Idx = did.Player,
                    medalConfigId = SentId(medal.Id),
                    medalLevel = level,
                    medalCurrentValue = deeds.CountOf(did.Player, medal.Deed),
                    expireTime = ForEver,
                });
        }
    }

    /// <summary>A friendship tells of its medals itself.</summary>
    [Hears]
    void Honour(GrewClose friends)
    {
        Medal[] medals = [.. plan.All.Where(static medal => medal.Deed == Deed.Closeness)];
        int[] before = [.. medals.Select(medal => HeldOf(friends.Player, medal).Level)];
        deeds.Record(friends.Player, Deed.Closeness, friends.Level);
        friends.Medals.AddRange(medals.Where((medal, place) => HeldOf(friends.Player, medal).Level > before[place]).Select(static medal => medal.Id));
    }

    [HallCommand(Command.PlayMedalAnimation)]
    public void RememberSeen(Connection from, PlayMedalAnimationRequest request)
    {
        var answer = new PlayMedalAnimationResponse { Idx = from.PlayerId };
        foreach (var medal in request.playMedalAnimations.Take(plan.All.Count))
        {
            var id = medal.medalConfigId % Ids;
            var seen = Math.Min(medal.medalLevel, LevelOf(from.PlayerId, id));
            database.Execute($"UPDATE medals SET seen = {seen} WHERE player = {from.PlayerId} AND medal = {id}");
            answer.playMedalAnimations.Add(new PlayMedalAnimation { medalConfigId = medal.medalConfigId, medalLevel = seen });
        }
        from.Send(answer);
    }

    // What is worn

    [HallCommand(Command.WearedMedal)]
    public void TellWorn(Connection from, WearedMedalRequest request) => from.Send(WornBy(request.Idx));

    public WearedMedalResponse WornBy(int player) => new()
    {
        Idx = player,
        medalInfoes = [.. IsPerson(player)
            ? database.Read($"SELECT worn_medals.medal, level, site FROM worn_medals JOIN medals USING (player, medal) WHERE player = {player} ORDER BY site",
                row => new WearedMedalInfo { medalConfigId = SentId(row.GetInt32(0)), medalLevel = row.GetInt32(1), Site = row.GetInt32(2) })
            : plan.All.Select(medal => ValueOf(player, medal)).Where(static value => value.medalLevel > 0).OrderByDescending(static value => value.medalLevel).Take(Sites)
                .Select(static (value, place) => new WearedMedalInfo { medalConfigId = value.medalConfigId, medalLevel = value.medalLevel, Site = place + 1 })],
    };

    /// <summary>It leaves the place where it was before, and what was here goes.</summary>
    [HallCommand(Command.WearMedal)]
    public void Wear(Connection from, WearMedalRequest request)
    {
        var (player, medal) = (from.PlayerId, request.medalConfigId % Ids);
        if (request.Site is >= 1 and <= Sites && LevelOf(player, medal) > 0)
            database.Transaction(() =>
            {
                database.Execute($"DELETE FROM worn_medals WHERE player = {player} AND medal = {medal}");
                database.Execute($"INSERT OR REPLACE INTO worn_medals VALUES ({player}, {request.Site}, {medal})");
            });
        TellAll(from);
    }

    [HallCommand(Command.UnwearMedal)]
    public void TakeOff(Connection from, UnwearMedalRequest request)
    {
        database.Execute($"DELETE FROM worn_medals WHERE player = {from.PlayerId} AND medal = {request.medalConfigId % Ids}");
        TellAll(from);
    }

    void TellAll(Connection owner)
    {
        var worn = WornBy(owner.PlayerId);
        owner.Send(worn);
        happenings.Tell(new WoreMedals(owner.PlayerId, worn));
    }
}
