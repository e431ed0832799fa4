using BingoGame;
using Common;

namespace Vorna.LocalServer.Bingo;

/// <summary>
/// One round of bingo. It knows neither sockets nor clocks: whoever plays it says what time it is, in milliseconds, and gets what is to be told to whom.
/// </summary>
public sealed class BingoRound
{
    /// <summary>A client's clock may be ahead by so much.</summary>
    const int Early = 1000;

    /// <summary>After the last number there is still some time to call bingo.</summary>
    const int LastCall = 10_000;

    /// <summary>Whoever leaves before he has marked so many numbers, or called a bingo, hasn't played.</summary>
    const int LeastMarks = 10;

    readonly BingoRules rules;
    readonly Random chance;
    readonly Action<int, object> tell;
    readonly int[] balls = [.. Enumerable.Range(1, BingoRules.Balls)];
    readonly Dictionary<int, int> turnOf = [];
    readonly List<int> winners = [];
    readonly PriorityQueue<(BingoGuest Guest, BingoCard Card), long> calls = new();

    /// <summary>What the house keeps of the stakes.</summary>
    long kept;

    /// <param name="stake">For each card.</param>
    /// <param name="start">When the first number is called; on a full second, as clients count in seconds.</param>
    public BingoRound(long room, BingoRules rules, int stake, IReadOnlyList<BingoGuest> guests, long start, Random chance, Action<int, object> tell)
    {
        (Room, Stake, Guests, Start, this.rules, this.chance, this.tell) = (room, stake, guests, start, rules, chance, tell);
        var paid = guests.Sum(guest => (long)guest.Cards.Count * stake);
        Prizes = rules.PrizesOf(paid);
        kept = paid - Prizes.Sum();
        chance.Shuffle(balls);
        foreach (var (turn, ball) in balls.Index())
            turnOf[ball] = turn;
        foreach (var guest in guests.Where(static guest => guest.IsComputer))
            foreach (var card in guest.Cards)
                calls.Enqueue((guest, card), BingoHabits.CallOf(card, TimeOf, chance));
    }

    public long Room { get; }

    public int Stake { get; }

    public long Start { get; private set; }

    public IReadOnlyList<BingoGuest> Guests { get; }

    /// <summary>It began at a table that somebody hosts. Its players go back there.</summary>
    public bool IsHosted { get; init; }

    /// <summary>What each place wins.</summary>
    public long[] Prizes { get; }

    public IReadOnlyList<int> Balls => balls;

    /// <summary>Who has called a bingo, in order; some more than once.</summary>
    public IReadOnlyList<int> Winners => winners;

    public int Left => Prizes.Length - winners.Count;

    public bool IsOver { get; private set; }

    /// <summary>When something happens by itself.</summary>
    public long Next => calls.TryPeek(out _, out var call) ? Math.Min(call, End) : End;

    long End => TimeOf(balls[^1]) + LastCall;

    /// <summary>The helpers that somebody still has of his own.</summary>
    public Func<int, IReadOnlyCollection<Prop>> HelpersOf { get; init; } = static _ => [];

    /// <summary>Takes one of them. False when there is none any more.</summary>
    public Func<int, Prop, bool> TakeHelper { get; init; } = static (_, _) => false;

    /// <summary>Takes diamonds and returns what is left; null when there are too few.</summary>
    public Func<int, int, long?> PayDiamonds { get; init; } = static (_, _) => null;

    /// <summary>What somebody learns counts so much for him, in per cent. His marks show it; what comes on top is booked apart from the round.</summary>
    public Func<int, int> ExperienceOf { get; init; } = static _ => 100;

    /// <summary>Pays a person who is done, before he is told.</summary>
    public Action<BingoEnded> Pay { get; init; } = static _ => { };

    /// <summary>When a number is called.</summary>
    long TimeOf(int ball) => Start + turnOf[ball] * rules.Every * 1000L;

    BingoGuest? Find(int player) => Guests.FirstOrDefault(guest => guest.Id == player && guest is { IsComputer: false, IsDone: false });

    public bool Has(int player) => Find(player) != null;

