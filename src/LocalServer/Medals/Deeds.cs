using ChessGame;
using Vorna.LocalServer.Bingo;
using Vorna.LocalServer.Ludo;

namespace Vorna.LocalServer.Medals;

/// <summary>Somebody has done more of something.</summary>
public sealed record DidDeed(int Player, Deed Deed);

/// <summary>
/// Counts what players do. Some of it other features know already: that is asked of them, so it holds for old accounts too.
/// </summary>
[Service]
sealed class Deeds(Database database, Accounts accounts, Countries countries, Purse purse, Happenings happenings, ServerClock clock)
{
    static readonly Dictionary<RoomType, (Deed Games, Deed Wins)> byRule = new()
    {
        [RoomType.Normal] = (Deed.ClassicGames, Deed.ClassicWins),
        [RoomType.Master] = (Deed.SpanishGames, Deed.SpanishWins),
        [RoomType.Quick] = (Deed.QuickGames, Deed.QuickWins),
        [RoomType.Prop] = (Deed.MagicGames, Deed.MagicWins),
        [RoomType.Gank] = (Deed.GankGames, Deed.GankWins),
    };

    const int EveningEnds = 5, MorningEnds = 10, NightBegins = 23;

    [Hears]
    void Forget(DeletedPlayer gone) => database.Execute($"DELETE FROM deeds_once WHERE deed = 'Friends' AND what = {gone.Player}");

    [SchemaStep(10, "deeds")]
    static void CreateTable(Database database) => database.Execute($"""
        CREATE TABLE deeds (player INTEGER NOT NULL, deed TEXT NOT NULL, count INTEGER NOT NULL, PRIMARY KEY (player, deed)) WITHOUT ROWID;
        INSERT INTO deeds SELECT player, 'Friends', count(*) FROM friends GROUP BY player;
        INSERT INTO deeds SELECT player, 'LikesGiven', sum(count) FROM likes GROUP BY player;
        """);

    /// <summary>The friends that somebody has ever found, and on which day he was in which room.</summary>
    [SchemaStep(34, "deeds that count once")]
    static void CreateOnce(Database database) => database.Execute($"""
        CREATE TABLE deeds_once (player INTEGER NOT NULL, deed TEXT NOT NULL, what INTEGER NOT NULL, day INTEGER NOT NULL, PRIMARY KEY (player, deed, what)) WITHOUT ROWID;
        INSERT INTO deeds_once SELECT player, 'Friends', friend, 0 FROM friends;
        """);

    public long CountOf(int player, Deed deed) => deed switch
    {
        Deed.Games => accounts.Find(player)?.Games ?? 0,
        Deed.GamesOfAnyKind => CountOf(player, Deed.Games) + CountOf(player, Deed.BingoRounds),
        Deed.Wins => accounts.Find(player)?.Wins ?? 0,
        Deed.Level => accounts.Find(player)?.Level ?? 0,
        Deed.Frames => purse.ListOf(player, GoodsKind.Frames).Count,
        Deed.Looks => Enum.GetValues<GoodsKind>().Where(IsLook).Sum(kind => purse.ListOf(player, kind).Count),
        Deed.Likes => database.Number($"SELECT sum(count) FROM likes WHERE liked = {player}"),
        _ => database.Number($"SELECT count FROM deeds WHERE player = {player} AND deed = {NameOf(deed)}"),
    };

    static bool IsLook(GoodsKind kind) => kind < GoodsKind.Frames;

    /// <summary>What counts for a month begins anew with the next.</summary>
    string NameOf(Deed deed) => deed is Deed.WinsOfMonth or Deed.CapturesOfMonth or Deed.LikesOfMonth
        ? $"{deed} {clock.Today:yyyy-MM}"
        : deed.ToString();

    public void Count(int player, Deed deed, long more = 1)
    {
        if (more <= 0 || accounts.Find(player) == null)
            return;
        database.Execute($"INSERT INTO deeds VALUES ({player}, {NameOf(deed)}, {more}) ON CONFLICT (player, deed) DO UPDATE SET count = count + excluded.count");
        happenings.Tell(new DidDeed(player, deed));
    }

    /// <summary>The same friend, or the same room on the same day, is nothing more.</summary>
    /// <param name="day">0 for what counts once in a life.</param>
    void CountOnce(int player, Deed deed, long what, int day = 0)
    {
        if (accounts.Find(player) != null && database.Execute($"""
            INSERT INTO deeds_once VALUES ({player}, {NameOf(deed)}, {what}, {day})
            ON CONFLICT (player, deed, what) DO UPDATE SET day = excluded.day WHERE day <> excluded.day
            """) > 0)
            Count(player, deed);
    }

    /// <summary>What counts is the best that somebody has ever reached.</summary>
    public void Record(int player, Deed deed, long reached)
    {
        if (reached > CountOf(player, deed))
            Count(player, deed, reached - CountOf(player, deed));
    }

