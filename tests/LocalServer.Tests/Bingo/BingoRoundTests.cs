using BingoGame;
using Vorna.LocalServer.Bingo;

namespace Vorna.LocalServer.Tests.Bingo;

public sealed class BingoRoundTests
{
    const int Ana = 7, Stake = 100;

    readonly BingoRules rules = DataFile.Read<BingoRules>(new ServerOptions(), "Bingo/bingo.json")!;
    readonly List<object> told = [];
    readonly List<BingoEnded> paid = [];
    long now;

    BingoRound Begin(int seed, int cards = 2, Prop[]? own = null)
    {
        var chance = new Random(seed);
        var helpers = own?.ToList() ?? [];
        BingoGuest[] guests =
        [
            new(new PlayerInfo { Idx = Ana }, cards, isComputer: false, chance),
            .. Enumerable.Range(100, rules.Players - 1).Select(id => new BingoGuest(new PlayerInfo { Idx = id }, rules.ComputerCards, isComputer: true, chance)),
        ];
        now = 0;
        told.Clear();
        return new BingoRound(1, rules, Stake, guests, 5000, chance, (_, message) => told.Add(message))
        {
            HelpersOf = _ => helpers,
            TakeHelper = (_, prop) => helpers.Remove(prop),
            PayDiamonds = (_, price) => 100 - price,
            Pay = paid.Add,
        };
    }

    static GameOperateRequest Wish(GameOperate operate, int card = 0, Grid? cell = null) =>
        new() { Operate = operate, Place = new() { Index = card, X = cell?.X ?? 0, Y = cell?.Y ?? 0 } };

    /// <summary>Calls all numbers up to one and marks them.</summary>
    void MarkUntil(BingoRound round, Func<bool> isEnough)
    {
        var guest = round.Guests[0];
        for (var turn = 0; !isEnough() && turn < round.Balls.Count; turn++)
        {
            now = round.Start + turn * 5000L;
            foreach (var cell in guest.Cards.SelectMany(static card => card.Cells).Where(cell => cell.Num == round.Balls[turn]).ToArray())
                round.Operate(Ana, Wish(GameOperate.Click, cell.Index, cell), now);
        }
    }

    T Last<T>() => told.OfType<T>().Last();

    [Fact]
    public void Whoever_plays_as_well_as_the_others_wins_as_often_and_the_house_keeps_its_part()
    {
        const int rounds = 600;
        var (places, firsts, length) = (0, 0L, 0L);
        for (var seed = 0; seed < rounds; seed++)
        {
            var round = Begin(seed);
            var cards = round.Guests[0].Cards;
            round.Show(Ana, now);
            // He marks two seconds after each call and calls bingo two seconds later.
            for (var turn = 0; !round.IsOver; turn++)
            {
                now = round.Start + turn * 5000L + 2000;
                if (turn < round.Balls.Count)
                    foreach (var cell in cards.SelectMany(static card => card.Cells).Where(cell => cell.Num == round.Balls[turn]).ToArray())
                        round.Operate(Ana, Wish(GameOperate.Click, cell.Index, cell), now);
                round.Operate(Ana, Wish(GameOperate.Useprop), now);
                foreach (var card in cards.Where(static card => card is { Place: 0, HasLine: true }))
                    round.Operate(Ana, Wish(GameOperate.Bingo, card.Map.Index), now + 2000);
                round.Play(now + 2999);
            }
            Assert.Equal(5, round.Winners.Count);
            places += paid[^1].Places.Count;
            firsts += round.Winners[0] == Ana ? 1 : 0;
            length += now - round.Start;
        }
        // Two of twenty cards are his, and five of them win.
        Assert.InRange(places / (double)rounds, 0.42, 0.68);
        Assert.InRange(firsts / (double)rounds, 0.07, 0.16);
        Assert.InRange(length / rounds, 120_000, 200_000);
        Assert.Equal([630, 450, 360, 216, 144], Begin(1).Prizes);
        Assert.InRange(paid.Average(static end => end.Prize), 150, 230);
    }

