using Common;
using TravelFunGame;

namespace Vorna.LocalServer.Travel;

/// <summary>Friends on the road, and the way for those who are not there yet.</summary>
[Service]
sealed class Companions(
    Rivals rivals, Friendships friendships, Travellers travellers, GuestTravellers guests, Purse purse, Claims claims, Gifts gifts, GatewayPlayers gateway, Database database,
    ServerClock clock)
{
    /// <summary>For whoever asks somebody along; only so often a day, or the gifts would be the journey.</summary>
    const int Energy = 10, GiftsADay = 5;

    const int Joined = 2, NotOnTheRoad = -1;

    [Hears]
    void Forget(DeletedPlayer gone) => database.Execute($"DELETE FROM road_invitations WHERE friend = {gone.Player}");

    [SchemaStep(50, "invitations to the road")]
    static void CreateTable(Database database) =>
        database.Execute($"CREATE TABLE road_invitations (player INTEGER NOT NULL, friend INTEGER NOT NULL, time INTEGER NOT NULL, PRIMARY KEY (player, friend)) WITHOUT ROWID");

    bool HasInvited(int player, int friend) => database.Number($"SELECT count(*) FROM road_invitations WHERE player = {player} AND friend = {friend}") > 0;

    [GatewayMessage(MessageTypeV2.TravelFunFriendlistCmd)]
    public void TellFriends(Connection from, TravelFunFriendListRequest request)
    {
        from.Send(new TravelFunFriendListResponse
        {
            Result = OperateResult.Success,
            friendInfoes = [.. friendships.FriendsOf(from.PlayerId).Select(friend => Describe(from.PlayerId, friend)).Where(friend => request.Type != Joined || friend.curStar >= 0)],
        });
    }

    FriendInfo Describe(int player, int friend) => rivals.Find(friend) is { } rival
        ? new() { Idx = friend, curStar = rival.Stars, Invited = true, spotId = rival.Stop }
        : new() { Idx = friend, curStar = NotOnTheRoad, Invited = HasInvited(player, friend) };

    [GatewayMessage(MessageTypeV2.InvitedFriendCmd)]
    public void Invite(Connection from, TravelFunInvitedFriendRequest request)
    {
        var (player, friend) = (from.PlayerId, request.invitedIdx);
        if (!gateway.Has(player, GatewayGame.Travel) || !friendships.AreFriends(player, friend) || rivals.Find(friend) != null || HasInvited(player, friend))
        {
            from.Send(new TravelFunInvitedFriendResponse { Result = OperateResult.Failed, Code = ErrorCode.AlreadyInvited });
            return;
        }
        database.Execute($"INSERT INTO road_invitations VALUES ({player}, {friend}, {clock.Milliseconds})");
        guests.SetOut(friend);
        var answer = new TravelFunInvitedFriendResponse { Result = OperateResult.Success };
        if (claims.CountOf(player, $"road invitations {clock.Today}") < GiftsADay && travellers.Find(player) is { } traveller)
        {
            claims.Add(player, $"road invitations {clock.Today}");
            travellers.Rest(traveller);
            if (purse.Give(player, $"road invitation {friend}", Reason.Journey, Travellers.Energy(Energy)))
                answer.commonRewards.Add(gifts.OnTheRoad(new Gift { Kind = GoodsKind.TravelEnergy, Count = Energy }));
        }
        from.Send(answer);
    }
}
