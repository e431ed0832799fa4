using System.Text.Json;
using GameHall;

namespace Vorna.LocalServer.Events;

using Vorna.LocalServer.Medals;
using Deed = Vorna.LocalServer.Medals.Deed;

/// <summary>Somebody has collected the coins of a task, or they come to him by letter.</summary>
sealed record FinishedTask(int Player, int Quality);

/// <summary>
/// Small things to do on each day, other ones for everybody: only what is open to him, and at least two that his first two games finish.
/// Deeds are counted all the time, so a task only knows how many there were before it.
/// </summary>
sealed class DailyTasks(Database database, ServerClock clock, Deeds deeds, Accounts accounts, Purse purse, Mailbox mailbox, OnlinePlayers online, Contacts contacts, Friendships friendships, Happenings happenings, ServerOptions options)
{
    const int Query = 1, Collect = 2, Refresh = 3;
    const int Running = 0, Done = 1, Collected = 2;

    /// <summary>The number of a task says its day too.</summary>
    const int PlacesOfDay = 10;

    static readonly TimeSpan pause = TimeSpan.FromSeconds(1);

    /// <summary>What two games finish, whoever plays them and however.</summary>
    static readonly ActionCondition[] sure = [ActionCondition.ALudoTotalRound, ActionCondition.AGameTotalRound, ActionCondition.AThrowDouble, ActionCondition.ALudoThreeSix];

    static readonly Dictionary<ActionCondition, Deed> counted = new()
    {
        [ActionCondition.ALudoThreeSix] = Deed.Sixes,
        [ActionCondition.ALudoTotalRound] = Deed.Games,
        [ActionCondition.AGameTotalRound] = Deed.GamesOfAnyKind,
        [ActionCondition.ALudoKillChess] = Deed.Captures,
        [ActionCondition.ALudoArriveChess] = Deed.Arrivals,
        [ActionCondition.ALudoGetRocket] = Deed.Rockets,
        [ActionCondition.ALudoWin] = Deed.Wins,
        [ActionCondition.AOpenSkinbox] = Deed.Chests,
        [ActionCondition.AWinClassic] = Deed.ClassicWins,
        [ActionCondition.APlayClassic] = Deed.ClassicGames,
        [ActionCondition.AWinSpanish] = Deed.SpanishWins,
        [ActionCondition.APlaySpanish] = Deed.SpanishGames,
        [ActionCondition.AWinTeam] = Deed.TeamWins,
        [ActionCondition.APlayTeam] = Deed.TeamGames,
        [ActionCondition.AThrowDouble] = Deed.Doubles,
        [ActionCondition.AWin2player] = Deed.WinsOfTwo,
        [ActionCondition.AWin4player] = Deed.WinsOfFour,
        [ActionCondition.AAddNFriend] = Deed.Friends,
        [ActionCondition.AShare] = Deed.Shares,
        [ActionCondition.APlayerProp] = Deed.Throws,
        [ActionCondition.AChatroomOnMicrophone] = Deed.Seats,
        [ActionCondition.AChatroomSendGift] = Deed.Gifts,
        [ActionCondition.APlayQuick] = Deed.QuickGames,
        [ActionCondition.AWinQuick] = Deed.QuickWins,
        [ActionCondition.APlayBingo] = Deed.BingoRounds,
        [ActionCondition.ABingoNum] = Deed.Bingos,
        [ActionCondition.AWinBingo] = Deed.BingoWins,
        [ActionCondition.AEnterChatroom] = Deed.Rooms,
        [ActionCondition.APlayProp] = Deed.MagicGames,
        [ActionCondition.AWinProp] = Deed.MagicWins,
        [ActionCondition.APlayRacing] = Deed.GankGames,
        [ActionCondition.AWinRacing] = Deed.GankWins,
    };

    readonly Plan plan = DataFile.Read<Plan>(options, "Events/tasks.json") ?? new([], [], [], []);
    readonly HashSet<int> toLookAt = [];

    /// <param name="ADay">How many of each quality.</param>
    /// <param name="Coins">What they bring.</param>
    sealed record Plan(IReadOnlyList<int> ADay, IReadOnlyList<int> Coins, IReadOnlyList<Kind> Tasks, Dictionary<int, Text> Words);

