using ChessGame;
using Vorna.LocalServer.Bingo;
using Vorna.LocalServer.Ludo;

namespace Vorna.LocalServer.Tests;

/// <summary>Whoever has invited a friend gets a share of what that one wins.</summary>
public sealed class FriendIncomeTests : ServerTests
{
    protected override ServerOptions Options => base.Options with { Speed = 0 };

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void The_share_of_a_day_comes_on_the_next_one_and_only_once(bool isBingo)
    {
        var (ana, ben) = (host.Play((Accounts accounts) => accounts.Create("", "", 81, 0).Id), host.Play((Accounts accounts) => accounts.Create("", "", 81, 0).Id));
        Assert.Null(host.Play((InvitedFriends friends) => friends.Enter(ben, friends.CodeOf(ana), "device B", "")));
        // He counts after his first game.
        Play(prize: 0);
        Play(prize: 10_000);
        Assert.Empty(Shares());
        host.Advance(TimeSpan.FromDays(1));
        Assert.Single(Shares());
        Assert.Single(Shares());

        void Play(int prize) => host.Play((Happenings happenings) => happenings.Tell(isBingo
            ? new BingoEnded(ben, 1, 100, 1, prize > 0 ? [1] : [], prize, 0, 0)
            : new GameEnded(ben, new TableRequest(RoomType.Normal, TableMode.Public, 100, [new(ben, "", "", 1, false)]), 1, true, prize)));

        // What he has got once he comes into the hall again.
        GoodsRecord[] Shares()
        {
            host.Play((Happenings happenings) => happenings.Tell(new CameOnline(ana)));
            return [.. host.Play((Purse purse) => purse.RecordsOf(ana, GoodsKind.Coins, 50)).Where(static record => record.Reason == Reason.Invitation)];
        }
    }

    [Fact]
    public void What_a_friend_wins_on_a_day_that_a_wrong_clock_had_ended_already_is_shared_too()
    {
        var (ana, ben) = (host.Play((Accounts accounts) => accounts.Create("", "", 81, 0).Id), host.Play((Accounts accounts) => accounts.Create("", "", 81, 0).Id));
        Assert.Null(host.Play((InvitedFriends friends) => friends.Enter(ben, friends.CodeOf(ana), "device B", "")));
        // He counts after his first game.
        Win();
        Win();
        foreach (var days in (int[])[1, -1])
        {
            host.Play((ServerClock clock) => clock.Sleep(TimeSpan.FromDays(days)));
            host.Play((Happenings happenings) => happenings.Tell(new Arrived(ana, 0)));
        }
        Win();
        for (var day = 0; day < 3; day++, host.Advance(TimeSpan.FromDays(1)))
            host.Play((Happenings happenings) => happenings.Tell(new Arrived(ana, 0)));
        Assert.Equal(2, host.Play((Purse purse) => purse.RecordsOf(ana, GoodsKind.Coins, 50)).Count(static record => record.Reason == Reason.Invitation));

        void Win() => host.Play((Happenings happenings) => happenings.Tell(new GameEnded(ben, new TableRequest(RoomType.Normal, TableMode.Public, 100, [new(ben, "", "", 1, false)]), 1, true, 10_000)));
    }

    [Fact]
    public void Whoever_has_played_bingo_before_he_enters_a_code_counts_at_once()
    {
        var (ana, ben) = (host.Play((Accounts accounts) => accounts.Create("", "", 81, 0).Id), host.Play((Accounts accounts) => accounts.Create("", "", 81, 0).Id));
        host.Play((BingoRecords records) => records.Add(new(Room: 1, ben, Diamonds: 0, Experience: 40, HasWon: false, Counts: true)));
        Assert.Null(host.Play((InvitedFriends friends) => friends.Enter(ben, friends.CodeOf(ana), "device B", "")));
        Assert.Single(host.Play((InvitedFriends friends) => friends.FriendsOf(ana)));
    }

    [Fact]
    public void A_friend_who_has_left_the_game_open_for_days_has_not_come_back()
    {
        var (ana, ben) = (host.Play((Accounts accounts) => accounts.Create("", "", 81, 0).Id), host.Play((Accounts accounts) => accounts.Create("", "", 81, 0).Id));
        Assert.Null(host.Play((InvitedFriends friends) => friends.Enter(ben, friends.CodeOf(ana), "device B", "")));
        host.Play((Happenings happenings) => happenings.Tell(new GameEnded(ben, new TableRequest(RoomType.Normal, TableMode.Public, 100, [new(ben, "", "", 1, false)]), 1, true, 0)));
        Assert.Equal(0, ComeAfter(here: 8, away: 1));
        Assert.Equal(1, ComeAfter(here: 1, away: 8));

        long ComeAfter(int here, int away)
        {
            host.Play((Happenings happenings) => happenings.Tell(new CameOnline(ben)));
            host.Advance(TimeSpan.FromDays(here));
            host.Play((Happenings happenings) => happenings.Tell(new WentOffline(ben)));
            host.Advance(TimeSpan.FromDays(away));
            host.Play((Happenings happenings) => happenings.Tell(new CameOnline(ben)));
            return host.Play((Database database) => database.Number($"SELECT count(*) FROM invitation_points WHERE deed = {(int)FriendDeed.CameBack}"));
        }
    }
}