    [Fact]
    public void Calling_too_soon_costs_ten_seconds_and_asking_again_does_not_make_them_longer()
    {
        var round = Begin(3);
        now = round.Start;
        round.Operate(Ana, Wish(GameOperate.Bingo), now);
        Assert.Equal((0, 10), (Last<BingoResponse>().winIndex, Last<BingoResponse>().punishTime));
        round.Operate(Ana, Wish(GameOperate.Bingo), now + 4500);
        Assert.Equal(6, Last<BingoResponse>().punishTime);
        round.Operate(Ana, Wish(GameOperate.Bingo), now + 10_000);
        Assert.Equal(10, Last<BingoResponse>().punishTime);
    }

    [Fact]
    public void Only_called_numbers_count_and_a_full_line_wins_the_next_place_once()
    {
        var round = Begin(4);
        now = round.Start;
        foreach (var cell in round.Guests[0].Cards[0].Cells.Where(cell => cell.Num != round.Balls[0]))
            round.Operate(Ana, Wish(GameOperate.Click, 0, cell), now);
        round.Operate(Ana, Wish(GameOperate.Click, 5), now);
        round.Operate(Ana, new() { Operate = GameOperate.Click, Place = new() { Index = 0, X = 0, Y = 9 } }, now);
        Assert.Empty(told.OfType<ClickResponse>());

        // In one of the next rounds he is in time.
        for (var seed = 5; round.IsOver || !round.Guests[0].Cards[0].HasLine; seed++)
        {
            var next = round = Begin(seed);
            MarkUntil(next, () => next.IsOver || next.Guests[0].Cards[0].HasLine);
        }
        var before = round.Winners.Count;
        round.Operate(Ana, Wish(GameOperate.Bingo), now);
        Assert.Equal(before + 1, Last<BingoResponse>().winIndex);
        Assert.Equal(Ana, Last<BingoAllMessageResponse>().Winers[^1]);
        round.Operate(Ana, Wish(GameOperate.Bingo), now);
        Assert.Equal((before + 1, 0), (Last<BingoResponse>().winIndex, Last<BingoResponse>().punishTime));
        round.Leave(Ana, now);
        Assert.Equal([before + 1], Last<GameResultResponse>().Wins);
        Assert.True(paid[^1].Prize >= round.Prizes[before]);
        Assert.True(round.IsOver);
    }

    [Theory]
    [InlineData(Prop.Fill2, 2)]
    [InlineData(Prop.Star, 0)]
    public void Marks_charge_a_helper_that_is_used_up(Prop prop, int marks)
    {
        // With a shortcut two marks are enough. Chance gives an own helper in half of the cases.
        var (round, seed) = (Begin(0, own: [prop, Prop.Reduce]), 0);
        while (round.Show(Ana, now)!.Gamedata.propData.Prop != prop)
            round = Begin(++seed, own: [prop, Prop.Reduce]);
        round.Operate(Ana, Wish(GameOperate.Useprop), now);
        Assert.Empty(told.OfType<PropUseResponse>());
        MarkUntil(round, () => round.Guests[0].Helper.Progress >= 1);
        Assert.Equal(2, round.Guests[0].Helper.clickNumAll);
        round.Operate(Ana, Wish(GameOperate.Useprop), now);
        var cells = Last<PropUseResponse>().Grids;
        Assert.Equal(marks * 2, told.OfType<ClickResponse>().Count(static mark => mark.isProp));
        Assert.Equal(prop == Prop.Star ? 4 : 0, cells.Count(static cell => cell.isStar));
        // It rests, and what was used is gone.
        Assert.Equal((now + 14_000, 3), (round.Guests[0].Helper.propTime, round.Guests[0].Helper.clickNumAll));
        Assert.Contains(round.Guests[0].Helper.Prop, rules.Free);
    }

    /// <summary>It lasts until the end of the round.</summary>
    [Fact]
    public void Double_experience_comes_only_once_in_a_round()
    {
        for (var seed = 0; seed < 30; seed++)
        {
            var round = Begin(seed);
            round.Show(Ana, now);
            MarkUntil(round, () =>
            {
                round.Operate(Ana, Wish(GameOperate.Useprop), now);
                return round.IsOver;
            });
            Assert.InRange(told.OfType<PropUseResponse>().Count(static use => use.Prop == Prop.ExpProp), 0, 1);
        }
    }

