using Web;
using Xclient;

namespace Vorna.LocalServer;

/// <summary>
/// The tasks of a club: everybody has his own, and there are some for all together. What is done brings club points at once; who has done a task collects
/// activity for it, and for the tasks of all also a prize. Whoever is in several clubs collects each prize once a day.
/// </summary>
sealed class ClubTasks(
    Rooms rooms, RoomBook book, ClubBook club, ClubCrowd crowd, ClubPlans plans, RoomDeeds deeds, Claims claims, Purse purse, Mailbox mailbox, Gifts gifts, GoodsCatalogue goods, SkinFiles files,
    Accounts accounts, ComputerPlayers computers, LateBookings late, ServerClock clock)
{
    /// <summary>Clients claim a member's own task by this stage.</summary>
    const int Whole = 1;

    /// <summary>So long after midnight what was done yesterday can still be collected: the window may have been open.</summary>
    public static readonly TimeSpan Grace = TimeSpan.FromMinutes(5);

    /// <summary>He has to know his room before he hears what his visit has brought.</summary>
    static readonly TimeSpan arrival = TimeSpan.FromSeconds(2);

    /// <summary>The balance stays as it is.</summary>
    const int Unchanged = -1;

    static int WeekOf(GameDay day) => day.DayNumber / Weeks.Days;

    static string KeyOf(int type, int stage, GameDay day) => $"club task {type}.{stage} {day}";

    bool Has(int player, int type, int stage, GameDay day) => claims.CountOf(player, KeyOf(type, stage, day)) > 0;

    /// <summary>The members of the house's own clubs do their part elsewhere.</summary>
    [Hears]
    void Earn(DidInRoom did)
    {
        if (book.RoleOf(did.Player, did.Room) == RoomRole.Visitor || computers.Find(did.Player) != null && computers.Find(did.Room.Owner) != null)
            return;
        // The whole room has heard of the card.
        if (did.Deed == RoomDeed.ClubCards)
            Give(did.Player, did.Room, did.Day, task: 0, (int)did.More, isKnown: true);
        foreach (var task in plans.Current.Member.Where(task => task.Deed == did.Deed))
        {
            var points = (task.Done(did.Sum) - task.Done(did.Before)) * task.Points;
            if (points <= 0)
                continue;
            Give(did.Player, did.Room, did.Day, task.Type, points);
            // Owners have no button for it.
            if (did.Player == did.Room.Owner && task.Done(did.Sum) == task.Most && !Has(did.Player, task.Type, Whole, did.Day))
            {
                claims.Add(did.Player, KeyOf(task.Type, Whole, did.Day));
                deeds.Add(did.Room, did.Player, RoomDeed.Activity, task.Activity, did.Day);
            }
        }
    }

    /// <summary>His list already shows what he did on this day as a visitor, so it brings its points when he first belongs to the club.</summary>
    [Hears]
    void Welcome(JoinedRoom joined)
    {
        if (computers.Find(joined.Player) != null || club.PointsOf(joined.Player, joined.Room) > 0)
            return;
        foreach (var task in plans.Current.Member)
            if (task.Done(deeds.Of(joined.Room, joined.Player, task.Deed, clock.Today)) * task.Points is > 0 and var points)
                Give(joined.Player, joined.Room, clock.Today, task.Type, points);
    }

    void Give(int player, Room room, GameDay day, int task, int points, bool isKnown = false)
    {
        club.Add(player, room, WeekOf(day), task, points);
        if (rooms.GuestOf(player) is not { } guest || guest.Room != room)
            return;
        var (before, level) = (guest.EarnedLevel, club.LevelOf(player, room));
        guest.EarnedLevel = level;
        if (guest.Connection == null)
            return;
        clock.After(arrival, () =>
        {
            if (!isKnown)
                guest.Hear(new MgTaskComplete { RoomId = room.Id, UserId = player, TaskType = task, MgContrib = points });
            if (level != before)
                guest.Hear(new NotifyUserPropertyChange { roomId = room.Id, userId = player, Property = NotifyUserPropertyChange.UserProperty.MemberLevel, Value = level });
        });
    }

    [PageFacts("memberClubRule.html")]
    object? Facts() => plans.Current.Member.FirstOrDefault(static task => task.Deed == RoomDeed.Diamonds) is { } giving ? new { most = giving.Unit * giving.Most } : null;

    [RoomApi(RoomApiProtocal.MgPersonalTask)]
    public RespRoomPersonalTask TellOwn(int player, ReqRoomPersonalTask request) =>
        new() { RoomId = request.RoomId, Progresses = rooms.Find(request.RoomId) is { } room ? [.. ProgressOf(player, room)] : [] };

    public IEnumerable<MGDailyTaskProgress> ProgressOf(int player, Room room) => plans.Current.Member.Select(task =>
    {
        var done = task.Done(deeds.Of(room, player, task.Deed, clock.Today));
        return new MGDailyTaskProgress
        {
            Type = task.Type,
            Complete = done,
            Limit = task.Most,
            Date = $"{clock.Today}",
            Score = task.Points,
            Award = new MGRoomTaskStage
            {
                StageId = Whole,
                Stage = Whole,
                Status = StatusOf(player, task.Type, Whole, done == task.Most),
                ActivityScore = task.Activity,
            },
        };
    });

    MGRoomTaskAwardStatus StatusOf(int player, int type, int stage, bool isDone) =>
        Has(player, type, stage, clock.Today) ? MGRoomTaskAwardStatus.Taken : isDone ? MGRoomTaskAwardStatus.Available : MGRoomTaskAwardStatus.Unavailable;

    long DoneIn(Room room, ClubPlan.RoomTask task, GameDay day) =>
        (task.OfPeople ? deeds.CountPeople(room, task.Deed, day) : deeds.Of(room, task.Deed, day) / task.Unit) + crowd.DoneIn(room, task, day);

    [RoomApi(RoomApiProtocal.mg_room_task)]
    public RespMgRoomTask TellAll(int player, ReqMgRoomTask request)
    {
        var answer = new RespMgRoomTask { RoomId = request.RoomId };
        if (rooms.Find(request.RoomId) is not { } room)
            return answer;
        var isMember = book.RoleOf(player, room) != RoomRole.Visitor;
        var language = accounts.LanguageOf(player);
        foreach (var task in plans.Current.Room)
        {
            var done = DoneIn(room, task, clock.Today);
            var told = new MGRoomTaskProgress { TaskType = task.Type, Complete = (int)Math.Min(done, task.Stages[^1]), Limit = task.Stages[^1], Date = $"{clock.Today}" };
            foreach (var (index, (goal, stage)) in task.Stages.Zip(plans.Current.Stages).Index())
                told.StageInfoes.Add(new MGRoomTaskStage
                {
                    StageId = index + 1,
                    Stage = goal,
                    Status = StatusOf(player, task.Type, index + 1, isMember && done >= goal),
                    Score = stage.Points,
                    ActivityScore = stage.Activity,
                    Award = DescribePrize(stage, language),
                });
            answer.Lists.Add(told);
        }
        return answer;
    }

    GoodsItem DescribePrize(ClubPlan.Stage stage, int language) => new()
    {
        ImgUrl = goods.Find(GoodsKind.Chests, stage.Chest) is { } chest ? files.PictureOf(chest) : "",
        Desc2 = string.Join('\n', stage.Gifts.Where(gift => gift.Kind != GoodsKind.Coins).Select(gift => $"{gift.Count} × {gifts.NameOf(gift).In(language)}")
            .Concat(stage.Gifts.Where(static gift => gift.Kind == GoodsKind.Coins).Select(gift => $"{gift.Count} × {coins.In(language)}"))),
    };

    static readonly Words coins = new() { ["en"] = "coins", ["ar"] = "عملة", ["es"] = "monedas", ["pt"] = "moedas" };

    /// <summary>The bag and the balance are told by themselves.</summary>
    [RoomApi(RoomApiProtocal.mg_room_task_award, For = RoomRole.Member)]
    public RespMgRoomTaskAward Collect(int player, ReqMgRoomTaskAward request, Room room) => new()
    {
        RoomId = request.RoomId,
        TaskType = request.TaskType,
        StageId = request.StageId,
        Diamond = Unchanged,
        Succ = Days(clock).Any(day => plans.Current.Member.FirstOrDefault(task => task.Type == request.TaskType) is { } own
            ? request.StageId == Whole && TryCollect(player, room, own, day)
            : plans.Current.Room.FirstOrDefault(task => task.Type == request.TaskType) is { } all && TryCollect(player, room, all, request.StageId, day)),
    };

    /// <summary>The days whose prizes can be collected now, the earlier one first.</summary>
    static IEnumerable<GameDay> Days(ServerClock clock) => clock.Now - clock.Today.Start < Grace ? [clock.Today.AddDays(-1), clock.Today] : [clock.Today];

    /// <summary>When he has collected the points of that day already, it counts on the new one.</summary>
    void AddActivity(int player, Room room, int activity, GameDay day) =>
        deeds.Add(room, player, RoomDeed.Activity, activity, claims.CountOf(player, RoomPoints.KeyOf(day)) > 0 ? clock.Today : day);

    bool TryCollect(int player, Room room, ClubPlan.MemberTask task, GameDay day)
    {
        if (Has(player, task.Type, Whole, day) || task.Done(deeds.Of(room, player, task.Deed, day)) < task.Most)
            return false;
        claims.Add(player, KeyOf(task.Type, Whole, day));
        AddActivity(player, room, task.Activity, day);
        return true;
    }

    bool TryCollect(int player, Room room, ClubPlan.RoomTask task, int number, GameDay day) =>
        Close(player, room, task, number, day) is { } prize && purse.Give(player, KeyOf(task.Type, number, day), Reason.ClubTask, prize.Select(static gift => gift.Amount));

    /// <summary>Returns what is to be given for it now; null when nothing is.</summary>
    IReadOnlyList<Gift>? Close(int player, Room room, ClubPlan.RoomTask task, int number, GameDay day)
    {
        if (number < 1 || number > Math.Min(task.Stages.Count, plans.Current.Stages.Count) || Has(player, task.Type, number, day) || DoneIn(room, task, day) < task.Stages[number - 1])
            return null;
        var stage = plans.Current.Stages[number - 1];
        claims.Add(player, KeyOf(task.Type, number, day));
        AddActivity(player, room, stage.Activity, day);
        Give(player, room, day, task: 0, stage.Points);
        return stage.Gifts;
    }

    // What nobody has collected

    /// <summary>Before anybody can leave a club, or close it.</summary>
    [Hears]
    void Begin(ServerBegins happening) => SendRest();

    /// <summary>
    /// Whoever was in his club on a day that is over gets the prizes by letter, and the activity by itself. A server that ran only in the first minutes of a day has left the one
    /// before it to the next, so the last two are looked at.
    /// </summary>
    void SendRest()
    {
        var open = Days(clock).First();
        clock.At(open.Next.Start + Grace, SendRest);
        late.Book(() =>
        {
            foreach (var visits in deeds.LastVisits(before: open, days: 2).Where(visit => computers.Find(visit.Player) == null).GroupBy(static visit => visit.Player))
                SendRest(visits.Key, visits.Select(visit => (rooms.Find(visit.Room), visit.Day)));
        });
    }

    void SendRest(int player, IEnumerable<(Room? Room, GameDay Day)> visits)
    {
        var prizes = new List<Gift>();
        foreach (var (room, day) in visits)
        {
            if (room == null || !book.Belonged(player, room, day))
                continue;
            foreach (var task in plans.Current.Member)
                TryCollect(player, room, task, day);
            foreach (var task in plans.Current.Room)
                prizes.AddRange(Enumerable.Range(1, task.Stages.Count).SelectMany(number => Close(player, room, task, number, day) ?? []));
        }
        if (prizes.Count > 0)
            mailbox.SendRest(player, "tasks of a club", clock.Today.DayNumber,
                [.. prizes.GroupBy(static gift => gift with { Count = 0 }, static (gift, same) => gift with { Count = same.Sum(static one => one.Count) })]);
    }
}
