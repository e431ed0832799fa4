using GameHall;
using Web;

namespace Vorna.LocalServer;

/// <summary>What everybody was ever given, in rooms and by friends, and who gave the most of it.</summary>
[Service]
sealed class GiftWalls(GoodsCatalogue goods, SkinFiles files, PlayerCards cards, Accounts accounts, GuestsAmongThemselves guests, Database database, ServerClock clock)
{
    /// <summary>What somebody got stays his when its giver is deleted, who holds no title any more.</summary>
    [Hears]
    void ForgetGiver(DeletedPlayer gone)
    {
        database.Execute($"DELETE FROM gift_titles WHERE giver = {gone.Player}");
        database.Execute($"""
            INSERT INTO gift_walls SELECT player, gift, 0, count FROM gift_walls WHERE giver = {gone.Player} ON CONFLICT DO UPDATE SET count = count + excluded.count
            """);
        database.Execute($"DELETE FROM gift_walls WHERE giver = {gone.Player}");
    }

    [SchemaStep(19, "gifts on walls")]
    static void CreateTable(Database database) => database.Execute($"""
        CREATE TABLE gift_walls (player INTEGER NOT NULL, gift INTEGER NOT NULL, giver INTEGER NOT NULL, count INTEGER NOT NULL,
            PRIMARY KEY (player, gift, giver)) WITHOUT ROWID
        """);

    /// <summary>Each month somebody else can have given the most.</summary>
    [SchemaStep(28, "titles of gifts")]
    static void CreateTitles(Database database) => database.Execute($"""
        CREATE TABLE gift_titles (player INTEGER NOT NULL, gift INTEGER NOT NULL, month INTEGER NOT NULL, giver INTEGER NOT NULL, count INTEGER NOT NULL,
            PRIMARY KEY (player, gift, month, giver)) WITHOUT ROWID
        """);

    [SchemaStep(36, "titles of those who have gone")]
    static void ForgetGone(Database database) => database.Execute($"DELETE FROM gift_titles WHERE giver IN (SELECT id FROM players WHERE name = '')");

    /// <summary>Each week somebody else can stand beside a gift.</summary>
    [SchemaStep(57, "givers of the week")]
    static void CreateWeeks(Database database) => database.Execute($"""
        CREATE TABLE gift_weeks (week INTEGER NOT NULL, gift INTEGER NOT NULL, player INTEGER NOT NULL, count INTEGER NOT NULL, PRIMARY KEY (week, gift, player)) WITHOUT ROWID
        """);

    /// <summary>The tags of gifts that have come lately, and of those that can't be bought.</summary>
    const int NewGift = 3, Prize = 8;

    const int LongestMonth = 31;

    int Month => clock.Today.MonthNumber;

    int Week => clock.Today.Week.DayNumber;

    [Hears]
    void Count(GaveInRoom happening)
    {
        foreach (var receiver in happening.Receivers)
            Add(receiver.Person.Id, happening.Giver.Person.Id, happening.Gift, happening.Count);
    }

    [Hears]
    void Count(GavePrivately gift) => Add(gift.Receiver, gift.Giver, gift.Gift, gift.Count);

    public void Add(int receiver, int giver, Good gift, int count)
    {
        database.Execute($"""
            INSERT INTO gift_walls VALUES ({receiver}, {gift.Id}, {giver}, {count}) ON CONFLICT DO UPDATE SET count = count + excluded.count
            """);
        database.Execute($"""
            INSERT INTO gift_titles VALUES ({receiver}, {gift.Id}, {Month}, {giver}, {count}) ON CONFLICT DO UPDATE SET count = count + excluded.count
            """);
        // The last week before this one stays: the machine's clock may be ahead, and it goes on when that is put right.
        database.Execute($"DELETE FROM gift_weeks WHERE week < (SELECT max(week) FROM gift_weeks WHERE week < {Week})");
        database.Execute($"INSERT INTO gift_weeks VALUES ({Week}, {gift.Id}, {giver}, {count}) ON CONFLICT DO UPDATE SET count = count + excluded.count");
    }

    /// <summary>Who has given most of a gift this week, to whomever.</summary>
    public PlayerShowInfo? GreatestGiverOf(Good gift) =>
        database.ReadOne($"SELECT player FROM gift_weeks WHERE week = {Week} AND gift = {gift.Id} ORDER BY count DESC, player LIMIT 1", static row => (int?)row.GetInt32(0)) is { } giver
            ? cards.Of(giver) : null;

