using Vorna.LocalServer.Bingo;
using Vorna.LocalServer.Ludo;
using VornaSwagger;

namespace Vorna.LocalServer;

/// <summary>The chests that people win in games. One opens at a time; others can wait in line behind it.</summary>
sealed class WonChests(Database database, ServerClock clock, Purse purse, Gifts gifts, Chests kinds, ChestDraws draws, ChestPlaces places, Films films, Claims claims, Happenings happenings, Vips vips, GoldPasses passes, OnlinePlayers online, ServerOptions options)
{
    /// <summary>Seconds that friends have taken off the next chest.</summary>
    const string HelpWaits = "help for the next chest";

    /// <summary>The client's sign that the chest had no place to go to.</summary>
    const int NoFreePlace = 100_002;

    /// <summary>After his first game everybody gets a chest that opens at once, whether he has won or not.</summary>
    const int Beginners = NewAccountSkinChestModel.Chest, BeginnersSeconds = 5;

    /// <summary>Minutes, for the first chests of an account; and hours for all others, by their kind.</summary>
    static readonly int[] firstMinutes = [0, 1, 5, 30], hours = [1, 3, 8, 12];

    /// <summary>Diamonds for doubling parts, times their quality.</summary>
    const int DoublePrice = 5;

    const int DoublesADay = 3;

    /// <summary>What each player can still double: the parts of his last chest.</summary>
    readonly Dictionary<int, (long Chest, Gift Parts)> doubles = [];

    const int FilmMinutes = 30, FilmsADay = 5;

    [SchemaStep(16, "chests that were won")]
    static void CreateTable(Database database) => database.Execute($"""
        CREATE TABLE won_chests (
            id INTEGER PRIMARY KEY AUTOINCREMENT, player INTEGER NOT NULL, type INTEGER NOT NULL, place INTEGER NOT NULL, choice INTEGER NOT NULL,
            seconds INTEGER NOT NULL, start INTEGER NOT NULL DEFAULT 0, end INTEGER NOT NULL DEFAULT 0, queued INTEGER NOT NULL DEFAULT 0, opened INTEGER)
        """);

    [SchemaStep(30, "what makes chests faster")]
    static void AddSpeed(Database database)
    {
        database.Execute($"ALTER TABLE won_chests ADD COLUMN helped INTEGER NOT NULL DEFAULT 0");
        database.Execute($"ALTER TABLE won_chests ADD COLUMN speed REAL NOT NULL DEFAULT 1");
    }

    IReadOnlyList<WonChest> Of(int player) => database.Read(
        $"SELECT id, player, type, place, choice, seconds, start, end, queued, helped, speed FROM won_chests WHERE player = {player} AND opened IS NULL ORDER BY place",
        static row => new WonChest(row.GetInt64(0), row.GetInt32(1), row.GetInt32(2), row.GetInt32(3), row.GetInt32(4), row.GetInt32(5), row.GetInt64(6), row.GetInt64(7), row.GetBoolean(8), row.GetInt32(9), row.GetDouble(10)));

    WonChest? Find(int player, long id) => Of(player).FirstOrDefault(chest => chest.Id == id);

    SkinChestModel Model(WonChest chest) => chest.AsModel(kinds.PicturesIn(kinds.Find(chest.Type)!, chest.Choice, chest.Player));

    // Winning

    [Hears]
    void Give(GameEnded game)
    {
        var isFirst = AwaitsBeginners(game.Player);
        if ((isFirst ? kinds.Find(Beginners) : game.HasWon ? kinds.For(game.Table.Stake) : null) is not { } kind)
            return;
        game.Chest = new() { Id = kind.Id, Index = Put(game.Player, kind) };
        // He is led to the chest in the first place. Beside others, which he has won at bingo, he finds it himself.
        game.Chest.isFirstAdd = isFirst && Of(game.Player).Count == 1;
    }

    [Hears]
    void Give(BingoEnded round)
    {
        if (round.HasWon && kinds.For(round.Stake * round.Cards) is { } kind)
            round.Chest = new() { Id = kind.Id, Index = Put(round.Player, kind) };
    }

    /// <summary>Returns its place.</summary>
    int Put(int player, Good kind)
    {
        LeaveRented(player);
        var place = FreePlace(player);
        if (place == 0)
            return NoFreePlace;
        var before = NumberWon(player);
        var seconds = kind.Id == Beginners ? BeginnersSeconds : before < firstMinutes.Length ? firstMinutes[before] * 60 : hours[Math.Clamp(kind.Quality, 1, hours.Length) - 1] * 3600;
        database.Execute($"INSERT INTO won_chests (player, type, place, choice, seconds) VALUES ({player}, {kind.Id}, {place}, {kinds.Choice}, {seconds})");
        return place;
    }

