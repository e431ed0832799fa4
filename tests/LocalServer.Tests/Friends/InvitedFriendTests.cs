using Vorna.LocalServer.Ludo;

namespace Vorna.LocalServer.Tests;

public sealed class InvitedFriendTests : TwoPlayersTests
{
    void PlayWith(int other) => host.Play((Happenings happenings) => happenings.Tell(new GameEnded(
        ben.Id, new TableRequest(ChessGame.RoomType.Quick, TableMode.Vip, 100, [new(ben.Id, "", "", 1, false), new(other, "", "", 1, false)]), 1, true, 180)));

    [Fact]
    public async Task A_newcomer_counts_when_he_has_played_with_strangers()
    {
        using var cat = await TestClient.Guest(host, "device C");
        int Friends() => host.Play((InvitedFriends friends) => friends.FriendsOf(ann.Id).Count);
        PlayWith(cat.Id);
        Assert.Null(host.Play((InvitedFriends friends) => friends.Enter(ben.Id, friends.CodeOf(ann.Id), "device B", "127.0.0.1")));
        PlayWith(cat.Id);
        PlayWith(ann.Id);
        Assert.Equal(0, Friends());
        PlayWith(host.Play((ComputerPlayers computers) => computers.All()[0].Id));
        Assert.Equal(1, Friends());
    }
}
