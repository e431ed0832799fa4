using GameHall;

namespace Vorna.LocalServer;

/// <summary>Whoever was away for days is missed: the closest of his friends whom the server plays asks him to a table, by name.</summary>
sealed class WelcomeBack(Friendships friendships, Blocks blocks, Closeness closeness, PlayerCards cards, ComputerFriends others, PrivateRooms rooms, OnlinePlayers online, RunningGames games, ServerClock clock)
{
    const int Missed = 3;

    /// <summary>He has looked round by then.</summary>
    static readonly TimeSpan Pause = TimeSpan.FromSeconds(25);

    [Hears]
    void Greet(Arrived arrival)
    {
        if (arrival.DaysAway >= Missed)
            clock.After(Pause, () => Invite(arrival.Player));
    }

    void Invite(int player)
    {
        var friend = friendships.FriendsOf(player)
            .Where(friend => cards.AtTable(friend) is { IsComputer: true } && cards.IsFree(friend) && !blocks.Has(player, friend) && !others.IsBusy(friend) && !rooms.IsInRoom(friend))
            .OrderByDescending(friend => closeness.PointsOf(player, friend)).FirstOrDefault();
        if (friend != 0 && online.Has(player) && !games.IsPlaying(player))
            rooms.InviteBy(friend, player, GameType.Quick);
    }
}
