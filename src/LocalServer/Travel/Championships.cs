using VornaSwagger;

namespace Vorna.LocalServer.Travel;

/// <summary>
/// Whoever finds most pictures in a contest. Some fifty compare themselves: people first, then the house's guests, who collect in their evenings and sleep at
/// night. Places are settled once, and whoever doesn't fetch his prize gets a letter.
/// </summary>
[Service]
sealed class Championships(
    Contests contests, Road road, GuestTravellers guests, PlayerCards cards, Presents presents, Gifts gifts, Mailbox mailbox, Purse purse, Claims claims, Database database,
    LateBookings late, ServerClock clock)
{
    /// <summary>The client closes the contest's window then.</summary>
    static readonly Refusal over = new(ErrorCodeDefine.ContestOver);

    static readonly TimeSpan soon = TimeSpan.FromSeconds(1);

    const int LongestAge = 20;

    /// <summary>What has been settled with somebody: the prize of his place, and then his chests too. The numbers are stored.</summary>
    const int Fetched = 1, Closed = 2;

    /// <summary>Somebody in a group.</summary>
    /// <param name="Time">Since when he has so many: of two with as many the first is ahead.</param>
    sealed record Line(int Player, int Pictures, long Time);

    ContestRules Rules => contests.Rules;

    // Who is where

    /// <summary>The best first, as it was or is at a moment.</summary>
    List<Line> GroupAt(RoadContest contest, int group, DateTimeOffset time)
    {
        var people = database.Read($"SELECT player, ranked, time FROM contest_pictures WHERE contest = {contest.Number} AND rivals = {group} AND ranked > 0",
            static row => new Line(row.GetInt32(0), row.GetInt32(1), row.GetInt64(2)));
        var company = ComputerPlayers.Everybody.Where(guests.IsOnTheRoad).OrderBy(guest => Evenings.Lot(guest, contest.Number, 910 + group)).Take(Math.Max(0, Rules.Group - people.Count))
            .Select((guest, place) => new Line(guest, PicturesOf(guest, place, contest, time), long.MaxValue));
        return [.. people.Concat(company).OrderByDescending(static line => line.Pictures).ThenBy(static line => line.Time).ThenBy(static line => line.Player)];
    }

    /// <param name="place">How well he does this time.</param>
    int PicturesOf(int guest, int place, RoadContest contest, DateTimeOffset time)
    {
        var all = Rules.Best * Math.Pow(1 - Rules.Less / 100.0, place) * (0.85 + 0.3 * Evenings.Lot(guest, contest.Number, 909));
        var (begin, end) = (PlayedUntil(guest, contest.Begin), PlayedUntil(guest, contest.End));
        return (int)(all * Math.Clamp((PlayedUntil(guest, time) - begin) / (end - begin), 0, 1));
    }

    /// <summary>It grows by one in a week, and stands still while he sleeps.</summary>
    static double PlayedUntil(int guest, DateTimeOffset time)
    {
        var week = GameDay.Of(time).DayNumber / Weeks.Days;
        return week + Evenings.PlayedBy(guest, week, (time - Weeks.StartOf(week)) / TimeSpan.FromDays(Weeks.Days));
    }

    DateTimeOffset Until(RoadContest contest) => clock.Now < contest.End ? clock.Now : contest.End;

    /// <summary>The best of those with whom he compares himself.</summary>
    public IEnumerable<int> FirstOf(int player, int count) =>
        contests.Current is { } contest ? GroupAt(contest, contests.GroupOf(player, contest), Until(contest)).Take(count).Select(static line => line.Player) : [];

    int RankedOf(int player, RoadContest contest) => (int)database.Number($"SELECT coalesce(sum(ranked), 0) FROM contest_pictures WHERE player = {player} AND contest = {contest.Number}");

    [PageFacts("ChampionshipRule.html")]
    object Facts() => new { unlock = Rules.Unlock };

    // What the client asks

    [Post(VornaSwaggerProtocal.ChampionShipEnterInfo)]
    public ChampionShipEnterModel? TellEntrance(ChampionShipRankParamModel request, ApiCall call) => contests.Current is not { } contest ? null : new()
    {
        groupId = contest.Number,
        enterImageUrl = PictureOf(contest),
        propUrl = PictureOf(contest),
        currentPropNum = RankedOf(call.PlayerId, contest),
        isShowRedPoint = Rules.Chests.Any(chest => CanOpen(call.PlayerId, contest, chest)),
        beginTimeSpan = contest.Begin.ToUnixTimeSeconds(),
        endTimeSpan = contest.End.ToUnixTimeSeconds(),
        showEndTimeSpan = contest.Gone.ToUnixTimeSeconds(),
    };

    string PictureOf(RoadContest contest) => road.AddressOf(road.Contests[contest.Theme].Picture);

    [Post(VornaSwaggerProtocal.ChampionShipRank)]
    public ChampionShipRankModel? TellRanking(ChampionShipRankParamModel request, ApiCall call) => contests.Current is not { } contest ? null : new()
    {
        championShipConfig = new()
        {
            configId = contest.Theme + 1,
            groupId = contest.Number,
            propUrl = PictureOf(contest),
            unLockRankCount = Rules.Unlock,
            processModels = [.. Rules.Chests.Select((chest, place) => Describe(chest, place, isOpen: HasHad(call.PlayerId, contest, chest)))],
            rankRewardModels = [.. Rules.Places.Select(place => new ChampionShipRankRewardModel { minRank = place.From, maxRank = place.To, rewards = DescribePlace(place.Gifts) })],
            popUrlModels = [],
            beginTimeSpan = contest.Begin.ToUnixTimeSeconds(),
            endTimeSpan = contest.End.ToUnixTimeSeconds(),
            showEndTimeSpan = contest.Gone.ToUnixTimeSeconds(),
        },
        championShipRankInfo = [.. GroupAt(contest, contests.GroupOf(call.PlayerId, contest), Until(contest)).Select(Describe).OfType<ChampionShipRankInfoModel>()],
        currentPropNum = RankedOf(call.PlayerId, contest),
    };

    ChampionShipProcessModel Describe(ContestRules.Chest chest, int place, bool isOpen) => new()
    {
        groupNo = 1,
        propCount = chest.Pictures,
        boxImgUrl = road.AddressOf(isOpen ? $"{chest.Picture}-open" : chest.Picture),
        rewards = Describe(chest.Gifts),
        isReceived = isOpen,
        sort = place,
    };

    ChampionShipRankInfoModel? Describe(Line line, int place) => cards.AtTable(line.Player) is not { } person ? null : new()
    {
        rankNo = place + 1,
        accountId = person.Id,
        prettyId = person.Id,
        name = person.Name,
        headerUrl = person.FaceUrl,
        propNum = line.Pictures,
    };

    /// <summary>A line has room for few things: what is not for the road lies in one box.</summary>
    List<ChampionShipRewardModel> DescribePlace(IReadOnlyList<Gift> inside)
    {
        var others = inside.Where(static gift => gift.Kind is < GoodsKind.TravelCrystals or > GoodsKind.TravelStars).ToList();
        if (others.Count < 2)
            return Describe(inside);
        var box = new ChampionShipRewardModel
        {
            rewardType = (int)LocalAssetType.URL,
            rewardUrl = road.AddressOf("present"),
            count = 1,
            giftBoxRewards = [.. Describe(others).Select(static thing => new GiftBoxRewardModel { propType = thing.rewardType, imageUrl = thing.rewardUrl, rewardValue = thing.rewardValue, count = (int)thing.count, limitTime = thing.limitTime })],
        };
        return [box, .. Describe(inside.Except(others))];
    }

    List<ChampionShipRewardModel> Describe(IEnumerable<Gift> inside) => [.. inside.Select((gift, place) => new ChampionShipRewardModel
    {
        rewardType = (int)Gifts.TypeOf(gift),
        rewardValue = gift.Id,
        rewardUrl = gifts.PictureOf(gift),
        count = Gifts.CountOf(gift),
        limitTime = gift.Days * 86_400,
        // A clock in the corner: it is only lent.
        tagImageUrl = gift.Days > 0 ? road.AddressOf("tag-lent") : null,
        rewardSort = place,
        giftBoxRewards = [],
    })];

    static string NameOf(RoadContest contest, ContestRules.Chest chest) => $"contest {contest.Number} chest {chest.Pictures}";

    static string NameOfPlace(RoadContest contest) => $"contest {contest.Number} place";

    bool CanOpen(int player, RoadContest contest, ContestRules.Chest chest) => RankedOf(player, contest) >= chest.Pictures && !HasHad(player, contest, chest);

    bool HasHad(int player, RoadContest contest, ContestRules.Chest chest) => HasHad(player, NameOf(contest, chest));

    /// <summary>Also by letter: the contest can end twice, when the machine's clock was ahead.</summary>
    bool HasHad(int player, string prize) => purse.Has(player, prize) || claims.CountOf(player, prize) > 0;

    /// <summary>A chest that two windows open is opened once.</summary>
    [Post(VornaSwaggerProtocal.ChampionShipReceiveReward)]
    public Answer<List<TreasureInfoModel>> Open(ChampionShipReceiveRewardParamModel request, ApiCall call)
    {
        if (contests.Current is not { } contest || contest.Number != request.groupId)
            return over;
        if (Rules.Chests.FirstOrDefault(chest => chest.Pictures == request.propCount) is not { } chest || !CanOpen(call.PlayerId, contest, chest)
            || !presents.Give(call.PlayerId, NameOf(contest, chest), Reason.Event, chest.Gifts, out var got))
            return Refusal.NotNow;
        return got;
    }

    IReadOnlyList<Gift> PrizeOf(int place) => Rules.Places.FirstOrDefault(prize => prize.From <= place && place <= prize.To)?.Gifts ?? [];

    /// <summary>On the day after its end he hears how it went, once.</summary>
    [Post(VornaSwaggerProtocal.CheckChampionShipReward)]
    public ChampionShipRewardResultModel Reward(ApiCall call)
    {
        if (contests.Current is not { } contest || clock.Now < contest.End)
            return new();
        Settle(contest);
        var place = (int)database.Number($"SELECT coalesce(sum(place), 0) FROM contest_pictures WHERE player = {call.PlayerId} AND contest = {contest.Number} AND is_paid = 0");
        if (place == 0)
            return new();
        MarkPaid(call.PlayerId, contest.Number, Fetched);
        List<TreasureInfoModel> got = [];
        if (!HasHad(call.PlayerId, NameOfPlace(contest)))
            presents.Give(call.PlayerId, NameOfPlace(contest), Reason.Event, PrizeOf(place), out got);
        return new() { hasReward = true, rankNo = place, rewardModels = Gifts.OnTheRoad(got) };
    }

    void MarkPaid(int player, int contest, int how) => database.Execute($"UPDATE contest_pictures SET is_paid = {how} WHERE player = {player} AND contest = {contest}");

    // The end

    /// <summary>Also of contests that ended while the server was off.</summary>
    [Begins]
    void SettleOver()
    {
        if (contests.Current is not { } current)
            return;
        clock.At((clock.Now < current.End ? current.End : current.Gone) + soon, SettleOver);
        late.Book(() =>
        {
            foreach (var contest in database.Read($"SELECT DISTINCT contest FROM contest_pictures WHERE is_paid < {Closed} ORDER BY contest", static row => row.GetInt32(0)).Select(contests.Of))
            {
                if (clock.Now >= contest.End)
                    Settle(contest);
                if (clock.Now >= contest.Gone)
                    SendLetters(contest);
            }
            database.Execute($"DELETE FROM contest_pictures WHERE contest < {current.Number - LongestAge}");
        });
    }

    void Settle(RoadContest contest)
    {
        foreach (var group in database.Read($"SELECT DISTINCT rivals FROM contest_pictures WHERE contest = {contest.Number} AND place = 0 AND ranked > 0", static row => row.GetInt32(0)))
            foreach (var (place, line) in GroupAt(contest, group, contest.End).Index())
                database.Execute($"UPDATE contest_pictures SET place = {place + 1} WHERE player = {line.Player} AND contest = {contest.Number}");
    }

    /// <summary>What he has won and not fetched, his unopened chests too.</summary>
    void SendLetters(RoadContest contest)
    {
        var unpaid = database.Read($"SELECT player, CASE is_paid WHEN 0 THEN place ELSE 0 END, ranked FROM contest_pictures WHERE contest = {contest.Number} AND is_paid < {Closed}",
            static row => (row.GetInt32(0), row.GetInt32(1), row.GetInt32(2)));
        foreach (var (player, place, pictures) in unpaid)
        {
            ContestRules.Chest[] chests = [.. Rules.Chests.Where(chest => pictures >= chest.Pictures && !HasHad(player, contest, chest))];
            var prize = HasHad(player, NameOfPlace(contest)) ? [] : PrizeOf(place);
            Gift[] left = [.. prize, .. chests.SelectMany(static chest => chest.Gifts)];
            if (left.Length > 0)
                mailbox.SendRest(player, "contest over", contest.Number, presents.Open(player, left, contest.Number, Random.Shared));
            foreach (var chest in chests)
                claims.Add(player, NameOf(contest, chest));
            if (prize.Count > 0)
                claims.Add(player, NameOfPlace(contest));
            MarkPaid(player, contest.Number, Closed);
        }
    }
}