    [Fact]
    public void Friends_among_themselves_get_no_more_than_they_have_paid()
    {
        const int ben = 8, cards = 4;
        for (var seed = 0; seed < 50; seed++)
        {
            var chance = new Random(seed);
            BingoGuest[] guests = [.. new[] { Ana, ben }.Select(id => new BingoGuest(new PlayerInfo { Idx = id }, cards, isComputer: false, chance))];
            paid.Clear();
            var round = new BingoRound(1, rules, Stake, guests, 5000, chance, static (_, _) => { }) { IsHosted = true, Pay = paid.Add };
            foreach (var guest in guests)
                round.Show(guest.Id, 0);
            foreach (var (turn, ball) in round.Balls.Index())
                foreach (var guest in guests)
                {
                    now = round.Start + turn * 5000L;
                    foreach (var cell in guest.Cards.SelectMany(static card => card.Cells).Where(cell => cell.Num == ball).ToArray())
                        round.Operate(guest.Id, Wish(GameOperate.Click, cell.Index, cell), now);
                    round.Operate(guest.Id, Wish(GameOperate.Useprop), now);
                }
            for (var card = 0; card < cards; card++)
                foreach (var guest in guests)
                    round.Operate(guest.Id, Wish(GameOperate.Bingo, card), now);
            Assert.True(round.IsOver);
            Assert.InRange(paid.Sum(static end => end.Prize), 0, guests.Length * cards * Stake);
        }
    }

    /// <summary>Five cards are enough for a round among friends, and five can win.</summary>
    [Theory, InlineData(true), InlineData(false)]
    public void Nobody_waits_for_the_end_when_no_card_is_left_that_could_win(bool leavesFirst)
    {
        const int ben = 8, cards = 4;
        var chance = new Random(1);
        BingoGuest[] guests = [new(new PlayerInfo { Idx = Ana }, cards, isComputer: false, chance), new(new PlayerInfo { Idx = ben }, 1, isComputer: false, chance)];
        var round = new BingoRound(1, rules, Stake, guests, 5000, chance, static (_, _) => { }) { IsHosted = true, Pay = paid.Add };
        if (leavesFirst)
            round.Leave(ben, 0);
        MarkUntil(round, () => guests[0].Cards.All(static card => card.HasLine));
        for (var card = 0; card < cards; card++)
            round.Operate(Ana, Wish(GameOperate.Bingo, card), now);
        if (!leavesFirst)
        {
            Assert.False(round.IsOver);
            round.Leave(ben, now);
        }
        Assert.True(round.IsOver);
        Assert.Equal([1, 2, 3, 4], paid.Single(static end => end.Player == Ana).Places);
    }

    [Fact]
    public void What_is_given_up_at_once_was_not_played()
    {
        var round = Begin(6);
        round.Leave(Ana, round.Start);
        Assert.False(paid[^1].HasPlayed);
        round = Begin(6);
        MarkUntil(round, () => round.IsOver || round.Guests[0].Marks > 9);
        round.Leave(Ana, now);
        Assert.True(paid[^1].HasPlayed);
    }

    [Fact]
    public void One_helper_is_sold_after_a_minute()
    {
        var round = Begin(5);
        round.Operate(Ana, Wish(GameOperate.PropDiamond), round.Start + 59_000);
        Assert.Equal(Common.OperateResult.Failed, Last<GameOperateResponse>().Result);
        round.Operate(Ana, Wish(GameOperate.PropDiamond), round.Start + 60_000);
        Assert.Equal(90, Last<UpdataCoinResponse>().Value);
        Assert.Equal(4, Last<PropUseResponse>().Grids.Count);
        round.Operate(Ana, Wish(GameOperate.PropDiamond), round.Start + 61_000);
        Assert.Single(told.OfType<PropUseResponse>());
        Assert.True(round.Show(Ana, round.Start + 61_000)!.isUseProp);
    }

    [Fact]
    public void Whoever_has_bingo_on_all_his_cards_pays_for_no_helper_and_uses_none_up()
    {
        var round = Begin(5);
        round.Show(Ana, now);
        MarkUntil(round, () => round.Guests[0].Helper.Progress >= 1);
        foreach (var card in round.Guests[0].Cards)
            card.Place = card.Map.Index + 1;
        round.Operate(Ana, Wish(GameOperate.Useprop), round.Start + 60_000);
        round.Operate(Ana, Wish(GameOperate.PropDiamond), round.Start + 60_000);
        Assert.Equal(Common.OperateResult.Failed, Last<GameOperateResponse>().Result);
        Assert.Empty(told.OfType<UpdataCoinResponse>());
        Assert.Empty(told.OfType<PropUseResponse>());
    }
}
