using Web;

namespace Vorna.LocalServer;

/// <summary>Tells how a club stands: the card of a member, who has done most, the weeks in which the clubs of all rooms were compared, and the great gifts.</summary>
sealed class Clubs(
    Rooms rooms, RoomBook book, ClubBook club, ClubCrowd crowd, ClubTasks tasks, ClubPlans plans, RoomGivers givers, RoomMembers members, RoomGifts gifts, GoodsCatalogue goods,
    Accounts accounts, Weeks weeks, Database database, ServerClock clock)
{
    const int MostTold = 100, GiftsTold = 50, GiftsKeptDays = 60;

    /// <summary>In points, as gifts are ranked.</summary>
    const int Great = 2000;

    [RoomApi(RoomApiProtocal.RequestMemberGroupInfo)]
    public RespMemberGroupInfo Tell(int player, ReqMemberGroupInfo request)
    {
        if (rooms.Find(request.roomId) is not { } room)
            return new RespMemberGroupInfo();
        var role = book.RoleOf(player, room);
        var (points, place) = (club.PointsOf(player, room), givers.PlaceOf(room));
        var level = ClubBook.LevelFor(points);
        var answer = new RespMemberGroupInfo
        {
            Role = (int)role,
            User = new MGInfoUser
            {
                Score = points,
                Level = level,
                Difference = level == ClubBook.LastLevel ? 0 : ClubBook.PointsFor(level + 1) - points,
                globalRanking = place,
                memberRanking = PlaceOf(player, room, weeks.Now),
            },
        };
        if (role != RoomRole.Visitor)
            answer.User.levelNotices = [.. Enumerable.Range(club.ToldLevel(player, room) + 1, Math.Max(0, level - club.ToldLevel(player, room)))];
        answer.User.Progresses.AddRange(tasks.ProgressOf(player, room));
        if (role != RoomRole.Owner)
            return answer;
        answer.Owner = new MGInfoOwner
        {
            lastUpdate = clock.Seconds,
            thisWeekScore = club.PointsOf(room, weeks.Now),
            globalRanking = place,
            // One gift is enough to be among them.
            Difference = place == 0 ? 1 : 0,
            Scores = [.. plans.Current.Member.Select(task => new MGDailyTaskScore { Type = task.Type, Score = club.PointsBy(room, weeks.Now, task.Type) })],
        };
        return answer;
    }

    [RoomApi(RoomApiProtocal.NoticedLevelUp)]
    public RespMGNoticedLevelUp Note(int player, ReqMGNoticedLevelUp request)
    {
        if (rooms.Find(request.roomId) is { } room)
            club.Tell(player, room, request.noticedLevel);
        return new RespMGNoticedLevelUp();
    }

    // Who did most

    int PlaceOf(int player, Room room, int week) => club.PointsOf(player, room, week) is > 0 and var points
        ? 1 + (int)club.CountBefore(player, room, week) + crowd.CountBefore(room, week, points) : 0;

    List<MGMemberRankingItem> BestOf(Room room, int week) =>
    [
        .. club.BestOf(room, week, MostTold).Concat(crowd.MembersOf(room).Select(person => (person, crowd.PointsOf(room, person, week))))
            .Where(static place => place.Item2 > 0).OrderByDescending(static place => place.Item2).Take(MostTold)
            .Select((place, index) => LineOf(place.Item1, room, index + 1, place.Item2)).OfType<MGMemberRankingItem>(),
    ];

    /// <summary>In a club a member has the level that he has earned there.</summary>
    MGMemberRankingItem? LineOf(int player, Room room, int place, long points)
    {
        if (members.PersonOf(player) is not { } person)
            return null;
        var member = RoomMembers.ViewOf(person, book.RoleOf(player, room));
        member.Level = club.LevelOf(player, room);
        return new() { Ranking = place, Score = points, Member = member };
    }

    [RoomApi(RoomApiProtocal.RequestMemberRanking)]
    public RespMGMemberRanking Rank(int player, ReqMGMemberRanking request)
    {
        var answer = new RespMGMemberRanking { lastUpdate = clock.Seconds };
        if (rooms.Find(request.roomId) is not { } room)
            return answer;
        answer.Rankings.AddRange(BestOf(room, weeks.Now));
        if (book.RoleOf(player, room) != RoomRole.Visitor)
            answer.myRanking = LineOf(player, room, PlaceOf(player, room, weeks.Now), club.PointsOf(player, room, weeks.Now));
        return answer;
    }

    // Weeks

    [Hears]
    void Settle(WeekEnded ended)
    {
        foreach (var (room, place) in givers.PlacesIn(Weeks.FirstDayOf(ended.Week), Weeks.FirstDayOf(ended.Week + 1).AddDays(-1)))
            club.Keep(room, ended.Week, place);
        club.Forget(ended.Week);
    }

    [RoomApi(RoomApiProtocal.mg_room_events)]
    public RespRoomMGEvents TellWeeks(int player, ReqRoomMGEvents request)
    {
        var answer = new RespRoomMGEvents { RoomId = request.RoomId };
        if (rooms.Find(request.RoomId) is { } room)
            answer.Events.AddRange(club.WeeksOf(room).Select(static week => new RoomMGEvent
            {
                Id = week.Week,
                Rank = week.Place,
                BeginAt = Weeks.StartOf(week.Week).ToUnixTimeSeconds(),
                EndAt = Weeks.StartOf(week.Week + 1).ToUnixTimeSeconds() - 1,
            }));
        return answer;
    }

    [RoomApi(RoomApiProtocal.mg_room_event_detail)]
    public RespRoomMGEventDetail TellWeek(int player, ReqRoomMGEventDetail request) => new()
    {
        RoomId = request.RoomId,
        Id = request.Id,
        lastUpdate = clock.Seconds,
        Rankings = rooms.Find(request.RoomId) is { } room && club.PlaceOf(room, request.Id) > 0 ? [.. BestOf(room, request.Id)] : [],
    };

    // Great gifts

    [SchemaStep(50, "great gifts in rooms")]
    static void CreateTable(Database database) => database.Execute($"""
        CREATE TABLE great_gifts (room INTEGER NOT NULL, time INTEGER NOT NULL, player INTEGER NOT NULL, receiver INTEGER NOT NULL, gift INTEGER NOT NULL, count INTEGER NOT NULL);
        CREATE INDEX great_gifts_of_room ON great_gifts (room, time);
        """);

    [Hears]
    void Remember(GaveInRoom gave)
    {
        if (gave.Count * (gave.Gift.Diamonds * (long)Given.PointsOfDiamond + gave.Gift.Coins) < Great)
            return;
        foreach (var receiver in gave.Receivers)
            database.Execute($"INSERT INTO great_gifts VALUES ({gave.Giver.Room.Id}, {clock.Seconds}, {gave.Giver.Person.Id}, {gave.Seen(receiver).Person.Id}, {gave.Gift.Id}, {gave.Count})");
        gave.Giver.Tell(new Xclient.NotifyGiftMemorabilia());
        database.Execute($"DELETE FROM great_gifts WHERE room = {gave.Giver.Room.Id} AND time < {clock.Now.AddDays(-GiftsKeptDays).ToUnixTimeSeconds()}");
    }

    [RoomApi(RoomApiProtocal.events_big_gift)]
    public RespRoomEventsBigGift TellGifts(int player, ReqRoomEventsBigGift request)
    {
        var answer = new RespRoomEventsBigGift { RoomId = request.RoomId };
        var language = accounts.LanguageOf(player);
        foreach (var (time, giver, receiver, gift, count) in database.Read(
            $"SELECT time, player, receiver, gift, count FROM great_gifts WHERE room = {request.RoomId} ORDER BY time DESC LIMIT {GiftsTold}",
            static row => (row.GetInt64(0), row.GetInt32(1), row.GetInt32(2), row.GetInt32(3), row.GetInt32(4))))
            if (members.PersonOf(giver) is { } from && PersonOf(receiver) is { } to && goods.Find(GoodsKind.RoomGifts, gift) is { } good)
                answer.Lists.Add(new RoomEventBigGift
                {
                    SendUserInfo = RoomMembers.ViewOf(from, RoomRole.Visitor),
                    GetUserInfo = RoomMembers.ViewOf(to, RoomRole.Visitor),
                    GiftInfo = gifts.Describe(good, player, language),
                    SendTime = time,
                    SendNum = count,
                });
        return answer;

        // Some are known only by their colour at a watched table.
        Ludo.TablePlayer? PersonOf(int id) => id < 0 ? new(id, "", "", 0, false) : members.PersonOf(id);
    }
}