    /// <summary>Does what has fallen due.</summary>
    public void Play(long now)
    {
        while (!IsOver && calls.TryPeek(out var call, out var time) && time <= now)
        {
            calls.Dequeue();
            Win(call.Guest, call.Card);
        }
        if (now >= End)
            Finish();
    }

    /// <summary>All that is still to come comes so much later.</summary>
    public void Postpone(long span)
    {
        Start += span;
        var waiting = calls.UnorderedItems.ToArray();
        calls.Clear();
        foreach (var (call, time) in waiting)
            calls.Enqueue(call, time + span);
        foreach (var guest in Guests)
        {
            guest.Helper.propTime += guest.Helper.propTime > 0 ? span : 0;
            foreach (var card in guest.Cards)
                card.Penalty += card.Penalty > 0 ? span : 0;
        }
    }

    /// <summary>The whole round, as somebody sees it now.</summary>
    public QuickEnterRoomResponse? Show(int player, long now)
    {
        Play(now);
        if (Find(player) is not { } guest)
            return null;
        if (guest.Helper.clickNumAll == 0)
            guest.Helper = Charge(guest);
        return new QuickEnterRoomResponse
        {
            Roomid = Room,
            Status = GameStatus.GameIng,
            roomType = IsHosted ? RoomType.Vip : RoomType.Normal,
            leftBingo = Left,
            Winers = [.. winners],
            winMoneys = Prizes,
            isUseProp = guest.HasBought,
            Gamedata = new GameRoomData
            {
                propData = guest.Helper,
                startTime = Start,
                allBolls = balls,
                DiamondUseProp = new() { Prop = rules.Sold.Prop, propTime = rules.Sold.After, Count = rules.Sold.Diamonds },
                gameMaps = [.. guest.Cards.Select(static card => card.Map)],
            },
            Players = [.. Guests.Select(static other => other.Info)],
        };
    }

    public void Operate(int player, GameOperateRequest request, long now)
    {
        Play(now);
        if (Find(player) is not { } guest)
            return;
        var card = request.Place is { Index: >= 0 } place && place.Index < guest.Cards.Count ? guest.Cards[place.Index] : null;
        switch (request.Operate)
        {
            case GameOperate.PropDiamond:
                Buy(guest, now);
                break;
            case GameOperate.Click:
                Answer(guest, request.Operate);
                if (card?.Find(request.Place) is { Click: false } cell && TimeOf(cell.Num) <= now + Early)
                    Mark(guest, cell, now);
                break;
            case GameOperate.Bingo:
                Answer(guest, request.Operate);
                if (card != null)
                    Call(guest, card, now);
                break;
            case GameOperate.Useprop:
                Answer(guest, request.Operate);
                if (HasOpenCard(guest) && guest.Helper.Progress >= 1 && guest.Helper.propTime <= now)
                    Help(guest, now);
                break;
            default:
                Answer(guest, request.Operate, ErrorCode.ParamError);
                break;
        }
    }

    public void Leave(int player, long now)
    {
        Play(now);
        if (Find(player) is { } guest)
            Finish(guest, hasLeft: true);
        if (!Guests.Any(static other => other is { IsComputer: false, IsDone: false }))
            IsOver = true;
        else if (!CanBeWon)
            Finish();
    }

    void Answer(BingoGuest guest, GameOperate operate, ErrorCode code = ErrorCode.NoneErroe) => tell(guest.Id, new GameOperateResponse
    {
        Operate = operate,
        Result = code == ErrorCode.NoneErroe ? OperateResult.Success : OperateResult.Failed,
        errorCode = code,
        Roomid = Room,
    });

    // Marks

    void Mark(BingoGuest guest, Grid cell, long now, bool isProp = false)
    {
        var experience = rules.Experience * guest.Experienced;
        var message = new ClickResponse
        {
            Place = new() { Index = cell.Index, X = cell.X, Y = cell.Y },
            Exp = experience * ExperienceOf(guest.Id) / 100,
            isProp = isProp,
            roomId = Room,
            Rewards = cell.isStar ? [new Reward { Enum = RewardEnum.Coin, Num = Share(rules.Star) }] : [],
        };
        if (cell.Reward is { } reward)
            message.Rewards.Add(reward);
        message.Rewards.ForEach(guest.Find);
        guest.Experience += experience;
        guest.Marks++;
        (cell.Click, cell.Reward, cell.isStar) = (true, null, false);
        tell(guest.Id, message);
        if (!isProp && guest.Helper is { Progress: < 1 } helper && helper.propTime <= now)
        {
            (helper.propTime, helper.clickNum) = (0, helper.clickNum + 1);
            tell(guest.Id, new PropMessageResponse { propData = helper, roomId = Room });
        }
    }

