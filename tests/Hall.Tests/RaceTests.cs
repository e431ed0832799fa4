using GameHallV2;

namespace Vorna.Tests;

public class RaceTests
{
    const int Me = 5;

    [Fact]
    public void Everybody_has_his_place_and_the_own_lane_comes_first()
    {
        TestApp.Start();
        PlayerData.Inst.id = Me;
        List<GameRankPlayerInfo> players = [new() { Idx = 1, Score = 90 }, new() { Idx = 2, Rank = 2 }, new() { Idx = Me, Score = 30 }, new() { Idx = 3, Rank = 1 }, new() { Idx = 4, Score = 30 }];
        LdActivityLogic.PlayerSort(players);
        Assert.Equal([(Me, 4), (4, 5), (3, 1), (2, 2), (1, 3)], players.Select(player => (player.Idx, player.NewRank)));
    }
}