    /// <param name="Level">From which level on it is open.</param>
    sealed record Kind(int Quality, ActionCondition Condition, int Count, int Level = 1);

    sealed record Text(Words Title, Words Line);

    /// <param name="Start">How often he had done it before.</param>
    sealed record Own(int Day, int Place, int Quality, ActionCondition Condition, int Count, long Start, int State)
    {
        public int Id => Day * PlacesOfDay + Place;
    }

    [SchemaStep(41, "daily tasks")]
    static void CreateTable(Database database) => database.Execute($"""
        CREATE TABLE daily_tasks (
            player INTEGER NOT NULL, day INTEGER NOT NULL, place INTEGER NOT NULL, quality INTEGER NOT NULL, condition INTEGER NOT NULL,
            count INTEGER NOT NULL, start INTEGER NOT NULL, state INTEGER NOT NULL DEFAULT 0, PRIMARY KEY (player, day, place)) WITHOUT ROWID
        """);

    IReadOnlyList<Own> Of(int player, int day) => database.Read(
        $"SELECT place, quality, condition, count, start, state FROM daily_tasks WHERE player = {player} AND day = {day} ORDER BY place",
        row => new Own(day, row.GetInt32(0), row.GetInt32(1), (ActionCondition)row.GetInt32(2), row.GetInt32(3), row.GetInt64(4), row.GetInt32(5)));

    IReadOnlyList<Own> Today(int player)
    {
        var day = clock.Today.DayNumber;
        if (Of(player, day) is { Count: > 0 } known)
            return known;
        SendRest(player, day);
        // The last day on which he was here stays: it goes on when the machine's clock was ahead and is put right, and what he has collected would come again.
        database.Execute($"DELETE FROM daily_tasks WHERE player = {player} AND day < (SELECT max(day) FROM daily_tasks WHERE player = {player} AND day < {day})");
        foreach (var (place, kind) in Draw(player, day).Index())
            database.Execute($"""
                INSERT INTO daily_tasks (player, day, place, quality, condition, count, start)
                VALUES ({player}, {day}, {place}, {kind.Quality}, {kind.Condition}, {kind.Count}, {deeds.CountOf(player, counted[kind.Condition])})
                """);
        return Of(player, day);
    }

    /// <summary>What he had done on the last day on which he was here, and not collected, comes by letter.</summary>
    void SendRest(int player, int today)
    {
        var day = (int)database.Number($"SELECT max(day) FROM daily_tasks WHERE player = {player} AND day < {today}");
        var rest = Of(player, day).Where(task => task.State != Collected && ProgressOf(player, task) >= task.Count).ToArray();
        if (rest.Length == 0)
            return;
        mailbox.SendRest(player, "tasks of a day", day, [new() { Kind = GoodsKind.Coins, Count = rest.Sum(CoinsOf) }]);
        foreach (var task in rest)
            Close(player, task);
    }

    int CoinsOf(Own task) => plan.Coins[task.Quality - 1];

    /// <summary>He has its coins, or they are on their way.</summary>
    void Close(int player, Own task)
    {
        database.Execute($"UPDATE daily_tasks SET state = {Collected} WHERE player = {player} AND day = {task.Day} AND place = {task.Place}");
        happenings.Tell(new FinishedTask(player, task.Quality));
    }

    /// <summary>The hardest first, no two of the same, and none of yesterday's as long as there are others.</summary>
    List<Kind> Draw(int player, int day)
    {
        var level = accounts.Find(player)!.Level;
        var yesterday = Of(player, day - 1).Select(static task => task.Condition).ToHashSet();
        // Guests can't give anything, and a full list has no place for a new friend.
        ActionCondition?[] closed = [contacts.IsGuest(player) ? ActionCondition.AChatroomSendGift : null, friendships.IsFull(player) ? ActionCondition.AAddNFriend : null];
        var open = plan.Tasks.Where(kind => kind.Level <= level && counted.ContainsKey(kind.Condition) && !closed.Contains(kind.Condition)).ToList();
        var chance = new Random(player ^ (day << 8));
        var drawn = new List<Kind>();
        for (var quality = 1; quality <= plan.ADay.Count; quality++)
        {
            var inOrder = open.Where(kind => kind.Quality == quality).OrderBy(kind => yesterday.Contains(kind.Condition)).ThenBy(_ => chance.Next()).ToList();
            if (quality == 1)
                inOrder = [.. inOrder.Where(IsSure).Take(2), .. inOrder.Except(inOrder.Where(IsSure).Take(2))];
            drawn.AddRange(inOrder.Where(kind => drawn.TrueForAll(other => other.Condition != kind.Condition)).Take(plan.ADay[quality - 1]));
        }
        drawn.Reverse();
        return drawn;

        static bool IsSure(Kind kind) => sure.Contains(kind.Condition);
    }

