using GameHall;

namespace Vorna.Tests;

public class StakeTests
{
    static readonly int[] ladder = [100, 500, 1000, 5000];
    readonly StakeSelection stakes = new();

    public StakeTests()
    {
        TestApp.Start();
        GameData.Inst.GamePayInfoList =
        [
            new() { gameMode = (int)GameType.Master, gameBet = [.. ladder], goldFloorsList = [1000, 5000, 10_000, 50_000], enterLimitList = new() { ["500"] = 20_000, ["100"] = 0 } },
            new() { gameMode = (int)GameType.Quick, gameBet = [50, 60], goldFloorsList = [0, 1000] },
        ];
    }

    [Theory]
    [InlineData(0, 100, false, true)]
    [InlineData(999, 100, false, true)]
    [InlineData(5000, 500, true, true)]
    [InlineData(49_999, 1000, true, true)]
    [InlineData(2_000_000, 5000, true, false)]
    public void The_first_stake_is_the_highest_that_suits_the_player(long gold, int bet, bool canReduce, bool canAdd)
    {
        stakes.Choose(SelectLudoType.PUBLIC, GameType.Master, gold);
        Assert.Equal((bet, canReduce, canAdd), (stakes.bet, stakes.CanReduce, stakes.CanAdd));
    }

    [Fact]
    public void Each_way_to_play_remembers_its_stake_and_the_ladder_has_ends()
    {
        stakes.Choose(SelectLudoType.PUBLIC, GameType.Master, 0);
        Assert.False(stakes.Reduce());
        Assert.True(stakes.Add() && stakes.Add());
        stakes.Choose(SelectLudoType.PUBLIC, GameType.Quick, 5000);
        Assert.Equal(60, stakes.bet);
        Assert.False(stakes.Add());
        stakes.Choose(SelectLudoType.TEAMUP, GameType.Master, 0);
        Assert.Equal(100, stakes.bet);
        stakes.Choose(SelectLudoType.PUBLIC, GameType.Master, 5000);
        Assert.Equal(1000, stakes.bet);

        stakes.Remember(SelectLudoType.PUBLIC, GameType.Master, 5000);
        stakes.Remember(SelectLudoType.PUBLIC, GameType.Master, 12);
        stakes.Choose(SelectLudoType.PUBLIC, GameType.Master, 5000);
        Assert.Equal(5000, stakes.bet);
    }

    [Fact]
    public void A_stake_that_the_player_can_not_pay_any_more_gives_way_to_the_highest_he_can()
    {
        stakes.Remember(SelectLudoType.PUBLIC, GameType.Master, 5000);
        stakes.Choose(SelectLudoType.PUBLIC, GameType.Master, 1200);
        Assert.Equal(1000, stakes.bet);
        Assert.False(stakes.Afford(1000));
        Assert.True(stakes.Afford(700));
        Assert.Equal(500, stakes.bet);
        Assert.True(stakes.Afford(3));
        Assert.Equal(100, stakes.bet);
    }

    [Fact]
    public void A_way_without_stakes_costs_500()
    {
        stakes.Choose(SelectLudoType.PUBLIC, GameType.Gank, 1_000_000);
        Assert.Equal((500, false, false), (stakes.bet, stakes.CanAdd, stakes.CanReduce));
    }

    [Fact]
    public void A_remembered_stake_that_is_gone_leads_back_down()
    {
        stakes.Choose(SelectLudoType.PUBLIC, GameType.Master, 100_000);
        GameData.Inst.GamePayInfoList[0].gameBet!.RemoveRange(2, 2);
        stakes.Choose(SelectLudoType.PUBLIC, GameType.Master, 100_000);
        Assert.Equal((500, false, true), (stakes.bet, stakes.CanAdd, stakes.CanReduce));
        while (stakes.Reduce())
        {
        }
        Assert.Equal(100, stakes.bet);
    }

    [Fact]
    public void An_event_can_narrow_the_stakes()
    {
        stakes.Choose(SelectLudoType.NewTEAMUP, GameType.Master, 0, [5000, 500, 7]);
        Assert.Equal(500, stakes.bet);
        Assert.True(stakes.Add());
        Assert.Equal((5000, false), (stakes.bet, stakes.CanAdd));
    }

    [Theory]
    [InlineData(SelectLudoType.PUBLIC, 500, 19_999, true)]
    [InlineData(SelectLudoType.PUBLIC, 500, 20_000, false)]
    [InlineData(SelectLudoType.PRIVATE, 500, 20_000, true)]
    [InlineData(SelectLudoType.PUBLIC, 100, 20_000, true)]
    [InlineData(SelectLudoType.PUBLIC, 1000, 20_000, true)]
    public void A_stake_can_be_closed_to_the_rich(SelectLudoType kind, int bet, long gold, bool isOpen)
    {
        stakes.Remember(kind, GameType.Master, bet);
        stakes.Choose(kind, GameType.Master, gold);
        Assert.Equal(isOpen, stakes.IsOpenTo(gold));
    }
}
