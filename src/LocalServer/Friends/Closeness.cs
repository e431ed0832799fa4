using System.Text.Json;
using Common;
using GameHallV2;
using Vorna.LocalServer.Ludo;
using PlayerShowInfo = GameHall.PlayerShowInfo;

namespace Vorna.LocalServer;

/// <summary>A friendship of the player has reached a level.</summary>
sealed record GrewClose(int Player, int Level)
{
    /// <summary>What he has been honoured with for it.</summary>
    public List<int> Medals { get; } = [];
}

/// <summary>
/// How close two friends are. It is counted from what they do for each other, gifts, games and days with messages, and falls again when they are quiet.
/// </summary>
[Service]
public sealed class Closeness(Database database, ServerClock clock, Friendships friendships, OnlinePlayers online, Happenings happenings)
{
    const int Up = 1, Down = 2;
    const int QuietDays = 7, WarnedDays = 5;
    const double NearlyThere = 0.9;

    const int ForGame = 5, GamesADay = 5, ForTalk = 2, TalksInARow = 7, ForRow = 10, DiamondsPerPoint = 10, CoinsPerPoint = 1000, CoinsPerDiamond = CoinsPerPoint / DiamondsPerPoint, GiftsPerTask = 500;

    /// <summary>The points that each level begins with; the last number fills the highest.</summary>
    static readonly int[] levels = [0, 50, 200, 600, 2000, 5000, 10_000];

    static readonly int highest = levels.Length - 2;

    [Hears]
    void Forget(DeletedPlayer gone) => database.Execute($"DELETE FROM closeness WHERE friend = {gone.Player}");

    [SchemaStep(18, "closeness of friends")]
    static void CreateTables(Database database) => database.Execute($"""
        CREATE TABLE closeness (player INTEGER NOT NULL, friend INTEGER NOT NULL, points INTEGER NOT NULL, level INTEGER NOT NULL, last_day INTEGER NOT NULL,
            gifts INTEGER NOT NULL, games INTEGER NOT NULL, game_day INTEGER NOT NULL, talks INTEGER NOT NULL, talk_day INTEGER NOT NULL,
            PRIMARY KEY (player, friend)) WITHOUT ROWID;
        CREATE TABLE closeness_news (player INTEGER NOT NULL, friend INTEGER NOT NULL, type INTEGER NOT NULL, PRIMARY KEY (player, friend)) WITHOUT ROWID;
        """);

    [SchemaStep(34, "what small gifts are worth")]
    static void AddRest(Database database) => database.Execute($"ALTER TABLE closeness ADD COLUMN gift_rest INTEGER NOT NULL DEFAULT 0");

    [SchemaStep(55, "medals of friendships that grew while somebody was away")]
    static void AddMedals(Database database) => database.Execute($"ALTER TABLE closeness_news ADD COLUMN medals TEXT NOT NULL DEFAULT '[]'");

    [SchemaStep(61, "what quiet weeks took of a friendship")]
    static void AddLost(Database database) => database.Execute($"ALTER TABLE closeness ADD COLUMN lost INTEGER NOT NULL DEFAULT 0");

    /// <summary>There is one for both: the player is the one with the smaller number.</summary>
    /// <param name="GiftRest">Coins given since the last whole point.</param>
    /// <param name="Lost">The points that the last quiet week has taken on the last day.</param>
    sealed record Bond(int Player, int Friend, int Points, int Level, int LastDay, int Gifts, int Games, int GameDay, int Talks, int TalkDay, int GiftRest = 0, int Lost = 0)
    {
        public int Need => levels[Level + 1];

        /// <summary>When its last day has not begun, the machine's clock was ahead: they were not quiet.</summary>
        public Bond On(int today) => LastDay <= today ? this : this with { Points = Points + Lost, Level = Math.Max(Level, LevelAt(Points + Lost)), Lost = 0 };
    }

    static int LevelAt(int points) => Math.Min(highest, Array.FindLastIndex(levels, need => points >= need));

    int Today => clock.Today.DayNumber;

    Bond Find(int one, int other)
    {
        var (player, friend) = (Math.Min(one, other), Math.Max(one, other));
        return database.ReadOne(
            $"SELECT points, level, last_day, gifts, games, game_day, talks, talk_day, gift_rest, lost FROM closeness WHERE player = {player} AND friend = {friend}",
            row => new Bond(player, friend, row.GetInt32(0), row.GetInt32(1), row.GetInt32(2), row.GetInt32(3), row.GetInt32(4), row.GetInt32(5), row.GetInt32(6), row.GetInt32(7), row.GetInt32(8), row.GetInt32(9)))?.On(Today)
            ?? new Bond(player, friend, 0, 0, Today, 0, 0, 0, 0, 0);
    }

