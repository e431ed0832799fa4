using GameHallV2;
using Vorna.Engine;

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

    [Fact]
    public void Whoever_has_no_points_yet_shows_his_face_beside_them()
    {
        TestApp.Start();
        var lane = Templates.Create("Blueprints/UI/Plaza/Rank/Lane", Scene.Current.Root)!;
        lane.GetComponent<RaceLane>()!.BindPlayerItem(new GameRankPlayerInfo { Idx = Me }, 0, 100);
        TestApp.Run(0.1);
        var (points, head) = (lane.FindBelow("score")!, lane.FindBelow("head")!);
        Assert.True(points.LocalToWorld(points.Rect.Max).X < head.LocalToWorld(head.Rect.Min).X);
    }
}
