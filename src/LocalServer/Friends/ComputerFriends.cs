namespace Vorna.LocalServer;

/// <summary>Computer players say yes to whoever wants to be their friend, after a moment, as people do.</summary>
sealed class ComputerFriends(Friendships friendships, ComputerPlayers computers, ServerClock clock)
{
    const int LeastSeconds = 3;
    const int MostSeconds = 12;

    [Hears]
    void Answer(AskedForFriendship request)
    {
        if (computers.Find(request.Asked) == null)
            return;
        clock.After(TimeSpan.FromSeconds(Random.Shared.Next(LeastSeconds, MostSeconds)), () =>
        {
            if (friendships.HasAsked(request.Asker, request.Asked))
                friendships.Join(request.Asked, request.Asker);
        });
    }
}
