using Web;
using Xclient;
using static Vorna.LocalServer.GuestTalk;
using Code = Enums.Code;
using Pck = Enums.Pck;

namespace Vorna.LocalServer;

/// <summary>
/// The vote of a room: everybody gives votes to those who sit there, until the time is over. Gifts count too. The server's own players vote as people do, and a host of the
/// house now and then asks a question of his own.
/// </summary>
sealed class RoomVotes(GameTalk talk, Tact tact, Rooms rooms, RoomMembers members, HouseHabits habits, KeptPlay kept, Database database, ServerClock clock)
{
    const int ShortestTime = 1, LongestTime = 60 * 60;

    /// <summary>What can be given beside the free votes at a tap.</summary>
    const int Rose = 80001;

    /// <summary>How long a vote of the house takes, and how many must sit there.</summary>
    const int HouseTime = 120, FewestSeated = 3;

    readonly Dictionary<Room, RoomVote> votes = [];

    [RoomApi(RoomApiProtocal.vote_config)]
    static RespVoteConfig Tell(int player, ReqVoteConfig request) => new() { PropId = Rose, AndroidOn = RespVoteConfig.Status.On, IosOn = RespVoteConfig.Status.On };

    [PageFacts("votingToolRule.html")]
    static object Facts() => new { free = RoomVote.FreeTickets };

    /// <summary>The vote of this number, as long as it is the room's.</summary>
    RoomVote? Find(RoomGuest guest, string? id) => votes.GetValueOrDefault(guest.Room) is { } vote && vote.Id == id ? vote : null;

    /// <summary>Whoever comes sees what goes on, and whoever comes back no more what has ended meanwhile.</summary>
    [Hears]
    void Show(SeesRoom happening)
    {
        var room = happening.Guest.Room;
        happening.Guest.Hear(new NotifyVoteView { M = votes.GetValueOrDefault(room)?.Describe(happening.Guest) ?? new RecVoteModel() });
        habits.Keep(room, (240, 480), (900, 1500), Ask);
    }

    // Whoever runs the room begins it and ends it

    [RoomCommand(Pck.ROOMVoteEnable)]
    Answer<EnableVoteRes> Open(RoomGuest guest, EnableVoteReq request)
    {
        if (!guest.IsInCharge)
            return Code.NoRights;
        if (votes.TryGetValue(guest.Room, out var vote) && (vote.IsRunning || vote.Owner.Person.Id != guest.Person.Id && guest.Room.Find(vote.Owner.Person.Id) is { IsInCharge: true }))
            return Code.VoteOwnerHased;
        // Whoever may no longer begin his isn't left with it.
        if (vote != null && vote.Owner.Person.Id != guest.Person.Id)
            guest.Room.Find(vote.Owner.Person.Id)?.Hear(new NotifyVoteView { M = new RecVoteModel() });
        return new EnableVoteRes { Uuid = (votes[guest.Room] = new RoomVote(guest)).Id };
    }

    [RoomCommand(Pck.ROOMVoteStart)]
    Answer<StartVoteRes> Start(RoomGuest guest, StartVoteReq request)
    {
        if (Find(guest, request.Uuid) is not { } vote)
            return Code.VoteInvalidUuid;
        if (vote.Owner.Person.Id != guest.Person.Id || !guest.IsInCharge)
            return Code.NoRights;
        if (vote.IsRunning)
            return Code.VoteStateChanged;
        if (request.Duration is < ShortestTime or > LongestTime)
            return Code.ParamErrorFail;
        if (!guest.Manners.Calls.Take(clock.Elapsed))
            return Code.ServerBusy;
        Run(vote, request.Duration);
        return new StartVoteRes { Uuid = vote.Id };
    }

    [RoomCommand(Pck.ROOMVoteEnd)]
    Answer<EndVoteRes> End(RoomGuest guest, EndVoteReq request)
    {
        if (Find(guest, request.Uuid) is not { } vote)
            return Code.VoteInvalidUuid;
        if (vote.Owner.Person.Id != guest.Person.Id)
            return Code.NoRights;
        Finish(vote);
        return new EndVoteRes { Uuid = vote.Id };
    }

    /// <summary>Puts away whatever there is, without a result.</summary>
    [RoomCommand(Pck.ROOMVoteReset)]
    Answer<ResetVoteRes> Reset(RoomGuest guest, ResetVoteReq request)
    {
        if (!guest.IsInCharge)
            return Code.NoRights;
        if (votes.Remove(guest.Room, out var vote))
            kept.Drop<RoomVote.Kept>(guest.Room.Id, vote.Id);
        guest.Tell(new NotifyVoteView { M = new RecVoteModel() });
        return new ResetVoteRes { Uuid = vote?.Id ?? "" };
    }

    /// <summary>A vote that nobody can start any more needn't wait.</summary>
    [Hears]
    void Leave(LeftRoom happening)
    {
        if (votes.GetValueOrDefault(happening.Guest.Room) is { IsRunning: false } vote && vote.Owner.Person.Id == happening.Guest.Person.Id)
            votes.Remove(happening.Guest.Room);
    }

    /// <summary>One that can't be written down doesn't begin: nothing would end it.</summary>
    void Run(RoomVote vote, int seconds)
    {
        kept.Keep(vote.Room, vote.Id, new RoomVote.Kept(vote.Owner.Person.Id, seconds, seconds, [], []));
        database.Afterwards(() =>
        {
            votes[vote.Room] = vote;
            vote.Begin(clock.Seconds, seconds);
            foreach (var guest in vote.Room.Everybody)
                guest.Hear(vote.DescribeStart(guest));
            GoOn(vote, seconds);
        });
    }

