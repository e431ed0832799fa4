using Xclient;

namespace Vorna.LocalServer;

/// <summary>A vote about those who sit in a room: who has got how many, and who may still give some.</summary>
sealed class RoomVote(RoomGuest owner)
{
    public const int FreeTickets = 5;

    readonly Dictionary<int, int> given = [];
    readonly Dictionary<int, (RoomGuest Guest, long Score, int Since)> scores = [];
    int votes;
    long begin;
    int duration;

    /// <param name="Left">Of its time, in seconds.</param>
    /// <param name="Given">How many free votes each has given away.</param>
    public sealed record Kept(int Owner, int Duration, long Left, Dictionary<int, int> Given, Dictionary<int, long> Scores);

    public string Id { get; init; } = $"{Guid.NewGuid():N}";
    public Room Room => owner.Room;
    public RoomGuest Owner => owner;
    public bool IsRunning => duration > 0;

    /// <summary>The best first; of two with as many, the one who had them earlier: nobody loses his place to somebody who has only caught up.</summary>
    public IEnumerable<VoteRankUser> Ranks => scores.Values.OrderByDescending(static entry => entry.Score).ThenBy(static entry => entry.Since).Select(static (entry, index) => new VoteRankUser
    {
        userId = entry.Guest.Person.Id,
        nickName = entry.Guest.Person.Name,
        headPhoto = entry.Guest.Person.FaceUrl,
        headStyle = entry.Guest.Person.Look.Frame,
        Score = (int)Math.Min(int.MaxValue, entry.Score),
        Rank = index + 1,
    });

    public int LeftOf(RoomGuest guest) => FreeTickets - given.GetValueOrDefault(guest.Person.Id);

    public void Begin(long now, int seconds) => (begin, duration) = (now, seconds);

    public void Postpone(long seconds) => begin += seconds;

    public Kept Keep(long now) => new(owner.Person.Id, duration, begin + duration - now, given, scores.OrderBy(static entry => entry.Value.Since).ToDictionary(static entry => entry.Key, static entry => entry.Value.Score));

    /// <summary>As another server has left it: nobody loses the time for which none was there.</summary>
    public void GoOn(Kept kept, Func<int, RoomGuest?> find, long now)
    {
        Begin(now - kept.Duration + kept.Left, kept.Duration);
        foreach (var (player, count) in kept.Given)
            given[player] = count;
        foreach (var (player, score) in kept.Scores)
            if (find(player) is { } target)
                Add(target, score);
    }

    /// <summary>One of his free votes.</summary>
    public void Give(RoomGuest guest, RoomGuest target)
    {
        given[guest.Person.Id] = given.GetValueOrDefault(guest.Person.Id) + 1;
        Add(target, 1);
    }

    public void Add(RoomGuest target, long points) => scores[target.Person.Id] = (target, scores.GetValueOrDefault(target.Person.Id).Score + points, votes++);

    /// <summary>Before it runs, only its owner sees it.</summary>
    public RecVoteModel Describe(RoomGuest guest)
    {
        if (!IsRunning && guest.Person.Id != owner.Person.Id)
            return new RecVoteModel();
        return new RecVoteModel
        {
            Uuid = Id,
            Owner = owner.AsTiny(),
            State = IsRunning ? RecVoteState.RecVoteRunning : RecVoteState.RecVoteEnable,
            beginAt = begin,
            Duration = duration,
            freeTickets = LeftOf(guest),
            Users = [.. Ranks],
        };
    }

    public NotifyVoteStart DescribeStart(RoomGuest guest) => new() { Uuid = Id, beginAt = begin, Duration = duration, Owner = owner.AsTiny(), freeTickets = LeftOf(guest) };
}