    /// <summary>0 when all are taken.</summary>
    int FreePlace(int player) =>
        Enumerable.Range(1, places.HasRented(player) ? ChestPlaces.Rented : ChestPlaces.Own).Except(Of(player).Select(static chest => chest.Place)).FirstOrDefault();

    /// <summary>Once the rent is over, what waits in the rented place moves to one of his own as soon as one is free.</summary>
    void LeaveRented(int player)
    {
        if (Of(player).FirstOrDefault(chest => !chest.IsStarted && IsLocked(chest)) is { } chest && FreePlace(player) is > 0 and var place)
            database.Execute($"UPDATE won_chests SET place = {place} WHERE id = {chest.Id}");
    }

    [Post(VornaSwaggerProtocal.AddSkinChest)]
    public Answer<bool> Add(ApiCall call, AddSkinChestParamModel request) =>
        options.GivesChests && kinds.Find(request.type) is { } kind && Put(call.PlayerId, kind) != NoFreePlace ? true : Refusal.NotNow;

    [Post(VornaSwaggerProtocal.GetNewAccountSkinChestInfo)]
    public NewAccountSkinChestModel TellBeginners(ApiCall call) => new()
    {
        isNewAccountSkinChest = AwaitsBeginners(call.PlayerId),
        rewardItems = [.. kinds.PicturesIn(kinds.Find(Beginners)!, kinds.Choice, call.PlayerId).Select(static picture => new SkinChestRewardInfo { rewardImageUrl = picture, rewardMinCount = 1, rewardMaxCount = 1 })],
    };

    bool AwaitsBeginners(int player) => database.Number($"SELECT count(*) FROM won_chests WHERE player = {player} AND type = {Beginners}") == 0;

    int NumberWon(int player) => (int)database.Number($"SELECT count(*) FROM won_chests WHERE player = {player}");

    // Opening

    [Post(VornaSwaggerProtocal.SkinChestModelsV2)]
    public SkinChestResultModel List(ApiCall call)
    {
        var help = new AskedForHelp(call.PlayerId);
        happenings.Tell(help);
        LeaveRented(call.PlayerId);
        var chests = Of(call.PlayerId);
        // What is put in line begins by itself, and without it.
        var saved = passes.Has(call.PlayerId) && chests.Any(static chest => chest.IsStarted) ? 0 : claims.CountOf(call.PlayerId, HelpWaits);
        return new() { remainTime = help.Minutes, skinChestModels = [.. chests.Select(chest => Model(chest.IsStarted || chest.Type == Beginners ? chest : chest.WithHelp(saved)))] };
    }

    /// <summary>One of the line comes to the front; another one begins when nothing else is opening.</summary>
    [Post(VornaSwaggerProtocal.SkinChestStartTiming)]
    public Answer<SkinChestModel> Start(ApiCall call, SkinChestStartTimingParamModel request)
    {
        var others = Of(call.PlayerId).Where(other => other.Id != request.skinChestId && other.IsStarted).ToArray();
        if (Find(call.PlayerId, request.skinChestId) is not { } chest || chest is { IsStarted: true, IsQueued: false } || others.Any(static other => !other.IsQueued))
            return Refusal.NotNow;
        if (chest.IsStarted)
            return Begin(chest with { IsQueued = false });
        return IsLocked(chest) || others.Any(other => other.IsOpening(clock.Seconds)) ? Refusal.NotNow : Begin(chest with { Start = clock.Seconds });
    }

    /// <summary>It begins when the last one of the line is ready. That is a right of the gold pass; what stands in line stays there without it.</summary>
    [Post(VornaSwaggerProtocal.SkinChestQueueUp)]
    public Answer<SkinChestModel> QueueUp(ApiCall call, SkinChestQueueUpParamModel request)
    {
        var line = Of(call.PlayerId).Where(static other => other.IsStarted).ToArray();
        return passes.Has(call.PlayerId) && Find(call.PlayerId, request.skinChestId) is { IsStarted: false } chest && !IsLocked(chest) && line.Length > 0
            ? Begin(chest with { Start = Math.Max(clock.Seconds, line.Max(static other => other.End)), IsQueued = true })
            : Refusal.NotNow;
    }

