using Common;
using MiniBetGame;
using Vorna.LocalServer.Cards;

namespace Vorna.LocalServer.Tests.Cards;

public sealed class CardTableTests
{
    static readonly CardOdds odds = DataFile.Read<CardOdds>(new ServerOptions(), "Cards/odds.json")!;

    readonly Dictionary<int, long> purses = [];
    readonly List<(int To, object Message)> told = [];
    readonly CardTable table;
    long now = 1_000_000, prizes;

    public CardTableTests()
    {
        var next = 100;
        var coins = new CardCoins(guest => purses[guest.Id], Lay, (guest, back) => purses[guest.Id] += back, Settle);
        table = new CardTable(odds, new Random(7), coins, odds.JackpotStart, 1, now, (player, message) => told.Add((player, message)))
        {
            Invite = () =>
            {
                purses[++next] = 40_000 + next % 9 * 700_000L;
                return new CardGuest(new PlayerInfo { Idx = next, nikeName = $"Guest {next}" }, isComputer: true, next % 10 / 10.0);
            },
        };
    }

    bool Lay(CardGuest guest, long coins)
    {
        if (purses[guest.Id] < coins)
            return false;
        purses[guest.Id] -= coins;
        return true;
    }

    void Settle(CardRound round)
    {
        foreach (var share in round.Shares)
            purses[share.Guest.Id] += share.Gets;
        prizes += round.Prizes;
    }

    CardGuest Person(int id, long coins)
    {
        purses[id] = coins;
        return table.Enter(new CardGuest(new PlayerInfo { Idx = id, nikeName = "Ana" }), now);
    }

    /// <summary>The table as it stands when the phase has just begun.</summary>
    void GoTo(GameStatus status)
    {
        do
            table.Play(now = table.Next);
        while (table.Status != status);
    }

    T Last<T>(int player) => told.Where(each => each.To == player).Select(static each => each.Message).OfType<T>().Last();

    ErrorCode Bet(CardGuest guest, AreaFlagEnum field, params long[] chips) => table.Bet(guest, [.. chips.Select(chip => new CardBet(field, chip))], now, []);

    [Theory]
    // Cards count from 0: ace to king of spades, hearts, clubs, diamonds.
    [InlineData("11 12 0", PokerStyle.RoyalFlush, "24 25 13")]
    [InlineData("23 24 25", PokerStyle.StraightFlush, "7 20 33")]
    [InlineData("1 14 27", PokerStyle.ThreeOfAKind, "0 12 24")]
    [InlineData("1 15 29", PokerStyle.Straight, "0 14 28")]
    [InlineData("0 14 28", PokerStyle.Straight, "0 12 10")]
    [InlineData("1 3 5", PokerStyle.Flush, "0 13 12")]
    [InlineData("1 14 3", PokerStyle.OnePair, "0 12 23")]
    [InlineData("7 20 34", PokerStyle.OnePair, "33 46 8")]
    [InlineData("0 23 8", PokerStyle.HighCard, "13 10 21")]
    public void Better_hands_beat_the_others_and_no_two_are_alike(string better, PokerStyle style, string worse)
    {
        var (one, other) = (Hand(better), Hand(worse));
        Assert.Equal(style, one.Style);
        Assert.True(one.Beats(other));
        Assert.False(other.Beats(one));

        static CardHand Hand(string cards) => cards.Split(' ').Select(int.Parse).ToArray() is [var first, var second, var third] ? new(third, first, second) : default;
    }

