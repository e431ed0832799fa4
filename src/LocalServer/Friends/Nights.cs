using Vorna.LocalServer.Ludo;

namespace Vorna.LocalServer;

/// <summary>One of those whom the server plays is up again in the middle of his night.</summary>
sealed record WokeUp(int Player);

/// <summary>Those whom the server plays sleep when it is night where they live. Whoever is called to a game or written to gets up for a while.</summary>
[Service]
sealed class Nights(ServerOptions options, Rooms rooms, Happenings happenings, ServerClock clock)
{
    /// <summary>Of his friends nobody finds fewer up.</summary>
    const int Company = 2;

    static readonly TimeSpan staysUp = TimeSpan.FromHours(1);

    readonly Dictionary<int, TimeSpan> up = [];

    /// <summary>In a room with people nobody sleeps.</summary>
    public bool IsAsleep(int computer) => !options.QuietHouse && up.GetValueOrDefault(computer) <= clock.Elapsed && rooms.GuestOf(computer) is not { Room.IsWatched: true } && Evenings.IsAsleep(computer, clock.Now);

    /// <summary>Whoever looks for his friends has somebody to play with at any hour.</summary>
    public void KeepCompany(IEnumerable<int> friends)
    {
        var computers = friends.Where(static friend => friend >= ComputerPlayers.FirstId).ToLookup(IsAsleep);
        foreach (var friend in computers[true].Take(Company - computers[false].Count()).ToArray())
            Wake(friend);
    }

    void Wake(int player)
    {
        if (player < ComputerPlayers.FirstId)
            return;
        var wasAsleep = IsAsleep(player);
        up[player] = clock.Elapsed + staysUp;
        if (wasAsleep)
            happenings.Tell(new WokeUp(player));
    }

    [Hears]
    void Wake(CalledToTable call) => Wake(call.Player);

    [Hears]
    void StayUp(ComputerPlayed game) => Wake(game.Player);

    [Hears]
    void Wake(InvitedToTable invitation) => Wake(invitation.Guest);

    [Hears]
    void Wake(InvitedToHostedTable invitation) => Wake(invitation.Guest);

    [Hears]
    void Wake(InvitedToTeam invitation) => Wake(invitation.Guest);

    [Hears]
    void Wake(AskedForFriendship request) => Wake(request.Asked);

    [Hears]
    void Wake(WrotePrivately message) => Wake(message.Receiver);
}
