using GameHall;

namespace Vorna.LocalServer;

/// <summary>
/// Computer players say yes to whoever wants to be their friend, and come to his table or team or say that they are busy. They take a moment for it, as
/// people do.
/// </summary>
sealed class ComputerFriends(Friendships friendships, PlayerCards cards, PrivateRooms rooms, HostedTables hosted, Teams teams, FriendGifts gifts, ServerClock clock)
{
    const int LeastSeconds = 2;
    const int MostSeconds = 7;

    [Hears]
    void Answer(AskedForFriendship request) => Later(request.Asked, () =>
    {
        // He can have found others since he asked.
        if (friendships.HasAsked(request.Asker, request.Asked) && !friendships.IsFull(request.Asker))
            friendships.Join(request.Asked, request.Asker);
    });

    [Hears]
    void Answer(InvitedToTable invitation) => Later(invitation.Guest, () =>
    {
        if (IsBusy(invitation.Guest))
            rooms.Refuse(invitation.Host, invitation.Guest, ErrorCode.MatchGameFaildInmatch);
        else
            rooms.Seat(invitation.Guest, invitation.Table);
    });

    [Hears]
    void Answer(InvitedToHostedTable invitation) => Later(invitation.Guest, () =>
    {
        if (IsBusy(invitation.Guest))
            rooms.Refuse(invitation.Host, invitation.Guest, ErrorCode.MatchGameFaildInmatch);
        else
            hosted.Seat(invitation.Guest, invitation.Host);
    });

    [Hears]
    void Answer(InvitedToTeam invitation) => Later(invitation.Guest, () => teams.Answer(invitation, comes: !IsBusy(invitation.Guest)));

    /// <summary>He plays, or waits for a game with somebody.</summary>
    public bool IsBusy(int player) => cards.Of(player)!.placeId > 0 || rooms.IsWithOthers(player) || hosted.IsWithOthers(player) || teams.Has(player);

    /// <summary>Whoever gets something great from a stranger would like to know him better.</summary>
    [Hears]
    void Thank(GaveInRoom given)
    {
        const int Great = 50;
        if (!given.Giver.Person.IsComputer && given.Gift.Diamonds * given.Count >= Great && given.Receivers is [{ Person: { IsComputer: true } receiver } guest] && given.Seen(guest) == guest)
            Later(receiver.Id, () => gifts.Give(receiver.Id, given.Giver.Person.Id));
    }

    void Later(int player, Action act)
    {
        if (cards.AtTable(player) is { IsComputer: true })
            clock.After(TimeSpan.FromSeconds(Random.Shared.Next(LeastSeconds, MostSeconds)), act);
    }
}
