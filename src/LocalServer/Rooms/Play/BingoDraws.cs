using System.Text.Json;
using Web;
using Xclient;
using Code = Enums.Code;
using Pck = Enums.Pck;
using State = Xclient.BingoLotteryModel.State;

namespace Vorna.LocalServer;

/// <summary>
/// The draw for which people buy two cards, one after the other by the clock. The balls are drawn when the buying is over. Bought cards stand in the database: their prizes are
/// paid once, also when the server was started again meanwhile.
/// </summary>
sealed class BingoDraws(Database database, Purse purse, GameStakes stakes, ComputerPlayers computers, Happenings happenings, LateBookings late, ServerClock clock)
{
    /// <summary>So many past draws each player can look at.</summary>
    const int Remembered = 30;

    readonly FairChance chance = new();
    readonly Dictionary<(long Round, int Player), BingoGameCard[]> chosen = [];
    readonly HashSet<RoomGuest> watching = [];
    readonly HashSet<long> planned = [];
    long told = -1;

    [Begins]
    void GoOn()
    {
        foreach (var round in database.Read($"SELECT DISTINCT round FROM bingo_draw_cards WHERE won IS NULL", static row => row.GetInt64(0)).ToArray())
            Plan(round);
    }

    [SchemaStep(45, "bingo draws")]
    static void CreateTables(Database database)
    {
        database.Execute($"CREATE TABLE bingo_draws (round INTEGER PRIMARY KEY, balls TEXT NOT NULL, lucky INTEGER NOT NULL)");
        database.Execute($"CREATE TABLE bingo_draw_cards (round INTEGER NOT NULL, player INTEGER NOT NULL, stake INTEGER NOT NULL, cards TEXT NOT NULL, won INTEGER, PRIMARY KEY (round, player)) WITHOUT ROWID");
    }

    sealed record Draw(int[] Balls, int Lucky);

    sealed record Bought(int Stake, int[][] Cards)
    {
        public IEnumerable<BingoLotteryRewardDetail> Won(Draw draw, int balls)
        {
            var drawn = draw.Balls.Take(balls).ToHashSet();
            return Cards.SelectMany(card => BingoDraw.Won(card, drawn, draw.Lucky, Stake));
        }
    }

    long Now => BingoDraw.RoundAt(clock.Milliseconds);

    static DateTimeOffset TimeOf(long round) => DateTimeOffset.FromUnixTimeMilliseconds(BingoDraw.BeginOf(round));

    State Phase => BingoDraw.PhaseAt(clock.Milliseconds).Phase;

    Draw? Drawn(long round) => database.ReadOne($"SELECT balls, lucky FROM bingo_draws WHERE round = {round}", static row => new Draw(JsonSerializer.Deserialize<int[]>(row.GetString(0))!, row.GetInt32(1)));

    /// <summary>Only when nobody can buy cards for it any more.</summary>
    Draw DrawOf(long round)
    {
        if (Drawn(round) is { } known)
            return known;
        var balls = BingoNumbers.Draw(chance)[..BingoDraw.Balls];
        // The lucky number is one of those that are called.
        var draw = new Draw(balls, balls[chance.Next(balls.Length)]);
        database.Execute($"INSERT INTO bingo_draws VALUES ({round}, {JsonSerializer.Serialize(draw.Balls)}, {draw.Lucky})");
        return draw;
    }

    Bought? Find(long round, int player) => database.Read($"SELECT stake, cards FROM bingo_draw_cards WHERE round = {round} AND player = {player}",
        static row => new Bought(row.GetInt32(0), JsonSerializer.Deserialize<int[][]>(row.GetString(1))!)).FirstOrDefault();

    /// <summary>Balls that have been called by now.</summary>
    int Called => Phase switch
    {
        State.Running => (int)Math.Min(BingoDraw.Balls, (clock.Milliseconds - BingoDraw.PhaseAt(clock.Milliseconds).Begin) / (BingoDraw.Pause * BingoDraw.Second) + 1),
        State.Result => BingoDraw.Balls,
        _ => 0,
    };

