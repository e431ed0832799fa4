using GameHall;
using GameHallV2;
using VornaSwagger;

namespace Vorna.LocalServer;

/// <summary>Somebody has come into the hall, after so many whole days, or was there when a day began.</summary>
public sealed record Arrived(int Player, int DaysAway);

/// <summary>
/// Knows who comes back. After a week he is welcome first, and only when he has played a game he is asked once why he was away, and thanked for his answer.
/// </summary>
sealed class ReturningPlayers(Database database, Accounts accounts, Purse purse, OnlinePlayers online, RunningGames games, LateBookings late, Happenings happenings, ServerClock clock)
{
    const int Coins = 2000;
    const int Diamonds = 20;
    const int LongAway = 7;

    static readonly TimeSpan AfterGame = TimeSpan.FromSeconds(20);

    /// <summary>Each in English, Arabic, Spanish and Portuguese. The last one takes words of one's own.</summary>
    static readonly string[][] reasons =
    [
        ["I had no time", "لم يكن لدي وقت", "No tenía tiempo", "Não tive tempo"],
        ["My friends weren't here", "لم يكن أصدقائي هنا", "Mis amigos no estaban aquí", "Meus amigos não estavam aqui"],
        ["I had no coins left", "نفدت عملاتي", "Me quedé sin monedas", "Fiquei sem moedas"],
        ["The game was too slow", "كانت اللعبة بطيئة جدًا", "El juego era muy lento", "O jogo estava lento demais"],
        ["Something else", "سبب آخر", "Otra razón", "Outro motivo"]
    ];

    [SchemaStep(10, "returning players")]
    static void CreateTables(Database database) => database.Execute($"""
        CREATE TABLE visits (player INTEGER PRIMARY KEY, last INTEGER NOT NULL);
        CREATE TABLE returns (id INTEGER PRIMARY KEY AUTOINCREMENT, player INTEGER NOT NULL, time INTEGER NOT NULL, answer TEXT);
        """);

    [SchemaStep(34, "returning players are asked after a game")]
    static void AddAsked(Database database) => database.Execute($"ALTER TABLE returns ADD COLUMN asked INTEGER NOT NULL DEFAULT 0");

    /// <summary>Whoever comes while the disk is full has been here on this day too, once there is room.</summary>
    [Hears]
    void Welcome(CameOnline came)
    {
        if (database.IsInTransaction)
            Arrive(came);
        else
            late.Book(() => Arrive(came));
    }

    void Arrive(CameOnline came)
    {
        var last = LastVisitOf(came.Player);
        Remember(came.Player);
        var days = last == 0 || came.WasHere ? 0 : (int)((clock.Seconds - last) / 86_400);
        // Whoever sets his clock to and fro has come back once.
        if (days >= LongAway && HasReturned(came.Player))
            days = 0;
        if (days >= LongAway)
            database.Execute($"INSERT INTO returns (player, time) VALUES ({came.Player}, {clock.Seconds})");
        happenings.Tell(new Arrived(came.Player, days));
    }

    /// <summary>So short a time ago, or by a clock that is so little ahead, that he can't have been away since.</summary>
    bool HasReturned(int player) => database.Number($"SELECT count(*) FROM returns WHERE player = {player} AND abs(time - {clock.Seconds}) < {LongAway * 86_400}") > 0;

    [Begins]
    void WaitForDay() => clock.At(clock.Today.Next.Start, BeginDay);

    /// <summary>Whoever leaves the game open comes on no other day, and misses nothing.</summary>
    void BeginDay()
    {
        clock.At(clock.Today.Next.Start, BeginDay);
        foreach (var player in online.Ids.Where(IsKnown).ToArray())
            late.Book(() =>
            {
                Remember(player);
                happenings.Tell(new Arrived(player, 0));
            });
    }

    [Hears]
    void Ask(IAnyGameEnded game)
    {
        var today = clock.Seconds - 86_400;
        var id = database.Number($"SELECT max(id) FROM returns WHERE player = {game.Player} AND answer IS NULL AND time > {today} AND asked = 0");
        if (id == 0)
            return;
        // Whoever has gone, plays again meanwhile or loses his line with the question is asked after another game.
        clock.After(AfterGame, () =>
        {
            if (!games.IsPlaying(game.Player))
                online.Send(game.Player, new ContinuousLoginDaysResponse { continuousLoginDays = 1, returnId = id });
        });
    }

    [Hears]
    void Leave(WentOffline gone)
    {
        if (IsKnown(gone.Player))
            Remember(gone.Player);
    }

    /// <summary>Of somebody who was deleted nothing is kept, though his line can still be open.</summary>
    bool IsKnown(int player) => LastVisitOf(player) > 0;

    long LastVisitOf(int player) => database.Number($"SELECT last FROM visits WHERE player = {player}");

    /// <summary>A visit with a clock that is years behind takes the last one nothing: he would be welcomed after those years.</summary>
    void Remember(int player)
    {
        if (!IsKnown(player) || !accounts.IsYetToCome(player))
            database.Execute($"INSERT OR REPLACE INTO visits VALUES ({player}, {clock.Seconds})");
    }

    [Post(VornaSwaggerProtocal.UserLostPushModel)]
    public UserLostPushModel? Ask(ApiCall call, UserLostPushParamModel request)
    {
        if (!IsOpen(call.PlayerId, request.recordId))
            return null;
        database.Execute($"UPDATE returns SET asked = 1 WHERE id = {request.recordId}");
        return Question(request.recordId);
    }

    static UserLostPushModel Question(long id) => new()
    {
        recordId = id,
        optionModels = [.. reasons.Select((texts, place) => new UserLostPushOptionModel
        {
            id = place + 1,
            sort = place,
            name = texts[0],
            showInput = place == reasons.Length - 1,
            reason = [.. texts.Select((text, language) => new OptionContentModel { languageId = language + 1, content = text })],
        })],
        rewardModels =
        [
            new UserLostPushRewardModel { rewardType = (int)GoodsType.Coin, rewardCount = Coins },
            new UserLostPushRewardModel { rewardType = (int)GoodsType.Jewel, rewardCount = Diamonds, rewardSort = 1 }
        ],
    };

    [Post(VornaSwaggerProtocal.UserLostCommit)]
    public Answer<List<TreasureInfoModel>> Thank(ApiCall call, UserLostCommitParamModel request)
    {
        var known = request.reasonModels?.Where(reason => reason.reasonId > 0 && reason.reasonId <= reasons.Length).ToList() ?? [];
        if (known.Count == 0 || !IsOpen(call.PlayerId, request.recordId))
            return Refusal.NotNow;
        var words = known.LastOrDefault(static reason => reason.content != null)?.content ?? "";
        var answer = $"{string.Join(',', known.Select(static reason => reason.reasonId))} {words[..Math.Min(words.Length, 500)]}";
        if (!purse.Give(call.PlayerId, $"return {request.recordId}", Reason.WelcomeBack, Amount.Coins(Coins), Amount.Diamonds(Diamonds)))
            return Refusal.NotNow;
        database.Execute($"UPDATE returns SET answer = {answer} WHERE id = {request.recordId}");
        return new List<TreasureInfoModel>
        {
            new() { rewardType = (int)GoodsType.Coin, rewardCount = Coins },
            new() { rewardType = (int)GoodsType.Jewel, rewardCount = Diamonds },
        };
    }

    bool IsOpen(int player, long id) => database.Number($"SELECT COUNT(*) FROM returns WHERE id = {id} AND player = {player} AND answer IS NULL") > 0;
}