    long ProgressOf(int player, Own task) => task.State != Running ? task.Count : Math.Min(task.Count, deeds.CountOf(player, counted[task.Condition]) - task.Start);

    /// <summary>Writes down what is done now, so that it stays done when the day ends. Says whether there was anything.</summary>
    bool FindDone(int player, IEnumerable<Own> tasks)
    {
        var done = tasks.Where(task => task.State == Running && ProgressOf(player, task) >= task.Count).ToArray();
        foreach (var task in done)
            database.Execute($"UPDATE daily_tasks SET state = {Done} WHERE player = {player} AND day = {task.Day} AND place = {task.Place}");
        return done.Length > 0;
    }

    /// <summary>What he does from now on counts.</summary>
    [Hears]
    void Begin(CameOnline came) => _ = Today(came.Player);

    [HallCommand(Command.DailyTask)]
    void Answer(Connection from, DailyTaskRequest request)
    {
        if (request.Op == Collect)
            GiveCoins(from, request.taskId);
        else
            from.Send(List(from.PlayerId, request.Op == Refresh ? Refresh : Query));
    }

    DailyTaskResponse List(int player, int op)
    {
        FindDone(player, Today(player));
        return new DailyTaskResponse
        {
            Idx = player,
            Op = op,
            fixRefreshFreeTime = clock.Today.Next.Start.ToUnixTimeSeconds(),
            Tasks = [.. Today(player).Select(task => new DailyTask
            {
                taskId = task.Id,
                conditionId = (int)task.Condition,
                Condition = task.Condition,
                Num = task.Count,
                compNum = (int)ProgressOf(player, task),
                Quality = task.Quality,
                State = task.State,
                rewardNums = CoinsOf(task),
                languageConfig = TextsOf(task),
            })],
        };
    }

    string TextsOf(Own task) => JsonSerializer.Serialize(Enumerable.Range(1, 4).Select(language => new
    {
        languageId = language,
        Content = plan.Words[(int)task.Condition].Line.In(language, task.Count),
        Title = plan.Words[(int)task.Condition].Title.In(language),
    }));

    /// <summary>Also for a task that was done yesterday, when the list was opened before the day began.</summary>
    void GiveCoins(Connection from, int id)
    {
        var (player, day) = (from.PlayerId, id / PlacesOfDay);
        var task = day >= clock.Today.DayNumber - 1 ? Of(player, day).FirstOrDefault(task => task.Id == id) : null;
        if (task?.State == Running && day == clock.Today.DayNumber && FindDone(player, [task]))
            task = task with { State = Done };
        var coins = Amount.Coins(task == null ? 0 : CoinsOf(task));
        if (task?.State != Done || !purse.Give(player, $"task {id}", Reason.Event, coins))
        {
            from.Send(List(player, Query));
            return;
        }
        Close(player, task);
        from.Send(new DailyTaskResponse { Idx = player, Op = Collect, taskId = id, Rewards = { new RewardDetail { Type = ItemType.Coin, Num = (int)coins.Count } } });
    }

    /// <summary>Whoever has done something sees it at once, wherever he is in the game. A game brings many deeds together.</summary>
    [Hears]
    void Look(DidDeed did)
    {
        if (counted.ContainsValue(did.Deed) && online.Has(did.Player) && toLookAt.Add(did.Player))
            clock.After(pause, () => TellDone(did.Player));
    }

    void TellDone(int player)
    {
        toLookAt.Remove(player);
        if (database.Transaction(() => FindDone(player, Of(player, clock.Today.DayNumber))))
            online.Send(player, List(player, Query));
    }
}
