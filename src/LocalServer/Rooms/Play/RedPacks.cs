using Vorna.LocalServer.Ludo;
using Xclient;
using static Vorna.LocalServer.GuestTalk;
using Code = Enums.Code;
using Pck = Enums.Pck;

namespace Vorna.LocalServer;

/// <summary>
/// Now and then one of the server's own players gives a red pack to a room in which a person is. Everybody may open one part of it, and there are mostly fewer parts than people
/// who want one. A great pack is told in all rooms to those who can open it.
/// </summary>
sealed class RedPacks(ServerOptions options, Rooms rooms, Purse purse, Claims claims, ComputerPlayers computers, GameTalk talk, RoomMembers members, HouseHabits habits, KeptPlay kept, Database database, ServerClock clock)
{
    const Code Expired = (Code)1109, Empty = (Code)1110, AlreadyOpened = (Code)1111, StillClosed = (Code)1112;

    const int MostParts = 10, MostOfDay = 10;

    /// <summary>How much each part of one brings on average, and how many of a hundred are so.</summary>
    static readonly (int Coins, int Weight)[] sizes = [(20, 70), (80, 28), (Great, 2)];

    const int Great = 1000;

    /// <summary>In a room with more people than this somebody from outside looks in for a pack too, and never more than a few do.</summary>
    const int SmallRoom = 4, MostStrangers = 3;

    /// <summary>How many of those who want a part get one.</summary>
    const double Luck = 0.7;

    /// <summary>People see it before it opens, and after a great one has been told they have time to come.</summary>
    static readonly TimeSpan Wait = TimeSpan.FromSeconds(12), LongWait = TimeSpan.FromSeconds(30);

    /// <summary>So long after it has opened one can still look at it and say thank you.</summary>
    static readonly TimeSpan Rest = TimeSpan.FromSeconds(75);

    readonly FairChance chance = new();
    readonly Dictionary<Room, List<RedPack>> packs = [];

    static string DayOf(GameDay day) => $"red packs {day}";

    bool HasEnough(RoomGuest guest) => claims.CountOf(guest.Person.Id, DayOf(clock.Today)) >= MostOfDay;

    bool Sees(RoomGuest guest, RedPack pack) => !guest.Blocked.Contains(pack.Sender.Person.Id) && !HasEnough(guest);

    /// <summary>Whether a pack lies there of which something is left.</summary>
    public bool IsOnIn(Room room) => packs.GetValueOrDefault(room, []).Exists(static pack => pack.Left > 0);

    RedPack? Find(RoomGuest guest, string? id) => packs.GetValueOrDefault(guest.Room)?.Find(pack => pack.Id == id);

    RedPackModel Describe(RedPack pack) => new()
    {
        Uuid = pack.Id,
        Total = pack.Total,
        Num = pack.Opened.Count + pack.Left,
        leftNum = pack.Left,
        Remain = pack.Coins,
        State = clock.Seconds < pack.Opens ? RedPackState.Waiting : RedPackState.Running,
        User = pack.Sender.AsTiny(),
        elapsedAt = pack.Opens,
    };

    // They come

    /// <summary>Whoever comes in sees those that he can still open.</summary>
    [Hears]
    void Show(SeesRoom happening)
    {
        TellPacks(happening.Guest);
        habits.Keep(happening.Guest.Room, (60, 150), (270, 450), Drop);
    }

    void TellPacks(RoomGuest guest)
    {
        guest.Hear(new NotifyRedPackView
        {
            M = [.. packs.GetValueOrDefault(guest.Room, []).Where(pack => pack.Left > 0 && !pack.HasOpened(guest.Person.Id) && Sees(guest, pack)).Select(Describe)],
        });
    }

    static int StrangersFor(Room room) => Math.Clamp(room.Count - SmallRoom, 0, MostStrangers);

    /// <summary>The giver wants none.</summary>
    static int PartsFor(Room room) => Math.Clamp((int)((room.Count - 1 + StrangersFor(room)) * Luck), 1, MostParts);

    void Drop(Room room)
    {
        var pick = Random.Shared.Next(sizes.Sum(static size => size.Weight));
        Drop(room, sizes.First(size => (pick -= size.Weight) < 0).Coins * PartsFor(room));
    }

    /// <summary>What is in one that a developer asks for, at most.</summary>
    const int MostAsked = 100_000;