    /// <summary>Who has given somebody the most of a gift this month, the first with the title.</summary>
    [RoomApi(RoomApiProtocal.RoomGiftTitleSponsorship)]
    public RespGiftRecvExhibition TellTitle(int player, ReqGiftRecvExhibition request)
    {
        const int Places = 10, MostShown = 50;
        var answer = new RespGiftRecvExhibition { propId = request.propId };
        if (request.propId is <= 0 or > int.MaxValue || goods.Find(GoodsKind.RoomGifts, (int)request.propId) is not { } gift)
            return answer;
        var first = clock.Today.Month;
        (answer.propName, answer.propIcon) = (gift.Name.In(accounts.LanguageOf(player)), files.PictureOf(gift));
        (answer.titleBeginAt, answer.titleEndAt) = ($"{first:dd/MM}", $"{first.AddMonths(1).AddDays(-1):dd/MM}");
        var givers = TitlesOf(request.userId)[gift.Id].OrderByDescending(static row => row.Count).ThenBy(static row => row.Giver).Take(MostShown);
        foreach (var (place, (_, giver, count)) in givers.Index())
            if (cards.Of(giver) is { } card)
                answer.Users.Add(new GiftExhibitionUser
                {
                    userId = giver,
                    Name = card.nikeName,
                    headPhoto = card.faceUrl,
                    headStyle = card.faceId,
                    colorfulNickname = card.useSkinProto?.colorfulNickname ?? 0,
                    sendNum = (int)count,
                    Rank = place < Places ? place + 1 : 0,
                });
        return answer;
    }

    ILookup<int, (int Gift, int Giver, long Count)> TitlesOf(long player) =>
        Gather(player, clock.Today.Month, database.Read($"SELECT gift, giver, count FROM gift_titles WHERE player = {player} AND month = {Month}", ReadRow));

    /// <summary>By gift. The server's own people have on their walls too what they give each other.</summary>
    /// <param name="since">Of that, since this day.</param>
    ILookup<int, (int Gift, int Giver, long Count)> Gather(long player, GameDay since, IEnumerable<(int Gift, int Giver, long Count)> noted) =>
        noted.Concat(guests.To(player, since).Select(static given => (given.Gift, given.Giver, Count: 1L)))
            .GroupBy(static row => (row.Gift, row.Giver), static row => row.Count).Select(static row => (row.Key.Gift, row.Key.Giver, Count: row.Sum())).ToLookup(static row => row.Gift);

    static (int Gift, int Giver, long Count) ReadRow(Microsoft.Data.Sqlite.SqliteDataReader row) => (row.GetInt32(0), row.GetInt32(1), row.GetInt64(2));

    /// <summary>First what he has, the dearest before the others, and then what is still missing.</summary>
    [RoomApi(RoomApiProtocal.RoomGiftExhibition)]
    public RespGiftExhibition Tell(int player, ReqGiftExhibition request)
    {
        var language = accounts.LanguageOf(player);
        var given = Gather(request.UserId, clock.Today.AddDays(-LongestMonth), database.Read($"SELECT gift, giver, count FROM gift_walls WHERE player = {request.UserId}", ReadRow));
        var titles = TitlesOf(request.UserId);
        return new RespGiftExhibition
        {
            UserId = request.UserId,
            GiftExhibitions = [.. goods.Of(GoodsKind.RoomGifts).OrderBy(gift => !given.Contains(gift.Id)).ThenByDescending(WorthOf).Select(gift =>
            {
                var most = titles[gift.Id].OrderByDescending(row => row.Count).ThenBy(row => row.Giver).FirstOrDefault();
                return new GiftExhibitionSnap
                {
                    PropId = gift.Id,
                    Num = given[gift.Id].Sum(row => row.Count),
                    Icon = files.PictureOf(gift),
                    PropName = gift.Name.In(language),
                    titleUserId = most.Giver,
                    titleUserHead = most.Giver == 0 ? "" : cards.Of(most.Giver)?.faceUrl ?? "",
                    Grade = GradeOf(gift),
                    Miss = !given.Contains(gift.Id),
                    tagResources = gift.Gift is { IsNew: true } ? [NewGift] : gift.Gift is { IsPrize: true } ? [Prize] : [],
                };
            })],
        };
    }

    /// <summary>In coins.</summary>
    static int WorthOf(Good gift) => gift.Coins > 0 ? gift.Coins : gift.Diamonds * 10;

    static GiftExhibitionCls GradeOf(Good gift) => WorthOf(gift) switch
    {
        >= 10_000 => GiftExhibitionCls.GoldGrade,
        >= 3_000 => GiftExhibitionCls.RoyalGrade,
        >= 500 => GiftExhibitionCls.SilverGrade,
        _ => GiftExhibitionCls.IronGrade,
    };
}