    public int PointsOf(int one, int other) => Find(one, other).Points;

    void Keep(Bond bond) => database.Execute($"""
        INSERT OR REPLACE INTO closeness VALUES ({bond.Player}, {bond.Friend}, {bond.Points}, {bond.Level}, {bond.LastDay},
            {bond.Gifts}, {bond.Games}, {bond.GameDay}, {bond.Talks}, {bond.TalkDay}, {bond.GiftRest}, {bond.Lost})
        """);

    /// <summary>New friends begin anew.</summary>
    [Hears]
    void Begin(BecameFriends friends) => Keep(new Bond(Math.Min(friends.Closer, friends.Other), Math.Max(friends.Closer, friends.Other), 0, 0, Today, 0, 0, 0, 0, 0));

    // What brings friends closer

    [Hears]
    void Count(GavePrivately gift) => CountGift(gift.Giver, gift.Receiver, gift.Gift, gift.Count);

    [Hears]
    void Count(GaveInRoom gift)
    {
        foreach (var receiver in gift.Receivers)
            CountGift(gift.Giver.Person.Id, receiver.Person.Id, gift.Gift, gift.Count);
    }

    [Hears]
    void Count(ThrewAtTable threw)
    {
        foreach (var receiver in threw.Receivers)
            CountGift(threw.Player, receiver, threw.Thing, 1);
    }

    void CountGift(int giver, int receiver, Good gift, int count)
    {
        if (!friendships.AreFriends(giver, receiver))
            return;
        var bond = Find(giver, receiver);
        var (points, rest) = Math.DivRem(bond.GiftRest + ((long)gift.Diamonds * CoinsPerDiamond + gift.Coins) * count, CoinsPerPoint);
        Add(bond with { Gifts = (int)Math.Min(int.MaxValue, bond.Gifts + points), GiftRest = (int)rest }, (int)Math.Min(levels[^1], points));
    }

    /// <summary>Each of two people tells of his game, but it was one. The server's own players tell of none, and have the highest numbers.</summary>
    [Hears]
    void Count(IAnyGameEnded game)
    {
        foreach (var other in game.Others.Where(other => game.Player < other && friendships.AreFriends(game.Player, other)))
        {
            var bond = Find(game.Player, other);
            var before = bond.GameDay == Today ? bond.Games : 0;
            Add(bond with { Games = Math.Min(GamesADay, before + 1), GameDay = Today }, before < GamesADay ? ForGame : 0);
        }
    }

    [Hears]
    void Count(WrotePrivately message)
    {
        if (!friendships.AreFriends(message.Sender, message.Receiver) || Find(message.Sender, message.Receiver) is var bond && bond.TalkDay == Today)
            return;
        var talks = bond.TalkDay == Today - 1 ? bond.Talks % TalksInARow + 1 : 1;
        Add(bond with { Talks = talks, TalkDay = Today }, talks == TalksInARow ? ForTalk + ForRow : ForTalk);
    }

    void Add(Bond bond, int points)
    {
        bond = bond with { Points = Math.Min(levels[^1], bond.Points + points), LastDay = Math.Max(bond.LastDay, Today), Lost = bond.LastDay < Today ? 0 : bond.Lost };
        var closer = bond with { Level = Math.Max(bond.Level, LevelAt(bond.Points)) };
        Keep(closer);
        if (closer.Level > bond.Level)
            Tell(closer, Up);
        TellState(closer);
    }

    /// <summary>Whether the level will soon be another one; 0 when it stays.</summary>
    int Outlook(Bond bond) => bond.Level > 0 && Today - bond.LastDay >= WarnedDays ? Down : IsNear(bond) ? Up : 0;

    static bool IsNear(Bond bond) => bond.Level < highest && bond.Points >= bond.Need * NearlyThere;

    // What they hear of it