    /// <summary>What lies in the rented place waits until it is rented again, or one of his own is free.</summary>
    bool IsLocked(WonChest chest) => chest.Place == ChestPlaces.Rented && !places.HasRented(chest.Player);

    /// <summary>VIP are faster. What has begun keeps its time, whatever becomes of the level.</summary>
    SkinChestModel Begin(WonChest chest)
    {
        var isNew = chest.End == 0;
        if (isNew)
        {
            var speed = vips.Of(chest.Player).Chests;
            chest = chest with { Seconds = (int)Math.Ceiling(chest.Seconds / speed), Speed = speed };
        }
        chest = chest with { End = chest.Start + chest.Seconds };
        if (isNew && !chest.IsQueued && Math.Min(claims.CountOf(chest.Player, HelpWaits), chest.Seconds) is > 0 and var saved)
        {
            claims.Add(chest.Player, HelpWaits, -saved);
            chest = Sooner(chest, saved);
        }
        Write(chest);
        return Model(chest);
    }

    void Write(WonChest chest) => database.Execute($"""
        UPDATE won_chests SET seconds = {chest.Seconds}, start = {chest.Start}, end = {chest.End}, queued = {chest.IsQueued}, helped = {chest.Helped}, speed = {chest.Speed}
        WHERE id = {chest.Id}
        """);

    int CostOf(WonChest chest) => SkinChestModel.CostOf(chest.End - clock.Seconds, chest.Seconds, chest.PerHour);

    /// <summary>Makes one of the line ready at once; those behind it move up.</summary>
    [Post(VornaSwaggerProtocal.AddSkinChestSpeed)]
    public Answer<bool> Hurry(ApiCall call, AccountSkinChestParamModel request) => database.Transaction<Answer<bool>>(() =>
    {
        if (Find(call.PlayerId, request.skinChestId) is not { } chest || !chest.IsOpening(clock.Seconds) || !chest.HasBegun(clock.Seconds))
            return Refusal.NotNow;
        if (purse.Take(call.PlayerId, $"chest {chest.Id} sooner", Reason.Chest, Amount.Diamonds(CostOf(chest))) != Payment.Done)
            return Refusal.TooFewDiamonds;
        MoveUp(chest, chest.End - clock.Seconds);
        Write(chest with { Start = Math.Min(chest.Start, clock.Seconds - 1), End = clock.Seconds - 1 });
        return true;
    });

    /// <summary>The time that a chest doesn't need any more is a gift to all behind it.</summary>
    void MoveUp(WonChest chest, long saved)
    {
        foreach (var next in Of(chest.Player).Where(other => saved > 0 && other.IsStarted && other.Start >= chest.End))
            Write(next with { Start = next.Start - saved, End = next.End - saved });
    }

    static WonChest Sooner(WonChest chest, int saved) => chest with { Start = chest.Start - saved, End = chest.End - saved, Helped = chest.Helped + saved };

    [Hears]
    void Shorten(HelpedByFriend help)
    {
        var saved = (int)help.Saved.TotalSeconds;
        var line = Of(help.Player).Where(chest => chest.IsOpening(clock.Seconds)).ToArray();
        foreach (var chest in line)
            Write(Sooner(chest, saved));
        if (line.Length == 0)
            claims.Add(help.Player, HelpWaits, saved);
    }

    /// <summary>The first of the line has begun at the latest now. If not, the machine's clock was wrong then, and nobody waits for a year.</summary>
    [Hears]
    void SetRight(CameOnline arrival) => SetRight(arrival.Player);

    [Hears]
    void SetRight(CalendarLeapt leapt) => database.Transaction(() =>
    {
        foreach (var player in online.Ids.ToArray())
            SetRight(player);
    });

    void SetRight(int player)
    {
        if (clock.IsYearsBehind)
            return;
        var line = Of(player).Where(static chest => chest.IsStarted).ToArray();
        var ahead = line.Where(static chest => !chest.IsQueued).Select(chest => chest.Start - clock.Seconds).DefaultIfEmpty().Max();
        foreach (var chest in line.Where(_ => ahead > 0))
            Write(chest with { Start = chest.Start - ahead, End = chest.End - ahead });
    }

    /// <summary>The next one of the line comes to the front by itself.</summary>
    void BringNext(int player)
    {
        var rest = Of(player).Where(static other => other.IsStarted).OrderBy(static other => other.Start).ToArray();
        if (rest.Length > 0 && Array.TrueForAll(rest, static other => other.IsQueued))
            Write(rest[0] with { IsQueued = false });
    }