    [Hears]
    void Count(GameEnded game)
    {
        var player = game.Player;
        happenings.Tell(new DidDeed(player, Deed.Games));
        happenings.Tell(new DidDeed(player, Deed.Level));
        if (!game.HasLeft)
            Count(player, Deed.CleanGames);
        if (game.Place == 2)
            Count(player, Deed.SecondPlaces);
        var hour = Evenings.HourIn(countries.Find(accounts.Find(player)?.Country ?? 0)?.ShortName, clock.Now);
        if (hour is >= NightBegins or < EveningEnds)
            Count(player, Deed.NightGames);
        else if (hour < MorningEnds)
            Count(player, Deed.MorningGames);
        if (clock.Today.DayOfWeek is DayOfWeek.Saturday or DayOfWeek.Sunday)
            Count(player, Deed.WeekendGames);
        Count(player, Deed.Captures, game.Captures);
        Count(player, Deed.CapturesOfMonth, game.Captures);
        Count(player, Deed.CoinsWon, game.Prize);
        Count(player, Deed.Arrivals, game.Arrivals);
        Count(player, Deed.Sixes, game.Sixes);
        Count(player, Deed.Doubles, game.Doubles);
        Count(player, Deed.Rockets, game.Rockets);
        happenings.Tell(new DidDeed(player, Deed.GamesOfAnyKind));
        if (game.Table.IsForTeams)
            Count(player, Deed.TeamGames);
        if (byRule.TryGetValue(game.Table.Type, out var rule))
            Count(player, rule.Games);
        Record(player, Deed.BestPrize, game.Prize);
        CountVictory(game);
    }

    void CountVictory(GameEnded game)
    {
        var player = game.Player;
        if (!game.HasWon)
        {
            database.Execute($"DELETE FROM deeds WHERE player = {player} AND deed = {NameOf(Deed.Streak)}");
            return;
        }
        happenings.Tell(new DidDeed(player, Deed.Wins));
        Count(player, Deed.WinsOfMonth);
        if (byRule.TryGetValue(game.Table.Type, out var rule))
            Count(player, rule.Wins);
        if (game.Table.Players.Count == 2)
            Count(player, Deed.WinsOfTwo);
        Count(player, Deed.Streak);
        Record(player, Deed.BestStreak, CountOf(player, Deed.Streak));
        if (game.Place == 1 && game.Table.Players.Count == 4)
            Count(player, Deed.WinsOfFour);
        if (game.Table.IsForTeams)
            Count(player, Deed.TeamWins);
    }

    [Hears]
    void Count(BingoEnded round)
    {
        Count(round.Player, Deed.BingoRounds);
        happenings.Tell(new DidDeed(round.Player, Deed.GamesOfAnyKind));
        happenings.Tell(new DidDeed(round.Player, Deed.Level));
        Count(round.Player, Deed.Bingos, round.Places.Count);
        Count(round.Player, Deed.BingoWins, round.HasWon ? 1 : 0);
    }

    [Hears]
    void Count(OpenedChest opened) => Count(opened.Player, Deed.Chests);

    [Hears]
    void Count(ToldFriends told) => Count(told.Player, Deed.Shares);

    [Hears]
    void Count(ThrewAtTable threw) => Count(threw.Player, Deed.Throws, threw.Receivers.Count);

    [Hears]
    void Count(BecameFriends friends)
    {
        CountOnce(friends.Closer, Deed.Friends, friends.Other);
        CountOnce(friends.Other, Deed.Friends, friends.Closer);
    }

    [Hears]
    void Count(Liked like)
    {
        Count(like.By, Deed.LikesGiven);
        Count(like.By, Deed.LikesOfMonth);
        happenings.Tell(new DidDeed(like.Player, Deed.Likes));
    }

    [Hears]
    void Count(EnteredRoom entered) => CountOnce(entered.Guest.Person.Id, Deed.Rooms, entered.Guest.Room.Id, clock.Today.DayNumber);

    [Hears]
    void Count(SatDownInRoom sat) => CountOnce(sat.Guest.Person.Id, Deed.Seats, sat.Guest.Room.Id, clock.Today.DayNumber);

    [Hears]
    void Count(SpokeInRoom spoke) => Count(spoke.Guest.Person.Id, Deed.Lines);

    [Hears]
    void Count(GaveInRoom gave) => Count(gave.Giver.Person.Id, Deed.Gifts, gave.Count * gave.Receivers.Count);

    [Hears]
    void Count(GoodsChanged changed)
    {
        if (changed.Amounts.Any(static amount => amount.Kind == GoodsKind.Frames))
            happenings.Tell(new DidDeed(changed.Player, Deed.Frames));
        if (changed.Amounts.Any(static amount => IsLook(amount.Kind)))
            happenings.Tell(new DidDeed(changed.Player, Deed.Looks));
    }

    /// <summary>A day counts once, however often somebody comes.</summary>
    [Hears]
    void Count(Arrived came)
    {
        var today = $"Day {clock.Today}";
        if (database.Number($"SELECT count(*) FROM deeds WHERE player = {came.Player} AND deed = {today}") > 0)
            return;
        database.Execute($"DELETE FROM deeds WHERE player = {came.Player} AND deed LIKE 'Day %'");
        database.Execute($"INSERT INTO deeds VALUES ({came.Player}, {today}, 1)");
        Count(came.Player, Deed.Days);
    }
}
