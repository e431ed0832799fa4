using GameHall;

namespace Vorna.LocalServer.Medals;

/// <summary>Everybody sees which medals his friends wear: all of them when he comes, and each change as it happens.</summary>
sealed class MedalsOfFriends(Friendships friendships, MedalCase medals, OnlinePlayers online)
{
    [Hears]
    void Tell(CameOnline arrival) => Tell(arrival.Player, friendships.FriendsOf(arrival.Player));

    [Hears]
    void Tell(BecameFriends friends)
    {
        Tell(friends.Closer, [friends.Other]);
        Tell(friends.Other, [friends.Closer]);
    }

    [Hears]
    void Tell(WoreMedals change)
    {
        foreach (var friend in friendships.FriendsOf(change.Player))
            Tell(friend, [change.Player]);
    }

    void Tell(int player, IReadOnlyList<int> friends)
    {
        if (friends.Count == 0 || !online.Has(player))
            return;
        var answer = new WearedMedalListResponse();
        foreach (var friend in friends)
        {
            var worn = new PlayerWearedMedalInfo { Idx = friend };
            worn.wearedMedalInfoes.AddRange(medals.WornBy(friend).medalInfoes);
            answer.playerWearedMedalInfoes.Add(worn);
        }
        online.Send(player, answer);
    }
}