    [Fact]
    public void A_round_is_staked_dealt_and_paid()
    {
        var ana = Person(1, 20_000);
        GoTo(GameStatus.GameStart);
        Assert.All(Last<GameChaneStatusResponse>(1).Data.carTables, static field => Assert.All(field.Pokers.pokers, static card => Assert.Equal(PokerSuitType.PokerSuittypeNone, card.pokerSuitType)));
        Assert.Equal(ErrorCode.NoneErroe, Bet(ana, AreaFlagEnum.RightOne, 1000, 500));
        Assert.Equal(18_500, purses[1]);

        GoTo(GameStatus.GameResult);
        var shown = Last<GameChaneStatusResponse>(1).Data;
        var hearts = shown.carTables.Single(static field => field.Area == AreaFlagEnum.RightOne);
        var won = hearts.Win == 1 ? 1425 : -1500;
        Assert.Equal(won, shown.Result.Players.Single(static player => player.Idx == 1).Money);
        Assert.Equal(20_000 + won, Last<PlayerMoneyUpdateResult>(1).Money);
        Assert.Equal([1000L, 500L], Assert.Single(Last<MiniBetAutoLastBetResponse>(1).Infos).Moneys);
        Assert.Equal(shown.onlineNum, table.Guests.Count);
    }

    [Fact]
    public void What_is_not_offered_can_not_be_staked()
    {
        var ana = Person(1, 900_000);
        GoTo(GameStatus.GameStart);
        Assert.Equal(ErrorCode.ParamError, Bet(ana, AreaFlagEnum.LeftOne, -1));
        Assert.Equal(ErrorCode.ParamError, Bet(ana, AreaFlagEnum.LeftOne, 100, 123));
        Assert.Equal(ErrorCode.ParamError, Bet(ana, AreaFlagEnum.Dealer, 100));
        Assert.Equal(ErrorCode.ParamError, Bet(ana, (AreaFlagEnum)9, 100));
        Assert.Equal(ErrorCode.ParamError, Bet(ana, AreaFlagEnum.LeftOne));
        Assert.Equal(ErrorCode.MinibetPlaceBetMax, Bet(ana, AreaFlagEnum.LeftOne, 200_000, 200_000, 200_000));
        Assert.Equal(ErrorCode.MinibetDealerNotUerOtherMoney, Bet(table.Dealer!, AreaFlagEnum.LeftOne, 100));
        purses[1] = 99;
        Assert.Equal(ErrorCode.MinibetNotEnoughMoney, Bet(ana, AreaFlagEnum.LeftOne, 100));
        Assert.Equal(99, purses[1]);
        purses[1] = 1000;
        // In the last moment it still counts, and after it he is told.
        now = Last<GameChaneStatusResponse>(1).Data.gameStatus.endTime - 1;
        Assert.Equal(ErrorCode.NoneErroe, Bet(ana, AreaFlagEnum.LeftOne, 100));
        now++;
        Assert.Equal(ErrorCode.MinibetPlaceBetNotTime, Bet(ana, AreaFlagEnum.LeftOne, 100));
        Assert.Equal(900, purses[1]);
    }

    [Fact]
    public void Somebody_is_the_dealer_until_he_steps_down_or_vanishes()
    {
        var ana = Person(1, 1_000_000);
        GoTo(GameStatus.GameStart);
        Assert.Equal(ErrorCode.MinibetNotEnoughMoney, table.Offer(ana, odds.Dealer - 1).Code);
        Assert.Equal(ErrorCode.MinibetNotEnoughMoney, table.Offer(ana, 1_000_001).Code);
        Assert.Equal(1, table.Offer(ana, 600_000).queueNum);
        Assert.Equal(1, table.Offer(ana, 600_000).queueNum);
        while (table.Dealer != ana)
            GoTo(GameStatus.GameCountDown);
        Assert.Equal((400_000, 600_000), (purses[1], table.Bank));
        Assert.Equal(odds.Rounds, Last<DealerLeftCountResponse>(1).contiCount);
        // He says nothing more: the round that runs is still his.
        GoTo(GameStatus.GameResult);
        var bank = table.Bank;
        Assert.Equal(600_000 + ana.Won, bank);
        GoTo(GameStatus.GameCountDown);
        Assert.NotEqual(ana, table.Dealer);
        Assert.Equal(400_000 + bank, purses[1]);
    }

    [Fact]
    public void Whoever_offers_less_before_he_is_answered_brings_no_more_than_that()
    {
        var ana = Person(1, 900_000);
        GoTo(GameStatus.GameStart);
        table.Offer(ana, 900_000);
        Assert.Equal(1, table.Offer(ana, 300_000).queueNum);
        while (table.Dealer != ana)
            GoTo(GameStatus.GameCountDown);
        Assert.Equal((600_000, 300_000), (purses[1], table.Bank));
    }

