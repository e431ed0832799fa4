using GameHall;

namespace Vorna.LocalServer.Tests;

public sealed class ClosenessTests : ServerTests
{
    [Fact]
    public void A_friendship_is_as_close_as_before_when_only_the_clock_was_weeks_ahead()
    {
        const int away = 20, quiet = 7;
        var (ann, ben) = host.Play((Accounts accounts) => (accounts.Create("", "", 81, 0).Id, accounts.Create("", "", 81, 0).Id));
        host.Play((Friendships friendships) => friendships.Join(ann, ben));
        var gift = host.Play((GoodsCatalogue goods) => goods.All.First(static good => good is { Coins: 10, Kind: GoodsKind.RoomGifts }));
        host.Play((Happenings happenings) => happenings.Tell(new GavePrivately(ann, ben, gift, 60_000)));
        var before = Points();
        Go(away);
        Assert.True(Points() < before);
        Go(-away);
        Assert.Equal(before, Points());
        // A week in which nobody says a word still counts.
        Go(away + quiet);
        Assert.True(Points() < before);

        void Go(int days) => host.Play((ServerClock clock) => clock.Sleep(TimeSpan.FromDays(days)));

        int Points() => host.Play((Closeness closeness) =>
        {
            closeness.Settle(ann);
            return closeness.PointsOf(ann, ben);
        });
    }

    /// <summary>The level that a quiet week takes can't be written down.</summary>
    [Fact]
    public async Task On_a_full_disk_he_still_finds_his_friends()
    {
        using var ann = (await TestClient.InHall(host, "device A")).Client;
        using var ben = await TestClient.Guest(host, "device B");
        host.Play((Friendships friendships) => friendships.Join(ann.Id, ben.Id));
        var gift = host.Play((GoodsCatalogue goods) => goods.All.First(static good => good is { Coins: 10, Kind: GoodsKind.RoomGifts }));
        host.Play((Happenings happenings) => happenings.Tell(new GavePrivately(ann.Id, ben.Id, gift, 60_000)));
        host.Play((ServerClock clock) => clock.Sleep(TimeSpan.FromDays(8)));
        host.Play((Database database) => database.Execute($"PRAGMA query_only = 1"));
        ann.Send(new FriendListRequest());
        Assert.Contains((await ann.Next<FriendListResponse>()).playerLists, friend => friend.Idx == ben.Id);
    }
}