    // Cards

    BingoGameCard[] CardsOf(RoomGuest guest)
    {
        if (chosen.TryGetValue((Now, guest.Person.Id), out var known))
            return known;
        foreach (var old in chosen.Keys.Where(key => key.Round < Now).ToArray())
            chosen.Remove(old);
        // Those that he bought before the server was started again are still his.
        var bought = Find(Now, guest.Person.Id);
        return chosen[(Now, guest.Person.Id)] =
            [.. Enumerable.Range(0, 2).Select(sn => bought == null ? new BingoGameCard { Sn = sn, randCnt = BingoDraw.RandomCards } : BingoGameCard.Of(sn, bought.Cards[sn]))];
    }

    /// <summary>A card of his that he can still change, or why there is none. When the calendar was set back, a round comes again whose balls are known.</summary>
    (BingoGameCard? Card, Code Refusal) Changeable(RoomGuest guest, long round, int sn) =>
        round != Now || Phase != State.Settings || Drawn(round) != null ? (null, Code.ROOMBINGONotBetPhase) : sn is not (0 or 1) ? (null, Code.ParamErrorFail)
        : Find(round, guest.Person.Id) != null ? (null, Code.ROOMBINGOBetAlready) : (CardsOf(guest)[sn], Code.Succ);

    [RoomCommand(Pck.RECREATIONBINGOCardSubmit)]
    Answer<BingoLotteryCardSettingsRes> Fill(RoomGuest guest, BingoLotteryCardSettingsReq request)
    {
        if (request.Card?.Numbers is not { } numbers || !BingoGameCard.IsAllowed(numbers))
            return Code.ParamErrorFail;
        var (card, refusal) = Changeable(guest, request.bingoId, request.Card.Sn);
        if (card == null)
            return refusal;
        card.SetNumbers(numbers);
        return new BingoLotteryCardSettingsRes { bingoId = request.bingoId, Card = card };
    }

    [RoomCommand(Pck.RECREATIONBINGORandomCard)]
    Answer<BingoLotteryRandomCardRes> TakeRandom(RoomGuest guest, BingoLotteryRandomCardReq request)
    {
        var (card, refusal) = Changeable(guest, request.bingoId, request.Sn);
        if (card == null)
            return refusal;
        if (card.randCnt == 0)
            return Code.ROOMBINGORandomCardCount;
        card.randCnt--;
        card.SetNumbers(BingoNumbers.Fill(chance));
        return new BingoLotteryRandomCardRes { bingoId = request.bingoId, Card = card };
    }

    [RoomCommand(Pck.RECREATIONBINGOBuy)]
    Answer<BingoLotteryBuyCardRes> Buy(RoomGuest guest, BingoLotteryBuyCardReq request)
    {
        if (!BingoDraw.Chips.Contains(request.betDiamond))
            return Code.ParamErrorFail;
        if (Changeable(guest, request.bingoId, 0).Refusal is not Code.Succ and var refusal)
            return refusal;
        if (!stakes.TryTake(guest, request.betDiamond, withVouchers: true))
            return Code.TradeDiamondLess;
        var cards = CardsOf(guest);
        foreach (var card in cards)
            card.SetNumbers(BingoNumbers.Fill(chance, card.Numbers));
        database.Execute($"INSERT INTO bingo_draw_cards VALUES ({Now}, {guest.Person.Id}, {request.betDiamond}, {JsonSerializer.Serialize(cards.Select(static card => card.Numbers))}, NULL)");
        Plan(Now);
        return new BingoLotteryBuyCardRes { bingoId = Now, betDiamond = request.betDiamond, Balance = BalanceOf(guest), Cards = [.. cards] };
    }

    int BalanceOf(RoomGuest guest) => (int)Math.Min(int.MaxValue, purse.CountOf(guest.Person.Id, GoodsKind.Diamonds));

