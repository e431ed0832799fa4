using Common;
using TravelFunGame;

namespace Vorna.LocalServer.Travel;

/// <summary>What assets/Travel/contests.json says.</summary>
public sealed record ContestRules
{
    public Season Season { get; init; } = new();
    public IReadOnlyList<Stage> Stages { get; init; } = [];
    public int Unlock { get; init; }
    public IReadOnlyList<Chest> Chests { get; init; } = [];
    public int Group { get; init; } = 1;
    public int Best { get; init; }
    public int Less { get; init; }
    public IReadOnlyList<Place> Places { get; init; } = [];

    /// <param name="Crystals">Those of the car that one has then.</param>
    public sealed record Stage(int Pictures, int Crystals = 0, IReadOnlyList<Gift>? Gifts = null);

    public sealed record Chest(int Pictures, string Picture, IReadOnlyList<Gift> Gifts);

    public sealed record Place(int From, int To, IReadOnlyList<Gift> Gifts);

    /// <summary>The last one is filled again and again, as chests and ranking go on too.</summary>
    public Stage BarAt(int stage) => Stages[Math.Min(stage, Stages.Count - 1)];

    /// <summary>Which bar so many pictures have come to, from 0 on, and how many lie in it.</summary>
    public (int Stage, int Inside) StageAt(int pictures)
    {
        var stage = 0;
        while (pictures >= BarAt(stage).Pictures)
            pictures -= BarAt(stage++).Pictures;
        return (stage, pictures);
    }
}

/// <summary>A contest of some days.</summary>
/// <param name="Theme">Which one of the road's contests it is, from 0 on.</param>
/// <param name="End">Until then its ranking moves; the bars fill to the very end.</param>
public sealed record RoadContest(int Number, int Theme, DateTimeOffset Begin, DateTimeOffset End, DateTimeOffset Gone);

/// <summary>Counts the pictures that travellers find on the reels. They fill one bar after the other, and each full one brings a gift.</summary>
[Service]
sealed class Contests(Road road, Travellers travellers, JourneyNews news, Presents presents, Gifts gifts, Database database, ServerClock clock, ServerOptions options)
{
    /// <summary>More than anybody fills before the client asks again.</summary>
    const int BarsAhead = 40;

    readonly Lazy<ContestRules> rules = new(() => DataFile.Read<ContestRules>(options, "Travel/contests.json") ?? new());

    public ContestRules Rules => rules.Value;

    [SchemaStep(50, "contests of travellers")]
    static void CreateTable(Database database) => database.Execute($"""
        CREATE TABLE contest_pictures (
            player INTEGER NOT NULL, contest INTEGER NOT NULL, pictures INTEGER NOT NULL, ranked INTEGER NOT NULL, time INTEGER NOT NULL, rivals INTEGER NOT NULL, place INTEGER NOT NULL DEFAULT 0,
            is_paid INTEGER NOT NULL DEFAULT 0, PRIMARY KEY (player, contest)) WITHOUT ROWID;
        CREATE INDEX pictures_of_contest ON contest_pictures (contest);
        """);

    /// <summary>One follows the other.</summary>
    public RoadContest? Current => Rules.Stages.Count == 0 || road.Contests.Count == 0 ? null : Of(clock.Today.DayNumber / Rules.Season.Every);

    public RoadContest Of(int number)
    {
        var first = new GameDay(number * Rules.Season.Every);
        return new(number, number % road.Contests.Count, first.Start, first.AddDays(Rules.Season.Runs).Start, first.AddDays(Rules.Season.Every).Start);
    }

    public int PicturesOf(int player, RoadContest contest) => (int)database.Number($"SELECT coalesce(sum(pictures), 0) FROM contest_pictures WHERE player = {player} AND contest = {contest.Number}");

    /// <summary>Those who compare themselves; whoever comes first fills the first group.</summary>
    public int GroupOf(int player, RoadContest contest) =>
        database.Read($"SELECT rivals FROM contest_pictures WHERE player = {player} AND contest = {contest.Number}", static row => row.GetInt32(0)) is [var group, ..] ? group
        : (int)database.Number($"SELECT count(*) FROM contest_pictures WHERE contest = {contest.Number}") / Rules.Group;

