using ChessGame;
using Vorna.LocalServer.Ludo;

namespace Vorna.LocalServer.Tests.Ranks;

/// <summary>The people of the rankings have their evenings, and leave nobody alone.</summary>
public sealed class CrowdTests : ServerTests
{
    static readonly DateTimeOffset monday = new(2026, 6, 1, 5, 0, 0, TimeSpan.Zero);

    protected override ServerOptions Options => base.Options with { Speed = 0, Start = monday };

    [Fact]
    public void They_never_lose_anything_and_play_most_in_the_evening()
    {
        var before = new Dictionary<int, long>();
        var gains = new long[24];
        for (var hour = 0; hour < 6 * 24; hour++)
        {
            host.Advance(TimeSpan.FromHours(1));
            var sums = host.Play((Winnings winnings) => winnings.Best(Ranking.All, winnings.Week, 1_000)).ToDictionary();
            Assert.All(before, place => Assert.True(sums[place.Key] >= place.Value));
            gains[hour % 24] += sums.Sum(static place => place.Value) - before.Sum(static place => place.Value);
            before = sums;
        }
        // The day begins at five.
        Assert.True(gains[12..20].Sum() > 2 * gains[..8].Sum(), string.Join(' ', gains));
    }

    [Fact]
    public async Task Before_anybody_has_won_the_rankings_of_a_week_are_empty_but_told()
    {
        var (ann, _) = await TestClient.InHall(host, "device A");
        using var _ = ann;
        ann.Send(new GameHall.GlobalRankRequest());
        Assert.Empty((await ann.Next<GameHall.GlobalRankResponseV3>()).zipRankData ?? []);
        ann.Send(new GameHall.PropRankRequest());
        Assert.Empty((await ann.Next<GameHall.PropRankResponse>()).zipRankData ?? []);
        ann.Send(new MiniGame.RankMiniGameReq { gameType = MiniGames.MiniGamePlan.Blocks });
        Assert.Equal(0, (await ann.Next<MiniGame.RankMiniGameResp>()).Packnum);
    }

    /// <summary>Whoever has just won his first game has somebody to overtake, and an evening of small tables is worth ten places.</summary>
    [Fact]
    public void A_good_evening_is_worth_ten_places()
    {
        host.Advance(TimeSpan.FromDays(2.5));
        var player = host.Play((Accounts accounts) => accounts.Create("Ann", "", 1, 0).Id);
        int PlaceAfter(long prize)
        {
            host.Play((Happenings happenings) => happenings.Tell(new GameEnded(player, new TableRequest(RoomType.Quick, TableMode.Public, 100, []), 1, true, prize)));
            return host.Play((Winnings winnings) => winnings.PlaceOf(player, Ranking.All, winnings.Week).Place);
        }
        var first = PlaceAfter(190);
        var ahead = host.Play((Winnings winnings) => winnings.Best(Ranking.All, winnings.Week, 1_000))[first - 2].Sum;
        Assert.InRange(ahead, 190, 600);
        var place = first;
        foreach (var evening in (long[])[1_500, 3_000, 6_000])
        {
            var next = PlaceAfter(evening);
            Assert.True(place - next >= 10, $"from {place} to {next}");
            place = next;
        }
    }

    [Fact]
    public void The_best_of_a_league_are_in_the_next_one_when_the_week_is_over()
    {
        const int league = 3, moving = 10;
        int[] people = host.Play((Crowd crowd) => crowd.In(league, host.Play((Weeks weeks) => weeks.Now)).ToArray());
        host.Advance(TimeSpan.FromDays(7));
        int[] after = [.. people.Select(person => host.Play((LeagueBook book) => book.Of(person).League))];
        Assert.All(after[..moving], now => Assert.Equal(league + 1, now));
        Assert.Equal(moving, after.Count(static now => now == league - 1));
        Assert.Equal(people.Length - 2 * moving, after.Count(static now => now == league));
    }
}