    void GoOn(RoomVote vote, int seconds)
    {
        clock.After(TimeSpan.FromSeconds(seconds), () => Finish(vote));
        foreach (var guest in vote.Room.Guests.Where(static guest => guest.Person.IsComputer))
            Join(guest, vote, seconds);
    }

    /// <summary>Gifts have been given for votes: what the last server didn't bring to its end goes on here.</summary>
    [Hears]
    void GoOn(ServerBegins happening)
    {
        foreach (var (id, name, state) in kept.Left<RoomVote.Kept>())
        {
            if (rooms.Find(id) is not { } room || Find(state.Owner) is not { } owner)
            {
                kept.Drop<RoomVote.Kept>(id, name);
                continue;
            }
            var vote = votes[room] = new RoomVote(owner) { Id = name };
            vote.GoOn(state, Find, clock.Seconds);
            GoOn(vote, (int)state.Left);

            RoomGuest? Find(int player) => members.PersonOf(player) is { } person ? new RoomGuest(room, person) : null;
        }
    }

    [Hears]
    void GoOn(CalendarLeapt leapt)
    {
        foreach (var vote in votes.Values.Where(static vote => vote.IsRunning))
        {
            vote.Postpone((long)leapt.By.TotalSeconds);
            foreach (var guest in vote.Room.Everybody)
                guest.Hear(new NotifyVoteView { M = vote.Describe(guest) });
        }
    }

    void Finish(RoomVote vote)
    {
        if (votes.GetValueOrDefault(vote.Room) != vote)
            return;
        votes.Remove(vote.Room);
        kept.Drop<RoomVote.Kept>(vote.Room.Id, vote.Id);
        if (!vote.IsRunning)
            return;
        vote.Room.Tell(new NotifyEndVote { Uuid = vote.Id, Users = [.. vote.Ranks] }, by: null);
        if (vote.Ranks.FirstOrDefault() is { } first && vote.Room.Find(first.userId) is { } winner && Others(winner) is { Length: > 0 } others)
            talk.Say(Any(others), "vote", "ends", winner.Person.Name);
    }

    static RoomGuest[] Others(RoomGuest guest) => [.. guest.Room.Guests.Where(other => other.Person.IsComputer && other != guest)];

    // Everybody votes

    [RoomCommand(Pck.ROOMVoteSend)]
    Answer<SendVoteFreeTicketsRes> Give(RoomGuest guest, SendVoteFreeTicketsReq request)
    {
        if (Find(guest, request.Uuid) is not { } vote)
            return Code.VoteInvalidUuid;
        if (!vote.IsRunning || vote.LeftOf(guest) == 0)
            return Code.VoteStateChanged;
        if (guest.Room.Find(request.Target) is not { IsSeated: true } target)
            return Code.VoteNotMic;
        Give(vote, guest, target);
        return new SendVoteFreeTicketsRes { Uuid = vote.Id, Remain = vote.LeftOf(guest) };
    }

    void Give(RoomVote vote, RoomGuest guest, RoomGuest target)
    {
        vote.Give(guest, target);
        TellRanks(vote);
    }

    /// <summary>It counts also when the disk is full.</summary>
    void TellRanks(RoomVote vote)
    {
        vote.Room.Tell(new NotifyVoteRankUpdate { Uuid = vote.Id, Users = [.. vote.Ranks] }, by: null);
        database.Afterwards(() => kept.Keep(vote.Room, vote.Id, vote.Keep(clock.Seconds)));
    }

    [Hears]
    void Count(GaveInRoom happening)
    {
        if (votes.GetValueOrDefault(happening.Giver.Room) is not { IsRunning: true } vote)
            return;
        foreach (var receiver in happening.Receivers.Where(static receiver => receiver.IsSeated))
            vote.Add(receiver, (long)RoomGifts.WorthOf(happening.Gift) * happening.Count);
        TellRanks(vote);
    }

    // The server's own players

    /// <summary>Each has a favourite, and mostly stays with him.</summary>
    void Join(RoomGuest guest, RoomVote vote, int seconds)
    {
        RoomGuest? favourite = null;
        for (var ticket = 0; ticket < vote.LeftOf(guest); ticket++)
            clock.After(Seconds(2, Math.Max(3, seconds - 1)), () =>
            {
                var seated = guest.Room.Seated.Where(other => other != guest).ToArray();
                if (votes.GetValueOrDefault(guest.Room) != vote || !guest.Room.Guests.Contains(guest) || seated.Length == 0)
                    return;
                var isNew = favourite == null;
                if (favourite is not { IsSeated: true } || !seated.Contains(favourite))
                    favourite = Any(seated);
                Give(vote, guest, favourite);
                if (isNew && Random.Shared.Next(4) == 0)
                    talk.Say(guest, "vote", "votes", favourite.Person.Name);
            });
    }

    /// <summary>The host of a house's room asks something about those who sit there, while a person is among them.</summary>
    void Ask(Room room)
    {
        if (room.Find(room.Owner) is { Person.IsComputer: true } host && !votes.ContainsKey(room) && !tact.IsNeededIn(room) && room.Seated.Count() >= FewestSeated)
        {
            talk.Say(host, "vote", "asks");
            Run(new RoomVote(host), HouseTime);
        }
    }
}
