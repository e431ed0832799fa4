using Xclient;
using static Vorna.LocalServer.GuestTalk;
using Code = Enums.Code;
using Pck = Enums.Pck;

namespace Vorna.LocalServer;

/// <summary>
/// One wheel of numbers turns for all rooms. A number is drawn when somebody first asks for it, and never before the bets are closed, so that nobody can know it. The bets
/// stand in the database: what was won is paid once, also when the server was started again meanwhile.
/// </summary>
sealed class GuessRounds(
    Rooms rooms, Database database, Purse purse, Accounts accounts, RoomMembers members, HouseRooms house, GameTalk talk, GameStakes stakes, Happenings happenings,
    LateBookings late, ServerClock clock)
{
    const int PageSize = 10, Shown = 20, Ranked = 50, Heads = 5, Told = 3;

    /// <summary>Whoever wins so much is told to all rooms; people who win less only to their own, and the server's own players to none.</summary>
    const int GreatWin = 300;

    const int Players = 6, MostBets = 2;

    /// <summary>Ranks count a week.</summary>
    const long RoundsOfWeek = 7 * 24 * 60 * 60 / GuessWheel.Cycle;

    readonly FairChance chance = new();
    readonly HashSet<RoomGuest> watching = [];
    readonly HashSet<long> planned = [];
    long lively = -1;

    [Begins]
    void GoOn()
    {
        foreach (var round in database.Read($"SELECT DISTINCT round FROM guess_bets WHERE won IS NULL", static row => row.GetInt64(0)).ToArray())
            Plan(round);
    }

    [SchemaStep(44, "guessed numbers")]
    static void CreateTables(Database database)
    {
        database.Execute($"CREATE TABLE guess_numbers (round INTEGER PRIMARY KEY, number INTEGER NOT NULL)");
        database.Execute($"CREATE TABLE guess_bets (round INTEGER NOT NULL, player INTEGER NOT NULL, area INTEGER NOT NULL, room INTEGER NOT NULL, stake INTEGER NOT NULL, won INTEGER, PRIMARY KEY (round, player, area)) WITHOUT ROWID");
    }

    long Now => GuessWheel.RoundAt(clock.Milliseconds);

    static GameDivision Describe(int number) => new() { Number = number, Color = GuessWheel.ColourOf(number) };

    static DateTimeOffset TimeOf(long round) => DateTimeOffset.FromUnixTimeMilliseconds(GuessWheel.BeginOf(round));

    /// <summary>Which round of its day it is.</summary>
    static int NumberOfDay(long round) => (int)((TimeOf(round) - GameDay.Of(TimeOf(round)).Start).TotalSeconds / GuessWheel.Cycle) + 1;

    int? Drawn(long round) => database.ReadOne($"SELECT number FROM guess_numbers WHERE round = {round}", static row => (int?)row.GetInt32(0));

    /// <summary>Only for rounds whose bets are closed.</summary>
    int NumberOf(long round)
    {
        if (Drawn(round) is { } known)
            return known;
        var number = chance.Next(GuessWheel.Numbers);
        database.Execute($"INSERT INTO guess_numbers VALUES ({round}, {number})");
        return number;
    }

    /// <summary>The last one whose wheel has stopped.</summary>
    long LastRound => GuessWheel.RoundAt(clock.Milliseconds - GuessWheel.StopsAfter * GuessWheel.Second);

    // Looking on

    [RoomCommand(Pck.RecreationGuessView)]
    GuessGameViewRes Tell(RoomGuest guest, GuessGameViewReq request)
    {
        watching.Add(guest);
        Enliven();
        var (round, (phase, left)) = (Now, GuessWheel.PhaseAt(clock.Milliseconds));
        var game = new GuessGameModel
        {
            bureauId = round,
            currentNo = NumberOfDay(round),
            Phase = new GamePhaseSnapshot { State = phase, Remain = left },
            lastResult = Describe(NumberOf(LastRound)),
            Chips = GuessWheel.Chips,
            Balance = BalanceOf(guest),
        };
        var bets = database.Read($"SELECT area, sum(stake), sum(CASE WHEN player = {guest.Person.Id} THEN stake ELSE 0 END) FROM guess_bets WHERE round = {round} GROUP BY area",
            static row => (Area: row.GetInt32(0), All: row.GetInt32(1), Own: row.GetInt32(2))).ToDictionary(static bet => bet.Area);
        game.Areas.AddRange(Enumerable.Range(1, GuessWheel.Areas).Select(area => new GameBetArea
        {
            areaId = area,
            rewardMultiple = GuessWheel.MultipleOf(area),
            totalBetDiamond = bets.GetValueOrDefault(area).All,
            userBetDiamond = bets.GetValueOrDefault(area).Own,
        }));
        game.Top5s.AddRange(Best().Take(Heads));
        return new() { Game = game };
    }

    long BalanceOf(RoomGuest guest) => purse.CountOf(guest.Person.Id, GoodsKind.Diamonds);

    [RoomCommand(Pck.RecreationGuessActive)]
    Code LookAway(RoomGuest guest, GuessGameActiveReq request)
    {
        watching.Remove(guest);
        return Code.Succ;
    }

    [Hears]
    void Forget(LostRoom happening) => watching.Remove(happening.Guest);

    // Bets

    [RoomCommand(Pck.RecreationGuessBet)]
    Answer<GuessGameBetRes> Bet(RoomGuest guest, GuessGameBetReq request)
    {
        if (request.areaId is < 1 or > GuessWheel.Areas || !GuessWheel.Chips.Contains(request.Diamond))
            return Code.ParamErrorFail;
        // Read once: a bet of the last moment must not fall into the next round.
        var now = clock.Milliseconds;
        // When the calendar was set back, a round comes again whose number is known, and whose bets are paid.
        if (request.bureauId != GuessWheel.RoundAt(now) || GuessWheel.PhaseAt(now).Phase != GuessGameState.Step1 || Drawn(request.bureauId) != null)
            return Code.ROOMBINGONotBetPhase;
        if (!stakes.TryTake(guest, request.Diamond, request.useGameTicket))
            return Code.TradeDiamondLess;
        Put(guest, request.areaId, request.Diamond);
        return new GuessGameBetRes { Balance = BalanceOf(guest), gameTickets = stakes.VouchersOf(guest) };
    }

    void Put(RoomGuest guest, int area, int stake)
    {
        var round = Now;
        database.Execute($"INSERT INTO guess_bets VALUES ({round}, {guest.Person.Id}, {area}, {guest.Room.Id}, {stake}, NULL) ON CONFLICT (round, player, area) DO UPDATE SET stake = stake + {stake}");
        var notice = new NotifyGameBet
        {
            bureauId = round,
            areaId = area,
            userId = guest.Person.Id,
            userBetDiamond = stake,
            totalBetDiamond = (int)database.Number($"SELECT sum(stake) FROM guess_bets WHERE round = {round} AND area = {area}"),
        };
        foreach (var other in watching)
            other.Hear(notice);
        Plan(round);
    }

    /// <summary>The prizes are there when the wheel has stopped: the purse must not tell it before. What was bet while the clock was ahead is drawn with the next one.</summary>
    void Plan(long round)
    {
        if (planned.Add(round))
            clock.At(TimeOf(Math.Min(round, Now)).AddSeconds(GuessWheel.StopsAfter), () => late.Book(() => Pay(round)));
    }

    void Pay(long round)
    {
        planned.Remove(round);
        var number = NumberOf(round);
        var winners = new List<GuessRewardUser>();
        foreach (var bets in BetsOf(round).Where(static bet => bet.Won == null).GroupBy(static bet => (bet.Player, bet.Room)))
        {
            var sum = bets.Sum(bet => GuessWheel.Wins(bet.Area, number) ? bet.Stake * GuessWheel.MultipleOf(bet.Area) : 0);
            var isPerson = accounts.Find(bets.Key.Player) != null;
            if (sum > 0 && isPerson)
                _ = purse.Give(bets.Key.Player, $"guessed number {round} in {bets.Key.Room}", Reason.RoomGame, Amount.Diamonds(sum));
            if (sum > 0)
                happenings.Tell(new WonInRoom(bets.Key.Player, Web.GamblingGameType.GuessNumber, sum));
            if (sum >= (isPerson ? 1 : GreatWin) && members.PersonOf(bets.Key.Player) is { } person)
                winners.Add(new GuessRewardUser { roomId = bets.Key.Room, userId = bets.Key.Player, Name = person.Name, Diamond = sum });
            if (rooms.GuestOf(bets.Key.Player) is { Person.IsComputer: true } guest && Random.Shared.Next(4) == 0)
                talk.Say(guest, "wheel", sum > 0 ? "wins" : "loses");
        }
        foreach (var area in Enumerable.Range(1, GuessWheel.Areas))
            database.Execute($"UPDATE guess_bets SET won = stake * {(GuessWheel.Wins(area, number) ? GuessWheel.MultipleOf(area) : 0)} WHERE round = {round} AND area = {area}");
        database.Execute($"DELETE FROM guess_bets WHERE round < {round - RoundsOfWeek}");
        database.Execute($"DELETE FROM guess_numbers WHERE round < {round - RoundsOfWeek}");
        var great = winners.FindAll(winner => winner.Diamond >= GreatWin && members.PersonOf((int)winner.userId) is { HidesBroadcasts: false });
        foreach (var room in rooms.All)
            Tell(room, [.. winners.Where(winner => great.Contains(winner) || winner.roomId == room.Id)]);
    }

    static void Tell(Room room, GuessRewardUser[] winners)
    {
        if (winners.Length == 0)
            return;
        var notice = new NotifyGuessGameReward { Users = [.. winners.OrderByDescending(winner => winner.roomId == room.Id).ThenByDescending(static winner => winner.Diamond).Take(Told)] };
        foreach (var guest in room.Everybody)
            guest.Hear(notice);
    }

    sealed record Placed(int Player, int Area, long Room, int Stake, int? Won);

    IEnumerable<Placed> BetsOf(long round) => database.Read($"SELECT player, area, room, stake, won FROM guess_bets WHERE round = {round}",
        static row => new Placed(row.GetInt32(0), row.GetInt32(1), row.GetInt64(2), row.GetInt32(3), row.IsDBNull(4) ? null : row.GetInt32(4))).ToArray();

    /// <summary>While somebody looks on, the server's own players in his room bet too: small sums, each on fields of his own.</summary>
    void Enliven()
    {
        var round = Now;
        if (lively == round || watching.Count == 0)
            return;
        lively = round;
        clock.At(TimeOf(round + 1), Enliven);
        var left = (TimeOf(round).AddSeconds(GuessWheel.BetTime) - clock.Now).TotalSeconds;
        if (left < 3)
            return;
        foreach (var guest in watching.Select(static guest => guest.Room).Distinct().SelectMany(static room => room.Guests.Where(static guest => guest.Person.IsComputer)).OrderBy(_ => Random.Shared.Next()).Take(Players).ToArray())
            for (var bets = Random.Shared.Next(MostBets + 1); bets > 0; bets--)
                clock.After(Seconds(1, left - 1), () => database.Transaction(() =>
                {
                    Put(guest, 1 + Random.Shared.Next(GuessWheel.Areas), Any(GuessWheel.Chips[..2]));
                    if (Random.Shared.Next(8) == 0)
                        talk.Say(guest, "wheel", "bets");
                }));
    }

    // What came

    [RoomCommand(Pck.RecreationGuessLotteryResult)]
    Answer<GuessGameLotteryResultRes> TellResult(RoomGuest guest, GuessGameLotteryResultReq request)
    {
        var round = request.bureauId;
        if (round > Now || round < Now - Shown)
            return (Code)UnknownRound;
        if (round == Now && GuessWheel.PhaseAt(clock.Milliseconds).Phase == GuessGameState.Step1)
            return (Code)StillOpen;
        var (number, bets) = (NumberOf(round), BetsOf(round));
        var answer = new GuessGameLotteryResultRes { bureauId = round, Result = Describe(number) };
        foreach (var area in Enumerable.Range(1, GuessWheel.Areas).Where(area => GuessWheel.Wins(area, number)))
        {
            var own = bets.Where(bet => bet.Area == area && bet.Player == guest.Person.Id).Sum(static bet => bet.Stake);
            answer.totalWinDiamond += own * GuessWheel.MultipleOf(area);
            answer.Details.Add(new RewardAreaDetail { areaId = area, isSelfWin = own > 0, isOtherWin = bets.Any(bet => bet.Area == area && bet.Player != guest.Person.Id) });
        }
        return answer;
    }

    const int UnknownRound = 1606, StillOpen = 1607;

    [RoomCommand(Pck.RecreationGuessLotteryHistory)]
    GuessGameLotteryHistoryRes TellLast(RoomGuest guest, GuessGameLotteryHistoryReq request)
    {
        var answer = new GuessGameLotteryHistoryRes();
        var last = LastRound;
        for (var ago = 0; ago < Shown; ago++)
            answer.Histories.Add(Describe(NumberOf(last - ago)));
        return answer;
    }

    [RoomCommand(Pck.RecreationGuessUserHistory)]
    GuessGameUserHistoryRes TellOwn(RoomGuest guest, GuessGameUserHistoryReq request)
    {
        var page = Math.Clamp(request.Page, 1, 10_000);
        var rounds = database.Read($"SELECT DISTINCT round FROM guess_bets WHERE player = {guest.Person.Id} AND won IS NOT NULL ORDER BY round DESC LIMIT {PageSize + 1} OFFSET {(page - 1) * PageSize}", static row => row.GetInt64(0)).ToArray();
        var answer = new GuessGameUserHistoryRes { Page = page, More = rounds.Length > PageSize };
        foreach (var round in rounds.Take(PageSize))
        {
            answer.Divisions.Add(new GuessGameHistoryDivision
            {
                bureauNo = NumberOfDay(round),
                bureauAt = TimeOf(round).ToUnixTimeSeconds(),
                Result = Describe(NumberOf(round)),
                Details = [.. BetsOf(round).Where(bet => bet.Player == guest.Person.Id).Select(static bet => new GuessGameUserBetAreaDetail { areaId = bet.Area, betDiamond = bet.Stake, winDiamond = bet.Won ?? 0 })],
            });
        }
        return answer;
    }

    /// <summary>The server's own players are at home in a room each, and win there also when nobody looks.</summary>
    IEnumerable<(int Player, long Room, long Won)> WinsOfWeek() => database.Read($"SELECT player, room, sum(won) FROM guess_bets WHERE won > 0 AND round > {Now - RoundsOfWeek} GROUP BY player, room",
            static row => (row.GetInt32(0), row.GetInt64(1), row.GetInt64(2)))
        .Concat(Enumerable.Range(0, Weeks.Days).SelectMany(ago => QuietWins.On(clock.Today.AddDays(-ago))).Where(static won => won.Game == Web.GamblingGameType.GuessNumber)
            .Select(won => (won.Player, HouseRooms.First + won.Player % Math.Max(1, house.Rooms.Count), won.Diamonds)));

    static IEnumerable<(long Id, long Won)> Ranking(IEnumerable<(long Id, long Won)> wins) =>
        wins.GroupBy(static win => win.Id, static win => win.Won).Select(static wins => (wins.Key, Won: wins.Sum())).OrderByDescending(static place => place.Won).ThenBy(static place => place.Key).Take(Ranked);

    IEnumerable<GameUserModel> Best() => Ranking(WinsOfWeek().Select(static win => ((long)win.Player, win.Won)))
        .Select(place => members.PersonOf((int)place.Id) is { } person ? new GameUserModel { userId = person.Id, Nickname = person.Name, headUrl = person.FaceUrl, winDiamond = place.Won } : null)
        .OfType<GameUserModel>();

    [RoomCommand(Pck.RecreationGuessUserRank)]
    GuessGameUserRankRes RankPlayers(RoomGuest guest, GuessGameUserRankReq request) => new() { lastAt = clock.Seconds, Ranks = [.. Best()] };

    [RoomCommand(Pck.RecreationGuessRoomRank)]
    GuessGameRoomRankRes RankRooms(RoomGuest guest, GuessGameRoomRankReq request)
    {
        var answer = new GuessGameRoomRankRes { lastAt = clock.Seconds };
        foreach (var (id, won) in Ranking(WinsOfWeek().Select(static win => (win.Room, win.Won))))
            if (rooms.Find(id) is { } room)
                answer.Ranks.Add(new GameRoomModel { roomId = id, roomName = room.Name, roomPic = house.AddressOf(room.Cover), winDiamond = won });
        return answer;
    }

    [RoomApi(RoomApiProtocal.guess_game_config)]
    static Web.RespRoomGuessGameConfig TellConfig(int player, Web.ReqRoomGuessGameConfig request) => new() { AndroidGameOn = Web.RespRoomGuessGameConfig.Status.On };

    [PageFacts("guessNumber.html")]
    static object Facts() => new
    {
        bet = GuessWheel.BetTime,
        zero = GuessWheel.MultipleOf(1),
        dozen = GuessWheel.MultipleOf(2),
        half = GuessWheel.MultipleOf(7),
        // Each field pays as if there were 36 numbers.
        back = 100 * (GuessWheel.Numbers - 1) / GuessWheel.Numbers,
    };
}