    [Fact]
    public void Whoever_waits_no_longer_just_when_he_becomes_the_dealer_has_his_coins_back()
    {
        var ana = Person(1, 900_000);
        GoTo(GameStatus.GameStart);
        table.Offer(ana, 900_000);
        while (table.Dealer != ana)
            GoTo(GameStatus.GameCountDown);
        Assert.False(table.StepDown(ana).isDealer);
        Assert.Equal(900_000, purses[1]);
        Assert.NotEqual(ana, table.Dealer);
        GoTo(GameStatus.GameStart);
        Assert.Equal(ErrorCode.NoneErroe, Bet(ana, AreaFlagEnum.LeftOne, 1000));
    }

    [Theory]
    [InlineData(900, true)]
    [InlineData(700_001, false)]
    public void Whoever_has_lost_some_while_waiting_is_the_dealer_with_the_rest_if_it_is_enough(long lost, bool isDealer)
    {
        var ana = Person(1, 900_000);
        GoTo(GameStatus.GameStart);
        Assert.Equal(1, table.Offer(ana, 900_000).queueNum);
        purses[1] -= lost;
        for (var round = 0; round <= odds.Rounds && table.Dealer != ana; round++)
            GoTo(GameStatus.GameCountDown);
        Assert.Equal(isDealer, table.Dealer == ana);
        Assert.Equal(900_000 - lost, isDealer ? table.Bank : purses[1]);
        Assert.Equal(isDealer ? ErrorCode.NoneErroe : ErrorCode.MinibetNotEnoughMoney, told.Select(static each => each.Message).OfType<DealerChangeResponse>().LastOrDefault()?.Code ?? ErrorCode.NoneErroe);
    }

    [Fact]
    public void A_dealer_whose_bank_has_become_too_small_hears_why_somebody_else_deals()
    {
        var ana = Person(1, 50_000_000);
        GoTo(GameStatus.GameStart);
        do
        {
            table.Offer(ana, odds.Dealer);
            GoTo(GameStatus.GameResult);
            ana.HeardAt = now + 20_000;
        }
        while (table.Dealer != ana || table.Bank >= odds.Dealer || Last<DealerLeftCountResponse>(1).contiCount == 1);
        told.Clear();
        GoTo(GameStatus.GameCountDown);
        Assert.NotEqual(ana, table.Dealer);
        Assert.Equal(ErrorCode.MinibetNotEnoughMoney, Last<DealerChangeResponse>(1).Code);
    }

    [Fact]
    public void Whoever_waits_to_be_the_dealer_reads_at_once_that_the_one_before_him_has_gone()
    {
        var (ana, ben) = (Person(1, odds.Dealer), Person(2, odds.Dealer));
        GoTo(GameStatus.GameStart);
        table.Offer(ana, odds.Dealer);
        Assert.Equal(2, table.Offer(ben, odds.Dealer).queueNum);
        table.Leave(ana.Id, now);
        Assert.Equal(1, Last<DealerChangeResponse>(ben.Id).queueNum);
    }

    [Fact]
    public void No_coin_is_made_or_lost()
    {
        var ana = Person(1, 5_000_000);
        table.Play(now);
        var known = purses.Count;
        var before = All;
        for (var round = 0; round < 3000; round++)
        {
            GoTo(GameStatus.GameStart);
            ana.HeardAt = now + 20_000;
            if (round % 7 == 0)
                table.Offer(ana, odds.Dealer);
            _ = Bet(ana, AreaFlagEnum.LeftOne + round % 4, 1000);
            GoTo(GameStatus.GameResult);
            GoTo(GameStatus.GameCountDown);
            // Whoever comes brings coins of his own.
            before += purses.Skip(known).Sum(static purse => 40_000 + purse.Key % 9 * 700_000L);
            known = purses.Count;
            Assert.Equal(before, All);
        }
    }

    long All => purses.Values.Sum() + table.Bank + table.Jackpot + prizes;
}