    /// <summary>The page of the result still shows what he had before. What was bought while the clock was ahead is drawn with the next one.</summary>
    void Plan(long round)
    {
        if (planned.Add(round))
            clock.At(TimeOf(Math.Min(round, Now) + 1), () => late.Book(() => Pay(round)));
    }

    void Pay(long round)
    {
        planned.Remove(round);
        var draw = DrawOf(round);
        foreach (var player in database.Read($"SELECT player FROM bingo_draw_cards WHERE round = {round} AND won IS NULL", static row => row.GetInt32(0)).ToArray())
        {
            var won = Find(round, player)!.Won(draw, BingoDraw.Balls).Sum(static detail => detail.rewardDiamond);
            database.Execute($"UPDATE bingo_draw_cards SET won = {won} WHERE round = {round} AND player = {player}");
            if (won > 0)
            {
                _ = purse.Give(player, $"bingo draw {round}", Reason.RoomGame, Amount.Diamonds(won));
                happenings.Tell(new WonInRoom(player, GamblingGameType.BingoLottery, won));
            }
            database.Execute($"DELETE FROM bingo_draw_cards WHERE player = {player} AND round IN (SELECT round FROM bingo_draw_cards WHERE player = {player} ORDER BY round DESC LIMIT -1 OFFSET {Remembered})");
        }
        database.Execute($"DELETE FROM bingo_draws WHERE round < {round} AND round NOT IN (SELECT round FROM bingo_draw_cards)");
    }

    // What somebody sees who looks now

    [RoomCommand(Pck.RECREATIONBINGOView)]
    BingoLotteryViewRes Tell(RoomGuest guest, BingoLotteryViewReq request)
    {
        watching.Add(guest);
        Follow();
        var (round, (phase, begin, left)) = (Now, BingoDraw.PhaseAt(clock.Milliseconds));
        var (own, person) = (Find(round, guest.Person.Id), guest.Person.Id);
        var user = new BingoLotteryUser { betDiamond = own?.Stake ?? 0, Balance = BalanceOf(guest) };
        var model = new BingoLotteryModel { Stage = phase, bingoId = round, beginAt = begin / BingoDraw.Second, Remain = left, User = user };
        model.Chips.AddRange(BingoDraw.Chips.Select(static chip => new BingoLotteryChip { Diamond = chip, Multi = chip / BingoDraw.Chips[0] }));
        if (phase is State.Running or State.Result)
        {
            var draw = DrawOf(round);
            model.Cells.AddRange(BingoNumbers.Cells(draw.Balls));
            model.doubleNumber = draw.Lucky;
            // Whoever has bought nothing looks on with one of the house's players, wherever that one is.
            if (own == null)
            {
                person = (guest.Room.Guests.FirstOrDefault(static other => other.Person.IsComputer)?.Person ?? computers.All()[0]).Id;
                own = new Bought(BingoDraw.Chips[0], [.. Enumerable.Range(0, 2).Select(sn => BingoNumbers.Fill(new Random(HashCode.Combine(round, person, sn))))]);
            }
            user.Cards.AddRange(own.Cards.Select(static (numbers, sn) => BingoGameCard.Of(sn, numbers)));
            user.Details.AddRange(own.Won(draw, Called));
            user.totalReward = user.Details.Sum(static detail => detail.rewardDiamond);
            user.betDiamond = own.Stake;
        }
        else
        {
            user.Cards.AddRange(CardsOf(guest));
        }
        user.Target = person;
        return new() { M = model };
    }

    /// <summary>Tells those who look when the first ball comes.</summary>
    void Follow()
    {
        var round = Now;
        if (told == round || watching.Count == 0)
            return;
        told = round;
        var first = TimeOf(round).AddSeconds(BingoDraw.BallsFrom);
        if (first > clock.Now)
            clock.At(first, () =>
            {
                foreach (var guest in watching)
                    guest.Hear(new NotifyBingoLotteryStart { bingoId = round });
            });
        clock.At(TimeOf(round + 1), Follow);
    }

