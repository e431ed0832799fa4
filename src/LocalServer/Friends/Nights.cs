using Vorna.LocalServer.Ludo;

namespace Vorna.LocalServer;

/// <summary>One of those whom the server plays is up again in the middle of his night.</summary>
sealed record WokeUp(int Player);

/// <summary>Those whom the server plays sleep when it is night where they live. Whoever is called to a game or written to gets up for a while.</summary>
[Service]
sealed class Nights(ServerOptions options, Happenings happenings, ServerClock clock)
{
    static readonly TimeSpan staysUp = TimeSpan.FromHours(1);

    readonly Dictionary<int, TimeSpan> up = [];

    public bool IsAsleep(int computer) => !options.QuietHouse && up.GetValueOrDefault(computer) <= clock.Elapsed && Evenings.IsAsleep(computer, clock.Now);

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