    /// <summary>He has found some. A contest that was over goes on then, since the machine's clock was ahead, and his place is found anew. Returns what the reels tell him, and the gifts of the bars that are full now.</summary>
    public (ItemInfo Item, TravelFunActivityRewardResponse? Reward) Count(Traveller traveller, int pictures)
    {
        var (player, contest) = (traveller.Player, Current!);
        var before = PicturesOf(player, contest);
        var ranked = clock.Now < contest.End ? pictures : 0;
        database.Execute($"""
            INSERT INTO contest_pictures (player, contest, pictures, ranked, time, rivals) VALUES ({player}, {contest.Number}, {pictures}, 0, {clock.Milliseconds}, {GroupOf(player, contest)})
            ON CONFLICT (player, contest) DO UPDATE SET pictures = pictures + {pictures}
            """);
        if (ranked > 0)
            database.Execute($"UPDATE contest_pictures SET ranked = ranked + {ranked}, time = {clock.Milliseconds}, place = 0, is_paid = 0 WHERE player = {player} AND contest = {contest.Number}");
        var (first, inside) = Rules.StageAt(before);
        var full = Enumerable.Range(first, Rules.StageAt(before + pictures).Stage - first).ToList();
        return (JourneyNews.Item(SlotMachineItemType.ActivityProps, inside, inside + pictures), full.Count > 0 ? Reward(traveller, contest, full) : null);
    }

    TravelFunActivityRewardResponse Reward(Traveller traveller, RoadContest contest, List<int> full)
    {
        var before = news.Counts(traveller.Player);
        var answer = new TravelFunActivityRewardResponse { stageConfigIds = [.. full.Select(static stage => stage + 1)] };
        foreach (var stage in full)
        {
            var inside = gifts.For(traveller.Player, GiftsOf(Rules.BarAt(stage), road.Rules.Cars[traveller.Car].Crystals));
            if (presents.Give(traveller.Player, $"contest {contest.Number} bar {stage + 1}", Reason.Journey, inside, out _))
                answer.commonRewards.AddRange(inside.Select(gifts.OnTheRoad));
        }
        answer.itemInfoes.AddRange(news.ChangesSince(before, traveller.Player));
        answer.powerInfo = travellers.Power(traveller.Player);
        return answer;
    }

    /// <param name="worth">What one crystal is worth; the client reckons with 1.</param>
    static List<Gift> GiftsOf(ContestRules.Stage stage, int worth) =>
        [.. stage.Crystals > 0 ? [new Gift { Kind = GoodsKind.TravelCrystals, Count = stage.Crystals * worth }] : Array.Empty<Gift>(), .. stage.Gifts ?? []];

    // What the client asks

    [GatewayMessage(MessageTypeV2.ProgressConfig)]
    public void Tell(Connection from, TravelFunActivityRequest request) => from.Send(Describe(from.PlayerId));

    public TravelFunActivityResponse Describe(int player)
    {
        if (Current is not { } contest)
            return new() { Result = OperateResult.Success };
        var (stage, inside) = Rules.StageAt(PicturesOf(player, contest));
        var picture = road.Contests[contest.Theme].Picture;
        var activity = new TravelFunActivity
        {
            activityId = contest.Number,
            activityConfigId = contest.Theme + 1,
            propId = contest.Theme + 1,
            startTime = contest.Begin.ToUnixTimeMilliseconds(),
            endTime = contest.Gone.ToUnixTimeMilliseconds(),
            Sort = 1,
            imageUrl1 = road.AddressOf(picture),
            imageUrl2 = road.AddressOf($"{picture}-blur"),
            activityStages = [.. Enumerable.Range(0, stage + BarsAhead).Select(place =>
            {
                var bar = Rules.BarAt(place);
                return new TravelFunActivityStage
                {
                    stageId = place + 1,
                    propNum = bar.Pictures,
                    boxImageUrl = road.AddressOf("present"),
                    Rewards = [.. GiftsOf(bar, worth: 1).Select(gifts.OnTheRoad)],
                };
            })],
        };
        return new() { Result = OperateResult.Success, travelFunActivity = activity, curItemNum = inside, curStage = stage + 1 };
    }
}