    long Share(int perCent) => Math.Max(1, Stake * (long)perCent / 100);

    // Bingos

    void Call(BingoGuest guest, BingoCard card, long now)
    {
        var answer = new BingoResponse { Index = card.Map.Index, winIndex = card.Place, roomId = Room };
        if (card.Place == 0 && now >= card.Penalty && card.HasLine)
        {
            answer.winIndex = winners.Count + 1;
            tell(guest.Id, answer);
            Win(guest, card);
            return;
        }
        if (card.Place == 0 && now >= card.Penalty)
            card.Penalty = now + rules.Penalty * 1000L;
        if (card.Place == 0)
            answer.punishTime = (int)Math.Ceiling((card.Penalty - now) / 1000.0);
        tell(guest.Id, answer);
    }

    void Win(BingoGuest guest, BingoCard card)
    {
        winners.Add(guest.Id);
        card.Place = winners.Count;
        foreach (var other in Guests.Where(static other => other is { IsComputer: false, IsDone: false }))
        {
            tell(other.Id, new BingoAllMessageResponse { Winers = [.. winners], leftBingo = Left, roomId = Room, Players = [.. Guests.Select(static player => player.Info)] });
        }
        if (!CanBeWon)
            Finish();
    }

    /// <summary>There is a place left, and a card that can still win it: among friends there are hardly more cards than places, and some may have left.</summary>
    bool CanBeWon => Left > 0 && (calls.Count > 0 || Guests.Any(static guest => guest is { IsComputer: false, IsDone: false } && HasOpenCard(guest)));

    // Helpers

    /// <summary>Helpers serve only cards that have no bingo yet.</summary>
    static bool HasOpenCard(BingoGuest guest) => guest.Cards.Any(static card => card.Place == 0);

    /// <summary>The next helper begins to charge. Which one it will be is drawn now, so that its player sees it.</summary>
    PropData Charge(BingoGuest guest)
    {
        var own = HelpersOf(guest.Id);
        var choice = own.Where(static prop => prop != Prop.Reduce).ToArray();
        return new()
        {
            Prop = choice.Length > 0 && chance.Next(100) < rules.Own ? choice[chance.Next(choice.Length)] : DrawFree(guest),
            clickNumAll = own.Contains(Prop.Reduce) ? rules.ShortCharge : rules.Charge,
            cdTime = rules.Rest,
        };
    }

    /// <summary>
    /// More experience lasts until the end, so it comes once. Friends among themselves can let all numbers be called: what they find then comes out of what the house keeps,
    /// and later there is only more experience.
    /// </summary>
    Prop DrawFree(BingoGuest guest)
    {
        var free = rules.Free.Where(prop => (prop != Prop.ExpProp || guest.Experienced == 1) && (!IsHosted || WorthOf(prop, guest) <= kept)).DefaultIfEmpty(Prop.ExpProp).ToArray();
        var prop = free[chance.Next(free.Length)];
        kept -= WorthOf(prop, guest);
        return prop;
    }

    long WorthOf(Prop prop, BingoGuest guest) => rules.Cells * guest.Cards.Count * prop switch
    {
        Prop.CoinProp => Share(rules.Coins),
        Prop.BoxProp => rules.Box,
        _ => 0,
    };

    void Help(BingoGuest guest, long now)
    {
        var prop = guest.Helper.Prop;
        if (!rules.Free.Contains(prop) && !TakeHelper(guest.Id, prop))
            prop = rules.Free[0];
        if (guest.Helper.clickNumAll < rules.Charge)
            TakeHelper(guest.Id, Prop.Reduce);
        Drop(guest, prop, now);
        guest.Helper = Charge(guest);
        guest.Helper.propTime = now + rules.Rest * 1000L;
        tell(guest.Id, new PropMessageResponse { propData = guest.Helper, roomId = Room });
    }