    /// <summary>Whoever is away hears of it with his next list of friends.</summary>
    void Tell(Bond bond, int type)
    {
        foreach (var (player, friend) in ((int, int)[])[(bond.Player, bond.Friend), (bond.Friend, bond.Player)])
        {
            var news = new IntimacyUpLevelResponse { Idx = player };
            var change = Change(bond, friend, type);
            if (type == Up)
                change.displayMedalIds = MedalsFor(player, bond.Level);
            news.intimacyUpdateLevels.Add(change);
            if (!online.Send(player, news))
                database.Execute($"INSERT OR REPLACE INTO closeness_news VALUES ({player}, {friend}, {type}, {JsonSerializer.Serialize(change.displayMedalIds ?? [])})");
        }
    }

    int[] MedalsFor(int player, int level)
    {
        var close = new GrewClose(player, level);
        happenings.Tell(close);
        return [.. close.Medals];
    }

    /// <summary>How close they are now, and what is about to happen. Whoever was warned sees that he has made good for it.</summary>
    void TellState(Bond bond)
    {
        foreach (var (player, friend) in ((int, int)[])[(bond.Player, bond.Friend), (bond.Friend, bond.Player)])
        {
            online.Send(player, new IntimacyLevelPreviewResponse { Idx = player, intimacyUpdateLevels = [Change(bond, friend, Outlook(bond))] });
        }
    }

    static IntimacyUpdateLevel Change(Bond bond, int friend, int type) => new() { Type = type, friendId = friend, Level = bond.Level, Exp = bond.Points };

    public IEnumerable<IntimacyUpdateLevel> NewsFor(int player)
    {
        var news = database.Read($"SELECT friend, type, medals FROM closeness_news WHERE player = {player}", row => (Friend: row.GetInt32(0), Type: row.GetInt32(1), Medals: row.GetString(2)));
        return news.Select(change =>
        {
            var told = Change(Find(player, change.Friend), change.Friend, change.Type);
            told.displayMedalIds = JsonSerializer.Deserialize<int[]>(change.Medals);
            return told;
        });
    }

    public void ForgetNews(int player) => database.Execute($"DELETE FROM closeness_news WHERE player = {player}");

    /// <summary>A week without a game, a gift or a word takes a level. Who was away for longer loses no more than that, and has a week to make good for it.</summary>
    public void Settle(int player)
    {
        foreach (var friend in friendships.FriendsOf(player))
        {
            if (Find(player, friend) is not { Level: > 0 } bond || Today - bond.LastDay < QuietDays)
                continue;
            var left = (levels[bond.Level - 1] + levels[bond.Level]) / 2;
            bond = bond with { Level = bond.Level - 1, Points = left, LastDay = Today, Lost = bond.Points - left };
            Keep(bond);
            Tell(bond, Down);
            TellState(bond);
        }
    }

    /// <summary>Adds to somebody's card how close he is to the one who looks at it.</summary>
    public PlayerShowInfo Describe(PlayerShowInfo card, int viewer)
    {
        var bond = Find(card.Idx, viewer);
        (card.intimacyLevel, card.intimacyExp) = (bond.Level, bond.Points);
        card.intimacyLevelWarn = Outlook(bond);
        return card;
    }

    [HallMessage(MessageTypeV2.IntimacyInfoCmd)]
    void TellPair(Connection from, IntimacyInfoRequest request)
    {
        var bond = Find(from.PlayerId, request.friendId);
        from.Send(new IntimacyInfoResponse
        {
            Idx1 = from.PlayerId,
            Idx2 = request.friendId,
            intimacyLevel = bond.Level,
            intimacyExp = bond.Points,
            intimacyDecMinDay = QuietDays,
            Configs = [.. ClosenessPlan.Ways(DiamondsPerPoint, GiftsPerTask, ForGame, GamesADay, ForTalk, TalksInARow)],
            Tasks = [new() { Type = IntimacyTastEnum.SendGiftDiamond, Num = Math.Min(GiftsPerTask, bond.Gifts) },
                new() { Type = IntimacyTastEnum.SendGiftDiamondNoLimit, Num = bond.Gifts },
                new() { Type = IntimacyTastEnum.PlayTogether, Num = bond.GameDay == Today ? bond.Games : 0 },
                new() { Type = IntimacyTastEnum.ContinuousPrivateChatDays, Num = bond.TalkDay >= Today - 1 ? bond.Talks : 0 },],
        });
    }

    [HallMessage(MessageTypeV2.IntimacyLevelConfigCmd)]
    void TellLevels(Connection from, IntimacyLevelConfigRequest request) => from.Send(ClosenessPlan.Levels(levels));
}