    [RoomCommand(Pck.RECREATIONBINGORewardSubmit)]
    Answer<BingoLotteryRewardRes> TellWon(RoomGuest guest, BingoLotteryRewardReq request)
    {
        if (request.bingoId != Now || Phase is not (State.Running or State.Result))
            return Code.ROOMBINGONotRunningPhase;
        return new BingoLotteryRewardRes { bingoId = Now, Target = request.Target, Details = [.. Find(Now, guest.Person.Id)?.Won(DrawOf(Now), Called) ?? []] };
    }

    [RoomCommand(Pck.RECREATIONBINGOLotteryResult)]
    Answer<BingoLotteryResultRes> TellResult(RoomGuest guest, BingoLotteryResultReq request)
    {
        if (request.bingoId != Now || Called < BingoDraw.Balls)
            return Code.ROOMBINGONoResult;
        var answer = new BingoLotteryResultRes { bingoId = Now, Target = request.Target, Details = [.. Find(Now, guest.Person.Id)?.Won(DrawOf(Now), BingoDraw.Balls) ?? []] };
        answer.totalReward = answer.Details.Sum(static detail => detail.rewardDiamond);
        return answer;
    }

    [RoomCommand(Pck.RECREATIONBINGOLotteryExit)]
    Code LookAway(RoomGuest guest, BingoLotteryExitReq request)
    {
        watching.Remove(guest);
        return Code.Succ;
    }

    [Hears]
    void Forget(LostRoom happening) => watching.Remove(happening.Guest);

    // At the door, and what has been

    [RoomApi(RoomApiProtocal.bingo_lottery_config)]
    static RespBingoLotteryConfig TellConfig(int player, ReqBingoLotteryConfig request) => new() { AndroidGameOn = RespBingoLotteryConfig.Status.On, BetOn = RespBingoLotteryConfig.Status.On };

    [RoomApi(RoomApiProtocal.bingo_lottery_history)]
    RespBingoLotteryHistory TellHistory(int player, ReqBingoLotteryHistory request) => new()
    {
        RoomId = request.RoomId,
        Lists = [.. database.Read($"SELECT round, stake, won FROM bingo_draw_cards WHERE player = {player} AND won IS NOT NULL ORDER BY round DESC", static row => new BingoLotteryData
        {
            GameId = row.GetInt64(0),
            Timestamp = BingoDraw.BeginOf(row.GetInt64(0)) / BingoDraw.Second,
            Bet = row.GetInt32(1),
            TimesShow = row.GetInt32(1) / BingoDraw.Chips[0],
            Win = row.GetInt32(2),
        })],
    };

    [RoomApi(RoomApiProtocal.RoomBingoLotteryDetail)]
    RespBingoLotteryDetail? TellGame(int player, ReqBingoLotteryDetail request)
    {
        if (request.GameId >= Now || Find(request.GameId, player) is not { } own)
            return null;
        var draw = DrawOf(request.GameId);
        return new RespBingoLotteryDetail
        {
            RoomId = request.RoomId,
            GameId = request.GameId,
            Numbers = JsonSerializer.Serialize(new { DoubleNumber = draw.Lucky, Balls = draw.Balls.Select(static ball => new { number = ball }) }),
            Cards = JsonSerializer.Serialize(own.Cards.Select(static (numbers, sn) => new { Sn = sn, Columns = numbers.Chunk(BingoGameCard.Side).Select(static column => new { Cells = column.Select(static number => new { Number = number }) }) })),
            Win = JsonSerializer.Serialize(own.Won(draw, BingoDraw.Balls).Select(static detail => new { Shape = new { Rt = (int)detail.Shape.Rt, detail.Shape.Sn }, detail.rewardDiamond })),
        };
    }

    [PageFacts("roomBingoRule.html")]
    static object Facts() => new { bet = BingoDraw.BuyTime, balls = BingoDraw.Balls, line = 1, diagonal = 1.5, star = 2, back = Back };

    /// <summary>Of a hundred diamonds so many come back, as a long run of draws shows.</summary>
    public const int Back = 99;
}
