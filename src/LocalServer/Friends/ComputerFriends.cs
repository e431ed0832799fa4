using GameHall;

namespace Vorna.LocalServer;

/// <summary>
/// Computer players say yes to whoever wants to be their friend, and come to his table or say that they are busy. They take a moment for it, as
/// people do.
/// </summary>
sealed class ComputerFriends(Friendships friendships, PlayerCards cards, PrivateRooms rooms, ServerClock clock)
{
    const int LeastSeconds = 2;
    const int MostSeconds = 7;

    [Hears]
    void Answer(AskedForFriendship request) => Later(request.Asked, () =>
    {
        if (friendships.HasAsked(request.Asker, request.Asked))
            friendships.Join(request.Asked, request.Asker);
    });

    [Hears]
    void Answer(InvitedToTable invitation) => Later(invitation.Guest, () =>
    {
        if (cards.Of(invitation.Guest)!.placeId > 0 || rooms.IsInRoom(invitation.Guest))
            rooms.Refuse(invitation.Host, invitation.Guest, ErrorCode.MatchGameFaildInmatch);
        else
            rooms.Seat(invitation.Guest, invitation.Table);
    });

    void Later(int player, Action act)
    {
        if (cards.AtTable(player) is { IsComputer: true })
            clock.After(TimeSpan.FromSeconds(Random.Shared.Next(LeastSeconds, MostSeconds)), act);
    }
}