    [Hears]
    void Follow(SpokeInRoom happening)
    {
        const string Wish = "/redpack ";
        if (options.GivesRedPacks && happening.Text.StartsWith(Wish, StringComparison.Ordinal) && int.TryParse(happening.Text.AsSpan(Wish.Length), out var coins) && coins is >= MostParts and <= MostAsked)
            Drop(happening.Guest.Room, coins);
    }

    /// <summary>Returns whether there is somebody who gives one.</summary>
    public bool Drop(Room room, int coins)
    {
        var givers = room.Guests.Where(static guest => guest.Person.IsComputer).ToArray();
        if (givers.Length == 0)
            return false;
        var parts = PartsFor(room);
        var isGreat = coins >= Great * parts;
        var wait = isGreat ? LongWait : Wait;
        var pack = new RedPack(Any(givers), RedPack.Split(coins, parts, chance), clock.Seconds + (long)wait.TotalSeconds);
        Put(room, pack);
        foreach (var guest in room.Everybody.Where(guest => guest.Connection != null && Sees(guest, pack)))
            guest.Hear(new NotifyRecvRedPack { M = Describe(pack) });
        if (isGreat)
            foreach (var guest in rooms.WhoCanCome(room).Where(guest => Sees(guest, pack)))
                guest.Hear(new NotifyRedPackAttractBarrage { roomId = room.Id, User = pack.Sender.AsTiny(), Total = coins });
        return true;
    }

    void Put(Room room, RedPack pack)
    {
        // One that can't be written down isn't there: nothing would take it away.
        kept.Keep(room, pack.Id, pack.State);
        if (!packs.TryGetValue(room, out var there))
            packs[room] = there = [];
        there.Add(pack);
        var opens = TimeSpan.FromMilliseconds(pack.Opens * 1000 - clock.Milliseconds);
        clock.After(opens, () =>
        {
            room.Tell(new NotifyRedPackActive { Uuid = pack.Id }, by: null);
            Race(room, pack);
        });
        clock.After(opens + Rest, () =>
        {
            there.Remove(pack);
            kept.Drop<RedPack.Kept>(room.Id, pack.Id);
            room.Tell(new NotifyRedPackEnd { Uuid = pack.Id }, by: null);
        });
    }

    /// <summary>One that the last server has left half full is opened anew, so that whoever comes back is in time for it.</summary>
    [Hears]
    void GoOn(ServerBegins happening)
    {
        foreach (var (id, name, state) in kept.Left<RedPack.Kept>())
        {
            kept.Drop<RedPack.Kept>(id, name);
            if (state.Opened.Length == state.Parts.Length || rooms.Find(id) is not { } room || computers.Find(state.Sender) is not { } sender)
                continue;
            var pack = new RedPack(new RoomGuest(room, sender), state.Parts, clock.Seconds + (long)Wait.TotalSeconds) { Id = name };
            foreach (var person in state.Opened.Select(members.PersonOf).OfType<TablePlayer>())
                pack.Open(person);
            Put(room, pack);
        }
    }

    [Hears]
    void GoOn(CalendarLeapt leapt)
    {
        foreach (var (room, there) in packs)
        {
            foreach (var pack in there)
                pack.Opens += (long)leapt.By.TotalSeconds;
            foreach (var guest in room.Everybody.Where(static guest => guest.Connection != null))
                TellPacks(guest);
        }
    }

    /// <summary>The others are as quick as people are.</summary>
    void Race(Room room, RedPack pack)
    {
        var present = room.Guests.Where(guest => guest.Person.IsComputer && guest.Person != pack.Sender.Person).Select(static guest => guest.Person).ToArray();
        var passing = ComputerPlayers.Everybody.Where(id => rooms.GuestOf(id) == null).OrderBy(static _ => Random.Shared.Next()).Take(StrangersFor(room)).Select(computers.Find).OfType<TablePlayer>();
        foreach (var racer in present.Concat(passing))
            clock.After(Seconds(0.8, 7), () =>
            {
                var (isFirst, had) = (pack.Opened.Count == 0, Take(room, pack, racer));
                if (room.Find(racer.Id) is { } guest && Random.Shared.Next(3) == 0 && (isFirst || pack.Left == 0))
                    talk.Say(guest, "redPack", isFirst ? "first" : had > 0 ? "last" : "tooLate");
            });
    }