    /// <summary>What is in it is his before he sees it, and only once, however often he taps.</summary>
    [Post(VornaSwaggerProtocal.SkinChestOpened)]
    public Answer<List<TreasureInfoModel>> Open(ApiCall call, SkinChestOpenedParamModel request) => database.Transaction<Answer<List<TreasureInfoModel>>>(() =>
    {
        if (Find(call.PlayerId, request.skinChestId) is not { } chest || !chest.HasBegun(clock.Seconds) || !chest.IsReady(clock.Seconds) && !request.isCostDiamond)
            return Refusal.ChestNotReady;
        var inside = draws.Draw(chest);
        var price = chest.IsReady(clock.Seconds) ? 0 : CostOf(chest);
        if (purse.Trade(call.PlayerId, $"chest {chest.Id}", Reason.Chest, [Amount.Diamonds(price)], inside.Select(static gift => gift.Amount)) != Payment.Done)
            return Refusal.TooFewDiamonds;
        MoveUp(chest, chest.End - clock.Seconds);
        database.Execute($"UPDATE won_chests SET opened = {clock.Seconds} WHERE id = {chest.Id}");
        BringNext(call.PlayerId);
        happenings.Tell(new OpenedChest(call.PlayerId));
        var shown = gifts.Treasures(inside);
        foreach (var (place, reward) in shown.Index())
        {
            reward.rewardSourceId = (int)chest.Id;
            if (inside[place].Kind != GoodsKind.SkinParts || chest.Type == Beginners)
                continue;
            database.Afterwards(() => doubles[call.PlayerId] = (chest.Id, inside[place]));
            (reward.rewardRaiseType, reward.rewardRaiseCost) = (2, DoublePrice * reward.rewardValueQuality);
            (reward.adReceiveNum, reward.adLimitNum) = (claims.CountOf(call.PlayerId, DoublesToday), DoublesADay);
        }
        return shown;
    });

    string DoublesToday => $"chest doubles {clock.Today}";

    [Post(VornaSwaggerProtocal.SkinChestRewardRaise)]
    public Answer<TreasureInfoModel> Double(ApiCall call, SkinChestRewardRaiseParamModel request)
    {
        if (!doubles.TryGetValue(call.PlayerId, out var last) || last.Chest != request.skinChestId || last.Parts.Id != request.rewardId)
            return Refusal.NotNow;
        if (request.isAd && (claims.CountOf(call.PlayerId, DoublesToday) >= DoublesADay || !films.Take(call.PlayerId, request.adUuid, AdType.Chest)))
            return Refusal.FilmNotWatched;
        var parts = gifts.Treasures([last.Parts])[0];
        var price = request.isAd ? 0 : DoublePrice * parts.rewardValueQuality;
        if (purse.Trade(call.PlayerId, $"chest {last.Chest} doubled", Reason.Chest, [Amount.Diamonds(price)], last.Parts.Amount) != Payment.Done)
            return Refusal.TooFewDiamonds;
        if (request.isAd)
            claims.Add(call.PlayerId, DoublesToday);
        database.Afterwards(() => doubles.Remove(call.PlayerId));
        return parts;
    }

    // Films

    string FilmsToday => $"chest films {clock.Today}";

    [Post(VornaSwaggerProtocal.AccountAdChestSpeed)]
    public AccountAdChestSpeedModel TellFilms(ApiCall call)
    {
        var watched = claims.CountOf(call.PlayerId, FilmsToday);
        return new() { speedTime = FilmMinutes, dailyNum = FilmsADay, speedNum = watched, isShow = watched < FilmsADay };
    }

    [Post(VornaSwaggerProtocal.AddAdChestSpeed)]
    public Answer<AccountAdChestSpeedModel> HurryByFilm(ApiCall call, AddAdChestSpeedParamModel request)
    {
        if (Find(call.PlayerId, request.skinChestId) is not { } chest || !chest.IsOpening(clock.Seconds) || !chest.HasBegun(clock.Seconds) || claims.CountOf(call.PlayerId, FilmsToday) >= FilmsADay)
            return Refusal.NotNow;
        if (!films.Take(call.PlayerId, request.uuId, AdType.ChestBoxSpeed))
            return Refusal.FilmNotWatched;
        claims.Add(call.PlayerId, FilmsToday);
        var saved = Math.Min(FilmMinutes * 60, chest.End - clock.Seconds);
        MoveUp(chest, saved);
        Write(chest with { Start = chest.Start - saved, End = chest.End - saved });
        return TellFilms(call);
    }
}
