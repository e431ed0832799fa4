using GameHall;
using Vorna.LocalServer.Ludo;

namespace Vorna.LocalServer.Tests;

public sealed class LikesTests
{
    [Fact]
    public async Task A_player_can_be_liked_three_times_a_day_and_hears_of_it()
    {
        using var folder = new TestFolder();
        await using var host = await ServerHost.StartAsync(folder.Options);
        var (fan, _) = await TestClient.InHall(host, "device A");
        var (star, _) = await TestClient.InHall(host, "device B");
        using (fan)
        using (star)
        {
            for (var time = 1; time <= 4; time++)
            {
                fan.Send(new LikesUpdateRequest { Idx = fan.Id, likedAccountId = star.Id });
                Assert.Equal(time < 4 ? OperateResult.Success : OperateResult.Failed, (await fan.Next<LikesUpdateResponse>()).Result);
            }
            fan.Send(new LikesUpdateRequest { Idx = fan.Id, likedAccountId = fan.Id });
            Assert.Equal(OperateResult.Failed, (await fan.Next<LikesUpdateResponse>()).Result);

            fan.Send(new TodayLikesCountRequest { Idx = fan.Id, todayLikesIdxLists = [star.Id, fan.Id] });
            Assert.Equal([3, 0], (await fan.Next<TodayLikesCountResponse>()).todayLikesCountItemLists.Select(item => item.todayLikesCount));
            Assert.Equal(1, (await star.Next<LikesListReddotResponseNew>()).Num);
            star.Send(new LikesListReddotClearReq());
            star.Send(new LikesListRequest { Idx = star.Id });
            Assert.Equal([fan.Id], (await star.Next<LikesListResponse>()).likesPlayerShowInfoItemLists.Select(item => item.playerShowInfo.Idx));
            star.Send(new LikesListReddotReq { Idx = star.Id });
            Assert.Equal((0, 3), await star.Next<LikesListReddotResponseNew>() is var news ? (news.Num, news.currentLikesCount) : default);
        }
    }

    [Fact]
    public async Task The_computers_players_like_a_good_game_now_and_then()
    {
        using var folder = new TestFolder();
        await using var host = await ServerHost.StartAsync(folder.Options);
        var (winner, _) = await TestClient.InHall(host, "device A");
        using (winner)
        {
            var computers = host.Play((ComputerPlayers all) => all.All());
            host.Play((Happenings happenings) =>
            {
                foreach (var computer in computers.Take(30))
                    happenings.Tell(new GameEnded(winner.Id, new TableRequest(ChessGame.RoomType.Normal, TableMode.Public, 500, [computer]), 1, HasWon: true, 900));
            });
            host.Advance(TimeSpan.FromMinutes(1));
            winner.Send(new LikesListRequest { Idx = winner.Id });
            var fans = (await winner.Next<LikesListResponse>()).likesPlayerShowInfoItemLists;
            Assert.InRange(fans.Count, 1, 25);
            Assert.All(fans, static fan => Assert.NotEmpty(fan.playerShowInfo.nikeName));
        }
    }
}