    void Drop(BingoGuest guest, Prop prop, long now)
    {
        var message = new PropUseResponse { Prop = prop, roomId = Room };
        var cards = guest.Cards.Where(static card => card.Place == 0).ToArray();
        if (prop == Prop.ExpProp)
            guest.Experienced = 2;
        else if (MarksOf(prop) == 0)
            message.Grids.AddRange(cards.SelectMany(card => card.Pick(rules.Cells, chance, static cell => cell is { Reward: null, isStar: false })).Select(cell => Fill(cell, prop)));
        tell(guest.Id, message);
        foreach (var cell in cards.SelectMany(card => card.Pick(MarksOf(prop), chance)))
            Mark(guest, cell, now, isProp: true);
    }

    static int MarksOf(Prop prop) => prop is Prop.Fill1 or Prop.Fill2 or Prop.Fill3 ? prop - Prop.Fill1 + 1 : 0;

    Grid Fill(Grid cell, Prop prop)
    {
        cell.isStar = prop == Prop.Star;
        cell.Reward = prop switch
        {
            Prop.Star => null,
            Prop.DiamondProp => new Reward { Enum = RewardEnum.Diamond, Num = rules.Diamonds },
            Prop.BoxProp => new Reward { Enum = RewardEnum.Box, Num = rules.Box },
            _ => new Reward { Enum = RewardEnum.Coin, Num = Share(rules.Coins) },
        };
        return cell;
    }

    void Buy(BingoGuest guest, long now)
    {
        if (guest.HasBought || !HasOpenCard(guest) || now < Start + rules.Sold.After * 1000L)
            Answer(guest, GameOperate.PropDiamond, ErrorCode.BuyAlready);
        else if (PayDiamonds(guest.Id, rules.Sold.Diamonds) is not { } left)
            Answer(guest, GameOperate.PropDiamond, ErrorCode.NoDiamond);
        else
        {
            guest.HasBought = true;
            tell(guest.Id, new UpdataCoinResponse { Type = 1, Value = left });
            Answer(guest, GameOperate.PropDiamond);
            Drop(guest, rules.Sold.Prop, now);
        }
    }

    // The end

    void Finish()
    {
        IsOver = true;
        foreach (var guest in Guests.Where(static guest => guest is { IsComputer: false, IsDone: false }))
            Finish(guest, hasLeft: false);
    }

    void Finish(BingoGuest guest, bool hasLeft)
    {
        guest.IsDone = true;
        int[] places = [.. winners.Index().Where(winner => winner.Item == guest.Id).Select(static winner => winner.Index + 1)];
        var end = new BingoEnded(guest.Id, Room, Stake, guest.Cards.Count, places, places.Sum(place => Prizes[place - 1]) + guest.Coins, guest.Diamonds, guest.Experience)
        {
            HasPlayed = !hasLeft || places.Length > 0 || guest.Marks >= LeastMarks,
            HasLeft = hasLeft,
            // Where everybody can come, those of the house only fill the seats, and nobody looks for them afterwards.
            Others = [.. Guests.Where(other => other != guest && (IsHosted || !other.IsComputer)).Select(static other => other.Id)],
        };
        Pay(end);
        if (hasLeft)
            tell(guest.Id, new QuitRoomResponse { Roomid = Room, Idx = guest.Id });
        if (end.Balance is { } balance)
            tell(guest.Id, new UpdataCoinResponse { Type = 0, Value = balance });
        tell(guest.Id, new GameResultResponse
        {
            Idx = guest.Id,
            Wins = places,
            Roomid = Room,
            exitDelay = !hasLeft,
            coinBox = end.Savings,
            skinBox = end.Chest,
            gameTFPower = end.Energy,
            Rewards = [.. guest.Found],
            chatRoomProps = [.. end.Finds.Select(static find => new ChatRoomProp { propId = find.Id, propType = find.Type, Num = find.Count, propPicUrl = find.Picture })],
        });
    }
}