    /// <summary>Returns what he got. Nobody is called to a pack of which nothing is left.</summary>
    int Take(Room room, RedPack pack, TablePlayer person)
    {
        if (pack.Left == 0 || pack.HasOpened(person.Id))
            return 0;
        var coins = pack.Next;
        kept.Keep(room, pack.Id, pack.State with { Opened = [.. pack.State.Opened, person.Id] });
        database.Afterwards(() =>
        {
            pack.Open(person);
            // Whoever has just had the last part hears that first.
            if (pack.Left == 0)
                clock.After(TimeSpan.Zero, () =>
                {
                    foreach (var guest in room.Everybody.Where(static guest => guest.Connection != null))
                        TellPacks(guest);
                });
        });
        return coins;
    }

    // They are opened

    [RoomCommand(Pck.RoomRpUnpack)]
    Answer<UnpackRedPackRes> Open(RoomGuest guest, UnpackRedPackReq request)
    {
        if (HasEnough(guest))
            return Code.PROPUseDayLimit;
        if (Find(guest, request.Uuid) is not { } pack || !Sees(guest, pack))
            return Expired;
        if (clock.Seconds < pack.Opens)
            return StillClosed;
        if (pack.HasOpened(guest.Person.Id))
            return AlreadyOpened;
        if (pack.Left == 0)
            return Empty;
        if (!purse.Give(guest.Person.Id, $"red pack {pack.Id}", Reason.RoomGame, Amount.Coins(pack.Next)))
            return AlreadyOpened;
        claims.Add(guest.Person.Id, DayOf(clock.Today));
        return new UnpackRedPackRes { Uuid = pack.Id, Coin = Take(guest.Room, pack, guest.Person) };
    }

    [RoomCommand(Pck.RoomRpShowDetails)]
    Answer<ShowRedPackDetailsRes> TellWho(RoomGuest guest, UnpackRedPackReq request)
    {
        if (Find(guest, request.Uuid) is not { } pack)
            return Expired;
        return new ShowRedPackDetailsRes { Uuid = pack.Id, Records = [.. pack.Opened.Select(static part => new RedPackUnpackUserRecord { Name = part.Person.Name, Score = part.Coins })] };
    }

    /// <summary>Whoever got something may say thank you once.</summary>
    [RoomCommand(Pck.RoomRpSendNotes)]
    Code Thank(RoomGuest guest, SendRedPackThanksNoteReq request)
    {
        if (Find(guest, request.Uuid) is not { } pack || !pack.HasOpened(guest.Person.Id))
            return Expired;
        if (pack.Thanks.Add(guest.Person.Id))
            guest.Tell(new NotifyRedPackThanksNote { Uuid = pack.Id, Sender = guest.AsTiny(), User = pack.Sender.AsTiny() });
        return Code.Succ;
    }
}

/// <summary>Coins of which everybody may take one part.</summary>
/// <param name="opens">In seconds of the server's clock.</param>
sealed class RedPack(RoomGuest sender, int[] parts, long opens)
{
    readonly List<(TablePlayer Person, int Coins)> opened = [];

    /// <param name="Opened">Who has opened the first parts, in their order.</param>
    public sealed record Kept(int Sender, int[] Parts, int[] Opened);

    public Kept State => new(sender.Person.Id, parts, [.. opened.Select(static part => part.Person.Id)]);

    public string Id { get; init; } = $"{Guid.NewGuid():N}";

    public RoomGuest Sender => sender;

    public long Opens { get; set; } = opens;

    public int Total { get; } = parts.Sum();

    public int Left => parts.Length - opened.Count;

    public int Coins => parts.Skip(opened.Count).Sum();

    /// <summary>What the next one gets, while there is something left.</summary>
    public int Next => parts[opened.Count];

    public IReadOnlyList<(TablePlayer Person, int Coins)> Opened => opened;

    public HashSet<int> Thanks { get; } = [];

    public bool HasOpened(int person) => opened.Exists(part => part.Person.Id == person);

    public void Open(TablePlayer person) => opened.Add((person, Next));

    /// <summary>In parts of chance, each at least one coin. The last is worth as much as the first on average.</summary>
    public static int[] Split(int coins, int count, Random chance)
    {
        var parts = new int[count];
        for (var left = count; left > 0; left--)
        {
            parts[left - 1] = left == 1 ? coins : Math.Min(1 + chance.Next(2 * coins / left - 1), coins - left + 1);
            coins -= parts[left - 1];
        }
        return parts;
    }
}
